/*
 * Lays the destinies of one type out on pages of four and lets the player turn them. DestinyView
 * builds all pages at each entry and hands them to the pager on request. Each item observes its
 * own destiny and redraws itself, so a change of one destiny needs no new pages. Taps go to the
 * delegate, which has to be set before the view enters, as the items take it over when they are
 * made.
 */
#include "scenes/game/destiny/DestinyView.h"

#include "managers/DataManager.h"
#include "model/destiny/DestinyModel.h"

using namespace destiny;

// --- one destiny ---

bool DestinyViewItem::initWithDestiny(DestinyInfo* destiny, DestinyDelegate* delegate) {
    if (!Node::init() || !addLayout(this, "ui/ccb/destiny/destinyIcon")) return false;
    m_destiny = destiny;
    m_delegate = delegate;
    lodge(m_pRewardEffect, resources()->getUIAnimate("destinyreward"));
    whenTapped(m_pRewardMenuItem, this, &DestinyViewItem::reward);
    return true;
}

void DestinyViewItem::onEnter() {
    Node::onEnter();
    m_destiny->observeOnScene(this, &DestinyViewItem::updateView, "destiny updated");
}

void DestinyViewItem::updateView() {
    m_look.show(m_destiny);
    showEffect(m_pCanBeCollected, m_destiny->isCanCollect(), "collect");
    showIf({m_pRewardMenuItem, m_pRewardEffect}, m_destiny->isCanReward());
    showIf(m_pRewarded, m_destiny->isReWard());
    showIf(m_pInterval, m_destiny->isNeedShowInterval());
    if (m_destiny->isNeedShowInterval()) startInterval();
}

void DestinyViewItem::startInterval() {
    const uint32_t now = serverTime();
    // Counts to the end of the day by the server's clock: at 1000 with 600 seconds left it ends at
    // 1600. The callback then starts the count for the following day.
    showCountdown(m_pInterval, now + TimeUtil::getTimeDiffToTomorrow(now), [this] { startInterval(); });
}

void DestinyViewItem::touchItem() {
    if (m_delegate) m_delegate->showDestinyInfoView(m_destiny);
}

void DestinyViewItem::reward() {
    if (m_delegate) m_delegate->reward(m_destiny->getID());
}

// --- the pages ---

namespace {

/// The places on a page.
constexpr Point kPlaces[] = {{75, 320}, {384, 320}, {75, 40}, {384, 40}};
constexpr Size kPageSize = kDesignSize;

}  // namespace

bool DestinyView::initWithType(DestinyRequireType type) {
    if (!DLayer::init()) return false;
    m_type = type;
    m_pager = DPageView::create(this, kPageSize);
    m_pager->setFade(false);
    m_pager->setDelegate(this);
    addChild(m_pager);
    m_dots = eng::create<DPageDot>();
    m_dots->setPosition(kPageSize.width / 2, 0);
    addChild(m_dots);
    return true;
}

void DestinyView::onEnter() {
    // Comes before the base call, so that the new items are in place when the children enter.
    showDestiny();
    DLayer::onEnter();
}

void DestinyView::showDestiny() {
    m_pages.clear();
    // Starts as if a page were full, so the first destiny opens one and an empty list makes none.
    // Five destinies give two pages, with the fifth at the first place of the second.
    size_t place = std::size(kPlaces);
    for (auto* destiny :
         models()->getDestinyModel()->getDestinyListByRequireType(m_type)->each<DestinyInfo>()) {
        if (place == std::size(kPlaces)) {
            m_pages.emplace_back(Node::create());
            place = 0;
        }
        auto* item = DestinyViewItem::create(destiny, m_delegate);
        item->setPosition(kPlaces[place++]);
        m_pages.back()->addChild(item);
    }
    m_dots->setPages(int(m_pages.size()));
    m_pager->reloadData();
}

Size DestinyView::cellSizeForTable(DPageView*) {
    return kPageSize;
}

Node* DestinyView::cellAtIndex(DPageView*, unsigned index) {
    // Hands out the page built in showDestiny, not a new one, and null past the last.
    return index < m_pages.size() ? m_pages[index].get() : nullptr;
}
