#pragma once

#include "model/ValueObjcet.h"
#include "model/navigation/NavigationType.h"

namespace navigation {

/// A feature, or a group of features.
class NavigationNode : public ValueObjcet {
public:
    static NavigationNode* create() { return eng::create<NavigationNode>(); }
    void load(const TableRow& row);

    uint8_t getId() const { return m_id; }
    void setId(uint8_t id) { m_id = id; }
    /// kNavNIL for a group.
    NavigationType getNavType() const { return m_feature; }
    NavigationNode* getParent() const { return m_parent.get(); }
    /// In the order of the table.
    eng::Array* getChildren() const { return m_children; }
    void addChild(NavigationNode* child);

    int getUnlockLevel() const { return m_unlockLevel; }
    bool isLevelReached() const;
    /// It has been unlocked, and the player has its level.
    bool isUnlocked() const { return m_unlocked && isLevelReached(); }
    void setUnlocked(bool unlocked) { m_unlocked = unlocked; }

private:
    uint8_t m_id = 0;
    NavigationType m_feature = kNavNIL;
    int m_unlockLevel = 0;
    bool m_unlocked = false;
    eng::WeakRef<NavigationNode> m_parent;
    eng::Ref<eng::Array> m_children = eng::Array::create();
};

}  // namespace navigation
