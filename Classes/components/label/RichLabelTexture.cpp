/*
 * Has the Java side draw a marked-up text and makes a texture of the result. The texture creates a
 * RichLabelImage, which calls Java; Java hands the pixels back through nativeInitBitmapDC into the
 * one shared CLBitmapDC, and the image takes them from there once the call returns. The pixels
 * must therefore arrive before that call ends, and two drawings must not overlap. The texture also
 * keeps the drawing function as its source.
 */
#include "components/label/RichLabelTexture.h"

#include "core/Format.h"
#include "core/Log.h"
#include "core/Text.h"
#include "files/Files.h"
#include "graphics/Renderer.h"
#include "java/Jni.h"

using namespace eng;

namespace {

// Applied to the raw text before Java gets it, so the markup counts too.
constexpr size_t kMaxTextCharacters = 8000;

/// The vertical alignment stands in the high four bits, the horizontal one in the low ones: 1 for the start,
/// 2 for the end, 3 for the middle. 0 when there is no such alignment.
int alignmentMask(const RichFontDefinition& font) {
    // Indexed by the enum's value, where the middle comes before the end. Horizontal 0 with
    // vertical 1 gives 3 << 4 | 1, which is 49.
    constexpr int codes[] = {1, 3, 2};
    // As size_t a negative value becomes huge, so the one test against 3 covers both ends.
    auto horizontal = size_t(font.alignment), vertical = size_t(font.verticalAlignment);
    return horizontal < 3 && vertical < 3 ? codes[vertical] << 4 | codes[horizontal] : 0;
}

/// The font's file when there is one, as the application finds it among its own resources.
std::string fontFile(const std::string& name) {
    // "assets/fonts/a.ttf" becomes "fonts/a.ttf", while a path elsewhere stays whole.
    constexpr std::string_view shipped = "assets/";
    std::string path = Files::shared().fullPath(name);
    return path.starts_with(shipped) ? path.substr(shipped.size()) : path;
}

}  // namespace

CLBitmapDC& CLBitmapDC::shared() {
    static CLBitmapDC bitmap;
    return bitmap;
}

// The name spells out the Java class and method, so renaming either side breaks the link.
extern "C" JNIEXPORT void JNICALL Java_zelk_lib_RichLabelBitmap_nativeInitBitmapDC(JNIEnv* env, jclass,
                                                                                   jint width, jint height,
                                                                                   jbyteArray pixels) {
    CLBitmapDC& bitmap = CLBitmapDC::shared();
    bitmap = {width, height, Jni::toBytes(env, pixels)};
    // Dividing the byte count avoids an overflow that multiplying the sizes could bring, and the
    // test of width guards the division. 100 x 50 needs 20000 bytes: 20000 / 4 / 100 is 50 and
    // fits, 19999 gives 49 and does not.
    bool fits = width > 0 && height > 0 && bitmap.pixels.size() / 4 / size_t(width) >= size_t(height);
    if (fits) return bitmap.pixels.resize(size_t(width) * size_t(height) * 4);
    logError("a text's bitmap of %d x %d does not fit its %zu bytes", width, height, bitmap.pixels.size());
    // Empty pixels are how the waiting image learns of the failure.
    bitmap = {};
}

bool RichLabelImage::initWithRichStringShadowStroke(std::string_view text, const RichFontDefinition& font) {
    int alignment = alignmentMask(font);
    // Only a view without data is refused here; an empty text that points somewhere still gets
    // drawn.
    if (!text.data() || !alignment) return false;
    auto unit = [](uint8_t value) { return float(value) / 255.0f; };
    // What is switched off is zero.
    bool shadow = font.shadowEnabled, stroke = font.strokeEnabled;
    Size offset = shadow ? font.shadowOffset : Size();
    Color3 strokeColor = stroke ? font.strokeColor : Color3{0, 0, 0};

    CLBitmapDC& bitmap = CLBitmapDC::shared();
    // Without this, a call that brings no bitmap would leave an earlier text's picture to be taken
    // for this one.
    bitmap = {};
    // The signature has to match the arguments one by one in type and order. Font size and
    // dimensions lose their fractions, 20.7 becoming 20, and the shadow's height changes sign
    // because y grows upwards here and downwards on Android.
    Jni::callStatic("zelk/lib/RichLabelBitmap", "createRichLabelBitmap",
                    "(Ljava/lang/String;Ljava/lang/String;IFFFIIIZFFIFZFFFFF)V",
                    cutCharacters(text, kMaxTextCharacters), fontFile(font.fontName), int(font.fontSize),
                    unit(font.fillColor.r), unit(font.fillColor.g), unit(font.fillColor.b), alignment,
                    int(font.dimensions.width), int(font.dimensions.height), shadow, offset.width,
                    -offset.height, shadow ? int(font.m_shadowColor) : 0, shadow ? font.shadowBlur : 0.0f,
                    stroke, unit(strokeColor.r), unit(strokeColor.g), unit(strokeColor.b),
                    stroke ? font.strokeSize : 0.0f, Renderer::shared().getContentScaleFactor());
    if (bitmap.pixels.empty()) {
        logError("%s %d: error to get methodInfo", __FILE__, __LINE__);
        return false;
    }
    m_hasAlpha = true;
    // The exchange moves the pixels out and leaves the shared bitmap without them, so the memory
    // is not held twice.
    return initWithPixels(bitmap.width, bitmap.height, std::exchange(bitmap.pixels, {}), true);
}

bool RichLabelTexture::initWithRichString(std::string_view text, const RichFontDefinition& font) {
    if (!check(alignmentMask(font), "Not supported alignment format!")) return false;
    // Holds its own copies of text and font, since it outlives this call as the texture's source
    // and the view may not.
    auto draw = [text = std::string(text), font]() -> Ref<Image> {
        auto image = Ref<RichLabelImage>::adopt(new RichLabelImage);
        return image->initWithRichStringShadowStroke(text, font) ? image : nullptr;
    };
    // The view itself has to be tested: the copy inside draw turns a null view into an ordinary
    // empty string.
    Ref<Image> image = text.data() ? draw() : nullptr;
    if (!image || !initWithImage(image)) return false;
    setSource(draw);
    return true;
}

// Fills a plain FontDefinition, so whatever is not set here, such as shadow and stroke, keeps that
// type's defaults.
bool RichLabelTexture::initWithRichString(std::string_view text, std::string_view font, float size,
                                          Size dimensions, TextAlignment horizontal,
                                          VerticalTextAlignment vertical) {
    FontDefinition definition;
    definition.fontName = font;
    definition.fontSize = size;
    definition.dimensions = dimensions;
    definition.alignment = horizontal;
    definition.verticalAlignment = vertical;
    return initWithText(text, definition);
}

std::string RichLabelTexture::description() const {
    return format("<RichLabelTexture | Name = %u | Dimensions = %d x %d | Coordinates = (%.2f, %.2f)>",
                  getName(), getPixelsWide(), getPixelsHigh(), getMaxS(), getMaxT());
}
