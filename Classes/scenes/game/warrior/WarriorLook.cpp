/*
 * Turns the data of a warrior or pet into what the pages show: promotion level, aptitude,
 * experience bar, skills, values and the player's bar. The functions read the models anew on each
 * call and write into the labels, bars and boxes that the page hands in; only the place of the
 * player's bar stays behind, as a child of the page. For the bars, warriors and pets are both
 * reduced to a grade and a share from 0 to 1, so that the same code can pick the bar and fill it.
 */
#include "scenes/game/warrior/WarriorLook.h"

#include "managers/DataManager.h"
#include "model/avatar/AvatarModel.h"
#include "model/skill/SkillModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/common/UserInfoView.h"

using namespace warrior;

// --- promotion and aptitude ---

int shownUpLevel(const WarriorCurInfo* warrior) {
    // The casts keep the subtraction signed. If the rebirth came at 5, a reborn warrior with 7
    // promotions would show 2.
    return int(warrior->getWarriorUpLv()) - (warrior->getReborn() ? int(WarriorCurInfo::kRebornUpLevel) : 0);
}

int nextShownUpLevel(const WarriorCurInfo* warrior) {
    // The rebirth starts the new count at 0; any other step adds one, so a shown 3 leads to 4.
    return warrior->willReborn() ? 0 : shownUpLevel(warrior) + 1;
}

void showUpLevel(BitmapLabel* normal, BitmapLabel* reborn, const WarriorCurInfo* warrior) {
    showUpLevel(normal, reborn, shownUpLevel(warrior), warrior->getReborn() != 0);
}

void showUpLevel(BitmapLabel* normal, BitmapLabel* reborn, int level, bool isReborn) {
    for (BitmapLabel* label : {normal, reborn}) {
        setLabel(label, level);
        // The test holds for the reborn label when isReborn is set and for the normal one when it
        // is not, so one parent is shown and the other hidden.
        if (label) showIf(label->getParent(), (label == reborn) == isReborn);
    }
}

std::string aptitude(const WarriorCurInfo* warrior) {
    uint32_t quality = warrior->getBaseInfo()->getQuality();
    const AvatarModel* dresses = models()->getAvatarModel();
    Ref<eng::Array> all = dresses->findAvatarInfoForWarrior(warrior->getWid());
    // A dress counts only if it has a grade of its own and getAvatarInfoById finds it; its grade
    // then replaces the warrior's base quality. The loop ends at the first null entry.
    for (size_t i = 0; auto dress = all->at<avatar::AvatarBaseInfo>(i); ++i)
        if (dress->getDressGrade() && dresses->getAvatarInfoById(dress->getId()))
            quality = dress->getDressGrade();
    // The number itself is the key of the text, so a quality of 12 looks up "12".
    return tr(std::to_string(quality));
}

// --- experience ---

namespace {

constexpr float kBarSeconds = 0.2f, kGrowthSeconds = 0.5f;

/// From 0 to 1.
float progress(int gained, int needed) {
    // Gaining 30 of 120 gives 0.25, and 150 of 120 is held at 1. When nothing is needed the share
    // is 0, which also avoids dividing by zero.
    return needed > 0 ? std::clamp(float(gained) / float(needed), 0.f, 1.f) : 0;
}

float levelProgress(const WarriorCurInfo* warrior) {
    // The experience figures go by the real grade, while the callers pick the bar by
    // getColorGrade. Keep the two apart.
    const int grade = warrior->getBaseInfo()->getRealGrade();
    return progress(
        warriors()->getWarriorCurExpByGetExp(int(warrior->getWarriorExp()), warrior->getWarriorLv(), grade),
        warriors()->getWarriorUpExp(int(warrior->getNextLv()), grade));
}

float levelProgress(const PetCurInfo* pet) {
    // For pets the colour grade serves both the figures and the choice of the bar.
    const int grade = pet->getBaseInfo()->getColorGrade();
    return progress(warriors()->getPetCurExpByGetExp(int(pet->getWarriorExp()), pet->getWarriorLv(), grade),
                    warriors()->getPetUpExp(int(pet->getNextLv()), grade));
}

/// Null for a grade without a bar.
DProgressBar* showBarOf(const GradeBars& bars, int grade) {
    // Grades count from 1 and bars from 0, so grade 3 shows bars[2]. Grades 0 and 6 yield null,
    // which the callers test before they fill the bar.
    showOnly(bars, grade - 1);
    return grade >= 1 && size_t(grade) <= bars.size() ? bars[size_t(grade - 1)] : nullptr;
}

void showBar(const GradeBars& bars, int grade, float progress) {
    if (DProgressBar* bar = showBarOf(bars, grade)) bar->setPercent(progress, kBarSeconds);
}

// Serves warriors and pets alike, as the unit's type selects the overload of levelProgress. The
// share is read from the unit as it is now, so its new experience must be in place before the
// call; levels tells the bar how many were gained on the way.
template <class Unit>
void showGrowth(const GradeBars& bars, const Unit* unit, int levels) {
    if (DProgressBar* bar = showBarOf(bars, unit->getColorGrade()))
        bar->setPercentWithFlash(levelProgress(unit), kGrowthSeconds, levels, true);
}

}  // namespace

