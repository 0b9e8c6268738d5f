#pragma once

#include "scenes/game/burn/EquipmentPicker.h"
#include "scenes/game/equip/EquipMultiSelectView.h"
#include "scenes/game/matrix/MatrixDelegate.h"

/// The player ticks equipment to be smelted or battle arrays to be refined, which changes the refining model
/// at each tap, or chooses the array in use. Smelting can also take all pieces of one colour at once.
class EquipBurnSelectView : public EquipmentPicker {
public:
    enum PageType { kPageEquip = 1, kPageMatrixBurn, kPageMatrixSelect };

    static EquipBurnSelectView* create(PageType page) {
        return eng::create<EquipBurnSelectView>(&EquipBurnSelectView::initWithPage, page);
    }
    bool initWithPage(PageType page);

    // One of them hears when the player has done.
    void setBurnDelegate(EquipBurnDelegate* delegate) { m_pBurnDelegate = delegate; }
    void setMatrixDelegate(MatrixDelegate* delegate) { m_pMatrixDelegate = delegate; }

private:
    static constexpr size_t kColours = 3;

    std::vector<Tab> arrayTabs(PageType page) const;
    void confirm() override;
    void cancel() override { confirm(); }

    // All pieces of one colour
    void setUpColours();
    void showCallBack() { showIf(m_pBurnPopup, true); }
    void closeCallBack() { showIf(m_pBurnPopup, false); }
    void onSelectClick(Object* sender) { showOnly(m_pSelecteds, tagOf(sender) - 1); }
    /// 0 for none.
    uint32_t chosenColour() const;
    void burnCallBack();
    void doConfirm(MessageType answer, DMessageBox* box);

    WeakRef<EquipBurnDelegate> m_pBurnDelegate;
    WeakRef<MatrixDelegate> m_pMatrixDelegate;

    Members<Node, 3> m_titles{this, {"m_pTitleEquip", "m_pTitleMatrixBurn", "m_pTitleMatrixSelect"}};
    Member<MenuItem> m_pMenuEquip{this, "m_pMenuEquip"};
    Member<Node> m_pBurnPopup{this, "m_pBurnPopup"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<DButton> m_pBtnBurn{this, "m_pBtnBurn"};
    Members<Node, kColours> m_pSelecteds{this, "m_pSelected", 1};
    Members<Node, kColours> m_pFontSouls{this, "m_pFontSoul", 1};
    Callbacks m_callbacks{this, {{"onClick", &EquipBurnSelectView::onSelectClick}}};
};
