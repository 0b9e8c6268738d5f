#pragma once

#include <set>

#include "components/DTableView.h"
#include "graphics/NineSliceSprite.h"
#include "script_bridge/LuaEventHandler.h"

/// A list whose cells a script makes and whose events it hears, with a scroll indicator if it wants one.
class LuaTableView : public DTableView {
public:
    /// Without a handler the table is empty until it gets a data source and a delegate.
    static LuaTableView* createWithHandler(LuaEventHandler* handler, eng::Size viewSize,
                                           eng::Node* container = nullptr);
    ~LuaTableView() override;

    // The parts of the scroll indicator: a node that follows the view, and a bar on a track. One that is
    // replaced loses its children.
    void setScrollNode(eng::Node* node);
    void setScrollBar(eng::NineSliceSprite* bar);
    void setScrollTrack(eng::NineSliceSprite* track);
    /// The gap between the edge of the view and the bar; counts from the next `resetScroll`.
    void setScrollOffset(float offset) { m_scrollOffset = offset; }
    /// Fits the indicator to the sizes of view and content.
    void resetScroll();
    /// Moves the indicator to where the content is.
    void updateScroll();

    /// Null when no cell is shown there.
    using DTableView::cellForTouch;

    bool onTouchBegan(eng::Touch* touch, eng::Event* event) override;
    void onTouchMoved(eng::Touch* touch, eng::Event* event) override;
    void onTouchEnded(eng::Touch* touch, eng::Event* event) override;
    void onTouchCancelled(eng::Touch* touch, eng::Event* event) override;
    void scrollViewDidScroll(eng::ScrollView* view) override;
    void scrollViewDidZoom(eng::ScrollView* view) override;

private:
    bool isVertical() const { return getDirection() == eng::ScrollDirection::Vertical; }
    template <class T>
    void exchange(eng::Ref<T>& part, T* other, int zOrder);

    /// The length of a part of the indicator before `resetScroll` stretched it.
    struct OwnLength {
        float own = 0, stretched = -1;
        float of(float present) { return own = present == stretched ? own : present; }
    };

    eng::Ref<LuaEventHandler> m_handler;
    eng::Ref<eng::Node> m_scrollNode;
    eng::Ref<eng::NineSliceSprite> m_scrollBar, m_scrollTrack;
    OwnLength m_barLength, m_trackLength;
    float m_scrollOffset = 0;
    float m_margin = 0;
    std::set<int> m_otherFingers;
};
