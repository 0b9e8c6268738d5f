/*
 * Sends requests through the game server's HttpClient to a local server and checks both
 * directions: the addresses and JSON parameters that go out, and what the caller, the models, the
 * scripts and the player get back. A test mostly prepares the answer to a request named like
 * "Mall_get", sends it, lets settle() finish the traffic and then looks at sent(), at the Caller's
 * records and at the stage. Lost requests take a path of their own: a notification, a question to
 * the player and a retry, which depends on whether the server may already have acted.
 */
#include "network/HttpClient.h"

#include "ResourceKeys.h"
#include "core/Values.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "model/battle/BattleModel.h"
#include "model/user/UserModel.h"
#include "net/WebClient.h"
#include "network/BusyLayer.h"
#include "support/BattleRecord.h"
#include "support/FeatureTest.h"
#include "utils/Cipher.h"
#include "utils/Json.h"
#include "utils/Notification.h"
#include "utils/SystemUtil.h"

using namespace std::string_literals;
using namespace testing;

namespace {

// Answers come through the callback and failures through a notification. A refusal with an error
// code thus counts as an answer, while a request still waiting for its retry leaves no answer at
// all.
struct Caller : eng::Object {
    std::vector<Json::Value> requests, answers;
    int failures = 0;
    void onAnswer(const Json::Value& request, const Json::Value& answer) {
        requests.push_back(request);
        answers.push_back(answer);
    }
    // Counts notifications, not requests: one can stand for several lost requests.
    void onFailure() { ++failures; }
    void forget() {
        requests.clear();
        answers.clear();
        failures = 0;
    }
};

struct HttpClientTest : FeatureTest {
    HttpClientTest() {
        NotificationCenter::sharedNotificationCenter()->addObserver(caller.get(), &Caller::onFailure,
                                                                    "request failed");
    }
    static bool isBusy() { return gameServer()->getBusyLayer()->isVisible(); }
    static int level() { return models()->getUserModel()->getUserInfo()->getUserLv(); }
    // Needs at least one answer, as back() on an empty vector is undefined. An empty result means
    // that the answer handed over carries no code.
    std::string lastCode() const { return JsonView(caller->answers.back())["code"].text(); }
    std::string lastTarget() { return server().targets().back(); }

    eng::Ref<Caller> caller = eng::Ref<Caller>::adopt(new Caller);
    // Built from the caller, which therefore has to be declared before it.
    AnswerCallback hear{caller.get(), &Caller::onAnswer};
    HttpClient& client = *gameServer();
    const std::string version = "v=" + SystemUtil::getVersion();
};

}  // namespace

TEST(json_serializer, WritesKeysAndValuesInTurn) {
    json_serializer params;
    EXPECT_EQ(params.toString(), "{}");
    // The stream takes keys and values in turn. The -1 goes out as its unsigned 32-bit value
    // 4294967295, the keys come out sorted, and the repeated "tid" leaves a single entry.
    params << "tid" << 1u << "sRank" << -1 << "name"
           << "a \"b\""
           << "tid" << true;
    EXPECT_EQ(params.toString(), "{\"name\":\"a \\\"b\\\"\",\"sRank\":4294967295,\"tid\":1}\n");
    // The slash and the tilde stay as they are; the accented letter becomes its two UTF-8 bytes.
    EXPECT_EQ(urlEncode("a b/é~\n"), "a%20b/%C3%A9~%0A");
}

TEST_F(HttpClientTest, TheAddressHoldsActionAndParameters) {
    // The ampersand, equals sign and percent sign in the name must be escaped, or the name would
    // break up the query. Written parameters end with a line feed, seen as %0A, which the empty
    // "{}" of the second request lacks.
    client.guildCreate("a&b=5% 龍");
    client.guildGet();
    settle();
    const std::string end = "&" + version + "&sys=android";
    EXPECT_THAT(server().targets(),
                IsSupersetOf(
                    {"/world/1/"
                     "interface.php?s=Guild&m=create&a=%7B%22name%22%3A%22a%26b%3D5%25%20%E9%BE%8D%22%7D%0A" +
                         end,
                     "/world/1/interface.php?s=Guild&m=get&a=%7B%7D" + end}));
}

