/*
 * Draws a horizontal strip of heads for another player's line-up and passes on the index of a
 * tapped one. The list pulls its count and its heads from m_formation and m_chosen, so both must
 * be set before it reloads.
 */
#include "scenes/game/formation/OtherFormationListView.h"

#include <algorithm>

#include "core/Log.h"

namespace {
constexpr Size kStripSize{640, 170}, kHeadSize{110, 150};
}

// --- a head ---

bool OtherFormationListViewCell::init() {
    if (!TableCell::init() || !addLayout(this, "ui/ccb/formation/warriorHeadSmallView")) return false;
    showOnly({m_pWarrior, m_pUnlock}, 0);
    return true;
}

void OtherFormationListViewCell::setWarriorInfo(otherFormation::WarriorPropInfo* warrior) {
    if (warrior)
        m_pWarrior->setWarriorInfo(warrior->getBaseInfo(), warrior->getAvatarId());
    else
        m_pWarrior->resetWarriorInfo();
}

// --- the strip ---

OtherFormationListView* OtherFormationListView::create(std::function<void(unsigned)> onTap) {
    return eng::create<OtherFormationListView>(&OtherFormationListView::initWithHandler, std::move(onTap));
}

bool OtherFormationListView::initWithHandler(std::function<void(unsigned)> onTap) {
    if (!DLayer::init()) return false;
    // Without a line-up the count is 0, so showHead is not asked for a head and can use
    // m_formation untested.
    m_strip = addList<OtherFormationListViewCell>(
        this, kHeadSize, [this] { return m_formation ? m_formation->getPositions().count() : 0; },
        [this](OtherFormationListViewCell* cell, unsigned index) { showHead(cell, index); });
    m_strip->setDirection(eng::ScrollDirection::Horizontal);
    m_strip->setViewSize(kStripSize);
    m_strip->whenRowTapped([onTap = std::move(onTap)](unsigned index) {
        eng::log("cell touched at index: %i", index);
        onTap(index);
    });
    return true;
}

void OtherFormationListView::showHead(OtherFormationListViewCell* cell, unsigned index) {
    cell->setHighlight(index == m_chosen);
    cell->setWarriorInfo(m_formation->getWarriorAtIndex(index));
}

void OtherFormationListView::updateView(otherFormation::FormationInfo* formation, unsigned chosen) {
    m_formation = formation;
    m_chosen = chosen;
    m_strip->reloadData();
    // With few heads the smallest offset may lie above 0; the limit keeps the lower bound of the
    // clamp from passing the upper one.
    const float farthest = std::min(m_strip->minContainerOffset().x, 0.f);
    m_strip->setContentOffset({m_strip->getContentOffset().x, 0});
    // Head 3 gives (1 - 3) * 110 = -220, which brings its left edge from 330 to 110, the second
    // place. Head 0 gives 110 and is held at 0.
    m_strip->setContentOffset({std::clamp((1 - float(chosen)) * kHeadSize.width, farthest, 0.f), 0}, true);
}

void OtherFormationListView::reset() {
    // Cleared before the reload, so that the strip comes back empty.
    m_formation = nullptr;
    m_strip->reloadFromStart();
}
