#pragma once

#include "scenes/game/destiny/DestinyDelegate.h"
#include "scenes/game/destiny/DestinyLook.h"
#include "scenes/game/destiny/DestinyWarriorIcon.h"

/// The page of one destiny. Its screen keeps one of each kind and shows it for one destiny after another.
class DestinyInfoView : public DLayer, public LayoutOwner {
public:
    void onEnter() override;

    void setDelegate(DestinyDelegate* delegate) { m_delegate = delegate; }
    /// Before the view is shown.
    void setDestinyInfo(destiny::DestinyInfo* destiny);

protected:
    virtual void updateDestinyInfo();
    /// What depends on the player's warriors.
    virtual void updateWarrior() {}
    void closeCallBack() { removeFromParent(); }

    WeakRef<DestinyDelegate> m_delegate;
    Ref<destiny::DestinyInfo> m_destiny;

    DestinyLook m_look{this};
    Member<DProgressBar> m_pProgressBar{this, "m_pProgressBar"};

private:
    Callbacks m_callbacks{this, {{"closeCallBack", &DestinyInfoView::closeCallBack}}};
};

/// One that asks for certain warriors and raises a property.
class DestinyInfoViewNoAward : public DestinyInfoView {
public:
    bool init() override { return initWithLayout("ui/ccb/destiny/destinyInfoViewNoAward"); }

protected:
    bool initWithLayout(const char* layout);
    void updateDestinyInfo() override;
    void updateWarrior() override { updateSlots(); }

private:
    void updateSlots();
    void touchSlot(Object* sender);

    Members<DestinyWarriorIconItem, destiny::MAX_SLOTS> m_pSlots{this, "m_pSlot", 0};
};

/// One that asks for certain warriors and has a reward to take.
class DestinyInfoViewAward : public DestinyInfoViewNoAward {
public:
    bool init() override;

private:
    void updateDestinyInfo() override;
    void updateAward();
    void showAward(const std::string& name, Sprite* icon, uint32_t count = 0);
    void reward();
    void viewInfo();

    Member<MenuItem> m_pViewInfoMenuItem{this, "m_pViewInfoMenuItem"};
    Member<MenuItem> m_pRewardMenuItem{this, "m_pRewardMenuItem"};
    Member<Node> m_pRewardEffect{this, "m_pRewardEffect"};
    Member<Label> m_pAwardName{this, "m_pAwardName"};
    Member<Node> m_pAwardContainer{this, "m_pAwardContainer"};
    Member<NineSliceSprite> m_pAwardGrade{this, "m_pAwardGrade"};
    Member<BitmapLabel> m_pAwardCount{this, "m_pAwardCount"};
    Member<Sprite> m_pRewardDaily{this, "m_pRewardDaily"};
};
