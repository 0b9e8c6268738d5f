/*
 * Drives the web client against a local server that chooses its answer by the path. Requests are
 * carried out in the background, but their completions run only while the main thread's work is
 * done, one in a frame, which awaitAnswers() sees to. The receiver keeps every response, and
 * through it the request and its hold on the receiver. TearDown() therefore ends the client, drops
 * the answers and then expects a single reference to be left.
 */
#include "net/WebClient.h"

#include <curl/curl.h>
#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <fstream>

#include "common/LogCatcher.h"
#include "common/TestFolder.h"
#include "common/TestServer.h"
#include "core/MainThread.h"
#include "files/Files.h"

using eng::Ref;
using eng::WebClient;
using eng::WebRequest;
using eng::WebResponse;

namespace {

using Answer = TestServer::Answer;
using Clock = std::chrono::steady_clock;

/// Answers as the path says.
Answer answer(const TestServer::Request& request) {
    const std::string& target = request.target;
    // The last number here is a delay in seconds, longer than the limits the tests set for it.
    if (target == "/slow") return {200, "slow", {}, 5};
    if (target == "/slower") return {200, "slower", {}, 0.1};
    if (target == "/missing") return {404, "nothing here"};
    if (target == "/created") return {201, "created"};
    if (target == "/moved") return {302, "", {"Location: /echo?moved"}};
    if (target == "/loop") return {302, "", {"Location: /loop"}};
    if (target == "/file") return {302, "", {"Location: file:///etc/passwd"}};
    // Sends five bytes of the body, "only ", and then breaks off.
    if (target == "/cut") return {200, "only half of it", {}, 0, 5};
    if (target == "/silent") return {0, ""};
    // The length is given because a plain literal would end at its first zero byte.
    if (target == "/zeros") return {200, std::string("a\0b\0", 4)};
    if (target == "/new-cookie") return {200, "", {"Set-Cookie: session=s2; Max-Age=1000"}};
    if (target == "/cookie") return {200, "", {"Set-Cookie: session=s1; HttpOnly", "X-Mark: m"}};
    // Everything else is echoed, so a test can read method, target and body from the answer.
    // Without a body the text ends in a blank.
    return {200, request.method + " " + target + " " + request.body};
}

class Receiver : public eng::Object {
public:
    void onAnswer(WebClient* client, WebResponse* response) {
        // The Ref keeps the response beyond this call. It is stored before the action runs,
        // because actions count and read the answers.
        answers.emplace_back(response);
        // Stands last, since the action may end the client.
        if (action) action(client);
    }
    std::vector<Ref<WebResponse>> answers;
    std::function<void(WebClient*)> action;
};

class WebClientTest : public testing::Test {
protected:
    void TearDown() override {
        WebClient::destroyShared();
        receiver->answers.clear();
        // A request that was still held somewhere would add to this count through its completion.
        EXPECT_EQ(receiver->retainCount(), 1u) << "requests are let go";
    }

