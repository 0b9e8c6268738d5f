#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "graphics/NineSliceSprite.h"
#include "ui/Control.h"

namespace eng {

class Label;

/// A button with a stretched background and a title, each of which may differ by state; what a state lacks is
/// taken from the normal one. It is as large as its preferred size, or larger when the title needs it, and
/// anchored at its centre.
///
/// Held for 0.8 s it sends `kLongPress` again and again, when somebody waits for that, and on release
/// `kLongPressEnd` in place of a touch-up event. A touch that is cancelled, or whose button leaves the
/// scene, ends with `kTouchCancel`.
class ControlButton : public Control, public Colored {
public:
    static ControlButton* create(NineSliceSprite* background = nullptr) {
        return create(nullptr, background);
    }
    static ControlButton* create(Node* titleLabel, NineSliceSprite* background);
    static ControlButton* create(std::string_view title, std::string_view font, float size);
    ControlButton() : Colored(this) {}
    bool init() override;

    // --- look ---
    Size getPreferredSize() const { return m_preferredSize; }
    void setPreferredSize(Size size);
    void setContentSize(Size size) override { setPreferredSize(size); }
    /// The least room around the title.
    void setMargins(float horizontal, float vertical);
    Point getLabelAnchorPoint() const { return m_labelAnchor; }
    void setLabelAnchorPoint(Point anchor);
    bool isZoomOnTouchDown() const { return m_zoomOnTouchDown; }
    void setZoomOnTouchDown(bool zoom) { m_zoomOnTouchDown = zoom; }

    /// What is shown now.
    NineSliceSprite* getBackgroundSprite() const { return m_background; }
    Node* getTitleLabel() const { return m_label; }
    const std::string& getCurrentTitle() const;
    /// For the normal state.
    void setBackgroundSprite(NineSliceSprite* sprite) { setBackgroundSpriteForState(sprite, kNormal); }
    void setTitleLabel(Node* label) { setTitleLabelForState(label, kNormal); }

    NineSliceSprite* getBackgroundSpriteForState(State state) const;
    void setBackgroundSpriteForState(NineSliceSprite* sprite, State state);
    void setBackgroundSpriteFrameForState(SpriteFrame* frame, State state);
    Node* getTitleLabelForState(State state) const;
    void setTitleLabelForState(Node* label, State state);
    const std::string& getTitleForState(State state) const;
    void setTitleForState(std::string_view title, State state);
    Color3 getTitleColorForState(State state) const;
    void setTitleColorForState(Color3 color, State state);
    /// The font's name, empty when the title is not written in such a font.
    std::string getTitleTTFForState(State state) const;
    void setTitleTTFForState(std::string_view font, State state);
    void setTitleTTFSizeForState(float size, State state);
    std::string getTitleBMFontForState(State state) const;
    void setTitleBMFontForState(std::string_view fontFile, State state);

    // --- touch ---
    bool isPushed() const { return m_pushed; }
    /// Long presses repeat faster the longer they last.
    void setFasterRepeat(bool faster) { m_fasterRepeat = faster; }
    /// Forgets the finger: nothing more is sent until the next touch, neither repeats nor an end.
    void letGo();

    void setHighlighted(bool highlighted) override;

    bool onTouchBegan(Touch* touch, eng::Event* event) override;
    void onTouchMoved(Touch* touch, eng::Event* event) override;
    void onTouchEnded(Touch* touch, eng::Event* event) override;
    void onTouchCancelled(Touch* touch, eng::Event* event) override;
    void onExit() override;

protected:
    void updateLook() override;
    void onColorChanged() override { colorParts(); }

private:
    struct Look {
        Ref<NineSliceSprite> background;
        Ref<Node> label;
        std::optional<std::string> title;
        std::optional<Color3> color;
    };
    static size_t placeOf(State state);
    Look& look(State state) { return m_looks[placeOf(state)]; }
    const Look& look(State state) const { return m_looks[placeOf(state)]; }
    template <class T>
    void exchange(Ref<T>& part, T* other);
    /// The state's own label in such a font; made when there is none.
    Label* textLabelForState(State state);
    void zoom(bool in);
    void startLongPress(float);
    void repeatLongPress(float);

    std::array<Look, 4> m_looks;
    Ref<NineSliceSprite> m_background;
    Ref<Node> m_label;
    Size m_preferredSize;
    Size m_margins;
    Point m_labelAnchor{0.5f, 0.5f};
    Point m_restingScale{1, 1};
    bool m_zoomOnTouchDown = true;
    bool m_zoomed = false;

    bool m_pushed = false;
    bool m_longPressed = false;
    bool m_fasterRepeat = false;
    float m_repeatInterval = 0;
    int m_repeats = 0;
};

}  // namespace eng
