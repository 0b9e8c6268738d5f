#pragma once

#include "core/Array.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/AwardItemSmall.h"
#include "scenes/game/common/gui/EquipTypeMark.h"
#include "scenes/game/gemstone/GemstoreDelegate.h"

/// Two gems of the list, or its last one.
class GemStoreSelectViewCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    /// Without a delegate the gems are only looked at.
    void setGems(const eng::Array* gems, unsigned row, GemstoreDelegate* delegate);

private:
    void updateCell(size_t half, item::ItemInfo* gem);
    void fillGemCallback(Object* button);

    std::array<uint32_t, 2> m_gemIds{};
    WeakRef<GemstoreDelegate> m_delegate;

    Members<Node, 2> m_cells{this, "cell", 1};
    Members<Node, 2> m_pCanFills{this, "m_pCanFill", 1};
    Members<AwardItemSmall, 2> m_pIcons{this, "m_pIcon", 1};
    Members<Label, 2> m_pNames{this, "m_pName", 1};
    Members<EquipTypeMark, 2> m_pTypes{this, "m_pType", 1};
    Members<BitmapLabel, 2> m_pValues{this, "m_pValue", 1};
    Members<BitmapLabel, 2> m_pAddValues{this, "m_pAddValue", 1};
    Members<DButton, 2> m_pFillBtns{this, "m_pFillBtn", 1};
};

/// The gems that the player owns as the list opens. With a delegate he picks one of them, and whoever asked
/// takes the list off.
class GemStoreSelectView : public DLayer, public LayoutOwner {
public:
    static GemStoreSelectView* create(GemstoreDelegate* delegate = nullptr);

private:
    bool init(GemstoreDelegate* delegate);
    void closeCallback() { removeFromParent(); }

    Ref<eng::Array> m_gems = eng::Array::create();

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
