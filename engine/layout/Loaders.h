/*
 * Declares how each engine class is made from a layout and which kinds of property it adds.
 * LoaderOf supplies createNode and the cast, and the classes here override the calls for the value
 * kinds they know. A template parameter lets a game make its own subclass with the same
 * properties, as in LayerLoader<Menu>. Loaders that are templates have their bodies here, the
 * others in the source file. Every override must pass names it does not know to its base, or
 * inherited properties would be lost without a log entry.
 */
#pragma once

#include "graphics/BitmapLabel.h"
#include "graphics/ColorLayer.h"
#include "graphics/Label.h"
#include "graphics/NineSliceSprite.h"
#include "graphics/ParticleSystem.h"
#include "layout/NodeLoader.h"
#include "ui/ControlButton.h"
#include "ui/Menu.h"
#include "ui/MenuItem.h"
#include "ui/ScrollView.h"

namespace eng {

// The loaders of the engine's own classes, open to be derived from: `T` is the class that is made.

/// Another layout file, named by "ccbFile".
class LayoutFileLoader : public NodeLoader {
public:
    // Overridden by hand because this class derives from NodeLoader directly and not through
    // LoaderOf.
    Node* createNode(Node* parent, LayoutReader* reader) override;
    void onLayoutFile(Node* node, const PropertyName& name, Node* value) override;
};

// Base for everything that is a layer, menus, buttons and scroll views included. T needs
// setTouchEnabled and setKeypadEnabled.
template <class T = Layer>
class LayerLoader : public LoaderOf<T> {
public:
    void onCheck(Node* node, const PropertyName& name, bool value) override {
        // The base depends on T, so of() is only found through this->.
        if (name == "touchEnabled") return this->of(node)->setTouchEnabled(value);
        if (name == "keypadEnabled") return this->of(node)->setKeypadEnabled(value);
        // Goes straight to NodeLoader, since LoaderOf overrides no property call. An onCheck added
        // to LoaderOf would be skipped here.
        NodeLoader::onCheck(node, name, value);
    }
};

// The plain layer properties stay available, since unknown names go on to LayerLoader.
class GradientLayerLoader : public LayerLoader<GradientLayer> {
public:
    void onColor(Node* node, const PropertyName& name, Color3 value) override;
    void onByte(Node* node, const PropertyName& name, uint8_t value) override;
    void onPoint(Node* node, const PropertyName& name, Point value) override;
};

// T can be any class with the setters for frame and flipping. createNode makes a T, so the cast in
// of() fits.
template <class T = Sprite>
class SpriteLoader : public LoaderOf<T> {
public:
    void onSpriteFrame(Node* node, const PropertyName& name, SpriteFrame* value) override {
        // Testing the name first keeps two cases apart: a foreign name is passed on and logged,
        // while a known name with a null frame is not.
        if (name != "spriteFrame") return NodeLoader::onSpriteFrame(node, name, value);
        // A missing picture leaves the sprite as it was made.
        if (value) this->of(node)->setSpriteFrame(value);
    }
    void onCheck(Node* node, const PropertyName& name, bool value) override {
        // The two directions are separate switches, so a layout can set one and leave the other at
        // its default.
        if (name == "flipX") return this->of(node)->setFlipX(value);
        if (name == "flipY") return this->of(node)->setFlipY(value);
        NodeLoader::onCheck(node, name, value);
    }
};

/// "capOrigin" and "capSize" are the part that is stretched both ways.
template <class T = NineSliceSprite>
class NineSliceSpriteLoader : public LoaderOf<T> {
public:
    void onSpriteFrame(Node* node, const PropertyName& name, SpriteFrame* value) override {
        if (name != "spriteFrame") return NodeLoader::onSpriteFrame(node, name, value);
        // Null leaves the present frame in place, as in SpriteLoader.
        if (value) this->of(node)->setSpriteFrame(value);
    }
    void onPoint(Node* node, const PropertyName& name, Point value) override {
        if (name != "capOrigin") return NodeLoader::onPoint(node, name, value);
        // The insets are set as one rectangle but come as two properties, so each call keeps the
        // half that it does not set. With origin (4, 6) and size (10, 12), either order ends at
        // the rectangle (4, 6, 10, 12), provided the getter returns what was last set.
        this->of(node)->setCapInsets({value, this->of(node)->getCapInsets().size});
    }
    void onSize(Node* node, const PropertyName& name, Size value) override {
        if (name != "capSize") return NodeLoader::onSize(node, name, value);
        // The other half: the origin is read back and kept, which makes the order of the two
        // properties in the file unimportant.
        this->of(node)->setCapInsets({this->of(node)->getCapInsets().origin, value});
    }
};

// Font name and font size arrive as different kinds of value, so they are set by separate calls
// and in the order of the file.
class LabelLoader : public LoaderOf<Label> {
public:
    void onText(Node* node, const PropertyName& name, std::string_view value) override;
    void onFont(Node* node, const PropertyName& name, std::string_view value) override;
    void onScaledFloat(Node* node, const PropertyName& name, float value) override;
    void onSize(Node* node, const PropertyName& name, Size value) override;
    void onIntegerLabeled(Node* node, const PropertyName& name, int value) override;
};

// Shares names such as "string" with LabelLoader but no code, because the setters belong to
// another class.
class BitmapLabelLoader : public LoaderOf<BitmapLabel> {
public:
    void onText(Node* node, const PropertyName& name, std::string_view value) override;
    void onFont(Node* node, const PropertyName& name, std::string_view value) override;
    void onFloat(Node* node, const PropertyName& name, float value) override;
    void onIntegerLabeled(Node* node, const PropertyName& name, int value) override;
};

/// "file" describes the particles.
class ParticleSystemLoader : public LoaderOf<ParticleSystem> {
public:
    void onString(Node* node, const PropertyName& name, std::string_view value) override;
};

// Base of the image item loader as well. T needs setTarget and setEnabled.
template <class T = MenuItem>
class MenuItemLoader : public LoaderOf<T> {
public:
    void onMenuCallback(Node* node, const PropertyName& name, const SenderCallback& value) override {
        // An empty callback is handed over too, whereas ControlButtonLoader skips it.
        if (name == "onClick") return this->of(node)->setTarget(value);
        NodeLoader::onMenuCallback(node, name, value);
    }
    void onCheck(Node* node, const PropertyName& name, bool value) override {
        if (name == "enabled") return this->of(node)->setEnabled(value);
        NodeLoader::onCheck(node, name, value);
    }
};

// Adds the pictures; "onClick" and "enabled" come from MenuItemLoader.
template <class T = ImageMenuItem>
class ImageMenuItemLoader : public MenuItemLoader<T> {
public:
    void onSpriteFrame(Node* node, const PropertyName& name, SpriteFrame* value) override {
        // Each picture gets a sprite of its own, so the states share no node. A null frame becomes
        // a null image that still reaches the setter, where SpriteLoader would make no call.
        Node* image = value ? Sprite::createWithSpriteFrame(value) : nullptr;
        if (name == "normalSpriteFrame") return this->of(node)->setNormalImage(image);
        if (name == "selectedSpriteFrame") return this->of(node)->setSelectedImage(image);
        if (name == "disabledSpriteFrame") return this->of(node)->setDisabledImage(image);
        // Passes by MenuItemLoader, which has no onSpriteFrame. If it gets one, this call must go
        // there instead.
        NodeLoader::onSpriteFrame(node, name, value);
    }
};

/// The pictures are stretched to the button's size.
class ControlButtonLoader : public LayerLoader<ControlButton> {
public:
    void onText(Node* node, const PropertyName& name, std::string_view value) override;
    void onFont(Node* node, const PropertyName& name, std::string_view value) override;
    void onScaledFloat(Node* node, const PropertyName& name, float value) override;
    void onColor(Node* node, const PropertyName& name, Color3 value) override;
    void onCheck(Node* node, const PropertyName& name, bool value) override;
    // Takes one frame per call, for the state that the name stands for.
    void onSpriteFrame(Node* node, const PropertyName& name, SpriteFrame* value) override;
    // The events that the callback listens to come along with it, unlike with the callbacks of
    // menu items.
    void onControlCallback(Node* node, const PropertyName& name, const ControlCallback& value,
                           unsigned events) override;
};

/// "size" is what is seen, "container" a layout file with the content.
class ScrollViewLoader : public LayerLoader<ScrollView> {
public:
    // "size" must be caught here, before NodeLoader takes it for the content size.
    void onSize(Node* node, const PropertyName& name, Size value) override;
    void onIntegerLabeled(Node* node, const PropertyName& name, int value) override;
    void onCheck(Node* node, const PropertyName& name, bool value) override;
    // The content arrives as a finished root node, already read from its file.
    void onLayoutFile(Node* node, const PropertyName& name, Node* value) override;
};

}  // namespace eng
