#pragma once

#include "core/Values.h"
#include "model/ValueObjcet.h"

namespace kingTomb {

/// Tomb types count from 1. The last two give a piece of equipment in place of an hourly output.
constexpr uint32_t kTombTypeCount = 7, kFirstEquipTombType = 6;

/// The VIP level that opens a place.
class kingTombVipInfo : public ValueObjcet {
public:
    void load(const TableRow& row) {
        m_place = row[0];
        m_vip = row[1];
    }

    uint32_t getVip() const { return m_vip; }
    void setVip(uint32_t value) { m_vip = value; }
    uint32_t getTombId() const { return m_place; }
    void setTombId(uint32_t value) { m_place = value; }

private:
    uint32_t m_vip = 0, m_place = 0;
};

class kingTombTypeInfo : public ValueObjcet {
public:
    void load(const TableRow& row) {
        m_type = row[0];
        m_name = row[1].text();
        m_fightNum = row[2];
    }

    uint32_t getType() const { return m_type; }
    void setType(uint32_t value) { m_type = value; }
    const std::string& getName() const { return m_name; }
    void setName(std::string value) { m_name = std::move(value); }
    /// How many fighters each side has.
    uint32_t getFightNum() const { return m_fightNum; }
    void setFightNum(uint32_t value) { m_fightNum = value; }

private:
    std::string m_name;
    uint32_t m_type = 0, m_fightNum = 0;
};

/// What a tomb gives beside coins.
class kingTombItemInfo : public ValueObjcet {
public:
    void load(const TableRow& row) {
        m_id = row[0];
        m_itemId = row[1];
        for (uint32_t type = 1; type <= kTombTypeCount; ++type)
            m_amounts->set(int32_t(type), eng::Integer::create(row[type + 1]));
        m_itemType = row[9];
    }

    uint32_t getID() const { return m_id; }
    void setID(uint32_t value) { m_id = value; }
    uint32_t getItemid() const { return m_itemId; }
    void setItemid(uint32_t value) { m_itemId = value; }
    /// 1 for an item; anything else gives points.
    uint32_t getItemtype() const { return m_itemType; }
    void setItemtype(uint32_t value) { m_itemType = value; }
    /// By tomb type, as eng::Integer: the amount of an hour, or the id of the piece of equipment.
    eng::Dictionary* getItemNumByLv() const { return m_amounts; }
    /// The same for one type; 0 for an unknown one.
    uint32_t getItemNum(uint32_t tombType) const {
        auto* amount = m_amounts->get<eng::Integer>(int32_t(tombType));
        return amount ? uint32_t(amount->get()) : 0;
    }

private:
    uint32_t m_id = 0, m_itemId = 0, m_itemType = 0;
    eng::Ref<eng::Dictionary> m_amounts = eng::Dictionary::create();
};

}  // namespace kingTomb
