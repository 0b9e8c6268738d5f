/*
 * Runs the loading screen before a battle: figures of both sides, and a centre animation that
 * shows progress in tenths. Entering plays the openings and starts at 0; setLoadingPercent counts
 * on from there. When the centre's opening ends, the progress animation takes its place.
 * setMenuEnabled(true) starts the wait for a tap, which goes to the delegate, and schedules
 * tapByItself. The layer is shared and reused, so onExit resets ids, animations and the wait.
 */
#include "scenes/game/common/LoadingLayer.h"

#include "components/NumberBy.h"
#include "core/Log.h"
#include "core/Shared.h"
#include "graphics/ClippingNode.h"
#include "managers/DataManager.h"
#include "model/SoundModel.h"
#include "model/battle/BattleModel.h"
#include "model/notice/NoticeModel.h"
#include "scenes/game/common/Armatures.h"

using battle::BattleUnit;

namespace {

constexpr const char* kFigureBone = "character";
constexpr float kSecondsPerTenth = 0.1f, kSecondsToTap = 3;

eng::StaticRef<LoadingLayer> s_layer;

/// Lets the animation show only where the picture is opaque. The clipping takes its place, also among those
/// that are drawn before and after it.
void clip(Node* animation, std::string_view stencil) {
    if (!animation) return;
    auto clipping = eng::ClippingNode::create(Sprite::create(stencil));
    clipping->setAlphaThreshold(0.5f);
    clipping->setPosition(animation->getPosition());
    // The parent must be asked for before fill moves the animation into the clipping.
    animation->getParent()->addChild(clipping, animation->getZOrder());
    clipping->setOrderOfArrival(animation->getOrderOfArrival());
    fill(clipping, animation);
    // The clipping already carries this position; left on the animation too, it would count twice.
    animation->setPosition(0, 0);
}

void showFigure(UIAnimate* side, uint32_t id, Point position, bool isMirrored) {
    // A side without an armature or without this bone is left as it is.
    sp::Bone* bone = side && side->getArmature() ? side->getArmature()->getBone(kFigureBone) : nullptr;
    if (!bone) return;
    Sprite* figure = id ? resources()->getWarriorIcon(int(id), 2) : nullptr;
    // An empty one still replaces that of the battle before.
    if (!figure) figure = Sprite::create();
    figure->setFlipX(isMirrored);
    figure->setPosition(position);
    // A bone goes on showing its former node until it changes its display.
    bone->changeDisplayByIndex(-1, false);
    side->replaceNodeInBone(figure, kFigureBone, 0);
    bone->changeDisplayByIndex(0, false);
}

// The lowest position wins and the earlier unit keeps a tie: positions 4, 2, 2 give the first unit
// at 2.
const BattleUnit* foremost(const BattleUnit* sofar, const BattleUnit* unit) {
    return !sofar || unit->position < sofar->position ? unit : sofar;
}

}  // namespace

LoadingLayer* LoadingLayer::sharedLoadingLayer() {
    return eng::obtain(s_layer, &LoadingLayer::init);
}

void LoadingLayer::purgeLoadingLayer() {
    s_layer = nullptr;
}

bool LoadingLayer::init() {
    if (!DLayerModal::init()) return false;
    setTouchPriority(kTouchPriority);
    addShade(this, 255);
    if (Node* root = readLayout(this, "SN_ui/ccb/sn_common/loading")) addChild(root, 1, 1);
    clip(m_pAnimateRight, "SN_ui/map/battle_ani_cover_r.png");
    clip(m_pAnimateLeft, "SN_ui/map/battle_ani_cover_l.png");
    m_pAnimateCenterBegin->setDelegate(this);
    showIf(m_pAnimateCenter, false);
    return true;
}

void LoadingLayer::onEnter() {
    DLayerModal::onEnter();
    eng::String* advice = models()->getNoticeModel()->getTipsInfo()->getDialog();
    setLabel(m_pTips, advice ? advice->get() : "");
    // Ids set before entering are kept; if either is 0, both are taken from the battle.
    if (!m_leftId || !m_rightId) setBattleWarriors();
    for (auto opening : {&m_pAnimateLeft, &m_pAnimateRight, &m_pAnimateCenterBegin})
        (*opening)->playAtIndex(0);
    m_fraction = 0;
    showPercentAni(0);
}

