/*
 * Goes through the pages of the settings popup and checks what each stores, sends or refuses to
 * send. open() shows the popup and may go on to a page by its caption. Switches are checked
 * against options(), where their state is kept, and the gift code and feedback pages against the
 * requests that went out.
 */
#include "scenes/game/settings/Setting.h"

#include "model/settings/SettingModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/announce/GonggaolanView.h"
#include "scenes/game/common/MyTextFieldTTF.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

constexpr char kSwitch[] = "SN_ui/shezhi/shezhi_kaiguan_bg.png";
// The placeholder serves as the name of the field for type(), and seeing it again shows that the
// field is empty.
constexpr char kFeedbackField[] = "Tap here to write to us";

struct SettingTest : FeatureTest {
    // Without an entry the popup stays on the page it opens with.
    void open(const char* entry = nullptr) {
        game()->showSetting();
        settle();
        if (entry) tap(entry);
    }
};

TEST_F(SettingTest, OpensOnTheSoundPageWithWhatIsStored) {
    options()->setMusicStatus(false);
    options()->setEnableCDKey(false);
    open();
    EXPECT_THAT(texts(), AllOf(Contains("Music and sound"),
                               Not(Contains(AnyOf("How to play", "Gift code", "Account")))));
    tap("SN_ui/shezhi/shezhi_guan_btn.png");
    EXPECT_TRUE(options()->getMusicStatus());
    tap("m_pSfxButtonContainer");
    EXPECT_FALSE(options()->getSfxStatus());
    // Each switch changes its own option: turning the effects off leaves the music on.
    EXPECT_TRUE(options()->getMusicStatus());
}

// Switching the question off needs a confirmation, and stepping back from that box leaves it on.
// Switching it on again takes effect at once, with no box left open.
TEST_F(SettingTest, TheQuestionBeforeSpendingGoesOnlyWhenConfirmed) {
    open("Spending");
    tap(kSwitch);
    pressBack();
    EXPECT_TRUE(options()->getSpendTipStatus());
    EXPECT_TRUE(stage.find("SN_ui/shezhi/shezhi_kai_btn.png"));
    tap(kSwitch);
    tap("m_pOK");
    EXPECT_FALSE(options()->getSpendTipStatus());
    tap(kSwitch);
    EXPECT_TRUE(options()->getSpendTipStatus());
    EXPECT_FALSE(DMessageBox::getTopBox());
}

TEST_F(SettingTest, TheHelpScrollsFromItsFirstEntryToItsLast) {
    open("Help");
    EXPECT_THAT(texts(), AllOf(Contains("Power and endurance"), Not(Contains("Music"))));
    // Four drags of 380 units each; the pause after them lets the list come to rest.
    for (int i = 0; i < 4; ++i) stage.drag({320, 320}, {320, 700}, 0.3f);
    pass(2);
    EXPECT_THAT(texts(), AllOf(Contains("Elite and festival"), Not(Contains("Power and endurance"))));
}

TEST_F(SettingTest, TheBulletinBoardTakesItsPlace) {
    open("Notices");
    EXPECT_TRUE(eng::as<GonggaolanView>(game()->getTopPopup()));
    pressBack();
    // One step back leaves no popup at all, so the board has replaced the settings and does not
    // lie on top of them.
    EXPECT_FALSE(game()->getTopPopup());
}

TEST_F(SettingTest, AGiftCodeIsSentOnlyOnceAndNeverEmpty) {
    open("Gift code");
    refuse("ExCode_exchange", "8032");
    type("Enter a gift code", "NOPE");
    tap("Redeem");
    // The first tap empties the field although the code is refused, so the second finds nothing to
    // send and asks for a code.
    tap("Redeem");
    EXPECT_THAT(sent("ExCode_exchange"), ElementsAre(R"({"code":"NOPE"})"));
    EXPECT_THAT(texts(), IsSupersetOf({"Enter a gift code first.", "Redeem"}));
}

TEST_F(SettingTest, FeedbackNeedsTenCharactersAndIsForgottenOnLeaving) {
    open("Feedback");
    // Nine characters, but 27 bytes in UTF-8: a limit that counted bytes would let them through.
    type(kFeedbackField, "一二三四五六七八九");
    tap("Send");
    EXPECT_THAT(texts(), Contains("Please write at least 10 characters."));
    tap("Help");
    tap("Feedback");

    refuse("FeedBack_add", "8010");
    type(kFeedbackField, "0123456789");
    tap("Send");
    // The nine characters typed before are not part of the text, so changing the page has cleared
    // them. After a refusal the text stays in the field for another try.
    EXPECT_THAT(sent("FeedBack_add"), ElementsAre(R"({"content":"0123456789"})"));
    EXPECT_THAT(texts(), Contains("0123456789"));
    tap("Clear");
    EXPECT_THAT(texts(), Contains(kFeedbackField));
}

TEST_F(SettingTest, ATextFieldIsLimitedAndMayLackAPlaceholder) {
    // A null placeholder has to become an empty one, since a std::string may not be built from a
    // null pointer.
    auto field = MyTextFieldTTF::textFieldWithPlaceHolder(nullptr, {200, 40}, 0, "Arial", 13.9f);
    EXPECT_EQ(field->getPlaceHolder(), "");
    EXPECT_EQ(field->getMaxLength(), 102);
}

}  // namespace
