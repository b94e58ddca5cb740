#pragma once

// Ready for use: nothing in the game needs it yet.

#include <string>

/// Encrypts texts with a key of eight characters, compatible with older tools. Protects against
/// casual reading, not against attacks.
class DesUtil {
  public:
    static constexpr int KEY_LENGTH = 8;

    /// Returns Base64. Empty when the key does not have eight characters.
    static std::string Encrypt(const std::string& orignStr, const std::string& key);
    /// Also empty when the text was not encrypted with this key.
    static std::string Decrypt(const std::string& toDecryptStr, const std::string& key);
};
