/*
 * Shows one battle array on its page: an array that somebody owns, a kind on its own, or the state
 * without either. Both setInfo overloads store what to show and call updateView, which redraws the
 * page; a set m_kind takes precedence over m_matrix. setMatrixNull first resets the shared nodes
 * and later steps fill them in or hide more, so the order of these calls matters. Page numbers and
 * skill ids travel as tags on the buttons and are read back in the callbacks.
 */
#include "scenes/game/matrix/MatrixView.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/matrix/MatrixModel.h"
#include "model/skill/SkillModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/matrix/MatrixRule.h"
#include "scenes/game/skill/SkillInfo.h"

using namespace matrix;

namespace {

/// The property codes of a fate's bonus. Up to speed they are amounts, unless they are 10 higher.
std::string rateName(uint32_t type) {
    // Index 0 is unused, as the codes start at 1. Codes 11 to 13 repeat the names of 1 to 3: 2 and
    // 12 both read "Defence", and updateBaseInfo adds the percent sign for 12.
    constexpr const char* kKeys[] = {nullptr,           "Attack",   "Defence", "HP",  "Speed",
                                     "Dodge",           "Critical", "Block",   "Hit", "SkillDefence",
                                     "CriticalDefence", "Attack",   "Defence", "HP"};
    return type >= 1 && type < std::size(kKeys) ? tr(kKeys[type]) : "";
}

std::string fateName(uint32_t type) {
    constexpr const char* kKeys[] = {nullptr, "MagicArrayFateDefence", "MagicArrayFateAttack",
                                     "MagicArrayFateHP", "MagicArrayFateAll"};
    return type >= 1 && type < std::size(kKeys) ? tr(kKeys[type]) : "";
}

}  // namespace

bool MatrixView::init() {
    if (!initWithLayout("SN_ui/ccb/sn_zhenfa/SN_zhenfa")) return false;
    // The buttons come in the order left, middle, right and get consecutive page numbers, which
    // btnCallBack casts back to MatrixPage, so the order of that enum has to match.
    for (int page = kMatrixPageEnhance; DButton * button : m_pageButtons)
        whenTapped(button, this, &MatrixView::btnCallBack, page++);
    whenTapped(m_pBtnSet, this, &MatrixView::setCallBack);
    whenTapped(m_pBtnSelect, this, &MatrixView::selectCallBack);
    whenTapped(m_pSkillBox->getTouchMenu(), this, &MatrixView::skillCallBack);
    m_fateHeads = addFateHeads(m_pFateContainer, m_fateWarriors);

    const Size view = m_pScrollView->getViewSize();
    m_pScrollView->setViewSize({view.width, view.height - heightShortfall()});
    // Read after the resize, since the smallest offset depends on the height of the view.
    m_pScrollView->setContentOffset(m_pScrollView->minContainerOffset());
    return true;
}

void MatrixView::onEnter() {
    ArrayPage::onEnter();
    battleArrays()->listenOnScene(this, &MatrixView::updateView, "matrix_get");
}

void MatrixView::onExit() {
    // The page is a child of this view, so if left open it would still be there on the next entry.
    if (m_skillPage) m_skillPage->removeFromParent();
    ArrayPage::onExit();
}

void MatrixView::setInfo(MatrixInfo* array) {
    // Otherwise updateView would go on showing the earlier kind in place of the array.
    m_kind = nullptr;
    m_matrix = array;
    updateView();
}

void MatrixView::setInfo(MatrixBaseInfo* kind) {
    if (!kind) return;
    // m_matrix keeps its value here, so code that acts on the array has to check m_kind too, as
    // setCallBack does.
    m_kind = kind;
    updateView();
}

// --- what is shown ---

void MatrixView::updateView() {
    if (m_kind) return showKindAlone();
    setMatrixNull(!m_matrix);
    if (m_matrix) {
        showArray(*m_matrix);
        showIf({m_pAttackLabel, m_pDefenceLabel, m_pHpLabel}, true);
        setLabel(m_pAttackLabel, m_matrix->getPropertyByType(equip::kEquipPropAttack));
        setLabel(m_pDefenceLabel, m_matrix->getPropertyByType(equip::kEquipPropDefence));
        setLabel(m_pHpLabel, m_matrix->getPropertyByType(equip::kEquipPropHp));
        showEither(m_pActive, m_pDeActive, battleArrays()->getCurrentMatrix() == m_matrix);
        // The last digit, counted from 1, picks the mark: 12 gives 2 and so index 1, the second
        // mark. The signed cast lets a digit of 0 become -1 instead of wrapping round.
        showOnly(m_pRestrains, int64_t(m_matrix->getMainType() % 10) - 1);
        showRate(m_pSpeedLabel, *m_matrix);

        const uint32_t upLevel = m_matrix->getUpLevel();
        showSkillSteps(upLevel);
        if (const MatrixBaseInfo* kind = m_matrix->getBaseInfo()) {
            // The second skill is chosen only when the level equals its configured step; at other
            // levels the first is shown, asleep until MAGICARRAY_SKILL1 is reached.
            const bool isSecond = upLevel == configUnsigned("MAGICARRAY_SKILL2");
            showSkill(isSecond ? kind->getSkill10() : kind->getSkill5(),
                      upLevel >= configUnsigned("MAGICARRAY_SKILL1"));
            updateBaseInfo(*kind);
        }
    }
    // Comes last, because setMatrixNull and showEither may have shown nodes that have to be hidden
    // for another player's array.
    if (isOthers()) setOtherMatrix();
}

