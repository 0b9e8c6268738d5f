#include "restless/Targets.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <span>
#include <typeinfo>

#include "components/DButton.h"
#include "components/DClippingNode.h"
#include "components/DLayer.h"
#include "components/DMessageBox.h"
#include "components/DPopup.h"
#include "core/Format.h"
#include "graphics/HasText.h"
#include "graphics/Sprite.h"
#include "graphics/TextureCache.h"
#include "scene/Director.h"
#include "scenes/game/common/LuaContainer.h"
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
    return as<TableCell>(node) || as<DPopup>(node) || as<LuaContainer>(node) ||
           (as<LayoutOwner>(node) && !as<DButton>(node));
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

bool holds(const Rect& outer, const Rect& inner) {
    return outer.minX() <= inner.minX() && outer.maxX() >= inner.maxX() && outer.minY() <= inner.minY() &&
           outer.maxY() >= inner.maxY();
}

/// Goes through a scene from what is drawn last to what is drawn first.
class Finder {
public:
    /// False when nothing behind the node can be reached.
    bool collect(Node* node, Node* screen, Rect window);

    std::vector<Target> targets;

private:
    struct Text {
        Point place;
        std::string words;
    };
    void add(Target::Kind kind, Node* node, Node* screen, const Rect& box, size_t firstInside);

    /// Those for which no button has been found beneath them yet.
    std::vector<Text> m_texts;
};

bool Finder::collect(Node* node, Node* screen, Rect window) {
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
        if (!collect(node->getChildren().at(i), screen, window)) return false;
    // A modal layer without buttons may let touches pass.
    const bool hasButtons = std::any_of(targets.begin() + long(first), targets.end(),
                                        [](const Target& target) { return target.kind == Target::kButton; });
    if (box.size.width > 1 && box.size.height > 1) {
        if (auto kind = kindOf(node)) add(*kind, node, screen, box, first);
        if (auto text = as<HasText>(node)) m_texts.push_back({box.center(), std::string(text->getString())});
    }
    return !as<DPopup>(node) && !(as<DLayerModal>(node) && hasButtons);
}

void Finder::add(Target::Kind kind, Node* node, Node* screen, const Rect& box, size_t firstInside) {
    // Some windows keep touches from what is behind them with a button as large as the screen.
    for (const Target& above : std::span(targets).first(firstInside))
        if (holds(above.box, box) && as<MenuItem>(above.node.get())) return;
    std::vector<std::string> captions;
    if (kind == Target::kButton)
        std::erase_if(m_texts, [&](const Text& text) {
            if (box.contains(text.place)) captions.push_back(text.words);
            return box.contains(text.place);
        });
    const std::string owner = classOf(*screen);
    targets.push_back({kind, node, box, owner, owner + " " + placeIn(screen, node), std::move(captions)});
}

}  // namespace

bool Target::shows(std::string_view captionOrPicture) const {
    if (!captionOrPicture.ends_with(".png")) return std::ranges::count(captions, captionOrPicture) > 0;
    auto button = as<ImageMenuItem>(node.get());
    auto face = button ? as<Sprite>(button->getNormalImage()) : nullptr;
    return face && face->getTexture() && face->getTexture() == TextureCache::shared().get(captionOrPicture);
}

std::vector<Target> findTargets() {
    // A message box is asked first, whatever is drawn over it.
    Node* root = DMessageBox::getTopBox();
    if (!root || !root->isRunning()) root = Director::shared().getRunningScene();
    Finder finder;
    finder.collect(root, root, Rect({}, Director::shared().getWinSize()));
    return std::move(finder.targets);
}
