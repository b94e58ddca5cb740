/*
 * Pins the wire form of single messages by their exact bytes or packed size. Wire fills a new
 * record and returns its bytes as hex digits, so fields that a test leaves alone show their
 * initial values. The remaining tests cover zero bytes within texts and the limits of texts and
 * buffers.
 */
#include "battle/Wire.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/Limits.h"
#include "battle/protocol/PlayerMessages.h"
#include "battle/protocol/Replay.h"
#include "battle/protocol/ServerToServer.h"
#include "battle/protocol/StateDump.h"

namespace BattleProtocol {
namespace {

/// Returns the wire form of a record that `fill` fills, as hex digits.
template <class Record>
std::string Wire(void (*fill)(Record&)) {
    // The record type must be named by the caller, as it cannot be deduced from a lambda. The
    // lambda may not capture anything, or it would not convert to a function pointer.
    Record record;
    fill(record);
    return Hex(Packed(record));
}

TEST(BattleMessages, PackToTheExpectedBytes) {
    // Numbers are sent with the lowest byte first: 10000 is 0x2710 and becomes 10270000.
    EXPECT_EQ(Wire<CSPoint>([](auto& point) {
                  point.x = -1;
                  point.z = 10000;
              }),
              "ffffffff"
              "00000000"
              "10270000");
    EXPECT_EQ(Wire<CSMiniMapEventReq>([](auto& ping) {
                  ping.chEvent = static_cast<int8_t>(CSMiniMapEvent::MINIMAPEVENT_ATTACK);
                  ping.stTargetPos = {{}, 1, 2, 3};
                  ping.bIsShowEffect = 1;
              }),
              "03"
              "010000000200000003000000"
              "000001");
    // Texts start with a length that includes their closing zero, so 10 characters give 0b and 32
    // give 21.
    EXPECT_EQ(Wire<CSBattleLoginReq>([](auto& login) {
                  login.szAccessToken = "tokentoken";
                  login.iPlayerID = 7;
                  login.chLoginType = 1;
                  login.szProtocolMd5 = "0123456789abcdef0123456789abcdef";
              }),
              "0b000000746f6b656e746f6b656e00"
              "07000000"
              "00000000"
              "0100"
              "210000003031323334353637383961626364656630313233343536373839616263646566"
              "00");
    EXPECT_EQ(Wire<CSCheckMgrSvrNewBattleNotity>([](auto& battle) {
                  battle.iBsRoomID = 7;
                  battle.ullBattleID = 123456789;
                  battle.bNeedCheck = 1;
                  battle.dwFrames = 3000;
              }),
              "07000000"
              "15cd5b0700000000"
              "01"
              "b80b0000");
}

TEST(BattleMessages, TruncateDigestAtItsFirstZeroByte) {
    // The length is passed because the text would otherwise end at the zero byte in the middle.
    const std::string digest("\x01\x02\x03\x04\x00\x06\x07\x08\x09\x0a\x0b\x0c\x0d\x0e\x0f\x10",
                             16);
    CSDumpInfo info;
    info.iFrame = 9;
    info.iLength = 16;
    info.szDumpInfo = digest;
    // iLength is still 16 (10 in hex), while the text shrinks to four bytes and a closing zero.
    EXPECT_EQ(Hex(Packed(info)),
              "09000000"
              "00000000"
              "0100000000"
              "10000000"
              "050000000102030400");
}

/// Both ends of the range: a new record, and one whose texts are as long as possible.
TEST(BattleMessages, HaveTheExpectedPackedSizes) {
    const std::string longest(63, 'x');
    BattleReplaysHeader header;
    EXPECT_EQ(Packed(header).size(), 2541u);
    BattleCreateParams& battle = header.stBattleCreateParams;
    EXPECT_EQ(Packed(battle).size(), 2457u);
    header.szGameVersion = battle.szGameVersion = longest;
    for (BattleTeamCreateParams& team : battle.astTeamStateParams) team.szPlayName = longest;
    // Longer by 378 bytes, which is six texts of 63: the version and the players' names. The
    // header adds one more for its own version, 441 in total.
    EXPECT_EQ(Packed(battle).size(), 2835u);
    EXPECT_EQ(Packed(header).size(), 2982u);

    EXPECT_EQ(Packed(CSStatisticsBattle()).size(), 1044u);
    CSGameReStartRsp restart;
    EXPECT_EQ(Packed(restart).size(), 25u);
    restart.iFrameDataBuffSize = BattleProtocolMacros::MAX_BATTLEFRAMECMDARRAY_MAXSIZE;
    EXPECT_EQ(Packed(restart).size(), 8121u);
    // One above the maximum must be refused instead of reading past the buffer.
    ++restart.iFrameDataBuffSize;
    EXPECT_EQ(PackResult(restart), VornError::VORN_ERR_REFER_SURPASS_COUNT);
}

}  // namespace
}  // namespace BattleProtocol
