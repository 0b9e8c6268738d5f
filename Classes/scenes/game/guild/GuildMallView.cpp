/*
 * Runs the guild's shop, where contribution is exchanged for goods and the offer can be refreshed
 * for a price. GuildMallView decides how many cells there are and which are open, and each
 * GuildMallCell shows its goods and sends its own exchange. Both read the model's GuildMall, and
 * its isOutdated state turns off refreshing and exchanging once the day has changed. A countdown
 * to the server's next midnight brings the view back to that check.
 */
#include "scenes/game/guild/GuildMallView.h"

#include "managers/GamePosts.h"
#include "model/ConfigModel.h"
#include "model/drop/Drop.h"
#include "model/guild/GuildModel.h"
#include "model/warrior/SoulInfo.h"
#include "network/HttpClient.h"
#include "scenes/game/common/gui/RewardLook.h"

using namespace guild;

namespace {

uint32_t contributionLeft() {
    return guilds()->getSelfInfo()->getRemainContribution();
}

/// Of all but warriors.
eng::Sprite* iconOf(const RewardLook& look) {
    // Equipment and its fragments share the equipment icons; all else uses its own list icon.
    const bool isEquip =
        look.picture == RewardLook::Picture::Equip || look.picture == RewardLook::Picture::Fragment;
    return isEquip ? resources()->getEquipIcon40P(look.pictureId) : look.listIcon();
}

}  // namespace

// --- a cell ---

bool GuildMallCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_shop_cell")) return false;
    whenTapped(m_pViewBtn, this, &GuildMallCell::showInfoHandler);
    whenTapped(m_pExchangedBtn, this, &GuildMallCell::requestExchange);
    return true;
}

// Position counts from 0 here, while the server and isExchanged count from 1.
void GuildMallCell::setData(GuildMallGoods* goods, int position) {
    m_goods = goods;
    m_position = position;
    m_reward = goods ? drop::Drop::create(goods->type, goods->itemId, goods->count) : nullptr;
    showEither(m_pUnlock, m_pLock, goods);
    if (!goods) {
        // A reused cell may still show these from its former goods, and the early return skips
        // showReward, which would set them.
        hideAll({m_pPieceIcon, m_pSoulIcon});
        // With a step of 5, position 4 shows level 20.
        return setLabel(m_pUnlockLevel, position * configInt("GUILD_MALL_CELL_STEP"));
    }
    setLabel(m_pCount, "x%d", goods->count);
    setLabel(m_pContribute, goods->price);
    showReward();
    const GuildMall* mall = guilds()->getGuildMall();
    // Off when the offer is from a past day or this cell's goods have been taken.
    enableIf(m_pExchangedBtn, !mall->isOutdated() && !mall->isExchanged(position + 1));
}

void GuildMallCell::showReward() {
    const auto look = RewardLook::of(m_reward);
    const bool isSoul = look && look->picture == RewardLook::Picture::Soul;
    setLabel(m_pName, look ? look->name : "");
    // Warriors' souls go into the hero container and everything else into the plain one; the
    // container that is not used gets null. Without a look both get null and the name is empty.
    fill(m_pContainer, look && !isSoul ? iconOf(*look) : nullptr);
    fill(m_pHeroContainer, isSoul ? resources()->getWarriorIcon50PForList(look->pictureId) : nullptr);
    showIf(m_pPieceIcon, look && look->picture == RewardLook::Picture::Fragment);
    showIf(m_pSoulIcon, isSoul);
}

void GuildMallCell::requestExchange() {
    // A locked cell has no goods, and goods with id 0 cannot be exchanged.
    if (!m_goods || !m_goods->id) return;
    // Having exactly the price is enough.
    if (contributionLeft() < m_goods->price) return tip("GuildMallExchangeNotEnough");
    // The request names the cell by its number and not the goods.
    gameServer()->guildMallExchange(unsigned(m_position) + 1, {this, &GuildMallCell::responseExchange});
}

void GuildMallCell::responseExchange(const Json::Value& request, const Json::Value& answer) {
    if (succeeded(answer)) showDrops(request);
}

