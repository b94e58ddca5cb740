#pragma once

#include <vector>

#include "ui_framework/messages/UILogicMsgIDDef.h"

namespace UI {

/// Sends messages to code outside windows, at once. Remove every listener before its owner is
/// destroyed; removing a missing one has no effect.
class UIMessager {
  public:
    template <class... Args>
    static void AddListener(UIMessage<Args...> message,
                            typename UIMessage<Args...>::Handler handler) {
        eventTable.Add(message, std::move(handler));
    }
    template <class... Args>
    static void RemoveListener(UIMessage<Args...> message,
                               const typename UIMessage<Args...>::Handler& handler) {
        eventTable.Remove(message, handler);
    }
    template <class... Args>
    static void Broadcast(UIMessage<Args...> message, UIMessageArg<Args>... args) {
        eventTable.Run(message, args...);
    }

    /// Keeps the listeners of a message through Cleanup(), which removes all others.
    template <class... Args>
    static void MarkAsPermanent(UIMessage<Args...> message) {
        permanentMessages.push_back(message.id);
    }
    static void Cleanup() { eventTable.ClearExcept(permanentMessages); }

  private:
    static inline UIMessageTable eventTable;
    static inline std::vector<int32_t> permanentMessages;
};

}  // namespace UI
