#pragma once

#include <json/forwards.h>

#include <vector>

#include "model/pve/MapInfo.h"
#include "model/settlement/SettlementInfo.h"
#include "scenes/game/common/RushProgressView.h"

/// One run that sweeps elite maps one after another behind a progress popup, and then shows the sum of their
/// results. Each run is an object of its own, so a late answer never reaches the next one.
class EliteSweep : public Object, public RushProgressDelegate {
public:
    using Maps = std::vector<Ref<pve::MapInfo>>;

    /// The maps are taken from the back. The pauses run on the screen and end with it.
    EliteSweep(Node* screen, Maps maps);
    void start();
    void stopRush() override;

private:
    bool isStopped() const { return !m_progress; }
    void after(float seconds, void (EliteSweep::*step)());
    void rushMap();
    void rushAction();
    void rushMapEnd(const Json::Value& request, const Json::Value& answer);
    void merge(settlement::SettlementInfoPve* result);
    void gatherDrops();
    void rushOver();
    void rushSettleView();

    WeakRef<Node> m_screen;
    WeakRef<RushProgressView> m_progress;
    Maps m_queue;
    size_t m_total;
    const int m_pauseTag, m_answerTag;
    /// The sum of the results so far, and the key of each one's rewards.
    Ref<settlement::SettlementInfoPve> m_result;
    eng::Array m_dropKeys;
};
