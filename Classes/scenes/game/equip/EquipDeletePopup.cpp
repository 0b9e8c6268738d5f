/*
 * Lets the player tick grades in a list and hands the ticked ones to a delegate. The popup owns
 * the set of marks, while a row holds just a callback. A tap on a row runs toggle, which changes
 * the set and reloads the list, so the ticks are drawn from the set again.
 */
#include "scenes/game/equip/EquipDeletePopup.h"

using namespace equip;

namespace {

constexpr EquipGrade kGrades[] = {kEquipGradeGreen, kEquipGradeBlue, kEquipGradePurple, kEquipGradeRed};

class EquipGradeCell : public TableCell, public LayoutOwner {
public:
    bool init() override {
        if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_beibao/SN_pinzhi_btn")) return false;
        whenTapped(m_pCheckBox, this, &EquipGradeCell::onClickTest);
        return true;
    }
    void show(EquipGrade grade, bool isMarked, std::function<void()> toggle) {
        showOnly(m_buttons, int64_t(grade) - 1);
        showIf(m_pCheckBox, isMarked);
        m_toggle = std::move(toggle);
    }

private:
    void onClickTest(Object*) {
        // The row is shown anew meanwhile.
        const auto toggle = m_toggle;
        // Toggling reloads the list, and show may then assign m_toggle anew. Calling the member
        // itself could destroy the closure while it still runs.
        toggle();
    }

    std::function<void()> m_toggle;
    Members<Node, 5> m_buttons{
        this, {"m_pGreenButton", "m_pBlueButton", "m_pPurpleButton", "m_pOrangeButton", "m_pTotalButton"}};
    Member<MenuItem> m_pCheckBox{this, "m_pCheckBox"};
    Callbacks m_callbacks{this, {{"onClick", &EquipGradeCell::onClickTest}}};
};

}  // namespace

EquipDeletePopup* EquipDeletePopup::create(EquipDelegate* delegate, const std::set<EquipGrade>& grades) {
    auto popup = eng::create<EquipDeletePopup>(&EquipDeletePopup::initWithGrades, grades);
    popup->m_pEquipDelegate = delegate;
    return popup;
}

bool EquipDeletePopup::initWithGrades(const std::set<EquipGrade>& grades) {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_beibao/SN_beibao_tankuang")) return false;
    whenTapped(m_pCloseButton, this, &EquipDeletePopup::closeCallBack);
    whenTapped(m_pConfirmButton, this, &EquipDeletePopup::confirmCallBack);
    m_vecGrades.assign(grades.begin(), grades.end());
    // The set yields its grades in ascending order, and the row for any grade is put after them.
    m_vecGrades.push_back(kEquipGradeAny);
    m_list = addList<EquipGradeCell>(
        m_pContainer, {352, 76}, [this] { return m_vecGrades.size(); },
        [this](EquipGradeCell* row, unsigned i) {
            const EquipGrade grade = m_vecGrades[i];
            row->show(grade, m_marked.contains(grade), [this, grade] { toggle(grade); });
        });
    return true;
}

void EquipDeletePopup::toggle(EquipGrade grade) {
    // Read before the erase below, which would make every grade look unmarked.
    const bool isMarked = !m_marked.contains(grade);
    m_marked.erase(grade);
    if (grade == kEquipGradeAny) m_marked.clear();
    if (isMarked) m_marked.insert(grade);
    // With green ticked, a tap on the row for any grade clears green, then marks that row and the
    // four grades of kGrades. A second tap leaves the set empty.
    if (isMarked && grade == kEquipGradeAny) m_marked.insert(std::begin(kGrades), std::end(kGrades));
    m_list->reloadData();
}

void EquipDeletePopup::confirmCallBack() {
    // Leaving the parent may drop the last reference, yet the marks and the delegate are still
    // read afterwards.
    Ref<EquipDeletePopup> held(this);
    removeFromParent();
    // The mark for any grade belongs to the list alone; the delegate gets the single grades it
    // stands for.
    m_marked.erase(kEquipGradeAny);
    if (m_pEquipDelegate) m_pEquipDelegate->onGradeSelect({m_marked.begin(), m_marked.end()});
}
