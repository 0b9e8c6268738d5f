#pragma once

#include "components/DRoot.h"
#include "utils/DesignSize.h"

/// The root layer of a scene. The device's back key ends the application.
class BaseScenes : public DRoot {
public:
    bool init() override;
    void keyBackClicked() override;

protected:
    static constexpr int kMessageBoxOrder = 66;

    /// Puts the message boxes, the floating tips and the busy overlay, which all scenes share, on top of this
    /// one.
    void takeOverlays(int messageBoxOrder = kMessageBoxOrder);
    /// Whether they are still here. While one scene fades into the next, both hear the notifications, and the
    /// one that has the overlays answers.
    bool hasOverlays() const;
    /// What holds the message boxes; null before the first `takeOverlays`.
    eng::Node* getMessageBoxLayer() const { return m_messageBoxes; }
    /// Adds a layer of the design's size in the middle of the screen and gives it back.
    template <class Layer>
    Layer* addCentered(Layer* layer, int zOrder) {
        layer->setPosition(centeredOrigin());
        addChild(layer, zOrder);
        return layer;
    }

private:
    eng::Node* addOverlay(int zOrder);

    eng::Ref<eng::Node> m_messageBoxes, m_tips, m_busy;
};
