#pragma once

#include "engine/maths/Rotation.h"

namespace engine {

/// How the player holds the device. Those that stand on a desk are never turned.
class Gyroscope {
  public:
    static Rotation Attitude() { return s_Attitude; }
    /// For tests.
    static void SetAttitude(Rotation attitude) { s_Attitude = attitude; }

  private:
    static inline Rotation s_Attitude;
};

}  // namespace engine
