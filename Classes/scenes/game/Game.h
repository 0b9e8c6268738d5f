#pragma once

#include <json/forwards.h>

#include <string>
#include <string_view>
#include <vector>

#include "components/DEffectNode.h"
#include "components/DMarqueeView.h"
#include "components/DMessageBox.h"
#include "components/DPopup.h"
#include "scenes/BaseScenes.h"
#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/NavigationDelegate.h"
#include "utils/OwnedTimer.h"

class FooterMenuView;

/// The scene in which the game is played, from the login to the logout: a fixed stack of layers that hold the
/// current feature, the bottom bar, popups, effects and the battle.
///
///     game()->NavigateTo(navigation::kNavMail);
///     game()->openPopup(eng::create<Signin>());
///
/// A feature joins with its line in Features.cpp.
class Game : public BaseScenes, public NavigationDelegate, public DMarqueeViewDataSouce {
public:
    /// Of the current feature's root view.
    static constexpr int kFeatureTag = 9999;

    // --- life and layers: Game.cpp ---
    static Game* sharedGame();
    /// Logs out: ends the scene, forgets the player and shows the login.
    static void purgeSharedGame();
    /// Only ends the scene, if there is one.
    static void closeSharedGame();
    /// Frees the pictures and animations that nothing shows, unless a battle has loaded them for later.
    static void clearCache();
    void userLogout(eng::Object* = nullptr) { purgeSharedGame(); }

    Game();
    ~Game() override;
    bool init() override;
    void onEnter() override;
    eng::String* getMarqueeText() override;

    /// Takes the place of the effects that wait. An immediate one does not wait for the one that plays.
    void playEffect(DEffectNode* effect, bool immediate = false);
    void removeEffct();
    /// A switch, not a counter. While it is off the back key does nothing either.
    void setTouchEnable(bool enable);
    void setTutorialRunning(bool running);

    // --- features: GameNavigation.cpp ---
    void NavigateTo(navigation::NavigationType feature, bool force = false, eng::Object* userObject = nullptr,
                    bool showEqu = true) override;
    navigation::NavigationType getCurrentFeature() const { return m_feature; }
    /// The root view of the current feature.
    virtual eng::Node* getFocusLayer() const { return m_focus; }
    /// Puts a view in the place of that one.
    void setFocusLayer(eng::Node* view);
    virtual FooterMenuView* getNavigation() const { return m_footer; }
    /// Hides the bottom bar, or brings it back where the current feature has one.
    void setNavigatorVisable(bool visible);
    void showRecharge() { NavigateTo(navigation::kNavAccount); }
    void showRecharge(bool wanted);

    // --- popups: GamePopups.cpp ---
    DPopup* openPopup(DPopup* popup) override;
    DPopup* openActivityPopup(DPopup* popup) override;
    /// Gives the back key to the popup that `openPopup` shows.
    void closePopup();
    void setPopupVisible(bool visible);
    /// The uppermost popup that the player sees, or null.
    DPopup* getTopPopup() const;
    /// For a player who lacks points, or with `forVip` a VIP level. The first is for one who has paid before.
    void showLowBalance(bool forVip);
    void showLowBalanceFirst(bool forVip);
    void showLowBalance(const std::string& tips);
    void showLowBalanceFirst(const std::string&) { showRecharge(); }
    void showAnnounce() override;
    void showSetting();
    void checkWelcome();
    void checkAnnounce();
    void checkLoginReward();
    void checkEquipAmount();
    /// The answer to "Go to the shop?", asked over a popup.
    void callBackUnenough(MessageType answer, DMessageBox*);
    void chapterAfterDialog(eng::Object* chapter);

    // --- battles: GameBattle.cpp ---
    void startBattle(eng::Object* skipType = nullptr);
    /// Takes the other layers off the scene until `endBattle`.
    void showBattle(eng::Node* battle);
    void endBattle(eng::Object* = nullptr);
    /// Changes who wins the current battle record.
    void setBattleWinner(int force);
    bool isInBattle() const { return m_battleLayer->getParent() != nullptr; }

    // --- the back key: GameBackKey.cpp ---
    void keyBackClicked() override;
    virtual bool getBackKeyEnabled() const { return m_backKeyEnabled; }
    virtual void setBackKeyEnabled(bool enabled) { m_backKeyEnabled = enabled; }
    virtual void onQuitConfirm(MessageType answer, DMessageBox*);

    // --- what features and scripts ask for: GameNotifications.cpp ---
    /// Buys from a wandering trader, after asking when `confirm` is not 0.
    void onConfirmFromLua(int id, int kind, int confirm, int price);
    /// Starts a festival draw: a `card::CardType`, and whether it may cost something.
    void onLotteryFromLua(int type, int mayCost);

