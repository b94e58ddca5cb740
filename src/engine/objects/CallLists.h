#pragma once

namespace engine {

class Component;

/// One list for each callback that runs every frame, holding only the components that override
/// it. They are walked by Listeners().
class CallLists {
  public:
    static void Enter(Component& component);  // it was enabled
    static void Leave(Component& component);  // or disabled: dropped by the next Clean()
    static void RunFirstFrames();
    /// Not while a list is walked, and before any memory is given back.
    static void Clean();
};

}  // namespace engine
