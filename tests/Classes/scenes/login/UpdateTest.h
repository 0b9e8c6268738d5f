#pragma once

#include <chrono>
#include <filesystem>
#include <map>
#include <thread>

#include "Resources.h"
#include "managers/SceneManager.h"
#include "model/version/VersionModel.h"
#include "scenes/BaseScenes.h"
#include "scenes/login/LoginDelegate.h"
#include "scenes/login/UpdateGame.h"
#include "server/Servers.h"
#include "server/Storage.h"
#include "support/FeatureTest.h"

/// The game on a device of its own, with the desktop's version server, and the update screen in a scene that
/// only notes which page is asked for.
class UpdateTest : public FeatureTest {
protected:
    using Sources = std::map<std::string, std::string>;

    /// All that the test writes lies in `home`, which a later process may take over.
    explicit UpdateTest(const std::string& home = {}) : FeatureTest({.inGame = false}), m_home(home) {
        const std::string own = eng::Files::shared().writablePath();
        if (m_home.empty())
            m_home = own;
        else
            std::filesystem::remove(own);  // A process that is killed would leave it behind.
        servers = Servers::start(programFolder() + "resources/", m_home + "servers");
        servers->installResources(shipped());
        eng::Files::shared().setResourceRoot(shipped());
        eng::Files::shared().setWritablePath(device());
    }

    std::string shipped() const { return m_home + "shipped/"; }
    std::string device() const { return m_home + "device/"; }
    std::string published() const { return m_home + "published/"; }
    static VersionModel* versions() { return VersionModel::sharedVersionModel(); }
    static std::string installed() { return versions()->getItem("res").value_or("none"); }
    /// What the game gets when it reads that file.
    static std::string content(const std::string& name) { return eng::Files::shared().readText(name); }

    /// Packs the sources as the resources of that number.
    void publish(int res, Sources sources) {
        const std::string folder = m_home + "sources/";
        std::filesystem::remove_all(folder);
        std::filesystem::remove_all(published());
        sources["platform/version.json"] = eng::format(R"({"res":"%d"})", res);
        for (auto& [name, text] : sources) storage::replace(folder + name, text);
        ASSERT_TRUE(makeResources(folder, published()));
        servers->rules().publish(published());
    }

    void launchOnce() {
        if (std::exchange(m_launched, true)) return;
        launch();
        talkTo(servers->address());
    }
    void openScreen() {
        launchOnce();
        m_scene = eng::create<Scene>();
        SceneManager::mGoScene(SceneManager::wrap(m_scene));
        stage.frame(0);
    }
    /// Runs frames, each of which takes `seconds` of the game's time.
    void runUntil(const std::function<bool()>& done, float seconds = 0) {
        using namespace std::chrono;
        for (auto limit = steady_clock::now() + 30s; !done(); std::this_thread::sleep_for(500us)) {
            ASSERT_LT(steady_clock::now(), limit) << testing::PrintToString(texts());
            stage.frame(seconds);
        }
    }
    void runUntilShown(const std::string& text) {
        runUntil([&] { return stage.find(text) != nullptr; }, 0.01f);
    }
    bool hasGoneOn() const { return m_scene->nextPage.has_value(); }
    void runToTheEnd() {
        runUntil([&] { return hasGoneOn(); }, 0.01f);
    }
    void update() {
        openScreen();
        runToTheEnd();
    }
    std::optional<LoginPage> nextPage() const { return m_scene->nextPage; }

    std::unique_ptr<Servers> servers;

private:
    struct Scene : BaseScenes, LoginDelegate {
        void onEnter() override {
            takeOverlays();
            BaseScenes::onEnter();
            screen = UpdateGame::create();
            screen->setDelegate(this);
            addChild(screen);
        }
        void showInfo(LoginPage page, PageFrom from) override {
            EXPECT_EQ(from, kFromUpdate);
            nextPage = page;
            screen->removeFromParent();
        }
        using Text = const std::string&;
        void selectServer(platform::ServerInfo*) override {}
        void openPopup(PopupView) override {}
        void getAnnounce() override {}
        void loginGame(Text, Text) override {}
        void registerUser(Text, Text, Text, Text) override {}
        void bindAccount(Text, Text, Text) override {}
        void resetPass(Text, Text, Text, Text) override {}

        UpdateGame* screen = nullptr;
        std::optional<LoginPage> nextPage;
    };

    std::string m_home;
    bool m_launched = false;
    Scene* m_scene = nullptr;
};
