/*
 * Turns the bytes of a PNG, JPEG or TIFF into RGBA pixels with colours multiplied by alpha, and
 * writes pixels back as PNG. The first bytes choose the decoder, which fills a local Decoded with
 * pixels, an error text or both. An error text refuses the picture even if pixels were made, so
 * the three libraries' different ways of failing end in one string. The picture's own members are
 * replaced only after that check, so a refused picture leaves them as they were.
 */
#include "graphics/Image.h"

#include <array>
#include <bit>
#include <csetjmp>
#include <cstdio>
#include <cstring>
#include <memory>

// After <cstdio>, on which it relies.
#include <jpeglib.h>

#include <jerror.h>
#include <png.h>
#include <tiffio.h>

#include "core/Log.h"
#include "files/Files.h"

namespace eng {

namespace {

// Both limits hold together: 8192 x 2048 is exactly the allowed number of pixels, 8192 x 2049 is
// refused. The pixels thus take at most 64 MiB.
constexpr uint32_t kMaxSide = 8192;
constexpr size_t kMaxPixels = 4096 * 4096;

/// What a decoder gives; `error` says why there is nothing.
struct Decoded {
    uint32_t width = 0, height = 0;
    std::vector<uint8_t> pixels;
    bool hasAlpha = false;
    bool premultiplied = false;
    std::string error;

    /// Makes room for the pixels once the size is known, and believable.
    bool allocate(uint32_t w, uint32_t h) {
        // The sides are tested before the product, which therefore stays below 2^27 and cannot
        // overflow.
        if (w == 0 || h == 0 || w > kMaxSide || h > kMaxSide || size_t(w) * h > kMaxPixels) {
            error = "its size is " + std::to_string(w) + " x " + std::to_string(h);
            return false;
        }
        width = w;
        height = h;
        pixels.resize(size_t(w) * h * 4);
        return true;
    }
};

void decodePng(std::span<const uint8_t> bytes, Decoded& result) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (png_image_begin_read_from_memory(&png, bytes.data(), bytes.size()) &&
        result.allocate(png.width, png.height)) {
        // The format describes the file only until the next line replaces it with the wanted
        // output, so alpha must be noted first.
        result.hasAlpha = png.format & PNG_FORMAT_FLAG_ALPHA;
        png.format = PNG_FORMAT_RGBA;
        png_image_finish_read(&png, nullptr, result.pixels.data(), 0, nullptr);
    }
    // Warnings are let pass. After a refused size this flag is not set, and the text from allocate
    // stays.
    if (png.warning_or_error & PNG_IMAGE_ERROR) result.error = png.message;
    // Needed when the size was refused, as the reading is then begun but never finished.
    png_image_free(&png);
}

// State of one JPEG reading. The library's callbacks find it through client_data, so it must stay
// at its address. A message that is not empty means the reading was broken off.
struct JpegReader {
    jpeg_decompress_struct info{};
    jpeg_error_mgr errors{};
    jpeg_progress_mgr progress{};
    std::jmp_buf escape;
    char message[JMSG_LENGTH_MAX] = "";

