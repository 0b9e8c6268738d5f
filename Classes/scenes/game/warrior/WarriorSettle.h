#pragma once

#include "components/DLayerModal.h"
#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/warrior/WarriorCard.h"
#include "scenes/game/warrior/WarriorDelegate.h"

/// Presents a warrior under an effect after something great has happened to him. It may be kept, and shows
/// him as he is when it enters the scene.
class WarriorSettlePage : public DLayerModal, public LayoutOwner {
public:
    void onEnter() override;
    void setDelegate(WarriorDelegate* delegate) { m_delegate = delegate; }
    /// Counts from the next entering on.
    void setWarrior(warrior::WarriorCurInfo* warrior) { m_warrior = warrior; }

protected:
    bool initWithLayout(const char* layout, const char* effect);
    virtual void updateWarriorSettle();

    WeakRef<WarriorDelegate> m_delegate;
    Ref<warrior::WarriorCurInfo> m_warrior;

private:
    const char* m_effect = "";

    WarriorCard m_card{this};
    Member<Node> m_pEffectNode{this, "m_pEffectNode"};
    Member<BitmapLabel> m_pAttack{this, "m_pAttack"};
    Member<BitmapLabel> m_pDefence{this, "m_pDefence"};
    Member<BitmapLabel> m_pHp{this, "m_pHp"};
    Member<BitmapLabel> m_pSpeed{this, "m_pSpeed"};
};

/// A warrior who has just joined the band.
class RecruitSettleView : public WarriorSettlePage, public BackKeyInterface {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    /// Closes his details first, if they are open, and then the page.
    void onBackKey() override;

private:
    void updateWarriorSettle() override;
    void viewCallback();
    void menuCallBack();

    Ref<DetailHolder> m_details = addDetails(this);

    Member<ImageMenuItem> m_pDBtnView{this, "m_pDBtnView"};
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
    Callbacks m_callbacks{this, {{"menuCallBack", &RecruitSettleView::menuCallBack}}};
};

/// A warrior to whom another has passed on his growth.
class WarriorTransForceSettleView : public WarriorSettlePage {
public:
    bool init() override { return initWithLayout("ui/ccb/warrior/transForceSettle", "trans"); }
    void onEnter() override;
    void onExit() override;

private:
    void menuCallBack();

    Callbacks m_callbacks{this, {{"menuCallBack", &WarriorTransForceSettleView::menuCallBack}}};
};
