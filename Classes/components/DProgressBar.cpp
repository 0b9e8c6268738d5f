/*
 * Draws a bar by sliding a picture behind a mask, and lets actions drive it. Two numbers are kept:
 * m_percent is the target, m_value the place that is shown now. Setting a value stops the running
 * actions and then either lays the bar out at once or runs a NumberTo that calls needsLayout at
 * each step. That pass slides the bar, picks its colour and carries a visible flash along. The
 * shine is a second masked sprite with a place of its own, and an action on the bar drives its
 * opacity.
 */
#include "components/DProgressBar.h"

#include <algorithm>
#include <cfloat>
#include <cmath>

#include "SPArmature.h"
#include "action/Actions.h"
#include "components/NumberBy.h"
#include "core/Log.h"
#include "managers/ResourceManager.h"

using namespace eng;

namespace {

enum Order { kBackground = 1, kBar, kShine, kFlash };
enum Tag { kFill, kPulse };

constexpr float kFlashFadeSeconds = 0.5f;
constexpr float kPulseSeconds = 1.6f;
// So much of the bar's end shows when it is empty.
constexpr float kTip = 2;

float clamped(float value) {
    // NaN, as from 0 divided by 0, has to be caught first: it fails every comparison, so clamp
    // would hand it back.
    return std::isnan(value) ? 0 : std::clamp(value, 0.f, 1.f);
}

/// A hidden flash stands still: most bars never show theirs, and a battle has eighteen.
void reveal(ColorNode* flash, bool visible) {
    flash->setVisible(visible);
    visible ? flash->scheduleUpdate() : flash->unscheduleUpdate();
}

}  // namespace

DProgressBar* DProgressBar::create(Sprite* background, DMaskedSprite* bar) {
    return eng::create<DProgressBar>(&DProgressBar::initWithSprites, background, bar);
}

DProgressBar* DProgressBar::create(std::string_view backgroundFile, std::string_view barFile,
                                   std::string_view maskFile) {
    return create(Sprite::create(backgroundFile), DMaskedSprite::create(barFile, maskFile));
}

bool DProgressBar::init() {
    return initWithSprites(Sprite::create(), DMaskedSprite::create());
}

bool DProgressBar::initWithSprites(Sprite* background, DMaskedSprite* bar) {
    if (!Node::init()) return false;
    setAnchorPoint({0.5f, 0.5f});
    m_background = background;
    m_bar = bar;
    m_shine = DMaskedSprite::create();
    m_flash = ResourceManager::sharedResourceManager()->getUIAnimate("progress", sp::ZORDER);

    if (check(background, "Background sprite must be not nil")) {
        addChild(background, kBackground);
        setContentSize(background->getContentSize());
        center(background);
    }
    if (check(bar, "Progress sprite must be not nil")) {
        addChild(bar, kBar);
        center(bar);
    }
    if (m_shine) {
        addChild(m_shine, kShine);
        center(m_shine);
        m_shine->setVisible(false);
    }
    if (m_flash) {
        addChild(m_flash, kFlash);
        reveal(m_flash, false);
    }
    needsLayout(m_percent);
    return true;
}

void DProgressBar::center(Sprite* part) {
    part->setAnchorPoint({0.5f, 0.5f});
    part->setPosition(getContentSize().width / 2, getContentSize().height / 2);
}

// --- pictures ---

void DProgressBar::setBgSpriteFrame(SpriteFrame* frame) {
    if (!frame || !m_background) return;
    m_background->setSpriteFrame(frame);
    setContentSize(m_background->getContentSize());
    // The size may have changed with the picture, so all parts move to the new middle; needsLayout
    // then slides the bar away from it again.
    center(m_background);
    if (m_bar) center(m_bar);
    if (m_shine) center(m_shine);
    needsLayout(m_percent);
}

void DProgressBar::setBarSpriteFrame(SpriteFrame* frame) {
    if (!frame) return;
    for (DMaskedSprite* part : {m_bar.get(), m_shine.get()})
        if (part) part->setSpriteFrame(frame);
    // Uses the shown value, not the target, so that a new picture does not make a running fill
    // jump.
    needsLayout(m_value);
}

void DProgressBar::setMaskSpriteFrame(SpriteFrame* frame) {
    if (!frame) return;
    for (DMaskedSprite* part : {m_bar.get(), m_shine.get()})
        if (part) part->setMask(frame->getTexture());
    needsLayout(m_value);
}

void DProgressBar::setColorWithPercent(Color3 color, int percent) {
    if (percent >= 0 && percent <= 100) m_colors[percent] = color;
}

// --- lay-out ---

