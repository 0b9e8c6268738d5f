/*
 * Exchanges a red packet for one product picked from a list. The packet's id yields a list of
 * product ids; the chosen row turns into an id, then into the shop's product, and the type of that
 * product decides which of three panels is filled. Products are looked up again on each use
 * instead of being kept, so a refreshed shop list changes the panel, the price and the purchase
 * alike. Buying runs from purchase through a price question to onConfirm, and the server's answer
 * takes the packet from the bag and closes the popup.
 */
#include "scenes/game/inventory/RedPacket200View.h"

#include "components/DScrollBar.h"
#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/equip/EquipModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/common/PriceQuestion.h"

using namespace mall;

namespace {

/// While the shop's list is on its way, a product that it lacks is no mistake.
void reportMissing(const char* what) {
    if (shop()->isSynced) eng::logError("%s", what);
}

}  // namespace

// --- a row ---

bool PacketListCell::init() {
    if (!TableCell::init() || !addLayout(this, "SN_ui/ccb/sn_200hb/sn_200hb_biaoqian")) return false;
    setIsHighLight(false);
    return true;
}

void PacketListCell::setItemName(std::string_view name) {
    setLabel(m_pName, name);
    setLabel(m_pNameBigger, name);
}

// --- the packet ---

bool RedPacket200View::init() {
    constexpr Size kRow{280, 80}, kChosenRow{280, 90};
    constexpr float kBarX = -15;
    if (!DPopup::init(kAnimated) || !addLayout(this, "SN_ui/ccb/sn_200hb/sn_200hb")) return false;
    // The chosen row is 90 high and the others 80, and both callbacks read m_row, so a change of
    // row needs the list laid out again; select does that. The count callback gives 0 while no
    // packet is set.
    m_list = addList<PacketListCell>(
        m_pTableContainer, [=, this](unsigned row) { return row == m_row ? kChosenRow : kRow; },
        [this] { return m_productIds ? m_productIds->count() : 0; },
        [this](PacketListCell* cell, unsigned row) { showRow(cell, row); });
    m_list->whenRowTapped([this](unsigned row) { select(row); });
    auto bar = DScrollBar::create("SN_ui/200hb/200hb_jindu.png", "SN_ui/200hb/200hb_jindu_btn.png", m_list,
                                  ScrollBarDirection::Vertical);
    bar->setPosition(kBarX, m_pTableContainer->getContentSize().height / 2);
    m_pTableContainer->addChild(bar);
    bar->setTouchEnabled(false);
    closes(m_pCloseButton, this);
    m_details = addDetails(this, 100);
    return true;
}

void RedPacket200View::onEnter() {
    DPopup::onEnter();
    // Choosing the first row also draws the panel, so the packet should be set before the popup is
    // shown.
    select(0);
    shop()->listenOnScene(this, &RedPacket200View::updateInfoView, "update malllist");
    player()->listenOnScene(this, &RedPacket200View::updateInfoView, "update useinfo");
    gameCenter()->observeOnScene(this, &RedPacket200View::fetchPrices, "fetched anew");
}

void RedPacket200View::fetchPrices() {
    shop()->syncFromServer();
}

void RedPacket200View::onBackKey() {
    if (!m_details->close()) DPopup::onBackKey();
}

void RedPacket200View::setPacketId(uint32_t itemId) {
    m_packetId = itemId;
    // The ids may be null for a packet without products; the list then has no rows and productIdAt
    // gives 0.
    m_productIds = shop()->getRedPacketListById(itemId);
    m_list->reloadData();
}

int32_t RedPacket200View::productIdAt(unsigned row) const {
    // Returns 0 when the list or the entry is missing, and product then looks up id 0.
    const auto* id = m_productIds ? m_productIds->at<eng::Integer>(row) : nullptr;
    return id ? id->get() : 0;
}

ProductInfo* RedPacket200View::product() const {
    return shop()->getProductById(uint32_t(productIdAt(m_row)));
}

void RedPacket200View::showRow(PacketListCell* cell, unsigned row) {
    const ProductBase* base = shop()->getProductBaseByID(productIdAt(row));
    cell->setItemName(base ? base->getProductName() : "");
    cell->setIsHighLight(row == m_row);
}

void RedPacket200View::select(unsigned row) {
    // The row is stored before the reload because the row heights and the highlight are worked out
    // from it.
    m_row = row;
    m_list->reloadData();
    m_list->updateCellPositions(m_list->cellAtIndex(row));
    updateInfoView();
}

// --- the chosen product ---

/// Never leaves the product before on show: the player would pay for something else.
void RedPacket200View::updateInfoView() {
    const ProductInfo* chosen = product();
    // Panels, grade and price are cleared before the early return below, so a missing product
    // leaves an empty view and not the one before. Each of the update methods then shows its own
    // panel again.
    hideAll({m_pWarriorNode, m_pEquipNode, m_pItemNode, m_pSoulNode});
    m_pWarriorGradeBg->reset();
    setLabel(m_pPrice, chosen ? std::to_string(chosen->getPrice()) : "");
    showIf(m_pCanPurchase, chosen && player()->getPoints() >= chosen->getPrice());
    if (!chosen) return reportMissing("error product info in RedPacket200View update.");

    const ProductBase* base = chosen->getBaseInfo();
    const auto id = uint32_t(base->getItemId());
    switch (base->getType()) {
        case kProductTypeItem:
            return updateItemInfo(id, base->getNum());
        case kProductTypeEquip:
            return updateEquipInfo(id);
        case kProductTypeSoul:
        case kProductTypeWarrior:
            // A soul and a warrior share one panel; the flag only adds the soul's mark.
            return updateWarriorInfo(id, base->getType() == kProductTypeSoul);
    }
}

