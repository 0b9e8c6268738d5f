/*
 * Checks how icons, masks and masked sprites come out of a path table, a layout table and pictures
 * painted for the occasion. The fixture writes both tables, a test that needs pictures paints them
 * beside these, and resources() then hands out sprites or textures whose geometry, identity or
 * drawn pixels are compared. The managers and the texture cache are shared by the whole process,
 * so the fixture empties them around its tests. The last fixture draws on the data of FeatureTest
 * instead and asks for pictures of many kinds.
 */
#include "managers/ResourceManager.h"

#include <gtest/gtest.h>

#include "common/TestTables.h"
#include "graphics/Image.h"
#include "graphics/Sprite.h"
#include "graphics/TextureCache.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "support/FeatureTest.h"

using eng::Color4;
using eng::Point;
using eng::Sprite;

namespace {

class ResourceManagerTest : public testing::Test {
protected:
    ResourceManagerTest() {
        // Nothing read for an earlier test may live on in the shared manager, so it goes before
        // the new tables are written.
        ResourceManager::purgeResourceManager();
        // Cells are parted by tabs and rows by \r. The placeholders take the kind and the number:
        // warrior 7 is sought at icons/warrior/7.png and warrior mask 5 at masks/warrior_5.png.
        // Skills have no row on purpose, which the first test relies on.
        m_tables.write("data/resource/resource",
                       "name\tpath\ritem\ticons/item/%d.png\rwarrior\ticons/warrior/%d.png\r"
                       "mask\tmasks/%s_%d.png\r");
        // Each cell after the id holds x, y and scale for one way of showing warrior 7. The second
        // of the three is left empty.
        m_tables.write("data/warrior/warrior_icons_info", "id\ta\tb\tc\r7\t10,20,0.5\t\t100,40,0.25\r");
    }
    ~ResourceManagerTest() override {
        ResourceManager::purgeResourceManager();
        DataManager::purgeSharedDataManager();
        // Tests paint different pictures under the same names, such as icons/warrior/7.png, so a
        // texture kept in the cache would show the picture of an earlier test.
        eng::TextureCache::shared().clear();
    }
    /// A picture whose left half has one colour and whose right half another.
    void paint(const std::string& name, Color4 left, Color4 right, int side = 40) {
        std::vector<uint8_t> pixels;
        for (int i = 0; i < side * side; ++i) {
            // i % side is the column. With a side of 40, columns 0 to 19 get the left colour and
            // 20 to 39 the right one.
            Color4 color = i % side < side / 2 ? left : right;
            pixels.insert(pixels.end(), {color.r, color.g, color.b, color.a});
        }
        auto image = eng::Ref<eng::Image>::adopt(new eng::Image);
        image->initWithPixels(side, side, pixels, true);
        auto file = image->encodePng();
        // The length is passed along because PNG data contains zero bytes, at which a plain C
        // string would end.
        m_tables.writePlain(name, {reinterpret_cast<char*>(file.data()), file.size()});
    }
    // The members are destroyed after the destructor's body, so its purges still run with the
    // stage and the tables in place.
    Stage m_stage;
    TestTables m_tables;
};

constexpr Color4 kRed{255, 0, 0, 255}, kClear{0, 0, 0, 0}, kWhite{255, 255, 255, 255};

}  // namespace

TEST_F(ResourceManagerTest, MissingPicturesGiveWayToTheDefaultOfTheirKind) {
    EXPECT_FALSE(resources()->getItemIcon(3)) << "not even a default one";
    paint("icons/item/default.png", kRed, kRed);
    // The lookup above ran before the file existed. Emptying the path cache makes the next one
    // search the folders again.
    eng::Files::shared().purgePathCache();
    EXPECT_TRUE(resources()->getItemIcon(3));
    EXPECT_FALSE(resources()->getSkillIcon(3)) << "a kind that the table lacks";
}

TEST_F(ResourceManagerTest, FiguresStandWhereTheTablesSay) {
    paint("icons/warrior/7.png", kRed, kRed);
    Sprite* figure = resources()->getWarriorIcon(7);
    ASSERT_TRUE(figure);
    EXPECT_EQ(figure->getScale(), 0.25f);
    // The offsets are scaled along with the picture: 100 * 0.25 is 25 and 40 * 0.25 is 10.
    EXPECT_EQ(figure->getPosition(), (Point{25, 10}));
    // A scale that is passed in replaces the one of the table instead of multiplying it: 100 * 0.5
    // is 50 and 40 * 0.5 is 20.
    EXPECT_EQ(resources()->getWarriorIcon(7, 0.5f)->getPosition(), (Point{50, 20}));
}

