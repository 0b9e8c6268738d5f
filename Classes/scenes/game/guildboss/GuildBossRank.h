#pragma once

#include <array>

#include "components/DLoadingTableView.h"
#include "scenes/game/guildboss/GuildBossPopup.h"

/// A ranking with two tabs, of which each has its own list.
class GuildBossRanking : public GuildBossPopup {
public:
    bool init() override;
    void onEnter() override;

protected:
    int getType() const { return m_type; }
    virtual void updateView();

    std::array<Ref<DTableView>, 2> m_lists;

    Member<Node> m_pContainer{this, "m_pContainer"};
    // The captions of the tabs.
    Member<Node> m_pGuildRank{this, "m_pGuildRank"};
    Member<Node> m_pPersonRank{this, "m_pPersonRank"};

private:
    void showType(int tab);
    void callBackSelect(Object* sender);
    void callBackClose() { closeFor(kGuildBossNoPopup); }

    int m_type = 0;

    Members<DButton, 2> m_pBtnSwitch{this, "m_pBtnSwitch", 0};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Callbacks m_callbacks{this, {{"closeCallBack", &GuildBossRanking::callBackClose}}};
};

/// All guilds by their damage, and those that have robbed the player's.
class GuildBossRank : public GuildBossRanking, public DLoadingTableViewDelegate {
public:
    bool init() override;
    void startLoading() override;

private:
    void sync() override;
    void updateView() override;
    void onPage() { m_guilds->endLoading(); }

    Ref<DLoadingTableView> m_guilds;
};

/// The guild's members by their damage, and by whom they have rescued.
class GuildBossRankMember : public GuildBossRanking {
public:
    bool init() override;

private:
    void sync() override;
};
