#include "utils/SPDatas.h"

#include <algorithm>
#include <numbers>

#include "SPBone.h"

namespace sp {

namespace {

float shortWay(float angle) {
    constexpr double pi = std::numbers::pi;
    if (angle > pi) angle = float(angle - 2 * pi);
    if (angle < -pi) angle = float(angle + 2 * pi);
    return angle;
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
    return std::string(name.substr(0, name.rfind('.')));
}

void MovementBoneData::insertFrameDataAtIndex(size_t index, FrameData* frame) {
    frameDatas->insert(frame, index);
    duration += frame->duration;
}

void MovementBoneData::removeFrameData(size_t index) {
    if (auto frame = getFrameData(index)) duration -= frame->duration;
    frameDatas->removeAt(index);
}

void MovementBoneData::tweenNodeTo(float t, const FrameData* from, const Node* difference, FrameData* out) {
    out->copy(from);
    out->duration = 1;
    if (!difference) return;
    out->x = from->x + difference->x * t;
    out->y = from->y + difference->y * t;
    out->scaleX = from->scaleX + difference->scaleX * t;
    out->scaleY = from->scaleY + difference->scaleY * t;
    out->skewX = from->skewX + difference->skewX * t;
    out->skewY = from->skewY + difference->skewY * t;
    if (!difference->useColor) return;
    out->useColor = true;
    out->r = int16_t(float(from->r) + float(difference->r) * t);
    out->g = int16_t(float(from->g) + float(difference->g) * t);
    out->b = int16_t(float(from->b) + float(difference->b) * t);
    out->a = int16_t(float(from->a) + float(difference->a) * t);
}

void MovementBoneData::fillFrameDatas() {
    eng::Ref<eng::Array> keys = std::exchange(frameDatas, eng::Ref<eng::Array>::adopt(new eng::Array));
    duration = 0;
    bool wasColored = false;
    for (size_t i = 0; i < keys->count(); ++i) {
        auto key = static_cast<FrameData*>(keys->at(i));
        Node difference;
        auto next = static_cast<FrameData*>(keys->at(i + 1));
        if (next) difference.subtract(key, next);

        for (int k = 0; k < key->duration; ++k) {
            auto frame = eng::Ref<FrameData>::adopt(new FrameData);
            tweenNodeTo(float(k) / float(key->duration), key, next ? &difference : nullptr, frame);
            // The first frame after a tinted stretch carries its colour too, or the tint would stay.
            if (k == 0 && wasColored) frame->useColor = true;
            addFrameData(frame);
            if (k == key->duration - 1) wasColored = frame->useColor;
        }
    }
}

void MovementData::addMovementBoneData(Bone* bone, MovementBoneData* data) {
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
    if (found != movNames.end()) movNames.erase(found);
}

MovementData* AnimationData::getMovementByIndex(int index) const {
    return index >= 0 && size_t(index) < movNames.size() ? getMovement(movNames[size_t(index)]) : nullptr;
}

}  // namespace sp
