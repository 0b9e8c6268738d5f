#pragma once

#include "model/Model.h"
#include "model/formation/PositionInfo.h"

/// The player's line-up. Posts "update formation" at every change, and then "join formation" when a warrior
/// or pet was placed. Look-ups give null when nothing fits.
class FormationModel : public Model {
public:
    bool init() override;

    // --- what the player's level has opened ---
    formation::FormationUnLockConfig* getUnlockConfig(uint8_t posId) const;
    uint32_t getUnlockLevel(uint8_t posId) const;
    /// A place that the table lacks never opens.
    bool getPosIsUnlock(uint8_t posId, uint16_t level) const;
    void updateLockStatus(uint16_t level);

    // --- positions, in the order of the board ---
    eng::Array* getPositionsArray() const { return m_positions; }
    unsigned getPositionsCount() const { return unsigned(m_positions->count()); }
    unsigned getUnlockedPositionsCount() const { return unsigned(m_unlocked.count()); }
    formation::PositionInfo* getPositionInfoByIndex(uint8_t index) const;
    formation::PositionInfo* getUnlockedPositionInfoByIndex(uint8_t index) const;
    formation::PositionInfo* getPositionInfoByWid(uint32_t warriorId) const;
    formation::PositionInfo* getPositionInfoByPetNid(uint32_t petId) const;
    formation::PositionInfo* getPositionInfoByPosId(uint8_t posId) const;
    formation::PositionInfo* getPositionInfoById(uint32_t id) const;
    bool isWarriorBattle(uint32_t warriorId) const { return getPositionInfoByWid(warriorId) != nullptr; }
    bool isPetBattle(uint32_t petId) const { return getPositionInfoByPetNid(petId) != nullptr; }

    // --- the warriors in open positions ---
    /// Refills the list with their ids, as eng::Integer.
    void getBattleWarriors(eng::Array* warriorIds) const;
    uint32_t getFormationLeader() const { return formation::findLeader(*m_positions); }
    /// The id of the leader's figure.
    uint32_t getFormationLeaderDressId() const;
    uint32_t getFormationTotalForce() const;
    bool isFormationFull() const;
    /// False when a spare piece would fill the first gap of the last warrior who has one.
    bool isEquipFull() const;
    void addWarriorsExpInFormation(uint32_t exp);

    // --- support slots ---
    formation::PetGundomPosInfo* getPetGundomPosInfoById(uint32_t id) const;
    formation::PetGundomPosInfo* getPetGundomPosInfoByPosType(uint32_t positionId, uint32_t type) const;
    /// A new dictionary of the position's slots by their type.
    eng::Dictionary* getPetGundomsPosInfoByPosId(uint32_t positionId) const;
    bool isPetGundomBattle(uint32_t warriorId) const;

    // --- answers ---
    void parseFomations(JsonView positions);
    /// Fills the record, or a new one when it is null.
    formation::PositionInfo* parseFomation(JsonView data, formation::PositionInfo* position);
    void parsePetGundoms(JsonView slots);
    void joinPetGundomFormation(JsonView slot);
    // The server only agrees to these; they take the parameters that were sent.
    void joinFormation(JsonView request);
    void joinPetFormation(JsonView request);
    void changeFormation(JsonView request);

private:
    /// True when other positions are open than before.
    bool applyLevel();
    void postJoined();

    eng::Ref<eng::Array> m_positions = eng::Array::create();
    eng::Array m_unlocked, m_supportSlots;
    eng::Dictionary m_unlockConfigs;
    uint16_t m_level = 0;
};

FormationModel* lineUp();
