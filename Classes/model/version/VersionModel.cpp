/*
 * Brings the downloaded resources up to the server's resource number. A database keeps that number
 * in "setting" and a row with MD5, size and download state for each file in "version".
 * SyncToRemoteVersion asks for the number; if it is newer, the file list is merged into the table
 * and the marked rows become the download list. Notifications tell the listener to start, and
 * setFileDownloadStatus and updateComplete record the outcome. setStoragePath has to come first,
 * because removing files and building local paths rely on it.
 */
#include "model/version/VersionModel.h"

#include <algorithm>

#include "components/DMessageBox.h"
#include "core/Log.h"
#include "core/Shared.h"
#include "core/Text.h"
#include "core/Values.h"
#include "files/Files.h"
#include "managers/Shortcuts.h"
#include "model/platform/PlatformModel.h"
#include "network/HttpClient.h"
#include "utils/Cipher.h"
#include "utils/FileUtil.h"
#include "utils/Json.h"
#include "utils/SystemUtil.h"

using namespace eng;
using version::FileInfo;

namespace {

constexpr std::string_view kShipped = "assets/";
constexpr const char* kFileList = "platform/version.txt";
constexpr std::string_view kLowQuality = "_low_quality";
constexpr int kMobileData = 2;

// The keys of the settings.
constexpr std::string_view kRes = "res", kVersion = "version", kUpdatingRes = "updating_res";
// The columns of a file list, and of the table that keeps it.
enum Column { kFile, kMd5, kSize, kStatus };

StaticRef<VersionModel> s_versionModel;
std::string s_storageRoot, s_storagePath;

/// Past a downloaded file of that name.
std::string shippedPath(const char* name) {
    return Files::shared().getResourceRoot() + name;
}

bool isBattleAnimation(std::string_view path) {
    return path.find("battle/skill") != path.npos || path.find("battle/unit") != path.npos;
}

/// Strong devices get the full battle animations, the others the reduced ones.
bool suitsDevice(std::string_view path, bool isStrong) {
    // A path with "battle/unit" and "_low_quality" passes only on a weak device, and the same path
    // without the suffix only on a strong one. Paths outside the battle folders pass on both.
    return !isBattleAnimation(path) || isStrong == (path.find(kLowQuality) == path.npos);
}

/// A reduced animation takes the place of the full one.
std::string storedName(const std::string& path) {
    // "battle/unit/a_low_quality.png" is stored as "battle/unit/a.png", so the game loads one name
    // on every device. The two do not collide, as suitsDevice admits only one of them.
    return isBattleAnimation(path) ? replaceAll(path, kLowQuality, "") : path;
}

// Both forms are checked because dropping the suffix can create a step upwards: "._low_quality./a"
// turns into "../a".
bool staysInStorage(const std::string& path) {
    return FileUtil::staysInFolder(path) && FileUtil::staysInFolder(replaceAll(path, kLowQuality, ""));
}

bool logFailure(bool done, const char* operation) {
    if (!done) logError("Error in VersionModel.%s()\n", operation);
    return done;
}

}  // namespace

VersionModel* VersionModel::sharedVersionModel() {
    return obtain(s_versionModel, &VersionModel::init);
}

void VersionModel::purgeVersionModel() {
    s_versionModel = nullptr;
}

void VersionModel::setStoragePath(const std::string& root) {
    if (!FileUtil::access(root)) FileUtil::mkdir(root);
    SystemUtil::addSkipBackupAttributeToItemAtPath(root);
    s_storageRoot = root;
    // The root must end with a slash, as the version is appended directly. Each application
    // version gets its own folder below it.
    s_storagePath = root + SystemUtil::getVersion() + "/";

    // Downloaded folders go ahead of the shipped ones, so a downloaded file wins over a shipped
    // one of the same name. With root "r/" and version "1.2", "assets/ui/" gains the counterpart
    // "r/1.2/ui/".
    std::vector<std::string> paths, shipped = Files::shared().getSearchPaths();
    for (const std::string& path : shipped)
        paths.push_back(s_storagePath + path.substr(path.starts_with(kShipped) ? kShipped.size() : 0));
    paths.insert(paths.end(), shipped.begin(), shipped.end());
    Files::shared().setSearchPaths(std::move(paths));
}

