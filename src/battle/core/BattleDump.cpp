#include "battle/core/BattleDump.h"

#include "battle/core/Battle.h"
#include "battle/core/BattleNetInterface.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"

namespace {

/// Writes bytes below 16 as one digit, as the servers' logs do.
std::string ShortHex(std::span<const uint8_t> bytes) {
    constexpr char kDigits[] = "0123456789abcdef";
    std::string text;
    for (const uint8_t byte : bytes) {
        if (byte >= 16) text += kDigits[byte / 16];
        text += kDigits[byte % 16];
    }
    return text;
}

}  // namespace

void PVPBattleDump::SetNetPacketProto(int frame, std::span<const uint8_t> packet) {
    protoFrame = frame;
    proto_Md5 = Md5(packet);
}

void PVPBattleDump::SendDumpInfo(int frame, std::span<const uint8_t> dump_Md5) {
    if (dump_Md5.size() != m_lastMd5.size()) return;
    m_lastFrame = frame;
    std::ranges::copy(dump_Md5, m_lastMd5.begin());
    if (m_bServerReplay) return;
    BattleNetInterface::Instance().SendDumpInfo(frame, m_lastMd5, GetProtoMd5());
}

std::span<const uint8_t> PVPBattleDump::GetProtoMd5() const {
    if (protoFrame != m_lastFrame) return {};
    return proto_Md5;
}

void PVPBattleDump::OutputLastDumpInfoMd5() {
    LogUtils::Log(Format("[OutputLastDumpInfoMd5]{0},{1},{2}", m_Battle->GetBattleID(), m_lastFrame,
                         ShortHex(m_lastMd5)),
                  true);
}
