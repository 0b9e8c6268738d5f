/*
 * Turns short secrets into base64 text and back, using AES-256 in GCM mode. Both directions get
 * their key from deviceKey, which hashes the platform's secret or, failing that, a random one kept
 * in a file. The sealed bytes are nonce, cipher text and tag in this order, and both functions
 * must agree on it. Any failure gives an empty string.
 */
#include "utils/Secret.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>
#include <memory>

#include "core/Log.h"
#include "files/Files.h"
#include "java/Jni.h"
#include "utils/Cipher.h"

using namespace eng;

namespace {

// In bytes. A text of 5 bytes becomes 12 + 5 + 16 = 33 bytes, or 44 characters of base64.
constexpr int kKeySize = 32, kNonceSize = 12, kSealSize = 16;
using Key = std::array<uint8_t, kKeySize>;
using Context = std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)>;

const uint8_t* bytes(std::string_view text) {
    return reinterpret_cast<const uint8_t*>(text.data());
}

uint8_t* bytes(std::string& text) {
    return reinterpret_cast<uint8_t*>(text.data());
}

/// Where the platform keeps no key for us, a random one lies in a file that only this application can read.
std::string keyFromFile() {
    std::string path = Files::shared().writablePath() + "device.key";
    std::string secret = Files::shared().exists(path) ? Files::shared().readText(path) : "";
    // A file of any other length is not used; a new key replaces it, and texts sealed with the
    // former one can no longer be opened.
    if (secret.size() == kKeySize) return secret;
    secret.assign(kKeySize, '\0');
    // A key that could not be stored is not used, since nothing sealed with it could be opened
    // after a restart.
    if (RAND_bytes(bytes(secret), kKeySize) != 1 || !Files::shared().writeFile(path, secret)) return {};
    return secret;
}

bool deviceKey(Key& key) {
    std::string secret =
        Jni::callStatic<std::string>("zelk/lib/KeyStorage", "getKey", "()Ljava/lang/String;");
    if (secret.empty()) secret = keyFromFile();
    return check(!secret.empty(), "no key to protect texts with") &&
           EVP_Digest(secret.data(), secret.size(), key.data(), nullptr, EVP_sha256(), nullptr) == 1;
}

}  // namespace

std::string protectText(std::string_view plain) {
    Key key;
    if (plain.empty() || !deviceKey(key)) return {};
    std::string sealed(kNonceSize + plain.size() + kSealSize, '\0');
    uint8_t* nonce = bytes(sealed);
    uint8_t* body = nonce + kNonceSize;
    int length = 0, rest = 0;
    Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // A fresh nonce for each call, so equal texts give different results; it must be filled before
    // the cipher is initialised with it.
    bool done = RAND_bytes(nonce, kNonceSize) == 1 &&
                EVP_EncryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, key.data(), nonce) == 1 &&
                EVP_EncryptUpdate(context.get(), body, &length, bytes(plain), int(plain.size())) == 1 &&
                EVP_EncryptFinal_ex(context.get(), body + length, &rest) == 1 &&
                EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, kSealSize, body + plain.size()) == 1;
    return done ? base64_encode(sealed) : "";
}

std::string revealText(std::string_view protectedText) {
    Key key;
    std::string sealed = protectedText.empty() ? "" : base64_decode(protectedText);
    // 28 bytes would be nonce and tag around nothing, which protectText does not produce.
    if (sealed.size() <= kNonceSize + kSealSize || !deviceKey(key)) return {};
    std::string plain(sealed.size() - kNonceSize - kSealSize, '\0');
    uint8_t* body = bytes(sealed) + kNonceSize;
    int length = 0, rest = 0;
    Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    bool intact =
        EVP_DecryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, key.data(), bytes(sealed)) == 1 &&
        EVP_DecryptUpdate(context.get(), bytes(plain), &length, body, int(plain.size())) == 1 &&
        EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, kSealSize, body + plain.size()) == 1 &&
        EVP_DecryptFinal_ex(context.get(), bytes(plain) + length, &rest) == 1;
    // The text was already written before the tag was compared, so it is handed out only if that
    // succeeded.
    return intact ? plain : "";
}
