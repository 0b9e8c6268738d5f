#pragma once

#include "model/achievement/TaskInfo.h"
#include "model/drop/Drop.h"
#include "scenes/game/common/Screen.h"

class AchievementDelegate {
public:
    virtual ~AchievementDelegate() = default;
    /// The player wants to know more of a reward.
    virtual void onView(unsigned id, drop::DropType type) = 0;
};

/// An achievement: what to do, how far the player is, and what he gets for it.
class AchievementCell : public TableCell, public LayoutOwner {
public:
    static constexpr const char* kLayout = "SN_ui/ccb/sn_chengjiu/SN_chengjiu_tiaojian_cell";

    bool init() override { return TableCell::init() && addLayout(this, kLayout); }
    void setDelegate(AchievementDelegate* delegate) { m_delegate = delegate; }
    void setData(achievement::TaskInfo* task);

private:
    void getAward();
    void onView();

    WeakRef<AchievementDelegate> m_delegate;
    uint32_t m_taskId = 0;
    /// 0 for a reward without details.
    uint32_t m_itemId = 0;

    Member<BitmapLabel> m_pBMFCount{this, "m_pBMFCount"};
    Member<Label> m_pTTFDes{this, "m_pTTFDes"};
    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<BitmapLabel> m_pBMFAchPoint{this, "m_pBMFAchPoint"};
    Member<Node> m_pNodeInvalid{this, "m_pNodeInvalid"};
    Member<Node> m_pNodeValid{this, "m_pNodeValid"};
    Callbacks m_callbacks{
        this, {{"recieveCallBack", &AchievementCell::getAward}, {"viewCallBack", &AchievementCell::onView}}};
};
