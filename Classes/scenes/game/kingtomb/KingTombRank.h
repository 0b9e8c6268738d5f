#pragma once

#include "model/kingtomb/KingTombInfo.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"

/// A guild or a member in the rankings of the king's tomb.
class KingTombRankCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setData(const kingTomb::kingTombRankInfo* entry, unsigned index, bool isUser);

private:
    Member<BitmapLabel> m_rank{this, "guild_rank_cell_rank"};
    Member<Label> m_name{this, "guild_rank_cell_name"};
    Member<BitmapLabel> m_level{this, "guild_level"};
    Member<BitmapLabel> m_fight{this, "guild_fight"};
    Member<BitmapLabel> m_count{this, "guild_count"};
    Member<Node> m_pGuildNode{this, "m_pGuildNode"};
    Member<Node> m_pUserNode{this, "m_pUserNode"};
    Members<Node, 3> m_badges{this, "rank", 1};
};

/// Who holds the most tombs, among the guilds and in the own one, and the rare thing that was found today.
class KingTombRank : public DPopup, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;

private:
    void addLists();
    DTableView* addRanks(bool isUser);
    void resizeLists(Size size);
    void updateView();
    /// The equipment that was found; 0 for none.
    int rareEquipId() const;
    void viewCallBack();
    void rewardCallBack() { showTab(false); }
    void logCallBack() { showTab(true); }
    void showTab(bool ofMembers);

    /// The lists' room beneath the rare find.
    Size m_sizeBelowFind;
    Ref<DTableView> m_guildList, m_userList;
    Ref<DetailHolder> m_details;

    Member<MenuItem> m_pMenuClick{this, "m_pMenuClick"};
    Member<MenuItem> m_pBtnReward{this, "m_pBtnReward"};
    Member<MenuItem> m_pBtnLog{this, "m_pBtnLog"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pBtnCancel{this, "m_pBtnCancel"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<Label> m_pTodayUserName{this, "m_pTodayUserName"};
    Member<Label> m_pTodayGuildName{this, "m_pTodayGuildName"};
    Member<Node> m_pIconContainer{this, "m_pIconContainer"};
    Member<Node> m_pSpecialNode{this, "m_pSpecialNode"};
};
