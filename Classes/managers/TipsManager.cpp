/*
 * Keeps one message component for the whole game, made on first use. The current scene takes it
 * over through setParent, and append hands it each text.
 */
#include "managers/TipsManager.h"

#include <algorithm>

#include "core/Log.h"
#include "scene/Director.h"

BaseTips* BaseTips::sharedTips() {
    static eng::StaticRef<BaseTips> tips;
    if (!tips) tips = eng::Ref<BaseTips>::adopt(new BaseTips);
    return tips;
}

BaseTips::BaseTips() {
    eng::Size window = eng::Director::shared().getWinSize();
    // The font follows the shorter side of the window: 640 by 960 gives 640 / 320 * 12 = 24.
    float fontSize = std::min(window.width, window.height) / 320 * 12;
    m_component = DTipsComponets::create(3, 2, "Arial", int(fontSize), {255, 0, 0});
}

void BaseTips::setParent(eng::Node* parent) {
    if (!parent || !m_component) return;
    m_component->removeFromParentAndCleanup(false);
    parent->addChild(m_component);
}

void BaseTips::append(std::string_view text, eng::Color3 color, float y) {
    if (!eng::check(m_component, "请初始化相关数据！")) return;
    m_component->append(text, color);
    m_component->setPositionY(y);
}
