#pragma once

#include <string>
#include <string_view>

#include "components/gui/DEditBox.h"

/// The field for a short message: feedback, chat, a guild's notice.
class MyTextFieldTTF : public DEditBox {
public:
    static constexpr int kMaxCharacters = 102;

    /// The placeholder may be null. The alignment is not used.
    static MyTextFieldTTF* textFieldWithPlaceHolder(const char* placeholder, eng::Size size, int alignment,
                                                    std::string_view fontName, float fontSize);
    /// A field with white text that fills a node of a layout. The size is as `scaledFontSize` takes it.
    static MyTextFieldTTF* addTo(eng::Node* host, const std::string& placeholder, float fontSize);

    void setString(std::string_view text) { setText(text); }
    const std::string& getString() const { return getText(); }
    void setDEditBoxContainer(eng::Node*) override {}
};
