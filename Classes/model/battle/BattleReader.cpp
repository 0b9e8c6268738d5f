/*
 * Turns a recorded battle, from packed bytes or from JSON, into the same tree: a `BattleInfo` with
 * its forces, units, actions and their results. Each reader owns one `BattleInfo`, fills it while
 * walking the record and hands it out at the end, so a reader serves a single record. Both let
 * `Action::ofType` and `Result::ofType` choose the class, then cast the object to learn which
 * fields to read. The binary reader depends on the order of its reads, while the JSON reader looks
 * fields up by name.
 */
#include "model/battle/BattleReader.h"

#include "core/ByteReader.h"
#include "core/Log.h"

namespace battle {

namespace {

using eng::as;
using eng::Ref;

/// A skill's target is one byte: the position, and above it two bits of mode.
constexpr int kPositionBits = 6;
// The mask is 63, so a target byte of 130 splits into position 130 & 63 = 2 and mode 130 >> 6 = 2.
constexpr uint8_t kPositionMask = (1 << kPositionBits) - 1;

/// Numbers are unsigned with their lowest byte first, and each list follows its count.
class BinaryReader {
public:
    explicit BinaryReader(std::string_view bytes) : m_bytes(bytes) {}

    // Each read moves on through the bytes, so the statements must keep the order of the record.
    // Single fields do not test for the end of the bytes; the failure is remembered by `m_bytes`,
    // and the test after the lists drops the half-filled battle.
    Ref<BattleInfo> parseInfo() {
        m_info->scene = u32();
        m_info->map = u32();
        m_info->grade = u8();
        m_info->winner = u8();
        // A battle that is not won keeps no grade, whatever the record says. The grade comes
        // before the winner, so this has to wait until both are read.
        if (!m_info->isWon()) m_info->grade = 0;
        repeat(u8(), [&] { parseForce(); });
        repeat(u16(), [&] { parseAction(); });
        if (m_bytes.failed()) return nullptr;
        return m_info;
    }

private:
    // The factor travels as a whole number: 25000 gives 2.5. The JSON form has a scale of its own,
    // where 2500 gives the same.
    static constexpr float kFactorUnit = 10'000;
    // Bits of one byte that can be combined: 5 is a critical blow that is also blocked.
    enum DamageFlag { kCritical = 1, kDodge = 2, kBlock = 4 };

    uint8_t u8() { return m_bytes.byte(); }
    uint16_t u16() { return m_bytes.number<uint16_t>(); }
    uint32_t u32() { return m_bytes.number<uint32_t>(); }
    // Only the byte 1 means true; 2 or 255 gives false.
    bool flag() { return u8() == 1; }
    // The count is read once, before the first entry. Testing for failure on each round ends a
    // list soon after the bytes run out, where a count of 65535 would otherwise go on adding blank
    // entries.
    void repeat(unsigned count, auto read) {
        while (count-- && !m_bytes.failed()) read();
    }

    void parseForce() {
        auto* force = eng::create<BattleForce>();
        force->id = u8();
        // The inner call reads the length first, so a name has at most 255 bytes.
        force->name = m_bytes.bytes(u8());
        force->speed = u32();
        force->user_id = u32();
        force->is_mob = flag();
        force->level = u16();
        m_info->forces->add(force);
        repeat(u8(), [&] { parseUnit(force); });
    }

    void parseUnit(BattleForce* force) {
        auto* unit = eng::create<BattleUnit>();
        // Units of all forces share one list, so this link is what tells the sides apart later, as
        // in `checkUnit`.
        unit->force = force;
        unit->id = u8();
        unit->sid = u32();
        unit->level = u16();
        unit->maxHp = u32();
        unit->hp = u32();
        unit->position = u8();
        unit->extra = u8();
        unit->fight_factor = float(u32()) / kFactorUnit;
        unit->is_boss = flag();
        unit->dress_id = u32();
        unit->is_show = flag();
        unit->is_life = flag();
        eng::log("parse battle unit:id %d, sid %d, dressid %d, position:%d, is_show:%d, is_life:%d", unit->id,
                 unit->sid, unit->dress_id, unit->position, unit->is_show, unit->is_life);
        m_info->units->add(unit);
    }

    void parseAction() {
        Ref<Action> action = Action::ofType(u8());
        // Only the known types bring an actor byte. After an unknown one the count of results
        // follows at once, and reading an actor there would shift every later field by one byte.
        if (action->type >= kActionAttack && action->type <= kActionBuff) action->actor = u8();
        if (auto* skill = as<ActionSkill>(action.get())) {
            skill->skill_id = u32();
            uint8_t target = u8();
            skill->position = target & kPositionMask;
            skill->positionMode = target >> kPositionBits;
            parseCoactors(*skill);
        } else if (auto* tick = as<ActionBuff>(action.get())) {
            tick->buff_id = u32();
        }
        repeat(u8(), [&] { action->addResult(parseResult()); });
        m_info->actions->add(action);
    }

    void parseCoactors(ActionSkill& skill) {
        // The list may name the actor as well; `checkSkill` takes it out afterwards.
        repeat(u8(), [&] { skill.coactors.push_back(u8()); });
    }

