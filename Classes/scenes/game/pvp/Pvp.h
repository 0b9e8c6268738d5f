/*
 * Declares the arena's root layer, which is also the PvpDelegate of the views under its tabs: they
 * report taps to it, and it opens the popups or sends the requests. A tap on a tab goes through
 * callBackTab to showTab, which takes the button's tag for the Tab. Labels, buttons and the
 * scenery are bound to the layout by the names given to the members.
 */
#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/pvp/PvpView.h"

/// The arena: its ranks and its shop under two tabs, whose requests it sends.
class Pvp : public DLayer, public LayoutOwner, public PvpDelegate, public BackKeyInterface {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void onBackKey() override;

    void showOtherFormation(otherFormation::FormationInfo* formation) override;
    void willChallenge(pvp::ChTargetInfo* target, bool isBoss, bool isNpc) override;
    void showTargetInfo(pvp::ChTargetInfo* target) override;
    // Sets an absolute height, not a step. PvpView passes its list's offset divided by 30, so an
    // offset of -600 puts the scenery at -20.
    void slideBackGround(float y) override { m_pNodeBg->setPositionY(y); }
    void showAwardInfo(pvp::ChMallItem* offer) override;
    bool showEnduranceNotEnough() override;

private:
    // kTabs is the count that sizes m_views and m_pTabs, so it has to stay last, and a new tab
    // needs a button name at its own index.
    enum Tab { kRanks, kShop, kTabs };

    void fetchChallenges();
    void updateView();
    // The cast checks nothing: the button's tag must be 0 for the ranks or 1 for the shop.
    void callBackTab(Object* button) { showTab(Tab(tagOf(button))); }
    void showTab(Tab tab);
    void addTabView(Tab tab);
    /// What the latest fight has left to be shown.
    void showAftermath();

    void tellThatNoChallengeIsLeft();
    bool lacksEndurance() const;
    void showOtherFormation(uint32_t userId);
    void showItem(uint32_t itemId);
    void showEquip(uint32_t equipId);
    void showWarrior(uint32_t warriorId);

    /// Made anew on each visit.
    Ref<DLayer> m_views[kTabs];
    bool m_isFirstVisit = true;
    Ref<DetailHolder> m_details;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pNodeBg{this, "m_pNodeBg"};
    Members<MenuItem, kTabs> m_pTabs{this, {"m_pBtnRank", "m_pBtnExchange"}};
    Member<BitmapLabel> m_pBMFCoins{this, "m_pBMFCoins"};
    Member<BitmapLabel> m_pBMFPoints{this, "m_pBMFPoints"};
    Member<BitmapLabel> m_pBMFFight{this, "m_pBMFFight"};
    Member<BitmapLabel> m_pBMFEndu{this, "m_pBMFEndu"};
    Member<DProgressBar> m_pPBEndu{this, "m_pPBEndu"};
};