    static JpegReader& of(j_common_ptr info) { return *static_cast<JpegReader*>(info->client_data); }
    // The library does not expect error_exit to return, so this jumps back to the setjmp in
    // readJpeg.
    [[noreturn]] static void fail(j_common_ptr info) {
        info->err->format_message(info, of(info).message);
        std::longjmp(of(info).escape, 1);
    }
    static void warn(j_common_ptr info, int level) {
        // The data ends early or is damaged; the library would go on with grey.
        int code = info->err->msg_code;
        // Negative levels are warnings, the others mere traces. Warnings not listed here are
        // ignored and the picture is kept.
        if (level < 0 && (code == JWRN_JPEG_EOF || code == JWRN_HIT_MARKER || code == JWRN_HUFF_BAD_CODE ||
                          code == JWRN_ARITH_BAD_CODE))
            fail(info);
    }
    /// A small file can ask for thousands of passes over a large picture.
    static void countPasses(j_common_ptr info) {
        // Called by the library as it works. Scan 100 is still read, scan 101 ends the reading.
        if (reinterpret_cast<j_decompress_ptr>(info)->input_scan_number <= 100) return;
        std::strcpy(of(info).message, "too many scans");
        std::longjmp(of(info).escape, 1);
    }
    JpegReader() {
        // This fills the whole table with defaults, so the own handlers must be set after it.
        info.err = jpeg_std_error(&errors);
        errors.error_exit = fail;
        errors.emit_message = warn;
        progress.progress_monitor = countPasses;
        info.client_data = this;
    }
    ~JpegReader() { jpeg_destroy_decompress(&info); }
};

// Between setjmp and the last library call no object with a destructor may be made.
void readJpeg(JpegReader& reader, std::span<const uint8_t> bytes, Decoded& result) {
    jpeg_decompress_struct& info = reader.info;
    // Gives 0 at first; after a longjmp execution comes back here with 1. The reader belongs to
    // the caller, so its destructor still runs.
    if (setjmp(reader.escape)) return;
    jpeg_create_decompress(&info);
    // jpeg_create_decompress clears the structure except for err and client_data, so progress can
    // be set only now.
    info.progress = &reader.progress;
    jpeg_mem_src(&info, bytes.data(), static_cast<unsigned long>(bytes.size()));
    jpeg_read_header(&info, TRUE);
    // The header alone gives the size, so a huge picture is refused before the library takes
    // memory for decoding it.
    if (!result.allocate(info.image_width, info.image_height)) return;
    // Print colours have no conversion in the library; theirs are stored inverted.
    bool print = info.jpeg_color_space == JCS_CMYK || info.jpeg_color_space == JCS_YCCK;
    // Both outputs have four bytes per pixel, so the same row arithmetic serves them. With RGBA
    // the library sets alpha to 255.
    info.out_color_space = print ? JCS_CMYK : JCS_EXT_RGBA;
    jpeg_start_decompress(&info);
    while (info.output_scanline < info.output_height) {
        JSAMPROW row = result.pixels.data() + size_t(info.output_scanline) * info.output_width * 4;
        jpeg_read_scanlines(&info, &row, 1);
    }
    jpeg_finish_decompress(&info);
    if (!print) return;
    for (size_t i = 0; i < result.pixels.size(); i += 4) {
        uint8_t* pixel = &result.pixels[i];
        // Inverted means that 255 is no ink, so colour times black gives the light left: 200 with
        // black 128 becomes 100. Black sits in the fourth byte, which may be overwritten only
        // afterwards.
        for (int k = 0; k < 3; ++k) pixel[k] = uint8_t(pixel[k] * pixel[3] / 255);
        pixel[3] = 255;
    }
}

void decodeJpeg(std::span<const uint8_t> bytes, Decoded& result) {
    JpegReader reader;
    readJpeg(reader, bytes, result);
    if (reader.message[0]) result.error = reader.message;
}

/// The bytes of a TIFF as the library reads a file.
struct TiffFile {
    std::span<const uint8_t> bytes;
    uint64_t place = 0;
    std::string error{};

