#pragma once

#include "graphics/Blended.h"
#include "scene/Layer.h"

namespace eng {

/// A layer filled with one colour.
class ColorLayer : public Layer, public Colored, public Blended {
public:
    ColorLayer() : Colored(this) {}
    /// As large as the window unless a size is given.
    static ColorLayer* create(Color4 color = {0, 0, 0, 0}) {
        return eng::create<ColorLayer>([&](ColorLayer* layer) { return layer->initWithColor(color); });
    }
    static ColorLayer* create(Color4 color, Size size) {
        return eng::create<ColorLayer>([&](ColorLayer* layer) { return layer->initWithColor(color, size); });
    }
    /// Black and transparent.
    bool init() override { return initWithColor({0, 0, 0, 0}); }
    bool initWithColor(Color4 color);
    bool initWithColor(Color4 color, Size size);

    void setContentSize(Size size) override;
    void draw() override;

protected:
    void onColorChanged() override { updateColor(); }
    virtual void updateColor();
    /// A colour with the layer's own one and its opacity, as the corners carry it.
    Color4 cornerColor(Color3 color, uint8_t opacity) const;

    Quad m_quad;
};

/// A layer whose colour changes along a direction.
class GradientLayer : public ColorLayer {
public:
    static GradientLayer* create(Color4 start = {0, 0, 0, 255}, Color4 end = {0, 0, 0, 255},
                                 Point direction = {0, -1});
    bool init() override;

    Color3 getStartColor() const { return m_start; }
    void setStartColor(Color3 color) { change(m_start, color); }
    Color3 getEndColor() const { return m_end; }
    void setEndColor(Color3 color) { change(m_end, color); }
    uint8_t getStartOpacity() const { return m_startOpacity; }
    void setStartOpacity(uint8_t opacity) { change(m_startOpacity, opacity); }
    uint8_t getEndOpacity() const { return m_endOpacity; }
    void setEndOpacity(uint8_t opacity) { change(m_endOpacity, opacity); }
    /// From the start colour to the end colour; at first downwards.
    Point getDirection() const { return m_direction; }
    void setDirection(Point direction) { change(m_direction, direction); }

protected:
    void updateColor() override;

private:
    template <class T>
    void change(T& member, T value) {
        member = value;
        updateColor();
    }
    Color3 m_start{0, 0, 0}, m_end{0, 0, 0};
    uint8_t m_startOpacity = 255, m_endOpacity = 255;
    Point m_direction{0, -1};
};

}  // namespace eng
