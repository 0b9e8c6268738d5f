/*
 * Builds the battlefield from a battle record and plays skills, dialogs and fates on it. The
 * layouts supply the buttons, labels and bars; the units are kept by id for look-up and once more
 * by side for the strength display. A change in a unit's hit points leads to `updatePower`, which
 * moves the bars and lets stars break or mend. Taps on skip and on the next dialog go to the
 * delegate, which also hears when the fates are over.
 */
#include "scenes/game/battle/BattleView.h"

#include <cfloat>
#include <cmath>

#include "graphics/ClippingNode.h"
#include "graphics/ColorLayer.h"
#include "managers/DataManager.h"
#include "model/battle/BattleModel.h"
#include "model/friends/FriendsModel.h"
#include "model/pve/PveModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/battle/Effects.h"
#include "scenes/game/battle/SkillCover.h"
#include "scenes/game/battle/Stagecraft.h"
#include "scenes/game/common/gui/StoryTalk.h"

using namespace battle;

namespace {

// Higher values are drawn over lower ones. Low skills at 1 pass behind the units at 2, high skills
// at 5 pass in front of them but stay under the panel at 6.
enum ZOrder {
    kGroundOrder,
    kLowSkillOrder,
    kUnitsOrder,
    kWeatherOrder = 4,
    kHighSkillOrder,
    kPanelOrder,
    kCoverOrder = 8,
    kBannerOrder,
    kDialogOrder,
    kFateOrder,
};

/// The values of a presentation's `effect_type`.
enum EffectPlace { kOverScreen, kOnColumn, kOnRow };
constexpr uint32_t kAimedAtOwnSide = 1;
// Keeps the low six bits of a position, so 0x45 becomes 5.
constexpr uint8_t kPositionBits = 0x3f;

constexpr const char *kStarMends = "ani1", *kStarBreaks = "ani2";
constexpr float kOneThird = 1.f / 3, kTwoThirds = 2.f / 3, kBarSeconds = 0.3f;

const BattleForce* forceOf(const BattleInfo& record, uint8_t id) {
    for (const BattleForce* force : record.forces->each<BattleForce>())
        if (force->id == id) return force;
    return nullptr;
}

// Cut to a whole number for each unit: 101 hit points with a factor of 0.5 count as 50. Full and
// present power both go through here, so an unhurt side comes to exactly 1.
double powerOf(int64_t hp, const BattleUnit& unit) {
    return std::trunc(double(hp) * unit.fight_factor);
}

std::string placeWithoutMap() {
    const int type = battles()->getBattleType();
    return type == kBattleBet ? tr("beisaizhandoumap") : type == kBattleArena ? tr("lunjianzhandoumap") : "";
}

}  // namespace

BattleView* BattleView::create(BattleInfo* record) {
    return eng::create<BattleView>(&BattleView::initWithRecord, record);
}

// The order matters. The record is stored first because the other steps read it, and the scenery
// comes next because its layouts fill the members for buttons, labels and bars. `initUnits` ends
// with a first `updatePower`, which already needs the bars and stars.
bool BattleView::initWithRecord(BattleInfo* record) {
    if (!record || !DLayer::init()) return false;
    m_record = record;
    initScenery();
    whenTapped(m_pSpeedUp, this, &BattleView::toggleSpeed);
    updateSpeedUp();
    initNames();
    initEffectAnchor(m_EffectNodeLeft);
    initEffectAnchor(m_EffectNodeRight);
    initUnits();
    m_banners = eng::create<DEffectLayer>();
    addChild(m_banners, kBannerOrder);
    return true;
}

void BattleView::initScenery() {
    auto addInMiddle = [this](Node* node, int zOrder) {
        // A picture or effect that is missing leaves a gap in the scenery but does not stop the
        // set-up.
        if (!node) return;
        node->setPosition(kFieldCenter);
        addChild(node, zOrder);
    };
    addInMiddle(resources()->getSceneIcon(int(m_record->scene)), kGroundOrder);
    // It has the same order as the ground and is added later, so it lies on top of it.
    addLayout(this, "SN_ui/ccb/sn_battle/SN_battleGrid", {}, kGroundOrder);
    if (const SceneInfo* scene = battles()->getSceneInfo(m_record->scene))
        addInMiddle(resources()->getEffect(int(scene->effectId)), kWeatherOrder);
    addLayout(this, "SN_ui/ccb/sn_battle/SN_battle", {}, kPanelOrder);
}

