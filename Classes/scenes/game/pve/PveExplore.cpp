// What spends the player's power: exploring a map and sweeping it. The answers have changed the models and
// left their settlement before anything here hears of them.
#include "core/Log.h"
#include "managers/DataManager.h"
#include "managers/GamePosts.h"
#include "model/ConfigModel.h"
#include "model/SoundModel.h"
#include "model/formation/FormationModel.h"
#include "model/mall/MallModel.h"
#include "model/settlement/SettlementModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/Armatures.h"
#include "scenes/game/common/LoadingLayer.h"
#include "scenes/game/pve/ExploreEffects.h"
#include "scenes/game/pve/MapInfoView.h"
#include "scenes/game/pve/Pve.h"
#include "scenes/game/pve/RushSettle.h"
#include "scenes/game/pve/WonderDrop.h"

namespace {

// Null when there is no settlement. displayExploreBattle and exploreBattleEnd use it unchecked,
// because startExploreHandler has tested it before the battle is prepared.
settlement::SettlementInfoPve* latestResult() {
    return models()->getSettlementModel()->getSettlementInfoPve();
}

}  // namespace

void Pve::startExploreRequest(uint32_t mid) {
    sounds()->playCommonEffectSound("fight", 0);
    // Noted before the request, since the answer may unlock a chapter and move the last shown one
    // on.
    m_savedChapterId = m_model->getLastShowChapterID();
    gameServer()->enterMap(mid, {this, &Pve::startExploreHandler});
}

void Pve::startExploreHandler(const Json::Value& request, const Json::Value& answer) {
    if (!isRunning()) return;
    const auto* result = latestResult();
    const uint32_t mid = JsonView(request)["mid"];
    if (!succeeded(answer) || !result) {
        // The walk has hidden the button.
        if (m_mapInfoView) m_mapInfoView->updateView();
        return offerPowerFor(mid);
    }

    // Only a victory moves the player's place in the campaign, and an elite map never does.
    if (result->won && !m_model->getEliteInfo(mid)) player()->setMid(mid);
    if (result->battle) {
        displayExploreBattle(m_model->getMapInfo(mid));
        return m_model->getElites();
    }
    if (m_mapInfoView)
        m_mapInfoView->showResult();
    else
        eng::log("map info is empty!");
    displayExploreResult();
}

/// The server also refuses who has some power left, but less than the map costs.
void Pve::offerPowerFor(uint32_t mid) {
    const pve::MapInfo* map = m_model->getMapInfo(mid);
    // Other refusals get no popup here. With 3 power left and a cost of 5 the offer opens; with 10
    // left the refusal had another reason.
    if (map && player()->getPower() < map->powerCost) showPowerNotEnough();
}

// --- a step with a battle ---

void Pve::displayExploreBattle(const pve::MapInfo* map) {
    if (map) {
        // Only a victory has counted the step.
        const uint32_t stepsBefore = map->times - latestResult()->won;
        // Tells whether the step just fought was the round's last. With 5 steps, a victory that
        // brings times to 5 gives 5 - 1 = 4, and a defeat that leaves times at 4 gives 4 as well:
        // the boss both times. A victory that brings times to 3 gives 2, an ordinary step.
        const bool wasLast = map->steps && stepsBefore % map->steps == map->steps - 1u;
        LoadingLayer::sharedLoadingLayer()->setWarriorIds(lineUp()->getFormationLeaderDressId(),
                                                          wasLast ? map->bossWarriorId : map->stepWarriorId);
    }
    // Comes after setWarriorIds, as it starts the battle. A map that is not found skips only the
    // choice of warriors.
    exploreBattleEnd();
}

void Pve::exploreBattleEnd() {
    startBattle(latestResult()->getCanSkipBattle() ? battle::kSkipAlways : battle::kSkipNotInCampaign);
    // updateView reads this on the way back, to tell a chapter's story before showing its wheel.
    m_isBackFromBattle = true;
}

// --- a step without ---

void Pve::displayExploreResult() {
    ExploreResultEffect* effect = ExploreResultEffect::create(latestResult());
    effect->setCallBack(this, &Pve::showResultEnd);
    game()->playEffect(effect, true);
    playSfx("pve_walk");
}

void Pve::showResultEnd(Object*) {
    if (const auto* result = latestResult()) showDrops(result->uuid);
    game()->setPopupVisible(true);
    if (m_mapInfoView) m_mapInfoView->hideResult();
    displayWonders(0);
}

