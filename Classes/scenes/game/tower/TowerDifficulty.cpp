/*
 * Shows the next floor with its three difficulties and starts either a battle or a sweep. A battle
 * is one request with the tag of the tapped button. A sweep goes through a confirmation, a check
 * of the points and an animation of one second before its request is sent, and its drops are shown
 * after a successful answer.
 */
#include "scenes/game/tower/TowerDifficulty.h"

#include "managers/GamePosts.h"
#include "network/HttpClient.h"
#include "scenes/game/common/Armatures.h"

bool TowerDifficulty::init() {
    if (!initWithLayout("SN_ui/ccb/sn_huodong/SN_tianshoufuge/sn_tsfg_difficulty")) return false;
    // Only held for now; playSweep adds it to the scene. It may be null, and the sweep then runs
    // without a picture.
    m_sweep = resources()->getUIAnimateOnly("cleandown", sp::ZORDER);
    if (m_sweep) m_sweep->setPosition(kDesignSize.width / 2, m_btnNormalFight->getPositionY());
    enableIf(m_CleanDown, true);
    m_pCleanBtnAni->playAtIndex(0);
    return true;
}

void TowerDifficulty::UpdateInfo() {
    // For easy, normal and hard, in the order of the label arrays; the same numbers serve as
    // reward and as tower points.
    constexpr int kGains[]{1, 3, 5};
    TowerFloorPage::UpdateInfo();
    for (size_t i = 0; i < std::size(kGains); ++i) {
        setLabel(m_rewards[i], kGains[i]);
        setLabel(m_towerPoints[i], kGains[i]);
    }
    showBonusItem();
    setLabel(m_HavePower, run()->allScores);
    setLabel(m_pass, tr(run()->lastHard < run()->floor ? "Towerinfo1" : "Towerinfo2"));
}

void TowerDifficulty::showBonusItem() {
    const item::ItemInfo* item = run()->item;
    // The difficulty counts from 1: 2 gives place 1, the normal one. 0 gives -1, which matches no
    // place, so the item is not read then.
    const int place = run()->itemDifficulty - 1;
    for (int i = 0; i < 3; ++i) {
        const bool isHere = i == place;
        showIf({m_items[i], m_itemGrades[i]}, isHere);
        // The other places are emptied too, because the item may have been elsewhere at the last
        // update.
        fill(m_items[i], isHere ? resources()->getItemIcon50PForList(int(item->getItemId())) : nullptr);
        if (isHere && item->getBaseInfo())
            m_itemGrades[i]->setWarriorGrade(item->getBaseInfo()->getItemGrade());
    }
}

void TowerDifficulty::onSelectFight(Object* sender) {
    gameServer()->towerFight(unsigned(tagOf(sender)));
}

// --- the sweep ---

uint16_t TowerDifficulty::sweepPrice() {
    // Half the distance to the limit, rounded up: from floor 11 to 20 it is 10 / 2 = 5 points,
    // from floor 12 it is 9 / 2 = 4. The limit must lie above the floor, which onSelectCleanDown
    // checks before it asks.
    return uint16_t((run()->sweepLimit - run()->floor + 1) / 2);
}

void TowerDifficulty::onSelectCleanDown() {
    if (!run()->sweepLimit) return tip("$tianshou_saodang_nofloor");
    if (run()->sweepLimit <= run()->floor) return tip("$tianshou_saodang_highestfloor");
    DMessageBox::showMessageBox(tr("$tianshou_saodang%d%d", sweepPrice(), run()->sweepLimit),
                                {this, &TowerDifficulty::onQuitConfirm});
}

void TowerDifficulty::onQuitConfirm(MessageType answer, DMessageBox*) {
    // The box may be answered after the page has left the scene, hence isRunning. The price is
    // worked out again from the run as it is now.
    if (answer == kMessageTypeOk && isRunning() && !lacksPoints(sweepPrice())) playSweep();
}

/// The request follows; whoever leaves before that pays nothing.
void TowerDifficulty::playSweep() {
    constexpr float kSeconds = 1;
    Node* menu = m_btnNormalFight->getParent();
    Node* place = menu ? menu->getParent() : nullptr;
    // The animation goes beside the menu, not into it, and only once: a later sweep finds it with
    // a parent and just plays it again.
    if (m_sweep && place && !m_sweep->getParent()) place->addChild(m_sweep);
    showIf(m_sweep, true);
    playMovement(m_sweep, 0);
    // Bound to the page being on the scene, so the request in the callback is not sent once the
    // player has left.
    timers()->scheduleOnceOnScene(this, &TowerDifficulty::showCleanDownCallBack, kSeconds);
}

void TowerDifficulty::showCleanDownCallBack(float) {
    showIf(m_sweep, false);
    if (m_sweep) m_sweep->getAnimation()->stop();
    gameServer()->towerSweep({this, &TowerDifficulty::SweepResult});
}

void TowerDifficulty::SweepResult(const Json::Value& request, const Json::Value& answer) {
    // No page is chosen here, so success is enough and leadsOn is not asked.
    if (succeeded(answer)) showDrops(request);
}
