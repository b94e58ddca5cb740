/*
 * Builds up a mapping of texture coordinates step by step; each change applies to the result of
 * those before it, so their order matters.
 */
#include "engine/drawing/UvTransform.h"

#include <cmath>

#include "engine/maths/Maths.h"

namespace engine {

constexpr Vec2 kMiddle{0.5f, 0.5f};

void UvTransform::Scale(Vec2 by) {
    for (Vec2* side : {&across, &up, &start}) *side = {side->x * by.x, side->y * by.y};
}

void UvTransform::ScaleFromMiddle(float by) {
    Scale({by, by});
    // Brings the middle back: scaled by 2, 0.5 becomes 1, and moving by -0.5 restores it.
    Move(kMiddle * (1 - by));
}

void UvTransform::Rotate(float degrees) {
    const float angle = degrees * kDegreesToRadians, sine = std::sin(angle),
                cosine = std::cos(angle);
    const auto turned = [&](Vec2 v) {
        return Vec2(cosine * v.x - sine * v.y, sine * v.x + cosine * v.y);
    };
    across = turned(across);
    up = turned(up);
    start = turned(start - kMiddle) + kMiddle;
}

void UvTransform::Fit(Vec4 offsetAndScale) {
    // Scaling after the move would scale the offset too.
    Scale({offsetAndScale.z, offsetAndScale.w});
    Move({offsetAndScale.x, offsetAndScale.y});
}

}  // namespace engine
