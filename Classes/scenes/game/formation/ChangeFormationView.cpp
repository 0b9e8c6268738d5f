/*
 * Lets the player swap two places of the line-up by dragging, or tap a place to choose its
 * warrior. Each item stores an index and looks its position up in the model, so redrawing after a
 * change needs no other data. It handles its own touch and tells the board when a drag begins and
 * ends; the board masks the locked places, finds the one most covered and asks the server for the
 * swap. Nothing is swapped locally: the item returns home, and "update formation" redraws the
 * board.
 */
#include "scenes/game/formation/ChangeFormationView.h"

#include <algorithm>

#include "components/SNAdaptiveNode.h"
#include "core/Log.h"
#include "model/formation/FormationModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "utils/UIUtil.h"

using namespace eng;
using formation::PositionInfo;

namespace {

/// The locked positions in the order of the board, counted from 0.
const PositionInfo* lockedPosition(int index) {
    return lineUp()->getPositionsArray()->find<PositionInfo>(
        [&](const PositionInfo* position) { return !position->isOpened() && index-- == 0; });
}

/// 0 when they lie apart.
float sharedArea(const Rect& a, const Rect& b) {
    const float width = std::min(a.maxX(), b.maxX()) - std::max(a.minX(), b.minX());
    const float height = std::min(a.maxY(), b.maxY()) - std::max(a.minY(), b.minY());
    // Each side is cut off at 0 by itself. Two rectangles 10 apart both ways would otherwise give
    // -10 times -10, an area of 100.
    return std::max(width, 0.f) * std::max(height, 0.f);
}

}  // namespace

// --- a place ---

void ChangeFormationItem::setIndex(uint8_t index) {
    m_index = index;
    updateView();
}

PositionInfo* ChangeFormationItem::position() const {
    return lineUp()->getUnlockedPositionInfoByIndex(m_index);
}

Rect ChangeFormationItem::place() const {
    // In world coordinates, so that items under different parents can be compared.
    return nodeToWorldTransform().apply(Rect({}, getContentSize()));
}

void ChangeFormationItem::updateView() {
    hideMask();
    const PositionInfo* position = this->position();
    // A place is locked without a position, and empty without a warrior; a locked one therefore
    // counts as empty too.
    m_isLocked = !position;
    const auto* warrior = position ? warriors()->getWarriorCurInfoByWID(position->iWarriorId) : nullptr;
    m_isEmpty = !warrior;
    showIf({m_pGradeNode, m_pWarriorInfoNode}, warrior);
    showIf(m_pNoWarriorNode, !warrior);
    showIf(m_pChangeButtonNode, !m_isLocked);
    showEither(m_pTitleChange, m_pTitleUp, warrior);
    setLabel(m_pLockedLabel, "");
    if (m_isLocked) showLocked();
    if (warrior) showWarrior(warrior);
}

void ChangeFormationItem::showLocked() {
    // Locked places come after the open ones: with 5 open, item 7 shows the locked position of
    // index 2, the third.
    if (auto locked = lockedPosition(m_index - int(lineUp()->getUnlockedPositionsCount())))
        setLabel(m_pLockedLabel, "%d%s", lineUp()->getUnlockLevel(locked->iPosId), tr("FormationUnlock"));
}

void ChangeFormationItem::showWarrior(const warrior::WarriorCurInfo* warrior) {
    // The grounds go from the fourth grade down to the first; the fifth has its own over that of the fourth.
    const int grade = warrior->getColorGrade();
    // Grade 4 gives 0, grade 1 gives 3, and grade 5 is raised from -1 to 0. The fifth ground is
    // set afterwards, because it lies outside this choice of one.
    showOnly(m_pBgColors, std::clamp(4 - grade, 0, 3));
    showIf(m_pBgColors[4], grade == warrior::kWarGradeDeepRed);
    setLabel(m_pLevel, warrior->getWarriorLv());
    setLabel(m_pName, warrior->getBaseInfo()->getWarriorName());
    fill(m_pHeadContainer, resources()->getWarriorIconForChangeFormation(int(warrior->getAvatarId())));
    m_pWarriorTypeMark->setWarriorInfo(warrior->getBaseInfo());
}

void ChangeFormationItem::hideMask() {
    // A fade still running would go on changing the opacity after the reset.
    m_pMask->stopAllActions();
    m_pMask->setOpacity(0);
    showIf(m_pMask, false);
}

void ChangeFormationItem::setMaskVisible(bool visible) {
    constexpr float kSeconds = 0.1f;
    if (!m_isLocked) return;
    eng::log("setMaskVisible: %d", visible);
    hideMask();
    if (!visible) return;
    showIf(m_pMask, true);
    m_pMask->runAction(FadeTo::create(kSeconds, 255));
}

// --- tapping and dragging it ---

void ChangeFormationItem::onEnter() {
    Layer::onEnter();
    // Every drag starts from this position and putBack returns to it.
    m_home = getPosition();
}

void ChangeFormationItem::onExit() {
    // The touch ends elsewhere.
    if (m_isHeld) onTouchCancelled(nullptr, nullptr);
    Layer::onExit();
}

