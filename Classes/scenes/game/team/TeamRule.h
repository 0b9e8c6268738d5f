/*
 * Shows the rules popup of the friends' dungeon from one layout. Its close button, bound by name
 * through the callbacks table, asks the delegate to close it; without a delegate nothing happens.
 */
#pragma once

#include "scenes/game/common/Screen.h"
#include "scenes/game/team/TeamViewDelegate.h"

/// How the friends' dungeon goes.
class TeamRule : public Node, public LayoutOwner {
public:
    bool init() override { return Node::init() && addLayout(this, "ui/ccb/team/teamRule"); }
    void setDelegate(TeamViewDelegate* delegate) { m_delegate = delegate; }

private:
    void callBackClose() {
        if (m_delegate) m_delegate->TeamNavigateTo(kTeamNavNone);
    }

    WeakRef<TeamViewDelegate> m_delegate;
    Callbacks m_callbacks{this, {{"closeCallBack", &TeamRule::callBackClose}}};
};
