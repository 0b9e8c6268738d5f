/*
 * Draws one row of a points shop and passes taps on to the subclass. setOffer keeps the offer and
 * redraws the row; name, icon and grade come from a RewardLook made of the offer, while amount and
 * price are read from the offer itself. A type that lookOf does not list leaves name and icon
 * empty, yet its numbers still show.
 */
#include "scenes/game/common/ExchangeCell.h"

#include <algorithm>

#include "model/drop/Drop.h"

using namespace drop;
using Picture = RewardLook::Picture;

namespace {

/// None for what these shops do not sell.
std::optional<RewardLook> lookOf(const ExchangeOffer& offer) {
    switch (offer.getType()) {
        case kDropTypeItem:
        case kDropTypePkg:
        case kDropTypeEquip:
        case kDropTypeSoul:
        case kDropTypeWarrior:
        case kDropTypeCoin:
        case kDropTypePoint:
        case kDropTypeAvatar:
        case kDropTypePet:
            return RewardLook::of(Drop::create(offer.getType(), offer.getItemID(), offer.getNum()));
        default:
            return {};
    }
}

}  // namespace

ListHost popupList(Node* host) {
    constexpr float kMost = 50, kGreatestShortfall = 176;
    ListHost place(host);
    // A shortfall of 88 takes 50 * 88 / 176 = 25 off the height; a negative one counts as 0 and
    // takes nothing.
    place.size.height -= kMost * std::max(0.f, heightShortfall()) / kGreatestShortfall;
    return place;
}

bool ExchangeCell::initWithLayout(std::string_view layout) {
    if (!TableCell::init() || !addLayout(this, layout)) return false;
    whenTapped(m_pButton, this, &ExchangeCell::menuCallback);
    return true;
}

void ExchangeCell::setOffer(ExchangeOffer* offer) {
    m_offer = offer;
    // A null offer leaves the former drawing in place, but taps then do nothing, as menuCallback
    // checks the offer.
    if (m_offer) updateView();
}

void ExchangeCell::updateView() {
    const std::optional<RewardLook> look = lookOf(*m_offer);
    setLabel(m_pName, look ? look->name : "");
    showIcon(look ? iconOf(*look, *m_offer) : nullptr, look ? look->picture : Picture::Item);
    // Grades count from 1 and the frames from 0: grade 3 picks index 2, m_pGradePurple. Without a
    // look, -1 matches no frame.
    showOnly(m_grades, look ? look->grade - 1 : -1);
    showIf(m_pImgHunpo, m_offer->getType() == kDropTypeSoul);
    showIf(m_pPieceIcon, look && hasItemMark(*m_offer));
    setLabel(m_pNum, "x%d", m_offer->getNum());
    setLabel(m_pInteral, "x%d", m_offer->getNeedPoint());
}

void ExchangeCell::showIcon(eng::Sprite* icon, Picture kind) {
    const bool isWarrior = kind == Picture::Soul || kind == Picture::Warrior || kind == Picture::Dress;
    Node* own = isWarrior ? m_pAvatorContainer : kind == Picture::Pet ? m_pPetContainer : nullptr;
    // Where the layout has no separate place for heads or pets, they go into m_pContainer.
    Node* place = own ? own : m_pContainer;
    // The places that are not chosen get null, or a reused row would keep the former offer's icon
    // beside the new one.
    for (Node* holder : NodeList{m_pContainer, m_pAvatorContainer, m_pPetContainer})
        fill(holder, holder == place ? icon : nullptr);
}

void ExchangeCell::menuCallback() {
    if (m_offer) exchange(*m_offer);
}

eng::Sprite* ExchangeCell::iconOf(const RewardLook& look, const ExchangeOffer& offer) const {
    switch (look.picture) {
        case Picture::Fragment:
            return resources()->getItemIcon50PForList(int(offer.getItemID()));
        case Picture::Soul:
        case Picture::Warrior:
        case Picture::Dress:
            return resources()->getWarriorIcon50PForList(look.pictureId);
        default:
            return look.listIcon();
    }
}
