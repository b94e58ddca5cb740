/*
 * Checks Encode and Decode against bytes written out by hand in the protocol-buffer format. Both
 * directions use hexadecimal text: Bytes turns it into input for Decode, and Hex shows what Encode
 * wrote. In this text a field starts with its number times 8 plus a wire type: 0 for a number, 2
 * for a length and that many bytes, 5 for four bytes. The last test looks up message types and
 * names by id.
 */
#include "net_messages/Codec.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "net_messages/Account.h"
#include "net_messages/Head.h"
#include "net_messages/Ids.h"
#include "net_messages/Login.h"
#include "net_messages/MessageInfo.h"
#include "net_messages/Social.h"
#include "net_messages/Stage.h"

namespace proto {
namespace {

using testing::ElementsAre;

/// Converts hexadecimal text such as "08 88 27" to bytes.
std::string Bytes(const std::string& hex) {
    std::string bytes;
    // Each byte takes three characters, so exactly one separator must stand between two bytes.
    for (size_t i = 0; i < hex.size(); i += 3)
        bytes += static_cast<char>(std::stoi(hex.substr(i, 2), nullptr, 16));
    return bytes;
}

template <class T>
std::string Hex(const T& message) {
    std::string bytes;
    Encode(message, bytes);
    std::string hex;
    // Room for a space, two digits and the final zero.
    char digits[4];
    for (const unsigned char byte : bytes) {
        snprintf(digits, sizeof digits, hex.empty() ? "%02X" : " %02X", byte);
        hex += digits;
    }
    return hex;
}

// Encodes the message into the data of a head that also carries its id, then encodes the head.
template <class T>
std::string HexPacket(const T& message) {
    CSPbMsgHead head;
    head.MsgID = T::Info.id;
    Encode(message, head.Data);
    return Hex(head);
}

TEST(Codec, EncodesMessagesInTheServerFormat) {
    C2sPingReq ping;
    ping.PingTime = 5000;
    // 5000 is 39 * 128 + 8. The low seven bits come first, as 08 with the top bit set because more
    // follows, then 39 as 27.
    EXPECT_EQ(Hex(ping), "08 88 27");
    EXPECT_EQ(HexPacket(ping), "08 00 10 07 1A 03 08 88 27");
    EXPECT_EQ(HexPacket(C2sGetAccountConfigReq()), "08 00 10 44 1A 00");

    ping.PingTime = -1;
    // A negative number is extended to 64 bits, which takes ten bytes of seven bits each.
    EXPECT_EQ(Hex(ping), "08 FF FF FF FF FF FF FF FF FF 01");

    S2cDailyResetNotify reset;
    reset.complement_signd_info = {1, 2, 3};
    EXPECT_EQ(Hex(reset), "28 01 28 02 28 03");

    PlayerData player;
    player.collection.emplace_back();
    // The tag takes two bytes: 82 08 is 2 + 8 * 128 = 1026, which is field 128 with a length. The
    // new element is not left out, and its three required zeros make six bytes.
    EXPECT_EQ(Hex(player), "82 08 06 08 00 10 00 18 00");
}

TEST(Codec, WritesZerosOnlyForRequiredFields) {
    EXPECT_EQ(Hex(C2sWallSkillEquipReq()), "");
    EXPECT_EQ(Hex(S2cStageQuickPassResp()), "08 00 12 00");
    // Data is field 6. As a required record it is written even when it is not set, with length 0.
    EXPECT_EQ(Hex(S2cLoginRsp()), "08 00 32 00");
}

TEST(Codec, ReadsPackedAndUnpackedLists) {
    // The same list with one tag per number, with one tag for all, and with both forms mixed.
    for (const char* hex : {"28 01 28 02 28 03", "2A 03 01 02 03", "28 01 2A 02 02 03"}) {
        S2cDailyResetNotify reset;
        ASSERT_TRUE(Decode(Bytes(hex), reset)) << hex;
        EXPECT_THAT(reset.complement_signd_info, ElementsAre(1, 2, 3)) << hex;
    }
}

TEST(Codec, ReadsFieldsInAnyOrderAndMergesSplitRecords) {
    S2cLoginRsp reply;
    // Data comes in two parts. The first sets level to 7 and uuid to 1; the second has only uuid
    // 5, which replaces the 1 and leaves level alone.
    ASSERT_TRUE(Decode(Bytes("32 04 20 07 08 01 2A 01 41 32 02 08 05 08 02"), reply));
    EXPECT_EQ(reply.RetCode, 2);
    EXPECT_EQ(reply.reason, "A");
    EXPECT_EQ(reply.Data->uuid, 5);
    EXPECT_EQ(reply.Data->level, 7);
}

TEST(Codec, PreservesUnknownFields) {
    C2sDelBlacklistReq request;
    ASSERT_TRUE(Decode(Bytes("08 07 10 05 1D 01 02 03 04 22 01 41"), request));
    EXPECT_EQ(request.uuid, 5);
    const C2sDelBlacklistReq copy = request;
    // The known field comes first, then the unknown ones in the order in which they were read.
    EXPECT_EQ(Hex(copy), "10 05 08 07 1D 01 02 03 04 22 01 41");
    // Decoding replaces the whole message, so the unknown fields from before are gone too.
    ASSERT_TRUE(Decode("", request));
    EXPECT_EQ(Hex(request), "");
}

TEST(Codec, RefusesDamagedBytes) {
    // Some lengths test the arithmetic: 82 80 80 80 10 is 2 + 2^32, which would pass as 2 if cut
    // to 32 bits, and C0 84 3D is 1,000,000, far more than the bytes that follow. The groups are
    // properly closed but still refused.
    const struct {
        const char* name;
        const char* hex;
    } cases[] = {
        {"a number cut off", "08 88"},
        {"a number without end", "08 FF FF FF FF FF FF FF FF FF FF 01"},
        {"four bytes where a number must be", "0D 01 02 03 04"},
        {"a text beyond the end", "2A 05 41 42"},
        {"a text of 4 GB and 2 bytes", "2A 82 80 80 80 10 41 42"},
        {"a record cut off", "32 02 08 88"},
        {"a list of a million in ten bytes", "62 C0 84 3D 01 02 03 04 05 06"},
        {"groups within groups", "7B 7B 7B 7B 7C 7C 7C 7C"},
        {"tag 0", "00 01"},
        {"an unknown field cut off", "7D 01 02"},
    };
    for (const auto& [name, hex] : cases) {
        S2cLoginRsp reply;
        EXPECT_FALSE(Decode(Bytes(hex), reply)) << name;
        EXPECT_EQ(Decode(Bytes(hex), S2cLoginRsp::Info), nullptr) << name;
    }
}

TEST(Codec, ReadsMissingRecordAsEmpty) {
    S2cLoginRsp reply;
    EXPECT_FALSE(reply.Data);
    // Reading through records that are not set gives default values at every level, without a
    // check.
    EXPECT_EQ(reply.Data->settings->zoom, 0);

    reply.Data.Mutable().settings.Mutable().zoom = 120;
    S2cLoginRsp copy = reply;
    // A copy has its own records: changing it affects neither the source nor, as the last line
    // shows, the defaults that missing records read as.
    copy.Data.Mutable().settings.Mutable().zoom = 90;
    EXPECT_EQ(reply.Data->settings->zoom, 120);
    EXPECT_EQ(S2cLoginRsp().Data->settings->zoom, 0);
}

TEST(Ids, FindsMessageTypesAndNamesById) {
    EXPECT_EQ(FindMessage(1000), &S2cLoginRsp::Info);
    EXPECT_EQ(FindMessage(7), &C2sPingReq::Info);
    // An id can have a name but no message type, as 1007 shows here and below.
    for (const int id : {-1, 0, 307, 317, 999, 1007, 1498})
        EXPECT_EQ(FindMessage(id), nullptr) << id;
    EXPECT_EQ(engine::NamesOf<proto::client::server>().NameOf(1007), "s2c_match_1v1_rsp");
    EXPECT_EQ(engine::NamesOf<proto::client::server>().NameOf(1442), "s2c_Room_un_ready_notify");
    EXPECT_EQ(engine::NamesOf<proto::client::client>().NameOf(71), "c2s_pvc_1v1_award_req");
}

}  // namespace
}  // namespace proto
