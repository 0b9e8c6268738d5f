// The rows of the guild war's lists.
#pragma once

#include "model/guild/GuildUser.h"
#include "model/guildboss/GuildBossGuilds.h"
#include "model/guildwar/GuildWarInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/guildwar/GuildWarDelegate.h"

// Declares the rows that the guild war's tables create, fill and reuse. One class covers members
// to pick, last week's placings and the ranking; the others cover matches and prizes. The kind of
// a GuildWarCell is given at its creation, and the data setter called afterwards has to be the one
// for that kind. A match row also holds its match and a weak link to the object that switches
// pages.
enum GuildWarCellType : uint8_t { kGuildWarPickRow, kGuildWarReportRow, kGuildWarRankRow };

/// A member to pick, a guild in last week's placings, or one in the ranking.
class GuildWarCell : public TableCell, public LayoutOwner {
public:
    // The kind goes straight to initWithType. The lists pass the same kind to reuseOrCreate for
    // all rows of a table, so a recycled row already has the right one.
    static GuildWarCell* create(GuildWarCellType type) {
        return eng::create<GuildWarCell>(&GuildWarCell::initWithType, type);
    }
    bool initWithType(GuildWarCellType type);

    void setUserData(const guild::GuildUserBasics* member);
    // The placing counts from 1: the list passes its row index plus 1, so row 0 is placing 1.
    void setReportData(const guildboss::GuildBossBasic* guild, unsigned placing);
    void setRankData(const guildboss::GuildBossBasic* guild, unsigned rank);

private:
    void showPicked(bool isPicked);
    void callBackPick();
    void onPick(const Json::Value& request, const Json::Value& answer);

    /// Of the member that the row shows.
    uint32_t m_userId = 0;

    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<BitmapLabel> m_pBMFFight{this, "m_pBMFFight"};

    Member<Node> m_pNodeLevel{this, "m_pNodeLevel?"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel?"};
    Member<Node> m_pNodePick{this, "m_pNodePick?"};
    Member<Node> m_pNodeOn{this, "m_pNodeOn?"};
    Member<Node> m_pNodeOff{this, "m_pNodeOff?"};
    Member<ImageMenuItem> m_pMenuOn{this, "m_pMenuOn?"};
    Member<ImageMenuItem> m_pMenuOff{this, "m_pMenuOff?"};

    Member<Node> m_pNodeRank{this, "m_pNodeRank?"};
    Member<Node> m_pNodeReport{this, "m_pNodeReport?"};
    Members<Node, 5> m_pReports{this, "m_pReport%d?", 1};

    Member<BitmapLabel> m_pBMFStar{this, "m_pBMFStar?"};
    Member<BitmapLabel> m_pBMFRank{this, "m_pBMFRank?"};
    Member<Node> m_pPromote{this, "m_pPromote?"};
    Members<Node, 3> m_pCrowns{this, "m_pCrown%d?", 1};
};

/// A match of the bracket.
class GuildWarMatchCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(GuildWarDelegate* delegate) { m_delegate = delegate; }
    void setData(guildwar::MatchInfo* match);

private:
    // The values are indices into the pairs of members below, whose names are therefore listed
    // left first, then right.
    enum Side : uint8_t { kLeft, kRight };

    void showGuild(Side side, const std::string& name, uint32_t level, uint32_t fight, uint32_t warriorId);
    void viewCallBack();

    // Weak, so that a row does not keep the page switcher alive.
    WeakRef<GuildWarDelegate> m_delegate;
    // A strong reference keeps the match alive while the row shows it.
    Ref<guildwar::MatchInfo> m_info;

    Members<Node, 2> m_pHeadContainers{this, {"m_pHeadContainerLeft", "m_pHeadContainerRight"}};
    Members<BitmapLabel, 2> m_pTfLevels{this, {"m_pTfLevelLeft", "m_pTfLevelRight"}};
    Members<BitmapLabel, 2> m_pTTFs{this, {"m_pTTFLeft", "m_pTTFRight"}};
    Members<Label, 2> m_pNames{this, {"m_pNameLeft", "m_pNameRight"}};
    Members<Node, 2> m_pWins{this, {"m_pWinLeft", "m_pWinRight"}};
    Members<Node, 2> m_pLosses{this, {"m_pLoseLeft", "m_pLoseRight"}};
    Member<DButton> m_pBtnView{this, "m_pBtnView"};
};

/// The rewards for some places.
class GuildWarPrizeCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setData(const guildwar::PrizeInfo* prize);

private:
    Member<BitmapLabel> m_pRank{this, "m_pRank"};
    Member<Node> m_pCrown{this, "m_pCrown"};
    Members<ItemBox, 5> m_pItemBoxes{this, "m_pItemBox", 1};
};
