/*
 * Brings the game's resources up to date before the login goes on. Notifications of the version
 * model drive it: a check ends in a forced update, a download, a failure that is tried again after
 * two seconds, or the next page. A download shares the model's list among the downloaders, whose
 * delegate calls count files and hand out more until the count is reached; then the caches are
 * dropped and the next page is asked for. An error stops all downloaders and leads back to the
 * check.
 */
#include "scenes/login/UpdateGame.h"

#include <algorithm>
#include <mutex>

#include "core/Log.h"
#include "graphics/SpriteFrame.h"
#include "managers/AnalyticsManager.h"
#include "managers/DataManager.h"
#include "managers/GameManager.h"
#include "managers/PlatformManager.h"
#include "managers/ResourceManager.h"
#include "managers/SoundManager.h"
#include "managers/TipsManager.h"
#include "model/ConfigModel.h"
#include "model/version/VersionModel.h"
#include "scene/Director.h"
#include "scenes/login/LoginDelegate.h"
#include "script/ScriptEngine.h"
#include "utils/FileUtil.h"
#include "utils/SPArmatureDataManager.h"

using platform::CurrentAccount;
using version::FileInfo;

namespace {

constexpr int kFilesAtOnce = 9;
constexpr float kRetryDelay = 2;
constexpr std::string_view kArchive = ".zip";

/// On a downloader's thread. True also for a file that is no archive.
bool unpack(const FileInfo& file, const std::atomic<bool>& cancelled) {
    const std::string& name = file.getFile();
    // The name has to be longer than the suffix, so a file called just ".zip" counts as no archive
    // and passes.
    if (name.size() <= kArchive.size() || !name.ends_with(kArchive)) return true;
    // Two archives may hold the same file.
    static std::mutex turn;
    const std::lock_guard lock(turn);
    eng::log("to uncompress  file suffix: %s", kArchive.data());
    const std::string& storage = VersionModel::getStoragePath();
    // The relative path is made by cutting off as many characters as the storage path has, so the
    // local URL must begin with that path.
    return FileUtil::uncompress(storage, file.getLocalURL().substr(storage.size()), &cancelled);
}

/// Forgets all that was read of the old resources.
void reloadResources() {
    eng::SpriteFrameCache::shared().removeUnused();
    eng::Director::shared().purgeCachedData();
    Lang::purgeLang();
    sp::ArmatureDataManager::purgeArmatureDataManager();
    TimerUtil::purgeTimerUtil();
    DataManager::purgeSharedDataManager();
    SoundManager::purgeSoundManager();
    ResourceManager::purgeResourceManager();
    AnalyticsManager::purgeAnalyticsManager();
    eng::ScriptEngine::setCurrent(nullptr);
    GameManager::sharedGameManager()->initScriptEngine();
    // Nothing sounds, buttons neither, until there is a new manager.
    soundManager()->playLoginSound();
}

}  // namespace

UpdateGame* UpdateGame::create() {
    return eng::create<UpdateGame>();
}

bool UpdateGame::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_denglu/SN_update")) return false;
    m_versions = VersionModel::sharedVersionModel();
    m_versions->addObserver(this, &UpdateGame::needForceUpdate, "start force version");
    m_versions->addObserver(this, &UpdateGame::updated, "check version finish");
    m_versions->addObserver(this, &UpdateGame::startUpdate, "start update version");
    m_versions->addObserver(this, &UpdateGame::onCheckFailed, "check version failed");
    showIf(m_pProgressNode, false);
    // Comes after the observers are registered, since the outcome of the check arrives only
    // through them.
    checkUpdate();
    return true;
}

UpdateGame::~UpdateGame() {
    // Null when init failed before it fetched the model.
    if (m_versions) m_versions->removeAllObservers(this);
    stopDownloaders();
}

// --- checking ---

void UpdateGame::checkUpdate() {
    if (m_versions->takeFailureReport()) BaseTips::error(tr("UpdateFaildCreateFileError"));
    setLabel(m_pTip, tr("check version"));
    setProgress(0);
    m_versions->SyncToRemoteVersion();
}

void UpdateGame::needForceUpdate() {
    showIf(m_pProgressNode, true);
    setLabel(m_pTip, tr("updateGame"));
    m_versions->forceUpdateVersion();
    // For who comes back without the new application.
    DMessageBox::showMessageBox(tr("updateGame"), {this, &UpdateGame::checkUpdate});
}

void UpdateGame::onCheckFailed() {
    retryLater(tr("UpdateFaildNetworkError"));
}

void UpdateGame::retryLater(const std::string& reason) {
    BaseTips::error(reason);
    // Goes back to the check and not to the failed file; if that asks for a download again,
    // startUpdate makes new downloaders and resets the counters.
    callAfter(this, kRetryDelay, &UpdateGame::checkUpdate);
}

// --- downloading ---