bool ChangeFormationItem::onTouchBegan(Touch* touch, Event*) {
    // The strip at its lower edge belongs to the button.
    const Size size = getContentSize();
    const float strip = m_pChangeButton->getContentSize().height;
    const Rect picture(0, strip, size.width, size.height - strip);
    // m_isHeld also turns away a second finger while the first holds the item.
    if (!m_board || m_isLocked || m_isHeld) return false;
    if (!picture.contains(convertToNodeSpace(touch->getLocation()))) return false;
    m_isHeld = true;
    m_isMoved = false;
    m_threshold.start(touch->getLocation());
    showIf(m_pChangeButtonNode, false);
    UIUtil::setOpacityRecursive(this, 150);
    changeZOrder(kHeld);
    return true;
}

void ChangeFormationItem::onTouchMoved(Touch* touch, Event*) {
    if (!m_isHeld || !m_threshold.passes(touch->getLocation())) return;
    // The old value tells the first move from later ones, so the board hears of a drag once. An
    // empty place stays put but is still marked as moved, so letting go isn't taken for a tap.
    const bool isFirstMove = !std::exchange(m_isMoved, true);
    if (m_isEmpty) return;
    setPosition(m_home + touch->getLocation() - touch->getStartLocation());
    if (isFirstMove) m_board->touchMoveBeganFormationItem(this);
}

void ChangeFormationItem::onTouchEnded(Touch*, Event*) {
    if (!m_isHeld) return;
    // Has to precede putBack: the board measures the overlap where the item lies now, and at home
    // it would find the wrong place.
    if (m_isMoved && !m_isEmpty) m_board->touchMoveEndFormationItem(this);
    putBack(kDropped);
    // A touch that stayed within the threshold acts like the button.
    if (!m_isMoved) changeButtonCallBack();
}

void ChangeFormationItem::onTouchCancelled(Touch*, Event*) {
    if (!m_isHeld) return;
    if (m_board) m_board->hideMasks();
    putBack(kAtHome);
}

void ChangeFormationItem::putBack(ZOrder zOrder) {
    m_isHeld = false;
    setPosition(m_home);
    changeZOrder(zOrder);
    showIf(m_pChangeButtonNode, !m_isLocked);
    UIUtil::setOpacityRecursive(this, 255);
}

void ChangeFormationItem::changeZOrder(ZOrder zOrder) {
    // Z-order counts among siblings, so an item wrapped in an adaptive node is raised through that
    // wrapper.
    auto adaptive = as<SNAdaptiveNode>(getParent());
    (adaptive ? adaptive : static_cast<Node*>(this))->setZOrder(zOrder);
}

void ChangeFormationItem::changeButtonCallBack() {
    if (PositionInfo* chosen = position(); chosen && m_board) m_board->showFormationSelectView(chosen);
}

// --- the board ---

bool ChangeFormationView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_zhenrong/SN_zhenrong_bz",
                                      {{"ChangeFormationItem", eng::make<ChangeFormationItemLoader>()}}))
        return false;
    for (uint8_t i = 0; auto& item : m_pWarriors) {
        item->setIndex(i++);
        item->setDelegate(this);
    }
    whenTapped(m_pBackButton, this, &ChangeFormationView::navToFormation);
    return true;
}

void ChangeFormationView::onEnter() {
    DLayer::onEnter();
    lineUp()->observeOnScene(this, &ChangeFormationView::updateView, "update formation");
}

void ChangeFormationView::updateView() {
    for (auto& item : m_pWarriors) item->updateView();
    setLabel(m_pFight, lineUp()->getFormationTotalForce());
}

void ChangeFormationView::join(uint32_t warriorId, uint32_t positionId) {
    gameServer()->joinFormation(warriorId, positionId);
}

void ChangeFormationView::showFormationSelectView(PositionInfo* position) {
    if (m_delegate) m_delegate->showInfoView(kFormationSelectView, nullptr, position);
}

void ChangeFormationView::navToFormation() {
    game()->NavigateTo(navigation::kNavFormation, true);
}

// --- two change places ---

void ChangeFormationView::hideMasks() {
    for (auto& item : m_pWarriors) item->setMaskVisible(false);
}

void ChangeFormationView::touchMoveBeganFormationItem(const ChangeFormationItem* dragged) {
    for (auto& item : m_pWarriors)
        if (item != dragged) item->setMaskVisible(true);
}

const ChangeFormationItem* ChangeFormationView::placeBeneath(const ChangeFormationItem* dragged) const {
    const ChangeFormationItem* covered = nullptr;
    float most = 0;
    for (const ChangeFormationItem* item : m_pWarriors) {
        const float area = item && item != dragged ? sharedArea(item->place(), dragged->place()) : 0;
        // The greater area wins and a tie keeps the earlier item. Mere contact has no area, so
        // null is returned if nothing is covered.
        if (area <= most) continue;
        most = area;
        covered = item;
    }
    return covered;
}

void ChangeFormationView::touchMoveEndFormationItem(const ChangeFormationItem* dragged) {
    hideMasks();
    const ChangeFormationItem* target = placeBeneath(dragged);
    const PositionInfo* from = dragged->position();
    const PositionInfo* to = target ? target->position() : nullptr;
    // A locked place has no position, so dropping a warrior there does nothing.
    if (!from || !to) return;
    // If either place is the leader's, both must hold a warrior. Dragging the leader to an empty
    // place is refused, while an ordinary warrior may go to an empty ordinary one.
    const bool losesLeader = (from->isLeader() || to->isLeader()) && !(from->iWarriorId && to->iWarriorId);
    if (losesLeader) return tip("swapLeaderWithNoWarrior");
    gameServer()->changeFormation(from->iId, to->iId);
}
