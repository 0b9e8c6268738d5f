/*
 * Rolls a column of digits by moving a node full of strips upwards behind a clipping window. At
 * rest there is one strip, placed by setToTarget(). For a roll, start() stacks one strip for each
 * extra turn below the first, moves them all in three parts, slow, steady and slow, and then
 * returns to a single strip at the new digit. Set the number of digits before starting, since all
 * distances are worked out from it.
 */
#include "components/DNumberBandit.h"

#include <algorithm>
#include <cmath>

#include "action/Actions.h"
#include "core/Log.h"
#include "graphics/ClippingNode.h"
#include "graphics/ColorLayer.h"
#include "graphics/Sprite.h"

using namespace eng;

namespace {

constexpr float kWindowWidth = 640;
constexpr float kSpeed = 600;
// Each takes a picture of its own.
constexpr unsigned kMostRolls = 100;
// The first and the last digits pass slowly.
constexpr float kEasedDigits = 3;
constexpr float kEasedSeconds = 0.6f;

}  // namespace

DNumberBandit* DNumberBandit::create(unsigned extraRolls, float digitHeight, std::string_view stripFile) {
    return eng::create<DNumberBandit>(
        [&](DNumberBandit* bandit) { return bandit->init(extraRolls, digitHeight, stripFile); });
}

bool DNumberBandit::init() {
    return init(3, 78, "SN_ui/common/ani_imgNumber.png");
}

bool DNumberBandit::init(unsigned extraRolls, float digitHeight, std::string_view stripFile) {
    if (!Node::init()) return false;
    m_extraRolls = std::min(extraRolls, kMostRolls);
    m_digitHeight = digitHeight;
    m_stripFile = stripFile;
    // On a second init the strips still hang in the old window, and a node must leave its parent
    // before it gets another.
    m_strips->removeFromParent();
    auto window = ClippingNode::create(ColorLayer::create({255, 255, 255, 255}, {kWindowWidth, digitHeight}));
    window->addChild(m_strips);
    removeAllChildren();
    addChild(window);
    setToTarget(0);
    return true;
}

void DNumberBandit::onEnter() {
    // The end of a scene also ends a roll.
    if (!m_strips->getRunningActionsCount()) setToTarget(m_digit);
    Node::onEnter();
}

void DNumberBandit::placeStrips(unsigned count, float height) {
    m_strips->stopAllActions();
    m_strips->removeAllChildren();
    // A roll moves this node and not the strips, so its shift has to be cleared before they are
    // placed anew.
    m_strips->setPosition(0, 0);
    for (unsigned i = 0; i < count; ++i) {
        auto strip = Sprite::create(m_stripFile);
        if (!strip) return;
        strip->setAnchorPoint({0, 0});
        strip->setPosition(0, height - m_digitHeight * float(m_textCount * i));
        m_strips->addChild(strip);
    }
}

void DNumberBandit::setToTarget(uint8_t digit) {
    check(digit < m_textCount, "");
    m_digit = digit;
    // Strips stand on their lower edge with 0 at the top, so the digits below the wanted one must
    // sink under the window. Digit 3 of 10 at height 78 gives -78 * 6 = -468, and digit 9 gives 0.
    placeStrips(1, -m_digitHeight * (float(m_textCount) - float(digit) - 1));
}

void DNumberBandit::start(float delay, uint8_t digit) {
    check(digit < m_textCount, "");
    const float fromDigit = m_digit, digits = float(m_textCount);
    placeStrips(m_extraRolls + 1, -m_digitHeight * (digits - fromDigit - 1));

    const float eased = m_digitHeight * kEasedDigits;
    // The eased ends are taken off the whole way. From 2 to 5 with 3 extra turns of 10 digits at
    // height 78, that is 78 * 33 - 468 = 2106, which takes 3.51 seconds, or 4.71 with both ends.
    const float way = m_digitHeight * (float(digit) - fromDigit + digits * float(m_extraRolls)) - 2 * eased;
    // With few turns the middle part goes backwards.
    const float seconds = std::abs(way) / kSpeed;
    log("dis:%f, dur:%f.", way, seconds);
    m_strips->runAction(Sequence::create(
        {Delay::create(delay), Ease::in(MoveBy::create(kEasedSeconds, {0, eased})),
         MoveBy::create(seconds, {0, way}), Ease::out(MoveBy::create(kEasedSeconds, {0, eased})),
         Call::create(this, &DNumberBandit::onStopped)}));
    // The target counts as the current digit from here on, so a roll that is cut short shows it in
    // onEnter(), and another start() sets out from it.
    m_digit = digit;
    m_duration = seconds + 2 * kEasedSeconds;
}
