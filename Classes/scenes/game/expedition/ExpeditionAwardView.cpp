/*
 * Lists what expedition points can buy and sends the purchases. The view fills its offers from the
 * model once, when it is built, and each row handles its own offer: it checks the points, asks the
 * server and shows what was gained. Rows do not touch the score; the view rereads it from the
 * model on entering and on "update expedition info".
 */
#include "scenes/game/expedition/ExpeditionAwardView.h"

#include "core/EventCenter.h"
#include "managers/GamePosts.h"
#include "model/expedition/ExpeditionModel.h"
#include "network/HttpClient.h"
#include "scenes/game/common/gui/RewardLook.h"

// --- an offer ---

bool ExpeditionAwardViewCell::init() {
    return initWithLayout("SN_ui/ccb/sn_yuanzheng/sn_yuanzheng_wupin_cell");
}

void ExpeditionAwardViewCell::exchange(const drop::ExchangeOffer& offer) {
    // Saves a request that cannot be paid for. Having exactly the price is enough: 100 points buy
    // an offer of 100.
    if (expeditionModel()->getExchangeNum() < offer.getNeedPoint()) return tip("$shijietips_1001");
    gameServer()->getLingBiReward(offer.getID(), {this, &ExpeditionAwardViewCell::callBackExchangeResponse});
}

eng::Sprite* ExpeditionAwardViewCell::iconOf(const RewardLook& look, const drop::ExchangeOffer& offer) const {
    using Picture = RewardLook::Picture;
    // Fragments and pets take their icons from separate sources; other kinds use the base class's
    // icon, and souls then get a shifted anchor to sit properly in the frame.
    if (look.picture == Picture::Fragment) return resources()->getEquipIcon50P(look.pictureId);
    if (look.picture == Picture::Pet) return resources()->getPetIcon50PForList(look.pictureId);
    eng::Sprite* icon = ExchangeCell::iconOf(look, offer);
    if (icon && look.picture == Picture::Soul) icon->setAnchorPoint({0.15f, 0.12f});
    return icon;
}

bool ExpeditionAwardViewCell::hasItemMark(const drop::ExchangeOffer& offer) const {
    return offer.getType() == drop::kDropTypeItem || offer.getType() == drop::kDropTypePkg;
}

void ExpeditionAwardViewCell::callBackExchangeResponse(const Json::Value& request,
                                                       const Json::Value& answer) {
    if (succeeded(answer)) showDrops(request);
}

// --- the shop ---

bool ExpeditionAwardView::init() {
    constexpr Size kRowSize{500, 135};
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_huodong/SN_dafuweng/sn_dafuweng_duihuan"))
        return false;
    // The layout carries two titles and two score nodes; true picks the expedition's pair and
    // hides the other.
    showEither({m_pExpeditionTitle, m_pExScoreNode}, {m_pHuodongTitle, m_pHuoDongScoreNode}, true);
    closes(m_pCloseButton, this);
    closes(m_pButton, this);
    // Must come before the list, which is built on this array.
    expeditionModel()->getExchangeArray(m_offers);
    addList<ExpeditionAwardViewCell>(popupList(m_pContainer), kRowSize, m_offers,
                                     &ExpeditionAwardViewCell::setOffer);
    eng::EventCenter::shared().add(this, &ExpeditionAwardView::NotificationUpdate, "update expedition info");
    return true;
}

void ExpeditionAwardView::onEnter() {
    DPopup::onEnter();
    // The points may have changed between building and entering.
    NotificationUpdate();
}

void ExpeditionAwardView::NotificationUpdate(Object*) {
    setLabel(m_pScore, expeditionModel()->getExchangeNum());
}
