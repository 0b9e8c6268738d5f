#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/equip/EnhancePage.h"
#include "scenes/game/equip/EquipSelectDelegates.h"
#include "scenes/game/equip/MaterialBoxes.h"
#include "scenes/game/equip/TreasurePanel.h"

/// A treasure gains levels by others that are fed to it.
class TreasureEnhance : public EnhancePage, public TreasureSelectDelegate, public BackKeyInterface {
public:
    TreasureEnhance();
    bool init() override;
    void onEnter() override;
    void onExit() override;
    /// Closes the list of treasures first, if it is open, and then the page.
    void onBackKey() override;

    void setSelectedTreasureList(eng::Array* treasures) override;

private:
    void updateEquipInfo() override;
    bool isFullyGrown() const;
    void touchCallBack(Object* box);
    void treasureAutoCallBack();
    void treasureBurnCallBack();
    void onAutoList();
    /// What the chosen treasures would bring.
    void updatePreview();
    void showNextLevel(uint32_t level);
    void doShine(uint32_t level);
    void shining(float opacity);

    MaterialBoxes m_boxes;
    /// Holds the list of the treasures that may be fed.
    Ref<DetailHolder> m_picker;
    Member<DButton> m_pButtonLeft{this, "m_pButtonLeft"};
    Member<DButton> m_pButtonMiddle{this, "m_pButtonMiddle"};
    Member<DButton> m_pButtonRight{this, "m_pButtonRight"};
    Member<BitmapLabel> m_pResistResult{this, "m_pResistResult"};
    /// The level that would be reached takes turns with the present one.
    Member<BitmapLabel> m_pLevelShine{this, "m_pLevelShine"};
    TreasurePanel m_treasure{this, -20};
};