TEST_F(HttpClientTest, EveryKindOfParameterAndFlag) {
    eng::Array mixed;
    // The number does not fit into a signed 32-bit integer and is held as -294967296. It has to
    // reach the server as 4000000000 again. The text after it is no number and is left out of the
    // list.
    mixed.add(eng::Integer::create(int32_t(4000000000)));
    mixed.add(eng::String::create("no number"));
    mixed.add(eng::Integer::create(4));
    const Json::Value ids = parseJson("[5,6]");
    // kBusy means that the overlay shows while the request is under way, kSaves that the script
    // hook is told to save. The two are independent, so each is checked for itself.
    enum Flags { kBusy = 1, kSaves = 2, kBoth = 3 };
    // Some rows differ in a single argument to show a choice. Ranks 5 and 9 challenge, while 9 and
    // 9 go to challengeLoser. A null name is left out by finishRookie but sent as an empty text by
    // useItem, and a null mail list becomes an empty array.
    const struct {
        std::function<void()> send;
        const char *request, *parameters;
        int flags;
    } cases[] = {
        {[&] { client.jiwuEquip(-1, 7); }, "Jw_equip", R"({"id":4294967295,"wid":7})", kBoth},
        {[&] { client.getItems(hear, false); }, "Item_getItems", "{}", kBusy},
        {[&] { client.chatGetWorld(9); }, "Chat_getWorld", R"({"id":9})", kSaves},
        {[&] { client.wish(mixed, true); }, "Wish_wish", R"({"isTen":1,"wishes":[4000000000,4]})", kBoth},
        {[&] { client.deleteMail(nullptr); }, "Mail_deleteMail", R"({"mailId":[]})", kBoth},
        {[&] { client.improveDestinys(1, ids, {}); }, "Destiny_improve",
         R"({"id":1,"souls":null,"warriors":[5,6]})", kBusy},
        {[&] { client.useItem(2, 5, nullptr); }, "Item_useItem",
         R"({"id":2,"newName":"","noSort":1,"num":5})", kBoth},
        {[&] { client.finishRookie(3, 0); }, "Rookie_finish", R"({"id":3})", kBoth},
        {[&] { client.finishRookie(3, "Ann"); }, "Rookie_finish", R"({"id":3,"name":"Ann"})", kBoth},
        {[&] {
             // Both lists end up in one array with an object for each id. The value tells them
             // apart: 1 for the first list, 2 for the second.
             client.burn({7, 4000000000}, {4});
         },
         "RefiningNew_burned", R"({"wids":[{"7":1},{"4000000000":1},{"4":2}]})", kBoth},
        {[&] { client.deleteFriend(12); }, "Friend_deleteFriends", R"({"fid":12,"fids":[12]})", kBoth},
        {[&] { client.unDress(8, hear, false, false); }, "Warrior_setDress", R"({"dressId":0,"wid":8})", 0},
        {[&] { client.chPvpTarget(1, 5, 9); }, "Challenge_challenge", R"({"sRank":9,"tRank":5,"tid":1})",
         kBoth},
        {[&] { client.chPvpTarget(1, 9, 9); }, "Challenge_challengeLoser", R"({"sRank":9,"tRank":9,"tid":1})",
         kBoth},
        {[&] { client.towerFight(2); }, "Tower_fight", R"({"lv":2})", kBusy},
        {[&] { client.getCupMatchReplay(8, 1, hear, false); }, "Cup_mRep", R"({"finalNum":8,"mid":1})",
         kSaves},
        {[&] {
             // Each pair becomes an object of its own, so the order of the formations is kept.
             client.getExpeditionBattle(2, {{1, 70}, {3, 71}});
         },
         "ConsciousExpedition_battle", R"({"formations":[{"1":70},{"3":71}],"match_id":2})", kBoth},
    };
    // The wire is under test here, not what the features make of an answer.
    run("saves = nil GameManager:sharedGameManager():getHttpClient():setHttpHandler(function(_, _, save) "
        "saves = save end)");
    for (const auto& [send, request, parameters, flags] : cases) {
        SCOPED_TRACE(request);
        refuse(request, "0001");
        send();
        // Has to be read before settle(), because the overlay goes away with the answer.
        EXPECT_EQ(isBusy(), bool(flags & kBusy));
        settle();
        EXPECT_FALSE(isBusy());
        ASSERT_THAT(sent(request), Not(IsEmpty()));
        // Rookie_finish occurs twice in the table and sent() keeps earlier requests, so the last
        // one is the one to compare.
        EXPECT_EQ(sent(request).back(), parameters);
        EXPECT_THAT(run("print(saves)"), ElementsAre(flags & kSaves ? "true" : "false"));
    }
}

