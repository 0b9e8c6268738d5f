#pragma once

#include "model/Model.h"
#include "model/TodayCount.h"
#include "model/expedition/ExpeditionInfo.h"
#include "model/warrior/WarriorTypes.h"

/// The expedition: nine stages, through which the warriors carry their wounds. It asks for its state when it
/// is first used, and its screen does so after a refusal and when all is fetched anew. Posts "update
/// expedition info", "update expedition target", "update expedition battleList" and "update expedition
/// relive", all on the engine's eng::EventCenter.
class ExpeditionModel : public Model {
public:
    bool init() override;
    /// The state is shown until the server has told it anew.
    void reset() override;
    /// Asks the server for the whole state, unless that is under way.
    void getModelData();

    /// The next stage to fight, from 1; one past the last when all are passed, and 0 until the server has
    /// told.
    uint32_t getMatchId() const { return m_matchId; }
    /// The points for the expedition's shop.
    uint32_t getExchangeNum() const { return m_exchangeNum; }
    /// The resets and revives that are used up today.
    uint32_t getResetNum() const { return m_resetNum; }
    uint32_t getReliveNum() const { return m_reliveNum; }
    /// Those of them that one warrior has had.
    uint32_t getRevivesOf(uint32_t warriorId) const;
    expedition::ExMatchInfo* getExpeditonMatchInfoByID(uint32_t matchId) const;

    // --- tables ---
    uint32_t getExpeditionVipReliveCount(uint32_t vipLevel) const;
    uint32_t getExpeditionVipResetCount(uint32_t vipLevel) const;
    /// Fills the list with the shop's expedition::ExpeditionExchangeInfo.
    void getExchangeArray(eng::Array* offers) const;

    // --- the player's warriors, as expedition::ExMyWarriorInfo ---
    /// Fills the list with new records of those of that role who may take part.
    void getWarriorsByWarriorLocationType(warrior::WarriorLocationType role, eng::Array* warriors) const;
    /// Those chosen for the next battle, in the order of their choice. Never null.
    eng::Array* getBattleWarriorAry() const { return m_lineUp; }
    void setBattleWarriorAry(eng::Array* lineUp) { m_lineUp = lineUp ? lineUp : eng::Array::create(); }
    void setBattleWarrior(expedition::ExMyWarriorInfo* warrior);
    bool isWarriorInBattle(uint32_t warriorId) const;
    void setWarriorRelive(uint32_t warriorId);
    void setAllBattleWarriorRelive();

    // --- answers ---
    void parseExpeditionBaseInfo(JsonView state);
    void parseExpeditionMatchInfo(JsonView stages, bool clear);
    void parseExpeditionMyWarriorInfo(JsonView warriors);
    void onChallengeComplete();

private:
    /// A request for the state. It holds this while it is under way, and so not the model.
    struct Question : eng::Object {
        void onAnswer() { isOpen = false; }
        bool isOpen = false;
    };

    void loadExpeditionData();
    void loadExpeditionExchangeData();
    void loadExpeditionVipCountData();
    const expedition::ExpeditionVipCount* allowanceOf(uint32_t vipLevel) const;
    void parseReliveInfo(JsonView revives);
    void parseOneMatchInfo(JsonView stage);
    static void parseMatchWarriorInfo(expedition::ExMatchInfo* stage, JsonView formation);
    static void parseOneMatchWarriorInfo(expedition::ExMatchInfo* stage, JsonView enemy, uint32_t posId);

    eng::Ref<eng::Array> m_lineUp = eng::Array::create();
    eng::Array m_offers;
    /// By match id, by warrior (twice) and by VIP level.
    eng::Dictionary m_stages, m_warriors, m_revives, m_allowances;
    bool m_areWoundsOld = false;
    uint32_t m_matchId = 0, m_exchangeNum = 0;
    TodayCount m_resetNum, m_reliveNum;
    eng::Ref<Question> m_question = eng::make<Question>();
};

ExpeditionModel* expeditionModel();