TEST_F(ResourceManagerTest, ListHeadsShareOneMaskAndShowOnlyItsWindow) {
    paint("icons/warrior/7.png", kRed, kRed);
    paint("SN_ui/mask/mask_bg.png", kClear, kClear);
    paint("masks/warrior_5.png", kWhite, kClear, 20);
    eng::Texture* mask = resources()->genearateWarriorMaskTexture(5, {10, 20});
    ASSERT_TRUE(mask);
    // Number and window together identify a mask texture: the same pair gives the very same
    // texture, while another origin for mask 5 gives a new one.
    EXPECT_EQ(resources()->genearateWarriorMaskTexture(5, {10, 20}), mask);
    EXPECT_NE(resources()->genearateWarriorMaskTexture(5, {0, 0}), mask);
    Sprite* head = resources()->getWarriorIcon50PForList(7);
    ASSERT_TRUE(head);
    EXPECT_EQ(head->getPosition(), (Point{-5, -10}));
}

TEST_F(ResourceManagerTest, PicturesShowWhereTheirMaskIsOpaque) {
    paint("picture.png", kRed, kRed);
    paint("mask.png", kWhite, kClear);
    // Both source sprites are made anew on each call, so the texture shared at the end is found by
    // the names passed in and not by the sprites.
    auto mask = [&] {
        return resources()->maskSprite(Sprite::create("picture.png"), Sprite::create("mask.png"), "masked",
                                       "1", eng::PixelFormat::RGBA8888);
    };
    Sprite* masked = mask();
    ASSERT_TRUE(masked);
    // The picture is 40 wide and centred on 20, so it covers 0 to 40. Column 5 lies in the opaque
    // half of the mask and column 35 in the clear one.
    masked->setPosition(20, 20);
    m_stage.add(masked);
    EXPECT_EQ(m_stage.pixel(5, 35), kRed);
    EXPECT_EQ(m_stage.pixel(35, 35).r, 0);
    EXPECT_EQ(mask()->getTexture(), masked->getTexture());
}

// Drawing one sprite through another needs positions and blending of its own. The caller may still
// use both sprites afterwards, so whatever changes meanwhile has to be put back.
TEST_F(ResourceManagerTest, MaskingLeavesItsSpritesAsTheyWere) {
    paint("picture.png", kRed, kRed);
    auto picture = Sprite::create("picture.png"), mask = Sprite::create("picture.png");
    picture->setPosition(3, 4);
    const eng::BlendFunction blend = picture->getBlendFunction();
    ASSERT_TRUE(resources()->maskSprite(picture, mask, "masked", "2", eng::PixelFormat::RGBA8888));
    EXPECT_EQ(picture->getPosition(), (Point{3, 4}));
    EXPECT_EQ(mask->getPosition(), Point{});
    EXPECT_EQ(picture->getBlendFunction(), blend);
}

TEST_F(ResourceManagerTest, AnUnknownJiwuHasNoPicture) {
    // EquipModel answers an unknown id with resource 0. A picture of that number is painted here,
    // and neither getter may hand it out.
    paint("icons/jiwu/0.png", kRed, kRed);
    EXPECT_FALSE(resources()->getJiwuEquipIcon(404, 1));
    EXPECT_FALSE(resources()->getJiwuEquipIcon40P(404, 1));
}

// No picture is painted here, so these getters have to cope with finding none. Only getUpLevel(-1)
// still gives an object.
TEST_F(ResourceManagerTest, OddsAndEnds) {
    EXPECT_FALSE(resources()->getAlchemyType(4));
    EXPECT_TRUE(resources()->getUpLevel(-1));
    EXPECT_FALSE(resources()->getUpLevel(3));
    EXPECT_FALSE(resources()->getProductIconForShow(1));
    EXPECT_FALSE(resources()->getSceneIcon(1));
    EXPECT_FALSE(resources()->getUIAnimate("none"));
}

// Uses the resources that FeatureTest sets up rather than the two small tables above, so a sample
// picture missing for one of the kinds below shows up here.
struct SampleIconsTest : FeatureTest {};

TEST_F(SampleIconsTest, EveryKindHasAPicture) {
    for (Sprite* icon : {
             resources()->getItemIcon50P(2001),
             resources()->getEquipIcon50PForList(1),
             resources()->getGoodsIcon(1),
             resources()->getRechargeIcon(1),
             resources()->getAlchemyIcon(1),
             resources()->getSkillIcon(1),
             resources()->getDestinyIcon(1),
             resources()->getTutorialEmotion(1),
             resources()->getWarriorIcon(1),
             resources()->getWarriorIcon50PForList(1),
             resources()->getWarriorHeadIcon(1, {100, 100}),
             resources()->getPetIcon(1),
             resources()->getPetHeadIcon(1, {100, 100}),
             resources()->getChapterIcon(1),
             resources()->getSceneThumbIcon(1),
         })
        EXPECT_TRUE(icon);
}
