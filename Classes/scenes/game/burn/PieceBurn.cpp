/*
 * Drives the screen on which pieces of equipment or battle arrays are put into slots and refined,
 * with the kind given to the constructor choosing titles, rules and measures. The selection itself
 * lives in the refinery's list; the slots are a picture of it that onAutoList() draws anew.
 * updateView() turns the refinery's preview into the row of gains, and the stock labels follow the
 * item model.
 */
#include "scenes/game/burn/PieceBurn.h"

#include <algorithm>

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"

using equip::EquipCurInfo;

namespace {

constexpr uint32_t kEquipEssence = 11005, kTreasureEssence = 10570;

/// The row of gains begins so much before the middle for each of them.
struct GainsLook {
    // The size of one cell in the list of gains.
    Size gain;
    float middle, each;
};
constexpr GainsLook kSmelted{{90, 95}, 315, 45}, kRefined{{95, 95}, 328, 48};

class EquipBurnCell : public TableCell, public LayoutOwner {
public:
    bool init() override {
        return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_common/sn_shouchong_wupin");
    }
    void setReward(drop::Drop* reward) { m_pItemBox->updateDropItem(reward); }

private:
    Member<ItemBox> m_pItemBox{this, "m_pItemBox"};
};

}  // namespace

PieceBurn::PieceBurn(BurnModel::BurnType kind)
    : BurnScreen({kind, "SN_ui/ccb/sn_zhuangbeilianhua/SN_zhuangbeilianhua", "EquipRefineTip2",
                  "EquipRefineTip3"}) {}

bool PieceBurn::init() {
    if (!BurnScreen::init()) return false;
    const bool isEquipment = kind() == BurnModel::kBurnTypeEquip;
    // Both kinds share one layout that holds the titles and rules of each, so one pair has to be
    // hidden.
    showEither({m_pTitleEquip, m_pEquipRule}, {m_pTitleMatrix, m_pMatrixRule}, isEquipment);
    whenTapped(m_pCloseButton, this, &PieceBurn::leave);
    if (sp::Armature* hearth = resources()->getUIAnimate("EquipBurn1")) {
        hearth->setPositionY(-20);
        m_pAnimation->addChild(hearth);
    }
    setFurnace(resources()->getUIAnimate("EquipBurn2"));
    // The list is tied to m_gains here; updateView() therefore clears and refills that array and
    // does not put a new one in its place.
    m_gainList = addList<EquipBurnCell>(m_pTableContainer, isEquipment ? kSmelted.gain : kRefined.gain,
                                        m_gains, &EquipBurnCell::setReward);
    m_gainList->setDirection(eng::ScrollDirection::Horizontal);
    return true;
}

void PieceBurn::onEnter() {
    BurnScreen::onEnter();
    models()->getItemModel()->observeOnScene(this, &PieceBurn::showStock, "update itemNum");
}

void PieceBurn::showStock() {
    for (size_t i = 0; uint32_t essence : {kEquipEssence, kTreasureEssence})
        setLabel(m_pAmounts[i++], itemsHeld(essence));
}

// --- the selection ---

bool PieceBurn::isSelectionEmpty() const {
    return refinery()->getEquipList()->empty();
}

void PieceBurn::onAutoList() {
    // The slots are emptied first, as the new list may be shorter than the old one and would leave
    // pieces standing in the last slots.
    emptySlots();
    for (size_t slot = 0; auto* piece : refinery()->getEquipList()->each<EquipCurInfo>())
        fillSlot(slot++, drop::Drop::create(piece), piece->getId());
}

void PieceBurn::onSelectConfirm() {
    // The picker can refine pieces at once, also selected ones.
    Ref<eng::Array> selected = refinery()->getEquipList()->copy();
    // The loop runs over the copy because removeFromList() changes the refinery's list on the way.
    for (auto* piece : selected->each<EquipCurInfo>())
        if (!equips()->isMyEquip(piece)) refinery()->removeFromList(piece->getId(), kind());
    onAutoList();
}

void PieceBurn::closePicker() {
    // Leaving the picker counts as confirming: pieces that were refined in it must go from the
    // slots even if nothing was confirmed.
    onSelectConfirm();
    BurnScreen::closePicker();
}

// --- what it would bring ---

void PieceBurn::updateView() {
    showIf(m_pAwardNode, !isSelectionEmpty());
    if (isSelectionEmpty()) return;
    const uint32_t coins = configUnsigned("ITEM_COIN");
    m_gains->clear();
    for (auto& gain : *refinery()->getEquipPreview()) {
        const uint32_t count = eng::as<eng::Integer>(gain.value.get())->getUnsigned();
        // Coins arrive under an item id like the other gains, but need a drop of their own sort.
        m_gains->add(uint32_t(gain.id) == coins ? drop::Drop::createCoin(count)
                                                : drop::Drop::create(drop::kDropTypeItem, gain.id, count));
    }
    m_gainList->reloadData();
    // In the middle, or else to be scrolled.
    const GainsLook& look = kind() == BurnModel::kBurnTypeEquip ? kSmelted : kRefined;
    // Three smelting gains start at 315 - 45 * 3 = 180. Eight would start at -45, so the row
    // begins at 0 and can be scrolled; seven give exactly 0 and stay fixed.
    const float start = look.middle - look.each * float(m_gains->count());
    m_gainList->setContentOffset({std::max(0.f, start), 0});
    m_gainList->setScrollEnabled(start < 0);
}
