/*
 * Builds the popups that tell how a hunt ended. Each kind loads its own layout through
 * initWithLayout(), which wires the back button, and then adds what it needs: the drops, the offer
 * of another try, or both. Another try repeats the battle that the model remembers as the last
 * one.
 */
#include "scenes/game/soulhunter/SoulHunterResults.h"

#include "model/drop/Drop.h"
#include "model/soulhunter/SoulHunterModel.h"
#include "scenes/game/common/AwardListView.h"

namespace {

constexpr size_t kPerRow = 3;

}  // namespace

bool SoulHunterResult::initWithLayout(const char* layout) {
    if (!DLayer::init() || !addLayout(this, layout)) return false;
    whenTapped(m_pBackButton, this, &SoulHunterResult::closeCallBack);
    return true;
}

void SoulHunterResult::addDrops(Node* host) {
    // The lambdas below each hold this reference, so the list keeps its drops for as long as it
    // can ask for rows.
    const Ref<eng::Array> drops = soulHunt()->getHunterDrops();
    addMixedList(
        host, {600, 220}, [drops] { return drops ? (drops->count() + kPerRow - 1) / kPerRow : 0; },
        [drops](TableView* table, unsigned index) {
            auto row = table->reuseOrCreate<AwardListViewCell>("ui/ccb/common/awardCell");
            auto rewards = eng::Array::create();
            // Seven drops give (7 + 2) / 3 = 3 rows; the last starts at index 6 and holds a single
            // reward.
            for (size_t i = index * kPerRow; i < drops->count() && rewards->count() < kPerRow; i++)
                rewards->add(drops->at(i));
            row->setAwardItems(rewards);
            return row;
        });
}

void SoulHunterResult::offerAnother(DButton* button) {
    whenTapped(button, this, &SoulHunterResult::againCallBack);
    // It leaves with the popup.
    soulHunt()->addObserver(this, &SoulHunterResult::closeCallBack, "not exsit");
}

void SoulHunterResult::closeCallBack() {
    removeFromParent();
}

void SoulHunterResult::againCallBack() {
    if (soulHunt()->getSoulHunterInfo()->getPower())
        soulHunt()->doLastBattleRequest();
    else
        tip("SoulHunterNotEnoughPower");
    // Closes with or without power left, and comes last because removal may release this popup.
    closeCallBack();
}

bool SoulHunterSuccess::init() {
    if (!initWithLayout("ui/ccb/soulHunter/soulHunterSuccess")) return false;
    addDrops(m_pContainer);
    return true;
}

bool SoulHunterFail::init() {
    if (!initWithLayout("ui/ccb/soulHunter/soulHunterFail")) return false;
    addDrops(m_pContainer);
    offerAnother(m_pAgainButton);
    return true;
}

bool SoulHunterDefeate::init() {
    if (!initWithLayout("ui/ccb/soulHunter/soulHunterDefeat")) return false;
    offerAnother(m_pAgainButton);
    return true;
}
