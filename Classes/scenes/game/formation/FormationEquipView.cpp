/*
 * Shows the gear of one position: the warrior's picture and name, his four pieces, and two blocks
 * of suit bonus. Both setPositionInfo and the "update equipedList" event end in updateView, which
 * reads everything anew from the models. Taps change nothing here; they go to the delegate, which
 * decides what to open or close.
 */
#include "scenes/game/formation/FormationEquipView.h"

#include "model/avatar/AvatarPropertyInfo.h"
#include "model/equip/EquipModel.h"
#include "model/warrior/WarriorModel.h"

using equip::EquipType;

bool FormationEquipView::init() {
    if (!DLayer::init() ||
        !addLayout(this, "SN_ui/ccb/sn_duanzaodashi/SN_duanzaodashi", {equipTypeMarkLoader()}))
        return false;
    whenTapped(m_pCloseButton, this, &FormationEquipView::closeCallBack);
    for (int slot = 0; slot < int(kSlots); ++slot) {
        EquipBox* box = m_pBoxes[slot];
        if (!box) continue;
        // The slot, counted from 0, goes to the box and to both of its menus, so a tap on either
        // tells the delegate which piece is meant.
        box->setTypeNum(slot);
        for (eng::MenuItem* item : {box->getTouchMenu(), box->getEquipOnMenu()})
            whenTapped(item, this, &FormationEquipView::clickCallBack, slot);
    }
    return true;
}

void FormationEquipView::onEnter() {
    DLayer::onEnter();
    equips()->observeOnScene(this, &FormationEquipView::updateView, "update equipedList");
}

void FormationEquipView::setPositionInfo(formation::PositionInfo* position) {
    m_position = position;
    updateView();
}

void FormationEquipView::updateView() {
    auto warrior = m_position ? warriors()->getWarriorCurInfoByWID(m_position->iWarriorId) : nullptr;
    // Covers a missing position as well as an empty one. Everything below uses the warrior and the
    // position unchecked, so this must stay first.
    if (!warrior) return closeCallBack();
    fill(m_pAvatarContainer, resources()->getWarriorIcon(int(warrior->getAvatarId()), 0.5f, false));
    setLabel(m_pAvatarName, warrior->getBaseInfo()->getWarriorName());
    for (size_t slot = 0; slot < kSlots; ++slot) {
        // Slots follow the order of the equip types: slot 0 is the weapon, slot 3 the type three
        // after it.
        const auto type = EquipType(equip::kEquipTypeWeapon + slot);
        m_pBoxes[slot]->setEquipInfo(
            equips()->getEquipedEquipByIdAndType(m_position->iId, type, equip::kEquipToTypeHero),
            warrior->getWid(), type);
    }
    const uint32_t level = equips()->getEquipSuitLevel(m_position->iId);
    setLabel(m_pLevel1, level);
    setLabel(m_pLevel2, level + 1);
    showBonus({m_pNodes, m_pValues, m_pTypes}, level);
    showBonus({m_pNodesNext, m_pValuesNext, m_pTypesNext}, level + 1);
}

void FormationEquipView::showBonus(const Bonus& bonus, uint32_t level) {
    // Null when there is no bonus for this level; then all four lines are hidden.
    const eng::Array* properties = equips()->getEquipSuitProperty(level);
    for (size_t i = 0; i < kSlots; ++i) {
        auto property = properties ? properties->at<avatar::AvatarPropertyInfo>(i) : nullptr;
        showIf(bonus.lines[i], property);
        if (!property) continue;
        // Speed and what comes before it are amounts, the others parts of a hundred.
        const bool isRate = property->getPropertyType() > 4;
        // Property types count from 1 here and from 0 in the mark. Type 4 with value 30 gives
        // "+30" and mark 3; type 5 with value 30 gives "+30%" and mark 4.
        setLabel(bonus.values[i], "+%d%s", property->getPropertyValue(), isRate ? "%" : "");
        bonus.kinds[i]->setEquipType(equip::EquipPropType(property->getPropertyType() - 1));
    }
}

void FormationEquipView::closeCallBack() {
    if (m_delegate) m_delegate->onClose();
}

void FormationEquipView::clickCallBack(Object* sender) {
    if (m_delegate) m_delegate->onClick(sender);
}
