/*
 * Declares a popup that builds its own rewards and leaves the list to its base.
 */
#pragma once

#include "scenes/game/common/AwardListView.h"
#include "scenes/game/team/TeamViewDelegate.h"

/// What the selected chapter may bring.
class TeamTreasure : public BaseAwardListView {
public:
    using BaseAwardListView::init;
    // It would hide the base's init that takes the rewards, were it not for the using declaration.
    bool init() override;
    void setDelegate(TeamViewDelegate* delegate) { m_delegate = delegate; }

private:
    void addChildrenBeforeList() override;
    void callBackConfirm();

    WeakRef<TeamViewDelegate> m_delegate;

    Member<DButton> m_pDBtnConfirm{this, "m_pDBtnConfirm"};
};
