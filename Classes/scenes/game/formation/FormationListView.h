#pragma once

#include "model/warrior/WarriorCurInfo.h"
#include "scenes/game/formation/PositionBar.h"

/// A place of the player's own line-up. The pages of partners show their places by it too.
class FormationListViewCell : public PositionCell {
public:
    bool init() override;

    /// Null empties it, without the state of its box.
    void setWarriorInfo(warrior::WarriorCurInfo* warrior);
    /// With the promotion level. Not shown until then.
    void showWarriorName(bool shown);

private:
    void updateView();

    Ref<warrior::WarriorCurInfo> m_warrior;

    Member<Node> m_pWarriorNameNode{this, "m_pWarriorNameNode"};
    Member<Label> m_pWarriorName{this, "m_pWarriorName"};
    Member<Node> m_pUpLevelNode{this, "m_pUpLevelNode"};
    Member<BitmapLabel> m_pUpLevel{this, "m_pUpLevel"};
};

/// The bar over the player's own line-up. It also names the level that opens the next position.
class FormationListView : public PositionBar {
public:
    bool init() override { return initWithWidth(452); }

private:
    unsigned count() const override;
    Kind kindAt(unsigned index) const override;
    PositionCell* cellFor(TableView* table, Kind kind, unsigned index) override;
    void openMatrix() override;
};
