#pragma once

#include "model/expedition/ExpeditionInfo.h"
#include "scenes/game/common/gui/WarriorHeads.h"

/// One of the player's warriors on the expedition, with the health that it has left.
class WarriorExpeditionHead : public WarriorHead {
public:
    /// Null empties it.
    void updateView(expedition::ExMyWarriorInfo* info);
    void updateView() override;
    void setHpProgress(uint32_t percent);
    /// A fallen warrior has the mark in place of the bar.
    void setReborn(bool hasFallen) override;
    void setSelect(bool isSelected) { showIf(m_pSelectNode, isSelected); }
    void setLock(bool isLocked) { showIf(m_pLock, isLocked); }

    MenuItem* getTouchEvent() const { return m_pTouchEvent; }
    expedition::ExMyWarriorInfo* getWarriorInfo() const { return m_info; }
    void setWarriorInfo(expedition::ExMyWarriorInfo* info) { m_info = info; }
    /// 0 while it is empty.
    uint32_t getWarriorId() const { return m_warriorId; }
    void setWarriorId(uint32_t warriorId) { m_warriorId = warriorId; }

private:
    Ref<expedition::ExMyWarriorInfo> m_info;
    uint32_t m_warriorId = 0;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pSelectNode{this, "m_pSelectNode"};
    Member<Node> m_pCanRelive{this, "m_pCanRelive"};
    Member<Node> m_pLock{this, "m_pLock"};
    Member<DProgressBar> m_pProgressBar{this, "m_pProgressBar"};
    Member<MenuItem> m_pTouchEvent{this, "m_pTouchEvent"};
};

/// It is not among the shared loaders: `addLayout(this, name, {expeditionHeadLoader()})`.
inline OwnLoader expeditionHeadLoader() {
    return loaderOf<WarriorExpeditionHead>("WarriorExpeditionHead");
}