void BattleView::initNames() {
    const pve::MapInfo* map = m_record->map ? models()->getPveModel()->getMapInfo(m_record->map) : nullptr;
    showIf(m_pSceneNode, map != nullptr);
    if (map) setLabel(m_pSceneName, map->name);
    // Tests the id, not the map that was found: with an unknown id the label keeps its text and
    // only its node is hidden.
    if (!m_record->map) setLabel(m_pSceneName, placeWithoutMap());

    const BattleForce* own = forceOf(*m_record, kForceLeft);
    setLabel(m_pNameLeft, own ? own->name : "");
    setLabel(m_pNameRight, foeName(map));
}

// Takes the first name that fits: that of the force itself, then without a map the name of the
// friends' battle, then that of the map's boss. It is empty when there is no right force or no
// such boss.
std::string BattleView::foeName(const pve::MapInfo* map) const {
    const BattleForce* foe = forceOf(*m_record, kForceRight);
    if (!foe) return "";
    if (!foe->name.empty()) return foe->name;
    if (!map) return friendsDungeon()->getBattleName();
    auto boss = warriors()->getWarriorBaseByWID(map->bossWarriorId);
    return boss ? boss->getWarriorName() : "";
}

void BattleView::initEffectAnchor(Node* anchor) {
    if (!anchor) return;
    const float width = anchor->getContentSize().width;
    // This layer is the stencil of the clipping node and marks where its children can be seen: one
    // width to the left of the anchor, and from 100 below it to 100 above.
    auto window = eng::ColorLayer::create({255, 255, 255, 255}, {width, 200});
    window->setPosition(-width, -100);
    anchor->addChild(eng::ClippingNode::create(window));
    anchor->setIgnoreAnchorPointForPosition(true);
}

void BattleView::initUnits() {
    auto layer = Node::create();
    addChild(layer, kUnitsOrder);
    for (BattleUnit* unit : m_record->units->each<BattleUnit>()) {
        // Position 0 keeps a unit off the field unless `is_show` is set. Of several units with one
        // id, the first that gets a view stays.
        if ((unit->position == 0 && !unit->is_show) || m_units.contains(unit->id)) continue;
        auto view = UnitView::create(unit);
        if (!view) continue;
        view->addObserver(this, &BattleView::updatePower, "hp changed");
        m_units[unit->id] = view;
        // Who stands lower covers those behind.
        layer->addChild(view, -int(view->getPositionY()));
        // Units of any other force stand on the field and can be found by id, but do not count
        // towards the strength of a side.
        if (unit->force->id != kForceLeft && unit->force->id != kForceRight) continue;
        Side& side = view->isOnLeft() ? m_left : m_right;
        side.units.emplace_back(view);
        side.fullPower += powerOf(unit->maxHp, *unit);
    }
    // The shown power starts at 0, so a full side passes both marks here and all three of its
    // stars play their mending movement.
    updatePower();
}

UnitView* BattleView::getUnit(uint32_t unitId) const {
    auto found = m_units.find(unitId);
    return found == m_units.end() ? nullptr : found->second.get();
}

// --- the strength of the sides ---

void BattleView::updatePower() {
    // Only the side that loses in the end may lose its last star.
    showPower(m_left, m_PowerLeft, m_pBloodStars, m_record->grade == 0);
    showPower(m_right, m_PowerRight, m_pRightBloodStars, m_record->grade != 0);
}

