/*
 * Checks a label whose text may hold colour tags and whose picture comes from Java as a bitmap.
 * The tests look at the result from three sides: the pixels on the stage, the identity of the
 * texture, which tells whether the text was drawn again, and the log, which tells what was
 * refused. The last test calls the native entry point itself to try bitmaps whose size does not
 * fit their data.
 */
#include <gmock/gmock.h>

#include "common/JavaMachine.h"
#include "common/LogCatcher.h"
#include "common/Stage.h"
#include "components/DCCBReader.h"
#include "components/label/RichLabelTTF.h"
#include "graphics/Renderer.h"

using namespace eng;
using testing::HasSubstr;
using testing::SizeIs;

// Declared here so that a test can call it the way Java would.
extern "C" void Java_zelk_lib_RichLabelBitmap_nativeInitBitmapDC(JNIEnv*, jclass, jint, jint, jbyteArray);

namespace {

struct RichLabelTest : testing::Test {
    // Comes first, so that Java runs before a label is made.
    JNIEnv* java = JavaMachine::start();
    Stage stage{200, 100};

    /// From where to where, along the middle of the label, there are pixels of a colour.
    std::pair<int, int> find(Node* label, bool (*test)(Color4)) {
        label->setAnchorPoint({0, 0});
        stage.add(label);
        // If nothing matches, the start of 200 stays behind the end of 0, which no real find can
        // give.
        std::pair found{200, 0};
        for (int x = 0; x < 200; x += 2) {
            if (!test(stage.pixel(float(x), label->getContentSize().height / 2))) continue;
            found = {std::min(found.first, x), x};
        }
        label->removeFromParent();
        return found;
    }
};

bool isRed(Color4 color) {
    return color.r > 150 && color.g < 80 && color.b < 80;
}
bool isWhite(Color4 color) {
    return color.r > 150 && color.g > 150 && color.b > 150;
}

}  // namespace

TEST_F(RichLabelTest, ShowsRunsOfOtherColours) {
    auto label = RichLabelTTF::create("MM[color=ffff0000]MM[/color]", "DejaVu Sans", 24);
    // The tags take up no room: the size is that of the four letters alone.
    EXPECT_EQ(label->getContentSize(), RichLabelTTF::create("MMMM", "DejaVu Sans", 24)->getContentSize());
    EXPECT_LT(find(label, isWhite).second, find(label, isRed).first);
}

TEST_F(RichLabelTest, IsDrawnOnlyWhenSomethingChanges) {
    auto label = RichLabelTTF::create();
    EXPECT_FALSE(label->getTexture());
    EXPECT_EQ(label->getHorizontalAlignment(), TextAlignment::Left);
    label->setFontSize(20);
    EXPECT_FALSE(label->getTexture()) << "there is nothing to draw";
    label->setString("text");
    Texture* first = label->getTexture();
    label->setString("text");
    label->setFontSize(20);
    // With false the new colour is taken without drawing the text again; the stroke below does
    // draw it, which gives a new texture.
    label->setFontFillColor({255, 0, 0}, false);
    EXPECT_EQ(label->getTexture(), first);
    label->enableStroke({0, 0, 0}, 2);
    EXPECT_NE(label->getTexture(), first);
    label->setDimensions({150, 80});
    // Fixed dimensions replace the size measured from the text.
    EXPECT_EQ(label->getContentSize(), (Size{150, 80}));
}

TEST_F(RichLabelTest, ANewSurfaceShowsTheSameText) {
    auto label = RichLabelTTF::create("[color=ffff0000]MM[/color]", "DejaVu Sans", 24);
    auto before = find(label, isRed);
    // Makes sure that there was red to begin with, or two empty finds would count as equal.
    EXPECT_GT(before.second, before.first);
    // Rebuilds the textures as after the loss of the drawing surface, so the label must be able to
    // make its picture once more.
    Texture::restoreAll();
    EXPECT_EQ(find(label, isRed), before);
}

TEST_F(RichLabelTest, FailsWithoutHarm) {
    LogCatcher log;
    auto label = RichLabelTTF::create("text", "DejaVu Sans", 24);
    label->setString({});
    // The refused string leaves the old one in place.
    EXPECT_EQ(label->getString(), "text");
    EXPECT_THAT(log.take(), testing::ElementsAre(HasSubstr("Invalid string")));
    label->setVerticalAlignment(VerticalTextAlignment(7));
    EXPECT_THAT(log.take(), testing::ElementsAre(HasSubstr("Not supported alignment format!")));
    // An alignment outside the enumeration leaves the label without a size, and drawing it in that
    // state must still work.
    EXPECT_EQ(label->getContentSize(), Size());
    stage.add(label);
    stage.frame();
}

TEST_F(RichLabelTest, BitmapsMustBeAsLargeAsTheySay) {
    struct Case {
        int width, height, bytes;
        // Four bytes a pixel: 2 * 3 * 4 = 24. The product of -2 and -3 fits as well, so the signs
        // need a check of their own. 2^16 * 2^16 * 4 is 2^34, which becomes 0 in 32 bits and would
        // then match the empty array.
        bool good;
    } cases[] = {{2, 3, 24, true},
                 {2, 3, 23, false},
                 {-2, -3, 24, false},
                 {0, 3, 24, false},
                 {1 << 30, 1 << 30, 24, false},
                 {1 << 16, 1 << 16, 0, false}};
    LogCatcher log;
    for (auto& one : cases) {
        jbyteArray pixels = java->NewByteArray(one.bytes);
        Java_zelk_lib_RichLabelBitmap_nativeInitBitmapDC(java, nullptr, one.width, one.height, pixels);
        // Local references are freed when a native method returns to Java, which does not happen
        // here, so the loop frees its own.
        java->DeleteLocalRef(pixels);
        // A refused bitmap leaves no pixels, not even those of the good case before it, and logs
        // one message.
        EXPECT_EQ(CLBitmapDC::shared().pixels.size(), one.good ? size_t(one.bytes) : 0u) << one.width;
        EXPECT_THAT(log.take(), SizeIs(one.good ? 0 : 1));
    }
}
