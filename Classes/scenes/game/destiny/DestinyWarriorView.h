#pragma once

#include "scenes/game/destiny/DestinyDelegate.h"
#include "scenes/game/destiny/DestinyWarriorHead.h"
#include "scenes/game/destiny/DestinyWarriorIcon.h"

/// Fills one slot of a destiny with its warrior and with his souls. One warrior counts for the souls that
/// would recruit him.
class DestinyWarriorView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void setDelegate(DestinyDelegate* delegate) { m_delegate = delegate; }
    /// The slot is one of the present level. Before the view is shown.
    void setDestinyInfo(destiny::DestinyInfo* destiny, uint8_t slot);

private:
    void updateSlotInfo();
    void updateCanCollectStatus();
    void updateView();
    /// What is put in counts for, once souls too many are taken back.
    int64_t takeOffer();
    void showFull(bool isFull);

    void closeCallBack();
    void submitCallBack();
    void improveCallBack(const Json::Value& request, const Json::Value& answer);

    WeakRef<DestinyDelegate> m_delegate;
    Ref<destiny::DestinyInfo> m_destiny;
    Ref<destiny::DestinySlot> m_slot;
    Ref<DestinyWarriorData> m_warrior, m_souls;

    Member<ImageMenuItem> m_pGiveup{this, "m_pGiveup"};
    Member<ImageMenuItem> m_pSubmit{this, "m_pSubmit"};
    Member<DestinyWarriorIcon> m_pWarriorIcon{this, "m_pWarriorIcon"};
    Member<DestinyWarriorHead> m_pWarriorHead{this, "m_pWarriorHead"};
    Member<DestinyWarriorHead> m_pSoulHead{this, "m_pSoulHead"};
    Member<BitmapLabel> m_pCompleteCount{this, "m_pCompleteCount"};
    Member<BitmapLabel> m_pNeedCount{this, "m_pNeedCount"};
    Callbacks m_callbacks{this, {{"closeCallBack", &DestinyWarriorView::closeCallBack}}};
};
