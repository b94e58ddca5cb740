#pragma once

#include "engine/canvas/Text.h"
#include "player/LevelDataMgr.h"
#include "ui_framework/UIWidget.h"

/// One box of a stage. A tap opens all earned boxes, or shows what is in this one.
class UILevelBoxWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int levelId, const LevelAwardInfo& awardInfo);

  private:
    void OnClickBtnAwards();

    engine::Ref<engine::Object> m_GoCanAward, m_GoCannotAward, m_GoHaveAward, m_BtnAwards;
    engine::Ref<engine::Text> m_TxtAwardLabel;
    int m_LevelId = 0;
    LevelAwardInfo m_AwardInfo;
};
