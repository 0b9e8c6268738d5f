#pragma once

#include "model/match/MatchInfo.h"
#include "scenes/game/common/Screen.h"

/// The buttons between two players of a bracket: to bet on their match, to watch it, or to see what has
/// become of the player's bet. All of them lead where its page says.
class MatchBetMenu : public Node, public LayoutOwner {
public:
    /// Follows a match of the cup of one server, and the player's bet on it. Null leaves no way to bet.
    void setVSInfo(match::VSInfo* match);
    /// Shows a match of the cup of all servers as it is now.
    void setServerVsInfo(match::VSInfo* match);
    match::VSInfo* getVSInfo() const { return m_match; }

    /// The function gets a button with that tag.
    void whenAnyTapped(const eng::SenderCallback& function, int tag) const;

private:
    enum class Bet { None, Placed, Lost, Won, Rewarded, Unknown };

    template <class Record>
    void follow(Ref<Record>& followed, Record* record, const char* name);
    void updateView();
    Bet getBet() const;
    Bet getServerBet() const;
    void show(Bet bet) const;

    Ref<match::VSInfo> m_match;
    Ref<match::BetInfo> m_bet;

    Member<ImageMenuItem> m_pBetMenuItem{this, "m_pBetMenuItem"};
    Member<ImageMenuItem> m_pViewMenuItem{this, "m_pViewMenuItem"};
    Member<ImageMenuItem> m_pRewardMenuItem{this, "m_pRewardMenuItem"};
    Member<ImageMenuItem> m_pBgMenuItem{this, "m_pBgMenuItem"};
    // What stands on the last one.
    Member<Node> m_pBeted{this, "m_pBeted"};
    Member<Node> m_pFailed{this, "m_pFailed"};
    Member<Node> m_pRewarded{this, "m_pRewarded"};
};
