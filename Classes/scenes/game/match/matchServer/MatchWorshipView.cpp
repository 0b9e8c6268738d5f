/*
 * Shows the cup's champion and sends the worship request when the button is tapped. Initialising
 * fills in nothing, so the owner calls upDataView once the model holds a champion with a player
 * and description.
 */
#include "scenes/game/match/matchServer/MatchWorshipView.h"

#include "components/ArmatureLoader.h"
#include "model/matchserver/MatchServerModel.h"

bool MatchWorshipView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_beisai/SN_kfbeisai_dashen")) return false;
    whenTapped(m_pBtn, this, &MatchWorshipView::btnCallBack);
    return true;
}

void MatchWorshipView::upDataView() {
    const auto* champion = crossCup()->getCrossChampion();
    const match::OppDesp& player = *champion->player->desp;
    setLabel(m_pName, player.name);
    setLabel(m_pLevel, player.lv);
    fill(m_pContainer, resources()->getUnitAnimate2XAsync(int(player.lid), nullptr));
    setLabel(m_pServerTTF, champion->server);
    showIf(m_pOwn, champion->same);
}

void MatchWorshipView::btnCallBack() {
    // A true isWorshipOk gives the tip and sends nothing.
    crossCup()->isWorshipOk() ? tip("WorshipFail") : crossCup()->HttpCrossCupWorship();
}
