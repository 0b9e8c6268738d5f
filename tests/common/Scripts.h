#pragma once

#include <string>
#include <vector>

#include "common/LogCatcher.h"
#include "script/ScriptEngine.h"

/// A script engine of its own for a test.
class Scripts {
public:
    Scripts() {
        eng::ReleasePool pool;
        eng::ScriptEngine::setCurrent(eng::ScriptEngine::create());
    }
    ~Scripts() {
        eng::ScriptEngine::setCurrent(nullptr);
        eng::ReleasePool::emptyFramePool();
    }

    lua_State* state() const { return eng::ScriptEngine::current()->getState(); }
    /// What the script printed or reported; objects that only it knew are gone afterwards.
    std::vector<std::string> run(std::string_view script) {
        eng::ReleasePool pool;
        eng::ScriptEngine::current()->run(script);
        return m_log.take();
    }
    /// What scripts that were called meanwhile printed.
    std::vector<std::string> printed() { return m_log.take(); }

private:
    LogCatcher m_log;
};
