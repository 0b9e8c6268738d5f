/*
 * Runs the game's servers inside the test over a temporary folder and speaks to them by HTTP as a
 * phone does. get() sends the current cookie and keeps a new one, ask() parses the body into
 * answer and returns its code, and act() and logIn() build their queries on top of that. restart()
 * starts new servers over the same data, which separates what was saved from what lived in memory.
 * Where HTTP shows too little, tests run Lua in the servers' rules or read the saved files.
 */
#include "server/Servers.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include <ctime>

#include "Java.h"
#include "common/TestFolder.h"
#include "core/Text.h"
#include "server/Storage.h"
#include "utils/Cipher.h"
#include "utils/Json.h"

using testing::HasSubstr;
using testing::Not;

namespace {

struct ServersTest : testing::Test {
    ServersTest() { restart(); }
    void restart() {
        // Assigning directly would start the new servers while the old ones still run over the
        // same folder. This line ends the old ones first.
        servers = nullptr;
        servers = Servers::start(programFolder() + "resources/", folder / "data");
    }

    /// The body, or the status when that is not 200.
    std::string get(const std::string& path, const httplib::Params& query = {}) {
        // The client is new for each request, so the cookie is all that ties two requests
        // together. Swapping the cookie is therefore enough to play another phone.
        auto result = httplib::Client(servers->address()).Get(path, query, {{"Cookie", cookie}});
        // Without a connection there is no response to look into; these words then show up in the
        // failed comparison.
        if (!result) return "no answer";
        if (result->has_header("Set-Cookie")) cookie = result->get_header_value("Set-Cookie");
        return result->status == 200 ? result->body : std::to_string(result->status);
    }
    /// The code of the answer.
    std::string ask(const std::string& path, const httplib::Params& query = {}) {
        answer = parseJson(get(path, query));
        return answer["code"].asString();
    }
    // The parameters are JSON text within the query, and the path chooses world 2. Tests of world
    // 1 have to call ask() themselves.
    std::string act(const char* module, const char* action, const std::string& parameters = "{}") {
        return ask("/game/2/interface.php", {{"s", module}, {"m", action}, {"a", parameters}});
    }
    std::string logIn(const std::string& name, const char* password) {
        return ask("/game/2/desktop/login2.php", {{"u", name}, {"p", password}});
    }

    // Declared before the servers and so destroyed after them: they end while their folder still
    // exists.
    TestFolder folder;
    std::unique_ptr<Servers> servers;
    std::string cookie;
    // Each ask() overwrites this. Copy what a test needs after its next request.
    Json::Value answer;
};

}  // namespace

TEST_F(ServersTest, AccountsOutliveARestartAndLoginsDoNot) {
    EXPECT_EQ(act("System", "syncTime"), "9000");
    // Each refusal has its code: 8006 for two passwords that differ, 8003 for a name already
    // taken, 8001 for an unknown name and 8002 for a wrong password.
    EXPECT_EQ(act("UserRegister", "regVemora", R"({"un":"plum","p":"s3cret&","rp":"other"})"), "8006");
    EXPECT_EQ(act("UserRegister", "regVemora", R"({"un":"plum","p":"s3cret&","rp":"s3cret&"})"), "0000");
    EXPECT_EQ(act("UserRegister", "regVemora", R"({"un":"plum","p":"x","rp":"x"})"), "8003");
    EXPECT_EQ(logIn("crane", "s3cret&"), "8001");
    EXPECT_EQ(logIn("plum", "wrong"), "8002");
    EXPECT_EQ(logIn("plum", "s3cret&"), "0000");
    // With the clock set by hand, the time stamp in the answer can be compared exactly.
    servers->rules().setTime(1700000000);
    EXPECT_EQ(act("User", "registerToPlat"), "0000");
    EXPECT_EQ(answer["ts"].asUInt(), 1700000000u);
    // The & is left out of the search, so that an escaped spelling of it could not hide the
    // password.
    EXPECT_THAT(*storage::read(folder / "data/accounts.json"), Not(HasSubstr("s3cret")));

    restart();
    // The old cookie is still sent, but the session behind it ended with the restart. The account
    // did not: the wrong old password below gets 8002, not the 8001 of an unknown name.
    EXPECT_EQ(act("System", "syncTime"), "9000");
    EXPECT_EQ(act("UserRegister", "resetVemoraPassword", R"({"un":"plum","op":"no","p":"n","rp":"n"})"),
              "8002");
    EXPECT_EQ(act("UserRegister", "resetVemoraPassword", R"({"un":"plum","op":"s3cret&","p":"n","rp":"n"})"),
              "0000");
    EXPECT_EQ(logIn("plum", "n"), "0000");
    // The list names the worlds in which the account has a player. It has one in world 2 from
    // registerToPlat before the restart, so that was saved too.
    act("UserServer", "get", R"({"platId":"plum"})");
    EXPECT_EQ(writeJson(answer["data"]), "{\"servers\":[2]}\n");
}

