#pragma once

#include "model/drop/Drop.h"
#include "scenes/game/common/gui/GradeFrames.h"
#include "scenes/game/common/gui/IconBox.h"

namespace signin {
class SigninAward;
}

/// A reward in a square with its grade, name and count; pills, chi and ling leave it empty. The reward is not
/// kept.
class ItemBox : public IconBox {
public:
    static constexpr int kOwnCount = -1;

    /// Null hides the box.
    void updateDropItem(drop::Drop* reward);
    /// The first reward of the day for 0, else the second one.
    void updateSigninItem(signin::SigninAward* award, unsigned index);
    // In these, null shows the empty slot.
    void updateTombItem(drop::Drop* reward, int count = kOwnCount);
    void updateBurnItem(drop::Drop* reward) { updateSlot(reward, false); }
    void updateInheritItem(drop::Drop* reward) { updateSlot(reward, true); }

    /// A refining or inheritance slot is filled.
    bool getBurnData() const { return m_burnData; }
    void setBurnData(bool isFilled) { m_burnData = isFilled; }
    /// The owner's note of what it has put into the slot; 0 once that is emptied.
    uint8_t getHeroType() const { return m_heroType; }
    void setHeroType(uint8_t type) { m_heroType = type; }
    uint32_t getItemCount() const { return m_itemCount; }
    void setItemCount(uint32_t count) { m_itemCount = count; }

    Label* getCount() const { return m_pCount; }
    Node* getPieceIcon() const { return m_pPieceIcon; }
    WarriorHeadGradeBg* getGradeBg() const { return m_pGradeBg; }
    Node* getHunpo() const { return m_pHunpo; }
    Node* getAmountNode() const { return m_pAmountNode; }
    Node* getAddBurn() const { return m_pAddBurn; }
    Node* getEmpty() const { return m_pEmpty; }

private:
    void updateSlot(drop::Drop* reward, bool isNamed);

    uint32_t m_itemCount = 0;
    uint8_t m_heroType = 0;
    bool m_burnData = false;

    Member<Label> m_pCount{this, "m_pCount"};
    Member<Node> m_pPieceIcon{this, "m_pPieceIcon?"};
    Member<WarriorHeadGradeBg> m_pGradeBg{this, "m_pGradeBg?"};
    Member<Node> m_pHunpo{this, "m_pHunpo?"};
    Member<Node> m_pAmountNode{this, "m_pAmountNode?"};
    Member<Node> m_pAddBurn{this, "m_pAddBurn?"};
    Member<Node> m_pEmpty{this, "m_pEmpty?"};
};

using ItemBoxLoader = eng::LoaderOf<ItemBox>;
