#include "scenes/game/battle/FloatingNumber.h"

#include "model/battle/BattleAction.h"
#include "scenes/game/battle/Stagecraft.h"
#include "utils/SPArmatureDataManager.h"

using namespace battle;

namespace {

constexpr const char* kHealFont = "fonts/battle_heal.fnt";

/// A picture that tells the kind of hit, and where the number begins beside it.
struct Word {
    const char* picture = nullptr;
    float numberX = 0;
};
constexpr Word kBlocked{"battle/ui/font_zhaojia.png", 30}, kCritical{"battle/ui/font_bao.png", 10},
    kDodged{"battle/ui/font_shanbi.png"};

struct Content {
    std::string number;
    const char* font = kDamageFont;
    Word word = {};
};

Content contentOf(const Result& result) {
    if (auto hit = eng::as<const ResultDamage>(&result)) {
        const std::string damage = std::to_string(hit->damage);
        if (hit->is_block) return {damage, kDamageFont, kBlocked};
        if (hit->is_critical) return {damage, kDamageFont, kCritical};
        return hit->is_dodge ? Content{"", kDamageFont, kDodged} : Content{damage};
    }
    if (auto heal = eng::as<const ResultHeal>(&result))
        return {std::to_string(heal->heal), kHealFont, heal->is_critical ? kCritical : Word()};
    if (auto revive = eng::as<const ResultRevive>(&result))
        return {std::to_string(revive->reviveHp), kHealFont};
    return {result.type == kResultMortalBlowNoEffect ? "0" : ""};
}

Node* makeNode(const Content& content) {
    Sprite* word = content.word.picture ? Sprite::create(content.word.picture) : nullptr;
    if (content.number.empty()) return word;
    BitmapLabel* number = BitmapLabel::create(content.number, content.font);
    if (!word || !number) return number;

    number->setAnchorPoint({0, 0.5f});
    number->setPosition(content.word.numberX, 0);
    auto both = eng::create<eng::ColorNode>();
    both->setCascadeOpacityEnabled(true);
    both->setContentSize(
        {content.word.numberX + number->getContentSize().width, number->getContentSize().height});
    both->addChild(word);
    both->addChild(number);
    return both;
}

}  // namespace

void showFloatingNumber(Node* unit, const Result& result, bool isOnLeft) {
    const Content content = contentOf(result);
    Node* shown = makeNode(content);
    // A blow that was on its way at a skip may land after the settlement has emptied the cache.
    if (!sp::ArmatureDataManager::sharedArmatureDataManager()->getArmatureFileInfo("num")) return;
    auto flight = sp::Armature::create("num", content.word.picture ? "crit" : "ordinary", sp::ZORDER);
    if (!shown || !flight) return;
    shown->setAnchorPoint({0.5f, 0.5f});
    // Mirrored twice, the text can still be read.
    for (Node* node : NodeList{shown, flight}) node->setScaleX(isOnLeft ? -1 : 1);
    putInBone(flight, "num", shown);

    // The flight waits on a node of its own: a unit that dies drops its delayed calls.
    auto holder = Node::create();
    unit->addChild(holder);
    playAndRemove(holder, flight, [holder] { holder->removeFromParent(); });
    flight->update(0);
}
