#pragma once

#include "model/settlement/SettlementInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/settlement/SettlementDelegate.h"

/// What a battle has brought, and the ways out of it. It stands above the battle, which is its delegate and
/// outlives it.
class SettlementView : public DLayer, public LayoutOwner {
public:
    /// The view for that kind of record; null without a record, or when its layout is missing.
    static SettlementView* create(SettlementDelegate* delegate, settlement::SettlementInfo* info);

    virtual bool init(SettlementDelegate* delegate, settlement::SettlementInfo* info) = 0;
    /// What the back key does.
    virtual void closeView() = 0;

protected:
    /// False without a delegate or a record.
    bool initWithLayout(SettlementDelegate* delegate, const settlement::SettlementInfo* info,
                        const char* layout);

    SettlementDelegate* m_delegate = nullptr;
};
