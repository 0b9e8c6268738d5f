#pragma once

#include <json/forwards.h>

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "model/Model.h"
#include "model/version/FileInfo.h"
#include "utils/Database.h"

class DMessageBox;
enum MessageType : int;

/// Knows which resources are installed and which files are still to be downloaded. Each step is kept in a
/// database, so that an interrupted update goes on where it stopped. It outlives the other models.
class VersionModel : public Model {
public:
    static VersionModel* sharedVersionModel();
    static void purgeVersionModel();

    /// Puts the folder for downloaded resources of this application version ahead of all others; its files
    /// come in place of the shipped ones.
    static void setStoragePath(const std::string& root);
    static const std::string& getStoragePath();

    /// Goes back to the shipped resources when the application has changed or the database is lost.
    bool init() override;
    /// True once after the database did not open. When it was damaged, all downloads were given up with it.
    bool takeFailureReport() { return std::exchange(m_hasFailed, false); }

    // --- asking the server ---
    /// Ends in one of "start force version" (the application is outdated), "check version finish", "start
    /// update version" (the download list is ready) and "check version failed".
    void SyncToRemoteVersion();
    /// Only asks: posts "check res version complete" to the game, with true when there are newer resources.
    void checkResVersion();
    /// Opens the page from which the new application comes.
    void forceUpdateVersion();

    // --- the download ---
    /// Of `version::FileInfo`; null outside an update.
    eng::Array* getDownloadList() const { return m_downloadList; }
    void setDownloadList(eng::Array* list) { m_downloadList = list; }
    /// In megabytes.
    float getTotalSize() const { return m_totalSize; }
    void setFileDownloadStatus(version::FileInfo* file, uint8_t status);
    /// A file has not come as it was listed, so the update does not count as done.
    bool getHasErrorSizeResource() const { return m_hasErrorSizeResource; }
    void setHasErrorSizeResource(bool has) { m_hasErrorSizeResource = has; }
    void updateComplete();

    // --- the database ---
    std::optional<std::string> getItem(std::string_view key);
    bool setItem(std::string_view key, std::string_view value);
    bool removeItem(std::string_view key);
    bool updateFileInfo(std::string_view file, std::string_view md5, int size, uint8_t status);
    bool isFileExist(std::string_view file, std::string_view md5, int size);
    /// The marked files that this device needs; null when they cannot be read.
    eng::Array* getNeedUpdateFileList();

private:
    void openDatabase();
    bool createTable();
    void dropTable();
    bool checkInit();
    void removeFiles();
    void loadData();
    int64_t installedRes();
    bool isOlderThan(int64_t res);

    void onGetVersion(const Json::Value& request, const Json::Value& answer);
    void onGetFileList(const Json::Value& request, const Json::Value& answer);
    void onCheckResVersion(const Json::Value& request, const Json::Value& answer);
    bool merge(const std::vector<TableRow>& list);
    void doUpdate();
    bool makeDownloadFileList();
    void onMobileDataAnswer(MessageType answer, DMessageBox*);
    void failCheck(const char* reason);

    Database m_database;
    bool m_hasFailed = false;
    std::string m_shippedRes, m_remoteRes;
    std::string m_resourceURL, m_applicationURL;
    eng::Ref<eng::Array> m_downloadList;
    float m_totalSize = 0;
    bool m_hasErrorSizeResource = false;
};
