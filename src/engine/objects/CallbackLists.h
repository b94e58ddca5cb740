#pragma once

namespace engine {

class Component;

/// Lists of the components that override a per-frame callback, one for each of these callbacks.
/// Listeners() returns them.
class CallbackLists {
  public:
    static void Enter(Component& component);  // when enabled
    static void Leave(Component& component);  // when disabled; the next Clean() removes it
    static void RunFirstFrames();
    /// Removes disabled components. Call it before their memory is freed, but not while a list is
    /// being iterated.
    static void Clean();
};

}  // namespace engine
