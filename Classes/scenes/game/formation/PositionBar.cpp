/*
 * Runs a strip of cells over a line-up and lights the one of the delegate's current page. The
 * derived class tells how many cells there are and of which kind, and supplies them; the bar then
 * sets the light and the marks, and turns a tap into a call to the delegate or to a virtual
 * method. Without a delegate taps and updateView() do nothing.
 */
#include "scenes/game/formation/PositionBar.h"

#include "core/Log.h"
#include "scenes/game/common/gui/GradeFrames.h"

// --- a cell ---

bool PositionCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_zhenrong/SN_zhenrong_xx_yx_icon")) return false;
    setHighlight(false);
    showIf(m_pWarrior, true);
    hideAll({m_pParterIcon, m_pMatrixIcon, m_pSwordIcon});
    return true;
}

void PositionCell::setWarriorBoxState(WarriorBoxState state) {
    if (state > kWarriorBoxReadOnly) return;
    setLock(state == kWarriorBoxLocked);
    if (state == kWarriorBoxEmpty) m_pWarrior->resetWarriorInfo();
    // Only an empty place invites a warrior; locked and read-only ones hide the invitation, and an
    // occupied one keeps it as it is.
    if (state != kWarriorBoxOccupied) showIf(m_pWarrior->getTouchToChange(), state == kWarriorBoxEmpty);
}

void PositionCell::setLock(bool isLocked) {
    showIf(m_pUnlock, isLocked);
    updateTapItem();
}

void PositionCell::setHighlight(bool isHighlighted) {
    showIf(m_pHighLight, isHighlighted);
    updateTapItem();
}

/// It only sounds: there is nothing to hear from a cell that is shown already, or locked.
void PositionCell::updateTapItem() {
    showIf(m_pSoundItem, !m_pUnlock->isVisible() && !m_pHighLight->isVisible());
}

void PositionCell::showMark(Node* mark, bool shown) {
    // A mark that is shown takes away lock and invitation, but one that is hidden leaves both
    // alone. So showCell() can set all three marks on a reused cell without undoing the lock of an
    // ordinary position.
    if (shown) {
        setLock(false);
        showIf(m_pWarrior->getTouchToChange(), false);
    }
    showIf(mark, shown);
}

void PositionCell::showFrame(int grade, bool isReborn) {
    showGrade(m_pWarriorHeadGradeBg, grade);
    showIf(m_pRebornMark, isReborn);
}

// --- the bar ---

bool PositionBar::initWithWidth(float width) {
    constexpr float kHeight = 150;
    if (!DLayer::init()) return false;
    m_strip = addMixedList(
        this, kCellSize, [this] { return count(); },
        [this](TableView* table, unsigned index) { return showCell(table, index); });
    m_strip->setDirection(eng::ScrollDirection::Horizontal);
    m_strip->setViewSize({width, kHeight});
    m_strip->whenRowTapped([this](unsigned index) { open(index); });
    return true;
}

TableCell* PositionBar::showCell(TableView* table, unsigned index) {
    const Kind kind = kindAt(index);
    PositionCell* cell = cellFor(table, kind, index);
    if (!cell) return nullptr;
    cell->setHighlight(m_delegate && index == m_delegate->getCurrentPage());
    cell->showPartner(kind == Kind::Partner);
    cell->showMatrix(kind == Kind::Matrix);
    cell->showSword(kind == Kind::Sword);
    return cell;
}

void PositionBar::open(unsigned index) {
    eng::log("cell touched at index: %i", index);
    if (!m_delegate) return;
    switch (kindAt(index)) {
        case Kind::Position:
            return openPosition(index);
        case Kind::Partner:
            return m_delegate->showPartnerView(true);
        case Kind::Sword:
            return m_delegate->showSwordView(true);
        case Kind::Matrix:
            return openMatrix();
        case Kind::Locked:
            return;
    }
}

void PositionBar::updateView() {
    if (!m_delegate) return;
    // The cells are reloaded first, as scrollTo() reads the limits of the strip.
    m_strip->reloadData();
    scrollTo(m_delegate->getCurrentPage());
}

/// The lit cell stands second from the left where the ends allow it.
void PositionBar::scrollTo(unsigned page) {
    constexpr float kIndent = 2;
    // std::clamp needs a lower bound that is not above the upper one, so the least offset is
    // capped by the most.
    const float most = m_strip->maxContainerOffset().x,
                least = std::min(m_strip->minContainerOffset().x, most);
    // Page 3 asks for (1 - 3) * 95 = -190: cells 0 and 1 lie beyond the left edge, 2 stands first
    // and 3 second.
    const float x = page == 0 ? kIndent : std::clamp((1 - float(page)) * kCellSize.width, least, most);
    // Page 0 jumps to its goal here, which leaves the animated call no way to go. Other pages keep
    // their x and slide from it.
    m_strip->setContentOffset({page == 0 ? kIndent : m_strip->getContentOffset().x, 0});
    m_strip->setContentOffset({x, 0}, true);
}
