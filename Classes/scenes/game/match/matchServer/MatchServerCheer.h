#pragma once

#include "model/match/VSInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/match/MatchPlay.h"

/// Before a match of the cup of all servers the player cheers for those of his server, who gain strength by
/// it. Cheering costs drums.
class MatchServerCheer : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    /// Before it enters the scene.
    void setData(match::VSInfo* match);

private:
    void updateMatch();
    void showPlayers() const;
    void updateView();
    void updateCheerTime();

    void helpOneClick() { cheer(1, "MATCH_CHEERONE"); }
    void helpTenClick() { cheer(10, "MATCH_CHEERTEN"); }
    void cheer(uint32_t times, const char* costKey);
    void lookItemBtnCallBack();
    void lookBtnCallBack();
    void closeCallBack() { removeFromParent(); }

    Ref<match::VSInfo> m_match;

    Members<MatchPlay, 2> m_pPlays{this, "m_pPlay", 1};
    Members<BitmapLabel, 2> m_pServerTTFs{this, "m_pServerTTF", 1};
    Members<Node, 2> m_pOwns{this, "m_pOwn", 1};
    /// What a side has got, and how much stronger that makes it.
    Members<BitmapLabel, 2> m_pPOPTTFs{this, {"m_pPOPTTF", "m_pPOPTTF1"}};
    Members<BitmapLabel, 2> m_pAddTTFs{this, {"m_pAddTTF", "m_pAddTTF1"}};
    Member<BitmapLabel> m_pLimitTTF{this, "m_pLimitTTF"};
    /// How often the player has cheered in this cup.
    Member<BitmapLabel> m_pTimeTTf{this, "m_pTimeTTf"};

    // What it costs to cheer once and ten times.
    Members<Label, 2> m_ItemTTFs{this, "m_ItemTTF", 1};
    Member<DButton> m_pHelpButton{this, "m_pHelpButton"};
    Member<DButton> m_pHelpTenButton{this, "m_pHelpTenButton"};
    Member<DButton> m_pFomBtn{this, "m_pFomBtn"};
    Member<DButton> m_pCloseBtn{this, "m_pCloseBtn"};
    Callbacks m_callbacks{this, {{"lookItemBtnCallBack", &MatchServerCheer::lookItemBtnCallBack}}};
};
