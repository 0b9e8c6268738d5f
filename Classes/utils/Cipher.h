#pragma once

#include <string>
#include <string_view>

// Layouts, tables and scripts are shipped enciphered, each kind under its own key.

/// Stands behind the name of every enciphered file: "data/local.txt.brova".
inline constexpr std::string_view kEnciphered = ".brova";

/// The keys are settings of the build and never logged.
std::string_view layoutKey();
std::string_view tableKey();
std::string_view scriptKey();

/// The first 16 bytes of the key count. Only those bytes come back that were put in.
std::string EncodeAES(std::string_view key, std::string_view plain);
/// Gives nothing for a damaged or missing file.
std::string DecodeAES(std::string_view key, std::string_view container);
/// Finds the enciphered file of that name (given without ".brova") and deciphers it; empty when missing.
std::string readEnciphered(std::string_view name, std::string_view key);

/// Lines of 64 characters with line feeds between them.
std::string base64_encode(std::string_view bytes);
std::string base64_decode(std::string_view text);

/// 32 lowercase hexadecimal digits.
std::string md5(std::string_view bytes);

/// The MD5 of data that comes in pieces.
class Md5 {
public:
    Md5();
    ~Md5();
    Md5(const Md5&) = delete;
    Md5& operator=(const Md5&) = delete;
    void add(std::string_view bytes);
    std::string finish();

private:
    struct evp_md_ctx_st* m_context;
};
