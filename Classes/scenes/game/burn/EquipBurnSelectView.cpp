/*
 * Builds the picker for equipment or battle arrays, depending on the page asked for. The equipment
 * page gets its own tabs and a menu that smelts a whole colour through the server; the array pages
 * get one list for each grade offered. Both confirming and cancelling report to the one delegate
 * that was set.
 */
#include "scenes/game/burn/EquipBurnSelectView.h"

#include "model/equip/EquipModel.h"
#include "network/HttpClient.h"

using namespace equip;

namespace {

/// Worn by nobody, and no treasure.
bool hasEquipmentOf(uint32_t colour) {
    // The model fills this array with the pieces of the colour; one that passes the test below is
    // enough.
    Ref<eng::Array> pieces = eng::Array::create();
    equips()->getEquipListByGradeIgnoreID(EquipGrade(colour), 0, pieces);
    return pieces->find<EquipCurInfo>([](const EquipCurInfo* piece) {
        return piece->getEquipType() <= kEquipTypeOrnament && !piece->isEquiped();
    });
}

}  // namespace

bool EquipBurnSelectView::initWithPage(PageType page) {
    if (!TabbedPicker::init()) return false;
    addPages(kEquipmentTabs, page == kPageEquip ? equipmentTabs("baowu") : arrayTabs(page));
    // The page value is the index of the title, which is why the pages count from 1: index 0 is
    // the hero title, not used here.
    showOnly(m_titles, page);
    if (page != kPageEquip) return true;
    offerColours(m_pMenuEquip, {"EquipRefineTip11", "EquipRefineTip12", hasEquipmentOf,
                                [](uint32_t colour) { gameServer()->burnEquipList(colour); }});
    showIf(m_pMenuEquip, true);
    hideAll(m_pFontSouls);
    return true;
}

std::vector<Tab> EquipBurnSelectView::arrayTabs(PageType page) const {
    constexpr std::pair<EquipGrade, const char*> kGrades[] = {
        {kEquipGradeAny, "SN_ui/beibao/sn_bb_btn_wenzi_quanbu.png"},
        {kEquipGradeGreen, "SN_ui/neidan/neidan_btn_lvse.png"},
        {kEquipGradeBlue, "SN_ui/neidan/neidan_btn_lanse.png"},
        {kEquipGradePurple, "SN_ui/neidan/neidan_btn_zise.png"},
        {kEquipGradeRed, "SN_ui/neidan/neidan_btn_chengse.png"}};
    std::vector<Tab> tabs;
    for (auto [grade, title] : kGrades) {
        auto list = EquipMultiSelectView::create(kEquipTypeMatrix, pageSize(), grade);
        // Both array pages share type and grades; this mode is what sets their lists apart.
        page == kPageMatrixBurn ? list->setMatrixBurn() : list->setMatrixSelect();
        tabs.push_back({list, title});
    }
    return tabs;
}

/// Going back keeps what was ticked, too.
void EquipBurnSelectView::confirm() {
    // The burn delegate goes first if both are set.
    if (m_pBurnDelegate)
        m_pBurnDelegate->onSelectConfirm();
    else if (m_pMatrixDelegate)
        m_pMatrixDelegate->navigateTo(kMatrixPageInfo);
}
