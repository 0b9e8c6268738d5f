/*
 * Runs the gem screen, which either inlays gems into a warrior's slots or composes them into
 * better ones. One list serves both modes and is rebuilt when the mode changes; its rows call back
 * with the chosen position or gem, which the screen keeps as the target of the next server
 * request. The model's notifications redraw the slots and the stock. After a successful answer
 * `updateItemList` reads the stock again and refreshes the composing side through
 * `updateCurGemInfo`. Popups go through `m_popups`, so the back key and `onExit` can close them.
 */
#include "scenes/game/gemstone/GemStoreView.h"

#include "core/Log.h"
#include "managers/DataManager.h"
#include "managers/TipsManager.h"
#include "model/ConfigModel.h"
#include "model/formation/FormationModel.h"
#include "model/gemstone/GemStoreModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/gemstone/GemLook.h"
#include "scenes/game/gemstone/GemMasterView.h"
#include "scenes/game/gemstone/GemStoreCells.h"
#include "scenes/game/gemstone/GemStoreSelectView.h"

using formation::PositionInfo;
using GemStore::GemStoreBaseInfo;

namespace {

/// The player's levels at which the slots open.
constexpr uint32_t kSlotLevels[] = {30, 40, 50};

}  // namespace

bool GemStoreView::init() {
    if (!DLayer::init()) return false;
    models()->getItemModel()->getGemStoreItems(m_gems);
    // Composing starts with the first gem owned. Without gems there is nothing to preselect.
    if (auto first = m_gems->at<item::ItemInfo>(0)) m_gemId = first->getItemId();
    if (!addLayout(this, "SN_ui/ccb/sn_baoshixitong/SN_baoshixitong", {equipTypeMarkLoader()})) return false;
    m_popups = addDetails(this, 256);
    showEither(m_pFillNode, m_pComposeNode, true);
    // The rows mark the selected gem as they are filled, so `m_gemId` has to be chosen before
    // this.
    showList();
    wireButtons();
    return true;
}

void GemStoreView::wireButtons() {
    whenTapped(m_pCloseButton, this, &GemStoreView::closeCallback);
    // Tag 0 means no slot: the gems are shown without a choice.
    whenTapped(m_pRightButton, this, &GemStoreView::showGemBugCallBack, 0);
    whenTapped(m_pFillButton, this, &GemStoreView::updateViewStatus, kFill);
    whenTapped(m_pComposeButton, this, &GemStoreView::updateViewStatus, kCompose);
    for (size_t i = 0; i < m_pTouchEvents.size(); ++i)
        for (Node* button : NodeList{m_pEquipOnMenus[i], m_pTouchEvents[i]})
            whenTapped(button, this, &GemStoreView::showGemBugCallBack, int(i + 1));
    whenTapped(m_pGemComposeBtn, this, &GemStoreView::gemCompose);
    whenTapped(m_pGemsComposeBtn, this, &GemStoreView::gemsCompose);
    whenTapped(m_pSelectButton, this, &GemStoreView::selectProtect);
    for (Node* button : NodeList{m_pBook, m_pDBtnClose}) whenTapped(button, this, &GemStoreView::onBookClick);
    whenTapped(m_pGemBtn, this, &GemStoreView::onGemBtnClick);
}

void GemStoreView::onEnter() {
    DLayer::onEnter();
    gems()->observeOnScene(this, &GemStoreView::updateInfo, "update gemFillInfo");
    models()->getItemModel()->observeOnScene(this, &GemStoreView::updateItemList, "update itemList");
}

void GemStoreView::onExit() {
    // Open popups are closed with the screen, and the book page is hidden, so a return starts
    // without them.
    m_popups->close();
    showIf(m_pHideNode, false);
    DLayer::onExit();
}

void GemStoreView::onBackKey() {
    // The first press closes an open popup; only when there is none does the screen itself close.
    if (!m_popups->close()) closeCallback();
}

void GemStoreView::closeCallback() {
    if (m_delegate) m_delegate->closeInfoView(kGemStoreView);
}

// --- the list: positions to inlay gems into, or gems to compose ---

void GemStoreView::showList() {
    constexpr Size kRowSize{100, 62};
    // The two modes use different row classes, so the old list is replaced, not refilled.
    if (m_list) m_list->removeFromParent();
    if (m_mode == kCompose) {
        m_list = addList<GemStoreViewGemCell>(shortened(m_pListContainer), kRowSize, m_gems,
                                              [this](GemStoreViewGemCell* row, item::ItemInfo* gem) {
                                                  row->setDelegate(this);
                                                  row->setGem(gem);
                                                  // Compared afresh on each fill, so `reloadData` is
                                                  // enough to move the mark after `m_gemId` changes.
                                                  row->setSelected(gem->getItemId() == m_gemId);
                                              });
        return;
    }
    m_list = addList<GemStoreViewCell>(
        shortened(m_pListContainer), kRowSize, [] { return lineUp()->getUnlockedPositionsCount(); },
        [this](GemStoreViewCell* row, unsigned index) {
            const PositionInfo* position = lineUp()->getUnlockedPositionInfoByIndex(uint8_t(index));
            row->setDelegate(this);
            // A position without a warrior is passed on too; the row shows it as empty.
            row->setFormationWarriorInfo(warriors()->getWarriorCurInfoByWID(position->iWarriorId),
                                         position->iId);
            row->setSelected(m_warrior && m_warrior->getWid() == position->iWarriorId);
        });
}

