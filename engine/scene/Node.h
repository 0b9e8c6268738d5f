#pragma once

#include <memory>
#include <vector>

#include "core/Callback.h"
#include "core/Geometry.h"
#include "scene/Camera.h"
#include "scene/Scheduler.h"
#include "script/ScriptFunction.h"

namespace eng {

class Action;
class Colored;
class ShaderProgram;

/// The children of a node in drawing order. Walking it goes on by index and thus survives changes.
class ChildList {
public:
    size_t count() const { return m_nodes.size(); }
    bool empty() const { return m_nodes.empty(); }
    Node* at(size_t index) const { return index < m_nodes.size() ? m_nodes[index].get() : nullptr; }
    Node* last() const { return at(m_nodes.size() - 1); }

    class Iterator {
    public:
        Iterator(const ChildList* list) : m_list(list) {}
        Node* operator*() const { return m_list->at(m_index); }
        Iterator& operator++() {
            ++m_index;
            return *this;
        }
        bool operator!=(std::nullptr_t) const { return m_index < m_list->count(); }

    private:
        const ChildList* m_list;
        size_t m_index = 0;
    };
    Iterator begin() const { return {this}; }
    std::nullptr_t end() const { return nullptr; }

private:
    friend class Node;
    std::vector<Ref<Node>> m_nodes;
};

/// An element of a scene: a place with children, that may draw something. It is "running" while it is on the
/// scene, between `onEnter` and `onExit`; its timers and actions run only then. A node taken out of its
/// parent lives at least until the frame ends, so handlers may remove themselves and go on.
class Node : public Object {
public:
    static constexpr int kNoTag = -1;

    static Node* create() { return eng::create<Node>(); }
    Node();
    ~Node() override;
    virtual bool init() { return true; }

    // --- place and shape ---
    Point getPosition() const { return m_position; }
    virtual void setPosition(Point position);
    void setPosition(float x, float y) { setPosition(Point{x, y}); }
    float getPositionX() const { return m_position.x; }
    float getPositionY() const { return m_position.y; }
    void setPositionX(float x) { setPosition(Point{x, m_position.y}); }
    void setPositionY(float y) { setPosition(Point{m_position.x, y}); }
    Point getAnchorPoint() const { return m_anchor; }
    virtual void setAnchorPoint(Point anchor);
    Point getAnchorPointInPoints() const { return m_anchorInPoints; }
    /// The node stands by its lower-left corner, whatever its anchor; rotation and scale still turn about it.
    bool isIgnoreAnchorPointForPosition() const { return m_ignoreAnchor; }
    void setIgnoreAnchorPointForPosition(bool ignore);
    virtual Size getContentSize() const { return m_contentSize; }
    virtual void setContentSize(Size size);
    float getScaleX() const { return m_scaleX; }
    float getScaleY() const { return m_scaleY; }
    float getScale() const { return m_scaleX; }
    virtual void setScaleX(float scale);
    virtual void setScaleY(float scale);
    void setScale(float scale);
    /// Degrees, clockwise.
    float getRotation() const { return m_rotation; }
    virtual void setRotation(float degrees);
    float getSkewX() const { return m_skewX; }
    float getSkewY() const { return m_skewY; }
    void setSkewX(float degrees);
    void setSkewY(float degrees);
    /// Depth for drawing with the depth test on.
    float getVertexZ() const { return m_vertexZ; }
    virtual void setVertexZ(float z) { m_vertexZ = z; }
    /// The node's own flag; a visible node under a hidden one is not seen either.
    virtual bool isVisible() const { return m_visible; }
    virtual void setVisible(bool visible) { m_visible = visible; }
    /// Neither the node nor any of its ancestors is hidden.
    bool isSeen() const;
    Camera& camera();

