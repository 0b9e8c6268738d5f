/*
 * Measures a complete resource update against bare libcurl downloads of the same files. `Site`
 * publishes version 2 on local servers, installs the shipped resources and points the engine's
 * globals at them; its destructor puts those globals back. `update` drives the real scene frame by
 * frame until the version model reports the new version, while `fetchPlainly` shares the files
 * among a few threads. Both write into a new folder each turn, so neither finds files from an
 * earlier one.
 */
#include <curl/curl.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <thread>

#include "Comparison.h"
#include "Java.h"
#include "Resources.h"
#include "Surface.h"
#include "core/Log.h"
#include "files/FileReplacement.h"
#include "files/Files.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "managers/SceneManager.h"
#include "model/version/VersionModel.h"
#include "scene/Director.h"
#include "scenes/login/UpdateGame.h"
#include "script/ScriptEngine.h"
#include "server/Servers.h"
#include "server/Storage.h"

using namespace eng;
using namespace std::chrono_literals;
namespace fs = std::filesystem;

namespace {

constexpr int kFiles = 2000, kFileSize = 2000, kFolders = 20, kConnections = 4;

// File 41 becomes art/1/41.bin, and each of the 20 folders gets 100 files.
std::string nameOf(int file) {
    return format("art/%d/%d.bin", file % kFolders, file);
}

/// The desktop's servers with an update, and a new folder for each turn.
class Site {
public:
    Site() : m_servers(Servers::start(programFolder() + "resources/", m_home / "servers")) {
        static const std::unique_ptr<Surface> surface = Surface::headless(640, 1136);
        View& view = Director::shared().getView();
        view.setFrameSize(kDesignSize);
        view.setDesignResolution(kDesignSize, ResolutionPolicy::FixedWidth);
        for (int file = 0; file < kFiles; ++file)
            storage::replace(m_home / "sources" / nameOf(file), std::string(kFileSize, char(file)));
        // `update` waits for this same number in the version model, so the two must change
        // together.
        storage::replace(m_home / "sources/platform/version.json", R"({"res":"2"})");
        storage::replace(m_home / "sources/scripts/init.lua", "-- nothing");
        makeResources(m_home / "sources", m_home / "published");
        m_servers->rules().publish(m_home / "published");
        m_servers->installResources(m_home / "shipped");
        Files::shared().setResourceRoot((m_home / "shipped").string());
        Lang::setLangFile("data/local");
        DataManager::purgeSharedDataManager();
    }
    ~Site() {
        Director::shared().reset();
        VersionModel::purgeVersionModel();
        GameManager::purgeGameManager();
        ScriptEngine::setCurrent(nullptr);
        Files::shared().setSearchPaths({""});
        Files::shared().setResourceRoot(m_formerRoot);
        setLogSink(m_formerSink);
        fs::remove_all(m_home);
    }

    /// From the question for the version to the restarted scripts. Frames follow each other without waiting
    /// for a display, which would allow eight files in each.
    void update() {
        // Dropping the model and the search paths makes the game forget the version that the last
        // turn installed; otherwise the loop below would end at once.
        VersionModel::purgeVersionModel();
        Files::shared().setSearchPaths({""});
        Files::shared().setWritablePath(newFolder().string());
        VersionModel::setStoragePath(Files::shared().writablePath() + "Resources/");
        SceneManager::mGoScene(SceneManager::wrap(UpdateGame::create()));
        for (; VersionModel::sharedVersionModel()->getItem("res") != "2"; std::this_thread::sleep_for(1ms))
            Director::shared().stepFrame(0.001f);
    }

    void fetchPlainly() {
        const fs::path folder = newFolder();
        // The first 20 numbers fall into 20 different folders, so every folder exists before a
        // worker writes.
        for (int file = 0; file < kFolders; ++file)
            fs::create_directories((folder / nameOf(file)).parent_path());
        // The workers draw their numbers from this counter, so no file is fetched twice. Being
        // declared before the threads, it outlives them: their destructors join first.
        std::atomic<int> next = 0;
        std::vector<std::jthread> workers;
        for (int i = 0; i < kConnections; ++i)
            workers.emplace_back([&] {
                // One handle for each worker lets libcurl reuse its connection from file to file.
                CURL* curl = curl_easy_init();
                for (int file; (file = next++) < kFiles;) fetch(curl, nameOf(file), folder);
                curl_easy_cleanup(curl);
            });
    }

private:
    fs::path newFolder() { return m_home / std::to_string(++m_turns); }

    void fetch(CURL* curl, const std::string& name, const fs::path& folder) {
        FileReplacement file(folder / name);
        // The named type turns the lambda into a function pointer, which a variadic call would not
        // do. Returning 0 for a failed write makes libcurl end the transfer with an error.
        curl_write_callback write = [](char* bytes, size_t, size_t count, void* to) {
            return static_cast<FileReplacement*>(to)->append({reinterpret_cast<uint8_t*>(bytes), count})
                       ? count
                       : 0;
        };
        curl_easy_setopt(curl, CURLOPT_URL, (m_servers->address() + "/download/any/2/" + name).c_str());
        // Without this an HTTP error page would be stored as if it were the file.
        curl_easy_setopt(curl, CURLOPT_FAILONERROR, 1L);
        curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, write);
        curl_easy_setopt(curl, CURLOPT_WRITEDATA, &file);
        // The file is committed only after a complete transfer. Aborting ends the process with a
        // status that `Comparison::runAll` reports as failed.
        if (!file.open() || curl_easy_perform(curl) != CURLE_OK || !file.commit()) std::abort();
    }

    const fs::path m_home = fs::temp_directory_path() / format("update-bench-%d", getpid());
    const std::string m_formerRoot = Files::shared().getResourceRoot();
    // Members are initialised in this order, so the log is already silent when the servers start,
    // and the folder that they need has its name.
    const LogSink m_formerSink = setLogSink([](auto...) {});
    std::unique_ptr<Servers> m_servers;
    int m_turns = 0;
};

const Comparison update(
    "an update of 2,000 small files / libcurl over four connections, writing as safely", 1.5,
    [] {
        auto site = std::make_shared<Site>();
        return Sides{[=] { site->update(); }, [=] { site->fetchPlainly(); }};
    },
    Comparison::Cost::ElapsedTime);

}  // namespace
