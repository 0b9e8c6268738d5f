#include "scenes/game/chat/ChatButton.h"

#include <algorithm>
#include <cmath>

#include "scene/Director.h"
#include "scenes/game/Game.h"
#include "scenes/game/chat/Chat.h"

namespace {

/// The middle of the window that every screen shows.
constexpr Size kArea{640, 960};

/// The way from a place on one axis to the nearer end.
struct Side {
    Side(float place, float length)
        : isLow(place < length / 2), distance(std::abs(int(isLow ? place : length - place))) {}
    bool isLow;
    int distance;
};

/// Where a button of this size comes to rest when it is dropped with its corner there.
Point restingPlace(Point corner, Size size) {
    const Size window = eng::Director::shared().getWinSize();
    const Point low{(window.width - kArea.width) / 2, (window.height - kArea.height) / 2};
    const Point high{low.x + kArea.width - size.width, low.y + kArea.height - size.height};
    const Side across(corner.x + size.width / 2 - low.x, kArea.width);
    const Side up(corner.y + size.height / 2, window.height);
    if (across.distance < up.distance)
        return {across.isLow ? low.x : high.x, std::clamp(corner.y, low.y, high.y)};
    return {std::clamp(corner.x, low.x, high.x), up.isLow ? low.y : high.y};
}

}  // namespace

bool ChatButton::init() {
    auto icon = ImageMenuItem::create("SN_ui/liaotian/icon_chat_n.png", "SN_ui/liaotian/icon_chat_h.png", "");
    if (!icon || !initWithContentSize(icon->getContentSize())) return false;
    icon->setAnchorPoint({0, 0});
    whenTapped(icon, this, &ChatButton::chatCallback);
    auto menu = Menu::create({icon});
    menu->setTouchEnabled(false);
    menu->setPosition(0, 0);
    addChild(menu);

    m_newMark = resources()->getUIAnimate("chatPrompt");
    if (!m_newMark) return true;
    m_newMark->setAnchorPoint({0, 0});
    m_newMark->setPosition(65, 52);
    addChild(m_newMark, 1);
    setHaveNew(false);
    return true;
}

void ChatButton::setHaveNew(bool haveNew) {
    showIf(m_newMark, haveNew);
}

void ChatButton::chatCallback() {
    game()->openPopup(eng::create<Chat>());
}

void ChatButton::adjustPosition() {
    stopAllActions();
    runAction(eng::MoveTo::create(0.1f, restingPlace(getPosition(), getContentSize())));
}
