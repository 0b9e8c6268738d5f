/*
 * Checks the bitmaps that a Java class draws from text with markup. Label::draw() hands its fields
 * to the static Java method, which returns size and pixels through the native takeBitmap() into
 * s_bitmap before the call ends. So SetUp() has to register that callback before a label is drawn.
 * As the measures depend on the font, the tests mostly compare one label with another, by size or
 * by the rectangles in which a colour occurs.
 */
#include <gmock/gmock.h>

#include <cstdlib>

#include "common/JavaMachine.h"
#include "core/Geometry.h"
#include "graphics/Image.h"
#include "java/Jni.h"

using namespace eng;

namespace {

// Rows run from the top, with four bytes a pixel in the order red, green, blue, alpha. find()
// relies on pixels holding width * height * 4 bytes.
struct Bitmap {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;

    /// The columns and rows in which the test holds for some pixel, as a rectangle from the upper left.
    template <class Test>
    Rect find(Test test) const {
        // Stays empty until the first hit, which replaces it; uniting with the empty rectangle
        // could drag the result to the corner. Hits at (3, 2) and (5, 4) give the origin (3, 2)
        // and the size 3 x 3.
        Rect found;
        for (int y = 0; y < height; ++y) {
            for (int x = 0; x < width; ++x) {
                const uint8_t* p = &pixels[size_t(y * width + x) * 4];
                const Rect pixel{float(x), float(y), 1, 1};
                if (test(Color4{p[0], p[1], p[2], p[3]}))
                    found = found.size.width > 0 ? found.united(pixel) : pixel;
            }
        }
        return found;
    }
    Rect ink() const {
        return find([](Color4 c) { return c.a > 100; });
    }
    Rect red() const {
        return find([](Color4 c) { return c.r > 200 && c.g < 60 && c.b < 60; });
    }
    Rect white() const {
        return find([](Color4 c) { return c.r > 200 && c.g > 200 && c.b > 200; });
    }
};

Bitmap s_bitmap;

void takeBitmap(JNIEnv* env, jclass, jint width, jint height, jbyteArray pixels) {
    s_bitmap = {width, height, Jni::toBytes(env, pixels)};
}

struct Label {
    std::string text;
    // The low hex digit places the text across and the high one down: 1 is the start, 2 the end, 3
    // the middle. So 0x12 means upper right.
    int alignment = 0x11;
    // Zero leaves the size to the text. A width given here also makes long lines wrap.
    int width = 0, height = 0;
    bool shadow = false, stroke = false;
    const char* font = "DejaVu Sans";

    Bitmap draw() const {
        // Emptied first, so that a call that delivers nothing cannot pass off the previous bitmap
        // as its own.
        s_bitmap = {};
        // The text is white, the shadow green and the stroke red, so the tests can tell them apart
        // by colour. The arguments must follow the order of the signature.
        Jni::callStatic("zelk/lib/RichLabelBitmap", "createRichLabelBitmap",
                        "(Ljava/lang/String;Ljava/lang/String;IFFFIIIZFFIFZFFFFF)V", text, font, 32, 1.f, 1.f,
                        1.f, alignment, width, height, shadow, 6.f, 8.f, int(0xff00ff00), 0.f, stroke, 1.f,
                        0.f, 0.f, 3.f, 1.f);
        return s_bitmap;
    }
};

}  // namespace

class RichLabelBitmapTest : public testing::Test {
protected:
    void SetUp() override {
        JNIEnv* env = JavaMachine::start();
        ASSERT_TRUE(env);
        JNINativeMethod native{const_cast<char*>("nativeInitBitmapDC"), const_cast<char*>("(II[B)V"),
                               reinterpret_cast<void*>(takeBitmap)};
        env->RegisterNatives(env->FindClass("zelk/lib/RichLabelBitmap"), &native, 1);
    }
};