void LoadingLayer::onExit() {
    m_leftId = m_rightId = 0;
    for (auto animation : {&m_pAnimateLeft, &m_pAnimateRight, &m_pAnimateCenter, &m_pAnimateCenterBegin})
        (*animation)->stop();
    // With false this returns before its own stopAllActions, so a running progress count is
    // stopped by the next line.
    setMenuEnabled(false);
    stopAllActions();
    showOnly({m_pAnimateCenterBegin, m_pAnimateCenter}, 0);
    DLayerModal::onExit();
}

void LoadingLayer::setWarriorIds(uint32_t left, uint32_t right) {
    m_leftId = left;
    m_rightId = right;
    showFigure(m_pAnimateRight, right, {100, -600}, false);
    showFigure(m_pAnimateLeft, left, {-100, -400}, true);
}

void LoadingLayer::setBattleWarriors() {
    const BattleUnit *left = nullptr, *right = nullptr, *boss = nullptr;
    if (auto battle = battles()->getBattleInfo()) {
        for (const BattleUnit* unit : battle->units->each<BattleUnit>()) {
            // Left in, a unit at 0 would beat those at positive positions in foremost.
            if (unit->position == 0) continue;
            // A unit without a force falls through to the right side.
            if (unit->force && unit->force->id == battle::kForceLeft) {
                left = foremost(left, unit);
            } else {
                right = foremost(right, unit);
                if (unit->is_boss) boss = unit;
            }
        }
    }
    // A boss takes the right side wherever it stands; of several, the last in the list counts.
    if (boss) right = boss;
    eng::check(left && right, "Error battle info");
    // A side without a unit gets id 0, for which showFigure puts in an empty sprite.
    setWarriorIds(left ? left->getAvatarId() : 0, right ? right->getAvatarId() : 0);
}

void LoadingLayer::setLoadingPercent(float fraction) {
    // From 0.3 to 0.75 this is int(7.5 - 3) = 4, so the count runs from 3 by 4 in 0.4 seconds.
    const int tenths = int(10 * fraction - 10 * m_fraction);
    // Steps back or of less than a tenth change nothing. As m_fraction stays too, small steps add
    // up until they make a tenth.
    if (tenths <= 0) return;
    // Two counts at once would both drive the centre animation, so the former one goes first.
    stopAllActions();
    runAction(NumberBy::create(float(tenths) * kSecondsPerTenth, 10 * m_fraction, float(tenths),
                               &LoadingLayer::showPercentAni));
    m_fraction = fraction;
}

void LoadingLayer::showPercentAni(float tenths) {
    // The count passes through fractions, which are cut to a whole index: 3.7 plays animation 3.
    m_pAnimateCenter->playAtIndex(int(tenths));
}

void LoadingLayer::animationComplete(UIAnimate* animate) {
    if (animate != m_pAnimateCenterBegin) return;
    showOnly({m_pAnimateCenter, m_pAnimateCenterBegin}, 0);
    // If the wait began during the opening, "ani2" was started while m_pAnimateCenter was hidden.
    // It starts over now that it shows, and so do the three seconds.
    if (m_waitsForTap) setMenuEnabled(true);
}

void LoadingLayer::setMenuEnabled(bool enabled) {
    // Set before the early return, so that false also ends the wait that callBackTouch checks.
    m_waitsForTap = enabled;
    if (!enabled) return;
    // A progress count still running would replace "ani2" with its next step.
    stopAllActions();
    // A repeated call starts the three seconds anew.
    unschedule(&LoadingLayer::tapByItself);
    scheduleOnce(&LoadingLayer::tapByItself, kSecondsToTap);
    m_pAnimateCenter->playWithName("ani2");
}

void LoadingLayer::callBackTouch() {
    if (!m_waitsForTap) return;
    // The delegate may take the layer down or purge it during the call.
    Ref<LoadingLayer> hold(this);
    // Once a tap is taken, the timed one must not follow it.
    unschedule(&LoadingLayer::tapByItself);
    sounds()->playCommonEffectSound("fight", 1);
    if (m_delegate) m_delegate->loadingLayerTouched(this);
}
