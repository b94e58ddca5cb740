#pragma once

#include "base/LogicVector3.h"

namespace MOBA {

/// A rectangle on the ground around `center`, `height` long along `faceTo` and `width` wide across
/// it. Use it to test many points, and MathUtils::InRect() for a single one.
class RotatedRect {
  public:
    RotatedRect(const LogicVector3& center, const LogicVector3& faceTo, int width, int height);

    /// True when `target` is inside, seen from above.
    bool Contains(const LogicVector3& target) const;

  private:
    struct Corner {
        int x, z;
    };
    Corner m_Corners[4];
};

}  // namespace MOBA
