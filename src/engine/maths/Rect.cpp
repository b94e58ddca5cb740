/*
 * Cuts rectangles to their common part and grows boxes around points, working on opposite corners
 * and converting back to the stored form.
 */
#include "engine/maths/Rect.h"

#include <algorithm>

namespace engine {

Rect Rect::Intersection(const Rect& b) const {
    const float left = std::max(x, b.x), bottom = std::max(y, b.y);
    // The size stops at 0 when the two do not meet: spans 0 to 2 and 5 to 6 give left 5 and width
    // 0.
    return {left, bottom, std::max(0.0f, std::min(Right(), b.Right()) - left),
            std::max(0.0f, std::min(Top(), b.Top()) - bottom)};
}

void Bounds::Include(Vec3 point) {
    const Vec3 low = Min(), high = Max();
    const Vec3 minCorner(std::min(low.x, point.x), std::min(low.y, point.y),
                         std::min(low.z, point.z));
    const Vec3 maxCorner(std::max(high.x, point.x), std::max(high.y, point.y),
                         std::max(high.z, point.z));
    centre = (minCorner + maxCorner) / 2;
    extents = (maxCorner - minCorner) / 2;
}

}  // namespace engine
