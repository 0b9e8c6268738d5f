#pragma once

#include <string_view>

#include "components/DLayer.h"
#include "graphics/NineSliceSprite.h"
#include "ui/TableView.h"

enum class ScrollBarDirection { Vertical = 1, Horizontal };

/// A bar beside a table: a thumb on a track shows which part of the content is seen, and hides when that is
/// all of it. With touch enabled the thumb can be dragged. The bar's origin is the middle of the track's long
/// side.
class DScrollBar : public DLayer {
public:
    static DScrollBar* create(eng::NineSliceSprite* track, eng::NineSliceSprite* thumb, eng::TableView* table,
                              ScrollBarDirection direction);
    static DScrollBar* create(std::string_view track, std::string_view thumb, eng::TableView* table,
                              ScrollBarDirection direction);
    bool scrollBarInit(eng::NineSliceSprite* track, eng::NineSliceSprite* thumb, eng::TableView* table,
                       ScrollBarDirection direction);

    /// Fits the thumb to the content.
    void updateSlider();
    void update(float seconds) override;

    void registerWithTouchDispatcher() override;
    bool onTouchBegan(eng::Touch* touch, eng::Event* event) override;
    void onTouchMoved(eng::Touch* touch, eng::Event* event) override;
    void onTouchEnded(eng::Touch* touch, eng::Event* event) override;
    void onTouchCancelled(eng::Touch* touch, eng::Event* event) override { onTouchEnded(touch, event); }
    void onExit() override;

private:
    // All lengths and places are counted along the bar.
    bool isVertical() const { return m_direction == ScrollBarDirection::Vertical; }
    float along(eng::Size size) const { return isVertical() ? size.height : size.width; }
    float along(eng::Point place) const { return isVertical() ? place.y : place.x; }
    /// How much of the content is out of sight.
    float hiddenLength() const { return along(m_contentSize) - along(m_viewSize); }
    void setThumbLength(float length);
    void setThumbPlace(float place);
    /// Where the thumb belongs at the present offset, counted from the middle of the track.
    float wantedPlace() const;
    void showPull(float place);
    void scrollByThumb(float distance);

    eng::WeakRef<eng::TableView> m_table;
    eng::Ref<eng::NineSliceSprite> m_track, m_thumb;
    ScrollBarDirection m_direction = ScrollBarDirection::Vertical;
    eng::Size m_contentSize, m_viewSize, m_laidOutThumb;
    bool m_dragging = false;
    eng::Point m_touchStart, m_thumbStart, m_contentStart;
};
