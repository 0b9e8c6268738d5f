#pragma once

#include "core/Array.h"
#include "core/Geometry.h"
#include "model/ValueObjcet.h"
#include "model/warrior/SoulInfo.h"
#include "model/warrior/WarriorCurInfo.h"

/// What the player may give to a destiny: a warrior of his, or his souls of one, and how many of that he has
/// put in so far. Posts "destiny warrior add" for each one, and "destiny warrior update" when a number is
/// set.
class DestinyWarriorData : public ValueObjcet {
public:
    /// A warrior, or with `isWarrior` false souls, of which there are none yet.
    static DestinyWarriorData* create(warrior::WarriorBaseInfo* base, bool isWarrior = true);
    static DestinyWarriorData* create(warrior::WarriorCurInfo* warrior);
    static DestinyWarriorData* create(warrior::SoulInfo* souls);

    /// The warrior's, also for souls.
    uint32_t getID() const { return m_id; }
    eng::Color3 getColor() const { return m_color; }
    warrior::WarriorGrade getGrade() const { return m_grade; }
    bool getIsWarrior() const { return m_isWarrior; }
    const std::string& getName() const { return m_name; }
    /// The number of its picture.
    uint32_t getAvatarId() const { return m_avatarId; }

    uint32_t getCount() const { return m_count; }
    void setCount(uint32_t count);
    int32_t getAdded() const { return m_added; }
    void fixAdd(int32_t added);
    int32_t getRemain() const { return int32_t(m_count) - m_added; }
    /// Puts one more in. Warriors of the line-up stay.
    void add();

private:
    std::string m_name;
    eng::Color3 m_color;
    uint32_t m_id = 0, m_avatarId = 0, m_count = 0;
    int32_t m_added = 0;
    warrior::WarriorGrade m_grade{};
    bool m_isWarrior = true;
};

/// What is put in, as the server takes it.
struct DestinyOffer {
    explicit DestinyOffer(const eng::Array* candidates);

    Json::Value warriors{Json::arrayValue}, souls{Json::arrayValue};
};
