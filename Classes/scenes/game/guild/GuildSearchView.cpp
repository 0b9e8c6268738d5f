/*
 * Takes a guild's name from an edit box and hands it to the delegate, which does the searching.
 * Closing is left to the delegate too.
 */
#include "scenes/game/guild/GuildSearchView.h"

namespace {

// In UTF-8, 27 bytes hold 27 ASCII letters but just 9 Chinese characters of 3 bytes.
constexpr int kLongestName = 27;  // bytes

}  // namespace

bool GuildSearchView::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/guild/guildSearch")) return false;
    m_name = addEditBox(m_pContainer, this,
                        {.fontSize = 12,
                         .color = {255, 0, 0},
                         .placeholderColor = {255, 255, 255},
                         .maxLength = kLongestName});
    whenTapped(m_close, this, &GuildSearchView::callBackClose);
    whenTapped(m_cancel, this, &GuildSearchView::callBackClose);
    whenTapped(m_enter, this, &GuildSearchView::callBackSearch);
    return true;
}

void GuildSearchView::editBoxReturn(eng::EditBox* box) {
    // The std::string is complete before setText runs, so the box does not read from text it is
    // replacing.
    box->setText(std::string(eng::cut(box->getText(), kLongestName)));
}

void GuildSearchView::callBackSearch() {
    // A copy, since the box is cleared before the delegate reads the name.
    const std::string name = m_name->getText();
    if (name.empty()) return tip("GuildNameError");
    m_name->setText("");
    if (m_delegate) m_delegate->searchGuildWithName(name);
}

void GuildSearchView::callBackClose() {
    if (m_delegate) m_delegate->closeGuildSearchView();
}
