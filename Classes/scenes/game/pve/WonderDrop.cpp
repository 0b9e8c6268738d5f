/*
 * Shows one encounter of the campaign, carries the player's choice to the server and then closes
 * itself. init builds the layout, setData fills it for the kind of encounter, and onEnter starts a
 * countdown that update runs down. A tap reaches choose, which sends a request directly or through
 * deal, and wonderCallBack records a success in m_isDone. When the time runs out, a chest is dealt
 * without buying and other kinds fly off through animateBeforeClose. The ways out meet in
 * closeSelf, which asks the campaign for the next encounter before the view is removed.
 */
#include "scenes/game/pve/WonderDrop.h"

#include "components/ArmatureLoader.h"
#include "managers/DataManager.h"
#include "model/item/ItemModel.h"
#include "model/mall/MallModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/Armatures.h"
#include "scenes/game/pve/Pve.h"
#include "scenes/game/tutorials/Tutorial.h"

using namespace settlement;

namespace {

constexpr float kPatience = 3;

Point middle() {
    return {kDesignSize.width / 2, kDesignSize.height / 2 - heightShortfall()};
}

// Callers test the result for null: showWarrior then keeps only its text, showTrader hides the
// item, and showChest falls back to no colour.
const mall::ProductBase* productOf(const WonderInfo* wonder) {
    return shop()->getProductBaseByID(wonder->productId);
}

void showNameAndGrade(int warriorId, Node* name, const Member<WarriorGradeBg>& ground) {
    const auto* warrior = warriors()->getWarriorBaseByWID(uint32_t(warriorId));
    if (!warrior) return;
    setLabel(name, warrior->getWarriorName());
    showGrade(ground, warrior->getColorGrade());
}

/// Null for a kind that has none.
Sprite* iconOf(int32_t type) {
    constexpr const char* kNames[] = {"gaoren", "juanzong", "ouyu", "shangren", "dajie", "tiaozhan"};
    // The names follow the order of the kinds from kWonderSuperior to kWonderBoss, so a new kind
    // between these two needs its name at the matching place.
    if (type < kWonderSuperior || type > kWonderBoss) return nullptr;
    return Sprite::create(eng::format("SN_ui/qiyu/qiyu_icon_%s.png", kNames[type - kWonderSuperior]));
}

}  // namespace

WonderDrop::WonderDrop() = default;
WonderDrop::~WonderDrop() = default;

bool WonderDrop::init() {
    if (!DLayer::init()) return false;
    m_root = addLayout(this, "SN_ui/ccb/sn_qiyu/qiyu_tansuo");
    if (!m_root) return false;
    // The anchor in the middle makes the panel grow from its centre here and shrink towards it in
    // animateBeforeClose.
    m_root->setAnchorPoint({0.5f, 0.5f});
    m_root->setPosition(middle() + Point{0, 20});
    m_root->setScale(0);
    m_root->runAction(eng::ScaleTo::create(0.2f, 1));
    // Two sets of buttons share the two callbacks, so choose need not know which set setData has
    // shown.
    for (Node* button : NodeList{m_pBtnLeft, m_pNode2LeftBtn})
        whenTapped(button, this, &WonderDrop::leftCallBack);
    for (Node* button : NodeList{m_pBtnRight, m_pNode2RightBtn})
        whenTapped(button, this, &WonderDrop::rightCallBack);
    return true;
}

Pve* WonderDrop::getDelegate() const {
    return m_delegate;
}

void WonderDrop::setDelegate(Pve* delegate) {
    m_delegate = delegate;
}

void WonderDrop::onEnter() {
    DLayer::onEnter();
    // Each entry gives the full time again, also when the view comes back after a battle. If the
    // answer came meanwhile, m_isDone is set and the first update closes the view whatever the
    // countdown says.
    m_countdown = kPatience;
    scheduleUpdate();
    player()->observeOnScene(this, &WonderDrop::showPoints, "update useinfo");
}

void WonderDrop::onExit() {
    unscheduleUpdate();
    DLayer::onExit();
}

void WonderDrop::update(float seconds) {
    // With frames of half a second, six visible ones bring the countdown from 3 to 0, and the
    // seventh passes this test and acts.
    if (m_wonder && !m_isDone && m_countdown > 0) {
        // Rewards, a new level or the guide may lie over it.
        const bool isSeen =
            !game()->getTopPopup() && !DMessageBox::getTopBox() && !Tutorial::getShownPrompt();
        if (isSeen) m_countdown -= seconds;
        return;
    }
    // Stopped before acting, so that the timeout takes effect once per entry.
    unscheduleUpdate();
    if (!m_wonder || m_isDone)
        closeSelf();
    else if (m_wonder->type == kWonderBox)
        deal(false);
    else
        animateBeforeClose();
}

// --- what is met ---

