/*
 * Runs the shop's tab: whenever the arena's model announces a change, updateView filters the
 * offers, reloads the list and renews the points, the shop's level and the countdown. The rows get
 * their offer and the delegate from the list's callback as they are shown. A refresh of the offers
 * goes to the server at once if the player holds a token or has agreed to pay, and otherwise after
 * a question.
 */
#include "scenes/game/pvp/PvpExchangeView.h"

#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "model/pvp/PvpModel.h"
#include "network/HttpClient.h"
#include "scenes/game/pvp/PvpExchangeViewCell.h"
#include "utils/Saturate.h"

namespace {

/// What calls for new offers.
uint32_t tokensHeld() {
    return itemsHeld(configUnsigned("SHUAXINLING_ITEM"));
}

}  // namespace

bool PvpExchangeView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_lunjian/SN_lunjian_duihuan")) return false;
    whenTapped(m_pDBtnRefresh, this, &PvpExchangeView::onRefresh);
    setLabel(m_pBMFCD, "00:00:00");
    m_list =
        addList<PvpExchangeViewCell>(shortened(m_pContainer), layoutSize(PvpExchangeViewCell::kLayout),
                                     m_offers, [this](PvpExchangeViewCell* cell, pvp::ChMallItem* offer) {
                                         cell->setDelegate(m_delegate);
                                         cell->setData(offer);
                                     });
    return true;
}

void PvpExchangeView::onEnter() {
    DLayer::onEnter();
    arena()->observeOnScene(this, &PvpExchangeView::updateView, "update exmall", "update awardlist",
                            "update init");
}

void PvpExchangeView::updateView() {
    constexpr uint32_t kMinute = 60;
    // Until the model is synced, the view keeps what init has set, such as the countdown's zeros.
    if (!arena()->isSynced) return;
    // The list was given this very array in init, so it is emptied and filled again, not replaced.
    // Offers without an amount or with a status other than 0 are left out.
    m_offers->clear();
    for (auto* offer : arena()->getArrChMall()->each<pvp::ChMallItem>())
        if (offer->getItemNum() > 0 && !offer->getStatus()) m_offers->add(offer);
    m_list->reloadData();

    setLabel(m_pBMFPvpPoints, arena()->getChallengeInfo()->getPoint());
    setLabel(m_pBMFItemCount, tokensHeld());
    showLevel();
    // The configured interval is in minutes, the timestamp in seconds: an interval of 60 adds
    // 3600. When the time is up, the arena's data is requested again.
    showCountdown(m_pBMFCD, arena()->getRefreshTs() + configUnsigned("PVP_REFRESH_CD") * kMinute,
                  [] { gameServer()->initPvpInfo(); });
}

void PvpExchangeView::showLevel() {
    // The highest level has no next one.
    const int32_t needed = arena()->getMallLvInfo(arena()->getMallLv());
    showEither(m_pMaxLvlImg, m_pUpBox, needed < 0);
    setLabel(m_pLevel, arena()->getMallLv());
    // The sign is checked before the cast, since -1 would turn into a need of 4294967295 points.
    if (needed >= 0) setLabel(m_pBMFPvpNeedPoints, excess(uint32_t(needed), arena()->getExchangePoint()));
}

void PvpExchangeView::onRefresh() {
    // One agreement holds for as long as this view lives; later refreshes without a token ask no
    // more.
    if (tokensHeld() > 0 || m_hasAgreedToPay) return gameServer()->challengeRefresh();
    DMessageBox::showMessageBox(tr("pvpshoppresstips"), {this, &PvpExchangeView::onConfirm});
}

void PvpExchangeView::onConfirm(MessageType answer, DMessageBox*) {
    if (answer != kMessageTypeOk) return;
    m_hasAgreedToPay = true;
    gameServer()->challengeRefresh();
}
