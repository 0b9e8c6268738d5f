#pragma once

#include "scene/Layer.h"
#include "scenes/game/pve/RewardItemBox.h"

class PveRewardDelegate {
public:
    virtual ~PveRewardDelegate() = default;
    /// The player claims the chapter's reward for that VIP level.
    virtual void onTouchPveRewardOk(uint32_t chapterId, uint8_t vipLevel) = 0;
    virtual void onTouchPveRewardCancel(uint32_t chapterId) = 0;
};

/// The popup with the prestige rewards of a chapter. Claiming and closing are left to the delegate.
class PveReward : public eng::Layer, public LayoutOwner {
public:
    bool init() override;
    /// Follows the chapter from now on. The one that it shows already changes nothing.
    void UpdateInfo(pve::ChapterInfo* chapter, PveRewardDelegate* delegate);

private:
    static constexpr size_t kRewards = 3;

    const pve::PrestigeReward* awardAt(size_t index) const;
    void updateInfo();
    void showAward(size_t index);
    void onTouchGet(Object* sender);
    void onTouchBack();

    Ref<pve::ChapterInfo> m_chapter;
    WeakRef<PveRewardDelegate> m_delegate;

    Member<Label> m_ChapterName{this, "m_ChapterName"};
    Member<Label> m_pLblPlan{this, "m_pLblPlan"};
    Members<RewardItemBox, kRewards> m_itemIcons{this, "m_itemIcon", 0};
    Members<DButton, kRewards> m_btnGets{this, "m_btnGet", 0};
    Members<Node, kRewards> m_pTxtGets{this, "m_pTxtGet", 0};
    Members<Node, kRewards> m_pTxtGots{this, "m_pTxtGot", 0};
    Callbacks m_callbacks{this,
                          {{"onTouchBack", &PveReward::onTouchBack}, {"onTouchGet", &PveReward::onTouchGet}}};
};
