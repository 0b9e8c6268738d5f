/*
 * Shows one of four prepared paths, chosen by its number of steps; until setTotalStep() has chosen
 * one, moveToNthStep() does nothing.
 */
#include "scenes/game/pve/MapProgress.h"

Node* MapProgress::stepAt(int step) const {
    if (step < 0 || step >= m_steps) return nullptr;
    // Four steps use row 4 - 2 = 2.
    return m_pSteps[m_steps - kFewestSteps][size_t(step)];
}

void MapProgress::setTotalStep(int steps) {
    if (steps < kFewestSteps || steps > kMostSteps) return;
    m_steps = steps;
    showOnly(m_pPaths, steps - kFewestSteps);
    const Node* last = stepAt(steps - 1);
    if (!last) return;
    m_pBoss->setPosition(last->getPosition() + Point{0, 30});
    m_pFight->setPosition(m_pBoss->getPosition());
}

void MapProgress::moveToNthStep(int step, bool animated) {
    const Node* to = stepAt(step);
    if (!to) return;
    // Step 0 has none before it, so the marker is placed there at once even when animated.
    const Node* from = animated ? stepAt(step - 1) : nullptr;
    m_pPoint->stopAllActions();
    m_pPoint->setPosition((from ? from : to)->getPosition());
    if (from) m_pPoint->runAction(eng::MoveTo::create(0.2f, to->getPosition()));
}
