#pragma once

#include "model/alchemy/AlchemyCurInfo.h"
#include "scenes/game/common/gui/IconBox.h"

/// The slot of a pill. While it is empty it shows a button to fill it, or the level that opens it.
class AlchemyBox : public WornBox {
public:
    /// Null empties the slot.
    void setAlchemyInfo(alchemy::AlchemyCurInfo* pill, unsigned slotType);
    /// A kind of pill, at level 0.
    void setAlchemyInfo(alchemy::AlchemyBaseInfo* kind);
    /// A slot of type 0 has neither lock nor button.
    void reset(unsigned slotType);
    void setAlchemyType(alchemy::AlchemyType type);
    /// Takes away what invites a tap, after another player's pill was set.
    void checkOtherFormation() { hideAll({m_pCanEnhance, m_pEquipOnMenu}); }

    alchemy::AlchemyCurInfo* getAlchemyInfo() const { return m_pill; }
    alchemy::AlchemyType getAlchemyType() const { return m_type; }
    /// The player's level that opens the slot; set it before filling.
    uint32_t getLockLevel() const { return m_lockLevel; }
    void setLockLevel(uint32_t level) { m_lockLevel = level; }
    bool isLock() const;
    bool getShowDianjiTip() const { return m_showDianjiTip; }
    void setShowDianjiTip(bool show) { m_showDianjiTip = show; }

    Node* getEquipGrade1() const { return m_pAlchemyGrade; }
    Node* getDianjiTip() const { return m_pDianjiTip; }
    Node* getUnlockNode() const { return m_pUnlock; }
    BitmapLabel* getUnlockLevelLabel() const { return m_pUnlockLevel; }

private:
    Ref<alchemy::AlchemyCurInfo> m_pill;
    alchemy::AlchemyType m_type = 0;
    uint32_t m_lockLevel = 0;
    bool m_showDianjiTip = false;

    Member<Node> m_pAlchemyGrade{this, "m_pAlchemyGrade?"};
    Member<Node> m_pAlchemyPropType{this, "m_pAlchemyPropType"};
    Member<Node> m_pDianjiTip{this, "m_pDianjiTip?"};
    Member<Node> m_pUnlock{this, "m_pUnlock"};
    Member<BitmapLabel> m_pUnlockLevel{this, "m_pUnlockLevel"};
};

using AlchemyBoxLoader = eng::LoaderOf<AlchemyBox>;
