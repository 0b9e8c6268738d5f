/*
 * Works out which armature files a battle needs and has them loaded in the background while the
 * caller hears of the progress. `load` turns the record into one list, sets the counters and then
 * makes a request for each entry. Each request reports to `onLoaded`, which counts it and passes
 * both numbers on. Building the list also parses the skills, since their data decides whether a
 * picture is needed and under which skeleton name.
 */
#include "scenes/game/battle/BattleLoader.h"

#include <string>
#include <vector>

#include "core/Format.h"
#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "model/battle/BattleModel.h"
#include "model/buff/BuffModel.h"
#include "utils/SPArmatureDataManager.h"
#include "utils/SystemUtil.h"

using battle::BattleInfo;
using eng::format;

namespace {

struct File {
    std::string path, skeleton;
    /// In full colour.
    bool highQuality = false;
};
using Files = std::vector<File>;

// Parsing comes before the look-up, which then shows whether the skill can be used. One that is
// not found is logged and the rest go on; one that is not visible is parsed but adds no file.
void addSkills(Files& files, const BattleInfo& record) {
    for (uint32_t id : record.skillResourceIds) {
        battles()->parseSkill(id, format("battle/skill/%d.json", id));
        const battle::Skill* skill = battles()->getSkillByResource(id);
        if (!skill)
            analytics()->logErrorWithMsg(
                format("error battle::Skill in load battle resource, skill id: %d ", id), kErrorConfig);
        else if (skill->visible)
            files.push_back({format("battle/skill/%d.png", id), skill->getSkillInfo()->getSkeletonName(),
                             skill->getSkillInfo()->getHighQuality()});
    }
}

// Adds 25 files: the title, 7 times 3 parts and 3 levels. Slot 2 with part 1, for instance, gives
// `fate_2_1.png` with the skeleton `fate_sk_2_1`.
void addFates(Files& files) {
    files.push_back({"battle/fate/fate_title.png", "fate_title_sk"});
    for (int slot = 1; slot <= 7; ++slot)
        for (int part = 0; part <= 2; ++part)
            files.push_back({format("battle/fate/fate_%d_%d.png", slot, part),
                             format("%s_%d_%d", "fate_sk", slot, part)});
    for (int level = 1; level <= 3; ++level)
        files.push_back(
            {format("battle/fate/fate_buffer_%d.png", level), format("%s_%d", "fate_buff_sk", level)});
}

Files filesOf(const BattleInfo& record) {
    Files files{
        {"battle/skill/common/skillcover.png", "skill_cover"},
        {"battle/skill/common/skillnamelow.png", "skill_cover_unit"},
        {"battle/skill/common/effect.png", "effect"},
        {record.isWon() ? "SN_ui/animation/win.png" : "SN_ui/animation/lose.png", "ani", record.isWon()},
        {"SN_ui/animation/battlestar.png", "ani"}};
    const bool isStrongDevice = SystemUtil::isNBDevice();
    // Pointers keep the loop on the record's own lists instead of copies. An id that is in both
    // lists is added, and later counted, twice.
    for (auto figures : {&record.flippedUnitIds, &record.unitIds})
        for (uint32_t id : *figures)
            files.push_back({format("battle/unit/%d.png", id), format("UNIT_%d", id), isStrongDevice});
    addSkills(files, record);
    // A buff that the model does not know is passed over without a log entry.
    for (uint32_t id : record.buffIds)
        if (const buff::Buff* buff = models()->getBuffModel()->getBuff(id))
            files.push_back({format("battle/buff/%d.png", id), buff->getSkeletonName(), true});
    if (BattleLoader::showsFates()) addFates(files);
    if (record.hasTwoUnitCombo) files.push_back({"battle/skill/common/skillcover_2p.png", "skillcover_2p"});
    if (record.hasThreeUnitCombo) files.push_back({"battle/skill/common/skillcover_3p.png", "skillcover_3p"});
    return files;
}

}  // namespace

bool BattleLoader::showsFates() {
    return battles()->getShowFateAni() && SystemUtil::isNBDevice();
}

void BattleLoader::load(const BattleInfo& record, Progress progress) {
    auto armatures = sp::ArmatureDataManager::sharedArmatureDataManager();
    // This goes through the call without a callback, so it is not part of the count.
    armatures->addArmatureFileInfo("battle/skill/common/num.png", "num");

    // The count is whole before the first file can report.
    const Files files = filesOf(record);
    // A file that was loaded before reports at once, from inside the loop below, so the callback
    // and both counters must be set by then.
    m_progress = std::move(progress);
    m_loadedCount = 0;
    m_expectedCount = files.size();
    for (const auto& [path, skeleton, highQuality] : files)
        armatures->addArmatureFileInfoAsync(path, skeleton, {this, &BattleLoader::onLoaded}, highQuality);
}

void BattleLoader::onLoaded() {
    ++m_loadedCount;
    // After `cancel` the function is empty; late files still raise the count but are not passed
    // on.
    if (m_progress) m_progress(m_loadedCount, m_expectedCount);
}
