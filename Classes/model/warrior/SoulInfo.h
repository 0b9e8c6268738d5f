#pragma once

#include "model/warrior/BaseInfo.h"
#include "utils/Json.h"

namespace warrior {

/// A stack of souls of one warrior. Posts "update soulInfo".
class SoulInfo : public ValueObjcet {
public:
    static SoulInfo* create(uint32_t warriorId = 0, uint32_t num = 0);
    /// Takes the members that the object has, and finds the warrior's row.
    void load(JsonView soul);

    uint32_t getWid() const { return m_wid; }
    uint32_t getNum() const { return m_num; }
    void setNum(uint32_t num) { m_num = num; }
    /// Seconds for which soul hunters cannot take from it.
    uint32_t getHpts() const { return m_protectedSeconds; }
    /// Null for a warrior that the tables do not know.
    WarriorBaseInfo* getBaseInfo() const { return m_base; }
    void setBaseInfo(WarriorBaseInfo* base) { m_base = base; }
    /// 0 without a row.
    WarriorGrade getColorGrade() const { return m_base ? m_base->getColorGrade() : WarriorGrade(); }

private:
    uint32_t m_wid = 0, m_num = 0, m_protectedSeconds = 0;
    eng::Ref<WarriorBaseInfo> m_base;
};

/// Whether the souls of a warrior can be exchanged: at any time, or during the activity.
class SoulExchangeInfo : public ValueObjcet {
public:
    static SoulExchangeInfo* create(uint32_t warriorId, uint32_t rate, bool canExchange, bool haveCondition,
                                    bool activityExchange, bool activityCondition, bool showSpecialTip);

    uint32_t getWid() const { return m_wid; }
    uint32_t getExchangeRate() const { return m_rate; }
    bool getCanExchange() const { return m_canExchange; }
    /// The conditions say that the player must own the warrior.
    bool getHaveCondition() const { return m_haveCondition; }
    bool getActivityExchange() const { return m_activityExchange; }
    bool getActivityCondition() const { return m_activityCondition; }
    bool getShowSpecialTip() const { return m_showSpecialTip; }

private:
    uint32_t m_wid = 0, m_rate = 0;
    bool m_canExchange = false, m_haveCondition = false;
    bool m_activityExchange = false, m_activityCondition = false, m_showSpecialTip = false;
};

}  // namespace warrior
