#include "scenes/game/home/HomeView.h"

bool HomeView::init(NavigationDelegate* delegate) {
    if (!DLayer::init()) return false;
    m_delegate = delegate;
    if (Sprite* background = Sprite::create("SN_ui/home/home_cj.png")) {
        background->setAnchorPoint({0, 0});
        addChild(background, -1);
    }
    return true;
}
