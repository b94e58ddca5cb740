#pragma once

#include "base/TList.h"
#include "engine_core/Callback.h"

namespace MOBA {

/// Callbacks that are called together, in the order in which they were added. A callback added
/// during Do() is first called by the next Do(). A callback removed during Do() is not called any
/// more, as its receiver may be gone.
template <class... Args>
class TDelegateHandler {
  public:
    using Handler = engine::Callback<void(Args...)>;

    /// Changes the handler itself: `onHit + callback;` is enough. Empty callbacks are ignored.
    friend TDelegateHandler& operator+(TDelegateHandler& handler, const Handler& callback) {
        if (callback) handler.m_Handlers.Add(callback);
        return handler;
    }
    /// Removes the first equal callback.
    friend TDelegateHandler& operator-(TDelegateHandler& handler, const Handler& callback) {
        handler.m_Handlers.Remove(callback);
        return handler;
    }

    void Do(Args... args) {
        if (m_Handlers.Count() == 0) return;
        m_DoHandlers.Clear();
        for (const Handler& callback : m_Handlers) m_DoHandlers.Add(callback);
        for (Handler callback : m_DoHandlers)
            if (m_Handlers.Contains(callback)) callback(args...);
    }
    void Clear() {
        m_Handlers.Clear();
        m_DoHandlers.Clear();
    }

  private:
    TList<Handler> m_Handlers;
    TList<Handler> m_DoHandlers;  ///< copy for the running Do(); a member to spare its allocation
};

}  // namespace MOBA
