/*
 * Shows one fighter and turns the calls of a battle's replay into movements, bars, numbers and
 * effects. Callers lay out a whole action in advance; after either runs a step at once or lets it
 * wait on this node, where a final death can drop it. Movements go from playAction through
 * startMovement to move, and onMovementEvent then chains the next one when the body reports an
 * end. The flags for death, stun and revival decide which of these steps still take place.
 */
#include "scenes/game/battle/UnitView.h"

#include <algorithm>
#include <cfloat>

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/SoundModel.h"
#include "model/battle/BattleTables.h"
#include "model/buff/BuffModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/battle/Effects.h"
#include "scenes/game/battle/FloatingNumber.h"
#include "scenes/game/battle/SkillCover.h"
#include "scenes/game/battle/Stagecraft.h"

using sp::Armature;

namespace {

// These run from -2 to 2, then 12. The body is at -1, below the children that are added without an
// order, such as the bar and the buffs.
enum ZOrder { kHaloOrder = -2, kBodyOrder, kCoverOrder, kHitOrder, kAuraOrder, kRevivalOrder = 12 };

constexpr float kBarSeconds = 0.3f, kAppearanceSeconds = 0.6f, kShrugSeconds = 2, kReviveSeconds = 2.7f;
constexpr float kUsualScale = 0.8f;
/// Stretches time so little that a movement ends with its first step.
constexpr float kAtOnce = 0.00001f;

}  // namespace

UnitView* UnitView::create(battle::BattleUnit* unit) {
    return eng::create<UnitView>(&UnitView::initWithUnit, unit);
}

// Odd positions stand in front and even ones behind, two to a row. Position 4 is in the second row
// at (-250, 150), and column 2 moves it to (-300, 150).
Point UnitView::positionToPoint(unsigned position, unsigned column) {
    constexpr float kRows[] = {220, 150, 75, 5, -70, -140, -210, -285, -355};
    constexpr float kFront = -150, kBack = -250, kColumnShift = -50;
    if (position < 1 || position > 2 * std::size(kRows)) return {};
    return {(position % 2 ? kFront : kBack) + (column > 1 ? kColumnShift : 0), kRows[(position - 1) / 2]};
}

bool UnitView::initWithUnit(battle::BattleUnit* unit) {
    // The force is required because isOnLeft, and with it all mirroring, reads it without a check.
    if (!unit || !unit->force || !Node::init() || !Notification::init()) return false;
    m_unit = unit;
    // The most hit points and the death flag must be set before the rest: setHp clamps to the one,
    // and initBody picks the first movement by the other.
    m_mostHp = unit->hp;
    m_isDead = unit->hp == 0;
    initMarks();
    initBody();
    const Point offset = positionToPoint(unit->position);
    setPosition(kFieldCenter + Point{offset.x * mirroring(), offset.y + liftOnShortScreens(38)});
    if (!unit->is_show) hideUnit();
    setHp(unit->hp, 0);
    return true;
}

UnitView::~UnitView() {
    eng::log("~UnitView %p", static_cast<void*>(this));
}

void UnitView::initMarks() {
    m_hpBar = DProgressBar::create("battle/ui/bg_hp.png", "battle/ui/bar_hp.png", "battle/ui/mask_hp.png");
    m_hpBar->setPosition(0, -10);
    addChild(m_hpBar);
    if (m_unit->is_life) {
        addHalo("hero_halo_2", kHaloOrder);
        addHalo("hero_halo_1", kAuraOrder);
    }
    // Only a boss keeps its full size; the others shrink to 0.8 and are done here.
    if (!m_unit->is_boss) return setScale(kUsualScale);
    m_bossHalo = addHalo("bosshalo", kHaloOrder);
    if (auto mark = Sprite::create("battle/ui/bosshpmark.png")) {
        mark->setAnchorPoint({0, 0});
        mark->setPosition(-6, -8);
        m_hpBar->addChild(mark);
    }
}

Armature* UnitView::addHalo(const char* name, int zOrder) {
    Armature* halo = resources()->getUIAnimate(name);
    if (halo) addChild(halo, zOrder);
    return halo;
}

