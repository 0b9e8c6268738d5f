/*
 * Checks the achievements page: its tabs, the counts and scores on it, the rows that are used
 * again, and the effect that removes itself. Most tests give the page a prepared list of tasks and
 * look at the texts and the requests sent. The last one plays the veteran on a served game, where
 * collecting tasks raises a score that brings a reward of its own, and a restart shows that
 * nothing can be collected twice.
 */
#include "scenes/game/achievement/Achievement.h"

#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/achievement/AchievementEffect.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct AchievementTest : FeatureTest {
    void open(const char* data) {
        give(R"({"user":{"lv":1}})");
        answer("Task_lists", data);
        game()->NavigateTo(navigation::kNavAchievement, true);
        settle();
    }
    // The bar counts in fractions, so 1 is full.
    bool isFull() const { return eng::as<DProgressBar>(stage.find("m_pPBPercent"))->getPercent() == 1; }
};

TEST_F(AchievementTest, EachTabHasItsTasksAndCountsWhatIsDone) {
    // State 2 marks a task whose reward can be taken. The first tab has one of them and the second
    // has two, which gives the counts 1 and 2. A progress of 12 is shown as 10/10, no higher than
    // its goal.
    open(R"({"achievement_msg":{"CompleteNum":3,"Score":35,"ScoreRewardId":9},"tasks":[
        {"task_id":101,"category":1,"state":2,"progress":12},{"task_id":104,"category":1,"state":1},
        {"task_id":203,"category":2,"state":2,"progress":2},{"task_id":201,"category":2,"state":2,"progress":10}]})");
    EXPECT_THAT(texts(), IsSupersetOf({"Reach a higher level (10/10)", "Become VIP 1", "1", "2", "35/210",
                                       "Next reward at"}));
    EXPECT_FALSE(isFull());
    tap("Take");
    EXPECT_THAT(sent("Task_getAward"), ElementsAre(R"({"task_id":101})"));
    EXPECT_THAT(sent("Task_getScoreAward"), IsEmpty()) << "there is no further reward";

    tap("Journey");
    EXPECT_THAT(texts(), AllOf(Contains("Finish chapter 2"), Not(Contains("Become VIP 1"))));
    tap("icons/item_2001.png");
    EXPECT_THAT(texts(), Contains("Steaming hot. Restores 20 power."));
    tap("Back");
    EXPECT_THAT(texts(), Contains("Finish chapter 2"));
    tap("m_pCloseButton");
    EXPECT_EQ(game()->getCurrentFeature(), navigation::kNavHome);
}

TEST_F(AchievementTest, EachTabKeepsItsPlace) {
    // The format below begins with a comma, so each further task can be appended to this one. All
    // twelve share an id, and only the progress tells the rows apart.
    std::string tasks = R"({"task_id":101,"category":1,"state":1})";
    for (int wins = 1; wins <= 12; ++wins)
        tasks += eng::format(R"(,{"task_id":202,"category":2,"state":1,"progress":%d})", wins);
    open((R"({"tasks":[)" + tasks + "]}").c_str());
    tap("Journey");
    // Each drag moves the list by up to 500, and four are enough to bring the twelfth row into
    // view.
    for (int i = 0; i < 4; ++i) stage.drag({300, 300}, {300, 800}, 0.3f);
    settle();
    const std::string lowest = "Win battles of the campaign (12/100)";
    EXPECT_THAT(texts(), Contains(lowest));
    tap("Growth");
    EXPECT_THAT(texts(), Contains("Reach a higher level (0/10)"));
    // Growth has its own place at the top, and going there must not move the list of Journey.
    tap("Journey");
    EXPECT_THAT(texts(), Contains(lowest));
}

TEST_F(AchievementTest, ARowKeepsNothingOfItsFormerTask) {
    auto cell = eng::create<AchievementCell>();
    show(cell);
    // Builds a task from the cells of a table row and puts it into the same cell each time, as a
    // list does when it scrolls.
    auto showTask = [&](std::vector<std::string_view> cells) {
        auto base = eng::create<achievement::TaskBase>();
        base->load(TableRow(cells.data(), cells.size()));
        auto task = eng::create<achievement::TaskInfo>();
        task->setBaseInfo(base);
        cell->setData(task);
    };
    showTask({"1", "1", "", "1", "1", "1", "0", "9", "6", "0", "500", "10", "Earn %u/%u"});
    EXPECT_THAT(texts(), IsSupersetOf({"Silver", "500", "Earn 0/9", "Not yet"}));
    // The second task has another kind of reward, so the name of the first one's must be gone.
    showTask({"1", "1", "", "1", "1", "1", "0", "9", "20", "3001", "7", "10", "Brew %u/%u"});
    EXPECT_THAT(texts(), AllOf(Contains("Brew 0/9"), Not(Contains("Silver"))));
    EXPECT_EQ(stage.find("m_pContainer")->getChildrenCount(), 0u);
}

TEST_F(AchievementTest, TheCelebrationGoesByItself) {
    // The Ref keeps the effect alive after it has left its parent, so the parent can still be
    // asked for.
    const eng::Ref<AchievementEffect> effect(AchievementEffect::create());
    show(effect);
    EXPECT_TRUE(effect->getParent());
    pass(5);
    EXPECT_FALSE(effect->getParent());
}

struct ServedAchievementTest : ServedGameTest {
    ServedAchievementTest() : ServedGameTest({.height = 960}) {}
    std::string score() const { return eng::as<BitmapLabel>(stage.find("m_pBMFPercent"))->getString(); }
    // The reward's popup has to be closed, or it would stand over the next row.
    void collect(const char* task) {
        tapInRow(task, "Take");
        tap("OK");
    }
};

TEST_F(ServedAchievementTest, WhatTheVeteranHasDoneIsCollectedOnceAndBringsARewardForTheScore) {
    logIn(kElderPeak);
    const uint32_t points = player()->getPoints();
    const uint64_t coins = player()->getCoins();
    tap("SN_ui/home/feats.png");
    EXPECT_EQ(score(), "0/30");
    collect("Reach a higher level (10/10)");
    collect("Reach a higher level (30/30)");
    // The two tasks bring 40 points of score. Taking the reward at 30 does not use them up: the
    // goal moves on to 80 and the 40 stay.
    EXPECT_EQ(score(), "40/30");
    EXPECT_EQ(player()->getPoints(), points + 100);
    tap("m_pBtnGet");
    tap("OK");
    EXPECT_EQ(score(), "40/80");
    EXPECT_EQ(player()->getCoins(), coins + 10000);

    restart();
    tap("SN_ui/home/feats.png");
    EXPECT_EQ(score(), "40/80");
    // The substring covers the row at whatever goal, so neither of the two collected tasks may
    // come back.
    EXPECT_THAT(texts(), Not(Contains(HasSubstr("Reach a higher level"))));
    EXPECT_EQ(player()->getPoints(), points + 100);
}

}  // namespace
