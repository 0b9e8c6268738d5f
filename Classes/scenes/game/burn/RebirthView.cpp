/*
 * Lets the player choose a raised warrior, shows what his rebirth would bring and carries it out.
 * A choice goes through setSelectedWarrior() to setState(), which asks the server for the gains;
 * getDropItem() shows them and opens the button. From there the path is onRebirth(), the question
 * in confirmBirth(), the burning furnace, animateEnd() with the request, and onBirthBack(), which
 * brings the local models up to date and clears the choice. m_warrior is the state that these
 * steps share.
 */
#include "scenes/game/burn/RebirthView.h"

#include "files/Settings.h"
#include "managers/GamePosts.h"
#include "model/equip/EquipModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/burn/GainRow.h"
#include "scenes/game/common/Armatures.h"
#include "scenes/game/common/UserInfoView.h"

using namespace warrior;

namespace {

// The values are passed to the furnace as movement indices, so their order matters.
enum FurnaceMovement { kWaiting, kBurning };
constexpr Point kMiddleOfScreen{320, 568};
constexpr int kBarOrder = 1, kPickerOrder = 2;
constexpr char kHasSeenRules[] = "heroRebirthOpenFirst";

/// Those who have been raised, and have no place to lose.
class RebirthWarriorFilter : public WarriorFilterDelegate {
public:
    bool operator()(WarriorCurInfo* warrior) override {
        // One raised value is enough: a warrior at level 2 is offered, while one with 1, 1 and 0
        // is left out, having nothing to give back.
        const bool isRaised =
            warrior->getWarriorLv() != 1 || warrior->getSlv() != 1 || warrior->getWarriorUpLv() != 0;
        return isRaised && !warriors()->isWarriorPlaced(warrior->getWid());
    }
};

}  // namespace

bool RebirthView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_yingxiongchongsheng/SN_yingxiongchongsheng"))
        return false;
    m_details = addDetails(this, kPickerOrder);
    // Both buttons share one handler that flips the rules, so the same call opens and closes them.
    for (Node* button : NodeList{m_pBook, m_pConfirmButton})
        whenTapped(button, this, &RebirthView::onBookClick);
    whenTapped(m_pMenuHero, this, &RebirthView::onOpenBurn);
    whenTapped(m_pSelectBtn, this, &RebirthView::showWarriorSelectList);
    whenTapped(m_pBtnBurn, this, &RebirthView::onRebirth);
    m_furnace = resources()->getUIAnimate("burn");
    // The animation may fail to load; the screen then comes up without a furnace.
    if (m_furnace) {
        m_furnace->setPosition(kMiddleOfScreen);
        m_pAnimation->addChild(m_furnace);
    }
    return true;
}

void RebirthView::onEnter() {
    DLayer::onEnter();
    UserInfoView::showIn(this, user_zelk::kUserInfoFull, kBarOrder);
    // Runs on each entry, so the gains of a warrior still chosen are asked for again.
    setState();
    eng::Settings& settings = eng::Settings::shared();
    // The rules open by themselves on the first visit. The flag is stored before they are shown,
    // and later visits end here.
    if (settings.getBool(kHasSeenRules)) return;
    settings.setBool(kHasSeenRules, true);
    showIf(m_pHideNode, true);
}

void RebirthView::onBackKey() {
    // An open picker takes the back key first; the screen is left when there was nothing to close.
    if (!m_details->close()) BackKeyInterface::onBackKey();
}

// --- the warrior ---

void RebirthView::showWarriorSelectList() {
    auto picker = m_details->kept<WarriorSelectPopup>();
    // The picker is a kept one, so the filter and delegate are set before each showing.
    picker->setFilter(eng::make<RebirthWarriorFilter>());
    picker->m_delegate = this;
    m_details->show(picker);
}

void RebirthView::setSelectedWarrior(WarriorCurInfo* warrior) {
    m_warrior = warrior;
    setState();
}

/// What he would bring is shown, and the button opens, when the server has said it.
void RebirthView::setState() {
    showEither({m_pHeroBox, m_pReselectTxt}, {m_pNoneBox, m_pSelectTxt}, m_warrior);
    showIf(m_pHeroAwardList, false);
    // Without a warrior the button stays open, so that a tap can tell the player to choose one.
    // With a warrior it is shut until getDropItem() has gains to show.
    enableIf(m_pBtnBurn, !m_warrior);
    if (!m_warrior) return;
    updateInfo();
    gameServer()->getRebirthDrop(m_warrior->getWid(), {this, &RebirthView::getDropItem});
}

