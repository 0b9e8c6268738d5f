/*
 * Finds out who wants a touch when it begins, and remembers them. The search starts at the root,
 * tries the topmost child first, and files each layer that accepts as a claim in one of three
 * lists, under the finger's id. Later events go to these claims without another search, and the
 * end or cancel of a touch removes them. Nested delegates keep claims of their own. setTouchRoot
 * must come before the first touch, as dTouchBegan checks for a root.
 */
#include "components/DTouchDelegate.h"

#include <algorithm>

#include "components/DDraggingView.h"
#include "components/DLayer.h"
#include "components/DLayerModal.h"
#include "components/DRoot.h"
#include "core/Log.h"
#include "ui/Menu.h"
#include "ui/ScrollView.h"
#include "utils/DesignSize.h"

using namespace eng;

namespace {

bool isHit(Node* node, const Rect& box, Touch* touch) {
    // The box is in the node's own coordinates, so the position and scale of its parents are taken
    // in by the transform.
    return node->nodeToWorldTransform().apply(box).contains(touch->getLocation());
}

/// A node as high as the design stands for the whole screen, also for one that is taller.
Rect touchBox(Size size) {
    // With a shortfall of -80, a node of the design's height reaches from -80 to 80 above its top.
    // A positive shortfall, or a lower node, adds nothing.
    float surplus = size.height >= kDesignSize.height ? std::max(0.f, -heightShortfall()) : 0;
    return {0, -surplus, size.width, size.height + 2 * surplus};
}

/// Lists outgrow the nodes that hold them: on taller screens, or where they take the room of something
/// hidden.
bool holdsListAt(Node* node, Touch* touch) {
    for (Node* child : node->getChildren()) {
        auto list = as<ScrollView>(child);
        if (!child->isVisible()) continue;
        // A list counts by its view, not its content, and is not searched any deeper. Other nodes
        // are searched down to the last level.
        if (list ? isHit(list, {{}, list->getViewSize()}, touch) : holdsListAt(child, touch)) return true;
    }
    return false;
}

}  // namespace

bool DTouchDelegate::dTouchBegan(Touch* touch, Event* event, bool* claimed) {
    check(m_root, "no root to route touches from");
    // What an earlier touch of this finger left behind is over.
    for (Claims* claims : {&m_layers, &m_scrollViews, &m_draggingViews})
        std::erase_if(*claims, [&](Claim& claim) { return claim.touch == touch->getID(); });
    return passEvent(m_root, touch, event, claimed);
}

bool DTouchDelegate::passEvent(Node* node, Touch* touch, Event* event, bool* claimed) {
    return search(node, as<Layer>(node), touch, event, claimed);
}

/// `layer` is the node when it is one; that is found out only once for each.
bool DTouchDelegate::search(Node* node, Layer* layer, Touch* touch, Event* event, bool* claimed) {
    if (!node || !node->isVisible()) return false;
    // Containers without a size of their own do not hide what is in them.
    Size size = node->getContentSize();
    // An area of at most 1 counts as no size, so a node of 0 by 300 passes the touch on to its
    // children untested.
    bool hasSize = size.width * size.height > 1;
    auto scrollView = as<ScrollView>(layer);
    Rect box = scrollView ? Rect{Point{}, scrollView->getViewSize()} : touchBox(size);
    // A miss ends the search here, unless a list inside sticks out to the touched point. A scroll
    // view gets no such exception: its view is the limit.
    if (hasSize && !isHit(node, box, touch) && (scrollView || !holdsListAt(node, touch))) return false;
    const ChildList& children = node->getChildren();
    // A plain node without children takes a touch within its size, while an empty DLayer or Menu
    // lets it through. This matters only where a search starts, since offer ignores the result.
    if (children.empty()) return hasSize && !as<DLayer>(layer) && !as<Menu>(layer);

    // Going backwards finds the topmost child first only when the children are in order.
    node->sortAllChildren();
    for (size_t i = children.count(); i-- > 0;) {
        // A handler may remove children while the loop runs. The reference keeps this one alive
        // through its own call, and the test for null guards the next step.
        Ref<Node> child = children.at(i);
        if (!child || !child->isVisible()) continue;
        bool claimedInside = false;
        bool hit = offer(child, touch, event, &claimedInside);
        if (hit) addClaim(child, touch);
        if (claimed && (hit || claimedInside)) *claimed = true;
        if (hit) return true;
        // Something deeper took the touch although the child itself did not, so the siblings
        // beneath it are not asked.
        if (claimedInside) break;
    }
    // A button in a plain node ends up here: the node is no hit, but the search inside it has
    // filed the button's claim in these same lists.
    return has(m_layers, touch) || has(m_scrollViews, touch) || has(m_draggingViews, touch);
}

