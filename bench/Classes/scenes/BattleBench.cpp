#include <chrono>
#include <memory>
#include <thread>

#include "Comparison.h"
#include "Hub.h"
#include "core/Random.h"
#include "graphics/Renderer.h"
#include "model/battle/BattleModel.h"
#include "scenes/game/battle/Battle.h"
#include "support/BattleRecord.h"

namespace {

constexpr uint8_t kLineUp = 9;
constexpr uint32_t kSkillAtAll = 27;

/// Two full line-ups that take turns to strike every foe.
BattleRecord busyRecord(int actions) {
    BattleRecord record;
    for (uint8_t side = 0; side < 2; ++side) {
        record.force({.id = uint8_t(side + 1)});
        for (uint8_t i = 1; i <= kLineUp; ++i)
            record.unit({.id = uint8_t(side * kLineUp + i),
                         .sid = 100u + i,
                         .position = uint8_t(2 * i - i % 2),
                         .maxHp = 1'000'000});
    }
    for (int action = 0; action < actions; ++action) {
        const int side = action % 2;
        record.skill(uint8_t(side * kLineUp + 1), kSkillAtAll);
        for (int i = 1; i <= kLineUp; ++i) record.damage(uint8_t((1 - side) * kLineUp + i), 120, i % 3 == 0);
    }
    return record;
}

/// Gives it once it has loaded.
Ref<Battle> startBattle(Stage& stage, const BattleRecord& record) {
    Ref<Battle> battle;
    {
        eng::ReleasePool pool;
        battles()->parseInfo(record.bytes());
        battle = eng::create<Battle>();
        game()->showBattle(battle);
    }
    for (; !battle->getView(); std::this_thread::sleep_for(std::chrono::milliseconds(2))) stage.frame(0);
    return battle;
}

/// Calls the function after each frame.
void playAction(Stage& stage, const Battle& battle, const std::function<void()>& afterFrame) {
    for (size_t action = battle.getActionIndex(); action == battle.getActionIndex(); afterFrame())
        stage.frame();
}

// It comes to about 4.7. Of that, 1.5 are some 40 changes of texture and 8 of program: each fighter has a
// texture of its own and the bars between them have masks, while the plain sprites share one look. Visiting
// the nested nodes and drawing them takes 1.6, stepping the bones 0.7, and laying out each action with its
// effects 0.8. The aim leaves a quarter more: beyond it, one of these has got worse.
const Comparison frame("the frames of a busy battle / drawing as many plain sprites", 6, [] {
    auto hub = std::make_shared<Hub>();
    auto battle = startBattle(hub->stage, busyRecord(5000));
    for (int i = 0; i < 3; ++i) playAction(hub->stage, *battle, [] {});
    // A sprite for each quad: a letter or a piece of a frame is as much to draw as a picture.
    size_t frames = 0, sprites = 0;
    playAction(hub->stage, *battle, [&] {
        ++frames;
        sprites += eng::Renderer::shared().getDrawnQuads();
    });

    Ref<Node> plain = Node::create();
    for (size_t i = 0; i < sprites / frames; ++i) {
        auto sprite = Sprite::create("battle/ui/bg_hp.png");
        sprite->setPosition(float(i % 20 * 32), float(i / 20 * 50));
        plain->addChild(sprite);
    }
    auto drawPlain = [=] {
        for (size_t i = 0; i < frames; ++i) {
            eng::Renderer::shared().beginFrame();
            plain->visit();
            eng::Renderer::shared().flush();
        }
    };
    return Sides{[=] { playAction(hub->stage, *battle, [] {}); }, drawPlain};
});

// Objects and textures are allocations too.
const Comparison leftovers(
    "left over from 50 battles after the first two / one allocation", 0,
    [] {
        auto hub = std::make_shared<Hub>();
        auto fight = [=](int times) {
            for (int i = 0; i < times; ++i) {
                // Another tip on the loading screen would bring new letters into the font's cache.
                eng::seedRandom(1);
                startBattle(hub->stage, busyRecord(2));
                while (game()->isInBattle()) hub->stage.frame(0.25f);
                hub->stage.frame(0);
            }
        };
        // The second makes room for the sounds that outlast a battle.
        fight(2);
        allocateOnce();
        return Sides{[=] { fight(50); }, allocateOnce};
    },
    Comparison::Cost::Leftovers);

}  // namespace
