/*
 * Declares the boss game's screen, which is also the delegate of the targets it adds. It keeps
 * only the two counters of seconds for itself; the results of the hits live in the world boss
 * model and outlast the screen's steps. The other members are nodes of the layout, shown and
 * hidden in groups as the game moves on.
 */
#pragma once

#include <json/forwards.h>

#include "scenes/game/pvp/WorldBossItem.h"

/// The world boss: a few times a day the player taps on the targets that show up on it for some seconds, and
/// is paid for the damage.
class WorldBoss : public DLayer, public LayoutOwner, public WorldBossDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void onTouchBack() override;

private:
    void showStartBox();
    // Asks only; the labels follow when the model posts its change.
    void fetch();
    void onGetCallBack();
    // Runs after an update from the server, at the start of a game and after each hit.
    void onRefreshGame();

    // A game, in the order of its steps.
    void onGameReady();
    void onReadyCallBack(const Json::Value& request, const Json::Value& answer);
    void readyTimeDown(float);
    void onStartGame();
    void gameTimeDown(float);
    void addItemByTime(float);
    void addItem();
    void onGameOver();
    void onGetAward();
    void onAwardCallBack(const Json::Value& request, const Json::Value& answer);

    void onShowBook() { showIf(m_pBookPopup, true); }
    void onCloseBook() { showIf(m_pBookPopup, false); }
    void onShowRank();

    // The first runs from 3 to 1 before a game, the second from the configured time to 0 during
    // it.
    int m_readySeconds = 0, m_gameSeconds = 0;

    Member<Node> m_pStartBox{this, "m_pStartBox"};
    Member<ImageMenuItem> m_pBook{this, "m_pBook"};
    Member<Node> m_pBookPopup{this, "m_pBookPopup"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
    Member<DButton> m_pRankBtn{this, "m_pRankBtn"};
    Member<ImageMenuItem> m_pStartBtn{this, "m_pStartBtn"};
    Member<BitmapLabel> m_pTimes{this, "m_pTimes"};

    // Out of sight only during the countdown.
    Member<Node> m_pNumBox{this, "m_pNumBox"};
    Member<BitmapLabel> m_pFightNum{this, "m_pFightNum"};
    Member<BitmapLabel> m_pAttackNum{this, "m_pAttackNum"};
    Member<BitmapLabel> m_pHurtNum{this, "m_pHurtNum"};

    Member<Node> m_pGameBox{this, "m_pGameBox"};
    Member<Node> m_pStartTip{this, "m_pStartTip"};
    Member<Node> m_pGameDown{this, "m_pGameDown"};
    Member<BitmapLabel> m_pGameDownTxt{this, "m_pGameDownTxt"};
    Member<Node> m_pDownBox{this, "m_pDownBox"};
    Member<BitmapLabel> m_pDownTxt{this, "m_pDownTxt"};
    // The parent of the targets, emptied at both the start and the end of a game.
    Member<Node> m_pCoinBox{this, "m_pCoinBox"};
    Member<Node> m_pEndTip{this, "m_pEndTip"};
    Member<Node> m_pAwardBox{this, "m_pAwardBox"};
    Member<ImageMenuItem> m_pAwardBtn{this, "m_pAwardBtn"};
};
