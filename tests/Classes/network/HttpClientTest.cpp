#include "network/HttpClient.h"

#include <gmock/gmock.h>

#include <lua.hpp>

#include "managers/GameManager.h"
#include "support/Scripts.h"
#include "support/Stage.h"
#include "support/TestServer.h"
#include "support/TestTables.h"
#include "utils/Json.h"
#include "utils/Notification.h"

using namespace testing;

namespace {

struct Caller : eng::Object {
    std::vector<std::string> answers;
    int failures = 0;
    void onAnswer(const Json::Value& request, const Json::Value& answer) {
        answers.push_back(JsonView(answer)["code"].text() + " " + JsonView(request)["uuid"].text());
    }
    void onFailure() { ++failures; }
};

class HttpClientTest : public Test {
protected:
    HttpClientTest() {
        eng::Files::shared().setWritablePath(m_writable.path());
        gameServer()->setURL("http://127.0.0.1:" + std::to_string(m_server.port()));
        NotificationCenter::sharedNotificationCenter()->addObserver(m_caller.get(), &Caller::onFailure,
                                                                    "request failed");
    }
    ~HttpClientTest() override {
        NotificationCenter::purgeNotificationCenter();
        GameManager::purgeGameManager();
    }
    void waitFor(const std::function<bool()>& done) {
        for (int i = 0; i < 2000 && !done(); ++i) {
            m_stage.frame();
            usleep(1000);
        }
    }
    void send(const char* action, bool showBusy) {
        json_serializer params;
        params << "mid" << 1001u;
        gameServer()->doRequset({m_caller.get(), &Caller::onAnswer}, true, "Explore", action, params,
                                showBusy);
    }

    Stage m_stage;
    TestTables m_tables;
    TestFolder m_writable;
    std::atomic<int> m_status = 200;
    std::string m_body = R"({"code":"0000","data":{},"ts":77})";
    TestServer m_server{[this](auto&) { return TestServer::Answer{m_status, m_body}; }};
    eng::Ref<Caller> m_caller = eng::Ref<Caller>::adopt(new Caller);
};

}  // namespace

TEST(json_serializer, WritesKeysAndValuesInTurn) {
    json_serializer params;
    EXPECT_EQ(params.toString(), "{}");
    params << "tid" << 1u << "sRank" << -1 << "name"
           << "a \"b\""
           << "tid" << true;
    EXPECT_EQ(params.toString(), "{\"name\":\"a \\\"b\\\"\",\"sRank\":4294967295,\"tid\":1}\n");
    EXPECT_EQ(urlEncode("a b/é~\n"), "a%20b/%C3%A9~%0A");
}

TEST_F(HttpClientTest, SendsAnActionAndHandsTheAnswerOn) {
    send("exec", false);
    m_body = R"({"code":"1234"})";
    send("next", false);
    waitFor([&] { return m_caller->answers.size() == 2; });
    ASSERT_EQ(m_caller->answers.size(), 2u) << "errors reach the caller too";
    EXPECT_THAT(m_caller->answers[1], StartsWith("1234 "));
    EXPECT_THAT(m_server.requests()[0].target,
                StartsWith("/interface.php?s=Explore&m=exec&a=%7B%22mid%22%3A1001%7D%0A&v="));
    EXPECT_THAT(m_server.requests()[0].target, EndsWith("&sys=android"));
}

TEST_F(HttpClientTest, KeepsWhatFailedBehindTheOverlayForARetry) {
    m_status = 500;
    send("exec", true);
    send("next", true);
    send("quiet", false);
    waitFor([&] { return m_server.requests().size() == 3; });
    m_stage.step(0.5f);
    EXPECT_EQ(m_caller->failures, 1) << "one word for all of them";
    EXPECT_THAT(m_caller->answers, IsEmpty());

    m_status = 200;
    gameServer()->retryFailedRequest();
    waitFor([&] { return m_caller->answers.size() == 2; });
    m_stage.step(0.1f);
    EXPECT_EQ(m_server.requests().size(), 5u);
    gameServer()->retryFailedRequest();
    m_stage.step(0.1f);
    EXPECT_EQ(m_server.requests().size(), 5u);
}

TEST_F(HttpClientTest, ScriptsHearTheAnswers) {
    Scripts scripts;
    auto function = [&](const std::string& name) {
        scripts.run("function f(request, answer, save) print('" + name +
                    "', request:match('\"sm\":\"(.-)\"'), answer, save) end");
        lua_getglobal(scripts.state(), "f");
        int id = eng::ScriptEngine::keepFunction(scripts.state(), -1);
        lua_pop(scripts.state(), 1);
        return id;
    };
    m_body = "";
    gameServer()->setHttpHandler(function("hook"));
    gameServer()->requestFromLua(function("own"), "Explore", "exec", "{\"mid\":1}", false, true, false);
    std::vector<std::string> heard;
    waitFor([&] {
        for (auto& line : scripts.printed())
            if (line.find("Explore") != line.npos) heard.push_back(line);
        return heard.size() == 2;
    });
    EXPECT_THAT(heard, ElementsAre("hook\tExplore_exec\t\ttrue", "own\tExplore_exec\t\ttrue"));
    gameServer()->setHttpHandler(0);
}

TEST_F(HttpClientTest, CutsTheBattleRecordOffItsAnswer) {
    auto sendBattle = [&](std::string body) {
        m_body = std::move(body);
        gameServer()->doBattleRequset({m_caller.get(), &Caller::onAnswer}, true, "Explore", "exec", {},
                                      false);
        size_t count = m_caller->answers.size() + 1;
        waitFor([&] { return m_caller->answers.size() == count; });
        return m_caller->answers.back().substr(0, m_caller->answers.back().find(' '));
    };
    std::string answer = R"({"code":"0000"})";
    EXPECT_EQ(sendBattle(std::string({3, 0, 'a', 'b', 'c'}) + answer), "0000");
    EXPECT_EQ(sendBattle(std::string({0, 0}) + answer), "0000");
    EXPECT_EQ(sendBattle("~~abc"), "") << "cut short: no answer, and nothing read beyond it";
    EXPECT_EQ(sendBattle(R"({"code":"0007","data":"error"})"), "0007") << "a fault comes without a record";
    EXPECT_EQ(sendBattle(""), "");
}
