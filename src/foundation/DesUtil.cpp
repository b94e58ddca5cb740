/*
 * Encrypts texts to Base64 and decrypts them again through OpenSSL, with one routine for both
 * directions. Both methods check the key first, and a failed step ends in an empty string.
 */
#include "foundation/DesUtil.h"

#include <openssl/evp.h>

#include <memory>

#include "foundation/Base64Utils.h"
#include "foundation/LogUtils.h"

namespace {

// Run() relies on this check: it reads the key as an initialisation vector of eight bytes, and
// three copies of it as a key of 24. The message appears only at the verbose log level.
bool IsValidKey(const std::string& key) {
    if (key.size() == DesUtil::KEY_LENGTH) return true;
    LogUtils::Log("keylengthmustbe:{0}", DesUtil::KEY_LENGTH);
    return false;
}

/// DES in CBC mode, with the key as initialisation vector. OpenSSL only has triple DES, which
/// equals single DES when all three keys are the same.
std::string Run(const std::string& bytes, const std::string& key, bool encrypts) {
    const auto raw = [](const std::string& text) {
        return reinterpret_cast<const unsigned char*>(text.data());
    };
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(
        EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    const std::string threeKeys = key + key + key;
    // When encrypting, padding adds one to eight bytes: 5 bytes become 8, and 8 become 16. One
    // extra block is therefore enough.
    std::string result(bytes.size() + DesUtil::KEY_LENGTH, '\0');
    auto* const out = reinterpret_cast<unsigned char*>(result.data());
    int length = 0, finalLength = 0;
    const bool isDone =
        EVP_CipherInit_ex(cipher.get(), EVP_des_ede3_cbc(), nullptr, raw(threeKeys), raw(key),
                          encrypts) &&
        EVP_CipherUpdate(cipher.get(), out, &length, raw(bytes), static_cast<int>(bytes.size())) &&
        EVP_CipherFinal_ex(cipher.get(), out + length, &finalLength);
    // The last step writes behind the first, so the two lengths add up. If a step fails, the
    // partial output is dropped.
    result.resize(isDone ? static_cast<size_t>(length + finalLength) : 0);
    return result;
}

}  // namespace

std::string DesUtil::Encrypt(const std::string& orignStr, const std::string& key) {
    return IsValidKey(key) ? Base64Utils::FromBytes(Run(orignStr, key, true)) : "";
}

std::string DesUtil::Decrypt(const std::string& toDecryptStr, const std::string& key) {
    const auto bytes = IsValidKey(key) ? Base64Utils::ToBytes(toDecryptStr) : std::nullopt;
    return bytes ? Run(*bytes, key, false) : "";
}
