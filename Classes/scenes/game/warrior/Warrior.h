#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/warrior/WarriorDelegate.h"
#include "scenes/game/warrior/WarriorListView.h"
#include "scenes/game/warrior/WarriorSortView.h"

/// The player's band: his warriors, the souls and the handbook. The pages about one warrior lie over it, one
/// at a time. The user object may be an `Integer`, the tab to begin with.
class Warrior : public DLayer,
                public LayoutOwner,
                public WarriorDelegate,
                public BackKeyInterface,
                public DTabViewDelegate,
                public WarriorSortDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onBackKey() override;
    void SelectTabAtIndex(DTabView* tabs, unsigned index) override;
    void setSortList(warrior::WarriorSortType type) override;

    void showInfoView(WarriorViewType type, warrior::WarriorCurInfo* warrior, Object* object) override;
    void closeInfoView(WarriorViewType type) override;
    void showPictureExchangeView(warrior::WarriorCurInfo* warrior) override;

private:
    enum TabIndex { kHeroes, kSouls, kHandbook };

    void addTabs();
    /// Over the list; null shows the list again.
    void showPage(Node* page);
    Node* pageFor(WarriorViewType type, warrior::WarriorCurInfo* warrior, Object* object);
    void onSortClick();

    Ref<DTabView> m_tabs;
    Ref<WarriorListView> m_heroes;
    Ref<WarriorSortView> m_sortView;
    Ref<DetailHolder> m_details;
    /// Beneath the game's own, so that rewards show over them.
    Ref<DPopupLayer> m_popups = eng::create<DPopupLayer>();
    /// Holds the player's bar while the list is shown.
    Ref<Node> m_topBar = Node::create();

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pPageContainer{this, "m_pPageContainer"};
    Member<Node> m_pTabContainer{this, "m_pTabContainer"};
    Member<ImageMenuItem> m_pSortButton{this, "m_pSortButton"};
};
