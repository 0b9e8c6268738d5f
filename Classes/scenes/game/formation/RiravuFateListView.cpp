/*
 * Lists the fates and the joint skill of each warrior in a line-up, the player's own or another's.
 * Both lists fill the same FateCell, which does not know whose warrior it shows: they hand it two
 * questions, whether a fate is active and whether a partner is placed. The game's models answer
 * them for the player, the given formation for the other.
 */
#include "scenes/game/formation/RiravuFateListView.h"

#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "model/equip/EquipModel.h"
#include "model/formation/FormationModel.h"
#include "model/otherformation/FormationInfo.h"
#include "model/riravu/RiravuEngineerFModel.h"
#include "model/warrior/WarriorModel.h"

using namespace warrior;

// --- a row ---

namespace {

/// By colour grade, from 1. Others keep the layout's.
constexpr eng::Color3 kNameColors[] = {{175, 255, 1}, {1, 183, 255}, {255, 1, 211}, {255, 180, 1}};

}  // namespace

bool FateCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_zhenrong/SN_yuanfen_info")) return false;
    // Read before any row tints the label, so that a reused cell can return to the layout's
    // colour.
    m_nameColor = m_pWarrirorName->getColor();
    return true;
}

void FateCell::show(const WarriorBaseInfo* warrior, const std::function<bool(FateInfo*)>& isActive,
                    const std::function<bool(uint32_t)>& isPlaced) {
    setLabel(m_pWarrirorName, warrior ? warrior->getWarriorName() : "");
    setLabel(m_pFateInfo,
             warrior ? FateText(warrior, isActive).text + jointSkillText(warrior, isPlaced) : "");
    const int grade = warrior ? warrior->getColorGrade() : 0;
    const bool hasColor = grade >= 1 && grade <= int(std::size(kNameColors));
    // Grades start from 1 and the table from 0, so grade 2 takes kNameColors[1]. Grade 0, which an
    // empty row gets too, and grades from 5 up take the kept colour.
    tint(m_pWarrirorName, hasColor ? kNameColors[grade - 1] : m_nameColor);
}

// --- the player's own ---

bool RiravuFateListView::initWithSize(Size size) {
    if (!DLayer::init()) return false;
    ListHost place(this);
    place.size = size;
    m_list = addList<FateCell>(
        place, {370, 460}, [this] { return m_warriorIds->count(); },
        [this](FateCell* cell, unsigned index) { showRow(cell, index); });
    return true;
}

void RiravuFateListView::onEnter() {
    DLayer::onEnter();
    equips()->observeOnScene(this, &RiravuFateListView::updateView, "update equipedList");
}

void RiravuFateListView::updateView() {
    // Fills the array that both list callbacks read, so it has to come before the reload.
    lineUp()->getBattleWarriors(m_warriorIds);
    m_list->reloadData();
}

void RiravuFateListView::showRow(FateCell* cell, unsigned index) {
    cell->show(
        warriors()->getWarriorBaseByWID(uint32_t(m_warriorIds->at<eng::Integer>(index)->get())),
        [](FateInfo* fate) { return warriors()->checkFateActivated(fate); },
        [](uint32_t id) {
            // One yes is enough: a partner counts whether the line-up or the engineer model has
            // him in battle.
            return lineUp()->isWarriorBattle(id) || models()->getRiravuEFModel()->isEgineerBattle(id);
        });
}

// --- another player's ---

bool FriendRiravuFateListView::initWithSize(Size size) {
    if (!DLayer::init()) return false;
    ListHost place(this);
    place.size = size;
    // Without a formation the count is 0, so showRow() is not asked for a row and can use
    // m_formation unchecked.
    m_list = addList<FateCell>(
        place, {370, 430}, [this] { return m_formation ? m_formation->getPositions().count() : 0; },
        [this](FateCell* cell, unsigned index) { showRow(cell, index); });
    return true;
}

void FriendRiravuFateListView::showRow(FateCell* cell, unsigned index) {
    const uint32_t id = m_formation->getPositionInfoByIndex(uint8_t(index))->iWarriorId;
    const WarriorBaseInfo* warrior = warriors()->getWarriorBaseByWID(id);
    // An id without a base record is reported as an error in the server's data, and its row still
    // appears, but blank, since show() accepts null.
    if (!warrior)
        analytics()->logErrorWithMsg(
            eng::format("Error warrior base info in FriendRiravuFateListViewCell. id: %d", id),
            KErrorServerData);
    cell->show(
        warrior, [this](FateInfo* fate) { return m_formation->checkFateActivated(fate); },
        [this](uint32_t partner) { return m_formation->isWarriorInFormation(partner); });
}
