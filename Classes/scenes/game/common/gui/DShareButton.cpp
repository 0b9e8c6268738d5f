/*
 * Asks the share model again, whenever its share times change, whether the award mark should show.
 */
#include "scenes/game/common/gui/DShareButton.h"

#include "components/NodeHelpers.h"
#include "managers/DataManager.h"
#include "model/share/ShareModel.h"

void DShareButton::onEnter() {
    DButton::onEnter();
    models()->getShareModel()->observeOnScene(this, &DShareButton::updateView, "share times updated");
}

void DShareButton::updateView() {
    showIf(m_pAward, models()->getShareModel()->isCanReward());
}
