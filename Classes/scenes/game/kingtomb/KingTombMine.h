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
    /// Holds the unopened tomb.
    Ref<Node> m_unopened = Node::create();
    /// The boxes that stand still: those of the first types.
    std::array<Ref<Sprite>, 2> m_boxes;
    /// The box of all others, in a holder that takes its picture.
    Ref<Node> m_boxAnimate = Node::create(), m_boxPicture = Node::create();
};
