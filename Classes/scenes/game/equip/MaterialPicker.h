#pragma once

#include "core/Array.h"
#include "core/Dictionary.h"
#include "scenes/game/common/PickerScreen.h"
#include "scenes/game/equip/EquipSelectDelegates.h"
#include "scenes/game/equip/EquipSelectViewCell.h"

/// The player picks pieces that are to be used up for another one. Those that somebody wears are not offered.
class MaterialPicker : public PickerScreen, public EquipListTableDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void setSelectedCell(EquipSelectViewCell* cell) override;

protected:
    /// The title is a member of the layout. `chosen` holds what lies in the boxes already.
    MaterialPicker(const char* title, eng::Dictionary* chosen) : m_chosen(chosen), m_title(this, title) {}

    /// The first one stands lowest.
    virtual void findPieces(eng::Array* pieces) const = 0;
    virtual size_t getBoxCount() const = 0;
    /// Null when nothing was picked.
    virtual void handOver(eng::Array* pieces) = 0;

private:
    bool isInBox(const equip::EquipCurInfo* piece) const;
    void confirm() override { handOver(m_picked->empty() ? nullptr : m_picked.get()); }
    void cancel() override { handOver(nullptr); }

    Ref<eng::Dictionary> m_chosen;
    Ref<eng::Array> m_pieces = eng::Array::create(), m_picked = eng::Array::create();
    DList* m_list = nullptr;

    Member<Node> m_title;
    Member<Node> m_pTitleHero{this, "m_pTitleHero"};
};
