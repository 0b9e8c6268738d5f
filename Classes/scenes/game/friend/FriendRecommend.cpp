/*
 * Shows players with whom a friendship might begin and lets the user ask for more, turn down
 * waiting requests at once or look somebody up by id. The list is refilled from the friend model
 * in `updateView`, which also runs on the model's "friend_recommend" news. A search writes its one
 * result straight into the same `m_players`, without storing it in the model.
 */
#include "scenes/game/friend/FriendRecommend.h"

#include "model/partner/FriendModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"

namespace {

constexpr unsigned kRecommendedAtOnce = 4;

}  // namespace

bool FriendRecommend::init() {
    if (!initWithLayout("SN_ui/ccb/sn_haoyou/sn_haoyou_tuijian", false)) return false;
    whenTapped(m_pMenuItemMore, this, &FriendRecommend::doMore);
    whenTapped(m_pMenuItemIgnore, this, &FriendRecommend::doIgnoreAll);
    whenTapped(m_pBtnSearch, this, &FriendRecommend::doSearch);
    m_searchBox = addEditBox(m_pBoxContainer, this, {.placeholder = tr("friendtips2"), .maxLength = 15});
    return true;
}

void FriendRecommend::onEnter() {
    FriendPage::onEnter();
    friendModel()->listenOnScene(this, &FriendRecommend::updateView, "friend_recommend");
}

void FriendRecommend::updateView() {
    setLabel(m_pMyID, player()->getUserId());
    friendModel()->getRecommend(m_players);
    showPlayers();
}

void FriendRecommend::doMore() {
    // The count so far is scaled by the batch size: after 3 times the server receives 12.
    gameServer()->recommendFriend(friendModel()->getRecommendTimes() * kRecommendedAtOnce);
}

void FriendRecommend::doIgnoreAll() {
    if (friendModel()->getRequestList()->empty()) return tip("yijianhulvetips");
    gameServer()->refuseAllFriend();
}

void FriendRecommend::doSearch() {
    const std::string text = m_searchBox->getText();
    if (text.empty()) return tip("friendtips1");
    const int64_t id = eng::toInteger(text);
    // Checked while still 64 bits wide: 4294967296 would narrow to 0, whereas 4294967295 still
    // passes.
    if (id <= 0 || id > UINT32_MAX) return tip("haoyousousuotips");
    gameServer()->searchFriend(uint32_t(id), {this, &FriendRecommend::onSearch});
}

/// The found player stands alone until the lists change.
void FriendRecommend::onSearch(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    m_players->clear();
    m_players->add(createRecord<partner::FriendBasic>(JsonView(answer)["data"]["recommend"]));
    showPlayers();
}
