/*
 * Opens the popup with a chapter's prestige rewards and checks which of them can be claimed as
 * prestige and VIP level grow. The claims go to a small delegate that only collects them, so a
 * reward counts as taken when the test marks it in the model.
 */
#include "scenes/game/pve/PveReward.h"

#include "WheelTest.h"

using namespace testing;

namespace {

struct Claims : Object, PveRewardDelegate {
    void onTouchPveRewardOk(uint32_t cid, uint8_t vipLevel) override { taken.emplace_back(cid, vipLevel); }
    void onTouchPveRewardCancel(uint32_t cid) override { closed = cid; }

    std::vector<std::pair<uint32_t, int>> taken;
    uint32_t closed = 0;
};

struct PveRewardTest : WheelTest {
    void openChapter(uint32_t cid) {
        auto popup = eng::create<PveReward>();
        popup->UpdateInfo(model()->getChapterInfo(cid), claims);
        root = eng::create<NotingRoot>();
        root->addChild(popup);
        show(root);
    }

    eng::Ref<Claims> claims = eng::make<Claims>();
};

TEST_F(PveRewardTest, RewardsAreClaimedWithFullPrestigeAndTheirVipLevel) {
    give(R"({"user":{"vip":1}})");
    giveChapters(R"({"cid":1,"pres":19})");
    openChapter(1);
    EXPECT_THAT(texts(), IsSupersetOf({"Willow Village", "19/20", "Silver", "X 5000", "Jade", "X 50"}));
    EXPECT_THAT(texts(), AllOf(Contains("Claim").Times(3), Contains("VIP").Times(2)));
    // Prestige is 19 of 20, so even the reward without a VIP level is refused.
    tap("m_pTxtGet0");
    EXPECT_THAT(claims->taken, IsEmpty());

    give(R"({"chapter":{"cid":1,"pres":99}})");
    tap("m_pTxtGet0");
    // Stands for the server's confirmation of the first reward; a second tap on it, now marked as
    // claimed, must not reach the delegate.
    model()->getChapterInfo(1)->setChpterAwardGotten(0);
    tap("Claimed");
    EXPECT_TRUE(stage.find("m_pGotten") && !stage.find("m_pCanGet"));

    Node* shine = eng::as<RewardItemBox>(stage.find("m_itemIcon1"))->getCanGet();
    // The node stands for something the layout keeps in the shine, so two children mean that the
    // effect was added and has removed nothing.
    shine->addChild(Node::create());
    // VIP 2 opens the second reward, which leaves one VIP mark, on the third.
    player()->raiseVipLevel(2);
    settle();
    EXPECT_EQ(shine->getChildrenCount(), 2u) << "it joins what the layout keeps there";
    EXPECT_THAT(texts(), AllOf(Contains("VIP").Times(1), Contains("99/20")));
    EXPECT_TRUE(stage.find("m_pCanGet"));
    tap("m_pTxtGet1");
    tap("SN_ui/kit/close.png");
    root->listenTo("not enough vip level");
    tap("m_pTxtGet2");
    // Each claim carries the chapter and the VIP level of its reward, 0 for the first.
    EXPECT_THAT(claims->taken, ElementsAre(Pair(1, 0), Pair(1, 2)));
    EXPECT_EQ(claims->closed, 1u);
    EXPECT_THAT(root->take(), ElementsAre("told"));
}

TEST_F(PveRewardTest, ShowsOnlyTheRewardsThatThereAre) {
    eng::Array* rewards = model()->getChapterInfo(2)->rewards;
    // One of the three rewards is taken out before the popup is filled, so only two buttons may
    // appear.
    rewards->remove(rewards->last());
    openChapter(2);
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"Tide Singer", "Promotion Stone"}), Contains("Claim").Times(2)));
}

}  // namespace
