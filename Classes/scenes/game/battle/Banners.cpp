/*
 * Builds the opening and result banners from named armatures and gives them one common ending. The
 * end of the animation, a tap or a movement that cannot play all lead to close, which runs the
 * callback and removes the banner.
 */
#include "scenes/game/battle/Banners.h"

#include <utility>

#include "scenes/game/common/TapCatcher.h"
#include "scenes/game/battle/Stagecraft.h"

namespace {

constexpr unsigned kStars = 3;
enum EndMovement { kVictory, kDefeat };

sp::Armature* banner(const char* name) {
    return resources()->getUIAnimateOnly(name, sp::BATCHNODE_ZORDER);
}

}  // namespace

bool BattleBanner::initBanner(sp::Armature* armature, int movement, bool dims) {
    if (!DEffectNode::init()) return false;
    if (!playMovement(armature, movement)) {
        // Deferred, because the creator sets the callback only after create has returned.
        callAfter(this, 0, &BattleBanner::close);
        return true;
    }
    if (dims) addChild(makeDimming(150));
    armature->setPosition(kFieldCenter);
    armature->getAnimation()->addObserver(this, &BattleBanner::animateEnd, "complete");
    armature->update(0);
    addChild(armature);

    addChild(tapCatcher({this, &BattleBanner::menuCallBack}));
    return true;
}

void BattleBanner::close() {
    // A tap and the animation's end may both arrive; only the first gets through, so the callback
    // runs once.
    if (std::exchange(m_isClosed, true)) return;
    // The callback may release the banner, which still has to remove itself afterwards.
    Ref<BattleBanner> hold(this);
    removeAllChildren();
    callback();
    removeFromParent();
}

BattleStart* BattleStart::create() {
    return eng::create<BattleStart>(&BattleStart::initBanner, banner("battlestart"), 0, false);
}

Win* Win::create(unsigned stars) {
    sp::Armature* armature = banner("battleover");
    // With 2 stars, star1 and star2 get opacity 255 and star3 gets 0. Without an armature the loop
    // is skipped and initBanner closes the banner.
    for (unsigned star = 1; armature && star <= kStars; ++star)
        if (sp::Bone* bone = armature->getBone(eng::format("star%u", star)))
            bone->setOpacity(star <= stars ? 255 : 0);
    return eng::create<Win>(&Win::initBanner, armature, kVictory, true);
}

Lose* Lose::create() {
    return eng::create<Lose>(&Lose::initBanner, banner("battleover"), kDefeat, true);
}
