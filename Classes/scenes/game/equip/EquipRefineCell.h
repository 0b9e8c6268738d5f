// Nothing here shows this; it stays for the phone.
#pragma once

#include "model/ValueObjcet.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/ItemBox.h"

/// An item that refines, and how many of it are set aside to be used. Posts "equip refine add" for each one,
/// and "equip refine update" when a number is set.
class EquipRefineData : public ValueObjcet {
public:
    static EquipRefineData* create(uint32_t itemId);

    uint32_t getItemId() const { return m_itemId; }
    const std::string& getItemName() const { return m_itemName; }
    uint32_t getCount() const { return m_count; }
    uint32_t getAdded() const { return m_added; }
    uint32_t getRemain() const { return m_count - std::min(m_count, m_added); }
    /// Sets one more aside, if there is one.
    void add();
    void setCount(uint32_t count);
    void fixAdd(uint32_t added);

private:
    uint32_t m_itemId = 0, m_count = 0, m_added = 0;
    std::string m_itemName;
};

/// Shows such an item. A tap sets one aside; held, it sets aside one after another. Whoever places it reads a
/// layout for it and gives it its size.
class EquipRefineCell : public DLayer, public LayoutOwner {
public:
    /// Null shows an empty cell.
    void setData(EquipRefineData* data);
    /// The piece can take no more.
    void setRefineMax(bool isMax);

    /// The whole cell is one button.
    bool dTouchBegan(eng::Touch* touch, eng::Event* event, bool* claimed) override;
    void onTouchMoved(eng::Touch*, eng::Event*) override {}
    void onTouchEnded(eng::Touch* touch, eng::Event* event) override;
    void onTouchCancelled(eng::Touch*, eng::Event*) override { stopRepeat(); }
    void onExit() override;

private:
    void updateView();
    void repeat();
    void stopRepeat();

    Ref<EquipRefineData> m_data;
    bool m_isMax = false, m_hasRepeated = false;

    Member<Label> m_pItemName{this, "m_pItemName"};
    Member<BitmapLabel> m_pItemNeed{this, "m_pItemNeed"};
    Member<ItemBox> m_pItemBox{this, "m_pItemBox"};
    Member<NineSliceSprite> m_pMark{this, "m_pMark"};
};
