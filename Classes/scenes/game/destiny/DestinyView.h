/*
 * Shows the destinies of one type as pages to scroll through, with dots that mark the current
 * page. The view is the data source of its pager, which asks it for the number of pages, their
 * size and each page by index; as scroll delegate it passes the pager's position on to the dots.
 * An item holds its destiny strongly and its delegate weakly, and gets both at creation.
 */
#pragma once

#include "components/DPageDot.h"
#include "components/DPageView.h"
#include "scenes/game/destiny/DestinyDelegate.h"
#include "scenes/game/destiny/DestinyLook.h"

/// A destiny among the others, with what the player can do for it now.
class DestinyViewItem : public Node, public LayoutOwner {
public:
    static DestinyViewItem* create(destiny::DestinyInfo* destiny, DestinyDelegate* delegate) {
        return eng::create<DestinyViewItem>(&DestinyViewItem::initWithDestiny, destiny, delegate);
    }
    bool initWithDestiny(destiny::DestinyInfo* destiny, DestinyDelegate* delegate);
    void onEnter() override;

private:
    void updateView();
    /// Counts down to the next day, when the next reward comes.
    void startInterval();
    void touchItem();
    void reward();

    Ref<destiny::DestinyInfo> m_destiny;
    WeakRef<DestinyDelegate> m_delegate;

    DestinyLook m_look{this};
    Member<Node> m_pCanBeCollected{this, "m_pCanBeCollected"};
    Member<Sprite> m_pRewarded{this, "m_pRewarded"};
    Member<MenuItem> m_pRewardMenuItem{this, "m_pRewardMenuItem"};
    Member<Node> m_pRewardEffect{this, "m_pRewardEffect"};
    Member<BitmapLabel> m_pInterval{this, "m_pInterval"};
    Callbacks m_callbacks{this, {{"touchItem", &DestinyViewItem::touchItem}}};
};

/// The destinies of one kind, four to a page.
class DestinyView : public DLayer, public DPageViewDataSource, public eng::ScrollViewDelegate {
public:
    static DestinyView* create(destiny::DestinyRequireType type) {
        return eng::create<DestinyView>(&DestinyView::initWithType, type);
    }
    bool initWithType(destiny::DestinyRequireType type);
    void onEnter() override;
    // Reaches no item that already exists: an item takes its delegate when it is created and has
    // no setter for it.
    void setDelegate(DestinyDelegate* delegate) { m_delegate = delegate; }

    Size cellSizeForTable(DPageView*) override;
    Node* cellAtIndex(DPageView*, unsigned index) override;
    // A cell of the pager is a whole page, so this counts pages and not destinies.
    unsigned numberOfCellsInTableView(DPageView*) override { return unsigned(m_pages.size()); }
    // Pager and dots must both exist before the first scroll event, as neither is checked here.
    void scrollViewDidScroll(eng::ScrollView*) override { m_dots->setCurrentPage(m_pager->getCurrentPage()); }

private:
    void showDestiny();

    destiny::DestinyRequireType m_type{};
    WeakRef<DestinyDelegate> m_delegate;
    // Held strongly, so a page stays alive whether or not the pager has it on display.
    std::vector<Ref<Node>> m_pages;
    Ref<DPageView> m_pager;
    Ref<DPageDot> m_dots;
};
