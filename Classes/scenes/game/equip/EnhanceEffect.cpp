/*
 * Picks an animation by the number of levels gained, puts that number into one of its bones and
 * hands it to the base effect node.
 */
#include "scenes/game/equip/EnhanceEffect.h"

#include "scenes/game/common/Armatures.h"

bool EnhanceEffect::initWithLevels(unsigned levels, Point place, bool blocks) {
    constexpr int kBehindAll = 100;
    // 2 levels take "enhance1", 3 or 4 take "enhance2", and 5 or more "enhance3".
    const char* name = levels <= 2 ? "enhance1" : levels <= 4 ? "enhance2" : "enhance3";
    sp::Armature* armature = resources()->getUIAnimateOnly(name, sp::ZORDER);
    auto number = BitmapLabel::create(eng::format("+%d", levels), "fonts/level.fnt");
    number->setAnchorPoint({0, 0.5f});
    putInBone(armature, "number", number);
    if (!init(armature)) return false;
    armature->setPosition(place);
    setTouchPriority(blocks ? kTouchPriority : kBehindAll);
    return true;
}
