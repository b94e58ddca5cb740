#include <lzo/lzo1x.h>

#include <algorithm>
#include <vector>

#include "net/NetMgr.h"

// This function has a source and an object file of its own, so that only programs that call it are
// linked with LZO, whose licence is the GPL. So far the client does not call it.
void NetMgr::SendBattleLzo(BattleMsgID msgId, const VornRecordInterface& request) {
    constexpr size_t kMaxGrowth = kMaxRequestSize / 16 + 64 + 3;  // for incompressible data
    uint8_t packet[kMaxRequestSize];
    const Kcp::Bytes message =
        Pack(packet, msgId, request, "PacketAndSendBattleLzopackerror:{0},msgId:{1}");
    if (message.empty()) return;
    const Kcp::Bytes record = message.subspan(kMsgIdSize);
    std::vector<uint8_t> compressed(kMaxRequestSize + kMaxGrowth), memory(LZO1X_1_MEM_COMPRESS);
    std::copy_n(packet, kMsgIdSize, compressed.begin());
    lzo_uint size = 0;
    lzo1x_1_compress(record.data(), record.size(), compressed.data() + kMsgIdSize, &size,
                     memory.data());
    m_stBattleConnHandler.Send(Kcp::Bytes(compressed).first(kMsgIdSize + size));
}
