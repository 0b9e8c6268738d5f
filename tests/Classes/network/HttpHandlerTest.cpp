/*
 * Checks how HttpHandler spreads an answer over its rows, which are keyed by data key, by request
 * or by error code. The fixture adds rows that write their calls into one list, so a test sees
 * which ran and in what order. Answers are fed in with answer() and refuse(), without a server.
 */
#include "network/HttpHandler.h"

#include "common/LogCatcher.h"
#include "core/Values.h"
#include "model/battle/BattleModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "network/answers/Answers.h"
#include "support/ModelTest.h"

using namespace answers;
using namespace testing;

namespace {

struct HttpHandlerTest : ModelTest {
    HttpHandlerTest() {
        for (auto row :
             {onData("alpha", note("alpha")), onData("Zeta", note("Zeta")), onData("omega", note("omega")),
              onRequest("Test_go", "alpha", note("request")), onError("0007", note("error"))})
            gameServer()->getHttpHandler()->add(row);
    }
    HttpHandler::Handler note(std::string name) {
        return [=, this](JsonView request, JsonView data) {
            // Where the data has no text of its own, as with an error, its code is noted: "error 5
            // 0007".
            calls.push_back(name + " " + request["id"].text() + " " + data.text(data["code"].text()));
        };
    }
    std::vector<std::string> calls;
};

}  // namespace

TEST_F(HttpHandlerTest, DataKeysRunBackwardsAndThenTheRequest) {
    // Keys sort by byte, capitals first, so backwards "omega" precedes "alpha" and "Zeta" comes
    // last. "zeta" has no row and is passed over. The request's row names "alpha" and gets that
    // value, 1.
    answer("Test_go", R"({"alpha":1,"omega":2,"Zeta":3,"zeta":4,"user":{"lv":9}})", R"({"id":5})");
    EXPECT_THAT(calls, ElementsAre("omega 5 2", "alpha 5 1", "Zeta 5 3", "request 5 1"));
    EXPECT_EQ(models()->getUserModel()->getUserInfo()->getUserLv(), 9);
}

TEST_F(HttpHandlerTest, WithoutAutoSaveOnlyTheRequestAndTheFatesCount) {
    // The false keeps the data rows from running, so "alpha" is noted by the request's row alone.
    gameServer()->doRequset(nullptr, false, "Test", "go", true);
    EXPECT_THAT(sent(), ElementsAre("Test_go {}"));
    answer("Test_go", R"({"alpha":1,"isShowFateAnimation":true})");
    EXPECT_THAT(calls, ElementsAre("request  1"));
    EXPECT_TRUE(battles()->getShowFateAni());
}

TEST_F(HttpHandlerTest, AnErrorRunsItsHandlerOrShowsItsTip) {
    // Code 0007 has a tip as well, but its handler goes first. Of two equal codes the later row
    // counts, and "8" is not "0008".
    table("data/errorcode/error_tips", "code|tip\n0007|Seven\n0008|Old\n0008|Eight\n8|Other\n");
    pass(90);
    refuse("Test_go", "0007", R"({"id":5})");
    refuse("Test_go", "0008");
    EXPECT_THAT(calls, ElementsAre("error 5 0007"));
    EXPECT_THAT(tips(), ElementsAre("Eight"));
    EXPECT_EQ(answerTime(), kNoon + 90);
}

TEST_F(HttpHandlerTest, ARefusalAsksAnewButNotOnceMoreWhenThatIsRefusedToo) {
    for (const char* code : {"1306", "3501", "3510", "3531", "4312", "4402", "4404", "4407"}) {
        SCOPED_TRACE(code);
        refuse("Test_go", code);
        const std::vector<std::string> asked = sent();
        EXPECT_THAT(asked, Not(IsEmpty()));
        // Refusing the follow-up requests with the same code must send nothing, or the two would
        // ask each other for ever.
        for (const std::string& request : asked) refuse(request.substr(0, request.find(' ')), code);
        EXPECT_THAT(sent(), IsEmpty());
        refuse("Test_go", code);
        EXPECT_EQ(sent(), asked);
        // Leaves nothing open for the next code.
        for (const std::string& request : asked) answer(request.substr(0, request.find(' ')), "{}");
    }
}

TEST_F(HttpHandlerTest, RewardsAreAnnouncedByTheNumberOfTheirRequest) {
    gameServer()->getHttpHandler()->add(onRequest("Test_win", [](JsonView request, JsonView) {
        startBattle(battle::kSkipNotInTower);
        showDrops(request);
    }));
    int uuid = answer("Test_win", "{}");
    EXPECT_THAT(posts(), ElementsAre("start battle", "show drops"));
    EXPECT_EQ(posted<eng::Integer>("start battle")->get(), 2);
    // The drops carry the number of the request that won them.
    EXPECT_EQ(posted<eng::Integer>("show drops")->get(), uuid);
}

TEST_F(HttpHandlerTest, NoKeyHasTwoRows) {
    LogCatcher log;
    auto handler = eng::create<HttpHandler>();
    EXPECT_THAT(log.take(), IsEmpty()) << "two files of answers/ claim one key";
    // The key is taken among the data keys; requests have keys of their own, so the same word is
    // free there.
    EXPECT_FALSE(handler->add(onData("user", [] {})));
    EXPECT_TRUE(handler->add(onRequest("user", [] {})));
}
