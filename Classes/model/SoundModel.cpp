/*
 * Builds lists of sounds from the tables in init() and, for an event of the game, posts the
 * fitting ones as "play sfx". The event lists are found by a text key made of owner, number and
 * action. Callers pass the id of a warrior or skill, which is first translated to its figure or
 * animation number, because the lists are keyed by that. A lookup that finds nothing gives null,
 * and the playing methods then post nothing. The joint skills come from SkillModel, whose table
 * must be loaded before init() runs here.
 */
#include "model/SoundModel.h"

#include <algorithm>
#include <iterator>

#include "core/EventCenter.h"
#include "core/Format.h"
#include "core/Log.h"
#include "core/Text.h"
#include "files/Files.h"
#include "managers/DataManager.h"
#include "model/skill/SkillModel.h"
#include "model/warrior/WarriorModel.h"

using namespace eng;
using sound::Sound;

namespace {

/// What the sounds of skills belong to, as the tables name it.
constexpr std::string_view SoundTypeName[] = {"unit", "buff", "skill", "effect", "unit_effect", ""};

// The form has to fit the type of the id: "%s" first for a text, "%u" for a number. Both give the
// same key, so owner 12, number 3 and action "hit" make "12_3_hit" when storing as well as when
// looking up.
template <class Id>
std::string eventKey(const char* form, Id id, uint32_t number, std::string_view action) {
    return format(form, id, number, action);
}

std::string eventKey(const Sound& sound) {
    return eventKey("%s_%u_%s", sound.getSid(), sound.getIdx(), sound.getAction());
}

// The list is made with its first sound, so no list stored here is ever empty. Further sounds
// under the same key are appended in table order.
template <class Key>
void addTo(Dictionary& lists, const Key& key, Sound* sound) {
    auto list = lists.get<Array>(key);
    if (!list) lists.set(key, list = Array::create());
    list->add(sound);
}

// May run several times on the same lists: rows with a known key join the sounds already there.
// Without hasDuration the sixth column is never read, so the table need not have it.
void loadUnitTable(Dictionary& lists, std::string_view table, std::string_view folder, bool hasDuration) {
    for (auto& row : CSVDecoder::create(table)->getData()) {
        Sound* sound = Sound::create(sound::kUnit, row, folder, hasDuration);
        addTo(lists, eventKey(*sound), sound);
    }
}

warrior::WarriorBaseInfo* findWarrior(uint32_t warriorId) {
    return warriors()->getWarriorBaseByWID(warriorId);
}

// The sounds of a warrior or a skill in one of the lists; null for an unknown one.

Array* ofWarrior(const Dictionary& lists, uint32_t warriorId, uint32_t number, std::string_view action) {
    // The warrior's id serves only to find its figure number. Warriors without a figure of their
    // own all look under owner 0.
    auto warrior = findWarrior(warriorId);
    return warrior ? lists.get<Array>(eventKey("%u_%u_%s", warrior->getResId(), number, action)) : nullptr;
}

Array* ofSkill(const Dictionary& lists, uint32_t skillId, uint32_t number, std::string_view action) {
    // As with warriors, the animation number is the owner in the key, so skills that share an
    // animation share their sounds.
    auto skill = models()->getSkillModel()->getSkill(skillId);
    return skill ? lists.get<Array>(eventKey("%u_%u_%s", skill->getResId(), number, action)) : nullptr;
}

uint32_t toId(std::string_view text) {
    return uint32_t(toInteger(text));
}

}  // namespace

Sound* Sound::create(int type, std::string sid, uint32_t idx, std::string name) {
    auto sound = make<Sound>();
    sound->m_type = type;
    sound->m_sid = std::move(sid);
    sound->m_idx = idx;
    sound->m_name = std::move(name);
    return sound;
}

Sound* Sound::create(int type, const TableRow& row, std::string_view folder, bool hasDuration) {
    auto sound = create(type, row[0].text(), row[1], std::string(folder) + row[2].text());
    // The tables count in milliseconds, the record in seconds: 1500 becomes 1.5. The cast comes
    // before the division to keep the fraction.
    sound->m_delay = float(row[3].value<int>()) / 1000;
    sound->m_action = row[4].text();
    if (hasDuration) sound->m_duration = float(row[5].value<int>()) / 1000;
    return sound;
}

