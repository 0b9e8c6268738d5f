/*
 * Drives the furnace screen for warriors and pets, which share a layout and differ in titles and
 * in what some gains turn into. Chosen units go into slots through placeInFreeSlots(), refine()
 * starts the burning, and updateView() turns the refinery's counts into a centred row of rewards.
 */
#include "scenes/game/burn/UnitBurn.h"

#include "model/ConfigModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/burn/GainRow.h"

namespace {

/// Promotes pets, and warriors of the highest grade.
constexpr uint32_t kSpiritFeather = 10099;
constexpr Point kMiddleOfScreen{320, 568};

}  // namespace

UnitBurn::UnitBurn(BurnModel::BurnType kind)
    : BurnScreen({kind, "SN_ui/ccb/sn_liandan/SN_liandan", "$LianhuaNoneHero", "$GoldHeroLianhua"}) {}

bool UnitBurn::init() {
    if (!BurnScreen::init()) return false;
    showEither({m_pTitleHero, m_pTxtHeroDetail}, {m_pPetTitle, m_pTxtPetDetail},
               kind() == BurnModel::kBurnTypeHero);
    hideAll(m_forTreasures);
    for (size_t i = 0; const char* item : {"ITEM_COIN", "LIANHUA_QIANGHUASHI"})
        if (ItemBox* box = m_treasureGains[i++])
            lodge(box->getContainer(), resources()->getItemIcon40P(int(configUnsigned(item))));
    showIf(m_pHeroAwardList, true);
    sp::Armature* furnace = resources()->getUIAnimate("burn");
    if (furnace) furnace->setPosition(kMiddleOfScreen);
    setFurnace(furnace);
    return true;
}

// --- the selection ---

void UnitBurn::placeInFreeSlots(const eng::Array* units) {
    if (!units) return;
    // A copy, since take() empties it while the caller's array has to stay whole.
    Ref<eng::Array> waiting = units->copy();
    // The first unit goes to the current slot even if that is taken; the others fill free slots
    // from the left. With slot 2 current and slot 0 taken, three units land in 2, 1 and 3. Units
    // beyond the last free slot are dropped.
    if (!waiting->empty()) place(currentSlot(), waiting->take(0));
    for (size_t slot = 0; slot < m_pIcons.size() && !waiting->empty(); ++slot)
        if (!m_pIcons[slot]->getBurnData()) place(slot, waiting->take(0));
}

void UnitBurn::refine() {
    if (!isSelectionEmpty()) refinery()->doBurn(kind());
}

void UnitBurn::leave() {
    game()->NavigateTo(navigation::kNavHome);
}

// --- what it would bring ---

uint32_t UnitBurn::itemOf(uint32_t gain) const {
    // For pets the ordinary up items are feathers too; for warriors they come from the
    // configuration, under a key made from the gain's number.
    const bool isOfPet = kind() == BurnModel::kBurnTypePet && gain == BurnModel::kGainUpItems;
    if (isOfPet || gain == BurnModel::kGainRareUpItems) return kSpiritFeather;
    return configUnsigned(eng::format("BURN_ITEM%u", gain));
}

void UnitBurn::updateView() {
    Ref<eng::Array> gains = eng::Array::create();
    for (uint32_t gain = 0; uint32_t count : refinery()->burnGain) {
        if (count)
            gains->add(gain == BurnModel::kGainCoins
                           ? drop::Drop::createCoin(count)
                           : drop::Drop::create(drop::kDropTypeItem, itemOf(gain), count));
        // The position in burnGain says which gain it is, so it advances for zero counts as well.
        ++gain;
    }
    showIf(m_pAwardNode, !gains->empty());
    showGains(m_pHeroAwardList, m_pBoxes, gains);
}
