#pragma once

#include "action/Action.h"

/// Calls a script function with ("start", node) when it starts and with (progress, node) on each step.
class LuaCallFuncInterval : public eng::IntervalAction {
public:
    static LuaCallFuncInterval* create(float seconds, eng::ScriptFunction function) {
        auto action = eng::create<LuaCallFuncInterval>(&LuaCallFuncInterval::initWithDuration, seconds);
        action->m_function = std::move(function);
        return action;
    }

    void start(eng::Node* target) override {
        IntervalAction::start(target);
        m_function("start", target);
    }
    void step(float progress) override { m_function(progress, getTarget()); }

private:
    eng::ScriptFunction m_function;
};
