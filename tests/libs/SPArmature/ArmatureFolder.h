#pragma once

#include "ArmatureWriter.h"
#include "files/Files.h"
#include "graphics/SpriteFrame.h"
#include "graphics/TextureCache.h"
#include "support/Stage.h"
#include "support/TestFolder.h"
#include "utils/SPArmatureDataManager.h"
#include "utils/SPDataReaderHelper.h"
#include "utils/SPSpriteFrameCacheHelper.h"

/// A stage with a folder of armature files beside it. What was loaded is gone at the end.
class ArmatureFolder {
public:
    ArmatureFolder() { eng::Files::shared().setSearchPaths({m_folder.path()}); }
    ~ArmatureFolder() {
        sp::DataReaderHelper::purgeSharedDataReaderHelper();
        sp::ArmatureDataManager::purgeArmatureDataManager();
        eng::SpriteFrameCache::shared().clear();
        eng::TextureCache::shared().clear();
        eng::Files::shared().setSearchPaths({""});
    }

    /// Writes a file of a readable source and returns its name.
    std::string write(const std::string& name, const std::string& source) {
        eng::Files::shared().writeFile(m_folder / name, writeArmature(source));
        eng::Files::shared().purgePathCache();
        return name;
    }
    /// The same, with an armature of one bone that shows a white square of the given name.
    std::string writeSquare(const std::string& name, const std::string& square = "square") {
        return write(name,
                     R"(<s name="own name" frameRate="24"><pictures><picture name=")" + square +
                         R"(" width="8" height="8" pX="4" pY="4"><shape points="0,0 8,0 8,8 0,8"/></picture>
            </pictures><armatures><armature name="a"><b name="b"><d name=")" +
                         square + R"("/></b></armature>
            </armatures><animations><animation name="a"><mov name="m" dr="1"><b name="b"><f/></b></mov></animation>
            </animations></s>)");
    }
    void writeBytes(const std::string& name, std::string_view bytes) {
        eng::Files::shared().writeFile(m_folder / name, bytes);
    }

    Stage& stage() { return m_stage; }
    sp::ArmatureDataManager* manager() { return sp::ArmatureDataManager::sharedArmatureDataManager(); }

private:
    Stage m_stage{100, 100};
    TestFolder m_folder;
};
