#pragma once

#include "engine/maths/Rect.h"

namespace engine {
class RectTransform;
}

/// What kind of screen the device has, and which part of it windows may use.
class SetCanvasBounds {
  public:
    static bool IsIPhoneX();  // more than twice as high as wide
    static bool IsIpad();

    // Pixels that are left free: along the screen, half of them at each end, and on its left.
    static inline int m_iWith = 200;
    static inline int m_iHight = 0;
    static inline float m_fOffesetWith = 0;  // in place of m_iWith, unless 0

    /// In pixels.
    static engine::Rect GetSafeArea();
    // The free margin at each end and on the left, in units of the canvas.
    static int GetWith();
    static int GetHight();
    /// Stretches a background over the margins.
    static void SetPanelBack(engine::RectTransform& panel);
    /// Keeps a panel between the margins of a long screen.
    static void SetPanel(engine::RectTransform& panel, bool bNeedScale);
};
