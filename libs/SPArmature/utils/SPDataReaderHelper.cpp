/*
 * Brings armature files into the texture cache and the data manager, by two ways that meet in
 * registerDatas. The direct way reads and decodes within the call. The other hands a request to
 * the loader's thread, and addImageAsyncCallBack, scheduled while requests are pending, takes the
 * results over on the main thread. Both ways note the path with its skeleton name in
 * m_loadedFiles, which the cache checks consult before work is done again.
 */
#include "utils/SPDataReaderHelper.h"

#include <algorithm>
#include <cstdlib>

#include "core/Log.h"
#include "files/Files.h"
#include "graphics/Image.h"
#include "graphics/TextureCache.h"
#include "scene/Director.h"
#include "utils/SPArmatureDataManager.h"
#include "utils/SPArmatureFile.h"

namespace sp {

using eng::Ref;
using tinyxml2::XMLDocument;

namespace {

eng::StaticRef<DataReaderHelper> shared;

void addTexture(eng::Image* picture, const std::string& imagePath) {
    eng::Texture* texture = eng::TextureCache::shared().add(picture, imagePath);
    // The file begins with the picture and can be read again, so the picture need not be kept.
    if (texture)
        texture->setSource([imagePath]() -> Ref<eng::Image> { return eng::Image::create(imagePath); });
}

}  // namespace

DataReaderHelper* DataReaderHelper::sharedDataReaderHelper() {
    if (!shared) shared = Ref<DataReaderHelper>::adopt(new DataReaderHelper);
    // The loader's thread must rest before the libraries it uses are taken down.
    [[maybe_unused]] static const int atExit = std::atexit([] {
        // The handler is registered once but looks at the shared helper only at exit, so it finds
        // the present one even after a purge and a new start.
        if (shared && shared->m_loader) shared->m_loader->stop();
    });
    return shared;
}

void DataReaderHelper::purgeSharedDataReaderHelper() {
    // If this was the last reference, the loader goes with the helper, and its destructor waits
    // for the file being read.
    shared = nullptr;
}

bool DataReaderHelper::addDataFromImage(XMLDocument& document, const std::string& imagePath,
                                        _ArmatureFileInfo* info) {
    if (hasCache(imagePath, info->name)) return false;
    auto file = eng::Files::shared().read(imagePath);
    if (file.empty()) return false;

    auto bytes = readArmatureFile(file, document, imagePath);
    // Texture and data are checked apart. When only the texture has gone, it is put back from the
    // file, but the result is still false because nothing was decoded into the info.
    if (!hasTextureCache(imagePath)) {
        auto picture = Ref<eng::Image>::adopt(new eng::Image);
        if (picture->initWithData(bytes, imagePath)) addTexture(picture, imagePath);
    }
    return !hasDataCache(imagePath, info->name) && addData(document, imagePath, info);
}

bool DataReaderHelper::addDataFromXML(XMLDocument& document, const std::string& xmlPath,
                                      _ArmatureFileInfo* info) {
    if (hasDataCache(xmlPath, info->name)) return false;
    std::string text = eng::Files::shared().readText(xmlPath);
    document.Parse(text.data(), text.size());
    return addData(document, xmlPath, info);
}

bool DataReaderHelper::addData(const XMLDocument& document, const std::string& path,
                               _ArmatureFileInfo* info) {
    if (!addDataFromXMLData(document, info)) return false;
    // Noted only after decoding has succeeded: a file that failed may be tried again, and the info
    // may get its name from the document only then.
    m_loadedFiles.emplace(path, info->name);
    return true;
}

bool DataReaderHelper::addDataFromXMLData(const XMLDocument& document, _ArmatureFileInfo* info) {
    SkeletonDatas datas;
    if (!decodeSkeleton(document, m_positionReadScale, info, datas)) return false;
    registerDatas(info->name, datas);
    return true;
}

void DataReaderHelper::registerDatas(const std::string& skeletonName, const SkeletonDatas& datas) {
    auto manager = ArmatureDataManager::sharedArmatureDataManager();
    for (auto armature : datas.armatures.each<ArmatureData>())
        manager->addArmatureData(skeletonName, armature->name, armature);
    for (auto animation : datas.animations.each<AnimationData>())
        manager->addAnimationData(skeletonName, animation->name, animation);
    for (auto texture : datas.textures.each<TextureData>())
        manager->addTextureData(skeletonName, texture->name, texture);
}

void DataReaderHelper::addDataFromImageAsync(const std::string& imagePath, const std::string& skeletonName,
                                             const eng::ActionCallback& callback, bool highQuality) {
    if (hasCache(imagePath, skeletonName)) {
        callback();
        return;
    }
    auto request = std::make_unique<_LoadRequest>();
    request->fullPath = eng::Files::shared().fullPath(imagePath);
    request->imagePath = imagePath;
    request->skeletonName = skeletonName;
    // The scale is copied, so a later setPositionReadScale does not change a request that is
    // already waiting.
    request->positionReadScale = m_positionReadScale;
    request->highQuality = highQuality;
    if (callback) request->callbacks.push_back({callback.target(), callback});

    if (!m_loader) m_loader = std::make_unique<AsyncLoader>();
    // The count rises by files, not by calls, since add returns false for a request that joins
    // another. Two calls for one file and a third for a second file give 2, and only the step from
    // 0 to 1 schedules the timer.
    if (m_loader->add(std::move(request)) && s_pendingCount++ == 0)
        eng::Director::shared().getScheduler().schedule(step(), 0);
}

void DataReaderHelper::addImageAsyncCallBack(float) {
    auto result = m_loader->takeResult();
    // Nothing is finished yet; the step stays scheduled and asks again.
    if (!result) return;
    lowerPendingCount(1);
    // Without info the file was unreadable. Nothing is registered then, but the callbacks below
    // still run.
    if (result->info) registerFile(*result);

    auto& callbacks = result->request->callbacks;
    for (auto& [target, callback] : callbacks) {
        // One target may stand in the list several times, and each entry holds a reference. With
        // two entries and no other holder the count is 2, which is not above 2, so neither is
        // called; one holder outside makes it 3, and both are.
        const auto own = size_t(std::count_if(callbacks.begin(), callbacks.end(), [&](auto& other) {
            return other.target.get() == target.get();
        }));
        // Nobody waits for the file any more when only the loader holds the target.
        if (target->retainCount() > own) callback();
    }
}

void DataReaderHelper::registerFile(_LoadResult& result) {
    const _LoadRequest& request = *result.request;
    // The texture or the data may have come in by a direct read while the thread was working, so
    // both are checked again here.
    if (!hasTextureCache(request.imagePath)) {
        using eng::PixelFormat;
        // The format applies while the texture is made in this block. A picture of 1024 by 1024
        // takes 4 MiB with 32 bits for a pixel and 2 MiB with 16.
        eng::PixelFormatScope format(request.highQuality ? PixelFormat::RGBA8888 : PixelFormat::RGBA4444);
        addTexture(result.picture, request.imagePath);
    }
    // Gives up the decoded pixels before the data is registered, whether or not they were needed.
    result.picture = nullptr;

    const std::string& skeletonName = result.info->name;
    if (!hasDataCache(request.imagePath, skeletonName)) {
        registerDatas(skeletonName, result.datas);
        m_loadedFiles.emplace(request.imagePath, skeletonName);
    }
    ArmatureDataManager::sharedArmatureDataManager()->_addArmatureFileInfo(result.info);
}

void DataReaderHelper::clearLoadingQueue() {
    // The file that the thread has started on stays counted and still arrives. With three pending
    // and two of them waiting, one is left and the step goes on.
    if (shared && shared->m_loader) shared->lowerPendingCount(shared->m_loader->dropWaiting());
}

void DataReaderHelper::lowerPendingCount(size_t count) {
    if (count == 0) return;
    s_pendingCount -= count;
    if (s_pendingCount == 0) eng::Director::shared().getScheduler().unschedule(step());
}

eng::TimerCallback DataReaderHelper::step() {
    // schedule and unschedule both take their callback from here, so that they name the same
    // object and function.
    return eng::TimerCallback(this, &DataReaderHelper::addImageAsyncCallBack);
}

bool DataReaderHelper::hasDataCache(const std::string& path, const std::string& skeletonName) const {
    auto found = m_loadedFiles.find(path);
    return found != m_loadedFiles.end() && found->second == skeletonName;
}

bool DataReaderHelper::hasTextureCache(const std::string& path) const {
    return eng::TextureCache::shared().get(path) != nullptr;
}

bool DataReaderHelper::hasCache(const std::string& path, const std::string& skeletonName) const {
    return hasDataCache(path, skeletonName) && hasTextureCache(path);
}

void DataReaderHelper::removeCache(const std::string& skeletonName) {
    // Drops only the notes of what was loaded, for several paths if they share the name. Textures
    // and the manager's data are not touched here, but the files count as not decoded from now on.
    std::erase_if(m_loadedFiles, [&](auto& file) { return file.second == skeletonName; });
}

}  // namespace sp