SoundModel* sounds() {
    return models()->getSoundModel();
}

bool SoundModel::init() {
    ReleasePool pool;
    loadUnitTable(m_unitSounds, "data/voice/unitAction", "skill/", false);
    loadSkillEffects();
    for (auto& row : CSVDecoder::create("data/skill/skill_kill")->getData()) {
        uint32_t idx = row[1];
        std::string sid = row[0].text();
        // The file name follows from owner and number: "12" and 3 give "unit/12_3.mp3". The list
        // is keyed by the owner alone, so that playSkillKillSound() can choose among all its
        // voices.
        addTo(m_killVoices, sid, Sound::create(sound::kKill, sid, idx, format("unit/%s_%u.mp3", sid, idx)));
    }
    loadSpecialSkills();
    for (auto& row : CSVDecoder::create("data/skill/skill_no_sound")->getData())
        m_silentSkills.insert(row[0]);
    // One path per key; these are plain texts, not Sound records, and getLocalSound() hands them
    // out without playing them.
    for (auto& row : CSVDecoder::create("data/voice/local_voice")->getData())
        m_localVoices.set(row[0], String::create(format("local/%s", row[1].text())));
    for (auto& row : CSVDecoder::create("data/voice/animationSound")->getData()) {
        Sound* sound = Sound::create(sound::kAnimation, row, "animation/");
        // The number is left out of this key, so all rows for one skeleton and movement play
        // together.
        std::string key = format("%s_%s", sound->getSid(), sound->getAction());
        log("%s", key.c_str());
        addTo(m_animationSounds, key, sound);
    }
    // These rows are appended after those of the tables above. As getUnitSound() takes the last of
    // a list, a warrior's talk comes before other sounds with the same key, so the order of
    // loading matters.
    loadUnitTable(m_unitSounds, "data/warrior/warrior_talk", "warrior_talk/", true);
    return Model::init();
}

void SoundModel::loadSkillEffects() {
    // Stands in the same order as SoundTypeName, whose positions index it: "buff" is at 1 and
    // leads to m_buffSounds. Change both together.
    Dictionary* const lists[] = {&m_unitSounds,   &m_buffSounds,       &m_skillSounds,
                                 &m_effectSounds, &m_unitEffectSounds, &m_killVoices};
    // A row that names no known type goes with the rows before it.
    Dictionary* list = nullptr;
    for (auto& row : CSVDecoder::create("data/skill/skillEffect")->getData()) {
        int type = sound::kUnit;
        if (row.size() > 6) {
            auto name =
                std::find(std::begin(SoundTypeName), std::end(SoundTypeName), std::string_view(row[6]));
            bool isKnown = name != std::end(SoundTypeName);
            type = isKnown ? int(name - std::begin(SoundTypeName)) : 0;
            if (isKnown) list = lists[type];
        }
        Sound* sound = Sound::create(type, row, "skill/");
        // Until a row has named a known type there is no list, and the sounds of such rows are
        // dropped.
        if (list) addTo(*list, eventKey(*sound), sound);
    }
}

void SoundModel::loadSpecialSkills() {
    auto skills = Array::create();
    models()->getSkillModel()->getSpecialSkills(skills);
    for (auto skill : skills->each<skill::Skill>()) {
        for (uint32_t partner : {skill->wid1, skill->wid2, skill->wid3}) {
            std::string name = format("unit/mix/%u.mp3", partner);
            // A partner of 0 is an unused place in the skill. Files that are not there are left
            // out now, so that playing never picks one of them.
            if (!partner || !Files::shared().exists("sounds/sfx/" + name)) continue;
            // The key is a number here, while the kill voices use a text; playSpecialSkillSound()
            // must look up with the same kind. It passes the figure number, so the partners are
            // matched as figures, not as warrior ids.
            addTo(m_specialSkillVoices, int32_t(partner),
                  Sound::create(sound::kSpecialSkill, format("%u", partner), 0, name));
        }
    }
}

