/*
 * Shows the array's three values with their gains, and the stones the next enhancement costs.
 * Confirming compares the stones held with the costs, then asks the server; a successful answer
 * redraws the page from m_matrix.
 */
#include "scenes/game/matrix/MatrixEnhance.h"

#include "model/item/ItemModel.h"
#include "network/HttpClient.h"

using namespace matrix;

namespace {

/// By what they strengthen, in the order of `MatrixType`.
constexpr uint32_t kStones[] = {60001, 60002, 60003};

}  // namespace

bool MatrixEnhance::init() {
    if (!initWithLayout("SN_ui/ccb/sn_zhenfa/SN_zhenfa_jinjie")) return false;
    whenTapped(m_pBtnRob, this, &MatrixEnhance::robCallBack);
    whenTapped(m_pBtnBack, this, &MatrixEnhance::backCallBack);
    whenTapped(m_pBtnConfirm, this, &MatrixEnhance::confirmCallBack);
    // Without an array the list has no rows, so the cell callback can use m_matrix unchecked.
    m_costs = addList<MatrixItemCell>(
        m_pTableContainer, {115, 120}, [this] { return m_matrix ? std::size(kStones) : 0; },
        [this](MatrixItemCell* cell, unsigned i) {
            cell->setInfo(kStones[i], m_matrix->getEnhanceCost(MatrixType(i)));
        });
    m_costs->setDirection(eng::ScrollDirection::Horizontal);
    return true;
}

void MatrixEnhance::updateView() {
    if (!m_matrix) return;
    showArray(*m_matrix);
    // The index doubles as the property type, so the order of the labels must match EquipPropType.
    for (size_t i = 0; i < m_values.size(); ++i) {
        const auto kind = equip::EquipPropType(i);
        setLabel(m_values[i], m_matrix->getPropertyByType(kind));
        setLabel(m_gains[i], m_matrix->getPropertyByType(kind, true));
    }
    showRate(m_pPotential, *m_matrix);
    m_costs->reloadData();
}

void MatrixEnhance::confirmCallBack() {
    if (!m_matrix) return;
    // The first stone that falls short ends the attempt before anything is sent. Holding exactly
    // the cost is enough: 5 of 5 passes.
    for (size_t i = 0; i < std::size(kStones); ++i)
        if (m_matrix->getEnhanceCost(MatrixType(i)) > itemsHeld(kStones[i])) return tip("MatrixUpNotEnough");
    gameServer()->matrixEnhance(m_matrix->getId(), {this, &MatrixEnhance::onMatrixEnhance});
}

void MatrixEnhance::onMatrixEnhance(const Json::Value&, const Json::Value& answer) {
    // The answer may come after the page has left the scene; it is then dropped, as entering again
    // redraws the page anyway.
    if (!succeeded(answer) || !isRunning()) return;
    tip("MatrixEnhanceSuccess");
    updateView();
}
