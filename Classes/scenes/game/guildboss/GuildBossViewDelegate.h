#pragma once

#include "model/guildboss/GuildBossModel.h"
#include "scenes/game/common/Screen.h"

/// What the root shows. Pages replace each other over the hall; the rankings and the rescue are popups for
/// themselves.
enum GuildBossNav : int {
    kGuildBossNoPopup = -1,
    kGuildBossHall = 0,
    kGuildBossDragon,
    kGuildBossFight,
    /// The results of today's attacks, and of the last robbing.
    kGuildBossStageResult,
    kGuildBossRobResult,
    kGuildBossRule,
    kGuildBossSettle,
    kGuildBossTarget,
    kGuildBossGuildRank,
    kGuildBossMemberRank = 10,
    kGuildBossRescue = 12,
};

/// What the pages of the guild's boss ask of their root.
class GuildBossViewDelegate {
public:
    virtual ~GuildBossViewDelegate() = default;
    /// Declares on the guild.
    virtual void GuildBossTargetSubmit(Node* page, guildboss::GuildBossBasic* guild) = 0;
    /// Attacks the boss.
    virtual void GuildBossBattleShow(Node* page) = 0;
    virtual void GuildBossAutoAttack(Node* page) = 0;
    virtual void GuildBossRescueUser(Node* row, uint32_t userId) = 0;
    virtual void GuildBossRescueAll(Node* page, uint32_t cost) = 0;
    /// Robs the member.
    virtual void GuildBossFightUser(Node* row, guildboss::GuildBossUserBasic* target) = 0;
    virtual void GuildBossShowHealthView(guildboss::GuildBossNotice* notice) = 0;
    virtual void GuildBossNavigateTo(int target) = 0;
};

/// A group of nodes in the layouts of the guild's boss, which are read with `{guildBossMenuLoader()}`.
class GuildBossMenu : public Node {};
inline OwnLoader guildBossMenuLoader() {
    return loaderOf<GuildBossMenu>("GuildBossMenu");
}
