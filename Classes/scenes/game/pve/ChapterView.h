#pragma once

#include "scenes/game/pve/WheelScreen.h"
#include "scenes/game/pve/WorldMap.h"

/// The open chapters in front of the map of the world. Their ids run from 1, so a chapter's id is its
/// position on the wheel.
class ChapterView : public WheelScreen {
public:
    bool init() override;
    void onEnter() override;

    bool getIsFromMapList() const { return m_isFromMapList; }
    void setIsFromMapList(bool isFrom) { m_isFromMapList = isFrom; }
    void rotateTo(int cid) override;
    /// Shows the chapter's prestige and its next reward.
    void updateChapter(pve::ChapterInfo* chapter);
    /// Leaves for the maps of the chapter.
    void prepareToExit(uint32_t cid);

    unsigned numberOfCellsInTableView(TableView*) override;
    void SNWheelViewTouched(SNWheelView* wheel) override;
    void SNWheelViewCenterIdxChanged(SNWheelView* wheel, unsigned index) override;
    void SNWheelViewStartWheeling(SNWheelView* wheel, unsigned index) override;
    void SNWheelViewStopWheeling(SNWheelView* wheel, unsigned index) override;

private:
    WheelCell* rowAt(unsigned index) override;
    void onChaptersUpdated();
    void showActivity();
    /// The picture of the current chapter lies under the world, and is seen while that fades.
    void showChapterPicture();
    void prepareToEnter();
    void enterActionFinished();
    void onOpenTianqi();

    Ref<WorldMap> m_world;
    Ref<Sprite> m_chapterPicture;
    bool m_isFromMapList = false;
    /// Since the wheel last came to rest.
    bool m_centerChanged = false;

    Member<Node> m_pBackContainer{this, "m_pBackContainer"};
    Member<Node> m_pTianqiBox{this, "m_pTianqiBox"};
    Member<MenuItem> m_pTianqiBtn{this, "m_pTianqiBtn"};
    Member<Label> m_pActivityTime{this, "m_pActivityTime"};
};
