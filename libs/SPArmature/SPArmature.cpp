/*
 * Builds a figure of bones from a skeleton's loaded data, moves it with its animation and keeps
 * the bones' depth. init looks the data up, then makes the batch node and the bones. In update the
 * animation goes first, then the bones, stepped from the root bone; if their order has changed,
 * the outermost armature numbers them anew, with those of its child armatures. The root bone is in
 * neither m_pBoneDic nor m_pBoneList, so whatever goes through forBones leaves it out.
 */
#include "SPArmature.h"

#include <algorithm>

#include "core/Log.h"
#include "display/SPBatchNode.h"
#include "utils/SPArmatureDataManager.h"
#include "utils/SPBatchNodeManager.h"

namespace sp {

// Plain pointers by sort id, which own nothing; the destructor takes its entry out.
std::map<int, const Armature*> Armature::m_sArmatureMap;
int Armature::m_siMaxArmatureZorder = 0;

namespace {
// Both the limit for armatures with an id and the distance between two z orders in setZOrder, so
// that ids fit in between.
constexpr int kMostSortIds = 1000;
}

Armature* Armature::create(std::string_view skeletonName, std::string_view armatureName,
                           RENDER_TYPE renderType, bool restoreScale, _ArmatureFileInfo* fileInfo) {
    return eng::create<Armature>(&Armature::init, skeletonName, armatureName, renderType, restoreScale,
                                 fileInfo);
}

Armature::Armature() : m_pAnimation(Animation::create(this)), m_pRootBone(Bone::create()) {
    m_pRootBone->setArmature(this);
    m_pRootBone->setRootBone(true);
    m_pRootBone->setIgnoreMovementBoneData(true);
}

bool Armature::init(std::string_view skeletonName, std::string_view armatureName, RENDER_TYPE renderType,
                    bool restoreScale, _ArmatureFileInfo* fileInfo) {
    auto manager = ArmatureDataManager::sharedArmatureDataManager();
    m_skeletonName = skeletonName;
    m_name = armatureName;
    m_renderType = renderType;
    m_restoreScale = restoreScale;
    m_pRootBone->setName(m_name + "_root_bone");
    m_textureDatas = manager->getTextureDatas(skeletonName);

    // Without a name the armature stays bare: no animation data, no batch node and no bones
    // besides the root.
    if (!m_name.empty()) {
        m_fileInfo = fileInfo ? fileInfo : manager->getArmatureFileInfo(skeletonName);
        AnimationData* animation = manager->getAnimationData(skeletonName, m_name);
        if (!eng::check(m_fileInfo && animation, "AnimationData not exist! ")) return false;
        m_fileScale = m_fileInfo->exportScale;
        m_pAnimation->setAnimationInternal(m_fileInfo->animationInterval);
        // The armature's own clock gets the same interval as the animation, so that both count the
        // same frames.
        m_tweenClock.setAnimationInternal(m_fileInfo->animationInterval);
        m_pAnimation->setAnimationData(animation);
        // Needs m_fileInfo for the image. makeBones in turn needs the animation data set above,
        // for the first pose.
        makeBatchNode();
        m_armatureData = manager->getArmatureData(skeletonName, m_name);
        if (eng::check(m_armatureData, "ArmatureData not exist!")) makeBones();
    }
    takeSortId();
    return true;
}

Armature::~Armature() {
    // An armature that got no id of its own may find another's entry here, hence the comparison.
    if (auto found = m_sArmatureMap.find(m_sortId); found != m_sArmatureMap.end() && found->second == this)
        m_sArmatureMap.erase(found);
    // Whoever still holds a part of the armature must not reach it any more.
    forBones([](Bone* bone) { bone->setArmature(nullptr); });
    if (m_pRootBone) m_pRootBone->setArmature(nullptr);
    if (m_pAnimation) m_pAnimation->m_armature = nullptr;
    for (Armature* child : m_pChildArmature.each<Armature>()) child->m_parentArmature = nullptr;
    eng::trace("~Armature %p", static_cast<void*>(this));
}

void Armature::makeBatchNode() {
    if (m_renderType == RENDER_MAX) return;
    const std::string& image = m_fileInfo->imagePath;
    const bool isBatched = m_renderType != ZORDER && !image.empty();
    BatchNode* batch = nullptr;
    if (isBatched && m_renderType == BATCHNODE_VERTEXZ)
        batch = BatchNodeManager::sharedBatchNodeManager()->getBatchNode(image);
    // A batch node from the manager serves several armatures and is not added as a child. Other
    // methods tell the two cases apart by whether the node's parent is this armature.
    const bool isShared = batch;
    if (isBatched && !batch) batch = BatchNode::create(image);
    if (batch) batch->setRenderType(m_renderType);
    m_batchNode = batch ? static_cast<eng::Node*>(batch) : eng::Node::create();
    if (!isShared) addChild(m_batchNode);
}

void Armature::makeBones() {
    MovementData* first = m_pAnimation->getAnimationData()->getMovementByIndex(0);
    for (auto& entry : *m_armatureData->getBoneDic()) {
        Bone* bone = createBone(entry.key);
        // Until something plays, the bones stand as the first movement begins.
        if (MovementBoneData* frames = first ? first->getMovementBoneData(entry.key) : nullptr)
            bone->getTween()->poseAtStart(frames);
    }
}

Bone* Armature::createBone(std::string_view name) {
    // makeBones goes through the dictionary in its own order, so a bone may have been made already
    // as the parent of an earlier one.
    if (Bone* known = getBone(name)) return known;
    BoneData* data = m_armatureData ? m_armatureData->getBoneData(name) : nullptr;
    if (!data) return nullptr;
    // The parent is made first, so that addBone finds it. If A and B name each other as parent, A
    // is made without B and hangs on the root bone; B then hangs on A.
    if (!data->parentName.empty() && !isOwnAncestor(data)) createBone(data->parentName);

    Bone* bone = Bone::create(name);
    addBone(bone, data->parentName);
    bone->setBoneData(data);
    bone->changeDisplayByIndex(-1, false);
    return bone;
}

bool Armature::isOwnAncestor(const BoneData* data) const {
    const BoneData* ancestor = data;
    // The count of bones bounds the walk, for it may run into a ring without `data`: with C under
    // A, A under B and B under A, it ends after three steps.
    for (size_t i = m_armatureData->getBoneCount(); ancestor && i > 0; --i) {
        ancestor = m_armatureData->getBoneData(ancestor->parentName);
        if (ancestor == data) return true;
    }
    return false;
}

void Armature::addBone(Bone* bone, std::string_view parentName) {
    if (!eng::check(bone, "Argument must be non-nil") ||
        !eng::check(!getBone(bone->getName()), "bone already added. It can't be added again"))
        return;
    // A parent that is not there is replaced by the root bone, so the bone is still updated.
    Bone* parent = getBone(parentName);
    (parent ? parent : m_pRootBone.get())->addChildBone(bone);
    bone->setArmature(this);
    wakeBones();
    m_pBoneDic.set(bone->getName(), bone);
    m_pBoneList.add(bone);
}

void Armature::removeBone(Bone* bone, bool recursive) {
    if (!eng::check(bone, "bone must be added to the bone dictionary!")) return;
    // It may be the bone that is taking its step.
    bone->retain();
    // Gives back the retain above once the frame is over, so the bone outlives its removal from
    // parent, dictionary and list.
    eng::ReleasePool::releaseAfterFrame(bone);
    bone->setArmature(nullptr);
    bone->removeFromParent(recursive);
    m_pBoneDic.remove(bone->getName());
    m_pBoneList.remove(bone);
}

void Armature::addChildArmature(Armature* armature) {
    if (!eng::check(armature, "Argument must be non-nil")) return;
    m_pChildArmature.add(armature);
    // Counts the child together with the armatures it holds at this moment; those added to it
    // later are not included.
    m_armatureCount += armature->m_armatureCount;
}

void Armature::setParentArmature(Armature* parent) {
    // True for an armature that draws into a shared batch node. It keeps that one; others take
    // over the parent's, so that their displays are drawn along with the parent's.
    bool isInLayer = m_renderType == BATCHNODE_VERTEXZ && m_batchNode && m_batchNode->getParent() != this;
    if (parent && parent->m_batchNode && !isInLayer) m_batchNode = parent->m_batchNode;
    m_parentArmature = parent;
}

TextureData* Armature::getTextureData(std::string_view displayName) const {
    return m_textureDatas ? m_textureDatas->get<TextureData>(displayName) : nullptr;
}

template <class Change>
void Armature::forBones(Change change) const {
    // The count is read anew in each step, so `change` may add bones at the end.
    for (size_t i = 0; i < m_pBoneList.count(); ++i) change(static_cast<Bone*>(m_pBoneList.at(i)));
}

// --- time ---

void Armature::onEnter() {
    ColorNode::onEnter();
    scheduleUpdate();
}

void Armature::onExit() {
    ColorNode::onExit();
    unscheduleUpdate();
}

void Armature::update(float seconds) {
    // Observers of the animation may drop the armature.
    eng::Ref<Armature> hold(this);
    if (m_pAnimation) m_pAnimation->update(seconds);
    if (!m_pRootBone) return;
    stepBones(seconds);
    if (!m_bonesIndexChanged) return;
    m_bonesIndexChanged = false;
    if (m_parentArmature) {
        // Only the outermost armature sorts, because one counter has to run through the whole
        // figure. The parent does it when it next looks at this flag.
        m_parentArmature->m_bonesIndexChanged = true;
    } else {
        int counter = 0;
        sortBoneHelper(m_pRootBone->getActualZorder(), counter);
    }
}

inline void Armature::stepBones(float seconds) {
    m_tweenClock.update(seconds);
    // The bones' places depend on this space, so the root bone is told when it changes, even
    // between two frames of the animation.
    if (const auto space = nodeToWorldTransform(); space != m_boneSpace) {
        m_boneSpace = space;
        m_pRootBone->setMoved();
    }
    // Files have fewer frames than the screen, so in most steps there is nothing to do. The root bone of a
    // child armature wakes the parent, among whose bones it stands.
    const int due = m_tweenClock.getDueFrame();
    // The exchange stands first, so the frame is noted in every case. If the due frames are 4, 4,
    // 5 and nothing else woke the bones, the second step ends here and the third moves them.
    if (std::exchange(m_steppedFrame, due) == due && !m_bonesAwake && !m_parentArmature) return;
    // Cleared before the update, so that a wake-up during it counts for the next step.
    m_bonesAwake = false;
    m_pRootBone->update(seconds);
}

void Armature::setAnimationScale(float scale) {
    m_pAnimation->setAnimationScale(scale);
    for (Armature* child : m_pChildArmature.each<Armature>()) child->setAnimationScale(scale);
}

// --- depth ---

void Armature::takeSortId() {
    // With all ids in use the armature goes without an entry, and m_sortId keeps the value it had.
    if (m_sArmatureMap.size() >= kMostSortIds) return;
    if (m_siMaxArmatureZorder >= kMostSortIds) m_siMaxArmatureZorder = 0;
    while (m_sArmatureMap.count(m_siMaxArmatureZorder)) ++m_siMaxArmatureZorder;
    // The counter is not moved on here; the next search steps over this id because it is in the
    // map. After the wrap to 0, ids of ended armatures are found again.
    m_sortId = m_siMaxArmatureZorder;
    m_sArmatureMap[m_sortId] = this;
}

void Armature::setZOrder(int zOrder) {
    storeZOrder(zOrder);
    if (m_batchNode) m_batchNode->setZOrder(zOrder);
    constexpr int64_t farthest = 2'000'000'000;
    // Armatures of the same z order lie 50 apart by their ids: z order 2 and id 3 give 2003 * 50 =
    // 100150, and the bones count up from there. Below zero the id is subtracted: -1 and 3 give
    // -50150.
    int64_t base = int64_t(zOrder) * kMostSortIds + (zOrder >= 0 ? m_sortId : -m_sortId);
    // Computed in 64 bits, as a z order of 50000 already gives 2500000000, too much for an int.
    // The limit leaves room above it for the bones' counter.
    m_pRootBone->_setActualZorder(int(std::clamp(base * 50, -farthest, farthest)));
    int counter = 0;
    sortBoneHelper(m_pRootBone->getActualZorder(), counter);
}

void Armature::sortBoneHelper(int base, int& counter) {
    // Bones with equal z order keep their order by the numbers of the last sorting.
    auto before = [&](size_t a, size_t b) {
        auto first = static_cast<Bone*>(m_pBoneList.at(a)), second = static_cast<Bone*>(m_pBoneList.at(b));
        return first->getZOrder() != second->getZOrder()
                   ? first->getZOrder() < second->getZOrder()
                   : first->getActualZorder() < second->getActualZorder();
    };
    // The bones are nearly in order each time, and sorting in place needs no memory.
    for (size_t i = 1; i < m_pBoneList.count(); ++i)
        for (size_t j = i; j > 0 && before(j, j - 1); --j) m_pBoneList.exchange(j, j - 1);

    forBones([&](Bone* bone) {
        // A child armature's bones take their numbers in the place of the bone that holds it. From
        // base 100, a bone, a child with two bones and another bone get 100, 101 and 102, 103.
        if (Armature* child = bone->getChildArmature())
            child->sortBoneHelper(base, counter);
        else
            bone->_setActualZorder(base + counter++);
    });
}

// --- look ---

void Armature::visit() {
    if (!ColorNode::isVisible()) return;
    // The displays lie scattered among their bones; fetched all at once, they are waited for only once.
    if (m_batchNode && m_batchNode->getParent() == this)
        for (const eng::Node* display : m_batchNode->getChildren()) display->prefetch();
    ColorNode::visit();
}

void Armature::setVisible(bool visible) {
    ColorNode::setVisible(visible);
    // Displays in a shared batch node do not hang below this armature, so hiding the armature
    // alone would leave them on the screen.
    forBones([&](Bone* bone) { bone->getDisplayManager()->setVisible(visible); });
}

void Armature::setOpacity(uint8_t opacity) {
    forBones([&](Bone* bone) { bone->setOpacity(opacity); });
    for (Armature* child : m_pChildArmature.each<Armature>()) child->setOpacity(opacity);
    ColorNode::setOpacity(opacity);
}

void Armature::setColor(eng::Color3 color) {
    forBones([&](Bone* bone) { bone->setColor(color); });
    for (Armature* child : m_pChildArmature.each<Armature>()) child->setColor(color);
    ColorNode::setColor(color);
}

eng::Rect Armature::getBoundingBox() const {
    eng::Rect all;
    bool first = true;
    forBones([&](Bone* bone) {
        DisplayManager* displays = bone->getDisplayManager();
        if (!displays->getDisplayRenderNode()) return;
        eng::Rect box = displays->getBoundingBox();
        // The first box is taken as it is, so the empty rectangle from the start has no part in
        // the result. Without displays that one is returned.
        all = first ? box : all.united(box);
        first = false;
    });
    return all;
}

eng::AffineTransform Armature::nodeToParentTransform() const {
    // A child armature is left alone, as it stands within a parent that has undone the scale for
    // both.
    if (!m_restoreScale || m_parentArmature || m_fileScale == 1) return ColorNode::nodeToParentTransform();
    // A file exported at half size has m_fileScale 0.5, so a scale of 1 becomes 2 and the figure
    // has its full size again.
    return transformWithScale(getScaleX() / m_fileScale, getScaleY() / m_fileScale);
}

eng::AffineTransform Armature::nodeToWorldTransform() const {
    // What holds for both sides need not be computed, and may not have an inverse.
    if (m_batchNode && m_batchNode->getParent() == this) {
        // The bones' space is meant relative to the batch node. Since that hangs on this armature,
        // the armature's own place cancels out and only the inverse of the node's place remains,
        // so moving the armature does not disturb the bones.
        const eng::AffineTransform place = m_batchNode->nodeToParentTransform();
        return place == eng::AffineTransform() ? place : place.inverted();
    }
    auto toWorld = ColorNode::nodeToWorldTransform();
    // A shared batch node has a place of its own, which is taken out here. A child armature gives
    // its plain world transform.
    return m_batchNode && !m_parentArmature ? toWorld.then(m_batchNode->worldToNodeTransform()) : toWorld;
}

}  // namespace sp
