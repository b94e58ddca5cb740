#pragma once

#include <string>
#include <utility>

// All messages between the client and the logic server are structs with plain fields, generated
// from the *.messages files in this folder. Codec.h encodes and decodes them; see docs/messages.md.

namespace proto {

namespace client {}
namespace server {}

// So that `proto::S2cLoginRsp` is enough. One name is not unique: the record of the server messages
// is proto::server::AvatarSkinInfo, and proto::AvatarSkinInfo is another one.
using namespace client;
using namespace server;

struct MessageInfo;

/// The layout of every Nested<T>, for code that does not know T.
struct NestedSlot {
    void* value = nullptr;
};

/// An optional value, such as a record within a message. Reading an absent value returns a shared
/// empty one; use Mutable() for writing. Copies are deep.
template <class T>
class Nested : NestedSlot {
  public:
    Nested() = default;
    Nested(T record) { value = new T(std::move(record)); }
    Nested(const Nested& other) { value = other.value ? new T(*other) : nullptr; }
    Nested(Nested&& other) noexcept { std::swap(value, other.value); }
    Nested& operator=(Nested other) noexcept {
        std::swap(value, other.value);
        return *this;
    }
    ~Nested() { delete static_cast<T*>(value); }

    explicit operator bool() const { return value; }
    const T& operator*() const { return value ? *static_cast<const T*>(value) : Empty(); }
    const T* operator->() const { return &**this; }

    /// Returns the value for writing. Creates it if it is absent.
    T& Mutable() {
        if (!value) value = new T;
        return *static_cast<T*>(value);
    }

  private:
    static const T& Empty() {
        static const T empty;
        return empty;
    }
};

/// Base class of all messages and of the records in them.
struct Message {
    /// Fields that this client does not know, sent by a newer server. Kept as raw bytes and written
    /// back when the message is encoded.
    Nested<std::string> unknownFields;
};

}  // namespace proto
