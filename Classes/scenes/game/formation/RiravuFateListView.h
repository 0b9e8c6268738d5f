/*
 * Declares a row of fates and the two lists made of such rows. The player's list collects its
 * warriors anew with each updateView() and also follows the notice about equipment. The other
 * player's list reads the formation it holds, so setFormationInfo() has to be followed by
 * updateView() for the rows to change.
 */
#pragma once

#include "core/Array.h"
#include "model/otherformation/FormationInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/warrior/FateText.h"

/// The fates and the joint skill of one warrior.
class FateCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    /// Null empties it.
    void show(const warrior::WarriorBaseInfo* warrior,
              const std::function<bool(warrior::FateInfo*)>& isActive,
              const std::function<bool(uint32_t)>& isPlaced);

private:
    // Set in init() and used for grades that have no colour of their own.
    eng::Color3 m_nameColor;

    Member<RichLabelTTF> m_pFateInfo{this, "m_pFateInfo"};
    Member<RichLabelTTF> m_pWarrirorName{this, "m_pWarrirorName"};
};

/// The fates of the player's line-up, warrior by warrior.
class RiravuFateListView : public DLayer {
public:
    static RiravuFateListView* create(Size size) {
        return eng::create<RiravuFateListView>(&RiravuFateListView::initWithSize, size);
    }
    bool initWithSize(Size size);
    void onEnter() override;
    void updateView();

private:
    void showRow(FateCell* cell, unsigned index);

    // Made along with the view, so that the count callback finds an empty array before
    // updateView() first fills it.
    Ref<eng::Array> m_warriorIds = eng::Array::create();
    Ref<DList> m_list;
};

/// The same of another player's.
class FriendRiravuFateListView : public DLayer {
public:
    static FriendRiravuFateListView* create(Size size) {
        return eng::create<FriendRiravuFateListView>(&FriendRiravuFateListView::initWithSize, size);
    }
    bool initWithSize(Size size);

    otherFormation::FormationInfo* getFormationInfo() const { return m_formation; }
    void setFormationInfo(otherFormation::FormationInfo* formation) { m_formation = formation; }
    // Needs the list that initWithSize() makes; create() sees to that.
    void updateView() { m_list->reloadData(); }

private:
    void showRow(FateCell* cell, unsigned index);

    // While this is null the list has no rows.
    Ref<otherFormation::FormationInfo> m_formation;
    Ref<DList> m_list;
};
