#pragma once

#include "engine/maths/Rect.h"

namespace engine {
class RectTransform;
}

/// What kind of screen the device has, and which part of it windows may use.
class SetCanvasBounds {
  public:
    static bool IsIPhoneX();  // more than twice as wide as high
    static bool IsIpad();

    // Pixels that are left free: across, half of them on each side, and below.
    static inline int m_iWith = 200;
    static inline int m_iHight = 0;
    static inline float m_fOffesetWith = 0;  // in place of m_iWith, unless 0

    /// In pixels.
    static engine::Rect GetSafeArea();
    // The free margin on each side and below, in units of the canvas.
    static int GetWith();
    static int GetHight();
    /// Stretches a background over the margins.
    static void SetPanelBack(engine::RectTransform& panel);
    /// Keeps a panel between the margins of a long screen.
    static void SetPanel(engine::RectTransform& panel, bool bNeedScale);
};
