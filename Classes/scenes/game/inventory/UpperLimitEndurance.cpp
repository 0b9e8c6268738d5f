/*
 * Shows two limit pills with the number held and the raises left, and uses one on a tap. The
 * pill's enum value indexes the constants and the widgets, and serves as the button's tag.
 */
#include "scenes/game/inventory/UpperLimitEndurance.h"

#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"

namespace {
// The constants of each pill.
constexpr const char* kItem[] = {"LIMIT_PILL_ID1", "LIMIT_PILL_ID2"};
constexpr const char* kMostRaises[] = {"LIMIT_MAX_NUM1", "LIMIT_MAX_NUM2"};
}  // namespace

bool UpperLimitEndurance::init() {
    if (!DPopup::init(kAnimated)) return false;
    addLayout(this, "SN_ui/ccb/sn_beibao/SN_beibao_tishi");
    if (!m_pUseButtons[kPower] || !m_pUseButtons[kEndurance] || !m_pCloseButton) {
        analytics()->logErrorWithMsg("Error ccb in UpperLimitEndurance init.", kErrorResource);
        return false;
    }
    for (Pill pill : {kPower, kEndurance})
        whenTapped(m_pUseButtons[pill], this, &UpperLimitEndurance::useCallBack, pill);
    closes(m_pCloseButton, this);
    return true;
}

void UpperLimitEndurance::onEnter() {
    DPopup::onEnter();
    // The view follows the item model, so the counts and buttons change while the popup stays
    // open.
    models()->getItemModel()->observeOnScene(this, &UpperLimitEndurance::updateView, "available equip",
                                             "update itemNum");
}

void UpperLimitEndurance::updateView() {
    if (!m_pIcons[kPower] || !m_pIcons[kEndurance])
        return analytics()->logErrorWithMsg("Error CCB in Recover Endurance updateView", kErrorResource);
    showPill(kPower, player()->getLimitPower());
    showPill(kEndurance, player()->getLimitEndu());
}

void UpperLimitEndurance::showPill(Pill pill, int32_t raised) {
    const uint32_t itemId = configUnsigned(kItem[pill]), held = itemsHeld(itemId);
    // Held in a signed 64-bit value so that the difference from the signed count of raises cannot
    // wrap around.
    const int64_t most = configUnsigned(kMostRaises[pill]);
    m_pIcons[pill]->showItem(itemId);
    setLabel(m_pCounts[pill], held ? "x%d" : "%d", held);
    // With 3 raises done of at most 10 this reads 7/10. At 10 it reads 0/10 and the button is
    // disabled, however many pills are held.
    setLabel(m_pRaisesLeft[pill], "%d/%d", most - raised, most);
    enableIf(m_pUseButtons[pill], held > 0 && raised < most);
}

void UpperLimitEndurance::useCallBack(Object* sender) {
    // Unlike RecoverEndurance, the popup stays open, so several pills can be taken in a row.
    models()->getItemModel()->useItem(configUnsigned(kItem[tagOf(sender)]));
}