    Ref<WebRequest> request(const std::string& url, WebRequest::Type type = WebRequest::kHttpGet) {
        // adopt() takes over the reference that comes with new and adds none.
        auto request = Ref<WebRequest>::adopt(new WebRequest);
        request->setUrl(url);
        request->setRequestType(type);
        request->setCompletion(receiver.get(), &Receiver::onAnswer);
        return request;
    }
    void send(const std::string& target) { client->send(request(server.url(target))); }
    /// Runs frames until so many answers have come in all.
    void awaitAnswers(size_t count) {
        // The deadline turns a lost answer into a failure instead of an endless wait.
        for (auto end = Clock::now() + std::chrono::seconds(20);
             receiver->answers.size() < count && Clock::now() < end;) {
            size_t before = receiver->answers.size();
            eng::runMainThreadWork();
            EXPECT_LE(receiver->answers.size(), before + 1) << "one in a frame";
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_EQ(receiver->answers.size(), count);
    }
    Ref<WebResponse> answerTo(const std::string& target) {
        send(target);
        // Waits for one more than there are, so no other request should be open at this point.
        awaitAnswers(receiver->answers.size() + 1);
        return receiver->answers.back();
    }

    TestServer server{answer};
    // Not owned here. After destroyShared() the pointer is stale, and a test that goes on must
    // fetch the client again.
    WebClient* client = WebClient::shared();
    Ref<Receiver> receiver = Ref<Receiver>::adopt(new Receiver);
};

TEST_F(WebClientTest, TellsWhatCameOfARequest) {
    // Only a complete 200 is a success: 201 is none, nor is a 200 whose body breaks off, though
    // the part that came is kept. Redirects are followed to other pages of the server, but a loop
    // is given up and a file address is not opened; both leave the 302 as the status.
    struct Case {
        const char* target;
        bool success;
        int status;
        std::string body;
    } cases[] = {
        {"/echo?a=%7B%7D", true, 200, "GET /echo?a=%7B%7D "},
        {"/zeros", true, 200, std::string("a\0b\0", 4)},
        {"/moved", true, 200, "GET /echo?moved "},
        {"/missing", false, 404, "nothing here"},
        {"/created", false, 201, "created"},
        {"/cut", false, 200, "only "},
        {"/loop", false, 302, ""},
        {"/file", false, 302, ""},
    };
    LogCatcher log;
    for (auto& [target, success, status, body] : cases) {
        auto response = answerTo(target);
        EXPECT_EQ(response->isSuccess(), success) << target;
        EXPECT_EQ(response->getStatus(), status) << target;
        EXPECT_EQ(response->getText(), body) << target;
        // Even the failures reached the server, so the request may have had its effect there.
        EXPECT_FALSE(response->isUnsent()) << target;
    }
    // Nobody listens on this port, so no connection comes about. There is no status, hence -1, and
    // the request is known to be unsent.
    client->send(request("http://127.0.0.1:1/nobody?password=secret"));
    awaitAnswers(std::size(cases) + 1);
    EXPECT_FALSE(receiver->answers.back()->isSuccess());
    EXPECT_EQ(receiver->answers.back()->getStatus(), -1);
    EXPECT_TRUE(receiver->answers.back()->isUnsent());
    EXPECT_FALSE(receiver->answers.back()->getError().empty());
    EXPECT_TRUE(log.take().empty()) << "addresses carry secrets";
}

TEST_F(WebClientTest, SendsABodyOnlyWithAPost) {
    auto post = request(server.url("/echo"), WebRequest::kHttpPost);
    post->setRequestData("some notes");
    post->setHeaders({"X-Mark: m"});
    client->send(post);
    awaitAnswers(1);
    EXPECT_EQ(receiver->answers[0]->getText(), "POST /echo some notes");
    EXPECT_NE(server.requests()[0].headers.find("X-Mark: m\r\n"), std::string::npos);

    // The same object is sent again as a GET. Its data stays in the request but does not go out.
    post->setRequestType(WebRequest::kHttpGet);
    client->send(post);
    awaitAnswers(2);
    EXPECT_EQ(receiver->answers[1]->getText(), "GET /echo ");
    EXPECT_EQ(receiver->answers[1]->getRequest()->getRequestData(), "some notes");
}

TEST_F(WebClientTest, WhatMustComeOnceIsNotRepeatedOnAConnectionThatBreaks) {
    for (const bool once : {false, true}) {
        // Leaves an open connection for the next request to use. When that one breaks without an
        // answer, the request is normally repeated, so the server sees it twice; with once set it
        // sees it a single time.
        answerTo("/1");
        const size_t before = server.requests().size();
        auto deed = request(server.url("/silent"));
        deed->setOnce(once);
        client->send(deed);
        awaitAnswers(receiver->answers.size() + 1);
        // Without an answer it is no success, but it did reach the server and must not count as
        // unsent.
        EXPECT_FALSE(receiver->answers.back()->isSuccess() || receiver->answers.back()->isUnsent());
        EXPECT_EQ(server.requests().size() - before, once ? 1u : 2u);
    }
}

TEST_F(WebClientTest, AnswersComeInTheOrderOfSendingOneInAFrame) {
    // The first takes the longest, so answers sorted by arrival would put it behind the others.
    for (const char* target : {"/slower", "/1", "/missing", "/2"}) send(target);
    // Watches the server without running main thread work, so the finished answers pile up.
    // awaitAnswers() then checks that they still come one by one.
    for (auto end = Clock::now() + std::chrono::seconds(20);
         server.requests().size() < 4 && Clock::now() < end;)
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    // Several are waiting by now.
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    awaitAnswers(4);
    EXPECT_EQ(receiver->answers[0]->getText(), "slower");
    EXPECT_EQ(receiver->answers[1]->getText(), "GET /1 ");
    EXPECT_EQ(receiver->answers[2]->getStatus(), 404);
    EXPECT_EQ(receiver->answers[3]->getText(), "GET /2 ");
}

TEST_F(WebClientTest, SlowServersAreGivenUp) {
    client->setTimeout(1);
    auto start = Clock::now();
    auto response = answerTo("/slow");
    EXPECT_FALSE(response->isSuccess());
    EXPECT_EQ(response->getStatus(), -1);
    EXPECT_LT(Clock::now() - start, std::chrono::seconds(3));

    client->setTimeout(60);
    // The second argument is a limit for this request alone; the client's 60 seconds still hold
    // for "/1".
    client->send(request(server.url("/slow")), 1);
    send("/1");
    awaitAnswers(3);
    EXPECT_FALSE(receiver->answers[1]->isSuccess());
    EXPECT_TRUE(receiver->answers[2]->isSuccess()) << "the others have their time";
    // Two limits of one second each have passed, less than a single slow answer would take.
    EXPECT_LT(Clock::now() - start, std::chrono::seconds(5));
}

TEST_F(WebClientTest, CookiesLiveInTheirFile) {
    TestFolder folder;
    const std::string path = folder / "cookie";
    client->setCookieFile(path);
    answerTo("/1");
    EXPECT_FALSE(std::filesystem::exists(path)) << "there is none to keep";
    // Written behind the client's back while it is in use. The fields are separated by tabs, and
    // the 0 for the expiry marks a session cookie. The next request must already send it.
    std::ofstream(path) << "127.0.0.1\tFALSE\t/\tFALSE\t0\tsession\ts0\n";
    EXPECT_NE(answerTo("/cookie")->getHeaders().find("X-Mark: m"), std::string::npos);
    EXPECT_NE(server.requests().back().headers.find("Cookie: session=s0"), std::string::npos);
    EXPECT_TRUE(eng::Files::shared().readText(path).starts_with("# Netscape HTTP Cookie File\n\n"))
        << "others know it by that";
    answerTo("/1");
    EXPECT_NE(server.requests().back().headers.find("Cookie: session=s1"), std::string::npos);

    // A new client remembers nothing, so s1 can only come from the file. It has no lifetime and is
    // saved all the same.
    WebClient::destroyShared();
    client = WebClient::shared();
    client->setCookieFile(path);
    answerTo("/2");
    EXPECT_NE(server.requests().back().headers.find("Cookie: session=s1"), std::string::npos);

    // Emptying the file must also make the client forget, or it would go on sending s1 from
    // memory.
    std::ofstream(path, std::ios::trunc).flush();
    answerTo("/3");
    EXPECT_EQ(server.requests().back().headers.find("Cookie:"), std::string::npos);
}

TEST_F(WebClientTest, CookiesOutliveAFullDisk) {
    TestFolder folder;
    const std::string path = folder / "cookie", draft = folder / "cookie.new";
    auto lastCookies = [&] {
        const std::string headers = server.requests().back().headers;
        // Without a cookie, find() gives npos, which min() cuts to the length, so the result is
        // empty. 18 is the length of "Cookie: session=s2".
        return headers.substr(std::min(headers.find("Cookie:"), headers.size()), 18);
    };
    client->setCookieFile(path);
    answerTo("/cookie");
    // Nothing can be written while this stands there.
    std::filesystem::create_directory(draft);
    answerTo("/new-cookie");
    answerTo("/1");
    // The client goes on with the new cookie from memory although it could not save it, while the
    // file still has s1 whole.
    EXPECT_EQ(lastCookies(), "Cookie: session=s2");
    EXPECT_NE(eng::Files::shared().readText(path).find("s1"), std::string::npos) << "the old ones stay";

    std::filesystem::remove(draft);
    // The server sets no cookie here, yet s2 must be saved now that it can be. The new client
    // below shows that it was.
    answerTo("/2");
    WebClient::destroyShared();
    client = WebClient::shared();
    client->setCookieFile(path);
    answerTo("/3");
    EXPECT_EQ(lastCookies(), "Cookie: session=s2");

    // Cookies that have not changed are not written again, so the file keeps its time.
    const auto saved = std::filesystem::last_write_time(path);
    answerTo("/4");
    EXPECT_EQ(std::filesystem::last_write_time(path), saved) << "nothing has changed";
}

TEST_F(WebClientTest, RefusesACertificateThatNobodySigned) {
    TestServer tls(answer, TestServer::Transport::SelfSignedTls);
    client->send(request(tls.url("/echo")));
    awaitAnswers(1);
    EXPECT_FALSE(receiver->answers[0]->isSuccess());
    EXPECT_EQ(receiver->answers[0]->getStatus(), -1);
    // The connection fails before the request goes out, so the server never sees it.
    EXPECT_TRUE(tls.requests().empty());

    // Whoever does not look at the certificate is served.
    CURL* careless = curl_easy_init();
    curl_easy_setopt(careless, CURLOPT_URL, tls.url("/echo").c_str());
    curl_easy_setopt(careless, CURLOPT_SSL_VERIFYPEER, 0L);
    curl_easy_setopt(careless, CURLOPT_SSL_VERIFYHOST, 0L);
    // Asks for the headers only, since curl would otherwise print the body to the standard output.
    curl_easy_setopt(careless, CURLOPT_NOBODY, 1L);
    EXPECT_EQ(curl_easy_perform(careless), CURLE_OK);
    curl_easy_cleanup(careless);
    // Shows that the server works, so the refusal above was due to the certificate alone.
    EXPECT_EQ(tls.requests().size(), 1u);
}

TEST_F(WebClientTest, ACompletionMaySendAgainOrEndTheClient) {
    // The first completion sends its own request again, and the second ends the client that is
    // just calling it. Both must work from inside the callback, and TearDown() then ends the
    // client once more.
    receiver->action = [&](WebClient* from) {
        if (receiver->answers.size() == 1)
            from->send(receiver->answers[0]->getRequest());
        else
            WebClient::destroyShared();
    };
    send("/1");
    awaitAnswers(2);
    EXPECT_EQ(receiver->answers[1]->getText(), "GET /1 ");
    EXPECT_EQ(receiver->answers[0]->getRequest(), receiver->answers[1]->getRequest());
}

TEST_F(WebClientTest, EndsWithoutWaitingForItsRequests) {
    send("/slow");
    send("/1");
    while (server.requests().empty()) std::this_thread::yield();
    // The server has a request by now, so the client ends in the middle of a transfer and not
    // before it. The limit of three seconds is below the five that "/slow" takes.
    auto start = Clock::now();
    WebClient::destroyShared();
    EXPECT_LT(Clock::now() - start, std::chrono::seconds(3));
    // Completions of requests cut off this way must not run later, when the client is gone.
    eng::runMainThreadWork();
    EXPECT_TRUE(receiver->answers.empty());
}

}  // namespace
