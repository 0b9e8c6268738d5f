/*
 * Shows the player's items in tabs, with battle arrays on a tab of their own, and opens the
 * details of what is tapped. The showInfoView overloads and showProduct choose what the details
 * panel displays. useItem decides by id and type whether an item leads to another screen, a popup,
 * an opening effect or straight to the model.
 */
#include "scenes/game/inventory/Inventory.h"

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/matrix/MatrixModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/UserInfoView.h"
#include "scenes/game/equip/EquipView.h"
#include "scenes/game/inventory/BoxEffect.h"
#include "scenes/game/inventory/ChangeName.h"
#include "scenes/game/inventory/RedPacket200View.h"
#include "scenes/game/inventory/SelectItemView.h"
#include "scenes/game/inventory/UpperLimitEndurance.h"
#include "scenes/game/matrix/Matrix.h"

using namespace item;

namespace {

// The page's insertion, the sell button and selectArrays all rely on this index.
constexpr unsigned kArrayTab = 1;

/// Opens without a key.
constexpr uint32_t kKeylessBox = 10097;

// The constants are names in the configuration and are looked up there, so the ids are not fixed
// in the code.
bool isOneOf(uint32_t itemId, std::initializer_list<const char*> constants) {
    return std::ranges::any_of(constants, [&](const char* name) { return itemId == configUnsigned(name); });
}

}  // namespace

bool Inventory::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_beibao/SN_beibao")) return false;
    whenTapped(m_pSellButton, this, &Inventory::burnCallBack);
    addPages();
    m_details = addDetails(this, 2);
    return true;
}

void Inventory::addPages() {
    constexpr const char* kTitles[] = {"daoju", "suipian"};
    const Size size = shortened(m_pContainer).size;
    std::vector<Tab> pages;
    for (size_t i = 0; uint32_t sheet : models()->getItemModel()->getSheets()) {
        auto list = SelectItemView::create(sheet, size);
        list->setDelegate(this);
        // Sheets past the last title share it: the indexes 0, 1 and 2 give the titles 0, 1 and 1.
        const char* title = kTitles[std::min(i++, std::size(kTitles) - 1)];
        pages.push_back({list, eng::format("SN_ui/beibao/sn_bb_wenzi_%s.png", title)});
    }
    // Needs at least two sheets. Two of them give three tabs, with the arrays in the middle; a
    // single sheet stays alone, without an array tab.
    if (pages.size() > kArrayTab)
        pages.insert(pages.begin() + kArrayTab, {EquipView::create(this, equip::kEquipTypeMatrix, size),
                                                 "SN_ui/beibao/sn_bb_wenzi_zhenfa.png"});
    TabLook look = kBigTabs;
    look.margin = 20;
    look.headroom = 9;
    m_tabs = addTabs(m_pTableNode, m_pContainer, look, pages, this);
    // The first tab is not that of the arrays, so the button starts hidden; SelectTabAtIndex shows
    // it later.
    showIf(m_pSellButton, false);
}

void Inventory::onEnter() {
    DLayer::onEnter();
    UserInfoView::showIn(this, user_zelk::kUserInfoFull, 1);
    models()->getItemModel()->observeOnScene(this, &Inventory::updateAvailable, "available equip",
                                             "update itemNum");
}

void Inventory::updateAvailable() {
    const uint32_t count = models()->getItemModel()->getAvailableEquipNum();
    showIf(m_pAvailableBg, count != 0);
    setLabel(m_pAvailableLabel, count);
}

void Inventory::SelectTabAtIndex(DTabView*, unsigned index) {
    showIf(m_pSellButton, index == kArrayTab);
}

void Inventory::selectArrays() {
    // The page is missing when there were too few sheets, and then the selection stays as it is.
    if (m_tabs->getPage(kArrayTab)) m_tabs->selectedTab(kArrayTab);
}

void Inventory::burnCallBack() {
    game()->NavigateTo(navigation::kNavMatrixBurn, false, nullptr, true);
}

void Inventory::onBackKey() {
    // The first press closes open details; only with none open does it lead home.
    if (!m_details->close()) game()->NavigateTo(navigation::kNavHome, false, nullptr, true);
}

