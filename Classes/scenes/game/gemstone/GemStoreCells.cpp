/*
 * Fills two kinds of list row, one for a line-up position and one for an owned gem, and reports
 * taps to the screen that holds the list. Each fill overwrites or clears what the row showed
 * before, because rows are reused. The screen must be set with `setDelegate` before a tap can
 * arrive, as the callbacks use it directly.
 */
#include "scenes/game/gemstone/GemStoreCells.h"

#include "model/gemstone/GemStoreModel.h"
#include "model/item/ItemModel.h"
#include "scenes/game/gemstone/GemLook.h"
#include "scenes/game/gemstone/GemStoreView.h"

namespace {

/// The layouts of both cells are drawn for this scale.
void shrink(TableCell* cell) {
    cell->setScaleX(0.4f);
    cell->setScaleY(0.6f);
}

}  // namespace

// --- a position ---

bool GemStoreViewCell::init() {
    if (!TableCell::init() ||
        !addLayout(this, "SN_ui/ccb/sn_baoshixitong/SN_baoshixitong_liebiao_yingxiong_cell"))
        return false;
    shrink(this);
    whenTapped(m_pClickMenu, this, &GemStoreViewCell::selectCallBack);
    return true;
}

void GemStoreViewCell::setFormationWarriorInfo(warrior::WarriorCurInfo* warrior, uint32_t positionId) {
    // Stored before the check, since `updateCellView` and the tap both read these members.
    m_warrior = warrior;
    m_positionId = positionId;
    if (m_warrior && m_warrior->getBaseInfo()) return updateCellView();
    setLabel(m_pName, tr("$activitytipswu"));
    fill(m_pContainer, nullptr);
    showOnly(m_grades, 0);
    // The icons are emptied too, or the gems of the row's former position would remain.
    for (Node* icon : m_pIcons) fill(icon, nullptr);
}

void GemStoreViewCell::updateCellView() {
    setLabel(m_pName, m_warrior->getBaseInfo()->getWarriorName());
    fill(m_pContainer, resources()->getWarriorIcon50PForList(int(m_warrior->getAvatarId())));
    // Grades count from 1 and nodes from 0, so grade 3 picks `gradePurple`. The signed type turns
    // grade 0 into -1, which matches no node, instead of a huge number.
    showOnly(m_grades, int64_t(m_warrior->getColorGrade()) - 1);
    auto inlay = gems()->getGemStoreFormationInfoByFormationId(m_positionId);
    for (size_t i = 0; i < m_pIcons.size(); ++i) {
        // A position without gem data is treated as three empty slots.
        const uint32_t gem = inlay ? inlay->getGemIds()[i] : 0;
        fill(m_pIcons[i], gem ? resources()->getItemIcon30P(int(gem)) : nullptr);
    }
}

void GemStoreViewCell::selectCallBack() {
    // An empty position can't be chosen.
    if (m_warrior) m_screen->updateCurWarriorInfo(m_warrior, m_positionId);
}

// --- a gem ---

bool GemStoreViewGemCell::init() {
    if (!TableCell::init() ||
        !addLayout(this, "SN_ui/ccb/sn_baoshixitong/SN_baoshixitong_liebiao_baoshi_cell",
                   {equipTypeMarkLoader()}))
        return false;
    shrink(this);
    whenTapped(m_pClickMenu, this, &GemStoreViewGemCell::selectCallBack);
    return true;
}

void GemStoreViewGemCell::setGem(item::ItemInfo* gem) {
    m_gemId = gem->getItemId();
    setLabel(m_pName, gem->getBaseInfo()->getItemName());
    fill(m_pContainer, resources()->getItemIcon50P(int(m_gemId)));
    showGemValue(m_pType, m_pValue, gems()->getGemBaseInfoByGemId(m_gemId));
    setLabel(m_pNum, "+%d", gem->getNum());
}

void GemStoreViewGemCell::selectCallBack() {
    m_screen->updateCurGemInfo(m_gemId);
}