void DProgressBar::needsLayout(float value) {
    if (!m_bar || !m_background) return;
    // Follows each step of a fill, so the next setPercent can start from where the bar stands.
    m_value = value;
    slide(m_bar, value);
    colorBar(value);
    if (m_flash && m_flash->isVisible())
        m_flash->setPosition(value * getContentSize().width, getContentSize().height / 2);
}

void DProgressBar::slide(DMaskedSprite* part, float value) {
    // The shift is 0 for a full bar and negative otherwise. With a picture 102 wide, 0.25 gives
    // -0.75 * 100 = -75, and 0 gives -100, which leaves the tip of 2 in view. The mask moves by
    // the opposite amount within the sprite.
    float way = (value - 1) * (part->getContentSize().width - kTip);
    // The mask stays where it is.
    part->setMaskPosition({-way, 0});
    part->setPosition(getContentSize().width / 2 + way, getContentSize().height / 2);
}

void DProgressBar::colorBar(float value) {
    // Takes the colour with the highest key that is not above the percentage. With colours at 0
    // and 50, a value of 0.25 gets the one at 0 and 0.5 the one at 50. Below the lowest key the
    // bar keeps the colour it has.
    auto next = m_colors.upper_bound(int(value * 100));
    if (next != m_colors.begin()) m_bar->setColor(std::prev(next)->second);
}

void DProgressBar::onEnter() {
    Node::onEnter();
    // The end of a scene also ends the way to a value, with its flash.
    const bool isOnItsWay = getRunningActionsCount() > 0;
    if (m_flash) reveal(m_flash, isOnItsWay && m_flash->isVisible());
    // With no action left to finish the way, the bar goes straight to its target.
    if (!isOnItsWay) needsLayout(m_percent);
}

// --- values ---

void DProgressBar::setPercent(float value, float duration) {
    m_percent = clamped(value);
    stopAllActions();
    if (std::abs(duration) < FLT_EPSILON) return needsLayout(m_percent);
    auto fill = NumberTo::create(duration, m_value, m_percent, &DProgressBar::needsLayout);
    fill->setTag(kFill);
    runAction(fill);
}

void DProgressBar::setPercentWithFlash(float value, float duration, int wrap, bool showFlash) {
    // A way that was cut short counts as done, unless a new level has just begun.
    if (!wrap || m_percent != 0) m_value = m_percent;
    m_percent = clamped(value);
    stopAllActions();
    if (std::abs(duration) < FLT_EPSILON) return needsLayout(m_percent);

    if (m_flash) {
        // It may still fade from the last time.
        m_flash->stopAllActions();
        reveal(m_flash, showFlash);
        // An earlier fade may have left the flash transparent.
        m_flash->setOpacity(255);
    }
    auto fill = [&](float from, float to) {
        return NumberTo::create(duration, from, to, &DProgressBar::needsLayout);
    };
    auto end = Call::create(this, &DProgressBar::OnFlashEnd);
    // With wrap, a bar at 0.8 and a target of 0.3, the first fill goes from 0.8 to 1 and the
    // second from 0 to 0.3. The end call comes last, so the flash fades only when the bar has
    // arrived.
    runAction(wrap ? Sequence::create({fill(m_value, 1), fill(0, m_percent), end})
                   : Sequence::create({fill(m_value, m_percent), end}));
}

void DProgressBar::OnFlashEnd() {
    // The fade runs on the flash, not on the bar, so stopping the bar's actions does not end it.
    if (m_flash && m_flash->isVisible()) m_flash->runAction(FadeOut::create(kFlashFadeSeconds));
}

// --- shine ---

void DProgressBar::setPercentWithShine(float value) {
    if (!m_shine) return;
    slide(m_shine, value);
    // Only the old pulse is replaced; a fill that is under way goes on.
    stopActionByTag(kPulse);
    auto pulse = RepeatForever::create(
        Sequence::create({NumberTo::create(kPulseSeconds, 0, 255, &DProgressBar::shining),
                          NumberTo::create(kPulseSeconds, 255, 0, &DProgressBar::shining)}));
    pulse->setTag(kPulse);
    runAction(pulse);
}

void DProgressBar::setShining(bool shining) {
    if (m_shine) m_shine->setVisible(shining);
}

void DProgressBar::shining(float opacity) {
    if (m_shine) m_shine->setOpacity(uint8_t(opacity));
}

void DProgressBarLoader::onSpriteFrame(Node* node, const PropertyName& name, SpriteFrame* value) {
    if (name == "BgSpriteFrame") return of(node)->setBgSpriteFrame(value);
    if (name == "BarSpriteFrame") return of(node)->setBarSpriteFrame(value);
    if (name == "MaskSpriteFrame") return of(node)->setMaskSpriteFrame(value);
    NodeLoader::onSpriteFrame(node, name, value);
}
