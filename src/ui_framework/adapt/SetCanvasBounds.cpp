/*
 * Turns margins given in screen pixels into a usable area and into canvas offsets for panels. The
 * margins are shared static state: GetSafeArea() may overwrite m_iWith, and GetWith() reads it
 * afterwards, so the order of these calls matters.
 */
#include "ui_framework/adapt/SetCanvasBounds.h"

#include "engine/canvas/RectTransform.h"
#include "engine/device/Screen.h"
#include "engine/objects/Object.h"

using engine::Screen;

namespace {

float Width() {
    return static_cast<float>(Screen::Width());
}

float Height() {
    return static_cast<float>(Screen::Height());
}

}  // namespace

bool SetCanvasBounds::IsIPhoneX() {
    // 1125 x 2436 gives 2.17 and passes; 1080 x 2160 gives exactly 2 and does not.
    return Height() / Width() > 2.0f;
}

bool SetCanvasBounds::IsIpad() {
    return Width() / Height() >= 0.68f;
}

engine::Rect SetCanvasBounds::GetSafeArea() {
    if (m_fOffesetWith != 0) m_iWith = static_cast<int>(m_fOffesetWith);
    // With the default margins, 1125 x 2436 gives a area starting at (0, 100) with a size of 1125
    // x 2236.
    return {static_cast<float>(m_iHight), static_cast<float>(m_iWith / 2),
            Width() - static_cast<float>(m_iHight), Height() - static_cast<float>(m_iWith)};
}

int SetCanvasBounds::GetWith() {
    constexpr float kPixels = 2438, kUnits = 1385.8f;  // the height of the reference screen
    // The default 200 gives 100 / 2438 * 1385.8 = 56.8, cut to 56.
    return static_cast<int>(static_cast<float>(m_iWith / 2) / kPixels * kUnits);
}

int SetCanvasBounds::GetHight() {
    return static_cast<int>(640 / Width() * static_cast<float>(m_iHight / 2));
}

void SetCanvasBounds::SetPanelBack(engine::RectTransform& panel) {
    const auto margin = static_cast<float>(GetHight());
    panel.SetOffsetMax({-margin, 0});
    panel.SetOffsetMin({-margin - 1, 0});
    panel.Owner().SetLocalScale({Width() / GetSafeArea().width, Height() / (Height() - 200), 0});
}

void SetCanvasBounds::SetPanel(engine::RectTransform& panel, bool bNeedScale) {
    if (!IsIPhoneX()) return;
    GetSafeArea();  // applies m_fOffesetWith
    const engine::Vec2 margin{static_cast<float>(GetHight()), static_cast<float>(GetWith())};
    // Both x offsets have the same sign, so the panel moves sideways and keeps its width, while
    // its top and bottom move inwards.
    panel.SetOffsetMax({margin.x, -margin.y});
    panel.SetOffsetMin(margin);
    panel.SetAnchorMin({0, 0});
    panel.SetAnchorMax({1, 1});
    if (bNeedScale) panel.Owner().SetLocalScale({1, 1, 1});
}
