#pragma once

#include <gtest/gtest.h>

#include <string>

#include "core/MainThread.h"
#include "files/Files.h"
#include "net/WebClient.h"
#include "network/HttpClient.h"
#include "server/Servers.h"
#include "utils/Json.h"

/// Brings the game's requests to the desktop's servers, as a ServedGameTest does, but can lose an answer on
/// the way back: they have done what they were asked, and the game does not hear of it.
class AnswerLoss {
public:
    /// That of the next request of this name: "Guild_create". With a status of 200 something unreadable comes
    /// in its place.
    void loseNext(const Servers& servers, const std::string& name, int status = -1) {
        m_address = servers.address();
        m_status = status;
        m_name = name;
        gameServer()->setTransport([this](HttpRequest* request) { send(request); });
    }
    bool hasHappened() const { return m_name.empty(); }

private:
    void send(HttpRequest* request) {
        const std::string& url = request->getUrl();
        request->setUrl(m_address + url.substr(url.find('/', url.find("://") + 3)));
        if (parseJson(request->getRequestData())["sm"] != m_name)
            return eng::WebClient::shared()->send(request);
        m_name.clear();
        eng::WebCall call;
        call.url = request->getUrl();
        call.cookieFile = eng::Files::shared().writablePath() + "cookie";
        EXPECT_TRUE(eng::WebConnection().perform(call).isSuccess());
        eng::WebAnswer answer;
        answer.arrived = true;
        answer.status = m_status;
        answer.body = {'<', 'b', 'r', '>'};
        eng::runOnMainThread([held = eng::Ref<HttpRequest>(request), answer] {
            held->getCompletion()(nullptr, eng::make<eng::WebResponse>(held.get(), answer));
        });
    }

    std::string m_address, m_name;
    int m_status = -1;
};
