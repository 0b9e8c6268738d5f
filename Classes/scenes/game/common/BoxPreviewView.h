/*
 * Declares a reward list for a box: the caller creates it with the rewards, then sets the name and
 * picks the label, while rows and scrolling come from the base class.
 */
#pragma once

#include "scenes/game/common/AwardListView.h"

enum BoxViewLabelType : int { kCheck, kCongretulation, kShowTips };

/// What a box holds, before or after it is opened.
class BoxPreviewView : public BaseAwardListView {
public:
    static BoxPreviewView* create(eng::Array* rewards);

    void setAwardName(std::string_view name) { setLabel(m_pName, name); }
    /// Tips that were shown once stay.
    void showLabel(BoxViewLabelType type);

private:
    void addChildrenBeforeList() override;

    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<Label> m_pName{this, "m_pName"};
    // The question mark lets a layout lack the node, here and in the two members below.
    Member<DButton> m_pButtonUse{this, "m_pButtonUse?"};
    Member<Node> m_pUse{this, "m_pUse?"};
    Member<Node> m_pAmount{this, "m_pAmount?"};
    Member<Node> m_pCheck{this, "m_pCheck"};
    Member<Node> m_pTitleCommon{this, "m_pTitleCommon"};
    Member<Node> m_pTips{this, "m_pTips"};
};
