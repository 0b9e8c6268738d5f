/*
 * Lets the player put warriors and souls into a destiny and see the outcome before he sends it.
 * Each candidate carries the number put in and reports a change to onAdded, which has updateView
 * work out m_preview, a copy of the destiny, from the sum of all candidates. The destiny itself
 * stays untouched until the server is asked in submitCallBack. A new listing of the candidates
 * drops what was put in.
 */
#include "scenes/game/destiny/DestinyInfoViewAny.h"

#include "model/formation/FormationModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/common/Armatures.h"

using namespace destiny;
using namespace warrior;

namespace {

constexpr Size kListSize{560, 220}, kCellSize{160, 220};

/// What one of them counts for. A warrior is worth the souls that would recruit him.
uint32_t valueOf(const DestinyWarriorData& data) {
    // If a warrior costs 20 souls to recruit and one soul counts 3, the warrior counts 60 and a
    // single soul 3. Without a grade record the candidate counts nothing.
    const WarriorGrowInfo* grade = warriors()->getWarriorGrowInfoByWid(data.getID());
    if (!grade) return 0;
    return data.getIsWarrior() ? grade->getRctSoul() * grade->getSoulValue() : grade->getSoulValue();
}

}  // namespace

bool DestinyInfoViewAny::init() {
    if (!DestinyInfoView::init() || !addLayout(this, "ui/ccb/destiny/destinyInfoViewAny")) return false;
    ListHost host = m_pListContainer;
    host.size = kListSize;
    m_list = addList<DestinyWarriorListCell>(host, kCellSize, m_candidates, &DestinyWarriorListCell::setData);
    m_list->setDirection(eng::ScrollDirection::Horizontal);
    whenTapped(m_pGiveup, this, &DestinyInfoViewAny::resetCallBack);
    whenTapped(m_pSubmit, this, &DestinyInfoViewAny::submitCallBack);
    m_levelUpEffect = resources()->getUIAnimate("destinyfull");
    return true;
}

void DestinyInfoViewAny::onEnter() {
    DestinyInfoView::onEnter();
    m_list->setContentOffset(m_list->maxContainerOffset());
    m_list->updateContentOffset();
}

void DestinyInfoViewAny::onExit() {
    // The page is kept for the next destiny, whose level must not be taken for a rise from this
    // one. The effect leaves its holder but lives on in m_levelUpEffect.
    m_shownLevel = 0;
    lodge(m_pFullEffect, nullptr);
    DestinyInfoView::onExit();
    m_candidates->clear();
}

// --- candidates ---

void DestinyInfoViewAny::updateDestinyInfo() {
    // Undoes all levels raised in the preview. It must come before updateView, which goes on from
    // the level that the copy has.
    m_preview->copyFrom(m_destiny);
    DestinyInfoView::updateDestinyInfo();
    listCandidates();
    m_list->reloadData();
    updateView();
}

void DestinyInfoViewAny::listCandidates() {
    m_candidates->clear();
    for (auto* warrior : warriors()->getWarriors()->each<WarriorCurInfo>())
        if (!lineUp()->isWarriorBattle(warrior->getWid()))
            m_candidates->add(DestinyWarriorData::create(warrior));
    for (auto* souls : warriors()->getSouls()->each<SoulInfo>())
        m_candidates->add(DestinyWarriorData::create(souls));
    // A warrior stays before his own souls.
    m_candidates->sort<DestinyWarriorData>([](auto* a, auto* b) {
        // The grade decides first and the ID only within a grade: (2, 9) comes before (3, 1).
        return std::pair(a->getGrade(), a->getID()) < std::pair(b->getGrade(), b->getID());
    });
    for (auto* data : m_candidates->each<DestinyWarriorData>())
        data->listenOnScene(this, &DestinyInfoViewAny::onAdded, "destiny warrior add");
}

void DestinyInfoViewAny::onAdded(Object* candidate) {
    auto* data = static_cast<DestinyWarriorData*>(candidate);
    // The preview does not yet contain the new one, so if it is full already, that one is taken
    // back. The one that fills it is still accepted, even if it counts for more than was needed.
    if (isPreviewFull()) return data->fixAdd(data->getAdded() - 1);
    updateView();
}

uint32_t DestinyInfoViewAny::offerValue() const {
    uint32_t sum = 0;
    // The test also keeps a negative number from turning into a huge one in the cast.
    for (auto* data : m_candidates->each<DestinyWarriorData>())
        if (data->getAdded() > 0) sum += uint32_t(data->getAdded()) * valueOf(*data);
    return sum;
}

// --- the preview ---

DestinySlotAny* DestinyInfoViewAny::previewSlot() const {
    return eng::as<DestinySlotAny>(m_preview->getDestinySlotByIndex(0));
}

void DestinyInfoViewAny::raisePreview() {
    DestinySlotAny* slot = previewSlot();
    // Set from the real destiny plus the whole offer, not added to the preview, so repeated calls
    // count nothing twice: 30 with an offer of 20 gives 50 each time.
    slot->setCurrentNum(m_destiny->getDestinySlotByIndex(0)->getCurrentNum() + offerValue());
    // One offer may be enough for several levels. They are raised singly, because the number
    // needed is read anew for each.
    while (!isPreviewFull() && slot->getLvCurrentNum() >= slot->getLvUpgradeNum())
        m_preview->setLevel(m_preview->getLevel() + 1);
}

void DestinyInfoViewAny::updateView() {
    if (!isPreviewFull()) raisePreview();
    const DestinySlotAny* slot = previewSlot();
    const float needed = float(slot->getLvUpgradeNum());
    // 30 of 40 fills three quarters, and anything above 40 the whole bar. A need of 0 leaves it
    // empty instead of dividing by zero.
    m_pProgressBar->setPercent(needed > 0 ? std::min(1.f, float(slot->getLvCurrentNum()) / needed) : 0, 0);
    m_look.showLevel(m_preview);
    for (Node* button : {m_pGiveup.get(), m_pSubmit.get()}) enableIf(button, offerValue() > 0);
    showLevelUp();
}

void DestinyInfoViewAny::showLevelUp() {
    // The first level after a 0 is just remembered: from 0 to 5 nothing plays, from 5 to 7 the
    // effect plays once.
    const unsigned level = m_preview->getLvDisplay(), former = std::exchange(m_shownLevel, level);
    if (!former || former == level) return;
    lodge(m_pFullEffect, m_levelUpEffect);
    playMovement(m_levelUpEffect, 0);
}

// --- taps ---

void DestinyInfoViewAny::resetCallBack() {
    // Otherwise the fall back to the real level would count as a change and play the effect.
    m_shownLevel = 0;
    updateDestinyInfo();
}

void DestinyInfoViewAny::submitCallBack() {
    m_shownLevel = 0;
    const DestinyOffer offer(m_candidates);
    if (m_delegate)
        m_delegate->improveDestinys(m_destiny->getID(), offer.warriors, offer.souls,
                                    {this, &DestinyInfoViewAny::improveCallBack});
}

void DestinyInfoViewAny::improveCallBack(const Json::Value&, const Json::Value& answer) {
    // The answer may come when the page has already been left. After a failure it stays open with
    // what was put in.
    if (succeeded(answer) && isRunning()) closeCallBack();
}