void UnitView::initBody() {
    uint32_t figure = m_unit->getAvatarId();
    auto warrior = warriors()->getWarriorBaseByWID(figure);
    // A figure on the right may have a picture of its own for facing that way; zero means that it
    // has none.
    if (m_unit->force->id == battle::kForceRight && warrior && warrior->getFlipRes())
        figure = warrior->getFlipRes();
    m_body = Armature::create(eng::format("UNIT_%d", figure), "unit");
    if (!m_body) return;
    for (const char* event : {"start", "complete", "loopComplete"})
        m_body->getAnimation()->addObserver(this, &UnitView::onMovementEvent, event);
    m_body->setScaleX(mirroring());
    addChild(m_body, kBodyOrder);
    // One that is dead from the start should lie there, not fall. setDelayHp puts the speed back
    // to 1 at a revival.
    if (m_isDead) m_body->getAnimation()->setAnimationScale(kAtOnce);
    move(m_isDead ? DEATH : STAND, false);
    m_body->update(0);
}

void UnitView::after(float delay, std::function<void()> step) {
    // A step without a delay has run when this returns, so its changes are visible to the caller's
    // next line.
    if (delay < FLT_EPSILON) return step();
    callAfter(this, delay, std::move(step));
}

// --- life ---

void UnitView::setHp(int64_t hp, float delay) {
    // The bar gets the value of this call and not the latest one. After setHp(80, 1) and setHp(50,
    // 2), getHp gives 50 at once, while the bar goes to 80 and then to 50, provided that the unit
    // began with at least 80.
    m_hp = std::clamp<int64_t>(hp, 0, m_mostHp);
    after(delay, [this, shown = m_hp] { updateBar(shown); });
}

void UnitView::setDelayHp(int64_t hp, float delay) {
    after(delay, [this, hp] {
        // The flag may fall only here, as a death before this step would otherwise drop the step
        // itself.
        m_willRevive = false;
        m_hp = std::max<int64_t>(hp, 0);
        // Raises the limit of setHp, so that a unit revived with more than it began with can keep
        // it.
        m_mostHp = std::max(m_mostHp, m_hp);
        if (m_hp > 0) m_isDead = false;
        if (m_hp > 0 && m_body) m_body->getAnimation()->setAnimationScale(1);
        updateBar(m_hp);
    });
}

void UnitView::updateBar(int64_t hp) {
    // The bar is measured against the unit's maximum, not against the hit points that it began
    // with, so it may start partly empty. A maximum of 0 shows an empty bar instead of dividing by
    // it.
    m_hpBar->setPercent(m_unit->maxHp ? float(hp) / float(m_unit->maxHp) : 0, kBarSeconds);
    postNotification("hp changed");
}

// --- movements ---

float UnitView::playAction(const std::string& name, float delay, bool restart, float factor, bool force) {
    // Death is tested now and not when the step runs, so movements laid out before the killing
    // blow are still played.
    if (m_isDead && !force) return delay;
    after(delay, [this, name, restart] { startMovement(name, restart); });
    // The factor shortens only the time given back, not the movement: a delay of 1, a length of
    // 0.8 and a factor of 0.5 give 1.4.
    return delay + factor * getActionDuration(name);
}

float UnitView::getActionDuration(std::string_view name) const {
    const sp::MovementData* movement = movementOf(m_body, name);
    if (!movement) eng::log("找不到动作%s", std::string(name).c_str());
    return lengthOf(m_body, movement);
}

void UnitView::startMovement(const std::string& name, bool restart) {
    // With a revival to come the waiting steps must survive, since setDelayHp may be among them.
    if (name == DEATH && !m_willRevive) {
        stopAllActions();
        removeBuffEffect();
    }
    // A stun lasts beyond its movement: onMovementEvent returns to it until the unit attacks or
    // conjures again.
    if (name == VERTIGO) m_isStunned = true;
    if (isActiveAction(name)) {
        m_isStunned = false;
        showName();
    }
    // A movement that the body lacks makes no sound either.
    if (move(name, restart) && isHeard(this)) sounds()->playUnitSound(m_unit->sid, 0, name);
}

