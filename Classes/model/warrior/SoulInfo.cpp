/*
 * Creates the records for soul stacks and their exchange rules. A stack is tied to its warrior's
 * row through the id, in `create` as well as in `load`.
 */
#include "model/warrior/SoulInfo.h"

#include "model/warrior/WarriorModel.h"

namespace warrior {

SoulInfo* SoulInfo::create(uint32_t warriorId, uint32_t num) {
    auto soul = eng::create<SoulInfo>();
    soul->m_wid = warriorId;
    soul->m_num = num;
    soul->m_base = warriors()->getWarriorBaseByWID(warriorId);
    return soul;
}

void SoulInfo::load(JsonView soul) {
    soul["wid"].to(m_wid);
    soul["num"].to(m_num);
    soul["HPTS"].to(m_protectedSeconds);
    // Must follow the reading of the id. Unlike a pet, a stack does not keep its former row when
    // the id is unknown; its colour grade then reads as 0.
    m_base = warriors()->getWarriorBaseByWID(m_wid);
}

SoulExchangeInfo* SoulExchangeInfo::create(uint32_t warriorId, uint32_t rate, bool canExchange,
                                           bool haveCondition, bool activityExchange, bool activityCondition,
                                           bool showSpecialTip) {
    auto rules = eng::create<SoulExchangeInfo>();
    rules->m_wid = warriorId;
    rules->m_rate = rate;
    rules->m_canExchange = canExchange;
    rules->m_haveCondition = haveCondition;
    rules->m_activityExchange = activityExchange;
    rules->m_activityCondition = activityCondition;
    rules->m_showSpecialTip = showSpecialTip;
    return rules;
}

}  // namespace warrior
