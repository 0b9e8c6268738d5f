#pragma once

#include "model/drop/Drop.h"
#include "scenes/game/common/gui/AwardItemSmall.h"
#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/lottery/DrawCounters.h"
#include "scenes/game/lottery/LotteryResult.h"

class LotteryEffect;

/// What a tenfold draw has brought: first each warrior by himself, then everything together.
class LotteryEffectTen : public LotteryResult {
public:
    static LotteryEffectTen* create(bool isSpecial) {
        return eng::create<LotteryEffectTen>(&LotteryEffectTen::initWithKind, isSpecial);
    }
    bool initWithKind(bool isSpecial);
    void onBackKey() override;

    /// Of `drop::Drop`s.
    void setData(const eng::Array* rewards);
    /// The next one, and after the last all of them.
    void showWarrior();

private:
    void showHeads();
    void updateRest();
    void effectCallBack(Object*) { showWarrior(); }
    card::CardType nextSingle() const {
        return m_isSpecial ? card::CardType::Special : card::CardType::Premium;
    }
    void callBackOnce();
    void callBackTenth();

    bool m_isSpecial = false;
    Ref<eng::Array> m_rewards = eng::Array::create();
    size_t m_next = 0;
    /// The warrior who is shown by himself.
    WeakRef<LotteryEffect> m_single;
    Ref<Node> m_summary;

    Members<WarriorHead, 10> m_pWarriors{this, "m_pWarrior", 0};
    Member<AwardItemSmall> m_pItemDrop{this, "m_pItemDrop"};
    DrawCounters m_counters{this};
    Member<Node> m_pPointCost{this, "m_pPointCost"};
    Member<Node> m_pItemCost{this, "m_pItemCost"};
    Member<DButton> m_pDBtnOnceMore{this, "m_pDBtnOnceMore"};
    Member<DButton> m_pDBtnTenthMore{this, "m_pDBtnTenthMore"};
    Member<MenuItem> m_pCloseButton{this, "m_pCloseButton"};
};
