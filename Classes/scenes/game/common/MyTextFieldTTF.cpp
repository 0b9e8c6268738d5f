/*
 * Builds text fields in two layers: textFieldWithPlaceHolder sets up size, font and length limit
 * over a nine-slice background without a picture, and addTo uses it for a white Arial field laid
 * from the host's corner over its whole size.
 */
#include "scenes/game/common/MyTextFieldTTF.h"

#include "components/Hosted.h"
#include "graphics/NineSliceSprite.h"
#include "utils/DesignSize.h"

MyTextFieldTTF* MyTextFieldTTF::textFieldWithPlaceHolder(const char* placeholder, eng::Size size, int,
                                                         std::string_view fontName, float fontSize) {
    auto field = eng::create<MyTextFieldTTF>(&MyTextFieldTTF::initWithSizeAndBackgroundSprite, size,
                                             eng::NineSliceSprite::create());
    if (!field) return nullptr;
    // The size is cut to a whole number: 22.8 becomes 22.
    field->setFont(fontName, int(fontSize));
    field->setMaxLength(kMaxCharacters);
    if (placeholder) field->setPlaceHolder(placeholder);
    return field;
}

MyTextFieldTTF* MyTextFieldTTF::addTo(eng::Node* host, const std::string& placeholder, float fontSize) {
    auto field = textFieldWithPlaceHolder(placeholder.c_str(), hostSize(host), 0, "Arial",
                                          float(scaledFontSize(fontSize)));
    field->setFontColor({255, 255, 255});
    field->setAnchorPoint({0, 0});
    // Without a host the field comes back with no parent.
    if (host) host->addChild(field);
    return field;
}
