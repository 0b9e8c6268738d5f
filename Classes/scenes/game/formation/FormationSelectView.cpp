/*
 * Lists the warriors or pets that can fill a place, each with his fight and the difference he
 * would make there. The list hands every row the position and the delegate and then the unit; the
 * row compares the unit with the present holder and sends the choice to the delegate. The two
 * templates hold what warriors and pets have in common, and the small classes supply the lookup,
 * picture, join and details. One array per list is refilled in place, and the table reads it
 * whenever it reloads.
 */
#include "scenes/game/formation/FormationSelectView.h"

#include "model/formation/FormationModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"

using formation::PositionInfo;
using warrior::PetCurInfo, warrior::WarriorCurInfo;

namespace {

constexpr Size kRowSize{614, 132};

}  // namespace

// --- a candidate ---

template <class Unit>
bool CandidateRow<Unit>::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_zhenrong/SN_zhenrong_xy_cell")) return false;
    whenTapped(m_pJoinButton, this, &CandidateRow::joinButtonCallback);
    return true;
}

/// Shown anew each time, since the place may be another one.
template <class Unit>
void CandidateRow<Unit>::setWarrior(Unit* unit) {
    // Drawn again even for the same unit, because setPosInfo alone changes nothing on the screen.
    if (m_warrior == unit) return updateCellView();
    showRecord(m_warrior, unit, this, &CandidateRow::updateCellView, "update warriorInfo");
}

template <class Unit>
void CandidateRow<Unit>::updateCellView() {
    if (!m_warrior || !m_warrior->getBaseInfo()) return;
    setLabel(m_pName, m_warrior->getBaseInfo()->getWarriorName());
    setLabel(m_pLevel, m_warrior->getWarriorLv());
    // Grades count from 1 and the nodes from 0: grade 3 shows m_grades[2], "gradePurple".
    showOnly(m_grades, m_warrior->getColorGrade() - 1);
    showPicture();
    updateFight();
}

template <class Unit>
void CandidateRow<Unit>::updateFight() {
    // Equipment and pills belong to the positions of the line-up; partners and supporters get none.
    const LastPage page = m_delegate ? m_delegate->getLastPage() : kLastPageFormation;
    // Without a delegate the page counts as the formation, so the position's equipment is
    // included.
    const bool isInLineUp = page == kLastPageChangeFormation || page == kLastPageFormation;
    const uint32_t fight = m_warrior->computeWarriorForce(isInLineUp ? m_position.get() : nullptr);
    // Null for an empty place; the candidate's whole fight is then the gain.
    const Unit* present = m_position ? holder(*m_position) : nullptr;
    // The subtraction is unsigned and may wrap; the cast restores the sign. A fight of 900 against
    // 1000 gives 4294967196, which becomes -100.
    const auto gain = int32_t(fight - (present ? present->computeWarriorForce() : 0));
    setLabel(m_pCurrentFight, fight);
    setLabel(m_pAddFight, gain);
    setLabel(m_pSubFight, gain);
    // Both labels got the same signed number and only one is seen. A gain of 0 goes with the
    // upward arrow.
    showEither({m_pUpArrow, m_pAddFight}, {m_pDownArrow, m_pSubFight}, gain >= 0);
}

template <class Unit>
void CandidateRow<Unit>::joinButtonCallback() {
    // The join overrides use the delegate and the unit unchecked and rely on this test.
    if (m_delegate && m_position && m_warrior) join(m_position->iId);
}

template <class Unit>
void CandidateRow<Unit>::viewCallBack() {
    // Details need no position, so it is not asked for.
    if (m_delegate && m_warrior) showDetails();
}

void FormationSelectCell::showPicture() {
    fill(m_pAvatorContainer, resources()->getWarriorIcon50PForList(int(m_warrior->getAvatarId())));
    m_pWarriorTypeMark->setWarriorInfo(m_warrior->getBaseInfo());
}

const WarriorCurInfo* FormationSelectCell::holder(const PositionInfo& position) const {
    return warriors()->getWarriorCurInfoByWID(position.iWarriorId);
}

void FormationSelectCell::join(uint32_t positionId) {
    m_delegate->joinFormation(m_warrior->getWid(), positionId);
}

void FormationSelectCell::showDetails() {
    m_delegate->showInfoView(kWarriorInfo, m_warrior, nullptr);
}