TEST_F(HttpClientTest, WhatFailsBehindTheOverlayWaitsForARetry) {
    // Every body holds a good answer, so that only the transport can be what fails.
    const std::pair<const char*, TestServer::Answer> failures[] = {
        {"status 500", {500, ServerClock::answer("0000", "{}")}},
        {"cut body", {.body = ServerClock::answer("0000", "{}"), .cutAt = 9}},
        {"time-out", {.body = ServerClock::answer("0000", "{}"), .delay = 10}},
    };
    for (const auto& [name, failure] : failures) {
        SCOPED_TRACE(name);
        caller->forget();
        server().answerRaw("Mall_get", failure);
        // Only the delayed case gets the short timeout, 1 against a delay of 10. The WebClient is
        // shared, so the long timeout has to be back before the retry.
        eng::WebClient::shared()->setTimeout(failure.delay ? 1 : 60);
        client.getProducts(hear);
        settle();
        EXPECT_FALSE(isBusy());
        EXPECT_EQ(caller->failures, 1);
        EXPECT_THAT(caller->answers, IsEmpty());
        EXPECT_TRUE(stage.find("The server cannot be reached. Try again?"));

        // A slow answer keeps the retry under way long enough to see the overlay again.
        answerSlowly("Mall_get");
        eng::WebClient::shared()->setTimeout(60);
        stage.tap("OK");
        EXPECT_TRUE(isBusy());
        settle();
        ASSERT_THAT(caller->answers, SizeIs(1));
        EXPECT_EQ(lastCode(), "0000");
    }
}

TEST_F(HttpClientTest, OneWordCoversAllFailuresAndEqualRequestsAreRepeatedOnce) {
    for (const char* request : {"Mall_get", "Mail_getNew", "Chat_getWorld"}) lose(request);
    client.getProducts(hear);
    client.doRequset(hear, true, "Mail", "getNew", true);
    client.getProducts(hear);
    // This one runs without the overlay, so its loss is not kept for a retry and it stays at one
    // sending.
    client.chatGetWorld(1);
    settle();
    EXPECT_EQ(caller->failures, 1);

    // Only this request can succeed now; the mail request is lost again and brings the second
    // notification.
    answer("Mall_get", "{}");
    client.retryFailedRequest();
    settle();
    EXPECT_EQ(caller->failures, 2) << "one has failed again";
    // Drops what waits for a retry, so the next call sends nothing.
    client.reset();
    client.retryFailedRequest();
    settle();
    // Two equal requests went out at first and a single retry stood for both, which makes three.
    EXPECT_THAT(sent("Mall_get"), SizeIs(3));
    EXPECT_THAT(sent("Mail_getNew"), SizeIs(2));
    EXPECT_THAT(sent("Chat_getWorld"), SizeIs(1));
}

