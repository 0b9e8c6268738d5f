/*
 * Tries out the setting and composing of gems, once as a journey on a served game and otherwise on
 * a single page with scripted answers. The journey counts items before and after each step, so
 * later numbers rest on the earlier ones, and restarts at the end to see that the results last.
 * The page cases give the player's data first, then attach the page and watch its texts and
 * requests as new data comes in.
 */
#include "scenes/game/gemstone/GemStoreView.h"

#include "model/gemstone/GemStoreModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/warrior/WarriorPageTest.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

// Values left out count on from the one before: the chipped ruby is 2051, the rough one 2052 and
// the flawless emerald 2085.
enum Item : uint32_t { kClasp = 2050, kChippedRuby, kRoughRuby, kBrightEmerald = 2084, kFlawlessEmerald };

struct GemJourneyTest : ServedGameTest {
    GemJourneyTest() : ServedGameTest({.height = 960}) {}
    void inlay(const char* slot, const char* gem) {
        tap(slot);
        tap(gem);
    }
    // A position without a record of gems yields three zeros, the same as one whose slots are
    // empty.
    static std::array<uint32_t, 3> inlaid(uint32_t positionId = 1) {
        auto inlay = gems()->getGemStoreFormationInfoByFormationId(positionId);
        return inlay ? inlay->getGemIds() : std::array<uint32_t, 3>{};
    }
};

/// The player is of level 45 and has two clear rubies. Ash Ronin stands in position 11, Lady Plum in 12.
struct GemStoreViewTest : WarriorPageTest {
    GemStoreViewTest() {
        give(R"({"user":{"lv":45},"warriors":[{"wid":101,"lv":9},{"wid":102,"lv":9}],
            "formations":[{"id":11,"pid":1,"wid":101,"status":2},{"id":12,"pid":2,"wid":102,"status":1}],
            "items":[{"itemId":2053,"num":2}]})");
        page->setDelegate(host());
        page->updateCurWarriorInfo(own(101), 11);
        open(page);
        closeLevelUps();
    }
    // Level-ups can queue up behind one another, and while one is open it would take the taps
    // meant for the page, so they are closed until none is left.
    void closeLevelUps() {
        settle();
        while (stage.find("Onward")) tap("Onward");
    }
    // Members are made before the constructor's body runs, so the body can already set the
    // delegate and the warrior on it.
    eng::Ref<GemStoreView> page = eng::create<GemStoreView>();
};

}  // namespace

TEST_F(GemJourneyTest, GemsAreInlaidAndComposed) {
    logIn(kElderPeak);
    game()->NavigateTo(navigation::kNavFormation);
    settle();
    tap("Gems");
    for (const char* slot : {"m_pTouchEvent1", "m_pTouchEvent2", "m_pTouchEvent3"})
        inlay(slot, "m_pFillBtn1");
    const uint32_t first = inlaid()[0];
    EXPECT_THAT(inlaid(), Each(first));
    // 200 were held, and three slots took one each.
    EXPECT_EQ(itemsHeld(first), 197u);
    tap("m_pTouchEvent3");
    EXPECT_FLOAT_EQ(stage.find("m_pContainer")->getContentSize().height, 820 - 105.6f);
    pressBack();
    EXPECT_FALSE(stage.find("m_pFillBtn1")) << "the back key closes the list, not the screen";
    inlay("m_pTouchEvent3", "m_pFillBtn2");
    EXPECT_NE(inlaid()[2], first);
    EXPECT_EQ(itemsHeld(first), 198u) << "the replaced gem returns";
    EXPECT_EQ(itemsHeld(inlaid()[2]), 199u);

    tap("m_pComposeButton");
    tap("Bright Emerald");
    tap("Protect");
    tap("m_pGemComposeBtn");
    // Composing can fail, so the number made is read rather than assumed. Two emeralds go for one
    // made; under protection a failure takes none. The two clasps are spent in either case, which
    // is why 198 is fixed.
    const uint32_t made = itemsHeld(kFlawlessEmerald) - 200;
    EXPECT_EQ(itemsHeld(kBrightEmerald), 200 - 2 * made);
    EXPECT_EQ(itemsHeld(kClasp), 198u);
    EXPECT_THAT(texts(), Contains("198/2"));
    // Read after the single composing, so that the difference below holds the cost of the bulk one
    // alone.
    const uint64_t coins = player()->getCoins();
    for (int i = 0; i < 2; ++i) stage.drag({112, 300}, {112, 800}, 0.2f);
    settle();
    tap("Chipped Ruby");
    tap("m_pGemsComposeBtn");
    // All 200 chipped rubies go, two for each rough one: 200 + 100 = 300, at 1000 coins apiece.
    EXPECT_EQ(itemsHeld(kChippedRuby), 0u);
    EXPECT_EQ(itemsHeld(kRoughRuby), 300u);
    EXPECT_EQ(player()->getCoins(), coins - 100 * 1000);

    const std::array<uint32_t, 3> before = inlaid();
    tap("m_pFillButton");
    EXPECT_EQ(stage.find("m_pListContainer")->getChildrenCount(), 2u) << "its ground and one list";
    tap("Lady Plum");
    EXPECT_EQ(std::ranges::count(texts(), "Tap to replace it"), 0) << "her position has no gems";
    inlay("m_pTouchEvent1", "m_pFillBtn1");
    // Gems belong to a position: filling Lady Plum's first slot must leave those of the first
    // position as they were.
    EXPECT_EQ(inlaid(), before);
    EXPECT_GT(inlaid(2)[0], 0u);
    restart();
    EXPECT_EQ(inlaid(), before);
    EXPECT_EQ(itemsHeld(kRoughRuby), 300u);
}

