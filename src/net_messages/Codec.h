#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "net_messages/Message.h"

// Encodes messages in the protocol-buffer format and decodes them. The same code handles all
// messages, using their field tables.
//
//     proto::C2sPingReq ping;
//     ping.PingTime = 5000;
//     proto::Encode(ping, head.Data);
//     head.MsgID = ping.Info.id;

namespace proto {

/// Overwrites `bytes` but keeps its memory: callers that reuse the string need not allocate.
void Encode(const Message& message, const MessageInfo& info, std::string& bytes);

template <class T>
void Encode(const T& message, std::string& bytes) {
    Encode(message, T::Info, bytes);
}

/// Adds the decoded fields to `message`. False when the bytes are damaged; the message is then
/// partly filled. Missing required fields keep their default of zero.
bool Merge(std::string_view bytes, const MessageInfo& info, Message& message);

template <class T>
bool Decode(std::string_view bytes, T& message) {
    message = {};
    return Merge(bytes, T::Info, message);
}

/// Creates a new message, which callers can keep as a whole or in part:
/// `std::shared_ptr<const proto::ShopItem>(message, &message->items[i])`. Null when the bytes are
/// damaged.
std::shared_ptr<Message> Decode(std::string_view bytes, const MessageInfo& info);

/// Null when no message has this id.
const MessageInfo* FindMessage(int32_t id);

}  // namespace proto
