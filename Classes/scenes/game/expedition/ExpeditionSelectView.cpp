/*
 * Keeps a line-up on screen and in the model while the player puts it together, then sends it to
 * the server. A chosen warrior arrives by event, takes the first free slot and is given that
 * slot's place in battle; tapping a filled slot takes him out again and posts his id. The choice
 * lives twice, in the heads on screen and in the model's battle array. The request is built from
 * the array, so both must agree.
 */
#include "scenes/game/expedition/ExpeditionSelectView.h"

#include <iterator>
#include <vector>

#include "core/EventCenter.h"
#include "core/Log.h"
#include "model/expedition/ExpeditionModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "scenes/game/expedition/ExpeditionReliveView.h"

using namespace expedition;
using warrior::WarriorLocationType;

namespace {

/// Where the warriors of the nine slots stand in battle.
constexpr uint32_t kPlaces[] = {2, 3, 6, 7, 10, 11, 14, 15, 18};

}  // namespace

ExpeditionSelectView::ExpeditionSelectView() : m_model(expeditionModel()) {}

ExpeditionSelectView::~ExpeditionSelectView() {
    // The chosen warriors are held by the model and would outlast the popup, so they are dropped
    // with it.
    m_model->setBattleWarriorAry(nullptr);
}

bool ExpeditionSelectView::init() {
    // In the order of the tabs: the first carries 4, the second 2. selectMenuCallBack casts the
    // tag back to WarriorLocationType, so these must remain values of that enum.
    constexpr int kRolesOfTabs[] = {4, 2, 1, 3};
    if (!DPopup::init() ||
        !addLayout(this, "SN_ui/ccb/sn_yuanzheng/sn_yuanzheng_xzyx", {expeditionHeadLoader()}))
        return false;
    closes(m_pDBtnClose, this);
    whenTapped(m_pStartBtn, this, &ExpeditionSelectView::callBackChallenge);
    for (size_t i = 0; i < std::size(kRolesOfTabs); ++i)
        whenTapped(m_pSelectMenus[i], this, &ExpeditionSelectView::selectMenuCallBack, kRolesOfTabs[i]);
    selectOnly(m_pSelectMenus, 0);
    // The slot number travels as the tag and comes back as the index into m_pWarriors.
    for (int slot = 0; auto& head : m_pWarriors)
        whenTapped(head->getTouchEvent(), this, &ExpeditionSelectView::cancleSelectBattleWarriorCallBack,
                   slot++);
    eng::EventCenter& events = eng::EventCenter::shared();
    events.add(this, &ExpeditionSelectView::warriorBattleCallBack, "update expedition battleList");
    events.add(this, &ExpeditionSelectView::updateView, "update expedition info");
    events.add(this, &ExpeditionSelectView::updateView, "update expedition relive");
    return true;
}

void ExpeditionSelectView::onEnter() {
    DPopup::onEnter();
    showLocks();
    updateView();
    gameCenter()->listenOnScene(this, &ExpeditionSelectView::showRevives, "user viplevelup");
}

void ExpeditionSelectView::showLocks() {
    for (uint8_t slot = 0; auto& head : m_pWarriors) head->setLock(!ExpeditionListView::isSlotOpen(slot++));
}

void ExpeditionSelectView::updateView(Object*) {
    showList(m_role);
    showRevives();
}

void ExpeditionSelectView::showRevives() {
    const uint32_t revives = expeditionModel()->getExpeditionVipReliveCount(player()->getVipLevel());
    // Allowance less revivals counted: 3 and 1 read "2/3". Both are made int first, since an
    // unsigned difference would wrap round if the count exceeded the allowance.
    setLabel(m_pReliveCount, "%d/%u", int(revives) - int(expeditionModel()->getReliveNum()), revives);
}

// --- the list ---

void ExpeditionSelectView::showList(WarriorLocationType role) {
    // Remembered so that updateView can rebuild the list for the same tab.
    m_role = role;
    lodge(m_pContainer, ExpeditionListView::create(role, hostSize(m_pContainer), this));
}

void ExpeditionSelectView::selectMenuCallBack(Object* sender) {
    for (MenuItem* tab : m_pSelectMenus) selectIf(tab, tab == sender);
    const auto role = WarriorLocationType(tagOf(sender));
    if (role != m_role) showList(role);
}

void ExpeditionSelectView::showExpeditionReliveView(ExMyWarriorInfo* warrior) {
    // One revival at a time. m_revival is a weak reference, so it is empty again once that popup
    // has gone.
    if (!warrior || m_revival) return;
    m_revival = ExpeditionReliveView::create(warrior);
    if (!m_revival) return;
    m_revival->standWithParent();
    addChild(m_revival);
}

void ExpeditionSelectView::onBackKey() {
    m_revival ? m_revival->onBackKey() : DPopup::onBackKey();
}

// --- those who are chosen ---

void ExpeditionSelectView::warriorBattleCallBack(Object* chosen) {
    auto warrior = eng::as<ExMyWarriorInfo>(chosen);
    if (!warrior) return;
    eng::log("id = %d", int(warrior->getWid()));
    // The search ends at the first locked slot, so slots count as opening in order. With slots 0
    // and 1 taken and 2 open, the warrior lands in slot 2 and gets place 6. If no slot is free,
    // nothing changes.
    for (uint8_t slot = 0; slot < kFighters && ExpeditionListView::isSlotOpen(slot); ++slot) {
        if (m_pWarriors[slot]->getWarriorInfo()) continue;
        m_pWarriors[slot]->updateView(warrior);
        warrior->setPosId(kPlaces[slot]);
        return;
    }
}

void ExpeditionSelectView::cancleSelectBattleWarriorCallBack(Object* sender) {
    auto& head = m_pWarriors[size_t(tagOf(sender))];
    // Holds on to the warrior while the array and the head let go of him; his id is still needed
    // for the event below.
    const Ref<ExMyWarriorInfo> warrior = head->getWarriorInfo();
    if (!warrior) return;
    eng::Array* chosen = expeditionModel()->getBattleWarriorAry();
    chosen->remove(warrior);
    eng::log("pBattleWarriors->count() = %d", int(chosen->count()));
    head->updateView(nullptr);
    eng::EventCenter::shared().post("update expedition cancel battleList",
                                    eng::Integer::create(int(warrior->getWid())));
}

void ExpeditionSelectView::callBackChallenge() {
    const eng::Array* chosen = expeditionModel()->getBattleWarriorAry();
    if (chosen->empty()) return tip("$shijietips_1002");
    std::vector<TrialActions::Placed> lineUp;
    // The places were set by warriorBattleCallBack, so the order within the array doesn't matter
    // for where they stand.
    for (auto* warrior : chosen->each<ExMyWarriorInfo>())
        lineUp.push_back({int(warrior->getPosId()), warrior->getWid()});
    gameServer()->getExpeditionBattle(expeditionModel()->getMatchId(), lineUp,
                                      {this, &ExpeditionSelectView::callBackChallengeResponse});
}

void ExpeditionSelectView::callBackChallengeResponse(const Json::Value&, const Json::Value& answer) {
    // After a failure the popup stays open with its choice, and the player can try again.
    if (succeeded(answer)) closePopup();
}
