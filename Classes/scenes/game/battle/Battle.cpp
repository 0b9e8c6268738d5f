// The course of a battle: loading, opening, dialogs, end and the ways out.
#include "scenes/game/battle/Battle.h"

#include "core/Log.h"
#include "graphics/TextureCache.h"
#include "managers/SoundManager.h"
#include "model/SoundModel.h"
#include "model/battle/BattleModel.h"
#include "model/formation/FormationModel.h"
#include "model/pvp/PvpModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/battle/Banners.h"
#include "scenes/game/battle/BattleLoader.h"
#include "scenes/game/battle/BattleView.h"
#include "scenes/game/battle/Stagecraft.h"
#include "scenes/game/settlement/SettlementView.h"
#include "utils/SPArmatureDataManager.h"

using namespace battle;

namespace {

constexpr float kSecondsBeforeFates = 1;

/// The key of the tip that tells why a battle cannot be skipped; null for one that can.
const char* skipRefusal(SkipBattleType type) {
    switch (type) {
        case kSkipNotInCampaign:
        case kSkipNotInDungeon:
            return "pveSkipBattle";
        case kSkipNotInTower:
            return "towerSkipBattle";
        case kSkipNever:
            return "otherSkipBattle";
        default:
            return nullptr;
    }
}

}  // namespace

// Defined here, where the classes that the header only forward-declares and holds by reference are
// complete.
Battle::Battle() = default;
Battle::~Battle() = default;

bool Battle::init() {
    if (!DLayer::init()) return false;
    m_game = game();
    m_record = battles()->getBattleInfo();
    setKeypadEnabled(true);
    if (!m_record) {
        // Without a record there is nothing to play, and endBattle goes on to the settlement;
        // deferred so that init can finish first.
        callAfter(this, 0, &Battle::endBattle);
        return true;
    }
    showLoading();
    m_openingDialog = battles()->getBattleDialog();
    freeUnusedFigures();
    soundManager()->unloadAllEffects();
    resources()->clearCache();
    callAfter(this, 0, &Battle::initBattleResource);
    return true;
}

void Battle::onExit() {
    DLayer::onExit();
    // Set before clear, so that quitBattle does nothing from here on and "end battle" is not
    // posted by a layer that has left the scene.
    m_phase = Phase::Quit;
    clear();
}

// Returns to the state before loading; shared by exit, quit and replay. The record, the opening
// dialog and the kept textures stay, which is what lets a replay start from here.
void Battle::clear() {
    stopAllActions();
    removeLoading();
    removeAllChildren();
    m_view = nullptr;
    m_settlement = nullptr;
    setTimeScale(1);
}

BattleView* Battle::getView() const {
    return m_view;
}

void Battle::keyBackClicked() {
    eng::log("battle, key back clicked");
    // The local reference keeps the settlement alive while it closes, since closing may lead back
    // to clear, which drops the member.
    if (Ref<SettlementView> settlement = m_settlement) return settlement->closeView();
    if (!m_view || !m_view->isDialogShown()) return;
    // Moving the index to the end makes playDialog return false, so the back key skips all
    // remaining lines: with 5 lines and the second one shown, the index goes to 5 and the next
    // action begins.
    m_dialogIndex = m_dialogList->count();
    playNextDialog();
}

// --- loading ---

void Battle::showLoading() {
    m_phase = Phase::Loading;
    m_loader = eng::make<BattleLoader>();
    if (m_game) m_game->setBackKeyEnabled(false);
    m_loadingLayer = LoadingLayer::sharedLoadingLayer();
    if (!m_loadingLayer) return;
    m_loadingLayer->setDelegate(this);
    addChild(m_loadingLayer);
}

void Battle::removeLoading() {
    // The loader doubles as the mark that loading is under way, so repeated calls do nothing and
    // the back key is given back just once per loading.
    if (!m_loader) return;
    m_loader->cancel();
    m_loader = nullptr;
    if (m_game) m_game->setBackKeyEnabled(true);
    if (!m_loadingLayer) return;
    m_loadingLayer->removeFromParent();
    // The loading layer is shared and outlives this battle's use of it, so it must not keep the
    // battle as its delegate.
    m_loadingLayer->setDelegate(nullptr);
    m_loadingLayer = nullptr;
}

// Drops the figure textures of the player's placed warriors that do not appear in the record,
// before the battle's own are loaded.
void Battle::freeUnusedFigures() const {
    auto placed = eng::Array::create();
    lineUp()->getBattleWarriors(placed);
    for (auto id : placed->each<eng::Integer>()) {
        auto warrior = warriors()->getWarriorCurInfoByWID(uint32_t(id->get()));
        if (warrior && !m_record->isUnitInBattle(warrior->getAvatarId()))
            sp::ArmatureDataManager::sharedArmatureDataManager()->removeTextureCache(
                warrior->getSkeletonName());
    }
}

void Battle::initBattleResource() {
    for (auto [path, format] : {std::pair("fonts/skill.png", eng::PixelFormat::RGBA4444),
                                {"battle/skill/common/skillcoverbg.png", eng::PixelFormat::A8}}) {
        resources()->addImage(path, format);
        // The reference held here keeps the texture in use when playNextAction sweeps the cache. A
        // replay skips this method, so the list does not grow.
        m_keptTextures.emplace_back(eng::TextureCache::shared().get(path));
    }
    loadBattleResource();
}

void Battle::loadBattleResource() {
    // The loader may report after the battle is gone, hence the weak reference.
    m_loader->load(*m_record, [battle = WeakRef<Battle>(this)](size_t loaded, size_t expected) {
        if (battle) battle->loadingCallBack(loaded, expected);
    });
}

