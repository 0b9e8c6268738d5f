#include "layout/AnimationManager.h"

#include <cmath>
#include <utility>

#include "core/Values.h"
#include "graphics/Sprite.h"

namespace eng {

namespace {

float ease(layout::Easing easing, float t) {
    using enum layout::Easing;
    switch (easing) {
        case Linear:
            return t;
        case Hold:
            return 0;
        case In:
            return t * t;
        case Out:
            return t * (2 - t);
        case InOut:
            return t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
        case BackOut: {
            constexpr float overshoot = 1.70158f;
            float back = t - 1;
            return back * back * ((overshoot + 1) * back + overshoot) + 1;
        }
    }
    return t;
}

/// Objects and visibility change at the end of the way.
Timeline::Value blend(Timeline::Property property, const Timeline::Value& from, const Timeline::Value& to,
                      float t) {
    if (t >= 1) return to;
    if (property == Timeline::Property::Visible) return from;
    Timeline::Value value = from;
    for (int i = 0; i < 3; ++i) value.numbers[i] += (to.numbers[i] - from.numbers[i]) * t;
    return value;
}

uint8_t toByte(float value) {
    return uint8_t(std::lround(std::clamp(value, 0.0f, 255.0f)));
}

}  // namespace

std::optional<Timeline::Property> Timeline::propertyNamed(std::string_view name) {
    constexpr std::string_view names[] = {"position", "scale", "rotation", "skew",
                                          "opacity",  "color", "visible",  "spriteFrame"};
    auto found = std::find(std::begin(names), std::end(names), name);
    if (found == std::end(names)) return std::nullopt;
    return Property(found - names);
}

void Timeline::addKey(Key key) {
    if (!m_keys.empty() && key.value != m_keys.back().value) m_lastChange = key.time;
    m_keys.push_back(std::move(key));
}

Timeline::Value Timeline::at(float time) const {
    if (m_keys.empty()) return {};
    auto next =
        std::find_if(m_keys.begin(), m_keys.end(), [time](const Key& key) { return key.time > time; });
    if (next == m_keys.begin()) return next->value;
    const Key& key = next[-1];
    if (next == m_keys.end()) return key.value;
    float way = (time - key.time) / (next->time - key.time);
    return blend(m_property, key.value, next->value, ease(key.easing, way));
}

Timeline::Value AnimationManager::Track::get() const {
    using enum Timeline::Property;
    if (!node) return {};
    switch (property) {
        case Position:
            return {{node->getPositionX(), node->getPositionY()}, {}};
        case Scale:
            return {{node->getScaleX(), node->getScaleY()}, {}};
        case Rotation:
            return {{node->getRotation()}, {}};
        case Skew:
            return {{node->getSkewX(), node->getSkewY()}, {}};
        case Opacity:
            return {{colored ? float(colored->getOpacity()) : 255}, {}};
        case Color: {
            Color3 color = colored ? colored->getColor() : Color3();
            return {{float(color.r), float(color.g), float(color.b)}, {}};
        }
        case Visible:
            return {{float(node->isVisible())}, {}};
        case SpriteFrame: {
            auto sprite = as<Sprite>(node.get());
            return {{}, sprite ? sprite->getSpriteFrame() : nullptr};
        }
    }
    return {};
}

void AnimationManager::Track::set(const Timeline::Value& value) const {
    using enum Timeline::Property;
    if (!node) return;
    const float* numbers = value.numbers;
    switch (property) {
        case Position:
            return node->setPosition(numbers[0], numbers[1]);
        case Scale:
            node->setScaleX(numbers[0]);
            return node->setScaleY(numbers[1]);
        case Rotation:
            return node->setRotation(numbers[0]);
        case Skew:
            node->setSkewX(numbers[0]);
            return node->setSkewY(numbers[1]);
        case Opacity:
            if (colored) colored->setOpacity(toByte(numbers[0]));
            return;
        case Color:
            if (colored) colored->setColor({toByte(numbers[0]), toByte(numbers[1]), toByte(numbers[2])});
            return;
        case Visible:
            return node->setVisible(numbers[0] != 0);
        case SpriteFrame:
            auto sprite = as<Sprite>(node.get());
            auto frame = as<eng::SpriteFrame>(value.object.get());
            if (sprite && frame) sprite->setSpriteFrame(frame);
    }
}

/// Steps the manager while the root node is on the scene.
class AnimationManager::Playback : public Action {
public:
    explicit Playback(AnimationManager* manager) : m_manager(manager) {}
    float advance(float seconds) override {
        return m_manager->m_playback == this ? m_manager->advance(seconds) : seconds;
    }

private:
    Ref<AnimationManager> m_manager;
};

AnimationManager* AnimationManager::pickFromNode(Node* node) {
    return node ? as<AnimationManager>(node->getUserObject()) : nullptr;
}

Size AnimationManager::getContainerSize(Node* node) const {
    Node* parent = node && node != m_root ? node->getParent() : nullptr;
    return parent ? parent->getContentSize() : m_rootContainerSize;
}

AnimationSequence* AnimationManager::getSequence(int id) const {
    for (auto sequence : m_sequences->each<AnimationSequence>())
        if (sequence && sequence->getSequenceId() == id) return sequence;
    return nullptr;
}

std::string AnimationManager::getRunningSequenceName() const {
    return m_running && m_playback ? m_running->getName() : std::string();
}

AnimationManager::Track& AnimationManager::track(Node* node, Timeline::Property property) {
    for (Track& track : m_tracks)
        if (track.node == node && track.property == property) return track;
    Track& track = m_tracks.emplace_back();
    track.node = node;
    track.colored = as<Colored>(node);
    track.property = property;
    track.base = track.get();
    return track;
}

void AnimationManager::addNode(Node* node, Timeline* timeline) {
    if (node && timeline) track(node, timeline->getProperty()).timelines.push_back(timeline);
}

void AnimationManager::setBaseValue(Object* value, Node* node, std::string_view name) {
    auto property = Timeline::propertyNamed(name);
    if (!node || !property) return;
    Timeline::Value& base = track(node, *property).base;
    if (auto text = as<String>(value)) {
        Point point = toPoint(text->get());
        base = {{point.x, point.y}, {}};
    } else if (auto number = as<Float>(value)) {
        base = {{number->get()}, {}};
    } else if (auto whole = as<Integer>(value)) {
        base = {{float(whole->get())}, {}};
    } else if (auto flag = as<Bool>(value)) {
        base = {{float(flag->get())}, {}};
    } else {
        base.object = value;
    }
}

void AnimationManager::runAnimations(std::string_view name, float tweenDuration) {
    for (auto sequence : m_sequences->each<AnimationSequence>())
        if (sequence && sequence->getName() == name)
            return runAnimationsForSequenceIdTweenDuration(sequence->getSequenceId(), tweenDuration);
}

void AnimationManager::runAnimationsForSequenceIdTweenDuration(int id, float tweenDuration) {
    AnimationSequence* sequence = getSequence(id);
    if (!sequence || !m_root) return;
    m_root->stopAction(m_playback);
    for (Track& track : m_tracks) {
        track.start = track.get();
        track.settled = false;
    }
    m_tween = std::max(tweenDuration, 0.0f);
    play(sequence, -m_tween);
    auto playback = make<Playback>(this);
    m_playback = playback;
    m_root->runAction(playback);
}

void AnimationManager::play(AnimationSequence* sequence, float time) {
    m_running = sequence;
    m_time = time;
    for (Track& track : m_tracks) {
        Timeline* before = std::exchange(track.playing, nullptr);
        for (Timeline* timeline : track.timelines)
            if (timeline->getSequenceId() == sequence->getSequenceId()) track.playing = timeline;
        // A sequence that repeats itself does not say again what it never changes.
        if (track.playing != before || (before && before->getLastChange() > 0)) track.settled = false;
    }
    show(time);
}

void AnimationManager::show(float time) {
    for (Track& track : m_tracks) {
        if (track.settled) continue;
        Timeline::Value value = track.playing ? track.playing->at(time) : track.base;
        track.set(time < 0 ? blend(track.property, track.start, value, 1 + time / m_tween) : value);
        track.settled = time >= 0 && (!track.playing || time >= track.playing->getLastChange());
    }
}

float AnimationManager::advance(float seconds) {
    Ref<AnimationSequence> ended = m_running;
    m_time += seconds;
    show(std::min(m_time, ended->getDuration()));
    float over = m_time - ended->getDuration();
    if (over < 0) return Action::kGoesOn;

    m_running = nullptr;
    if (Ref<Object> hold = as<Object>(m_delegate.get()))
        m_delegate->completedAnimationSequence(this, ended->getName());
    AnimationSequence* next = getSequence(ended->getChainedSequenceId());
    // The delegate may have started another one.
    if (m_running || !next) return over;
    play(next, next->getDuration() > 0 ? std::fmod(over, next->getDuration()) : 0);
    return Action::kGoesOn;
}

}  // namespace eng
