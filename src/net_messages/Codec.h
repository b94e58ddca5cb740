#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "net_messages/Message.h"

// Messages to bytes and back, in the protocol-buffer format. One procedure serves all of them by
// walking their field tables.
//
//     proto::C2sPingReq ping;
//     ping.PingTime = 5000;
//     proto::Encode(ping, head.Data);
//     head.MsgID = ping.Info.id;

namespace proto {

/// Replaces `bytes`, which keeps its memory: who holds on to it sends without allocating.
void Encode(const Message& message, const MessageInfo& info, std::string& bytes);

template <class T>
void Encode(const T& message, std::string& bytes) {
    Encode(message, T::Info, bytes);
}

/// Adds to what the message holds. False when the bytes are damaged; it then holds a part of them.
/// Required fields that are missing keep their zero.
bool Merge(std::string_view bytes, const MessageInfo& info, Message& message);

template <class T>
bool Decode(std::string_view bytes, T& message) {
    message = {};
    return Merge(bytes, T::Info, message);
}

/// A message of its own for whoever wants to keep it, or a part of it:
/// `std::shared_ptr<const proto::ShopItem>(message, &message->items[i])`. None when the bytes are
/// damaged.
std::shared_ptr<Message> Decode(std::string_view bytes, const MessageInfo& info);

/// None when no message has this id.
const MessageInfo* FindMessage(int32_t id);

}  // namespace proto
