/*
 * Fills the rows of the guild war: members to pick, reported and ranked guilds, matches and
 * prizes. One class serves the first three, so initWithType() chooses the layout and the setter
 * for that kind of row has to follow. A pick goes to the server and shows only once the answer has
 * succeeded, while a tap on a match goes to the delegate.
 */
#include "scenes/game/guildwar/GuildWarCell.h"

#include <bit>

#include "model/guild/GuildModel.h"
#include "model/guildwar/GuildWarModel.h"
#include "network/HttpClient.h"

using namespace guildwar;

namespace {

constexpr char kRankLayout[] = "SN_ui/ccb/sn_banghui/sn_banghuijingyingzhan/sn_banghuijingyingzhan_cell";
constexpr char kListLayout[] =
    "SN_ui/ccb/sn_banghui/sn_banghuijingyingzhan/sn_banghuijingyingzhan_liebiao_cell";
constexpr char kMatchLayout[] = "SN_ui/ccb/sn_banghui/sn_banghuijingyingzhan/sn_banghuijingyingzhan_cell1";
constexpr char kPrizeLayout[] =
    "SN_ui/ccb/sn_banghui/sn_banghuijingyingzhan/sn_banghuijingyingzhan_cell_jiangli";

}  // namespace

// --- a member or a guild ---

bool GuildWarCell::initWithType(GuildWarCellType type) {
    // Only the rank row has a layout to itself. Pick and report rows share the other, and the two
    // calls below show the nodes that belong to the type.
    if (!TableCell::init() || !addLayout(this, type == kGuildWarRankRow ? kRankLayout : kListLayout))
        return false;
    showIf({m_pNodePick, m_pNodeLevel}, type == kGuildWarPickRow);
    showIf({m_pNodeRank, m_pNodeReport}, type == kGuildWarReportRow);
    // Both buttons lead to one handler because a pick is a toggle; showPicked() decides which of
    // their two states is seen.
    whenTapped(m_pMenuOn, this, &GuildWarCell::callBackPick);
    whenTapped(m_pMenuOff, this, &GuildWarCell::callBackPick);
    return true;
}

void GuildWarCell::setUserData(const guild::GuildUserBasics* member) {
    // The id alone is kept, and onPick() looks the member up again when the answer comes.
    m_userId = member->getUserId();
    m_pTTFName->setString(member->getName());
    setLabel(m_pLevel, member->getLevel());
    showPicked(member->getSelected());
}

void GuildWarCell::showPicked(bool isPicked) {
    showEither(m_pNodeOff, m_pNodeOn, isPicked);
}

void GuildWarCell::callBackPick() {
    gameServer()->guildwarPick(m_userId, {this, &GuildWarCell::onPick});
}

/// The row may show another member by now.
void GuildWarCell::onPick(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    // The member is taken from the request and not from m_userId, so the toggle reaches the one
    // who was tapped even if the row has changed hands. A member no longer found is skipped.
    if (auto* picked = guilds()->getGuildUserBasicsByUserId(JsonView(request)["userId"]))
        picked->setSelected(!picked->getSelected());
    // Redraws whoever the row shows now, from that member's own state.
    if (auto* shown = guilds()->getGuildUserBasicsByUserId(m_userId)) showPicked(shown->getSelected());
}

/// The mark of the round in which the guild was beaten: places 3 and 4 share one, as do 5 to 8 and 9 to 16.
void GuildWarCell::setReportData(const guildboss::GuildBossBasic* guild, unsigned placing) {
    setLabel(m_pBMFFight, shortAmount(guild->getGuildFight()));
    m_pTTFName->setString(guild->getGuildName());
    // The bit width of placing - 1 is the index: 1 gives 0, 2 gives 1, 3 and 4 give 2, 5 to 8 give
    // 3, and 9 to 16 give 4. Places must start at 1, as 0 would wrap round to a huge number.
    showOnly(m_pReports, std::bit_width(placing - 1));
}

void GuildWarCell::setRankData(const guildboss::GuildBossBasic* guild, unsigned rank) {
    setLabel(m_pBMFFight, shortAmount(guild->getGuildFight()));
    setLabel(m_pBMFStar, shortAmount(guild->getDamage()));
    m_pTTFName->setString(guild->getGuildName());
    setLabel(m_pBMFRank, rank);
    // Rank 1 takes crown 0. The cast comes before the subtraction, so a rank of 0 gives -1 and
    // doesn't wrap.
    showOnly(m_pCrowns, int64_t(rank) - 1);
    showIf(m_pPromote, GuildWarModel::isQualified(rank));
}

// --- a match ---

bool GuildWarMatchCell::init() {
    if (!TableCell::init() || !addLayout(this, kMatchLayout)) return false;
    whenTapped(m_pBtnView, this, &GuildWarMatchCell::viewCallBack);
    return true;
}

void GuildWarMatchCell::setData(MatchInfo* match) {
    m_info = match;
    showGuild(kLeft, match->getGuildName1(), match->getGuildLv1(), match->getGuildFight1(),
              match->getGuildWid1());
    showGuild(kRight, match->getGuildName2(), match->getGuildLv2(), match->getGuildFight2(),
              match->getGuildWid2());
    const Winner winner = match->getUserWin();
    // Both calls run for each match, so a result that names neither side hides all four marks, and
    // a reused row keeps none from its last match.
    showIf({m_pWins[kLeft], m_pLosses[kRight]}, winner == Winner::Left);
    showIf({m_pWins[kRight], m_pLosses[kLeft]}, winner == Winner::Right);
    // The parent is hidden, so whatever else it holds goes with the button.
    if (m_pBtnView) showIf(m_pBtnView->getParent(), GuildWarModel::areLineUpsOpen());
}

void GuildWarMatchCell::showGuild(Side side, const std::string& name, uint32_t level, uint32_t fight,
                                  uint32_t warriorId) {
    setLabel(m_pNames[side], name);
    setLabel(m_pTfLevels[side], level);
    setLabel(m_pTTFs[side], fight);
    fill(m_pHeadContainers[side], resources()->getWarriorIcon40PForMatch(int(warriorId)));
}

void GuildWarMatchCell::viewCallBack() {
    if (m_delegate) m_delegate->nav(kGuildWarMatch, m_info);
}

// --- rewards ---

bool GuildWarPrizeCell::init() {
    return TableCell::init() && addLayout(this, kPrizeLayout);
}

void GuildWarPrizeCell::setData(const PrizeInfo* prize) {
    const uint32_t from = prize->getRankFrom(), to = prize->getrankTo();
    // Any range that begins at the first place has the crown, even one that goes on to later
    // places.
    showIf(m_pCrown, from == 1);
    // A range of one place is a single number: 4 to 4 reads "4", while 5 to 8 reads "5~8".
    setLabel(m_pRank, from == to ? std::to_string(from) : eng::format("%d~%d", from, to));
    // The loop runs over the boxes and not the awards, and skips a box that is null.
    for (size_t i = 0; i < m_pItemBoxes.size(); ++i)
        if (m_pItemBoxes[i]) m_pItemBoxes[i]->updateDropItem(prize->getAwardArray()->at<drop::Drop>(i));
}
