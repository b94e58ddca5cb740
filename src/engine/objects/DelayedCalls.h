#pragma once

namespace engine {

/// The pending calls of Component::CallLater().
class DelayedCalls {
  public:
    static void Run();
};

}  // namespace engine
