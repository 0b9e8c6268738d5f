#include "components/SNAdaptiveNode.h"

#include <algorithm>

#include "utils/DesignSize.h"

using namespace eng;

namespace {

constexpr float kShortestHeight = 960;

/// 0 on a screen as high as the design, 1 on the shortest one.
float shortness() {
    return heightShortfall() / (kDesignSize.height - kShortestHeight);
}

/// What the screen has more than the design.
float surplus() {
    return std::max(0.f, -heightShortfall());
}

}  // namespace

void SNAdaptiveNode::onNodeLoaded(Node*, NodeLoader*) {
    setPositionY(getPositionY() + heightShortfall() * m_moveWithResolutionDiff +
                 shortness() * m_flexibleHeight + surplus() * m_moveWhenTaller);
}

void SNAdaptiveScale9Sprite::onNodeLoaded(Node*, NodeLoader*) {
    Size size = getContentSize();
    size.height -= shortness() * (m_flexibleHeightUp + m_flexibleHeightDown);
    size.height += surplus() * m_growWhenTaller;
    setPreferredSize(size);
    setPositionY(getPositionY() + shortness() * (m_flexibleHeightDown + m_flexibleHeight));
}

// "designSize" only serves whoever draws the layout.

void SNAdaptiveNodeLoader::onFloat(Node* node, const PropertyName& name, float value) {
    if (name == "moveWithResolutionDiff") return of(node)->setMoveWithResolutionDiff(value);
    if (name == "flexibleHeight") return of(node)->setFlexibleHeight(value);
    if (name == "moveWhenTaller") return of(node)->setMoveWhenTaller(value);
    LoaderOf::onFloat(node, name, value);
}

void SNAdaptiveNodeLoader::onSize(Node* node, const PropertyName& name, Size value) {
    if (name != "designSize") LoaderOf::onSize(node, name, value);
}

void SNAdaptiveScale9SpriteLoader::onFloat(Node* node, const PropertyName& name, float value) {
    if (name == "flexibleHeightUp") return of(node)->setFlexibleHeightUp(value);
    if (name == "flexibleHeightDown") return of(node)->setFlexibleHeightDown(value);
    if (name == "flexibleHeight") return of(node)->setFlexibleHeight(value);
    if (name == "growWhenTaller") return of(node)->setGrowWhenTaller(value);
    NineSliceSpriteLoader::onFloat(node, name, value);
}

void SNAdaptiveScale9SpriteLoader::onSize(Node* node, const PropertyName& name, Size value) {
    if (name != "designSize") NineSliceSpriteLoader::onSize(node, name, value);
}
