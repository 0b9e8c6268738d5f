/*
 * Scrolls texts through a clipped strip with two labels, one behind the other. `update` moves the
 * leading label and hangs the following one behind it. Once the leading one has left on the left,
 * it takes its next text and the two swap roles. Texts come from the data source or, when that has
 * none, from a short list that is gone through in a circle.
 */
#include "components/DMarqueeView.h"

#include <algorithm>

#include "components/DClippingNode.h"
#include "scene/Director.h"
#include "utils/DesignSize.h"

using namespace eng;

DMarqueeView* DMarqueeView::create(int width) {
    return eng::create<DMarqueeView>(&DMarqueeView::initWithWidth, width);
}

DMarqueeView* DMarqueeView::create(int width, Color3 color, std::string_view fontName, float fontSize) {
    return eng::create<DMarqueeView>(&DMarqueeView::initWithWidthAndFont, width, color, fontName, fontSize);
}

bool DMarqueeView::init() {
    return initWithWidth(int(Director::shared().getWinSize().width));
}

bool DMarqueeView::initWithWidth(int width) {
    return initWithWidthAndFont(width, {255, 255, 255}, "Arial", 11);
}

bool DMarqueeView::initWithWidthAndFont(int width, Color3 color, std::string_view fontName, float fontSize) {
    if (!DLayer::init()) return false;
    const Size window = Director::shared().getWinSize();
    m_padding = int(window.width / 2);
    setAnchorPoint({0, 0});
    setContentSize({float(width), getContentSize().height});

    auto clip = eng::create<DClippingNode>();
    clip->setContentSize(getContentSize());
    addChild(clip);
    const auto size = float(scaledFontSize(fontSize));
    // Both start at the right edge, just out of sight.
    for (auto label : {&m_leading, &m_following}) {
        *label = RichLabelTTF::create(" ", fontName, size);
        (*label)->setColor(color);
        (*label)->setAnchorPoint({0, 0.5f});
        (*label)->setPosition(float(width), (*label)->getContentSize().height / 2);
        clip->addChild(*label);
    }
    return true;
}

// --- texts ---

void DMarqueeView::addString(std::string_view text) {
    m_texts.emplace_back(text);
    setStack(m_stack);
}

void DMarqueeView::setStack(unsigned count) {
    while (m_texts.size() > count) {
        m_texts.pop_front();
        // Keeps pointing at the same text, as all places move down by one. At -1 the circle begins
        // again with the first text.
        m_shown = std::max(m_shown - 1, -1);
    }
}

// News is returned at once and also joins the list, but the circle does not move on for it. With
// neither news nor texts the result is empty.
std::string DMarqueeView::nextText() {
    String* news = m_dataSource ? m_dataSource->getMarqueeText() : nullptr;
    if (news) {
        addString(news);
        return news->get();
    }
    if (m_texts.empty()) return "";
    m_shown = (m_shown + 1) % int(m_texts.size());
    return m_texts[size_t(m_shown)];
}

// --- motion ---

void DMarqueeView::onEnter() {
    DLayer::onEnter();
    scheduleUpdate();
}

void DMarqueeView::onExit() {
    unscheduleUpdate();
    DLayer::onExit();
}

void DMarqueeView::update(float seconds) {
    if (!m_leading) return;
    // Shows the label again that was hidden at the last swap; further down it gets its place
    // before it is drawn.
    m_leading->setVisible(true);
    m_following->setVisible(true);
    if (!isVisible()) return;
    if (m_first) {
        m_first = false;
        m_leading->setString(nextText());
        m_following->setString(nextText());
    }
    if (m_texts.empty()) return;

    // At speed 40, a frame of 1/60 second moves it by two thirds of a point, so the pace does not
    // depend on the frame rate.
    m_leading->setPositionX(m_leading->getPositionX() - float(m_speed) * seconds);
    const float end = m_leading->getPositionX() + m_leading->getContentSize().width;
    m_following->setPositionX(end + float(m_padding));
    // A text 200 wide has left once its position is below -200.
    if (end >= 0) return;
    m_leading->setString(nextText());
    // Its place behind the other one comes with the next frame.
    m_leading->setVisible(false);
    // The new leading label keeps its position, so the motion goes on without a jump.
    std::swap(m_leading, m_following);
}
