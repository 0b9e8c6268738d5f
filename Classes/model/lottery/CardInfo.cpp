/*
 * Keeps the terms of one kind of draw: load takes the table's values, update lays the server's
 * over them and announces the change, and the remaining methods judge waiting time and means of
 * payment from both.
 */
#include "model/lottery/CardInfo.h"

#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"

namespace card {

namespace {

bool holds(std::string_view itemConstant) {
    return itemsHeld(configUnsigned(itemConstant)) > 0;
}

}  // namespace

bool hasTicketFor(CardType type) {
    // Tenfold draws get false here, which is why isAfford asks them for points alone.
    if (type == CardType::Fine) return holds("YIJIDANGQIANGCARD");
    return (type == CardType::Premium || type == CardType::Special) && holds("WANFUMOKAICARD");
}

void CardInfo::load(const TableRow& row) {
    m_type = row[0];
    // setCD may replace m_cd later; m_usualCD keeps the table's value to return to.
    m_cd = m_usualCD = row[2];
    m_freeTimes = row[3];
}

void CardInfo::update(JsonView card) {
    // Falls back on getTimes, so on a new day the table's full number is stored.
    m_times = card["times"].value(getTimes());
    card["ts"].to(m_ts);
    card["price"].to(m_price);
    card["is_paid"].to(m_isPaid);
    isSynced = true;
    postNotification("card info changed");
}

uint32_t CardInfo::getWaitTime() const {
    return secondsUntil(m_ts + m_cd);
}

bool CardInfo::isAfford() const {
    bool hasPoints = player()->getPoints() >= m_price;
    switch (m_type) {
        case CardType::Fine:
        case CardType::Premium:
            return hasPoints || hasTicketFor(m_type);
        case CardType::PremiumTen:
        case CardType::SpecialTen:
            return hasPoints;
        default:
            return true;
    }
}

}  // namespace card
