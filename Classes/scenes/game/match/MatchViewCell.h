#pragma once

#include "model/match/MatchInfo.h"
#include "scenes/game/common/Screen.h"

/// One of the player's own matches. Its result hides behind the button that shows the fight until he has
/// watched it or a later round has begun; then a victory offers its prize.
class MatchViewCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setRound(uint32_t number) { setLabel(m_pRound, number); }
    void setMatchInfo(match::MatchInfo* match);

private:
    void updateCellView();
    void awardCallback();
    void replayCallback();

    Ref<match::MatchInfo> m_match;

    Member<BitmapLabel> m_pRound{this, "m_pRound"};
    Member<Node> m_pHeadContainer{this, "m_pHeadContainer"};
    Member<Label> m_pTfName{this, "m_pTfName"};
    Member<BitmapLabel> m_pTfLevel{this, "m_pTfLevel"};
    Member<Sprite> m_pImgWin{this, "m_pImgWin"};
    Member<Sprite> m_pImgLose{this, "m_pImgLose"};
    Member<Node> m_pNodeAward{this, "m_pNodeAward"};
    Member<Node> m_pNodeWatch{this, "m_pNodeWatch"};
    Member<DButton> m_pBtnAward{this, "m_pBtnAward"};
    Member<DButton> m_pBtnWatch{this, "m_pBtnWatch"};
};
