#pragma once

#include "model/match/MatchModel.h"
#include "scenes/game/common/Screen.h"

/// The button by which the player signs up for the cup of his server, as two of its views have it. It is grey
/// once he has.
class SignUpButton {
public:
    explicit SignUpButton(LayoutOwner* owner)
        : m_pCompete(owner, "m_pCompete"),
          m_pCompeted(owner, "m_pCompeted"),
          m_pCompeteMenu(owner, "m_pCompeteMenu") {}

    void show(const MatchModel& cup) const;

private:
    Member<Sprite> m_pCompete, m_pCompeted;
    Member<ImageMenuItem> m_pCompeteMenu;
};
