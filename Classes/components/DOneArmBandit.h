#pragma once

#include <array>

#include "core/Array.h"
#include "scene/Node.h"

namespace sp {
class Armature;
}

class DOneArmBanditDelegate {
public:
    virtual ~DOneArmBanditDelegate() = default;
    // They get the bandit.
    virtual void onStart(eng::Node* node) = 0;
    virtual void onComplete(eng::Node* node) = 0;
};

/// A window through which five pictures race, until a sixth one, the result, comes to rest in it.
class DOneArmBandit : public eng::Node {
public:
    /// The content shows until the first start.
    static DOneArmBandit* create(eng::Node* content, DOneArmBanditDelegate* delegate, eng::Size size);
    using Node::init;
    virtual bool init(eng::Node* content, DOneArmBanditDelegate* delegate, eng::Size size);

    /// The result and the nodes that race, of which some may be missing. Ignored while they race.
    void setData(eng::Node* mainNode, eng::Array* reels);
    void start();

    void visit() override;

private:
    void display(sp::Armature* armature, const char* bone, eng::Node* node);
    void onComplete(sp::Armature*, std::string_view, std::string_view);

    eng::Ref<eng::Node> m_container;
    eng::Ref<eng::Node> m_mainNode;
    std::array<eng::Ref<eng::Node>, 5> m_reels;
    eng::WeakRef<DOneArmBanditDelegate> m_delegate;
    bool m_running = false;
};
