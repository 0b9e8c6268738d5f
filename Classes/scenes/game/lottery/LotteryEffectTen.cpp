/*
 * Goes through a tenfold draw's rewards twice: showHeads puts them together in a summary that
 * stays hidden, then showWarrior shows the warriors singly, each in a LotteryEffect child. Closing
 * a child calls showWarrior again, and m_next remembers how far it has come. When no warrior is
 * left, the summary appears. setData must come before showWarrior, which would otherwise find an
 * empty list and open the summary at once.
 */
#include "scenes/game/lottery/LotteryEffectTen.h"

#include "model/warrior/SoulInfo.h"
#include "model/warrior/WarriorCurInfo.h"
#include "scenes/game/lottery/LotteryEffect.h"

using card::CardType;
using drop::Drop;

bool LotteryEffectTen::initWithKind(bool isSpecial) {
    if (!DPopup::init()) return false;
    m_isSpecial = isSpecial;
    m_summary = addLayout(this, "SN_ui/ccb/sn_shop/SN_beibao_chouka_3ji_shilianchou", {warriorHeadLoader()});
    if (!m_summary) return false;
    m_summary->setVisible(false);
    whenTapped(m_pDBtnOnceMore, this, &LotteryEffectTen::callBackOnce);
    whenTapped(m_pDBtnTenthMore, this, &LotteryEffectTen::callBackTenth);
    whenTapped(m_pCloseButton, this, &LotteryEffectTen::closeCallBack);
    return true;
}

void LotteryEffectTen::setData(const eng::Array* rewards) {
    m_rewards->clear();
    for (Drop* reward : rewards->each<Drop>()) m_rewards->add(reward);
    m_isFilled = true;
    showHeads();
    updateRest();
}

void LotteryEffectTen::showHeads() {
    hideAll(m_pWarriors);
    showIf(m_pItemDrop, false);
    size_t place = 0;
    for (Drop* reward : m_rewards->each<Drop>()) {
        if (reward->getItem()) m_pItemDrop->updateView(reward);
        const warrior::SoulInfo* souls = reward->getSoul();
        warrior::WarriorBaseInfo* base = souls                  ? souls->getBaseInfo()
                                         : reward->getWarrior() ? reward->getWarrior()->getBaseInfo()
                                                                : nullptr;
        // It goes on rather than stops when the ten heads are full, since a later item still has
        // to reach m_pItemDrop.
        if (!base || place == m_pWarriors.size()) continue;
        auto& head = m_pWarriors[place++];
        head->setWarriorBaseInfo(base);
        head->setNum(souls ? reward->getCount() : 0);
        head->setIsSoul(souls);
        showIf(head, true);
    }
}

void LotteryEffectTen::updateRest() {
    m_counters.show(m_isSpecial);
    // What one more costs, unless it is free.
    const card::CardInfo* one = lottery()->getCardInfoByType(nextSingle());
    const bool costs = one && one->isCost(), hasTicket = card::hasTicketFor(nextSingle());
    showIf(m_pItemCost, costs && hasTicket);
    showIf(m_pPointCost, costs && !hasTicket);
}

void LotteryEffectTen::showWarrior() {
    const bool isFirst = m_next == 0;
    // With two warriors, a soul and an item, the first two calls show indexes 0 and 1, and the
    // third skips 2 and 3 and reaches the summary.
    while (m_next < m_rewards->count()) {
        const warrior::WarriorCurInfo* drawn = m_rewards->at<Drop>(m_next++)->getWarrior();
        warrior::WarriorBaseInfo* warrior = drawn ? drawn->getBaseInfo() : nullptr;
        if (!warrior) continue;
        // The first one speaks when the draw's animation has ended.
        if (m_delegate && isFirst) m_delegate->setCurWarriorId(warrior->getWarriorId());
        if (m_delegate && !isFirst) m_delegate->playHeroSound(warrior->getWarriorId());
        LotteryEffect* single = LotteryEffect::create();
        if (!single) break;
        // The kind is PremiumTen even for a special draw: it gives the child its timer and keeps
        // its closing from the delegate's onClose, which would remove SpecialLottery.
        single->setData(warrior, CardType::PremiumTen);
        single->setCallBack({this, &LotteryEffectTen::effectCallBack});
        single->setDelegate(m_delegate);
        addChild(single);
        single->standWithParent();
        m_single = single;
        return;
    }
    m_summary->setVisible(true);
}

void LotteryEffectTen::onBackKey() {
    // The back key closes open details first, and otherwise the whole result, not just the
    // warrior.
    if (!m_single || !m_single->closeDetails()) closeCallBack();
}

void LotteryEffectTen::callBackOnce() {
    drawAgain(nextSingle());
}

void LotteryEffectTen::callBackTenth() {
    drawAgain(m_isSpecial ? CardType::SpecialTen : CardType::PremiumTen);
}
