/*
 * Shows one piece of equipment and leads to the views that strengthen or replace it. loadLayer
 * builds the layout, which differs for treasures, and updateEquipInfo fills it; a matrix gets no
 * layout here but is passed on to a screen of its own. The buttons check whether their step is
 * possible and then ask a delegate to open the next view. Where both could answer, the line-up's
 * delegate goes before the general one.
 */
#include "scenes/game/equip/EquipInfoView.h"

#include "model/equip/EquipModel.h"
#include "model/matrix/MatrixModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/matrix/Matrix.h"

using namespace equip;

namespace {

TreasurePropType markOf(uint32_t bonusCode) {
    // Turns a code that counts from 1 into an enum value that counts from 0, so code 3 becomes 2.
    // The code must not be 0, as the unsigned subtraction would wrap round.
    return TreasurePropType(bonusCode - 1);
}

}  // namespace

EquipInfoView* EquipInfoView::create(EquipInfoType type) {
    // init is overloaded, so the cast is needed to name the version that takes a type.
    return eng::create<EquipInfoView>(
        static_cast<bool (EquipInfoView::*)(EquipInfoType)>(&EquipInfoView::init), type);
}

bool EquipInfoView::init(EquipInfoType type) {
    // Stored before the base class starts up, because loadLayer picks the group of buttons by it.
    m_type = type;
    return EquipPage::init();
}

void EquipInfoView::onEnter() {
    standAt(this, ScreenPlace::UpperEdge);
    EquipPage::onEnter();
}

void EquipInfoView::showMatrix() {
    // removeFromParent may release the last reference, and the campaign's delegate is read after
    // it.
    Ref<EquipInfoView> held(this);
    auto screen = eng::create<Matrix>();
    screen->setCreateType(kMatrixFromEquip);
    screen->setMatrixBaseInfo(
        battleArrays()->getMatrixBase()->get<matrix::MatrixBaseInfo>(int32_t(m_equip->getEquipId())));
    auto popup = eng::create<DPopup>();
    popup->addChild(screen);
    game()->openPopup(popup);
    removeFromParent();
    if (m_pPveDelegate) m_pPveDelegate->closePopup();
}

void EquipInfoView::loadLayer() {
    removeAllChildren();
    // A matrix leaves the view empty, and updateEquipInfo then replaces the view with the matrix
    // screen.
    if (!m_equip || isMatrix()) return;
    const bool isTreasure = m_equip->isTreasure();
    addLayout(this,
              isTreasure ? "SN_ui/ccb/sn_baowutunshi/SN_baowuxinxi" : "SN_ui/ccb/sn_zhuangbei/SN_zhuangbei",
              {equipTypeMarkLoader()});
    fitPage(isTreasure);
    m_fateHeads = addTable(m_pFateContainer, this);
    m_fateHeads->setDirection(eng::ScrollDirection::Horizontal);
    // kTypeViewOnly matches neither line, so both groups of buttons stay hidden.
    showIf(m_pEnhanceOnly, m_type == kTypeEnhanceOnly);
    showIf(m_pEnhanceAndChange, m_type == kTypeEnhanceAndChange);

    whenTapped(m_pCloseButton, this, &EquipInfoView::closeCallBack);
    // The two groups have their own enhance and refine buttons, which share the same handlers.
    for (Node* button : NodeList{m_pEnhanceButton, m_pEnhanceButton2})
        whenTapped(button, this, &EquipInfoView::enhanceCallBack);
    for (Node* button : NodeList{m_pRefineButton, m_pRefineButton2})
        whenTapped(button, this, &EquipInfoView::refineCallBack);
    whenTapped(m_pUpStarButton, this, &EquipInfoView::upStarCallBack);
    enableIf(m_pUpStarButton, m_equip->getEquipGrade() > kEquipGradePurple);
    whenTapped(m_pChangeButton, this, &EquipInfoView::changeCallBack);
}

void EquipInfoView::fitPage(bool isTreasure) {
    const Size size = m_pPage->getViewSize();
    // Only the treasure page gives up the height that the screen lacks: with 100 missing, a view
    // of 600 becomes 500.
    if (isTreasure) m_pPage->setViewSize({size.width, size.height - heightShortfall()});
    // Set after the resize, since the smallest offset depends on the height of the view. It brings
    // the top of the page into sight.
    m_pPage->setContentOffset(m_pPage->minContainerOffset());
}

// --- what is shown ---

void EquipInfoView::updateEquipInfo() {
    // It cannot leave while it still enters.
    if (isMatrix()) return callAfter(this, 0, &EquipInfoView::showMatrix);
    const EquipBaseInfo* kind = m_equip->getBaseInfo();
    const EquipPropType property = equips()->getEquipPropType(m_equip);
    updateFates();
    setLabel(m_pDesc, kind->getEquipDesc());
    // The quality number serves as a key for the translated text, not as the text itself.
    setLabel(m_pZizhiNum, tr(std::to_string(kind->getQuality())));
    showOnly(m_pEquipTypes, property);
    // Equipment types count from 1 and the marks from 0, so type 1 shows the first mark. The
    // property above is used as an index unchanged.
    showOnly(m_pEquipMarks, int64_t(kind->getEquipType()) - 1);
    setLabel(m_pProperty, propertyText());
    setLabel(m_pFight, equips()->computeEquipFight(m_equip));
    // Other pieces finish in updateEquipment; the lines below fill parts that belong to treasures.
    if (!m_equip->isTreasure()) return updateEquipment();
    m_pTypeLeft->setEquipType(property);
    m_treasure.show(m_equip);
}

