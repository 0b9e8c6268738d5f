#pragma once

#include "model/formation/PositionInfo.h"
#include "scenes/game/alchemy/AlchemyDelegate.h"
#include "scenes/game/alchemy/PillPage.h"
#include "scenes/game/formation/FormationDelegate.h"

/// All about one pill. The player can enhance his own; from the line-up he can also wear another one:
///
///     auto view = AlchemyInfoView::create(AlchemyInfoView::kTypeEnhanceAndChange);
///     view->setFormationInfo(this, position);
///     view->setAlchemy(pill);
class AlchemyInfoView : public PillPage {
public:
    enum AlchemyInfoType : uint32_t { kTypeEnhanceOnly, kTypeEnhanceAndChange };

    static AlchemyInfoView* create(AlchemyInfoType type = kTypeEnhanceOnly);
    bool init() override { return init(kTypeEnhanceOnly); }
    virtual bool init(AlchemyInfoType type);
    void onExit() override;

    void setAlchemyDelegate(AlchemyDelegate* delegate) { m_pAlchemyDelegate = delegate; }
    /// The line-up, which takes the view off, and the position that wears the pill.
    void setFormationInfo(FormationDelegate* delegate, formation::PositionInfo* position) {
        m_pFormationDelegate = delegate;
        m_position = position;
    }

private:
    void showPill() override;
    const char* errorText() const override { return "AlchemyInfoError"; }

    void enhanceCallBack();
    void changeCallBack();
    void closeCallBack();

    AlchemyInfoType m_type = kTypeEnhanceOnly;
    WeakRef<AlchemyDelegate> m_pAlchemyDelegate;
    WeakRef<FormationDelegate> m_pFormationDelegate;
    Ref<formation::PositionInfo> m_position;
    WeakRef<Node> m_enhancing;

    Member<BitmapLabel> m_pProperty{this, "m_pProperty"};
    Member<AlchemyPropertyType> m_pAlchemyPropertyType{this, "m_pAlchemyPropertyType"};
    /// Level and property.
    Member<Node> m_pAmountNode{this, "m_pAmountNode"};

    Member<Node> m_pEnhanceOnly{this, "m_pEnhanceOnly"};
    Member<DButton> m_pEnhanceButton0{this, "m_pEnhanceButton0"};
    Member<Node> m_pEhanceAndChange{this, "m_pEhanceAndChange"};
    Member<DButton> m_pEnhanceButton{this, "m_pEnhanceButton"};
    Member<DButton> m_pChangeButton{this, "m_pChangeButton"};
    /// For a pill that is not the player's.
    Member<Node> m_pCloseOnly{this, "m_pCloseOnly"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};

    Callbacks m_callbacks{this, {{"closeCallBack", &AlchemyInfoView::closeCallBack}}};
};
