/*
 * Checks how the tutorial model follows a player's progress, when its steps count as triggered,
 * and what dialog data it hands out. The fixture fills a small step table, and the tests push
 * server answers or player data into the models, then look at sent requests, posted events and the
 * state of the steps. In the first two tests the order of the lines matters, because each answer
 * builds on what the earlier ones left behind.
 */
#include "model/tutorial/TutorialModel.h"

#include "files/Settings.h"
#include "model/navigation/NavigationModel.h"
#include "support/ModelTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class TutorialModelTest : public ModelTest {
protected:
    // The third and fourth cells pair a kind of trigger with its condition: step 500 waits for
    // level 5. Step 1060 carries the highest such level, 12, and 1070 names chapter 99, which no
    // test supplies.
    TutorialModelTest() {
        table("data/rookie/tutorial",
              "id|type|trigger|condition|steps|feature|key\n"
              "500|1|1|5|1|9|0\n1000|2|2|500|1|0|0\n1010|1|3|1|1|8|0\n1020|1|4|1|1|0|0\n1030|1|5|0|1|0|0\n"
              "1040|2|6|30|1|0|0\n1050|1|7|1001|1|8|0\n1060|1|1|12|1|0|0\n1070|1|3|99|1|0|0\n");
    }
    static TutorialModel* model() { return models()->getTutorialModel(); }
    static std::vector<uint8_t> locked() {
        // The 1 must be gone afterwards: getLockedNavSteps replaces the contents instead of
        // appending.
        std::vector<uint8_t> features{1};
        model()->getLockedNavSteps(features);
        return features;
    }
};

TEST_F(TutorialModelTest, FollowsTheServersProgress) {
    EXPECT_TRUE(model()->isAllStepComplete()) << "nothing runs before the progress is known";
    EXPECT_EQ(model()->getMaxTriggerLevel(), 12);
    listen(model(), "init complete");
    listen(model()->getStepInfoById(500), "step complete");
    model()->getRookieInfo();
    answer("Rookie_get", R"({"lastStep":0})");
    // The progress is known by now, so the second call must add neither a request nor an event.
    model()->getRookieInfo();
    EXPECT_THAT(sent(), ElementsAre("Rookie_get {}"));
    EXPECT_THAT(posts(), ElementsAre("init complete"));
    EXPECT_TRUE(!model()->isAllStepComplete() && model()->whetherNeedToMuteMusic() && !model()->isNeedHide());
    // Table order with repeats kept: 9 from step 500, then 8 from 1010 and 8 again from 1050. Rows
    // with feature 0 add nothing.
    EXPECT_THAT(locked(), ElementsAre(9, 8, 8));

    NavigationModel* navigation = models()->getNavigationModel();
    // Locked first, so that finishing step 500 has something to unlock and the event can be seen.
    navigation->setUnlockStatus(9, false);
    listen(navigation, "nva lock update");
    answer("Rookie_finish", "{}", R"({"id":500})");
    EXPECT_THAT(posts(), ElementsAre("nva lock update", "step complete"));
    EXPECT_TRUE(model()->isNeedHide() && model()->getLastStep()->isComplete() &&
                !model()->getNextStep()->isComplete());

    answer("Rookie_finish", "{}", R"({"id":1070})");
    models()->resetData();
    EXPECT_TRUE(!model()->getNextStep() && !model()->isAllStepComplete());
    // 9999 lies beyond the last row, which counts as everything done.
    answer("Rookie_get", R"({"lastStep":9999})");
    EXPECT_TRUE(model()->isAllStepComplete());
    EXPECT_THAT(locked(), IsEmpty());
}

TEST_F(TutorialModelTest, EachStepWaitsForItsTrigger) {
    give(R"({"user":{"lv":4,"vip":0}})");
    // The causes add up, so their order counts. Step 1040 has condition 30 and is tried when the
    // player already has level 30, which shows that the level alone is not enough until the home
    // feature is entered.
    std::vector<std::pair<uint16_t, std::function<void()>>> causes{
        {500, [&] { give(R"({"user":{"lv":5}})"); }},
        {1000, [&] { model()->setLastStep(500); }},
        {1010, [&] { give(R"({"chapter":{"cid":1,"pres":20}})"); }},
        {1020, [&] { give(R"({"chapter":{"cid":1,"great_num":5}})"); }},
        {1030, [&] { model()->setHasWonder(true), give(R"({"user":{"lv":30}})"); }},
        {1040, [&] { models()->getNavigationModel()->setCurrentFeature(navigation::kNavHome); }},
        {1050, [&] { answer("Explore_get", R"({"explores":[{"mid":1001,"score":1}]})", R"({"cid":1})"); }},
    };
    for (auto& [id, cause] : causes) {
        EXPECT_FALSE(model()->getStepInfoById(id)->isTrigger()) << id;
        cause();
        EXPECT_TRUE(model()->getStepInfoById(id)->isTrigger()) << id;
    }
    EXPECT_FALSE(model()->getStepInfoById(1070)->isTrigger()) << "there is no such chapter";
}

TEST_F(TutorialModelTest, KnowsDialogsWarriorsAndTheSavedSubStep) {
    table("data/rookie/tutorial_content",
          "id||||||||||||||\n10101|Hello %s|v1|0.5|2|10|20|1|2|3|4|0.25|2|2|a.png\n");
    eng::Settings::shared().setText(TutorialModel::subStepKey(), "10103");
    EXPECT_EQ(model()->getSavedSubStep(), 10103);
    EXPECT_EQ(model()->getContent("10101"), "Hello %s");
    // The rectangle comes from the eighth to eleventh cells of the row, the factor below from the
    // twelfth.
    EXPECT_EQ(model()->getTouchRect("10101"), eng::Rect(1, 2, 3, 4));
    EXPECT_EQ(model()->getStepDialog("10101")->getTouchAjustFactor(), 0.25f);
    EXPECT_EQ(model()->getContent("10102"), "");
    EXPECT_EQ(model()->getDefaultWarrior()->getSound(), "unit/101");
}

}  // namespace