    // --- fetching everything anew: GameRefresh.cpp ---
    /// Refreshes at once when the player's data are yesterday's, and else after the server's midnight.
    void startUpdateCountDown();
    /// Empties the models, fetches the player anew and logs in again: on each new day, and whenever the
    /// answer to a deed was lost. Posts "fetched anew" to the game once he is there; open pages then ask for
    /// theirs:
    ///
    ///     gameCenter()->observeOnScene(this, &Expedition::fetch, "fetched anew");
    void fetchAnew();

private:
    enum ZOrder {
        kContentOrder = 10,
        kBarOrder = 20,
        kMarqueeOrder = 30,
        kChatOrder = 35,
        kLowerPopupOrder = 40,
        kPopupOrder = 42,
        kActivityPopupOrder = 44,
        kBattleOrder = 50,
        kEffectOrder = 60,
        kTutorialOrder = 65,
        kBlockerOrder = 90,
        kFrameOrder = 100,
        kDebugOrder = 101,
    };
    static constexpr int kChatButtonTag = 101;
    struct ParkedLayer {
        eng::Ref<eng::Node> layer;
        int zOrder;
    };

    void initLayers();
    void clearLayers();
    void initMarquee();
    void addChatButton();
    void checkTutorial();
    void initDebugLabel();
    void showMemory(float);
    /// The tutorial hides the popups that come by themselves.
    bool isTutorialRunning() const { return !m_activityPopups->isVisible(); }

    void playSound(navigation::NavigationType feature);

    void openWelcome();
    void showEquipAmountTip(eng::Object*);
    void confirmEquipAmountTip(MessageType answer, DMessageBox*);

    void park(eng::Node* layer, bool cleanup = false);

    bool ignoresBackKey() const;
    void askToQuit();

    void waitForTomorrow();
    void updateGame(float);
    void doUpdateGame(eng::Object* resourcesChanged);
    void greetAnew();
    void refreshPlayer(eng::Object*);
    void fetchData();
    void onDataFetched(const Json::Value& request, const Json::Value& answer);
    void onFetchAgainAnswer(MessageType answer, DMessageBox*);
    bool isPlayerHeld() const;
    void openAnew();
    void openAnewLater(float);

    void addNotifyHandler();
    void removeNotifyHandler();
    void UserLevelUpHandler(eng::Object*);
    void showDropsHandler(eng::Object* key);
    void removeDropsHandler(eng::Object* key);
    void notEnoughPoint(eng::Object*);
    void notEnoughVipLv(eng::Object*);
    void showEnduranceNotEnough(eng::Object*);
    void notEnoughCoin(eng::Object*);
    void notEnoughItems(eng::Object* itemId);
    void onShowRecharge(eng::Object*) { showRecharge(); }
    void showRechargeLoading(eng::Object*);
    void hideRechargeLoading(eng::Object*);
    void forceLogout(eng::Object* text);
    void onLogoutRead(MessageType, DMessageBox*) { userLogout(); }
    void requestFailed(eng::Object*);
    void onRetryAnswer(MessageType answer, DMessageBox*);
    void activityReset(eng::Object*);
    void showAchievementFlash(eng::Object* count);
    void shareMsg(eng::Object* text);
    void shareMsgSuc(eng::Object*);
    void onActivityShare(const Json::Value&, const Json::Value&);
    void chatCheckNew(eng::Object* news);
    void showEditMessage(eng::Object* addressee);
    void strategyShowCallback(eng::Object*) { m_chatLayer->setVisible(false); }
    void strategyHideCallback(eng::Object*) { m_chatLayer->setVisible(true); }
    void onMessageBoxComfirm(MessageType answer, DMessageBox* box);

    eng::Ref<DLayer> m_contentLayer, m_marqueeLayer, m_chatLayer, m_battleLayer, m_tutorialLayer;
    eng::Ref<DPopupLayer> m_lowerPopups, m_popups, m_activityPopups;
    eng::Ref<FooterMenuView> m_footer;
    eng::Ref<DEffectLayer> m_effects;
    eng::Ref<eng::Node> m_touchBlocker, m_debugLabel;
    /// What the battle has taken off the scene.
    std::vector<ParkedLayer> m_parked;

    navigation::NavigationType m_feature = navigation::kNavNIL;
    eng::Ref<eng::Node> m_focus;
    /// It is opened anew as soon as the player is known again.
    bool m_isFeatureOutdated = false;
    OwnedTimer m_tomorrow;
    bool m_backKeyEnabled = true;
    eng::WeakRef<DMessageBox> m_quitBox;
};

/// The game scene by a short name.
inline Game* game() {
    return Game::sharedGame();
}
