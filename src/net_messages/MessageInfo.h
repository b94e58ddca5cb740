#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

#include "net_messages/Message.h"

// The generated description of each message: its name, id and field table.

namespace proto {

struct MessageField {
    enum Kind : uint8_t {
        Int32,
        Int64,
        Bool,
        Float,
        Text,
        Record,
        Int32List,
        BoolList,
        TextList,
        RecordList,
    };

    uint16_t tag;
    Kind kind;
    /// Required fields are always written, others only if not zero, and lists once per element.
    bool isRequired;
    uint32_t offset;
    const MessageInfo* record = nullptr;
};

struct MessageInfo {
    const char* name;
    /// 0 for records that are only sent within messages.
    int32_t id;
    /// In ascending order of tag.
    std::span<const MessageField> fields;

    Message* (*create)();
    void (*destroy)(void* message);

    /// Set only for messages that occur in lists: the element size in bytes, and access to a
    /// std::vector of them.
    size_t stride = 0;
    Message* (*append)(void* list) = nullptr;
    std::span<const std::byte> (*elements)(const void* list) = nullptr;
};

/// All messages: first those without an id, then the others in ascending order of id.
std::span<const MessageInfo* const> AllMessages();

template <class T>
constexpr MessageInfo SingleMessage(const char* name, int32_t id,
                                    std::span<const MessageField> fields) {
    return {
        .name = name,
        .id = id,
        .fields = fields,
        .create = []() -> Message* { return new T; },
        .destroy = [](void* message) { delete static_cast<T*>(message); },
    };
}

template <class T>
constexpr MessageInfo ListedMessage(const char* name, int32_t id,
                                    std::span<const MessageField> fields) {
    MessageInfo info = SingleMessage<T>(name, id, fields);
    info.stride = sizeof(T);
    info.append = [](void* list) -> Message* {
        return &static_cast<std::vector<T>*>(list)->emplace_back();
    };
    info.elements = [](const void* list) {
        return std::as_bytes(std::span(*static_cast<const std::vector<T>*>(list)));
    };
    return info;
}

}  // namespace proto
