/*
 * Builds the game scene as a fixed stack of layers and takes it down again at logout. `init`
 * creates the layers first, because the observers, the tutorial and the first `NavigateTo` that
 * follow all work on them. `closeSharedGame` ends only the scene: it silences the observers,
 * empties the layers and then lets go of the shared reference. `purgeSharedGame` wraps that with
 * the payments, the network, the models and the change to the login scene. The small methods
 * between them each switch one layer, such as effects, the touch blocker or the chat button.
 */
#include "scenes/game/Game.h"

#include "core/Shared.h"
#include "files/Files.h"
#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "managers/PlatformManager.h"
#include "managers/SceneManager.h"
#include "managers/SoundManager.h"
#include "model/chat/ChatModel.h"
#include "model/equip/EquipModel.h"
#include "model/navigation/NavigationModel.h"
#include "model/notice/NoticeModel.h"
#include "model/user/UserModel.h"
#include "network/BusyLayer.h"
#include "network/HttpClient.h"
#include "scene/Director.h"
#include "scenes/game/chat/ChatButton.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/UserInfoView.h"
#include "scenes/game/home/FooterMenuView.h"
#include "scenes/game/tutorials/Tutorial.h"
#include "utils/SystemUtil.h"
#include "utils/VisibleRect.h"

namespace {

// Null when there is no scene. Code that must not bring one into being tests this reference
// instead of calling `sharedGame`.
eng::StaticRef<Game> s_game;

/// While it is visible, it swallows every touch.
class TouchLayer : public DLayerModal {
public:
    bool init() override {
        if (!DLayerModal::init()) return false;
        setTouchPriority(-999);
        // It starts hidden, or the scene would take no touch until someone called
        // `setTouchEnable(true)`.
        setVisible(false);
        return true;
    }
};

// Reads the player's id and level, so `purgeSharedGame` calls it before the data manager is
// purged.
void reportLogout() {
    analytics()->logout(eng::format("%u", player()->getUserId()), player()->getUserLv());
    analytics()->setSysInited(false);
}

}  // namespace

Game* Game::sharedGame() {
    return eng::obtain(s_game, &Game::init);
}

void Game::closeSharedGame() {
    if (!s_game) return;
    // Another scene keeps its own.
    if (s_game->isRunning()) DMessageBox::setContainer(nullptr);
    Tutorial::purgeTutorial();
    // The observers go before the layers are emptied, so that a post from a leaving screen cannot
    // open a popup in them.
    s_game->removeNotifyHandler();
    // Screens that leave may still ask for the scene.
    s_game->clearLayers();
    UserInfoView::purgeUserInfoView();
    s_game->cleanup();
    s_game->setKeypadEnabled(false);
    s_game = nullptr;
}

void Game::clearCache() {
    if (s_game && !s_game->isInBattle()) resources()->clearCache();
}

void Game::purgeSharedGame() {
    if (!s_game) return;
    // `closeSharedGame` drops the shared reference, and the call may come from the scene's own
    // `userLogout`. This one keeps the object alive until the function ends.
    Ref<Game> hold(s_game.get());
    // While the scene still hears "pay complete", or the busy overlay would block the login.
    publisher()->stopWaitingForPayment();
    closeSharedGame();
    SoundManager::purgeSoundManager();
    gameServer()->reset();
    gameServer()->abandonRequests();
    TimerUtil::purgeTimerUtil();
    reportLogout();
    DataManager::purgeSharedDataManager();
    GameManager::sharedGameManager()->initScriptEngine();
    resources()->clearCache();
    SceneManager::goScene(SceneManager::kLogin);
}

Game::Game() = default;
Game::~Game() = default;

bool Game::init() {
    if (!BaseScenes::init()) return false;
    initLayers();
    addNotifyHandler();
    // A player below the chat level has no button yet. This observer tries again on each update,
    // and `addChatButton` does nothing once the button is there.
    models()->getNavigationModel()->addObserver(this, &Game::addChatButton, "nva lock update");
    addChatButton();
    checkTutorial();
    equips()->setIsAutoCheckAmount(true);
    // Home is only the default, taken when no step above has set a root view.
    if (!m_focus) NavigateTo(navigation::kNavHome);
    startUpdateCountDown();
    return true;
}

void Game::onEnter() {
    takeOverlays();
    BaseScenes::onEnter();
    publisher()->startAskingForPayments();
}

// --- layers ---

void Game::initLayers() {
    m_contentLayer = addCentered(eng::create<DLayer>(), kContentOrder);
    m_footer = eng::create<FooterMenuView>();
    m_footer->setPositionX(centeredOrigin().x);
    addChild(m_footer, kBarOrder);
    initMarquee();
    m_chatLayer = eng::create<DLayer>();
    addChild(m_chatLayer, kChatOrder);
    m_lowerPopups = addCentered(eng::create<DPopupLayer>(), kLowerPopupOrder);
    m_popups = addCentered(eng::create<DPopupLayer>(), kPopupOrder);
    m_activityPopups = addCentered(eng::create<DPopupLayer>(), kActivityPopupOrder);
    // Created but not added: `isInBattle` asks whether this layer has a parent, so adding it here
    // would make the scene count as in battle from the start.
    m_battleLayer = eng::create<DLayer>();
    m_effects = addCentered(eng::create<DEffectLayer>(), kEffectOrder);
    m_tutorialLayer = addCentered(eng::create<DLayer>(), kTutorialOrder);
    m_touchBlocker = addCentered(eng::create<TouchLayer>(), kBlockerOrder);
    if (Node* frame = readLayout(nullptr, "SN_ui/ccb/sn_kuozhankuang/SN_kuozhankuang"))
        addCentered(frame, kFrameOrder);
    if (eng::Files::shared().exists("debug")) initDebugLabel();
}

