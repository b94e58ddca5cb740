/*
 * Checks how messages and table rows turn into bytes and back, and how messages are dumped as
 * text. Sample() and kSample describe the same message, once as fields and once as bytes, so a
 * change to one needs the same change to the other. Pack() and Unpack() handle the buffers. Most
 * cases alter a length, a count or the choice of that message and expect a certain error, while
 * rows are saved at a fixed width and read back.
 */
#include <gmock/gmock.h>

#include <vector>

#include "codec/Messages.h"
#include "codec/Rows.h"
#include "codec/VornReadBuf.h"
#include "codec/VornWriteBuf.h"

namespace {

using namespace BattleProtocol;
using testing::ElementsAreArray;
using Bytes = std::vector<uint8_t>;

template <class Record>
int Pack(const Record& record, Bytes& bytes, int32_t room = 256) {
    // The filler differs from zero, so a byte that pack() counts but forgets to write shows up in
    // a comparison.
    bytes.assign(static_cast<size_t>(room), 0xEE);
    int32_t used = -1;
    const int result = record.pack(bytes, room, used, 0);
    // Cut to the used size only on success. After an error the array keeps its full room.
    if (result == 0) bytes.resize(static_cast<size_t>(used));
    return result;
}

template <class Record>
int Unpack(Record& record, const Bytes& bytes) {
    int32_t used = 0;
    return record.unpack(bytes, static_cast<int32_t>(bytes.size()), used, 0);
}

Message Sample() {
    Message message;
    message.bFlags = 0xFF;
    message.szName = "abc";
    message.llWhole = -2;
    message.chPoints = 1;
    message.iBetween = 0x01020304;
    message.astPoints[0] = {{}, -1, 5, 6};
    message.dwBytes = 2;
    message.szBytes[0] = 7;
    message.szBytes[1] = 255;
    message.szLevels[0] = -1;
    // The choice and the member that exists must agree, as pack() writes the member that the
    // choice names.
    message.chChoice = static_cast<int8_t>(Choice::SECOND);
    message.stEither.stSecond = std::make_unique<Other>();
    message.stEither.stSecond->nValue = 9;
    message.wLast = 0x0102;
    return message;
}

// These are 44 bytes, and chPoints is byte 17 (1 + 8 + 8). The length of the name is 4 because it
// counts the terminator. Of astPoints and szBytes only as many elements appear as chPoints and
// dwBytes say, while szLevels is written in full.
const Bytes kSample = {
    0xFF,                                               // bFlags
    4,    0,    0,    0,    'a',  'b',  'c',  0,        // szName
    0xFE, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF,     // llWhole
    1,    4,    3,    2,    1,                          // chPoints, iBetween
    0xFF, 5,    0,    0,    0,    6,    0,    0,    0,  // astPoints[0]
    2,    0,    0,    0,    7,    255,                  // dwBytes, szBytes
    0xFF, 0,    2,    9,    0,    2,    1,              // szLevels, chChoice, stSecond, wLast
};

TEST(Record, PacksAndUnpacksFieldsInOrder) {
    Bytes bytes;
    ASSERT_EQ(Pack(Sample(), bytes), 0);
    EXPECT_THAT(bytes, ElementsAreArray(kSample));

    Message read;
    ASSERT_EQ(Unpack(read, bytes), 0);
    EXPECT_EQ(read.szName, "abc");
    EXPECT_EQ(read.llWhole, -2);
    EXPECT_EQ(read.astPoints[0].iY, 6);
    EXPECT_EQ(read.chChoice, Choice::SECOND);
    // Only the selected member is created while unpacking.
    EXPECT_EQ(read.stEither.stFirst, nullptr);
    EXPECT_EQ(read.stEither.stSecond->nValue, 9);
    EXPECT_EQ(read.wLast, 0x0102);
}

TEST(Record, PackAndUnpackFailOnShortBuffers) {
    // Tries each length from 1 to 43. Zero is left out because an empty buffer is refused with
    // another error.
    for (size_t size = 1; size < kSample.size(); ++size) {
        SCOPED_TRACE(size);
        const Bytes cut(kSample.begin(), kSample.begin() + static_cast<ptrdiff_t>(size));
        Message read;
        int32_t used = 0;
        EXPECT_EQ(read.unpack(cut, static_cast<int32_t>(size), used, 0),
                  VornError::VORN_ERR_SHORT_BUF_FOR_READ);
        EXPECT_LE(used, static_cast<int32_t>(size));
        // A failed unpack() is not undone: the fields before the cut keep what was read, so the
        // record must not be used as if it were complete.
        EXPECT_EQ(read.bFlags, 0xFF);

        Bytes room(size);
        used = -1;
        EXPECT_EQ(Sample().pack(room, static_cast<int32_t>(size), used, 0),
                  VornError::VORN_ERR_SHORT_BUF_FOR_WRITE);
        // Unlike unpack(), a failed pack() does not touch the used size.
        EXPECT_EQ(used, -1);
    }
}

TEST(Record, RejectsInvalidBufferSizes) {
    Message message;
    Bytes bytes(10);
    int32_t used = 0;
    EXPECT_EQ(message.pack(Bytes(), 0, used, 0), VornError::VORN_ERR_INVALID_BUFFER_PARAMETER);
    // The size passed may not exceed the array: 11 is claimed, but there are 10 bytes.
    EXPECT_EQ(message.unpack(bytes, 11, used, 0), VornError::VORN_ERR_INVALID_BUFFER_PARAMETER);
    uint32_t info = 0;
    EXPECT_EQ(message.getSizeInfo(bytes, 11, info), VornError::VORN_ERR_INVALID_BUFFER_PARAMETER);
    EXPECT_EQ(message.getSizeInfo(bytes, 10, info), VornError::VORN_ERR_HAVE_NOT_SET_SIZEINFO);
}

TEST(Record, RejectsTextWithInvalidLength) {
    // A length of four bytes precedes the text and counts the terminator, so 1 is an empty text
    // and 0 is impossible. The only zero must be the last byte: "abc" with 3 has none, and with 5
    // a zero comes too early. The field holds 8 bytes, so 9 is too big. Missing bytes are noticed
    // before that, which is why the huge length 0x80000001 counts as a short buffer.
    const struct {
        Bytes text;
        int result;
    } cases[] = {
        {{1, 0, 0, 0, 0},
         VornError::VORN_ERR_SHORT_BUF_FOR_READ},  // valid, but the next field is missing
        {{0, 0, 0, 0}, VornError::VORN_ERR_STR_LEN_TOO_SMALL},
        {{3, 0, 0, 0, 'a', 'b', 'c'}, VornError::VORN_ERR_STR_LEN_CONFLICT},
        {{5, 0, 0, 0, 'a', 0, 'b', 'c', 0}, VornError::VORN_ERR_STR_LEN_CONFLICT},
        {{9, 0, 0, 0, 'a', 'a', 'a', 'a', 'a', 'a', 'a', 'a', 0},
         VornError::VORN_ERR_STR_LEN_TOO_BIG},
        {{2, 0, 0, 0, 'a'}, VornError::VORN_ERR_SHORT_BUF_FOR_READ},
        {{1, 0, 0, 128, 0}, VornError::VORN_ERR_SHORT_BUF_FOR_READ},
    };
    for (const auto& [text, result] : cases) {
        Message message;
        // Stands for bFlags, which comes before the name.
        Bytes bytes{0};
        bytes.insert(bytes.end(), text.begin(), text.end());
        EXPECT_EQ(Unpack(message, bytes), result) << testing::PrintToString(text);
    }
}

TEST(Record, RejectsTextWithoutRoomForTerminator) {
    Message message;
    Bytes bytes;
    message.szName = "longer";
    // Seven letters and the terminator fill the 8 bytes of the field. Byte 1 of the result is the
    // low byte of that length, right after bFlags.
    message.szName = "1234567";
    EXPECT_EQ(Pack(message, bytes), 0);
    EXPECT_EQ(bytes[1], 8);
    message.szName = "12345678";
    EXPECT_EQ(Pack(message, bytes), VornError::VORN_ERR_STR_LEN_TOO_BIG);
    message.szName = "é";
    EXPECT_EQ(message.szName, "é") << "the tail of the older text is gone";
}

TEST(Record, RejectsCountsLargerThanArray) {
    Message message;
    Bytes bytes;
    // There is room for 3 points and 4 bytes. The last case shows that dwBytes is compared as an
    // unsigned number: 0xFFFFFFFF is too large and not taken for -1.
    const struct {
        int8_t points;
        uint32_t bytes;
        int result;
    } cases[] = {{3, 4, 0},
                 {-1, 0, VornError::VORN_ERR_MINUS_REFER_VALUE},
                 {4, 0, VornError::VORN_ERR_REFER_SURPASS_COUNT},
                 {0, 5, VornError::VORN_ERR_REFER_SURPASS_COUNT},
                 {0, 0xFFFFFFFF, VornError::VORN_ERR_REFER_SURPASS_COUNT}};
    for (const auto& test : cases) {
        message.chPoints = test.points;
        message.dwBytes = test.bytes;
        EXPECT_EQ(Pack(message, bytes), test.result);
        std::string dump;
        // The dump applies the same limits as pack(), so it can't run past an array either.
        EXPECT_EQ(message.visualize(dump, 0, '\n'), test.result);
    }
    bytes = kSample;
    // Byte 17 is chPoints, set to one more than the array holds.
    bytes[17] = 4;
    EXPECT_EQ(Unpack(message, bytes), VornError::VORN_ERR_REFER_SURPASS_COUNT);
}

TEST(Union, PacksOnlySelectedMember) {
    Message message = Sample();
    Bytes bytes;
    message.chChoice = static_cast<int8_t>(Choice::FIRST);
    EXPECT_EQ(Pack(message, bytes), VornError::VORN_ERR_ARG_IS_NULL) << "selected, but absent";
    // Creates the member for this choice and leaves the other one alone.
    message.stEither.construct(message.chChoice);
    EXPECT_EQ(Pack(message, bytes), 0);
    // The first member takes 9 bytes where the second took 2, which makes 51 in place of 44. With
    // no member at all, 42 remain.
    EXPECT_EQ(bytes.size(), kSample.size() + 7);
    message.chChoice = static_cast<int8_t>(Choice::NOTHING);
    EXPECT_EQ(Pack(message, bytes), 0);
    EXPECT_EQ(bytes.size(), kSample.size() - 2);
    EXPECT_NE(message.stEither.stSecond, nullptr) << "members stay when another is selected";
}

TEST(Record, DumpsALineForEachField) {
    std::string dump;
    ASSERT_EQ(Sample().visualize(dump, 1, '\n'), 0);
    // Elements of a list follow one another without a separator, so 7 and 255 read 7255.
    // 0x01020304 is printed in decimal as 16909060, and each level of nesting adds four spaces.
    EXPECT_EQ(dump, R"(    [bFlags]: 0xff
    [szName]: abc
    [llWhole]: -2
    [chPoints]: 0x01
    [iBetween]: 16909060
    [astPoints][0]
        [chKind]: 0xff
        [iX]: 5
        [iY]: 6
    [dwBytes]: 2
    [szBytes][0:2]: 7255
    [szLevels][0:2]: 0xff0x00
    [chChoice]: 0x02
    [stEither]
        [stSecond]
            [nValue]: 9
    [wLast]: 258
)");
}

TEST(Reader, SkipsPacketHeaderWhileSkipHeaderExists) {
    Bytes packet(6, 0xAA);
    packet.insert(packet.end(), kSample.begin(), kSample.end());
    Message message;
    int32_t used = 0;
    {
        // Works on the readers that unpack() creates, for as long as this object lives.
        const VornReadBuf::SkipHeader skip(6);
        EXPECT_EQ(message.unpack(packet, static_cast<int32_t>(packet.size()), used, 1), 0);
        // The skipped header counts as used: 6 + 44 = 50.
        EXPECT_EQ(used, static_cast<int32_t>(packet.size()));
        // Four bytes are fewer than the header alone.
        EXPECT_EQ(message.unpack(Bytes(4), 4, used, 1), VornError::VORN_ERR_SHORT_BUF_FOR_READ);
    }
    // With the object gone, reading starts at the first byte again.
    EXPECT_EQ(Unpack(message, kSample), 0);
}

// Sets elements at various places of the arrays, so that a field that is skipped or read at the
// wrong width would shift the ones behind it.
ItemExport SampleRow() {
    ItemExport item;
    item.m_iID = 70000;
    item.m_szName_SCN = "剑";
    item.m_szName_EN = "sword";
    item.m_szName_FCN = "劍";
    item.m_szdesc = "sixteen letters.";
    item.m_szTypes[2] = -3;
    item.m_UISkipType[4] = -5;
    item.m_Costss[1].m_iAmount = 50;
    item.m_Price.m_chType = 2;
    item.m_dwLast = 0xFFFFFFFF;
    // Needs more than 32 bits, so a value cut to an int would be noticed.
    item.m_llLargest = int64_t{1} << 40;
    item.m_Params[1] = 12;
    return item;
}

TEST(Row, SavesAndLoadsAllFieldsAtFixedWidth) {
    VornWriteBuf writer(200);
    ASSERT_EQ(SampleRow().save(writer), 0);
    // The size does not depend on the texts, since each field takes its full width. It changes
    // only with the fields of the row.
    ASSERT_EQ(writer.getUsedSize(), 124);

    ItemExport item;
    VornReadBuf reader(writer);
    ASSERT_EQ(item.load(reader, 0), 0);
    EXPECT_EQ(item.iID(), 70000);
    EXPECT_EQ(item.GetName_FCN(), "劍");
    // These are exactly 16 characters. Unlike the text of a message, that of a row needs no
    // terminator when it fills its field.
    EXPECT_EQ(item.GetGetDesc(), "sixteen letters.") << "a text may fill its field";
    EXPECT_EQ(item.GetTypes(2), -3);
    EXPECT_EQ(item.GetUISkipType(4), -5);
    EXPECT_EQ(item.GetCosts(1)->GetAmount(), 50);
    EXPECT_EQ(item.GetPrice()->chType(), 2);
    EXPECT_EQ(item.dwLast(), 0xFFFFFFFF);
    EXPECT_EQ(item.llLargest(), int64_t{1} << 40);
}

TEST(Row, ReturnsNullOrZeroForIndexOutOfRange) {
    const ItemExport item = SampleRow();
    // Both arrays have two elements, so 2 is the first index behind them. Objects answer with
    // null, which callers must check, and numbers with 0, which looks the same as a stored 0.
    for (const int index : {-1, 2, 1000}) {
        EXPECT_EQ(item.GetCosts(index), nullptr);
        EXPECT_EQ(item.GetParams(index), 0);
    }
    EXPECT_EQ(item.GetParams(1), 12);
    EXPECT_EQ(item.GetCosts_Length(), 2);
}

}  // namespace