TEST_F(ServersTest, AGuestComesBackAndKeepsThePlayerUnderAName) {
    ASSERT_EQ(ask("/game/2/desktop/guess_login.php"), "0000");
    const std::string guest = answer["data"]["plat_id"].asString();
    // Gives the guest a player in world 2, which must turn up under the name "ash" further down.
    act("User", "registerToPlat");
    ask("/game/2/desktop/guess_login.php", {{"u", guest}});
    EXPECT_EQ(answer["data"]["plat_id"], guest);
    // Taking the cookie away makes the next login come from a phone without a session. The first
    // phone's cookie is kept to be put back later.
    const std::string onFirstPhone = std::exchange(cookie, "");
    EXPECT_EQ(logIn(guest, ""), "0000");
    const std::string onSecondPhone = std::exchange(cookie, onFirstPhone);
    // The login on the second phone has taken the player over, so the first phone's session is
    // refused.
    EXPECT_EQ(act("User", "registerToPlat"), "9000") << "he plays on another phone";
    cookie = onSecondPhone;
    EXPECT_EQ(logIn(guest, ""), "0000");
    // The login may have brought a new cookie. Putting the former one back acts as if that answer
    // had never arrived, and the phone must still be able to play on with it.
    cookie = onSecondPhone;
    EXPECT_EQ(act("User", "registerToPlat"), "0000") << "the answer to a second login was lost";

    EXPECT_EQ(
        act("UserRegister", "bindAccount", R"({"guessId":")" + guest + R"(","un":"ash","p":"a","rp":"a"})"),
        "0000");
    act("UserServer", "get", R"({"platId":"ash"})");
    EXPECT_EQ(answer["data"]["servers"][0], 2);
    // The request carries no password, so it must lead to a fresh guest and not into the account
    // of that name.
    ask("/game/2/desktop/guess_login.php", {{"u", "ash"}});
    EXPECT_NE(answer["data"]["plat_id"], "ash") << "a named account is no guest";
}

TEST_F(ServersTest, AFinishedTutorialStepStaysAsItWas) {
    ask("/game/1/desktop/guess_login.php");
    // act() speaks to world 2, while this test plays in world 1.
    auto rookie = [&](const char* action, const char* parameters) {
        return ask("/game/1/interface.php", {{"s", "Rookie"}, {"m", action}, {"a", parameters}});
    };
    EXPECT_EQ(rookie("finish", R"({"id":1000,"name":"Plum"})"), "0000");
    // As long as no later step is finished, sending a step again carries it out anew, so the name
    // changes from Plum to Ash.
    EXPECT_EQ(rookie("finish", R"({"id":1000,"name":"Ash"})"), "0000") << "the first answer was lost";
    EXPECT_EQ(rookie("finish", R"({"id":1010})"), "0000");
    // Step 1010 has been finished since. The repetition still gets 0000, so the phone can go on,
    // but Crane is not taken over and lastStep does not fall back to 1000.
    EXPECT_EQ(rookie("finish", R"({"id":1000,"name":"Crane"})"), "0000");
    EXPECT_EQ(answer["data"]["user"]["name"], "Ash");
    rookie("get", "{}");
    EXPECT_EQ(answer["data"]["lastStep"], 1010);
}

