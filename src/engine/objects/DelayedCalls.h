#pragma once

namespace engine {

/// What Component::CallLater has put off.
class DelayedCalls {
  public:
    static void Run();
};

}  // namespace engine
