#pragma once

#include "model/TodayCount.h"
#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace card {

/// The kinds of draws. The special ones are started by scripts.
enum class CardType { None, Token, Fine, Premium, PremiumTen, Special, SpecialTen };

inline bool isSpecial(CardType type) {
    return type == CardType::Special || type == CardType::SpecialTen;
}

inline bool isTenfold(CardType type) {
    return type == CardType::PremiumTen || type == CardType::SpecialTen;
}

/// The player holds an item that pays for such a draw in place of points.
bool hasTicketFor(CardType type);

/// One kind of draw: what it costs, and when it is free again. Posts "card info changed".
class CardInfo : public ValueObjcet {
public:
    void load(const TableRow& row);
    void update(JsonView card);

    CardType getType() const { return m_type; }
    void setType(CardType type) { m_type = type; }
    /// The server's time from which the cool-down runs.
    uint32_t getTs() const { return m_ts; }
    void setTs(uint32_t time) { m_ts = time; }
    /// The seconds between free draws; 0 for a kind that is never free.
    uint32_t getCD() const { return m_cd; }
    void setCD(uint32_t seconds) { m_cd = seconds; }
    /// As the table has it.
    uint32_t getUsualCD() const { return m_usualCD; }
    /// The free draws that are left. A new day brings all of them.
    uint32_t getTimes() const { return m_times.isOver() ? m_freeTimes : uint32_t(m_times); }
    void setTimes(uint32_t times) { m_times = times; }
    /// The free draws that the table allows.
    uint32_t getFreeTimes() const { return m_freeTimes; }
    void setFreeTimes(uint32_t times) { m_freeTimes = times; }
    /// In points.
    uint32_t getPrice() const { return m_price; }
    void setPrice(uint32_t points) { m_price = points; }
    /// The player has paid for such a draw before.
    bool getIsPaid() const { return m_isPaid; }
    void setIsPaid(bool paid) { m_isPaid = paid; }

    /// The seconds that are left of the cool-down.
    uint32_t getWaitTime() const;
    /// The end of the cool-down brings a free draw. A single free draw returns even when it is used up.
    bool isFreeAfterWait() const { return m_cd != 0 && (getTimes() != 0 || m_freeTimes <= 1); }
    /// The next draw is not free.
    bool isCost() const { return m_cd == 0 || getWaitTime() > 0 || (getTimes() == 0 && !isBackAfterWait()); }
    /// The player has the ticket or the points. True for the kinds that their screens check.
    bool isAfford() const;
    /// The end of the wait brings such a draw back, before the server tells of it.
    bool isBackAfterWait() const { return m_type == CardType::Fine || m_type == CardType::Premium; }

private:
    CardType m_type = CardType::None;
    uint32_t m_ts = 0, m_cd = 0, m_usualCD = 0, m_freeTimes = 0, m_price = 0;
    TodayCount m_times;
    bool m_isPaid = false;
};

}  // namespace card
