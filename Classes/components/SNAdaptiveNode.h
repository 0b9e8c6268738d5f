#pragma once

#include "layout/LayoutOwner.h"
#include "layout/Loaders.h"

// Nodes of a layout that fit themselves once, when they were read, to screens that are shorter or taller than
// the design.

class SNAdaptiveNode : public eng::Node, public eng::NodeLoadedListener {
public:
    /// Points upwards for each point that the screen lacks: -1 keeps the distance from its upper edge.
    void setMoveWithResolutionDiff(float move) { m_moveWithResolutionDiff = move; }
    /// Points upwards on the shortest screen, less on others.
    void setFlexibleHeight(float height) { m_flexibleHeight = height; }
    /// Points upwards for each point that the screen has more than the design.
    void setMoveWhenTaller(float move) { m_moveWhenTaller = move; }
    void onNodeLoaded(eng::Node* node, eng::NodeLoader* loader) override;

private:
    float m_moveWithResolutionDiff = 0;
    float m_moveWhenTaller = 0;
    float m_flexibleHeight = 0;
};

/// A panel that also gets shorter. The lengths are those of the shortest screen.
class SNAdaptiveScale9Sprite : public eng::NineSliceSprite, public eng::NodeLoadedListener {
public:
    /// How far the upper edge comes down.
    void setFlexibleHeightUp(float height) { m_flexibleHeightUp = height; }
    /// How far the lower edge comes up.
    void setFlexibleHeightDown(float height) { m_flexibleHeightDown = height; }
    /// How far the whole panel moves up.
    void setFlexibleHeight(float height) { m_flexibleHeight = height; }
    /// How much higher it is for each point that the screen has more than the design.
    void setGrowWhenTaller(float growth) { m_growWhenTaller = growth; }
    void onNodeLoaded(eng::Node* node, eng::NodeLoader* loader) override;

private:
    float m_growWhenTaller = 0;
    float m_flexibleHeightUp = 0;
    float m_flexibleHeightDown = 0;
    float m_flexibleHeight = 0;
};

class SNAdaptiveNodeLoader : public eng::LoaderOf<SNAdaptiveNode> {
public:
    static SNAdaptiveNodeLoader* loader() { return eng::make<SNAdaptiveNodeLoader>(); }
    void onFloat(eng::Node* node, const eng::PropertyName& name, float value) override;
    void onSize(eng::Node* node, const eng::PropertyName& name, eng::Size value) override;
};

class SNAdaptiveScale9SpriteLoader : public eng::NineSliceSpriteLoader<SNAdaptiveScale9Sprite> {
public:
    static SNAdaptiveScale9SpriteLoader* loader() { return eng::make<SNAdaptiveScale9SpriteLoader>(); }
    void onFloat(eng::Node* node, const eng::PropertyName& name, float value) override;
    void onSize(eng::Node* node, const eng::PropertyName& name, eng::Size value) override;
};
