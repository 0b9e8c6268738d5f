#pragma once

#include <array>

#include "scenes/game/common/Screen.h"

/// A place on the map of the king's tomb, with what was found there.
class KingTombMine : public DLayer {
public:
    bool init() override;
    /// 0 for a place without a tomb.
    void setData(int tombType);

private:
    int m_type = -1;
    /// The boxes that stand still: those of the first types.
    std::array<Ref<Sprite>, 2> m_boxes;
    /// Holds what moves: the unopened tomb, or the box of any other type.
    Ref<Node> m_animation = Node::create();
};
