/*
 * Combines a bone's own offsets and colour with the frame of its tween, and carries the resulting
 * transforms down the bone tree and on to the displays. Setters only store a value, mark what
 * changed and wake the armature; the work waits for step(), which shows the due frame, recomputes
 * the transform if something moved, hands the pose to the display manager and then goes on to the
 * children. A displayed armature hooks its root bone in below the bone that shows it, but steps
 * that root itself.
 */
#include "SPBone.h"

#include "SPArmature.h"
#include "core/Log.h"
#include "utils/SPTransformHelp.h"

namespace sp {

Bone* Bone::create(std::string_view name) {
    return eng::create<Bone>(&Bone::init, name);
}

Bone::Bone() {
    m_displayManager = DisplayManager::create(this);
    // Offsets are added to the tween, so the neutral scale is 0 and not 1: a tween scale of 1
    // stays 1, and setScale(0.5) makes it 1.5.
    m_userData.scaleX = m_userData.scaleY = 0;
}

bool Bone::init(std::string_view name) {
    m_name = name;
    return true;
}

void Bone::setBoneData(BoneData* data) {
    if (!eng::check(data, "_boneData must not be NULL")) return;
    m_boneData = data;
    m_name = data->name;
    m_zOrder = data->zOrder;
    m_displayManager->initDisplayList(data);
}

void Bone::setPosition(float x, float y) {
    m_userData.x = x;
    m_userData.y = y;
    offsetChanged();
}

// Stored as two opposite skews, so 90 degrees become about 1.5708 and -1.5708; getRotation() reads
// the first.
void Bone::setRotation(float degrees) {
    constexpr float radians = 0.017453292f;
    m_userData.skewX = degrees * radians;
    m_userData.skewY = -degrees * radians;
    offsetChanged();
}

void Bone::offsetScale(float x, float y) {
    m_userData.scaleX = x;
    m_userData.scaleY = y;
    offsetChanged();
}

void Bone::offsetChanged() {
    m_userPlaced = true;
    setMoved();
}

void Bone::setOpacity(uint8_t opacity) {
    m_userData.a = opacity;
    // step() does not clear this flag, unlike m_colorDirty, so a bone coloured here hands its pose
    // to the display on every later step.
    m_userColored = true;
    wake();
}

void Bone::setColor(eng::Color4 color) {
    setColor(eng::Color3{color.r, color.g, color.b});
    m_userData.a = color.a;
}

void Bone::setColor(eng::Color3 color) {
    m_userData.r = color.r;
    m_userData.g = color.g;
    m_userData.b = color.b;
    m_userColored = true;
    wake();
}

eng::Color4 Bone::getColor() const {
    return {uint8_t(m_userData.r), uint8_t(m_userData.g), uint8_t(m_userData.b), uint8_t(m_userData.a)};
}

void Bone::setColorDirty(bool dirty) {
    m_colorDirty = dirty;
    wake();
}

void Bone::childrenAlloc() {
    m_children.emplace();
}

// Counts the bone itself as part of its tree, so addChildBone() also refuses to hang a bone from
// itself and not only from a descendant.
bool Bone::hasInTree(const Bone* bone) const {
    if (bone == this) return true;
    for (size_t i = 0; m_children && i < m_children->count(); ++i)
        if (static_cast<Bone*>(m_children->at(i))->hasInTree(bone)) return true;
    return false;
}

void Bone::addChildBone(Bone* child) {
    if (!eng::check(child, "Argument must be non-nil") ||
        !eng::check(!child->m_parent, "child already added. It can't be added again") ||
        !eng::check(!child->hasInTree(this), "a bone cannot hang from itself"))
        return;
    if (!m_children) childrenAlloc();
    if (m_children->contains(child)) return;
    m_children->add(child);
    child->m_parent = this;
    // The child's transform depends on the parent's space, so it has to be placed anew. It may
    // have no armature yet to wake, hence the wake() of the parent as well.
    child->setMoved();
    wake();
}

void Bone::removeChildBone(Bone* child, bool recursive) {
    if (!m_children || !child || !m_children->contains(child)) return;
    if (recursive && child->m_children) {
        // Each call below takes an entry out of the child's list, so the loop runs over a copy.
        eng::Ref<eng::Array> grandchildren = child->m_children->copy();
        for (Bone* grandchild : grandchildren->each<Bone>()) child->removeChildBone(grandchild, true);
    }
    child->m_parent = nullptr;
    child->m_displayManager->setDisplayRenderNode(nullptr);
    // Comes last, so that the lines above still work on the child while the list holds it.
    m_children->remove(child);
}

void Bone::removeFromParent(bool recursive) {
    if (m_parent) m_parent->removeChildBone(this, recursive);
}

// Unhooks the former armature completely before the new one is stored: it is hidden, loses its
// parent, and its root bone leaves this tree. Null just clears the display; the same armature
// again changes nothing.
void Bone::setChildArmature(Armature* child) {
    if (child == m_childArmature) return;
    auto show = [](Armature* armature, bool visible) {
        armature->getRootBone()->getDisplayManager()->setVisible(visible);
        armature->setVisible(visible);
    };
    if (Armature* former = m_childArmature) {
        show(former, false);
        former->setParentArmature(nullptr);
        if (m_armature) m_armature->removeBone(former->getRootBone(), false);
    }
    m_childArmature = child;
    wake();
    if (!child) return;
    show(child, true);
    child->setParentArmature(m_armature);
    // Found again by name: the child's root bone becomes a child of this bone and so follows its
    // movement.
    if (m_armature) m_armature->addBone(child->getRootBone(), m_name);
}

void Bone::setZOrder(int zOrder) {
    if (zOrder == m_zOrder) return;
    m_zOrder = zOrder;
    wake();
    // Only asks for sorting; the place in depth follows when the armature calls
    // _setActualZorder().
    if (m_armature) m_armature->setBonesIndexChanged(true);
}

void Bone::_setActualZorder(int zOrder) {
    m_actualZorder = zOrder;
    if (eng::Node* node = m_displayManager->getDisplayRenderNode()) placeInDepth(node);
}

// With the depth test the place becomes a small depth, 25 giving 0.0025. Otherwise it is the
// node's z order, written only if it differs.
void Bone::placeInDepth(eng::Node* node) const {
    if (m_armature && m_armature->getRenderType() == BATCHNODE_VERTEXZ)
        node->setVertexZ(float(m_actualZorder) / 10000);
    else if (node->getZOrder() != m_actualZorder)
        node->setZOrder(m_actualZorder);
}

void Bone::setMoved() {
    m_moved = true;
    wake();
}

void Bone::wake() {
    m_tween.disturb();
    if (m_armature) m_armature->wakeBones();
}

void Bone::update(float seconds) {
    step(seconds, false);
}

void Bone::step(float seconds, bool parentMoves) {
    bool moves = false;
    if (m_armature) {
        if (int due = m_armature->getTweenClock().getDueFrame(); due != TweenClock::kNoFrame)
            m_tween.showFrame(due);
        // The exchange stands first so that the flag is cleared even when the parent moves; the
        // other way round, the short circuit would leave it set for another step. It follows
        // showFrame(), so a move marked there counts in this step.
        moves = std::exchange(m_moved, false) || parentMoves;
        if (moves || isColorDirty()) {
            const FrameData& pose = getPose();
            // Goes before followBone(), which is given this bone with its transform already
            // renewed.
            updateTransform(pose);
            m_displayManager->followBone(this, pose);
            m_colorDirty = false;
        }
    }
    for (size_t i = 0; m_children && i < m_children->count(); ++i) {
        auto child = static_cast<Bone*>(m_children->at(i));
        // The last pass asks for an index past the end and relies on getting null for it.
        if (auto next = static_cast<Bone*>(m_children->at(i + 1))) next->prefetch();
        // The roots of child armatures are stepped by their own.
        if (!child->m_rootBone)
            child->step(seconds, moves);
        else if (moves)
            child->m_moved = true;
    }
    if (!m_childArmature) return;
    // It has a clock of its own, so every step has to reach it.
    wake();
    // Runs after the loop, so the child's root bone is already marked as moved and finds this
    // bone's new m_childTransform.
    m_childArmature->update(seconds);
}

// Writes into one member and returns its address, so the next call overwrites the result. Pivots
// come from the tween alone.
FrameData* Bone::getCombinedData() {
    const Node &user = m_userData, &tween = *m_tween.getTweenData();
    FrameData& combined = m_combinedData;
    combined.x = user.x + tween.x;
    combined.y = user.y + tween.y;
    combined.skewX = user.skewX + tween.skewX;
    combined.skewY = user.skewY + tween.skewY;
    combined.scaleX = user.scaleX + tween.scaleX;
    combined.scaleY = user.scaleY + tween.scaleY;
    combined.pivotX = tween.pivotX;
    combined.pivotY = tween.pivotY;

    // An own value of 255 leaves the animated one as it is; 128 on 200 gives 100.39, cut to 100.
    auto combine = [](int16_t own, int16_t animated) { return int16_t(float(own) / 255 * float(animated)); };
    combined.r = combine(user.r, tween.r);
    combined.g = combine(user.g, tween.g);
    combined.b = combine(user.b, tween.b);
    combined.a = combine(user.a, tween.a);
    return &combined;
}

inline void Bone::updateTransform(const FrameData& pose) {
    // Without an own rotation the combined skew equals the tween's, so the turn that the tween
    // holds still fits.
    const bool isTurned = m_userPlaced && (m_userData.skewX != 0 || m_userData.skewY != 0);
    const auto unscaled =
        TransformHelp::placed(isTurned ? TransformHelp::turn(&pose) : m_tween.getTurn(), &pose);
    const auto scaled = TransformHelp::scaled(unscaled, &pose);
    const Bone* parent = m_parent;
    if (!parent) {
        m_transform = scaled;
        // Children get the transform without scale, which is why they follow position and rotation
        // only.
        m_childTransform = unscaled;
        return;
    }
    // Bones directly below a root bone start from their armature's bone space, not from the root's
    // m_childTransform.
    const eng::AffineTransform space =
        parent->m_rootBone ? m_armature->getBoneSpace() : parent->m_childTransform;
    m_transform = scaled.then(space);
    m_childTransform = unscaled.then(space);
}

}  // namespace sp
