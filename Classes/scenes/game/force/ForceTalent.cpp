/*
 * Lists talents from the faction model, one to a line. updateView copies them into the array that
 * the list was built on, so it needs init to have run.
 */
#include "scenes/game/force/ForceTalent.h"

#include "model/force/ForceModel.h"

using namespace Force;

void ForceTalentCell::updateCell(ForceTalentInfo* talent) {
    const ForceBaseInfo* type = factions()->getBaseInfoByGemId(talent->getTypeID());
    // An unknown type clears the label, which may still hold an earlier talent's text.
    setLabel(m_pName, type ? tr(type->getDes()) + std::to_string(type->getValue(talent->getTimes())) : "");
}

bool ForceTalent::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_shili/SN_shili_shuxing")) return false;
    whenTapped(m_pCloseButton, this, &ForceTalent::closeView);
    m_list = addList<ForceTalentCell>(m_pTableNode, {411, 35}, m_talents, &ForceTalentCell::updateCell,
                                      eng::FlyInStyle::OnEnter);
    return true;
}

void ForceTalent::updateView() {
    m_talents->clear();
    m_talents->addAll(factions()->getForeceHeroTalent());
    m_list->reloadData();
}
