/*
 * Holds the screen of both cups together: the two tab pages, the popups over them and the buttons
 * that switch pages. The pages get this object as their MatchDelegate and call back into it to
 * open a match or to sign up. Two flags guard what must not repeat: the rules that open by
 * themselves, and a request that is still unanswered.
 */
#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/match/MatchInfoView.h"
#include "scenes/game/match/matchServer/MacthInfoServerView.h"
#include "utils/Json.h"

/// The cup of this server and the cup of all servers, with a tab for each.
class Match : public DLayer,
              public LayoutOwner,
              public MatchDelegate,
              public BackKeyInterface,
              public DTabViewDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onBackKey() override;
    void SelectTabAtIndex(DTabView* tabs, unsigned index) override;

    void showMatchBetView(uint32_t finalNum, uint32_t mid) override;
    void showMatchServerBetView(uint32_t finalNum, uint32_t mid) override;
    void showMatchCheer(match::VSInfo* match) override;
    // Only opens the question; the request is sent from doSignUpCup.
    void signUpCup() override;

private:
    // The values are the positions of the tabs as init adds them.
    enum TabIndex : int { kCup, kCrossCup };

    void updateView();
    void showMatchRule();
    void doSignUpCup(MessageType answer, DMessageBox*);

    // Runs when the cup goes on and when data was fetched anew; does nothing while the cup still
    // has time left.
    void checkUpdate();
    // Until this runs, checkUpdate sends no further request.
    void onCupAnswer() { m_isAsking = false; }

    // --- pages ---
    MatchTab* getTab() const;
    // To be called after each change of tab or page, as switching a page inside a tab does not go
    // through SelectTabAtIndex.
    void updateButtons();
    void showMatches();
    void showBets();
    void showRank();
    void showRewards();

    Ref<DTabView> m_tabs;
    Ref<MatchInfoView> m_cup;
    Ref<MacthInfoServerView> m_crossCup;
    Ref<DetailHolder> m_popups;
    // Lasts as long as this screen object, so a newly made screen may show the rules again.
    bool m_showRulesOnce = true;
    /// A Cup/init of this screen is under way.
    bool m_isAsking = false;

    Member<Node> m_pTabContainer{this, "m_pTabContainer"};
    Member<Node> m_pContainerSize{this, "m_pContainerSize"};
    // The button of the page that is shown is disabled.
    Member<ImageMenuItem> m_pMatchBtn{this, "m_pMatchBtn"};
    Member<ImageMenuItem> m_pMatchBetBtn{this, "m_pMatchBetBtn"};
    Member<ImageMenuItem> m_pRankBtn{this, "m_pRankBtn"};
    Member<ImageMenuItem> m_pRewardBtn{this, "m_pRewardBtn"};
    Member<Node> m_pRankTxt{this, "m_pRankTxt"};
    Member<Node> m_pRewardTxt{this, "m_pRewardTxt"};
    Callbacks m_callbacks{this,
                          {{"ruleCallBack", &Match::showMatchRule},
                           {"terrainBtnCallBack", &Match::showMatches},
                           {"quizBtnCallBack", &Match::showBets},
                           {"rankBtnCallBack", &Match::showRank},
                           {"rewardBtnCallBack", &Match::showRewards}}};
};
