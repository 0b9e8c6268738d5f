#pragma once

#include "core/Ref.h"
#include "model/navigation/NavigationType.h"

class DPopup;

/// What a screen asks of the game scene. Screens watch it with a `WeakRef`.
class NavigationDelegate {
public:
    virtual ~NavigationDelegate() = default;

    /// Shows a feature in place of the current one, unless it is locked. `force` builds the current one anew.
    /// The user object goes to the feature's root view; `showEqu` only concerns the line-up.
    virtual void NavigateTo(navigation::NavigationType feature, bool force = false,
                            eng::Object* userObject = nullptr, bool showEqu = true) = 0;
    /// Both give the popup back and pass over null.
    virtual DPopup* openPopup(DPopup* popup) = 0;
    /// For what the player has not asked for: it stands above other popups, and waits for the tutorial.
    virtual DPopup* openActivityPopup(DPopup* popup) = 0;
    virtual void showAnnounce() = 0;
};
