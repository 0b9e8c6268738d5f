/*
 * Declares the ranking popup and its row. The popup holds the array and the list over it, and the
 * row only copies an entry's values into its labels.
 */
#pragma once

#include "core/Array.h"
#include "model/worldboss/WorldBossModel.h"
#include "scenes/game/common/Screen.h"

class WorldBossRankCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setData(worldBoss::WorldBossInfo* entry);

private:
    // The layout counts these from 1 and the index from 0, hence the minus one in setData.
    Members<Node, 3> m_medals{this, "rank", 1};
    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pRank{this, "m_pRank"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<BitmapLabel> m_pFight{this, "m_pFight"};
    Member<BitmapLabel> m_pHurt{this, "m_pHurt"};
};

/// Who has done the most damage to the world boss today.
class WorldBossRank : public DPopup, public LayoutOwner {
public:
    using DPopup::init;
    bool init() override;
    void onEnter() override;

private:
    void fetch();
    void onRankBack() { m_list->reloadData(); }

    // The list reads this very array, so it must not be swapped for another after init.
    Ref<eng::Array> m_ranking;
    Ref<DList> m_list;

    Member<DButton> m_pBtnCancel{this, "m_pBtnCancel"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<Node> m_pContainer{this, "m_pContainer"};
};
