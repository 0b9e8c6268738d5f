#pragma once

#include "components/DLayerModal.h"
#include "components/DQueueLayer.h"

/// An effect over the whole screen, which blocks touches while it plays. Subclasses call `callback` and
/// remove themselves at their end.
class DEffectNode : public DLayerModal {
public:
    static constexpr int kTouchPriority = -130;

    bool init() override;
    /// Gets the effect when it ends. The target is held.
    template <class T, class Base>
    void setCallBack(T* target, void (Base::*function)(eng::Object*)) {
        m_callback = eng::SenderCallback(target, function);
        m_target = m_callback.target();
    }
    void callback();

    void removeFromParentAndCleanup(bool cleanup) override;

private:
    eng::SenderCallback m_callback;
    eng::Ref<eng::Object> m_target;
};

/// Plays effects one after another.
class DEffectLayer : public DQueueLayer {
public:
    /// An immediate one does not wait for others.
    virtual void addNode(DEffectNode* effect, bool immediate = false);
    /// Drops the waiting effects and the one that is shown; a shown one that none waits for plays on.
    virtual void removeAllNode();

    using DQueueLayer::addChild;
    void addChild(eng::Node* child, int zOrder, int tag) override;
};
