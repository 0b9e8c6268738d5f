#pragma once

#include <tinyxml2.h>

#include <map>
#include <memory>
#include <string>

#include "core/Callback.h"
#include "utils/SPAsyncLoader.h"
#include "utils/SPSkeletonDecoder.h"

namespace sp {

/// Reads armature files, at once or on a thread of its own, into the data manager, and remembers which file
/// was decoded under which skeleton name.
class DataReaderHelper : public eng::Object {
public:
    static DataReaderHelper* sharedDataReaderHelper();
    static void purgeSharedDataReaderHelper();

    /// By which the positions of all keys are multiplied.
    float getPositionReadScale() const { return m_positionReadScale; }
    void setPositionReadScale(float scale) { m_positionReadScale = scale; }

    // --- reading at once ---
    // The info may come with a skeleton name, else it gets the document's. They return whether the info now
    // holds what the document says; a file that is loaded already is not read again.
    bool addDataFromImage(tinyxml2::XMLDocument& document, const std::string& imagePath,
                          _ArmatureFileInfo* info);
    bool addDataFromXML(tinyxml2::XMLDocument& document, const std::string& xmlPath, _ArmatureFileInfo* info);
    bool addDataFromXMLData(const tinyxml2::XMLDocument& document, _ArmatureFileInfo* info);

    // --- reading on the loader's thread ---
    /// Calls back once the file is loaded, or has turned out to be unreadable: at once when it is there
    /// already. The target is held until then, and not called when nothing else holds it any more.
    void addDataFromImageAsync(const std::string& imagePath, const std::string& skeletonName,
                               const eng::ActionCallback& callback, bool highQuality);
    /// Takes over one finished file per frame.
    void addImageAsyncCallBack(float);
    /// Drops the requests on which the thread has not started.
    static void clearLoadingQueue();

    // --- loaded files ---
    bool hasDataCache(const std::string& path, const std::string& skeletonName) const;
    bool hasTextureCache(const std::string& path) const;
    bool hasCache(const std::string& path, const std::string& skeletonName) const;
    /// Forgets every file of the skeleton.
    void removeCache(const std::string& skeletonName);
    void clearAll() { m_loadedFiles.clear(); }
    const std::map<std::string, std::string>& getLoadedFiles() const { return m_loadedFiles; }

private:
    bool addData(const tinyxml2::XMLDocument& document, const std::string& path, _ArmatureFileInfo* info);
    void registerDatas(const std::string& skeletonName, const SkeletonDatas& datas);
    void registerFile(_LoadResult& result);
    void lowerPendingCount(size_t count);
    eng::TimerCallback step();

    float m_positionReadScale = 1;
    std::map<std::string, std::string> m_loadedFiles;
    std::unique_ptr<AsyncLoader> m_loader;
    /// Files that were asked for and not taken over yet; the step is scheduled while there are any.
    size_t s_pendingCount = 0;
};

}  // namespace sp
