#pragma once

#include <memory>
#include <type_traits>
#include <utility>

namespace engine {

template <class Signature>
class Callback;

/// A function and what it is called on. Unlike std::function it can be compared, so that a
/// listener can be taken off a list again. An empty one may be called: it does nothing and
/// answers the default value.
///
///     button->onClick.Add(Callback<void()>::Of<&Shop::Buy>(this));
///     button->onClick.Add([this] { Buy(); });   // equal only to copies of itself
template <class Result, class... Args>
class Callback<Result(Args...)> {
  public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class Function>
    requires(!std::is_same_v<std::remove_cvref_t<Function>, Callback> &&
             std::is_invocable_r_v<Result, std::decay_t<Function>&, Args...>)
        Callback(Function&& function) {
        using Kept = std::decay_t<Function>;
        auto kept = std::make_shared<Kept>(std::forward<Function>(function));
        m_Target = kept.get();
        m_Kept = std::move(kept);
        m_Call = [](void* target, Args... args) -> Result {
            return static_cast<Result>((*static_cast<Kept*>(target))(std::forward<Args>(args)...));
        };
    }

    template <auto Method, class Target>
    static Callback Of(Target* target) {
        Callback callback;
        callback.m_Target = const_cast<std::remove_const_t<Target>*>(target);
        callback.m_Call = [](void* receiver, Args... args) -> Result {
            return (static_cast<Target*>(receiver)->*Method)(std::forward<Args>(args)...);
        };
        return callback;
    }

    template <auto Function>
    static Callback Of() {
        Callback callback;
        callback.m_Call = [](void*, Args... args) -> Result {
            return Function(std::forward<Args>(args)...);
        };
        return callback;
    }

    explicit operator bool() const { return m_Call != nullptr; }

    Result operator()(Args... args) const {
        if (!m_Call) return Result();
        const auto alive = m_Kept;  // the callback may be replaced while it runs
        return m_Call(m_Target, std::forward<Args>(args)...);
    }

    friend bool operator==(const Callback& a, const Callback& b) {
        return a.m_Call == b.m_Call && a.m_Target == b.m_Target;
    }

  private:
    using Call = Result (*)(void*, Args...);

    Call m_Call = nullptr;
    void* m_Target = nullptr;
    std::shared_ptr<void> m_Kept;
};

}  // namespace engine
