#pragma once

#include "scenes/game/common/LuaContainer.h"

/// The timed activities. The user object may be the type of the one to begin with.
class Activity : public LuaContainer {
private:
    void runLua() override { runScript("scripts/activity/activity.lua"); }
};
