/*
 * Builds a paged view: a horizontal strip of tab cells next to a container that holds the one page
 * shown. Adding a tab only stores its cell and page, in two arrays that share an index.
 * reloadTabData then counts the pages, and the strip asks back through the data source methods for
 * the number, size and cells. A touch on a tab and a call from code both end in selectedTab, which
 * swaps the page, reloads the strip and tells the delegate. Entering the scene does the reload, so
 * tabs added before that need no further call.
 */
#include "components/DTabView.h"

#include <algorithm>

#include "components/TabPicture.h"
#include "core/EventCenter.h"
#include "graphics/TextureCache.h"
#include "scene/Director.h"
#include "utils/DesignSize.h"

using namespace eng;

namespace {

constexpr const char* kTabPicture = "SN_ui/all/all_btn_fenye_lv.png";
constexpr const char* kSelectedTabPicture = "SN_ui/all/all_btn_fenye_lan.png";

}  // namespace

DTabView::DTabView() : m_titleFontSize(float(scaledFontSize(14))) {}

DTabView::~DTabView() {
    for (const char* picture : {kTabPicture, kSelectedTabPicture}) TextureCache::shared().remove(picture);
}

DTabView* DTabView::create(const Rect& rect) {
    return eng::create<DTabView>(&DTabView::initWithRect, rect);
}

DTabView* DTabView::create(const Rect& rect, float margin) {
    return eng::create<DTabView>(&DTabView::initWithRectAndMargin, rect, margin);
}

DTabView* DTabView::create(const Rect& rect, float margin, bool tabsBelow) {
    return eng::create<DTabView>(&DTabView::initWithRectAndMarginAndAlign, rect, margin, tabsBelow);
}

DTabView* DTabView::create(const Rect& rect, Color3 titleColor, const std::string& fontName, float fontSize,
                           float gap, float margin, int selected, bool tabsBelow, bool) {
    return eng::create<DTabView>(&DTabView::initWithAll, rect, titleColor, fontName, fontSize, gap, margin,
                                 selected, tabsBelow);
}

bool DTabView::init() {
    Size window = Director::shared().getWinSize();
    return initWithRect({0, 0, window.width, window.height});
}

// Each shorter initialiser fills in one or more values from the members and passes on to the next
// longer one, so initWithAll does the work for them all.
bool DTabView::initWithRect(const Rect& rect) {
    return initWithRectAndMargin(rect, m_margin);
}

bool DTabView::initWithRectAndMargin(const Rect& rect, float margin) {
    return initWithRectAndMarginAndAlign(rect, margin, m_tabsBelow);
}

bool DTabView::initWithRectAndMarginAndAlign(const Rect& rect, float margin, bool tabsBelow) {
    return initWithAll(rect, m_titleColor, m_titleFont, m_titleFontSize, m_gap, margin, m_selected,
                       tabsBelow);
}

bool DTabView::initWithAll(const Rect& rect, Color3 titleColor, const std::string& fontName, float fontSize,
                           float gap, float margin, int selected, bool tabsBelow) {
    if (!DLayer::init()) return false;
    m_titleColor = titleColor;
    m_titleFont = fontName;
    m_titleFontSize = float(scaledFontSize(fontSize));
    m_gap = gap;
    m_margin = margin;
    m_selected = selected;
    m_tabsBelow = tabsBelow;
    m_areaSize = rect.size;

    float tabHeight = m_tabSize.height;
    // The view is one tab higher than the rectangle: 600 by 400 becomes 600 by 465 with the
    // default tab size, which still holds here because pictures are measured only in addTab.
    setContentSize({rect.size.width, rect.size.height + tabHeight});
    setAnchorPoint({0, 0});
    setPosition(rect.origin);

    m_pageContainer = eng::create<DLayer>();
    m_pageContainer->setContentSize(rect.size);
    m_pageContainer->setAnchorPoint({0, 0});
    addChild(m_pageContainer);

    m_strip = DTableView::create(this, {rect.size.width - margin, tabHeight});
    m_strip->setDirection(ScrollDirection::Horizontal);
    m_strip->setDelegate(this);
    m_strip->setAnchorPoint({0, 0});
    m_strip->setBounceable(false);
    m_strip->setPosition(margin, tabsBelow ? 0 : rect.size.height + 1);
    // The pages start at the origin when the strip is above. With the strip below they have to
    // make room for it, and move right by the margin as well.
    if (tabsBelow) m_pageContainer->setPosition(margin, tabHeight);
    addChild(m_strip);

    for (const char* picture : {kTabPicture, kSelectedTabPicture}) TextureCache::shared().load(picture);
    return true;
}

// --- tabs ---

