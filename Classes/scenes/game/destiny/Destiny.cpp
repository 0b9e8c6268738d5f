/*
 * Builds the screen of destinies from a tab page for each entry of kTabs and two holders that lie
 * over them. The pages and the views in the holders get this screen as their delegate, so what the
 * player taps comes back here and either puts another view into a holder or goes to the server.
 * Changes of warriors, souls or line-up are passed on by marking the destinies, not by redrawing
 * the pages here.
 */
#include "scenes/game/destiny/Destiny.h"

#include "managers/DataManager.h"
#include "model/destiny/DestinyModel.h"
#include "model/formation/FormationModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/common/UserInfoView.h"
#include "scenes/game/destiny/DestinyInfoViewAny.h"
#include "scenes/game/destiny/DestinyView.h"
#include "scenes/game/destiny/DestinyWarriorView.h"

using namespace destiny;

namespace {

const eng::Rect kPages{0, 170, 620, 580};

struct Page {
    DestinyRequireType type;
    const char* title;
};
constexpr Page kTabs[] = {{kDestinyRequireAssign, "ui/common/font_sheet_tianzhi.png"},
                          {kDestinyRequireAny, "ui/common/font_sheet_wangming.png"}};

}  // namespace

bool Destiny::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/destiny/destiny")) return false;
    m_details = addDetails(this, 1);
    m_rewardDetails = addDetails(this, 2);

    auto* tabs = DTabView::create(kPages);
    tabs->setTopMenuisLeftAlignment(false);
    for (const auto& [type, title] : kTabs) {
        auto* page = DestinyView::create(type);
        page->setDelegate(this);
        tabs->addTabWithFontImg(page, title);
    }
    addChild(tabs);
    UserInfoView::showIn(this);
    return true;
}

void Destiny::onEnter() {
    DLayer::onEnter();
    warriors()->listenOnScene(this, &Destiny::updateCanCollectStatus, "update warriorList",
                              "update soulList");
    lineUp()->observeOnScene(this, &Destiny::updateCanCollectStatus, "update formation");
    // Asked for after the listeners are set, so that they are in place when the soul list changes.
    gameServer()->getSouls();
}

void Destiny::updateCanCollectStatus() {
    for (const auto& [type, title] : kTabs)
        for (auto* destiny :
             models()->getDestinyModel()->getDestinyListByRequireType(type)->each<DestinyInfo>())
            destiny->setCanCollectDirty();
}

void Destiny::onBackKey() {
    // The upper holder is tried first, and a close that succeeds ends the test, so one press takes
    // away one layer. The screen itself gets the key when neither holder had anything to close.
    if (!m_rewardDetails->close() && !m_details->close()) BackKeyInterface::onBackKey();
}

// --- views over the list ---

void Destiny::showDestinyInfoView(DestinyInfo* destiny) {
    DestinyInfoView* view;
    if (destiny->isRequireAny())
        view = m_details->kept<DestinyInfoViewAny>();
    else if (destiny->getRequireType() != kDestinyRequireAssign)
        return m_details->show(nullptr);
    else if (destiny->isNeedReAward())
        view = m_details->kept<DestinyInfoViewAward>();
    else
        view = m_details->kept<DestinyInfoViewNoAward>();
    // The holder keeps its views, so this one may still have the destiny of an earlier visit. It
    // must get the new one before it is shown, because its onEnter observes whatever destiny it
    // finds.
    view->setDelegate(this);
    view->setDestinyInfo(destiny);
    m_details->show(view);
}

void Destiny::showDestinyWarriorView(DestinyInfo* destiny, uint8_t slot) {
    auto* view = m_details->kept<DestinyWarriorView>();
    view->setDelegate(this);
    view->setDestinyInfo(destiny, slot);
    m_details->show(view);
}

void Destiny::showInfoView(InventoryType, item::ItemInfo* item, Object*) {
    showDetails(m_rewardDetails, this, item);
}

void Destiny::showInfoView(EquipViewType type, equip::EquipCurInfo* equip, Object*) {
    // Any other view type empties the holder.
    type == kEquipInfo ? showDetails(m_rewardDetails, this, equip) : m_rewardDetails->show(nullptr);
}

// --- the server ---

void Destiny::reward(uint32_t destinyId) {
    gameServer()->destinyReward(destinyId);
}

void Destiny::improveDestinys(uint32_t destinyId, const Json::Value& warriors, const Json::Value& souls,
                              const AnswerCallback& answer) {
    gameServer()->improveDestinys(destinyId, warriors, souls, answer);
}
