/*
 * Turns a pull past the end into a request for the next page. `load` holds the gap open and asks
 * the delegate, who loads the rows and then calls `endLoading`, which closes the gap and moves to
 * the new rows.
 */
#include "components/DLoadingTableView.h"

#include "SPArmature.h"
#include "components/NodeHelpers.h"
#include "managers/ResourceManager.h"
#include "managers/Shortcuts.h"

using namespace eng;

namespace {

/// How far the list is pulled for a load, and then held open.
constexpr float kGap = 50;

}  // namespace

bool DLoadingTableView::initWithSource(TableViewDataSource* source, Size viewSize, Node* container) {
    if (!DTableView::initWithSource(source, viewSize, container)) return false;
    m_loadingLayer = eng::create<DLayer>();
    m_loadingLayer->setPosition({viewSize.height / 2, -kGap / 2});
    getContainer()->addChild(m_loadingLayer, 1000);
    return true;
}

void DLoadingTableView::setLoadingEnabled(bool enabled) {
    m_loadingEnabled = enabled;
    m_loadingLayer->setVisible(enabled);
}

void DLoadingTableView::onTouchEnded(Touch* touch, Event* event) {
    const Point offset = getContentOffset();
    // With a resting offset of 0, a pull to 60 loads, one to exactly 50 does not.
    const bool isPulled = offset.y > clampedOffset(offset).y + kGap;
    if (!isPulled || m_reachTheEnd || !m_loadingEnabled) return DTableView::onTouchEnded(touch, event);
    dropTouchedCell();
    forgetTouch(touch);
    load();
}

void DLoadingTableView::load() {
    const Point rest = clampedOffset(getContentOffset());
    setContentOffset({0, rest.y + kGap}, true);
    m_rowsBefore = cellCount();
    // Count and flag are set before the delegate is asked, as it may end the load within that very
    // call.
    m_loading = true;
    fill(m_loadingLayer, resources()->getUIAnimate("listloading"));
    // Keeps the delegate alive during the call. It must be an `Object` as well, or it is not
    // asked.
    const Ref<Object> held(as<Object>(m_loadingDelegate.get()));
    if (held) m_loadingDelegate->startLoading();
}

void DLoadingTableView::endLoading() {
    const unsigned rows = cellCount();
    // Without a load under way the list stays where it is, and only the page count below is
    // judged.
    if (std::exchange(m_loading, false)) {
        fill(m_loadingLayer, nullptr);
        // The first two new rows come into sight below the last one of before.
        const float rowHeight = rows ? getDataSource()->tableCellSizeForIndex(this, 0).height : 0;
        // From 20 to 40 rows of height 120, 18 rows or 2160 points stay below the edge. With no
        // new rows the result is -240, which the clamping corrects; the casts keep the unsigned
        // counts from wrapping.
        const int lower = int((int(rows) - int(m_rowsBefore) - 2) * rowHeight);
        unscheduleAll();
        setContentOffset(clampedOffset({0, -float(lower)}));
    }
    // With pages of 20, 47 rows mean the end and 40 do not.
    if (m_pageSize) m_reachTheEnd = rows % m_pageSize != 0;
}
