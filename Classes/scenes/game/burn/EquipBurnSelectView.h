#pragma once

#include "scenes/game/burn/TabbedPicker.h"
#include "scenes/game/equip/EquipMultiSelectView.h"
#include "scenes/game/matrix/MatrixDelegate.h"

/// The player ticks equipment to be smelted or battle arrays to be refined, which changes the refining model
/// at each tap, or chooses the array in use. Smelting can also take all pieces of one colour at once.
class EquipBurnSelectView : public TabbedPicker {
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
    std::vector<Tab> arrayTabs(PageType page) const;
    void confirm() override;
    void cancel() override { confirm(); }

    WeakRef<EquipBurnDelegate> m_pBurnDelegate;
    WeakRef<MatrixDelegate> m_pMatrixDelegate;

    /// By page.
    Members<Node, 4> m_titles{
        this, {"m_pTitleHero", "m_pTitleEquip", "m_pTitleMatrixBurn", "m_pTitleMatrixSelect"}};
    Member<MenuItem> m_pMenuEquip{this, "m_pMenuEquip"};
    Members<Node, 3> m_pFontSouls{this, "m_pFontSoul", 1};
};
