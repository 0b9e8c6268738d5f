#pragma once

#include "model/Model.h"
#include "model/prize/PrizeItem.h"
#include "utils/Json.h"

/// The prizes for login days and levels, and which of them the player has drawn. Posts "prize init" and
/// "prize update".
class PrizeModel : public Model {
public:
    bool init() override;
    void loadPrizeData();
    /// Asks what has been drawn, unless it is known.
    void syncFromServer();

    uint32_t getTotalLoginDays() const { return m_totalLoginDays; }
    /// A prize of an unknown kind counts as drawn.
    bool isPrizeDrawn(const prize::PrizeItem* prize) const;
    /// A new list: first those that can be drawn now, each part in the order of the table.
    eng::Array* getNotDrawnPrizeList() const;
    /// How many can be drawn now.
    uint32_t getQualifiedNum() const;
    /// All are drawn. Once true, it stays so.
    bool isDone();
    /// Of the prize that the constant PRIZE_XUENV names; true when there is none.
    bool isXueNvDrawn() const;

    void parsePrize(JsonView award);
    void onTLoginPrizeDrawn(uint32_t days);
    void onLevelPrizeDrawn(uint32_t level);

private:
    eng::Array m_prizes;
    /// A bit for each threshold that is drawn.
    uint32_t m_levelMask = 0, m_loginMask = 0;
    uint32_t m_totalLoginDays = 0;
    bool m_done = false;
};
