#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/Features.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/guild/GuildDelegates.h"

/// The pages of the guild, and the tags of their buttons. 0 leaves the guild.
enum GuildPageType : int { kGuildPageHall = 1, kGuildPageBoss, kGuildPageKingTomb, kGuildPageWar };

/// The guild's root: a page above the footer, the screens that the hall opens over it, and details over all
/// of them. Whoever has no guild sees how to come by one.
class Guild : public DLayer,
              public LayoutOwner,
              public GuildViewDelegate,
              public GuildNoneViewDelegate,
              public GuildCreateViewDelegate,
              public GuildJoinViewDelegate,
              public GuildRankViewDelegate,
              public GuildManageViewDelegate,
              public GuildQuestionViewDelegate,
              public GuildTreeViewDelegate,
              public GuildMallViewDelegate,
              public GuildKingTombDelegate,
              public BackKeyInterface,
              public BattleResultView {
public:
    static Guild* create(GuildPageType page) { return eng::create<Guild>(&Guild::initWithPage, page); }
    bool initWithPage(GuildPageType page);
    void onEnter() override;
    void onExit() override;
    void onBackKey() override;
    bool showsBattleResult() const override;

    // --- the hall ---
    void willShowRankView() override;
    void willShowManageView() override;
    void willShowTreeView() override;
    void willShowMallView() override;
    void willShowWarView() override { openPage(kGuildPageWar); }
    void willShowQuestionView() override;
    void willShowNoticeView() override;

    // --- without a guild ---
    void willJoinGuild() override;
    void willCreateGuild() override;
    void willClose() override;
    void createGuildWithName(std::string_view name) override;
    void closeGuildCreateView() override { m_screens->close(); }
    void closeGuildSearchView() override { m_screens->close(); }

    // --- the screens over the hall ---
    void openGuildDetail(Node* details) override;
    void willCloseRankView() override { m_screens->close(); }
    void willCloseManageView() override { m_screens->close(); }
    void openUpperPopup(Node* popup) override { m_top->show(popup); }
    void willCloseQuestionView(unsigned request) override;
    void willCloseTreeView() override { backToHall(); }
    void willCloseStoreView() override { backToHall(); }
    void showItemInfoView(item::ItemInfo* item) override;
    void showWarriorInfoView(warrior::WarriorBaseInfo* warrior) override;
    void closeInfoView(InventoryType) override { m_top->close(); }
    void openTopPopup(Node* popup) override { m_top->show(popup); }

private:
    void footerCallBack(Object* sender);
    void openPage(int page);
    void showPage(int page);
    bool isPageMade(int page) const;
    void updateView();
    void showNoGuild();
    void showNoGuildError();
    void startAnew();
    void backToHall();
    void refreshHall();
    void onCreateAnswer(const Json::Value& request, const Json::Value& answer);

    Ref<DetailHolder> m_pages, m_screens, m_top;
    uint32_t m_guildId = 0;
    /// The page to begin with.
    int m_requestedPage = kGuildPageHall;
    /// 0 for none.
    int m_currentPage = 0;

    Callbacks m_callbacks{this, {{"callBackFooter", &Guild::footerCallBack}}};
};
