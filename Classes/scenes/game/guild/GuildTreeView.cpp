/*
 * Shows one of the guild's two trees at a time and sends the gifts that make them grow. m_type
 * selects the tree, and the labels, the rows and the scroll position all follow from it, so a
 * change of tree goes through setType. Buttons carry their meaning as a tag, which the callbacks
 * read back. A gift runs from callBackUpgrade through giveItems or giveCoins to the server, and a
 * successful answer redraws the page by way of showGains.
 */
#include "scenes/game/guild/GuildTreeView.h"

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/guild/GuildModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "utils/Saturate.h"

using namespace guild;

namespace {

// Used for the size of the cells and for the scroll offset in showLevel; the two must agree or the
// list stops between levels.
constexpr float kRowHeight = 108;
// Serves both as the limit given to shortAmount and as the divisor for the overlord tree's rest.
constexpr int kShortFrom = 10'000;
enum Gift : int { kOneItem, kTenItems, kCoins };

}  // namespace

// --- a level ---

bool GuildTreeCell::init() {
    return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_jianshe_xiadao");
}

void GuildTreeCell::setData(GuildTreeSkill* skill) {
    if (!skill) return;
    // Kept for setEnabled, which compares knighthoods, so setData has to come first.
    m_skill = skill;
    m_level->setString(std::to_string(skill->level));
    m_name->setString(skill->text);
    m_knighthood->setString(guilds()->GetKnighthoodNameByLevel(skill->knighthood));
}

/// The leader has no knighthood and enjoys everything.
void GuildTreeCell::setEnabled(bool enabled) {
    const uint32_t knighthood = guilds()->getSelfInfo()->getKnighthoodLevel();
    // The tree must have reached the level and the member's knighthood must suffice. If the skill
    // asks for 3, members with 3, 4 or 0 enjoy it, while those with 1 or 2 see the requirement.
    const bool isEnjoyed = enabled && m_skill && (!knighthood || knighthood >= m_skill->knighthood);
    showIf(m_pActive, enabled);
    showEither(m_pNodeActive, m_pNodeRequire, isEnjoyed);
}

void GuildTreeCell::setIsOverlord(bool isOverlord) {
    showEither(m_overlordBackground, m_chivalryBackground, isOverlord);
}

// --- the trees ---

bool GuildTreeView::init() {
    if (!initWithLayout("SN_ui/ccb/sn_banghui/sn_banghui_jianshe")) return false;
    whenTapped(m_chivalry, this, &GuildTreeView::callBackType, kChivalry);
    whenTapped(m_overlord, this, &GuildTreeView::callBackType, kOverlord);
    whenTapped(m_item1, this, &GuildTreeView::callBackUpgrade, kOneItem);
    whenTapped(m_item10, this, &GuildTreeView::callBackUpgrade, kTenItems);
    whenTapped(m_enter, this, &GuildTreeView::callBackUpgrade, kCoins);
    m_levels = addList<GuildTreeCell>(
        shortened(m_pContainer), {640, kRowHeight}, [this] { return highestLevel(); },
        [this](GuildTreeCell* cell, unsigned i) {
            // Row 0 is level 1. The page's own Type is translated into the model's constants here;
            // the two sets are not interchangeable.
            cell->setData(guilds()->getTreeSkillByLevelAndType(
                i + 1, m_type == kOverlord ? kTreeOverlord : kTreeChivalry));
            // With the tree at level 3, rows 0 to 2 are enabled, which are levels 1 to 3.
            cell->setEnabled(i < tree()->getLevel());
            cell->setIsOverlord(m_type == kOverlord);
        });
    // Level 1 lies at the bottom; the offset computed in showLevel relies on this.
    m_levels->setVerticalFillOrder(eng::FillOrder::BottomUp);
    // Comes last because it reloads m_levels, which must exist by then.
    setType(kChivalry);
    return true;
}

void GuildTreeView::onEnter() {
    GuildPage::onEnter();
    guilds()->observeOnScene(this, &GuildTreeView::updateView, "guild get");
    guilds()->listenOnScene(this, &GuildTreeView::updateTree, "guild tree");
    guilds()->listenOnScene(this, &GuildTreeView::updateNotice, "guild get notice");
    // Has its own handler because updateTree would also scroll the list back to the current level
    // whenever the number of items changes.
    models()->getItemModel()->listenOnScene(this, &GuildTreeView::showItems, "update itemNum");
}

void GuildTreeView::setType(int type) {
    // Set before the updates below, since tree() and highestLevel() read it.
    m_type = type;
    const bool isOverlord = type == kOverlord;
    showEither(m_coins, m_items, isOverlord);
    selectIf(m_overlord, isOverlord);
    selectIf(m_chivalry, !isOverlord);
    updateTree();
    updateNotice();
}

