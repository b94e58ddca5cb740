#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"

/// Announces a system or a skill that was unlocked. The parameter is a UIUnlockParam.
class UIUnlock : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnOpen() override;

  private:
    void ShowSystem(const UIUnlockParam& system);
    /// False when the skill is unknown.
    bool ShowSkill(int skillGroupID);

    engine::Ref<engine::Object> m_BtnClose;
    engine::Ref<engine::Image> m_ImgUnlockIcon, m_ImgNameBg, m_ImgUnLockTitle;
    engine::Ref<engine::Text> m_TxtUnLockName;
};
