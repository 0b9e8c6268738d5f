#pragma once

#include <gmock/gmock.h>

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "common/LogWatcher.h"
#include "common/Stage.h"
#include "common/TestFolder.h"
#include "managers/DataManager.h"
#include "network/HttpRequest.h"
#include "support/ServerClock.h"
#include "utils/Notification.h"

/// The base for the tests of a model: new models with the tables and texts of sample/, a server clock that
/// stands, and a client whose requests wait for the test's answer. No game runs and nothing goes on the wire.
/// An error in the log fails the test.
///
///     TEST_F(MailModelTest, ForgetsWhatWasPickedUp) {
///         answer("Mail_getMails", R"({"mails":[{"id":7}]})");
///         listen(mails(), "update mailList");
///         mails()->pickUp(7);
///         EXPECT_THAT(sent(), ElementsAre(R"(Mail_pickup {"id":7})"));
///         answer("Mail_pickup", "{}");
///         EXPECT_THAT(posts(), ElementsAre("update mailList", "show drops"));
///     }
class ModelTest : public testing::Test {
protected:
    static constexpr unsigned kNoon = ServerClock::kNoon;

    ModelTest();
    ~ModelTest() override;

    /// A table in place of the sample's, to be given before its model is first used: the header and the rows,
    /// each ending in a line feed, with "|" or tabs between the cells.
    void table(const std::string& name, std::string rows);

    /// Answers the oldest such request that waits. When none does, the test sends one with these parameters.
    /// Gives the request's "uuid".
    int answer(const std::string& request, const std::string& data, const std::string& parameters = "{}");
    int refuse(const std::string& request, const std::string& code, const std::string& parameters = "{}");
    /// Members of an answer's data, whatever was asked: `give(R"({"user":{"lv":7}})")`.
    int give(const std::string& data) { return answer("Any_request", data); }
    /// The requests since the last call: `Soul_recruit {"wid":7}`.
    std::vector<std::string> sent();

    void setServerTime(unsigned seconds);
    /// Moves the server's clock and the timers on.
    void pass(double seconds);

    /// Notes these posts of a model or a record. The centre's "show drops", "remove drops" and "start battle"
    /// are noted from the start.
    void listen(Notification* sender, const auto&... names) { (listenTo(sender, names), ...); }
    /// The names posted since the last call.
    std::vector<std::string> posts();
    /// What the latest post of that name carried: its object, or else its sender.
    template <class T>
    T* posted(const std::string& name) {
        return eng::as<T>(m_objects[name].get());
    }
    /// The test wants a warning or an error whose line in the log holds this.
    void expectError(const std::string& part) { m_log.expect(part); }
    /// The tips that float on the screen, the newest first.
    std::vector<std::string> tips() const { return stage.texts(); }

private:
    struct Listener;
    void listenTo(Notification* sender, std::string_view name);
    int complete(const std::string& request, const std::string& code, const std::string& data,
                 const std::string& parameters);

    LogWatcher m_log;
    TestFolder m_folder;
    std::string m_resourceRoot;
    std::vector<eng::Ref<HttpRequest>> m_waiting;
    std::vector<std::string> m_sent, m_posts;
    std::vector<eng::Ref<eng::Object>> m_listeners;
    std::map<std::string, eng::Ref<eng::Object>> m_objects;

protected:
    Stage stage;
};
