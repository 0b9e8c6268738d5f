// Nothing here shows this; it stays for the phone.
#pragma once

#include "scenes/game/activeness/ActivenessAwardView.h"

/// The chest of a tier as a node by itself. Its layout binds to it: `addLayout(box, file)`.
class ActivenessBox : public Node, public LayoutOwner {
public:
    void onEnter() override;

    ActivenessDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(ActivenessDelegate* delegate) { m_delegate = delegate; }
    activeness::AwardInfo* getAwardInfo() const { return m_tier; }
    void setAwardInfo(activeness::AwardInfo* tier);

private:
    void updateView();
    void onViewClick();

    Ref<activeness::AwardInfo> m_tier;
    WeakRef<ActivenessDelegate> m_delegate;

    Member<Sprite> m_pBoxUnqualified{this, "m_pBoxUnqualified"};
    Member<Sprite> m_pBoxAvailable{this, "m_pBoxAvailable"};
    Member<Node> m_pBoxAvailableEffect{this, "m_pBoxAvailableEffect"};
    Member<Sprite> m_pBoxOpened{this, "m_pBoxOpened"};
    Member<MenuItem> m_pButton{this, "m_pButton"};
};
