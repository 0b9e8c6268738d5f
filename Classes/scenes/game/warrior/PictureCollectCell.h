#pragma once

#include "core/Array.h"
#include "model/warrior/ShowInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/warrior/WarriorDelegate.h"

/// An entry of the handbook, grey until the player owns the warrior. A tap leads to his details, a button to
/// the exchange of tokens for his souls.
class PictureCollectCell : public Node, public LayoutOwner {
public:
    void setDelegate(WarriorDelegate* delegate) { m_delegate = delegate; }
    void setPictureCell(const warrior::WarriorHandBookInfo* entry, int rank);

private:
    void updatePicture(const warrior::WarriorHandBookInfo* entry);
    void updateExchange();
    void chooseMenuCallBack();
    void exchangeCallBack();

    WeakRef<WarriorDelegate> m_delegate;
    /// As the handbook shows him, without what the player has made of him.
    Ref<warrior::WarriorCurInfo> m_warrior;

    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
    Members<Node, 4> m_grades{this, {"m_pGreen", "m_pBlue", "m_pPurple", "m_pGold"}};
    Member<WarriorTypeMark> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};
    Member<Label> m_pName{this, "m_pName"};
    Member<Node> m_pNew{this, "m_pNew"};
    Member<BitmapLabel> m_pZizhiNum{this, "m_pZizhiNum"};
    Member<BitmapLabel> m_pNumber{this, "m_pNumber"};
    Member<Node> m_pWarriorSprite{this, "m_pWarriorSprite"};
    Member<Node> m_pExchangeButton{this, "m_pExchangeButton"};
    Member<Node> m_pCanChangeIcon{this, "m_pCanChangeIcon"};
    Member<Node> m_pForbiddenButton{this, "m_pForbiddenButton"};
    Callbacks m_callbacks{this,
                          {{"chooseMenuCallBack", &PictureCollectCell::chooseMenuCallBack},
                           {"exchangeCallBack", &PictureCollectCell::exchangeCallBack}}};
};

/// A page of the handbook.
class PictureCollectCell_happy : public Node, public LayoutOwner {
public:
    static constexpr unsigned kEntries = 6;

    bool init() override;
    void setDelegate(WarriorDelegate* delegate);
    /// Shows the entries from the index on, as many as there are and fit.
    void fillAll(const eng::Array* entries, unsigned first);

private:
    /// Not a callback of a cell: the page's own ground takes taps and does nothing.
    void chooseMenuCallBack() {}

    Members<PictureCollectCell, kEntries> m_pHeroes{this, "m_pHero", 1};
    Callbacks m_callbacks{this, {{"chooseMenuCallBack", &PictureCollectCell_happy::chooseMenuCallBack}}};
};
