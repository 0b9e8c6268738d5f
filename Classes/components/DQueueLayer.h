#pragma once

#include <vector>

#include "components/DLayer.h"

/// Shows one node at a time while others wait for their turn. Nodes that tell it when they leave make room
/// for the next one in the same frame.
class DQueueLayer : public DLayer {
public:
    /// Shows the next node when there is room.
    void update(float seconds) override;
    bool hasWaiting() const { return !m_waiting.empty(); }
    /// A node that waits will not be shown.
    void withdraw(eng::Node* node);
    void withdrawAll();

protected:
    void show(eng::Node* node) { DLayer::addChild(node, 0, kNoTag); }
    /// At the end unless a place is given.
    void wait(eng::Node* node, size_t place = SIZE_MAX);

    std::vector<eng::Ref<eng::Node>> m_waiting;
};

/// Takes a node out of its parent by `remove` and lets a queue that it was shown in go on.
template <class Remove>
void leaveQueue(eng::Node* node, Remove remove) {
    eng::Ref<eng::Node> hold(node);
    eng::Ref<DQueueLayer> queue = node->getParent<DQueueLayer>();
    remove();
    if (queue) queue->update(0);
}
