/*
 * Plays the two animations that go with a step on a map. Both share one path: play() loads an
 * armature and centres it, and its end leads to animateEnd(), which calls back and removes the
 * node. Each init() fills the armature's bones and adds the armature to the node itself, since
 * play() does not.
 */
#include "scenes/game/pve/ExploreEffects.h"

#include <algorithm>

#include "graphics/ClippingNode.h"
#include "graphics/ColorLayer.h"
#include "model/pve/MapInfo.h"
#include "model/settlement/SettlementInfo.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/Armatures.h"
#include "scenes/game/common/Screen.h"

sp::Armature* ExploreEffectBase::play(const std::string& name) {
    sp::Armature* armature = resources()->getUIAnimate(name, sp::ZORDER);
    if (armature) armature->setPosition(kDesignSize.width / 2, kDesignSize.height / 2);
    playOnce(this, armature, 0, [this] { animateEnd(); });
    return armature;
}

void ExploreEffectBase::animateEnd() {
    // The callback may let go of this node, so the hold keeps it alive until removeFromParent()
    // has run.
    const Ref<Node> hold(this);
    callback();
    removeFromParent();
}

// --- the walk ---

ExploreEffect* ExploreEffect::create(const pve::MapInfo* map) {
    return eng::create<ExploreEffect>([map](ExploreEffect* effect) { return effect->init(map); });
}

bool ExploreEffect::init(const pve::MapInfo* map) {
    constexpr float kTimeToBattle = 0.8f;
    if (!map || !DEffectNode::init()) return false;
    sp::Armature* walk = play("walk");
    // play() has already arranged the end, so a missing animation still counts as success and the
    // callback still comes.
    if (!walk) return true;

    m_scene = resources()->getSceneIcon(int(map->cid));
    showInBone(walk, "img1", m_scene);
    // A taller screen shows more of the scene above and below.
    const float more = std::max(visibleHeight() - kDesignSize.height, 0.f);
    // With 100 more units of height the stencil is 100 taller and starts at -50, so it grows by 50
    // at each end.
    auto stencil =
        eng::ColorLayer::create({255, 255, 255, 255}, {kDesignSize.width, kDesignSize.height + more});
    stencil->setPosition(0, -more / 2);
    auto window = eng::ClippingNode::create(stencil);
    window->addChild(walk);
    addChild(window);
    walk->setAnimationScale(map->isNextStepLast() ? kTimeToBattle : 1);
    return true;
}

void ExploreEffect::setOffset(Point offset, float scale) {
    if (!m_scene) return;
    m_scene->setPosition(offset + Point{0, 240});
    m_scene->setScale(scale);
}

// --- its result ---

ExploreResultEffect* ExploreResultEffect::create(const settlement::SettlementInfoPve* result) {
    return eng::create<ExploreResultEffect>(
        [result](ExploreResultEffect* effect) { return effect->init(result); });
}

bool ExploreResultEffect::init(const settlement::SettlementInfoPve* result) {
    if (!result || !DEffectNode::init()) return false;
    sp::Armature* gains = play("jumpgold");
    if (!gains) return true;

    // play() centred it on the design's height, which differs from the visible middle on a taller
    // screen.
    gains->setPositionY(visibleHeight() / 2);
    for (auto [bone, amount] : {std::pair{"gold", result->coin}, {"exp", result->exp}}) {
        auto label = BitmapLabel::create(eng::format("+%d", amount), "fonts/number1.fnt");
        if (label) label->setAnchorPoint({0, 0.5f});
        putInBone(gains, bone, label);
    }
    addChild(gains);
    return true;
}

void ExploreResultEffect::onEnter() {
    ExploreEffectBase::onEnter();
    // onExit() undoes this, so popups return even if the effect is removed before its animation
    // ends.
    game()->setPopupVisible(false);
}

void ExploreResultEffect::onExit() {
    game()->setPopupVisible(true);
    ExploreEffectBase::onExit();
}
