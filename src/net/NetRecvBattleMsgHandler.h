#pragma once

#include <cstdint>
#include <span>

/// Handles the messages of the battle server. All messages of one kind are decoded into the same
/// record, so a handler must copy what it needs before it returns.
class NetRecvBattleMsgHandler {
  public:
    /// `body`: the message without its header. Unknown and damaged messages are logged and dropped.
    static void OnMessage(int msgID, std::span<const uint8_t> body);
};
