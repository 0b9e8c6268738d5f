#pragma once

#include "managers/DataManager.h"
#include "model/navigation/NavigationModel.h"
#include "scenes/game/Game.h"
#include "support/FeatureTest.h"

/// A FeatureTest that starts on the hub, with a player of level 12 and three warriors in the line-up.
class HubTest : public FeatureTest {
protected:
    explicit HubTest(int width = 640, int height = usualHeight())
        : FeatureTest({.width = width, .height = height, .inGame = false, .hub = true}) {
        enterGame();
        give(R"({"user":{"uid":7,"name":"Willow","lv":12,"coin":5200,"point":80}})");
        give(R"({"warriors":[{"wid":101,"lv":12},{"wid":103,"lv":9},{"wid":107,"lv":4}]})");
        give(R"({"formations":[{"id":1,"wid":101,"pid":1,"pstatus":2},{"id":2,"wid":103,"pid":4,"pstatus":1},
            {"id":3,"pid":5,"pstatus":1},{"id":4,"wid":107,"pid":8,"pstatus":1}]})");
        models()->getNavigationModel()->updateNavigationUnlockStatus();
        settle();
    }

    /// The popup that announces it is closed again.
    void reachLevel(int level) {
        give(R"({"user":{"lv":)" + std::to_string(level) + "}}");
        game()->closePopup();
    }
    /// Opens a group of the hub whatever the level that it takes.
    static void openGroup(navigation::NavigationCategory group) {
        const std::string_view row[] = {"", "", "0", "0", "1"};
        NavigationModel* tree = models()->getNavigationModel();
        tree->getNavigationNodeById(group)->load(TableRow(row, std::size(row)));
        tree->setUnlockStatus(group, true);
    }
    static navigation::NavigationType feature() { return game()->getCurrentFeature(); }
    /// Something in sight shows this text or picture, or has this name in its layout.
    bool sees(std::string_view target) const { return stage.find(target); }
};
