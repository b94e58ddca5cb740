/*
 * Runs a two-part colour fade over the screen and adapts a camera to small screens. FixedStep()
 * advances the time and computes the colour, which Paint() then draws over the whole screen.
 * Enabled() rewinds the time, so switching the component on again replays both fades.
 */
#include "ui_framework/effects/CameraFade.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Painter.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

using engine::Screen;

void CameraFade::Describe(engine::Fields& f) {
    f("cStart", &CameraFade::cStart);
    f("cEnd", &CameraFade::cEnd);
    f("fTime", &CameraFade::fTime);
    f("cStart2", &CameraFade::cStart2);
    f("cEnd2", &CameraFade::cEnd2);
    f("fTime2", &CameraFade::fTime2);
}

void CameraFade::FixedStep() {
    const auto between = [](engine::Colour from, engine::Colour to, float time, float length) {
        // A fade of length 0 jumps straight to its end colour, which also avoids a division by
        // zero.
        return from + (to - from) * (length > 0 ? std::clamp(time / length, 0.0f, 1.0f) : 1);
    };
    // Judged before the step is added, so the step that crosses fTime is clamped and ends exactly
    // on cEnd.
    const bool isFirst = fTime > fStartTime;
    fStartTime += engine::Clock::kFixedStep;
    m_Colour = isFirst ? between(cStart, cEnd, fStartTime, fTime)
                       : between(cStart2, cEnd2, fStartTime - fTime, fTime2);
    if (fStartTime > fTime + fTime2) SetOn(false);
}

void CameraFade::Paint(engine::Painter& painter) {
    painter.Box({0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())},
                m_Colour);
}

void CameraScale::Created() {
    constexpr float kWidth = 1136, kHeight = 640;  // of the design
    constexpr float kNarrow = 1.775f;
    // Turns a full angle in degrees into half of it in radians; dividing by it reverses this.
    constexpr float kHalfDegree = std::numbers::pi_v<float> / 360;
    auto* camera = Owner()->Get<engine::Camera>();
    const auto width = static_cast<float>(Screen::Width());
    const auto height = static_cast<float>(Screen::Height());
    const bool isNarrow = width / height < kNarrow;
    if (!camera || width > (isNarrow ? kWidth - 1 : kWidth)) return;
    // The tangent of the half angle grows by this ratio. At 960 x 640 it is 1136 / 960 = 1.183, so
    // 60 degrees become about 68.7.
    const float ratio =
        isNarrow ? height / (width * kHeight / kWidth) : width / (height * kWidth / kHeight);
    camera->fieldOfView =
        std::atan(ratio * std::tan(camera->fieldOfView * kHalfDegree)) / kHalfDegree;
}