void Pve::displayWonders(uint32_t index) {
    const auto* result = latestResult();
    // With two encounters, indexes 0 and 1 open a popup and 2 finds null. A missing settlement or
    // a failed creation ends the chain in the same way.
    auto* wonder = result ? result->wonders->at<settlement::WonderInfo>(index) : nullptr;
    WonderDrop* popup = wonder ? eng::create<WonderDrop>() : nullptr;
    if (!popup) {
        closePopup();
        return showRushResult();
    }
    sounds()->playCommonEffectSound("explore", 3);
    popup->setData(wonder);
    popup->setIndex(index);
    popup->setDelegate(this);
    showPopup(popup, 0);
    postToGame("pve get wonder");
}

// --- sweeps ---

void Pve::rushMap(uint32_t mid) {
    // hasPower is not told the map's cost: too little power for this very map comes back as a
    // refusal, which rushMapEnd passes to offerPowerFor.
    if (!player()->hasPower()) return showPowerNotEnough();
    const pve::MapInfo* map = m_model->getMapInfo(mid);
    if (!map || map->getTimesLeft() <= 0) return tip("NotEnoughTimes");
    gameServer()->pve_rush(mid, {this, &Pve::rushMapEnd});
}

void Pve::rushMapEnd(const Json::Value& request, const Json::Value& answer) {
    if (!isRunning()) return;
    if (!succeeded(answer)) return offerPowerFor(JsonView(request)["mid"]);
    // Must be set before displayWonders: a sweep without encounters goes from there straight to
    // showRushResult, which shows nothing unless the flag is set.
    m_isRushResultPending = true;
    displayWonders(0);
}

void Pve::showRushResult() {
    auto* result = latestResult();
    // The exchange clears the flag on the first call, so a second one, say from onExit after the
    // encounters were closed, shows nothing. Plain explorations pass here too, with the flag
    // unset.
    if (!std::exchange(m_isRushResultPending, false) || !result) return;
    if (!m_rushSettle) {
        if (!createOnce(m_rushSettle)) return;
        m_rushSettle->setType(settlement::RushType(result->sweepType));
        m_rushSettle->standWithParent();
        m_rushSettle->setPopupDelegate(this);
    }
    m_rushSettle->setInfo(result);
    game()->openPopup(m_rushSettle);
}

void Pve::clearRushCD() {
    DMessageBox::showMessageForMoney(tr("ClearRushCDNeed%d", player()->getRushCDCost()),
                                     {this, &Pve::confirmDoRush});
}

void Pve::confirmDoRush(MessageType answer, DMessageBox*) {
    // The cool-down may run out while the question is open; with 1 or less left no request is
    // sent.
    if (answer == kMessageTypeOk && player()->getRushCD() > 1) gameServer()->pve_rush_clearcd();
}

// --- more explorations for today ---

void Pve::playOnceMore(uint32_t mid) {
    UserModel* users = models()->getUserModel();
    const uint32_t vipLevel = configUnsigned("PVE_EXPLORE_ONCE_MORE_VIPLEV");
    if (player()->getVipLevel() < vipLevel && !users->checkPrivilegeType(user_zelk::kPrivilegeOnceMore)) {
        const std::string text = tr("NEED_VIP%d%d", users->getToVipLevelCost(vipLevel), vipLevel);
        return postToGame("not enough vip level", eng::String::create(text));
    }
    const uint32_t product = configUnsigned("PRODUCT_PVE_EXEC_TIMES");
    if (lacksPoints(shop()->getProductPriceById(product))) return;
    // The message box's callback brings no map id, so it is kept here for confirmDoBuy.
    m_onceMoreMapId = mid;
    DMessageBox::showMessageBox(tr("EnterToBuyPve"), {this, &Pve::confirmDoBuy});
}

void Pve::confirmDoBuy(MessageType answer, DMessageBox*) {
    if (answer != kMessageTypeOk || !isRunning()) return;
    // The question may have been left open over midnight, which has made the map free again.
    const pve::MapInfo* map = m_model->getMapInfo(m_onceMoreMapId);
    if (map && map->getTimesLeft() > 0) return showMapInfoView(m_onceMoreMapId);
    gameServer()->pve_onceMore(m_onceMoreMapId, {this, &Pve::onceMore});
}

void Pve::onceMore(const Json::Value& request, const Json::Value& answer) {
    // Takes the map from the request, as m_onceMoreMapId may by then belong to a later question.
    if (succeeded(answer) && isRunning()) showMapInfoView(JsonView(request)["mid"]);
}
