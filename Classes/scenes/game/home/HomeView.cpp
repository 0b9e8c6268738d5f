/*
 * Puts the hub together from a background, a layout, the warriors, five feature menus and the
 * weekly menu, and keeps its badges and buttons up to date. The layout comes before the parts that
 * are placed in its containers. Model notifications lead to small handlers that read the model
 * afresh and show or hide nodes. Taps leave either through the delegate or, for the buttons of
 * callBackHome, straight through the game.
 */
#include "scenes/game/home/HomeView.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/activity/ActivityModel.h"
#include "model/lottery/LotteryModel.h"
#include "model/mail/MailModel.h"
#include "model/navigation/NavigationModel.h"
#include "model/signin/SigninModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/account/FirstRecharge.h"
#include "scenes/game/common/UserInfoView.h"
#include "scenes/game/home/OnlineAward.h"
#include "scenes/game/home/WeeklyMenu.h"
#include "scenes/game/signin/Signin.h"

using namespace navigation;

namespace {

/// In the order of the layout's places.
constexpr NavigationCategory kGroups[] = {KNavCatPve, KNavCatPvp, KNavCatWarrior, KNavCatUnion,
                                          KNavCatWorkshop};
/// From the lower edge of the screen.
constexpr Point kBubblePlace{343, 420};
constexpr int kBubbleOrder = 100;

}  // namespace

// The delegate is stored first because the warriors and the menus are handed it while they are
// built.
bool HomeView::init(NavigationDelegate* delegate) {
    if (!DLayer::init()) return false;
    m_delegate = delegate;
    addBackground();
    addLayout(this, "SN_ui/ccb/sn_home/home");
    UserInfoView::showIn(this);
    addHeroShow();
    addMenus();

    gameCenter()->addObserver(this, &HomeView::changeSpecialVisible, "special activity changed");
    gameCenter()->addObserver(this, &HomeView::updateHomeMenus, "daily activity changed");
    // The observers report only later changes, so the first state is set by hand. The menus need
    // no such call, having just been built from the current data.
    changeSpecialVisible();
    return true;
}

void HomeView::addBackground() {
    Sprite* background = Sprite::create("SN_ui/home/home_cj.png");
    if (!background) return;
    // With its anchor in the lower left corner the picture needs no position, and order -1 keeps
    // it behind the layout.
    background->setAnchorPoint({0, 0});
    addChild(background, -1);
}

void HomeView::addHeroShow() {
    Node* bubbles = Node::create();
    // Half of the shortfall is added to the height: with a shortfall of 40 the bubble stands at y
    // 440 instead of 420.
    bubbles->setPosition(kBubblePlace + Point{0, heightShortfall() / 2});
    // The bubble is a child of the view and not of the warriors' container, so its order counts
    // against that of the menus.
    addChild(bubbles, kBubbleOrder);

    m_heroShow = eng::create<HeroShowView>();
    m_heroShow->setDelegate(m_delegate);
    m_heroShow->setDialogEffect(bubbles);
    m_pHeroContainer->addChild(m_heroShow);
}

void HomeView::addMenus() {
    for (size_t i = 0; i < std::size(kGroups); ++i) {
        // A group the model does not know gives no menu. The others keep their places, since the
        // container is chosen by the index in kGroups and not by the number of menus made.
        auto menu = HomeMenu::create(models()->getNavigationModel()->getNavigationNodeById(kGroups[i]));
        if (!menu) continue;
        menu->setDelegate(m_delegate);
        menu->setPosition(m_pMenuContainers[i]->getPosition());
        menu->setToggleCallBack({this, &HomeView::menuToggleCallBack});
        // Added to the view itself, at the container's position, so that the menus are siblings
        // and the order an opened one takes lifts it above the rest.
        addChild(menu, 0, int(i));
        m_menus.emplace_back(menu);
    }
    WeeklyMenu* weekly = WeeklyMenu::create();
    weekly->setDelegate(m_delegate);
    m_pWeeklyMenu->addChild(weekly);
}

