/*
 * Ties a bracket page to this server's cup by filling in the four hooks that BracketPage leaves
 * open.
 */
#pragma once

#include "scenes/game/match/BracketPage.h"

/// A round in the bracket of this server's cup.
class MatchGuessView : public BracketPage {
public:
    void onEnter() override;

private:
    void collectMatches(eng::Array* matches) const override;
    int32_t getSideBetOn(const match::VSInfo& match) const override;
    void showMenu(MatchBetMenu* menu, match::VSInfo* match) const override {
        // The menu may be missing; a null match is passed on, as setVSInfo accepts it.
        if (menu) menu->setVSInfo(match);
    }
    void openBet(const match::VSInfo& match) const override {
        getDelegate()->showMatchBetView(match.finalNum, match.mid);
    }
};
