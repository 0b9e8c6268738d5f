#pragma once

#include "scenes/game/pve/MapWheelScreen.h"

/// The open maps of one chapter, with its prestige, its award for all stars and the sweep button.
class MapView : public MapWheelScreen {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

    // Where the player comes from is told before the chapter.
    bool getIsFromChapter() const { return m_isFromChapter; }
    void setIsFromChapter(bool isFrom) { m_isFromChapter = isFrom; }
    bool getIsFromMapInfo() const { return m_isFromMapInfo; }
    void setIsFromMapInfo(bool isFrom) { m_isFromMapInfo = isFrom; }
    pve::ChapterInfo* getChapterInfo() const { return m_chapter; }
    /// Also notes it in the model as the chapter shown last.
    void setChapterInfo(pve::ChapterInfo* chapter);

    /// Leaves for the details of the map.
    void prepareToExitForMap(const pve::MapInfo& map);

    void SNWheelViewCenterIdxChanged(SNWheelView* wheel, unsigned index) override;

private:
    WheelCell* rowAt(unsigned index) override;
    void onMapsUpdated();
    void updateView();
    void showAwards();
    void updateDropInfo(const pve::MapInfo& map);
    void prepareToEnter();
    /// Puts the map's battlefield behind the chapter's picture, for the change between the two.
    void addScenePicture(const pve::MapInfo& map, float scale);
    bool isActivity() const;
    pve::MapInfo* lastShownMap() const;

    void onTouchArrow();
    void callBackAllStar();
    void callBackRush();
    void offerToClearCoolDown();
    void onRushUpdated();

    Ref<pve::ChapterInfo> m_chapter;
    bool m_isFromChapter = false, m_isFromMapInfo = false;

    Member<Node> m_pNodeJindu{this, "m_pNodeJindu"};
    Member<BitmapLabel> m_pCurrentProgress{this, "m_pCurrentProgress"};
    Member<MenuItem> m_pBtnAllStar{this, "m_pBtnAllStar"};
    Member<Node> m_pButtonImageNode{this, "m_pButtonImageNode"};
    Member<Node> m_pButtonAnimationNode{this, "m_pButtonAnimationNode"};
    Member<Node> m_pButtonAnimationSW{this, "m_pButtonAnimationSW"};
    Callbacks m_callbacks{this,
                          {{"onTouchArrow", &MapView::onTouchArrow},
                           {"callBackRush", &MapView::callBackRush},
                           {"callBackAllStar", &MapView::callBackAllStar}}};
};
