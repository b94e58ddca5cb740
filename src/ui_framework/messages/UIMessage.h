#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/objects/Callbacks.h"
#include "engine_core/Event.h"

/// How an argument of a message travels: records by reference, numbers and pointers as they are.
template <class T>
using UICarried = std::conditional_t<std::is_class_v<T>, const T&, T>;

/// The number of a message and what it carries. Sender and handler name the same constant, so one
/// that gives or takes something else does not compile.
template <class... Args>
struct UIMessage {
    using Handler = engine::Callback<void(UICarried<Args>...)>;
    int32_t id;
};

/// Handlers by message: those of one window, or those of UI::UIMessager. They may add and remove
/// handlers while they run, and the table may end meanwhile.
class UIMessageTable {
  public:
    template <class... Args>
    void Add(UIMessage<Args...> message, typename UIMessage<Args...>::Handler handler) {
        std::shared_ptr<void>& entry = m_Handlers[message.id];
        if (!entry) entry = std::make_shared<Handlers<Args...>>();
        static_cast<Handlers<Args...>*>(entry.get())->Add(std::move(handler));
    }
    /// Harmless when it was never added.
    template <class... Args>
    void Remove(UIMessage<Args...> message, const typename UIMessage<Args...>::Handler& handler) {
        const auto entry = m_Handlers.find(message.id);
        if (entry != m_Handlers.end())
            static_cast<Handlers<Args...>*>(entry->second.get())->Remove(handler);
    }
    template <class... Args>
    void Run(UIMessage<Args...> message, UICarried<Args>... args) const {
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
    using Handlers = engine::Event<UICarried<Args>...>;

    /// Every number stands for one list of arguments, and so for one kind of Handlers.
    std::unordered_map<int32_t, std::shared_ptr<void>> m_Handlers;
};