// Compares the share of power that is left with the one shown last, and plays stars only for the
// marks crossed in between. A side without any full power counts as 0, which avoids a division by
// zero.
void BattleView::showPower(Side& side, DProgressBar* bar, Stars& stars, bool canLoseAll) {
    double power = 0;
    for (const UnitView* unit : side.units) power += powerOf(unit->getHp(), unit->getBattleUnit());
    const float now = side.fullPower > 0 ? float(power / side.fullPower) : 0;
    // The new value is stored at once, so the next call starts from it and does not play the same
    // crossing again.
    const float before = std::exchange(side.shownPower, now);
    if (bar) bar->setPercent(now, kBarSeconds);

    auto play = [&](size_t index, const char* movement) {
        if (UIAnimate* star = stars[index]) star->playWithName(movement);
    };
    if (now < before) {
        // The marks are tested one by one, as a heavy blow may cross several. A fall from 0.7 to
        // 0.3 breaks stars 2 and 1 together.
        if (now <= kTwoThirds && kTwoThirds < before) play(2, kStarBreaks);
        if (now <= kOneThird && kOneThird < before) play(1, kStarBreaks);
        // The first star has no mark of its own; it breaks at zero, and only for the side that may
        // lose it.
        if (std::abs(now) < FLT_EPSILON && canLoseAll) play(0, kStarBreaks);
        return;
    }
    auto hasPassed = [&](float mark) { return before <= mark && mark < now; };
    // A rise from 0.3 to 0.5 passes one third and plays stars 0 and 1; past two thirds all three
    // play. A rise that ends at or below one third plays none.
    const size_t mended = hasPassed(kTwoThirds) ? 3 : hasPassed(kOneThird) ? 2 : 0;
    for (size_t star = 0; star < mended; ++star) play(star, kStarMends);
}

// With 2 kept, the player's star 2 and all three of the foe's go. With 0 kept, all of the player's
// go and the foe's stay.
void BattleView::removeStar(unsigned kept) {
    for (size_t star = 0; star < kStars; ++star) {
        if (star >= kept) breakForGood(m_pBloodStars[star]);
        if (kept > 0) breakForGood(m_pRightBloodStars[star]);
    }
}

void BattleView::emptyBeatenBar() {
    // A blow that is still on its way must not fill it again.
    (m_record->isWon() ? m_right : m_left).units.clear();
    updatePower();
}

void BattleView::breakForGood(UIAnimate* star) {
    // The star leaves the layout once the movement has ended, whereas `showPower` leaves it in
    // place.
    if (star) playOnce(star, star->getArmature(), kStarBreaks, [star] { star->removeFromParent(); });
}

// --- buttons ---

void BattleView::createSkipButton(bool) {
    whenTapped(m_pSkipMenu, this, &BattleView::onSkip);
}

void BattleView::onSkip() {
    if (m_delegate) m_delegate->skipBattle();
}

void BattleView::toggleSpeed() {
    // The choice is kept in the battle model, so a view made later starts with it.
    battles()->setSpeedUp(!battles()->getSpeedUp());
    updateSpeedUp();
}

void BattleView::updateSpeedUp() {
    // The flag serves as an index: at normal speed 0 picks `m_p2x`, when sped up 1 picks `m_p1x`.
    showOnly({m_p2x, m_p1x}, battles()->getSpeedUp());
    setTimeScale(battles()->getBattleSpeed());
}

// --- skills ---

uint8_t BattleView::casterSide(const ActionSkill& action) const {
    const BattleUnit* caster = m_record->findUnit(action.actor);
    // A caster that the record does not know counts as one from the left.
    return caster ? caster->force->id : uint8_t(kForceLeft);
}

float BattleView::playSkill(const ActionSkill& action, float delay) {
    auto view = SkillView::create(action.skill_id, delay);
    // `SkillView::create` gives null when `getSkill` finds nothing, so the skill needs no test of
    // its own below.
    if (!view) {
        reportMissing("Error skill view in play skill, id:%d", action.skill_id);
        return 0;
    }
    const Skill* skill = battles()->getSkill(action.skill_id);
    // Mirrored only for a caster on the right whose skill allows it; `playSkillEffect` mirrors
    // without asking the skill.
    view->setScaleX(casterSide(action) == kForceRight && skill->getSkillInfo()->getSkillFlip() ? -1 : 1);
    Point center = kFieldCenter;
    if (const Node* grid = m_pGridCenter)
        center =
            grid->getPosition() + Point{grid->getContentSize().width, grid->getContentSize().height} * 0.5f;
    view->setPosition(center + Point{0, liftOnShortScreens(88)});
    addChild(view, skill->skill_layer ? kLowSkillOrder : kHighSkillOrder);
    return view->getDuration();
}

