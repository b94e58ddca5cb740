#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/dialogs/UICommonAwardTipsParam.h"

/// One reward in a list. A tap describes it.
class UICommonRewardItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const UICommonAwardTipsData& awardData, int multiple);

    /// Creates one for each reward, with `multiple` times its amount.
    static void Fill(UIBase& window, engine::Object* parent,
                     const std::vector<UICommonAwardTipsData>& awards,
                     std::vector<engine::Ref<UICommonRewardItem>>& cells, int multiple = 1);

  private:
    void OnClick();

    engine::Ref<engine::Image> m_ImgGoodBack, m_ImgRewardIcon;
    engine::Ref<engine::Text> m_TxtRewardCnt;
    engine::Ref<engine::Object> m_GoCanRewardEffect, m_GoTake, m_GoHasRewardMask, m_BtnClick,
        m_GoLock;
    UICommonAwardTipsData m_UICommonAwardTipsData;
};
