/*
 * Holds the battle to be replayed and answers the lookups of the replay. Both forms of `parseInfo`
 * drop the old battle, read the new one and check it against the tables. Scenes and dialogs are
 * loaded by `init`, while skill presentations come in one at a time through `parseSkill`. A
 * feature must set the type, the settlement and the start and result flags after `parseInfo`,
 * because `cleanup` resets them.
 */
#include "model/battle/BattleModel.h"

#include "core/Log.h"
#include "files/Files.h"
#include "files/Settings.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/battle/BattleReader.h"
#include "model/skill/SkillModel.h"
#include "model/user/UserModel.h"

using namespace battle;

namespace {

std::string speedUpKey() {
    return accountKey("KEY_BATTLE_SPEEDUP");
}

void parseDialogs(std::string_view table, eng::Dictionary& dialogs) {
    // Rows with the same first column form one list in table order: three rows under 7 give dialog
    // 7 three lines.
    for (auto& row : CSVDecoder::create(table)->getData())
        listUnder(dialogs, row[0].key())->add(createRecord<BattleDialogInfo>(row));
}

}  // namespace

BattleModel* battles() {
    return models()->getBattleModel();
}

bool BattleModel::init() {
    m_speedUp = eng::Settings::shared().getBool(speedUpKey());
    loadData();
    return Model::init();
}

void BattleModel::loadData() {
    loadRecords<SceneInfo>("data/scene/scene_info", m_scenes);
    parseDialogs("data/dialog/battle_dialogue", m_battleDialogs);
    parseDialogs("data/dialog/unit_dialogue", m_unitDialogs);
}

// --- the current battle ---

void BattleModel::parseInfo(const std::vector<uint8_t>& record) {
    // The fixed fields take 13 bytes: scene 4, map 4, grade 1, winner 1, and the counts of forces
    // 1 and actions 2. A record of 9 bytes passes this test, so the old battle is gone before the
    // reader gives up.
    constexpr size_t kEmptyRecord = 8;
    if (record.size() <= kEmptyRecord) return;
    cleanup();
    m_battleInfo = readBinaryRecord({reinterpret_cast<const char*>(record.data()), record.size()});
    if (!m_battleInfo) return eng::log("a battle record ends too early, after %d bytes", int(record.size()));
    m_battleInfo->validBattleData();
}

void BattleModel::parseInfo(const Json::Value& record) {
    if (JsonView(record).empty()) return;
    cleanup();
    m_battleInfo = readJsonRecord(record);
    m_battleInfo->validBattleData();
}

void BattleModel::cleanup() {
    m_battleInfo = nullptr;
    m_settlementInfo = nullptr;
    m_battleType = kBattleNormal;
    m_isShowResult = m_isShowStart = true;
}

// --- skills, scenes and dialogs ---

void BattleModel::parseSkill(uint32_t resourceId, std::string_view path) {
    const eng::Files& files = eng::Files::shared();
    if (getSkillByResource(resourceId) || !files.exists(path)) return;
    std::string text = files.readText(path);
    if (text.empty()) return;
    Json::Value presentation = parseJson(text);
    // JsonCpp cannot index an array or a number by name, so anything but an object gives way to an
    // empty one before `sid` is set.
    if (!presentation.isObject()) presentation = Json::objectValue;
    presentation["sid"] = resourceId;
    m_skills.set(int32_t(resourceId), createRecord<Skill>(JsonView(presentation)));
}

Skill* BattleModel::getSkillByResource(uint32_t resourceId) const {
    return m_skills.get<Skill>(int32_t(resourceId));
}

Skill* BattleModel::getSkill(uint32_t skillId) const {
    // Skill 0, which `checkSkill` puts in place of a skill it cannot show, bypasses the table.
    if (skillId == 0) return getSkillByResource(0);
    auto* skill = models()->getSkillModel()->getSkill(skillId);
    return skill ? getSkillByResource(skill->getResId()) : nullptr;
}

SceneInfo* BattleModel::getSceneInfo(uint32_t sceneId) const {
    return m_scenes.get<SceneInfo>(int32_t(sceneId));
}

eng::Array* BattleModel::getBattleDialog() const {
    return m_battleInfo ? m_battleDialogs.get<eng::Array>(int32_t(m_battleInfo->map)) : nullptr;
}

eng::Array* BattleModel::getUnitDialog(uint32_t dialogId) const {
    return m_unitDialogs.get<eng::Array>(int32_t(dialogId));
}

// --- speed ---

bool BattleModel::canSpeedUp() const {
    return player()->getMonthCard() ||
           models()->getUserModel()->checkPrivilegeType(user_zelk::kPrivilegeBattleSpeed);
}

void BattleModel::setSpeedUp(bool on) {
    // Only switching on needs the right; switching off is open to everyone.
    if (on && !canSpeedUp()) return tip("CantSpeedUp");
    if (on == m_speedUp) return;
    m_speedUp = on;
    eng::Settings::shared().setBool(speedUpKey(), on);
    eng::Settings::shared().flush();
}

float BattleModel::getBattleSpeed() const {
    // Asks `getSpeedUp` and not the stored choice, so a lapsed right brings back the normal speed
    // while the setting stays.
    float speed = configFloat(getSpeedUp() ? "battle_speed_up" : "battle_speed_normal");
    return speed > 0 ? speed : 1;
}
