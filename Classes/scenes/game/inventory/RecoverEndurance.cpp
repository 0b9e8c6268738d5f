/*
 * Two endurance items are shown with the number held of each, and a tap uses one and closes the
 * popup. The portion links it all: it picks the config constant, the icon, the count and the
 * button, and comes back to useCallBack as the button's tag.
 */
#include "scenes/game/inventory/RecoverEndurance.h"

#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"

namespace {
/// The constants that name the item of each portion.
constexpr const char* kItem[] = {"Endurance_Dan", "Little_Endurance_Dan"};
}  // namespace

bool RecoverEndurance::init() {
    if (!DPopup::init(kAnimated)) return false;
    addLayout(this, "SN_ui/ccb/sn_map/SN_map_tishi");
    if (!m_pUseButtons[kLarge] || !m_pUseButtons[kSmall] || !m_pCloseButton) {
        analytics()->logErrorWithMsg("Error ccb in Recover Endurance init.", kErrorResource);
        return false;
    }
    for (Portion portion : {kLarge, kSmall})
        whenTapped(m_pUseButtons[portion], this, &RecoverEndurance::useCallBack, portion);
    closes(m_pCloseButton, this);
    updateView();
    return true;
}

void RecoverEndurance::updateView() {
    if (!m_pIcons[kLarge] || !m_pIcons[kSmall])
        return analytics()->logErrorWithMsg("Error CCB in Recover Endurance updateView", kErrorResource);
    for (Portion portion : {kLarge, kSmall}) {
        const uint32_t itemId = configUnsigned(kItem[portion]), held = itemsHeld(itemId);
        m_pIcons[portion]->showItem(itemId);
        setLabel(m_pCounts[portion], held);
        // With none held the button stays disabled, so useCallBack is not reached for an item the
        // player lacks.
        enableIf(m_pUseButtons[portion], held > 0);
    }
}

void RecoverEndurance::useCallBack(Object* sender) {
    // The tag is the portion bound in init, so tag 0 uses the item named by the first constant.
    models()->getItemModel()->useItem(configUnsigned(kItem[tagOf(sender)]));
    closePopup();
}
