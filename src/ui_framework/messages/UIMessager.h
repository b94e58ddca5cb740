#pragma once

#include <vector>

#include "ui_framework/messages/UILogicMsgIDDef.h"

namespace UI {

/// Tells code that is no window what has happened, at once. Whoever adds a listener removes it
/// again before it ends; removing one that is not there does no harm.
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
    static void Broadcast(UIMessage<Args...> message, UICarried<Args>... args) {
        eventTable.Run(message, args...);
    }

    /// Keeps the listeners of a message through Cleanup(), which forgets all others.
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
