#pragma once

#include "model/pve/ChapterInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/GradeFrames.h"

/// One prestige reward of a chapter, with marks that tell whether it can be taken. It follows the player's
/// VIP level; when the chapter changes, its owner calls `setInfo` again.
class RewardItemBox : public Node, public LayoutOwner {
public:
    /// Shows the chapter's reward for that VIP level. Without one the box is hidden.
    void setInfo(pve::ChapterInfo* chapter, uint8_t vipLevel);
    void updateStatus();

    WarriorHeadGradeBg* getGrade() const { return m_pGrade; }
    Node* getContainer() const { return m_pContainer; }
    /// Its tag is the chapter's id.
    MenuItem* getTouchEvent() const { return m_pTouchEvent; }
    Label* getName() const { return m_pName; }
    Label* getCount() const { return m_pCount; }
    BitmapLabel* getVipLevel() const { return m_pVipLevel; }
    Node* getVip() const { return m_pVip; }
    Node* getCanGet() const { return m_pCanGet; }
    Node* getGotten() const { return m_pGotten; }

private:
    pve::PrestigeReward* award() const {
        return m_chapter ? m_chapter->getAwardByVipLv(m_vipLevel) : nullptr;
    }
    /// False for a reward that the box cannot show.
    bool showAward(const pve::PrestigeReward& award);
    void onVipLevelUp(Object*) { updateStatus(); }

    Ref<pve::ChapterInfo> m_chapter;
    uint8_t m_vipLevel = 0;

    Member<WarriorHeadGradeBg> m_pGrade{this, "m_pGrade"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<MenuItem> m_pTouchEvent{this, "m_pTouchEvent"};
    Member<Label> m_pName{this, "m_pName?"};
    Member<Label> m_pCount{this, "m_pCount"};
    Member<BitmapLabel> m_pVipLevel{this, "m_pVipLevel"};
    Member<Node> m_pVip{this, "m_pVip"};
    Member<Node> m_pCanGet{this, "m_pCanGet"};
    Member<Node> m_pGotten{this, "m_pGotten"};
};

inline OwnLoader rewardItemBoxLoader() {
    return loaderOf<RewardItemBox>("RewardItemBox");
}
