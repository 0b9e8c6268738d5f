/*
 * Runs callbacks after a delay, at the end of an armature's movement or at the end of a countdown.
 * The last two hang a helper node with a fixed tag under the owner or label; its update does the
 * waiting, and later calls find it by the tag. Both playOnce variants look the movement up and
 * meet in playMovement, which adds the helper before it starts the movement. The armature's event
 * merely clears a pointer, and the callback follows from the helper's next update.
 */
#include "components/Timing.h"

#include "SPArmature.h"
#include "action/Actions.h"
#include "components/NodeHelpers.h"
#include "managers/Shortcuts.h"
#include "utils/TimeUtil.h"

using namespace eng;

namespace {

/// A child of the owner until the armature's movement has ended or cannot end any more.
class MovementEnd : public Node {
public:
    static constexpr int kTag = 0x656e64;

    MovementEnd(sp::Armature* armature, std::function<void()> done)
        : m_armature(armature), m_done(std::move(done)) {
        // m_armature is null then, so the first update ends the wait.
        if (!armature) return;
        for (const char* event : {"complete", "loopComplete"})
            armature->getAnimation()->addObserver(this, &MovementEnd::onEnd, event);
    }
    void onEnter() override {
        Node::onEnter();
        scheduleUpdate();
    }
    void update(float) override {
        if (m_armature && m_armature->isRunning()) return;
        // The helper leaves before the callback runs, so a callback that plays the next movement
        // or calls stopWaiting on the same owner no longer meets it.
        takeOff();
        if (m_done) m_done();
    }
    void takeOff() {
        m_isLeaving = true;
        removeFromParent();
    }
    /// It stays when the owner is emptied: whoever waits must hear of the end.
    void removeFromParentAndCleanup(bool cleanup) override {
        if (m_isLeaving) Node::removeFromParentAndCleanup(cleanup);
    }

private:
    void onEnd(sp::Armature*, std::string_view, std::string_view) { m_armature = nullptr; }
    WeakRef<sp::Armature> m_armature;
    std::function<void()> m_done;
    bool m_isLeaving = false;
};

sp::AnimationData* movementsOf(sp::Armature* armature) {
    return armature && armature->getAnimation() ? armature->getAnimation()->getAnimationData() : nullptr;
}

void playMovement(Node* owner, sp::Armature* armature, sp::MovementData* movement,
                  std::function<void()> done) {
    if (!owner) return;
    owner->addChild(make<MovementEnd>(movement ? armature : nullptr, std::move(done)), 0, MovementEnd::kTag);
    if (!movement) return;
    // No test of the armature is needed: a movement was found, and movementsOf yields none without
    // an armature and its animation.
    armature->getAnimation()->play(movement->getName(), -1, -1, true);
}

/// A child of the label that it writes.
class Countdown : public Node {
public:
    static constexpr int kTag = 0x74696d65;

    Countdown(uint32_t endTime, std::function<void()> onEnd, CountdownText text)
        : m_endTime(endTime),
          m_left(secondsUntil(endTime)),
          m_onEnd(std::move(onEnd)),
          m_text(std::move(text)) {}

    void write() {
        setLabel(getParent(), m_text ? m_text(m_left) : TimeUtil::getSeconds2String(int32_t(m_left)));
    }
    void onEnter() override {
        Node::onEnter();
        // For a time that is already over update never starts, so onEnd is not called. The same
        // holds when the label enters the scene again after reaching 0.
        if (m_left > 0) scheduleUpdate();
    }
    void update(float) override {
        const uint32_t left = secondsUntil(m_endTime);
        // exchange stores the new value and hands back the old one. With 5 seconds left, each
        // frame returns here until the value is 4, and then the text is written once.
        if (left == std::exchange(m_left, left)) return;
        write();
        if (left > 0) return;
        unscheduleUpdate();
        if (m_onEnd) m_onEnd();
    }

private:
    uint32_t m_endTime, m_left;
    std::function<void()> m_onEnd;
    CountdownText m_text;
};

}  // namespace

void callAfter(Node* node, float seconds, std::function<void()> function, int tag) {
    if (!node) return;
    // Calls without a tag do not replace one another.
    if (tag != Node::kNoTag) node->stopActionByTag(tag);
    auto call = Call::create([function = std::move(function)](Node*) {
        if (function) function();
    });
    auto action = Sequence::create({Delay::create(seconds), call});
    action->setTag(tag);
    node->runAction(action);
}

void playOnce(Node* owner, sp::Armature* armature, std::string_view movement, std::function<void()> done) {
    auto movements = movementsOf(armature);
    playMovement(owner, armature, movements ? movements->getMovement(movement) : nullptr, std::move(done));
}

void playOnce(Node* owner, sp::Armature* armature, int movement, std::function<void()> done) {
    auto movements = movementsOf(armature);
    playMovement(owner, armature, movements ? movements->getMovementByIndex(movement) : nullptr,
                 std::move(done));
}

void playAndRemove(Node* parent, sp::Armature* effect, std::function<void()> done) {
    // The effect must be in the parent before the wait starts, because update takes an armature
    // that is not running for one that has ended.
    if (parent && effect) parent->addChild(effect);
    playOnce(parent, effect, 0, [shown = WeakRef<Node>(effect), done = std::move(done)] {
        if (shown) shown->removeFromParent();
        if (done) done();
    });
}

void stopWaiting(Node* owner) {
    // Several waits can share the tag, so this repeats until none is found. It needs takeOff, as a
    // plain removal is ignored and the loop would not end. An effect from playAndRemove stays in
    // its parent, since its callback is dropped.
    while (auto end = as<MovementEnd>(owner ? owner->getChildByTag(MovementEnd::kTag) : nullptr))
        end->takeOff();
}

void showCountdown(Node* label, uint32_t endTime, std::function<void()> onEnd, CountdownText text) {
    if (!label) return;
    stopCountdown(label);
    auto countdown = make<Countdown>(endTime, std::move(onEnd), std::move(text));
    // Added before write is called, because write reaches the label through getParent.
    label->addChild(countdown, 0, Countdown::kTag);
    countdown->write();
}

void stopCountdown(Node* label) {
    if (Node* countdown = label ? label->getChildByTag(Countdown::kTag) : nullptr)
        countdown->removeFromParent();
}
