/*
 * Renames the player through the panel, once with prepared answers, where the exact requests can
 * be compared, and twice against a served game. There a restart, or a visit to the guild's member
 * lists, shows whether the new name was really taken over. The scroll that pays for a name is item
 * 2008.
 */
#include "scenes/game/inventory/ChangeName.h"

#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/user/UserDetail.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

struct ChangeNameTest : FeatureTest {
    ChangeNameTest() {
        answer("User_randName", R"({"name":"Fourteen chars"})");
        panel = eng::create<ChangeName>();
        show(panel);
    }
    eng::Ref<ChangeName> panel;
};

TEST_F(ChangeNameTest, OnlyTypedNamesAreCut) {
    // A refusal leaves the panel open, so three confirmations follow on the same one; the third,
    // with an empty name, sends nothing.
    refuse("Item_useItem", "8010");
    tap("Confirm");
    // Ten of the twelve typed characters are kept. An é takes two bytes in UTF-8, so the limit
    // counts characters, while the offered name passes whole with its fourteen.
    type("m_pContainer", "ééééééééééxy");
    tap("Confirm");
    type("m_pContainer", "");
    tap("Confirm");
    EXPECT_THAT(texts(), Contains("Enter a name first."));
    ASSERT_THAT(sent("Item_useItem"), SizeIs(2));
    EXPECT_EQ(sent("Item_useItem")[0], R"({"id":2008,"newName":"Fourteen chars","noSort":1,"num":1})");
    EXPECT_THAT(sent("Item_useItem")[1], HasSubstr(R"("éééééééééé")"));
    tap("Cancel");
    EXPECT_FALSE(panel->getParent());
}

struct ServedChangeNameTest : ServedGameTest {};

TEST_F(ServedChangeNameTest, ANewcomerBuysAScrollAndTakesANewName) {
    logIn(kSpringValley);
    show(eng::create<UserDetail>());
    tap("Rename");
    tap("Buy now");
    show(eng::create<UserDetail>());
    tap("Rename");
    EXPECT_THAT(texts(), Contains("Wild Pine"));
    pressBack();
    tap("Rename");
    tap("Random");
    // The field is found by the text it holds, here the second random name.
    type("Bold Moon", "Li [the] Bold");
    tap("Confirm");
    pass(1);
    EXPECT_THAT(texts(), AllOf(Contains("Li [the] B"), Not(Contains("Confirm"))));
    restart();
    EXPECT_EQ(player()->getUserName(), "Li [the] B");
    EXPECT_EQ(itemsHeld(2008), 0u);
}

TEST_F(ServedChangeNameTest, HisGuildKnowsTheNewNameAtOnce) {
    logIn(kElderPeak);
    auto lookAtMembers = [this](navigation::NavigationType feature) {
        game()->NavigateTo(feature, true);
        settle();
        tap("Members");
        EXPECT_THAT(texts(), Contains(player()->getUserName()));
        if (feature == navigation::kNavGuildBoss) pressBack();
        game()->NavigateTo(navigation::kNavHome, true);
        settle();
    };
    // Both lists are visited before the renaming too, so a list kept from then would show the old
    // name afterwards.
    lookAtMembers(navigation::kNavGuild);
    lookAtMembers(navigation::kNavGuildBoss);
    show(eng::create<UserDetail>());
    tap("Rename");
    tap("Confirm");
    pressBack();
    EXPECT_EQ(player()->getUserName(), "Wild Pine");
    lookAtMembers(navigation::kNavGuild);
    lookAtMembers(navigation::kNavGuildBoss);
}

}  // namespace