void RebirthView::updateInfo() {
    WarriorBaseInfo* base = m_warrior->getBaseInfo();
    fill(m_pWarriorSprite, resources()->getWarriorIcon(int(m_warrior->getAvatarId()), 0.8f));
    setLabel(m_pName, base->getWarriorName());
    setLabel(m_pLevel, m_warrior->getWarriorLv());
    setLabel(m_pFight, m_warrior->computeWarriorForce());
    setLabel(m_pZizhiNum, tr(std::to_string(base->getQuality())));
    m_pWarriorGradeBg->setWarriorGrade(base->getColorGrade());
    m_pWarriorTypeMark->setWarriorInfo(base);
    showUpLevel(m_pUpLevel, m_pRebornUpLevel, m_warrior);
    showLevelProgress(m_bars, m_warrior);
}

void RebirthView::getDropItem(const Json::Value& request, const Json::Value& answer) {
    // The player may have chosen another warrior while the request was under way; an answer for
    // the earlier wid must not put its gains beside the new one.
    if (!succeeded(answer) || !m_warrior || request["wid"].asUInt() != m_warrior->getWid()) return;
    Ref<eng::Array> gains = eng::Array::create();
    for (JsonView reward : JsonView(answer)["data"]["rewards"])
        gains->add(drop::Drop::create(reward["type"], reward["itemId"], reward["num"]));
    showGains(m_pHeroAwardList, m_pBoxes, gains);
    showIf(m_pHeroAwardList, !gains->empty());
    // With no gains the button stays shut, and the rebirth can't be started.
    enableIf(m_pBtnBurn, !gains->empty());
}

// --- his rebirth ---

void RebirthView::onRebirth() {
    if (!m_warrior) return tip("$LianhuaNoneHero");
    DMessageBox::showMessageForMoney(tr("$RebornCost"), {this, &RebirthView::confirmBirth});
}

void RebirthView::confirmBirth(MessageType answer, DMessageBox*) {
    // The answer comes later than the question, so the screen may have been left or the choice
    // cleared by then.
    if (answer == kMessageTypeCancel || !isRunning() || !m_warrior) return;
    // Locking the buttons keeps the warrior from being exchanged during the animation;
    // animateEnd() sends the wid of whoever is in m_warrior when it ends.
    setMenuTouchEnable(false);
    playOnce(this, m_furnace, kBurning, [this] { animateEnd(); });
}

void RebirthView::animateEnd() {
    setMenuTouchEnable(true);
    playMovement(m_furnace, kWaiting);
    gameServer()->reBirth(m_warrior->getWid(), {this, &RebirthView::onBirthBack});
}

void RebirthView::onBirthBack(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    showDrops(request);
    // The wid is read from the request, not from m_warrior, as the choice is open again while the
    // server works.
    const uint32_t wid = request["wid"].asUInt();
    equips()->removeJiwuedsByWid(wid);
    warriors()->removeWarrior(wid);
    for (JsonView reward : JsonView(answer)["data"]["drops"]) {
        // Other drops are passed over; the search ends at the first warrior, whether or not he can
        // be parsed.
        if (reward["type"].value<uint32_t>() != drop::kDropTypeWarrior) continue;
        if (Ref<WarriorCurInfo> reborn = warriors()->parseWarrior(reward["warrior"])) {
            // His properties are computed before he joins the model, so that nobody finds him
            // there without them.
            reborn->computeWarriorProps();
            warriors()->addWarrior(reborn);
        }
        break;
    }
    // Goes through setState(), which brings back the empty box and hides the old gains.
    setSelectedWarrior(nullptr);
}

void RebirthView::setMenuTouchEnable(bool enabled) {
    for (Node* button : NodeList{m_pConfirmButton, m_pBtnBurn, m_pSelectBtn, m_pBook, m_pMenuHero})
        enableIf(button, enabled);
}

// --- rules and ways out ---

void RebirthView::onBookClick() {
    showIf(m_pHideNode, !m_pHideNode->isVisible());
}

void RebirthView::onOpenBurn() {
    game()->NavigateTo(navigation::kNavBurn);
}