void WonderDrop::setData(WonderInfo* wonder) {
    // Null is accepted: the view stays unfilled, and the next update closes it.
    m_wonder = wonder;
    if (!wonder) return;
    const int32_t type = wonder->type;
    const bool hasTwoButtons = type == kWonderBoss || type == kWonderBox;
    // Kinds count from kWonderSuperior, which gets index 0 and thus the first of the type nodes.
    showOnly(m_pNodeTypes, int64_t(type) - kWonderSuperior);
    showIf(m_pNode1Btn, wonder->start != 0);
    showIf(m_pNode2Btns, hasTwoButtons);
    // An encounter with a start time gets m_pNode1Btn instead of these; the boss and the chest use
    // the pair above.
    showIf(m_pNode3Btns, !hasTwoButtons && wonder->start == 0);
    showIf(m_pNodeItem, type == kWonderTrader || type == kWonderFight);
    showIf(m_pUserPointsNode, type != kWonderBoss);
    showTimeLeft();

    switch (type) {
        case kWonderSuperior:
            setLabel(m_pBMFExp, wonder->exp);
            return setLabel(m_pRichDescription, tr("$gaorenzhidian"));
        case kWonderWarrior:
            return showWarrior();
        case kWonderTrader:
            return showTrader();
        case kWonderFight:
            m_pNodeItem->updateView(drop::Drop::create(drop::kDropTypeItem, wonder->itemId, wonder->num));
            return setLabel(m_pRichDescription, tr("$lujianbuping"));
        case kWonderBoss:
            return showBoss();
        case kWonderBox:
            return showChest();
        default:
            return setLabel(m_pRichDescription, tr("$shenbijuanzhou1"));
    }
}

void WonderDrop::showPoints() {
    setLabel(m_pPoint, player()->getPoints());
}

void WonderDrop::showWarrior() {
    setLabel(m_pRichDescription, tr("$buqieryu", m_wonder->unit_price));
    const auto* product = productOf(m_wonder);
    if (!product) return;
    Node* figure = resources()->getUnitAnimate2XAsync(product->getItemId(), nullptr);
    if (figure) {
        // The minus mirrors the figure and the 2 doubles its width.
        figure->setScaleX(-2);
        figure->setAnchorPoint({0.5f, 0.5f});
    }
    fill(m_pNodeHead, figure);
    showNameAndGrade(product->getItemId(), m_pWarriorName, m_pGradeWarrior);
}

void WonderDrop::showTrader() {
    const auto* product = productOf(m_wonder);
    showIf(m_pNodeItem, product);
    if (!product) return;
    m_pNodeItem->updateView(drop::Drop::create(product->getType(), product->getItemId(), product->getNum()));
    setLabel(m_pRichDescription, tr("$yunyoushangren", product->getProductName(), m_wonder->unit_price));
}

void WonderDrop::showBoss() {
    lodge(m_pBossContainer, resources()->getWarriorIcon(m_wonder->bossWarriorId, 0.8f));
    showNameAndGrade(m_wonder->bossWarriorId, m_pBossName, m_pBossGrade);
    setLabel(m_pBossLevel, m_wonder->bossLevel);
    setLabel(m_pRichDescription, tr("yingxiongtiaozhan"));
}

void WonderDrop::showChest() {
    const auto* product = productOf(m_wonder);
    const auto* item = product ? models()->getItemModel()->getItemBaseByID(product->getItemId()) : nullptr;
    // Grades count from 1 and colours from 0, so grade 2 gives colour 1. An unknown product or
    // item gives -1, which matches no box.
    m_chestColor = item ? item->getItemGrade() - 1 : -1;
    showIf(m_pNode3LaterLabel, false);
    showChestState(kChestClosed);
}

void WonderDrop::showChestState(ChestState state) {
    showOnly(m_pBoxColors, m_chestColor);
    // Each colour has two neighbouring nodes. Colour 1 uses index 2 when closed and 3 when opened.
    showOnly(m_pBoxStates, 2 * m_chestColor + (state == kChestOpened));
}

/// Until it starts, and then until it ends.
void WonderDrop::showTimeLeft() {
    // Two countdowns share one label. When the first ends, this method runs again from a deferred
    // call, finds the start reached and counts to the end instead.
    if (secondsUntil(m_wonder->start) > 0)
        showCountdown(m_pBMFTime, m_wonder->start, [this] { callAfter(this, 0, &WonderDrop::showTimeLeft); });
    else
        showCountdown(m_pBMFTime, m_wonder->end);
}

// --- the player's choice ---

