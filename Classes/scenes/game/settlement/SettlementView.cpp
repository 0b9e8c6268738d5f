/*
 * Chooses the settlement's view by the type of the record and does the setup that the views share.
 * Each view's init casts the record to its own class and passes the result to initWithLayout
 * before it fills its labels.
 */
#include "scenes/game/settlement/SettlementView.h"

#include "core/Log.h"
#include "scenes/game/settlement/SettlementViewMatch.h"
#include "scenes/game/settlement/SettlementViewPve.h"
#include "scenes/game/settlement/SettlementViewPvp.h"

using namespace settlement;

SettlementView* SettlementView::create(SettlementDelegate* delegate, SettlementInfo* info) {
    if (!info) return nullptr;
    switch (info->type) {
        case kSettlementPve:
            return eng::create<SettlementViewPve>(&SettlementView::init, delegate, info);
        case kSettlementMatch:
            return eng::create<SettlementViewMatch>(&SettlementView::init, delegate, info);
        case kSettlementPvp:
            return eng::create<SettlementViewPvp>(&SettlementView::init, delegate, info);
    }
    // A type outside the three cases ends here, so callers have to expect null.
    return nullptr;
}

bool SettlementView::initWithLayout(SettlementDelegate* delegate, const SettlementInfo* info,
                                    const char* layout) {
    // A record that failed the cast in a view's init arrives as null and stops the setup here.
    if (!eng::check(delegate && info, "a settlement needs its battle and its record") || !DLayer::init())
        return false;
    m_delegate = delegate;
    setContentSize(kDesignSize);
    return addLayout(this, layout);
}
