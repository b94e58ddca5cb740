/*
 * Fits objects to screens whose shape or size differs from the 1136 x 640 design. Two of the
 * components work in each frame and so follow later changes of the screen or the parent; the other
 * three correct their grid or scale once, in the first frame. The scaling ones multiply the scale
 * the object already has, so a second run would apply the factor twice.
 */
#include "ui_framework/adapt/AdaptSize.h"

#include "engine/canvas/Canvas.h"
#include "engine/device/Screen.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"

namespace {

constexpr float kWidth = 1136, kHeight = 640;

float ScreenWidth() {
    return static_cast<float>(engine::Screen::Width());
}

/// Above 1 on screens that are wider in proportion than the design.
float RelativeAspect() {
    // The design itself gives 1; 1024 x 768 gives 1.333 * 640 / 1136 = 0.75.
    return ScreenWidth() / static_cast<float>(engine::Screen::Height()) * kHeight / kWidth;
}

}  // namespace

void AdaptPositionRadio::Describe(engine::Fields& f) {
    f("m_ParentRect", &AdaptPositionRadio::m_ParentRect);
}

void AdaptPositionRadio::Created() {
    m_RegionParentVerticalSize = m_ParentRect->Box()->Size().y;
    m_RegionVerticalLocalPosition = Owner()->LocalPosition();
}

void AdaptPositionRadio::Frame() {
    const float growth = m_ParentRect->Box()->Size().y / m_RegionParentVerticalSize;
    // Scaling starts from the stored position, not the current one, so growth does not add up over
    // the frames. With y = 100, a parent that grows from 640 to 800 gives 125.
    const engine::Vec3& position = m_RegionVerticalLocalPosition;
    Owner()->SetLocalPosition({position.x, position.y * growth, 0});
}

void AdaptHeroItemCount::Describe(engine::Fields& f) {
    f("m_GridLayout", &AdaptHeroItemCount::m_GridLayout);
}

void AdaptHeroItemCount::FirstFrame() {
    if (m_GridLayout->constraint != engine::GridConstraint::FixedColumnCount) return;
    const auto count = static_cast<float>(m_GridLayout->constraintCount);
    // One more column means count + 1 cells with count gaps: 4 columns of 100 with gaps of 10 need
    // 40 + 500 = 540.
    const float needed = m_GridLayout->spacing.x * count + m_GridLayout->cellSize.x * (count + 1);
    if (m_GridLayout->Box()->Size().x >= needed) ++m_GridLayout->constraintCount;
}

void UICanvasScaleFitter::Describe(engine::Fields& f) {
    f("standard_width", &UICanvasScaleFitter::standard_width);
    f("standard_height", &UICanvasScaleFitter::standard_height);
}

void UICanvasScaleFitter::Frame() {
    const float aspect = ScreenWidth() / static_cast<float>(engine::Screen::Height());
    if (auto* scaler = Owner()->Get<engine::CanvasScaler>())
        scaler->match = aspect < standard_width / standard_height ? 0 : 1;
}

void TransformScale::FirstFrame() {
    const float relativeAspect = RelativeAspect();
    const engine::Vec3 scale = Owner()->LocalScale();
    // Both branches shrink: 1024 x 768 by 0.75, and 1136 x 600 by 1 / 1.067 = 0.94.
    if (relativeAspect < 1)
        Owner()->SetLocalScale(scale * relativeAspect);
    else if (ScreenWidth() <= kWidth)
        Owner()->SetLocalScale(scale * (1 / relativeAspect));
}

const engine::EnumNames& NamesOf(enumScaleExtend) {
    static const engine::EnumNames names{{{"One", 0}, {"Two", 1}, {"tree", 2}}};
    return names;
}

void TransformScaleExtend::Describe(engine::Fields& f) {
    f("m_scale", &TransformScaleExtend::m_scale);
}

void TransformScaleExtend::FirstFrame() {
    const float relativeAspect = RelativeAspect();
    const engine::Vec3 scale = Owner()->LocalScale();
    if (relativeAspect < 1) {
        if (m_scale == enumScaleExtend::tree) Owner()->SetLocalScale(scale * (1 / relativeAspect));
    } else if (ScreenWidth() > kWidth) {
        // Except with One, y also takes the scale of x, so a different y scale is lost. At 1600 x
        // 720 the factor is 1.25.
        const float wide = scale.x * relativeAspect;
        Owner()->SetLocalScale({wide, m_scale == enumScaleExtend::One ? scale.y : wide, scale.z});
    }
}
