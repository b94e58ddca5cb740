#pragma once

#include <exception>

/// Handles every exception that escapes from a callback: logs it and tells the player. The failed
/// callback is abandoned, and the game goes on.
class ExceptionMgr {
  public:
    static void ThrowException(const std::exception& e);
};
