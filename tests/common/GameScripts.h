#pragma once

#include "common/Scripts.h"
#include "common/Stage.h"
#include "components/DRoot.h"
#include "script_bridge/LuaBridge.h"
#include "script_bridge/LuaModules.h"

/// A stage on which the game's scripts run. The script global `root` is a layer on it that routes touches.
class GameScripts : public Scripts {
public:
    GameScripts() {
        eng::ScriptEngine::current()->addSearcher(lua_loader);
        for (auto open : {luaopen_LuaProxy, luaopen_lua_extensions, luaopen_ZELK, luaopen_SPArmature})
            open(state());
        stage.add(eng::create<DRoot>());
        run("root = Director:shared():getRunningScene():getChildren():first()");
    }

    Stage stage;
};
