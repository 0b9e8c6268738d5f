// The records of the faction contest.
#pragma once

#include <string>

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace Force {

/// The phase of the contest. From 10 to 22 o'clock the last three take turns, an hour each.
enum ForceType : int { kForceNone = 0, kForcePrepare = 1, kForceFight = 2, kForceResult = 3 };

/// A side as the winner or as what was bet on.
enum Side : uint32_t { kSideNone = 0, kSideLeft = 1, kSideRight = 2 };

/// A type of talent, and what it adds in a contest that favours it.
class ForceBaseInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getID() const { return m_id; }
    /// The key of its name.
    const std::string& getDes() const { return m_des; }
    int32_t getType() const { return m_type; }
    int32_t getRate() const { return m_rate; }
    int32_t getBase() const { return m_base; }
    int32_t getAddBase() const { return m_addBase; }
    int32_t getMaxRate() const { return m_maxRate; }
    /// What it adds for a warrior who has it that many times.
    int32_t getValue(uint32_t times) const { return int32_t(m_base + (times - 1) * m_addBase); }

private:
    uint32_t m_id = 0;
    std::string m_des;
    int32_t m_type = 0, m_rate = 0, m_base = 0, m_addBase = 0, m_maxRate = 0;
};

/// A talent of the warrior whom the player has sent.
class ForceTalentInfo : public ValueObjcet {
public:
    ForceTalentInfo(uint32_t typeId, uint32_t times) : m_typeId(typeId), m_times(times) {}

    uint32_t getTypeID() const { return m_typeId; }
    uint32_t getTimes() const { return m_times; }

private:
    uint32_t m_typeId, m_times;
};

/// One warrior of a side's line-up.
class FormationInfo : public ValueObjcet {
public:
    void load(JsonView warrior);
    /// The side is shown with this warrior's head.
    bool isHead() const { return pstatus == 2; }

    uint16_t lv = 0;
    uint8_t pid = 0, pstatus = 0;
    uint32_t wid = 0;
};

class VSPlayer : public ValueObjcet {
public:
    bool isWin = false;
    /// As FormationInfo, by position.
    const eng::Ref<eng::Array> formation = eng::Array::create();
};

/// Today's match.
class VSInfo : public ValueObjcet {
public:
    /// 0 on a day without a contest.
    uint32_t todayId = 0;
    uint32_t win = kSideNone, betState = kSideNone;
    const eng::Ref<VSPlayer> left = eng::create<VSPlayer>(), right = eng::create<VSPlayer>();
    uint32_t lServerId = 0, rServerId = 0;
    std::string lName, rName;
    uint32_t lLv = 0, rLv = 0;
    uint32_t lHeadWid = 0, rHeadWid = 0;
    /// The warrior whom the player has sent, or 0.
    uint32_t betWid = 0;
    /// The type of talent that this contest favours, or 0.
    uint32_t addType = 0;
};

}  // namespace Force
