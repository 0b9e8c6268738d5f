#pragma once

namespace eng {
class Image;
}

class SceneUtil {
public:
    /// What the screen shows now; null when no picture can be made of it.
    static eng::Image* printScreen();
    /// Battles give no picture: always null.
    static eng::Image* printBattleScreen() { return nullptr; }
};
