#pragma once

#include "scenes/game/common/Screen.h"

/// Celebrates the best rank that the player has ever had, with a medal for the first three.
class PvpBestEver : public DPopup, public LayoutOwner {
public:
    using DPopup::init;
    bool init() override;

private:
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
    Member<BitmapLabel> m_pHigh{this, "m_pHigh"};
    Member<BitmapLabel> m_pNow{this, "m_pNow"};
    Member<BitmapLabel> m_pGrow{this, "m_pGrow"};
    Member<BitmapLabel> m_pAward{this, "m_pAward"};
    Member<Node> m_pNode123{this, "m_pNode123"};
    Members<Node, 3> m_pMedals{this, {"m_pFirst", "m_pSecond", "m_pThird"}};
};
