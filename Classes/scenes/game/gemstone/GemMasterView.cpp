/*
 * Lists the master bonuses over a shaded background and marks those whose level the given master
 * level reaches. It takes the level once and doesn't observe the model.
 */
#include "scenes/game/gemstone/GemMasterView.h"

#include "model/gemstone/GemStoreModel.h"

bool GemMasterView::init() {
    if (!DLayer::init()) return false;
    addShade(this, 190);
    if (!addLayout(this, "SN_ui/ccb/sn_baoshixitong/SN_baoshixitong_baoshidashi")) return false;
    whenTapped(m_pCloseButton, this, &GemMasterView::closeCallback);
    return true;
}

void GemMasterView::setFillInfo(uint32_t masterLevel) {
    size_t row = 0;
    for (auto* bonus : gems()->getGemMasterInfoVec()->each<GemStore::GemMasterInfo>()) {
        // The layout has eight rows; further bonuses are left out.
        if (row == m_pDescs.size()) break;
        showIf(m_pActives[row], masterLevel >= bonus->getLevel());
        setLabel(m_pDescs[row], tr(eng::format("TreasureType%d", bonus->getType()), bonus->getAddValue()));
        ++row;
    }
}
