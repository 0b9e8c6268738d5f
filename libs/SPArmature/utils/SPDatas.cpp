/*
 * Edits the decoded data and turns sparse keys into frames ready for playing. fillFrameDatas takes
 * the difference of neighbouring keys from subtract and lets tweenNodeTo place a frame at each
 * step between them. getNotes then compares neighbouring frames, so that a player can tell what
 * changes and when. The remaining functions keep durations and name lists in step with what is
 * added or removed.
 */
#include "utils/SPDatas.h"

#include <algorithm>
#include <numbers>

#include "SPBone.h"
#include "utils/SPTransformHelp.h"

namespace sp {

namespace {

// Corrects by one full turn at most, which is enough for differences within three half turns. From
// 3 to -3 radians the difference is -6, which becomes about 0.28.
float shortWay(float angle) {
    constexpr double pi = std::numbers::pi;
    if (angle > pi) angle = float(angle - 2 * pi);
    if (angle < -pi) angle = float(angle + 2 * pi);
    return angle;
}

bool isSamePose(const Node& a, const Node& b) {
    // Exact comparison is enough for frames between equal keys, since their difference is zero and
    // adds nothing.
    return a.x == b.x && a.y == b.y && a.skewX == b.skewX && a.skewY == b.skewY && a.scaleX == b.scaleX &&
           a.scaleY == b.scaleY && a.pivotX == b.pivotX && a.pivotY == b.pivotY;
}

bool isSameColor(const Node& a, const Node& b) {
    return a.r == b.r && a.g == b.g && a.b == b.b && a.a == b.a;
}

}  // namespace

void Node::subtract(const Node* from, const Node* to) {
    x = to->x - from->x;
    y = to->y - from->y;
    scaleX = to->scaleX - from->scaleX;
    scaleY = to->scaleY - from->scaleY;
    skewX = shortWay(to->skewX - from->skewX);
    skewY = shortWay(to->skewY - from->skewY);
    pivotX = to->pivotX - from->pivotX;
    pivotY = to->pivotY - from->pivotY;
    // Without colour on either side the colour fields stay as they were, and tweenNodeTo ignores
    // them because useColor is false. The flag is only raised here, so the target must be a fresh
    // node.
    if (!from->useColor && !to->useColor) return;
    r = int16_t(to->r - from->r);
    g = int16_t(to->g - from->g);
    b = int16_t(to->b - from->b);
    a = int16_t(to->a - from->a);
    useColor = true;
}

void FrameData::copy(const FrameData* other) {
    Node::copy(other);
    duration = other->duration;
    displayIndex = other->displayIndex;
}

std::string DisplayData::changeDisplayToTexture(std::string_view name) {
    // Without a "." rfind gives npos and the whole name stays. "arm.v2.png" becomes "arm.v2".
    return std::string(name.substr(0, name.rfind('.')));
}

void MovementBoneData::insertFrameDataAtIndex(size_t index, const FrameData& frame) {
    duration += frame.duration;
    // An index past the end appends.
    frameDatas.insert(frameDatas.begin() + ptrdiff_t(std::min(index, frameDatas.size())), frame);
}

void MovementBoneData::removeFrameData(size_t index) {
    if (index >= frameDatas.size()) return;
    duration -= frameDatas[index].duration;
    frameDatas.erase(frameDatas.begin() + ptrdiff_t(index));
}

const std::vector<FrameNotes>& MovementBoneData::getNotes() {
    if (m_notes.size() == frameDatas.size()) return m_notes;
    m_notes.assign(frameDatas.size(), {});
    // Goes backwards because a frame equal to its successor takes over that one's nextChange. For
    // frames A A B B the last two get kNever, the second gets 2, and the first inherits 2. Frame 0
    // has no predecessor and keeps its change flags true.
    for (size_t i = frameDatas.size(); i-- > 0;) {
        const FrameData& frame = frameDatas[i];
        m_notes[i].turn = TransformHelp::turn(&frame);
        if (i + 1 == frameDatas.size()) continue;
        const FrameData& next = frameDatas[i + 1];
        FrameNotes& nextNotes = m_notes[i + 1];
        nextNotes.changesPose = !isSamePose(frame, next);
        nextNotes.changesColor = !isSameColor(frame, next);
        const bool changes = nextNotes.changesPose || nextNotes.changesColor || frame.zOrder != next.zOrder ||
                             frame.displayIndex != next.displayIndex || frame.movement != next.movement;
        m_notes[i].nextChange = changes ? int32_t(i + 1) : nextNotes.nextChange;
    }
    return m_notes;
}

void MovementBoneData::tweenNodeTo(float t, const FrameData& from, const Node* difference, FrameData& out) {
    out.copy(&from);
    // The copy brought the key's whole duration along, but this frame stands for a single one.
    out.duration = 1;
    if (!difference) return;
    out.x = from.x + difference->x * t;
    out.y = from.y + difference->y * t;
    out.scaleX = from.scaleX + difference->scaleX * t;
    out.scaleY = from.scaleY + difference->scaleY * t;
    out.skewX = from.skewX + difference->skewX * t;
    out.skewY = from.skewY + difference->skewY * t;
    if (!difference->useColor) return;
    out.useColor = true;
    // The conversion cuts off the fraction: from 255 with a difference of -255, t = 0.5 gives 127.
    out.r = int16_t(float(from.r) + float(difference->r) * t);
    out.g = int16_t(float(from.g) + float(difference->g) * t);
    out.b = int16_t(float(from.b) + float(difference->b) * t);
    out.a = int16_t(float(from.a) + float(difference->a) * t);
}

void MovementBoneData::fillFrameDatas() {
    // The keys move to a list of their own, so references to them hold while frameDatas grows.
    std::vector<FrameData> keys = std::exchange(frameDatas, {});
    frameDatas.reserve(size_t(std::max(duration, 0)));
    bool wasColored = false;
    for (size_t i = 0; i < keys.size(); ++i) {
        const FrameData& key = keys[i];
        Node difference;
        bool isLast = i + 1 == keys.size();
        if (!isLast) difference.subtract(&key, &keys[i + 1]);

        // A key with x = 0 and duration 4 before one with x = 8 gives 0, 2, 4 and 6; t never
        // reaches 1, as the next key brings its own value. The last key is repeated unchanged, and
        // a key of duration 0 yields no frame.
        for (int k = 0; k < key.duration; ++k) {
            FrameData& frame = frameDatas.emplace_back();
            tweenNodeTo(float(k) / float(key.duration), key, isLast ? nullptr : &difference, frame);
            // The first frame after a tinted stretch carries its colour too, or the tint would stay.
            if (k == 0 && wasColored) frame.useColor = true;
            if (k == key.duration - 1) wasColored = frame.useColor;
        }
    }
    duration = int32_t(frameDatas.size());
}

void MovementData::addMovementBoneData(Bone* bone, MovementBoneData* data) {
    // The name must be set first, for it is the key in the dictionary.
    if (data->name.empty() && bone) data->name = bone->getName();
    movBoneDataDic->set(data->name, data);
}

void MovementData::removeMovementBoneData(Bone* bone) {
    movBoneDataDic->remove(bone->getName());
}

void AnimationData::addMovement(MovementData* movement) {
    movementDic->set(movement->name, movement);
    movNames.push_back(movement->name);
}

void AnimationData::removeMovement(std::string_view movement) {
    auto found = std::find(movNames.begin(), movNames.end(), movement);
    // The name may be a view of what goes now.
    movementDic->remove(movement);
    // The dictionary's removal does not touch movNames, so the place found before it still holds.
    if (found != movNames.end()) movNames.erase(found);
}

MovementData* AnimationData::getMovementByIndex(int index) const {
    return index >= 0 && size_t(index) < movNames.size() ? getMovement(movNames[size_t(index)]) : nullptr;
}

}  // namespace sp
