#pragma once

#include "scenes/game/guildwar/GuildWarDelegate.h"
#include "scenes/game/kingtomb/KingTombfightCell.h"

/// A match of the bracket: its three fights, whose line-ups can be seen before and replays afterwards.
class GuildWarDetail : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;

    void setDelegate(GuildWarDelegate* delegate) { m_delegate = delegate; }
    void setInfo(guildwar::MatchInfo* match);

private:
    void onMatches();
    void onLineUps();
    void showFormation();
    void callBackView(Object* button);
    void callBackReplay(Object* button);
    void callBackReturn();

    WeakRef<GuildWarDelegate> m_delegate;
    Ref<guildwar::MatchInfo> m_match;
    /// The fight whose line-ups were asked for last.
    uint32_t m_fightId = 0;

    Members<KingTombfightCell, 3> m_pfightCells{this, "m_pfightCell", 1};
    Member<ImageMenuItem> m_pMenuBack{this, "m_pMenuBack"};
    Member<Label> m_pName1{this, "m_pName1"};
    Member<Label> m_pName2{this, "m_pName2"};
};