void EquipInfoView::updateFates() {
    eng::Array fates;
    warriors()->getWarriorFatesByEquipId(m_equip->getEquipId(), &fates);
    // The warriors are replaced before the reload, because the table takes its row count and its
    // heads from this vector. loadLayer must have made the table by then.
    m_fateWarriors.clear();
    for (const auto* fate : fates.each<warrior::FateInfo>()) m_fateWarriors.push_back(fate->warriorId);
    m_fateHeads->reloadData();
    showIf(m_pFateless, fates.empty());
}

eng::TableCell* EquipInfoView::tableCellAtIndex(eng::TableView* table, unsigned index) {
    // Scripts may ask too.
    if (!table || index >= m_fateWarriors.size()) return nullptr;
    auto head = table->reuseOrCreate<FateHead>();
    head->setWarriorId(m_fateWarriors[index]);
    return head;
}

void EquipInfoView::updateEquipment() {
    const EquipBaseInfo* kind = m_equip->getBaseInfo();
    m_pTypeUp->setEquipType(markOf(kind->refineRate1Type));
    setLabel(m_pPropertyUp, "+%d", eng::toUnsigned(equips()->computeEquipInfo(m_equip)));
    m_pTypeDown->setEquipType(markOf(kind->refineRate2Type));
    // The second bonus grows evenly with the refine level: level 3 at a rate of 1.5 reads
    // "+4.50%". The percent sign is passed as an argument, so it needs no escaping in the format.
    setLabel(m_pPropertyDown, "+%.2f%s", float(m_equip->getRefineLevel()) * kind->getRefineRate2(), "%");

    showIf(m_pEquipStarNode, kind->getEquipGrade() >= kEquipGradeRed);
    m_pTypeStarUp->setEquipType(markOf(kind->refineRate1Type));
    setLabel(m_pPropertyStarUp, "+%d", starBonus(m_equip->getStar()));
    m_pTypeStarDown->setEquipType(TreasurePropType(breachKind()));
    // Pierce is a plain number and other kinds are percentages, so a bonus of 12 reads "+12" or
    // "+12%".
    setLabel(m_pPropertyStarDown, "+%d%s", breachBonus(), breachKind() == kPierce ? "" : "%");
    // Three stars show the first three of the nine nodes.
    showFirst(m_pStars, m_equip->getStar());
    showFirst(m_pBreaches, m_equip->getBreach());
}

// --- what the buttons do ---

void EquipInfoView::closeCallBack() {
    Ref<EquipInfoView> held(this);
    close(kEquipInfo);
    // The campaign's popup is closed only when neither other delegate is set.
    if (!m_pFormationDelegate && !m_pEquipDelegate && m_pPveDelegate) m_pPveDelegate->closePopup();
}

void EquipInfoView::enhanceCallBack() {
    // Asked before the general limit, so that a treasure at its highest level gets its own
    // message.
    if (m_equip->isTreasure() && m_equip->getLevel() >= EquipCurInfo::kMaxTreasureLevel)
        return tip("TreasureTips3");
    if (!m_equip->isCanEnhance()) return tip("EquipMaxLevel");
    if (m_pFormationDelegate) return m_pFormationDelegate->showEquipEnhanceView(m_equip->getId());
    if (m_pEquipDelegate) m_pEquipDelegate->showInfoView(kEquipEnhance, m_equip, nullptr);
}

void EquipInfoView::refineCallBack() {
    if (!equips()->getEquipRefineIsCanUpLevel(m_equip, true)) return;
    if (m_pFormationDelegate) return m_pFormationDelegate->showEquipRefineView(m_equip->getId());
    if (m_pEquipDelegate) m_pEquipDelegate->showInfoView(kEquipRefine, m_equip, nullptr);
}

void EquipInfoView::upStarCallBack() {
    if (m_pEquipDelegate) m_pEquipDelegate->showInfoView(kEquipUpStar, m_equip, nullptr);
}

void EquipInfoView::changeCallBack() {
    if (!m_pFormationDelegate) return;
    Ref<eng::Array> candidates = eng::Array::create();
    // Gathers pieces of the same type but leaves out the one shown, as it cannot replace itself.
    // Its present strength goes along with the candidates.
    equips()->getEquipListByTypeIgnoreID(m_equip->getEquipType(), m_equip->getId(), candidates);
    m_pFormationDelegate->showEquipSelectView(
        candidates, nullptr, eng::toUnsigned(equips()->computeEquipInfo(m_equip)), m_equip->getTargetType());
}
