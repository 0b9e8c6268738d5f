#pragma once

#include <functional>

#include "action/Action.h"

/// Hands a changing number to a member function of the node that runs it, for labels that count and bars that
/// fill: `label->runAction(NumberBy::create(1, 0, 500, &CoinLabel::setCoins))`.
class NumberBy : public eng::IntervalAction {
public:
    template <class T>
    static NumberBy* create(float duration, float start, float delta, void (T::*function)(float)) {
        return make<NumberBy>(duration, start, start + delta, function);
    }

    void step(float progress) override {
        if (getTarget()) m_call(getTarget(), progress < 1 ? m_start + (m_end - m_start) * progress : m_end);
    }

protected:
    template <class Kind, class T>
    static Kind* make(float duration, float start, float end, void (T::*function)(float)) {
        Kind* action = eng::make<Kind>();
        action->initWithDuration(duration);
        action->m_start = start;
        action->m_end = end;
        action->m_call = [function](eng::Node* node, float value) {
            if (T* target = eng::as<T>(node)) (target->*function)(value);
        };
        return action;
    }

private:
    float m_start = 0, m_end = 0;
    std::function<void(eng::Node*, float)> m_call;
};

/// The same with the last number instead of the way to it.
class NumberTo : public NumberBy {
public:
    template <class T>
    static NumberTo* create(float duration, float from, float to, void (T::*function)(float)) {
        return make<NumberTo>(duration, from, to, function);
    }
};
