#pragma once

#include "model/Model.h"
#include "model/riravu/RiravuEngineerPosInfo.h"
#include "utils/Json.h"

/// The partners: warriors beside the line-up, who count for fates and joint skills and lend it a part of
/// their strength. Posts "D_EVENT_RIRAVU_E_FORMATION_UPDATE". Look-ups give null when nothing fits.
class RiravuEngineerFModel : public Model {
public:
    using Position = riravu_engineer_formation::RiravuEngineerPosInfo;
    using UnlockConfig = riravu_engineer_formation::RiravuEngineerUnlockConfig;
    static constexpr uint32_t kPositionCount = 16;

    bool init() override;
    /// True when the positions are known; otherwise it asks for them.
    bool requestRiravuData();

    /// By their numbers; empty until the server has told them.
    eng::Array* getPositionsArray() const { return m_positions; }
    unsigned getUnlockedPositionsCount() const { return unsigned(m_unlocked.count()); }
    Position* getPosInfoByIndex(uint8_t index) const { return m_positions->at<Position>(index); }
    Position* getUnlockedPosInfoByIndex(uint8_t index) const { return m_unlocked.at<Position>(index); }
    Position* getPosInfoById(uint32_t id) const;
    Position* getPosInfoByWid(uint32_t warriorId) const;
    bool isEgineerBattle(uint32_t warriorId) const { return getPosInfoByWid(warriorId) != nullptr; }
    /// The bonus from the partners in open positions. The result is its attack before rounding down.
    double calcRiravuPropertyAdd(uint32_t& attack, uint32_t& defence, uint32_t& hp);

    UnlockConfig* getUnlockConfig(uint8_t posId) const { return m_unlockConfigs.get<UnlockConfig>(posId); }
    /// A position that the table lacks is open from the start.
    int getUnlockLevel(uint8_t posId) const;
    bool isPosUnlock(uint8_t posId, uint16_t level) const { return level >= getUnlockLevel(posId); }
    bool isRiravuOpen(uint16_t level) const { return isPosUnlock(1, level); }
    void updateLockStatusByLv(uint16_t level);
    void updateLockStatus(bool notify);

    void parseFomations(JsonView data);
    void joinFormation(JsonView request);
    void changeFormation(JsonView request);

private:
    eng::Ref<eng::Array> m_positions = eng::Array::create();
    eng::Array m_unlocked;
    eng::Dictionary m_unlockConfigs;
    uint16_t m_level = 0;
};
