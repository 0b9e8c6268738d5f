#include "scenes/game/burn/EquipBurnSelectView.h"

#include "managers/DataManager.h"
#include "model/equip/EquipModel.h"
#include "network/HttpClient.h"

using namespace equip;

bool EquipBurnSelectView::initWithPage(PageType page) {
    if (!EquipmentPicker::init()) return false;
    addPages(page == kPageEquip ? equipmentTabs("baowu") : arrayTabs(page));
    showOnly(m_titles, page - 1);
    if (page == kPageEquip) setUpColours();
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
        page == kPageMatrixBurn ? list->setMatrixBurn() : list->setMatrixSelect();
        tabs.push_back({list, title});
    }
    return tabs;
}

/// Going back keeps what was ticked, too.
void EquipBurnSelectView::confirm() {
    if (m_pBurnDelegate)
        m_pBurnDelegate->onSelectConfirm();
    else if (m_pMatrixDelegate)
        m_pMatrixDelegate->navigateTo(kMatrixPageInfo);
}

// --- all pieces of one colour ---

void EquipBurnSelectView::setUpColours() {
    whenTapped(m_pMenuEquip, this, &EquipBurnSelectView::showCallBack);
    whenTapped(m_pCloseButton, this, &EquipBurnSelectView::closeCallBack);
    whenTapped(m_pBtnBurn, this, &EquipBurnSelectView::burnCallBack);
    showIf(m_pMenuEquip, true);
    hideAll(m_pFontSouls);
}

uint32_t EquipBurnSelectView::chosenColour() const {
    for (uint32_t colour = 1; Node * mark : m_pSelecteds) {
        if (mark && mark->isVisible()) return colour;
        ++colour;
    }
    return 0;
}

void EquipBurnSelectView::burnCallBack() {
    const uint32_t colour = chosenColour();
    if (!colour) return;
    Ref<eng::Array> pieces = eng::Array::create();
    models()->getEquipModel()->getEquipListByGradeIgnoreID(EquipGrade(colour), 0, pieces);
    const auto* any = pieces->find<EquipCurInfo>([](const EquipCurInfo* piece) {
        return piece->getEquipType() <= kEquipTypeOrnament && !piece->isEquiped();
    });
    if (!any) return tip("EquipRefineTip12");
    DMessageBox::showMessageBox(tr("EquipRefineTip11"), {this, &EquipBurnSelectView::doConfirm});
}

void EquipBurnSelectView::doConfirm(MessageType answer, DMessageBox*) {
    if (answer == kMessageTypeOk && chosenColour()) gameServer()->burnEquipList(chosenColour());
}
