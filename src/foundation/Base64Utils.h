#pragma once

#include <optional>
#include <string>

/// The encoding of a text as bytes.
enum class TextEncoding { UTF8, UTF16 };  // UTF16: little-endian

/// Converts texts to and from Base64. A text that cannot be converted is returned unchanged.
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
    /// Empty when the text is not valid Base64.
    static std::optional<std::string> ToBytes(const std::string& text);
};