float BattleView::playSkillEffect(const ActionSkill& action, float delay) {
    auto effect = SkillEffect::create(action.skill_id, delay);
    if (!effect) {
        reportMissing("Error Skill Effect resource in play skill effect, id:%d", action.skill_id);
        return 0;
    }
    const bool isFromLeft = casterSide(action) == kForceLeft;
    effect->setScaleX(isFromLeft ? 1 : -1);
    const Point offset = UnitView::positionToPoint(action.position & kPositionBits);
    const bool isAimedLeft = isFromLeft && action.positionMode == kAimedAtOwnSide;
    // For a caster on the left that aims at its own side the offset is used as it is. When it aims
    // across, x is mirrored about the middle: an offset of (-120, 40) becomes (120, 40).
    const Point target = kFieldCenter + Point{isAimedLeft ? offset.x : -offset.x, offset.y};

    const Skill* skill = battles()->getSkill(action.skill_id);
    if (skill->effect_type == kOverScreen) effect->setPosition(kFieldCenter);
    // A column effect takes only x from the target and a row effect only y; the other coordinate
    // is 0, as the animation spans that direction.
    if (skill->effect_type == kOnColumn) effect->setPosition(target.x, 0);
    if (skill->effect_type == kOnRow) effect->setPosition(0, target.y);
    addChild(effect, skill->effect_layer ? kLowSkillOrder : kHighSkillOrder);
    return effect->getDuration();
}

float BattleView::playSkillCover(const ActionSkill& action, float delay) {
    auto cover = SkillCover::create(*m_record, action, delay);
    // Without a cover the given delay is itself the end, so nothing has to wait.
    if (!cover) return delay;
    addChild(cover, kCoverOrder);
    return cover->getDuration();
}

// --- dialogs ---

bool BattleView::playDialog(const BattleDialogInfo* line) {
    // The box is built for the first line and reused for those after it. It is stored only after
    // the checks, so a failure leaves none and the next call tries again.
    if (!m_dialog) {
        auto box = eng::as<StoryTalk>(readLayout(nullptr, StoryTalk::kLayout));
        if (!box || !box->getNextDialogButton()) return false;
        whenTapped(box->getNextDialogButton(), this, &BattleView::onNextDialog);
        addChild(box, kDialogOrder);
        m_dialog = box;
    }
    m_dialog->showInfo(line);
    return true;
}

void BattleView::hideDialog() {
    if (m_dialog) m_dialog->removeFromParent();
    // Clearing it makes `isDialogShown` false and lets the next line build a new box.
    m_dialog = nullptr;
}

void BattleView::onNextDialog() {
    if (m_delegate) m_delegate->playNextDialog();
}

// --- fates ---

void BattleView::playFateEffect() {
    reset();
    m_fates = eng::create<FateLayer>();
    addChild(m_fates, kFateOrder);
    float end = m_fates->playSideFateEffect(m_left.units, 0.5f);
    // Without a delegate the kind counts as `kSkipAlways`, and only the left side shows its fates.
    const SkipBattleType kind = m_delegate ? m_delegate->getPrevSkipType() : kSkipAlways;
    const bool isFoeAPlayer = kind == kSkipArena || kind == kSkipNotInDungeon;
    if (isFoeAPlayer) end += m_fates->playSideFateEffect(m_right.units, end);
    callAfter(m_fates, end, [this] { startBattle(); });
}

void BattleView::startBattle() {
    // The fate layer goes before the delegate is told, so the battle does not start beneath it.
    reset();
    if (m_delegate) m_delegate->beforeStartBattle();
}

void BattleView::reset() {
    if (m_fates) m_fates->removeFromParent();
    m_fates = nullptr;
}
