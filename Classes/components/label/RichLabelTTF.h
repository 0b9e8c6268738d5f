/*
 * A sprite whose picture is a marked-up text, and the loader that fills it from a layout. The
 * label keeps the text and its look as plain members; the inline setters store a value that
 * differs from the old one through change, which then calls updateTexture. The loader works the
 * other way round: it gathers a node's values in m_pending, so that drawing can wait for
 * onPropertiesSet.
 */
#pragma once

#include "components/label/RichLabelTexture.h"
#include "graphics/HasText.h"
#include "layout/Loaders.h"

/// A text with runs of other colours and bold ones:
///
///     [color=ffff0000]red[/color], [b]bold[/b] and \[plain brackets\]
///
/// The application draws it, anew after each change, so several changes are best made without `update` but
/// for the last.
class RichLabelTTF : public eng::Sprite, public eng::HasText {
public:
    /// Empty, at the left.
    static RichLabelTTF* create() { return eng::create<RichLabelTTF>(); }
    // Centred by default, while initWithString starts at the left, so replacing one with the other
    // without naming an alignment moves the lines.
    static RichLabelTTF* create(std::string_view text, std::string_view font, float size,
                                eng::Size dimensions = {},
                                eng::TextAlignment horizontal = eng::TextAlignment::Center,
                                eng::VerticalTextAlignment vertical = eng::VerticalTextAlignment::Top);
    bool init() override;
    bool initWithString(std::string_view text, std::string_view font, float size, eng::Size dimensions = {},
                        eng::TextAlignment horizontal = eng::TextAlignment::Left,
                        eng::VerticalTextAlignment vertical = eng::VerticalTextAlignment::Top);
    bool initWithStringAndTextDefinition(std::string_view text, const RichFontDefinition& font);

    void setString(std::string_view text) override;
    const std::string& getString() const override { return m_text; }

    const std::string& getFontName() const { return m_fontName; }
    // The name becomes a std::string first because change deduces one type T from both arguments,
    // which a string beside a string_view would not allow.
    void setFontName(std::string_view name) { change(m_fontName, std::string(name)); }
    /// In design points, like all lengths here.
    float getFontSize() const { return m_fontSize; }
    void setFontSize(float size) { change(m_fontSize, size); }
    /// (0, 0): as large as the text.
    eng::Size getDimensions() const { return m_dimensions; }
    void setDimensions(eng::Size dimensions) { change(m_dimensions, dimensions); }
    eng::TextAlignment getHorizontalAlignment() const { return m_horizontal; }
    void setHorizontalAlignment(eng::TextAlignment alignment) { change(m_horizontal, alignment); }
    eng::VerticalTextAlignment getVerticalAlignment() const { return m_vertical; }
    void setVerticalAlignment(eng::VerticalTextAlignment alignment) { change(m_vertical, alignment); }

    /// The colour is alpha, red, green, blue.
    void enableShadow(eng::Size offset, uint32_t color, float blur, bool update = true);
    void disableShadow(bool update = true);
    void enableStroke(eng::Color3 color, float size, bool update = true);
    void disableStroke(bool update = true);
    void setFontFillColor(eng::Color3 color, bool update = true);

    // Scale 1 keeps the lengths in design points, the unit in which setTextDefinition takes them
    // back.
    RichFontDefinition getTextDefinition() const { return _prepareTextDefinition(1); }
    void setTextDefinition(const RichFontDefinition& font) { _updateWithTextDefinition(font, true); }
    /// For the log.
    std::string description() const;

private:
    // Compared as a whole by the defaulted operator==, so a difference in any field counts as a
    // change, even while enabled is false.
    struct Shadow {
        bool enabled = false;
        eng::Size offset;
        float blur = 0;
        // Opaque dark grey: alpha 255, then 51 for each of red, green and blue. RichFontDefinition
        // starts with the same value, so change both together.
        uint32_t color = 0xFF333333;
        bool operator==(const Shadow&) const = default;
    };
    struct Stroke {
        bool enabled = false;
        eng::Color3 color;
        float size = 0;
        bool operator==(const Stroke&) const = default;
    };

    // For the setters without a flag. With an empty text there is nothing to draw and the value is
    // only stored: going from size 20 to 24 redraws "abc" at once, but leaves "" alone until a
    // text comes.
    template <class T>
    void change(T& member, const T& value) {
        if (member == value) return;
        member = value;
        if (!m_text.empty()) updateTexture();
    }
    // For setters that can wait. The comparison comes before the flag, so a call with an unchanged
    // value draws nothing even if update is true; the last call of a series has to bring a new
    // value to show the earlier ones.
    template <class T>
    void change(T& member, const T& value, bool update) {
        if (member == value) return;
        member = value;
        if (update) updateTexture();
    }
    RichFontDefinition _prepareTextDefinition(float scale) const;
    void _updateWithTextDefinition(const RichFontDefinition& font, bool update);
    void updateTexture();

    eng::Size m_dimensions;
    eng::TextAlignment m_horizontal = eng::TextAlignment::Center;
    eng::VerticalTextAlignment m_vertical = eng::VerticalTextAlignment::Top;
    std::string m_fontName;
    float m_fontSize = 0;
    std::string m_text;
    Shadow m_shadow;
    Stroke m_stroke;
    eng::Color3 m_fillColor;
};

class RichLabelTTFLoader : public eng::LoaderOf<RichLabelTTF> {
public:
    static RichLabelTTFLoader* loader() { return eng::make<RichLabelTTFLoader>(); }
    eng::Node* createNode(eng::Node* parent, eng::LayoutReader* reader) override;
    void onText(eng::Node* node, const eng::PropertyName& name, std::string_view value) override;
    void onFont(eng::Node* node, const eng::PropertyName& name, std::string_view value) override;
    void onScaledFloat(eng::Node* node, const eng::PropertyName& name, float value) override;
    void onSize(eng::Node* node, const eng::PropertyName& name, eng::Size value) override;
    void onIntegerLabeled(eng::Node* node, const eng::PropertyName& name, int value) override;
    void onInteger(eng::Node* node, const eng::PropertyName& name, int value) override;
    void onFloat(eng::Node* node, const eng::PropertyName& name, float value) override;
    void onColor(eng::Node* node, const eng::PropertyName& name, eng::Color3 value) override;
    void onCheck(eng::Node* node, const eng::PropertyName& name, bool value) override;
    void onPropertiesSet(eng::Node* node) override;

private:
    /// What one node's properties say, until all are there and the text is drawn once.
    struct Pending {
        std::string text;
        bool enableShadow = false, enableStroke = false, strokeUsingTextColor = false;
        eng::Size shadowOffset;
        // Fully transparent, as alpha comes first, unlike the opaque grey that Shadow starts with.
        uint32_t shadowColor = 0;
        float shadowBlur = 0, strokeSize = 0;
        eng::Color3 strokeColor{0, 0, 0};
    };
    // One set for each loader, not for each node, so the properties of two nodes must not arrive
    // interleaved on the same loader.
    Pending m_pending;
};