void UpdateGame::startUpdate() {
    const bool checksSize = configInt("DOWNLOAD_FILE_SIZE_CHECK") == 1;
    for (auto& downloader : m_downloaders) {
        downloader = std::make_unique<Downloader>(checksSize, unpack);
        downloader->setDelegate(this);
    }
    m_filesDone = 0;
    m_bytesDone = 0;
    // Taken before checkDownloadFiles removes entries from the list, so it stays the total that
    // m_filesDone has to reach.
    m_fileCount = m_versions->getDownloadList()->count();
    showIf(m_pProgressNode, true);
    setLabel(m_pTip, tr("download file %.2fM", m_versions->getTotalSize()));
    setProgress(0);
    scheduleUpdate();
    // An empty list finishes right here, as 0 files done equal a count of 0.
    checkDownloadFiles();
}

void UpdateGame::stopDownloaders() {
    for (auto& downloader : m_downloaders)
        if (downloader) downloader->cancel();
    m_downloaders = {};
}

void UpdateGame::checkDownloadFiles() {
    if (m_filesDone == m_fileCount) {
        setProgress(1);
        unscheduleUpdate();
        stopDownloaders();
        // Put off, so that the reload does not run inside the downloader's callback that led here.
        return callAfter(this, 0, &UpdateGame::finishUpdate);
    }
    eng::Array* waiting = m_versions->getDownloadList();
    // At most nine files per call, taken from the end of the list, each for the downloader with
    // the fewest waiting. Every finished file calls this again, so 20 files go out as 9, 9 and 2
    // over the first three calls.
    for (int i = 0; i < kFilesAtOnce && !waiting->empty(); ++i) {
        auto file = eng::as<FileInfo>(waiting->last());
        m_versions->setFileDownloadStatus(file, version::kDownloadRunning);
        (*std::ranges::min_element(m_downloaders, {}, &Downloader::getWaitingCount))->addFile(file);
        // Removed only after addFile, so the list still holds the file while it is handed over.
        waiting->removeLast();
    }
}

void UpdateGame::onComplete(FileInfo* file) {
    m_versions->setFileDownloadStatus(file, version::kDownloadDone);
    countFile(file);
}

void UpdateGame::onErrorCountLimit(FileInfo* file) {
    // A file that was given up still counts with its listed size, so the download can end without
    // it. It is not marked as done, and the flag makes finishUpdate tell the player.
    m_versions->setHasErrorSizeResource(true);
    countFile(file);
}

void UpdateGame::countFile(const FileInfo* file) {
    m_bytesDone += file->getSize();
    ++m_filesDone;
    checkDownloadFiles();
}

void UpdateGame::onError(FileInfo* file, Downloader::ErrorCode code, unsigned status) {
    eng::log("UpdateGame onError, file:%s, error code:%d", file->getFile().c_str(), code);
    // Has to come before the downloaders go, because update calls each of them without a null
    // check. checkDownloadFiles keeps the same order.
    unscheduleUpdate();
    stopDownloaders();
    if (code == Downloader::kCreateFile) return retryLater(tr("UpdateFaildCreateFileError"));
    retryLater(status ? tr("UpdateFaildNetworkError,ErrorCode(%d)", status) : tr("UpdateFaildNetworkError"));
}

void UpdateGame::update(float) {
    double bytes = m_bytesDone;
    for (auto& downloader : m_downloaders) bytes += downloader->getCurSize();
    const float total = m_versions->getTotalSize();
    // The total is in megabytes: 3145728 bytes of a total of 12 give 3 / 12 = 0.25. Without a
    // total the share of finished files is used; the count is not 0 then, as an empty list ends
    // the updates at once.
    const float progress = total > 0 ? float(bytes / 1024 / 1024 / total) : float(m_filesDone) / m_fileCount;
    // The bar does not move back during a download, even when the sum of the current sizes drops.
    if (progress > m_progress) setProgress(std::min(progress, 1.f));
}

void UpdateGame::setProgress(float progress) {
    m_progress = progress;
    m_pPercent->setPercent(progress, 0);
    // The percentage is cut, not rounded: 0.996 shows as 99%, and 100% appears only at 1.
    setLabel(m_pPercentLabel, "%d%%", int(progress * 100));
}

// --- going on ---

void UpdateGame::finishUpdate() {
    m_versions->updateComplete();
    reloadResources();
    // The player goes on with the old copies of such files; the next start asks for them again.
    if (m_versions->getHasErrorSizeResource()) BaseTips::error(tr("UpdateFaildNetworkError"));
    updated();
}

void UpdateGame::updated() {
    const bool hasPlatId = !CurrentAccount::platId().empty();
    if (publisher()->isGuess() && !hasPlatId) CurrentAccount::setType(kLoginOther);
    // The server page follows if there is an account plugin and either no platform id is stored or
    // isGuess is false. In all other cases it is the account page.
    const bool pluginLogsIn = publisher()->hasAccountPlugin() && (!hasPlatId || !publisher()->isGuess());
    // The next page takes this one's place.
    Ref<UpdateGame> hold(this);
    if (m_delegate) m_delegate->showInfo(pluginLogsIn ? kPageServer : kPageAccount, kFromUpdate);
}
