#pragma once

#include <string>

/// How a text becomes bytes.
enum class TextEncoding { UTF8, UTF16 };  // UTF16: the low byte first

/// Texts as letters that pass everywhere. What cannot be turned comes back as it was.
class Base64Utils {
  public:
    static std::string EncodeBase64(TextEncoding encode, const std::string& source);
    static std::string DecodeBase64(TextEncoding encode, const std::string& source);
    static std::string EncodeBase64_UTF8(const std::string& source) {
        return EncodeBase64(TextEncoding::UTF8, source);
    }
    static std::string DecodeBase64_UTF8(const std::string& source) {
        return DecodeBase64(TextEncoding::UTF8, source);
    }

    static std::string FromBytes(const std::string& bytes);
    /// False, and nothing in `bytes`, when the text is no Base64.
    static bool ToBytes(const std::string& text, std::string& bytes);
};
