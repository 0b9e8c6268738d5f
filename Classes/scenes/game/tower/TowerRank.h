/*
 * Declares a tower page that shows a ranking in a list, and the table cell for one of its entries.
 * The page keeps the ranking's array, the list and a flag for the day that is shown, and it binds
 * by name the layout nodes that belong to one day or the other. A cell holds a counted reference
 * to its entry, but only a weak one to its delegate.
 */
#pragma once

#include "core/Array.h"
#include "scenes/game/tower/TowerPage.h"

class TowerRankCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(TowerDelegate* delegate) { m_delegate = delegate; }
    void updateCell(tower::TowerRankInfo* entry);

private:
    void onLookUser();

    WeakRef<TowerDelegate> m_delegate;
    Ref<tower::TowerRankInfo> m_entry;

    Member<DButton> m_lookUserInfo{this, "m_lookUserInfo"};
    Member<BitmapLabel> m_rankNum{this, "m_rankNum"};
    Member<Label> m_userName{this, "m_userName"};
    Member<BitmapLabel> m_todayTotal{this, "m_todayTotal"};
    Member<BitmapLabel> m_allTotal{this, "m_allTotal"};
    Member<Node> m_pContainer{this, "m_pContainer"};
};

/// Who has climbed how high, today and the day before.
class TowerRank : public TowerPage {
public:
    bool init() override;
    void onEnter() override;

private:
    void fetch();
    void updateView();
    void setRankState();
    void onRankShow();

    // Until it is changed, the page stands for today's ranking.
    bool m_isToday = true;
    Ref<eng::Array> m_ranking;
    Ref<DList> m_list;

    Member<Node> m_tabViewLayer{this, "m_tabViewLayer"};
    Member<ImageMenuItem> m_pRankBtn{this, "m_pRankBtn"};
    // Each ranking has its heading, and the name on the button that leads there.
    Member<Node> m_pNowTitle{this, "m_pNowTitle"};
    Member<Node> m_pOldTitle{this, "m_pOldTitle"};
    Member<Node> m_pNowTxt{this, "m_pNowTxt"};
    Member<Node> m_pOldTxt{this, "m_pOldTxt"};
    Callbacks m_callbacks{this, {{"onTouchBack", &TowerRank::onTouchBack}}};
};
