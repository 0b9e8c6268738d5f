#pragma once

#include <vector>

#include "scene/Layer.h"

/// The game's touch routing. Only the uppermost layers of a screen hear from the touch dispatcher. Each of
/// them offers a touch to the layers in its own tree, topmost first, and hands its further events to those
/// that claimed it. A node with a size keeps touches outside of it from everything in it. Once a scroll view
/// or a dragging view among them follows the finger, the others are cancelled: a button in a dragged list
/// does not fire. Layers with such views of their own go on.
class DTouchDelegate {
public:
    virtual ~DTouchDelegate() = default;
    /// Whether the touch is claimed. `claimed`, which may be null, is set when something in the tree did so.
    virtual bool dTouchBegan(eng::Touch* touch, eng::Event* event, bool* claimed);
    virtual void dTouchMoved(eng::Touch* touch, eng::Event* event);
    virtual void dTouchEnded(eng::Touch* touch, eng::Event* event);
    virtual void dTouchCancelled(eng::Touch* touch, eng::Event* event);

    /// Offers the touch to the tree below the node.
    bool passEvent(eng::Node* node, eng::Touch* touch, eng::Event* event, bool* claimed);

protected:
    /// The node whose tree is searched.
    void setTouchRoot(eng::Node* root) { m_root = root; }
    /// No claimer hears any more of its touch.
    void forgetTouches();

private:
    struct Claim {
        eng::Ref<eng::Layer> layer;
        int touch;
    };
    using Claims = std::vector<Claim>;
    using Call = void (eng::TouchDelegate::*)(eng::Touch*, eng::Event*);

    bool search(eng::Node* node, eng::Layer* layer, eng::Touch* touch, eng::Event* event, bool* claimed);
    bool offer(eng::Node* child, eng::Touch* touch, eng::Event* event, bool* claimedInside);
    void addClaim(eng::Node* child, eng::Touch* touch);
    static bool has(const Claims& claims, eng::Touch* touch);
    /// Whether a scroll view or a dragging view, at any depth, follows the finger.
    bool isFollowed(eng::Touch* touch) const;
    static void tell(Claims& claims, eng::Touch* touch, eng::Event* event, Call call);
    static void finish(Claims& claims, eng::Touch* touch, eng::Event* event, Call call);
    void cancelButtons(eng::Touch* touch, eng::Event* event);

    eng::WeakRef<eng::Node> m_root;
    Claims m_layers, m_scrollViews, m_draggingViews;
};
