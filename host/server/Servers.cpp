/*
 * Runs an HTTP server on a thread of its own and passes its GET requests to the rules. start loads
 * the rules and binds a port, which fixes m_address; installResources then writes that address
 * into the game's configuration, so it can only follow a successful start. The clock may be moved
 * while the server runs, since Rules locks itself.
 */
#include "server/Servers.h"

#include <httplib.h>

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <iterator>

#include "server/Storage.h"
#include "utils/Cipher.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* kLoopback = "127.0.0.1";
constexpr const char* kConfig = "config.txt.brova";

/// Gives `target` a link to each entry of `source` but one.
void linkEntries(const fs::path& source, const fs::path& target, const fs::path& exception,
                 std::error_code& error) {
    fs::create_directories(target, error);
    if (error) return;
    // A link with a relative target would be resolved from the link's own folder, hence the
    // absolute path. After the first error no further link is made.
    for (auto& entry : fs::directory_iterator(source, error))
        if (const fs::path name = entry.path().filename(); name != exception && !error)
            fs::create_symlink(fs::absolute(entry.path()), target / name, error);
}

}  // namespace

std::unique_ptr<Servers> Servers::start(const std::string& resources, const std::string& data) {
    std::unique_ptr<Servers> servers(new Servers(resources, data));
    // The rules are loaded before the thread starts, so no request meets a half-made Lua state.
    return servers->m_rules.load() && servers->listen() ? std::move(servers) : nullptr;
}

Servers::Servers(const std::string& resources, const std::string& data)
    : m_resources(resources), m_rules(resources, data), m_front(std::make_unique<httplib::Server>()) {}

Servers::~Servers() {
    // The thread uses m_front and must have ended before the members go. After a failed listen
    // there is no thread to join.
    m_front->stop();
    if (m_thread.joinable()) m_thread.join();
}

bool Servers::listen() {
    // A connection that is kept open would hold up the end.
    m_front->set_keep_alive_max_count(1);
    m_front->set_tcp_nodelay(true);
    m_front->Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
        // The map has one entry for a name, so of a parameter given twice the rules see one value.
        Rules::Answer answer = m_rules.answer({request.path,
                                               {request.params.begin(), request.params.end()},
                                               request.get_header_value("Cookie")});
        response.status = answer.status;
        const bool isPage = answer.body.starts_with("<!doctype html>");
        response.set_content(answer.body, isPage ? "text/html" : "application/octet-stream");
        if (!answer.cookie.empty()) response.set_header("Set-Cookie", answer.cookie + "; Path=/");
    });
    // Binding comes before the thread, so the port is known, and a failure can be reported, when
    // listen returns.
    const int port = m_front->bind_to_any_port(kLoopback);
    if (port < 0) {
        std::fputs("the servers find no free port\n", stderr);
        return false;
    }
    m_address = std::string("http://") + kLoopback + ":" + std::to_string(port);
    m_thread = std::thread([this] { m_front->listen_after_bind(); });
    // Before that, `stop` would go unheard.
    while (!m_front->is_running()) std::this_thread::yield();
    return true;
}

bool Servers::installResources(const std::string& folder) const {
    const fs::path shipped = m_resources, target = folder;
    std::error_code error;
    // This removes the links of an earlier run, not the files they lead to.
    fs::remove_all(target, error);
    // The folder platform is made as a real one. Were it a link, the new configuration would be
    // written into the shipped files.
    if (!error) linkEntries(shipped, target, "platform", error);
    if (!error) linkEntries(shipped / "platform", target / "platform", kConfig, error);
    if (error) {
        std::fprintf(stderr, "%s cannot be made: %s\n", folder.c_str(), error.message().c_str());
        return false;
    }
    std::string config = DecodeAES(tableKey(), storage::read(shipped / "platform" / kConfig).value_or(""));
    // The search goes on behind the inserted address, so it ends even if the port is 8080 again
    // and the text stays the same.
    for (size_t at = 0; (at = config.find(kShippedAddress, at)) != config.npos; at += m_address.size())
        config.replace(at, kShippedAddress.size(), m_address);
    return storage::replace(target / "platform" / kConfig, EncodeAES(tableKey(), config));
}

bool Servers::startClockAt(const std::string& moment) {
    constexpr uint32_t kHour = 3600, kDay = 24 * kHour, kWeek = 7 * kDay;
    // Time is counted from a Thursday on.
    constexpr std::string_view kDays[] = {"Thu", "Fri", "Sat", "Sun", "Mon", "Tue", "Wed"};
    char name[4];
    unsigned hour, minute;
    int end = 0;
    // `%3s` fills the four chars of `name` with its closing zero, and `end` must be the end of the
    // text: "Sat 20:05h" is refused.
    if (std::sscanf(moment.c_str(), "%3s %2u:%2u%n", name, &hour, &minute, &end) != 3 || moment[size_t(end)])
        return false;
    const auto day = std::ranges::find(kDays, std::string_view(name));
    if (day == std::end(kDays) || hour > 23 || minute > 59) return false;
    const auto ofWeek = uint32_t(day - kDays) * kDay + hour * kHour + minute * 60;
    // "Sat 20:05" is 2 * 86400 + 72300 = 245100 seconds into the week. At second 245000 the wait
    // is 100; at 250000 it is 599900, until next week. Adding kWeek first keeps the unsigned
    // difference from wrapping.
    const uint32_t wait = (ofWeek + kWeek - uint32_t(std::time(nullptr)) % kWeek) % kWeek;
    // Only the distance is fixed, so the clock runs on at its usual pace.
    m_rules.setClock([wait] { return uint32_t(std::time(nullptr)) + wait; });
    return true;
}
