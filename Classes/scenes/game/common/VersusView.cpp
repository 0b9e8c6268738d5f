/*
 * Fills either side of a contest view with a name, a level and a head for each position, and
 * clears whatever has no player or warrior behind it.
 */
#include "scenes/game/common/VersusView.h"

#include "model/warrior/WarriorModel.h"

bool VersusView::initWithLayout(const char* layout) {
    if (!DLayer::init() || !addLayout(this, layout)) return false;
    whenTapped(m_pCloseButton, this, &VersusView::closeCallBack);
    return true;
}

void VersusSides::showPlayer(Place place, const std::string& name, uint32_t level) const {
    setLabel(m_pTfNames[place], name);
    setLabel(m_pTfLevels[place], level);
}

void VersusSides::showNobody(Place place) const {
    setLabel(m_pTfNames[place], "");
    setLabel(m_pTfLevels[place], "");
    // The heads must be emptied too, or a former player's line-up would stay under the blank name.
    for (size_t i = 0; i < kHeads; ++i) showNobody(place, i);
}

void VersusSides::showWarrior(Place place, size_t index, uint32_t warriorId, uint32_t level) const {
    // Only the base data is looked up by number; the level is the record's own.
    m_pWarriors[place][index]->setWarriorInfo(warriors()->getWarriorBaseByWID(warriorId));
    setLabel(m_pWarriorLevels[place][index], level);
}

void VersusSides::showNobody(Place place, size_t index) const {
    m_pWarriors[place][index]->resetWarriorInfo();
    showIf(m_pWarriors[place][index]->getTouchToChange(), false);
}
