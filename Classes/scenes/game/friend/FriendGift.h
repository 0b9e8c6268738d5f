/*
 * Declares the gift tab, which adds its data source and one button to the list kept by FriendPage.
 */
#pragma once

#include "scenes/game/friend/FriendPage.h"

/// The friends whose gift waits.
class FriendGift : public FriendPage {
public:
    bool init() override;
    void onEnter() override;

private:
    void updateView() override;
    void revieveAllWithGift();

    Member<ImageMenuItem> m_pReceiveAll{this, "m_pReceiveAll"};
};
