/*
 * Converts texts to Base64 and back in two stages: text to bytes in the chosen encoding, and bytes
 * to Base64 through OpenSSL. UTF-16 goes through the UTF-8 reader and writer character by
 * character, while UTF-8 is encoded as it stands. Decoding runs the stages in reverse and replaces
 * whatever is malformed, so text that was decoded is valid UTF-8.
 */
#include "foundation/Base64Utils.h"

#include <openssl/evp.h>

#include <algorithm>

#include "engine_core/Utf8.h"

namespace {

constexpr char32_t kFirstSupplementary = 0x10000, kHighSurrogate = 0xD800, kLowSurrogate = 0xDC00;
constexpr int kSurrogateBits = 10;

std::string ToUtf16(const std::string& text) {
    std::string bytes;
    const auto add = [&bytes](char32_t unit) {
        // The low byte goes first, which makes the result little-endian. No byte order mark is
        // written.
        bytes += static_cast<char>(unit & 0xFF);
        bytes += static_cast<char>(unit >> 8);
    };
    for (size_t at = 0; at < text.size();) {
        const char32_t character = engine::NextCharacter(text, at);
        if (character < kFirstSupplementary) {
            add(character);
        } else {
            // Characters beyond 16 bits become two units: U+1F600 leaves 0xF600, whose upper ten
            // bits give D83D and lower ten DE00.
            add(kHighSurrogate + ((character - kFirstSupplementary) >> kSurrogateBits));
            add(kLowSurrogate + ((character - kFirstSupplementary) & ((1 << kSurrogateBits) - 1)));
        }
    }
    return bytes;
}

std::string FromUtf16(const std::string& bytes) {
    const auto unitAt = [&bytes](size_t at) -> char32_t {
        // Beyond the end this gives 0, which is no surrogate, so a high surrogate in the last unit
        // counts as unpaired.
        if (at + 1 >= bytes.size()) return 0;
        return static_cast<unsigned char>(bytes[at]) |
               static_cast<char32_t>(static_cast<unsigned char>(bytes[at + 1]) << 8);
    };
    const auto isSurrogate = [](char32_t unit, char32_t half) {
        return unit >= half && unit < half + (1 << kSurrogateBits);
    };
    std::string text;
    // An odd byte at the end is ignored.
    for (size_t at = 0; at + 1 < bytes.size(); at += 2) {
        char32_t character = unitAt(at);
        if (const char32_t low = unitAt(at + 2);
            isSurrogate(character, kHighSurrogate) && isSurrogate(low, kLowSurrogate)) {
            character = kFirstSupplementary + ((character - kHighSurrogate) << kSurrogateBits) +
                        (low - kLowSurrogate);
            // The low half was used up here, in addition to the step of the loop.
            at += 2;
        } else if (isSurrogate(character, kHighSurrogate) ||
                   isSurrogate(character, kLowSurrogate)) {
            // Half a pair is no character and has no valid UTF-8 form.
            character = engine::kReplacementCharacter;
        }
        engine::AppendCharacter(text, character);
    }
    return text;
}

}  // namespace

std::string Base64Utils::FromBytes(const std::string& bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // OpenSSL appends a zero byte
    const int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                                       reinterpret_cast<const unsigned char*>(bytes.data()),
                                       static_cast<int>(bytes.size()));
    // Cuts off that zero byte: 5 bytes need a buffer of 9 and leave 8 characters.
    text.resize(static_cast<size_t>(length));
    return text;
}

std::optional<std::string> Base64Utils::ToBytes(const std::string& text) {
    if (text.empty()) return "";
    // OpenSSL accepts "=" anywhere, so check the padding first.
    const size_t letters = std::min(text.find('='), text.size()), padding = text.size() - letters;
    if (padding > 2 || text.find_first_not_of('=', letters) != text.npos) return std::nullopt;
    // Larger than needed, as four characters decode to three bytes.
    std::string bytes(text.size(), '\0');
    const int length = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                                       reinterpret_cast<const unsigned char*>(text.data()),
                                       static_cast<int>(text.size()));
    // Negative for characters outside the alphabet or a length that is not a multiple of four.
    if (length < 0) return std::nullopt;
    // OpenSSL counts padding as zero bytes: "QQ==" decodes to 3 bytes, of which 1 remains, "A".
    bytes.resize(static_cast<size_t>(length) - padding);
    return bytes;
}

std::string Base64Utils::EncodeBase64(TextEncoding encode, const std::string& source) {
    return FromBytes(encode == TextEncoding::UTF16 ? ToUtf16(source) : source);
}

std::string Base64Utils::DecodeBase64(TextEncoding encode, const std::string& source) {
    const auto bytes = ToBytes(source);
    if (!bytes) return source;
    // The decoded bytes can be anything, so invalid UTF-8 is replaced before they are returned as
    // text.
    return encode == TextEncoding::UTF16 ? FromUtf16(*bytes) : engine::ReplaceInvalidUtf8(*bytes);
}
