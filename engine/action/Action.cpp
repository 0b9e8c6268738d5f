/*
 * Counts the time of actions and keeps the list of those that were started. An action stands in
 * the manager's list and in that of its node; run enters it in both and end takes it out of both.
 * As a call into an action may start or stop others, end only empties a place, and update removes
 * the empty ones after its loop, so its indices stay valid.
 */
#include "action/Action.h"

#include <algorithm>

#include "core/Log.h"

namespace eng {

namespace {

constexpr float kShortest = 1.1920929e-7f;

}  // namespace

bool IntervalAction::initWithDuration(float seconds) {
    // A duration of 0 makes the first advance go straight to the last step, without the division.
    m_duration = seconds > kShortest ? seconds : 0;
    return true;
}

void IntervalAction::start(Node* target) {
    Action::start(target);
    m_elapsed = 0;
}

float IntervalAction::advance(float seconds) {
    m_elapsed += seconds;
    if (m_elapsed < m_duration) {
        step(m_elapsed / m_duration);
        return kGoesOn;
    }
    // An action of 0.5 seconds that stands at 0.4 and gets 0.3 gives 0.2 back.
    float left = m_elapsed - m_duration;
    step(1);
    return left;
}

ActionManager::~ActionManager() {
    for (auto& action : m_actions)
        if (action) end(action);
}

void ActionManager::run(Action* action, Node* node) {
    if (!check(action && node, "an action needs a node")) return;
    if (!check(!action->m_owner, "the action runs already")) return;
    action->m_owner = node;
    action->m_fresh = true;
    if (node->isRunning()) action->m_hold = node;
    node->m_actions.push_back(action);
    m_actions.push_back(action);
    action->start(node);
}

void ActionManager::stop(Action* action) {
    if (!action || !action->m_owner) return;
    auto entry = std::find_if(m_actions.begin(), m_actions.end(), [&](auto& a) { return a.get() == action; });
    if (entry != m_actions.end()) end(*entry);
}

/// Leaves an empty place in the list, which the next update tidies up.
void ActionManager::end(Ref<Action>& entry) {
    Ref<Action> action = std::move(entry);
    std::erase(action->m_owner->m_actions, action.get());
    action->m_owner = nullptr;
    action->stop();
    // The hold goes last, since it may be what keeps the node alive.
    letGo(action->m_hold);
}

void ActionManager::stopAll(Node* node) {
    while (!node->m_actions.empty()) stop(node->m_actions.back());
}

void ActionManager::resume(Node* node) {
    for (Action* action : node->m_actions) action->m_hold = node;
}

void ActionManager::suspend(Node* node) {
    for (Action* action : node->m_actions) letGo(action->m_hold);
}

void ActionManager::update(float seconds) {
    // The count is taken beforehand, so actions started during the loop wait for the next update.
    for (size_t i = 0, n = m_actions.size(); i < n; ++i) {
        Ref<Action> action = m_actions[i];
        if (!action || !action->m_owner->isRunning()) continue;
        Ref<Node> node(action->m_owner);
        // The frame in which an action was started may have been a long one; its time does not count.
        float left = action->advance(std::exchange(action->m_fresh, false) ? 0 : seconds);
        if (left != Action::kGoesOn && m_actions[i] == action) end(m_actions[i]);
    }
    std::erase(m_actions, nullptr);
}

}  // namespace eng