    static TiffFile& of(thandle_t handle) { return *static_cast<TiffFile*>(handle); }
    static tmsize_t read(thandle_t handle, void* out, tmsize_t count) {
        TiffFile& file = of(handle);
        // seek may have gone past the end; without this test the subtraction below would wrap.
        if (file.place >= file.bytes.size() || count <= 0) return 0;
        size_t length = std::min(size_t(count), file.bytes.size() - size_t(file.place));
        std::memcpy(out, file.bytes.data() + file.place, length);
        file.place += length;
        return tmsize_t(length);
    }
    static tmsize_t write(thandle_t, void*, tmsize_t) { return 0; }
    static toff_t seek(thandle_t handle, toff_t offset, int whence) {
        TiffFile& file = of(handle);
        uint64_t start = whence == SEEK_CUR ? file.place : whence == SEEK_END ? file.bytes.size() : 0;
        // A negative offset arrives as a huge unsigned number and the sum wraps to the right
        // place: 100 plus (2^64 - 20) is 80.
        return file.place = start + offset;
    }
    static int close(thandle_t) { return 0; }
    static toff_t size(thandle_t handle) { return of(handle).bytes.size(); }
    static int complain(TIFF*, void* file, const char*, const char* format, va_list arguments) {
        char text[256];
        std::vsnprintf(text, sizeof text, format, arguments);
        // A later error replaces an earlier one. The 1 returned tells the library that the message
        // is dealt with.
        static_cast<TiffFile*>(file)->error = text;
        return 1;
    }
    static int ignore(TIFF*, void*, const char*, const char*, va_list) { return 1; }
};

void decodeTiff(std::span<const uint8_t> bytes, Decoded& result) {
    // Declared before the TIFF handle and so destroyed after it, since TIFFClose still calls back
    // into it.
    TiffFile file{bytes};
    std::unique_ptr<TIFFOpenOptions, void (*)(TIFFOpenOptions*)> options(TIFFOpenOptionsAlloc(),
                                                                         TIFFOpenOptionsFree);
    // A single allocation inside the library may take 128 MiB at most.
    TIFFOpenOptionsSetMaxSingleMemAlloc(options.get(), tmsize_t(kMaxPixels * 8));
    TIFFOpenOptionsSetErrorHandlerExtR(options.get(), TiffFile::complain, &file);
    TIFFOpenOptionsSetWarningHandlerExtR(options.get(), TiffFile::ignore, nullptr);
    std::unique_ptr<TIFF, void (*)(TIFF*)> tiff(
        TIFFClientOpenExt("picture", "rm", &file, TiffFile::read, TiffFile::write, TiffFile::seek,
                          TiffFile::close, TiffFile::size, nullptr, nullptr, options.get()),
        TIFFClose);
    // A missing tag leaves 0, which allocate refuses.
    uint32_t width = 0, height = 0;
    if (tiff) {
        TIFFGetField(tiff.get(), TIFFTAG_IMAGEWIDTH, &width);
        TIFFGetField(tiff.get(), TIFFTAG_IMAGELENGTH, &height);
        uint16_t extras = 0, *kinds = nullptr;
        TIFFGetFieldDefaulted(tiff.get(), TIFFTAG_EXTRASAMPLES, &extras, &kinds);
        result.hasAlpha = extras > 0;
        // The RGBA interface of the library delivers colours already multiplied, so doing it again
        // would darken them.
        result.premultiplied = true;
        if (result.allocate(width, height) &&
            !TIFFReadRGBAImageOriented(tiff.get(), width, height,
                                       reinterpret_cast<uint32_t*>(result.pixels.data()), ORIENTATION_TOPLEFT,
                                       1))
            result.error = "damaged";
    }
    // The library's own words replace "damaged", and refuse the picture even if the reading
    // claimed success.
    if (!file.error.empty()) result.error = file.error;
}

/// Multiplies each colour with its alpha, rounded.
void premultiply(std::span<uint8_t> pixels) {
    using Bytes = uint8_t __attribute__((vector_size(16)));
    using Words = uint16_t __attribute__((vector_size(32)));
    // Handles up to four pixels; for fewer, the unused lanes are zero and are not written back.
    // Adding 128 and folding in the high byte divides by 255 with rounding, without leaving 16
    // bits: 200 with alpha 128 gives 25728, then 25828 >> 8 = 100. The alpha lanes are multiplied
    // by 255 and so keep their value.
    auto multiplyFour = [](uint8_t* four, size_t size) {
        Bytes bytes{};
        std::memcpy(&bytes, four, size);
        const Words colors = __builtin_convertvector(bytes, Words);
        Words alphas =
            __builtin_shufflevector(colors, colors, 3, 3, 3, 3, 7, 7, 7, 7, 11, 11, 11, 11, 15, 15, 15, 15);
        alphas |= Words{0, 0, 0, 255, 0, 0, 0, 255, 0, 0, 0, 255, 0, 0, 0, 255};
        const Words product = colors * alphas + 128;
        bytes = __builtin_convertvector((product + (product >> 8)) >> 8, Bytes);
        std::memcpy(four, &bytes, size);
    };
    // Most of a picture is either empty or opaque.
    auto staysTheSame = [](const uint8_t* four) {
        // Made from bytes in memory order, so the mask fits whatever the byte order of the
        // machine.
        constexpr auto kAlphas = std::bit_cast<uint64_t>(std::array<uint8_t, 8>{0, 0, 0, 255, 0, 0, 0, 255});
        uint64_t pairs[2];
        std::memcpy(pairs, four, sizeof pairs);
        return (pairs[0] | pairs[1]) == 0 || (pairs[0] & pairs[1] & kAlphas) == kAlphas;
    };
    const size_t rest = pixels.size() % sizeof(Bytes), whole = pixels.size() - rest;
    for (size_t i = 0; i < whole; i += sizeof(Bytes))
        if (!staysTheSame(pixels.data() + i)) multiplyFour(pixels.data() + i, sizeof(Bytes));
    // The rest is 0, 4, 8 or 12 bytes: five pixels are one block of 16 bytes and a rest of 4.
    multiplyFour(pixels.data() + whole, rest);
}

bool startsWith(std::span<const uint8_t> bytes, std::string_view start) {
    return bytes.size() >= start.size() && std::memcmp(bytes.data(), start.data(), start.size()) == 0;
}

}  // namespace

