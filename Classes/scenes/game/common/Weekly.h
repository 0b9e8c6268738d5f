#pragma once

#include "scenes/game/common/LuaContainer.h"

/// Any of the features that the server opens for a while; the user object is the feature's id. The bottom bar
/// is hidden here.
class Weekly : public LuaContainer {
public:
    /// The script decides what follows when nothing is open, unless it has failed.
    void onBackKey() override {
        if (onBackKeyForInfoView()) return;
        hasRun() ? postToGame("weekly onback") : BackKeyInterface::onBackKey();
    }

private:
    void runLua() override { runScript("scripts/weekly/weekly.lua"); }
};