const std::string& VersionModel::getStoragePath() {
    return s_storagePath;
}

// --- what is installed ---

bool VersionModel::init() {
    if (getInited()) return true;
    if (!Model::init()) return false;
    const Json::Value shipped =
        parseStrictJson(Files::shared().readText(shippedPath("platform/version.json")));
    // Without a number the shipped resources count as 0, which any stored number from 0 up
    // satisfies in checkInit.
    m_shippedRes = JsonView(shipped)["res"].text("0");
    openDatabase();
    return true;
}

// Also runs again later, when a check finds the store unusable or damaged. If the tables do not
// fit this application and its shipped resources, downloaded files and rows go together, so that
// no row vouches for a file that was removed.
void VersionModel::openDatabase() {
    const std::string path = Files::shared().writablePath() + "version";
    if (!m_database.open(path)) {
        logError("Error open DB");
        m_hasFailed = true;
        if (m_database.isDamaged()) Database::remove(path);
        // On a full disk it does not open at all. Then what was downloaded stays: it is as good as before.
        if (!m_database.open(path)) return logError("Error initializing DB");
    }
    SystemUtil::addSkipBackupAttributeToItemAtPath(path);
    if (createTable() && checkInit()) return;
    // The settings are written last: after an interruption all of this is done again.
    removeFiles();
    dropTable();
    if (createTable()) loadData();
}

bool VersionModel::createTable() {
    // The columns of "version" must keep the order of the Column enum, since "SELECT *" results
    // are read by those positions.
    const bool made =
        m_database.exec("CREATE TABLE IF NOT EXISTS setting(key TEXT PRIMARY KEY,value TEXT);") &&
        m_database.exec(
            "CREATE TABLE IF NOT EXISTS version(file TEXT PRIMARY KEY UNIQUE,md5 TEXT,"
            "size INTEGER,download SMALLINT DEFAULT 0);");
    if (!made) logError("Error in CREATE TABLE\n");
    return made;
}

void VersionModel::dropTable() {
    if (!m_database.exec("DROP TABLE IF EXISTS setting;") ||
        !m_database.exec("DROP TABLE IF EXISTS version;"))
        logError("Error in DROP TABLE\n");
}

bool VersionModel::checkInit() {
    const auto res = getItem(kRes);
    // Compared as numbers, so that 99 is below 100. With 120 shipped, a stored 118 fails and leads
    // to a rebuild, while 125 passes. A setting that is missing or cannot be read fails too.
    return res && toInteger(*res) >= toInteger(m_shippedRes) && getItem(kVersion) == SystemUtil::getVersion();
}

void VersionModel::removeFiles() {
    FileUtil::removeDirectory(s_storageRoot);
    // Paths found earlier may still point to the files just removed.
    Files::shared().purgePathCache();
}

// Enters the shipped files as finished, so that a later list marks only those whose MD5 or size
// differs.
void VersionModel::loadData() {
    ReleasePool pool;
    const auto& list = CSVDecoder::create(shippedPath(kFileList))->getData();
    m_database.transaction([&] {
        for (auto& row : list)
            if (!updateFileInfo(row[kFile], row[kMd5], row[kSize], version::kDownloadDone)) return false;
        return setItem(kRes, m_shippedRes) && setItem(kVersion, SystemUtil::getVersion());
    });
}

int64_t VersionModel::installedRes() {
    return toInteger(getItem(kRes).value_or(m_shippedRes));
}

/// Never without a store, as on a full disk: nothing new could be kept.
bool VersionModel::isOlderThan(int64_t res) {
    return checkInit() && installedRes() < res;
}

// --- asking the server ---

void VersionModel::SyncToRemoteVersion() {
    gameServer()->getVersion({this, &VersionModel::onGetVersion});
}

