#pragma once

namespace warrior {
class WarriorCurInfo;
}

/// What the pages of the soul hunt ask of their root.
class SoulHunterDelegate {
public:
    virtual ~SoulHunterDelegate() = default;
    /// The player wants souls of this warrior.
    virtual void sendRivalRequst(warrior::WarriorCurInfo* warrior) = 0;
    /// He wants none of the rivals.
    virtual void changeRinalViewClosed() = 0;
};
