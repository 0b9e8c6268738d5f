#include "Arrangement.h"

#include <algorithm>
#include <numeric>
#include <span>

#include "Mistakes.h"
#include "core/Geometry.h"
#include "core/Text.h"

using eng::Point;
using eng::Size;

namespace {

constexpr float kGap = 12;
// Of the font's size. The phone chooses the font, so a text's room is a generous guess.
constexpr float kLetterWidth = 0.62f, kLineHeight = 1.25f;

// How readily a part without a backdrop takes room, compared with one that has it.
constexpr float kBareGrowth = 0.5f;
/// What the shortest screen lacks of the design's height.
constexpr float kShortestLacks = 176;

struct Box {
    Element* node;
    Size size;
    Point anchor;
};

Size roomOf(const Element& node, Mistakes& mistakes) {
    for (const char* name : {"room", "size", "dimensions"}) {
        auto sides = node.numbers(name);
        if (sides.size() == 2 && node.text(name).find('%') == std::string::npos) return {sides[0], sides[1]};
    }
    if (float font = node.number("fontSize"))
        return {float(eng::characterCount(node.text("string"))) * font * kLetterWidth, font * kLineHeight};
    mistakes.add(node.line, node.kind + " needs room=\"width,height\" to stand in a row or column");
    return {};
}

/// Where a node's position lies in its room.
Point anchorOf(const Element& node) {
    if (auto anchor = node.numbers("anchor"); anchor.size() == 2) return {anchor[0], anchor[1]};
    bool startsAtCorner = node.kind == "Node" || node.kind == "ScrollView" || node.kind.ends_with("Layer");
    return startsAtCorner && node.find("size") ? Point(0, 0) : Point(0.5f, 0.5f);
}

/// Of a panel.
bool isBackdrop(const Element& part) {
    return part.find("growWhenTaller");
}

Size sizeOfLine(std::span<const Box> line, float gap) {
    Size size{-gap, 0};
    for (auto& box : line) size = {size.width + gap + box.size.width, std::max(size.height, box.size.height)};
    return size;
}

/// For each point that the screen has more than the design or, if it `stretches`, than the shortest screen.
void moveWithScreen(Element& part, float move, bool stretches) {
    if (!stretches) return part.set("moveWhenTaller", toText(move));
    part.set("position", "0," + toText(move * kShortestLacks));
    part.set("moveWithResolutionDiff", toText(-move));
}

void growWithScreen(Element& backdrop, float share, bool stretches) {
    if (!stretches) return backdrop.set("growWhenTaller", toText(share));
    backdrop.set("size", "100%,100%+" + toText(share * kShortestLacks));
    backdrop.set("flexibleHeightUp", toText(share * kShortestLacks));
}

/// Wraps the children of a column so that they share what a taller screen has more: each moves on, and its
/// backdrop gets higher by as much as it has more room.
void shareRoom(Element& column, std::span<const float> heights, float grow, bool stretches) {
    std::vector<float> shares;
    for (size_t i = 0; i < heights.size(); ++i) {
        const bool fills = std::ranges::any_of(column.children[i].children, &isBackdrop);
        shares.push_back(heights[i] * (fills ? 1 : kBareGrowth));
    }
    const float whole = std::reduce(shares.begin(), shares.end());
    float above = 0;
    for (size_t i = 0; i < shares.size(); ++i) {
        const float share = grow * shares[i] / whole;
        for (Element& part : column.children[i].children)
            if (isBackdrop(part)) growWithScreen(part, share, stretches);
        Element moved{.kind = "SNAdaptiveNode", .line = column.children[i].line};
        moveWithScreen(moved, grow * (1 - anchorOf(column).y) - above - share / 2, stretches);
        moved.add(std::move(column.children[i])).remove("room");
        column.children[i] = std::move(moved);
        above += share;
    }
}

void placeChildren(Element& holder, Mistakes& mistakes) {
    std::string align = holder.text("align", holder.find("wrap") ? "left" : "center");
    float indent = align == "left" ? 0 : align == "right" ? 1 : 0.5f;
    std::vector<Box> boxes;
    for (auto& child : holder.children) {
        if (child.kind == "keys") continue;
        // A text keeps to the edge however long it turns out.
        if (holder.find("align") && child.kind.ends_with("Label") && !child.find("anchor"))
            child.set("anchor", toText(indent) + ",0.5");
        Size room = roomOf(child, mistakes);
        float scale = child.number("scale", 1);
        boxes.push_back({&child, {room.width * scale, room.height * scale}, anchorOf(child)});
    }
    size_t perLine = holder.kind == "Column" ? 1 : size_t(std::max(1.f, holder.number("wrap", 1000)));
    std::vector<std::span<const Box>> lines;
    for (size_t first = 0; first < boxes.size(); first += perLine)
        lines.emplace_back(&boxes[first], std::min(perLine, boxes.size() - first));

    float gap = holder.number("gap", kGap);
    Size whole{0, lines.empty() ? 0 : -gap};
    for (auto line : lines) {
        Size size = sizeOfLine(line, gap);
        whole = {std::max(whole.width, size.width), whole.height + gap + size.height};
    }

    Point anchor = anchorOf(holder);
    float top = whole.height * (1 - anchor.y);
    for (auto line : lines) {
        Size size = sizeOfLine(line, gap);
        float left = (whole.width - size.width) * indent - whole.width * anchor.x;
        for (auto& box : line) {
            float y = top - size.height / 2 + box.size.height * (box.anchor.y - 0.5f);
            box.node->set("position", toText(left + box.size.width * box.anchor.x) + ',' + toText(y));
            left += box.size.width + gap;
        }
        top -= size.height + gap;
    }

    const float stretch = holder.number("stretch");
    if (float grow = stretch ? stretch : holder.number("grow")) {
        std::vector<float> heights;
        for (const Box& box : boxes) heights.push_back(box.size.height);
        shareRoom(holder, heights, grow, stretch != 0);
    }
    holder.kind = "Node";
    if (!holder.find("room")) holder.set("room", toText(whole.width) + ',' + toText(whole.height));
    for (const char* name : {"gap", "align", "wrap", "grow", "stretch"}) holder.remove(name);
}

}  // namespace

void arrange(Element& layout, Mistakes& mistakes) {
    auto visit = [&](auto& self, Element& node) -> void {
        for (auto& child : node.children) self(self, child);
        if (node.kind == "Row" || node.kind == "Column") placeChildren(node, mistakes);
        for (auto& child : node.children) child.remove("room");
    };
    visit(visit, layout);
    layout.remove("room");
}