    Ref<Result> parseResult() {
        Ref<Result> result = Result::ofType(u8());
        // An unknown result is its type byte alone, so the next entry starts right behind it.
        if (result->type >= kResultDamage && result->type <= kResultRevive) result->actor = u8();
        if (auto* hit = as<ResultDamage>(result.get())) {
            hit->damage = u32();
            uint8_t flags = u8();
            hit->is_critical = flags & kCritical;
            hit->is_dodge = flags & kDodge;
            hit->is_block = flags & kBlock;
        } else if (auto* buff = as<ResultBuff>(result.get())) {
            // Adding and removing a buff share this layout, so the cast to their common base
            // serves both.
            buff->buff_id = u32();
        } else if (auto* heal = as<ResultHeal>(result.get())) {
            heal->heal = u32();
            heal->is_critical = flag();
        } else if (auto* dialog = as<ResultDialog>(result.get())) {
            dialog->dialog_id = u32();
        } else if (auto* revival = as<ResultRevive>(result.get())) {
            revival->reviveHp = u32();
        }
        return result;
    }

    eng::ByteReader m_bytes;
    Ref<BattleInfo> m_info = eng::create<BattleInfo>();
};

class JsonReader {
public:
    Ref<BattleInfo> parseInfo(JsonView record) {
        m_info->scene = record["scene"];
        m_info->map = record["map"];
        m_info->grade = record["grade"];
        m_info->winner = record["winner"];
        for (JsonView force : record["forces"]) parseForce(force);
        for (JsonView action : record["actions"]) parseAction(action);
        return m_info;
    }

private:
    static constexpr float kFactorUnit = 1000;

    void parseForce(JsonView data) {
        auto* force = eng::create<BattleForce>();
        force->id = data["id"];
        force->name = data["name"].text();
        force->speed = data["speed"];
        force->user_id = data["user_id"];
        force->is_mob = data["is_mob"];
        force->level = data["level"];
        m_info->forces->add(force);
        for (JsonView unit : data["units"]) parseUnit(unit, force);
    }

    void parseUnit(JsonView data, BattleForce* force) {
        auto* unit = eng::create<BattleUnit>();
        unit->force = force;
        unit->id = data["id"];
        unit->sid = data["sid"];
        unit->position = data["position"];
        unit->level = data["level"];
        // This form has a single number for health, so a unit starts with its full health.
        unit->maxHp = unit->hp = data["hp"];
        unit->fight_factor = data["fight_factor"].value<float>() / kFactorUnit;
        unit->is_boss = data["is_boss"];
        data["is_show"].to(unit->is_show);
        unit->dress_id = data["dress_id"];
        m_info->units->add(unit);
    }

    void parseAction(JsonView data) {
        Ref<Action> action = Action::ofType(data["type"]);
        // Set for unknown types too: a field found by name cannot shift the ones after it.
        action->actor = data["actor"];
        if (auto* skill = as<ActionSkill>(action.get())) {
            skill->skill_id = data["skill_id"];
            // In this form the position keeps the bits of the mode.
            skill->position = data["position"];
            // A value of 130 gives mode 2 as in the binary form, but `position` stays 130 instead
            // of 2.
            skill->positionMode = skill->position >> kPositionBits;
            parseCoactors(data["coactors"], *skill);
        } else if (auto* tick = as<ActionBuff>(action.get())) {
            tick->buff_id = data["buff_id"];
        }
        for (JsonView result : data["results"]) action->addResult(parseResult(result));
        m_info->actions->add(action);
    }

    static void parseCoactors(JsonView ids, ActionSkill& skill) {
        for (JsonView id : ids) skill.coactors.push_back(id.value<uint32_t>());
    }

    static Ref<Result> parseResult(JsonView data) {
        Ref<Result> result = Result::ofType(data["type"]);
        result->actor = data["actor"];
        if (auto* hit = as<ResultDamage>(result.get())) {
            hit->damage = data["damage"];
            hit->is_critical = data["is_critical"];
            hit->is_dodge = data["is_dodge"];
            hit->is_block = data["is_block"];
        } else if (auto* buff = as<ResultBuff>(result.get())) {
            buff->buff_id = data["buff_id"];
        } else if (auto* heal = as<ResultHeal>(result.get())) {
            heal->heal = data["heal"];
            heal->is_critical = data["is_critical"];
        } else if (auto* dialog = as<ResultDialog>(result.get())) {
            dialog->dialog_id = data["dialog_id"];
        } else if (auto* revival = as<ResultRevive>(result.get())) {
            revival->reviveHp = data["reviveHp"];
        }
        return result;
    }

    Ref<BattleInfo> m_info = eng::create<BattleInfo>();
};

}  // namespace

Ref<BattleInfo> readBinaryRecord(std::string_view bytes) {
    return BinaryReader(bytes).parseInfo();
}

Ref<BattleInfo> readJsonRecord(JsonView record) {
    return JsonReader().parseInfo(record);
}

}  // namespace battle