void HomeView::onEnter() {
    DLayer::onEnter();
    player()->observeOnScene(this, &HomeView::onUpdateUserInfo, "update useinfo");
    // Both notifications may share a handler, as it takes nothing from them and asks the mailbox
    // for the count.
    mailbox()->observeOnScene(this, &HomeView::onUpdateNewMailCount, "new mail count update",
                              "new mail count sync");
    models()->getActivityModel()->observeOnScene(this, &HomeView::onUpdateOnlineAward,
                                                 "activity_online_award");
    calendar()->observeOnScene(this, &HomeView::onUpdateNewSign, "signin_update");
    lottery()->observeOnScene(this, &HomeView::showLotteryDing, "free draws changed");
}

// --- what is shown ---

void HomeView::changeSpecialVisible() {
    // Type 0 stands for no special activity, and then the button and its text go together.
    showIf({m_pSepcialActivityMenuItem, m_pSpecialText},
           models()->getActivityModel()->getSpecialActivityType() != 0);
}

void HomeView::updateHomeMenus() {
    for (HomeMenu* menu : m_menus) menu->updateNavNodes();
}

void HomeView::onUpdateUserInfo() {
    // The flag serves as the index in the pair: 0 shows m_pNodeFirst, 1 shows m_pNodeCharged.
    showOnly({m_pNodeFirst, m_pNodeCharged}, player()->isPayed());
}

void HomeView::onUpdateNewMailCount() {
    showBadge(m_pNewMailBg, m_pNewMailLabel, mailbox()->getNewMailsNum());
}

void HomeView::onUpdateNewSign() {
    // This mark is hidden whatever the state; whether the player has signed today is told by the
    // pair below.
    showIf(m_pNewSignBg, false);
    showOnly({m_pSignFlash, m_pSignImageNode}, calendar()->isSignedToday());
}

void HomeView::onUpdateOnlineAward() {
    ActivityModel* activities = models()->getActivityModel();
    // Until then the nodes stay as they are, because the values below would not mean anything yet.
    if (!activities->isOnlineAwardReceived()) return;
    const bool isLeft = activities->showAward();
    const uint32_t wait = activities->getOnlineAwardCountdown();
    showIf(m_pOnlineMenu, isLeft);
    showIf(m_pOnlineFlash, isLeft && wait == 0);
    showIf(m_pOnlineImageNode, isLeft && wait > 0);
    // The countdown takes a moment in server time, not a length, and calls this method again at
    // its end. With 90 seconds to wait the image shows; once the wait is 0, the flash takes its
    // place.
    showCountdown(m_pCountdown, serverTime() + wait, [this] { onUpdateOnlineAward(); });
}

void HomeView::showLotteryDing() {
    showBadge(m_pFreeCardBg, m_pFreeCardLabel, lottery()->getFreeCount());
}

// --- taps ---

void HomeView::menuCallback(Object* sender) {
    // The layout's tags are the targets themselves here, unlike in callBackHome, where they are
    // values of Button.
    if (tagOf(sender) == kNoTag) return eng::log("home error nav id");
    if (m_delegate) m_delegate->NavigateTo(NavigationType(tagOf(sender)));
}

void HomeView::getAwardCallBack() {
    if (m_delegate) m_delegate->NavigateTo(kNavPrize);
}

void HomeView::reChargeCallBack() {
    postToGame("show recharge");
}

void HomeView::callBackHome(Object* sender) {
    // A tag outside of Button matches no case and does nothing.
    switch (tagOf(sender)) {
        case kActivities:
            return game()->NavigateTo(kNavActivity);
        case kRecharge:
            // Only a player who has paid before goes to the recharge at once; the others get the
            // popup for the first one.
            if (player()->isPayed()) return postToGame("show recharge");
            game()->openPopup(eng::create<FirstRecharge>());
            return;
        case kSignin:
            game()->openPopup(eng::create<Signin>());
            return;
        case kMail:
            return game()->NavigateTo(kNavMail);
        case kCards:
            return game()->NavigateTo(kNavMallLottery);
        case kOnlineAward:
            game()->openPopup(eng::create<OnlineAward>());
            return;
        case kSpecialActivity:
            // The type goes along as an argument, so that the activity screen can tell which
            // activity was asked for.
            return game()->NavigateTo(
                kNavActivity, true,
                eng::Integer::create(int(models()->getActivityModel()->getSpecialActivityType())));
        case kActiveness:
            return game()->NavigateTo(kNavActiveness);
    }
}

void HomeView::menuToggleCallBack() {
    // Used without a check, so the warriors have to be added before any menu can call back.
    m_heroShow->hideHeroTalk();
}
