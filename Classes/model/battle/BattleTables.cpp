/*
 * Fills the records for scenes, dialog lines and the look of skills from table rows and JSON. A
 * skill brings its blows along as a list of `DmgDelay`s and links to its entry in the skill table,
 * which must therefore be loaded before `Skill::load` runs.
 */
#include "model/battle/BattleTables.h"

#include "core/Text.h"
#include "managers/DataManager.h"
#include "model/skill/SkillModel.h"

namespace battle {

namespace {

// 500 becomes 0.5. The sign survives, so a negative delay can still mark a step to leave out.
float seconds(JsonView milliseconds) {
    return milliseconds.value<float>() / 1000;
}

}  // namespace

void SceneInfo::load(const TableRow& row) {
    id = row[0];
    effectId = row[1];
    backgroundId = row[2];
}

void BattleDialogInfo::load(const TableRow& row) {
    row[1].to(m_direction);
    m_warriorId = row[2];
    // A table cell spells a line break as a backslash and an n.
    m_content = eng::replaceAll(row[3], "\\n", "\n");
}

eng::Array* listUnder(eng::Dictionary& lists, int32_t key) {
    if (!lists.get(key)) lists.set(key, eng::Array::create());
    return lists.get<eng::Array>(key);
}

void DmgDelay::load(JsonView blow) {
    // 30 becomes 0.3; a blow without a percentage counts as 100 and shows the whole damage.
    percent = blow["percent"].value(100.0f) / 100;
    delay = seconds(blow["delay"]);
}

void Skill::load(JsonView presentation) {
    sid = presentation["sid"];
    screen_cover = presentation["screen_cover"];
    action = presentation["action"];
    presentation["visible"].to(visible);
    effect_type = presentation["effect_type"];
    skill_type = presentation["skill_type"];
    // Appends to the list, so a second `load` on the same object would double the blows.
    for (JsonView blow : presentation["dmg_delay"]) dmg_delay->add(createRecord<DmgDelay>(blow));
    skill_delay = seconds(presentation["skill_delay"]);
    effect_delay = seconds(presentation["effect_delay"]);
    unit_effect_delay = seconds(presentation["unit_effect_delay"]);
    unit_delay = seconds(presentation["unit_delay"]);
    buff_delay = seconds(presentation["buff_delay"]);
    skill_layer = presentation["skill_layer"];
    effect_layer = presentation["effect_layer"];
    unit_effect_layer = presentation["unit_effect_layer"];
    unit_effect_num = presentation["unit_effect_num"];

    m_skillInfo = models()->getSkillModel()->getSkill(sid);
    if (!m_skillInfo) m_skillInfo = skill::Skill::create();
}

}  // namespace battle
