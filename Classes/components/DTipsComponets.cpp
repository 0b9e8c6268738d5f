/*
 * Shows messages as rows that remove themselves. append drops the oldest row when the limit is
 * reached, adds the new one and has stackRows place them all. Each label runs a delay and a fade,
 * whose last step calls onFaded to take out the row and stack the rest. Places depend on the
 * parent's size, so rows appended without a parent wait for onEnter.
 */
#include "components/DTipsComponets.h"

#include <algorithm>

#include "action/Actions.h"
#include "graphics/Label.h"
#include "graphics/NineSliceSprite.h"
#include "scene/Director.h"

using namespace eng;

namespace {

constexpr const char* kBackground = "SN_ui/all/all_jinjiejiantou_di.png";
constexpr float kBackgroundInset = 25;
constexpr float kFadeSeconds = 0.5f;
constexpr float kGap = 1;
// Counts bytes, not characters: 50 Chinese characters in UTF-8 already take 150.
constexpr size_t kLongText = 130;

}  // namespace

DTipsComponets* DTipsComponets::create(int maxRows, int seconds, std::string_view fontName, int fontSize,
                                       Color3 color) {
    return eng::create<DTipsComponets>(
        [&](DTipsComponets* tips) { return tips->init(maxRows, seconds, fontName, fontSize, color); });
}

bool DTipsComponets::init(int maxRows, int seconds, std::string_view fontName, int fontSize, Color3 color) {
    // A negative number must become 0 before the cast, or it would turn into a huge one and pass
    // the test below.
    m_maxRows = size_t(std::max(maxRows, 0));
    m_seconds = float(seconds);
    m_fontName = fontName;
    m_fontSize = float(fontSize);
    m_color = color;
    return Node::init() && m_maxRows > 0 && !m_fontName.empty() && m_fontSize > 0;
}

void DTipsComponets::append(std::string_view text, Color3 color) {
    if (text.empty()) return;
    // Making room first keeps the count within the limit. The limit is at least 1, so a full list
    // does have a first child.
    if (getChildrenCount() >= m_maxRows) removeChild(getChildren().at(0));
    addChild(createRow(text, color));
    stackRows();
}

Node* DTipsComponets::createRow(std::string_view text, Color3 color) {
    auto label = Label::create(text, m_fontName, m_fontSize);
    label->setColor(color);
    // On a screen 1000 wide a short text gets 900 and a long one 950. Once wrapped to that room,
    // either fills a row of 1000.
    const float margin = text.size() > kLongText ? 50 : 100;
    const float room = Director::shared().getWinSize().width - margin;
    // Nobody could read what goes on beyond the screen.
    if (label->getContentSize().width > room) label->setDimensions({room, 0});
    // Read after the wrapping, which makes the label higher.
    Size size = label->getContentSize();
    size.width += margin;
    size.height += 30;

    auto row = Node::create();
    row->setContentSize(size);
    if (auto background = NineSliceSprite::create(kBackground)) {
        Size picture = background->getOriginalSize();
        // The sides keep their 25 and the middle stretches: of a picture 80 wide, that is 30.
        background->setCapInsets({kBackgroundInset, 0, picture.width - 2 * kBackgroundInset, picture.height});
        background->setPreferredSize(size);
        background->runAction(Sequence::create({Delay::create(m_seconds), FadeOut::create(kFadeSeconds)}));
        row->addChild(background);
    }
    // Only the label reports the end of its fade; the background fades alongside silently, so the
    // row is removed once.
    label->runAction(Sequence::create({Delay::create(m_seconds), FadeOut::create(kFadeSeconds),
                                       Call::create(this, &DTipsComponets::onFaded)}));
    // The label must be the last child, as onEnter looks there for the running actions.
    row->addChild(label);
    return row;
}

void DTipsComponets::onFaded(Node* label) {
    removeChild(label->getParent());
    stackRows();
}

void DTipsComponets::stackRows() {
    if (!getParent()) return;
    Size parent = getParent()->getContentSize();
    Point place{parent.width / 2, parent.height / 2};
    // In a parent 600 high, with rows of 60, the newest stands at 300, the next at 361, then 422.
    // When the oldest goes, the others therefore keep their places.
    for (size_t i = getChildrenCount(); i-- > 0;) {
        Node* row = getChildren().at(i);
        row->setPosition(place);
        place.y += row->getContentSize().height + kGap;
    }
}

void DTipsComponets::onEnter() {
    // The end of a scene also ends the fading of what it still showed.
    for (size_t i = getChildrenCount(); i-- > 0;) {
        Node* row = getChildren().at(i);
        // A label without a running action will never call onFaded, so its row would stay for
        // good. Going backwards keeps the indexes still to come valid.
        if (!row->getChildren().last()->getRunningActionsCount()) removeChild(row);
    }
    // Texts that came before there was a parent have no place yet.
    stackRows();
    Node::onEnter();
}
