#pragma once

#include "ArmatureWriter.h"
#include "SPArmature.h"
#include "common/Stage.h"
#include "common/TestFolder.h"
#include "files/Files.h"
#include "graphics/SpriteFrame.h"
#include "graphics/TextureCache.h"
#include "utils/SPArmatureDataManager.h"
#include "utils/SPDataReaderHelper.h"
#include "utils/SPSpriteFrameCacheHelper.h"

/// A stage with a folder of armature files beside it. What was loaded is gone at the end.
class ArmatureFolder {
public:
    explicit ArmatureFolder(int width = 100, int height = 100) : m_stage(width, height) {
        eng::Files::shared().setSearchPaths({m_folder.path()});
    }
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
    /// Loads a skeleton of 10 frames a second and shows its armature "a" at (50, 50). There are two pictures
    /// of 10 x 10 points, "red" and "blue", that stand by their centre.
    sp::Armature* show(const std::string& bones, const std::string& movements,
                       sp::RENDER_TYPE type = sp::BATCHNODE_ZORDER, const std::string& others = "") {
        std::string name = "s" + std::to_string(++m_count);
        std::string picture =
            R"(" width="10" height="10" pX="5" pY="5"><shape points="-9,-9 19,-9 19,19 -9,19" color=")";
        write(name,
              "<s frameRate='10'><pictures><picture name=\"red" + picture +
                  "0xff0000\"/></picture><picture name=\"blue" + picture +
                  "0x0000ff\"/></picture></pictures><armatures><armature name='a'>" + bones + "</armature>" +
                  others + "</armatures><animations><animation name='a'>" + movements +
                  "</animation><animation name='other'><mov name='turn' dr='4'><b name='part'><f dr='4'/></b>"
                  "</mov></animation></animations></s>");
        manager()->addArmatureFileInfo(name, name);
        auto armature = sp::Armature::create(name, "a", type);
        if (!armature) return nullptr;
        armature->setPosition(50, 50);
        m_stage.add(armature);
        return armature;
    }
    void writeBytes(const std::string& name, std::string_view bytes) {
        eng::Files::shared().writeFile(m_folder / name, bytes);
    }

    Stage& stage() { return m_stage; }
    sp::ArmatureDataManager* manager() { return sp::ArmatureDataManager::sharedArmatureDataManager(); }

private:
    Stage m_stage;
    int m_count = 0;
    TestFolder m_folder;
};