TEST_F(RichLabelBitmapTest, DrawsEachRunInItsColour) {
    const Bitmap plain = Label{"AB"}.draw();
    const Bitmap runs = Label{"A[color=FFff0000]B[/color]"}.draw();
    ASSERT_EQ(runs.pixels.size(), size_t(runs.width * runs.height * 4));
    EXPECT_EQ(runs.width, plain.width);
    // maxX() is the edge behind the last column, so runs that touch have equal values. With both
    // at 20, only the added 1 makes 20 < 21 hold.
    EXPECT_LT(runs.white().maxX(), runs.red().minX() + 1);
    EXPECT_EQ(runs.ink(), plain.ink());

    // Closing the inner tag has to bring back the outer colour: C is red again, so red reaches
    // beyond white on both sides.
    const Bitmap nested = Label{"[color=ffff0000]A[color=ffffffff]B[/color]C[/color]"}.draw();
    EXPECT_LT(nested.red().minX(), nested.white().minX());
    EXPECT_GT(nested.red().maxX(), nested.white().maxX());
}

TEST_F(RichLabelBitmapTest, KeepsWhatIsNoMarkup) {
    const int bracket = Label{"[A]"}.draw().width;
    EXPECT_EQ(Label{"\\[A\\]"}.draw().width, bracket);
    EXPECT_EQ(Label{"[b][/b][A][/color]"}.draw().width, bracket);
    // "red" is no hexadecimal colour, so the whole tag is drawn as text and takes far more room.
    EXPECT_GT(Label{"[color=red]A"}.draw().width, 2 * bracket);
    EXPECT_GT(Label{"[b]mmmm[/b]"}.draw().width, Label{"mmmm"}.draw().width);
}

TEST_F(RichLabelBitmapTest, BreaksAndAlignsLines) {
    const Bitmap line = Label{"word"}.draw();
    EXPECT_NEAR(Label{"word\n\nword"}.draw().height, 3 * line.height, 3);
    // The 10 extra points are too few for a second word, so each word gets a line of its own.
    const Bitmap wrapped = Label{"word word word", 0x11, line.width + 10}.draw();
    EXPECT_EQ(wrapped.width, line.width + 10);
    EXPECT_NEAR(wrapped.height, 3 * line.height, 3);

    struct {
        int alignment;
        Point place;
    } cases[] = {{0x11, {0, 0}}, {0x33, {0.5f, 0.5f}}, {0x22, {1, 1}}, {0x12, {1, 0}}, {0x21, {0, 1}}};
    for (const auto& each : cases) {
        const Rect ink = Label{"word", each.alignment, 400, 300}.draw().ink();
        // Place is the share of the free room before the text. A word 80 wide leaves 320 of 400,
        // so centring moves it by 160.
        const Point room{float(400 - line.width), float(300 - line.height)};
        EXPECT_NEAR(ink.minX(), line.ink().minX() + room.x * each.place.x, 2);
        EXPECT_NEAR(ink.minY(), line.ink().minY() + room.y * each.place.y, 2);
    }
}

TEST_F(RichLabelBitmapTest, DrawsShadowAndStrokeBehindTheText) {
    auto green = [](Color4 c) { return c.g > 200 && c.r < 60; };
    const Bitmap shadow = Label{"word", 0x11, 200, 60, true}.draw();
    EXPECT_GT(shadow.find(green).maxX(), shadow.white().maxX());
    EXPECT_GT(shadow.find(green).maxY(), shadow.white().maxY());

    const Bitmap stroke = Label{"word", 0x11, 200, 60, false, true}.draw();
    EXPECT_LT(stroke.red().minX(), stroke.white().minX());
    EXPECT_GT(stroke.red().maxX(), stroke.white().maxX());
}

TEST_F(RichLabelBitmapTest, FindsCharactersThatTheFontLacks) {
    // The second character is from a private use area, so it shows what is drawn when no font has
    // a glyph. If the first looked the same, the search in other fonts would have failed.
    const Bitmap known = Label{"战"}.draw(), unknown = Label{"\U0010FFFD"}.draw();
    EXPECT_NE(known.pixels, unknown.pixels);
    EXPECT_GT(known.ink().size.width, 20);
    EXPECT_EQ(Label{""}.draw().ink(), Rect());
}