/// Boxes and effects hold whoever waits for them, often the scene itself, so each layer is emptied.
void Game::clearLayers() {
    // The overlay belongs to the server object and outlives this scene, so it is detached, without
    // cleanup, before the layers are emptied.
    if (BusyLayer* busy = gameServer()->getBusyLayer(); busy && isRunning())
        busy->removeFromParentAndCleanup(false);
    auto clear = [](Node* layer) {
        // Waiting items are withdrawn first, or removing the one that shows would bring up the
        // next.
        if (auto queue = eng::as<DQueueLayer>(layer)) queue->withdrawAll();
        layer->removeAllChildren();
    };
    for (Node* layer : getChildren()) clear(layer);
    // Layers that a battle has parked are not children of the scene, so the loop above misses
    // them.
    for (const ParkedLayer& parked : std::exchange(m_parked, {})) clear(parked.layer);
    removeAllChildren();
    m_focus = nullptr;
}

void Game::initMarquee() {
    constexpr float kFontSize = 11;
    m_marqueeLayer = addCentered(eng::create<DLayer>(), kMarqueeOrder);
    Sprite* bar = Sprite::create("SN_ui/home/gonggaolan.png");
    // The text is placed by the height of the bar, so without the picture there is no marquee
    // either.
    if (!bar) return;
    // Half of the missing height is lost at the top of a centred layer: a shortfall of 40 puts the
    // bar 20 below the design's upper edge.
    const float top = kDesignSize.height - heightShortfall() / 2;
    bar->setAnchorPoint({0.5f, 1});
    bar->setPosition(kDesignSize.width / 2, top);
    m_marqueeLayer->addChild(bar);

    auto marquee = DMarqueeView::create(int(kDesignSize.width), {255, 255, 255}, "Arial", kFontSize);
    marquee->setPosition(0, top - bar->getContentSize().height / 2 - kFontSize - 2);
    marquee->setDataSource(this);
    m_marqueeLayer->addChild(marquee);
}

// The marquee asks here for its next text. A notice goes first, and a tip fills in when there is
// none.
eng::String* Game::getMarqueeText() {
    NoticeModel* notices = models()->getNoticeModel();
    eng::String* notice = notices->getNextNoticeText(notice::kNoticeListMarquee);
    return notice ? notice : notices->getTipsInfo()->getDialog();
}

void Game::addChatButton() {
    constexpr unsigned kFirstLevel = 10;
    if (player()->getUserLv() < kFirstLevel || m_chatLayer->getChildByTag(kChatButtonTag)) return;
    ChatButton* button = eng::create<ChatButton>();
    if (!button) return;
    const Size window = eng::Director::shared().getWinSize();
    // The first term is the right edge of the centred design area: with a window 400 wide and a
    // design 320 wide it is 360, and a button 48 wide then stands at 312.
    button->setPosition((window.width + kDesignSize.width) / 2 - button->getContentSize().width,
                        window.height / 2 + 50);
    m_chatLayer->addChild(button, 0, kChatButtonTag);
    chatModel()->openCheckNew();
}

void Game::initDebugLabel() {
    m_debugLabel = Label::create("", "Arial", float(scaledFontSize(11)));
    m_debugLabel->setAnchorPoint({0, 1});
    m_debugLabel->setPosition(VisibleRect::leftTop());
    tint(m_debugLabel, {255, 0, 0});
    addChild(m_debugLabel, kDebugOrder);
    schedule(&Game::showMemory);
}

void Game::showMemory(float) {
    setLabel(m_debugLabel, "Av:%d,Us:%d", int(SystemUtil::availableMemory()), int(SystemUtil::usedMemory()));
}

void Game::playEffect(DEffectNode* effect, bool immediate) {
    removeEffct();
    m_effects->addNode(effect, immediate);
}

void Game::removeEffct() {
    m_effects->removeAllNode();
}

void Game::setTouchEnable(bool enable) {
    m_touchBlocker->setVisible(!enable);
}

void Game::checkTutorial() {
    if (models()->getTutorialModel()->isAllStepComplete()) return;
    m_tutorialLayer->addChild(Tutorial::sharedTutorial());
}

void Game::setTutorialRunning(bool running) {
    // The visibility of the activity popups is itself the record of a running tutorial, which
    // `isTutorialRunning` reads back. Hiding that layer for another reason would count as a
    // tutorial.
    if (running != isTutorialRunning()) m_activityPopups->setVisible(!running);
}
