// What every feature may ask of the scene by `postToGame`.
#include "core/Log.h"
#include "managers/DataManager.h"
#include "managers/ShareManager.h"
#include "model/activity/ActivityModel.h"
#include "model/drop/DropModel.h"
#include "model/item/ItemModel.h"
#include "model/mall/MallModel.h"
#include "model/navigation/NavigationModel.h"
#include "model/share/ShareModel.h"
#include "model/user/UserModel.h"
#include "network/BusyLayer.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/chat/ChatButton.h"
#include "scenes/game/common/AwardListView.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/friend/FriendsMessageView.h"
#include "scenes/game/home/FooterMenuView.h"
#include "scenes/game/inventory/RecoverEndurance.h"
#include "scenes/game/lottery/SpecialLottery.h"
#include "scenes/game/mall/BuyPopup.h"
#include "scenes/game/user/UserLevelup.h"

using eng::as, eng::Integer, eng::String;

void Game::addNotifyHandler() {
    // Each takes an object, so that it hears a post with one and without.
    static constexpr std::pair<std::string_view, void (Game::*)(Object*)> kHandlers[] = {
        {"end battle", &Game::endBattle},
        {"start battle", &Game::startBattle},
        {"user levelup", &Game::UserLevelUpHandler},
        {"show drops", &Game::showDropsHandler},
        {"remove drops", &Game::removeDropsHandler},
        {"not enough point", &Game::notEnoughPoint},
        {"not enough vip level", &Game::notEnoughVipLv},
        {"not enough endurance", &Game::showEnduranceNotEnough},
        {"not enough coin", &Game::notEnoughCoin},
        {"not enough items", &Game::notEnoughItems},
        {"show recharge", &Game::onShowRecharge},
        {"logout Succeed", &Game::userLogout},
        {"pay start", &Game::showRechargeLoading},
        {"pay complete", &Game::hideRechargeLoading},
        {"user not login", &Game::forceLogout},
        {"system maintain", &Game::forceLogout},
        {"request failed", &Game::requestFailed},
        {"player outdated", &Game::refreshPlayer},
        {"activity_reset", &Game::activityReset},
        {"check res version complete", &Game::doUpdateGame},
        {"share msg", &Game::shareMsg},
        {"shared msg suc", &Game::shareMsgSuc},
        {"ChatCheckNew", &Game::chatCheckNew},
        {"strategy show", &Game::strategyShowCallback},
        {"strategy hide", &Game::strategyHideCallback},
        {"achievement_flash", &Game::showAchievementFlash},
        {"equip amount tip", &Game::showEquipAmountTip},
        {"edit message", &Game::showEditMessage},
    };
    // The names are matched as text, so a post must spell them exactly as in the table. A new row
    // needs no line of its own for removal, because `removeNotifyHandler` drops everything that is
    // registered for the scene.
    for (auto [name, handler] : kHandlers) gameCenter()->addObserver(this, handler, name);
}

void Game::removeNotifyHandler() {
    gameCenter()->removeAllObservers(this);
    // The navigation model keeps its own observers, and `init` has registered the chat button
    // there, so the line above does not cover it.
    models()->getNavigationModel()->removeAllObservers(this);
}

// --- gains ---

void Game::UserLevelUpHandler(Object*) {
    // The unlocks are brought up to the new level before the popup that announces it is made.
    models()->getNavigationModel()->updateNavigationUnlockStatus();
    openPopup(eng::create<UserLevelup>());
}

// The key is the number under which the drop model holds the gains. A post without an integer
// opens nothing.
void Game::showDropsHandler(Object* key) {
    if (auto number = as<Integer>(key))
        openPopup(
            AwardViewFactory::create(models()->getDropModel()->getDropArray(number->getUnsigned(), true)));
}

void Game::removeDropsHandler(Object* key) {
    if (auto number = as<Integer>(key)) models()->getDropModel()->removeDrop(number->getUnsigned());
}

void Game::showAchievementFlash(Object* count) {
    if (auto number = as<Integer>(count)) m_footer->updateAchievement(number->getUnsigned());
}

void Game::activityReset(Object*) {
    ActivityModel* activities = models()->getActivityModel();
    // Clearing the flag marks the activities as stale. They are fetched at once only while the
    // lottery is the current feature; elsewhere nothing is requested here.
    activities->isSynced = false;
    if (m_feature == navigation::kNavLottery) activities->syncFromServer();
}

// --- shortages ---

void Game::notEnoughPoint(Object*) {
    player()->isPayed() ? showLowBalance(false) : showLowBalanceFirst(false);
}

void Game::notEnoughVipLv(Object*) {
    player()->isPayed() ? showLowBalance(true) : showLowBalanceFirst(true);
}

void Game::showEnduranceNotEnough(Object*) {
    // With no such item left the post opens nothing and shows no tip.
    if (models()->getItemModel()->getEnduranceItemNum() > 0) openPopup(eng::create<RecoverEndurance>());
}

void Game::notEnoughCoin(Object*) {
    tip("CoinNotEnoughGoMall");
}

void Game::notEnoughItems(Object* itemId) {
    auto number = as<Integer>(itemId);
    // A post without an integer counts as item 0 and still goes through the steps below.
    const uint32_t id = number ? number->getUnsigned() : 0;
    item::ItemUnenoughInfo* shortage = models()->getItemModel()->getUnenoughInfo(id);
    // A shortage of the warning type ends with its text. Any other type, or an item with no
    // shortage info, leads on to the offer to buy.
    if (shortage && shortage->getAlertType() == item::ItemUnenoughInfo::kAlertWarning)
        return tipText(shortage->getContent());
    // The popup is not handed the item, so the shop must know the id before the popup is made.
    shop()->setUnenoughItemID(id);
    eng::create<BuyPopup>()->offer();
}

