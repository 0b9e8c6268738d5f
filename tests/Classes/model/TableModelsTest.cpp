/*
 * Checks which column each model reads its values from, what it answers when it finds nothing, and
 * that settings are kept. A test writes a table first and then makes a new model, which reads it.
 * The helper write() fills only the cells that matter, so the column numbers in the calls are the
 * layout the models expect. Saved settings are purged at the start of each test and live in a
 * folder of their own.
 */
#include <gmock/gmock.h>

#include "common/TestTables.h"
#include "files/Settings.h"
#include "model/ConfigModel.h"
#include "model/ErrorTipModel.h"
#include "model/battle/BattleModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/mall/MallModel.h"
#include "model/platform/PlatformModel.h"
#include "model/settings/SettingModel.h"
#include "model/skill/SkillModel.h"
#include "model/tutorial/TutorialModel.h"
#include "model/warrior/WarriorModel.h"

using namespace testing;

namespace {

class TableModels : public Test {
protected:
    TableModels() {
        eng::Settings::shared().purge();
        eng::Files::shared().setWritablePath(m_writable.path());
    }
    /// Writes a table of so many columns with the given cells in the first row; the others are empty.
    void write(const std::string& name, size_t columns, const std::map<size_t, std::string>& cells) {
        // The first row only names the columns and is not data. Three columns with cells 0 and 2
        // set to 8 and 88 give "c\tc\tc\r8\t\t88\r".
        std::string text = "c";
        for (size_t i = 1; i < columns; ++i) text += "\tc";
        text += "\r";
        for (size_t i = 0; i < columns; ++i)
            text += (cells.count(i) ? cells.at(i) : "") + (i + 1 < columns ? "\t" : "\r");
        m_tables.write(name, text);
    }
    // Makes a new model on each call, so a table written just before is seen and nothing is
    // remembered from a previous one.
    template <class T>
    T* model() {
        return eng::create<T>();
    }

    TestTables m_tables;
    TestFolder m_writable;
    // Declared last and so destroyed first: what the pool still holds goes before the folders it
    // was read from.
    eng::ReleasePool m_pool;
};

}  // namespace

// No table is written here, so each model starts out empty. A missing setting still gives an
// object whose value is 0, so callers may read it without a check, whereas missing records give
// null and missing numbers 0.
TEST_F(TableModels, UnknownIdsAreHarmless) {
    EXPECT_EQ(model<ConfigModel>()->getConfigByKey("none")->intValue(), 0);
    EXPECT_FALSE(model<WarriorModel>()->getWarriorBaseByWID(1));
    EXPECT_FALSE(model<WarriorModel>()->getPetIconInfoByType(1, 1));
    EXPECT_EQ(model<ItemModel>()->getResIDByID(1), 0u);
    EXPECT_EQ(model<EquipModel>()->getResIDByJwIdLvl(1, 1), 0u);
    EXPECT_FALSE(model<SkillModel>()->getSkill(1));
    EXPECT_FALSE(model<MallModel>()->getProductBaseByID(1));
    EXPECT_FALSE(model<BattleModel>()->getSceneInfo(1));
    EXPECT_EQ(model<ErrorTipModel>()->getErrorTip("0001"), "");
}

TEST_F(TableModels, ReadTheirTables) {
    write("data/game/game_config", 2, {{0, "VOLUME_BGM"}, {1, "0.5"}});
    EXPECT_EQ(model<ConfigModel>()->getConfigByKey("VOLUME_BGM")->floatValue(), 0.5f);

    // The id is above 2147483647, the largest signed 32-bit number, so reading ids as signed would
    // lose it.
    write("data/warrior/warrior_base_info", 23, {{0, "4000000001"}, {16, "77"}, {19, "1"}, {21, "5"}});
    // Type 1 is a full entry. Type 2 cannot be read and falls back to a scale of 1 instead of 0,
    // which would make the picture vanish. Type 4 lies beyond the three columns and gives null.
    write("data/warrior/warrior_icons_info", 4, {{0, "7"}, {1, "10,20,0.5"}, {2, "wrong"}});
    auto warriors = model<WarriorModel>();
    ASSERT_TRUE(warriors->getWarriorBaseByWID(4000000001));
    EXPECT_EQ(warriors->getWarriorBaseByWID(4000000001)->getResId(), 77u);
    EXPECT_EQ(warriors->getWarriorBaseByWID(4000000001)->getFlipRes(), 5u);
    EXPECT_EQ(warriors->getWarriorIconInfoByType(7, 1)->get_Origin(), (eng::Point{10, 20}));
    EXPECT_EQ(warriors->getWarriorIconInfoByType(7, 1)->get_Scale(), 0.5f);
    EXPECT_EQ(warriors->getWarriorIconInfoByType(7, 2)->get_Scale(), 1);
    EXPECT_FALSE(warriors->getWarriorIconInfoByType(7, 4));

    write("data/item/items", 13, {{0, "3"}, {8, "33"}});
    EXPECT_EQ(model<ItemModel>()->getResIDByID(3), 33u);

    // Column 1 is the id that is looked up, column 4 the level and column 14 the resource. Both
    // keys must match, so level 3 gives 0 although id 4 exists.
    write("data/jiwuxitong/jiwu_nature", 16, {{0, "1"}, {1, "4"}, {4, "2"}, {14, "44"}});
    EXPECT_EQ(model<EquipModel>()->getResIDByJwIdLvl(4, 2), 44u);
    EXPECT_EQ(model<EquipModel>()->getResIDByJwIdLvl(4, 3), 0u);

    write("data/skill/skill", 22, {{0, "5"}, {1, "Fist"}, {7, "9"}, {15, "false"}, {18, "55"}});
    auto skills = model<SkillModel>();
    EXPECT_EQ(skills->getSkill(5)->getResId(), 0u);
    // The caller owns the array and the model fills it.
    eng::Array special;
    skills->getSpecialSkills(&special);
    EXPECT_EQ(special.count(), 1u);

    // The item comes from column 2. Column 10 holds the neighbouring number 67 so that a mix-up
    // would show.
    write("data/mall/products", 11, {{0, "6"}, {1, "3"}, {2, "66"}, {10, "67"}});
    EXPECT_EQ(model<MallModel>()->getProductBaseByID(6)->getItemId(), 66);

    write("data/scene/scene_info", 3, {{0, "8"}, {2, "88"}});
    EXPECT_EQ(model<BattleModel>()->getSceneInfo(8)->backgroundId, 88);

    // With a single row, its level 25 is also the highest one that triggers a tutorial.
    write("data/rookie/tutorial", 7, {{0, "1"}, {2, "1"}, {3, "25"}});
    EXPECT_EQ(model<TutorialModel>()->getMaxTriggerLevel(), 25);

    write("platform/config", 2, {{0, "user"}, {1, "Desktop"}});
    EXPECT_EQ(model<PlatformModel>()->getConfig().getUser(), "Desktop");
}

TEST_F(TableModels, SettingsSurvive) {
    EXPECT_TRUE(model<SettingModel>()->getMusicStatus());
    // The setting is written by one model and read by another made afterwards, so it must have
    // gone through the saved settings. Switching the music off leaves the effects on.
    model<SettingModel>()->setMusicStatus(false);
    EXPECT_FALSE(model<SettingModel>()->getMusicStatus());
    EXPECT_TRUE(model<SettingModel>()->getSfxStatus());
}