TEST_F(GemStoreViewTest, SlotsOpenWithThePlayersLevel) {
    // Slots open at levels 30, 40 and 50. The pairs sit on both sides of these steps, as 29 with 3
    // locked and 30 with 2.
    const std::pair<int, int> cases[] = {{29, 3}, {30, 2}, {40, 1}, {49, 1}, {50, 0}};
    for (auto [level, locked] : cases) {
        give(eng::format(R"({"user":{"lv":%d},"gem":[{"posId":11}]})", level));
        EXPECT_EQ(std::ranges::count_if(texts(), [](auto& text) { return text.starts_with("Opens at"); }),
                  locked)
            << level;
    }
    closeLevelUps();
    give(R"({"gem":[{"posId":11,"gemId1":2053,"gemId2":2065,"gemId3":2084}]})");
    EXPECT_THAT(texts(),
                IsSupersetOf({"Clear Ruby", "+60", "Flawless Sapphire", "+96", "Bright Emerald", "+420"}));
    tap("m_pGemBtn");
    EXPECT_TRUE(stage.find("m_pActive3"));
    EXPECT_FALSE(stage.find("m_pActive4"));
}

TEST_F(GemStoreViewTest, AGemGoesWhereTheWarriorStandsNow) {
    // The page was opened for position 11 and is now told 12. The request has to carry the later
    // one.
    page->updateCurWarriorInfo(own(101), 12);
    refuse("Gem_useGem", "8010");
    tap("m_pTouchEvent2");
    tap("m_pFillBtn1");
    EXPECT_THAT(sent("Gem_useGem"), ElementsAre(R"({"gemId":2053,"posGemId":2,"posId":12})"));
    EXPECT_TRUE(stage.find("m_pFillBtn1")) << "he may pick another";
    // A refusal leaves the list of gems open, but taking the page off and opening it again must
    // not bring that list back.
    page->removeFromParent();
    open(page);
    EXPECT_FALSE(stage.find("m_pFillBtn1"));
}

TEST_F(GemStoreViewTest, TheCountsFollowEveryAnswer) {
    tap("m_pComposeButton");
    tap("Clear Ruby");
    EXPECT_TRUE(stage.find("m_pNoSucceed"));
    EXPECT_THAT(texts(), Contains("0/1"));
    // The same answer serves both attempts, and each takes one ruby, so the two held go down to
    // none.
    answer("Gem_compose", R"({"success":0,"items_change":[{"itemId":2053,"num":-1}]})");
    tap("m_pSelectButton");
    tap("m_pGemComposeBtn");
    EXPECT_THAT(texts(), Contains("+1"));
    tap("m_pGemComposeBtn");
    // The select button is tapped once, before the first attempt. The second goes without
    // protection, so the choice does not outlast an answer.
    EXPECT_THAT(sent("Gem_compose"),
                ElementsAre(R"({"gemId":2053,"isProtect":1})", R"({"gemId":2053,"isProtect":0})"));
    EXPECT_THAT(texts(), Not(Contains("+1")));
}