bool UnitView::move(const std::string& name, bool restart) {
    const bool canMove = movementOf(m_body, name);
    if (canMove)
        m_body->getAnimation()->play(name, -1, -1, restart);
    else
        eng::log("找不到动作%s", name.c_str());
    return canMove;
}

void UnitView::onMovementEvent(Armature*, std::string_view event, std::string_view movement) {
    if (eng::isTracing())
        eng::trace("%s", eng::format("Unit%d Type:%s , id:%s", m_unit->sid, event, movement).c_str());
    // One loop of conjuring is enough. The chain is begin, conjure, end, and then standing.
    if (event == "loopComplete" && movement == CONJURE) playAction(CONJURE_END);
    // The dead stay in the last pose of their fall.
    if (event != "complete" || movement == DEATH) return;
    // This call isn't forced, so a dead unit whose other movement ends doesn't get up.
    playAction(movement == CONJURE_BEGIN ? CONJURE : m_isStunned ? VERTIGO : STAND);
}

// --- numbers and name ---

void UnitView::playNum(battle::Result* result, float delay, bool force) {
    if (m_isDead && !force) return;
    // The reference keeps the result alive until the number is shown.
    after(delay,
          [this, result = Ref<battle::Result>(result)] { showFloatingNumber(this, *result, isOnLeft()); });
}

void UnitView::showName() {
    // The caption is made at its first use and kept. If that fails, the next call tries again.
    if (!m_caption && m_unit->sid != 0) makeCaption();
    playMovement(m_caption, 0);
}

void UnitView::makeCaption() {
    const auto warrior = warriors()->getWarriorBaseByWID(m_unit->sid);
    Armature* caption = warrior ? resources()->getUIAnimateOnly("unit_name", sp::ZORDER) : nullptr;
    if (!caption) return;
    const auto [red, green, blue] = warriors()->getWarriorColorByWid(m_unit->sid);
    auto label = RichLabelTTF::create(
        eng::format("[color=ff%02x%02x%02x][b]%s[/b][/color]", red, green, blue, warrior->getWarriorName()),
        "Arial", float(scaledFontSize(12)));
    if (!label)
        return reportMissing("Error unit name in UnitView show name. unit id:%d", m_unit->getAvatarId());
    // The shadow repeats the text's colour: 255, 128, 0 is ffff8000 in the markup and 0xFFFF8000
    // here.
    label->enableShadow({0, 0}, 0xFF000000u | uint32_t(red << 16 | green << 8 | blue), 2);
    putInBone(caption, "name", label);
    m_caption = caption;
    addChild(caption);
}

// --- buffs ---

BuffEffect* UnitView::addBuffEffect(uint32_t buffId, float delay) {
    auto effect = BuffEffect::create(buffId, "buff", delay);
    if (!effect) return nullptr;
    // Effects that have gone leave empty weak references, which are cleared here so that the list
    // doesn't grow.
    std::erase_if(m_buffs, [](const auto& buff) { return !buff; });
    m_buffs.emplace_back(effect);
    addChild(effect);
    return effect;
}

float UnitView::playAddBuff(uint32_t buffId, float delay) {
    if (m_isDead) return delay;
    if (addBuffEffect(buffId, delay)) return delay + models()->getBuffModel()->getBuff(buffId)->getDuration();
    reportMissing("Error BuffEffect in play add buff. id:%d", buffId);
    return delay;
}

float UnitView::playBuffAction(uint32_t buffId, float delay) {
    if (m_isDead) return delay;
    const BuffEffect* effect = addBuffEffect(buffId, delay);
    if (!effect) {
        reportMissing("Error BuffEffect in play buff action. id:%d", buffId);
        return 0;
    }
    showName();
    return effect->getDuration();
}

float UnitView::playRemoveBuff(uint32_t buffId, float delay) {
    if (m_isDead) return delay;
    eng::log("playRemoveBuff, %d, %.2f", buffId, delay);
    // The buffs are searched when the step runs, so one added during the delay with the same id is
    // stopped too.
    after(delay, [this, buffId] {
        for (BuffEffect* buff : m_buffs)
            if (buff && buff->getBuffId() == buffId) buff->stopAnimation();
        playAction(STAND);
    });
    return delay;
}

void UnitView::removeBuffEffect() {
    for (BuffEffect* buff : m_buffs)
        if (buff) buff->stopAnimation();
    m_buffs.clear();
}

