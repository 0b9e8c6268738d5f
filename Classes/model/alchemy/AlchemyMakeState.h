#pragma once

#include "model/TodayCount.h"
#include "model/ValueObjcet.h"

class AlchemyModel;

namespace alchemy {

/// How hot the furnace is, 1 to 6.
using AlchemyMakeStage = uint32_t;

/// The furnace.
class AlchemyMakeState : public ValueObjcet {
public:
    /// The kind of the pill that was made last, or 0.
    uint32_t getLastId() const { return m_lastId; }
    /// The stage before the last change.
    AlchemyMakeStage getLastStage() const { return m_lastStage; }
    AlchemyMakeStage getStage() const { return m_stage; }
    /// The premium makes used today.
    uint32_t getVipCount() const { return m_vipCount; }

private:
    friend AlchemyModel;
    uint32_t m_lastId = 0;
    TodayCount m_vipCount;
    AlchemyMakeStage m_lastStage = 1, m_stage = 1;
};

/// The player's chi, which pays for enhancing pills.
class AlchemyChiNum : public ValueObjcet {
public:
    uint32_t getChiNum() const { return m_chi; }

private:
    friend AlchemyModel;
    uint32_t m_chi = 0;
};

}  // namespace alchemy
