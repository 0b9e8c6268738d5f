// What a screen does to the nodes of its layout, one call each. All take members, references and pointers
// alike and pass over null.
#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

#include "core/Format.h"
#include "graphics/Sprite.h"
#include "ui/MenuItem.h"

class DPopup;

/// Nodes that are named on the spot, where a row of members could stand too.
using NodeList = std::initializer_list<eng::Node*>;

// --- labels of any kind ---

void setLabel(eng::Node* label, std::string_view text);
void setLabel(eng::Node* label, std::integral auto number) {
    setLabel(label, std::to_string(number));
}
/// `setLabel(m_pPower, "%d/%d", power, most)`.
template <class First, class... Rest>
void setLabel(eng::Node* label, std::string_view format, const First& first, const Rest&... rest) {
    setLabel(label, eng::format(format, first, rest...));
}

/// Colours a node that has a colour.
void tint(eng::Node* node, eng::Color3 color);

// --- what is seen ---

void showIf(eng::Node* node, bool shown);
void showIf(NodeList nodes, bool shown);

/// `showEither(m_pOn, m_pOff, isOn)`: one node or the other.
void showEither(eng::Node* one, eng::Node* other, bool condition);
void showEither(NodeList some, NodeList others, bool condition);
/// A row of members, or nodes that are named on the spot.
template <class Row = NodeList>
void hideAll(const Row& nodes) {
    for (eng::Node* node : nodes) showIf(node, false);
}

/// Shows the node at that place, counted from 0, and hides the others; all for a place that the row lacks.
template <class Row = NodeList>
void showOnly(const Row& nodes, int64_t index) {
    for (int64_t i = 0; eng::Node * node : nodes) showIf(node, i++ == index);
}
template <class Row = NodeList>
void showFirst(const Row& nodes, int64_t count) {
    for (int64_t i = 0; eng::Node * node : nodes) showIf(node, i++ < count);
}

/// Shows the badge, with the count in its label, while the count is above 0.
void showBadge(eng::Node* badge, eng::Node* label, int64_t count);

/// Makes the node the holder's only child, or empties the holder for null. A view that is kept for later goes
/// on there with what it was playing.
void fill(eng::Node* holder, eng::Node* child);

/// Adds the node to the holder in place of the one that came there in the same way before, or only takes that
/// one off for null. What the layout keeps in the holder stays, and a guest that is kept for later
/// goes on as with `fill`. A holder may have several guests, each with its own tag.
constexpr int kGuestTag = 0x67756573;
void lodge(eng::Node* holder, eng::Node* guest, int tag = kGuestTag);
/// Null when nobody lodges there.
eng::Node* guestOf(const eng::Node* holder, int tag = kGuestTag);

/// Where a view of the design's height stands on a screen that is shorter or taller than it.
enum class ScreenPlace { LowerEdge, Middle, UpperEdge };
/// Stands the view there, whatever it was added to: for its `onEnter`.
void standAt(eng::Node* view, ScreenPlace place);

/// Adds a picture by its lower-left corner; it still grows and turns about its middle. Never null: a missing
/// picture is an empty one.
eng::Sprite* addPicture(eng::Node* parent, std::string_view file, eng::Point corner,
                        int tag = eng::Node::kNoTag);

/// Makes a view by the `create` of its class, or else by its `init()`.
template <class View, class... Args>
View* createView(Args&&... args) {
    // The `create` that a class inherits makes its base.
    constexpr bool hasOwn = requires {
        requires std::same_as<decltype(View::create(args...)), View*>;
    };
    if constexpr (hasOwn)
        return View::create(std::forward<Args>(args)...);
    else
        return eng::create<View>(std::forward<Args>(args)...);
}
/// A view that is made on its first use and then kept: `fill(m_pPage, createOnce(m_detailView))`.
template <class View, class... Args>
View* createOnce(eng::Ref<View>& view, Args&&... args) {
    if (!view) view = createView<View>(std::forward<Args>(args)...);
    return view;
}

/// Black behind what is added later: over the whole screen, which may be taller than the owner.
void addShade(eng::Node* owner, uint8_t opacity);

// --- buttons: a `DButton` or a menu item ---

/// Null for any other node.
eng::MenuItem* menuItemOf(eng::Node* button);

/// The function takes the menu item, which carries the tag when one is given, or nothing.
void whenTapped(eng::Node* button, const eng::SenderCallback& function, int tag = eng::Node::kNoTag);
template <class T, class Base, class... Sender>
void whenTapped(eng::Node* button, T* target, void (Base::*function)(Sender*...),
                int tag = eng::Node::kNoTag) {
    whenTapped(button, {target, function}, tag);
}
/// `closes(m_pCloseButton, this)`: a tap on the button closes the popup.
void closes(eng::Node* button, DPopup* popup);
/// The tag of the node that has sent a tap.
int tagOf(eng::Object* sender);

/// Also for controls. Ends a selected look: select afterwards.
void enableIf(eng::Node* button, bool enabled);
/// The selected look, and besides it the mark of a `DButtonSelect`.
void selectIf(eng::Node* button, bool selected);
template <class Row = NodeList>
void selectOnly(const Row& buttons, int64_t index) {
    for (int64_t i = 0; eng::Node * button : buttons) selectIf(button, i++ == index);
}
