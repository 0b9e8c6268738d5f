/*
 * Steers the pages of the team dungeon. The chapter page always lies at the bottom, m_content
 * holds the make or friends page above it, and m_host carries formation, treasure or rules as a
 * popup. Changes between them go through TeamNavigateTo(), with m_page and m_popup recording what
 * is shown. Updates of the friends' dungeon can force the formation open or closed.
 */
#include "scenes/game/team/Team.h"

#include "model/friends/FriendsModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/UserInfoView.h"
#include "scenes/game/team/TeamChapter.h"
#include "scenes/game/team/TeamFormation.h"
#include "scenes/game/team/TeamFriends.h"
#include "scenes/game/team/TeamMake.h"
#include "scenes/game/team/TeamRule.h"
#include "scenes/game/team/TeamTreasure.h"

Team::Team() : m_friends(friendsDungeon()) {}

Team::~Team() {
    // Takes back the flag that updateView() sets.
    m_friends->setIsInTeam(false);
}

bool Team::init() {
    if (!DLayer::init()) return false;
    addChild(create<TeamChapter>());
    // The pages lie over the bar.
    UserInfoView::showIn(this, user_zelk::kUserInfoFull, 1);
    addChild(m_content, 1);
    m_host->setPopupDelegate(this);
    return true;
}

/// The screen also comes back from each battle of a run.
void Team::onEnter() {
    DLayer::onEnter();
    m_friends->observeOnScene(this, &Team::updateView, "friends_dungeon");
}

void Team::onExit() {
    DLayer::onExit();
    // Drops the page and the popup on leaving. If a run is still going, updateView() opens the
    // formation again.
    TeamNavigateTo(kTeamNavChapter);
}

void Team::updateView() {
    // A screen that this one has replaced may have gone since.
    m_friends->setIsInTeam(true);
    // A run in progress belongs to the formation popup. Once there is none, only that popup is
    // closed, and others stay open.
    if (m_friends->getDungeon()->getOngoingProgress() > 0)
        TeamNavigateTo(kTeamNavFormation);
    else if (m_popup == kTeamNavFormation)
        TeamNavigateTo(kTeamNavNone);
}

// --- the way from one page to the next ---

template <class View>
View* Team::create() {
    View* view = createView<View>();
    if (view) view->setDelegate(this);
    return view;
}

void Team::TeamNavigateTo(TeamNav target) {
    if (target < kTeamNavNone || target > kTeamNavRule) return;
    // Skips what is already in front. A page covered by a popup does not count: asking for the
    // make page while the rules lie over it closes the rules and builds the page anew.
    if (target == m_popup || (m_popup == kTeamNavNone && target == m_page)) return;
    // Closing popups and removing pages may release the last reference to this screen, which is
    // still needed below.
    const Ref<Team> held(this);
    m_host->closePopup();
    switch (target) {
        case kTeamNavNone:
            return;
        case kTeamNavChapter:
        case kTeamNavMake:
        case kTeamNavFriends:
            // The chapter page is never removed, so going there just means emptying m_content.
            m_page = target;
            m_content->removeAllChildren();
            if (target == kTeamNavMake) m_content->addChild(create<TeamMake>());
            if (target == kTeamNavFriends) m_content->addChild(create<TeamFriends>());
            return;
        case kTeamNavFormation:
            m_host->addChild(create<TeamFormation>());
            break;
        case kTeamNavTreasure:
            m_host->addChild(create<TeamTreasure>());
            break;
        case kTeamNavRule:
            m_host->addChild(create<TeamRule>());
            break;
    }
    // Set only after closePopup(), since onPopupClose() resets it and empties the host.
    m_popup = target;
    game()->openPopup(m_host);
}

void Team::onPopupClose(DPopup*) {
    m_popup = kTeamNavNone;
    m_host->removeAllChildren();
}

void Team::onBackKey() {
    // Asked before the popup, since going to the make page closes an open popup as well.
    if (m_page == kTeamNavFriends) return TeamNavigateTo(kTeamNavMake);
    if (m_popup != kTeamNavNone) return TeamNavigateTo(kTeamNavNone);
    if (m_page == kTeamNavMake) return TeamNavigateTo(kTeamNavChapter);
    game()->NavigateTo(navigation::kNavHome, false, nullptr, true);
}
