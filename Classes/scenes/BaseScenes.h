#pragma once

#include "components/DRoot.h"

/// The root layer of a scene. The device's back key ends the application.
class BaseScenes : public DRoot {
public:
    bool init() override;
    void keyBackClicked() override;

protected:
    /// Puts the message boxes, the floating tips and the busy overlay, which all scenes share, on top of this
    /// one. Called each time it enters.
    void takeOverlays();

private:
    eng::Node* addOverlay(int zOrder);

    eng::Ref<eng::Node> m_messageBoxes, m_tips;
};
