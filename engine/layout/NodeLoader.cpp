/*
 * Sets the properties that nodes have in common and forms the end of every loader's chain. A name
 * that gets this far and fits nothing is logged by onUnknown and otherwise ignored, so one strange
 * property does not stop a layout. Color, opacity and blending depend on what the node can do,
 * which is asked at run time. Nested layout files are read here too, through a reader made from
 * the current one.
 */
#include "layout/NodeLoader.h"

#include <cxxabi.h>

#include <cstdlib>

#include "core/Log.h"
#include "files/Files.h"
#include "graphics/Blended.h"
#include "layout/LayoutReader.h"
#include "scene/ColorNode.h"

namespace eng {

Node* NodeLoader::createNode(Node*, LayoutReader*) {
    return Node::create();
}

void NodeLoader::onFloat(Node* node, const PropertyName& name, float value) {
    if (name == "rotation") return node->setRotation(value);
    if (name == "vertexZ") return node->setVertexZ(value);
    onUnknown(node, name);
}

void NodeLoader::onInteger(Node* node, const PropertyName& name, int value) {
    if (name == "tag") return node->setTag(value);
    if (name == "zOrder") return node->setZOrder(value);
    onUnknown(node, name);
}

void NodeLoader::onPoint(Node* node, const PropertyName& name, Point value) {
    if (name == "position") return node->setPosition(value);
    if (name == "anchor") return node->setAnchorPoint(value);
    // Scale and skew come as one point but are set by axis: a scale of (2, 0.5) doubles the width
    // and halves the height.
    if (name == "scale") {
        node->setScaleX(value.x);
        return node->setScaleY(value.y);
    }
    if (name == "skew") {
        node->setSkewX(value.x);
        return node->setSkewY(value.y);
    }
    onUnknown(node, name);
}

void NodeLoader::onSize(Node* node, const PropertyName& name, Size value) {
    if (name == "size") return node->setContentSize(value);
    onUnknown(node, name);
}

void NodeLoader::onCheck(Node* node, const PropertyName& name, bool value) {
    if (name == "visible") return node->setVisible(value);
    if (name == "ignoreAnchor") return node->setIgnoreAnchorPointForPosition(value);
    // Asked only after the names that every node knows, so that "visible" works on nodes without
    // color. For those the cascade names are logged as unknown.
    auto colored = as<Colored>(node);
    if (!colored) return onUnknown(node, name);
    if (name == "cascadeOpacity") return colored->setCascadeOpacityEnabled(value);
    if (name == "cascadeColor") return colored->setCascadeColorEnabled(value);
    onUnknown(node, name);
}

void NodeLoader::onByte(Node* node, const PropertyName& name, uint8_t value) {
    auto colored = as<Colored>(node);
    // A node that is not Colored gets the same log entry as a wrong name.
    if (colored && name == "opacity") return colored->setOpacity(value);
    onUnknown(node, name);
}

void NodeLoader::onColor(Node* node, const PropertyName& name, Color3 value) {
    auto colored = as<Colored>(node);
    if (colored && name == "color") return colored->setColor(value);
    onUnknown(node, name);
}

void NodeLoader::onBlendFunc(Node* node, const PropertyName& name, BlendFunction value) {
    // Blending is asked for separately from color, since a node may have one without the other.
    auto blended = as<Blended>(node);
    if (blended && name == "blendFunc") return blended->setBlendFunction(value);
    onUnknown(node, name);
}

// Kinds of values that a plain node has no property of.

void NodeLoader::onText(Node* node, const PropertyName& name, std::string_view) {
    onUnknown(node, name);
}
void NodeLoader::onString(Node* node, const PropertyName& name, std::string_view) {
    onUnknown(node, name);
}
void NodeLoader::onFont(Node* node, const PropertyName& name, std::string_view) {
    onUnknown(node, name);
}
void NodeLoader::onScaledFloat(Node* node, const PropertyName& name, float) {
    onUnknown(node, name);
}
void NodeLoader::onIntegerLabeled(Node* node, const PropertyName& name, int) {
    onUnknown(node, name);
}
void NodeLoader::onSpriteFrame(Node* node, const PropertyName& name, SpriteFrame*) {
    onUnknown(node, name);
}
void NodeLoader::onLayoutFile(Node* node, const PropertyName& name, Node*) {
    onUnknown(node, name);
}
void NodeLoader::onMenuCallback(Node* node, const PropertyName& name, const SenderCallback&) {
    onUnknown(node, name);
}
void NodeLoader::onControlCallback(Node* node, const PropertyName& name, const ControlCallback&, unsigned) {
    onUnknown(node, name);
}

void NodeLoader::onUnknown(Node* node, const PropertyName& name) {
    // typeid looks at the real class of the node, so the log names the subclass and not Node. The
    // node must not be null, as typeid would throw. The demangled name is allocated with malloc,
    // and is null on failure.
    char* kind = abi::__cxa_demangle(typeid(*node).name(), nullptr, nullptr, nullptr);
    // A string_view need not end in a zero, which "%s" relies on, so the name is copied.
    std::string text(name.text());
    logError("layout: %s has no property \"%s\" of this kind", kind ? kind : "a node", text.c_str());
    // Frees what the demangler allocated; null is allowed.
    std::free(kind);
}

Node* NodeLoader::readLayoutFile(std::string_view file, Node* parent, LayoutReader* reader) {
    // A reader of its own keeps the nested file apart from the one still being read, while the
    // parent reader passes on what it works with.
    auto nested = make<LayoutReader>(reader);
    // Must come before the reading, so that log entries name the nested file.
    nested->setFileName(file);
    return nested->readNestedData(Files::shared().readText(file), parent);
}

}  // namespace eng
