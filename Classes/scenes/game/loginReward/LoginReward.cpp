/*
 * Runs a reel for each login day, from the tap to the prize. onGetReward sends the claim,
 * GetRewardResult turns the answer into faces and starts the reel, and the reel reports back
 * through onStart and onComplete. The Day entries tie these steps together: they hold the reel,
 * whether a claim is under way, whether the day is done, and the coins or points still kept from
 * the player's bar. The reels must exist before UpdateInfo puts them into their containers.
 */
#include "scenes/game/loginReward/LoginReward.h"

#include "managers/DataManager.h"
#include "model/drop/Drop.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/common/UserInfoView.h"

using loginreward::LoginRewardResult;

namespace {

// By these tags onStart and onComplete find the animations among the children of a background.
constexpr int kSpinTag = 104, kIdleTag = 110;

LoginRewardNode* faceOf(uint16_t picture, uint32_t amount) {
    return LoginRewardNode::create(eng::format("ui/loginReward/loginReward/%d.png", picture),
                                   std::to_string(amount));
}

void addAnimation(Node* parent, const char* name, int tag = Node::kNoTag) {
    Node* animation = resources()->getUIAnimate(name);
    // A missing parent or animation is passed over, so the popup works without the effect.
    if (parent && animation) parent->addChild(animation, 0, tag);
}

}  // namespace

bool LoginRewardNode::initWithFace(std::string_view picture, std::string_view amount) {
    constexpr Point kAmountPlace{70, 0};
    if (!Node::init()) return false;
    addPicture(this, picture, {0, 0});
    auto label = BitmapLabel::create(amount, "fonts/warrior_value.fnt");
    // Anchored at the middle of its lower edge, so a longer amount grows to both sides of the same
    // spot.
    label->setAnchorPoint({0.5f, 0});
    label->setPosition(kAmountPlace);
    addChild(label);
    return true;
}

bool LoginReward::init() {
    if (!DPopup::init(kAnimated) || !addLayout(this, "ui/ccb/LoginReward")) return false;
    for (int i = 0; i < kDays; ++i) {
        auto face = LoginRewardNode::create("ui/loginReward/loginReward/default.png", "");
        m_days[i].reel = DOneArmBandit::create(face, this, m_containers[i]->getContentSize());
        // The tag takes the day's index, from 0, to onStart and onComplete. The buttons' tags
        // count from 1 instead.
        m_days[i].reel->setTag(i);
    }
    showIf(m_TouchBack, false);
    UpdateInfo();
    return true;
}

/// The numbers on the bar must not stay too low when a reel never stops.
void LoginReward::onExit() {
    for (Day& day : m_days) releaseDiff(day);
    DPopup::onExit();
}

// --- what is shown ---

void LoginReward::UpdateInfo() {
    std::array<bool, kDays> claimable{};
    models()->getLoginRewardModel()->GetLoginAwardDays(claimable);
    for (int i = 0; i < kDays; ++i) showDay(i, claimable[i]);
    updateTouchBack();
}

void LoginReward::showDay(int day, bool isClaimable) {
    constexpr const char* kNames[] = {"frist", "second", "thrid"};
    // A day with nothing to claim counts as done from the start, so it doesn't keep the popup
    // open.
    m_days[day].isDone = !isClaimable;
    enableIf(m_buttons[day], isClaimable);
    fill(m_containers[day], m_days[day].reel);
    fill(m_backgrounds[day], Sprite::create(isClaimable ? "ui/loginReward/bg_OneArmBandit_h.png"
                                                        : "ui/loginReward/OneArmBandit_l.png"));
    fill(m_titles[day], Sprite::create(eng::format("ui/loginReward/font_%sday_%s.png", kNames[day],
                                                   isClaimable ? "h" : "l")));
    if (isClaimable) addAnimation(m_backgrounds[day], "loginreward_n", kIdleTag);
}

/// It stays once it is there, as after a refused claim.
void LoginReward::updateTouchBack() {
    if (std::ranges::all_of(m_days, &Day::isDone)) showIf(m_TouchBack, true);
}

void LoginReward::onTouchBack() {
    // The back key ends up here too, so neither way out works before the node is visible.
    if (m_TouchBack->isVisible()) closePopup();
}

