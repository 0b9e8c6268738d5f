/*
 * Draws the stages and their boxes from the model's current stage and handles taps on both. Stages
 * up to the current one can be tapped and lead to a target view, which the delegate opens. A box
 * asks the server for its reward, and the answer marks the match as rewarded before everything is
 * redrawn. The same redraw follows "update expedition info".
 */
#include "scenes/game/expedition/ExpeditionMap.h"

#include "core/EventCenter.h"
#include "core/Log.h"
#include "managers/GamePosts.h"
#include "model/expedition/ExpeditionModel.h"
#include "network/HttpClient.h"
#include "scenes/game/expedition/ExpeditionTargetView.h"

using namespace expedition;

bool ExpeditionViewCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_yuanzheng/sn_yuanzheng_main_cell")) return false;
    for (uint32_t stage = 1; stage <= kStageCount; ++stage) {
        // Stages count from 1 and the members from 0; the tag carries the stage itself.
        whenTapped(m_pTollgate[stage - 1], this, &ExpeditionViewCell::clickTollgateCallBack, int(stage));
        whenTapped(m_pBox[stage - 1], this, &ExpeditionViewCell::clickBoxCallBack, int(stage));
    }
    eng::EventCenter::shared().add(this, &ExpeditionViewCell::updateView, "update expedition info");
    updateView();
    return true;
}

void ExpeditionViewCell::updateView(Object*) {
    const uint32_t next = expeditionModel()->getMatchId();
    eng::log("DM_GET_EXPEDITION_MODEL->getMatchId() = %d", int(next));
    // Signed, so that stage 0 gives -1 and not a huge index. Once all nine are passed, the stage
    // is 10 and index 9 matches no mark.
    showOnly(m_pJtNode, int64_t(next) - 1);
    for (uint32_t stage = 1; stage <= kStageCount; ++stage) {
        enableIf(m_pTollgate[stage - 1], stage <= next);
        updateBox(stage);
    }
}

/// It opens once its stage is passed, and stands open when it is empty.
void ExpeditionViewCell::updateBox(uint32_t stage) {
    const ExMatchInfo* match = expeditionModel()->getExpeditonMatchInfoByID(stage);
    // At stage 4 the boxes of 1 to 3 are passed, and that of 4 is still locked.
    const bool isPassed = stage < expeditionModel()->getMatchId(),
               isEmpty = isPassed && match && match->getReward();
    MenuItem* box = m_pBox[stage - 1];
    enableIf(box, isPassed && !isEmpty);
    if (isEmpty) selectIf(box, true);
}

void ExpeditionViewCell::clickTollgateCallBack(Object* sender) {
    const uint32_t stage = uint32_t(tagOf(sender));
    ExMatchInfo* match = expeditionModel()->getExpeditonMatchInfoByID(stage);
    // Checked against the model again, as it may have changed since the buttons were last updated.
    if (!match || !m_delegate || stage > expeditionModel()->getMatchId()) return;
    auto view = eng::create<ExpeditionTargetView>();
    if (view) view->setInfo(match);
    m_delegate->showTargetView(view);
}

void ExpeditionViewCell::clickBoxCallBack(Object* sender) {
    // Opens at once, ahead of the answer; the redraw in the callback then settles its state.
    selectIf(as<Node>(sender), true);
    gameServer()->getExpeditonReward(uint32_t(tagOf(sender)), {this, &ExpeditionViewCell::getRewardCallBack});
}

void ExpeditionViewCell::getRewardCallBack(const Json::Value& request, const Json::Value& answer) {
    if (succeeded(answer)) {
        showDrops(request);
        // The stage comes from the request. Its reward must be marked before `updateView`, which
        // would otherwise offer the box again.
        if (auto match = expeditionModel()->getExpeditonMatchInfoByID(JsonView(request)["match_id"]))
            match->setReward(true);
    }
    // After a refusal the box shuts again.
    updateView();
}
