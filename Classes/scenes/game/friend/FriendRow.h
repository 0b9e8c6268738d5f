#pragma once

#include "model/partner/FriendInfo.h"
#include "scenes/game/common/Screen.h"

/// What each row of the friend screen tells of another player.
class FriendRow : public TableCell, public LayoutOwner {
public:
    static constexpr Size kSize{611, 150};

protected:
    void showPlayer(const partner::FriendBasic& player);

private:
    Member<Label> m_pName{this, "m_pName"};
    Member<RichLabelTTF> m_pTime{this, "m_pTime"};
    Member<BitmapLabel> m_pFight{this, "m_pFight"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
};