    // --- children ---
    virtual void addChild(Node* child);
    virtual void addChild(Node* child, int zOrder);
    virtual void addChild(Node* child, int zOrder, int tag);
    const ChildList& getChildren() const { return m_children; }
    /// What belongs to the node's own look, such as the pictures of a button.
    const ChildList& parts() const { return m_parts; }
    size_t getChildrenCount() const { return m_children.count(); }
    Node* getChildByTag(int tag) const;
    Node* getParent() const { return m_parent; }
    template <class T>
    T* getParent() const {
        return as<T>(m_parent);
    }
    virtual void removeChild(Node* child, bool cleanup = true);
    void removeChildByTag(int tag, bool cleanup = true) { removeChild(getChildByTag(tag), cleanup); }
    void removeFromParent() { removeFromParentAndCleanup(true); }
    /// Every way of removal ends here. Clean-up ends the timers and actions of the whole subtree; without it
    /// they wait for the node's return.
    virtual void removeFromParentAndCleanup(bool cleanup);
    void removeAllChildren() { removeAllChildrenWithCleanup(true); }
    virtual void removeAllChildrenWithCleanup(bool cleanup);

    int getZOrder() const { return m_zOrder; }
    /// Moves the node among its siblings.
    virtual void setZOrder(int zOrder);
    /// Stores the order without sorting the siblings again.
    void storeZOrder(int zOrder) { m_zOrder = zOrder; }
    unsigned getOrderOfArrival() const { return m_arrival; }
    void setOrderOfArrival(unsigned arrival) { m_arrival = arrival; }
    void sortAllChildren() {
        if (m_unsorted) sortChildren();
    }

    int getTag() const { return m_tag; }
    void setTag(int tag) { m_tag = tag; }
    Object* getUserObject() const { return m_userObject; }
    void setUserObject(Object* object) { m_userObject = object; }
    /// Null for a node without colour and opacity.
    Colored* getColored() const { return m_colored; }
    void* getUserData() const { return m_userData; }
    void setUserData(void* data) { m_userData = data; }

    // --- life on the scene ---
    bool isRunning() const { return m_running; }
    /// Overrides call the base, before or after their own work.
    virtual void onEnter();
    virtual void onExit();
    /// Ends the timers and actions of the subtree.
    void cleanup();
    /// A script function that hears what happens to the node by name: "enter", "exit" and what a class adds.
    const ScriptFunction& getScriptHandler() const { return m_scriptHandler; }
    void setScriptHandler(ScriptFunction function) { m_scriptHandler = std::move(function); }

    // --- time ---
    void runAction(Action* action);
    void stopAction(Action* action);
    void stopActionByTag(int tag);
    void stopAllActions();
    Action* getActionByTag(int tag) const;
    size_t getRunningActionsCount() const { return m_actions.size(); }

    /// Calls `update` on every frame while the node is on the scene.
    void scheduleUpdate(int priority = 0);
    void unscheduleUpdate();
    template <class T>
    void schedule(void (T::*function)(float), float interval = 0, unsigned repeat = Scheduler::kForever,
                  float delay = 0) {
        schedule(TimerCallback(static_cast<T*>(this), function), interval, repeat, delay);
    }
    template <class T>
    void scheduleOnce(void (T::*function)(float), float delay) {
        schedule(TimerCallback(static_cast<T*>(this), function), 0, 0, delay);
    }
    template <class T>
    void unschedule(void (T::*function)(float)) {
        unschedule(TimerCallback(static_cast<T*>(this), function));
    }
    template <class T>
    bool isScheduled(void (T::*function)(float)) {
        return isScheduled(TimerCallback(static_cast<T*>(this), function));
    }
    void schedule(const TimerCallback& function, float interval, unsigned repeat, float delay);
    void unschedule(const TimerCallback& function);
    bool isScheduled(const TimerCallback& function) const;
    void unscheduleAll();

    // --- drawing ---
    /// Draws the node with its subtree.
    virtual void visit();
    /// Begins to fetch from memory what its visit will read first.
    void prefetch() const {
        __builtin_prefetch(this);
        __builtin_prefetch(&m_visible);
    }
    /// Draws the node alone; the model-view matrix is the node's.
    virtual void draw() {}
    ShaderProgram* getShaderProgram() const { return m_shaderProgram; }
    virtual void setShaderProgram(ShaderProgram* program);
    /// Bits that tell which vertex attributes the node draws with.
    int getGLServerState() const { return m_glServerState; }
    void setGLServerState(int state) { m_glServerState = state; }

