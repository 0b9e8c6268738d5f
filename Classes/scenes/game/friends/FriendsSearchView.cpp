/*
 * Turns a typed id into a server search, after ruling out the user himself and those who are
 * friends already. The found player is not read from the answer here; success merely sends the
 * delegate on to the view that shows him. Closing leads to the lists, which also removes a page
 * beneath the popup.
 */
#include "scenes/game/friends/FriendsSearchView.h"

#include <utility>

#include "model/friends/FriendsModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"

namespace {

constexpr int kLongestId = 27;  // bytes

/// The digits that it begins with; 0 when they make no id.
uint32_t typedId(std::string_view text) {
    const int64_t id = eng::toInteger(text);
    // The range is tested before narrowing: 4294967297 would otherwise become 1, the id of
    // somebody else. Here it gives 0, and so does -5.
    return std::in_range<uint32_t>(id) ? uint32_t(id) : 0;
}

}  // namespace

bool FriendsSearchView::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/friends/friendsSearch")) return false;
    m_input = addEditBox(m_pContainer, this,
                         {.fontSize = 12,
                          .color = {255, 0, 0},
                          .placeholder = tr("FriendInputID"),
                          .placeholderColor = {255, 255, 255},
                          .maxLength = kLongestId});
    whenTapped(m_pBtnClose, this, &FriendsSearchView::callBackClose);
    whenTapped(m_pDBtnCancel, this, &FriendsSearchView::callBackClose);
    whenTapped(m_pDBtnEnter, this, &FriendsSearchView::callBackSearch);
    return true;
}

void FriendsSearchView::editBoxReturn(eng::EditBox*) {
    // Holds the text to the limit in bytes, which counts a character of several bytes more than
    // once.
    m_input->setText(std::string(eng::cut(m_input->getText(), kLongestId)));
}

void FriendsSearchView::callBackSearch() {
    if (m_input->getText().empty()) return;
    const uint32_t id = typedId(m_input->getText());
    if (id == player()->getUserId()) return tip("FriendSearchSelf");
    if (friendsDungeon()->isFriend(id)) return tip("FriendSearchAdded");
    gameServer()->searchFriend(id, {this, &FriendsSearchView::onSearch});
    // The id is already on its way, so the box can be emptied for the next search without waiting
    // for the answer.
    m_input->setText("");
}

void FriendsSearchView::onSearch(const Json::Value&, const Json::Value& answer) {
    // A late answer must not open the result over whatever the user has moved on to.
    if (succeeded(answer) && isRunning() && m_delegate) m_delegate->FriendsNavigateTo(kFriendsNavFound);
}

void FriendsSearchView::callBackClose() {
    if (m_delegate) m_delegate->FriendsNavigateTo(kFriendsNavLists);
}
