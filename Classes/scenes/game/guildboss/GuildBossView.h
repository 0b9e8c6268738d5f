/*
 * Declares the hall, a layer that draws the current phase and leads to the other pages without
 * owning them. Page changes go through navigateTo(), which tells a weakly held delegate.
 * showSettlement() and showRank() are the checks in front of it, each shared by two buttons.
 */
#pragma once

#include "scenes/game/guildboss/GuildBossViewDelegate.h"

/// The hall of the guild's boss: the seven days of the fight, what is on now, and the ways to the rest.
class GuildBossView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    void setDelegate(GuildBossViewDelegate* delegate) { m_delegate = delegate; }

private:
    void updateView();
    void updatePhase();
    // Also the tap handler of the day buttons, run without updatePhase() to put their look right
    // again.
    void updatePoints();
    void onPhase();
    void navigateTo(int target);
    void showSettlement(int target);
    // May come after the player has moved on, so it acts only while the hall is running and
    // m_awaited names a page.
    void onSettlement(const Json::Value&, const Json::Value& answer);
    void showRank(int target);

    void callBackCurr();
    void callBackPrev();
    void callBackSettle() { showSettlement(kGuildBossSettle); }
    void callBackTarget();
    void callBackRank() { showRank(kGuildBossGuildRank); }
    void callBackContribution() { showRank(kGuildBossMemberRank); }
    void callBackRule() { navigateTo(kGuildBossRule); }

    WeakRef<GuildBossViewDelegate> m_delegate;
    /// What opens once the settlement has come, unless the player has gone on to something else.
    int m_awaited = kGuildBossNoPopup;

    // One for each day, its index compared with the model's getIndexOfLivingPoint().
    Members<MenuItem, 7> m_pBtnPoint{this, "m_pBtnPoint", 0};
    Member<ImageMenuItem> m_pBtnDeclare{this, "m_pBtnDeclare"};
    Member<Node> m_pDeclare{this, "m_pDeclare"};
    Member<DButton> m_pBtnRule{this, "m_pBtnRule"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<BitmapLabel> m_pBMFTime{this, "m_pBMFTime"};
    Member<DButton> m_pBtnSettle{this, "m_pBtnSettle"};
    Member<DButton> m_pBtnPrev{this, "m_pBtnPrev"};
    Member<MenuItem> m_pBtnCurr{this, "m_pBtnCurr"};
    Member<Node> m_pOpen{this, "m_pOpen"};
    Member<Node> m_pClose{this, "m_pClose"};
    // The dragon pair and the fight pair take turns: fight during the robbing, dragon in every
    // other phase.
    Member<Node> m_pNodeDragon{this, "m_pNodeDragon"};
    Member<Node> m_pNodeDragonBg{this, "m_pNodeDragonBg"};
    Member<Node> m_pNodeFight{this, "m_pNodeFight"};
    Member<Node> m_pNodeFightBg{this, "m_pNodeFightBg"};
    Member<Node> m_pNodeWaiting{this, "m_pNodeWaiting"};
    Member<BitmapLabel> m_pBMFCurrTime{this, "m_pBMFCurrTime"};
    Member<BitmapLabel> m_pBMFNextTime{this, "m_pBMFNextTime"};
    Member<DButton> m_pBtnGuildInfo{this, "m_pBtnGuildInfo"};
    Member<DButton> m_pBtnPersonInfo{this, "m_pBtnPersonInfo"};
};
