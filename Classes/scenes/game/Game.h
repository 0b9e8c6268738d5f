#pragma once

#include "components/DPopup.h"
#include "scenes/BaseScenes.h"

/// The scene in which the game is played. There is one at a time; it is shown again each time its scene is.
class Game : public BaseScenes {
public:
    static Game* sharedGame();
    static void purgeSharedGame();

    bool init() override;
    void onEnter() override;
    void openPopup(DPopup* popup) { m_popups->openPopup(popup); }

private:
    eng::Ref<DPopupLayer> m_popups;
};