TEST_F(HttpClientTest, ADeedIsRepeatedOnlyWhenTheServerCannotHaveHeardOfIt) {
    // No server answers at this address, so the deed cannot have been done and may be sent again.
    // The one sending counted below is the retry.
    talkTo("http://127.0.0.1:1");
    client.guildSign(hear);
    settle();
    talkTo(server().address());
    tap("OK");
    EXPECT_THAT(sent("Guild_sign"), SizeIs(1));
    EXPECT_EQ(lastCode(), "0000");
    EXPECT_THAT(sent("System_init"), IsEmpty());

    // This time the server receives the request and only the answer is lost. Signing again might
    // do it twice, so OK asks for System_init instead and the caller gets an answer without a
    // code. Mall_get merely reads and is repeated as usual.
    lose("Guild_sign");
    lose("Mall_get");
    client.guildSign(hear);
    client.getProducts();
    settle();
    answer("Mall_get", "{}");
    tap("OK");
    EXPECT_THAT(sent("Guild_sign"), SizeIs(2));
    EXPECT_EQ(lastCode(), "") << "who waits for it need not wait for ever";
    EXPECT_THAT(sent("Mall_get"), SizeIs(2));
    EXPECT_THAT(sent("System_init"), SizeIs(1));
}

TEST_F(HttpClientTest, ABattleRecordIsKnownByItsFrame) {
    // A battle answer begins with the length of its record in two bytes, low byte first; the
    // record follows, and then the JSON text. The bytes 10 and 01 (hex) give 272, and a length of
    // zero means no record.
    const std::string good = ServerClock::answer("0000", R"({"note":"no error"})");
    // A refusal may come without that frame. Its first two characters, a brace and a quote, read
    // as the length 0x227b or 8827, and 9000 letters make the body long enough for that to look
    // possible.
    const std::string refusal = ServerClock::answer("0007", '"' + std::string(9000, 'x') + '"');
    // A wrong length moves the start of the JSON text: 2 leaves the "c" in front of it, and 4
    // swallows its opening brace.
    const struct {
        const char* name;
        std::string body;
        const char* code;
    } cases[] = {
        {"272 bytes", "\x10\x01"s + std::string(272, '\0') + good, "0000"},
        {"no record", "\0\0"s + good, "0000"},
        {"a bare refusal", ServerClock::answer("0007", "null"), "0007"},
        {"one so long that its first bytes pass for a length", refusal, "0007"},
        {"a length beyond the body", "\xff\xff"s + good, ""},
        {"a length too small", "\2\0abc"s + good, ""},
        {"a length too large", "\4\0abc"s + good, ""},
        {"no JSON", "<html>Fatal error</html>", ""},
        {"one byte", "\1", ""},
        {"nothing", "", ""},
    };
    expectError("not a JSON text");
    expectError("vec empty");
    for (const auto& [name, body, code] : cases) {
        SCOPED_TRACE(name);
        caller->forget();
        answerRaw("Cup_process", body);
        client.doBattleRequset(hear, true, "Cup", "process", {}, true);
        settle();
        EXPECT_FALSE(isBusy());
        // An unreadable answer still calls back once, with an empty code, so nobody is left
        // waiting.
        ASSERT_THAT(caller->answers, SizeIs(1));
        EXPECT_EQ(lastCode(), code);
        EXPECT_EQ(stage.find("The server's answer could not be read.") != nullptr, lastCode().empty());
        // Lets the message of this case go before the next one looks for its own.
        pass(5);
    }
}

