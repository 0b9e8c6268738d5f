/*
 * Leads the player from the update page to the choice of account and server. Every change of page
 * goes through `showInfo`, which empties the container and either adds the page at once or lets
 * `leadTo` chain the title's animations in front of it. Pages and dialogs act through the
 * `LoginDelegate` they are given, and account work goes on to `m_requests`, which comes back
 * through `goToServers`. News from the network and the plug-in arrives as notifications, observed
 * from `init` until `onExit`. The layout has to be loaded before the first `showInfo`, because
 * pages live in its container.
 */
#include "scenes/login/Login.h"

#include "managers/DataManager.h"
#include "managers/SoundManager.h"
#include "model/ErrorTipModel.h"
#include "model/announce/AnnounceModel.h"
#include "model/user/UserModel.h"
#include "network/BusyLayer.h"
#include "network/HttpClient.h"
#include "scenes/game/announce/Announce.h"
#include "scenes/login/UpdateGame.h"
#include "scenes/login/selectserver/LoginView.h"
#include "scenes/login/selectserver/SelectLoginType.h"
#include "scenes/login/selectserver/SelectServer.h"
#include "scenes/login/selectserver/SelectUser.h"
#include "utils/SystemUtil.h"

namespace {

// Layers of the scene from back to front: a message box (45) covers a popup (40), the busy layer
// (80) covers both, and the frame (111) lies over everything.
enum SceneOrder { kContentOrder = 10, kPopupOrder = 40, kBoxOrder = 45, kBusyOrder = 80, kFrameOrder = 111 };
enum ContainerOrder { kTitleOrder = 0, kOpeningOrder = 10, kPageOrder = 20 };
constexpr int kStepsTag = 1;
constexpr float kPause = 0.1f, kOpeningSeconds = 2.5f;

// Without a parent the node is still made and returned, so callers can add to it unchecked; it is
// just not part of the scene.
Node* addMiddle(Node* parent, int zOrder) {
    Node* middle = Node::create();
    middle->setPosition(kDesignSize.width / 2, kDesignSize.height / 2);
    if (parent) parent->addChild(middle, zOrder);
    return middle;
}

// `Dialog` needs a `setDelegate` and must convert to `DPopup`. The scene is handed over here,
// before the popup is opened.
template <class Dialog>
DPopup* dialogFor(LoginDelegate* scene) {
    Dialog* dialog = eng::create<Dialog>();
    if (dialog) dialog->setDelegate(scene);
    return dialog;
}

DPopup* makePopup(PopupView view, LoginDelegate* scene) {
    switch (view) {
        case kPopupLogin:
            return dialogFor<LoginView>(scene);
        case kPopupLoginPW:
            return dialogFor<LoginViewPW>(scene);
        case kPopupRegister:
            return dialogFor<RegisterView>(scene);
        case kPopupChangePW:
            return dialogFor<ChangePWView>(scene);
        case kPopupAnnounce:
            return eng::create<Announce>();
        case kPopupBinding:
            return dialogFor<BindingView>(scene);
        case kPopupRemoveUser:
            return dialogFor<RemoveUserTipsView>(scene);
    }
    return nullptr;
}

}  // namespace

bool Login::init() {
    if (!BaseScenes::init()) return false;
    models()->getUserModel()->setLogin(false);
    // The first request leaves from here and may have failed before the scene is shown.
    takeOverlays(kBoxOrder);
    // Made after the overlays are taken, as its requests may need a box.
    m_requests = eng::make<AccountRequests>(eng::ActionCallback(this, &Login::goToServers));
    m_popups = addCentered(eng::create<DPopupLayer>(), kPopupOrder);
    if (BusyLayer* busy = eng::create<BusyLayer>()) m_busy = addCentered(busy, kBusyOrder);
    addLayoutTo(addCentered(eng::create<DLayer>(), kContentOrder), this,
                "SN_ui/ccb/sn_denglu/SN_denglu_moren");
    setLabel(m_pVersion, SystemUtil::getVersion());
    addNotifyHandler();
    soundManager()->playLoginSound();
    // Coming from `kFromPage`, this does not ask for the servers yet; that waits for a call with
    // `kFromUpdate`.
    showInfo(kPageUpdate, kFromPage);
    if (Node* frame = readLayout(nullptr, "SN_ui/ccb/sn_kuozhankuang/SN_kuozhankuang"))
        addCentered(frame, kFrameOrder);
    return true;
}

