#pragma once

// Ready for use: nothing in the game needs it yet.

#include <string>

/// Texts under a key of eight characters, as older tools exchange them. It hides a text from
/// glances, not from an attacker.
class DesUtil {
  public:
    static constexpr int KEY_LENGTH = 8;

    /// In Base64. Empty when the key has another length.
    static std::string Encrypt(const std::string& orignStr, const std::string& key);
    /// Empty as well when the text was not encrypted with this key.
    static std::string Decrypt(const std::string& toDecryptStr, const std::string& key);
};
