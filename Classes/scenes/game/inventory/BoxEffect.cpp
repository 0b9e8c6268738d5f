/*
 * Picks the opening animation by the box's item id and lays a shade behind it.
 */
#include "scenes/game/inventory/BoxEffect.h"

#include "components/NodeHelpers.h"
#include "managers/ResourceManager.h"
#include "managers/Shortcuts.h"

BoxEffect* BoxEffect::create(item::ItemInfo* box) {
    return eng::create<BoxEffect>(&BoxEffect::initWithBox, box);
}

bool BoxEffect::initWithBox(item::ItemInfo* box) {
    constexpr uint32_t kPurpleBox = 10009, kOrangeBox = 10008;
    constexpr uint8_t kDimming = 205;
    // The reference keeps the box alive until the callback at the end uses it.
    m_box = box;
    const char* name = box->getItemId() == kPurpleBox   ? "boxEffectPurple"
                       : box->getItemId() == kOrangeBox ? "boxEffectOrange"
                                                        : "boxEffect";
    if (!CommonEffectNode::init(resources()->getUIAnimate(name, sp::ZORDER))) return false;
    addShade(this, kDimming);
    // The shade was added last, so it is the last child; -1 moves it behind the animation.
    getChildren().last()->setZOrder(-1);
    return true;
}
