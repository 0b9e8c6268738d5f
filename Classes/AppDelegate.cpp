/*
 * Brings the game up in two stages and then carries it through sleep and waking. Launch sets up
 * the window, the resolution and the search paths and leaves the rest to the scheduler, which
 * calls `initAPP` once. That second stage replaces services that woke too early, starts the script
 * engine and enters scene 0. Going to the background and coming back mirror each other in idle
 * timer, animation and sound, and scripts hear of both.
 */
#include "AppDelegate.h"

#include "core/Log.h"
#include "files/Files.h"
#include "files/Settings.h"
#include "graphics/ShaderCache.h"
#include "managers/AnalyticsManager.h"
#include "managers/GameManager.h"
#include "managers/PlatformManager.h"
#include "managers/ResourceManager.h"
#include "managers/SoundManager.h"
#include "model/version/VersionModel.h"
#include "scene/Director.h"
#include "script_bridge/LuaEventHandler.h"
#include "utils/DesignSize.h"
#include "utils/Lang.h"
#include "utils/SystemUtil.h"
#include "utils/UIUtil.h"

using namespace eng;

namespace {

constexpr Size kWideDesignSize{640, 960};

// Whether there is a game that can be woken.
bool s_launched = false;

// Compares height to width. A frame of 768 by 1024 gives 1.33, below 960 / 640 = 1.5, so it takes
// the wide design and keeps its height; 640 by 1136 gives 1.78 and keeps the width of the usual
// design.
void fitDesign(View& view) {
    Size frame = view.getFrameSize();
    bool isWide = frame.height / frame.width < kWideDesignSize.height / kWideDesignSize.width;
    if (isWide)
        view.setDesignResolution(kWideDesignSize, ResolutionPolicy::FixedHeight);
    else
        view.setDesignResolution(kDesignSize, ResolutionPolicy::FixedWidth);
}

/// Localised files come first, then the usual places, then the folders of layouts and scripts.
void setSearchPaths() {
    Files& files = Files::shared();
    // A copy: the new order counts only once it is set again below.
    auto paths = files.getSearchPaths();
    paths.insert(paths.begin(), "lang/");
    files.setSearchPaths(paths);
    for (const char* path : {"lang/SN_ui/ccb/", "ui/ccb/", "SN_ui/ccb/", "lang/scripts/", "scripts/"})
        files.addSearchPath(path);
}

/// A trip to the background before the first frame wakes some of the game, which then knows nothing of the
/// downloaded files.
void purgeEarlyServices() {
    SoundManager::purgeSoundManager();
    GameManager::purgeGameManager();
    ResourceManager::purgeResourceManager();
    Lang::purgeLang();
}

// The three programs share one vertex source and differ in their fragment file. The files are
// found through the search paths, so these must be set before.
void loadShaders() {
    constexpr const char* files[][2] = {{"shader_mask", "shader/mask.fsh"},
                                        {"shader_gray", "shader/gray.fsh"},
                                        {"shader_mask_gray", "shader/mask_gray.fsh"}};
    for (auto [key, fragment] : files)
        UIUtil::shaderForKey(key, ShaderCache::vertexSource(), Files::shared().readText(fragment));
}

// Without a handler the event is dropped, not kept for later.
void tellScripts(LuaEvent event) {
    if (LuaEventHandler::app) LuaEventHandler::app->applicationStateChange(event);
}

}  // namespace

bool AppDelegate::onLaunch() {
    for (int line = 0; line < 2; ++line) log("AppDelegate::onLaunch");
    s_launched = true;
    Director& director = Director::shared();
    director.attachOpenGLView();
    fitDesign(director.getView());
    Size window = director.getWinSize();
    for (int line = 0; line < 2; ++line) log("winsize: %f,%f", window.width, window.height);
    log("test winsize: %f,%f", window.width, window.height);
    director.setDisplayStats(false);
    director.setAnimationInterval(1.0 / 60);
    Files::shared().setMissingNotice(false);
    setSearchPaths();
    // Scheduled, not called, so that launching returns before the heavy work starts.
    director.getScheduler().scheduleOnce({this, &AppDelegate::initAPP});
    return true;
}

void AppDelegate::initAPP(float) {
    // The path comes before the first use of the version model, which follows two lines below.
    VersionModel::setStoragePath(Files::shared().writablePath() + "Resources/");
    // Must stay ahead of the uses of these services below, or it would throw away what they have
    // just set up, such as the script engine or the language file.
    purgeEarlyServices();
    VersionModel::sharedVersionModel();
    AnalyticsManager::sharedAnalyticsManager();
    publisher();
    GameManager::sharedGameManager()->initScriptEngine();
    loadShaders();
    Lang::setLangFile("data/local");
    // Silence comes before the scene, whose own music would otherwise be stopped.
    SoundManager::sharedSoundManager()->stopBackgroundMusic();
    SoundManager::sharedSoundManager()->stopAllEffects();
    GameManager::sharedGameManager()->goScene(0);
    SystemUtil::setIdleTimerDisabled(true);
}

void AppDelegate::onBackground() {
    SystemUtil::setIdleTimerDisabled(false);
    // Scripts hear of it first, so whatever they change in the settings is still written by the
    // flush at the end.
    tellScripts(kLuaEventAppEnterBackground);
    Director::shared().stopAnimation();
    SoundManager::sharedSoundManager()->pauseBackgroundMusic();
    SoundManager::sharedSoundManager()->pauseAllEffects();
    // No frame may follow: the system ends applications in the background as it likes.
    Settings::shared().flush();
}

void AppDelegate::onForeground() {
    // Waking can be reported before the launch, when there is nothing to resume.
    if (!s_launched) return;
    SystemUtil::setIdleTimerDisabled(true);
    Director::shared().startAnimation();
    SoundManager::sharedSoundManager()->resumeBackgroundMusic();
    SoundManager::sharedSoundManager()->resumeAllEffects();
    GameManager::sharedGameManager()->SyncGame();
    // Last, so scripts find animation and sound resumed and `SyncGame` already called.
    tellScripts(kLuaEventAppEnterForeground);
}
