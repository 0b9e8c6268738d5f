/*
 * Builds the tree of features from a table and keeps each node's lock flag. Nodes are found by id
 * in one dictionary, and the links between them are made while the rows are read. Changes of the
 * flag go through setUnlockStatus, which tells the listeners.
 */
#include "model/navigation/NavigationModel.h"

namespace {

constexpr const char* kLockUpdate = "nva lock update";

}  // namespace

bool NavigationModel::init() {
    findOrAddNode(navigation::KNavCatRoot);
    // A parent may stand in the table after its children.
    for (auto& row : CSVDecoder::create("data/navigation/navigation")->getData()) {
        // A parent met before its own row is created with just its id; load fills in the rest when
        // that row comes.
        Node* node = findOrAddNode(row[0]);
        findOrAddNode(row[1])->addChild(node);
        node->load(row);
    }
    return Model::init();
}

NavigationModel::Node* NavigationModel::findOrAddNode(uint8_t id) {
    if (Node* known = getNavigationNodeById(id)) return known;
    Node* node = Node::create();
    node->setId(id);
    m_nodes.set(id, node);
    return node;
}

NavigationModel::Node* NavigationModel::getNavigationNodeByNavType(navigation::NavigationType feature) const {
    for (Node* node : m_nodes.each<Node>())
        if (node->getNavType() == feature) return node;
    return nullptr;
}

void NavigationModel::setUnlockStatus(uint8_t id, bool unlocked, bool post) {
    Node* node = getNavigationNodeById(id);
    if (!node) return;
    node->setUnlocked(unlocked);
    if (post) postNotification(kLockUpdate);
}

void NavigationModel::setUnlockStatus(const std::vector<uint8_t>& ids, bool unlocked) {
    for (uint8_t id : ids) setUnlockStatus(id, unlocked, false);
    // Posted even if the list is empty or no id in it is known.
    postNotification(kLockUpdate);
}

void NavigationModel::updateNavigationUnlockStatus() {
    // With the level reached, a node can only count as locked because its flag is off. Every node
    // unlocked here posts its own notification.
    for (Node* node : m_nodes.each<Node>())
        if (!node->isUnlocked() && node->isLevelReached()) setUnlockStatus(node->getId(), true);
}
