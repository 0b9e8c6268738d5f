#pragma once

#include <string>

#include "components/DLayer.h"
#include "graphics/Label.h"
#include "ui/ScrollView.h"

/// A wrapped text that can be scrolled when it is higher than its view.
class DScrollLabel : public DLayer, public eng::ScrollViewDelegate {
public:
    static DScrollLabel* create(const std::string& text, const std::string& font, float size,
                                eng::TextAlignment alignment, eng::Size viewSize);
    /// False when there is a text already.
    bool init(const std::string& text, const std::string& font, float size, eng::TextAlignment alignment,
              eng::Size viewSize);
    void setText(const std::string& text);

private:
    using DLayer::init;
    /// The text's beginning is shown.
    void fitContent();

    eng::Ref<eng::ScrollView> m_scrollView;
    eng::Ref<eng::Label> m_label;
};