// --- details ---

void Inventory::showInfoView(InventoryType, ItemInfo* stack, Object*) {
    // A fragment shows what it is a part of, not itself.
    if (stack->getBaseInfo()->getItemType() == kItemTypeFragment) return showProduct(*stack->getBaseInfo());
    showDetails(m_details, this, stack);
}

void Inventory::showProduct(const ItemBase& fragment) {
    // The id may belong to a piece of equipment or to an array. Equipment is tried first, and a
    // piece of the array type falls through to the lookup of arrays.
    const uint32_t id = fragment.getResID();
    auto kind = equips()->getEquipBaseInfoByID(id);
    if (kind && kind->getEquipType() != equip::kEquipTypeMatrix)
        return showDetails(m_details, this, equip::EquipCurInfo::create(kind));
    auto array = battleArrays()->getMatrixBase()->get<matrix::MatrixBaseInfo>(int32_t(id));
    // Closed before the check, so for an unknown id no details of an earlier item stay open.
    m_details->close();
    if (!array) return;
    arrayScreen()->setMatrixBaseInfo(array);
    m_details->show(arrayScreen());
}

void Inventory::showInfoView(EquipViewType, equip::EquipCurInfo* piece, Object*) {
    // The piece may be null, and its id is the key among the player's arrays. Without a match the
    // open details stay untouched, unlike in showProduct.
    auto array =
        piece ? battleArrays()->getMatrixDic()->get<matrix::MatrixInfo>(int32_t(piece->getId())) : nullptr;
    if (!array) return;
    arrayScreen()->setMatrixInfo(array);
    m_details->show(arrayScreen());
}

Matrix* Inventory::arrayScreen() {
    // Callers ask for the screen twice, first to set the array and then to show it, so it has to
    // be the same kept one both times.
    auto screen = m_details->kept<Matrix>();
    screen->setCreateType(kMatrixFromInventory);
    return screen;
}

// --- using ---

void Inventory::useItem(ItemInfo* stack) {
    // The order of the tests matters: special items are caught first, and whatever matches none of
    // them reaches the plain use at the end.
    const uint32_t id = stack->getItemId();
    const int32_t type = stack->getBaseInfo()->getItemType();
    if (isOneOf(id, {"ZHAOMULING_ITEM", "YIJIDANGQIANGCARD", "WANFUMOKAICARD"}))
        return game()->NavigateTo(navigation::kNavMallLottery, false, nullptr, true);
    if (stack->isItemForRename()) return m_details->show(eng::create<ChangeName>());
    // A box counts as openable only while its key, the item named by getUseItemId, is held.
    // Without it the box skips the effect and goes to the model directly.
    const bool opensWithKey = type == kItemTypeBox && itemsHeld(stack->getBaseInfo()->getUseItemId());
    if ((id == kKeylessBox || opensWithKey) && openBox(stack)) return;
    if (type == kItemTypeRedPacket) return openRedPacket(id);
    if (isOneOf(id, {"LIMIT_PILL_ID1", "LIMIT_PILL_ID2"})) {
        game()->openPopup(eng::create<UpperLimitEndurance>());
        return;
    }
    models()->getItemModel()->useItem(stack, 1);
}

void Inventory::openRedPacket(uint32_t itemId) {
    auto view = eng::create<RedPacket200View>();
    view->setPacketId(itemId);
    game()->openPopup(view);
}

/// False without the effect: then it is used at once.
bool Inventory::openBox(ItemInfo* box) {
    BoxEffect* effect = BoxEffect::create(box);
    if (!effect) return false;
    // Set before the effect is played, since the box is used only in this callback.
    effect->setCallBack(this, &Inventory::onBoxEffectEnd);
    game()->playEffect(effect, false);
    return true;
}

void Inventory::onBoxEffectEnd(Object* effect) {
    // The cast holds because openBox is the only one to set this callback, and it does so on a
    // BoxEffect.
    models()->getItemModel()->useItem(static_cast<BoxEffect*>(effect)->getItemInfo(), 1);
}
