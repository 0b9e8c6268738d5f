/*
 * Builds the progress view from bare nodes in place of its layout and checks where its marker and
 * its two figures stand as the number of steps, the boss flag and the current step change. The
 * path must be chosen before a step can move the marker.
 */
#include "scenes/game/pve/MapProgress.h"

#include "support/FeatureTest.h"

namespace {

struct MapProgressTest : FeatureTest {
    Node* part(const std::string& name, Point place = {}) {
        Node* node = Node::create();
        node->setPosition(place);
        progress->addChild(node);
        EXPECT_TRUE(progress->assignMember(progress, name, node)) << name;
        return node;
    }

    Ref<MapProgress> progress = eng::create<MapProgress>();
};

TEST_F(MapProgressTest, PlacesItsMarkersOnTheChosenPath) {
    Node *two = part("m_pNodeMap2"), *three = part("m_pNodeMap3");
    Node *point = part("m_pPoint"), *boss = part("m_pBoss"), *fight = part("m_pFight");
    for (int step = 1; step <= 3; ++step) part(eng::format("m_pMap3Step%d", step), {100.f * float(step), 50});
    show(progress);
    progress->moveToNthStep(0, false);
    EXPECT_EQ(point->getPosition(), Point()) << "no path is chosen";

    // Only the path of three has step nodes here, and it must still be the shown one after 1 and 6
    // have been asked for.
    for (int steps : {3, 1, 6}) progress->setTotalStep(steps);
    progress->setIsBoss(true);
    EXPECT_TRUE(three->isVisible() && !two->isVisible() && boss->isVisible() && !fight->isVisible());
    // The third and last step lies at (300, 50), so the fight stands 30 above it.
    EXPECT_EQ(fight->getPosition(), Point(300, 80));

    // Step 0 puts the marker on the first step, just as step 1 would. With true it jumps at once;
    // with false, as below, it may take up to 0.3 seconds.
    progress->moveToNthStep(0, true);
    EXPECT_EQ(point->getPosition(), Point(100, 50));
    progress->moveToNthStep(2, true);
    EXPECT_EQ(point->getPosition(), Point(200, 50));
    progress->moveToNthStep(3, false);
    pass(0.3);
    EXPECT_EQ(point->getPosition(), Point(300, 50));
}

}  // namespace
