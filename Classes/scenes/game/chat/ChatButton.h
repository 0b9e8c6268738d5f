#pragma once

#include "components/DDraggingView.h"

/// The icon that opens the chat. It floats over the game, and glides to the nearest edge when it is dropped.
/// Its parent has the window's coordinates.
class ChatButton : public DDraggingView {
public:
    bool init() override;
    void onTouchEnded(eng::Touch*, eng::Event*) override { adjustPosition(); }

    void setHaveNew(bool haveNew);

private:
    void chatCallback();
    void adjustPosition();

    eng::Ref<eng::Node> m_newMark;
};
