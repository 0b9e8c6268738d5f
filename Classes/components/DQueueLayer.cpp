/*
 * Lets waiting nodes in one by one: update shows the front node once the layer has no children,
 * and stops its own schedule when none are left waiting.
 */
#include "components/DQueueLayer.h"

#include <algorithm>

using namespace eng;

void DQueueLayer::update(float) {
    if (getChildrenCount() > 0) return;
    Ref<Node> next;
    if (!m_waiting.empty()) {
        next = m_waiting.front();
        m_waiting.erase(m_waiting.begin());
    }
    // Comes before show: if entering the scene makes the node queue another, the schedule that
    // wait starts is not undone here.
    if (m_waiting.empty()) unscheduleUpdate();
    if (next) show(next);
}

void DQueueLayer::wait(Node* node, size_t place) {
    if (m_waiting.empty() && isVisible()) scheduleUpdate();
    m_waiting.insert(m_waiting.begin() + ptrdiff_t(std::min(place, m_waiting.size())), node);
}

void DQueueLayer::withdraw(Node* node) {
    auto found = std::find(m_waiting.begin(), m_waiting.end(), node);
    if (found == m_waiting.end()) return;
    letGo(*found);
    m_waiting.erase(found);
    if (m_waiting.empty()) unscheduleUpdate();
}

void DQueueLayer::withdrawAll() {
    while (hasWaiting()) withdraw(m_waiting.back());
}