void DTabView::addTab(Node* page, const std::string& title, const std::string& normal,
                      const std::string& selected, const std::string& disabled,
                      const std::string& titlePicture) {
    auto menu = createTabMenu(normal, selected, disabled);
    auto cell = TableCell::create();
    cell->addChild(menu);
    Size size = getTabPicture(cell)->getContentSize();
    // The tab added last sets the size of every cell, since tableCellSizeForIndex answers the same
    // for each index. A picture of 176 by 59 gives a tab of 173 by 65.
    m_tabSize = {size.width - 3, size.height + 6};

    auto name = ImageMenuItem::create(titlePicture, titlePicture, titlePicture);
    name->setPosition(m_tabSize.width * 0.5f, m_tabSize.height * 0.35f);
    menu->addChild(name);

    auto label = Label::create(title, m_titleFont, m_titleFontSize);
    label->setPosition(m_tabSize.width * 0.5f, m_tabSize.height * 0.5f);
    label->setColor(m_titleColor);

    cell->addChild(label);
    // Cell and page must go in together, as one index serves both arrays. The strip does not count
    // the new tab until reloadTabData runs.
    m_tabCells.add(cell);
    m_pages.add(page);
}

void DTabView::addTabWithImage(Node* page, const std::string& normal, const std::string& selected,
                               const std::string& disabled) {
    addTab(page, "", normal, selected, disabled, "");
}

// The normal picture also serves as the disabled one, so a disabled tab looks like one that is not
// selected.
void DTabView::addTabWithName(Node* page, const std::string& title) {
    addTab(page, title, kTabPicture, kSelectedTabPicture, kTabPicture, "");
}

void DTabView::addTabWithFontImg(Node* page, const std::string& titlePicture) {
    addTab(page, "", kTabPicture, kSelectedTabPicture, kTabPicture, titlePicture);
}

void DTabView::addTabForTest(Node* page) {
    addTabWithName(page, "a");
}

// Bars a tab from touches only: tableCellTouched asks for this flag, while selectedTab does not,
// so code can still open a disabled tab.
void DTabView::setTabEnable(bool enabled, int index) {
    if (auto picture = getTabPicture(tabCell(index))) picture->setEnabled(enabled);
}

// An index without a page leaves the container empty. The index must be stored before the strip
// reloads, because tableCellAtIndex compares with it to mark the tab. The delegate comes last,
// when page and strip already show the new state.
void DTabView::selectedTab(int index) {
    m_pageContainer->removeAllChildren();
    if (auto page = m_pages.at<Node>(size_t(index))) m_pageContainer->addChild(page);
    m_selected = index;
    m_strip->reloadData();
    if (m_delegate) m_delegate->SelectTabAtIndex(this, unsigned(m_selected));
}

void DTabView::reloadTabData() {
    // The strip reads this count, not the arrays, so it has to be brought up to date before the
    // reload. Without pages nothing is built and the delegate is not called.
    m_tabCount = int(m_pages.count());
    if (m_tabCount <= 0) return;
    m_strip->reloadData();
    if (!m_strip->isBounceable()) {
        // Three tabs of 173 with a gap of 5 need 534: an area of 600 gets a strip of 534, an area
        // of 500 one of 500. Right alignment counts from this width.
        float all = (m_tabSize.width + m_gap) * float(m_tabCount);
        m_strip->setViewSize({std::min(m_areaSize.width, all), m_tabSize.height});
    }
    selectedTab(m_selected);
    // Each rebuild puts the strip back to the same end, whichever tab is selected. A mere
    // selection leaves the offset to the strip's reload, which keeps it.
    m_strip->setContentOffset({m_strip->maxContainerOffset().x, m_strip->minContainerOffset().y});
}

void DTabView::setTopMenuisLeftAlignment(bool left) {
    if (m_leftAligned == left) return;
    m_leftAligned = left;
    // Outside the scene the flag is enough, as onEnter places the strip once its width is known.
    if (isRunning()) updateLeftAlignment();
}

void DTabView::updateLeftAlignment() {
    // An area of 600, a strip of 534 and a margin of 10 give 56, so that the strip ends 10 before
    // the right edge.
    float right = m_areaSize.width - m_strip->getViewSize().width - m_margin;
    m_strip->setPositionX(m_leftAligned ? m_margin : right);
}

void DTabView::onEnter() {
    // Has to come before the alignment, which needs the width that this gives the strip.
    reloadTabData();
    updateLeftAlignment();
    DLayer::onEnter();
}

// --- the strip ---

unsigned DTabView::numberOfCellsInTableView(TableView*) {
    return unsigned(m_tabCount);
}

Size DTabView::tableCellSizeForIndex(TableView*, unsigned) {
    return {m_tabSize.width + m_gap, m_tabSize.height};
}

TableCell* DTabView::tableCellAtIndex(TableView*, unsigned index) {
    // Each index has its own lasting cell, so none is reused for another tab. The mark is set only
    // when the strip asks, which is why a new selection has to reload it.
    TableCell* cell = tabCell(int(index));
    showTabSelected(cell, int(index) == m_selected);
    return cell;
}

void DTabView::tableCellTouched(TableView*, TableCell* cell) {
    MenuItem* picture = getTabPicture(cell);
    // A touch on the tab already open stops here, so its page is not taken out and put back, and
    // the delegate hears nothing.
    if (!picture || !picture->isEnabled() || int(cell->getIdx()) == m_selected) return;
    selectedTab(int(cell->getIdx()));
    EventCenter::shared().post("play sfx");
}
