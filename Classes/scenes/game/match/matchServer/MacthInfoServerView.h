#pragma once

#include "scenes/game/match/MatchTab.h"
#include "scenes/game/match/matchServer/MatchWorshipView.h"

/// The cup of all servers: its matches, the bets and the rewards. When the champion is known, the player
/// worships him in place of the first two.
class MacthInfoServerView : public MatchTab {
public:
    static MacthInfoServerView* create(MatchDelegate* delegate) {
        return eng::create<MacthInfoServerView>(&MacthInfoServerView::initWithDelegate, delegate);
    }
    void onEnter() override;
    void showRewardView() { showPage(kLastPage); }

private:
    Node* getPage(uint32_t index) override;
    Node* makePage(uint32_t index) const override;
    Node* getWorshipPage();
    bool isChampionDue() const;
    void fetch();
    void updateMatchServerView();

    Ref<MatchWorshipView> m_worship;
};
