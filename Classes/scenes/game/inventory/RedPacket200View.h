/*
 * Declares a popup with a list of products on one side of its state and a panel for the chosen one
 * on the other. Both hang on two values, the packet's list of ids and the chosen row, and the rest
 * is derived from them when needed. The layout's nodes fall into groups for warriors, equipment
 * and items, of which one is shown at a time, while the price and the grade background serve all
 * three.
 */
#pragma once

#include <json/forwards.h>

#include "core/Array.h"
#include "model/mall/MallModel.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/InventoryDelegate.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/GradeFrames.h"
#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/equip/EquipDelegate.h"
#include "scenes/game/warrior/WarriorDelegate.h"

/// The name of something in a red packet. The chosen row is larger.
class PacketListCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setItemName(std::string_view name);
    // Shows one of two nodes, the larger or the normal. Each has its own name label, which is why
    // setItemName writes both.
    void setIsHighLight(bool isChosen) { showEither(m_pHighLightNode, m_pNormalNode, isChosen); }

private:
    Member<Label> m_pName{this, "m_pName"};
    Member<Label> m_pNameBigger{this, "m_pNameBigger"};
    Member<Node> m_pHighLightNode{this, "m_pHighLightNode"};
    Member<Node> m_pNormalNode{this, "m_pNormalNode"};
};

/// A red packet is exchanged for one of its products, at that one's price:
///
///     auto view = eng::create<RedPacket200View>();
///     view->setPacketId(itemId);
///     game()->openPopup(view);
class RedPacket200View : public DPopup,
                         public LayoutOwner,
                         public WarriorDelegate,
                         public EquipDelegate,
                         public InventoryDelegate {
public:
    using DPopup::init;
    bool init() override;
    void onEnter() override;
    /// Closes the details first.
    void onBackKey() override;
    // Call it after init, since it reloads the list that init builds, and before the popup opens,
    // since onEnter chooses the first row.
    void setPacketId(uint32_t itemId);

    // The three delegates differ only in their type argument: one holder shows the details of
    // warriors, equipment and items, so each overload closes the same one.
    void closeInfoView(WarriorViewType) override { m_details->close(); }
    void closeInfoView(EquipViewType) override { m_details->close(); }
    void closeInfoView(InventoryType) override { m_details->close(); }

private:
    int32_t productIdAt(unsigned row) const;
    /// Null when the shop does not know the chosen product.
    mall::ProductInfo* product() const;
    void showRow(PacketListCell* cell, unsigned row);
    // Redraws both the list and the panel, so it is the way to change m_row.
    void select(unsigned row);

    void fetchPrices();
    // Runs for a new choice, for a new shop list and for a change of the player, whose points
    // decide whether the product can be afforded.
    void updateInfoView();
    void updateItemInfo(uint32_t itemId, int amount);
    void updateEquipInfo(uint32_t equipId);
    void updateWarriorInfo(uint32_t warriorId, bool isSoul);
    void viewItemCallBack();

    // Read afresh from the shop's current product; 0 when there is none.
    uint32_t price() const;
    void purchase();
    void onConfirm();
    void purchaseCallBack(const Json::Value& request, const Json::Value& answer);

    uint32_t m_packetId = 0;
    /// Null when the packet has none.
    Ref<eng::Array> m_productIds;
    // Counts from 0 and indexes m_productIds.
    unsigned m_row = 0;
    Ref<DList> m_list;
    Ref<DetailHolder> m_details;

    Member<Node> m_pTableContainer{this, "m_pTableContainer"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<BitmapLabel> m_pPrice{this, "m_pPrice"};
    Member<UIAnimate> m_pCanPurchase{this, "m_pCanPurchase"};
    // Shared by all three panels, so it is reset before each update lest an old grade remain.
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};

    Member<Node> m_pWarriorNode{this, "m_pWarriorNode"};
    Member<Node> m_pWarriorContainer{this, "m_pWarriorContainer"};
    Member<BitmapLabel> m_pWarriorCapacity{this, "m_pWarriorCapacity"};
    Member<BitmapLabel> m_pZizhiNum{this, "m_pZizhiNum"};
    Member<WarriorTypeMark> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};
    // Shown within the warrior's panel when the product is a soul.
    Member<Node> m_pSoulNode{this, "m_pSoulNode"};
    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};

    Member<Node> m_pEquipNode{this, "m_pEquipNode"};
    Member<Node> m_pEquipContainer{this, "m_pEquipContainer"};
    Member<BitmapLabel> m_pEquipCapacity{this, "m_pEquipCapacity"};
    Member<BitmapLabel> m_pEquipProperty{this, "m_pEquipProperty"};
    Members<Node, 8> m_pEquipTypes{this, "m_pEquipType?", 1};
    Members<Node, 8> m_pEquipMarks{this, "m_pEquipMark?", 1};
    Member<Label> m_pEquipName{this, "m_pEquipName"};
    Member<BitmapLabel> m_pEquipLevel{this, "m_pEquipLevel"};
    Member<BitmapLabel> m_pEquipZizhiNum{this, "m_pEquipZizhiNum"};

    Member<Node> m_pItemNode{this, "m_pItemNode"};
    Member<Node> m_pItemContainer{this, "m_pItemContainer"};
    // Marks an item that is a fragment.
    Member<Sprite> m_pPieceIcon{this, "m_pPieceIcon"};
    Member<Label> m_pItemName{this, "m_pItemName"};
    Member<BitmapLabel> m_pItemAmount{this, "m_pItemAmount"};

    // The layout's name purchaseCallBack is bound to purchase, which asks first. The method that
    // is itself called purchaseCallBack handles the server's answer, so the two must not be mixed
    // up.
    Callbacks m_callbacks{this,
                          {{"purchaseCallBack", &RedPacket200View::purchase},
                           {"viewItemCallBack", &RedPacket200View::viewItemCallBack}}};
};