void RedPacket200View::updateWarriorInfo(uint32_t warriorId, bool isSoul) {
    constexpr float kScale = 0.8f;
    warrior::WarriorBaseInfo* kind = warriors()->getWarriorBaseByWID(warriorId);
    // The player need not own this warrior, so a new one is built from the base record just to
    // work out its force.
    const Ref<warrior::WarriorCurInfo> fresh = warrior::WarriorCurInfo::create(kind);
    if (!fresh) return;
    showIf(m_pWarriorNode, true);
    fill(m_pWarriorContainer, resources()->getWarriorIcon(int(warriorId), kScale));
    setLabel(m_pZizhiNum, tr(std::to_string(kind->getQuality())));
    setLabel(m_pWarriorCapacity, fresh->computeWarriorForce());
    m_pWarriorTypeMark->setWarriorInfo(kind);
    setLabel(m_pName, kind->getWarriorName());
    setLabel(m_pLevel, 1);
    showIf(m_pSoulNode, isSoul);
    m_pWarriorGradeBg->setWarriorGrade(int(kind->getColorGrade()));
}

void RedPacket200View::updateEquipInfo(uint32_t equipId) {
    const Ref<equip::EquipCurInfo> fresh = equip::EquipCurInfo::create(equipId);
    if (!fresh) return;
    const equip::EquipBaseInfo* kind = fresh->getBaseInfo();
    const equip::EquipPropType property = kind->getPropertyType();
    // Properties from dodge to hit, both included, are shares: a value of 12 reads 12% for them
    // and plain 12 for the rest.
    const bool isShare = property >= equip::kEquipPropDodge && property <= equip::kEquipPropHit;
    showIf(m_pEquipNode, true);
    fill(m_pEquipContainer, resources()->getEquipIcon(int(equipId)));
    setLabel(m_pEquipCapacity, equips()->computeEquipFight(fresh));
    setLabel(m_pEquipProperty, "%d%s", int(equips()->computeEquipInfo(fresh, property)), isShare ? "%" : "");
    showOnly(m_pEquipTypes, property);
    // Equipment types count from 1 and the marks from 0, so type 3 shows index 2. The signed
    // 64-bit cast turns a type of 0 into -1 instead of letting it wrap to a huge index.
    showOnly(m_pEquipMarks, int64_t(kind->getEquipType()) - 1);
    setLabel(m_pEquipName, kind->getEquipName());
    setLabel(m_pEquipLevel, fresh->getLevel());
    setLabel(m_pEquipZizhiNum, kind->getQuality());
    m_pWarriorGradeBg->setWarriorGrade(int(kind->getEquipGrade()));
}

void RedPacket200View::updateItemInfo(uint32_t itemId, int amount) {
    const item::ItemBase* item = models()->getItemModel()->getItemBaseByID(itemId);
    if (!item) return;
    const bool isPiece = item->getItemType() == item::kItemTypeFragment;
    showIf(m_pItemNode, true);
    showIf(m_pPieceIcon, isPiece);
    // A fragment is drawn with the icon of the equipment its resource id names, and the piece icon
    // marks it as a part; other items are drawn by their own id.
    fill(m_pItemContainer,
         isPiece ? resources()->getEquipIcon(int(item->getResID())) : resources()->getItemIcon(int(itemId)));
    m_pWarriorGradeBg->setWarriorGrade(item->getItemGrade());
    setLabel(m_pItemName, item->getItemName());
    setLabel(m_pItemAmount, amount);
}

void RedPacket200View::viewItemCallBack() {
    // Whatever is open closes first, even if the product turns out to be missing. The details are
    // given newly built objects, as the product is an offer and not something from the player's
    // bag.
    m_details->close();
    const ProductInfo* chosen = product();
    if (!chosen) return reportMissing("error product info in RedPacket200View viewItemCallBack.");
    const ProductBase* base = chosen->getBaseInfo();
    const auto id = uint32_t(base->getItemId());
    if (base->getType() == kProductTypeItem) {
        item::ItemBase* item = models()->getItemModel()->getItemBaseByID(id);
        if (item) showDetails(m_details, this, item::ItemInfo::create(item));
    } else if (base->getType() == kProductTypeEquip) {
        const Ref<equip::EquipCurInfo> fresh = equip::EquipCurInfo::create(id);
        if (fresh) showDetails(m_details, this, fresh);
    } else if (base->getType() == kProductTypeSoul || base->getType() == kProductTypeWarrior) {
        warrior::WarriorBaseInfo* kind = warriors()->getWarriorBaseByWID(id);
        if (kind) showDetails(m_details, this, warrior::WarriorCurInfo::create(kind));
    }
}

// --- buying ---

uint32_t RedPacket200View::price() const {
    // Without a product the price is 0, but purchase returns before it would ask for that.
    return product() ? product()->getPrice() : 0;
}

void RedPacket200View::purchase() {
    if (!product()) return;
    // The price is handed over twice: as a number in the question's text and as a method that can
    // be read again later. Passing purchase itself allows the question to be put anew.
    askForPrice(this, tr("cost_tips5", price()), &RedPacket200View::price, &RedPacket200View::purchase,
                &RedPacket200View::onConfirm);
}

void RedPacket200View::onConfirm() {
    // The product id is read from the chosen row at the moment of confirming, while the packet id
    // is the one given to setPacketId.
    gameServer()->buy200RedPacketProduct(m_packetId, uint32_t(productIdAt(m_row)),
                                         {this, &RedPacket200View::purchaseCallBack});
}

void RedPacket200View::purchaseCallBack(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    // The packet is taken from the bag only after a successful answer; on failure it stays, and so
    // does the popup, for another try.
    models()->getItemModel()->reduceItemNumByID(m_packetId, 1);
    closePopup();
}
