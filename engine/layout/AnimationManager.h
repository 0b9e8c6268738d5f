#pragma once

#include <optional>
#include <string>
#include <vector>

#include "action/Action.h"
#include "core/Array.h"
#include "core/Geometry.h"
#include "layout/LayoutFormat.h"
#include "scene/ColorNode.h"

namespace eng {

class AnimationManager;

/// A stretch of time that the timelines of a layout have keys for.
class AnimationSequence : public Object {
public:
    static constexpr int kNone = -1;

    int getSequenceId() const { return m_id; }
    void setSequenceId(int id) { m_id = id; }
    const std::string& getName() const { return m_name; }
    void setName(std::string_view name) { m_name = name; }
    float getDuration() const { return m_duration; }
    void setDuration(float seconds) { m_duration = seconds; }
    /// The sequence that follows, or `kNone`.
    int getChainedSequenceId() const { return m_chained; }
    void setChainedSequenceId(int id) { m_chained = id; }

private:
    std::string m_name;
    float m_duration = 0;
    int m_id = kNone;
    int m_chained = kNone;
};

/// How one property of one node changes during a sequence.
class Timeline : public Object {
public:
    enum class Property : uint8_t { Position, Scale, Rotation, Skew, Opacity, Color, Visible, SpriteFrame };
    /// Points, scales and skews use two numbers, colours three, all else one; sprite frames the object.
    struct Value {
        float numbers[3] = {};
        Ref<Object> object;
        bool operator==(const Value&) const = default;
    };
    struct Key {
        float time;
        layout::Easing easing;
        Value value;
    };

    static std::optional<Property> propertyNamed(std::string_view name);

    Timeline(int sequenceId, Property property) : m_sequence(sequenceId), m_property(property) {}
    int getSequenceId() const { return m_sequence; }
    Property getProperty() const { return m_property; }
    /// Keys come in the order of their times.
    void addKey(Key key);
    Value at(float time) const;
    /// From then on the value stays; 0 if it never changes.
    float getLastChange() const { return m_lastChange; }

private:
    int m_sequence;
    Property m_property;
    std::vector<Key> m_keys;
    float m_lastChange = 0;
};

/// Hears when a sequence ended by itself.
class AnimationDelegate {
public:
    virtual ~AnimationDelegate() = default;
    virtual void completedAnimationSequence(AnimationManager* manager, const std::string& name) = 0;
};

/// Plays the sequences of one layout file, one at a time, while its root node is on the scene. Properties
/// that the played sequence has no keys for go back to what the layout gave them. Once a property has reached
/// its last value it is free: what others then make of it lasts until a sequence changes it again.
class AnimationManager : public Object {
public:
    /// The manager that was stored as the node's user object.
    static AnimationManager* pickFromNode(Node* node);

    Node* getRootNode() const { return m_root; }
    void setRootNode(Node* node) { m_root = node; }
    /// The size that the root's place and measures in percent refer to.
    Size getRootContainerSize() const { return m_rootContainerSize; }
    void setRootContainerSize(Size size) { m_rootContainerSize = size; }
    Size getContainerSize(Node* node) const;
    Object* getOwner() const { return m_owner; }
    void setOwner(Object* owner) { m_owner = owner; }
    AnimationDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(AnimationDelegate* delegate) { m_delegate = delegate; }

    Array* getSequences() const { return m_sequences; }
    AnimationSequence* getSequence(int id) const;
    int getAutoPlaySequenceId() const { return m_autoPlay; }
    void setAutoPlaySequenceId(int id) { m_autoPlay = id; }
    /// Empty while nothing plays.
    std::string getRunningSequenceName() const;

    void addNode(Node* node, Timeline* timeline);
    /// What the property goes back to: a number, or a text such as "{10, 20}".
    void setBaseValue(Object* value, Node* node, std::string_view property);

    /// Goes over from the present look to the start of the sequence in `tweenDuration` seconds, then plays
    /// it.
    void runAnimations(std::string_view name, float tweenDuration = 0);
    void runAnimationsForSequenceIdTweenDuration(int id, float tweenDuration);

private:
    class Playback;
    struct Track {
        WeakRef<Node> node;
        Colored* colored = nullptr;
        Timeline::Property property = {};
        Timeline::Value base, start;
        std::vector<Ref<Timeline>> timelines;
        Timeline* playing = nullptr;
        bool settled = false;

        Timeline::Value get() const;
        void set(const Timeline::Value& value) const;
    };

    Track& track(Node* node, Timeline::Property property);
    void play(AnimationSequence* sequence, float time);
    void show(float time);
    float advance(float seconds);

    WeakRef<Node> m_root;
    WeakRef<Object> m_owner;
    WeakRef<AnimationDelegate> m_delegate;
    Size m_rootContainerSize;
    Ref<Array> m_sequences = Array::create();
    std::vector<Track> m_tracks;
    int m_autoPlay = AnimationSequence::kNone;

    Ref<AnimationSequence> m_running;
    WeakRef<Action> m_playback;
    float m_time = 0, m_tween = 0;
};

}  // namespace eng
