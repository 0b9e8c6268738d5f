#pragma once

#include <vector>

#include "model/battle/BattleInfo.h"
#include "scenes/game/battle/BattleDelegate.h"
#include "scenes/game/common/LoadingLayer.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/settlement/SettlementDelegate.h"

namespace battle {
class Skill;
}
class BattleLoader;
class BattleView;
class DEffectNode;
class Game;
class SettlementView;
class UnitView;

/// Replays the current battle record over the whole screen: loading, fates, banner, dialogs, the actions one
/// after another, result and settlement. Whatever is missing, it ends by posting "end battle".
///
/// There is no frame loop. An action lays out all that it shows, each part with its delay, and the next one
/// begins when the last of them has ended.
class Battle : public DLayer, public BattleDelegate, public SettlementDelegate, public LoadingLayerDelegate {
public:
    Battle();
    ~Battle() override;

    bool init() override;
    void onExit() override;
    void keyBackClicked() override;

    /// Null while the battle loads.
    BattleView* getView() const;
    /// It may still show what was under way when the player skipped it.
    bool isDecided() const { return m_phase >= Phase::Ended; }
    /// How many actions have begun.
    size_t getActionIndex() const { return m_actionIndex; }

    battle::SkipBattleType getSkipType() const { return m_skipType; }
    void setSkipType(battle::SkipBattleType type) { m_skipType = m_prevSkipType = type; }
    bool canSkipBattle() const;

    void loadingLayerTouched(LoadingLayer*) override { hideLoading(); }
    void beforeStartBattle() override;
    void playNextDialog() override;
    void skipBattle() override;
    void endBattle() override;
    void quitBattle() override;
    void replayBattle() override;
    void showOtherFormation(uint32_t userId) override;

private:
    enum class Phase { Loading, Playing, Ended, Quit };
    /// The tags of pending steps, of which there is one each at most.
    enum Step { kNextActionStep = 100, kStandStep, kDialogStep };
    /// In place of an end time: there was nothing to wait for; a dialog will go on with the battle.
    static constexpr float kAtOnce = -1, kDialogStarted = 999999;
    struct Timeline;

    // --- from the loading to the settlement: Battle.cpp ---
    void showLoading();
    void removeLoading();
    void freeUnusedFigures() const;
    void initBattleResource();
    void loadBattleResource();
    void loadingCallBack(size_t loaded, size_t expected);
    void hideLoading();
    void startBattle();
    void startFateEffect();
    void afterStartEffect(Object* = nullptr);
    bool playDialog();
    DEffectNode* makeResultBanner();
    void afterResultEffect(Object* = nullptr);
    void showSettlement();
    void clear();

    // --- actions, which give the seconds until the next one: BattleActions.cpp ---
    void playNextAction();
    float playAction(battle::Action& action);
    float playAttack(battle::Action& action);
    float playSkill(battle::ActionSkill& action);
    float playCover(const battle::ActionSkill& action, const battle::Skill& skill, UnitView& caster);
    void playUnitEffects(const battle::ActionSkill& action, battle::Skill& skill, float start,
                         Timeline& times);
    void playSkillVoice(const battle::ActionSkill& action, const battle::Skill& skill) const;
    void resetSkillAction(battle::ActionSkill& action, float delay);
    float playBuff(battle::ActionBuff& action);

    // --- results, which take their start and give their end: BattleResults.cpp ---
    float playAttackResult(battle::Result& result, float start);
    float playSkillResult(battle::Result& result, const battle::Skill& skill, float start);
    float playResult(UnitView& unit, battle::Result& result, float start);
    float playHeal(UnitView& unit, battle::ResultHeal& result, float start);
    float playSkillDialog(const battle::ResultDialog& result, float start, float delay);

    WeakRef<Game> m_game;
    Ref<battle::BattleInfo> m_record;
    battle::SkipBattleType m_skipType = battle::kSkipAlways;
    Phase m_phase = Phase::Loading;

    Ref<LoadingLayer> m_loadingLayer;
    Ref<BattleLoader> m_loader;
    /// Kept while the cache is swept between actions.
    std::vector<Ref<eng::Texture>> m_keptTextures;

    Ref<BattleView> m_view;
    Ref<SettlementView> m_settlement;
    Ref<eng::Array> m_openingDialog, m_dialogList;
    size_t m_actionIndex = 0, m_dialogIndex = 0;
};
