#pragma once

#include "scenes/game/lottery/CardButton.h"
#include "scenes/game/lottery/DrawCounters.h"
#include "scenes/game/lottery/LotteryCourse.h"

/// The card draws: a cheap one, a better one, and the premium one, which can also be drawn tenfold.
class Lottery : public LotteryCourse, public LayoutOwner {
public:
    /// As a part of the shop, or without a delegate as a screen of its own.
    static Lottery* create(SoulExchangeDelegate* delegate) {
        return eng::create<Lottery>(&Lottery::initWithDelegate, delegate);
    }
    bool initWithDelegate(SoulExchangeDelegate* delegate);
    void onEnter() override;

    void drawCard(card::CardType type);
    void onceMore(DPopup*, card::CardType type) override { drawCard(type); }
    void playHeroSound(uint32_t warriorId) override { speak(warriorId, 5); }

private:
    bool offers(card::CardType type) const override;
    void makeWay() override { closeMorePop(); }

    void fetch();
    void fitScreen();
    void moveMoreToPopup();
    void updateView();
    void updateState();
    void onCardDraw();

    void menuCallBack(Object* sender);
    void moreCallBack();
    void closeMorePop();
    void showSoulPoints();

    /// Offers the premium draws.
    Ref<DPopup> m_more;

    Members<CardButton, 3> m_pCards{this, "m_pCard", 0};
    Members<ImageMenuItem, 3> m_pBtns{this, "m_pBtn", 0};

    Member<Node> m_pNodeMore{this, "m_pNodeMore"};
    Member<DButton> m_pDBtnClose{this, "m_pDBtnClose"};
    Member<Node> m_pNodeFree{this, "m_pNodeFree"};
    Member<Node> m_pNodeGold{this, "m_pNodeGold"};
    Member<Node> m_pItemCost{this, "m_pItemCost"};
    DrawCounters m_counters{this};
    Member<BitmapLabel> m_pBMFPriceOne{this, "m_pBMFPriceOne"};
    Member<BitmapLabel> m_pBMFPriceTen{this, "m_pBMFPriceTen"};
    Member<Node> m_pSoulNode{this, "m_pSoulNode"};
    Member<BitmapLabel> m_pBMFSoulLeft{this, "m_pBMFSoulLeft"};
    Member<BitmapLabel> m_pBMFSoulRight{this, "m_pBMFSoulRight"};
    Callbacks m_callbacks{
        this, {{"menuCallBack", &Lottery::menuCallBack}, {"moreCallBack", &Lottery::moreCallBack}}};
};
