#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "animation/SPTween.h"
#include "core/Geometry.h"
#include "display/SPDisplayManager.h"

namespace sp {

class Armature;

/// A bone of an armature. It is no node itself: it moves the nodes that it displays. Child bones follow its
/// position and rotation, not its scale.
class Bone final : public eng::Object {
public:
    static Bone* create(std::string_view name = "");
    Bone();
    bool init(std::string_view name);

    const std::string& getName() const { return m_name; }
    void setName(std::string_view name) { m_name = name; }
    BoneData* getBoneData() const { return m_boneData; }
    /// Takes over name, z order and displays.
    void setBoneData(BoneData* data);
    /// Null while the bone belongs to none.
    Armature* getArmature() const { return m_armature; }
    void setArmature(Armature* armature) { m_armature = armature; }
    Tween* getTween() { return &m_tween; }

    // --- offsets, added to what the animation says; a scale of 0 thus changes nothing ---
    void setPosition(float x, float y);
    void setPositionX(float x) { setPosition(x, m_userData.y); }
    void setPositionY(float y) { setPosition(m_userData.x, y); }
    /// In degrees.
    void setRotation(float degrees);
    void setScale(float scale) { offsetScale(scale, scale); }
    void setScaleX(float scale) { offsetScale(scale, m_userData.scaleY); }
    void setScaleY(float scale) { offsetScale(m_userData.scaleX, scale); }
    eng::Point getPosition() const { return {m_userData.x, m_userData.y}; }
    float getPositionX() const { return m_userData.x; }
    float getPositionY() const { return m_userData.y; }
    /// In radians.
    float getRotation() const { return m_userData.skewX; }
    float getScaleX() const { return m_userData.scaleX; }
    float getScaleY() const { return m_userData.scaleY; }

    // --- colour, multiplied with the animation's ---
    void setOpacity(uint8_t opacity);
    void setColor(eng::Color4 color);
    void setColor(eng::Color3 color);
    eng::Color4 getColor() const;
    /// The displays take over the colour in the present step.
    bool isColorDirty() const { return m_colorDirty || m_userColored; }
    void setColorDirty(bool dirty);

    // --- the bone tree ---
    void addChildBone(Bone* child);
    /// Takes the child's display off the scene; recursively, its own children are taken from it too.
    void removeChildBone(Bone* child, bool recursive);
    void removeFromParent(bool recursive);
    Bone* getParentBone() const { return m_parent; }
    void setParentBone(Bone* parent) { m_parent = parent; }
    /// A list of its own, or null.
    eng::Array* getChildren() const { return m_children ? m_children->copy() : nullptr; }
    void childrenAlloc();
    bool isRootBone() const { return m_rootBone; }
    void setRootBone(bool root) { m_rootBone = root; }

    // --- displays ---
    DisplayManager* getDisplayManager() const { return m_displayManager; }
    void setDisplayManager(DisplayManager* manager) { m_displayManager = manager; }
    void addDisplay(DisplayData* data, int index) { m_displayManager->addDisplay(data, index); }
    void replaceDisplayAt(eng::Node* node, int index) { m_displayManager->replaceDisplayAt(node, index); }
    void changeDisplayByIndex(int index, bool force) { m_displayManager->changeDisplayByIndex(index, force); }
    /// The armature that is the present display, or null.
    Armature* getChildArmature() const { return m_childArmature; }
    void setChildArmature(Armature* child);
    /// Movements without frames for this bone leave it as it is, instead of hiding it.
    bool getIgnoreMovementBoneData() const { return m_ignoreMovementBoneData; }
    void setIgnoreMovementBoneData(bool ignore) { m_ignoreMovementBoneData = ignore; }

    // --- depth ---
    int getZOrder() const { return m_zOrder; }
    void setZOrder(int zOrder);
    /// The place among all bones, which the armature gives.
    int getActualZorder() const { return m_actualZorder; }
    void _setActualZorder(int zOrder);
    /// Puts a display node where the bone is in depth.
    void placeInDepth(eng::Node* node) const;

    /// Offsets, colour and animation together.
    FrameData* getCombinedData();
    /// The same for reading; most bones have nothing to add to their frame.
    const FrameData& getPose() {
        return m_userPlaced || m_userColored ? *getCombinedData() : *m_tween.getTweenData();
    }
    /// From the bone to the node in which the displays stand.
    const eng::AffineTransform& getTransform() const { return m_transform; }
    void setTransform(const eng::AffineTransform& transform) { m_transform = transform; }

    /// The next step places the bone, its children and its display anew; otherwise they stay as they are.
    void setMoved();
    /// Between two frames of a movement the bones are stepped only after a change, which has to call this.
    void wake();

    /// One step of the bone and all below it; called by the armature.
    void update(float seconds) override;

private:
    friend class Tween;
    bool hasInTree(const Bone* bone) const;

    void offsetScale(float x, float y);
    void offsetChanged();
    /// Begins to fetch from memory what its step will read.
    void prefetch() const {
        __builtin_prefetch(&m_armature);
        __builtin_prefetch(&m_children);
    }
    void step(float seconds, bool parentMoves);
    void updateTransform(const FrameData& pose);

    // What every step reads stands together.
    Armature* m_armature = nullptr;
    Armature* m_childArmature = nullptr;
    eng::Ref<DisplayManager> m_displayManager;
    int m_zOrder = 0;
    bool m_rootBone = false;
    bool m_moved = true;  ///< since the last step
    bool m_colorDirty = false;
    bool m_userColored = false;
    bool m_userPlaced = false;
    Tween m_tween{*this};
    std::optional<eng::Array> m_children;
    eng::WeakRef<Bone> m_parent;

    eng::AffineTransform m_transform;
    eng::AffineTransform m_childTransform;
    Node m_userData;
    FrameData m_combinedData;

    std::string m_name;
    eng::Ref<BoneData> m_boneData;
    int m_actualZorder = 0;
    bool m_ignoreMovementBoneData = false;
};

}  // namespace sp
