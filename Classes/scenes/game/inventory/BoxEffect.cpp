#include "scenes/game/inventory/BoxEffect.h"

#include "graphics/ColorLayer.h"
#include "managers/ResourceManager.h"
#include "managers/Shortcuts.h"

BoxEffect* BoxEffect::create(item::ItemInfo* box) {
    return eng::create<BoxEffect>(&BoxEffect::initWithBox, box);
}

bool BoxEffect::initWithBox(item::ItemInfo* box) {
    constexpr uint32_t kPurpleBox = 10009, kOrangeBox = 10008;
    constexpr eng::Color4 kDim{0, 0, 0, 205};
    m_box = box;
    const char* name = box->getItemId() == kPurpleBox   ? "boxEffectPurple"
                       : box->getItemId() == kOrangeBox ? "boxEffectOrange"
                                                        : "boxEffect";
    if (!CommonEffectNode::init(resources()->getUIAnimate(name, sp::ZORDER))) return false;
    addChild(eng::ColorLayer::create(kDim), -1);
    return true;
}
