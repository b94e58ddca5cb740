#pragma once

#include "engine/maths/Rotation.h"

namespace engine {

/// The orientation of the device. Desktop computers have no gyroscope, so it never changes there.
class Gyroscope {
  public:
    static Rotation Attitude() { return s_Attitude; }
    /// For tests.
    static void SetAttitude(Rotation attitude) { s_Attitude = attitude; }

  private:
    static inline Rotation s_Attitude;
};

}  // namespace engine
