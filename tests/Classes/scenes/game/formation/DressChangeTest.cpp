/*
 * Tests the page on which a warrior is dressed: wearing and taking off an owned dress, buying
 * another, and passing to a warrior without any. The fixture sets the warrior before it shows the
 * page, and prices come from the products given to the model. Requests prove what was asked, while
 * later data plays the server's part in changing what he wears. A second fixture buys on the
 * desktop's server and looks again after a new login.
 */
#include "scenes/game/formation/DressChange.h"

#include "model/avatar/AvatarModel.h"
#include "scenes/game/warrior/WarriorPageTest.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

/// Ash Ronin owns the Cinder Cloak (505), which teaches a skill.
struct DressChangeTest : WarriorPageTest {
    DressChangeTest() : WarriorPageTest(960) {
        give(R"({"warriors":[{"wid":101,"lv":9},{"wid":102,"lv":9}],"dresses":[{"id":505}],
            "products":[{"id":501,"unit_price":80},{"id":504,"unit_price":90},{"id":505,"unit_price":70}]})");
        page->setDelegate(host());
        page->setWarriorInfo(own(101));
        open(page);
    }
    eng::Ref<DressChange> page = eng::create<DressChange>();
};

struct DressJourneyTest : ServedGameTest {};

}  // namespace

TEST_F(DressChangeTest, AnOwnDressIsPutOnAndTakenOff) {
    EXPECT_THAT(texts(), IsSupersetOf({"(1/3)", "Cinder Cloak", "Founder's Armour"}));
    EXPECT_EQ(std::ranges::count(texts(), "Skill"), 2) << "on the dress, and among what it gives";
    tap("Dressed");
    EXPECT_THAT(sent("Warrior_setDress"), ElementsAre(R"({"dressId":505,"wid":101})"));
    // The request alone does not dress him here; the warrior's new data does. From then on the
    // same button takes the dress off, which is sent as dress 0.
    give(R"({"warrior":{"wid":101,"dressId":505}})");
    tap("Cinder Cloak");
    EXPECT_EQ(sent("Warrior_setDress").size(), 1u) << "he wears it already";
    tap("Dressed");
    EXPECT_EQ(sent("Warrior_setDress").back(), R"({"dressId":0,"wid":101})");
    tap("m_pMenuTouch");
    tap("m_pConfirmButton");
    EXPECT_THAT(asked(), ElementsAre("close 13"));
}

TEST_F(DressChangeTest, ADressIsBoughtForItsPriceAndWorn) {
    tap("Founder's Armour");
    EXPECT_THAT(texts(), Contains("Buy this dress for 90 jade?"));
    // The price rises while the question is open. OK must not buy at a price he has not seen, so
    // it asks again with 95.
    give(R"({"products":[{"id":504,"unit_price":95}]})");
    tap("OK");
    EXPECT_THAT(texts(), Contains("Buy this dress for 95 jade?"));
    tap("Cancel");
    EXPECT_THAT(sent("Mall_buy"), IsEmpty());
    refuse("Mall_buy", "8031");
    tap("Founder's Armour");
    tap("OK");
    // A refused purchase must not go on to dress him.
    EXPECT_THAT(sent("Warrior_setDress"), IsEmpty());
    answer("Mall_buy", R"({"dresses":[{"id":504},{"id":505}]})");
    tap("Founder's Armour");
    tap("OK");
    // Both confirmed purchases, the refused and the granted one, carry the same words.
    EXPECT_THAT(sent("Mall_buy"), Each(R"({"id":504,"num":1})"));
    EXPECT_THAT(sent("Warrior_setDress"), Contains(R"({"dressId":504,"wid":101})"));
    EXPECT_THAT(texts(), Contains("(2/3)")) << "also before he wears it";

    // The page is kept and only its warrior changes, so nothing of the first one's dresses may
    // remain.
    page->setWarriorInfo(own(102));
    EXPECT_THAT(texts(), AllOf(Contains("(0/0)"), Not(Contains("Cinder Cloak"))));
    const size_t requests = sent("Warrior_setDress").size();
    tap("Dressed");
    EXPECT_EQ(sent("Warrior_setDress").size(), requests) << "there is nothing to wear";
}

TEST_F(DressJourneyTest, ANewDressIsWornAndStays) {
    logIn(kElderPeak);
    game()->NavigateTo(navigation::kNavFormation);
    settle();
    tap("Dress");
    tap("Founder's Armour");
    tap("OK");
    // The first round reads what the running game knows, the second what the server has kept.
    for (bool isRestarted : {false, true}) {
        if (isRestarted) restart();
        EXPECT_EQ(warriors()->getWarriorCurInfoByWID(101)->getDressId(), 504u);
        EXPECT_TRUE(models()->getAvatarModel()->getAvatarInfoById(504));
    }
}
