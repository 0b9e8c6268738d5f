/*
 * Shows a joint skill with a row of its partners' heads and how many of them are ready.
 * updateWarriorInfo looks the skill up by the warrior's joint skill id, then fills in the texts,
 * the partners and the strength in turn. A partner is ready when he is in battle, either in the
 * line-up or with the engineer model.
 */
#include "scenes/game/skill/SkillInfoSP.h"

#include "graphics/ShaderCache.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/formation/FormationModel.h"
#include "model/riravu/RiravuEngineerFModel.h"
#include "model/skill/SkillModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/common/gui/WarriorHeads.h"

using namespace warrior;

namespace {

bool isInBattle(uint32_t warriorId) {
    return lineUp()->isWarriorBattle(warriorId) || models()->getRiravuEFModel()->isEgineerBattle(warriorId);
}

// A ready partner keeps his plain picture; the others get the grey shader and an opacity of 160
// out of 255. Null when there is no picture.
Sprite* partnerPicture(const WarriorBaseInfo& base, bool isReady) {
    Sprite* picture = resources()->getWarriorHeadIcon(int(base.getWarriorId()), {70, 70});
    if (!picture || isReady) return picture;
    constexpr uint8_t kDimmed = 160;
    picture->setShaderProgram(eng::ShaderCache::sharedShaderCache()->programForKey("shader_mask_gray"));
    picture->setOpacity(kDimmed);
    return picture;
}

/// The class of its root may be written with a blank before it.
Node* readHead() {
    return readLayout(nullptr, "SN_ui/ccb/sn_common/WarriorHeadUpLevel",
                      {loaderOf<WarriorHeadUpLevel>(" WarriorHeadUpLevel")});
}

// The head shows the player's own copy of the warrior if he has one, otherwise the base data. The
// tip is for a warrior who is owned but not in battle, since one who is not owned cannot simply be
// put there.
void showPartner(WarriorHeadUpLevel* head, WarriorBaseInfo* base, uint32_t warriorId, bool isReady) {
    WarriorCurInfo* own = warriors()->getWarriorCurInfoByWID(warriorId);
    own ? head->setWarriorInfo(own) : head->setWarriorInfo(base);
    head->setHeadSprite(partnerPicture(*base, isReady));
    head->setNotInBattleTipVisible(own && !isReady);
}

}  // namespace

bool SkillInfoSP::init() {
    if (!initWithLayout("SN_ui/ccb/sn_jineng/SN_zuhejineng")) return false;
    // Here the submit button only closes the page, as a joint skill has no upgrade to lead to.
    whenTapped(m_pSubmitButton, this, &SkillInfoSP::closeCallBack);
    showIf(m_pNodeLevel, false);
    setLabel(m_pBigSkillLevel, "");
    return true;
}

void SkillInfoSP::updateWarriorInfo() {
    const uint32_t skillId = m_warrior->getBaseInfo()->getSpSkillId();
    skill::Skill* skill = models()->getSkillModel()->getSkill(skillId);
    if (!skill) return BaseTips::error(tr("SkillInfoError"));
    showTexts(skill);
    showPartners(skill);
    showStrength(skill);
}

void SkillInfoSP::showPartners(const skill::Skill* skill) {
    constexpr float kHeadWidth = 145;
    // The page can be filled again for another warrior, so the earlier heads have to go first.
    fill(m_pWarContainer, nullptr);
    const auto partners = skill->getPartners();
    const size_t slots = std::min<size_t>(partners.size(), configUnsigned("SKILL_SPECIAL_MAXWARRIOR"));
    // Only heads that are really placed count, for the position as well as the total. If the
    // second of three partners has no base data, the others stand at 0 and 145 without a gap, and
    // with one of them ready the label reads "1/2".
    int heads = 0, ready = 0;
    for (size_t slot = 0; slot < slots; ++slot) {
        WarriorBaseInfo* base = warriors()->getWarriorBaseByWID(partners[slot]);
        Ref<Node> head = base ? readHead() : nullptr;
        if (!head) continue;
        const bool isReady = isInBattle(partners[slot]);
        // A root of another class is still placed and counted, but stays as the layout has it.
        if (auto partner = eng::as<WarriorHeadUpLevel>(head.get()))
            showPartner(partner, base, partners[slot], isReady);
        head->setPosition({kHeadWidth * float(heads), 0});
        m_pWarContainer->addChild(head);
        ++heads;
        ready += isReady;
    }
    setLabel(m_pWarNum, "%d/%d", ready, heads);
}

void SkillInfoSP::showStrength(skill::Skill* skill) {
    const int8_t level = models()->getSkillModel()->getSpecialSkillLv(skill);
    m_pSkillBox->updateView(skill, level);
    // A negative level means that no ratio can be given. It must be tested before the cast, which
    // would turn -1 into a huge level.
    level >= 0 ? showRatio(skill, uint32_t(level)) : setLabel(m_pAttackRatio, "???");
}