TEST_F(ServersTest, OnlyActionsThatSucceedAreSaved) {
    // Placing the module in package.loaded lets the server find it without a file. It raises the
    // count before it refuses or fails, so a change that was wrongly kept would show in a later
    // count.
    servers->rules().run(R"(package.loaded["modules.Test"] = {count = function(player, a)
        player.count = (player.count or 0) + 1
        if a.refuse then require "refuse" "badName" end
        if a.fail then error("on purpose") end
        return {count = player.count, cost = require("tables").row("data/local", "Time_Second").text}, a.record
    end})");
    ask("/game/2/desktop/guess_login.php");
    EXPECT_EQ(act("Test", "count", R"({"refuse":1})"), "8004");
    // An error in the rules gives the status 500, while a refusal is an ordinary answer with a
    // code.
    EXPECT_EQ(get("/game/2/interface.php", {{"s", "Test"}, {"m", "count"}, {"a", R"({"fail":1})"}}), "500");
    // An unknown action, an unknown module and a path that leads out of the modules get the same
    // code.
    for (auto [module, action] : {std::pair{"Test", "nothing"}, {"Nothing", "count"}, {"../json", "encode"}})
        EXPECT_EQ(act(module, action), "8000") << module;
    // This is the first call that succeeds, so the next one must show 2. Had the refused and the
    // failed call been saved, it would show 4.
    act("Test", "count");
    // A record precedes the JSON, led by its length in two bytes with the low one first: 3, 0,
    // then "abc". The explicit 5 is needed because the zero byte would otherwise end the string.
    EXPECT_THAT(
        get("/game/2/interface.php", {{"s", "Test"}, {"m", "count"}, {"a", R"({"record":"abc"})"}}),
        testing::StartsWith(std::string("\3\0abc", 5) +
                            R"({"code":"0000","data":{"cost":"s","count":2,"isShowFateAnimation":false})"));

    // The status belongs to one world: world 2 now refuses and shows 3 in the list, while world 1
    // goes on answering 0000.
    servers->rules().run("require('worlds')[2].status = 3");
    EXPECT_EQ(ask("/game/2/checkMaint.php"), "9005");
    EXPECT_EQ(ask("/game/1/checkMaint.php"), "0000");
    EXPECT_THAT(get("/account/server.php"), HasSubstr(R"({"id":2,"name":"Elder Peak","s":3,"sid":2})"));
}

