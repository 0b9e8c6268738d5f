/*
 * Small helpers for the battle's views: screen fitting, game speed, sound gating, coloured letters
 * and dimming. They keep no state of their own and read the director or the node tree at each
 * call.
 */
#include "scenes/game/battle/Stagecraft.h"

#include <algorithm>

#include "components/DSprite.h"
#include "graphics/BitmapFont.h"
#include "graphics/ColorLayer.h"
#include "model/skill/Skill.h"
#include "scene/Director.h"
#include "scenes/game/battle/Battle.h"

// Scales in proportion: with a shortfall of 88, half the greatest, 38 points become 19.
float liftOnShortScreens(float points) {
    constexpr float kGreatestShortfall = 176;
    return points * heightShortfall() / kGreatestShortfall;
}

void setTimeScale(float scale) {
    eng::Director::shared().getScheduler().setTimeScale(scale);
}

// The nearest battle above the part decides; a part outside of one is heard.
bool isHeard(const Node* part) {
    for (; part; part = part->getParent())
        if (auto battle = eng::as<const Battle>(part)) return !battle->isDecided();
    return true;
}

DSprite* makeLetter(std::string_view fontFile, char32_t character, const skill::SkillColorConfig* colors) {
    const eng::BitmapFont* font = eng::BitmapFont::load(fontFile);
    const auto* glyph = font ? font->glyph(character) : nullptr;
    DSprite* letter = glyph ? DSprite::createWithTexture(font->getTexture(), glyph->rect) : nullptr;
    if (letter && colors) letter->setColor(colors->top, colors->bottom);
    return letter;
}

Node* makeDimming(uint8_t opacity) {
    const Size size{eng::Director::shared().getWinSize().width,
                    2 * std::max(kDesignSize.height, visibleHeight())};
    auto dimming = eng::ColorLayer::create({0, 0, 0, opacity}, size);
    // The layer is placed by its lower left corner, hence the half size.
    dimming->setPosition(kFieldCenter - Point{size.width / 2, size.height / 2});
    return dimming;
}
