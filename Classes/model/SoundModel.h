#pragma once

#include <set>
#include <string>
#include <string_view>

#include "core/Values.h"
#include "model/Model.h"
#include "model/ValueObjcet.h"

namespace sound {

/// Which table a sound comes from, or what it belongs to there.
enum soundType { kUnit = 1, kKill = 6, kSpecialSkill = 7, kAnimation = 8 };

/// One sound of an event: an effect file with the time until it starts and the time it may play.
class Sound : public ValueObjcet {
public:
    static Sound* create(int type, std::string sid, uint32_t idx, std::string name);
    /// The columns of all sound tables: owner, number, file, delay, event and, in most, the duration.
    static Sound* create(int type, const TableRow& row, std::string_view folder, bool hasDuration = true);

    virtual int getType() const { return m_type; }
    virtual const std::string& getSid() const { return m_sid; }
    virtual uint32_t getIdx() const { return m_idx; }
    /// Below the folder of the effects.
    virtual const std::string& getName() const { return m_name; }
    /// In seconds, like the duration, which is 0 for a sound that plays to its end.
    virtual float getDelay() const { return m_delay; }
    virtual const std::string& getAction() const { return m_action; }
    virtual float getDuration() const { return m_duration; }

private:
    int m_type = 0;
    std::string m_sid;
    uint32_t m_idx = 0;
    std::string m_name;
    float m_delay = 0;
    std::string m_action;
    float m_duration = 0;
};

}  // namespace sound

/// Knows which sounds belong to an event, and has them played by posting "play sfx". What is unknown makes no
/// sound. Warriors and skills are named by their game ids.
class SoundModel : public Model {
public:
    bool init() override;

    void playUnitSound(uint32_t warriorId, uint32_t number, std::string_view action);
    /// The last one listed, null without any.
    sound::Sound* getUnitSound(uint32_t warriorId, uint32_t number, std::string_view action) const;
    void playBuffSound(uint32_t skillId, uint32_t number, std::string_view action);
    void playSkillSound(uint32_t skillId, uint32_t number, std::string_view action);
    void playUnitEffSound(uint32_t skillId, uint32_t number, std::string_view action);
    void playEffectSound(std::string_view effect, uint32_t number, std::string_view action);
    void playEffectSound(uint32_t effect, uint32_t number, std::string_view action);
    void playCommonEffectSound(std::string_view action, uint32_t number);
    // The ids as texts; their leading digits count.
    void playUnitSound(std::string_view warriorId, uint32_t number, std::string_view action);
    void playBuffSound(std::string_view skillId, uint32_t number, std::string_view action);
    void playSkillSound(std::string_view skillId, uint32_t number, std::string_view action);
    void playUnitEffSound(std::string_view skillId, uint32_t number, std::string_view action);

    /// Without the index, or with one past the last voice, one is picked at random.
    void playSkillKillSound(uint32_t warriorId, uint32_t index = ~0u);
    void playSpecialSkillSound(uint32_t warriorId, uint32_t index = ~0u);
    bool isSkillNoSound(uint32_t skillId) const;

    /// The voice that speaks a localised text, null when there is none.
    eng::String* getLocalSound(std::string_view key) const;
    /// The key is the animation's skeleton and movement, joined by "_".
    void playAnimationSound(std::string_view key);

private:
    void loadSkillEffects();
    void loadSpecialSkills();
    void sendNotificationToPlay(const eng::Array* sounds);
    void playOneOf(const eng::Array* sounds, uint32_t index);

    eng::Dictionary m_unitSounds, m_buffSounds, m_skillSounds, m_effectSounds, m_unitEffectSounds;
    eng::Dictionary m_killVoices, m_specialSkillVoices;
    std::set<uint32_t> m_silentSkills;
    eng::Dictionary m_localVoices, m_animationSounds;
};

SoundModel* sounds();
