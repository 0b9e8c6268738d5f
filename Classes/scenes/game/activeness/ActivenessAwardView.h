#pragma once

#include "scenes/game/common/AwardListView.h"

namespace activeness {
class AwardInfo;
}

/// Whoever shows the reward of a tier in a popup.
class ActivenessDelegate {
public:
    virtual ~ActivenessDelegate() = default;
    virtual void showAwardView(activeness::AwardInfo* tier) = 0;
    virtual void closeAwardView() = 0;
};

/// The rewards of a tier of the daily tasks, which are taken here once the player has the points.
class ActivenessAwardView : public BaseAwardListView {
public:
    static ActivenessAwardView* create(activeness::AwardInfo* tier);
    using BaseAwardListView::init;
    bool init(activeness::AwardInfo* tier);
    void onEnter() override;
    void updateAwardListView() override;

    ActivenessDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(ActivenessDelegate* delegate) { m_delegate = delegate; }

private:
    void addChildrenBeforeList() override;
    void getAward();
    void closeCallBack();

    Ref<activeness::AwardInfo> m_tier;
    WeakRef<ActivenessDelegate> m_delegate;

    Member<BitmapLabel> m_pPoint{this, "m_pPoint"};
    Member<Node> m_pButtonContainer{this, "m_pButtonContainer"};
    Member<DButton> m_pButton{this, "m_pButton"};
    Callbacks m_callbacks{this, {{"closeCallBack", &ActivenessAwardView::closeCallBack}}};
};
