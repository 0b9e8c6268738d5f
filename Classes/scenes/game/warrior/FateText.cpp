/*
 * Puts fates and joint skills into coloured text for a rich label. A fate's line joins its name,
 * its condition and its gains, and the caller's predicate decides whether it is bright. The length
 * of a line is stored along with it, so that rows can estimate the height without parsing the
 * markup.
 */
#include "scenes/game/warrior/FateText.h"

#include "core/Log.h"
#include "core/Text.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/equip/EquipModel.h"
#include "model/skill/SkillModel.h"
#include "model/warrior/WarriorModel.h"

using namespace warrior;

namespace {

constexpr const char *kBrightName = "7cee21", *kBright = "fff113", *kDim = "cfcfcf";
/// The characters of a line's markup, as far as the layouts leave room for it.
constexpr int kBrightMarkup = 48, kDimMarkup = 24;

const WarriorBaseInfo* baseOf(uint32_t warriorId) {
    return warriors()->getWarriorBaseByWID(warriorId);
}

std::string memberNames(const FateInfo& fate) {
    // The fate's own warrior comes first, then the partners. IDs that the tables lack are left out
    // of the names.
    std::vector<uint32_t> members{fate.warriorId};
    for (eng::Object* id : *fate.partnerIds)
        members.push_back(uint32_t(static_cast<eng::Integer*>(id)->get()));
    std::string names;
    for (uint32_t id : members)
        if (auto member = baseOf(id)) names += (names.empty() ? "" : ", ") + member->getWarriorName();
    return names;
}

/// Empty for a fate with equipment that the tables lack.
std::string condition(const FateInfo& fate) {
    if (fate.fateType == kFateTypeWarrior) return tr("FateDesc1%s", memberNames(fate));
    if (auto equip = equips()->getEquipBaseInfoByID(fate.equipId))
        return tr("FateDesc2%s", equip->getEquipName());
    eng::log("Error equip id: %d", fate.equipId);
    return {};
}

std::string gains(const FateInfo& fate) {
    // Opens with a comma because it follows the condition directly. Rates of 10, 5 and 8 give
    // ",Attack+10%,Defence+5%,HP+8%" in the player's language; a rate of 0 is left out.
    std::string text = ",";
    if (fate.attackRate) text += tr("Attack") + eng::format("+%d%%,", fate.attackRate);
    if (fate.defenceRate) text += tr("Defence") + eng::format("+%d%%,", fate.defenceRate);
    if (fate.hpRate) text += tr("HP") + eng::format("+%d%%", fate.hpRate);
    return text;
}

}  // namespace

FateText::FateText(const WarriorBaseInfo* warrior, const std::function<bool(FateInfo*)>& isActive) {
    for (eng::Object* item : *warrior->getFateArray()) {
        auto fate = static_cast<FateInfo*>(item);
        std::string description = condition(*fate);
        // Skipped before either member is touched, so the text and lineLengths keep matching line
        // for line.
        if (description.empty()) continue;
        description += gains(*fate);
        const bool bright = isActive(fate);
        const std::string line =
            bright ? eng::format("[color=ff%s]%s: [/color][color=ff%s]%s[/color]\n", kBrightName,
                                 fate->fateName, kBright, description)
                   : eng::format("[color=ff%s]%s: %s[/color]\n", kDim, fate->fateName, description);
        text += line;
        // An opening tag has 16 characters and a closing one 8, which makes 48 for the two pairs
        // of a bright line and 24 for a dim one. The colon, the space and the line break still
        // count: a name of 4 and a description of 20 give 27. A change to the formats above must
        // change these constants too.
        lineLengths.push_back(int(eng::characterCount(line)) - (bright ? kBrightMarkup : kDimMarkup));
    }
}

int FateText::rows(float charactersPerRow) const {
    int rows = 0;
    // With 20 characters to a row, lengths of 27 and 20 take 2 + 1 = 3 rows.
    for (int length : lineLengths) rows += float(length) > charactersPerRow ? 2 : 1;
    return rows;
}

std::string jointSkillText(const WarriorBaseInfo* warrior, const std::function<bool(uint32_t)>& isPlaced) {
    const skill::Skill* skill = models()->getSkillModel()->getSkill(warrior->getSpSkillId());
    if (!skill) return {};
    std::string partners;
    bool isComplete = true;
    for (uint32_t id : skill->getPartners()) {
        const WarriorBaseInfo* partner = id ? baseOf(id) : nullptr;
        // An ID of 0 or one without a table entry is passed over and does not keep the skill from
        // being complete.
        if (!partner) continue;
        const bool placed = isPlaced(id);
        // One partner who is not placed makes this false for good, but those who are placed still
        // get their own bright names.
        isComplete &= placed;
        partners += placed ? eng::format("[color=ff%s]%s  [/color]", kBright, partner->getWarriorName())
                           : partner->getWarriorName() + "  ";
    }
    const std::string text =
        eng::format("\t\t\t%s %s\n%s%s", tr("$guy_dec1"), skill->getSkillName(), tr("$guy_dec2"), partners);
    return isComplete ? eng::format("[color=ff%s]%s[/color]", kBright, text) : text;
}
