/*
 * Keeps one plain dot for each page in a row and lays a single highlighted dot over the current
 * one. A new number of pages rebuilds the whole row, while a new current page only moves the
 * highlight. Dots are found by their tag, which is the page's index from 0.
 */
#include "components/DPageDot.h"

#include <algorithm>

#include "graphics/Sprite.h"

using namespace eng;

namespace {

// Page dots use their index as tag, so this one must stay above the highest page index.
constexpr int kHighlightTag = 9999;
constexpr int kSmallestMargin = 12;
constexpr float kHalfDot = 7.5f;

/// A missing picture leaves its place empty.
Node* dot(const std::string& picture) {
    Node* sprite = Sprite::create(picture);
    return sprite ? sprite : Node::create();
}

}  // namespace

DPageDot* DPageDot::create(const std::string& highlighted, const std::string& normal) {
    return eng::create<DPageDot>([&](DPageDot* dots) { return dots->init(highlighted, normal); });
}

bool DPageDot::init() {
    return init("SN_ui/common/img_point_h.png", "SN_ui/common/img_point_n.png");
}

bool DPageDot::init(const std::string& highlighted, const std::string& normal) {
    m_highlighted = highlighted;
    m_normal = normal;
    m_dots = Node::create();
    addChild(m_dots);
    m_dots->setAnchorPoint({0.5f, 0.5f});
    return true;
}

void DPageDot::setPages(int pages) {
    if (m_pages == pages) return;
    m_pages = pages;
    m_currentPage = std::min(m_currentPage, pages);
    updateView(true);
}

void DPageDot::setCurrentPage(int page) {
    if (m_currentPage == page) return;
    m_currentPage = page;
    updateView(false);
}

void DPageDot::setPageSize(int width) {
    m_widthLimit = width;
}

void DPageDot::setOffsetX(int spacing) {
    m_spacing = spacing;
}

int DPageDot::getFixedMargin() const {
    if (m_widthLimit == 0) return m_spacing;
    bool fits = m_pages * m_spacing <= m_widthLimit;
    // With 10 pages 30 apart and a limit of 200, the margin becomes 200 / 10 = 20. With 20 pages
    // it would be 10 and is raised to 12, so the row grows wider than the limit. No pages count as
    // fitting, which avoids a division by 0.
    return std::max(fits ? m_spacing : m_widthLimit / m_pages, kSmallestMargin);
}

void DPageDot::updateView(bool rebuild) {
    if (rebuild) buildDots();
    if (m_pages == 0 || m_currentPage == m_pages) return;
    Node* place = m_dots->getChildByTag(m_currentPage);
    Node* highlight = m_dots->getChildByTag(kHighlightTag);
    // A page outside the row has no dot with its tag, and then the highlight stays where it is.
    if (place && highlight) highlight->setPosition(place->getPosition());
}

void DPageDot::buildDots() {
    int margin = getFixedMargin();
    // This removes the highlight too, so it is made again below and starts at the first dot until
    // updateView() moves it.
    m_dots->removeAllChildren();
    for (int i = 0; i < m_pages; ++i) {
        Node* page = dot(m_normal);
        page->setPosition(float(i * margin), 0);
        m_dots->addChild(page, 0, i);
    }
    Node* highlight = dot(m_highlighted);
    m_dots->addChild(highlight, 1, kHighlightTag);
    // The width counts a margin after the last dot as well: 3 dots 30 apart lie at 0, 30 and 60 in
    // a row 90 wide.
    m_dots->setContentSize({float(margin * m_pages), highlight->getContentSize().height});
    m_dots->setPosition(kHalfDot, 0);
}