void showLevelProgress(const GradeBars& bars, const WarriorCurInfo* warrior) {
    showBar(bars, warrior->getColorGrade(), levelProgress(warrior));
}
void showLevelProgress(const GradeBars& bars, const PetCurInfo* pet) {
    showBar(bars, pet->getColorGrade(), levelProgress(pet));
}
void showLevelProgress(const GradeBars& bars, int grade, int gained, int needed) {
    showBar(bars, grade, progress(gained, needed));
}
void showLevelGrowth(const GradeBars& bars, const WarriorCurInfo* warrior, int levels) {
    showGrowth(bars, warrior, levels);
}
void showLevelGrowth(const GradeBars& bars, const PetCurInfo* pet, int levels) {
    showGrowth(bars, pet, levels);
}

// --- skills and values ---

void showSkills(const Members<SkillBox, 2>& boxes, WarriorCurInfo* warrior) {
    const SkillModel* skills = models()->getSkillModel();
    const WarriorBaseInfo* base = warrior->getBaseInfo();
    // Depends on whether the warrior is the player's own, since these boxes also appear for
    // warriors he does not own.
    boxes[0]->setShowCanEnhance(warriors()->isMyWarrior(warrior));
    boxes[0]->updateView(skills->getSkill(base->getSkillId()), warrior);
    skill::Skill* shared = skills->getSkill(base->getSpSkillId());
    boxes[1]->updateView(shared, skills->getSpecialSkillLv(shared));
    // The ids stand in the order of the boxes. The index moves on within the condition, so a box
    // without a touch menu is passed over and the next id still meets its own box.
    for (size_t i = 0; uint32_t id : {base->getSkillId(), base->getSpSkillId()})
        if (MenuItem* item = boxes[i++]->getTouchMenu()) item->setTag(int(id));
}

void showFinalValues(const ValueLabels& labels, const WarriorCurInfo* warrior,
                     formation::PositionInfo* position) {
    const std::pair<Node*, WarriorPropType> values[] = {{labels.attack, kPropTypeAttak},
                                                        {labels.defence, kPropTypeDefence},
                                                        {labels.hp, kPropTypeHp},
                                                        {labels.speed, kPropTypeSpeed}};
    for (auto [label, type] : values) setLabel(label, warrior->computeWarriorFinalProps(type, position));
}

// --- the player's bar ---

void showSimpleBar(Node* page) {
    constexpr int kBarTag = 7100, kAbovePage = 100;
    // Looked up by tag, so that repeated calls fill the same place instead of piling up new ones.
    // No other child of the page may use this tag.
    Node* place = page->getChildByTag(kBarTag);
    if (!place) {
        place = Node::create();
        // The bar itself is made for layers in the middle of the screen.
        place->setPositionY(-heightShortfall() / 2);
        page->addChild(place, kAbovePage, kBarTag);
    }
    // Stands outside the condition, so the bar is asked for on every call and not just on the
    // first.
    UserInfoView::showIn(place, user_zelk::kUserInfoSimple);
}
