#pragma once

#include <chrono>
#include <thread>

#include "managers/DataManager.h"
#include "model/BattleModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/battle/Battle.h"
#include "support/BattleRecord.h"
#include "support/FeatureTest.h"

/// For tests that watch a battle, or pass through one.
class BattleTest : public FeatureTest {
public:
    /// Files load in real time, so these frames take none of the game's.
    static void awaitLoading(Stage& stage) {
        const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (std::chrono::steady_clock::now() < limit) {
            Battle* battle = find<Battle>(stage.scene());
            if (!battle || battle->getView()) return;
            stage.frame(0);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
    }

protected:
    using FeatureTest::FeatureTest;

    /// The battle on the screen, or null.
    Battle* shownBattle() const { return find<Battle>(stage.scene()); }

    /// Leaves it at the beginning of its loading.
    void startBattle(const BattleRecord& record, int skipType = 0) {
        models()->getBattleModel()->parseInfo(record.bytes());
        postToGame("start battle", eng::Integer::create(skipType));
    }

    void awaitLoading() { awaitLoading(stage); }

    /// The first node of a class below another.
    template <class T>
    static T* find(eng::Node* node) {
        if (auto found = eng::as<T>(node)) return found;
        for (eng::Node* child : node->getChildren())
            if (auto found = find<T>(child)) return found;
        return nullptr;
    }
};
