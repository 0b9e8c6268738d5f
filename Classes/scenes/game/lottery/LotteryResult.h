#pragma once

#include "model/lottery/CardInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/lottery/LotteryDelegate.h"

/// What a draw has brought. It is opened empty, while the draw is still under way, and the player cannot
/// close it until it is filled; its owner can, by `closePopup`.
class LotteryResult : public DPopup, public LayoutOwner {
public:
    void onBackKey() override { closeCallBack(); }

    void setDelegate(LotteryDelegate* delegate) { m_delegate = delegate; }
    /// Gets the popup when the player closes it.
    void setCallBack(const eng::SenderCallback& closed) { m_closed = closed; }
    bool isFilled() const { return m_isFilled; }

protected:
    /// Whether the delegate hears that it was closed.
    virtual bool tellsOfClosing() const { return true; }
    void closeCallBack();
    void drawAgain(card::CardType type) {
        if (m_delegate) m_delegate->onceMore(this, type);
    }

    WeakRef<LotteryDelegate> m_delegate;
    bool m_isFilled = false;

private:
    eng::SenderCallback m_closed;
};
