#pragma once

#include "scenes/game/equip/BagList.h"
#include "scenes/game/equip/EquipRow.h"

/// A piece of equipment, which opens for what makes it stronger. A treasure has a button of its own for that,
/// and a battle array one that puts it into use.
class EquipViewCell : public BagRow<EquipRow, EquipDelegate> {
public:
    bool init() override;

private:
    void showEquipment() override;
    void showArray(const matrix::MatrixInfo& array) override;

    void toggle();
    void enhanceCallBack();
    void refineCallBack();
    void washCallBack();
    void onMatrixSet(const Json::Value& request, const Json::Value& answer);

    Member<DButton> m_pButtonLeft{this, "m_pButtonLeft"};
    Member<DButton> m_pButtonMiddle{this, "m_pButtonMiddle"};
    Member<DButton> m_pButtonRight{this, "m_pButtonRight"};
    Member<BitmapLabel> m_pFight{this, "m_pFight"};
    Callbacks m_callbacks{
        this, {{"viewCallBack", &EquipViewCell::viewCallBack}, {"bottomCallBack", &EquipViewCell::toggle}}};
};

/// A bag's list of equipment, or of battle arrays:
///
///     EquipView::create(this, equip::kEquipTypeMatrix, shortened(m_pContainer).size)
class EquipView : public BagList<EquipViewCell, EquipDelegate> {
public:
    static EquipView* create(EquipDelegate* host, equip::EquipType type, Size size) {
        return eng::create<EquipView>(&EquipView::initWithHost, host, type, size);
    }

private:
    void updateEquipList() override;
};
