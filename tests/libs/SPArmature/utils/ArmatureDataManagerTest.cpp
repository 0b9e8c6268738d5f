/*
 * Loads skeletons, unloads them again and checks what is left in three places: the manager's own
 * data, the shared sprite frames and the shared textures. The fixture's folder writes the files
 * that a test needs before they are loaded. The tests differ in what they clear: one skeleton, all
 * but some, only the data, or the shared caches without telling the manager. The last test reads
 * sprite sheets through SpriteFrameCacheHelper and does without the manager.
 */
#include <gmock/gmock.h>

#include "../ArmatureFolder.h"
#include "common/LogCatcher.h"
#include "core/Values.h"

using testing::Contains;
using testing::HasSubstr;

namespace {

struct ArmatureDataManager : testing::Test {
    ArmatureFolder files;

    bool isLoaded(const std::string& skeletonName) {
        // True only if all three are there, so a false result tells that at least one is gone, not
        // that all are. The armature and its animation must be called "a" to count.
        auto manager = files.manager();
        return manager->getArmatureFileInfo(skeletonName) && manager->getArmatureData(skeletonName, "a") &&
               manager->getAnimationData(skeletonName, "a");
    }
};

}  // namespace

TEST_F(ArmatureDataManager, LoadsAFileAndUnloadsIt) {
    auto path = files.writeSquare("a.png");
    files.manager()->addArmatureFileInfo(path, "s");
    ASSERT_TRUE(isLoaded("s"));
    EXPECT_TRUE(files.manager()->hasCache(path, "s"));
    EXPECT_EQ(files.manager()->getArmatureFileInfo("s")->imagePath, path);
    EXPECT_EQ(files.manager()->getTextureData("s", "square")->pivotX, 4);
    auto frame = eng::SpriteFrameCache::shared().get("square.png");
    ASSERT_NE(frame, nullptr);
    EXPECT_EQ(frame->getRect(), eng::Rect(0, 0, 8, 8));
    EXPECT_EQ(frame->getTexture(), eng::TextureCache::shared().get(path));

    LogCatcher log;
    // One call takes away the data, the sprite frame and the texture, which the checks below look
    // for one by one.
    files.manager()->removeTextureCache("s");
    EXPECT_THAT(log.take(), Contains("Armature  removeTextureCache a.png"));
    EXPECT_FALSE(isLoaded("s"));
    EXPECT_EQ(files.manager()->getTextureDatas("s"), nullptr);
    EXPECT_EQ(eng::SpriteFrameCache::shared().get("square.png"), nullptr);
    EXPECT_EQ(eng::TextureCache::shared().get(path), nullptr);

    files.manager()->addArmatureFileInfo(path, "");
    EXPECT_TRUE(isLoaded("own name")) << "without a name the file's own counts";
}

TEST_F(ArmatureDataManager, ReloadsATextureThatWasDropped) {
    auto path = files.writeSquare("a.png");
    files.manager()->addArmatureFileInfo(path, "s");
    // Empties the shared caches while the manager keeps its data. Adding the same file again must
    // bring the picture back but leave the data the same object, so that pointers taken earlier
    // stay good.
    eng::SpriteFrameCache::shared().clear();
    eng::TextureCache::shared().clear();
    auto data = files.manager()->getArmatureData("s", "a");
    files.manager()->addArmatureFileInfo(path, "s");
    EXPECT_NE(eng::SpriteFrameCache::shared().get("square.png"), nullptr);
    EXPECT_EQ(files.manager()->getArmatureData("s", "a"), data);
}

TEST_F(ArmatureDataManager, KeepsTheFirstFileOfAName) {
    auto first = files.writeSquare("1.png", "one"), second = files.writeSquare("2.png", "two");
    files.manager()->addArmatureFileInfo(first, "s");
    // The textures of the second file join the skeleton, while the file info stays that of the
    // first.
    files.manager()->addArmatureFileInfo(second, "s");
    EXPECT_EQ(files.manager()->getArmatureFileInfo("s")->imagePath, first);
    EXPECT_NE(files.manager()->getTextureData("s", "two"), nullptr);

    files.manager()->removeTextureCache("s");
    EXPECT_EQ(eng::TextureCache::shared().get(first), nullptr);
    // Only the first picture goes. The second one stays in the cache, and still its file must load
    // again and fill the tables that were emptied.
    EXPECT_NE(eng::TextureCache::shared().get(second), nullptr);
    files.manager()->addArmatureFileInfo(second, "s");
    EXPECT_TRUE(isLoaded("s")) << "the second file can be loaded anew";
}

