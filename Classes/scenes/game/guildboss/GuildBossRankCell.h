#pragma once

#include "scenes/game/guildboss/GuildBossViewDelegate.h"

/// A row of a ranking by its place. The layout of guilds and that of members have parts for two lists each.
class GuildBossRankCell : public TableCell, public LayoutOwner {
public:
    static constexpr char kGuildLayout[] = "SN_ui/ccb/sn_banghui/sn_bangpaipaihangbang_cell";
    static constexpr char kMemberLayout[] = "SN_ui/ccb/sn_banghui/sn_gongxianpaihang_cell";

    void setRank(unsigned rank) { setLabel(m_pBMFRank, rank); }

protected:
    void setName(std::string_view name) { setLabel(m_pTTFName, name); }

private:
    Member<BitmapLabel> m_pBMFRank{this, "m_pBMFRank"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
};

/// A guild by the damage that its members have done.
class GuildBossRankCellGuild : public GuildBossRankCell {
public:
    bool init() override;
    void setData(guildboss::GuildBossBasic* guild);

private:
    Member<BitmapLabel> m_pBMFFight{this, "m_pBMFFight"};
    Member<BitmapLabel> m_pBMFStar{this, "m_pBMFStar"};
    Member<Node> m_pNodeThisWeek{this, "m_pNodeThisWeek"};
    Member<Node> m_pRankNode{this, "m_pRankNode"};
    Member<Node> m_pHateNode{this, "m_pHateNode"};
};

/// A guild that has robbed the player's.
class GuildBossRankCellHatred : public GuildBossRankCell {
public:
    bool init() override;
    void setData(guildboss::GuildHatred* guild);

private:
    Member<BitmapLabel> m_pBMFRobStar{this, "m_pBMFRobStar"};
    Member<Node> m_pNodeThisWeek{this, "m_pNodeThisWeek"};
    Member<Node> m_pRankNode{this, "m_pRankNode"};
    Member<Node> m_pHateNode{this, "m_pHateNode"};
};

class GuildBossRankCellMember : public GuildBossRankCell {
public:
    bool init() override;

protected:
    void showMember(const guildboss::GuildBossUserBasic* member);

    Member<Node> m_pContributeNode{this, "m_pContributeNode"};
    Member<Node> m_pHelpNode{this, "m_pHelpNode"};

private:
    Member<Node> m_pNodeHead{this, "m_pNodeHead"};
};

/// A member by the damage that he has done.
class GuildBossRankCellContribution : public GuildBossRankCellMember {
public:
    bool init() override;
    void setData(guildboss::GuildBossUserBasic* member);

private:
    Member<BitmapLabel> m_pBMFStar{this, "m_pBMFStar"};
};

/// A member by those whom he has rescued. Equal counts share a place.
class GuildBossRankCellRescue : public GuildBossRankCellMember {
public:
    bool init() override;
    void setData(guildboss::GuildBossUserBasic* member);

private:
    Member<BitmapLabel> m_pBMFRescue{this, "m_pBMFRescue"};
};
