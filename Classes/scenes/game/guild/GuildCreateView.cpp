/*
 * Takes a name for a new guild and passes it to the delegate, which does the checking of
 * conditions and the request.
 */
#include "scenes/game/guild/GuildCreateView.h"

namespace {

constexpr int kLongestName = 10;  // characters

}  // namespace

bool GuildCreateView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_banghui/sn_banghui_chuangjian")) return false;
    whenTapped(m_pCloseButton, this, &GuildCreateView::callBackClose);
    whenTapped(m_create, this, &GuildCreateView::callBackCreate);
    showIf(m_create2, false);
    m_name = addEditBox(m_pContainer, this, {.fontSize = 12, .maxLength = 50});
    return true;
}

void GuildCreateView::editBoxReturn(eng::EditBox* box) {
    // The box itself admits up to 50, so the real limit is applied here: of 12 characters typed,
    // the first 10 remain.
    box->setText(std::string(eng::cutCharacters(box->getText(), kLongestName)));
}

void GuildCreateView::callBackCreate() {
    // Copied before the box is cleared, as the delegate still needs it.
    const std::string name = m_name->getText();
    if (name.empty()) return tip("GuildNameError");
    m_name->setText("");
    if (m_delegate) m_delegate->createGuildWithName(name);
}

void GuildCreateView::callBackClose() {
    if (m_delegate) m_delegate->closeGuildCreateView();
}
