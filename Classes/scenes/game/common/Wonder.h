#pragma once

#include "scenes/game/common/LuaContainer.h"

/// What the player has met on the road and left waiting.
class Wonder : public LuaContainer {
private:
    void runLua() override { runScript("scripts/wonder/wonder.lua"); }
};
