/*
 * Fills a list row with either a piece of equipment or a battle array, chosen in showPiece by the
 * piece's type. Equipment is read from the piece and the equipment tables; an array's details come
 * from the matrix model under the same id. Both paths use the same property label and the same
 * "+level" label.
 */
#include "scenes/game/equip/EquipRow.h"

#include "managers/AnalyticsManager.h"
#include "model/avatar/AvatarPropertyInfo.h"
#include "model/equip/EquipModel.h"
#include "model/matrix/MatrixModel.h"

using namespace equip;

bool EquipRow::init() {
    return TableCell::init() &&
           addLayout(this, "SN_ui/ccb/sn_beibao/SN_beibao_wupin_cell", {equipTypeMarkLoader()});
}

void EquipRow::showPiece() {
    fill(m_pContainer, resources()->getEquipIcon50PForList(int(m_piece->getEquipId())));
    if (!isArray()) return showEquipment();
    showEither({m_pMatrixMarkNode, m_pEquipTypeMark->getParent()}, {m_pQualityNode, m_pOldType}, true);
    // The piece itself does not carry the array's data. If the model has no entry for its id, the
    // error is logged and the array's details are not filled in.
    if (auto array = battleArrays()->getMatrixDic()->get<matrix::MatrixInfo>(m_piece->getId()))
        return showArray(*array);
    analytics()->logErrorWithMsg("EquipViewCell::updateMatrixCell", kErrorPointer);
}

void EquipRow::showEquipment() {
    std::string unit = "%";
    const EquipPropType property = equips()->getEquipPropType(m_piece, unit);
    showOnly(m_pEquipTypes, property);
    setLabel(m_pProperty, "+%d%s", int(equips()->computeEquipInfo(m_piece, property)), unit);
    setLabel(m_pZizhiNum, tr(std::to_string(m_piece->getBaseInfo()->getQuality())));
    showUpLevel(m_piece->getRefineLevel());
    showWearer(m_pName, warriorAtPlaceOf(m_piece), m_pNotEquiped);
}

void EquipRow::showArray(const matrix::MatrixInfo& array) {
    if (const avatar::AvatarPropertyInfo* rate = array.getPropertyAndType()) {
        // Property numbers here start at 1 and the enum at 0. Speed is a plain number, so 12.5
        // shows as 12.50, while other properties show 12.50%.
        const auto property = EquipPropType(rate->getPropertyType() - 1);
        setLabel(m_pProperty, property == kEquipPropSpeed ? "%.2f" : "%.2f%%", rate->getFloatValue());
        m_pEquipTypeMark->setEquipType(property);
    }
    // The last decimal digit chooses the mark: 12 gives 2, less one is index 1, which is m_pType2.
    showOnly(m_pTypes, int64_t(array.getMainType() % 10) - 1);
    showUpLevel(int(array.getUpLevel()));
    hideAll({m_pIsEquiped, m_pNotEquiped, m_pName});
}

void EquipRow::showUpLevel(int level) {
    setLabel(m_pRefineLevel, "+%d", level);
    // Hides the label's parent as well, so that no "+0" is shown.
    showIf(m_pRefineLevel->getParent(), level != 0);
}
