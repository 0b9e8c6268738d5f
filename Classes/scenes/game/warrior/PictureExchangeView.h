#pragma once

#include "model/warrior/WarriorCurInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/WarriorHeads.h"

/// Exchanges tokens for the souls of one warrior, whom the player need not own.
class PictureExchangeView : public DPopup, public LayoutOwner {
public:
    bool init() override;
    void onExit() override;
    void setWarrior(warrior::WarriorCurInfo* warrior);

private:
    void updateWarriorInfo();
    void updateSoulInfo();
    void exchange();
    void exchangeCallBack(const Json::Value& request, const Json::Value& answer);
    /// Shows the rewards of the last exchange, unless they were shown already.
    void showRewards();

    Ref<warrior::WarriorCurInfo> m_warrior;
    /// The request whose rewards wait for the end of the animation, or 0.
    int32_t m_pendingRewards = 0;

    Member<WarriorTypeMark> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};
    Member<BitmapLabel> m_pZizhiNum{this, "m_pZizhiNum"};
    Member<Node> m_pNodeHead{this, "m_pNodeHead"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
    Member<BitmapLabel> m_pSoulAmount{this, "m_pSoulAmount"};
    Member<BitmapLabel> m_pExchageItemAmount{this, "m_pExchageItemAmount"};
    Member<ImageMenuItem> m_pExchangeButton{this, "m_pExchangeButton"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<UIAnimate> m_pChangeAnimation{this, "m_pChangeAnimation"};
    Member<Label> m_pNeednum{this, "m_pNeednum"};
};
