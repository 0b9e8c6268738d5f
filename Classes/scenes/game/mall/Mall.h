/*
 * Declares the shop screen, which serves as delegate for its product pages, the card draws and the
 * tab view. Tab changes control the head node, and requests for details from the pages end in one
 * shared holder.
 */
#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/lottery/LotteryDelegate.h"
#include "scenes/game/mall/MallView.h"

/// The shop: items, card draws, gifts and dresses under tabs.
class Mall : public DLayer,
             public LayoutOwner,
             public MallDelegate,
             public SoulExchangeDelegate,
             public BackKeyInterface,
             public DTabViewDelegate {
public:
    /// May begin with the card draws.
    static Mall* create(bool openOnCardDraw) { return eng::create<Mall>(&Mall::initWithTab, openOnCardDraw); }
    bool initWithTab(bool openOnCardDraw);
    void onEnter() override;
    void onBackKey() override;
    void SelectTabAtIndex(DTabView* tabs, unsigned index) override;

    void showInfoView(InventoryType type, item::ItemInfo* stack, Object* object) override;
    // The type is ignored because items and dresses use the same holder.
    void closeInfoView(InventoryType) override { m_details->close(); }
    void showAvatar(mall::ProductInfo* product) override;
    // The panel becomes a child of m_head and so shares its visibility.
    void addHead(DLayer* panel) override;
    // Compares with the recorded place, not a fixed number, as pages without products are left
    // out.
    bool isOnCardDraws() const { return m_tabs->getSelectedIndex() == m_cardDraws; }

private:
    void addPages();
    void showLotteryDing();
    void rechargeCallBack();

    Ref<DTabView> m_tabs;
    /// Over the card draws only.
    Ref<eng::Node> m_head;
    /// The number of their page.
    int m_cardDraws = 0;
    Ref<DetailHolder> m_details;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<MenuItem> m_pSellButton{this, "m_pSellButton"};
    Member<MenuItem> m_pSellButtonFirst{this, "m_pSellButtonFirst"};
    Member<Node> m_pTableNode{this, "m_pTableNode"};
    Member<BitmapLabel> m_pFreeCardLabel{this, "m_pFreeCardLabel"};
    Member<Node> m_pFreeCardBg{this, "m_pFreeCardBg"};
    // Ties the handler name used by the layout to the method that asks for the recharge screen.
    Callbacks m_callbacks{this, {{"sellCallBack", &Mall::rechargeCallBack}}};
};