void Login::onExit() {
    BaseScenes::onExit();
    // From here on no notification reaches a scene that is being left.
    gameCenter()->removeAllObservers(this);
    m_requests->stopFollowing();
    // Requests that wait for the player's word would otherwise wait for ever.
    if (m_retryBox) gameServer()->retryFailedRequest();
    // Boxes hold whoever waits for their answer, and that is mostly the scene.
    getMessageBoxLayer()->removeAllChildren();
}

// --- pages ---

void Login::showInfo(LoginPage page, PageFrom from) {
    // A sequence still running from an earlier call would add its own page later, on top of the
    // new one.
    stopActionByTag(kStepsTag);
    fill(m_pContainer, nullptr);
    // Stays null while the title leads up to a page, so the back key then goes straight to the
    // question whether to quit.
    m_page = nullptr;
    const bool afterUpdate = from == kFromUpdate;
    if (afterUpdate) m_requests->getServerList();
    switch (page) {
        case kPageUpdate:
            return addPage(UpdateGame::create(), kPageOrder);
        case kPageAccount:
            return leadTo(&Login::showSelectLoginType, afterUpdate, afterUpdate ? kPause : 0);
        case kPageServer:
            // With the publisher's own account the opening is skipped even after the update, and
            // the page follows without a pause.
            if (publisher()->isOwnAccount()) return leadTo(&Login::showSelectServer, false, 0);
            return leadTo(&Login::showSelectServer, afterUpdate, kPause);
    }
}

void Login::leadTo(Step page, bool withOpening, float pause) {
    using eng::Delay, eng::Sequence;
    auto call = [this](Step step) { return eng::Call::create([this, step](Node*) { (this->*step)(); }); };
    // `showInfo` has just emptied the container, so the title's layers need a new holder before
    // any step plays them.
    preLoadAnimation();
    auto steps = Sequence::create({call(&Login::animateLogin), Delay::create(pause), call(page)});
    // After the update the page appears after 0.1 + 2.5 + 0.1 = 2.7 seconds; without the opening
    // only `pause` counts.
    if (withOpening)
        steps = Sequence::create(
            {Delay::create(kPause), call(&Login::animateLoginStart), Delay::create(kOpeningSeconds), steps});
    // The tag is how the next `showInfo` finds and stops these steps.
    steps->setTag(kStepsTag);
    runAction(steps);
}

template <class Page>
void Login::addPage(Page* page, int zOrder) {
    if (!page || !m_pContainer) return;
    page->setDelegate(this);
    m_page = page;
    m_pContainer->addChild(page, zOrder);
}

void Login::showSelectLoginType() {
    // An account that is found among those who have logged in gets the page for that user;
    // otherwise the player first chooses a way to log in.
    const LoginType type = CurrentAccount::type(kLoginGuest);
    if (platformModel()->getLoginedUserByName(CurrentAccount::platId(), type))
        addPage(SelectUser::create(type), kPageOrder);
    else
        addPage(eng::create<SelectLoginType>(), kPageOrder);
}

void Login::showSelectServer() {
    addPage(eng::create<SelectServer>(), kPageOrder);
    getAnnounce();
}

void Login::selectServer(platform::ServerInfo* server) {
    platformModel()->setCurrentServer(server);
}

// --- popups ---

void Login::openPopup(PopupView view) {
    // Both dialogs log in by name, so the type is stored before either opens; `loginFailed` reads
    // it to decide whether to bring the dialog back.
    if (view == kPopupLogin || view == kPopupLoginPW) {
        CurrentAccount::setType(kLoginOther);
        CurrentAccount::flush();
    }
    m_popups->openPopup(makePopup(view, this));
}

void Login::getAnnounce() {
    if (!m_isAnnounceShown) gameServer()->getAnnounce({this, &Login::getAnnouceCallBack});
}

void Login::getAnnouceCallBack(const Json::Value&, const Json::Value& answer) {
    // A failed answer leaves the flag alone, so the next visit to the server page asks again. Of
    // two good answers under way at once, only the first opens the popup.
    if (!succeeded(answer) || std::exchange(m_isAnnounceShown, true)) return;
    models()->getAnnounceModel()->parseAnnounces(JsonView(answer)["data"]["announces"]);
    openPopup(kPopupAnnounce);
}

// --- the title's animations ---

