// The banners that open and close a battle.
#pragma once

#include "components/DEffectNode.h"
#include "scenes/game/common/Screen.h"

/// It ends with its animation or at a tap, and then calls back once. Without an animation it ends at once.
class BattleBanner : public DEffectNode {
public:
    void close();

protected:
    bool initBanner(sp::Armature* armature, int movement, bool dims);

private:
    void animateEnd(sp::Armature*, std::string_view, std::string_view) { close(); }
    void menuCallBack() { close(); }

    bool m_isClosed = false;
};

class BattleStart : public BattleBanner {
public:
    static BattleStart* create();
};

class Win : public BattleBanner {
public:
    static Win* create(unsigned stars);
};

class Lose : public BattleBanner {
public:
    static Lose* create();
};
