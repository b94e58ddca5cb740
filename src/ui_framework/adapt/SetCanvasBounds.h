#pragma once

#include "engine/maths/Rect.h"

namespace engine {
class RectTransform;
}

/// Classifies the device's screen, and defines the area of it that windows may use.
class SetCanvasBounds {
  public:
    static bool IsIPhoneX();  // more than twice as high as wide
    static bool IsIpad();

    // Free margins in pixels: m_iWith of the height, half at each end, and m_iHight on the left.
    static inline int m_iWith = 200;
    static inline int m_iHight = 0;
    static inline float m_fOffesetWith = 0;  // replaces m_iWith unless 0

    /// The area between the margins, in pixels.
    static engine::Rect GetSafeArea();
    // The free margin at each end and on the left, in units of the canvas.
    static int GetWith();
    static int GetHight();
    /// Stretches a background over the margins.
    static void SetPanelBack(engine::RectTransform& panel);
    /// Keeps a panel between the margins of a long screen.
    static void SetPanel(engine::RectTransform& panel, bool bNeedScale);
};
