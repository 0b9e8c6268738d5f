/*
 * Loads the left and the right head of a contest from their layouts, fills them through upDataView
 * and checks the texts that appear.
 */
#include "scenes/game/match/MatchPlay.h"

#include "support/FeatureTest.h"

namespace {

struct MatchPlayTest : FeatureTest {
    Ref<DLayer> page = eng::create<DLayer>();

    MatchPlay* add(const std::string& side, Point position) {
        // The side completes the name of the layout, so only "left" and "right" as used below are
        // known to load.
        Node* root =
            addLayoutTo(page, nullptr, "SN_ui/ccb/widgets/contest_head_" + side, {matchPlayLoader()});
        root->setPosition(position);
        return eng::as<MatchPlay>(root);
    }
};

TEST_F(MatchPlayTest, TwoHeadsFaceEachOther) {
    show(page);
    MatchPlay *left = add("left", {200, 600}), *right = add("right", {440, 600});
    left->upDataView("Quiet Heron", 52, 103, false);
    right->upDataView("Iron Lotus", 51, 103, true);
    settle();
    EXPECT_THAT(texts(), testing::IsSupersetOf({"Quiet Heron", "52", "Iron Lotus", "51"}));

    // The same head is filled a second time, with zeros for level and picture, and must show the 0
    // rather than keep 51.
    right->upDataView("Nobody", 0, 0, false);
    settle();
    EXPECT_THAT(texts(), testing::IsSupersetOf({"Nobody", "0"}));
}

}  // namespace
