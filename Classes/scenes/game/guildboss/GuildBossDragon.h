/*
 * Declares the boss page, which is driven from three sides: taps, events of the model and a timer.
 * The navigation callbacks all pass through navigateTo with a different target, and both attack
 * events share playHits with a different animation. Attempts, damage and cooldown are read anew
 * from the model at each redraw. Apart from its delegate and its bound nodes, the page remembers
 * just the last value of the gauge, to decide whether the next change is animated.
 */
#pragma once

#include "scenes/game/guildboss/GuildBossViewDelegate.h"

/// Where the members attack their guild's boss. Each attack makes the player angrier; the full gauge brings
/// an attack of ten blows.
class GuildBossDragon : public DLayer, public LayoutOwner, public UIAnimateDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void setDelegate(GuildBossViewDelegate* delegate) { m_delegate = delegate; }
    void animationComplete(UIAnimate* animate) override;

private:
    void updateView();
    void updateAnger();
    void updateStar();
    void updateAttack();
    void onPhase();
    // The elapsed time is ignored: the wait is worked out anew on each tick, so late ticks add up
    // to no error.
    void onTick(float) { updateAttack(); }
    void playAttackAnimation() { playHits(m_pAnimateAttack); }
    // Reads the same list of hits as playAttackAnimation; only the animation of the attack
    // differs.
    void playAutoAttackAnimation() { playHits(m_pAnimateAttack10); }
    void playHits(UIAnimate* attack);
    void showHit(const guildboss::GuildBossDamage* hit);
    void playEffect(sp::Armature* effect);
    void playTouchAnimation();
    void navigateTo(int target);

    void callBackBattle();
    void callBackAutoAttack();
    void callBackBack() { navigateTo(kGuildBossHall); }
    void callBackRescue() { navigateTo(kGuildBossRescue); }
    void callBackRank() { navigateTo(kGuildBossGuildRank); }
    void callBackContribution() { navigateTo(kGuildBossMemberRank); }

    // Weak, so the page does not keep its delegate alive; it is tested before each use.
    WeakRef<GuildBossViewDelegate> m_delegate;
    /// As the gauge shows it; 2 before it has shown anything.
    float m_shownAnger = 2;

    // The strings name nodes of the layout, so renaming one here needs the same change there.
    Member<MenuItem> m_pBtnBack{this, "m_pBtnBack"};
    Member<DButton> m_pBtnRescue{this, "m_pBtnRescue"};
    Member<MenuItem> m_pBtnBattle{this, "m_pBtnBattle"};
    Member<MenuItem> m_pBtnAutoAttack{this, "m_pBtnAutoAttack"};
    Member<DButton> m_pBtnGuildInfo{this, "m_pBtnGuildInfo"};
    Member<DButton> m_pBtnPersonInfo{this, "m_pBtnPersonInfo"};
    Member<BitmapLabel> m_pBMFCountFree{this, "m_pBMFCountFree"};
    Member<BitmapLabel> m_pBMFCountPayed{this, "m_pBMFCountPayed"};
    Member<BitmapLabel> m_pBMFGold{this, "m_pBMFGold"};
    Member<BitmapLabel> m_pBMFTime{this, "m_pBMFTime"};
    Member<BitmapLabel> m_pBMFFight{this, "m_pBMFFight"};
    Member<BitmapLabel> m_pBMFSelfStar{this, "m_pBMFSelfStar"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<UIAnimate> m_pAnimateAttack{this, "m_pAnimateAttack"};
    Member<UIAnimate> m_pAnimateAttack10{this, "m_pAnimateAttack10"};
    Member<UIAnimate> m_pAnimateDragon{this, "m_pAnimateDragon"};
    Member<Node> m_pNodeTen{this, "m_pNodeTen"};
    Member<Node> m_pNodeFree{this, "m_pNodeFree"};
    Member<Node> m_pNodePay{this, "m_pNodePay"};
    // Shares its place with m_pTxtZhan: this one shows while there is a wait, the other when it is
    // over.
    Member<BitmapLabel> m_pBMFCountDown{this, "m_pBMFCountDown"};
    Member<Node> m_pTxtZhan{this, "m_pTxtZhan"};
    Member<Node> m_pNodeAttack{this, "m_pNodeAttack"};
    Member<Node> m_pNodeHealthy{this, "m_pNodeHealthy"};
    Member<Node> m_pNodeWounded{this, "m_pNodeWounded"};
    // Gives way to m_pNodeAutoAttack as soon as the model calls the player angry.
    Member<Node> m_pNodeNormalAttack{this, "m_pNodeNormalAttack"};
    Member<Node> m_pNodeAutoAttack{this, "m_pNodeAutoAttack"};
    Member<Node> m_pTouchFlash{this, "m_pTouchFlash"};
    // The two bars always get the same value and duration.
    Member<DProgressBar> m_pPBLeft{this, "m_pPBLeft"};
    Member<DProgressBar> m_pPBRight{this, "m_pPBRight"};
    // Hosts the flying numbers as well as the critical effects, each removed when it has played.
    Member<Node> m_pCriticalNode{this, "m_pCriticalNode"};
};
