/*
 * Keeps a wrapped label inside a vertical scroll view. Each change of text measures the label anew
 * and scrolls back to its first line.
 */
#include "components/DScrollLabel.h"

using namespace eng;

DScrollLabel* DScrollLabel::create(const std::string& text, const std::string& font, float size,
                                   TextAlignment alignment, Size viewSize) {
    return eng::create<DScrollLabel>(
        [&](DScrollLabel* label) { return label->init(text, font, size, alignment, viewSize); });
}

bool DScrollLabel::init(const std::string& text, const std::string& font, float size, TextAlignment alignment,
                        Size viewSize) {
    if (m_scrollView || m_label || !DLayer::init()) return false;
    // Height 0 lets the label grow downwards as the fixed width wraps it.
    m_label = Label::create(text, font, size, {viewSize.width, 0}, alignment);
    m_label->setAnchorPoint({0, 1});
    m_scrollView = ScrollView::create(viewSize);
    m_scrollView->setDelegate(this);
    m_scrollView->setDirection(ScrollDirection::Vertical);
    m_scrollView->addChild(m_label);
    addChild(m_scrollView);
    fitContent();
    return true;
}

void DScrollLabel::setText(const std::string& text) {
    m_label->setString(text);
    fitContent();
}

// Text 500 high in a view of 300 gets offset 300 - 500 = -200, so the label's top at 500 meets the
// view's upper edge. Text that fits gets content as high as the view and hangs from the top as
// well.
void DScrollLabel::fitContent() {
    Size text = m_label->getContentSize(), view = m_scrollView->getViewSize();
    bool higher = text.height > view.height;
    m_scrollView->setContentSize(higher ? text : view);
    m_scrollView->setContentOffset({0, higher ? view.height - text.height : 0});
    m_label->setPosition(0, m_scrollView->getContentSize().height);
}
