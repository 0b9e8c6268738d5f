/*
 * Declares the robbing page, its rows and the interface between them. A row knows its target but
 * decides nothing: it reports a tap through GuildBossFightCellDelegate, which the page implements.
 * The page checks the cooldown and passes the tap on to GuildBossViewDelegate. Targets, attempts
 * and the last result live in the model; the page itself keeps the table, the damage label and the
 * choice of list.
 */
#pragma once

#include "scenes/game/guildboss/GuildBossViewDelegate.h"

// Needed because the interface below takes a row before that class is defined.
class GuildBossFightCell;

class GuildBossFightCellDelegate {
public:
    virtual ~GuildBossFightCellDelegate() = default;
    // Gets the row as well as the target, so the receiver can tell where the tap came from.
    virtual void GuildBossFightUser(GuildBossFightCell* row, guildboss::GuildBossUserBasic* target) = 0;
};

/// A member of another guild who can be robbed.
class GuildBossFightCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(GuildBossFightCellDelegate* delegate) { m_delegate = delegate; }
    void setData(guildboss::GuildBossUserBasic* target);
    /// Seconds until the next rob.
    void setCountDown(unsigned seconds);

private:
    void callBackRob();

    // The page owns the table with its rows, so a strong reference back would form a cycle.
    WeakRef<GuildBossFightCellDelegate> m_delegate;
    // Keeps the target alive while the row shows it, even if a new list replaces the old one in
    // the model.
    Ref<guildboss::GuildBossUserBasic> m_target;

    Member<MenuItem> m_pBtnFight{this, "m_pBtnFight"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<Label> m_pTTFGuild{this, "m_pTTFGuild"};
    Member<BitmapLabel> m_pBMFFight{this, "m_pBMFFight"};
    Member<BitmapLabel> m_pBMFStar{this, "m_pBMFStar"};
    Member<BitmapLabel> m_pBMFGold{this, "m_pBMFGold"};
    // Shown instead of m_pNodeAttack while the cooldown runs.
    Member<BitmapLabel> m_pBMFCountDown{this, "m_pBMFCountDown"};
    Member<Node> m_pNodeAttack{this, "m_pNodeAttack"};
    Member<Node> m_pNodeGold{this, "m_pNodeGold"};
    // One button per life, five at most; more lives than that would look like five.
    Members<MenuItem, 5> m_pBtnBlood{this, "m_pBtnBlood", 0};
    Member<Node> m_pNodeHealthy{this, "m_pNodeHealthy"};
    Member<Node> m_pNodeWounded{this, "m_pNodeWounded"};
};

/// Where the members rob others of the damage that these have done to their bosses.
class GuildBossFight : public DLayer,
                       public LayoutOwner,
                       public GuildBossFightCellDelegate,
                       public UIAnimateDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void setDelegate(GuildBossViewDelegate* delegate) { m_delegate = delegate; }

    void GuildBossFightUser(GuildBossFightCell* row, guildboss::GuildBossUserBasic* target) override;
    // The star plays once per result and disappears when it is done.
    void animationComplete(UIAnimate*) override { hideRobDamage(); }

private:
    // Not cached: the result depends on m_declaredOnly and on what the model holds at the moment.
    eng::Array* targets() const;
    void updateView();
    void updateTable();
    void onPhase();
    // Touches only the countdowns; reloading the table at this pace would be wasted work.
    void onTick(float);
    void showRobDamage();
    void hideRobDamage();
    void navigateTo(int target);
    // Runs on the server's answer to callBackRefresh.
    void onRefreshed();

    void callBackCheck();
    void callBackRefresh();
    void callBackClose() { navigateTo(kGuildBossHall); }
    void callBackRank() { navigateTo(kGuildBossGuildRank); }
    void callBackContribution() { navigateTo(kGuildBossMemberRank); }

    WeakRef<GuildBossViewDelegate> m_delegate;
    // Created in init; updateTable and onTick rely on it.
    Ref<DTableView> m_list;
    /// Inside the star.
    Ref<BitmapLabel> m_robDamage;
    /// Shows only the guild declared on.
    bool m_declaredOnly = false;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<MenuItem> m_pBtnBack{this, "m_pBtnBack"};
    // Its selected state is set from m_declaredOnly in updateTable, so the flag decides and not
    // the button.
    Member<DButton> m_pDBtnCheck{this, "m_pDBtnCheck"};
    Member<BitmapLabel> m_pBMFTime{this, "m_pBMFTime"};
    Member<Label> m_pTTFGuildName{this, "m_pTTFGuildName"};
    Member<BitmapLabel> m_pBMFUserFight{this, "m_pBMFUserFight"};
    Member<BitmapLabel> m_pBMFCount{this, "m_pBMFCount"};
    Member<UIAnimate> m_pAnimateStar{this, "m_pAnimateStar"};
    Member<DButton> m_pBtnRefresh{this, "m_pBtnRefresh"};
    // Exactly one of this and m_pNodePayedCount shows, and m_pBMFCount holds the number for
    // either.
    Member<Node> m_pNodeFreeCount{this, "m_pNodeFreeCount"};
    Member<Node> m_pNodePayedCount{this, "m_pNodePayedCount"};
    // Shown when the chosen list is empty, even if the other one has entries.
    Member<Node> m_pTxtEmpty{this, "m_pTxtEmpty"};
    Member<DButton> m_pBtnGuildInfo{this, "m_pBtnGuildInfo"};
    Member<DButton> m_pBtnPersonInfo{this, "m_pBtnPersonInfo"};
    // Links the layout's own name for closing to the same handler that m_pBtnBack uses.
    Callbacks m_callbacks{this, {{"closeCallBack", &GuildBossFight::callBackClose}}};
};
