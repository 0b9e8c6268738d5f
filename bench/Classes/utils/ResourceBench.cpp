/*
 * Sets the reading of enciphered resources against the least work it could take. Deciphering is
 * compared with one bulk call of libcrypto, and reading a table with a plain search for its tabs.
 */
#include <openssl/evp.h>

#include <cstring>
#include <memory>

#include "Comparison.h"
#include "utils/CSVDecoder.h"
#include "utils/Cipher.h"

namespace {

const Comparison decipher("deciphering 8 MB / libcrypto's bulk decryption", 1.3, [] {
    auto container = std::make_shared<std::string>(EncodeAES(tableKey(), std::string(8 << 20, 'x')));
    auto decode = [=] { keep(DecodeAES(tableKey(), *container)); };
    // The output is allocated once, outside the measured work, so this side pays for decryption
    // alone.
    auto plain = std::make_shared<std::string>(container->size(), '\0');
    auto decrypt = [=] {
        auto context = EVP_CIPHER_CTX_new();
        int length = 0;
        EVP_DecryptInit_ex(context, EVP_aes_128_ecb(), nullptr, (const unsigned char*)tableKey().data(),
                           nullptr);
        EVP_DecryptUpdate(context, (unsigned char*)plain->data(), &length,
                          (const unsigned char*)container->data(), int(container->size()));
        EVP_CIPHER_CTX_free(context);
        keep(*plain);
    };
    return Sides{decode, decrypt};
});

// Row 3 reads 3, 3, 6, 9 and so on up to 57. With the header that makes 20,001 lines of 19 tabs,
// or 380,019 to find.
const Comparison table("reading a table of 20,000 x 20 cells / finding its tabs", 4, [] {
    std::string text = "id";
    for (int column = 1; column < 20; ++column) text += "\tcolumn";
    for (int row = 0; row < 20'000; ++row) {
        text += "\r\n" + std::to_string(row);
        for (int column = 1; column < 20; ++column) text += "\t" + std::to_string(row * column);
    }
    auto container = std::make_shared<std::string>(EncodeAES(tableKey(), text));
    auto read = [=] {
        // The decoder and its cells are released within the turn, so freeing them is part of the
        // cost.
        eng::ReleasePool pool;
        auto decoder = eng::make<CSVDecoder>();
        decoder->initWithBuffer(*container);
        keep(decoder->getData().size());
    };
    auto findTabs = [=] {
        size_t count = 0;
        const char* end = text.data() + text.size();
        // The search resumes one past each tab and ends when `memchr` returns null.
        for (const char* at = text.data(); (at = (const char*)std::memchr(at, '\t', size_t(end - at))); ++at)
            ++count;
        keep(count);
    };
    return Sides{read, findTabs};
});

}  // namespace
