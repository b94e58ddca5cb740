#pragma once

#include <cstddef>
#include <cstdint>
#include <stdexcept>
#include <string_view>  // std::hash
#include <type_traits>

namespace engine {

/// Thrown when a Ref that is null is dereferenced: its target was destroyed, or it never had one.
/// The frame loop catches exceptions around every callback, so a forgotten check ends one callback
/// and not the game.
class DeadReference : public std::runtime_error {
  public:
    DeadReference() : std::runtime_error("a destroyed object was used") {}
};

/// Base class of everything a Ref can point to. Occupies a slot from construction until Die().
class Referable {
  public:
    Referable();
    virtual ~Referable();
    Referable(const Referable&) = delete;
    Referable& operator=(const Referable&) = delete;

    bool IsAlive() const { return m_Alive; }

  protected:
    /// Makes all Refs to this object null. The memory is kept until the frame ends.
    void Die();

  private:
    template <class>
    friend class Ref;
    friend class AnyRef;

    uint32_t m_Slot;
    uint32_t m_Generation;
    bool m_Alive = true;
};

/// The part of a Ref that does not depend on its type.
class AnyRef {
  public:
    AnyRef() = default;
    explicit AnyRef(const Referable* target)
        : m_Slot(target && target->m_Alive ? target->m_Slot : 0),
          m_Generation(target && target->m_Alive ? target->m_Generation : 0) {}

    Referable* Target() const;
    explicit operator bool() const { return Target() != nullptr; }

    bool operator==(const AnyRef& other) const { return Target() == other.Target(); }
    size_t Hash() const { return (size_t{m_Generation} << 32) | m_Slot; }

  protected:
    uint32_t m_Slot = 0;  // slot 0 is never used
    uint32_t m_Generation = 0;
};

/// Points to an object, component or asset owned by the engine, and becomes null when the target is
/// destroyed. Use it for fields; pass plain pointers in calls.
template <class T>
class Ref : public AnyRef {
  public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : AnyRef(target), m_Target(target) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : Ref(other.Get()) {}

    /// Null when there never was a target or it has been destroyed.
    T* Get() const { return Target() ? m_Target : nullptr; }
    operator T*() const { return Get(); }  // also makes `ref == pointer` and `if (ref)` work
    T* operator->() const {
        T* target = Get();
        if (!target) throw DeadReference();
        return target;
    }
    T& operator*() const { return *operator->(); }

  private:
    T* m_Target = nullptr;
};

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& ref) const { return ref.Hash(); }
};