float UnitView::playFateAddBuff(int level, float delay) {
    if (m_isDead) return delay;
    auto aura = Armature::create(eng::format("%s_%d", "fate_buff_sk", level), "unit_effect", sp::ZORDER);
    if (auto effect = TimedEffect::create(aura, delay))
        addChild(effect, kAuraOrder);
    else
        reportMissing("Error FateAddBuff in playFateAddBuff. id:%d", level);
    // The aura's own length is left out, so nobody waits for it.
    return delay;
}

// --- hits and skills ---

float UnitView::playUnitEffect(const battle::ResultDamage&, float delay) {
    if (m_isDead) return delay;
    auto effect = UnitEffect::create(delay);
    if (!effect) {
        reportMissing("Error UnitEffect in play unit effect with ResultDamage.");
        return delay;
    }
    effect->setScaleX(mirroring());
    addChild(effect, kHitOrder);
    return effect->getDuration();
}

float UnitView::playUnitEffect(battle::Skill* skill, float delay) {
    if (m_isDead) return delay;
    // The effect becomes a sibling of the unit, so without a parent there is nowhere to put it.
    if (!skill || !getParent()) return 0;
    auto effect = SkillUnitEffect::create(skill, delay);
    if (!effect) {
        reportMissing("Error SkillUnitEffect in play unit effect. skill id:%d", skill->sid);
        return 0;
    }
    // Only the left side is turned, and only for skills that ask for it.
    effect->setScaleX(isOnLeft() && skill->getSkillInfo()->getHitFlip() ? -1 : 1);
    effect->setPosition(getPosition());
    // Beside the unit, so that it keeps its own size.
    getParent()->addChild(effect, getZOrder() + (skill->unit_effect_layer ? -1 : 1));
    return effect->getDuration();
}

float UnitView::playSkillCover(const battle::ActionSkill& action, float delay) {
    // The third argument is the right side, hence the negation. A unit whose sid is 0 gets no
    // cover and takes no time.
    auto cover = m_unit->sid ? SkillCoverUnit::create(action, delay, !isOnLeft()) : nullptr;
    if (!cover) return delay;
    addChild(cover, kCoverOrder);
    return cover->getDuration();
}

// --- coming, going and coming back ---

void UnitView::setShown(bool shown) {
    showIf({m_body, m_hpBar, m_bossHalo}, shown);
}

float UnitView::playHide(float delay) {
    return playAppearance("unit_hide", false, delay);
}

float UnitView::playShow(float delay) {
    return playAppearance("unit_show", true, delay);
}

float UnitView::playAppearance(const std::string& name, bool shown, float delay) {
    after(delay, [this, name, shown] {
        if (auto effect =
                TimedEffect::create(loadArmature("battle/skill/common/" + name + ".png", name, "ani"), 0)) {
            effect->setScaleX(mirroring());
            addChild(effect, kAuraOrder);
        }
        // The parts change only when the effect has played for 0.6 seconds, so that it covers the
        // moment at which the unit comes or goes.
        after(kAppearanceSeconds, [this, shown] { setShown(shown); });
    });
    return delay + kAppearanceSeconds;
}

bool UnitView::playLasting(const char* path, const char* skeleton, float delay) {
    auto effect = TimedEffect::create(loadArmature(path, skeleton, "buff"), delay);
    if (!effect) return false;
    // Holds the last picture instead of letting the effect leave when its movement ends.
    effect->stayAtEnd();
    addChild(effect, kRevivalOrder);
    return true;
}

float UnitView::playMortalBlowNoEffect(float delay) {
    playLasting("battle/skill/common/mortal_blow_ne.png", "MortalBlowNoEffect", delay);
    // The time is fixed and counts even when the animation is missing, so the course of the battle
    // stays the same: a delay of 1 gives 3.
    return delay + kShrugSeconds;
}

float UnitView::playRevive(float delay) {
    if (!playLasting("battle/skill/common/revive.png", "HeroRevivesEffect", delay))
        reportMissing("Error Armature in playRevive. AvatarId: %d", m_unit->getAvatarId());
    return delay + kReviveSeconds;
}
