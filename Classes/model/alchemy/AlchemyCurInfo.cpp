/*
 * Builds a pill either as a reward to show, from its kind and a count, or from server data, and
 * links it to its kind's table entry.
 */
#include "model/alchemy/AlchemyCurInfo.h"

#include "model/ConfigModel.h"
#include "model/alchemy/AlchemyModel.h"

namespace alchemy {

AlchemyCurInfo* AlchemyCurInfo::create(AlchemyBaseInfo* base, uint32_t count) {
    if (!base) return nullptr;
    auto* pill = create();
    pill->m_alchemyId = base->getAlchemyId();
    pill->m_base = base;
    pill->m_num = count;
    return pill;
}

AlchemyCurInfo* AlchemyCurInfo::create(uint32_t alchemyId, uint32_t count) {
    return create(pills()->getAlchemyBaseInfoByID(alchemyId), count);
}

void AlchemyCurInfo::load(JsonView pill) {
    pill["id"].to(m_id);
    pill["aid"].to(m_alchemyId);
    pill["lv"].to(m_level);
    pill["pid"].to(m_pid);
    pill["pos"].to(m_pos);
    m_num = 1;
    // Has to follow the reading of "aid", by which the entry is found.
    linkBaseInfo();
}

void AlchemyCurInfo::linkBaseInfo() {
    m_base = pills()->getAlchemyBaseInfoByID(m_alchemyId);
}

bool AlchemyCurInfo::checkLevelLimit() const {
    // Reaching the limit is enough: at a limit of 10, a level 10 pill can't be enhanced.
    return m_level >= configUnsigned("ALCHEMY_ENHANCE_MAX_LEVEL");
}

}  // namespace alchemy
