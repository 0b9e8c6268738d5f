#pragma once

#include <array>

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace GemStore {

/// A kind of gem. Its id is that of its item too.
class GemStoreBaseInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getGemStoreId() const { return m_id; }
    uint32_t getLevel() const { return m_level; }
    uint32_t getGemStoreType() const { return m_type; }
    /// What it raises by its two values: 0 attack, 1 defence, 2 hit points, 3 speed.
    uint32_t getGemStorePropType() const { return m_propType; }
    uint32_t getBaseValue() const { return m_baseValue; }
    uint32_t getAddValue() const { return m_addValue; }

    // Of composing this gem from lower ones: the chance in percent, the items that protect, the price.
    uint32_t getDate() const { return m_successRate; }
    uint32_t getProtectNum() const { return m_protectNum; }
    uint32_t getNeedCoin() const { return m_needCoin; }

private:
    uint32_t m_id = 0, m_level = 0, m_type = 0, m_propType = 0, m_baseValue = 0, m_addValue = 0;
    uint32_t m_successRate = 0, m_protectNum = 0, m_needCoin = 0;
};

/// The bonus that applies from a master level on.
class GemMasterInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getLevel() const { return m_level; }
    /// The code of the bonus.
    uint32_t getType() const { return m_type; }
    uint32_t getAddValue() const { return m_addValue; }

private:
    uint32_t m_level = 0, m_type = 0, m_addValue = 0;
};

/// The gems in the three slots of a position of the line-up; 0 is an empty slot.
class GemStoreFormationInfo : public ValueObjcet {
public:
    static GemStoreFormationInfo* create() { return eng::create<GemStoreFormationInfo>(); }
    /// Fields that the record lacks stay as they are.
    void load(JsonView record);

    /// The id of the position, not its place on the board.
    uint32_t getFormationId() const { return m_formationId; }
    void setFormationId(uint32_t id) { m_formationId = id; }
    const std::array<uint32_t, 3>& getGemIds() const { return m_gemIds; }
    uint32_t getGemId1() const { return m_gemIds[0]; }
    uint32_t getGemId2() const { return m_gemIds[1]; }
    uint32_t getGemId3() const { return m_gemIds[2]; }
    void setGemId1(uint32_t id) { m_gemIds[0] = id; }
    void setGemId2(uint32_t id) { m_gemIds[1] = id; }
    void setGemId3(uint32_t id) { m_gemIds[2] = id; }

private:
    uint32_t m_formationId = 0;
    std::array<uint32_t, 3> m_gemIds{};
};

/// Some gems of one kind. Those that the player owns are items.
class GemStoreCurInfo : public ValueObjcet {
public:
    static GemStoreCurInfo* create() { return eng::create<GemStoreCurInfo>(); }
    /// Null without a kind.
    static GemStoreCurInfo* create(GemStoreBaseInfo* base, uint32_t count);
    static GemStoreCurInfo* create(uint32_t, uint32_t) { return nullptr; }

    uint32_t getId() const { return 0; }
    uint32_t getGemStoreId() const { return m_base ? m_base->getGemStoreId() : 0; }
    uint32_t getNum() const { return m_num; }
    uint32_t getPid() const { return 0; }
    uint32_t getPos() const { return 0; }
    GemStoreBaseInfo* getBaseInfo() const { return m_base; }

private:
    eng::Ref<GemStoreBaseInfo> m_base;
    uint32_t m_num = 1;
};

}  // namespace GemStore
