/*
 * Builds two kinds of skill announcement on one timed base. initCover looks up the name and
 * colours, hides the cover and schedules both its showing and its removal; only when it has
 * succeeded do the create functions add pictures and letters, since these need the armature and
 * the name. The large cover hangs its letters in the armature's bones and moves with them, while
 * the small one lays them out itself and animates each with popUp.
 */
#include "scenes/game/battle/SkillCover.h"

#include <algorithm>

#include "components/DSprite.h"
#include "managers/DataManager.h"
#include "model/battle/BattleModel.h"
#include "model/skill/SkillModel.h"
#include "scenes/game/battle/Stagecraft.h"

using namespace eng;
using battle::ActionSkill;
using battle::BattleInfo;

namespace {

/// By the number of casters.
constexpr struct {
    // The index is the number of partners, so the first entry is for a caster alone.
    const char* skeleton;
    float length;
} kScreenCovers[] = {{"skill_cover", 2}, {"skillcover_2p", 3.6f}, {"skillcover_3p", 3.6f}};
constexpr float kUnitCoverLength = 2;

constexpr size_t kMostLetters = 7;
constexpr int kBonesOfAHero = 3;
/// This figure is drawn to stand second in a joint cover.
constexpr uint32_t kSecondPlaceAvatar = 32;

constexpr float kLetterScale = 1.2f;

/// The letter swells into sight, stays a while and bursts.
void popUp(Node* letter, float start) {
    constexpr float swell = 0.16f, settle = 0.1f, stay = 0.8f, large = 1.6f;
    letter->runAction(Sequence::create({Delay::create(start), ScaleTo::create(swell, large),
                                        ScaleTo::create(settle, kLetterScale), Delay::create(stay),
                                        ScaleTo::create(settle, large), ScaleTo::create(swell, 0)}));
    // The fading runs beside the scaling and must last as long: 0.16 + 1.0 + 0.16 = 1.32 seconds,
    // the same as 0.16 + 0.1 + 0.8 + 0.1 + 0.16.
    letter->runAction(Sequence::create({Delay::create(start), FadeIn::create(swell),
                                        Delay::create(settle + stay + settle), FadeOut::create(swell)}));
}

}  // namespace

bool SkillCover::initCover(const ActionSkill& action, float delay, float length, sp::Armature* armature) {
    const battle::Skill* presentation = battles()->getSkill(action.skill_id);
    if (!presentation || !armature) return false;
    m_name = presentation->getSkillInfo()->getSkillName();
    m_colors = models()->getSkillModel()->getSkillColorConfig(presentation->getSkillInfo()->grade);
    m_armature = armature;
    // Both calls below count from now, so a delay of 1 and a length of 2 show the cover at 1 and
    // remove it at 3.
    m_duration = delay + length;
    addChild(armature);
    setVisible(false);
    callAfter(this, delay, &SkillCover::show);
    callAfter(this, m_duration, &Node::removeFromParent);
    return true;
}

void SkillCover::show() {
    setVisible(true);
    if (playMovement(m_armature, 0)) m_armature->update(0);
}

// --- over the whole screen ---

SkillCover* SkillCover::create(const BattleInfo& record, const ActionSkill& action, float delay) {
    // One partner gives skillcover_2p and 3.6 seconds. Three or more have no cover of their own
    // and fall back to the single one, which then shows the actor alone.
    const size_t partners = action.coactors.size() < std::size(kScreenCovers) ? action.coactors.size() : 0;
    auto [skeleton, length] = kScreenCovers[partners];
    auto cover = eng::create<SkillCover>(&SkillCover::initCover, action, delay, length,
                                         sp::Armature::create(skeleton, "ani", sp::ZORDER));
    if (!cover) return nullptr;
    cover->addChild(makeDimming(127), -1);
    cover->m_armature->setPosition(kFieldCenter);
    cover->showCasters(record, action, partners + 1);
    cover->showSkillName();
    return cover;
}