bool DTouchDelegate::offer(Node* child, Touch* touch, Event* event, bool* claimedInside) {
    auto layer = as<Layer>(child);
    if (auto delegate = as<DTouchDelegate>(layer)) {
        // Two kinds hear from the dispatcher themselves.
        bool apart = as<DLayerModal>(layer) || as<DRoot>(layer);
        auto part = as<DLayer>(layer);
        // A switched-off layer keeps the touch from its whole tree too, as the search does not go
        // below it.
        if (apart || (part && !part->isDTouchEnabled())) return false;
        // What is claimed in there stays in the nested delegate's lists; here only the delegate
        // itself gets a claim.
        return delegate->dTouchBegan(touch, event, claimedInside);
    }
    bool hit = layer && layer->onTouchBegan(touch, event);
    if (hit && layer->getChildren().empty()) hit = isHit(layer, touchBox(layer->getContentSize()), touch);
    // Runs even after the layer has accepted, so a list and a button within it can both claim the
    // touch. The first move then decides between them.
    search(child, layer, touch, event, claimedInside);
    return hit;
}

void DTouchDelegate::addClaim(Node* child, Touch* touch) {
    Claims& claims = as<ScrollView>(child)      ? m_scrollViews
                     : as<DDraggingView>(child) ? m_draggingViews
                                                : m_layers;
    // The cast holds because offer returns true for layers only.
    claims.push_back({as<Layer>(child), touch->getID()});
}

bool DTouchDelegate::has(const Claims& claims, Touch* touch) {
    for (const Claim& claim : claims)
        if (claim.touch == touch->getID()) return true;
    return false;
}

/// Claimers that left the scene are dropped. Anything may happen to the list while one of them is called.
void DTouchDelegate::tell(Claims& claims, Touch* touch, Event* event, Call call) {
    for (size_t i = 0; i < claims.size();) {
        // Held for the length of the call, which may remove the claim. For the same reason the
        // loop goes by index and reads the size anew each time.
        Ref<Layer> layer = claims[i].layer;
        bool mine = claims[i].touch == touch->getID();
        if (mine && !layer->isRunning()) {
            claims.erase(claims.begin() + long(i));
            continue;
        }
        ++i;
        if (mine) (layer->*call)(touch, event);
    }
}

void DTouchDelegate::finish(Claims& claims, Touch* touch, Event* event, Call call) {
    // The finger's claims are taken out before anyone is called, so a handler may change the list
    // freely, and none of them hears the end twice.
    Claims mine;
    std::erase_if(claims, [&](Claim& claim) {
        if (claim.touch != touch->getID()) return false;
        mine.push_back(claim);
        return true;
    });
    for (Claim& claim : mine)
        if (claim.layer->isRunning()) (claim.layer->*call)(touch, event);
}

bool DTouchDelegate::isFollowed(Touch* touch) const {
    if (has(m_scrollViews, touch) || has(m_draggingViews, touch)) return true;
    return std::any_of(m_layers.begin(), m_layers.end(), [&](const Claim& claim) {
        // Nested delegates are asked in turn, but only those that claimed this finger.
        auto inner = claim.touch == touch->getID() ? as<DTouchDelegate>(claim.layer.get()) : nullptr;
        return inner && inner->isFollowed(touch);
    });
}

void DTouchDelegate::cancelButtons(Touch* touch, Event* event) {
    Claims buttons;
    std::erase_if(m_layers, [&](Claim& claim) {
        auto inner = as<DTouchDelegate>(claim.layer.get());
        // A layer in which a list or dragging view follows the finger stays. The rest leave
        // m_layers before they are told, so the move being handled does not reach them afterwards.
        if (claim.touch != touch->getID() || (inner && inner->isFollowed(touch))) return false;
        buttons.push_back(claim);
        return true;
    });
    finish(buttons, touch, event, &TouchDelegate::onTouchCancelled);
}

void DTouchDelegate::dTouchMoved(Touch* touch, Event* event) {
    tell(m_scrollViews, touch, event, &TouchDelegate::onTouchMoved);
    tell(m_draggingViews, touch, event, &TouchDelegate::onTouchMoved);
    // Asked only after both lists were told, as that drops views which left the scene. For a
    // button in a list, the first move scrolls the list and cancels the button; later moves find
    // only the list.
    if (has(m_scrollViews, touch) || has(m_draggingViews, touch)) cancelButtons(touch, event);
    tell(m_layers, touch, event, &TouchDelegate::onTouchMoved);
}

void DTouchDelegate::dTouchEnded(Touch* touch, Event* event) {
    // Without a move before it nothing was cancelled, so a tap on a button in a list ends for
    // both, the button first.
    for (Claims* claims : {&m_layers, &m_scrollViews, &m_draggingViews})
        finish(*claims, touch, event, &TouchDelegate::onTouchEnded);
}

void DTouchDelegate::dTouchCancelled(Touch* touch, Event* event) {
    for (Claims* claims : {&m_layers, &m_scrollViews, &m_draggingViews})
        finish(*claims, touch, event, &TouchDelegate::onTouchCancelled);
}

void DTouchDelegate::forgetTouches() {
    m_layers.clear();
    m_scrollViews.clear();
    m_draggingViews.clear();
}
