#pragma once

#include "core/Array.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/pvp/PvpDelegate.h"

/// The arena's shop, which grows with what is spent there. Its offers change by the hour, or at the player's
/// wish.
class PvpExchangeView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    void setDelegate(PvpDelegate* delegate) { m_delegate = delegate; }

private:
    void updateView();
    void showLevel();
    void onRefresh();
    void onConfirm(MessageType answer, DMessageBox* box);

    WeakRef<PvpDelegate> m_delegate;
    /// As pvp::ChMallItem.
    Ref<eng::Array> m_offers = eng::Array::create();
    Ref<DList> m_list;
    bool m_hasAgreedToPay = false;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<BitmapLabel> m_pBMFPvpPoints{this, "m_pBMFPvpPoints"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<Node> m_pUpBox{this, "m_pUpBox"};
    Member<BitmapLabel> m_pBMFPvpNeedPoints{this, "m_pBMFPvpNeedPoints"};
    Member<Node> m_pMaxLvlImg{this, "m_pMaxLvlImg"};
    Member<DButton> m_pDBtnRefresh{this, "m_pDBtnRefresh"};
    Member<BitmapLabel> m_pBMFCD{this, "m_pBMFCD"};
    Member<BitmapLabel> m_pBMFItemCount{this, "m_pBMFItemCount"};
};
