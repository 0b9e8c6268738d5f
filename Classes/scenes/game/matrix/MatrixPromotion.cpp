/*
 * Shows an array's up-level and rate before and after the next promotion, with the materials it
 * takes. Confirming sends only the array's id, and a successful answer plays the celebration and
 * redraws the page from m_matrix. The list reads the same array, so it is reloaded at the end of
 * each redraw.
 */
#include "scenes/game/matrix/MatrixPromotion.h"

#include "network/HttpClient.h"

using namespace matrix;

namespace {

constexpr MatrixPromotionType kMaterials[] = {kMatrixMaterial1, kMatrixMaterial2};
constexpr uint32_t kMostUpLevels = 10;

}  // namespace

bool MatrixPromotion::init() {
    if (!initWithLayout("SN_ui/ccb/sn_zhenfa/SN_zhenfa_shengji")) return false;
    whenTapped(m_pBtnBack, this, &MatrixPromotion::backCallBack);
    whenTapped(m_pBtnConfirm, this, &MatrixPromotion::confirmCallBack);
    m_costs = addList<MatrixItemCell>(
        m_pTableContainer, {115, 120}, [this] { return m_matrix ? std::size(kMaterials) : 0; },
        [this](MatrixItemCell* cell, unsigned i) {
            // The material's enum value serves as both the item id shown and the key for its cost.
            // A cost of 0 hides the cell.
            cell->setInfoPromotion(kMaterials[i], m_matrix->getPromotionCostByType(kMaterials[i]));
        });
    m_costs->setDirection(eng::ScrollDirection::Horizontal);
    m_celebration = Celebration::addTo(this, "upgradesuccess");
    return true;
}

void MatrixPromotion::updateView() {
    if (!m_matrix) return;
    showArray(*m_matrix);
    const uint32_t upLevel = m_matrix->getUpLevel();
    setLabel(m_pLevels[0], upLevel);
    setLabel(m_pLevels[1], upLevel + 1);
    if (const avatar::AvatarPropertyInfo* rate = m_matrix->getPropertyAndType()) {
        const avatar::AvatarPropertyInfo* next = m_matrix->getPropertyAndType(true);
        setLabel(m_pValues[0], rateText(*rate));
        // Without a next rate the second label is hidden, so that it does not keep an older value.
        showIf(m_pValues[1], next);
        if (next) setLabel(m_pValues[1], rateText(*next));
        // Property types count from 1 and EquipPropType from 0, hence the - 1.
        for (auto& mark : m_pTypeMarks)
            if (mark) mark->setEquipType(equip::EquipPropType(rate->getPropertyType() - 1));
        // Up-level 9 still shows the next step; 10 shows that the most is reached.
        showEither(m_pMax, m_pNext, upLevel >= kMostUpLevels);
    }
    showSkillSteps(upLevel);
    m_costs->reloadData();
}

/// The server decides whether the player has enough.
void MatrixPromotion::confirmCallBack() {
    if (!m_matrix) return;
    gameServer()->matrixPromotion(m_matrix->getId(), {this, &MatrixPromotion::onMatrixPromotion});
}

void MatrixPromotion::onMatrixPromotion(const Json::Value&, const Json::Value& answer) {
    // An answer that arrives after the page has left the scene must not start the animation.
    if (!succeeded(answer) || !isRunning()) return;
    m_celebration->playFlash();
    updateView();
}
