#pragma once

#include <cstddef>
#include <memory>
#include <type_traits>
#include <utility>

namespace engine {

template <class Signature>
class Callback;

/// The part of a Callback that does not depend on its signature.
class AnyCallback {
  public:
    explicit operator bool() const { return m_Call != nullptr; }
    friend bool operator==(const AnyCallback& a, const AnyCallback& b) {
        return a.m_Call == b.m_Call && a.m_Target == b.m_Target;
    }

  private:
    template <class>
    friend class Callback;

    /// Copies a trivially copyable function object, as most are. A single non-template function for
    /// all of them keeps compile times down.
    static std::shared_ptr<void> Copy(const void* function, size_t size);

    void (*m_Call)() = nullptr;  // cast back to Call, which takes the target and the arguments
    void* m_Target = nullptr;
    std::shared_ptr<void> m_Functor;
};

/// A function and the object it is called on. Unlike std::function, callbacks can be compared, so a
/// listener can be removed from a list again. Calling an empty one does nothing and returns the
/// default value.
///
///     button->onClick.Add(Callback<void()>::Of<&Shop::Buy>(this));
///     button->onClick.Add([this] { Buy(); });   // equal only to copies of itself
template <class Result, class... Args>
class Callback<Result(Args...)> : public AnyCallback {
  public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class Function>
    requires(!std::is_same_v<std::remove_cvref_t<Function>, Callback> &&
             std::is_invocable_r_v<Result, std::decay_t<Function>&, Args...>)
        Callback(Function&& function) {
        using Functor = std::decay_t<Function>;
        if constexpr (std::is_trivially_copyable_v<Functor> &&
                      alignof(Functor) <= alignof(std::max_align_t)) {
            const Functor functor(std::forward<Function>(function));
            m_Functor = Copy(&functor, sizeof functor);
        } else {
            m_Functor = std::make_shared<Functor>(std::forward<Function>(function));
        }
        m_Target = m_Functor.get();
        Set([](void* target, Args... args) -> Result {
            return static_cast<Result>(
                (*static_cast<Functor*>(target))(std::forward<Args>(args)...));
        });
    }

    template <auto Method, class Target>
    static Callback Of(Target* target) {
        Callback callback;
        callback.m_Target = const_cast<std::remove_const_t<Target>*>(target);
        callback.Set([](void* receiver, Args... args) -> Result {
            return (static_cast<Target*>(receiver)->*Method)(std::forward<Args>(args)...);
        });
        return callback;
    }

    template <auto Function>
    static Callback Of() {
        Callback callback;
        callback.Set(
            [](void*, Args... args) -> Result { return Function(std::forward<Args>(args)...); });
        return callback;
    }

    friend bool operator==(const Callback& a, const Callback& b) {
        return static_cast<const AnyCallback&>(a) == static_cast<const AnyCallback&>(b);
    }

    Result operator()(Args... args) const {
        if (!m_Call) return Result();
        const auto alive = m_Functor;  // the callback may be replaced while it runs
        return reinterpret_cast<Call*>(m_Call)(m_Target, std::forward<Args>(args)...);
    }

  private:
    template <class...>
    friend class Event;
    explicit Callback(const AnyCallback& callback) : AnyCallback(callback) {}

    using Call = Result(void*, Args...);
    void Set(Call* call) { m_Call = reinterpret_cast<void (*)()>(call); }
};

}  // namespace engine