void Battle::loadingCallBack(size_t loaded, size_t expected) {
    // With 30 of 120 loaded this logs 25%, and the layer gets 0.25.
    eng::log("%d,%d,%d%%", int(loaded), int(expected), int(100 * loaded / expected));
    if (m_loadingLayer) m_loadingLayer->setLoadingPercent(float(loaded) / float(expected));
    // Deferred, since hideLoading releases the loader that is still making this call.
    if (loaded == expected) callAfter(this, 0, &Battle::hideLoading);
}

void Battle::hideLoading() {
    // Both the last loaded file and a tap on the loading layer lead here; the first to arrive
    // starts the battle. A tap cancels what is still to be loaded.
    if (m_phase != Phase::Loading) return;
    stopAllActions();
    removeLoading();
    startBattle();
}

// --- the opening ---

void Battle::startBattle() {
    m_phase = Phase::Playing;
    soundManager()->playBattleSound();
    setTimeScale(1);
    m_dialogList = m_openingDialog;
    // Back to the first action and the first line, as a replay comes through here too.
    m_actionIndex = m_dialogIndex = 0;

    m_view = BattleView::create(m_record);
    if (!m_view) return endBattle();
    m_view->createSkipButton(canSkipBattle());
    m_view->setDelegate(this);
    addChild(m_view);
    if (!BattleLoader::showsFates()) return beforeStartBattle();
    callAfter(this, kSecondsBeforeFates, &Battle::startFateEffect);
}

void Battle::startFateEffect() {
    m_view->playFateEffect();
}

void Battle::beforeStartBattle() {
    // The player may have skipped the battle while the fates were shown.
    if (m_phase != Phase::Playing) return;
    DEffectNode* banner = battles()->getIsShowStart() ? BattleStart::create() : nullptr;
    if (!banner) return afterStartEffect();
    banner->setCallBack(this, &Battle::afterStartEffect);
    m_view->playEffect(banner);
}

void Battle::afterStartEffect(Object*) {
    eng::log("Battle Total:");
    eng::TextureCache::shared().logSummary();
    playNextDialog();
}

// --- dialogs ---

void Battle::playNextDialog() {
    // A line that is shown ends the call here; the next call comes when it is done. With no line
    // left, the battle moves on to its next action.
    if (m_phase != Phase::Playing || playDialog()) return;
    m_view->hideDialog();
    playNextAction();
}

bool Battle::playDialog() {
    if (!m_dialogList || m_dialogIndex >= m_dialogList->count()) return false;
    // The index moves on even if the view shows nothing, so a line is not tried twice.
    return m_view->playDialog(eng::as<BattleDialogInfo>(m_dialogList->at(m_dialogIndex++)));
}

// --- the end ---

bool Battle::canSkipBattle() const {
    return !skipRefusal(m_skipType);
}

void Battle::skipBattle() {
    if (const char* refusal = skipRefusal(m_skipType)) return tip(refusal);
    if (m_view) m_view->emptyBeatenBar();
    endBattle();
}

void Battle::endBattle() {
    // A skip, the last action and a missing view can all end the battle, but the result is shown
    // once.
    if (m_phase == Phase::Ended || m_phase == Phase::Quit) return;
    m_phase = Phase::Ended;
    // A battle seen to its end may be skipped when it is replayed.
    m_skipType = kSkipAlways;
    // Cancels the pending next action, which would otherwise begin behind the result.
    stopAllActions();
    removeLoading();
    if (!m_view) return afterResultEffect();
    m_view->hideDialog();
    m_view->reset();

    DEffectNode* banner = battles()->getIsShowResult() ? makeResultBanner() : nullptr;
    if (!banner) return afterResultEffect();
    // Half the shortfall is added: if 100 is lacking, the banner moves by 50.
    banner->setPositionY(banner->getPositionY() + heightShortfall() / 2);
    banner->setCallBack(this, &Battle::afterResultEffect);
    m_view->playEffect(banner);
}

DEffectNode* Battle::makeResultBanner() {
    // A lost battle counts as grade 0, whatever the record says.
    m_view->removeStar(m_record->isWon() ? m_record->grade : 0);
    if (m_record->isWon()) return Win::create(m_record->grade);
    sounds()->playCommonEffectSound("lose", 0);
    return Lose::create();
}

void Battle::afterResultEffect(Object*) {
    setTimeScale(1);
    soundManager()->playMainUISound();
    stopAllActions();
    showSettlement();
}

void Battle::showSettlement() {
    resources()->clearCache();
    m_settlement = SettlementView::create(this, battles()->getSettlementInfo());
    if (!m_settlement) return quitBattle();
    sounds()->playCommonEffectSound("Reward", 0);
    addChild(m_settlement);
}

// --- the ways out ---

void Battle::quitBattle() {
    // The exchange lets only the first call through, so "end battle" is posted once.
    if (std::exchange(m_phase, Phase::Quit) == Phase::Quit) return;
    // clear removes the children, among them the settlement that may have made this call, and the
    // post may release the battle itself.
    Ref<Battle> hold(this);
    clear();
    resources()->clearCache();
    battles()->cleanup();
    postToGame("end battle");
}

void Battle::replayBattle() {
    if (m_phase == Phase::Quit) return;
    if (!m_record) return quitBattle();
    // The old view and settlement must go before the loading layer is added. From there the course
    // is that of a first showing, from loadingCallBack to startBattle.
    clear();
    showLoading();
    loadBattleResource();
}

void Battle::showOtherFormation(uint32_t userId) {
    // Set before "end battle" is posted, so that its handler finds the new target.
    arena()->setTargetID(userId);
    quitBattle();
}
