/*
 * Keeps what was loaded from armature files in four dictionaries, for armatures, animations,
 * textures and file infos. Loading makes a file info, lets the reader helper work through the
 * document and registers the info, which also passes its sprite frames to the frame cache.
 * Armatures and animations lie under one joined key, while textures have an inner dictionary for
 * each skeleton. Unloading depends on the file info, which lists the armature names, so the info
 * is removed last.
 */
#include "utils/SPArmatureDataManager.h"

#include <algorithm>

#include "core/Log.h"
#include "files/PropertyList.h"
#include "graphics/SpriteFrame.h"
#include "graphics/TextureCache.h"
#include "utils/SPDataReaderHelper.h"
#include "utils/SPSpriteFrameCacheHelper.h"

namespace sp {

using eng::Ref;

namespace {

eng::StaticRef<ArmatureDataManager> shared;

// Nothing parts the names: files rely on it.
std::string joined(std::string_view skeletonName, std::string_view name) {
    // For example, "hero" and "run" give "herorun". Adding, finding and removing must all build
    // the key through this function, or they miss each other's entries.
    return std::string(skeletonName).append(name);
}

Ref<_ArmatureFileInfo> newInfo(const std::string& skeletonName) {
    auto info = Ref<_ArmatureFileInfo>::adopt(new _ArmatureFileInfo);
    info->name = skeletonName;
    return info;
}

}  // namespace

// Made on first use, and made anew by the first call after a purge.
ArmatureDataManager* ArmatureDataManager::sharedArmatureDataManager() {
    if (!shared) shared = Ref<ArmatureDataManager>::adopt(new ArmatureDataManager);
    return shared;
}

// Emptied before it is released, so anyone who still holds a reference is left with a manager
// without data.
void ArmatureDataManager::purgeArmatureDataManager() {
    if (shared) shared->removeAllDataCache();
    shared = nullptr;
}

// The file is read before the check for a known skeleton, and that check uses the name in the
// info, not the parameter.
void ArmatureDataManager::addArmatureFileInfo(const std::string& imagePath, const std::string& skeletonName,
                                              const std::string& xmlPath, const std::string& plistPath) {
    auto reader = DataReaderHelper::sharedDataReaderHelper();
    auto info = newInfo(skeletonName);
    tinyxml2::XMLDocument document;
    bool read = xmlPath.empty() ? reader->addDataFromImage(document, imagePath, info)
                                : reader->addDataFromXML(document, xmlPath, info);
    // A known skeleton takes precedence over the outcome of the read, so a failed read is no error
    // in that case. Registering the known info again just passes its sprite frames to the cache
    // once more.
    if (auto known = getArmatureFileInfo(info->name)) return _addArmatureFileInfo(known);
    if (!eng::check(read, "XML error  or  XML is empty.")) {
        eng::logError("SN_ERROR_LOG: Error file info and xml info in addArmatureFileInfo. file name:%s",
                      imagePath.c_str());
        return;
    }
    // Must be set before the info is registered, since an info without an image path gets no
    // sprite frames.
    info->imagePath = imagePath;
    // Without a property list the atlas comes from the same document as the skeleton. If a list is
    // named but cannot be read, the dictionary stays as it was created and the info is registered
    // all the same.
    if (plistPath.empty())
        SpriteFrameCacheHelper::sharedSpriteFrameCacheHelper()->parseXmlToDictionary(document,
                                                                                     info->spriteFrameDic);
    else if (auto sheet = eng::readPropertyList(plistPath))
        info->spriteFrameDic = sheet;
    _addArmatureFileInfo(info);
}

// No image path is set here, so registering the info adds no sprite frames. When the reader turns
// the document down, nothing is registered.
void ArmatureDataManager::addArmatureFileInfo(const std::string& skeletonName, const char* xml,
                                              size_t length) {
    auto info = newInfo(skeletonName);
    tinyxml2::XMLDocument document;
    document.Parse(xml, length);
    if (!DataReaderHelper::sharedDataReaderHelper()->addDataFromXMLData(document, info)) return;
    _addArmatureFileInfo(info);
}

void ArmatureDataManager::addArmatureFileInfoAsync(const std::string& imagePath,
                                                   const std::string& skeletonName,
                                                   const eng::ActionCallback& callback, bool highQuality) {
    DataReaderHelper::sharedDataReaderHelper()->addDataFromImageAsync(imagePath, skeletonName, callback,
                                                                      highQuality);
}

bool ArmatureDataManager::hasCache(const std::string& imagePath, const std::string& skeletonName) const {
    return DataReaderHelper::sharedDataReaderHelper()->hasCache(imagePath, skeletonName);
}

void ArmatureDataManager::removeTextureCache(const std::string& skeletonName) {
    // The reference keeps the info alive to the end: its name and its list of armatures are still
    // in use while its own dictionary entry is removed.
    Ref<_ArmatureFileInfo> info = getArmatureFileInfo(skeletonName);
    if (!info) return;
    auto& textures = eng::TextureCache::shared();
    // Held across both steps, because the sprite frames are looked up by the texture and have to
    // be removed before it leaves its cache.
    if (Ref<eng::Texture> texture = textures.get(info->imagePath)) {
        eng::SpriteFrameCache::shared().removeAllOf(texture);
        textures.remove(texture);
        eng::log("Armature  removeTextureCache %s", info->imagePath.c_str());
    }
    // A joined key cannot be split into its two names again, so the info's list is what leads from
    // a file to its entries.
    for (auto& name : info->armatureNames) {
        removeAnimationData(info->name, name);
        removeArmatureData(info->name, name);
        removeTextureData(info->name);
    }
    // The answer of hasCache comes from the reader helper, so its record has to go together with
    // the data.
    DataReaderHelper::sharedDataReaderHelper()->removeCache(info->name);
    removeArmatureFileInfo(info->name);
}

void ArmatureDataManager::removeAllTextureCache(const std::vector<std::string>& keep) {
    // This is a copy of the list, because removeTextureCache changes the reader helper's records
    // while the loop runs.
    auto files = DataReaderHelper::sharedDataReaderHelper()->getLoadedFiles();
    for (auto& [path, skeletonName] : files)
        if (std::find(keep.begin(), keep.end(), skeletonName) == keep.end()) removeTextureCache(skeletonName);
}

void ArmatureDataManager::removeAllDataCache() {
    m_pArmarureDatas.clear();
    m_pAnimationDatas.clear();
    m_pTextureDatas.clear();
    m_pArmatureFileInfoDic.clear();
    DataReaderHelper::clearLoadingQueue();
    DataReaderHelper::sharedDataReaderHelper()->clearAll();
}

void ArmatureDataManager::addArmatureData(std::string_view skeletonName, std::string_view armatureName,
                                          ArmatureData* data) {
    m_pArmarureDatas.set(joined(skeletonName, armatureName), data);
}
ArmatureData* ArmatureDataManager::getArmatureData(std::string_view skeletonName,
                                                   std::string_view armatureName) const {
    return m_pArmarureDatas.get<ArmatureData>(joined(skeletonName, armatureName));
}
void ArmatureDataManager::removeArmatureData(std::string_view skeletonName, std::string_view armatureName) {
    m_pArmarureDatas.remove(joined(skeletonName, armatureName));
}

void ArmatureDataManager::addAnimationData(std::string_view skeletonName, std::string_view animationName,
                                           AnimationData* data) {
    m_pAnimationDatas.set(joined(skeletonName, animationName), data);
}
AnimationData* ArmatureDataManager::getAnimationData(std::string_view skeletonName,
                                                     std::string_view animationName) const {
    return m_pAnimationDatas.get<AnimationData>(joined(skeletonName, animationName));
}
void ArmatureDataManager::removeAnimationData(std::string_view skeletonName, std::string_view animationName) {
    m_pAnimationDatas.remove(joined(skeletonName, animationName));
}

// The inner dictionary is made with the first texture of a skeleton. Because of this nesting,
// removeTextureData can drop all textures of a skeleton with a single key.
void ArmatureDataManager::addTextureData(std::string_view skeletonName, std::string_view textureName,
                                         TextureData* data) {
    if (!getTextureDatas(skeletonName)) m_pTextureDatas.set(skeletonName, eng::Dictionary::create());
    getTextureDatas(skeletonName)->set(textureName, data);
}
// A skeleton without textures has no inner dictionary, which gives null here and is no error.
TextureData* ArmatureDataManager::getTextureData(std::string_view skeletonName,
                                                 std::string_view textureName) const {
    auto textures = getTextureDatas(skeletonName);
    return textures ? textures->get<TextureData>(textureName) : nullptr;
}
eng::Dictionary* ArmatureDataManager::getTextureDatas(std::string_view skeletonName) const {
    return m_pTextureDatas.get<eng::Dictionary>(skeletonName);
}

// If the name is taken, the given info is ignored and the known one's sprite frames are added, so
// frames and image path always come from the same info. Passing the known info itself is therefore
// fine.
void ArmatureDataManager::_addArmatureFileInfo(_ArmatureFileInfo* info) {
    if (auto known = getArmatureFileInfo(info->name))
        info = known;
    else
        m_pArmatureFileInfoDic.set(info->name, info);
    // An info that came from memory has no image to which sprite frames could refer.
    if (info->imagePath.empty()) return;
    SpriteFrameCacheHelper::sharedSpriteFrameCacheHelper()->addSpriteFrameFromDict(
        info->name, info->spriteFrameDic, info->imagePath);
}
_ArmatureFileInfo* ArmatureDataManager::getArmatureFileInfo(std::string_view skeletonName) const {
    return m_pArmatureFileInfoDic.get<_ArmatureFileInfo>(skeletonName);
}

}  // namespace sp
