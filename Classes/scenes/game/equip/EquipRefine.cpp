/*
 * Feeds refining items to a piece, showing the gain at once and settling it with the server
 * afterwards. Item cells ask checkLevel whether more may be used, report experience through addExp
 * and finish with itemKeepUseEndCallBack. The experience gathers in m_fed, moves to m_sent when
 * the request goes out, and is taken back off the piece if the answer is a failure. Every answer
 * then redraws the page, if it still runs and has a piece to show.
 */
#include "scenes/game/equip/EquipRefine.h"

#include "managers/DataManager.h"
#include "model/SoundModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "network/HttpClient.h"

using namespace equip;

namespace {

constexpr Size kItemSize{130, 120};
constexpr float kBarSeconds = 0.2f, kGrowthSeconds = 0.5f;

}  // namespace

bool EquipRefine::init() {
    if (!DLayer::init() ||
        !addLayout(this, "SN_ui/ccb/sn_zhuangbeijinglian/SN_zhuangbeijinglian", {equipTypeMarkLoader()}))
        return false;
    whenTapped(m_pCloseButton, this, &EquipRefine::closeCallBack);
    m_items = equips()->getEquipRefineItemInfoVec();
    m_itemList = addList<EquipRefineItemCell>(
        m_pTableNode, kItemSize, m_items, [this](EquipRefineItemCell* cell, EquipRefineItemInfo* item) {
            cell->setDelegate(this);
            // The list can be filled before a piece is set; level 0 stands in until then.
            cell->setInfo(item, m_equip ? m_equip->getRefineLevel() : 0);
        });
    m_itemList->setDirection(eng::ScrollDirection::Horizontal);
    m_itemList->setScrollEnabled(false);
    m_celebration = Celebration::addTo(this, "refine1");
    return true;
}

void EquipRefine::onEnter() {
    EquipPage::onEnter();
    models()->getItemModel()->listenOnScene(this, &EquipRefine::updateItems, "update itemNum");
}

// --- what is shown ---

void EquipRefine::loadLayer() {
    // Empties the bars for the new piece, so that none starts from the fill of the last one. A
    // page without its layout has no bars yet, hence the check.
    for (DProgressBar* bar : m_bars)
        if (bar) bar->setPercent(0, 0);
}

// The items are reloaded too, because the refine level decides which of them give double
// experience.
void EquipRefine::updateInfo(bool flash) {
    setLabel(m_pUpLevel, m_equip->getRefineLevel());
    setLabel(m_pFight, equips()->computeEquipFight(m_equip));
    updateProperties();
    updateProgress(flash);
    updateItems();
}

void EquipRefine::updateProperties() {
    const EquipBaseInfo* kind = m_equip->getBaseInfo();
    // The table's type numbers are one higher than the enum's, so 1 becomes 0.
    for (auto& mark : m_pTypes) mark->setEquipType(TreasurePropType(kind->refineRate1Type - 1));
    for (auto& mark : m_pTypesDown) mark->setEquipType(TreasurePropType(kind->refineRate2Type - 1));

    const EquipPropType property = equips()->getEquipPropType(m_equip);
    const auto value = [&](bool next) {
        return eng::toUnsigned(equips()->computeEquipInfo(m_equip, property, false, 0, next));
    };
    setLabel(m_pProperty, "+%d", value(false));
    setLabel(m_pPropertyResult, "+%d", value(true));
    // The second property grows evenly: at refine level 3 with 0.5 a level it shows +1.50% now and
    // +2.00% for the next level.
    const float perLevel = kind->getRefineRate2(), rate = float(m_equip->getRefineLevel()) * perLevel;
    setLabel(m_pResist, "+%.2f%s", rate, "%");
    setLabel(m_pResistResult, "+%.2f%s", rate + perLevel, "%");
}

void EquipRefine::updateProgress(bool flash) {
    // The four bars stand for green and the three grades after it, so the grade must lie in that
    // range to give a valid index.
    const size_t place = m_equip->getEquipGrade() - kEquipGradeGreen;
    showOnly(m_bars, int64_t(place));
    DProgressBar* bar = m_bars[place];
    if (!bar) return;
    const float progress = equips()->getEquipRefineExpPercent(m_equip);
    flash ? bar->setPercentWithFlash(progress, kGrowthSeconds, 0, true)
          : bar->setPercent(progress, kBarSeconds);
}

// --- feeding ---

RefineState EquipRefine::checkLevel(bool flash) {
    if (!m_equip || !m_equip->getBaseInfo()) return kRefineAtLimit;
    const uint32_t next = m_equip->getRefineLevel() + 1u;
    // Two caps apply, the table's highest level and one step for every kLevelsPerStep levels of
    // the piece itself. The division rounds down, so a step begun but not completed allows nothing
    // more.
    if (next > std::min(equips()->getRefineMaxLevel(), m_equip->getLevel() / kLevelsPerStep)) {
        tip("EquipRefineMax");
        return kRefineAtLimit;
    }
    const EquipRefineExpInfo* row = equips()->getRefineExpInfo(next);
    // A missing row counts as a level not yet reached. Nothing is raised here: the experience is
    // only compared with what the next level needs.
    if (!row || m_equip->getRefineExp() < row->getExp(m_equip->getEquipGrade())) return kRefineGoesOn;
    if (flash) m_celebration->playFlash();
    return kRefineLevelReached;
}

void EquipRefine::addExp(uint32_t exp) {
    if (!m_equip) return;
    m_fed.piece = m_equip;
    // Adds up over a hold: three steps of 10 make 30, which is the amount to undo if the server
    // refuses.
    m_fed.exp += exp;
    m_equip->addRefineExp(exp);
    updateProgress(true);
}

void EquipRefine::itemKeepUseEndCallBack(uint32_t itemId, uint32_t count) {
    // Emptying m_fed here lets feeding that goes on during the request count towards the next one.
    // If nothing was fed there is no piece, and no request is sent.
    m_sent = std::exchange(m_fed, {});
    if (m_sent.piece)
        gameServer()->refineEquip(m_sent.piece->getId(), itemId, count,
                                  {this, &EquipRefine::upgradeResultCallBack});
}

void EquipRefine::upgradeResultCallBack(const Json::Value&, const Json::Value& answer) {
    const Fed fed = std::exchange(m_sent, {});
    const bool isFed = succeeded(answer);
    // The undo comes before the check of the page, since the piece must be put right even when the
    // page has closed or moved on; m_sent has kept it alive. Taking off no more than is there
    // keeps the unsigned number from wrapping: 30 left and 50 fed gives 0.
    if (!isFed && fed.piece) {
        const uint32_t exp = fed.piece->getRefineExp();
        fed.piece->setRefineExp(exp - std::min(exp, fed.exp));
    }
    // It may be closed by now, or show another piece.
    if (!isRunning() || !m_equip || !m_equip->getBaseInfo()) return;
    // Flash and sound belong to the piece that was fed, not to another one shown since.
    const bool isShown = isFed && fed.piece == m_equip;
    updateInfo(isShown);
    if (isShown) sounds()->playCommonEffectSound("warrior_enhance", 0);
}
