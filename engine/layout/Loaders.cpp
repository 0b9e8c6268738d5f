/*
 * Hands the property values of a layout to the setters of the engine's classes. Each call compares
 * the name with those its class adds, and passes any other name to the base loader with the same
 * kind of value. The chain ends in NodeLoader, which sets the properties common to nodes or logs
 * the name as unknown. The casts to the concrete class are unchecked, so a node must come from the
 * createNode of the loader that gets its properties, or be of a class derived from what that
 * makes.
 */
#include "layout/Loaders.h"

#include "layout/LayoutFile.h"

namespace eng {

Node* LayoutFileLoader::createNode(Node*, LayoutReader*) {
    // The node starts without content. The named file arrives later as a property, through
    // onLayoutFile.
    return LayoutFile::create();
}

void LayoutFileLoader::onLayoutFile(Node* node, const PropertyName& name, Node* value) {
    // A null root is passed on as well, unlike in ScrollViewLoader, where null leaves the
    // container alone.
    if (name == "ccbFile") return static_cast<LayoutFile*>(node)->setContentNode(value);
    NodeLoader::onLayoutFile(node, name, value);
}

void GradientLayerLoader::onColor(Node* node, const PropertyName& name, Color3 value) {
    // The two ends of the gradient have names of their own. A plain "color" still goes down to
    // NodeLoader.
    if (name == "startColor") return of(node)->setStartColor(value);
    if (name == "endColor") return of(node)->setEndColor(value);
    LayerLoader::onColor(node, name, value);
}

void GradientLayerLoader::onByte(Node* node, const PropertyName& name, uint8_t value) {
    // "opacity" is not taken here, so it reaches NodeLoader and is set beside the two end values.
    if (name == "startOpacity") return of(node)->setStartOpacity(value);
    if (name == "endOpacity") return of(node)->setEndOpacity(value);
    LayerLoader::onByte(node, name, value);
}

void GradientLayerLoader::onPoint(Node* node, const PropertyName& name, Point value) {
    if (name == "direction") return of(node)->setDirection(value);
    LayerLoader::onPoint(node, name, value);
}

void LabelLoader::onText(Node* node, const PropertyName& name, std::string_view value) {
    // The kind of value is part of the match: "string" is found here only when it arrives as a
    // text. The same name sent through onString would be logged as unknown.
    if (name == "string") return of(node)->setString(value);
    LoaderOf::onText(node, name, value);
}

void LabelLoader::onFont(Node* node, const PropertyName& name, std::string_view value) {
    if (name == "fontName") return of(node)->setFontName(value);
    LoaderOf::onFont(node, name, value);
}

void LabelLoader::onScaledFloat(Node* node, const PropertyName& name, float value) {
    if (name == "fontSize") return of(node)->setFontSize(value);
    LoaderOf::onScaledFloat(node, name, value);
}

void LabelLoader::onSize(Node* node, const PropertyName& name, Size value) {
    if (name == "dimensions") return of(node)->setDimensions(value);
    LoaderOf::onSize(node, name, value);
}

void LabelLoader::onIntegerLabeled(Node* node, const PropertyName& name, int value) {
    // The number from the layout is cast as it stands, so the values of the enumerators belong to
    // the file format. Renumbering them would change how existing layouts look.
    if (name == "horizontalAlignment") return of(node)->setHorizontalAlignment(TextAlignment(value));
    if (name == "verticalAlignment") return of(node)->setVerticalAlignment(VerticalTextAlignment(value));
    LoaderOf::onIntegerLabeled(node, name, value);
}

void BitmapLabelLoader::onText(Node* node, const PropertyName& name, std::string_view value) {
    if (name == "string") return of(node)->setString(value);
    LoaderOf::onText(node, name, value);
}

void BitmapLabelLoader::onFont(Node* node, const PropertyName& name, std::string_view value) {
    if (name == "fontFile") return of(node)->setFontFile(value);
    LoaderOf::onFont(node, name, value);
}

void BitmapLabelLoader::onFloat(Node* node, const PropertyName& name, float value) {
    // This label takes a bare width as a float, where LabelLoader takes "dimensions" as a size.
    if (name == "width") return of(node)->setWidth(value);
    LoaderOf::onFloat(node, name, value);
}

void BitmapLabelLoader::onIntegerLabeled(Node* node, const PropertyName& name, int value) {
    // There is no vertical counterpart: "verticalAlignment" falls through to NodeLoader and is
    // logged.
    if (name == "horizontalAlignment") return of(node)->setAlignment(TextAlignment(value));
    LoaderOf::onIntegerLabeled(node, name, value);
}

void ParticleSystemLoader::onString(Node* node, const PropertyName& name, std::string_view value) {
    // createNode has already made the system by now, and the file fills that same node instead of
    // making a new one.
    if (name != "file") return LoaderOf::onString(node, name, value);
    of(node)->initWithFile(value);
}

void ControlButtonLoader::onText(Node* node, const PropertyName& name, std::string_view value) {
    // Title, fonts, font size and title color are set for the normal state alone. A layout has no
    // names here for the titles of other states.
    if (name == "string") return of(node)->setTitleForState(value, Control::kNormal);
    LayerLoader::onText(node, name, value);
}

void ControlButtonLoader::onFont(Node* node, const PropertyName& name, std::string_view value) {
    // The name decides the kind of font: "fontName" sets a TrueType font, "fontFile" a bitmap
    // font.
    if (name == "fontName") return of(node)->setTitleTTFForState(value, Control::kNormal);
    if (name == "fontFile") return of(node)->setTitleBMFontForState(value, Control::kNormal);
    LayerLoader::onFont(node, name, value);
}

void ControlButtonLoader::onScaledFloat(Node* node, const PropertyName& name, float value) {
    if (name == "fontSize") return of(node)->setTitleTTFSizeForState(value, Control::kNormal);
    LayerLoader::onScaledFloat(node, name, value);
}

void ControlButtonLoader::onColor(Node* node, const PropertyName& name, Color3 value) {
    if (name == "titleColor") return of(node)->setTitleColorForState(value, Control::kNormal);
    LayerLoader::onColor(node, name, value);
}

void ControlButtonLoader::onCheck(Node* node, const PropertyName& name, bool value) {
    if (name == "enabled") return of(node)->setEnabled(value);
    if (name == "zoomOnTouchDown") return of(node)->setZoomOnTouchDown(value);
    LayerLoader::onCheck(node, name, value);
}

void ControlButtonLoader::onSpriteFrame(Node* node, const PropertyName& name, SpriteFrame* value) {
    // A null frame means that the picture was not found. The state then keeps the background it
    // had, and the property still counts as known, so nothing is logged here.
    auto show = [&](Control::State state) {
        if (value) of(node)->setBackgroundSpriteFrameForState(value, state);
    };
    if (name == "normalSpriteFrame") return show(Control::kNormal);
    // What layouts call selected is the highlighted state of a control.
    if (name == "selectedSpriteFrame") return show(Control::kHighlighted);
    if (name == "disabledSpriteFrame") return show(Control::kDisabled);
    LayerLoader::onSpriteFrame(node, name, value);
}

void ControlButtonLoader::onControlCallback(Node* node, const PropertyName& name,
                                            const ControlCallback& value, unsigned events) {
    // The name is tested before the callback, so an unknown name is reported even when its
    // callback is empty.
    if (name != "onControl") return LayerLoader::onControlCallback(node, name, value, events);
    // An empty callback is dropped rather than added as a target. The events go to the control
    // unchanged.
    if (value) of(node)->addTarget(value, events);
}

void ScrollViewLoader::onSize(Node* node, const PropertyName& name, Size value) {
    // Takes "size" away from NodeLoader, which would set the content size. For a scroll view the
    // name means the visible part.
    if (name == "size") return of(node)->setViewSize(value);
    LayerLoader::onSize(node, name, value);
}

void ScrollViewLoader::onIntegerLabeled(Node* node, const PropertyName& name, int value) {
    // Cast without a check, as with the alignments of labels: the enumerator values are part of
    // the layout format.
    if (name == "direction") return of(node)->setDirection(ScrollDirection(value));
    LayerLoader::onIntegerLabeled(node, name, value);
}

void ScrollViewLoader::onCheck(Node* node, const PropertyName& name, bool value) {
    // Both names are tried before LayerLoader's touch and keypad switches and NodeLoader's
    // "visible".
    if (name == "clipsToBounds") return of(node)->setClippingToBounds(value);
    if (name == "bounces") return of(node)->setBounceable(value);
    LayerLoader::onCheck(node, name, value);
}

void ScrollViewLoader::onLayoutFile(Node* node, const PropertyName& name, Node* value) {
    if (name != "container") return LayerLoader::onLayoutFile(node, name, value);
    // Without a root the scroll view keeps its present container.
    if (value) of(node)->setContainer(value);
}

}  // namespace eng
