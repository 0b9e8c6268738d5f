#pragma once

#include "scenes/game/common/LuaContainer.h"

/// The player's estate, whose posts his warriors guard.
class Manor : public LuaContainer {
public:
    /// Goes home when nothing is open.
    void onBackKey() override {
        if (!onBackKeyForInfoView()) BackKeyInterface::onBackKey();
    }

private:
    void runLua() override { runScript("scripts/manor/manor.lua"); }
};
