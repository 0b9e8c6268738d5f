#pragma once

#include "scenes/game/equip/EquipPage.h"

/// A piece gains levels here. Both pages show what it raises, now and at a higher level.
class EnhancePage : public EquipPage {
public:
    /// A treasure has a page of its own.
    static EnhancePage* createFor(const equip::EquipCurInfo* piece);

protected:
    bool initWithLayout(const char* layout);
    void updateEquipInfo() override;
    void closeCallBack() { close(kEquipEnhance); }

    Member<BitmapLabel> m_pPropertyResult{this, "m_pPropertyResult"};

private:
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Members<EquipTypeMark, 2> m_pTypes{this, {"m_pTypeLeft", "m_pTypeRight"}};
    Member<BitmapLabel> m_pProperty{this, "m_pProperty"};
    Member<Node> m_pDiscountNode{this, "m_pDiscountNode?"};
    Callbacks m_callbacks{this, {{"closeCallBack", &EnhancePage::closeCallBack}}};
};
