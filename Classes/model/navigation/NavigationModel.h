#pragma once

#include <vector>

#include "model/Model.h"
#include "model/navigation/NavigationNode.h"

/// The tree of features, and which of them the player has unlocked. Posts "nva lock update".
class NavigationModel : public Model {
public:
    using Node = navigation::NavigationNode;

    bool init() override;

    // An unknown node is null, and has no children or brothers.
    Node* getNavigationNodeById(uint8_t id) const { return m_nodes.get<Node>(id); }
    /// The first node that opens the feature. A feature without one is never locked.
    Node* getNavigationNodeByNavType(navigation::NavigationType feature) const;
    Node* getNavigationRoot() const { return getNavigationNodeById(navigation::KNavCatRoot); }
    eng::Array* getNavigationRootChildren() const { return childrenOf(getNavigationRoot()); }
    eng::Array* getNavigationNodeChildrenById(uint8_t id) const {
        return childrenOf(getNavigationNodeById(id));
    }
    /// The children of the node's parent, the node among them.
    eng::Array* getNavigationBrothersById(uint8_t id) const { return brothersOf(getNavigationNodeById(id)); }
    eng::Array* getNavigationBrothersByNavType(navigation::NavigationType feature) const {
        return brothersOf(getNavigationNodeByNavType(feature));
    }

    void setUnlockStatus(uint8_t id, bool unlocked, bool post = true);
    /// Posts once for all of them.
    void setUnlockStatus(const std::vector<uint8_t>& ids, bool unlocked);
    /// Unlocks every node whose level the player has reached.
    void updateNavigationUnlockStatus();

    /// The feature that the game scene has opened last, for models that depend on where the player is.
    navigation::NavigationType getCurrentFeature() const { return m_currentFeature; }
    void setCurrentFeature(navigation::NavigationType feature) { m_currentFeature = feature; }

private:
    static eng::Array* childrenOf(const Node* node) {
        return node ? node->getChildren() : eng::Array::create();
    }
    static eng::Array* brothersOf(const Node* node) { return childrenOf(node ? node->getParent() : nullptr); }
    Node* findOrAddNode(uint8_t id);

    eng::Dictionary m_nodes;
    navigation::NavigationType m_currentFeature = navigation::kNavNIL;
};
