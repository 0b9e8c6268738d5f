/*
 * Plays the show of a side's active fates: a title first, then seven slots side by side.
 * playSideFateEffect decides whether there is anything to show and schedules both steps;
 * playFateNum pairs slots with units, and playSlot stacks the armatures of one slot by their z
 * order and hands the unit its aura. The sums are not stored, so bonusOf works them out for the
 * check and again for the drawing.
 */
#include "scenes/game/battle/FateLayer.h"

#include <algorithm>

#include "graphics/ClippingNode.h"
#include "managers/DataManager.h"
#include "model/otherformation/OtherFormationModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/battle/Effects.h"
#include "scenes/game/battle/Stagecraft.h"
#include "scenes/game/battle/UnitView.h"

using eng::format;
using sp::Armature;

namespace {

constexpr int kSlots = 7, kStrongestAura = 3;
// The aura's delay counts from the slots, not from the title: 2.2 + 4.8 = 7.0 seconds after the
// title, which is still within the 8.3 that are reported for the side.
constexpr float kTitleSeconds = 2.2f, kAuraDelay = 4.8f, kSideSeconds = 8.3f;
/// The three armatures of a slot, which are drawn in this order.
enum Part { kBackdrop, kFigure, kNumbers };

/// The active fates of a warrior, added up.
struct Bonus {
    std::string warriorName;
    int fates = 0;
    uint32_t attack = 0, defence = 0, hp = 0;
};

// The left side counts as the player's, whose warriors are asked directly; the other side needs
// the opposing formation, and without one its fates are inactive.
bool isActive(const warrior::FateInfo* fate, bool isPlayers) {
    if (isPlayers) return warriors()->checkFateActivated(fate);
    auto formation = models()->getOtherFormationModel()->getBattleOtherForamtionInfo();
    return formation && formation->checkFateActivated(fate);
}

Bonus bonusOf(const UnitView* unit) {
    auto warrior = unit ? warriors()->getWarriorBaseByWID(unit->getBattleUnit().sid) : nullptr;
    if (!warrior || !warrior->getFateArray()) return {};
    Bonus bonus{warrior->getWarriorName()};
    for (auto fate : warrior->getFateArray()->each<warrior::FateInfo>()) {
        if (!isActive(fate, unit->isOnLeft())) continue;
        ++bonus.fates;
        bonus.attack += fate->attackRate;
        bonus.defence += fate->defenceRate;
        bonus.hp += fate->hpRate;
    }
    return bonus;
}

Armature* partOf(int slot, Part part) {
    return Armature::create(format("%s_%d_%d", "fate_sk", slot, int(part)), "ani", sp::ZORDER);
}

void writeBonus(Armature* numbers, const Bonus& bonus) {
    // Each value fills three bones, such as gong1 to gong3, with a label of its own. A label that
    // can't be made ends only its own row.
    for (auto [row, value] : {std::pair("gong", bonus.attack), {"fang", bonus.defence}, {"xue", bonus.hp}}) {
        for (int bone = 1; bone <= 3; ++bone) {
            auto label = BitmapLabel::create(std::to_string(value), kDamageFont);
            if (!label) break;
            label->setScale(1.2f);
            label->setPositionX(10);
            putInBone(numbers, format("%s%d", row, bone), label);
        }
    }
    for (const char* bone : {"name1", "name2"})
        putInBone(numbers, bone, Label::create(bonus.warriorName, "Arial", float(scaledFontSize(12))));
}

}  // namespace

float FateLayer::playSideFateEffect(const Side& side, float delay) {
    if (std::ranges::none_of(side, [](const UnitView* unit) { return bonusOf(unit).fates > 0; })) return 0;
    callAfter(this, delay, [this] { play(Armature::create("fate_title_sk", "ani", sp::ZORDER), 0); });
    // The side is captured by value, so its references keep the units alive until the slots are
    // drawn.
    callAfter(this, delay + kTitleSeconds, [this, side] { playFateNum(side); });
    return kSideSeconds;
}

void FateLayer::playFateNum(const Side& side) {
    for (size_t i = 0; i < kSlots; ++i) playSlot(int(i + 1), i < side.size() ? side[i].get() : nullptr);
}

void FateLayer::playSlot(int slot, UnitView* unit) {
    play(partOf(slot, kBackdrop), kBackdrop);
    Armature* figure = partOf(slot, kFigure);
    const Bonus bonus = bonusOf(unit);
    // A missing unit has no fates either, so this also guards the uses of the unit below. The slot
    // still gets its backdrop and its empty figure.
    if (bonus.fates == 0) return play(figure, kFigure);

    for (const char* bone : {"hero1", "hero2"}) {
        Sprite* picture = resources()->getUnitImage(int(unit->getBattleUnit().getAvatarId()), false, {});
        if (picture) picture->setAnchorPoint({0.5f, 1});
        showInBone(figure, bone, picture);
    }
    auto window = eng::ClippingNode::create(Sprite::create(format("battle/fate/fate_%d_mask.png", slot)));
    window->setAlphaThreshold(0.5f);
    // The window carries the position, so the figure inside it stays at the origin, unlike what
    // play adds.
    window->setPosition(kFieldCenter);
    if (auto effect = TimedEffect::create(figure, 0)) window->addChild(effect);
    addChild(window, kFigure);

    Armature* numbers = partOf(slot, kNumbers);
    writeBonus(numbers, bonus);
    play(numbers, kNumbers);
    // One to three fates choose the aura of that level; five are shown with level 3.
    unit->playFateAddBuff(std::min(bonus.fates, kStrongestAura), kAuraDelay);
}

void FateLayer::play(Armature* armature, int zOrder) {
    auto effect = TimedEffect::create(armature, 0);
    if (!effect) return;
    effect->setPosition(kFieldCenter);
    addChild(effect, zOrder);
}