// --- claiming ---

void LoginReward::onGetReward(Object* sender) {
    const int day = tagOf(sender);
    // The range check guards the array access: tag 1 is entry 0 and tag 3 is entry 2. A claim
    // under way blocks another for the same day until it is refused or its reel stops.
    if (day < 1 || day > kDays || m_days[day - 1].isRequested) return;
    m_days[day - 1].isRequested = true;
    enableIf(m_buttons[day - 1], false);
    gameServer()->getLoginReward(unsigned(day), {this, &LoginReward::GetRewardResult});
}

void LoginReward::GetRewardResult(const Json::Value& request, const Json::Value& answer) {
    // The day is taken from the request, so answers to several claims each find their own reel in
    // whatever order they arrive.
    const int number = JsonView(request)["id"];
    // An answer may come after the popup has left the scene; then there is no reel to turn.
    if (!isRunning() || number < 1 || number > kDays) return;
    Day& day = m_days[number - 1];
    if (!succeeded(answer)) {
        // A refusal undoes what onGetReward did, so the day can be claimed again, and also lets
        // the player leave.
        day.isRequested = false;
        enableIf(m_buttons[number - 1], true);
        return showIf(m_TouchBack, true);
    }

    const JsonView reward = JsonView(answer)["data"]["drop"];
    const uint16_t kind = uint16_t(reward["type"].value<uint32_t>());
    // Held back before the reel turns, or the bar would give the prize away. For other kinds of
    // prize the amount is 0.
    const uint32_t amount = holdBack(day, kind, reward);
    LoginRewardResult won;
    models()->getLoginRewardModel()->getLoginAwardResult(uint16_t(number), kind, amount,
                                                         player()->getUserLv(), won);
    // Without a picture there is nothing to spin to, so the day is finished at once, which also
    // releases the held amount.
    if (!won.picture) return onComplete(day.reel);
    // The faces that pass by beside the one that was won.
    const Ref<eng::Array> others = eng::Array::create();
    for (size_t i = 0; i < LoginRewardResult::kOtherCount; ++i)
        others->add(faceOf(won.otherPictures[i], won.otherAmounts[i]));
    day.reel->setData(faceOf(won.picture, won.amount), others);
    day.reel->start();
}

uint32_t LoginReward::holdBack(Day& day, uint16_t kind, JsonView reward) {
    if (kind != drop::kDropTypeCoin && kind != drop::kDropTypePoint) return 0;
    const uint32_t amount = reward[kind == drop::kDropTypeCoin ? "coin" : "point"];
    day.diff = user_zelk::UserInfoDiff::create();
    if (kind == drop::kDropTypeCoin)
        day.diff->iCoins = amount;
    else
        day.diff->iPoints = int32_t(amount);
    // The day keeps the same diff, because releaseDiff needs that very object to take it off the
    // bar again.
    UserInfoView::sharedUserInfoView()->addDiff(day.diff);
    return amount;
}

void LoginReward::releaseDiff(Day& day) {
    // Clearing the diff after its removal makes a second call harmless, as when onExit follows
    // onComplete.
    if (!day.diff) return;
    UserInfoView::sharedUserInfoView()->removeDiff(day.diff);
    day.diff = nullptr;
}

void LoginReward::onStart(Node* reel) {
    auto& background = m_backgrounds[reel->getTag()];
    // The idle animation is only hidden, since onComplete shows it again; the spinning one is
    // added anew and removed.
    showIf(background->getChildByTag(kIdleTag), false);
    addAnimation(background, "loginreward_h", kSpinTag);
}

void LoginReward::onComplete(Node* reel) {
    const int index = reel->getTag();
    auto& background = m_backgrounds[index];
    background->removeChildByTag(kSpinTag);
    showIf(background->getChildByTag(kIdleTag), true);
    addAnimation(m_pEffectNodes[index], "loginreward_o");
    Day& day = m_days[index];
    day.isRequested = false;
    // Set before updateTouchBack reads it. If the other two days were already done, this one makes
    // the popup closable.
    day.isDone = true;
    releaseDiff(day);
    updateTouchBack();
}
