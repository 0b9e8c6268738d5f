#pragma once

#include <json/forwards.h>

#include "scenes/game/pve/WheelScreen.h"

/// The open chapters of the activity, and its award for passing them all.
class TianqiChapterView : public WheelScreen {
public:
    bool init() override;
    void onEnter() override;

    bool getIsFromActivityMapList() const { return m_isFromActivityMapList; }
    void setIsFromActivityMapList(bool isFrom) { m_isFromActivityMapList = isFrom; }
    /// A position beyond the rows, as a chapter's id is, shows the newest.
    void rotateTo(int position) override;
    /// Leaves for the maps of the chapter.
    void prepareToExit(uint32_t cid) { leaveForChapter(cid); }

    unsigned numberOfCellsInTableView(TableView*) override;
    void SNWheelViewStartWheeling(SNWheelView* wheel, unsigned index) override;
    void SNWheelViewStopWheeling(SNWheelView* wheel, unsigned index) override;

private:
    WheelCell* rowAt(unsigned index) override;
    void onChaptersUpdated();
    void prepareToEnter();
    void setActivityAwardBtn();

    void callBackChapter();
    void getActivityAward();
    void activityAwardCallBak(const Json::Value& request, const Json::Value& answer);

    bool m_isFromActivityMapList = false;
    /// Where the wheel returns to when its rows are loaded again.
    int m_position = 0;

    Member<Node> m_pChapterActivity{this, "m_pChapterActivity"};
    Member<Node> m_pChapterNormal{this, "m_pChapterNormal"};
    Member<Node> m_pTianqiBox{this, "m_pTianqiBox"};
    Member<Node> m_pActivityAward{this, "m_pActivityAward?"};
    Member<MenuItem> m_pBtnActivityAward{this, "m_pBtnActivityAward"};
    Member<UIAnimate> m_pActivityAwardAni{this, "m_pActivityAwardAni"};
};