void GuildTreeView::callBackType(Object* sender) {
    setType(tagOf(sender));
}

GuildTree* GuildTreeView::tree() const {
    return m_type == kOverlord ? guilds()->getTreeOverlord() : guilds()->getTreeChivalry();
}

uint32_t GuildTreeView::highestLevel() const {
    return m_type == kOverlord ? guilds()->getMaxLevelOverlord() : guilds()->getMaxLevelChivalry();
}

void GuildTreeView::updateView() {
    updateHead();
    updateTree();
}

void GuildTreeView::updateTree() {
    const GuildUser* self = guilds()->getSelfInfo();
    const bool isOverlord = m_type == kOverlord;
    const uint64_t rest = tree()->getItemCountRest();
    // A tree at its top has no next level to count towards. Otherwise the overlord rest is given
    // in whole ten thousands, rounded down: 25,999 becomes 2 and 9,999 becomes 0, each with the
    // unit. The chivalry rest is shown in full.
    if (tree()->getLevel() >= highestLevel())
        m_rest->setString("--");
    else
        m_rest->setString(isOverlord ? std::to_string(rest / kShortFrom) + tr("TenThousand")
                                     : std::to_string(rest));
    setLabel(m_timesRest, isOverlord
                              ? excess(configUnsigned("GUILD_MAX_OVERLORD_COUNT"), self->getOverlord())
                              : excess(configUnsigned("GUILD_MAX_CHIVALRY_COUNT"), self->getChivalry()));
    showItems();
    m_coinsCount->setString(shortAmount(self->getCoinsNeeded(), kShortFrom));
    showLevel();
}

void GuildTreeView::showItems() {
    setLabel(m_itemsRest, itemsHeld(configUnsigned("ITEM_GUILD")));
}

/// Scrolls to the level that the tree has reached.
void GuildTreeView::showLevel() {
    // Signed, because level - 2 and top - 2 may fall below zero, where unsigned values would wrap
    // to huge ones.
    const int level = int(tree()->getLevel()), top = int(highestLevel());
    // Counts the rows to leave below the visible part. At level 10 of 30 it is 8, an offset of
    // -864, so level 9 is at the lower edge with level 10 above it. Level 1 gives 0. Levels 29 and
    // 30 give 30, which is past the end and is left to clampedOffset to pull back.
    const float below = level > top - 2 ? float(top) : float(std::max(level - 2, 0));
    // Reloading comes first so that the offset is clamped against the rows of the tree now
    // selected.
    m_levels->reloadData();
    m_levels->setContentOffset(m_levels->clampedOffset({0, -below * kRowHeight}));
}

// --- gifts ---

void GuildTreeView::callBackUpgrade(Object* sender) {
    switch (tagOf(sender)) {
        case kOneItem:
            return giveItems(1);
        case kTenItems:
            return giveItems(10);
        case kCoins:
            return giveCoins();
    }
}

void GuildTreeView::giveItems(uint32_t count) {
    const uint32_t item = configUnsigned("ITEM_GUILD"), held = itemsHeld(item);
    const uint32_t left =
        excess(configUnsigned("GUILD_MAX_CHIVALRY_COUNT"), guilds()->getSelfInfo()->getChivalry());
    // The limit is tested before the stock, so a member who may give no more is not told to get
    // items.
    if (!left) return tip("GuildTimesError");
    if (!held) return postToGame("not enough items", eng::Integer::create(int32_t(item)));
    // The ten-item button gives what it can: with 4 gifts left and 7 items held, 4 are sent. After
    // the two checks above the number is at least 1.
    gameServer()->guildUpgradeTree(kTreeChivalry, std::min({count, left, held}),
                                   {this, &GuildTreeView::onUpgrade});
}

void GuildTreeView::giveCoins() {
    const uint32_t price = guilds()->getSelfInfo()->getCoinsNeeded();
    // A price of 0 means that no further gift can be made, not that the gift is free.
    if (!price) return tip("GuildTimesError");
    if (player()->getCoins() < price) return postToGame("not enough coin");
    // For this tree the amount sent is the price in coins, not a number of gifts.
    gameServer()->guildUpgradeTree(kTreeOverlord, price, {this, &GuildTreeView::onUpgrade});
}

void GuildTreeView::onUpgrade(const Json::Value&, const Json::Value& answer) {
    // The answer may arrive after the page has left the stage, and then nothing is drawn.
    if (succeeded(answer) && isRunning()) showGains([this] { updateView(); });
}
