#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Callback.h"
#include "utils/SPDatas.h"

namespace sp {

/// All loaded armature files. A file is known by its skeleton name, what is in it by skeleton name and own
/// name.
class ArmatureDataManager : public eng::Object {
public:
    static ArmatureDataManager* sharedArmatureDataManager();
    static void purgeArmatureDataManager();

    // --- files ---
    /// Loads a file at once, unless that was done before. With an XML path the skeleton is read from there,
    /// with a property-list path the texture atlas.
    void addArmatureFileInfo(const std::string& imagePath, const std::string& skeletonName,
                             const std::string& xmlPath = "", const std::string& plistPath = "");
    /// Takes a skeleton document from memory.
    void addArmatureFileInfo(const std::string& skeletonName, const char* xml, size_t length);
    /// Loads a file on the loader's thread; see `DataReaderHelper::addDataFromImageAsync`.
    void addArmatureFileInfoAsync(const std::string& imagePath, const std::string& skeletonName,
                                  const eng::ActionCallback& callback, bool highQuality);
    bool hasCache(const std::string& imagePath, const std::string& skeletonName) const;

    /// Unloads one file, with its texture.
    void removeTextureCache(const std::string& skeletonName);
    /// Unloads every file but those of the skeletons to keep.
    void removeAllTextureCache(const std::vector<std::string>& keep = {});
    /// Forgets all data; textures and sprite frames stay.
    void removeAllDataCache();

    // --- what is in them ---
    void addArmatureData(std::string_view skeletonName, std::string_view armatureName, ArmatureData* data);
    ArmatureData* getArmatureData(std::string_view skeletonName, std::string_view armatureName) const;
    void removeArmatureData(std::string_view skeletonName, std::string_view armatureName);

    void addAnimationData(std::string_view skeletonName, std::string_view animationName, AnimationData* data);
    AnimationData* getAnimationData(std::string_view skeletonName, std::string_view animationName) const;
    void removeAnimationData(std::string_view skeletonName, std::string_view animationName);

    void addTextureData(std::string_view skeletonName, std::string_view textureName, TextureData* data);
    TextureData* getTextureData(std::string_view skeletonName, std::string_view textureName) const;
    /// All of a skeleton by name, or null.
    eng::Dictionary* getTextureDatas(std::string_view skeletonName) const;
    void removeTextureData(std::string_view skeletonName) { m_pTextureDatas.remove(skeletonName); }

    /// Adds the file's sprite frames too. The first file of a skeleton name stays the known one.
    void _addArmatureFileInfo(_ArmatureFileInfo* info);
    _ArmatureFileInfo* getArmatureFileInfo(std::string_view skeletonName) const;
    void removeArmatureFileInfo(std::string_view skeletonName) {
        m_pArmatureFileInfoDic.remove(skeletonName);
    }

    const eng::Dictionary* getArmarureDatas() const { return &m_pArmarureDatas; }
    const eng::Dictionary* getAnimationDatas() const { return &m_pAnimationDatas; }

private:
    eng::Dictionary m_pArmarureDatas;
    eng::Dictionary m_pAnimationDatas;
    eng::Dictionary m_pTextureDatas;
    eng::Dictionary m_pArmatureFileInfoDic;
};

}  // namespace sp
