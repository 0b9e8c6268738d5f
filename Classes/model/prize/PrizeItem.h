#pragma once

#include <string>

#include "model/ValueObjcet.h"

namespace prize {

enum CheckerType : int32_t { kCheckerNone = 0, kCheckerLoginDays = 1, kCheckerLevel = 2 };

/// Decides whether the player has earned a prize.
class IPrizeItemChecker : public eng::Object {
public:
    bool init() { return true; }
    virtual bool isQualified(uint32_t threshold) const = 0;
};

class PrizeItemCheckerLoginDays : public IPrizeItemChecker {
public:
    bool isQualified(uint32_t threshold) const override;
};

class PrizeItemCheckerLevel : public IPrizeItemChecker {
public:
    bool isQualified(uint32_t threshold) const override;
};

/// A reward that is given once, for so many days of logging in or for a level.
class PrizeItem : public ValueObjcet {
public:
    void loadLine(const TableRow& row);

    uint32_t getId() const { return m_id; }
    CheckerType getCheckerType() const { return m_checkerType; }
    /// The days or the level.
    uint32_t getThreshold() const { return m_threshold; }
    bool isQualified() const { return m_checker && m_checker->isQualified(m_threshold); }
    /// A drop::DropType.
    uint32_t getDropType() const { return m_dropType; }
    uint32_t getDropId() const { return m_dropId; }
    uint32_t getDropNum() const { return m_dropNum; }
    const std::string& getDesc() const { return m_desc; }

private:
    uint32_t m_id = 0, m_threshold = 0, m_dropType = 0, m_dropId = 0, m_dropNum = 0;
    CheckerType m_checkerType = kCheckerNone;
    std::string m_desc;
    eng::Ref<IPrizeItemChecker> m_checker;
};

}  // namespace prize
