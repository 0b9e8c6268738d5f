/*
 * Encodes one small picture as PNG, JPEG and TIFF and checks that each is decoded to pixels
 * multiplied with their alpha, and that a refused file logs exactly one line. The encoders share
 * picture() as their source and reach the test as function pointers in Format, so another format
 * needs an encoder and an entry in the list of values. A separate test falsifies a PNG header to
 * claim a huge size.
 */
#include "graphics/Image.h"

#include <gtest/gtest.h>

#include <cstdio>

#include <jpeglib.h>
#include <tiffio.h>
#include <zlib.h>

#include "common/LogCatcher.h"
#include "common/TestFolder.h"
#include "files/Files.h"

using namespace eng;

namespace {

// Alpha grows by 17 a row, so sixteen rows end at exactly 15 * 17 = 255; more would overflow the
// byte.
constexpr int kSide = 16;

/// Left red, right blue; alpha, where a format has it, grows downwards.
std::vector<uint8_t> picture() {
    std::vector<uint8_t> pixels;
    for (int y = 0; y < kSide; ++y)
        for (int x = 0; x < kSide; ++x) {
            bool left = x < kSide / 2;
            pixels.insert(pixels.end(),
                          {uint8_t(left ? 255 : 0), 0, uint8_t(left ? 0 : 255), uint8_t(y * 17)});
        }
    return pixels;
}

std::vector<uint8_t> asPng() {
    Image image;
    image.initWithPixels(kSide, kSide, picture(), false);
    return image.encodePng();
}

std::vector<uint8_t> asJpeg() {
    jpeg_compress_struct info{};
    jpeg_error_mgr errors;
    // Has to be set before jpeg_create_compress(), which may already report errors through it.
    info.err = jpeg_std_error(&errors);
    jpeg_create_compress(&info);
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    // The library allocates this buffer and leaves it to the caller, hence the copy and the free()
    // below.
    jpeg_mem_dest(&info, &bytes, &size);
    info.image_width = info.image_height = kSide;
    info.input_components = 4;
    // Reads four bytes a pixel and skips the last, as JPEG has no alpha.
    info.in_color_space = JCS_EXT_RGBX;
    jpeg_set_defaults(&info);
    jpeg_set_quality(&info, 100, TRUE);
    jpeg_start_compress(&info, TRUE);
    std::vector<uint8_t> pixels = picture();
    for (size_t y = 0; y < kSide; ++y) {
        JSAMPROW row = &pixels[y * kSide * 4];
        jpeg_write_scanlines(&info, &row, 1);
    }
    jpeg_finish_compress(&info);
    jpeg_destroy_compress(&info);
    std::vector<uint8_t> result(bytes, bytes + size);
    std::free(bytes);
    return result;
}

std::vector<uint8_t> asTiff() {
    TestFolder folder;
    TIFF* tiff = TIFFOpen((folder / "a.tiff").c_str(), "w");
    // Declares the fourth sample as alpha that is not yet multiplied into the colours, so that is
    // left to the reader.
    const uint16_t alpha = EXTRASAMPLE_UNASSALPHA;
    TIFFSetField(tiff, TIFFTAG_IMAGEWIDTH, kSide);
    TIFFSetField(tiff, TIFFTAG_IMAGELENGTH, kSide);
    TIFFSetField(tiff, TIFFTAG_BITSPERSAMPLE, 8);
    TIFFSetField(tiff, TIFFTAG_SAMPLESPERPIXEL, 4);
    TIFFSetField(tiff, TIFFTAG_EXTRASAMPLES, 1, &alpha);
    TIFFSetField(tiff, TIFFTAG_PHOTOMETRIC, PHOTOMETRIC_RGB);
    TIFFSetField(tiff, TIFFTAG_PLANARCONFIG, PLANARCONFIG_CONTIG);
    TIFFSetField(tiff, TIFFTAG_COMPRESSION, COMPRESSION_LZW);
    std::vector<uint8_t> pixels = picture();
    for (size_t y = 0; y < kSide; ++y) TIFFWriteScanline(tiff, &pixels[y * kSide * 4], uint32_t(y), 0);
    // Closing writes the directory of the file, so the bytes can be read back only afterwards.
    TIFFClose(tiff);
    return Files::shared().read(folder / "a.tiff");
}

struct Format {
    const char* name;
    std::vector<uint8_t> (*encode)();
    bool alpha;
};

class ImageTest : public testing::TestWithParam<Format> {};

TEST_P(ImageTest, IsReadAndRefusedWithOneLineWhenDamaged) {
    const std::vector<uint8_t> bytes = GetParam().encode();
    Image image;
    ASSERT_TRUE(image.initWithData(bytes));
    ASSERT_EQ(image.getWidth(), kSide);
    ASSERT_EQ(image.getHeight(), kSide);
    EXPECT_EQ(image.hasAlpha(), GetParam().alpha);
    // Row 8, in the left half: red, multiplied with its alpha.
    const uint8_t* pixel = &image.getPixels()[(8 * kSide + 2) * 4];
    // With alpha, row 8 has 8 * 17 = 136, and full red multiplied with it is 136 too. The
    // tolerance of 2 allows for the losses of JPEG.
    int alpha = GetParam().alpha ? 8 * 17 : 255;
    EXPECT_NEAR(pixel[0], alpha, 2);
    EXPECT_NEAR(pixel[1], 0, 2);
    EXPECT_EQ(pixel[3], alpha);

    LogCatcher log;
    // Half a file must be refused in each format, while the smaller damage below may pass
    // unnoticed, as long as the log agrees.
    EXPECT_FALSE(Image().initWithData(std::span(bytes).first(bytes.size() / 2)));
    EXPECT_EQ(log.take().size(), 1u);
    for (size_t i = 0; i < bytes.size(); ++i) {
        std::vector<uint8_t> damaged = bytes;
        damaged[i] ^= uint8_t(1 << i % 8);
        bool read = Image().initWithData(damaged);
        EXPECT_EQ(log.take().size(), read ? 0u : 1u) << "byte " << i;
        // Starts with no bytes at all, which has to be borne as well.
        read = Image().initWithData(std::span(bytes).first(i));
        EXPECT_EQ(log.take().size(), read ? 0u : 1u) << "cut at " << i;
    }
}

INSTANTIATE_TEST_SUITE_P(Formats, ImageTest,
                         testing::Values(Format{"Png", asPng, true}, Format{"Jpeg", asJpeg, false},
                                         Format{"Tiff", asTiff, true}),
                         [](auto& info) { return info.param.name; });

TEST(ImageSizeTest, AHugePictureIsRefusedBeforeMemoryIsTaken) {
    std::vector<uint8_t> bytes = asPng();
    // Width and height of the first chunk, and its checksum.
    const uint8_t huge[] = {0, 1, 0, 0, 0, 1, 0, 0};
    // The signature of 8 bytes and the chunk's length and type of 4 each come first, so the width
    // begins at 16. The bytes 0, 1, 0, 0 make 65536.
    std::copy(std::begin(huge), std::end(huge), bytes.begin() + 16);
    // Covers the type and 13 bytes of data, 17 from byte 12 on, and is stored right behind them at
    // 29. With the old sum, the file could be refused for its checksum instead of its size.
    uint32_t sum = uint32_t(crc32(0, &bytes[12], 17));
    for (size_t i = 0; i < 4; ++i) bytes[29 + i] = uint8_t(sum >> (24 - 8 * i));
    LogCatcher log;
    EXPECT_FALSE(Image().initWithData(bytes, "big.png"));
    EXPECT_EQ(log.take(), (std::vector<std::string>{"big.png is refused: its size is 65536 x 65536"}));
}

}  // namespace