// Only items and souls have details to show; a tap on any other reward does nothing.
void GuildMallCell::showInfoHandler() {
    if (!m_delegate || !m_reward) return;
    if (m_reward->getType() == drop::kDropTypeItem)
        m_delegate->showItemInfoView(m_reward->getItem());
    else if (m_reward->getType() == drop::kDropTypeSoul)
        m_delegate->showWarriorInfoView(m_reward->getSoul()->getBaseInfo());
}

// --- the shop ---

bool GuildMallView::init() {
    if (!initWithLayout("SN_ui/ccb/sn_banghui/sn_banghui_shop")) return false;
    whenTapped(m_pRefreshBtn, this, &GuildMallView::refreshHandler);
    m_cells = addList<GuildMallCell>(
        shortened(m_pContainer), {640, 140}, [this] { return cellCount(); },
        [this](GuildMallCell* cell, unsigned position) { showCell(cell, position); });
    return true;
}

void GuildMallView::setDelegate(GuildMallViewDelegate* delegate) {
    // Open cells get this pointer in showCell, so a delegate set later reaches them only with the
    // next reload.
    m_delegate = delegate;
    whenTapped(m_cancel, delegate, &GuildMallViewDelegate::willCloseStoreView);
}

void GuildMallView::onEnter() {
    GuildPage::onEnter();
    guilds()->observeOnScene(this, &GuildMallView::updateView, "guild mall refresh");
    countDownToTomorrow();
}

void GuildMallView::updateView() {
    updateHead();
    setLabel(m_pTotalContribute, guilds()->getSelfInfo()->getContribution());
    setLabel(m_pCrtContribute, contributionLeft());
    setLabel(m_pRemainCount, guilds()->getGuildMall()->getRefreshCount());
    setLabel(m_pPoint, configUnsigned("GUILD_MALL_REFRESH_COST"));
    enableIf(m_pRefreshBtn, !guilds()->getGuildMall()->isOutdated());
    m_cells->reloadData();
}

/// Until the new day's goods are there, nothing can be had.
void GuildMallView::countDownToTomorrow() {
    // The view is redrawn before the request, so the buttons are already off while the new offer
    // is on its way.
    if (guilds()->getGuildMall()->isOutdated()) {
        updateView();
        gameServer()->guildGet();
    }
    // Started on every call, outdated or not; at zero it calls this method again, which sets the
    // countdown for the following day.
    showCountdown(m_pRemainTime, TimeUtil::getStartTimeOfTomorrow(serverTime()),
                  [this] { countDownToTomorrow(); });
}

// The guild adds one cell for each full step of its level: with a step of 5, level 23 adds 4. With
// 3 initial and 2 locked cells that makes 9, unless the maximum is lower. A step of 0 adds none,
// and a negative sum becomes 0 before the unsigned cast.
size_t GuildMallView::cellCount() const {
    const int step = configInt("GUILD_MALL_CELL_STEP");
    const int earned = step ? int(guilds()->getGuildInfo()->getLevel()) / step : 0;
    const int count = configInt("GUILD_MALL_CELL_INIT") + configInt("GUILD_MALL_CELL_LOCK") + earned;
    return size_t(std::max(0, std::min(count, configInt("GUILD_MALL_CELL_MAX"))));
}

void GuildMallView::showCell(GuildMallCell* cell, unsigned position) {
    const eng::Array* offer = guilds()->getGuildMall()->getGoodIdArr();
    // The offer lists goods ids for the open cells only; positions past its end are shown locked.
    const bool isOpen = position < offer->count();
    cell->setDelegate(isOpen ? m_delegate.get() : nullptr);
    cell->setData(isOpen ? guilds()->getMallGoodsById(offer->at<eng::String>(position)->intValue()) : nullptr,
                  int(position));
}

void GuildMallView::refreshHandler() {
    // The number of refreshes is checked before the price, so that with both lacking the tip is
    // about the count.
    if (guilds()->getGuildMall()->getRefreshCount() <= 0) return tip("guildMallRefreshNoCount");
    if (contributionLeft() < configUnsigned("GUILD_MALL_REFRESH_COST"))
        return tip("GuildMallRefreshNotEnough");
    gameServer()->guildMallRefresh();
}
