#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/team/TeamViewDelegate.h"

class FriendsModel;

/// The friends' dungeon: the list of its chapters, at most one page over it and at most one popup. While a
/// run is under way, the popup with its line-up is open.
class Team : public DLayer, public BackKeyInterface, public TeamViewDelegate, public DPopupDelegate {
public:
    Team();
    ~Team() override;
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void TeamNavigateTo(TeamNav target) override;
    void onBackKey() override;
    void onPopupClose(DPopup* popup) override;

private:
    void updateView();
    template <class View>
    View* create();

    /// A logout may have dropped the models before this screen goes.
    Ref<FriendsModel> m_friends;
    TeamNav m_page = kTeamNavChapter, m_popup = kTeamNavNone;
    Ref<Node> m_content = Node::create();
    /// Takes the popups in turn.
    Ref<DPopup> m_host = eng::create<DPopup>();
};
