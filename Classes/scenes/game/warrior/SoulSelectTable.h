#pragma once

#include "scenes/game/warrior/SoulListView.h"

/// Souls that the player may tick.
class SoulSelectCell : public SoulCell {
public:
    bool init() override { return initWithLayout("SN_ui/ccb/sn_zhuanhun/SN_zhuanhun_soul_cell"); }
    void setSelected(bool selected) { selectIf(m_pSelectButton, selected); }
    std::function<void()> m_whenTapped;

private:
    void onSelectClick() { m_whenTapped(); }

    Member<ImageMenuItem> m_pSelectButton{this, "m_pSelectButton"};
    Callbacks m_callbacks{this, {{"onSelectClick", &SoulSelectCell::onSelectClick}}};
};

/// The souls that can be refined: those that would recruit a warrior and are not in the refinery yet.
class SoulSelectTable : public SoulListTable {
public:
    static SoulSelectTable* create(Size size) {
        return eng::create<SoulSelectTable>(&SoulSelectTable::initWithSize, size);
    }
    void updateView() override;

    /// Several can be ticked, as many as the refinery still takes. Otherwise one takes the place of another.
    void setMultiSelect(bool isMulti) { m_isMultiSelect = isMulti; }
    /// The `warrior::SoulInfo`s that are ticked, in that order.
    eng::Array* getSelecteMore() const { return m_selected; }
    void forgetTicks() { m_selected->clear(); }
    /// The one that was ticked last, or null.
    warrior::SoulInfo* getSelectedSoul() const;

private:
    bool isListed(warrior::SoulInfo* soul) override;
    SoulCell* rowFor(TableView* table, warrior::SoulInfo* soul) override;
    void toggle(warrior::SoulInfo* soul);
    bool isFull() const;

    Ref<eng::Array> m_selected = eng::Array::create();
    bool m_isMultiSelect = false;
};