// --- payments ---

void Game::showRechargeLoading(Object*) {
    // "pay start" and "pay complete" belong together: as long as the overlay counts as busy,
    // `ignoresBackKey` drops the back key too.
    if (BusyLayer* busy = gameServer()->getBusyLayer()) busy->showBusy();
}

void Game::hideRechargeLoading(Object*) {
    if (BusyLayer* busy = gameServer()->getBusyLayer()) busy->hideBusy();
}

// --- the connection ---

void Game::forceLogout(Object* text) {
    UserModel* user = models()->getUserModel();
    if (!user->getLogin()) return;
    // Cleared before the box is shown, so when several requests fail in a row the later posts end
    // at the test above and the player reads one box.
    user->setLogin(false);
    auto reason = as<String>(text);
    // With a text, the logout waits until the box is answered, whatever the answer. Without one,
    // or when no box can be shown, it happens at once.
    if (!reason || !DMessageBox::showMessageBox(reason->get(), {this, &Game::onLogoutRead})) userLogout();
}

void Game::requestFailed(Object*) {
    if (!hasOverlays()) return;
    DMessageBox::showMessageBox(tr("checkNetworkRetry"), {this, &Game::onRetryAnswer});
}

// The failed request is either sent again or given up with the whole session: an answer other than
// OK logs the player out.
void Game::onRetryAnswer(MessageType answer, DMessageBox*) {
    if (answer == kMessageTypeOk)
        gameServer()->retryFailedRequest();
    else
        userLogout();
}

// --- chat, messages and sharing ---

void Game::chatCheckNew(Object* news) {
    // The button is missing below the chat level, and the news is then dropped. Otherwise 0 takes
    // the mark off and another number sets it.
    auto button = as<ChatButton>(m_chatLayer->getChildByTag(kChatButtonTag));
    if (button && as<Integer>(news)) button->setHaveNew(as<Integer>(news)->get() != 0);
}

void Game::showEditMessage(Object* addressee) {
    auto fields = as<eng::Dictionary>(addressee);
    auto name = fields ? fields->get<String>("name") : nullptr;
    auto id = fields ? fields->get<Integer>("id") : nullptr;
    auto type = fields ? fields->get<Integer>("type") : nullptr;
    // Name, id and type are all needed to address the message, so a post that lacks one, or has it
    // in another type, opens nothing.
    if (!name || !id || !type) return;
    auto message = FriendsMessageView::create();
    message->setName(name->get());
    message->setUserID(id->getUnsigned());
    message->setType(mail::MailType(type->get()));
    openPopup(message);
}

void Game::shareMsg(Object* text) {
    if (auto message = as<String>(text)) ShareManager::sharedShareManager()->share(message->get(), "");
}

void Game::shareMsgSuc(Object*) {
    // The server is told of the share only while a reward can still be had. Its answer is just
    // logged.
    if (models()->getShareModel()->isCanReward()) gameServer()->activityShare({this, &Game::onActivityShare});
}

void Game::onActivityShare(const Json::Value&, const Json::Value&) {
    eng::log("Game::onActivityShare");
}

// --- wandering traders ---

namespace {

constexpr int kWarriorTrade = 3;

// The kind picks the action and the rest goes as JSON: id 7 of kind 3 with `buy` true calls
// "warrior" with {"id":7,"buy":1}, while another kind calls "trader".
void sendTrade(int id, int kind, bool buy) {
    gameServer()->requestFromLua(0, "Wonder", kind == kWarriorTrade ? "warrior" : "trader",
                                 eng::format(R"({"id":%u,"buy":%d})", id, int(buy)), false, true, true);
}

}  // namespace

void Game::onConfirmFromLua(int id, int kind, int confirm, int price) {
    if (!confirm) return sendTrade(id, kind, false);
    // Id and kind travel with the box while the player decides. `onMessageBoxComfirm` reads them
    // back by position, so their order here must stay id first, kind second.
    eng::Array* trade = eng::Array::create();
    for (int value : {id, kind}) trade->add(Integer::create(value));
    DMessageBox::showMessageForMoney(
        tr(kind == kWarriorTrade ? "$qiyu_buqieryu" : "$qiyu_yunyoushangren", price),
        {this, &Game::onMessageBoxComfirm}, trade);
}

void Game::onMessageBoxComfirm(MessageType answer, DMessageBox* box) {
    auto trade = as<eng::Array>(box->getUserObject());
    // Only OK sends the purchase. After another answer nothing goes to the server.
    if (answer == kMessageTypeOk && trade)
        sendTrade(trade->at<Integer>(0)->get(), trade->at<Integer>(1)->get(), true);
}

// --- festival draws ---

void Game::onLotteryFromLua(int type, int mayCost) {
    constexpr int kDrawTag = 21;
    // The tag finds a draw that is still on the scene, so a new one replaces it instead of lying
    // over it. The former goes even when the new one cannot be made.
    if (auto former = as<SpecialLottery>(getChildByTag(kDrawTag))) former->removeFromParent();
    auto draw = eng::create<SpecialLottery>();
    if (!draw) return;
    // The scene takes the draw in before `drawCard` starts, so it already has a parent that holds
    // it when the draw begins.
    addChild(draw, 0, kDrawTag);
    draw->drawCard(card::CardType(type), mayCost != 0);
}
