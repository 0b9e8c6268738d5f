#pragma once

#include <json/value.h>

#include <vector>

#include "model/Model.h"
#include "model/battle/BattleInfo.h"
#include "model/battle/BattleTables.h"
#include "model/settlement/SettlementInfo.h"

namespace battle {

/// What the feature that starts a battle declares it to be.
enum BattleType : int32_t { kBattleNormal, kBattleBet, kBattleArena, kBattleFriend };

}  // namespace battle

/// The battle to be shown, and all that its replay looks up. What is not found is null.
class BattleModel : public Model {
public:
    bool init() override;

    // --- the current battle ---
    /// Makes a battle the current one, after a `cleanup`. Without content the current one stays; a record
    /// that ends too early leaves none.
    void parseInfo(const std::vector<uint8_t>& record);
    void parseInfo(const Json::Value& record);
    battle::BattleInfo* getBattleInfo() const { return m_battleInfo; }
    /// Forgets the battle and what is set below, except for `showFateAni`.
    void cleanup();

    // --- set by the feature that starts it, possibly after "start battle" ---
    settlement::SettlementInfo* getSettlementInfo() const { return m_settlementInfo; }
    void setSettlementInfo(settlement::SettlementInfo* settlement) { m_settlementInfo = settlement; }
    /// Whether it ends with the effect of victory or defeat.
    bool getIsShowResult() const { return m_isShowResult; }
    void setIsShowResult(bool show) { m_isShowResult = show; }
    /// Whether it begins with the start effect.
    bool getIsShowStart() const { return m_isShowStart; }
    void setIsShowStart(bool show) { m_isShowStart = show; }
    /// A battle::BattleType.
    int getBattleType() const { return m_battleType; }
    void setBattleType(int type) { m_battleType = type; }
    /// Whether the fates are shown before it.
    bool getShowFateAni() const { return m_showFateAni; }
    void setShowFateAni(bool show) { m_showFateAni = show; }

    // --- skills, scenes and dialogs ---
    /// Reads the presentation of a skill resource, unless it is known.
    void parseSkill(uint32_t resourceId, std::string_view path);
    battle::Skill* getSkillByResource(uint32_t resourceId) const;
    /// The presentation of a skill of the table, or of skill 0.
    battle::Skill* getSkill(uint32_t skillId) const;
    battle::SceneInfo* getSceneInfo(uint32_t sceneId) const;
    /// The battle::BattleDialogInfo lines that open the current battle.
    eng::Array* getBattleDialog() const;
    eng::Array* getUnitDialog(uint32_t dialogId) const;

    // --- speed; the choice is kept for each account and server ---
    bool canSpeedUp() const;
    bool getSpeedUp() const { return m_speedUp && canSpeedUp(); }
    /// A player who may not gets a tip.
    void setSpeedUp(bool on);
    /// The time scale of the replay, always above 0.
    float getBattleSpeed() const;

private:
    void loadData();

    eng::Dictionary m_skills, m_battleDialogs, m_unitDialogs, m_scenes;
    eng::Ref<battle::BattleInfo> m_battleInfo;
    eng::Ref<settlement::SettlementInfo> m_settlementInfo;
    int m_battleType = battle::kBattleNormal;
    bool m_isShowResult = true, m_isShowStart = true, m_showFateAni = false, m_speedUp = false;
};

BattleModel* battles();
