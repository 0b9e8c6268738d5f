#pragma once

#include "graphics/Quad.h"
#include "graphics/SpriteFrame.h"
#include "layout/PropertyName.h"
#include "scene/Node.h"

namespace eng {

class LayoutReader;

/// Makes the nodes of one class in a layout and gives them their properties. Each kind of value has its own
/// call; a loader handles the names that it knows and leaves the rest to its base:
///
///     void onFloat(Node* node, const PropertyName& name, float value) override {
///         if (name == "speed") return of(node)->setSpeed(value);
///         NodeLoader::onFloat(node, name, value);
///     }
class NodeLoader : public Object {
public:
    /// Null leaves the node out with everything in it.
    virtual Node* createNode(Node* parent, LayoutReader* reader);

    virtual void onText(Node* node, const PropertyName& name, std::string_view value);
    virtual void onString(Node* node, const PropertyName& name, std::string_view value);
    virtual void onFont(Node* node, const PropertyName& name, std::string_view value);
    virtual void onFloat(Node* node, const PropertyName& name, float value);
    virtual void onScaledFloat(Node* node, const PropertyName& name, float value);
    virtual void onInteger(Node* node, const PropertyName& name, int value);
    virtual void onIntegerLabeled(Node* node, const PropertyName& name, int value);
    virtual void onPoint(Node* node, const PropertyName& name, Point value);
    virtual void onSize(Node* node, const PropertyName& name, Size value);
    virtual void onColor(Node* node, const PropertyName& name, Color3 value);
    virtual void onByte(Node* node, const PropertyName& name, uint8_t value);
    virtual void onCheck(Node* node, const PropertyName& name, bool value);
    virtual void onBlendFunc(Node* node, const PropertyName& name, BlendFunction value);
    /// The frame is null when there is no such picture.
    virtual void onSpriteFrame(Node* node, const PropertyName& name, SpriteFrame* value);
    /// The root of a layout file that this one names, or null.
    virtual void onLayoutFile(Node* node, const PropertyName& name, Node* value);
    virtual void onMenuCallback(Node* node, const PropertyName& name, const SenderCallback& value);
    virtual void onControlCallback(Node* node, const PropertyName& name, const ControlCallback& value,
                                   unsigned events);
    /// The node has all its properties.
    virtual void onPropertiesSet(Node*) {}

    /// Reads a layout file that a property names.
    virtual Node* readLayoutFile(std::string_view file, Node* parent, LayoutReader* reader);

protected:
    /// Nobody knows the property.
    static void onUnknown(Node* node, const PropertyName& name);
};

/// The loader of a class that needs no more than being made. `Base` handles the properties.
template <class T, class Base = NodeLoader>
class LoaderOf : public Base {
public:
    static LoaderOf* loader() { return make<LoaderOf>(); }
    Node* createNode(Node*, LayoutReader*) override { return create<T>(); }

protected:
    static T* of(Node* node) { return static_cast<T*>(node); }
};

}  // namespace eng
