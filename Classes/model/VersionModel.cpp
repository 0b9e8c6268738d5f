/*
 * Holds the one shared VersionModel and sets up the search paths, with downloaded files first.
 */
#include "model/VersionModel.h"

#include "core/Shared.h"
#include "files/Files.h"
#include "utils/FileUtil.h"
#include "utils/SystemUtil.h"

using namespace eng;

namespace {

constexpr std::string_view kShipped = "assets/";

StaticRef<VersionModel> s_versionModel;
std::string s_storagePath;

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
    // The root must end in "/": "data/" and version 1.2 give "data/1.2/".
    s_storagePath = root + SystemUtil::getVersion() + "/";

    // Each shipped path gets a twin below the storage folder, without "assets/": "assets/hd/"
    // becomes "data/1.2/hd/". The twins keep the shipped order and go first, so their files are
    // found first.
    std::vector<std::string> paths, shipped = Files::shared().getSearchPaths();
    for (const std::string& path : shipped)
        paths.push_back(s_storagePath + path.substr(path.starts_with(kShipped) ? kShipped.size() : 0));
    paths.insert(paths.end(), shipped.begin(), shipped.end());
    Files::shared().setSearchPaths(std::move(paths));
}

const std::string& VersionModel::getStoragePath() {
    return s_storagePath;
}
