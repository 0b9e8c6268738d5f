#pragma once

#include "scenes/game/common/LuaContainer.h"

/// The league that the players' bands march with.
class League : public LuaContainer {
public:
    /// Goes home when nothing is open.
    void onBackKey() override {
        if (!onBackKeyForInfoView()) BackKeyInterface::onBackKey();
    }

private:
    void runLua() override { runScript("scripts/league/league.lua"); }
};