    // --- coordinates ---
    virtual AffineTransform nodeToParentTransform() const {
        if (m_transformDirty) updateTransform();
        return m_transform;
    }
    virtual AffineTransform nodeToWorldTransform() const;
    AffineTransform parentToNodeTransform() const { return nodeToParentTransform().inverted(); }
    AffineTransform worldToNodeTransform() const { return nodeToWorldTransform().inverted(); }
    /// Applied after the node's own transform, until it is set again.
    void setAdditionalTransform(const AffineTransform& transform);
    const AffineTransform& getAdditionalTransform() const { return m_additional; }
    Point convertToNodeSpace(Point world) const { return worldToNodeTransform().apply(world); }
    Point convertToWorldSpace(Point local) const { return nodeToWorldTransform().apply(local); }
    /// The same, counted from the anchor.
    Point convertToNodeSpaceAR(Point world) const { return convertToNodeSpace(world) - m_anchorInPoints; }
    Point convertToWorldSpaceAR(Point local) const { return convertToWorldSpace(local + m_anchorInPoints); }
    /// The upright rectangle around the node in its parent's space.
    virtual Rect boundingBox() const;

protected:
    /// Adds a node that belongs to this one's own look: drawn beneath the children, never among them.
    void addPart(Node* part);
    void removePart(Node* part);
    /// The node's transform with other scale factors in place of its own.
    AffineTransform transformWithScale(float scaleX, float scaleY) const;
    /// Puts the node's place, and camera if it has one, on the model-view stack; `popTransform` undoes it.
    void pushTransform() const;
    void popTransform() const;
    void visitChildren();
    /// Its visit would do no more than place it by its transform and draw it.
    bool isFlatLeaf() const { return m_visible && !m_camera && m_children.empty() && m_parts.empty(); }
    /// False while the node is on the scene, and under a parent that is not: a child's handler may have taken
    /// the parent out while its children entered.
    bool canEnter() const { return !m_running && (!m_parent || m_parent->m_running); }

private:
    friend class ActionManager;
    friend class Colored;
    /// Moves the transform so that the anchor comes to the position.
    void place(AffineTransform& transform) const;
    void updateTransform() const;
    void sortChildren();
    void attach(ChildList& list, Node* child);
    void detach(Node* child, bool cleanup);
    void enterAll(const ChildList& list);
    void exitAll(const ChildList& list);
    void leave();

    // What drawing reads stands together, in few lines of the processor's cache.
    ChildList m_children;
    ChildList m_parts;
    mutable AffineTransform m_transform;
    float m_vertexZ = 0;
    int m_zOrder = 0;
    mutable bool m_transformDirty = true;
    bool m_hasAdditional = false;
    bool m_ignoreAnchor = false;
    bool m_visible = true;
    bool m_running = false;
    bool m_leaving = false;
    bool m_unsorted = false;
    std::unique_ptr<Camera> m_camera;
    Ref<ShaderProgram> m_shaderProgram;

    AffineTransform m_additional;
    Point m_position, m_anchor, m_anchorInPoints;
    float m_scaleX = 1, m_scaleY = 1, m_rotation = 0, m_skewX = 0, m_skewY = 0;
    Size m_contentSize;
    Node* m_parent = nullptr;
    unsigned m_arrival = 0;
    int m_tag = kNoTag;
    int m_glServerState = 0;
    ScriptFunction m_scriptHandler;
    Ref<Object> m_userObject;
    void* m_userData = nullptr;
    Colored* m_colored = nullptr;
    std::vector<Action*> m_actions;
};

/// The root of what is shown, as large as the window.
class Scene : public Node {
public:
    static Scene* create() { return eng::create<Scene>(); }
    bool init() override;
};

}  // namespace eng
