#pragma once

#include "scenes/game/NavigationDelegate.h"
#include "scenes/game/common/Screen.h"

/// The hub: where the player arrives, and from where every feature is reached.
class HomeView : public DLayer {
public:
    static HomeView* create(NavigationDelegate* delegate) {
        return eng::create<HomeView>([&](HomeView* view) { return view->init(delegate); });
    }

private:
    using DLayer::init;
    bool init(NavigationDelegate* delegate);

    WeakRef<NavigationDelegate> m_delegate;
};
