#pragma once

#include "model/wish/WishItem.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/warrior/WarriorSelectDelegate.h"

/// Who shows the list from which a slot's warrior is picked.
class WishDelegate {
public:
    virtual ~WishDelegate() = default;
    virtual void showWarriorSelectList(WarriorSelectDelegate* slot) = 0;
};

/// What a wish has brought, for the cells that could hold it.
struct WishResult {
    uint32_t warriorId = 0;
    int colorGrade = 0;
    bool isWished = false;
};

/// A place on the ring, where the light may stop for a warrior of its colour.
class WishCell : public Node, public LayoutOwner {
public:
    void showLight() { showIf(m_pLight, true); }
    void hideLight() { showIf(m_pLight, false); }
    void setColorGrade(int grade);
    virtual bool accepts(const WishResult& result) const;

private:
    int m_colorGrade = 0;

    Member<Node> m_pLight{this, "m_pLight"};
    Members<Node, 4> m_colors{this, {"m_pNodeGreen?", "m_pNodeBlue?", "m_pNodePurple?", "m_pNodeOrange?"}};
};

/// A slot for a warrior whom the player wishes for. Some open only at a VIP level; until then they hold green
/// ones.
class WishCellVip : public WishCell, public WarriorSelectDelegate {
public:
    void setDelegate(WishDelegate* delegate) { m_delegate = delegate; }
    void setWishItem(wish::WishItem* item) { m_item = item; }
    void updateView();
    bool accepts(const WishResult& result) const override;

    void setSelectedWarrior(warrior::WarriorCurInfo* warrior) override;
    void setSelectedWarriorMore(eng::Array*, uint8_t) override {}

private:
    void onSelectWarriorClick();
    void unlockWarrior() { postToGame("not enough vip level"); }

    Ref<wish::WishItem> m_item;
    WeakRef<WishDelegate> m_delegate;

    Member<Node> m_pHead{this, "m_pHead"};
    Member<Node> m_pLock{this, "m_pLock"};
    Member<Node> m_pSelectWarrior{this, "m_pSelectWarrior"};
    Member<Node> m_pVipContainer{this, "m_pVipContainer"};
    Member<BitmapLabel> m_pVipLevel{this, "m_pVipLevel"};
    Member<MenuItem> m_pButton{this, "m_pButton"};
    Member<Node> m_pEffectNode{this, "m_pEffectNode"};
};
