/*
 * Runs the root screen of the soul hunt, with the warriors' pages below and the rival list or a
 * result above them in m_popups. A tap on a warrior arrives in sendRivalRequst(), which asks the
 * server for rivals; "rivals update" then opens the list, and "snatch finish" brings the popup
 * that fits the outcome. While on the scene, the screen also fetches the hunt's state at a fixed
 * interval.
 */
#include "scenes/game/soulhunter/SoulHunter.h"

#include "managers/DataManager.h"
#include "model/ErrorTipModel.h"
#include "model/soulhunter/SoulHunterModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/soulhunter/SoulHunterResults.h"

namespace {

constexpr float kRefreshInterval = 600;

}  // namespace

bool SoulHunter::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/soulHunter/soulHunter")) return false;
    m_popups = addDetails(this);
    createOnce(m_warriors)->setTransferDelegate(this);
    showIf(m_pContainer, true);
    fill(m_pContainer, m_warriors);
    // A hunt ends while its battle is played, which takes the screen off the scene.
    soulHunt()->addObserver(this, &SoulHunter::showHunterFinish, "snatch finish");
    return true;
}

void SoulHunter::onEnter() {
    DLayer::onEnter();
    soulHunt()->observeOnScene(this, &SoulHunter::updateView, "hunter updated");
    soulHunt()->listenOnScene(this, &SoulHunter::showChooseRivalView, "rivals update");
    gameCenter()->observeOnScene(this, &SoulHunter::fetch, "fetched anew");
    timers()->scheduleOnScene(this, &SoulHunter::refresh, kRefreshInterval);
}

void SoulHunter::onBackKey() {
    // close() reports whether a popup was open, so the first press closes it and the next one
    // leads home.
    if (!m_popups->close()) game()->NavigateTo(navigation::kNavHome, false, nullptr, true);
}

void SoulHunter::fetch() {
    gameServer()->huntGet();
}

void SoulHunter::updateView() {
    const soulhunter::SoulHunterInfo* info = soulHunt()->getSoulHunterInfo();
    setLabel(m_pRemainChTimes, "%d/%d", info->getPower(), info->getMaxPower());
}

void SoulHunter::sendRivalRequst(warrior::WarriorCurInfo* warrior) {
    m_chosen = warrior;
    if (soulHunt()->cannotSnatchWarroir(warrior)) return models()->getErrorTipModel()->showErrorTips("3604");
    // The model learns the target before the server is asked for its rivals.
    soulHunt()->seTargetWarrior(warrior);
    gameServer()->huntTargets(warrior->getWid());
}

/// An open list reloads by itself.
void SoulHunter::showChooseRivalView() {
    // Without a chosen warrior the rivals were not asked for from here, and the list would have
    // nobody to show.
    if (!m_chosen || isChoosingRival()) return;
    auto rivals = eng::create<SoulHunterRivalView>();
    rivals->setData(m_chosen);
    rivals->setDelegate(this);
    m_rivals = rivals;
    m_popups->show(rivals);
}

void SoulHunter::showHunterFinish() {
    switch (soulHunt()->getCurSoulHunterType()) {
        case soulhunter::kHuntSuccess:
            return m_popups->show(eng::create<SoulHunterSuccess>());
        case soulhunter::kHuntFail:
            return m_popups->show(eng::create<SoulHunterFail>());
        case soulhunter::kHuntDefeat:
            return m_popups->show(eng::create<SoulHunterDefeate>());
        // Other outcomes have no popup of their own; whatever is open, such as the rival list,
        // just closes.
        default:
            m_popups->close();
    }
}
