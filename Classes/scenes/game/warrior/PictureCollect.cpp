/*
 * Lists the warriors of the handbook in pages, narrowed to one category. `updateEntries` is the
 * centre: it refreshes the data, filters and sorts it into `m_entries`, drops the old pages and
 * has the pager ask again. It runs on the event "update warriorList" and when the filter popup
 * reports a new category. The pager gets its pages from `cellAtIndex`, which builds one on first
 * request and keeps it in `m_pages`.
 */
#include "scenes/game/warrior/PictureCollect.h"

#include <algorithm>

#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"

using namespace warrior;

namespace {

bool isIn(const WarriorHandBookInfo* entry, WarriorHandBookFilter category) {
    switch (category) {
        case kHandBookFilterNew:
            return entry->getNew() != 0;
        case kHandBookFilterArea2:
            return entry->getArea() == 2;
        case kHandBookFilterArea3:
            return entry->getArea() == 3;
        case kHandBookFilterArea4:
            return entry->getArea() == 4;
        case kHandBookFilterExchange: {
            // Made from the id alone; if that yields null, the entry counts as not exchangeable.
            const WarriorCurInfo* warrior = WarriorCurInfo::create(entry->getWarrior_id());
            return warrior && warrior->checkSoulExchange();
        }
        default:
            return true;
    }
}

}  // namespace

bool PictureCollect::initWithDelegate(WarriorDelegate* delegate) {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_hero/SN_hero_tujian")) return false;
    m_delegate = delegate;
    whenTapped(m_pFenleiButton, this, &PictureCollect::selectCallBack);
    m_pager = DPageView::create(this, hostSize(m_pTableViewContainer));
    m_pager->setFade(false);
    m_pager->setDelegate(this);
    m_pTableViewContainer->addChild(m_pager);
    return true;
}

void PictureCollect::onEnter() {
    DLayer::onEnter();
    warriors()->observeOnScene(this, &PictureCollect::updateEntries, "update warriorList");
}

// --- what is listed ---

void PictureCollect::setWarriorListFilter(WarriorHandBookFilter filter) {
    if (filter == m_filter) return;
    // 0 is turned into the full list, as `m_filter - 1` has to be a valid index of a title.
    m_filter = filter ? filter : kHandBookFilterAll;
    m_pager->setCurrentPage(0, false);
    updateEntries();
}

void PictureCollect::updateEntries() {
    warriors()->refreshWarriorHandBookData();
    const eng::Dictionary* handbook = warriors()->getHandBookDic();
    setLabel(m_pHeroNum1, handbook->count());
    setLabel(m_pHeroNum2, warriors()->getWarriors()->count());
    setLabel(m_pHeroNum3, warriors()->getNewCount());
    // The last category has no title of its own.
    if (m_filter != kHandBookFilterExchange) showOnly(m_titles, m_filter - 1);

    m_entries->refill<WarriorHandBookInfo>(listRecords(*handbook),
                                           [this](auto* entry) { return isIn(entry, m_filter); });
    m_entries->sort<WarriorHandBookInfo>(
        [](auto* a, auto* b) { return a->getColor_grade() > b->getColor_grade(); });
    // Empties the page cache and fits it to the new count. This has to precede `reloadData`, or
    // `cellAtIndex` would hand out pages with the old entries.
    m_pages.assign(numberOfCellsInTableView(m_pager), nullptr);
    // There may be fewer than before.
    m_pager->setCurrentPage(std::min(m_pager->getCurrentPage(), int(m_pages.size()) - 1), false);
    m_pager->reloadData();
    updatePageNumber();
}

void PictureCollect::selectCallBack() {
    auto popup = createOnce(m_filterPopup, this);
    popup->setOpacity(220);
    game()->openPopup(popup);
}

// --- pages ---

unsigned PictureCollect::numberOfCellsInTableView(DPageView*) {
    constexpr unsigned kEntries = PictureCollectCell_happy::kEntries;
    // Rounds up: 12 entries make 17 / 6 = 2 pages, 13 make 18 / 6 = 3.
    return unsigned(m_entries->count() + kEntries - 1) / kEntries;
}

Node* PictureCollect::cellAtIndex(DPageView*, unsigned index) {
    if (index >= m_pages.size()) return nullptr;
    Ref<PictureCollectCell_happy>& page = m_pages[index];
    if (!page) {
        page = eng::create<PictureCollectCell_happy>();
        page->setDelegate(m_delegate);
        // Pages count from 0, so page 2 starts at entry 12.
        page->fillAll(m_entries, index * PictureCollectCell_happy::kEntries);
    }
    return page;
}

void PictureCollect::updatePageNumber() {
    const int page = m_pager->getCurrentPage(), pages = int(numberOfCellsInTableView(m_pager));
    showIf(m_pArrowLeft, page > 0);
    // On the last of three pages 2 + 1 < 3 fails, and the right arrow goes.
    showIf(m_pArrowRight, page + 1 < pages);
    setLabel(m_pFenYe, "%d/%d", page + 1, pages);
}
