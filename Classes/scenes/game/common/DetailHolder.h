#pragma once

#include <typeindex>
#include <unordered_map>

#include "components/NodeHelpers.h"

class EquipDelegate;
class InventoryDelegate;
class WarriorDelegate;
namespace avatar {
class AvatarBaseInfo;
}
namespace equip {
class EquipCurInfo;
}
namespace item {
class ItemInfo;
}
namespace warrior {
class WarriorCurInfo;
}

/// The place over a screen where its detail views stand, one at a time:
///
///     Ref<DetailHolder> m_details = addDetails(this);
///
///     void Bag::showInfoView(InventoryType, item::ItemInfo* item, Object*) {
///         showDetails(m_details, this, item);
///     }
///     void Bag::onBackKey() {
///         if (!m_details->close()) goHome();
///     }
class DetailHolder : public eng::Node {
public:
    /// The view of that class, which is made once and then kept.
    template <class View>
    View* kept() {
        eng::Ref<eng::Node>& view = m_views[typeid(View)];
        if (!view) view = createView<View>();
        return static_cast<View*>(view.get());
    }
    /// Whether the view of that class was made.
    template <class View>
    bool has() const {
        return m_views.contains(typeid(View));
    }
    /// Closes, and drops the kept views: the next use makes new ones.
    void forget();
    /// In place of any other; null closes.
    void show(eng::Node* view);
    /// False when nothing was open.
    bool close();
    bool isOpen() const { return getChildrenCount() > 0; }
    /// Null when nothing is open.
    eng::Node* getShown() const;

private:
    std::unordered_map<std::type_index, eng::Ref<eng::Node>> m_views;
};

/// Adds a holder above the owner's layout.
DetailHolder* addDetails(eng::Node* owner, int zOrder = 1);

/// Tells all about a reward, or whatever else the player asks about, without the ways to make it stronger.
/// The host closes the view; without one, the view takes itself off.
void showDetails(DetailHolder* holder, InventoryDelegate* host, item::ItemInfo* item);
void showDetails(DetailHolder* holder, InventoryDelegate* host, const avatar::AvatarBaseInfo* dress);
void showDetails(DetailHolder* holder, EquipDelegate* host, equip::EquipCurInfo* piece);
void showDetails(DetailHolder* holder, WarriorDelegate* host, warrior::WarriorCurInfo* warrior);
/// One of his skills, with its id as `showInfoView` gives it.
void showDetails(DetailHolder* holder, WarriorDelegate* host, warrior::WarriorCurInfo* warrior,
                 eng::Object* skillId);