TEST_F(HttpClientTest, ADeedWhoseAnswerCannotBeReadMayHaveBeenDone) {
    expectError("not a JSON text");
    // Twenty characters break off in the middle of the JSON text. The two bodies after it are
    // valid JSON but hold no code, which counts as unreadable as well.
    const std::string cut = ServerClock::answer("0000", "{}").substr(0, 20);
    size_t fights = 0;
    for (const std::string& body : {"<br>Fatal"s, cut, "{}"s, "\0\0{}"s}) {
        SCOPED_TRACE(body);
        caller->forget();
        answerRaw("Test_fight", body);
        client.doBattleRequset(hear, true, "Test", "fight", {}, true);
        settle();
        // The caller hears nothing until the player has tapped OK. The fight is then not sent
        // again: each round adds one sending and one System_init.
        EXPECT_THAT(caller->answers, IsEmpty());
        tap("OK");
        EXPECT_THAT(sent("Test_fight"), SizeIs(++fights));
        EXPECT_THAT(sent("System_init"), SizeIs(fights));
        EXPECT_EQ(lastCode(), "");
    }
    client.doBattleRequset(hear, true, "Test", "fight", {}, false);
    settle();
    // Both counts include the last round of the loop. This request adds an answer, but no failure.
    EXPECT_EQ(caller->failures, 1) << "without the overlay nobody is asked";
    EXPECT_THAT(caller->answers, SizeIs(2));
}

TEST_F(HttpClientTest, ALostBattleIsRepeatedAsABattle) {
    talkTo("http://127.0.0.1:1");
    client.doBattleRequset(hear, true, "Test", "fight", {}, true);
    settle();
    talkTo(server().address());
    // The zero byte and the byte ff show that the record survives the retry as binary data. The
    // level proves that the JSON text behind it was read, too.
    const std::string name = "\0\xff error in a name"s;
    answerBattle("Test_fight", BattleRecord().force({.name = name}).text(), R"({"user":{"lv":12}})");
    client.retryFailedRequest();
    settle();
    EXPECT_EQ(battles()->getBattleInfo()->forces->at<battle::BattleForce>(0)->name, name);
    EXPECT_EQ(level(), 12);
}

TEST_F(HttpClientTest, ScriptsSendAndHear) {
    answerBattle("Test_fight", "abc", "1");
    answerRaw("Test_empty", "");
    expectError("not a JSON text");
    // Of the three flags after the parameters, the middle one comes back to the listeners as
    // "save". The 23 characters kept of an answer reach just to the end of its data, 1.
    run(R"lua(heard = {}
        local function listener(name)
            return function(request, answer, save)
                local named = request:match('"uuid":%d+},"sm":"(.-)"')
                table.insert(heard, table.concat({name, named, answer:sub(1, 23), tostring(save)}, " "))
            end
        end
        client = GameManager:sharedGameManager():getHttpClient()
        client:setHttpHandler(listener("hook"))
        client:requestFromLua(listener("own"), "Test", "fight", '{"b": 1, "a": 2}', true, false, true)
        client:requestFromLua(listener("own"), "Test", "empty", '{}', false, true, false))lua");
    settle();
    // 0 is no function.
    run("client:setHttpHandler(0) client:requestFromLua(0, 'Test', 'unheard', '{}', false, true, false)");
    client.doRequset(hear, true, "Test", "unheard", true);
    settle();
    // The script's text goes out as written, neither sorted nor stripped of its blanks.
    EXPECT_THAT(sent("Test_fight"), ElementsAre(R"({"b": 1, "a": 2})"));
    // The hook hears of an answer before the request's own function does. The record "abc" has
    // been taken off by then, and an empty body arrives as an empty text, hence the two blanks.
    EXPECT_THAT(run("for _, line in ipairs(heard) do print(line) end"),
                ElementsAre(R"(hook Test_fight {"code":"0000","data":1 false)",
                            R"(own Test_fight {"code":"0000","data":1 false)", "hook Test_empty  true",
                            "own Test_empty  true"));
    // With its scripts the function goes, too: nobody calls it any more.
    run("client:setHttpHandler(print)");
    GameManager::sharedGameManager()->initScriptEngine();
    client.doRequset(hear, true, "Test", "unheard", true);
    settle();
}

