#pragma once

#include <map>
#include <string>
#include <string_view>

#include "SPBone.h"
#include "SPRenderType.h"
#include "animation/SPAnimation.h"
#include "scene/ColorNode.h"

namespace sp {

/// Shows one skeletal animation: a tree of bones that display pictures or armatures of their own. It moves
/// while it is on the scene.
///
///     auto armature = sp::Armature::create("UNIT_7", "unit");
///     armature->getAnimation()->play("attack");
///     armature->getAnimation()->addObserver(this, &Battle::onEnd, "complete");
class Armature : public eng::ColorNode {
public:
    /// Null when no loaded file has such an animation. An armature without a name has no bones. With
    /// `restoreScale` it appears in the size it had before the file was scaled for export.
    static Armature* create(std::string_view skeletonName, std::string_view armatureName,
                            RENDER_TYPE renderType = BATCHNODE_ZORDER, bool restoreScale = true,
                            _ArmatureFileInfo* fileInfo = nullptr);
    Armature();
    bool init(std::string_view skeletonName, std::string_view armatureName, RENDER_TYPE renderType,
              bool restoreScale, _ArmatureFileInfo* fileInfo);
    ~Armature() override;

    Animation* getAnimation() const { return m_pAnimation; }
    void setAnimation(Animation* animation) { m_pAnimation = animation; }
    /// Stretches the time of this armature and of all that its bones may display.
    void setAnimationScale(float scale);

    const std::string& getName() const { return m_name; }
    void setName(std::string_view name) { m_name = name; }
    const std::string& getSkeletonName() const { return m_skeletonName; }
    void setSkeletonName(std::string_view name) { m_skeletonName = name; }
    ArmatureData* getArmatureData() const { return m_armatureData; }
    void setArmatureData(ArmatureData* data) { m_armatureData = data; }
    _ArmatureFileInfo* getFileInfo() const { return m_fileInfo; }
    TextureData* getTextureData(std::string_view displayName) const;
    RENDER_TYPE getRenderType() const { return m_renderType; }
    bool getRestoreScale() const { return m_restoreScale; }

    // --- bones ---
    Bone* getBone(std::string_view name) const { return m_pBoneDic.get<Bone>(name); }
    /// A list of its own with all bones in the order of drawing; the root bone is none of them.
    eng::Array* getBoneList() const { return m_pBoneList.copy(); }
    Bone* getRootBone() const { return m_pRootBone; }
    void setRootBone(Bone* bone) { m_pRootBone = bone; }
    /// Makes the bone of that name in the armature's data, after its parents.
    Bone* createBone(std::string_view name);
    /// Under the root bone when there is no such parent.
    void addBone(Bone* bone, std::string_view parentName = "");
    void removeBone(Bone* bone, bool recursive);
    /// The bones are sorted again at the end of the step.
    bool getBonesIndexChanged() const { return m_bonesIndexChanged; }
    void setBonesIndexChanged(bool changed) { m_bonesIndexChanged = changed; }
    TweenClock& getTweenClock() { return m_tweenClock; }
    /// The next step goes through the bones even if no new frame is due.
    void wakeBones() { m_bonesAwake = true; }

    // --- armatures that bones display ---
    void addChildArmature(Armature* armature);
    /// This one and all below it.
    size_t countArmatures() const { return m_armatureCount; }
    Armature* getParentArmature() const { return m_parentArmature; }
    void setParentArmature(Armature* parent);

    /// The node in which the displays stand, or null.
    eng::Node* getBatchNode() const { return m_batchNode; }
    /// Takes points of the armature to that node.
    const eng::AffineTransform& getBoneSpace() const { return m_boneSpace; }
    /// Around all displays, in that node's space.
    eng::Rect getBoundingBox() const;

    void update(float seconds) override;
    void setZOrder(int zOrder) override;
    void setVisible(bool visible) override;
    void setOpacity(uint8_t opacity) override;
    void setColor(eng::Color3 color) override;
    void visit() override;
    void onEnter() override;
    void onExit() override;
    eng::AffineTransform nodeToParentTransform() const override;
    /// To the node in which the displays stand, unless that is a parent armature's.
    eng::AffineTransform nodeToWorldTransform() const override;

private:
    void makeBatchNode();
    void makeBones();
    bool isOwnAncestor(const BoneData* data) const;
    void stepBones(float seconds);
    void takeSortId();
    void sortBoneHelper(int base, int& counter);
    template <class Change>
    void forBones(Change change) const;

    /// Numbers by which armatures of equal z order are told apart in depth.
    static std::map<int, const Armature*> m_sArmatureMap;
    static int m_siMaxArmatureZorder;

    // What every step reads stands together.
    eng::Ref<Animation> m_pAnimation;
    eng::Ref<Bone> m_pRootBone;
    Armature* m_parentArmature = nullptr;
    eng::Ref<eng::Node> m_batchNode;
    eng::AffineTransform m_boneSpace;
    TweenClock m_tweenClock;
    /// What was due when the bones were stepped last.
    int m_steppedFrame = TweenClock::kNoFrame;
    bool m_bonesAwake = true;
    bool m_bonesIndexChanged = false;
    bool m_restoreScale = true;
    float m_fileScale = 1;

    std::string m_name, m_skeletonName;
    RENDER_TYPE m_renderType = BATCHNODE_ZORDER;
    int m_sortId = 0;
    eng::Ref<_ArmatureFileInfo> m_fileInfo;
    eng::Ref<ArmatureData> m_armatureData;
    eng::Ref<eng::Dictionary> m_textureDatas;
    eng::Dictionary m_pBoneDic;
    eng::Array m_pBoneList;
    eng::Array m_pChildArmature;
    size_t m_armatureCount = 1;
};

}  // namespace sp
