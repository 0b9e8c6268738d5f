#pragma once

#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/AwardItemSmall.h"
#include "scenes/game/team/TeamFormationItem.h"
#include "scenes/game/team/TeamViewDelegate.h"

/// The line-up between two battles of a run, with items for the wounded. It stays until the run ends, so the
/// back key rests meanwhile.
class TeamFormation : public DLayer, public LayoutOwner, public TeamFormationItemDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void setDelegate(TeamViewDelegate* delegate) { m_delegate = delegate; }

    /// Uses the selected item.
    void TeamFormationItemSelected(TeamFormationItem* slot) override;

private:
    void updateView();
    void updateItem();
    void updateSelect();
    void showWarrior(TeamFormationItem& slot, friends::DungeonWarrior* warrior);
    void callBackItem(Object* sender);
    void callBackDeselect();
    void callBackBattle();

    WeakRef<TeamViewDelegate> m_delegate;
    /// A `TeamBuffItem`, or 0.
    uint32_t m_selectedItem = 0;

    Members<TeamFormationItem, 7> m_pWarriors{this, "m_pWarrior%d", 1};
    Members<AwardItemSmall, 3> m_pItems{this, "m_pItem%d", 0};
    Member<Label> m_pTTFTips{this, "m_pTTFTips"};
    Member<DButton> m_pDBtnBattle{this, "m_pDBtnBattle"};
    Member<RichLabelTTF> m_pTTFName{this, "m_pTTFName"};
    Member<BitmapLabel> m_pBMFNum{this, "m_pBMFNum"};
    Callbacks m_callbacks{this, {{"callBackDeselect", &TeamFormation::callBackDeselect}}};
};
