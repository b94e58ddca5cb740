#pragma once

#include "player/GuideMgr.h"
#include "ui_framework/dialogs/UIOverlay.h"

/// Shows a finger that points at a button while that is the next lesson:
///
///     m_Guide.OnShow(m_BtnUpgrade, GuideStepType::SKILL, true);  // whenever the widget is shown
///     m_Guide.OnFinished(true);                                  // when the button is pressed
///
/// A tap on the finger presses the button.
class GuideNodeEntry {
  public:
    /// `finger`: the default one points from below, and is drawn in front of the next entries of a
    /// list. "UIyindaoxiaoshou_up" points from above, for buttons at the end of the screen.
    explicit GuideNodeEntry(std::string_view finger = "UIyindaoxiaoshou") : m_GuideFinger(finger) {}

    void OnShow(engine::Object* parent, GuideStepType guideStepType, bool bVisiableGuide);
    /// Hides the finger. With `bSave` the lesson is completed, and never shown again.
    void OnFinished(bool bSave);
    /// True while the finger is shown or loading.
    bool IsGuide() const { return m_GuideFinger.IsRequested(); }

  private:
    bool VisiableCondition() const;

    GuideStepType m_GuideStepType = GuideStepType::OVER;
    UIOverlay m_GuideFinger;
};
