/*
 * Lets the player put warriors and souls into the refining slots. Picked units and automatically
 * selected ones both end in place(), which draws the unit in a slot and enters it in the refining
 * model, so the two stay in step. The picker answers through setSelectedWarrior and
 * setSelectedWarriorMore, the automatic choice through onAutoList. Souls that are spent elsewhere
 * are cleared out when the soul list changes.
 */
#include "scenes/game/burn/Burn.h"

#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/burn/BurnSelectView.h"
#include "scenes/game/warrior/SoulListView.h"

using namespace warrior;

namespace {

/// Those who are not in the refinery yet and have no place to lose.
class BurnWarriorFilter : public WarriorFilterDelegate {
public:
    bool operator()(WarriorCurInfo* warrior) override {
        // Both conditions must hold, so a warrior that already lies in a slot cannot be picked
        // twice.
        return !refinery()->isSelected(warrior->getWid(), BurnModel::kBurnTypeHero) &&
               !warriors()->isWarriorPlaced(warrior->getWid());
    }
};

}  // namespace

bool Burn::init() {
    if (!UnitBurn::init()) return false;
    whenTapped(m_pRebirthBtn, this, &Burn::onOpenRebirth);
    whenTapped(m_pInheritBtn, this, &Burn::onOpenInherit);
    whenTapped(m_pPetBtn, this, &Burn::onOpenPetBurn);
    showIf({m_pRebirthTxt, m_pRebirthBtn, m_pInheritBtn, m_pPetBtnBox}, true);
    return true;
}

void Burn::onEnter() {
    UnitBurn::onEnter();
    warriors()->listenOnScene(this, &Burn::takeOutSpentSouls, "update soulList");
}

// --- the selection ---

void Burn::place(size_t slot, Object* unit) {
    // The type of the unit decides which list of the model takes it; anything else, null included,
    // changes neither slot nor model.
    if (auto* warrior = eng::as<WarriorCurInfo>(unit)) {
        fillSlot(slot, drop::Drop::create(warrior), warrior->getWid(), BurnModel::kHeroWarrior);
        refinery()->addToList(warrior->getWid(), kind());
    } else if (auto* soul = eng::as<SoulInfo>(unit)) {
        fillSlot(slot, drop::Drop::create(soul), soul->getWid(), BurnModel::kHeroSoul);
        refinery()->addToSoul(soul->getWid());
    }
}

// The picker passes null when it is cancelled, and the slots then stay as they are.
void Burn::setSelectedWarrior(WarriorCurInfo* warrior) {
    if (warrior) place(currentSlot(), warrior);
}

void Burn::setSelectedWarriorMore(eng::Array* units, uint8_t) {
    placeInFreeSlots(units);
}

/// All souls of one colour can be refined from the picker, also those that lie here.
void Burn::takeOutSpentSouls() {
    for (size_t slot = 0; slot < m_pIcons.size(); ++slot) {
        auto& box = m_pIcons[slot];
        if (box->getHeroType() != BurnModel::kHeroSoul) continue;
        const SoulInfo* soul = warriors()->getSoulInfoByWID(uint32_t(box->getTag()));
        // takeOut also removes the soul from the model, so a soul that no longer exists is not
        // sent for refining.
        if (!soul || !canRecruit(soul)) takeOut(slot);
    }
}

bool Burn::isSelectionEmpty() const {
    return refinery()->getBurnNum() == 0;
}

void Burn::selectAutomatically() {
    refinery()->getAutoList();
}

void Burn::onAutoList() {
    // Clears the icons but not the model, whose dictionaries are read next.
    emptySlots();
    size_t slot = 0;
    // Warriors go first, then souls while slots remain: with five slots, 3 warriors and 4 souls
    // fill slots 0 to 2 and 3 to 4, and two souls are not shown.
    for (eng::Dictionary* selection : {refinery()->getBurnDict(), refinery()->getSoulDict()})
        for (auto& entry : *selection)
            if (slot < m_pIcons.size()) place(slot++, entry.value);
}

Node* Burn::createPicker() {
    auto picker = BurnSelectView::create(eng::make<BurnWarriorFilter>());
    if (picker) picker->setDelegate(this);
    return picker;
}

// --- ways out ---

void Burn::onOpenRebirth() {
    game()->NavigateTo(navigation::kNavRebirth);
}

void Burn::onOpenInherit() {
    game()->NavigateTo(navigation::kNavEquipInherit);
}

void Burn::onOpenPetBurn() {
    game()->NavigateTo(navigation::kNavBurnPet);
}
