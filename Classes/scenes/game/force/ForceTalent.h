#pragma once

#include "core/Array.h"
#include "model/force/ForceInfo.h"
#include "scenes/game/common/Screen.h"

/// A talent with what it adds.
class ForceTalentCell : public TableCell, public LayoutOwner {
public:
    bool init() override {
        return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_shili/SN_shili_shuxing_cell");
    }
    void updateCell(Force::ForceTalentInfo* talent);

private:
    Member<Label> m_pName{this, "m_pName"};
};

/// The talents of the warrior whom the player sends into the contest.
class ForceTalent : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void updateView();

private:
    void closeView() { removeFromParent(); }

    Ref<eng::Array> m_talents = eng::Array::create();
    Ref<DList> m_list;

    Member<Node> m_pTableNode{this, "m_pTableNode"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
