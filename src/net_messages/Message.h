#pragma once

#include <string>
#include <utility>

// Everything the client and the logic server say to each other is a struct with plain fields, made
// from the *.messages files of this folder. Codec.h turns them into bytes and back; see
// docs/messages.md.

namespace proto {

namespace client {}
namespace server {}

// Names are unique but for one, so `proto::S2cLoginRsp` will do. Where two are called the same
// (AvatarSkinInfo), the record of the server's messages needs its whole name.
using namespace client;
using namespace server;

struct MessageInfo;

/// What a Nested<T> is to code that doesn't know T.
struct NestedSlot {
    void* value = nullptr;
};

/// A value that need not be there, such as a record within a message. Reading an absent one gives
/// the shared empty one; writing goes through Make(). Copies are deep.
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

    /// To write to; there from now on.
    T& Make() {
        if (!value) value = new T;
        return *static_cast<T*>(value);
    }

  private:
    static const T& Empty() {
        static const T empty;
        return empty;
    }
};

/// The base of all messages, and of the records in them.
struct Message {
    /// Fields that a newer server sent and this client doesn't know, as they came. They are
    /// written back when the message is.
    Nested<std::string> unknownFields;
};

}  // namespace proto
