// The popups of the guild war, which show a list each.
#pragma once

#include "scenes/game/common/Screen.h"

/// What they have in common.
class GuildWarList : public DPopup, public LayoutOwner {
protected:
    enum Title : uint8_t { kPick, kPrize, kReport };
    bool initWithTitle(Title title);

    Member<Node> m_pTableContainer{this, "m_pTableContainer"};

private:
    Members<Node, 3> m_pTitles{this, {"m_pTitlePick", "m_pTitlePrize", "m_pTitleReport"}};
    Members<DButton, 3> m_closers{this, {"m_pCloseButton", "m_pBtnBack?", "m_pBtnConfirm"}};
};

/// The leader picks the members who fight for the guild.
class GuildWarPick : public GuildWarList {
public:
    bool init() override;
    void onEnter() override;

private:
    Ref<DTableView> m_table;
};

/// The rewards of those who fight, and of all members.
class GuildWarPrize : public GuildWarList {
public:
    bool init() override;

private:
    DTableView* addPrizes(const eng::Array* prizes);
    void callBackTab(Object* tab);

    Ref<DTableView> m_tables[2];

    Members<ImageMenuItem, 2> m_pTabs{this, "m_pTab", 1};
};

/// Last week's placings.
class GuildWarReport : public GuildWarList {
public:
    bool init() override;
    void onEnter() override;

private:
    Ref<DTableView> m_table;
};
