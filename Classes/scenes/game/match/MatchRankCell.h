/*
 * One row of the ranking, filled anew for whichever player the list assigns to it.
 */
#pragma once

#include "model/match/MatchInfo.h"
#include "scenes/game/common/Screen.h"

/// A player in the ranking of the cup. The first three places have a badge.
class MatchRankCell : public TableCell, public LayoutOwner {
public:
    bool init() override {
        return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_beisai/SN_kfbeisai_yxlb_cell");
    }
    // The place counts from 1, not from 0 as the rows do.
    void updateCellView(const match::MatchRankInfo& player, uint32_t place) {
        // i counts the badges from 1. For place 2 the tests are 2 == 1, 2 == 2 and 2 == 3, so only
        // the second shows; place 4 shows none. Hiding the others matters when a row is used
        // again.
        for (uint32_t i = 0; Node * badge : m_pRanks) showIf(badge, place == ++i);
        setLabel(m_rankTTF, place);
        setLabel(m_pNameTTF, player.name);
        setLabel(m_pDefenceTTF, player.score);
        setLabel(m_pLVTTF, player.lv);
        fill(m_pAvatorContainer, resources()->getWarriorIcon50PForList(int(player.lid)));
    }

private:
    Members<Node, 3> m_pRanks{this, "m_pRank", 1};
    Member<BitmapLabel> m_rankTTF{this, "m_rankTTF"};
    Member<Label> m_pNameTTF{this, "m_pNameTTF"};
    Member<BitmapLabel> m_pDefenceTTF{this, "m_pDefenceTTF"};
    Member<BitmapLabel> m_pLVTTF{this, "m_pLVTTF"};
    Member<Node> m_pAvatorContainer{this, "m_pAvatorContainer"};
};
