/*
 * Fills a popup with the rewards of one tier and lets the player claim them. Creation turns the
 * tier's entries into a reward list for the base view; onEnter then ties the button's state and
 * the closing of the popup to messages of the daily tasks. Claiming only sends the request: the
 * popup closes later, on the message that an award was drawn.
 */
#include "scenes/game/activeness/ActivenessAwardView.h"

#include "model/activeness/ActivenessModel.h"
#include "model/drop/Drop.h"
#include "network/HttpClient.h"

using activeness::AwardInfo, activeness::AwardItemInfo;

namespace {

/// The tables hold rewards as they are shown; scripts describe theirs.
eng::Array* rewardsOf(const AwardInfo& tier) {
    auto rewards = eng::Array::create();
    for (Object* entry : *tier.getAwardItems()) {
        auto described = eng::as<AwardItemInfo>(entry);
        // A described item is converted and left out if that yields null; other entries go in
        // unchanged.
        if (Object* reward = described ? described->toDrop(&tier) : entry) rewards->add(reward);
    }
    return rewards;
}

}  // namespace

ActivenessAwardView* ActivenessAwardView::create(AwardInfo* tier) {
    return eng::create<ActivenessAwardView>([&](ActivenessAwardView* view) { return view->init(tier); });
}

bool ActivenessAwardView::init(AwardInfo* tier) {
    m_tier = tier;
    // A null tier fails here before it is dereferenced, so the other methods can use m_tier
    // unchecked.
    return tier && init(rewardsOf(*tier));
}

void ActivenessAwardView::addChildrenBeforeList() {
    addLayout(this, "ui/ccb/activeness/activenessReward");
    whenTapped(m_pButton, this, &ActivenessAwardView::getAward);
}

void ActivenessAwardView::onEnter() {
    BaseAwardListView::onEnter();
    dailyTasks()->listenOnScene(this, &ActivenessAwardView::updateAwardListView, "update activeness");
    dailyTasks()->listenOnScene(this, &ActivenessAwardView::closeCallBack, "draw activenesses award");
}

void ActivenessAwardView::updateAwardListView() {
    const uint32_t points = m_tier->getRequirePoint();
    setLabel(m_pPoint, points);
    // Too few points leave the button visible but disabled; a drawn reward hides its whole
    // container.
    enableIf(m_pButton, dailyTasks()->getPoint() >= points);
    showIf(m_pButtonContainer, !dailyTasks()->isAwardDrawn(points));
}

void ActivenessAwardView::getAward() {
    gameServer()->getActivenessAward(m_tier->getRequirePoint());
}

void ActivenessAwardView::closeCallBack() {
    // The popup does not remove itself, so without a delegate this does nothing.
    if (m_delegate) m_delegate->closeAwardView();
}
