/*
 * Fills a node from its table row, links it below a parent without forming a circle, and checks
 * its level against the player's.
 */
#include "model/navigation/NavigationNode.h"

#include "model/user/UserModel.h"

namespace navigation {

void NavigationNode::load(const TableRow& row) {
    m_unlocked = row[2].value<int>() > 0;
    m_feature = NavigationType(row[3].value<int>());
    m_unlockLevel = row[4];
}

void NavigationNode::addChild(NavigationNode* child) {
    // Nothing may stand below itself.
    for (auto* above = this; above; above = above->getParent())
        if (above == child) return;
    if (!child) return;
    child->m_parent = this;
    // Adding a child again sets its parent but doesn't list it twice.
    if (!m_children->contains(child)) m_children->add(child);
}

bool NavigationNode::isLevelReached() const {
    return player()->getUserLv() >= m_unlockLevel;
}

}  // namespace navigation
