/*
 * Carries out the actions that order others, call functions, change a node or bend progress.
 * Sequence, Parallel and RepeatForever drive their inner actions themselves and pass unused time
 * on, so none is lost where one action follows another. An inner action may stop or restart the
 * one that called it, so their advance compares getRun around such calls and leaves off if it
 * changed. Motions and fades note their start values in start and work out each step from these,
 * so rounding errors do not add up over the frames.
 */
#include "action/Actions.h"

#include <cmath>

#include "scene/ColorNode.h"

namespace eng {

namespace {

template <class T>
T* timed(float seconds) {
    return eng::create<T>(&IntervalAction::initWithDuration, seconds);
}

// Items that are not actions are left out, so positions may differ from those in the given list.
template <class List>
std::vector<Ref<Action>> held(const List& list) {
    std::vector<Ref<Action>> actions;
    for (auto* item : list)
        if (auto* action = as<Action>(item)) actions.push_back(action);
    return actions;
}

}  // namespace

// --- order ---

Sequence* Sequence::create(std::initializer_list<Action*> actions) {
    auto sequence = make<Sequence>();
    sequence->m_actions = held(actions);
    return sequence;
}

Sequence* Sequence::create(const Array* actions) {
    auto sequence = make<Sequence>();
    if (actions) sequence->m_actions = held(*actions);
    return sequence;
}

void Sequence::start(Node* target) {
    Action::start(target);
    m_at = 0;
    if (!m_actions.empty()) m_actions[0]->start(target);
}

void Sequence::stop() {
    // Only the current action is running. After the last one has ended, m_at equals the size and
    // nothing inside is left to stop.
    if (m_at < m_actions.size()) m_actions[m_at]->stop();
    Action::stop();
}

float Sequence::advance(float seconds) {
    // An inner action may let go of the last hold on this object, so it is held until the method
    // returns.
    Ref<Sequence> keep(this);
    const unsigned run = getRun();
    while (m_at < m_actions.size()) {
        // The time left by one action goes to the next. With a delay of 0.2 seconds, a Call and
        // another delay, an advance of 0.3 ends the first with 0.1 left, makes the call and gives
        // 0.1 to the second delay.
        seconds = m_actions[m_at]->advance(seconds);
        if (seconds == kGoesOn || getRun() != run) return seconds;
        m_actions[m_at]->stop();
        // The index goes up before the start, so if that start stops the sequence, stop reaches
        // the new action.
        if (++m_at < m_actions.size()) m_actions[m_at]->start(getTarget());
        if (getRun() != run) return seconds;
    }
    return seconds;
}

Parallel* Parallel::create(std::initializer_list<Action*> actions) {
    auto group = make<Parallel>();
    group->m_actions = held(actions);
    return group;
}

Parallel* Parallel::create(const Array* actions) {
    auto group = make<Parallel>();
    if (actions) group->m_actions = held(*actions);
    return group;
}

void Parallel::start(Node* target) {
    Action::start(target);
    const unsigned run = getRun();
    for (auto& action : m_actions) {
        action->start(target);
        // The group was stopped or started anew by the action just started; the rest of the list
        // is no longer for this run.
        if (getRun() != run) return;
    }
}

void Parallel::stop() {
    // Actions that ended earlier were stopped in advance and have no target, so they are not
    // stopped a second time.
    for (auto& action : m_actions)
        if (action->getTarget()) action->stop();
    Action::stop();
}

float Parallel::advance(float seconds) {
    Ref<Parallel> keep(this);
    const unsigned run = getRun();
    float left = seconds;
    bool running = false;
    for (auto& action : m_actions) {
        if (!action->getTarget()) continue;
        float rest = action->advance(seconds);
        if (getRun() != run) return 0;
        if (rest == kGoesOn) {
            running = true;
        } else {
            // The least time left is that of the longest action: rests of 0.3 and 0.1 leave 0.1.
            // An empty group gives back all it got.
            left = std::min(left, rest);
            action->stop();
        }
    }
    return running ? kGoesOn : left;
}

RepeatForever* RepeatForever::create(Action* action) {
    if (!action) return nullptr;
    auto repeat = make<RepeatForever>();
    repeat->m_action = action;
    return repeat;
}

void RepeatForever::start(Node* target) {
    Action::start(target);
    m_action->start(target);
}

void RepeatForever::stop() {
    m_action->stop();
    Action::stop();
}

float RepeatForever::advance(float seconds) {
    Ref<RepeatForever> keep(this);
    // There are at most two rounds a frame. An action of 0.1 seconds given 0.25 leaves 0.15, ends
    // again in the second round, and the last 0.05 is dropped.
    float left = goRound(seconds);
    // One round more takes up the rest of the time; an action without duration runs once a frame.
    if (left > 0 && left < seconds) goRound(left);
    return kGoesOn;
}

float RepeatForever::goRound(float seconds) {
    const unsigned run = getRun();
    float left = m_action->advance(seconds);
    if (left == kGoesOn || getRun() != run) return kGoesOn;
    m_action->stop();
    m_action->start(getTarget());
    // The new start may itself have stopped the repeat, in which case no second round may follow.
    return getRun() == run ? left : kGoesOn;
}

Delay* Delay::create(float seconds) {
    return timed<Delay>(seconds);
}

Call* Call::create(std::function<void(Node*)> function) {
    auto call = make<Call>();
    call->m_function = std::move(function);
    return call;
}

// Takes no time and gives all of it back, so a Sequence goes on to its next action in the same
// frame.
float Call::advance(float seconds) {
    if (m_function) m_function(getTarget());
    return seconds;
}

Call* show() {
    return Call::create([](Node* node) { node->setVisible(true); });
}

Call* hide() {
    return Call::create([](Node* node) { node->setVisible(false); });
}

Call* place(Point position) {
    return Call::create([position](Node* node) { node->setPosition(position); });
}

Call* removeSelf(bool cleanup) {
    return Call::create([cleanup](Node* node) { node->removeFromParentAndCleanup(cleanup); });
}

// --- motion ---

MoveBy* MoveBy::create(float seconds, Point way) {
    auto action = timed<MoveBy>(seconds);
    action->m_way = way;
    return action;
}

void MoveBy::start(Node* target) {
    IntervalAction::start(target);
    m_from = target->getPosition();
}

void MoveBy::step(float progress) {
    getTarget()->setPosition(m_from + m_way * progress);
}

MoveTo* MoveTo::create(float seconds, Point end) {
    auto action = timed<MoveTo>(seconds);
    action->m_end = end;
    return action;
}

void MoveTo::start(Node* target) {
    MoveBy::start(target);
    // Needs m_from, which the base has just read from the node.
    m_way = m_end - m_from;
}

void MoveTo::step(float progress) {
    // The end is set as given, because m_from + m_way can miss it by a rounding error.
    if (progress == 1)
        getTarget()->setPosition(m_end);
    else
        MoveBy::step(progress);
}

ScaleTo* ScaleTo::create(float seconds, float scaleX, float scaleY) {
    auto action = timed<ScaleTo>(seconds);
    action->m_end = {scaleX, scaleY};
    return action;
}

void ScaleTo::start(Node* target) {
    IntervalAction::start(target);
    m_from = {target->getScaleX(), target->getScaleY()};
}

void ScaleTo::step(float progress) {
    Point scale = progress == 1 ? m_end : m_from + (m_end - m_from) * progress;
    getTarget()->setScaleX(scale.x);
    getTarget()->setScaleY(scale.y);
}

ScaleBy* ScaleBy::create(float seconds, float factorX, float factorY) {
    auto action = timed<ScaleBy>(seconds);
    action->m_factor = {factorX, factorY};
    return action;
}

void ScaleBy::start(Node* target) {
    ScaleTo::start(target);
    // Worked out from the scale at each start, so repeating multiplies again: a scale of 2 with
    // factor 1.5 goes to 3, then to 4.5.
    m_end = {m_from.x * m_factor.x, m_from.y * m_factor.y};
}

RotateTo* RotateTo::create(float seconds, float degrees) {
    auto action = timed<RotateTo>(seconds);
    action->m_end = degrees;
    return action;
}

void RotateTo::start(Node* target) {
    IntervalAction::start(target);
    m_from = target->getRotation();
    // The remainder lies between -180 and 180. From 350 to 10 the plain difference is -340, but
    // the way becomes 20.
    m_way = std::remainder(m_end - m_from, 360.f);
}

void RotateTo::step(float progress) {
    // In that example the steps approach 370, and the last one sets 10, the same direction.
    getTarget()->setRotation(progress == 1 ? m_end : m_from + m_way * progress);
}

RotateBy* RotateBy::create(float seconds, float degrees) {
    auto action = timed<RotateBy>(seconds);
    action->m_way = degrees;
    return action;
}

void RotateBy::start(Node* target) {
    IntervalAction::start(target);
    m_from = target->getRotation();
}

void RotateBy::step(float progress) {
    getTarget()->setRotation(m_from + m_way * progress);
}

FadeTo* FadeTo::create(float seconds, uint8_t opacity) {
    auto action = timed<FadeTo>(seconds);
    action->m_end = opacity;
    return action;
}

void FadeTo::start(Node* target) {
    IntervalAction::start(target);
    // For a node without an opacity m_from is not read, and step leaves the node alone.
    if (auto colored = as<Colored>(target)) m_from = colored->getOpacity();
}

void FadeTo::step(float progress) {
    // The sum is cut to a whole number: halfway from 255 to 0 it is 127.5, which sets 127.
    if (auto colored = as<Colored>(getTarget()))
        colored->setOpacity(uint8_t(float(m_from) + float(m_end - m_from) * progress));
}

FadeIn* FadeIn::create(float seconds) {
    auto action = timed<FadeIn>(seconds);
    action->m_end = 255;
    return action;
}

void FadeIn::start(Node* target) {
    FadeTo::start(target);
    // Replaces the opacity that the base has read, so the fade begins at 0 whatever the node had.
    m_from = 0;
}

IntervalAction* FadeIn::reverse() const {
    return FadeOut::create(getDuration());
}

FadeOut* FadeOut::create(float seconds) {
    // m_end keeps its initial 0, which is where this fade leads.
    return timed<FadeOut>(seconds);
}

// --- easing ---

Ease* Ease::create(IntervalAction* action, Curve curve, float rate) {
    if (!action) return nullptr;
    // The duration is copied now, and the Ease counts the time from then on.
    auto ease = timed<Ease>(action->getDuration());
    ease->m_action = action;
    ease->m_curve = curve;
    ease->m_rate = rate;
    return ease;
}

Ease* Ease::in(IntervalAction* action, float rate) {
    // With rate 2, half of the time gives a progress of 0.25.
    return create(
        action, [](float t, float power) { return std::pow(t, power); }, rate);
}

Ease* Ease::out(IntervalAction* action, float rate) {
    // The root is the inverse of the curve of in: with rate 2, a quarter of the time gives a
    // progress of 0.5.
    return create(
        action, [](float t, float power) { return std::pow(t, 1 / power); }, rate);
}

Ease* Ease::backOut(IntervalAction* action) {
    return create(action, [](float t, float) {
        constexpr float overshoot = 1.70158f;
        float back = t - 1;
        // At t = 0 this is -1 + 1 = 0 and at t = 1 it is 1. At t = 0.5 it is 0.25 * 0.35079 + 1,
        // about 1.088, already beyond the end.
        return back * back * ((overshoot + 1) * back + overshoot) + 1;
    });
}

void Ease::start(Node* target) {
    IntervalAction::start(target);
    m_action->start(target);
}

void Ease::stop() {
    m_action->stop();
    IntervalAction::stop();
}

void Ease::step(float progress) {
    // The inner step is called directly, past its advance. The end bypasses the curve, so that
    // actions which test for exactly 1 set their exact end.
    m_action->step(progress == 1 ? 1 : m_curve(progress, m_rate));
}

}  // namespace eng
