/*
 * Feeds bulletins into the announcement model and checks the two places that show them: the cards,
 * which grow with their content, and the board that pops up at home. Most tests hand the entries
 * straight to the model, so no server answer is needed; the last one sends them with the start
 * data instead. The board remembers that it has been shown, so within a test the order of visits
 * decides whether it comes again.
 */
#include "scenes/game/announce/Announce.h"

#include "managers/DataManager.h"
#include "model/announce/AnnounceModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/announce/GonggaolanView.h"
#include "support/FeatureTest.h"

using testing::Contains;
using testing::IsSupersetOf;
using testing::Not;

namespace {

struct AnnounceTest : FeatureTest {
    // The model is told directly, so a view that is already open hears of the change during this
    // call.
    static void announce(const std::string& entries) {
        const Json::Value list = parseJson(entries);
        models()->getAnnounceModel()->parseAnnounces(list);
    }
};

TEST_F(AnnounceTest, ACardGrowsWithItsPictureAndItsButton) {
    announce(
        R"([{"type":1,"title":"A","content":"Text"},{"type":1,"title":"B","content":"Text","url":"x"}])");
    eng::Array* entries = models()->getAnnounceModel()->getAnnounceList();
    // One card is used for all three entries, so each must also undo what the entry before it left
    // behind, such as the button of the second.
    Ref<AnnounceCell> card = AnnounceCell::create();
    show(card);
    // The third is the sample's welcome, which has a picture.
    for (unsigned row = 0; float aroundText : {100, 140, 190}) {
        card->setAnnounce(entries->at<announce::AnnounceInfo>(row));
        EXPECT_EQ(card->getHeight(), stage.find("m_pContent")->getContentSize().height + aroundText);
        // The row is raised here, after its last use in this round. Only the second entry has a
        // url and with it the "Go" button.
        EXPECT_EQ(stage.find("Go") != nullptr, row++ == 1);
    }
}

TEST_F(AnnounceTest, TheBoardShowsTheChosenBulletinFromItsTop) {
    announce(R"([{"title":"Dragon Gorge","content":"The [color=ffffd778]River Dragon[/color] has woken."},
                 {"title":"Feast","content":"One\nTwo\nThree"}])");
    game()->checkAnnounce();
    settle();
    EXPECT_THAT(texts(), IsSupersetOf({"Dragon Gorge", "Feast"}));
    const float top = stage.find("m_pInfo")->convertToWorldSpaceAR({}).y;
    tap("Feast");
    Node* text = stage.find("One\nTwo\nThree");
    ASSERT_TRUE(text);
    // The text hangs by its upper edge, so its position grows with its height. The next check
    // allows one unit for rounding.
    EXPECT_EQ(text->getPositionY(), text->getContentSize().height + 300);
    EXPECT_LE(text->convertToWorldSpaceAR({}).y, top + 1);
    tap("m_pCloseButton");
    // The board has been seen today, so a second check must not bring it back.
    game()->checkAnnounce();
    settle();
    EXPECT_THAT(texts(), Not(Contains("Feast")));
}

TEST_F(AnnounceTest, TheBoardComesOnceADayAndNotDuringTheTutorial) {
    auto comesAtHome = [&] {
        // Home is entered anew each time, since that is when the game decides about the board.
        game()->NavigateTo(navigation::kNavHome, true);
        settle();
        return eng::as<GonggaolanView>(game()->getTopPopup()) != nullptr;
    };
    // A visit without bulletins must not use up the day's showing, and neither must the check made
    // during the tutorial. Otherwise the board would stay away at the first visit that counts.
    EXPECT_FALSE(comesAtHome()) << "it is empty";
    announce(R"([{"title":"Feast","content":"Come!"}])");
    game()->setTutorialRunning(true);
    game()->checkAnnounce();
    game()->setTutorialRunning(false);
    EXPECT_FALSE(game()->getTopPopup());
    EXPECT_TRUE(comesAtHome());
    EXPECT_FALSE(comesAtHome());
    models()->resetData();
    EXPECT_FALSE(comesAtHome()) << "a lost answer is no new day";
}

TEST_F(AnnounceTest, TheOpenBoardFollowsTheNewDay) {
    announce(R"([{"title":"Dragon Gorge","content":"Awake"},{"title":"Feast","content":"Come!"}])");
    game()->checkAnnounce();
    settle();
    const Point second = stage.find("Feast")->convertToWorldSpaceAR({});
    announce(R"([{"title":"Race","content":"Run!"}])");
    EXPECT_THAT(texts(), testing::AllOf(IsSupersetOf({"Race", "Run!"}), Not(Contains("Feast"))));
    // The second entry is gone from the list, and a tap where it used to be must neither fail nor
    // change the text.
    stage.tap(second.x, second.y);
    EXPECT_THAT(texts(), Contains("Run!"));
    announce("[]");
    EXPECT_THAT(texts(), Not(Contains("Run!")));
}

TEST_F(AnnounceTest, ANewDayComesWithItsOwnBulletins) {
    announce(R"([{"title":"Feast","content":"Come!"}])");
    game()->NavigateTo(navigation::kNavHome, true);
    settle();
    tap("m_pCloseButton");
    answer("System_init", R"({"announces":[{"title":"Race","content":"Run!"}]})");
    // The game fetches its start data again. Although the board was already closed today, the new
    // entries must bring it up by themselves.
    postToGame("check res version complete", eng::Bool::create(false));
    settle();
    EXPECT_THAT(texts(), testing::AllOf(Contains("Race"), Not(Contains("Feast"))));
}

}  // namespace
