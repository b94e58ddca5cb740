#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/objects/Callbacks.h"
#include "engine_core/Event.h"

/// How an argument of a message is passed: classes by reference, numbers and pointers by value.
template <class T>
using UIMessageArg = std::conditional_t<std::is_class_v<T>, const T&, T>;

/// The number of a message and the types of its arguments. Sender and handler use the same
/// constant, so mismatched arguments do not compile.
template <class... Args>
struct UIMessage {
    using Handler = engine::Callback<void(UIMessageArg<Args>...)>;
    int32_t id;
};

/// The message handlers of one window or of UI::UIMessager. While they run, handlers may add and
/// remove others, and even destroy the table.
class UIMessageTable {
  public:
    template <class... Args>
    void Add(UIMessage<Args...> message, typename UIMessage<Args...>::Handler handler) {
        std::shared_ptr<void>& entry = m_Handlers[message.id];
        if (!entry) entry = std::make_shared<Handlers<Args...>>();
        static_cast<Handlers<Args...>*>(entry.get())->Add(std::move(handler));
    }
    /// Has no effect if the handler was never added.
    template <class... Args>
    void Remove(UIMessage<Args...> message, const typename UIMessage<Args...>::Handler& handler) {
        const auto entry = m_Handlers.find(message.id);
        if (entry != m_Handlers.end())
            static_cast<Handlers<Args...>*>(entry->second.get())->Remove(handler);
    }
    template <class... Args>
    void Run(UIMessage<Args...> message, UIMessageArg<Args>... args) const {
        const auto entry = m_Handlers.find(message.id);
        if (entry == m_Handlers.end()) return;
        const auto handlers = std::static_pointer_cast<Handlers<Args...>>(entry->second);
        handlers->ForEach([&](const auto& handler) { engine::Guarded([&] { handler(args...); }); });
    }
    void ClearExcept(const std::vector<int32_t>& messages) {
        std::erase_if(m_Handlers, [&](const auto& entry) {
            return std::find(messages.begin(), messages.end(), entry.first) == messages.end();
        });
    }
    void Clear() { m_Handlers.clear(); }

  private:
    template <class... Args>
    using Handlers = engine::Event<UIMessageArg<Args>...>;

    /// Each message number has one list of arguments, and so one type of Handlers.
    std::unordered_map<int32_t, std::shared_ptr<void>> m_Handlers;
};
