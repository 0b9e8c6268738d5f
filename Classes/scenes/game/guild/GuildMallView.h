#pragma once

#include "scenes/game/guild/GuildPage.h"

namespace drop {
class Drop;
}
namespace guild {
struct GuildMallGoods;
}

/// A numbered cell of the guild's shop: goods that can be had once, or the level that unlocks it.
class GuildMallCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    /// Only an open cell shows details, and needs a delegate for that.
    void setDelegate(GuildMallViewDelegate* delegate) { m_delegate = delegate; }
    /// Null locks the cell.
    void setData(guild::GuildMallGoods* goods, int position);

private:
    void showReward();
    void requestExchange();
    void responseExchange(const Json::Value& request, const Json::Value& answer);
    void showInfoHandler();

    WeakRef<GuildMallViewDelegate> m_delegate;
    Ref<guild::GuildMallGoods> m_goods;
    Ref<drop::Drop> m_reward;
    int m_position = 0;

    Member<Node> m_pLock{this, "m_pLock"};
    Member<BitmapLabel> m_pUnlockLevel{this, "m_pUnlockLevel"};
    Member<Node> m_pUnlock{this, "m_pUnlock"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pHeroContainer{this, "m_pHeroContainer"};
    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pCount{this, "m_pCount"};
    Member<BitmapLabel> m_pContribute{this, "m_pContribute"};
    Member<DButton> m_pExchangedBtn{this, "m_pExchangedBtn"};
    Member<MenuItem> m_pViewBtn{this, "m_pViewBtn"};
    Member<Node> m_pPieceIcon{this, "m_pPieceIcon"};
    Member<Node> m_pSoulIcon{this, "m_pSoulIcon"};
};

/// The guild's shop, where members spend what they have contributed.
class GuildMallView : public GuildPage {
public:
    bool init() override;
    void onEnter() override;

    void setDelegate(GuildMallViewDelegate* delegate);

private:
    void updateView();
    void countDownToTomorrow();
    size_t cellCount() const;
    void showCell(GuildMallCell* cell, unsigned position);
    void refreshHandler();

    WeakRef<GuildMallViewDelegate> m_delegate;
    Ref<DTableView> m_cells;

    Member<MenuItem> m_cancel{this, "guild_cancel"};
    Member<DButton> m_pRefreshBtn{this, "m_pRefreshBtn"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<BitmapLabel> m_pCrtContribute{this, "m_pCrtContribute"};
    Member<BitmapLabel> m_pTotalContribute{this, "m_pTotalContribute"};
    Member<BitmapLabel> m_pRemainTime{this, "m_pRemainTime"};
    Member<BitmapLabel> m_pRemainCount{this, "m_pRemainCount"};
    Member<BitmapLabel> m_pPoint{this, "m_pPoint"};
};
