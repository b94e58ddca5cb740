#pragma once

#include <exception>

/// Hears of every exception that a callback let out. What failed is given up and the game goes on,
/// so the player is told.
class ExceptionMgr {
  public:
    static void ThrowException(const std::exception& e);
};
