/*
 * Lays out the player's warriors six to a page and passes a tap on one to the delegate.
 * updateView() copies the warriors into a list of its own, sorts it, reloads the table and adjusts
 * the dots. The table then asks for pages by index, and each page takes its six places from that
 * list. Scrolling only moves the marked dot.
 */
#include "scenes/game/soulhunter/SoulHunterView.h"

#include "model/soulhunter/SoulHunterModel.h"
#include "model/warrior/WarriorModel.h"

using warrior::WarriorCurInfo;

// --- a page ---

bool SoulHunterPageView::init() {
    if (!TableCell::init() || !addLayout(this, "ui/ccb/soulHunter/soulHunterPage",
                                         {loaderOf<SoulHunterWarriorView>("SoulHunterWarriorView")}))
        return false;
    for (size_t slot = 0; slot < kSlots; slot++)
        whenTapped(m_slots[slot]->getSnatchMenuItem(), this, &SoulHunterPageView::SnatchCallBack, int(slot));
    return true;
}

void SoulHunterPageView::setData(const eng::Array* warriors, size_t first) {
    for (size_t slot = 0; slot < kSlots; slot++) {
        // On the last page the places past the end of the list must come out null, which the slot
        // shows as empty. With 13 warriors the third page starts at 12 and fills one place.
        m_warriors[slot] = warriors->at<WarriorCurInfo>(first + slot);
        m_slots[slot]->setData(m_warriors[slot]);
    }
}

void SoulHunterPageView::SnatchCallBack(Object* sender) {
    // Without power the tap ends here with a tip, and the delegate hears nothing.
    if (!soulHunt()->getSoulHunterInfo()->getPower()) return tip("SoulHunterNotEnoughPower");
    // The tag is the slot, fixed in init(), while the warrior is looked up at the tap, so a reused
    // page acts on the one it shows now.
    if (m_delegate) m_delegate->sendRivalRequst(m_warriors[size_t(tagOf(sender))]);
}

// --- the pages ---

bool SoulHunterView::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/soulHunter/soulHunterView")) return false;
    // The layout only marks the places.
    m_pages = DStepTableView::create(nullptr, hostSize(m_pContainer));
    setUpTable(m_pages, this, this, this, eng::FlyInStyle::Never);
    m_pages->setPosition(m_pContainer->getPosition());
    m_pages->setDirection(eng::ScrollDirection::Horizontal);
    m_dots = eng::create<DPageDot>();
    m_dots->setPageSize(int(kDesignSize.width));
    m_dots->setPosition(m_pDotContainer->getPosition());
    addChild(m_dots);
    return true;
}

void SoulHunterView::onEnter() {
    DLayer::onEnter();
    warriors()->observeOnScene(this, &SoulHunterView::updateView, "update warriorList", "update soulList");
}

/// The best come first.
void SoulHunterView::updateView() {
    m_warriors->refill<WarriorCurInfo>(warriors()->getWarriors(), [](auto*) { return true; });
    // A higher colour grade goes first, and equal grades go by ascending id, which keeps their
    // order the same at each update. Grades 4, 4 and 2 with ids 9, 3 and 1 end up as ids 3, 9, 1.
    m_warriors->sort<WarriorCurInfo>([](auto* a, auto* b) {
        const int first = a->getBaseInfo()->getColorGrade(), second = b->getBaseInfo()->getColorGrade();
        return first != second ? first > second : a->getWid() < b->getWid();
    });
    m_pages->reloadData();
    m_dots->setPages(int(numberOfCellsInTableView(m_pages)));
}

unsigned SoulHunterView::numberOfCellsInTableView(TableView*) {
    // Rounds up: 13 warriors give (13 + 5) / 6 = 3 pages, 12 give 2, and none give 0.
    return unsigned((m_warriors->count() + SoulHunterPageView::kSlots - 1) / SoulHunterPageView::kSlots);
}

TableCell* SoulHunterView::tableCellAtIndex(TableView* table, unsigned index) {
    auto page = table->reuseOrCreate<SoulHunterPageView>();
    page->setDelegate(m_delegate);
    page->setData(m_warriors, index * SoulHunterPageView::kSlots);
    return page;
}

void SoulHunterView::scrollViewDidScroll(eng::ScrollView*) {
    // The table is set up before the dots are created, so a scroll during init() would find none.
    if (m_dots) m_dots->setCurrentPage(int(m_pages->getCurrentPage()));
}
