// Only the older friends screen shows this, which nothing here opens.
#pragma once

#include <functional>

#include "model/otherformation/FormationInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/WarriorHeads.h"

/// One head of the strip.
class OtherFormationListViewCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    /// Null empties it.
    void setWarriorInfo(otherFormation::WarriorPropInfo* warrior);
    void setHighlight(bool isChosen) { showOnly({m_pSoundItem, m_pHighLight}, isChosen); }

private:
    Member<WarriorHeadSmall> m_pWarrior{this, "m_pWarrior"};
    Member<Sprite> m_pHighLight{this, "m_pHighLight"};
    Member<MenuItem> m_pSoundItem{this, "m_pSoundItem"};
    Member<Node> m_pUnlock{this, "m_pUnlock?"};
};

/// The strip of heads above another player's line-up.
class OtherFormationListView : public DLayer {
public:
    /// The function gets the index of a head that is tapped.
    static OtherFormationListView* create(std::function<void(unsigned)> onTap);

    /// Highlights the chosen head and scrolls it to the second place, as far as the ends allow.
    void updateView(otherFormation::FormationInfo* formation, unsigned chosen);
    void reset();

private:
    bool initWithHandler(std::function<void(unsigned)> onTap);
    void showHead(OtherFormationListViewCell* cell, unsigned index);

    Ref<otherFormation::FormationInfo> m_formation;
    unsigned m_chosen = 0;
    Ref<DList> m_strip;
};
