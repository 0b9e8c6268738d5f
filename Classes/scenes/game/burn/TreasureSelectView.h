#pragma once

#include "model/burn/BurnModel.h"
#include "scenes/game/equip/MaterialPicker.h"

/// The player picks treasures to be fed to another one.
class TreasureSelectView : public MaterialPicker {
public:
    TreasureSelectView();

    void setDelegate(TreasureSelectDelegate* delegate) { m_delegate = delegate; }
    /// The treasure that is fed.
    void setCurrentID(uint32_t id) { m_currentId = id; }

private:
    void findPieces(eng::Array* treasures) const override;
    size_t getBoxCount() const override { return BurnModel::kTreasureSlots; }
    void handOver(eng::Array* treasures) override;

    WeakRef<TreasureSelectDelegate> m_delegate;
    uint32_t m_currentId = 0;
};