bool Image::initWithData(std::span<const uint8_t> bytes, std::string_view name) {
    Decoded decoded;
    if (startsWith(bytes, "\x89PNG"))
        decodePng(bytes, decoded);
    else if (startsWith(bytes, "\xff\xd8"))
        decodeJpeg(bytes, decoded);
    else if (startsWith(bytes, "II*") || startsWith(bytes, "MM"))
        decodeTiff(bytes, decoded);
    else
        decoded.error = "neither PNG nor JPEG nor TIFF";
    // Catches a decoder that ended with neither pixels nor a reason.
    if (decoded.error.empty() && decoded.pixels.empty()) decoded.error = "damaged";
    if (!decoded.error.empty()) {
        logError("%.*s is refused: %s", int(name.size()), name.data(), decoded.error.c_str());
        return false;
    }

    m_width = int(decoded.width);
    m_height = int(decoded.height);
    m_pixels = std::move(decoded.pixels);
    m_hasAlpha = decoded.hasAlpha;
    // True for opaque pictures too, as multiplying by full alpha changes nothing.
    m_premultiplied = true;
    if (m_hasAlpha && !decoded.premultiplied) premultiply(m_pixels);
    return true;
}

bool Image::initWithFile(std::string_view file) {
    std::vector<uint8_t> bytes = Files::shared().read(file);
    // A file that gives no bytes fails here, without the log line of initWithData.
    return !bytes.empty() && initWithData(bytes, file);
}

bool Image::initWithPixels(int width, int height, std::vector<uint8_t> pixels, bool premultiplied) {
    if (width <= 0 || height <= 0 || pixels.size() != size_t(width) * size_t(height) * 4) return false;
    m_width = width;
    m_height = height;
    m_pixels = std::move(pixels);
    // The pixels are not searched; alpha is assumed.
    m_hasAlpha = true;
    m_premultiplied = premultiplied;
    return true;
}

std::vector<uint8_t> Image::encodePng() const {
    // Works on a copy, because PNG stores colours not multiplied. The division rounds, but what
    // was lost stays lost: 200 at alpha 128 was kept as 100 and comes back as 199. Pixels with
    // alpha 0 are skipped to avoid dividing by zero, and the minimum catches colours greater than
    // their alpha.
    std::vector<uint8_t> plain = m_pixels;
    if (m_hasAlpha && m_premultiplied)
        for (size_t i = 0; i < plain.size(); i += 4)
            for (size_t k = 0; k < 3 && plain[i + 3] > 0; ++k)
                plain[i + k] = uint8_t(std::min(255, (plain[i + k] * 255 + plain[i + 3] / 2) / plain[i + 3]));

    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = png_uint_32(m_width);
    png.height = png_uint_32(m_height);
    png.format = PNG_FORMAT_RGBA;
    // An upper bound, so one write is enough; the call then sets size to the length used. Failure
    // gives an empty result, which saveToFile takes as its sign not to write.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::vector<uint8_t> bytes(size);
    if (!png_image_write_to_memory(&png, bytes.data(), &size, 0, plain.data(), 0, nullptr)) size = 0;
    bytes.resize(size);
    return bytes;
}

bool Image::saveToFile(const std::string& path) const {
    std::vector<uint8_t> bytes = encodePng();
    return !bytes.empty() && Files::shared().writeFile(path, bytes);
}

}  // namespace eng
