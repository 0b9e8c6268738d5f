#pragma once

#include "model/match/VSInfo.h"
#include "scenes/game/common/Screen.h"

/// One player in a cup's bracket. The place stays empty while his name would give away a result.
class MatchUserHead : public DLayer, public LayoutOwner {
public:
    /// The place is the first or the second of the match; null empties it.
    void setVSInfo(match::VSInfo* match, match::VS place);
    void showBet(bool hasBet) { showIf(m_pImgBeted, hasBet); }

private:
    void updateView();
    void showPlayer(const match::VSPlayer& player);

    Ref<match::VSInfo> m_match;
    match::VS m_place = match::kVSNone;

    Member<Node> m_pPlayerImg{this, "m_pPlayerImg"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Label> m_pTfName{this, "m_pTfName"};
    Member<BitmapLabel> m_pTfLevel{this, "m_pTfLevel"};
    Member<Node> m_pImgWin{this, "m_pImgWin"};
    Member<Node> m_pImgLose{this, "m_pImgLose"};
    Member<Node> m_pBgWin{this, "m_pBgWin"};
    Member<Node> m_pBgLose{this, "m_pBgLose"};
    Member<Node> m_pImgBeted{this, "m_pImgBeted"};
    Member<Node> m_pServerNode{this, "m_pServerNode"};
    Member<BitmapLabel> m_pServerNodeTTF{this, "m_pServerNodeTTF"};
    Member<Node> m_pOwn{this, "m_pOwn"};
};