void VersionModel::onGetVersion(const Json::Value&, const Json::Value& answer) {
    const JsonView data = JsonView(answer)["data"];
    const std::string application = data["version"], res = data["res"];
    if (!data.has("version") || !findInteger(res)) return failCheck("the answer names no version");

    m_remoteRes = res;
    const platform::PlatformConfig& config = platformModel()->getConfig();
    m_resourceURL = format(config.getVersionURL(), config.getPlatform(), application + "." + res);
    m_applicationURL = format(config.getIPAURL(), config.getPlatform(), application + "." + res);
    // Any difference in the application version leads here, not just a higher one.
    // m_applicationURL is set by then, as forceUpdateVersion needs it.
    if (application != SystemUtil::getVersion()) return postNotification("start force version");

    // There may be room for it by now.
    if (!checkInit()) openDatabase();
    const int64_t remote = toInteger(res);
    log("onGetVersion, remote:%d, local:%d", int(remote), int(installedRes()));
    if (!isOlderThan(remote)) return postNotification("check version finish");
    // This list was merged before and its download did not complete; the marked rows are still
    // there, so the list need not be fetched again.
    if (getItem(kUpdatingRes) == res) return doUpdate();
    gameServer()->getFileVersion({this, &VersionModel::onGetFileList},
                                 m_resourceURL + kFileList + std::string(kEnciphered));
}

void VersionModel::onGetFileList(const Json::Value&, const Json::Value& answer) {
    m_hasErrorSizeResource = false;
    CSVDecoder table;
    table.initWithBuffer(base64_decode(JsonView(answer)["data"]["data"].text()));
    const auto& list = table.getData();
    if (list.empty()) return failCheck("the file list is empty");
    auto isSafe = [](const TableRow& row) { return staysInStorage(row[kFile].text()); };
    // Checked before anything is written: one bad path rejects the whole list.
    if (!std::ranges::all_of(list, isSafe)) return failCheck("a listed path leaves the storage");
    if (!merge(list)) return failCheck("the file list cannot be stored");
    doUpdate();
}

bool VersionModel::merge(const std::vector<TableRow>& list) {
    return m_database.transaction([&] {
        // What an earlier list wanted and this one does not name may no longer exist.
        if (!m_database.exec("DELETE FROM version WHERE download<>0;")) return false;
        // Only finished rows are left after the delete, so a match in name, MD5 and size means
        // that the file needs no download. Otherwise the row is replaced and marked.
        for (auto& row : list)
            if (!isFileExist(row[kFile], row[kMd5], row[kSize]) &&
                !updateFileInfo(row[kFile], row[kMd5], row[kSize], version::kDownloadWanted))
                return false;
        // Belongs to the same transaction as the rows, because onGetVersion takes this setting as
        // proof that the list is merged.
        return setItem(kUpdatingRes, m_remoteRes);
    });
}

void VersionModel::failCheck(const char* reason) {
    log("version check failed: %s", reason);
    // Reopening replaces a damaged database, so the next check has a store to work with.
    if (m_database.isDamaged()) openDatabase();
    postNotification("check version failed");
}

void VersionModel::checkResVersion() {
    gameServer()->getVersion({this, &VersionModel::onCheckResVersion});
}

void VersionModel::onCheckResVersion(const Json::Value&, const Json::Value& answer) {
    const int64_t remote = toInteger(JsonView(answer)["data"]["res"].text());
    // Only reports whether the server has a newer number; unlike onGetVersion it starts no
    // download and does not compare application versions.
    postToGame("check res version complete", Bool::create(isOlderThan(remote)));
}

void VersionModel::forceUpdateVersion() {
    log("update game!");
    SystemUtil::updateGame(m_applicationURL, tr("updateGame"));
}

// --- the download ---

void VersionModel::doUpdate() {
    m_hasErrorSizeResource = false;
    if (!makeDownloadFileList()) return failCheck("the marked files cannot be read");
    // Nothing is marked for this device, for example after an interruption between the last file
    // and updateComplete. The new number is stored at once.
    if (m_downloadList->empty()) {
        updateComplete();
        return postNotification("check version finish");
    }
    if (SystemUtil::getNetworkStatus() != kMobileData) return postNotification("start update version");
    DMessageBox::showMessageBox(tr("3GUpdateTips", m_totalSize), {this, &VersionModel::onMobileDataAnswer});
}

void VersionModel::onMobileDataAnswer(MessageType answer, DMessageBox*) {
    if (answer == kMessageTypeOk)
        postNotification("start update version");
    else
        SystemUtil::quitGame();
}

