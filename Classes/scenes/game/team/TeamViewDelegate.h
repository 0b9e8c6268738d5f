#pragma once

/// Where the pages and popups of the friends' dungeon lead.
enum TeamNav : int {
    /// Closes the popup.
    kTeamNavNone = -1,
    // Pages
    kTeamNavChapter,
    kTeamNavMake,
    kTeamNavFriends,
    // Popups
    kTeamNavFormation,
    kTeamNavTreasure,
    kTeamNavRule,
};

/// The dungeon's root, as its pages and popups see it.
class TeamViewDelegate {
public:
    virtual ~TeamViewDelegate() = default;
    virtual void TeamNavigateTo(TeamNav target) = 0;
};
