#pragma once

#include <cstdint>
#include <span>

/// Reacts to what the battle server says. Each kind of message is read into a record of its own,
/// over the one before it: a handler takes what it needs before it returns.
class NetRecvBattleMsgHandler {
  public:
    /// `body` without its head. One that nobody knows, or that is damaged, is logged and dropped.
    static void OnMessage(int msgID, std::span<const uint8_t> body);
};
