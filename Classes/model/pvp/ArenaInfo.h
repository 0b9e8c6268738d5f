// The arena's tables and its shop.
#pragma once

#include <string>

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace pvp {

/// The arena points that a band of ranks earns.
class ArenaInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getRankFirst() const { return m_rankFirst; }
    uint32_t getRankLast() const { return m_rankLast; }
    /// The points of the band's last rank.
    uint32_t getScoreLow() const { return m_scoreLow; }
    /// What each better rank adds.
    uint32_t getScoreStep() const { return m_scoreStep; }

private:
    uint32_t m_rankFirst = 0, m_rankLast = 0, m_scoreLow = 0, m_scoreStep = 0;
};

/// One level of the shop.
class MallLvInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getMallLvl() const { return m_level; }
    int32_t getNeedPoint() const { return m_needPoint; }

private:
    uint32_t m_level = 0;
    int32_t m_needPoint = 0;
};

class AwardInfo : public ValueObjcet {
public:
    enum class AwardType {
        /// Costs its threshold in arena points.
        Exchange = 1,
        /// Is given once.
        Once = 2,
    };

    void load(const TableRow& row);

    uint16_t getId() const { return m_id; }
    AwardType getType() const { return m_type; }
    uint32_t getThreshold() const { return m_threshold; }
    const std::string& getDesc() const { return m_desc; }
    uint32_t getItemId() const { return m_itemId; }
    uint32_t getItemNum() const { return m_itemNum; }

private:
    uint16_t m_id = 0;
    AwardType m_type = AwardType::Exchange;
    uint32_t m_threshold = 0, m_itemId = 0, m_itemNum = 0;
    std::string m_desc;
};

/// One offer of the shop.
class ChMallItem : public ValueObjcet {
public:
    void load(JsonView offer);

    /// The id of the offer.
    uint32_t getID() const { return m_id; }
    uint32_t getItemID() const { return m_itemId; }
    /// See drop::DropType.
    uint32_t getItemType() const { return m_itemType; }
    uint32_t getItemNum() const { return m_itemNum; }
    uint32_t getCost() const { return m_cost; }
    uint32_t getBuyType() const { return m_buyType; }
    bool costsArenaPoints() const { return m_buyType == 1; }
    /// It has been bought.
    bool getStatus() const { return m_status; }
    void setStatus(bool isBought) { m_status = isBought; }

private:
    uint32_t m_id = 0, m_itemId = 0, m_itemType = 0, m_itemNum = 0, m_cost = 0, m_buyType = 0;
    bool m_status = false;
};

}  // namespace pvp
