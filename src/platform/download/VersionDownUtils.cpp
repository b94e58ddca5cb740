/*
 * Computes MD5 digests with OpenSSL as uppercase hexadecimal text and compares such texts. Both
 * ways to compute one create a context with BeginMD5(), feed it and close it with FinishMD5(), so
 * a context serves one digest.
 */
#include "platform/download/VersionDownUtils.h"

#include <openssl/evp.h>

#include <algorithm>
#include <cctype>
#include <fstream>
#include <memory>
#include <vector>

namespace {

std::string FinishMD5(EVP_MD_CTX* digest) {
    unsigned char value[EVP_MAX_MD_SIZE];
    unsigned int length = 0;
    EVP_DigestFinal_ex(digest, value, &length);
    std::string text;
    for (unsigned int i = 0; i < length; ++i) {
        // High half first: byte 0x3F becomes "3F".
        text += "0123456789ABCDEF"[value[i] >> 4];
        text += "0123456789ABCDEF"[value[i] & 15];
    }
    return text;
}

auto BeginMD5() {
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> digest(EVP_MD_CTX_new(),
                                                                   &EVP_MD_CTX_free);
    EVP_DigestInit_ex(digest.get(), EVP_md5(), nullptr);
    return digest;
}

}  // namespace

std::string VersionDownUtils::GetMD5OfBytes(std::string_view bytes) {
    const auto digest = BeginMD5();
    EVP_DigestUpdate(digest.get(), bytes.data(), bytes.size());
    return FinishMD5(digest.get());
}

std::string VersionDownUtils::GetMD5(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return "";
    const auto digest = BeginMD5();
    std::vector<char> bytes(65536);
    do {
        file.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
        // The last read comes up short and ends the loop, but its bytes still count: 70000 bytes
        // are hashed as 65536 and 4464.
        EVP_DigestUpdate(digest.get(), bytes.data(), static_cast<size_t>(file.gcount()));
    } while (file);
    return FinishMD5(digest.get());
}

// unsigned char keeps bytes above 127 from reaching tolower() as negative values, which is
// undefined.
bool VersionDownUtils::IsSameMD5(std::string_view a, std::string_view b) {
    return std::ranges::equal(
        a, b, [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}