TEST_F(ServersTest, OddParametersAreRefusedOrDoNoHarm) {
    // 999 lists, one inside the other, for code that descends into its parameters.
    const std::string deepestList = std::string(999, '[') + std::string(999, ']');
    const std::string oddities[] = {"null",     "true",   "-1", "1.5",      "1e300",
                                    R"("nan")", R"("1")", "{}", deepestList};
    // The @ marks the place of the odd value: {"num":@} with 1.5 becomes {"num":1.5}. Where it
    // stands twice, both places get the same value. Around it stand ordinary values, so that the
    // odd one is not refused for the sake of its neighbours.
    const struct {
        const char *module, *action, *parameters;
    } requests[] = {
        {"Mall", "buy", R"({"id":3,"num":@})"},
        {"Mall", "buy", R"({"id":@,"num":1})"},
        {"Mall", "buyPow", R"({"num":@})"},
        {"Item", "useItem", R"({"id":2001,"num":@})"},
        {"Item", "useItem", R"({"id":2008,"num":1,"newName":@})"},
        {"Chat", "getWorld", R"({"id":@})"},
        {"Chat", "chkNew", R"({"wLid":99,"cLid":@})"},
        {"Chat", "sendCross", R"({"msg":@})"},
        {"FeedBack", "add", R"({"content":@})"},
        {"Mail", "pickup", R"({"id":@})"},
        {"Mail", "deleteMail", R"({"mailId":@})"},
        {"Friend", "sendMail", R"({"friendId":@,"msg":"a"})"},
        {"Friend", "sendMail", R"({"friendId":1,"msg":@})"},
        {"Friend", "deleteMail", R"({"mailId":@})"},
        {"ExCode", "exchange", R"({"code":@})"},
        {"Rookie", "finish", R"({"id":@})"},
        {"Rookie", "finish", R"({"id":1,"name":@})"},
        {"Explore", "exec", R"({"mid":@})"},
        {"Explore", "cAward", R"({"cid":1,"vip":@})"},
        {"Activity", "lvUpAward", R"({"lv":@})"},
        {"Equip", "strengthen", R"({"id":@})"},
        {"Equip", "refine", R"({"equipId":193,"itemId":2072,"num":@})"},
        {"Equip", "upStar", R"({"equipId":190,"equips":@})"},
        {"Equip", "wash", R"({"equipId":193,"itemType":"common","itemCounts":@})"},
        {"Equip", "batchSell", R"({"ids":@})"},
        {"Jw", "equip", R"({"id":141,"wid":@})"},
        {"Formation", "join", R"({"wid":110,"id":@})"},
        {"Formation", "joinMaster", R"({"pos":@,"wid":110})"},
        {"Formation", "quickEquip", R"({"fid":1,"eids":@,"object":1})"},
        {"Formation", "getOtherFormation", R"({"uid":@})"},
        {"Alchemy", "equipAlchemyPill", R"({"aid":180,"fid":1,"pos":@})"},
        {"Warrior", "setDress", R"({"wid":101,"dressId":@})"},
        {"SuperWeapon", "buyPoint", R"({"num":@})"},
        {"MagicArray", "challenge", R"({"tRank":@})"},
        {"UserRegister", "regVemora", R"({"un":@,"p":"a","rp":"a"})"},
        {"Warrior", "enhance", R"({"wid":101,"iid":2110,"num":@})"},
        {"Warrior", "enhance", R"({"wid":101,"iid":@,"num":1})"},
        {"Warrior", "develop", R"({"wid":101,"type":@})"},
        {"Warrior", "confirmDev", R"({"wid":101,"act":@})"},
        {"Warrior", "inherit", R"({"fid":101,"tid":102,"type":@})"},
        {"Soul", "recruit", R"({"wid":@})"},
        {"Pet", "up", R"({"petId":101,"upPetIds":@})"},
        {"Pet", "up", R"({"petId":101,"upPetIds":[@]})"},
        {"RefiningNew", "burned", R"({"wids":@})"},
        {"RefiningNew", "burned", R"({"wids":[@,{"x":1},{"110":@}]})"},
        {"RefiningNew", "burnedPet", R"({"pets":[@]})"},
        {"RefiningNew", "auto", R"({"num":@})"},
        {"RefiningNew", "onkeyRefine", R"({"color":@})"},
        {"RefiningNew", "reborn", R"({"wid":@})"},
        {"Wish", "changeWarrior", R"({"wishes":@})"},
        {"Wish", "changeWarrior", R"({"wishes":[@]})"},
        {"Wish", "wish", R"({"wishes":[101],"isTen":@})"},
    };
    ask("/game/2/desktop/guess_login.php");
    // The same player goes through all the requests, so whatever one of them leaves in his data
    // meets the next.
    for (auto [module, action, parameters] : requests)
        for (const std::string& oddity : oddities) {
            // Names the request and the value in a failure. Nine characters are enough, and keep
            // the deep list short.
            SCOPED_TRACE(parameters + (" with " + oddity.substr(0, 9)));
            get("/game/2/interface.php",
                {{"s", module}, {"m", action}, {"a", eng::replaceAll(parameters, "@", oddity)}});
            // The answer itself does not matter, as both a refusal and a success are fine. What
            // counts is that the rules have nothing to complain about. Asking after each request
            // ties a complaint to its cause.
            EXPECT_THAT(servers->rules().takeComplaints(), testing::IsEmpty());
        }
    EXPECT_EQ(act("System", "init"), "0000");
    // The saved player is searched as text for traces of odd values: the fraction 1.5, a Lua table
    // or userdata turned into a string, or three opening brackets in a row.
    const std::string player = *storage::read(folder / "data/players/2-1.json");
    EXPECT_THAT(player, Not(testing::ContainsRegex("1\\.5|table: |userdata|\\[{3}")));
}

