/*
 * Declares the row that lists of warriors build on: it holds the record on show and a weak link to
 * its list, and derived rows extend updateView and setSelected.
 */
#pragma once

#include "model/warrior/WarriorCurInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/warrior/FiltableWarriorList.h"

/// What every list of warriors shows of one. A list's own row adds the rest.
class WarriorCell : public TableCell, public LayoutOwner {
public:
    warrior::WarriorCurInfo* getWarrior() const { return m_warrior; }
    /// Shown anew each time, since places and dresses may have changed.
    void setWarrior(warrior::WarriorCurInfo* warrior);
    // Held weakly, so the row does not keep its list alive.
    void setDelegate(WarriorListTableDelegate* list) { m_list = list; }
    virtual void setSelected(bool) {}
    // Does nothing until there is a warrior with base info. It runs on setWarrior and on the
    // record's notification.
    virtual void updateView();

protected:
    WarriorListTableDelegate* list() const { return m_list; }

private:
    Ref<warrior::WarriorCurInfo> m_warrior;
    eng::WeakRef<WarriorListTableDelegate> m_list;

    Member<Label> m_pName{this, "m_pName"};
    // In the order of the colour grades, from 1 to 5.
    Members<Node, 5> m_grades{this, {"gradeGreen", "gradeBlue", "gradePurple", "gradeOrange", "gradeRed"}};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<BitmapLabel> m_pUpLevel{this, "m_pUpLevel"};
    Member<BitmapLabel> m_pRebornUpLevel{this, "m_pRebornUpLevel"};
    Member<Node> m_pInFormation{this, "m_pInFormation"};
    Member<Node> m_pInRiravu{this, "m_pInRiravu"};
    Member<Node> m_pAvatorContainer{this, "m_pAvatorContainer"};
    Member<WarriorTypeMark> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};
    Member<BitmapLabel> m_pZizhiNum{this, "m_pZizhiNum"};

protected:
    // Open to derived rows, unlike the other labels.
    Member<BitmapLabel> m_pFight{this, "m_pFight"};
};
