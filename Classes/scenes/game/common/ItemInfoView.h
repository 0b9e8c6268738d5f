#pragma once

#include "scenes/game/common/InventoryDelegate.h"
#include "scenes/game/common/PkgInfoView.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/EquipTypeMark.h"
#include "scenes/game/common/gui/GradeFrames.h"
#include "scenes/game/pve/PveDelegate.h"

namespace avatar {
class AvatarBaseInfo;
}

/// The details of an item or a dress, or the contents of a package. A screen keeps one for all its items:
///
///     createOnce(m_itemView)->setInventoryDelegate(this);
///     m_itemView->setItemInfo(stack);
///     fill(m_pInfoNode, m_itemView);
///
/// Using and closing are left to the delegate; without one, the view removes itself.
class ItemInfoView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void setInventoryDelegate(InventoryDelegate* delegate) { m_pInventoryDelegate = delegate; }
    void setPveDelegate(PveDelegate* delegate) { m_pPveDelegate = delegate; }

    /// Only the player's own stack can be used. The view follows it, and closes when it is used up.
    void setItemInfo(item::ItemInfo* stack);
    void setItemInfo(item::ItemBase* item) { setItemInfo(item::ItemInfo::create(item)); }
    void setAvatarInfo(const avatar::AvatarBaseInfo* dress);

    void closeCallBack();

private:
    void binding();
    void updateView();
    void showItem(const item::ItemBase& item);
    void showBonus(const avatar::AvatarBaseInfo& dress);
    void showButton();
    void useCallback();

    WeakRef<InventoryDelegate> m_pInventoryDelegate;
    WeakRef<PveDelegate> m_pPveDelegate;
    Ref<item::ItemInfo> m_stack;
    bool m_isUsable = false;
    Ref<Node> m_itemPart;
    Ref<PkgInfoView> m_packagePart;

    Member<WarriorGradeBg> m_pGrade{this, "m_pGrade"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pAvatarContainer{this, "m_pAvatarContainer"};
    Member<Label> m_pName{this, "m_pName"};
    Member<Label> m_pDesc{this, "m_pDesc"};
    Member<Node> m_pAmountNode{this, "m_pAmountNode"};
    Member<BitmapLabel> m_pAmount{this, "m_pAmount"};
    Member<Node> m_pCountFontNode{this, "m_pCountFontNode"};
    Member<Node> m_pDressFontNode{this, "m_pDressFontNode"};
    Member<EquipTypeMark> m_pMark{this, "m_pMark"};
    Member<DButton> m_pUseMenuItem{this, "m_pUseMenuItem"};
    Member<Sprite> m_pUse{this, "m_pUse"};
    Member<Sprite> m_pReturn{this, "m_pReturn"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Callbacks m_callbacks{this, {{"closeCallBack", &ItemInfoView::closeCallBack}}};
};
