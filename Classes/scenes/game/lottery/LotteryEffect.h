#pragma once

#include "model/warrior/SoulInfo.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/gui/GradeFrames.h"
#include "scenes/game/lottery/CardButton.h"
#include "scenes/game/lottery/DrawCounters.h"
#include "scenes/game/lottery/LotteryResult.h"
#include "scenes/game/warrior/WarriorDelegate.h"

/// The one warrior of a draw, or whose souls it has brought. As a part of a tenfold draw it closes by itself,
/// but not while his details are open.
class LotteryEffect : public LotteryResult, public WarriorDelegate {
public:
    static LotteryEffect* create() { return eng::create<LotteryEffect>(); }
    using DPopup::init;
    bool init() override;
    void onBackKey() override;

    void setData(warrior::WarriorBaseInfo* warrior, card::CardType type);
    /// He was there before, and so only his souls have come.
    void setWarriorExistsState(bool exists) { showIf(m_pHeroOwned, exists); }
    bool closeDetails();

    void closeInfoView(WarriorViewType type) override;

private:
    bool tellsOfClosing() const override { return m_type == card::CardType::Special; }
    void showFigure();
    void showDrawKind();
    void showWarrior();
    void startAutoClose();
    void onceMoreCallBack() { drawAgain(m_type); }
    void checkCallBack();

    Ref<warrior::WarriorBaseInfo> m_warrior;
    card::CardType m_type = card::CardType::None;
    Ref<sp::Armature> m_armature;
    Ref<DetailHolder> m_details;

    Member<Node> m_pBtnNode{this, "m_pBtnNode"};
    Member<MenuItem> m_pCloseButton{this, "m_pCloseButton"};
    Member<DButton> m_pCheckButton{this, "m_pCheckButton"};
    Member<DButton> m_pCheckButtonTen{this, "m_pCheckButtonTen"};
    Member<DButton> m_pDBtnContinue{this, "m_pDBtnContinue"};
    Member<CardButton> m_pCard{this, "m_pCard"};
    // For a single draw, and for a part of a tenfold one.
    Member<Node> m_pNodeOne{this, "m_pNodeOne"};
    Member<Node> m_pNodeBack{this, "m_pNodeBack"};
    Member<Node> m_pNodeTen{this, "m_pNodeTen"};
    Member<Node> m_pNodeGoon{this, "m_pNodeGoon"};
    /// Around the counters.
    Member<Node> m_pNodeTips{this, "m_pNodeTips"};
    DrawCounters m_counters{this};
    Member<WarriorGradeBg> m_pGrade{this, "m_pGrade"};
    Member<WarriorGradeBg> m_pGradeName{this, "m_pGradeName"};
    Member<Label> m_pTTFWarriorName{this, "m_pTTFWarriorName"};
    Member<Node> m_pHeroOwned{this, "m_pHeroOwned"};
    Member<BitmapLabel> m_pZizhiNum{this, "m_pZizhiNum?"};
};
