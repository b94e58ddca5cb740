/*
 * Pins the exact Base64 and DES output for known texts, then checks that decoding restores them
 * and how unusable input is answered.
 */
#include <gtest/gtest.h>

#include "foundation/Base64Utils.h"
#include "foundation/DesUtil.h"

namespace {

TEST(TextCodesTest, Base64RoundTripsAndReturnsInvalidInputUnchanged) {
    EXPECT_EQ(Base64Utils::EncodeBase64_UTF8("潮a"), "5r2uYQ==");
    // UTF-16 is little-endian without a byte order mark here: "a潮" becomes the bytes 61 00 6E 6F.
    EXPECT_EQ(Base64Utils::EncodeBase64(TextEncoding::UTF16, "a潮"), "YQBubw==");
    for (const std::string text : {"", "a", "ab", "abc", "潮墙🌊"})
        for (const TextEncoding encoding : {TextEncoding::UTF8, TextEncoding::UTF16})
            EXPECT_EQ(
                Base64Utils::DecodeBase64(encoding, Base64Utils::EncodeBase64(encoding, text)),
                text);
    // "abc" is no full group of four, and the single letter in "a===" holds only six bits, less
    // than a byte.
    for (const std::string text : {"潮墙", "abc", "a=bc", "ab=c", "====", "a==="})
        EXPECT_EQ(Base64Utils::DecodeBase64_UTF8(text), text) << "not valid Base64";
}

TEST(TextCodesTest, DesNeedsAKeyOfEightCharacters) {
    const std::string text = "潮墙 hello", secret = DesUtil::Encrypt(text, "12345678");
    EXPECT_EQ(secret, "5fmOKiyjT/9shQ0ySlxe6C==");
    EXPECT_EQ(DesUtil::Decrypt(secret, "12345678"), text);
    EXPECT_EQ(DesUtil::Encrypt(text, "1234567"), "");
    EXPECT_EQ(DesUtil::Decrypt(secret, "123456789"), "");
    // "abcd" decodes to three bytes, which is no whole eight-byte DES block.
    EXPECT_EQ(DesUtil::Decrypt("abcd", "12345678"), "");
}

}  // namespace
