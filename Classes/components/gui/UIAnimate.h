#pragma once

#include <string>

#include "SPArmature.h"
#include "layout/LayoutOwner.h"
#include "layout/NodeLoader.h"

class UIAnimate;

class UIAnimateDelegate {
public:
    virtual ~UIAnimateDelegate() = default;
    /// A movement that does not loop has ended.
    virtual void animationComplete(UIAnimate* animate) = 0;
};

/// An animation that a layout places. It is there once the layout was read, and plays its first movement
/// unless the layout says otherwise. Without an animation the play calls do nothing.
class UIAnimate : public eng::ColorNode, public eng::NodeLoadedListener {
public:
    ~UIAnimate() override;

    virtual sp::Armature* getArmature() const { return m_armature; }
    void onNodeLoaded(eng::Node* node, eng::NodeLoader* loader) override;
    virtual UIAnimateDelegate* getDelegate() const { return m_delegate; }
    virtual void setDelegate(UIAnimateDelegate* delegate) { m_delegate = delegate; }
    virtual const std::string& getAnimateName() const { return m_animateName; }

    // Movements are numbered from 0.
    void playAtIndex(int index);
    void playWithName(std::string_view name);
    void playRandomly();
    /// Shows the first picture of the first movement, which ends at once.
    void playStill();
    void stop();
    /// From a play call until a movement completes.
    bool isRunningAnimation() const { return m_runningAnimation; }

    /// Shows a node as a display of a bone. The layout must have switched the batch node off.
    void replaceNodeInBone(eng::Node* node, std::string_view boneName, int displayIndex);
    /// Also that of the animation.
    void setColor(eng::Color3 color) override;
    /// Also that of everything below.
    void setOpacity(uint8_t opacity) override;

private:
    friend class UIAnimateLoader;
    sp::Animation* animation() const { return m_armature ? m_armature->getAnimation() : nullptr; }
    sp::RENDER_TYPE renderType() const;
    void animationComplete(sp::Armature* armature, std::string_view event, std::string_view movement);

    eng::Ref<sp::Armature> m_armature;
    eng::WeakRef<UIAnimateDelegate> m_delegate;
    std::string m_animateName;
    bool m_autoPlay = true;
    bool m_usingBatchNode = true;
    bool m_maxZOrder = false;
    bool m_runningAnimation = false;
};

class UIAnimateLoader : public eng::LoaderOf<UIAnimate> {
public:
    static UIAnimateLoader* loader() { return eng::make<UIAnimateLoader>(); }
    void onString(eng::Node* node, const eng::PropertyName& name, std::string_view value) override;
    void onCheck(eng::Node* node, const eng::PropertyName& name, bool value) override;
};
