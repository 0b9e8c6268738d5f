#pragma once

#include "scenes/game/common/Screen.h"

/// Greets the player after a login, as suits the day or the hour.
class Welcome : public DPopup, public LayoutOwner {
public:
    bool init() override;
    void onBackKey() override { closePopup(); }

private:
    void onTouchBack();

    Member<MenuItem> m_pMenuItem{this, "m_pMenuItem"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<RichLabelTTF> m_pContent{this, "m_pContent"};
};
