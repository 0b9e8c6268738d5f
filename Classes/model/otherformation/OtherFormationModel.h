#pragma once

#include "model/Model.h"
#include "model/otherformation/FormationInfo.h"
#include "network/HttpRequest.h"

/// The line-ups of other players and of the arena's robots. One that is not known yet comes empty, so that a
/// screen can observe it while it asks the server.
class OtherFormationModel : public Model {
public:
    bool init() override;

    otherFormation::FormationInfo* getForamtionInfoByRank(uint32_t rank);
    /// Others may have those places by now. Whoever is shown stays as he is.
    void forgetRanks();
    otherFormation::FormationInfo* getForamtionInfoByUid(uint32_t userId);
    otherFormation::FormationInfo* getBattleOtherForamtionInfo() {
        return getForamtionInfoByUid(m_opponentId);
    }
    /// The user id of the opponent in the present battle.
    uint32_t getCurrentWarriorId() const { return m_opponentId; }
    void setCurrentWarriorId(uint32_t userId) { m_opponentId = userId; }

    /// Null for an unknown robot.
    otherFormation::RobotFormationInfo* getRobotFormationByFid(uint32_t robotId) const;
    /// One record serves all levels and ranks of a robot.
    otherFormation::FormationInfo* getRobotFormationInfoByFid(uint32_t robotId, uint32_t level,
                                                              uint32_t rank);

    /// Asks for what a user's record lacks: everything when it is to be fetched, or else its battle array,
    /// which battles do not tell. The callback is for the line-up; robots have nothing to ask for.
    void fetch(const otherFormation::FormationInfo& info, const AnswerCallback& answer = {}) const;

    void parseOtherFomations(JsonView request, JsonView data, uint32_t time);
    void parseOtherMatrix(JsonView data, bool byRank, uint32_t rank);

private:
    eng::Dictionary m_byRank, m_byUser, m_robotRows, m_robots;
    uint32_t m_opponentId = 0;
};