void GemStoreView::updateViewStatus(Object* button) {
    // The button's tag is the mode itself, as set in `wireButtons`.
    m_mode = Mode(tagOf(button));
    showEither(m_pFillNode, m_pComposeNode, m_mode == kFill);
    showList();
}

// --- the warrior and his slots ---

void GemStoreView::updateCurWarriorInfo(warrior::WarriorCurInfo* warrior, uint32_t positionId) {
    m_warrior = warrior;
    m_positionId = positionId;
    // The choice is stored even if it can't be shown; `updateInfo` makes the same check and then
    // leaves the view as it is.
    if (!m_warrior || !m_warrior->getBaseInfo()) return BaseTips::error(tr("WarriorInfoError"));
    // Refills the rows so that the mark moves to the chosen warrior.
    m_list->reloadData();
    updateInfo();
}

void GemStoreView::updateInfo() {
    // The gem model may notify before any warrior has been chosen.
    if (!m_warrior || !m_warrior->getBaseInfo()) return;
    showWarrior();
    // Kept for `onGemBtnClick`, which opens the bonuses for this same level.
    m_masterLevel = gems()->getGemMasterLevel(m_positionId);
    setLabel(m_pGemLevel, m_masterLevel);
    auto inlay = gems()->getGemStoreFormationInfoByFormationId(m_positionId);
    for (size_t slot = 0; slot < m_pGemContainers.size(); ++slot)
        showSlot(slot, inlay ? inlay->getGemIds()[slot] : 0);
}

void GemStoreView::showWarrior() {
    fill(m_pWarriorSprite, resources()->getWarriorIcon(int(m_warrior->getAvatarId()), 0.8f));
    showGrade(m_pWarriorGradeBg, int(m_warrior->getColorGrade()));
    setLabel(m_pWarName, m_warrior->getBaseInfo()->getWarriorName());
    setLabel(m_pUpLevel, shownUpLevel(m_warrior));
    setLabel(m_pLevel, m_warrior->getWarriorLv());
    setLabel(m_pFight, m_warrior->computeWarriorForce());
    showLevelProgress(m_bars, m_warrior);
}

void GemStoreView::showSlot(size_t slot, uint32_t gemId) {
    // At level 45 the slots 0 and 1 are open, while slot 2 waits for level 50.
    const bool isOpen = player()->getUserLv() >= kSlotLevels[slot];
    // Null for a locked slot as well as an empty one; `isOpen` tells the two apart below, so that
    // only an empty open slot offers to take a gem.
    const GemStoreBaseInfo* gem = isOpen && gemId ? gems()->getGemBaseInfoByGemId(gemId) : nullptr;
    showIf({m_pLocks[slot], m_pLockTexts[slot]}, !isOpen);
    showIf(m_pEquipOnMenus[slot], isOpen && !gem);
    showIf({m_pGemContainers[slot], m_pShows[slot], m_pGemNames[slot]}, gem);
    fill(m_pGemContainers[slot], gem ? resources()->getItemIcon30P(int(gemId)) : nullptr);
    setLabel(m_pGemNames[slot], gem ? models()->getItemModel()->getItemName(gemId) : "");
    showGemValue(m_pTypePros[slot], m_pValues[slot], m_pAddValues[slot], gem);
}

/// Without a slot, the player only looks at his gems.
void GemStoreView::showGemBugCallBack(Object* button) {
    m_slot = unsigned(tagOf(button));
    m_popups->show(GemStoreSelectView::create(m_slot ? this : nullptr));
}

void GemStoreView::fillGemStore(uint32_t gemId) {
    eng::log("fillGemStore gemID %d formationId %d posId %d", gemId, m_positionId, m_slot);
    // Sends the slot counted from 1, as `showGemBugCallBack` stored it when the list was opened.
    gameServer()->useGem(gemId, m_positionId, m_slot, {this, &GemStoreView::fillGemStoreCallBack});
}

void GemStoreView::fillGemStoreCallBack(const Json::Value&, const Json::Value& answer) {
    // After a failure the list stays open, so the player can pick again.
    if (!succeeded(answer)) return;
    m_popups->close();
    // Refreshes the stock only; the slots are redrawn by `updateInfo` when the gem model notifies.
    updateItemList();
}

void GemStoreView::onGemBtnClick() {
    auto bonuses = eng::create<GemMasterView>();
    bonuses->setFillInfo(m_masterLevel);
    m_popups->show(bonuses);
}

