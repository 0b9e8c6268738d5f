#pragma once

#include "scene/Layer.h"
#include "ui/FingerSpeed.h"

namespace eng {

class ScrollView;

enum class ScrollDirection { None = -1, Horizontal, Vertical, Both };

class ScrollViewDelegate {
public:
    virtual ~ScrollViewDelegate() = default;
    /// The content moved, whatever moved it.
    virtual void scrollViewDidScroll(ScrollView*) {}
    virtual void scrollViewDidZoom(ScrollView*) {}
};

/// A window onto a container, which lies behind it and is moved by a finger or by code. Children added to the
/// view go into the container; the view's content size is the container's. The content offset is the place of
/// the container's lower-left corner: at the minimum its upper right end is shown, at the maximum, (0, 0),
/// its lower left one.
///
/// Everything that moves by itself, gliding and animated changes, is scheduled on the view: `unscheduleAll`
/// stops it. Like all widgets it is reached by the touches that its parents hand down; only with its own
/// touch switched on does it take them from the dispatcher.
class ScrollView : public Layer {
public:
    static ScrollView* create() { return eng::create<ScrollView>(); }
    static ScrollView* create(Size viewSize, Node* container = nullptr);
    bool init() override;
    virtual bool initWithViewSize(Size viewSize, Node* container = nullptr);

    // --- what is shown ---
    Node* getContainer() const { return m_container; }
    void setContainer(Node* container);
    Size getViewSize() const { return m_viewSize; }
    virtual void setViewSize(Size size);
    Size getContentSize() const override;
    void setContentSize(Size size) override;
    ScrollDirection getDirection() const { return m_direction; }
    virtual void setDirection(ScrollDirection direction) { m_direction = direction; }
    bool isClippingToBounds() const { return m_clipping; }
    void setClippingToBounds(bool clip) { m_clipping = clip; }
    bool isNodeVisible(Node* node) const;

    // --- offset ---
    Point getContentOffset() const { return m_container->getPosition(); }
    /// Any offset is taken as it is. Animated, the change takes 0.15 s.
    void setContentOffset(Point offset, bool animated = false);
    void setContentOffsetInDuration(Point offset, float seconds);
    Point minContainerOffset() const;
    Point maxContainerOffset() const { return {}; }
    /// The nearest offset that shows no more than the content. Content smaller than the view lies at its left
    /// and upper edge.
    Point clampedOffset(Point offset) const;

    // --- zoom ---
    float getZoomScale() const { return m_container->getScale(); }
    /// The point in the middle of the view stays there.
    void setZoomScale(float scale);
    void setZoomScaleInDuration(float scale, float seconds);
    /// What two fingers can reach; at first 1 to 1, which is no zooming.
    void setZoomRange(float smallest, float largest);

    // --- touch ---
    ScrollViewDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(ScrollViewDelegate* delegate) { m_delegate = delegate; }
    /// Whether a finger can pull the content past its ends, from where it springs back.
    bool isBounceable() const { return m_bounceable; }
    void setBounceable(bool bounceable) { m_bounceable = bounceable; }
    /// Switched off, the view takes no touches; buttons in its content still do.
    bool isScrollEnabled() const { return m_scrollEnabled; }
    void setScrollEnabled(bool enabled) { m_scrollEnabled = enabled; }
    /// For a view around others that scroll the other way: a drag mainly across its own axis does not move
    /// it.
    bool isNested() const { return m_nested; }
    void setNested(bool nested) { m_nested = nested; }
    bool isDragging() const { return m_dragging; }
    bool isTouchMoved() const { return m_touchMoved; }

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

    // --- node ---
    void addChild(Node* child) override;
    void addChild(Node* child, int zOrder) override;
    void addChild(Node* child, int zOrder, int tag) override;
    void removeChild(Node* child, bool cleanup = true) override;
    void removeAllChildrenWithCleanup(bool cleanup) override;
    void onEnter() override;
    void onExit() override;
    void visit() override;

protected:
    bool isInView(Touch* touch) const;
    /// Lets go of a finger as at the end of its touch, without moving on.
    void forgetTouch(Touch* touch);
    /// Whether the content is in a finger's hold or on its way.
    virtual bool isMoving();
    /// Goes on to a place of rest after something took the content out of its movement, such as a stay off
    /// the scene.
    virtual void settle();

    std::vector<Ref<Touch>> m_touches;
    bool m_dragging = false;
    bool m_touchMoved = false;
    /// Of the glide, in points per second.
    Point m_speed;

private:
    /// A change of offset or zoom that takes its time.
    struct Journey {
        Point from, to;
        float duration = 0, elapsed = 0;
        Point advance(float seconds);
        bool arrived() const { return elapsed >= duration; }
    };

    Rect viewRect() const { return {0, 0, m_viewSize.width, m_viewSize.height}; }
    void moveTo(Point offset);
    void stopMoving();
    Point fingerPlace() const;
    float fingerDistance() const;
    void grip();
    bool runsAcross() const;
    Point alongAxes(Point wish, Point rest) const;
    Point overshoot(Point offset) const;
    void drag(Point way);
    void pinch();
    void letGlide();
    // Scheduled steps.
    void followFinger(float seconds);
    void glide(float seconds);
    void travel(float seconds);
    void zoom(float seconds);

    Ref<Node> m_container;
    Size m_viewSize;
    WeakRef<ScrollViewDelegate> m_delegate;
    ScrollDirection m_direction = ScrollDirection::Both;
    bool m_bounceable = true;
    bool m_clipping = true;
    bool m_scrollEnabled = true;
    bool m_nested = false;
    bool m_unsettled = false;
    float m_smallestZoom = 1, m_largestZoom = 1;

    Point m_firstGrip, m_grip;
    float m_gripDistance = 0;
    FingerSpeed m_finger;
    Journey m_travel, m_zoom;
};

}  // namespace eng
