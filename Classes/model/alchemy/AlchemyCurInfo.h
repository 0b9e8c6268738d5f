#pragma once

#include "model/alchemy/AlchemyTables.h"
#include "utils/Json.h"

namespace alchemy {

/// One pill: the player's, another player's, or a reward to show. An owned one posts "update alchemyInfo".
class AlchemyCurInfo : public ValueObjcet {
public:
    static AlchemyCurInfo* create() { return eng::create<AlchemyCurInfo>(); }
    // Both give null for an unknown kind.
    static AlchemyCurInfo* create(AlchemyBaseInfo* base, uint32_t count);
    static AlchemyCurInfo* create(uint32_t alchemyId, uint32_t count);
    /// What the object lacks stays as it is.
    void load(JsonView pill);
    void linkBaseInfo();

    uint32_t getId() const { return m_id; }
    /// The kind.
    uint32_t getAlchemyId() const { return m_alchemyId; }
    /// Above 1 only where rewards of one kind are shown together.
    uint32_t getNum() const { return m_num; }
    /// The id of the position that wears it, or 0.
    uint32_t getPid() const { return m_pid; }
    /// Its slot there.
    uint32_t getPos() const { return m_pos; }
    uint16_t getLevel() const { return m_level; }
    /// Null for a kind that the table lacks.
    AlchemyBaseInfo* getBaseInfo() const { return m_base; }
    AlchemyGrade getGrade() const { return m_base ? m_base->getAlchemyGrade() : AlchemyGrade(); }

    bool isEquiped() const { return m_pid != 0; }
    bool checkLevelLimit() const;
    bool isCanEnhance() const { return !checkLevelLimit(); }

private:
    uint32_t m_id = 0, m_alchemyId = 0, m_num = 1, m_pid = 0, m_pos = 0;
    uint16_t m_level = 1;
    eng::Ref<AlchemyBaseInfo> m_base;
};

}  // namespace alchemy
