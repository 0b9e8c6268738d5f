// What happens later. It all runs on a node: it waits while that is off the scene and never outlives it, so
// the functions may capture the node's `this`.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "scene/Node.h"

namespace sp {
class Armature;
}

/// In frame time. `stopActionByTag` takes it back, and so does a later call with the same tag.
void callAfter(eng::Node* node, float seconds, std::function<void()> function, int tag = eng::Node::kNoTag);
template <class T, class Base>
void callAfter(T* node, float seconds, void (Base::*function)(), int tag = eng::Node::kNoTag) {
    callAfter(
        node, seconds, [node, function] { (node->*function)(); }, tag);
}

/// Plays a movement from its start and calls back once, whatever happens: at its end, after its first round
/// if it loops, or with the next frame when the armature or the movement is missing or off the scene. It
/// waits while the owner is away, even if that has lost its actions; only `stopWaiting` takes it back.
void playOnce(eng::Node* owner, sp::Armature* armature, std::string_view movement,
              std::function<void()> done);
void playOnce(eng::Node* owner, sp::Armature* armature, int movement, std::function<void()> done);
/// Shows an effect in the parent for one run of its first movement.
void playAndRemove(eng::Node* parent, sp::Armature* effect, std::function<void()> done = nullptr);
/// For what was played on this owner or in this parent, nothing happens at its end any more.
void stopWaiting(eng::Node* owner);

/// The text for the seconds that are left.
using CountdownText = std::function<std::string(uint32_t seconds)>;

/// Lets a label count down to a time on the server's clock, as "01:02:05" unless `text` says otherwise, in
/// place of any earlier countdown. `onEnd` is called when it reaches 0, but not for a time that is over
/// already; it lives as long as the label.
void showCountdown(eng::Node* label, uint32_t endTime, std::function<void()> onEnd = nullptr,
                   CountdownText text = nullptr);
/// The label keeps its last text.
void stopCountdown(eng::Node* label);
