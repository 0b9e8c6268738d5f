#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/guildboss/GuildBossView.h"

/// The daily fight of a guild against its boss, and then against those who have done better. The hall always
/// shows; the root puts the other pages over it and acts for them.
class GuildBoss : public DLayer, public BackKeyInterface, public GuildBossViewDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void onBackKey() override;

    void GuildBossTargetSubmit(Node* page, guildboss::GuildBossBasic* guild) override;
    void GuildBossBattleShow(Node* page) override;
    void GuildBossAutoAttack(Node* page) override;
    void GuildBossRescueUser(Node* row, uint32_t userId) override;
    void GuildBossRescueAll(Node* page, uint32_t cost) override;
    void GuildBossFightUser(Node* row, guildboss::GuildBossUserBasic* target) override;
    void GuildBossShowHealthView(guildboss::GuildBossNotice*) override {}
    void GuildBossNavigateTo(int target) override;

private:
    bool isShown(int target) const;
    void show(int target);
    template <class Page>
    void openPage();
    template <class Popup>
    void openPopup();
    template <class Ranking>
    void openRanking();
    void updateGuild();
    void showNoGuildError();
    void leaveAfter(const char* message);
    bool canRescueFor(uint32_t cost);
    void afterBattle(Object* = nullptr);
    void onStart(const Json::Value& request, const Json::Value& answer);
    void onDeclared(const Json::Value& request, const Json::Value& answer);
    void onRobbed(const Json::Value& request, const Json::Value& answer);
    void onBoxAnswer(MessageType type, DMessageBox*);

    Ref<GuildBossView> m_hall;
    Ref<DetailHolder> m_page;
    /// What was opened last; it is gone once that is closed.
    WeakRef<Node> m_shown;
    int m_target = kGuildBossHall;
    WeakRef<DMessageBox> m_box;
};