TEST_F(ArmatureDataManager, UnloadsAllButSome) {
    // The name serves as the path of the picture and as the skeleton name, which is why the
    // texture is found under "2" at the end.
    for (auto name : {"1", "2"}) files.manager()->addArmatureFileInfo(files.writeSquare(name), name);
    std::string memory =
        "<s frameRate='24'><armatures><armature name='a'/></armatures>"
        "<animations><animation name='a'/></animations></s>";
    // Read from a buffer with its length, and without a picture. Clearing by texture therefore
    // leaves it alone, and it goes only with removeAllDataCache().
    files.manager()->addArmatureFileInfo("memory", memory.data(), memory.size());
    files.manager()->removeAllTextureCache({"2"});
    EXPECT_FALSE(isLoaded("1"));
    EXPECT_TRUE(isLoaded("2"));
    EXPECT_TRUE(isLoaded("memory"));
    files.manager()->removeAllDataCache();
    EXPECT_FALSE(isLoaded("2"));
    EXPECT_FALSE(isLoaded("memory"));
    // Clearing the data leaves the textures in their cache, unlike removeTextureCache().
    EXPECT_NE(eng::TextureCache::shared().get("2"), nullptr);
}

TEST_F(ArmatureDataManager, ReportsAFileThatIsMissing) {
    LogCatcher log;
    files.manager()->addArmatureFileInfo("none.png", "s");
    auto lines = log.take();
    EXPECT_THAT(lines, Contains(HasSubstr("XML error  or  XML is empty.")));
    EXPECT_THAT(
        lines,
        Contains("SN_ERROR_LOG: Error file info and xml info in addArmatureFileInfo. file name:none.png"));
    // The failed load leaves no file info behind under the name.
    EXPECT_EQ(files.manager()->getArmatureFileInfo("s"), nullptr);
}

TEST_F(ArmatureDataManager, ReadsSpriteSheetsOfEveryFormat) {
    // The place in the list is the format number. All four describe the same frame, so one set of
    // checks serves them all. In format 0 the original width of -7 has to come out as 7. In format
    // 3 the size is taken from spriteSize, 3 by 4, and not from the 9 by 9 inside textureRect.
    const char* frames[] = {
        "<key>x</key><string>1</string><key>y</key><string>2</string><key>width</key><string>3</string>"
        "<key>height</key><string>4</string><key>offsetX</key><string>5</string><key>offsetY</key><string>6</"
        "string>"
        "<key>originalWidth</key><string>-7</string><key>originalHeight</key><string>8</string>",
        "<key>frame</key><string>{{1,2},{3,4}}</string><key>offset</key><string>{5,6}</string>"
        "<key>sourceSize</key><string>{7,8}</string>",
        "<key>frame</key><string>{{1,2},{3,4}}</string><key>offset</key><string>{5,6}</string>"
        "<key>sourceSize</key><string>{7,8}</string><key>rotated</key><true/>",
        "<key>textureRect</key><string>{{1,2},{9,9}}</string><key>spriteSize</key><string>{3,4}</string>"
        "<key>spriteOffset</key><string>{5,6}</string><key>spriteSourceSize</key><string>{7,8}</string>"
        "<key>textureRotated</key><true/>"};
    files.writeSquare("a.png");
    for (int format = 0; format < 4; ++format) {
        auto name = std::to_string(format);
        // The number is part of the frame's name, so a frame from an earlier round cannot pass for
        // this one in the shared cache.
        files.writeBytes("sheet" + name, "<plist><dict><key>metadata</key><dict><key>format</key><string>" +
                                             name + "</string></dict><key>frames</key><dict><key>f" + name +
                                             "</key><dict>" + frames[format] +
                                             "</dict></dict></dict></plist>");
        sp::SpriteFrameCacheHelper::sharedSpriteFrameCacheHelper()->addSpriteFrameFromFile("", "sheet" + name,
                                                                                           "a.png");
        auto frame = eng::SpriteFrameCache::shared().get("f" + name);
        ASSERT_NE(frame, nullptr) << name;
        EXPECT_EQ(frame->getRect(), eng::Rect(1, 2, 3, 4)) << name;
        EXPECT_EQ(frame->getOffset(), (eng::Point{5, 6})) << name;
        EXPECT_EQ(frame->getOriginalSize(), (eng::Size{7, 8})) << name;
        // Only the last two entries carry a mark for rotation, "rotated" in format 2 and
        // "textureRotated" in format 3.
        EXPECT_EQ(frame->isRotated(), format >= 2) << name;
    }
}