void SkillCover::showCasters(const BattleInfo& record, const ActionSkill& action, size_t count) {
    std::vector<const battle::BattleUnit*> casters{record.findUnit(action.actor)};
    for (size_t i = 1; i < count; ++i) casters.push_back(record.findUnit(action.coactors[i - 1]));
    // If the actor has this avatar, the first partner takes the first place instead. A caster that
    // wasn't found stays null here and leaves its place empty below.
    if (count > 1 && casters[0] && casters[0]->getAvatarId() == kSecondPlaceAvatar)
        std::swap(casters[0], casters[1]);

    for (size_t place = 0; place < count; ++place)
        for (int bone = 1; casters[place] && bone <= kBonesOfAHero; ++bone)
            showInBone(m_armature, format("hero%d_%d", int(place + 1), bone),
                       resources()->getUnitImage(int(casters[place]->getAvatarId()), false, {}));
}

void SkillCover::showSkillName() {
    if (!hasName()) return;
    bool isWhole = true;
    // The name is cut by characters and not by bytes, so a letter of several bytes stays whole.
    // The place advances for a missing letter too, which keeps the later ones in their own bones.
    for (int place = 1; char32_t character : toUtf32(m_name).substr(0, kMostLetters)) {
        DSprite* letter = makeLetter("fonts/dajineng50.fnt", character, m_colors);
        const std::string bone = format("name%d", place++);
        isWhole &= letter != nullptr;
        if (!letter) continue;
        letter->setScale(1.5f);
        // The bone's own colour would end the letter's two.
        auto holder = eng::create<ColorNode>();
        holder->setCascadeOpacityEnabled(true);
        holder->addChild(letter);
        putInBone(m_armature, bone, holder);
    }
    if (!isWhole) reportMissing("error skill name: %s in skill cover show skill name", m_name);
}

// --- on the caster ---

SkillCoverUnit* SkillCoverUnit::create(const ActionSkill& action, float delay, bool isOnRight) {
    auto cover = eng::create<SkillCoverUnit>(&SkillCoverUnit::initCover, action, delay, kUnitCoverLength,
                                             sp::Armature::create("skill_cover_unit", "ani"));
    if (!cover) return nullptr;
    cover->showSkillName(delay, isOnRight);
    // Mirroring moves the column to the other side of the caster; the letters are flipped once
    // more in showSkillName so that they still read correctly.
    cover->setScaleX(isOnRight ? -1 : 1);
    return cover;
}

void SkillCoverUnit::showSkillName(float delay, bool isOnRight) {
    if (!hasName()) return;
    const std::u32string name = toUtf32(m_name);
    auto column = Node::create();
    float height = 0;
    bool isWhole = true;
    for (size_t i = 0; i < name.size(); ++i) {
        DSprite* letter = makeLetter("fonts/skill.fnt", name[i], m_colors);
        isWhole &= letter != nullptr;
        if (!letter) continue;
        letter->setPosition(90, 164 - height);
        letter->setScale(0.4f);
        // Unseen until its own turn, which comes 0.1 seconds after that of the letter above. A
        // fourth letter starts 0.6 seconds after the delay and is gone at 1.92, just before the
        // cover leaves at 2.
        letter->setOpacity(0);
        letter->setFlipX(isOnRight);
        popUp(letter, delay + 0.3f + 0.1f * float(i));
        column->addChild(letter);
        // A name of two letters is spread out: with letters 50 high the step is 50 * 1.2 * 0.9 =
        // 54, and 108 after the first of the two.
        const bool leavesAGap = i == 0 && name.size() == 2;
        height += letter->getContentSize().height * kLetterScale * 0.9f * (leavesAGap ? 2 : 1);
    }
    // Keeps the column centred on the same height however long it is: it spans from 164 down to
    // 164 - height, and this shift puts its middle at 99.
    column->setPositionY((height - 130) / 2);
    addChild(column);
    if (!isWhole) reportMissing("error skill name: %s in skill cover unit show skill name", m_name);
}