void WonderDrop::choose(Side side) {
    // With a start of 100 and an end of 200, a tap at 99 does nothing, taps from 100 to 199 are
    // sent, and one at 200 only closes the view. While the closing animation runs, taps are
    // ignored.
    if (m_collecting || (m_wonder && serverTime() < m_wonder->start)) return;
    if (!m_wonder || serverTime() >= m_wonder->end) return closeSelf();
    const uint32_t id = m_wonder->id;
    const bool isRight = side == Side::Right;
    // Otherwise the countdown could put the encounter away while the question is open or the
    // answer is on its way. After a refusal or a failure the view therefore stays until the player
    // acts or the scene is entered again.
    if (m_wonder->type >= kWonderWarrior && m_wonder->type <= kWonderBox) unscheduleUpdate();

    switch (m_wonder->type) {
        case kWonderSuperior:
            return gameServer()->wonderSuperior(id, isRight, {this, &WonderDrop::wonderCallBack});
        case kWonderTreasure:
            return gameServer()->wonderTreasure(id, isRight, {this, &WonderDrop::wonderCallBack});
        case kWonderWarrior:
        case kWonderTrader: {
            if (!isRight) return deal(false);
            const char* question =
                m_wonder->type == kWonderWarrior ? "$qiyu_buqieryu" : "$qiyu_yunyoushangren";
            DMessageBox::showMessageBox(tr(question, m_wonder->unit_price),
                                        {this, &WonderDrop::onMessageBoxComfirm});
            return;
        }
        case kWonderFight:
            // Here the left button is the one that accepts, so the flag is the reverse of that in
            // the other requests.
            return gameServer()->wonderFight(id, !isRight, {this, &WonderDrop::wonderCallBack});
        case kWonderBoss:
            // Declining the boss tells the server nothing.
            return isRight ? closeSelf()
                           : gameServer()->wonderFightBoss(id, {this, &WonderDrop::wonderCallBack});
        case kWonderBox:
            // The lid opens before the server has answered; wonderCallBack closes it again on
            // failure.
            showChestState(kChestOpened);
            return deal(isRight);
    }
}

void WonderDrop::onMessageBoxComfirm(MessageType answer, DMessageBox*) {
    if (answer == kMessageTypeOk) deal(true);
}

/// For the kinds that have a price.
void WonderDrop::deal(bool buy) {
    // Passing false also tells the server, so declining settles the encounter just as buying does.
    // The last branch takes the chest, the one other kind that choose and update send here.
    if (m_wonder->type == kWonderWarrior)
        gameServer()->wonderWarrior(m_wonder->id, buy, {this, &WonderDrop::wonderCallBack});
    else if (m_wonder->type == kWonderTrader)
        gameServer()->wonderTrader(m_wonder->id, buy, {this, &WonderDrop::wonderCallBack});
    else
        gameServer()->wonderBox(m_wonder->id, buy, {this, &WonderDrop::wonderCallBack});
}

void WonderDrop::wonderCallBack(const Json::Value&, const Json::Value& answer) {
    // A failure leaves m_isDone unset, so the player can choose again.
    if (!succeeded(answer)) {
        if (m_wonder->type == kWonderBox) showChestState(kChestClosed);
        return;
    }
    m_isDone = true;
    if (m_wonder->type == kWonderBoss) {
        // The cost is taken from the answer, which may lack it; endurance then stays as it is. The
        // boss closes at once, without the test for a running scene below.
        if (JsonView data = JsonView(answer)["data"]; data.has("useEndu"))
            player()->changeEnduranceBy(data["useEndu"]);
        return closeSelf();
    }
    // A battle has taken it off the scene; it then closes when it is back.
    if (isRunning()) closeSelf();
}

// --- its end ---

void WonderDrop::animateBeforeClose() {
    // The close button and the timeout both lead here, and m_collecting lets just the first of
    // them through. A chest is left out because it has to be dealt, so its close button has no
    // effect.
    if (m_collecting || m_isDone || !m_wonder || m_wonder->type == kWonderBox) return;
    m_collecting = true;
    m_root->runAction(eng::ScaleTo::create(0.3f, 0.16f));
    callAfter(this, 0.3f, [this] { m_root->setVisible(false); });

    // The animations become children of the layer and not of m_root, which is shrunk and then
    // hidden.
    auto show = [this](sp::Armature* animation) {
        if (!animation) return;
        animation->setPosition(middle());
        addChild(animation);
    };
    sp::Armature* flight = resources()->getUIAnimate("wonder_drop_ani", sp::ZORDER);
    showInBone(flight, "icon", iconOf(m_wonder->type));
    show(flight);
    show(resources()->getUIAnimate("wonderGot"));
    playOnce(this, flight, 0, [this] { closeSelf(); });
}

void WonderDrop::closeSelf() {
    // Several paths may try to close the view, such as a late answer after the flight has ended.
    // Without a parent it is already closed, and the campaign must not be moved on twice.
    if (!getParent()) return;
    // Removal may drop the last outside reference, so this one keeps the object alive until the
    // method returns.
    const Ref<Node> hold(this);
    if (m_delegate) m_delegate->displayWonders(m_index + 1);
    removeFromParent();
}