bool PetSelectCell::init() {
    if (!CandidateRow::init()) return false;
    // Pets share the layout of the warriors, whose type mark has no use for them.
    showIf(m_pWarriorTypeMark, false);
    return true;
}

void PetSelectCell::showPicture() {
    // The container for pets is optional in the layout; without it the picture goes where a
    // warrior's would. The picture is found by getWid, whereas joining uses getNid, so the two
    // must not be swapped.
    fill(m_pPetContainer ? m_pPetContainer : m_pAvatorContainer,
         resources()->getPetIcon50PForList(int(m_warrior->getWid())));
}

const PetCurInfo* PetSelectCell::holder(const PositionInfo& position) const {
    return warriors()->getPetCurInfoByNID(position.iPetId);
}

void PetSelectCell::join(uint32_t positionId) {
    m_delegate->joinPetFormation(m_warrior->getNid(), positionId);
}

void PetSelectCell::showDetails() {
    m_delegate->showPetInfoView(kPetUpgradeView, m_warrior, nullptr);
}

// --- the list ---

template <class Row>
bool CandidateList<Row>::initWithTitle(int title) {
    constexpr float kMargin = 12;
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_zhenrong/SN_zhenrong_lb")) return false;
    // The title is an index into this list: 0 for warriors, 1 for pets.
    showOnly({m_pChangeHeroLabel, m_pPetSelectTitle, m_pChangeEquipLabel}, title);
    // Stays hidden until an update finds no warrior to offer.
    hideAll({m_pZhaomuBox});
    // The list is as high as the distance between the two nodes, so moving either in the layout
    // resizes it.
    m_pPageContainerEnd->setContentSize(
        {kDesignSize.width, m_pPageContainer->getPositionY() - m_pPageContainerEnd->getPositionY()});
    // The functions read the members when a row is filled, so the position and delegate may be set
    // after init.
    m_list = addList<Row>(
        m_pPageContainerEnd, kRowSize, [this] { return m_warriors->count(); },
        [this](Row* row, unsigned i) {
            // Position and delegate come before the unit, since setWarrior draws at once and
            // computes the fight from both.
            row->setPosInfo(m_position);
            row->setDelegate(m_delegate);
            row->setWarrior(m_warriors->at<typename Row::Record>(i));
        },
        eng::FlyInStyle::OnEnter);
    m_list->setPositionX(kMargin);
    return true;
}

template <class Row>
void CandidateList<Row>::onEnter() {
    DLayer::onEnter();
    lineUp()->observeOnScene(this, &CandidateList::updateWarriorList, "update formation");
}

template <class Row>
void CandidateList<Row>::setPosInfo(PositionInfo* position) {
    // The same position keeps the list and its scroll place; changes in the line-up arrive through
    // updateWarriorList.
    if (m_position == position) return;
    m_position = position;
    // The array must be refilled before the reload, which takes both the count and the rows from
    // it.
    refill(m_warriors);
    m_list->reloadFromStart();
}

template <class Row>
void CandidateList<Row>::updateWarriorList() {
    refill(m_warriors);
    m_list->reloadData();
}

template <class Row>
void CandidateList<Row>::callbackReturn() {
    if (!m_delegate) return;
    // Back to the page that asked for the choice; any page other than changing the formation leads
    // to the line-up.
    m_delegate->getLastPage() == kLastPageChangeFormation ? m_delegate->showChangeFormationView()
                                                          : m_delegate->showFormationView();
}

bool FormationSelectView::init() {
    // Loads the layout, so the button can be wired only after it.
    if (!initWithTitle(0)) return false;
    whenTapped(m_pZhaomuBtn, this, &FormationSelectView::openMallLottery);
    return true;
}

void FormationSelectView::refill(eng::Array* others) {
    warriors()->getWarriorsUnBattle(others);
}

void FormationSelectView::updateWarriorList() {
    // The base refills the array first; the test for an empty list below depends on that.
    CandidateList::updateWarriorList();
    showIf(m_pZhaomuBox, m_warriors->empty());
}

void FormationSelectView::openMallLottery() {
    game()->NavigateTo(navigation::kNavMallLottery, false, nullptr, true);
}

bool FormationPetSelectView::init() {
    return initWithTitle(1);
}

void FormationPetSelectView::refill(eng::Array* pets) {
    warriors()->getPetUnBattle(pets);
}

// The template's bodies are in this file, so other files link against these two instances. Another
// kind of row needs a line of its own here.
template class CandidateList<FormationSelectCell>;
template class CandidateList<PetSelectCell>;
