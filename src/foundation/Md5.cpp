/*
 * Hashes bytes with OpenSSL; a failure is logged, and the caller still gets a digest.
 */
#include "foundation/Md5.h"

#include <openssl/evp.h>

#include "foundation/LogUtils.h"

Md5Digest Md5(std::span<const uint8_t> bytes) {
    Md5Digest digest{};
    if (!EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_md5(), nullptr))
        LogUtils::LogError("Md5Sumhashisnull:{0}", bytes.size());
    return digest;
}
