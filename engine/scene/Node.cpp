/*
 * Keeps a tree of nodes: where each one stands, when it enters and leaves the scene, and in what
 * order it is drawn. Most setters only mark the transform as outdated, and nodeToParentTransform
 * builds it again on demand. Children and parts share one way in, attach, and one way out, detach,
 * so ownership, entering and exiting follow the same rules for both. Handlers may change the tree
 * while it is being walked, so entering and exiting work on copies of the lists, and drawing goes
 * by index.
 */
#include "scene/Node.h"

#include <algorithm>
#include <cmath>

#include "action/Action.h"
#include "core/Log.h"
#include "graphics/Renderer.h"
#include "graphics/ShaderProgram.h"
#include "scene/ColorNode.h"
#include "scene/Director.h"

namespace eng {

namespace {
constexpr double kRadians = 3.14159265358979323846 / 180;
unsigned arrivals = 0;
}  // namespace

Node::Node() = default;

Node::~Node() {
    // Others may hold references to the children and keep them alive; they must not look up to a
    // parent that is gone.
    for (ChildList* list : {&m_children, &m_parts})
        for (Node* child : *list) child->m_parent = nullptr;
    stopAllActions();
}

// --- place and shape ---

void Node::setPosition(Point position) {
    // The cached scale, skew and rotation hold for any position, so place only has to renew the
    // offset. With an additional transform the cached offset is already a product of both, and the
    // whole must be built again.
    m_position = position;
    // Moving is by far the most frequent change: the rest of the transform stays.
    if (m_hasAdditional)
        m_transformDirty = true;
    else if (!m_transformDirty)
        place(m_transform);
}

void Node::setAnchorPoint(Point anchor) {
    m_anchor = anchor;
    // Depends on anchor and size, so setContentSize works it out too: a size of 200 by 100 with
    // anchor 0.5, 0.5 gives 100, 50.
    m_anchorInPoints = {m_contentSize.width * anchor.x, m_contentSize.height * anchor.y};
    m_transformDirty = true;
}

void Node::setIgnoreAnchorPointForPosition(bool ignore) {
    m_ignoreAnchor = ignore;
    m_transformDirty = true;
}

void Node::setContentSize(Size size) {
    m_contentSize = size;
    m_anchorInPoints = {size.width * m_anchor.x, size.height * m_anchor.y};
    m_transformDirty = true;
}

void Node::setScaleX(float scale) {
    m_scaleX = scale;
    m_transformDirty = true;
}

void Node::setScaleY(float scale) {
    m_scaleY = scale;
    m_transformDirty = true;
}

void Node::setScale(float scale) {
    setScaleX(scale);
    setScaleY(scale);
}

void Node::setRotation(float degrees) {
    m_rotation = degrees;
    m_transformDirty = true;
}

void Node::setSkewX(float degrees) {
    m_skewX = degrees;
    m_transformDirty = true;
}

void Node::setSkewY(float degrees) {
    m_skewY = degrees;
    m_transformDirty = true;
}

void Node::setAdditionalTransform(const AffineTransform& transform) {
    m_additional = transform;
    m_hasAdditional = true;
    m_transformDirty = true;
}

bool Node::isSeen() const {
    for (const Node* node = this; node; node = node->m_parent)
        if (!node->isVisible()) return false;
    return true;
}

Camera& Node::camera() {
    // Made on first request. From then on isFlatLeaf is false, even while the camera is at rest.
    if (!m_camera) m_camera = std::make_unique<Camera>();
    return *m_camera;
}

void Node::setShaderProgram(ShaderProgram* program) {
    m_shaderProgram = program;
}

// --- children ---

namespace {

bool isWithin(const Node* node, const Node* other) {
    while (node && node != other) node = node->getParent();
    return node;
}

/// A tree that ran into itself would be walked without end.
bool canAdd(const Node* parent, const Node* child) {
    // The first check alone would let the root of this very tree through, since it has no parent;
    // the second finds it among the ancestors.
    return check(!child->getParent(), "the node has a parent already") &&
           check(!isWithin(parent, child), "a node cannot stand within itself");
}

}  // namespace

void Node::addChild(Node* child) {
    // A null child travels on to the overload with three arguments, whose check reports it.
    addChild(child, child ? child->m_zOrder : 0);
}
void Node::addChild(Node* child, int zOrder) {
    addChild(child, zOrder, child ? child->m_tag : kNoTag);
}

void Node::addChild(Node* child, int zOrder, int tag) {
    if (!check(child, "no node to add") || !canAdd(this, child)) return;
    child->m_zOrder = zOrder;
    child->m_tag = tag;
    attach(m_children, child);
}

void Node::addPart(Node* part) {
    if (part && canAdd(this, part)) attach(m_parts, part);
}

void Node::attach(ChildList& list, Node* child) {
    list.m_nodes.push_back(child);
    child->m_parent = this;
    child->m_arrival = ++arrivals;
    m_unsorted = true;
    if (child->m_colored) child->m_colored->inheritFromParent();
    // Comes last: canEnter asks for the parent, and the handler may already take the child out
    // again.
    if (m_running) child->onEnter();
}

void Node::detach(Node* child, bool cleanup) {
    // The lists may hold the last reference, and the exit handlers may drop it while this method
    // still needs the child.
    Ref<Node> keep(child);
    child->leave();
    if (cleanup) child->cleanup();
    // The exit may have taken the child out already.
    if (child->m_parent != this) return;
    child->m_parent = nullptr;
    for (ChildList* list : {&m_children, &m_parts}) {
        auto& nodes = list->m_nodes;
        auto found =
            std::find_if(nodes.begin(), nodes.end(), [&](auto& node) { return node.get() == child; });
        if (found == nodes.end()) continue;
        // This extra reference is given back by the pool after the frame, so a handler of the
        // child that is still at work can finish.
        child->retain();
        ReleasePool::releaseAfterFrame(child);
        nodes.erase(found);
        return;
    }
}

void Node::removeChild(Node* child, bool cleanup) {
    if (child && child->m_parent == this) child->removeFromParentAndCleanup(cleanup);
}

void Node::removePart(Node* part) {
    // Names the base version, so that a class which overrides removeChild for its children does
    // not get its own parts there.
    Node::removeChild(part);
}

void Node::removeFromParentAndCleanup(bool cleanup) {
    if (m_parent) m_parent->detach(this, cleanup);
}

void Node::removeAllChildrenWithCleanup(bool cleanup) {
    // A child's own removal may add others or refuse to go: each present one is asked once.
    std::vector<Ref<Node>> nodes = m_children.m_nodes;
    for (auto& node : nodes) removeChild(node, cleanup);
}

Node* Node::getChildByTag(int tag) const {
    for (Node* child : m_children)
        if (child->m_tag == tag) return child;
    return nullptr;
}

void Node::setZOrder(int zOrder) {
    m_zOrder = zOrder;
    if (!m_parent) return;
    // A new arrival number puts the node last among its equals: with A, B and C all at 0, setting
    // A to 0 again gives B, C, A.
    m_arrival = ++arrivals;
    m_parent->m_unsorted = true;
}

void Node::sortChildren() {
    m_unsorted = false;
    // Arrival decides between equal z-orders. setOrderOfArrival can make even those equal, and
    // then the stable sort leaves the nodes as they stood.
    auto drawnBefore = [](const Ref<Node>& a, const Ref<Node>& b) {
        return a->m_zOrder != b->m_zOrder ? a->m_zOrder < b->m_zOrder : a->m_arrival < b->m_arrival;
    };
    for (ChildList* list : {&m_children, &m_parts}) {
        auto& nodes = list->m_nodes;
        if (!std::is_sorted(nodes.begin(), nodes.end(), drawnBefore))
            std::stable_sort(nodes.begin(), nodes.end(), drawnBefore);
    }
}

// --- life on the scene ---

void Node::enterAll(const ChildList& list) {
    if (list.empty()) return;
    // Handlers add and remove nodes while they enter: each one that is still here enters once.
    std::vector<Ref<Node>> nodes = list.m_nodes;
    // The copy keeps each node alive. The parent test passes over those taken out meanwhile, and
    // canEnter those that have entered already, or all the rest once this node itself has left.
    for (auto& node : nodes)
        if (node->m_parent == this && node->canEnter()) node->onEnter();
}

void Node::exitAll(const ChildList& list) {
    if (list.empty()) return;
    std::vector<Ref<Node>> nodes = list.m_nodes;
    for (auto& node : nodes)
        if (node->m_parent == this) node->leave();
}

void Node::leave() {
    // A node may take itself out in its own exit, before or after it calls the base.
    if (!m_running || m_leaving) return;
    // An override of onExit may remove the node before it calls the base, while m_running is still
    // true. The nested detach then comes back here, returns at once and unlinks the node, and the
    // outer exit goes on. The callers hold a reference, as the flag is written after the handlers.
    m_leaving = true;
    onExit();
    m_leaving = false;
}

void Node::onEnter() {
    if (!canEnter()) return;
    // Set before the children enter, because their canEnter asks for a running parent.
    m_running = true;
    Director::shared().getScheduler().resume(this);
    Director::shared().getActionManager().resume(this);
    enterAll(m_parts);
    enterAll(m_children);
    // A child's handler may have taken this node out, and "exit" was then heard already.
    if (m_running) m_scriptHandler("enter");
}

void Node::onExit() {
    if (!m_running) return;
    m_running = false;
    Director::shared().getScheduler().suspend(this);
    Director::shared().getActionManager().suspend(this);
    exitAll(m_parts);
    exitAll(m_children);
    m_scriptHandler("exit");
}

void Node::cleanup() {
    stopAllActions();
    unscheduleAll();
    for (Node* part : m_parts) part->cleanup();
    for (Node* child : m_children) child->cleanup();
}

// --- time ---

void Node::runAction(Action* action) {
    Director::shared().getActionManager().run(action, this);
}
void Node::stopAction(Action* action) {
    Director::shared().getActionManager().stop(action);
}
void Node::stopActionByTag(int tag) {
    stopAction(getActionByTag(tag));
}

void Node::stopAllActions() {
    if (!m_actions.empty()) Director::shared().getActionManager().stopAll(this);
}

Action* Node::getActionByTag(int tag) const {
    for (Action* action : m_actions)
        if (action->getTag() == tag) return action;
    return nullptr;
}

void Node::scheduleUpdate(int priority) {
    Scheduler& scheduler = Director::shared().getScheduler();
    scheduler.scheduleUpdate(this, priority, !m_running);
    // Scheduling takes hold of the node, and the paused flag counts only for a target new to the
    // scheduler. Suspending settles both: an existing target stops too, and a node off the scene
    // is not kept alive by its own timers. The resume in onEnter takes the hold again.
    if (!m_running) scheduler.suspend(this);
}

void Node::unscheduleUpdate() {
    Director::shared().getScheduler().unscheduleUpdate(this);
}

void Node::schedule(const TimerCallback& function, float interval, unsigned repeat, float delay) {
    Scheduler& scheduler = Director::shared().getScheduler();
    scheduler.schedule(function, interval, repeat, delay, !m_running);
    if (!m_running) scheduler.suspend(this);
}

void Node::unschedule(const TimerCallback& function) {
    Director::shared().getScheduler().unschedule(function);
}
bool Node::isScheduled(const TimerCallback& function) const {
    return Director::shared().getScheduler().isScheduled(function);
}
void Node::unscheduleAll() {
    Director::shared().getScheduler().unscheduleAll(this);
}

// --- drawing ---

void Node::pushTransform() const {
    Renderer& renderer = Renderer::shared();
    renderer.pushTransform(nodeToParentTransform(), m_vertexZ);
    if (m_camera && !m_camera->isAtRest()) renderer.lookFrom(m_camera->getEye(), m_anchorInPoints);
}

void Node::popTransform() const {
    Renderer::shared().popTransform();
}

void Node::visit() {
    if (!m_visible) return;
    pushTransform();
    visitChildren();
    popTransform();
}

void Node::visitChildren() {
    if (m_children.empty() && m_parts.empty()) return draw();
    sortAllChildren();
    // By index: drawing may change the lists.
    const auto &children = m_children.m_nodes, &parts = m_parts.m_nodes;
    size_t i = 0;
    // Children below 0 come before the node's own drawing, then its parts, then the rest: z-orders
    // -1, 0 and 2 give -1, the node, the parts, 0, 2. The second loop goes on from the same index.
    for (; i < children.size() && children[i]->m_zOrder < 0; ++i) children[i]->visit();
    draw();
    for (size_t k = 0; k < parts.size(); ++k) parts[k]->visit();
    for (; i < children.size(); ++i) children[i]->visit();
}

// --- coordinates ---

AffineTransform Node::transformWithScale(float scaleX, float scaleY) const {
    AffineTransform t{scaleX, 0, 0, scaleY, 0, 0};
    if (m_skewX != 0 || m_skewY != 0) {
        auto slantX = float(std::tan(m_skewX * kRadians)), slantY = float(std::tan(m_skewY * kRadians));
        // Scale comes first, then the slant: with skewX 45 and scaleY 2 the point 0, 10 goes to
        // 20, 20.
        t = {scaleX, slantY * scaleX, slantX * scaleY, scaleY, 0, 0};
    }
    if (m_rotation != 0) {
        auto cosine = float(std::cos(m_rotation * kRadians)), sine = float(std::sin(m_rotation * kRadians));
        // The minus stands with the first sine to turn clockwise: at 90 degrees the point 1, 0
        // goes to 0, -1.
        t = t.then({cosine, -sine, sine, cosine, 0, 0});
    }
    place(t);
    return m_hasAdditional ? t.then(m_additional) : t;
}

void Node::place(AffineTransform& t) const {
    Point anchor = m_anchorInPoints;
    // Solves for the offset that brings the anchor to the position: position 100, 50, anchor 10,
    // 20 and scale 2 give 80, 10, and 2 * 10 + 80 is 100 again. The other factors must be final by
    // now.
    t.tx = m_position.x - (t.a * anchor.x + t.c * anchor.y);
    t.ty = m_position.y - (t.b * anchor.x + t.d * anchor.y);
    if (m_ignoreAnchor) {
        t.tx += anchor.x;
        t.ty += anchor.y;
    }
}

void Node::updateTransform() const {
    m_transform = transformWithScale(m_scaleX, m_scaleY);
    m_transformDirty = false;
}

AffineTransform Node::nodeToWorldTransform() const {
    AffineTransform transform = nodeToParentTransform();
    // Goes from the inside out, each parent applied after what lies below it. Cameras do not count
    // here.
    for (Node* node = m_parent; node; node = node->m_parent)
        transform = transform.then(node->nodeToParentTransform());
    return transform;
}

Rect Node::boundingBox() const {
    Size size = getContentSize();
    return nodeToParentTransform().apply(Rect(0, 0, size.width, size.height));
}

bool Scene::init() {
    // The scene stands by its corner but scales about the window's middle: at 800 by 600 and scale
    // 0.5 the offset is 0 - 200 + 400 = 200, which leaves equal margins left and right.
    setIgnoreAnchorPointForPosition(true);
    setAnchorPoint({0.5f, 0.5f});
    setContentSize(Director::shared().getWinSize());
    return true;
}

}  // namespace eng
