#pragma once

#include "scenes/game/match/BracketPage.h"

/// A round in the bracket of the cup of all servers.
class MatchServerGuessView : public BracketPage {
public:
    void onEnter() override;

private:
    void collectMatches(eng::Array* matches) const override;
    int32_t getSideBetOn(const match::VSInfo& match) const override;
    void showMenu(MatchBetMenu* menu, match::VSInfo* match) const override {
        if (menu) menu->setServerVsInfo(match);
    }
    void openBet(const match::VSInfo& match) const override {
        getDelegate()->showMatchServerBetView(match.finalNum, match.mid);
    }
};