void GemStoreView::onBookClick() {
    showIf(m_pHideNode, !m_pHideNode->isVisible());
}

// --- composing ---

void GemStoreView::updateItemList() {
    // Refills the same array that the composing list was built on, so that list needs no
    // rebuilding. `updateCurGemInfo` then reloads it.
    models()->getItemModel()->getGemStoreItems(m_gems);
    updateCurGemInfo(m_gemId);
}

void GemStoreView::updateCurGemInfo(uint32_t gemId) {
    m_gemId = gemId;
    // Protection has to be chosen anew for each gem. As `updateItemList` comes through here, it is
    // also dropped after each successful answer and each change of the stock.
    protect(false);
    // The better gem has the following id: gem 7 is made into gem 8, provided that item exists and
    // is a gem.
    const uint32_t nextId = gemId + 1;
    const bool isKnown = models()->getItemModel()->getItemBaseByID(nextId);
    const GemStoreBaseInfo* next = isKnown ? gems()->getGemBaseInfoByGemId(nextId) : nullptr;
    showGemBox(m_pCurBox, gemId);
    // 0 stands for no result, which hides the box.
    showGemBox(m_pNextBox, next ? nextId : 0);
    showComposing(next);
    showProtection(next);
    m_list->reloadData();
}

// Hides the box if the id names no item; otherwise shows its icon, its name and how many the
// player holds.
void GemStoreView::showGemBox(ItemBox* box, uint32_t gemId) {
    const item::ItemBase* gem = models()->getItemModel()->getItemBaseByID(gemId);
    showIf(box, gem);
    if (!box || !gem) return;
    fill(box->getContainer(), resources()->getItemIcon30P(int(gemId)));
    setLabel(box->getName(), gem->getItemName());
    setLabel(box->getCount(), itemsHeld(gemId));
}

/// Null when nothing better can be made of the gem.
void GemStoreView::showComposing(const GemStoreBaseInfo* next) {
    constexpr uint32_t kSure = 100;
    // A value of 100 counts as sure; with 60, say, `m_pNoSucceed` is shown instead. Without a next
    // gem neither of the two appears.
    const bool isSure = next && next->getDate() == kSure;
    showIf(m_pSucceed, isSure);
    // Without a next gem this node keeps its last state, while both buttons are disabled below.
    if (next) showIf(m_pComposeAll, isSure);
    showIf(m_pNoSucceed, next && !isSure);
    setLabel(m_pCoin, next ? next->getNeedCoin() : 0);
    enableIf(m_pGemComposeBtn, next);
    enableIf(m_pGemsComposeBtn, next);
}

void GemStoreView::showProtection(const GemStoreBaseInfo* next) {
    const uint32_t itemId = configUnsigned("ITEM_PROTECTGEM"), held = itemsHeld(itemId);
    showGemBox(m_pProtectBox, itemId);
    // Without a next gem there is no required number, so the plain count from `showGemBox` stands.
    if (!next) return;
    // Must come after `showGemBox`, which writes the plain count into the same label. Holding 2
    // where 3 are needed gives "2/3" in red; with 3 it turns green.
    setLabel(m_pProtectBox->getCount(), "%d/%d", held, next->getProtectNum());
    tint(m_pProtectBox->getCount(),
         held < next->getProtectNum() ? eng::Color3{255, 0, 0} : eng::Color3{0, 255, 0});
}

void GemStoreView::protect(bool isProtected) {
    m_isProtected = isProtected;
    selectIf(m_pSelectButton, isProtected);
}

void GemStoreView::gemCompose() {
    // Only a single composing sends the protection choice; `gemsCompose` sends just the gem.
    gameServer()->composeGem(m_gemId, m_isProtected, {this, &GemStoreView::composeGemStoreCallBack});
}

void GemStoreView::gemsCompose() {
    gameServer()->composeGems(m_gemId, {this, &GemStoreView::composeGemsStoreCallBack});
}

void GemStoreView::composeGemStoreCallBack(const Json::Value&, const Json::Value& answer) {
    // The request can succeed while the composing itself fails, so the result is read separately
    // from the check in `showComposed`.
    showComposed(answer, int(JsonView(answer)["data"]["success"]) != 0);
}

void GemStoreView::composeGemsStoreCallBack(const Json::Value&, const Json::Value& answer) {
    showComposed(answer, true);
}

void GemStoreView::showComposed(const Json::Value& answer, bool isSuccess) {
    // Clears an earlier animation first, so a failed request doesn't leave the last result on
    // show.
    fill(m_pAnimateNode, nullptr);
    if (!succeeded(answer)) return;
    // Runs after a failed composing too, since the stock is read again whatever the result.
    updateItemList();
    playAndRemove(m_pAnimateNode,
                  resources()->getUIAnimate(isSuccess ? "gemComposeSucceed" : "gemComposeFail"));
}
