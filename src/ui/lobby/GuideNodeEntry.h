#pragma once

#include "player/GuideMgr.h"
#include "ui_framework/dialogs/UIOverlay.h"

/// The finger that points at a button as long as that is the next lesson:
///
///     m_Guide.OnShow(m_BtnUpgrade, GuideStepType::SKILL, true);  // whenever the widget is shown
///     m_Guide.OnFinished(true);                                  // when the button is pressed
class GuideNodeEntry {
  public:
    /// The template of the finger: this one points from below, and stands in front of what follows
    /// in a list. "UIyindaoxiaoshou_up" points from above, at what ends with the screen.
    explicit GuideNodeEntry(std::string_view finger = "UIyindaoxiaoshou") : m_GuideFinger(finger) {}

    void OnShow(engine::Object* parent, GuideStepType guideStepType, bool bVisiableGuide);
    /// With `bSave` the lesson is learned, and never shown again.
    void OnFinished(bool bSave);
    /// The finger is there, or will be.
    bool IsGuide() const { return m_GuideFinger.IsWanted(); }

  private:
    bool VisiableCondition() const;

    GuideStepType m_GuideStepType = GuideStepType::OVER;
    UIOverlay m_GuideFinger;
};
