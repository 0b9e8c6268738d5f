#pragma once

#include "managers/DataManager.h"
#include "model/battle/BattleModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/battle/Battle.h"
#include "support/BattleRecord.h"
#include "support/FeatureTest.h"

/// For tests that watch a battle, or pass through one.
class BattleTest : public FeatureTest {
public:
    /// One file arrives in a frame; these frames take no time.
    static void awaitLoading(Stage& stage) {
        constexpr int kMostFrames = 1000;
        for (int frames = 0; frames < kMostFrames; ++frames) {
            Battle* battle = find<Battle>(stage.scene());
            if (!battle || battle->getView()) return;
            stage.frame(0);
        }
    }

protected:
    using FeatureTest::FeatureTest;

    /// The battle on the screen, or null.
    Battle* shownBattle() const { return find<Battle>(stage.scene()); }

    /// Leaves it at the beginning of its loading.
    void startBattle(const BattleRecord& record, int skipType = 0) {
        battles()->parseInfo(record.bytes());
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
