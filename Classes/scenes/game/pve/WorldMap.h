#pragma once

#include "model/pve/ChapterInfo.h"
#include "scenes/game/common/Screen.h"
#include "ui/ScrollView.h"

/// The world behind the list of chapters, on which each chapter has a building. Only code moves it.
class WorldMap : public Node, public LayoutOwner {
public:
    static WorldMap* create(Size viewSize) {
        return eng::create<WorldMap>(&WorldMap::initWithSize, viewSize);
    }

    /// The current chapter, which the calls below are about.
    int getChapterId() const { return m_chapterId; }
    void setChapterId(int cid) { m_chapterId = cid; }
    /// Null for a chapter that has no place here.
    const pve::ChapterExtraInfo* getExtraInfo() const;

    /// Shows its building alone.
    void hideOtherAndName();
    /// Shows the buildings of all open chapters, and its own with name and animation.
    void showAllWithName();
    /// Brings its point into the middle.
    void updateMapPos(float seconds);

    void zoomIn() { schedule(&WorldMap::updateScale); }
    void zoomOutLater();
    void stopZooming();
    void appear(float seconds);
    void vanish(float seconds);

private:
    static constexpr size_t kBuildings = 29;

    bool initWithSize(Size viewSize);
    /// Counted from 0; beyond the buildings when the chapter has none.
    size_t currentBuilding() const;
    void placeMarker();
    void updateScale(float seconds);
    void scaleToMin();
    void updateScaleMin(float seconds);

    int m_chapterId = 0;
    Ref<eng::ScrollView> m_view;
    Ref<Node> m_map;
    Ref<sp::Armature> m_marker, m_chapterAnimation;
    /// The whole way of the present zooming out.
    Point m_offsetWay;
    float m_scaleWay = 0;

    Member<Sprite> m_pSprBack{this, "m_pSprBack"};
    Members<Node, kBuildings> m_pMapBuilds{this, "m_pMapBuild?", 1};
    Members<Node, kBuildings> m_pMapNames{this, "m_pMapName?", 1};
    Members<Node, kBuildings> m_pNodeArrows{this, "m_pNodeArrow?", 1};
};
