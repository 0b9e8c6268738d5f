/*
 * Puts a white gift code field on the settings page and closes the settings once a code was
 * accepted.
 */
#include "scenes/game/settings/CustomerService.h"

bool CustomerService::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_shezhi/sn_shezhi_duihuan")) return false;
    m_field = GiftCodeField::addTo(m_pContainer, {255, 255, 255}, [] { postToGame("close setting"); });
    whenTapped(m_pButtonSubmit, m_field.get(), &GiftCodeField::submit);
    return true;
}
