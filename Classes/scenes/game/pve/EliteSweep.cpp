#include "scenes/game/pve/EliteSweep.h"

#include "managers/DataManager.h"
#include "model/drop/DropModel.h"
#include "model/pve/PveModel.h"
#include "model/settlement/SettlementModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/pve/RushSettle.h"

using namespace eng;
using settlement::SettlementInfoPve;

namespace {

constexpr float kPause = 3, kPauseAfterError = 1;
/// A request that has no answer after so many seconds is lost.
constexpr float kPatience = 20;

/// Of its own for each run, which must not end what another waits for.
int newTag() {
    static int tag = 0x72757368;
    return tag++;
}

std::string progressLine(const SettlementInfoPve& result) {
    std::string line = format("[color=ff%s]%s[/color]", "7cee21",
                              tr("$SweepMapTips1", models()->getPveModel()->getLaseEliteID()));
    const Array* drops = models()->getDropModel()->getDropArray(uint32_t(result.uuid), false);
    for (size_t i = 0; drops && i < drops->count(); ++i)
        line += format("%s %s", i > 0 ? ", " : "", DropModel::dropContent(drops->at<drop::Drop>(i)));
    return line;
}

/// A lost sweep may have happened all the same. Opening the page anew would close what the player still
/// reads.
void fetchWhatWasLost() {
    if (game()->getTopPopup()) return callAfter(game(), 1, fetchWhatWasLost);
    postToGame("player outdated");
}

}  // namespace

EliteSweep::EliteSweep(Node* screen, Maps maps)
    : m_screen(screen),
      m_queue(std::move(maps)),
      m_total(m_queue.size()),
      m_pauseTag(newTag()),
      m_answerTag(newTag()) {}

void EliteSweep::start() {
    RushProgressView* progress = eng::create<RushProgressView>();
    if (!progress) return;
    progress->setRushProgressDelegate(this);
    m_progress = progress;
    game()->openPopup(progress);
    rushMap();
}

/// In place of the step that waits.
void EliteSweep::after(float seconds, void (EliteSweep::*step)()) {
    callAfter(
        m_screen, seconds, [run = Ref<EliteSweep>(this), step] { (run.get()->*step)(); }, m_pauseTag);
}

void EliteSweep::rushMap() {
    if (isStopped() || m_queue.empty()) return rushOver();
    after(kPause, &EliteSweep::rushAction);
}

void EliteSweep::rushAction() {
    if (isStopped()) return;
    const Ref<pve::MapInfo> map = m_queue.back();
    m_queue.pop_back();
    models()->getPveModel()->setLaseEliteID(int32_t(map->cid));
    after(kPatience, &EliteSweep::rushOver);
    // Also when the run is stopped or its screen left meanwhile.
    callAfter(game(), kPatience, fetchWhatWasLost, m_answerTag);
    gameServer()->pve_rush(map->mid, {this, &EliteSweep::rushMapEnd}, true, settlement::kRushElite, false);
}

void EliteSweep::rushMapEnd(const Json::Value&, const Json::Value& answer) {
    game()->stopActionByTag(m_answerTag);
    SettlementInfoPve* result = models()->getSettlementModel()->getSettlementInfoPve();
    if (!succeeded(answer) || !result) return after(kPauseAfterError, &EliteSweep::rushOver);

    const bool isFirst = !m_result;
    merge(result);
    if (!isStopped()) {
        m_progress->appendRushInfo(progressLine(*result));
        m_progress->setProgress(float(m_total - m_queue.size()) / float(m_total));
    } else if (isFirst) {
        rushSettleView();
    } else {
        // The result is on show already, and now goes by this answer's key.
        gatherDrops();
    }
    rushMap();
}

void EliteSweep::merge(SettlementInfoPve* result) {
    m_dropKeys.add(Integer::create(result->uuid));
    if (m_result)
        m_result->add(*result);
    else
        m_result = result;
}

void EliteSweep::gatherDrops() {
    models()->getDropModel()->mergeDrops(&m_dropKeys, uint32_t(m_result->uuid));
}

void EliteSweep::rushOver() {
    if (!isStopped()) m_progress->rushOver();
    models()->getPveModel()->getElites();
}

void EliteSweep::stopRush() {
    if (isStopped()) return;
    m_progress = nullptr;
    if (m_screen) m_screen->stopActionByTag(m_pauseTag);
    if (m_result) rushSettleView();
}

void EliteSweep::rushSettleView() {
    gatherDrops();
    RushSettle* popup = eng::create<RushSettle>();
    if (!popup) return;
    popup->setType(settlement::RushType(m_result->sweepType));
    popup->standWithParent();
    popup->setInfo(m_result);
    game()->openPopup(popup);
}
