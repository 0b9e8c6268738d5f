#include "scenes/game/wish/Wish.h"

#include <map>

#include "components/ArmatureLoader.h"
#include "core/Random.h"
#include "managers/DataManager.h"
#include "model/drop/DropModel.h"
#include "model/item/ItemModel.h"
#include "model/warrior/WarriorModel.h"
#include "model/wish/WishModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/AwardListView.h"
#include "scenes/game/warrior/WarriorSelectPopup.h"

using namespace warrior;
using drop::Drop;

namespace {

/// The ring: a slot for a wish, by its index, or a colour.
struct Place {
    int slot, color;
};
constexpr int kNoSlot = -1;
constexpr Place kRing[] = {{4, 0}, {kNoSlot, kWarGradeGreen},  {3, 0}, {kNoSlot, kWarGradeBlue},
                           {1, 0}, {kNoSlot, kWarGradePurple}, {0, 0}, {kNoSlot, kWarGradeRed},
                           {2, 0}, {kNoSlot, kWarGradeBlue}};

/// Offers those who have no slot yet.
struct WishWarriorFilter : WarriorFilterDelegate {
    bool operator()(WarriorCurInfo* warrior) override {
        return !wishes()->isWarriorWished(warrior->getWid());
    }
};

}  // namespace

bool Wish::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_zhuanhun/sn_zhuanhun",
                                      {loaderOf<WishCell>("WishCell"), loaderOf<WishCellVip>("WishCellVip")}))
        return false;
    addChild(m_runner);
    whenTapped(m_pWishButton, this, &Wish::onWishClick);
    whenTapped(m_pWishTenButton, this, &Wish::onWishTenClick);
    for (size_t i = 0; i < kCells; ++i) {
        auto slot = eng::as<WishCellVip>(m_pCells[i].get());
        if (!slot) {
            m_pCells[i]->setColorGrade(kRing[i].color);
            continue;
        }
        slot->setDelegate(this);
        slot->setWishItem(wishes()->getWishItem(uint32_t(kRing[i].slot)));
    }
    return true;
}

void Wish::onEnter() {
    DLayer::onEnter();
    wishes()->listenOnScene(this, &Wish::showWishRes, "wish res get");
    wishes()->observeOnScene(this, &Wish::updateView, "wishes get");
    gameCenter()->listenOnScene(this, &Wish::updateView, "user viplevelup");
    models()->getItemModel()->observeOnScene(this, &Wish::updateLanterns, "update itemNum");
    gameCenter()->listenOnScene(this, &Wish::fetchAnew, "fetched anew");
    wishes()->syncFromServer();
}

/// With what the player has chosen on this screen.
void Wish::fetchAnew() {
    wishes()->saveWishWarriors();
    wishes()->syncFromServer();
}

void Wish::onExit() {
    wishes()->saveWishWarriors();
    DLayer::onExit();
}

void Wish::onBackKey() {
    if (m_picker->close() || m_runner->getRunningActionsCount() > 0) return;
    BackKeyInterface::onBackKey();
}

void Wish::updateView() {
    if (!wishes()->isSynced) return;
    for (WishCell* cell : m_pCells)
        if (auto slot = eng::as<WishCellVip>(cell)) slot->updateView();
}

void Wish::updateLanterns() {
    setLabel(m_pLaternNum, itemsHeld(WishModel::getSkylightId()));
}

void Wish::showWarriorSelectList(WarriorSelectDelegate* slot) {
    auto picker = WarriorSelectPopup::create(eng::make<WishWarriorFilter>());
    picker->m_delegate = slot;
    m_picker->show(picker);
}

// --- wishes ---

void Wish::onWishClick() {
    wishes()->doWish(false);
}

void Wish::onWishTenClick() {
    wishes()->doWish(true);
}

void Wish::enableWishes(bool enabled) {
    enableIf(m_pWishButton, enabled);
    enableIf(m_pWishTenButton, enabled);
}

/// The souls become the player's here.
void Wish::showWishRes() {
    enableWishes(false);
    const eng::Array* results = wishes()->getWishRes();
    std::map<uint32_t, uint32_t> souls;
    for (auto warriorId : results->each<eng::Integer>()) ++souls[warriorId->getUnsigned()];
    m_drops->clear();
    for (auto [warriorId, count] : souls) {
        m_drops->add(Drop::create(SoulInfo::create(warriorId, count)));
        warriors()->addSoul(SoulInfo::create(warriorId, count));
    }
    m_drops->sort<Drop>(DropModel::dropSort);
    results->count() == 1 ? startLight(souls.begin()->first) : showDrop();
}

void Wish::showDrop() {
    enableWishes(true);
    game()->openPopup(AwardViewFactory::create(m_drops));
}

// --- the light ---

void Wish::startLight(uint32_t warriorId) {
    constexpr unsigned kFewestSteps = 20, kMoreSteps = 10;
    const WarriorBaseInfo* base = warriors()->getWarriorBaseByWID(warriorId);
    m_result = {warriorId, base ? base->getColorGrade() : 0, wishes()->isWarriorWished(warriorId)};
    m_stepsLeft = kFewestSteps + std::min(unsigned(eng::randomUnit() * kMoreSteps), kMoreSteps - 1);
    m_refusals = 0;
    showSingleRes();
}

void Wish::showSingleRes() {
    constexpr float kShortestStep = 0.05f, kLongestStep = 0.15f, kSlowingDown = 0.03f, kRest = 0.4f;
    m_pCells[m_light % kCells]->hideLight();
    m_pCells[++m_light % kCells]->showLight();
    float delay = kLongestStep;
    if (m_stepsLeft > 0)
        delay = std::max(kShortestStep, kLongestStep - kSlowingDown * float(--m_stepsLeft));
    else if (hasArrived())
        return callAfter(m_runner, kRest, [this] { showAnimation(); });
    callAfter(m_runner, delay, [this] { showSingleRes(); });
}

/// What no cell takes stays where the light is after a whole round.
bool Wish::hasArrived() {
    return m_pCells[m_light % kCells]->accepts(m_result) || ++m_refusals >= kCells;
}

void Wish::showAnimation() {
    auto effect = resources()->getUIAnimate("wish");
    if (effect) effect->setPosition(m_pCells[m_light % kCells]->getPosition());
    playAndRemove(m_pAnimation, effect, [this] { showOneDrop(); });
}

void Wish::showOneDrop() {
    enableWishes(true);
    showIf(m_pCenterNode, true);
    fill(m_pAvatorContainer, resources()->getUnitAnimate2XAsync(int(m_result.warriorId), nullptr));
    m_pWarriorGradeBg->setWarriorGrade(m_result.colorGrade);
}