// Rivals are numbered 1 to 64 from strong to weak. Their levels start at 60 at most, never rise
// with the number and stay at 5 or above. Each has a name of his own, and asking for him twice
// must give the same line-up to the last byte, since he is encoded and compared as JSON.
TEST_F(ServersTest, RivalsArePeopleOfTheirOwn) {
    // A failed assert ends the chunk before its return, so the comparison with "nil" fails as
    // well. The last line tries the numbers 0 and 65, a string and a fraction; a rival found for
    // one of them would make the result something other than nil.
    EXPECT_EQ(servers->rules().run(R"(
        local rivals, profiles, json = require "rivals", require "profiles", require "json"
        local names, formerLevel = {}, 60
        for number = 1, 64 do
            local rival = rivals.get(number)
            local brief, told = profiles.brief(rival), profiles.lineUp(rival)
            assert(brief.uid == number and not names[brief.name], "somebody else")
            names[brief.name] = true
            assert(brief.lv <= formerLevel and brief.lv >= 5 and brief.lid == rival.formations[1].wid)
            formerLevel = brief.lv
            assert(#told.warriors >= 3 and #told.warriors == #told.natures and #told.equips == 4 * #told.warriors)
            assert(#told.pets == 2 and told.pets[1].hp > 0)
            assert(json.encode(told) == json.encode(profiles.lineUp(rivals.get(number))), "he has changed")
        end
        assert(profiles.fight(rivals.get(1)) > 5 * profiles.fight(rivals.get(64)))
        return tostring(rivals.get(0) or rivals.get(65) or rivals.get("1") or rivals.get(1.5))
    )"),
              "nil");
}

// The winner of match mid moves to match ceil(mid / 2) of the next round, into place 2 - mid % 2.
// So the winner of match 5 becomes the first player of match 3, and the winner of match 6 the
// second. The rounds count 64, 32 and so on down to 2, which is the final and has no next match.
TEST_F(ServersTest, AKnockOutShowsTheWinnersOfItsReplays) {
    // The player enters as a snapshot, so emptying his line-up afterwards must not alter the
    // fights, and the same number 19700 draws the same cup twice. Byte 10 of a record holds the
    // winner, 1 or 2. In the player's own way each match but the last is won; the last is either a
    // defeat or the final. The return tries places outside the cup, which must give nil.
    EXPECT_EQ(servers->rules().run(R"(
        local rivals, profiles, bracket = require "rivals", require "profiles", require "bracket"
        local player = require("players").load(require("worlds")[2], 1)
        local entrants = { profiles.snapshot(player) }
        for number = 1, 63 do table.insert(entrants, rivals.get(number)) end
        local cup, again = bracket(entrants, 19700), bracket(entrants, 19700)
        -- What he changes after the draw moves nobody.
        player.formations[1].wid, player.warriors, player.equips = 0, {}, {}
        assert(again:match(2, 1).record == cup:match(2, 1).record)

        local finalNum, seen = 64, {}
        while finalNum > 1 do
            for mid, match in ipairs(cup:round(finalNum)) do
                local winnerInRecord = match.record:byte(10)
                assert(match.winner == winnerInRecord, "the replay has another winner")
                local nextMatch = cup:match(finalNum / 2, math.ceil(mid / 2))
                assert(not nextMatch or nextMatch.players[2 - mid % 2] == match.players[match.winner])
                if finalNum == 64 then seen[match.players[1]], seen[match.players[2]] = true, true end
            end
            finalNum = finalNum / 2
        end
        for _, entrant in ipairs(entrants) do assert(seen[entrant]) end

        local way = cup:matchesOf(player.user.uid)
        for i, match in ipairs(way) do
            local isWon = match.players[match.winner] == entrants[1]
            assert(match.finalNum == 128 / 2 ^ i and (isWon and match.finalNum > 2) == (i < #way))
        end
        assert(#way > 1, "a veteran wins his first match")
        return tostring(cup:match(64, 33) or cup:match(128, 1) or cup:match(8, 0) or cup:match(8, "1"))
    )"),
              "nil");
}

TEST_F(ServersTest, AMailGivesWhatItBringsOnce) {
    ask("/game/2/desktop/guess_login.php");
    // Returns the counts of new mail as one line, or "as before" when the server sends no object
    // because nothing has changed. writeJson() ends with a line break, which is taken out for the
    // comparison.
    auto countNew = [&]() -> std::string {
        act("Mail", "getNew");
        const Json::Value& data = answer["data"];
        return data.isObject() ? eng::replaceAll(writeJson(data["newMail"]), "\n", "") : "as before";
    };
    EXPECT_EQ(countNew(), R"({"friend":2,"normal":2,"normal_att":2})");
    act("Mail", "getMails");
    // These are copies on purpose: the requests below overwrite answer, and the ids and
    // attachments are needed to the end.
    const Json::Value mails = answer["data"]["mails"], letters = answer["data"]["friendMails"];
    ASSERT_EQ(mails.size(), 4u);
    EXPECT_EQ(countNew(), "as before") << "the friends' tab may not have been seen";

    const std::string first = R"({"id":)" + mails[0]["id"].asString() + "}";
    EXPECT_EQ(act("Mail", "pickup", first), "0000");
    EXPECT_EQ(answer["data"]["drops"], mails[0]["arAtt"]);
    EXPECT_EQ(act("Mail", "pickup", first), "8030");
    // Collects what is left. As the first mail is already emptied, only the second one's
    // attachments may come, and a further call brings no drops at all. The mails themselves stay
    // until they are deleted.
    act("Mail", "pickupAll");
    EXPECT_EQ(answer["data"]["drops"].size(), mails[1]["arAtt"].size());
    act("Mail", "pickupAll");
    EXPECT_FALSE(answer["data"].isMember("drops"));
    EXPECT_EQ(answer["data"]["mails"].size(), 4u);
    act("Mail", "deleteMail",
        R"({"mailId":[)" + mails[2]["id"].asString() + "," + mails[3]["id"].asString() + "]}");

    EXPECT_EQ(act("Friend", "sendMail", R"({"friendId":7,"msg":"Hello!"})"), "0000");
    EXPECT_EQ(act("Friend", "sendMail", R"({"friendId":77,"msg":"Hello!"})"), "4402") << "no friend";
    EXPECT_EQ(countNew(), "as before") << "he has to read it first";
    // The friend's reply is due only after a while. Moving the clock 100 seconds ahead brings it
    // without waiting.
    servers->rules().setTime(uint32_t(std::time(nullptr)) + 100);
    EXPECT_EQ(countNew(), R"({"friend":1,"normal":0,"normal_att":0})");
    const std::string letter = R"({"mailId":)" + letters[0]["id"].asString() + "}";
    EXPECT_EQ(act("Friend", "deleteMail", letter), "0000");
    EXPECT_EQ(act("Friend", "deleteMail", letter), "8010");
    act("Mail", "getMails");
    // Of the two first letters one is deleted and the reply has come in: 2 - 1 + 1 = 2, with the
    // reply at the end.
    EXPECT_EQ(answer["data"]["friendMails"].size(), 2u);
    EXPECT_EQ(answer["data"]["friendMails"][1]["send_id"], 7) << "the answer";
}

TEST_F(ServersTest, TheClockStartsAtAnyMomentOfTheWeek) {
    // Refused are an empty text, a missing time, hour 24, minute 60, an unknown day, words after
    // the time and a missing day.
    for (const char* moment : {"", "Sat", "Sat 24:00", "Sat 20:60", "Say 20:05", "Sat 20:05 pm", "20:05"})
        EXPECT_FALSE(servers->startClockAt(moment)) << moment;
    ASSERT_TRUE(servers->startClockAt("Sat 20:05"));
    const auto now = std::time(nullptr);
    // The format %d makes Lua write a whole number, which stol() can read completely.
    const std::time_t then = std::stol(*servers->rules().run("return ('%d'):format(front.time())"));
    EXPECT_TRUE(now <= then && then <= now + 7 * 24 * 3600);
    char text[16];
    // The moment is meant in UTC, hence gmtime(); local time would fail wherever the zone differs.
    std::strftime(text, sizeof text, "%a %H:%M", std::gmtime(&then));
    EXPECT_STREQ(text, "Sat 20:05");
}

TEST_F(ServersTest, OffersWhatIsPublishedAndNothingBeside) {
    // The phone sends its version and the server adds it to this file's content. Joined with the
    // res number, they form the folder in the download path: 1.0.0 and 7 give 1.0.0.7.
    storage::replace(folder / "new/platform/version.json", R"({"res":"7"})");
    storage::replace(folder / "new/a b.txt", "news");
    // Lies beside the published folder, within reach of a path with "..".
    storage::replace(folder / "secret", "hidden");
    servers->rules().publish(folder / "new");
    EXPECT_EQ(get("/version/version.php", {{"v", "1.0.0"}}), R"({"res":"7","version":"1.0.0"})");
    EXPECT_EQ(get("/download/desktop/1.0.0.7/a b.txt"), "news");
    // The third name enters a real folder before it climbs out, and the last one is a folder, not
    // a file.
    for (const char* name : {"missing", "../secret", "platform/../../secret", "platform"})
        EXPECT_EQ(get(std::string("/download/desktop/1.0.0.7/") + name), "404") << name;
}

TEST_F(ServersTest, InstalledResourcesLeadToThePortOfThisRun) {
    // The restart in the loop's step lets the second round install over the files of the first.
    // The address in them must then be replaced by that of the servers now running.
    for (int run = 0; run < 2; ++run, restart()) {
        ASSERT_TRUE(servers->installResources(folder / "resources/"));
        // The installed file is encrypted, so it has to be decoded with the table key before its
        // text can be searched.
        std::string config =
            DecodeAES(tableKey(), *storage::read(folder / "resources/platform/config.txt.brova"));
        EXPECT_THAT(config, HasSubstr(servers->address() + "/"));
        EXPECT_THAT(config, Not(HasSubstr(std::string(Servers::kShippedAddress))));
        EXPECT_TRUE(storage::read(folder / "resources/data/local.txt.brova"));
    }
}
