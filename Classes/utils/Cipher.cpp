/*
 * Enciphers and deciphers containers, converts bytes to base64 text and back, and computes MD5
 * digests, all through libcrypto. EncodeAES and DecodeAES share runCipher, which handles bare
 * blocks; they themselves write and check the block with the length. readEnciphered hands the
 * content of a file on to DecodeAES. Failures of the cipher and of base64 come back as empty
 * strings.
 */
#include "utils/Cipher.h"

#include <openssl/evp.h>

#include <memory>

#include "ResourceKeys.h"
#include "core/Log.h"
#include "files/Files.h"

std::string_view layoutKey() {
    return LAYOUT_KEY;
}
std::string_view tableKey() {
    return TABLE_KEY;
}
std::string_view scriptKey() {
    return SCRIPT_KEY;
}

namespace {

constexpr size_t kBlock = 16;

/// libcrypto counts in int.
bool isTooLarge(size_t size) {
    // Below 2^30 bytes, even base64 text, which takes 65 characters for 48 bytes, still fits into
    // an int.
    if (size < 1u << 30) return false;
    eng::logError("%zu bytes are too much for one piece", size);
    return true;
}

template <auto release>
struct Release {
    template <class T>
    void operator()(T* object) const {
        release(object);
    }
};
using CipherContext = std::unique_ptr<EVP_CIPHER_CTX, Release<EVP_CIPHER_CTX_free>>;
using EncodeContext = std::unique_ptr<EVP_ENCODE_CTX, Release<EVP_ENCODE_CTX_free>>;

unsigned char* raw(std::string& bytes) {
    return reinterpret_cast<unsigned char*>(bytes.data());
}
const unsigned char* raw(std::string_view bytes) {
    return reinterpret_cast<const unsigned char*>(bytes.data());
}

/// Runs AES-128 over whole blocks, each on its own; empty on failure.
std::string runCipher(std::string_view key, std::string_view blocks, bool encipher) {
    // libcrypto takes 16 bytes from the key's address without knowing its length, so a shorter key
    // would be read past its end.
    if (key.size() < kBlock) {
        eng::logError("resource key is shorter than %zu bytes", kBlock);
        return {};
    }
    if (isTooLarge(blocks.size())) return {};
    std::string result(blocks.size(), '\0');
    CipherContext context(EVP_CIPHER_CTX_new());
    int written = 0;
    // Padding is off because the callers bring whole blocks. With it, the output would not be as
    // long as the input, and deciphering would hold back the last block.
    bool done = EVP_CipherInit_ex(context.get(), EVP_aes_128_ecb(), nullptr, raw(key), nullptr, encipher) &&
                EVP_CIPHER_CTX_set_padding(context.get(), 0) &&
                EVP_CipherUpdate(context.get(), raw(result), &written, raw(blocks), int(blocks.size()));
    if (!done) result.clear();
    return result;
}

}  // namespace

// A container holds the data, filled up with zeros to whole blocks, and a last block that begins with the
// length of the data, least significant byte first.

std::string EncodeAES(std::string_view key, std::string_view plain) {
    // Rounds up to whole blocks: 20 bytes give a body of 32 and a container of 48, with the length
    // in bytes 32 to 35. Empty data still makes one block.
    size_t body = (plain.size() + kBlock - 1) / kBlock * kBlock;
    std::string blocks(plain);
    blocks.resize(body + kBlock);
    for (int i = 0; i < 4; ++i) blocks[body + i] = char(plain.size() >> 8 * i);
    return runCipher(key, blocks, true);
}

std::string DecodeAES(std::string_view key, std::string_view container) {
    // No data is not damage, so it passes without a line in the log.
    if (container.empty()) return {};
    auto refuse = [] {
        eng::logError("enciphered data is damaged or of another kind");
        return std::string();
    };
    if (container.size() < kBlock) return refuse();
    // Bytes after the last whole block are left out: of 50, the first 48 are deciphered.
    std::string plain = runCipher(key, container.substr(0, container.size() / kBlock * kBlock), false);
    if (plain.empty()) return {};
    size_t body = plain.size() - kBlock;
    uint32_t length = 0;
    for (int i = 0; i < 4; ++i) length |= uint32_t(uint8_t(plain[body + i])) << 8 * i;
    // With a body of 32 bytes, a length of 33 is refused. So the resize below can only cut off the
    // filling, never add to the data.
    if (length > body) return refuse();
    plain.resize(length);
    return plain;
}

std::string readEnciphered(std::string_view name, std::string_view key) {
    return DecodeAES(key, eng::Files::shared().readText(std::string(name).append(kEnciphered)));
}

std::string base64_encode(std::string_view bytes) {
    if (isTooLarge(bytes.size())) return {};
    // Every 48 bytes become 64 characters and a line feed. The rest needs at most 64 characters, a
    // line feed and a closing zero byte, 66 in all; 100 bytes get room for 2 * 65 + 66 = 196.
    std::string text(bytes.size() / 48 * 65 + 66, '\0');
    EncodeContext context(EVP_ENCODE_CTX_new());
    EVP_EncodeInit(context.get());
    int lines = 0, rest = 0;
    EVP_EncodeUpdate(context.get(), raw(text), &lines, raw(bytes), int(bytes.size()));
    EVP_EncodeFinal(context.get(), raw(text) + lines, &rest);
    text.resize(size_t(lines + rest));
    // The last line ends with a line feed too, which is dropped here.
    if (!text.empty()) text.pop_back();
    return text;
}

std::string base64_decode(std::string_view text) {
    if (isTooLarge(text.size())) return {};
    std::string bytes(text.size() + 3, '\0');
    EncodeContext context(EVP_ENCODE_CTX_new());
    EVP_DecodeInit(context.get());
    int length = 0, rest = 0;
    // Only a negative result is a failure; 0 means that the end of the base64 data was reached.
    if (EVP_DecodeUpdate(context.get(), raw(bytes), &length, raw(text), int(text.size())) < 0 ||
        EVP_DecodeFinal(context.get(), raw(bytes) + length, &rest) < 0)
        return {};
    bytes.resize(size_t(length + rest));
    return bytes;
}

Md5::Md5() : m_context(EVP_MD_CTX_new()) {
    EVP_DigestInit_ex(m_context, EVP_md5(), nullptr);
}

Md5::~Md5() {
    EVP_MD_CTX_free(m_context);
}

void Md5::add(std::string_view bytes) {
    EVP_DigestUpdate(m_context, bytes.data(), bytes.size());
}

// Ends the digest, so it is called once, after the last add.
std::string Md5::finish() {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_DigestFinal_ex(m_context, digest, &length);
    std::string text;
    for (unsigned i = 0; i < length; ++i) {
        constexpr char digits[] = "0123456789abcdef";
        // The high half of a byte comes first: 0xa5 becomes "a5".
        text += {digits[digest[i] >> 4], digits[digest[i] & 15]};
    }
    return text;
}

std::string md5(std::string_view bytes) {
    Md5 digest;
    digest.add(bytes);
    return digest.finish();
}
