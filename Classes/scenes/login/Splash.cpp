/*
 * Plays the start videos one after another and then opens the login scene. A table fills the queue
 * in init; entering the scene, the end of a video and a touch that skips one all lead to playNext,
 * which takes the next path or finishes.
 */
#include "scenes/login/Splash.h"

#include "files/Settings.h"
#include "managers/SceneManager.h"
#include "utils/CSVDecoder.h"

namespace {

constexpr const char* kVideoSkip = "KEY_VIDEO_SKIP";

}  // namespace

bool Splash::init() {
    if (!BaseScenes::init()) return false;
    for (auto& row : CSVDecoder::create("data/video/video")->getData()) m_videos.push(row[0].text());
    m_player = eng::create<VideoPlayer>();
    m_player->setDelegate(this);
    return true;
}

void Splash::onEnter() {
    BaseScenes::onEnter();
    playNext();
}

void Splash::playNext() {
    if (m_videos.empty()) return finish();
    m_player->playVideo(m_videos.front());
    m_videos.pop();
    // Set only when the last video starts. Until then it is 0, so a touch skips the earlier ones
    // at once.
    if (m_videos.empty()) m_lastVideoStart = time(nullptr);
}

void Splash::finish() {
    setTouchEnabled(false);
    eng::Settings::shared().setBool(kVideoSkip, true);
    eng::Settings::shared().flush();
    // Its death ends a video that still plays.
    m_player = nullptr;
    SceneManager::goScene(SceneManager::kLogin);
}

bool Splash::dTouchBegan(eng::Touch*, eng::Event*, bool*) {
    if (eng::Settings::shared().getBool(kVideoSkip) || time(nullptr) - m_lastVideoStart > 1) playEnd();
    return false;
}