void Login::preLoadAnimation() {
    Node* holder = addMiddle(m_pContainer, kTitleOrder);
    // The seven layers are loaded once and kept by `m_armatures`, so they outlive the emptied
    // container. Layer 0 gets order 0 and layer 6 order -6, which puts the logo in front.
    for (int i = 0; Ref<sp::Armature> & armature : m_armatures) {
        const int depth = i++;
        if (!armature)
            armature =
                resources()->getUIAnimateOnly(eng::format("loginsecond%d", depth), sp::BATCHNODE_ZORDER);
        if (!armature) continue;
        // A node can have only one parent, and a layer may still hang in the holder of an earlier
        // page.
        armature->removeFromParent();
        holder->addChild(armature, -depth);
    }
}

void Login::animateLoginStart() {
    showIf(m_pBg, false);
    playAndRemove(addMiddle(m_pContainer, kOpeningOrder),
                  resources()->getUIAnimateOnly("loginstart", sp::BATCHNODE_ZORDER));
}

void Login::animateLogin() {
    showIf(m_pBg, true);
    for (sp::Armature* armature : m_armatures)
        if (armature) armature->getAnimation()->playByIndex(0, -1, 1, true);
    // The logo plays movement 0 until its first loop is complete; `logoAniComplete` then moves it
    // on to movement 1.
    if (sp::Armature* logo = m_armatures[0])
        logo->getAnimation()->addObserver(this, &Login::logoAniComplete, "loopComplete");
}

void Login::logoAniComplete(sp::Armature* logo, std::string_view, std::string_view) {
    // Movement 1 loops as well, and would otherwise call this again after each round.
    logo->getAnimation()->removeObserver(this, "loopComplete");
    logo->getAnimation()->playByIndex(1, -1, 1, true);
}

// --- news from the network and the plug-in ---

void Login::addNotifyHandler() {
    NotificationCenter* center = gameCenter();
    center->addObserver(this, &Login::systemMaintain, "system maintain");
    center->addObserver(this, &Login::requestFailed, "request failed");
    center->addObserver(this, &Login::loginFailed, "login failed");
    center->addObserver(this, &Login::showFacebookBusyLayer, "fetching facebook email");
    center->addObserver(this, &Login::hideFacebookBusyLayer, "fetch facebook email done");
    center->addObserver(this, &Login::showGuestLogin, "vemora Guest Login");
}

void Login::systemMaintain(Object*) {
    if (!hasOverlays()) return;
    models()->getErrorTipModel()->showErrorTips("9005");
}

void Login::requestFailed(Object*) {
    if (!hasOverlays()) return;
    // Remembered so that `onExit` can answer for the player if the box is still open.
    m_retryBox = DMessageBox::showMessageBox(tr("checkNetworkRetry"), {this, &Login::requestFailedCallBack});
}

/// Without the servers there is nothing else to do here, so both buttons try again.
void Login::requestFailedCallBack(MessageType, DMessageBox*) {
    gameServer()->retryFailedRequest();
}

void Login::loginFailed(Object*) {
    // The page comes first, and the dialog then opens over it for an account that logs in by name.
    showInfo(kPageAccount, kFromPage);
    if (CurrentAccount::type() == kLoginOther) openPopup(kPopupLogin);
}

void Login::showFacebookBusyLayer() {
    if (m_busy) m_busy->showBusy();
}

void Login::hideFacebookBusyLayer() {
    // The count guards against a "done" that had no matching start.
    if (m_busy && m_busy->getBusyCount() > 0) m_busy->hideBusy();
}

void Login::showGuestLogin() {
    platformModel()->becomeGuest();
    goToServers();
}

// --- the back key ---

void Login::keyBackClicked() {
    // The key goes to whatever lies uppermost: a running request swallows it, then come box, popup
    // and page. The question whether to quit is a box too, so a second press cancels it.
    if (BusyLayer* busy = gameServer()->getBusyLayer(); busy && busy->getBusyCount() > 0) return;
    if (DMessageBox* box = DMessageBox::getTopBox()) return box->onTouchCancel();
    if (DPopup* popup = m_popups->getPopingUp()) return popup->onBackKey();
    if (auto page = eng::as<LoginBackKeyInterface>(m_page.get()); page && !page->onBackKey()) return;
    DMessageBox::showMessageBox(tr("GameOver"), {this, &Login::onQuitConfirm});
}

void Login::onQuitConfirm(MessageType answer, DMessageBox*) {
    if (answer == kMessageTypeOk) BaseScenes::keyBackClicked();
}
