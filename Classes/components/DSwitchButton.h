#pragma once

#include "ui/Control.h"

namespace eng {
class Label;
class Sprite;
}  // namespace eng

/// An on/off switch: a thumb slides between the sides of a frame, and may change its picture on the way. A
/// tap turns it over, a drag picks the side. Each change goes out as the value-changed event. Owners set the
/// state right after creation.
class DSwitchButton : public eng::Control {
public:
    /// The frame and the thumb are needed. With two thumbs, each shows in its own state. The labels stay
    /// where they are within the frame, whose middle is their origin.
    static DSwitchButton* create(eng::Sprite* maskSprite, eng::Sprite* onThumb,
                                 eng::Sprite* offThumb = nullptr, eng::Label* onLabel = nullptr,
                                 eng::Label* offLabel = nullptr);
    bool initWithMaskSprite(eng::Sprite* maskSprite, eng::Sprite* onThumb, eng::Sprite* offThumb = nullptr,
                            eng::Label* onLabel = nullptr, eng::Label* offLabel = nullptr);

    bool isOn() const { return m_on; }
    /// Sends the event even when the state stays.
    void setOn(bool on, bool animated = false);

    /// How far the thumb keeps from the frame, for the next initialisation.
    virtual float getFrameBorder() const { return m_frameBorder; }
    virtual void setFrameBorder(float border) { m_frameBorder = border; }

    bool onTouchBegan(eng::Touch* touch, eng::Event* event) override;
    void onTouchMoved(eng::Touch*, eng::Event*) override { m_moved = true; }
    void onTouchEnded(eng::Touch* touch, eng::Event* event) override;
    void onTouchCancelled(eng::Touch* touch, eng::Event* event) override { onTouchEnded(touch, event); }
    void onExit() override;

private:
    void showState(bool animated);
    void showThumb(eng::Sprite* thumb, bool visible, bool animated);
    void tintThumbs(eng::Color3 color);

    eng::Ref<eng::Sprite> m_onThumb, m_offThumb;
    eng::Point m_offPosition, m_onPosition;
    float m_frameBorder = 5;
    bool m_held = false;
    bool m_moved = false;
    bool m_on = true;
};
