/*
 * Checks the lowest layer of the codec: buffers that write and read numbers as bytes, conversions
 * between packed values and text, and the helpers that print fields. The expected bytes and texts
 * are written out by hand. Buffer calls return 0 or an error code, and one that fails must leave
 * the position where it was, which the tests show by going on with the same buffer.
 */
#include <gmock/gmock.h>

#include "codec/VornBufUtil.h"
#include "codec/VornReadBuf.h"
#include "codec/VornTypeUtil.h"
#include "codec/VornWriteBuf.h"

namespace {

using testing::ElementsAre;
using Bytes = std::vector<uint8_t>;

constexpr int32_t kWholeArray = 1000;  // larger than any array in this test

TEST(WriteBuffer, WritesLittleEndianAndFillsReservedBytes) {
    Bytes bytes(8);
    VornWriteBuf writer(bytes, 8);
    // Leaves bytes 0 to 3 for a value known only later, such as a length. The next write goes to
    // byte 4.
    EXPECT_EQ(writer.reserve(4), 0);
    EXPECT_EQ(writer.writeInt16(0x0102), 0);
    // Six of the eight bytes are used, so four more don't fit, and the used size stays at 6.
    EXPECT_EQ(writer.writeUInt32(5), VornError::VORN_ERR_SHORT_BUF_FOR_WRITE);
    // With a position as second argument the write goes there and does not advance. At 5 it would
    // end at byte 9 of 8.
    EXPECT_EQ(writer.writeUInt32(2, 0), 0);
    EXPECT_EQ(writer.writeUInt32(2, 5), VornError::VORN_ERR_SHORT_BUF_FOR_WRITE);
    EXPECT_EQ(writer.writeUInt8(1, -1), VornError::VORN_ERR_SHORT_BUF_FOR_WRITE);
    EXPECT_EQ(writer.getUsedSize(), 6);
    EXPECT_THAT(bytes, ElementsAre(2, 0, 0, 0, 2, 1, 0, 0));
    EXPECT_EQ(VornWriteBuf().writeInt8(1), VornError::VORN_ERR_ARG_IS_NULL);
    EXPECT_TRUE(VornWriteBuf::WriteInt16ToBuf(-2, bytes, 6));
    // Two bytes fit at 6, but four do not. The failed write leaves the 0xFF of the -2 before it in
    // place.
    EXPECT_FALSE(VornWriteBuf::WriteInt32ToBuf(-2, bytes, 6));
    EXPECT_EQ(bytes[7], 0xFF);
}

TEST(ReadBuffer, AdvancesOnlyIfAllBytesAreAvailable) {
    const Bytes bytes{1, 2, 0xFF};
    VornReadBuf reader(bytes, kWholeArray);
    EXPECT_EQ(reader.getTotalSize(), 3) << "no more than the array has";
    // The two readers differ on failure: the signed one leaves its target alone, the unsigned one
    // sets it to 0. Callers may depend on either.
    int32_t unchanged = 7;
    uint32_t cleared = 7;
    EXPECT_EQ(reader.readInt32(unchanged), VornError::VORN_ERR_SHORT_BUF_FOR_READ);
    EXPECT_EQ(reader.readUInt32(cleared), VornError::VORN_ERR_SHORT_BUF_FOR_READ);
    EXPECT_EQ(unchanged, 7);
    EXPECT_EQ(cleared, 0u);
    int16_t number = 0;
    EXPECT_EQ(reader.readInt16(number), 0);
    EXPECT_EQ(number, 0x0201);
    int8_t last = 0;
    // A read at a given position does not advance, so one byte is still left afterwards.
    EXPECT_EQ(reader.readInt8(last, 2), 0);
    EXPECT_EQ(last, -1);
    EXPECT_EQ(reader.readInt8(last, -1), VornError::VORN_ERR_SHORT_BUF_FOR_READ);
    EXPECT_EQ(reader.getLeftSize(), 1);

    uint8_t text[2] = {};
    // The size is checked against the target first, which has 2 elements, and then against the
    // single byte that is left.
    EXPECT_EQ(reader.readCString(text, 3), VornError::VORN_ERR_ARG_IS_NULL);
    EXPECT_EQ(reader.readCString(text, 2), VornError::VORN_ERR_SHORT_BUF_FOR_READ);
    EXPECT_EQ(reader.readCString(text, 0), 0);
    EXPECT_EQ(VornReadBuf().readInt8(last), VornError::VORN_ERR_ARG_IS_NULL);

    std::string digits;
    reader.toHexStr(digits);
    EXPECT_EQ(digits, "ff0");
}

TEST(Errors, HaveTexts) {
    EXPECT_EQ(VornError::getErrorString(VornError::VORN_ERR_SHORT_BUF_FOR_READ),
              "available data in buffer is not enough");
    // Numbers that are no error code get this text as well, so it does not prove success.
    EXPECT_EQ(VornError::getErrorString(static_cast<VornError::ErrorType>(-27)), "no error");
    EXPECT_EQ(VornError::getErrorString(static_cast<VornError::ErrorType>(1)), "no error");
}

template <class Value>
std::string ToText(VornError::ErrorType (*convert)(VornVisualBuf&, Value), Value value) {
    VornVisualBuf text;
    const auto result = convert(text, value);
    // A question mark marks a failure and follows whatever was already printed. Alone it means
    // that nothing was.
    return text.getVisualBuf() + (result == VornError::VORN_NO_ERROR ? "" : "?");
}

TEST(PackedTimes, ConvertToAndFromText) {
    // The lowest byte is the hour, 0x17 = 23, and each 0x3B is 59. An hour of 0x18 = 24 is
    // refused.
    EXPECT_EQ(ToText<uint32_t>(VornTypeUtil::vornTime2Str, 0x3B3B0017), "23:59:59");
    EXPECT_EQ(ToText<uint32_t>(VornTypeUtil::vornTime2Str, 0x00000018), "?") << "hour 24";
    // The lowest byte comes first: 0x7F is 127 and the highest byte is the final 1.
    EXPECT_EQ(ToText<uint32_t>(VornTypeUtil::vornIP2Str, 0x0100007F), "127.0.0.1");
    // 2000 is a leap year and 2100 is not. A missing time becomes midnight and a missing date the
    // first day of year 1.
    const std::pair<const char*, const char*> cases[] = {
        {"2000-02-29 01:02:03", "2000-02-29 01:02:03"},
        {"2023-2-3", "2023-02-03 00:00:00"},
        {"00:30:00", "0001-01-01 00:30:00"},
        {"2100-02-29", "?"},
        {"2023-13-01", "?"},
        {"2023-01-01 24:00:00", "?"},
        {"soon", "?"},
        {"", "?"}};
    for (const auto& [text, shown] : cases) {
        uint64_t packed = 1;
        // The result is not looked at. Text that can't be parsed must leave a value that fails to
        // convert back, and this shows as a question mark.
        VornTypeUtil::str2VornDateTime(packed, text);
        EXPECT_EQ(ToText<uint64_t>(VornTypeUtil::vornDateTime2Str, packed), shown) << text;
    }
    uint32_t ip = 1;
    EXPECT_EQ(VornTypeUtil::str2VornIP(ip, "127.0.0.x"), VornError::VORN_ERR_INVALID_VORNIP_VALUE);
    EXPECT_EQ(ip, 0u);
}

TEST(Dump, PrintsFieldsAndRejectsInvalidFormats) {
    VornVisualBuf dump;
    VornBufUtil::printVornTime(dump, 1, ';', "time", 0x3B3B0017);
    VornBufUtil::printVariable(dump, 0, ';', "list", 2, "{0:d2}", 5);
    // Printing stops at the zero, so C is missing, and the byte 0xE4 becomes a question mark. B is
    // written as \x42 because a plain B would be read as another digit of the escape before it.
    VornBufUtil::printString(dump, -1, ';', "text", std::string_view("A\xE4\x42\0C", 5));
    VornBufUtil::printWString(dump, 3, ';', "wide", std::vector<int16_t>{-1, 0x41, 0, 9});
    EXPECT_EQ(dump.getVisualBuf(), "    time: 23:59:59;list[2]: 05;text: A?B;wide:  0xFFFF0x0041;");
    // The format names a second argument that isn't there. The next one lacks its closing brace.
    EXPECT_EQ(dump.sprintf("{0}{1}", 1), VornError::VORN_ERR_ARGUMENT_NULL_EXCEPTION);
    EXPECT_EQ(dump.sprintf("{0", 1), VornError::VORN_ERR_INVALID_FORMAT);
}

}  // namespace