TEST_F(HttpClientTest, AccountPagesKeepTheirSecrets) {
    const std::string query = "u=ann&p=secret99", params = "%7B%22p%22%3A%22secret99%22%7D%0A";
    const std::string sys = "&sys=android";
    // The name is what the callback gets as its request, in place of the parameters with the
    // password in them. The addresses differ in their ends: not all of them carry the version and
    // the system.
    const struct {
        std::function<void()> send;
        std::string target;
        const char* name;
    } cases[] = {
        {[&] { client.login(query, hear); }, "login2.php?" + query + "&" + version + sys, "login"},
        {[&] { client.loginSetTokken(query, hear); }, "login_cb2.php?" + query + "&" + version,
         "loginSetTokken"},
        {[&] { client.resetPass(query, hear); }, "resetpw.php?" + query + "&" + version, "login"},
        {[&] { client.registerUser(query, hear); }, "register.php?" + query + "&" + version, "login"},
        {[&] {
             client.bindAccount(hear, {{"p", "secret99"}});
         },
         "interface.php?s=UserRegister&m=bindAccount&a=" + params + "&" + version + sys, "login"},
        {[&] { client.getMyServerList("{\"p\":\"secret99\"}\n", hear); },
         "interface.php?s=UserServer&m=get&a=" + params + sys, "getMyServerList"},
    };
    for (const auto& [send, target, name] : cases) {
        send();
        settle();
        EXPECT_THAT(lastTarget(), EndsWith("/" + target));
        EXPECT_EQ(caller->requests.back(), name);
    }
    lose("register.php");
    client.registerUser(query, hear);
    settle();
    // The loss has to be logged, but without the query that holds the password.
    EXPECT_THAT(logged(), AllOf(HasSubstr("response failed"), Not(HasSubstr("secret99"))));

    lose("checkMaint.php");
    client.reset();
    client.checkMaint();
    EXPECT_FALSE(isBusy());
    settle();
    // A lost maintenance check shows no overlay and sends no notification.
    EXPECT_EQ(caller->failures, 1) << "only the registration";
}

TEST_F(HttpClientTest, RawPagesAreWrappedAndNotDispatched) {
    // An array or object is taken over as the data; everything else is wrapped in Base64. "7ab"
    // and "7" with a zero byte begin like a number, so the whole body has to be judged, and the
    // zero byte must not end it.
    const std::pair<std::string, const char*> cases[] = {
        {"[1,2]\n", "[1,2]"},
        {R"({"user":{"lv":44}})", R"({"user":{"lv":44}})"},
        {"abc", R"({"data":"YWJj"})"},
        {"7ab", R"({"data":"N2Fi"})"},
        {"7\0b"s, R"({"data":"NwBi"})"},
    };
    for (const auto& [body, data] : cases) {
        answerRaw("files.txt", body);
        client.getFileVersion(hear, server().address() + "/files.txt");
        settle();
        EXPECT_EQ(writeJson(caller->answers.back()), R"({"code":"0000","data":)"s + data + ",\"ts\":0}\n");
    }
    // The second page looks like a level change, but raw data must not reach the models.
    EXPECT_NE(level(), 44);
    client.getVersion(hear);
    settle();
    EXPECT_THAT(lastTarget(), AllOf(HasSubstr("/version.php?p="), EndsWith("&s=android&" + version)));
}

TEST_F(HttpClientTest, AShareIsSignedWithThePlayerAndTheSalt) {
    give(R"({"user":{"uid":42}})");
    client.activityShare();
    settle();
    // The salt is a string literal, so the compiler joins it to "42", the player's uid. With a
    // text, as in the script call below, that text stands between the two.
    EXPECT_THAT(sent("Activity_share"),
                ElementsAre(R"({"sign":")" + md5("42" SHARE_SALT) + R"(","ts":1700049600})"));
    EXPECT_THAT(run("print(GameManager:sharedGameManager():getHttpClient():getShareSign('x'))"),
                ElementsAre(md5("42x" SHARE_SALT)));
    EXPECT_THAT(logged(), Not(HasSubstr(SHARE_SALT)));
}
