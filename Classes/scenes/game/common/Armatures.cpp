/*
 * Wraps the loading of armatures, the lookup and timing of their movements, and the replacing of
 * what their bones show. The movement functions share one null-tolerant lookup, so a missing
 * armature and a missing movement look the same to the caller.
 */
#include "scenes/game/common/Armatures.h"

#include "display/SPContainer.h"
#include "managers/AnalyticsManager.h"
#include "utils/SPArmatureDataManager.h"

using sp::Armature;
using sp::MovementData;

namespace {

sp::AnimationData* movementsOf(const Armature* armature) {
    return armature ? armature->getAnimation()->getAnimationData() : nullptr;
}

}  // namespace

void reportMissing(const std::string& message) {
    analytics()->logErrorWithMsg(message, kErrorResource);
}

Armature* loadArmature(const std::string& path, const std::string& skeleton, std::string_view name) {
    auto files = sp::ArmatureDataManager::sharedArmatureDataManager();
    // The cache is asked for the file and the skeleton together, so another skeleton is checked
    // for itself.
    if (!files->hasCache(path, skeleton)) files->addArmatureFileInfo(path, skeleton);
    return Armature::create(skeleton, name);
}

MovementData* movementOf(const Armature* armature, int index) {
    auto movements = movementsOf(armature);
    return movements ? movements->getMovementByIndex(index) : nullptr;
}

MovementData* movementOf(const Armature* armature, std::string_view name) {
    auto movements = movementsOf(armature);
    return movements ? movements->getMovement(name) : nullptr;
}

// A movement implies an armature here, so only the movement is tested; pass one that belongs to
// this armature. A duration of 30 with an internal step of 1/60 and a scale of 0.5 gives 30 / 60 /
// 0.5 = 1 second.
float lengthOf(const Armature* armature, const MovementData* movement) {
    if (!movement) return 0;
    const sp::Animation* clock = armature->getAnimation();
    return float(movement->duration * clock->getAnimationInternal() / clock->getAnimationScale());
}

bool playMovement(Armature* armature, int index) {
    // Checked first, so that playByIndex is not given an index that the armature lacks.
    if (!movementOf(armature, index)) return false;
    armature->getAnimation()->playByIndex(index, -1, -1, true);
    return true;
}

void showInBone(Armature* armature, std::string_view boneName, eng::Sprite* picture) {
    sp::Bone* bone = armature ? armature->getBone(boneName) : nullptr;
    if (bone && picture) bone->replaceDisplayAt(picture, 0);
}

void putInBone(Armature* armature, std::string_view boneName, Node* node) {
    sp::Bone* bone = armature ? armature->getBone(boneName) : nullptr;
    if (!bone || !node) return;
    // The container becomes the bone's display in place of the node, which leaves the node's own
    // anchor and position untouched inside it. Cascading opacity is what passes the bone's fading
    // on to the node.
    auto container = sp::SPContainer::create(armature->getRenderType());
    container->setCascadeOpacityEnabled(true);
    container->addChild(node);
    bone->replaceDisplayAt(container, 0);
}
