#include "SPBone.h"

#include "SPArmature.h"
#include "core/Log.h"
#include "utils/SPTransformHelp.h"

namespace sp {

Bone* Bone::create(std::string_view name) {
    return eng::create<Bone>(&Bone::init, name);
}

Bone::Bone() : m_tween(Tween::create(this)), m_displayManager(DisplayManager::create(this)) {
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
    m_moved = true;
}

void Bone::setRotation(float degrees) {
    constexpr float radians = 0.017453292f;
    m_userData.skewX = degrees * radians;
    m_userData.skewY = -degrees * radians;
    m_moved = true;
}

void Bone::offsetScale(float x, float y) {
    m_userData.scaleX = x;
    m_userData.scaleY = y;
    m_moved = true;
}

void Bone::setOpacity(uint8_t opacity) {
    m_userData.a = opacity;
    m_userColored = true;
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
}

eng::Color4 Bone::getColor() const {
    return {uint8_t(m_userData.r), uint8_t(m_userData.g), uint8_t(m_userData.b), uint8_t(m_userData.a)};
}

void Bone::childrenAlloc() {
    m_children = eng::Array::create(4);
}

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
    child->m_moved = true;
}

void Bone::removeChildBone(Bone* child, bool recursive) {
    if (!m_children || !child || !m_children->contains(child)) return;
    if (recursive && child->m_children) {
        eng::Ref<eng::Array> grandchildren = child->m_children->copy();
        for (Bone* grandchild : grandchildren->each<Bone>()) child->removeChildBone(grandchild, true);
    }
    child->m_parent = nullptr;
    child->m_displayManager->setDisplayRenderNode(nullptr);
    m_children->remove(child);
}

void Bone::removeFromParent(bool recursive) {
    if (m_parent) m_parent->removeChildBone(this, recursive);
}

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
    if (!child) return;
    show(child, true);
    child->setParentArmature(m_armature);
    if (m_armature) m_armature->addBone(child->getRootBone(), m_name);
}

void Bone::setZOrder(int zOrder) {
    if (zOrder == m_zOrder) return;
    m_zOrder = zOrder;
    if (m_armature) m_armature->setBonesIndexChanged(true);
}

void Bone::_setActualZorder(int zOrder) {
    m_actualZorder = zOrder;
    if (eng::Node* node = m_displayManager->getDisplayRenderNode()) placeInDepth(node);
}

void Bone::placeInDepth(eng::Node* node) const {
    if (m_armature && m_armature->getRenderType() == BATCHNODE_VERTEXZ)
        node->setVertexZ(float(m_actualZorder) / 10000);
    else if (node->getZOrder() != m_actualZorder)
        node->setZOrder(m_actualZorder);
}

void Bone::update(float seconds) {
    if (m_armature) {
        m_tween->update(seconds);
        m_movesNow = std::exchange(m_moved, false) || (m_parent && m_parent->m_movesNow);
        if (m_movesNow || isColorDirty()) {
            updateTransform();
            updateColor();
            m_displayManager->updateDisplay();
            m_colorDirty = false;
        }
    }
    for (size_t i = 0; m_children && i < m_children->count(); ++i) {
        auto child = static_cast<Bone*>(m_children->at(i));
        // The roots of child armatures are stepped by their own.
        if (!child->m_rootBone) child->update(seconds);
    }
    if (m_childArmature) m_childArmature->update(seconds);
}

void Bone::updateTransform() {
    const FrameData &user = m_userData, &tween = *m_tween->getTweenData();
    FrameData& combined = m_combinedData;
    combined.x = user.x + tween.x;
    combined.y = user.y + tween.y;
    combined.skewX = user.skewX + tween.skewX;
    combined.skewY = user.skewY + tween.skewY;
    combined.scaleX = user.scaleX + tween.scaleX;
    combined.scaleY = user.scaleY + tween.scaleY;
    combined.pivotX = tween.pivotX;
    combined.pivotY = tween.pivotY;

    m_childTransform = TransformHelp::unscaledMatrix(&combined);
    m_transform = TransformHelp::scaled(m_childTransform, &combined);
    if (!m_parent) return;
    const eng::AffineTransform& space =
        m_parent->m_rootBone ? m_armature->getBoneSpace() : m_parent->m_childTransform;
    m_transform = m_transform.then(space);
    m_childTransform = m_childTransform.then(space);
}

void Bone::updateColor() {
    if (!isColorDirty()) return;
    const FrameData& tween = *m_tween->getTweenData();
    auto combine = [](int16_t user, int16_t animated) {
        return int16_t(float(user) / 255 * float(animated));
    };
    m_combinedData.r = combine(m_userData.r, tween.r);
    m_combinedData.g = combine(m_userData.g, tween.g);
    m_combinedData.b = combine(m_userData.b, tween.b);
    m_combinedData.a = combine(m_userData.a, tween.a);
}

}  // namespace sp
