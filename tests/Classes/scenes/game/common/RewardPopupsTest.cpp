/*
 * Tests the popups that show rewards, a single one in large, a list or the contents of a box, and
 * the effect node that plays once and removes itself. AwardViewFactory turns a list of drops into
 * a popup, or gives null if there is nothing it can show. The tests open the result through the
 * game and tell the kinds apart by their title pictures and texts. One test takes the game's own
 * way instead, in which drops are stored under a number and shown by a posted event.
 */
#include "managers/DataManager.h"
#include "model/alchemy/AlchemyCurInfo.h"
#include "model/drop/DropModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/AwardItemView.h"
#include "scenes/game/common/BoxPreviewView.h"
#include "scenes/game/common/CommonEffectNode.h"
#include "support/FeatureTest.h"

using namespace drop;
using testing::Contains, testing::IsSupersetOf, testing::Not, testing::StartsWith;

namespace {

eng::Array* listOf(std::initializer_list<Drop*> rewards) {
    auto list = eng::Array::create();
    for (Drop* reward : rewards) list->add(reward);
    return list;
}

struct RewardPopupsTest : FeatureTest {
    void open(DPopup* popup) {
        Game::sharedGame()->openPopup(popup);
        settle();
    }
    bool showsTitle(const std::string& title) { return stage.find("SN_ui/widgets/title_" + title + ".png"); }
};

TEST_F(RewardPopupsTest, OneRewardIsShownInLarge) {
    // A null count stands for a reward shown without a number, so no text may begin with "x". Such
    // a popup is closed by its cross, the others by OK. The references keep the drops alive while
    // earlier cases are played.
    const struct {
        Ref<Drop> reward;
        const char* count;
    } cases[] = {
        {Drop::create(kDropTypeItem, 2015, 3), "x3"},
        {Drop::create(kDropTypeEquip, 1004, 1), nullptr},
        {Drop::create(kDropTypeSoul, 105, 12), "x12"},
        {Drop::create(kDropTypeWarrior, 110, 1), nullptr},
        {Drop::create(kDropTypePet, 302, 1), nullptr},
        {Drop::create(kDropTypeAvatar, 501, 1), nullptr},
        {Drop::create(kDropTypeJw, 1301, 1), nullptr},
        {Drop::create(alchemy::AlchemyCurInfo::create(3014, 2)), "x2"},
        {Drop::createCoin(500), "x500"},
    };
    for (auto& [reward, count] : cases) {
        SCOPED_TRACE(reward->getName());
        open(AwardViewFactory::create(listOf({reward})));
        EXPECT_THAT(texts(), Contains(reward->getName()));
        if (count)
            EXPECT_THAT(texts(), Contains(count));
        else
            EXPECT_THAT(texts(), Not(Contains(StartsWith("x"))));
        // The soul's picture must appear for rewards that have a soul, and be missing for the
        // rest.
        EXPECT_EQ(bool(stage.find("m_pHunpo")), bool(reward->getSoul()));
        tap(count ? "OK" : "SN_ui/kit/close.png");
        EXPECT_FALSE(showsTitle("rewards"));
    }
}

TEST_F(RewardPopupsTest, WhatCannotBeShownOpensNothing) {
    // Two kinds of points without a view and an item id that does not exist. An empty list and a
    // null one must give null as well, so callers have to check before they open the result.
    for (Drop* reward :
         {Drop::createLingNum(1), Drop::createJJCScore(1), Drop::create(kDropTypeItem, 999'999, 1)})
        EXPECT_FALSE(AwardViewFactory::create(listOf({reward})));
    EXPECT_FALSE(AwardViewFactory::create(listOf({})));
    EXPECT_FALSE(AwardViewFactory::create(nullptr));
}

TEST_F(RewardPopupsTest, ALongListScrollsAndIsTitledByItsFirstReward) {
    auto rewards = listOf({Drop::create(kDropTypeSoul, 103, 5)});
    // Four runs of five gems make 21 rewards with the soul before them, more than fit in sight.
    // The title follows the soul at the front, though gems are the greater part.
    for (uint32_t first : {2051, 2061, 2081, 2091})
        for (uint32_t gem = first; gem < first + 5; ++gem) rewards->add(Drop::create(kDropTypeItem, gem, 2));
    open(AwardViewFactory::create(rewards));
    EXPECT_TRUE(showsTitle("souls") && !showsTitle("rewards"));
    EXPECT_THAT(texts(), Not(Contains("Flawless Topaz")));
    // Three pulls of 260 upwards bring the end of the list into view.
    for (int i = 0; i < 3; ++i) stage.drag({320, 510}, {320, 770}, 0.3f);
    pass(2);
    EXPECT_THAT(texts(), Contains("Flawless Topaz"));
    // A row is filled anew for another reward, so the name it held before must be gone.
    EXPECT_THAT(texts(), Not(Contains("Chipped Ruby"))) << "a row that is used again";
    tap("OK");
    EXPECT_FALSE(showsTitle("souls"));
}

TEST_F(RewardPopupsTest, TheGameShowsTheRewardsOfAnAnswerOnce) {
    const Json::Value rewards =
        parseJson(R"([{"type":1,"item":{"itemId":2004,"num":3}},{"type":1,"item":{"itemId":2003,"num":1}}])");
    // The drops are stored under 7, and the event with that number is posted twice. The first one
    // uses them up, so a single back key must leave no popup behind.
    models()->getDropModel()->addDrops(rewards, 7);
    for (int i = 0; i < 2; ++i) postToGame("show drops", eng::Integer::create(7));
    settle();
    EXPECT_THAT(texts(), IsSupersetOf({"Bronze Key", "x3", "Bronze Chest"}));
    pressBack();
    EXPECT_FALSE(showsTitle("rewards"));
}

TEST_F(RewardPopupsTest, ABoxIsPreviewedUnderOneTitle) {
    // The reference keeps the preview alive after it is closed, so that its parent can still be
    // asked for.
    Ref preview = BoxPreviewView::create(listOf({Drop::createCoin(5), Drop::createPoint(6)}));
    preview->setAwardName("Chest of the day");
    preview->showLabel(kShowTips);
    open(preview);
    EXPECT_TRUE(showsTitle("contents") && !showsTitle("rewards"));
    // The second label must take the place of the first title and not join it.
    preview->showLabel(kCongretulation);
    EXPECT_TRUE(!showsTitle("contents") && showsTitle("rewards") && stage.find("m_pTips"));
    tap("OK");
    EXPECT_FALSE(preview->getParent());
}

TEST_F(RewardPopupsTest, EvenALoopingEffectEnds) {
    struct Owner : Object {
        // Adds 1 only if the effect is still on the stage when it calls, so a call made after its
        // removal would leave the count at 0.
        void onEnd(Object* effect) { calls += eng::as<Node>(effect)->isRunning(); }
        int calls = 0;
    };
    Ref owner = eng::make<Owner>();
    Ref effect = CommonEffectNode::create(resources()->getUIAnimate("rewardmulti"));
    effect->setCallBack(owner.get(), &Owner::onEnd);
    show(effect);
    EXPECT_EQ(owner->calls, 0);
    // Five seconds are enough for the looping effect to end by itself: one call to the owner, and
    // then it has left its parent.
    stage.step(5);
    EXPECT_EQ(owner->calls, 1);
    EXPECT_FALSE(effect->getParent());
    EXPECT_FALSE(CommonEffectNode::create(nullptr));
}

}  // namespace
