/*
 * Declares a shared base for settlement popups, its two forms, and a row for a ranked guild. The
 * base subscribes to the settlement event, requests the data in sync() and returns to the hall on
 * closing, so a derived popup has to supply updateView() and may extend the rest. The row stands
 * apart from them and is filled with setData(), then setRank().
 */
#pragma once

#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/guildboss/GuildBossPopup.h"
#include "scenes/game/warrior/WarriorLook.h"

/// A popup about the day's settlement.
class GuildBossResultPopup : public GuildBossPopup {
public:
    // An override must call this one, or the popup never subscribes to the settlement event.
    void onEnter() override;

protected:
    // Runs again at each settlement event, so it has to set every node it governs both ways, not
    // only switch things on.
    virtual void updateView() = 0;
    void sync() override { guildBoss()->syncSettle(); }
    void closeCallBack() { closeFor(kGuildBossHall); }
};

/// What the player has earned in a phase, and what others can take from him.
class GuildBossFightSettle : public GuildBossResultPopup {
public:
    // kNoState equals neither phase, so no hurt node can match before the first setState().
    enum State : int { kNoState = -2, kBossState = 0, kRobState = 1 };

    bool init() override;
    void onEnter() override;

private:
    void setState(int state);
    void updateView() override;
    void sync() override;
    // Called from init() alone, so a change of leader shows only in a newly made popup.
    void showLeader();

    // Change it through setState(), which also switches the phase nodes and redraws; set alone, it
    // would leave them out of step.
    int m_state = kNoState;

    Member<DButton> m_pConfirm{this, "m_pConfirm"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<Node> m_pNodeHead{this, "m_pNodeHead"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<BitmapLabel> m_pBMFLevel{this, "m_pBMFLevel"};
    Member<BitmapLabel> m_pBMFDamageAdd{this, "m_pBMFDamageAdd"};
    Member<BitmapLabel> m_pBMFDamageRob{this, "m_pBMFDamageRob"};
    Member<BitmapLabel> m_pBMFDamageAll{this, "m_pBMFDamageAll"};
    Member<Node> m_pNodeHealthy{this, "m_pNodeHealthy"};
    // At most one of this and m_pNodeHurtRob is shown, and neither for a healthy player.
    Member<Node> m_pNodeHurtBoss{this, "m_pNodeHurtBoss"};
    Member<Node> m_pNodeHurtRob{this, "m_pNodeHurtRob"};
    Member<Node> m_pNodeBoss{this, "m_pNodeBoss"};
    Member<Node> m_pNodeRob{this, "m_pNodeRob"};
    // Goes with the wounded case, while m_pNodePercent50 is shown together with m_pNodeHealthy.
    Member<Node> m_pNodePercent80{this, "m_pNodePercent80"};
    Member<Node> m_pNodePercent50{this, "m_pNodePercent50"};
    // Index 0 is the bar of grade 1 and index 3 that of grade 4.
    Members<DProgressBar, 4> m_pProgressBar{this, "m_pProgressBar", 1};
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
};

/// The day's damage of the player, of his guild and of the guild declared on.
class GuildBossSettle : public GuildBossResultPopup {
public:
    bool init() override;

private:
    void updateView() override;

    Member<BitmapLabel> m_pBMFDamageAllSelf{this, "m_pBMFDamageAllSelf"};
    Member<BitmapLabel> m_pBMFDamageRobSelf{this, "m_pBMFDamageRobSelf"};
    Member<BitmapLabel> m_pBMFDamageGotSelf{this, "m_pBMFDamageGotSelf"};
    Member<BitmapLabel> m_pBMFDamageAllGuild{this, "m_pBMFDamageAllGuild"};
    Member<BitmapLabel> m_pBMFDamageRobGuild{this, "m_pBMFDamageRobGuild"};
    Member<BitmapLabel> m_pBMFDamageGotGuild{this, "m_pBMFDamageGotGuild"};
    Member<BitmapLabel> m_pBMFDamageAllTarget{this, "m_pBMFDamageAllTarget"};
    Member<BitmapLabel> m_pBMFDamageRobTarget{this, "m_pBMFDamageRobTarget"};
    Member<BitmapLabel> m_pBMFDamageGotTarget{this, "m_pBMFDamageGotTarget"};
    Member<DButton> m_pDBtnBack{this, "m_pDBtnBack"};
};

/// A guild's result with its place, and whether that is better than the one before.
class GuildBossSettleCell : public TableCell, public LayoutOwner {
public:
    bool init() override {
        return TableCell::init() && addLayout(this, "ui/ccb/guildBoss/guildBossSettleCell");
    }
    void setData(guildboss::GuildBossBasic* guild);
    // Compares with the last rank of the guild held in m_guild, so setData() must come first or a
    // reused row is judged by its former guild.
    void setRank(unsigned rank);

private:
    Ref<guildboss::GuildBossBasic> m_guild;

    /// As before, worse, better.
    Members<Node, 3> m_pNode{this, "m_pNode", 0};
    Member<BitmapLabel> m_pBMFFight{this, "m_pBMFFight"};
    Member<BitmapLabel> m_pBMFStar{this, "m_pBMFStar"};
    Member<BitmapLabel> m_pBMFRank{this, "m_pBMFRank"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
};
