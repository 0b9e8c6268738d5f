#pragma once

#include <json/forwards.h>

#include "model/expedition/ExpeditionInfo.h"
#include "scenes/game/common/Screen.h"

class ExpeditionTargetView;

class ExpeditionDelegate {
public:
    virtual ~ExpeditionDelegate() = default;
    /// Opens it; null does nothing.
    virtual void showTargetView(ExpeditionTargetView* view) = 0;
};

/// The whole map: the stages, a box behind each, and a mark on the one to fight next.
class ExpeditionViewCell : public TableCell, public LayoutOwner {
public:
    bool init() override;

    ExpeditionDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(ExpeditionDelegate* delegate) { m_delegate = delegate; }

private:
    void updateView(Object* = nullptr);
    void updateBox(uint32_t stage);
    void clickTollgateCallBack(Object* sender);
    void clickBoxCallBack(Object* sender);
    void getRewardCallBack(const Json::Value& request, const Json::Value& answer);

    WeakRef<ExpeditionDelegate> m_delegate;

    template <class Kind>
    using Row = Members<Kind, expedition::kStageCount>;
    Row<MenuItem> m_pTollgate{this, "m_pTollgate", 1};
    Row<MenuItem> m_pBox{this, "m_pBox", 1};
    Row<Node> m_pJtNode{this, "m_pJtNode", 1};
};
