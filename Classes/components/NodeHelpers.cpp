#include "components/NodeHelpers.h"

#include "components/DButton.h"
#include "components/DPopup.h"
#include "core/Log.h"
#include "graphics/ColorLayer.h"
#include "graphics/HasText.h"
#include "ui/Control.h"
#include "utils/DesignSize.h"

using namespace eng;

void setLabel(Node* label, std::string_view text) {
    auto hasText = as<HasText>(label);
    if (label && check(hasText, "a text for a node that is no label")) hasText->setString(text);
}

void tint(Node* node, Color3 color) {
    if (node && node->getColored()) node->getColored()->setColor(color);
}

void showIf(Node* node, bool shown) {
    if (node) node->setVisible(shown);
}

void showIf(NodeList nodes, bool shown) {
    for (Node* node : nodes) showIf(node, shown);
}

void showEither(Node* one, Node* other, bool condition) {
    showIf(one, condition);
    showIf(other, !condition);
}

void showEither(NodeList some, NodeList others, bool condition) {
    showIf(some, condition);
    showIf(others, !condition);
}

void showBadge(Node* badge, Node* label, int64_t count) {
    showIf(badge, count > 0);
    if (count > 0) setLabel(label, count);
}

Sprite* addPicture(Node* parent, std::string_view file, Point corner, int tag) {
    Sprite* picture = Sprite::create(file);
    if (!picture) picture = Sprite::create();
    picture->setIgnoreAnchorPointForPosition(true);
    picture->setPosition(corner);
    if (parent) parent->addChild(picture, 0, tag);
    return picture;
}

void fill(Node* holder, Node* child) {
    if (!holder) return;
    if (child && child->getParent() == holder && holder->getChildrenCount() == 1) return;
    Ref<Node> hold(child);
    if (child && child->getParent()) child->removeFromParentAndCleanup(false);
    holder->removeAllChildrenWithCleanup(false);
    if (child) holder->addChild(child);
}

void lodge(Node* holder, Node* guest, int tag) {
    if (!holder) return;
    Node* former = guestOf(holder, tag);
    if (guest && guest == former) return;
    Ref<Node> hold(guest);
    if (former) former->removeFromParentAndCleanup(false);
    if (!guest) return;
    if (guest->getParent()) guest->removeFromParentAndCleanup(false);
    holder->addChild(guest, guest->getZOrder(), tag);
}

Node* guestOf(const Node* holder, int tag) {
    return holder ? holder->getChildByTag(tag) : nullptr;
}

void standAt(Node* view, ScreenPlace place) {
    const float share = place == ScreenPlace::LowerEdge ? 0 : place == ScreenPlace::Middle ? 0.5f : 1;
    float height = -heightShortfall() * share;
    // The sizes do not count: a popup around the view may still be growing.
    for (const Node* node = view->getParent(); node; node = node->getParent()) {
        height -= node->getPositionY();
        if (!node->isIgnoreAnchorPointForPosition()) height += node->getAnchorPointInPoints().y;
    }
    view->setPositionY(height);
}

void addShade(Node* owner, uint8_t opacity) {
    auto shade = ColorLayer::create({0, 0, 0, opacity}, {kDesignSize.width, 3 * kDesignSize.height});
    shade->setPositionY(-kDesignSize.height);
    owner->addChild(shade);
}

MenuItem* menuItemOf(Node* button) {
    auto designed = as<DButton>(button);
    return designed ? designed->getButton() : as<MenuItem>(button);
}

void whenTapped(Node* button, const SenderCallback& function, int tag) {
    MenuItem* item = menuItemOf(button);
    if (!item) return;
    item->setTarget(function);
    if (tag != Node::kNoTag) item->setTag(tag);
}

void closes(Node* button, DPopup* popup) {
    whenTapped(button, popup, &DPopup::doClosePopup);
}

int tagOf(Object* sender) {
    auto node = as<Node>(sender);
    return node ? node->getTag() : Node::kNoTag;
}

void enableIf(Node* button, bool enabled) {
    if (MenuItem* item = menuItemOf(button))
        item->setEnabled(enabled);
    else if (auto control = as<Control>(button))
        control->setEnabled(enabled);
}

void selectIf(Node* button, bool selected) {
    if (MenuItem* item = menuItemOf(button)) item->setSelected(selected);
    if (auto marked = as<DButtonSelect>(button)) marked->setSelected(selected);
}
