/*
 * Shows one offer of the arena's shop and buys it. setData keeps the offer, and updateView turns
 * its type and id into a RewardLook, from which come the name, the description, the grade and the
 * picture. For souls and fragments the description gives way to how many the player holds and
 * needs. Buying goes straight to the server unless the offer costs jade, which takes a
 * confirmation first.
 */
#include "scenes/game/pvp/PvpExchangeViewCell.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/item/ItemModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/common/gui/RewardLook.h"

using namespace drop;

namespace {

/// None for what the shop does not sell.
std::optional<RewardLook> lookOf(const pvp::ChMallItem* offer) {
    const uint32_t type = offer->getItemType(), id = offer->getItemID();
    switch (type) {
        case kDropTypeItem:
        case kDropTypePkg:
        case kDropTypeEquip:
        case kDropTypeSoul:
        case kDropTypeWarrior:
        case kDropTypeCoin:
        case kDropTypePoint:
        case kDropTypeAvatar:
            return RewardLook::of(Drop::create(type, id, offer->getItemNum()));
        case kDropTypeVip:
            // Here the id alone describes the reward; the offer's amount is not passed on.
            return RewardLook::of(Drop::createVip(id));
        default:
            // The row then falls back to an empty RewardLook, so it still shows the price and the
            // amount.
            return {};
    }
}

/// Amounts and packages have the plain icon of the item that stands for them.
Sprite* iconOf(const RewardLook& look, uint32_t type) {
    const bool isPlain = type == kDropTypeCoin || type == kDropTypePoint || type == kDropTypeVip;
    return isPlain ? resources()->getItemIcon50P(look.pictureId) : look.listIcon();
}

std::string nameOf(const RewardLook& look, uint32_t type) {
    switch (type) {
        case kDropTypeCoin:
            return tr("Coin");
        case kDropTypePoint:
            return tr("Point");
        case kDropTypeSoul:
            return look.name + tr("Soul");
        default:
            return look.name;
    }
}

}  // namespace

bool PvpExchangeViewCell::init() {
    if (!TableCell::init() || !addLayout(this, kLayout)) return false;
    whenTapped(m_pButton, this, &PvpExchangeViewCell::onBuy);
    whenTapped(m_pViewButton, this, &PvpExchangeViewCell::viewCallBack);
    return true;
}

void PvpExchangeViewCell::setData(pvp::ChMallItem* offer) {
    m_offer = offer;
    updateView();
}

void PvpExchangeViewCell::updateView() {
    // An unknown type yields a default look instead of an access to an empty optional.
    const RewardLook look = lookOf(m_offer).value_or(RewardLook());
    const uint32_t type = m_offer->getItemType(), id = m_offer->getItemID();
    setLabel(m_pBMFNeedPoints, m_offer->getCost());
    setLabel(m_pNum, m_offer->getItemNum());
    // Buy types count from 1: type 1 picks the first price node and type 2 the second. The cast
    // comes before the subtraction so that type 0 gives -1 and does not wrap round.
    showOnly(m_prices, int64_t(m_offer->getBuyType()) - 1);
    setLabel(m_pName, nameOf(look, type));
    setLabel(m_pDesc, look.description);
    // Grades count from 1 too: grade 3 picks index 2, the purple one. Grade 0 or less is raised to
    // 1 and shows green.
    showOnly(m_grades, std::max(look.grade, 1) - 1);
    showIcon(look);

    const bool isSoul = look.picture == RewardLook::Picture::Soul;
    const bool isPiece = look.picture == RewardLook::Picture::Fragment;
    showIf(m_pIconSoul, isSoul);
    showIf(m_pIconPiece, isPiece);
    showEither(m_pAmountNode, m_pDesc, isSoul || isPiece);
    if (isSoul) {
        const auto* souls = warriors()->getSoulInfoByWID(id);
        // No entry for these souls means that the player has none of them.
        showAmounts(souls ? souls->getNum() : 0, warriors()->getSoulsToRecruit(id));
    } else if (isPiece) {
        // For a fragment, the offer's id is the item itself: its count in the bag stands against
        // the number that one use takes.
        showAmounts(itemsHeld(id), models()->getItemModel()->getItemBaseByID(id)->getUseItemNum());
    }
}

void PvpExchangeViewCell::showIcon(const RewardLook& look) {
    using Picture = RewardLook::Picture;
    // Figures and icons have containers of their own. Both are filled on each call, one of them
    // with null, so that a reused row does not keep the picture of its former offer.
    const bool isFigure =
        look.picture == Picture::Soul || look.picture == Picture::Warrior || look.picture == Picture::Dress;
    fill(m_pWarriorContainer, isFigure ? resources()->getWarriorIcon50PForList(look.pictureId) : nullptr);
    // A picture id of 0 leaves the icon's container empty as well.
    fill(m_pIconContainer, look.pictureId && !isFigure ? iconOf(look, m_offer->getItemType()) : nullptr);
}

void PvpExchangeViewCell::showAmounts(uint32_t held, uint32_t needed) {
    setLabel(m_pHave, held);
    setLabel(m_pNeed, needed);
}

void PvpExchangeViewCell::viewCallBack() {
    if (m_delegate) m_delegate->showAwardInfo(m_offer);
}

// --- buying ---

void PvpExchangeViewCell::onBuy() {
    constexpr uint32_t kForJade = 2;
    if (!m_offer) return;
    // Offers for arena points are bought at the first tap, without a question.
    if (m_offer->getBuyType() != kForJade) return gameServer()->challengeExchange(m_offer->getID());
    // The row may show another offer by the time of the answer.
    if (auto box = DMessageBox::showMessageBox(tr("pvpshopbuytips"), {this, &PvpExchangeViewCell::onConfirm}))
        box->setUserObject(eng::Integer::create(int32_t(m_offer->getID())));
}

void PvpExchangeViewCell::onConfirm(MessageType answer, DMessageBox* box) {
    // The id comes from the box and not from m_offer, so the player buys what he was asked about
    // even if the row has changed since. It was stored as a signed number and is read back as
    // unsigned, which keeps the same bits.
    const auto* offer = eng::as<eng::Integer>(box->getUserObject());
    if (answer == kMessageTypeOk && offer) gameServer()->challengeExchange(offer->getUnsigned());
}