void MatrixView::setMatrixNull(bool isNone) {
    hideAll({m_pUnknown});
    showIf({m_pMarkNull, m_pFateNull, m_pRestrainNull, m_pMatrixLess}, isNone);
    showIf({m_pActive, m_pMatrixContainer, m_pFateDesc, m_pActive5, m_pActive10, m_pSelectNode, m_pDeActive},
           !isNone);
    for (Node* mark : m_pMatrixTypeMarks) showIf(mark, !isNone);
    if (isNone) {
        hideAll(m_pTypes);
        hideAll(m_pRestrains);
        hideAll(m_pProgressBars);
    }
    for (DButton* button : m_pageButtons) enableIf(button, !isNone);
    // Has to follow the showIf above, which shows the select node for an array; pages not created
    // from the formation hide it again.
    if (m_delegate && m_delegate->getCreateType() != kMatrixFromFormation) showIf(m_pSelectNode, false);
}

void MatrixView::showKindAlone() {
    // Starts from the empty state, then brings back the parts that a kind can fill.
    setMatrixNull(true);
    updateBaseInfo(*m_kind);
    showIf({m_pMatrixContainer, m_pFateDesc, m_pUnknown}, true);
    hideAll({m_pMarkNull, m_pMatrixLess, m_pFateNull, m_pAttackLabel, m_pDefenceLabel, m_pHpLabel});
    // updateBaseInfo has just shown the bar of the kind's grade, so this cannot move above it.
    hideAll(m_pProgressBars);

    // A temporary array that is given nothing but the kind supplies the starting level, upgrade
    // level and speed.
    Ref<MatrixInfo> preview = MatrixInfo::create();
    preview->setBaseInfo(m_kind);
    setLabel(m_pLevel, preview->getLevel());
    setLabel(m_pUpLevel, "+%d", preview->getUpLevel());
    showRate(m_pSpeedLabel, *preview);
    showSkillSteps(preview->getUpLevel());
    showSkill(m_kind->getSkill5(), false);
}

void MatrixView::setOtherMatrix() {
    hideAll({m_pMenuBook, m_pSelectNode, m_pDeActive, m_pageButtons[1]->getParent()});
}

void MatrixView::showSkill(uint32_t skillId, bool isAwake) {
    m_pSkillBox->updateMatrixSkill(models()->getSkillModel()->getSkill(skillId), isAwake);
    if (auto item = m_pSkillBox->getTouchMenu()) item->setTag(int(skillId));
}

void MatrixView::updateBaseInfo(const MatrixBaseInfo& kind) {
    showKind(kind);
    showOnly(m_pProgressBars, kind.getGrade() - 1);
    // The 1 is added because these codes count from 1; speed is 4 in rateName.
    const bool isAmount = kind.getRateType() <= equip::kEquipPropSpeed + 1;
    setLabel(m_pFateDesc, tr("MagicArrayFate", fateName(kind.getFateType()), rateName(kind.getRateType()),
                             kind.getFateRate(), isAmount ? "" : "%"));
    m_fateWarriors.clear();
    for (Object* id : *kind.getFateArray())
        m_fateWarriors.push_back(uint32_t(static_cast<eng::Integer*>(id)->get()));
    showIf(m_pFateless, m_fateWarriors.empty());
    m_fateHeads->reloadData();
}

// --- buttons ---

void MatrixView::setCallBack() {
    if (m_matrix && !m_kind && !isOthers()) gameServer()->matrixSet(m_matrix->getId());
}

void MatrixView::skillCallBack(Object* sender) {
    const int skillId = tagOf(sender);
    eng::log("%d", skillId);
    skill::Skill* skill = models()->getSkillModel()->getSkill(uint32_t(skillId));
    if (!skill) return;
    auto page = eng::create<SkillInfo>();
    page->setMatrixSkillInfo(skill);
    page->setViewOnly(true);
    constexpr int kOverContent = 1;
    addChild(page, kOverContent);
    m_skillPage = page;
}

void MatrixView::ruleCallBack() {
    game()->openPopup(eng::create<MatrixRule>());
}
