/*
 * Fills the handbook's pages of six entries. `fillAll` hands each cell its entry and rank, and
 * `setPictureCell` makes a warrior from the entry, on whom the picture, the exchange marks and
 * both taps then depend. That warrior may be null, in which case the marks are hidden and taps do
 * nothing. Taps go to the delegate that the page gave to its cells.
 */
#include "scenes/game/warrior/PictureCollectCell.h"

#include "graphics/ShaderCache.h"
#include "model/warrior/WarriorModel.h"

using namespace warrior;

// --- an entry ---

void PictureCollectCell::setPictureCell(const WarriorHandBookInfo* entry, int rank) {
    m_warrior = WarriorCurInfo::create(entry->getWarrior_id());
    const int grade = entry->getColor_grade();
    setLabel(m_pNumber, rank);
    setLabel(m_pName, entry->getWarrior_name());
    setLabel(m_pZizhiNum, tr(std::to_string(entry->getQuality())));
    showIf(m_pNew, entry->getNew() != 0);
    // Grades count from 1, the marks from 0.
    showOnly(m_grades, grade - 1);
    m_pWarriorGradeBg->setWarriorGrade(grade);
    m_pWarriorTypeMark->setWarriorInfo(m_warrior ? m_warrior->getBaseInfo() : nullptr);
    updatePicture(entry);
    updateExchange();
}

void PictureCollectCell::updatePicture(const WarriorHandBookInfo* entry) {
    constexpr float kScale = 0.43f;
    Sprite* picture =
        m_warrior ? resources()->getWarriorIcon(int(m_warrior->getAvatarId()), kScale, false) : nullptr;
    // Whether he is lit comes from the entry, as `m_warrior` is made from the id alone.
    if (picture && !entry->getIsLighted())
        picture->setShaderProgram(eng::ShaderCache::sharedShaderCache()->programForKey(
            eng::ShaderCache::kPositionTextureColorGray));
    fill(m_pWarriorSprite, picture);
    showIf(m_pWarriorGradeBg, entry->getIsLighted());
}

void PictureCollectCell::updateExchange() {
    showIf(m_pExchangeButton, m_warrior && m_warrior->isShowSoulExchange());
    showIf(m_pCanChangeIcon, m_warrior && m_warrior->isShowSoulExchangeTip());
    showIf(m_pForbiddenButton, m_warrior && m_warrior->isProhibitToExchangeWithItem());
}

void PictureCollectCell::chooseMenuCallBack() {
    if (m_delegate && m_warrior) m_delegate->showInfoView(kSoulInfo, m_warrior, nullptr);
}

void PictureCollectCell::exchangeCallBack() {
    if (m_delegate && m_warrior) m_delegate->showPictureExchangeView(m_warrior);
}

// --- a page ---

bool PictureCollectCell_happy::init() {
    return addLayout(this, "SN_ui/ccb/sn_hero/SN_hero_tujian_cell_cell",
                     {loaderOf<PictureCollectCell>("PictureCollectCell")});
}

void PictureCollectCell_happy::setDelegate(WarriorDelegate* delegate) {
    for (auto& cell : m_pHeroes)
        if (cell) cell->setDelegate(delegate);
}

void PictureCollectCell_happy::fillAll(const eng::Array* entries, unsigned first) {
    // Signed, because the difference may fall below zero: 4 entries from index 6 on give -2, where
    // unsigned arithmetic would wrap to a huge count.
    showFirst(m_pHeroes, int64_t(entries->count()) - first);
    // Relies on `at` giving null past the end. Ranks count from 1 over all pages, so the page that
    // starts at 6 opens with 7.
    for (unsigned i = 0; i < kEntries; ++i)
        if (auto entry = entries->at<WarriorHandBookInfo>(first + i))
            m_pHeroes[i]->setPictureCell(entry, int(first + i) + 1);
}