// --- playing ---

void SoundModel::sendNotificationToPlay(const Array* sounds) {
    if (!sounds) return;
    // Every sound of the event is posted at once; the delay travels in the record and is not
    // waited for here.
    for (Object* sound : *sounds) EventCenter::shared().post("play sfx", sound);
}

void SoundModel::playOneOf(const Array* sounds, uint32_t index) {
    if (!sounds) return;
    // The default index ~0u lies past the end of any list and so leads to the random choice. With
    // three voices, 0 to 2 pick a fixed one and 3 a random one.
    EventCenter::shared().post("play sfx", index < sounds->count() ? sounds->at(index) : sounds->random());
}

void SoundModel::playUnitSound(uint32_t warriorId, uint32_t number, std::string_view action) {
    sendNotificationToPlay(ofWarrior(m_unitSounds, warriorId, number, action));
}

Sound* SoundModel::getUnitSound(uint32_t warriorId, uint32_t number, std::string_view action) const {
    auto sounds = ofWarrior(m_unitSounds, warriorId, number, action);
    return sounds ? as<Sound>(sounds->last()) : nullptr;
}

void SoundModel::playBuffSound(uint32_t skillId, uint32_t number, std::string_view action) {
    sendNotificationToPlay(ofSkill(m_buffSounds, skillId, number, action));
}

void SoundModel::playSkillSound(uint32_t skillId, uint32_t number, std::string_view action) {
    sendNotificationToPlay(ofSkill(m_skillSounds, skillId, number, action));
}

void SoundModel::playUnitEffSound(uint32_t skillId, uint32_t number, std::string_view action) {
    sendNotificationToPlay(ofSkill(m_unitEffectSounds, skillId, number, action));
}

// The effect is itself the owner in the key; no table is asked to translate it.
void SoundModel::playEffectSound(std::string_view effect, uint32_t number, std::string_view action) {
    sendNotificationToPlay(m_effectSounds.get<Array>(eventKey("%s_%u_%s", effect, number, action)));
}

void SoundModel::playEffectSound(uint32_t effect, uint32_t number, std::string_view action) {
    playEffectSound(format("%u", effect), number, action);
}

void SoundModel::playCommonEffectSound(std::string_view action, uint32_t number) {
    // Common effects are listed under the owner "effect": action "hit" with number 2 is looked up
    // as "effect_2_hit".
    playEffectSound("effect", number, action);
}

void SoundModel::playUnitSound(std::string_view warriorId, uint32_t number, std::string_view action) {
    playUnitSound(toId(warriorId), number, action);
}

void SoundModel::playBuffSound(std::string_view skillId, uint32_t number, std::string_view action) {
    playBuffSound(toId(skillId), number, action);
}

void SoundModel::playSkillSound(std::string_view skillId, uint32_t number, std::string_view action) {
    playSkillSound(toId(skillId), number, action);
}

void SoundModel::playUnitEffSound(std::string_view skillId, uint32_t number, std::string_view action) {
    playUnitEffSound(toId(skillId), number, action);
}

void SoundModel::playSkillKillSound(uint32_t warriorId, uint32_t index) {
    if (auto warrior = findWarrior(warriorId))
        playOneOf(m_killVoices.get<Array>(format("%u", warrior->getResId())), index);
}

void SoundModel::playSpecialSkillSound(uint32_t warriorId, uint32_t index) {
    if (auto warrior = findWarrior(warriorId))
        playOneOf(m_specialSkillVoices.get<Array>(int32_t(warrior->getResId())), index);
}

bool SoundModel::isSkillNoSound(uint32_t skillId) const {
    auto skill = models()->getSkillModel()->getSkill(skillId);
    // The set holds animation numbers, not skill ids, so one entry silences every skill with that
    // animation. An unknown skill does not count as silent.
    return skill && m_silentSkills.contains(skill->getResId());
}

String* SoundModel::getLocalSound(std::string_view key) const {
    return m_localVoices.get<String>(key);
}

void SoundModel::playAnimationSound(std::string_view key) {
    sendNotificationToPlay(m_animationSounds.get<Array>(key));
}
