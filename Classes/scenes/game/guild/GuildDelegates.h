// What the guild's screens ask of the screen around them, which decides where each is shown.
#pragma once

#include <string_view>

#include "components/DLayer.h"
#include "model/warrior/BaseInfo.h"
#include "scenes/game/common/InventoryDelegate.h"

class GuildViewDelegate {
public:
    virtual ~GuildViewDelegate() = default;
    virtual void willShowRankView() = 0;
    virtual void willShowManageView() = 0;
    virtual void willShowTreeView() = 0;
    virtual void willShowMallView() = 0;
    virtual void willShowWarView() = 0;
    virtual void willShowQuestionView() = 0;
    virtual void willShowNoticeView() = 0;
};

class GuildNoneViewDelegate {
public:
    virtual ~GuildNoneViewDelegate() = default;
    virtual void willJoinGuild() = 0;
    virtual void willCreateGuild() = 0;
    virtual void willClose() = 0;
};

class GuildCreateViewDelegate {
public:
    virtual ~GuildCreateViewDelegate() = default;
    virtual void createGuildWithName(std::string_view name) = 0;
    virtual void closeGuildCreateView() = 0;
};

class GuildJoinViewDelegate {
public:
    virtual ~GuildJoinViewDelegate() = default;
    virtual void closeGuildSearchView() = 0;
    /// Shows a guild's details over the list.
    virtual void openGuildDetail(eng::Node* details) = 0;
};

class GuildRankViewDelegate {
public:
    virtual ~GuildRankViewDelegate() = default;
    virtual void willCloseRankView() = 0;
    virtual void openGuildDetail(eng::Node* details) = 0;
};

class GuildManageViewDelegate {
public:
    virtual ~GuildManageViewDelegate() = default;
    virtual void willCloseManageView() = 0;
    /// In place of any other popup.
    virtual void openUpperPopup(eng::Node* popup) = 0;
};

class GuildQuestionViewDelegate {
public:
    virtual ~GuildQuestionViewDelegate() = default;
    /// `request` is the one whose rewards are still to be shown, or 0.
    virtual void willCloseQuestionView(unsigned request) = 0;
};

class GuildTreeViewDelegate {
public:
    virtual ~GuildTreeViewDelegate() = default;
    virtual void willCloseTreeView() = 0;
};

class GuildMallViewDelegate : public InventoryDelegate {
public:
    virtual void willCloseStoreView() = 0;
    virtual void showItemInfoView(item::ItemInfo* item) = 0;
    virtual void showWarriorInfoView(warrior::WarriorBaseInfo* warrior) = 0;
};

class GuildKingTombDelegate {
public:
    virtual ~GuildKingTombDelegate() = default;
    /// In place of any other popup.
    virtual void openTopPopup(eng::Node* popup) = 0;
};
