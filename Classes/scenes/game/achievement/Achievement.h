#pragma once

#include "core/Array.h"
#include "scenes/game/achievement/AchievementCell.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/gui/ItemBox.h"

/// The achievements on a tab for each category, and the next reward for the score of them all.
class Achievement : public DLayer, public LayoutOwner, public AchievementDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onView(unsigned id, drop::DropType type) override;

private:
    static constexpr int kTabs = achievement::kLastTaskCategory;

    void fetch();
    void addTaskList(int tab);
    void showTab(int index);
    void tabCallBack(Object* button);
    void updateView();
    void updateAward();
    void showScore(uint32_t score, uint32_t target);
    void getScoreAward();
    void closeCallBack();

    /// Of each tab, from the first time that it is seen. An answer brings new ones for the current tab.
    Ref<eng::Array> m_tasks[kTabs];
    int m_tab = 0;
    Ref<DList> m_lists[kTabs];
    Ref<DetailHolder> m_details = addDetails(this);

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    /// Marks the place of the lists, which are added to the container.
    Member<Node> m_pTableRect{this, "m_pTableRect"};
    Member<Node> m_pNodeContainer{this, "m_pNodeContainer"};
    Member<BitmapLabel> m_pBMFPercent{this, "m_pBMFPercent"};
    Member<DProgressBar> m_pPBPercent{this, "m_pPBPercent"};
    Members<MenuItem, kTabs> m_pBtn{this, "m_pBtn", 0};
    Members<BitmapLabel, kTabs> m_pTabLabel{this, "m_pTabLabel", 0};
    Member<ItemBox> m_pItemBox{this, "m_pItemBox"};
    Member<DButton> m_pBtnGet{this, "m_pBtnGet"};
    Member<BitmapLabel> m_pBMFScore{this, "m_pBMFScore"};
};
