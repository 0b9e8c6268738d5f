#pragma once

#include "scenes/game/common/FateHeads.h"
#include "scenes/game/equip/EquipPage.h"
#include "scenes/game/equip/TreasurePanel.h"
#include "scenes/game/pve/PveDelegate.h"

/// All about one piece of equipment. For the player's own, it leads to what makes the piece stronger; any
/// other may be shown too:
///
///     auto view = EquipInfoView::create(EquipInfoView::kTypeViewOnly);
///     view->setDelegate(this);
///     view->setEquip(equip::EquipCurInfo::create(equipId));
///
/// It stands on the screen's upper edge, and takes itself off when it is closed.
class EquipInfoView : public EquipPage, public eng::TableViewDataSource, public eng::TableViewDelegate {
public:
    enum EquipInfoType : uint8_t {
        /// From the bag.
        kTypeEnhanceOnly,
        /// From the line-up, where another piece may take its place.
        kTypeEnhanceAndChange,
        kTypeViewOnly
    };

    static EquipInfoView* create(EquipInfoType type);
    bool init() override { return init(kTypeViewOnly); }
    virtual bool init(EquipInfoType type);

    void onEnter() override;

    using EquipPage::setEquip;
    /// A piece that nobody owns yet.
    void setEquip(equip::EquipBaseInfo* kind) { setEquip(equip::EquipCurInfo::create(kind)); }
    /// For the campaign, which shows the view as its popup.
    void setPveDelegate(PveDelegate* delegate) { m_pPveDelegate = delegate; }

    // The list of the warriors whose fates name the piece.
    unsigned numberOfCellsInTableView(eng::TableView*) override { return unsigned(m_fateWarriors.size()); }
    eng::Size cellSizeForTable(eng::TableView*) override { return FateHead::kSize; }
    eng::TableCell* tableCellAtIndex(eng::TableView* table, unsigned index) override;

private:
    void loadLayer() override;
    void fitPage(bool isTreasure);
    void updateEquipInfo() override;
    void updateFates();
    void updateEquipment();
    bool isMatrix() const { return m_equip && m_equip->getEquipType() == equip::kEquipTypeMatrix; }
    void showMatrix();

    void closeCallBack();
    void enhanceCallBack();
    void refineCallBack();
    void upStarCallBack();
    void changeCallBack();

    EquipInfoType m_type = kTypeViewOnly;
    WeakRef<PveDelegate> m_pPveDelegate;
    std::vector<uint32_t> m_fateWarriors;
    Ref<DTableView> m_fateHeads;

    Member<eng::ScrollView> m_pPage{this, "m_pPage"};
    Member<Label> m_pDesc{this, "m_pDesc"};
    Member<BitmapLabel> m_pZizhiNum{this, "m_pZizhiNum"};
    Member<BitmapLabel> m_pFight{this, "m_pFight?"};
    Member<BitmapLabel> m_pProperty{this, "m_pProperty"};
    Members<Node, 8> m_pEquipTypes{this, "m_pEquipType?", 1};
    Members<Node, 8> m_pEquipMarks{this, "m_pEquipMark?", 1};
    Member<Node> m_pFateContainer{this, "m_pFateContainer"};
    Member<Node> m_pFateless{this, "m_pFateless"};

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<Node> m_pEnhanceOnly{this, "m_pEnhanceOnly"};
    Member<DButton> m_pEnhanceButton{this, "m_pEnhanceButton"};
    Member<DButton> m_pRefineButton{this, "m_pRefineButton?"};
    Member<DButton> m_pUpStarButton{this, "m_pUpStarButton?"};
    Member<Node> m_pEnhanceAndChange{this, "m_pEnhanceAndChange"};
    Member<DButton> m_pEnhanceButton2{this, "m_pEnhanceButton2"};
    Member<DButton> m_pRefineButton2{this, "m_pRefineButton2?"};
    Member<DButton> m_pChangeButton{this, "m_pChangeButton"};

    // Treasures have a layout of their own.
    Member<EquipTypeMark> m_pTypeLeft{this, "m_pTypeLeft?"};
    TreasurePanel m_treasure{this, 15};

    // What refining and stars have brought any other piece.
    Member<EquipTypeMark> m_pTypeUp{this, "m_pTypeUp?"};
    Member<BitmapLabel> m_pPropertyUp{this, "m_pPropertyUp?"};
    Member<EquipTypeMark> m_pTypeDown{this, "m_pTypeDown?"};
    Member<BitmapLabel> m_pPropertyDown{this, "m_pPropertyDown?"};
    Member<Node> m_pEquipStarNode{this, "m_pEquipStarNode?"};
    Member<EquipTypeMark> m_pTypeStarUp{this, "m_pTypeStarUp?"};
    Member<BitmapLabel> m_pPropertyStarUp{this, "m_pPropertyStarUp?"};
    Member<EquipTypeMark> m_pTypeStarDown{this, "m_pTypeStarDown?"};
    Member<BitmapLabel> m_pPropertyStarDown{this, "m_pPropertyStarDown?"};
    Members<Node, 9> m_pStars{this, "m_pStar?", 1};
    Members<Node, 2> m_pBreaches{this, "m_pBreach?", 1};

    Callbacks m_callbacks{this, {{"closeCallBack", &EquipInfoView::closeCallBack}}};
};
