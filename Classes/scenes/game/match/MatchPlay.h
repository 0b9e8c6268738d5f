#pragma once

#include "scenes/game/common/Screen.h"

/// One side of a fight: the player's name, level and warrior.
class MatchPlay : public Node, public LayoutOwner {
public:
    /// Mirrored it looks to the left, and stays so. Without a warrior there is no picture.
    void upDataView(const std::string& name, uint16_t level, uint32_t warriorId, bool isMirrored) {
        setLabel(m_pName, name);
        setLabel(m_pLevel, level);
        if (isMirrored) m_pContainer->setScaleX(-1);
        fill(m_pContainer, warriorId ? resources()->getWarriorIcon50PForDetail(int(warriorId)) : nullptr);
    }
    void showNobody() {
        setLabel(m_pName, "");
        setLabel(m_pLevel, "");
        fill(m_pContainer, nullptr);
    }

private:
    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<Node> m_pContainer{this, "m_pContainer"};
};

using MatchPlayLoader = eng::LoaderOf<MatchPlay>;

/// It is not among the shared loaders: `addLayout(this, name, {matchPlayLoader()})`.
inline OwnLoader matchPlayLoader() {
    return loaderOf<MatchPlay>("MatchPlay");
}
