#include "restless/Targets.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <typeinfo>

#include "components/DButton.h"
#include "components/DClippingNode.h"
#include "components/DLayer.h"
#include "components/DMessageBox.h"
#include "components/DPopup.h"
#include "core/Format.h"
#include "scene/Director.h"
#include "ui/Control.h"
#include "ui/Menu.h"
#include "ui/TableView.h"

using namespace eng;

namespace {

std::string classOf(const Node& node) {
    char* readable = abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, nullptr);
    std::string name = readable;
    std::free(readable);
    return name.substr(name.rfind(':') + 1);
}

Rect cut(const Rect& a, const Rect& b) {
    const float left = std::max(a.minX(), b.minX()), bottom = std::max(a.minY(), b.minY());
    return {left, bottom, std::min(a.maxX(), b.maxX()) - left, std::min(a.maxY(), b.maxY()) - bottom};
}

std::optional<Target::Kind> kindOf(Node* node) {
    if (auto item = as<MenuItem>(node))
        return item->isEnabled() ? std::optional(Target::kButton) : std::nullopt;
    if (as<Control>(node) || as<TableCell>(node)) return Target::kButton;
    if (as<ScrollView>(node)) return Target::kScrollView;
    // Any other layer may handle touches itself, unless it is one of those that only hold others.
    const std::type_info& type = typeid(*node);
    const bool onlyHolds =
        type == typeid(Layer) || type == typeid(DLayer) || as<Menu>(node) || as<DQueueLayer>(node);
    return as<Layer>(node) && !onlyHolds ? std::optional(Target::kSurface) : std::nullopt;
}

bool isScreen(Node* node) {
    return as<TableCell>(node) || as<DPopup>(node) || (as<LayoutOwner>(node) && !as<DButton>(node));
}

/// A row is known by its index; all else by the way down from its screen, so rows share their buttons' names.
std::string placeIn(Node* screen, Node* node) {
    if (auto row = as<TableCell>(node)) return format("row %u", row->getIdx());
    std::string place = node->getTag() > 0 ? format(" #%d", node->getTag()) : "";
    for (; node != screen && node->getParent(); node = node->getParent()) {
        const ChildList& siblings = node->getParent()->getChildren();
        size_t index = 0;
        while (siblings.at(index) != node) ++index;
        place.insert(0, format("/%zu", index));
    }
    return place;
}

/// False when nothing behind the node can be reached.
bool collect(Node* node, Node* screen, Rect window, std::vector<Target>& targets) {
    if (!node->isVisible()) return true;
    if (isScreen(node)) screen = node;
    auto scrollView = as<ScrollView>(node);
    const Size size = scrollView ? scrollView->getViewSize() : node->getContentSize();
    const Rect box = cut(window, node->nodeToWorldTransform().apply(Rect({}, size)));
    if (scrollView) window = box;
    if (auto clip = as<DClippingNode>(node)) window = cut(window, clip->getViewRect());

    const size_t first = targets.size();
    node->sortAllChildren();
    for (size_t i = node->getChildrenCount(); i-- > 0;)
        if (!collect(node->getChildren().at(i), screen, window, targets)) return false;
    // A modal layer without buttons may let touches pass.
    const bool hasButtons = std::any_of(targets.begin() + long(first), targets.end(),
                                        [](const Target& target) { return target.kind == Target::kButton; });
    if (auto kind = kindOf(node); kind && box.size.width > 1 && box.size.height > 1) {
        const std::string owner = classOf(*screen);
        targets.push_back({*kind, node, box, owner, owner + " " + placeIn(screen, node)});
    }
    return !as<DPopup>(node) && !(as<DLayerModal>(node) && hasButtons);
}

}  // namespace

std::vector<Target> findTargets() {
    std::vector<Target> targets;
    // A message box is asked first, whatever is drawn over it.
    Node* root = DMessageBox::getTopBox();
    if (!root || !root->isRunning()) root = Director::shared().getRunningScene();
    collect(root, root, Rect({}, Director::shared().getWinSize()), targets);
    return targets;
}
