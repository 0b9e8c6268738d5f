#pragma once

#include "model/AnswerTime.h"
#include "model/alchemy/AlchemyCurInfo.h"
#include "model/equip/EquipCurInfo.h"
#include "model/formation/PositionInfo.h"
#include "model/gemstone/GemStoreInfo.h"
#include "model/matrix/MatrixInfo.h"
#include "model/otherformation/PropInfo.h"
#include "model/otherformation/RobotFormationInfo.h"
#include "model/riravu/RiravuEngineerPosInfo.h"
#include "model/skill/Skill.h"
#include "model/sword/SwordInfo.h"
#include "model/warrior/FateInfo.h"

namespace otherFormation {

/// The line-up of another player or of a robot. Each answer refills it in place and posts "update
/// otherformation"; a new battle array posts "update otherformation matrix". Look-ups give null when nothing
/// fits.
class FormationInfo : public ValueObjcet {
public:
    using PartnerPosition = riravu_engineer_formation::RiravuEngineerPosInfo;

    static FormationInfo* create(uint32_t id);
    /// Without a row it has no warriors.
    static FormationInfo* createRobot(uint32_t id, const RobotFormationInfo* row);

    /// The user id, rank or robot that it is kept under.
    uint32_t getID() const { return m_id; }
    bool getIsRobot() const { return m_isRobot; }
    /// Known, and still to be shown: for an hour.
    bool isFresh() const;
    /// The player's own changes all the time: it is shown, but asked for again.
    bool isToBeFetched() const;
    /// Known, but no longer fresh.
    bool isTimeOut() const { return isSynced && !isFresh(); }

    // --- warriors and pets ---
    /// Only those with a warrior, in the order of the board.
    const eng::Array& getPositions() const { return m_positions; }
    formation::PositionInfo* getPositionInfoByIndex(uint8_t index) const;
    uint32_t getFormationLeader() const { return formation::findLeader(m_positions); }
    uint32_t getFormationTotalForce() const;
    WarriorPropInfo* getWarriorPropInfoByWid(uint32_t warriorId) const;
    /// The warrior of the position at that index.
    WarriorPropInfo* getWarriorAtIndex(size_t index) const;
    PetPropInfo* getPetPropInfoByNid(uint32_t id) const { return m_pets.get<PetPropInfo>(id); }

    // --- partners and supports ---
    const eng::Array& getRiravuPositions() const { return m_partners; }
    PartnerPosition* getRiravuPosInfoByWid(uint32_t warriorId) const;
    void calcRiravuPropertyAdd(uint32_t& attack, uint32_t& defence, uint32_t& hp) const;
    formation::PetGundomPosInfo* getPetGundomPosInfoByPosType(uint32_t positionId, uint32_t type) const;
    formation::PetGundomPosInfo* getPetGundomInfoByWid(uint32_t warriorId) const;
    /// As a fighter or a partner.
    bool isWarriorInFormation(uint32_t warriorId) const;

    // --- what they carry ---
    equip::EquipCurInfo* getEquipInfoById(uint32_t id) const { return m_equips.get<equip::EquipCurInfo>(id); }
    equip::EquipCurInfo* getEquipInfoByPidAndType(uint32_t positionId, equip::EquipType type,
                                                  equip::EquipToType wearer) const;
    /// By their type; never null.
    eng::Dictionary* getJiwuEquipedByWid(uint32_t warriorId);
    equip::JiwuCurInfo* getJiwuEquipedByWidAndType(uint32_t warriorId, uint32_t type);
    alchemy::AlchemyCurInfo* getAlchemyInfoByPidAndPos(uint32_t positionId, uint32_t slot) const;
    GemStore::GemStoreFormationInfo* getGemStoreFormationInfoByFormationId(uint32_t positionId) const;
    sword::UserInfo* getSwordInfo() const { return m_sword; }
    void setSwordInfo(sword::UserInfo* sword) { m_sword = sword; }
    /// The kind of the battle array.
    uint32_t getMatrixId() const { return m_matrixId; }
    matrix::MatrixInfo* getMatrixInfo() const { return m_matrix; }
    void setMatrixInfo(matrix::MatrixInfo* matrix) { m_matrix = matrix; }

    // --- what follows from all that ---
    /// The lowest promotion level among the skill's warriors; -1 unless they all fight here.
    int getSpecialSkillLv(const skill::Skill* skill) const;
    bool checkFateActivated(const warrior::FateInfo* fate) const;

    // --- filling ---
    /// Before the parts of an answer: another player has nothing of the one whom the record had before.
    void setOwner(uint32_t userId);
    void parse(JsonView data, uint32_t time);
    void parseMatrix(JsonView piece);
    /// Computes a robot's warriors for its level and its rank in the arena.
    void setRobotLevel(uint32_t level, uint32_t rank);

private:
    bool hasPartnersOf(const warrior::FateInfo* fate) const;
    bool wearsEquipOf(const warrior::FateInfo* fate) const;
    /// Null for a warrior that the tables lack.
    WarriorPropInfo* findOrAddWarrior(uint32_t warriorId, const char* step);
    void parsePositions(JsonView positions);
    void parseWarriors(JsonView warriors);
    void parseWarriorProps(JsonView natures);
    void parseEquips(JsonView pieces);
    void parseJiwus(JsonView pieces);
    void parsePills(JsonView pills);
    void parsePartners(JsonView partners);
    void parseGems(JsonView gems);
    void parsePets(JsonView pets);
    void parseSupportSlots(JsonView slots);

    uint32_t m_id = 0, m_ownerId = 0, m_matrixId = 0;
    AnswerTime m_time;
    bool m_isRobot = false;
    /// The robot's own level and that of its warriors, as last computed.
    std::pair<uint32_t, uint16_t> m_robotLevels;
    eng::Array m_positions, m_partners, m_supportSlots;
    uint32_t m_partnerAttack = 0, m_partnerDefence = 0, m_partnerHp = 0;
    eng::Dictionary m_warriors, m_pets, m_equips, m_pills;
    /// By warrior and then by type; by position.
    eng::Dictionary m_jiwus, m_gems;
    eng::Ref<matrix::MatrixInfo> m_matrix;
    eng::Ref<sword::UserInfo> m_sword;
};

}  // namespace otherFormation