bool VersionModel::makeDownloadFileList() {
    m_downloadList = getNeedUpdateFileList();
    m_totalSize = 0;
    if (!m_downloadList) return false;
    // A double, because the sum of many sizes can exceed the 32 bits of a single one.
    double bytes = 0;
    for (FileInfo* file : m_downloadList->each<FileInfo>()) {
        // The remote address keeps the listed name with its suffix, while the local path uses the
        // name that the game loads.
        file->setURLs(m_resourceURL + urlEncode(file->getFile()),
                      s_storagePath + storedName(file->getFile()));
        bytes += file->getSize();
    }
    // Bytes to megabytes: 3145728 become 3.
    m_totalSize = float(bytes / 1024 / 1024);
    return true;
}

void VersionModel::setFileDownloadStatus(FileInfo* file, uint8_t status) {
    if (!file || file->getDownloadStatus() == status) return;
    file->setDownloadStatus(status);
    log("%s download status, %d", file->getFile().c_str(), status);
    // The row is keyed by the listed name, not the stored one. kDownloadDone is 0 and takes the
    // file out of the next download list; kDownloadRunning keeps it there, so an interrupted file
    // is fetched again.
    updateFileInfo(file->getFile(), file->getMD5(), file->getSize(), status);
}

void VersionModel::updateComplete() {
    // With the flag set both settings stay as they are: the game still counts as older, and the
    // next check for this number returns to the files still marked.
    if (!m_hasErrorSizeResource)
        m_database.transaction([&] { return setItem(kRes, m_remoteRes) && removeItem(kUpdatingRes); });
    m_downloadList = nullptr;
}

// --- the database ---

std::optional<std::string> VersionModel::getItem(std::string_view key) {
    // Stays empty for an absent key as well as for a failed query, so callers cannot tell the two
    // apart.
    std::optional<std::string> value;
    auto take = [&](Database::Row row) { value = row.text(0); };
    logFailure(m_database.exec("SELECT value FROM setting WHERE key=?;", {key}, take), "getItem");
    return value;
}

bool VersionModel::setItem(std::string_view key, std::string_view value) {
    return logFailure(m_database.exec("REPLACE INTO setting (key, value) VALUES (?,?);", {key, value}),
                      "setItem");
}

bool VersionModel::removeItem(std::string_view key) {
    return logFailure(m_database.exec("DELETE FROM setting WHERE key=?;", {key}), "removeItem");
}

bool VersionModel::updateFileInfo(std::string_view file, std::string_view md5, int size, uint8_t status) {
    // The file name is the primary key, so an existing row is overwritten and none is doubled.
    if (m_database.exec("REPLACE INTO version (file,md5,size,download) VALUES (?,?,?,?);",
                        {file, md5, size, status}))
        return true;
    logError("Error in VersionModel.updateFileInfo() %s \n", m_database.lastError());
    return false;
}

bool VersionModel::isFileExist(std::string_view file, std::string_view md5, int size) {
    // Looks at the table, not at the disk. A failed query counts as not found, which costs a
    // download rather than leaving a file out.
    bool found = false;
    logFailure(m_database.exec("SELECT * FROM version WHERE file=? AND md5=? AND size=?", {file, md5, size},
                               [&](Database::Row) { found = true; }),
               "isFileExist");
    return found;
}

Array* VersionModel::getNeedUpdateFileList() {
    Array* files = Array::create();
    auto take = [files, isStrong = SystemUtil::isNBDevice()](Database::Row row) {
        const std::string path = row.text(kFile);
        // The database may have been changed from outside.
        if (staysInStorage(path) && suitsDevice(path, isStrong))
            files->add(
                make<FileInfo>(path, row.text(kMd5), row.integer(kSize), uint8_t(row.integer(kStatus))));
    };
    const bool read = m_database.exec("SELECT * FROM version WHERE download<>0", {}, take);
    // Null means that the table could not be read; an empty array means that nothing is left to
    // do. doUpdate depends on the difference, as it stores the new number for an empty one.
    return logFailure(read, "getNeedUpdateFileList") ? files : nullptr;
}
