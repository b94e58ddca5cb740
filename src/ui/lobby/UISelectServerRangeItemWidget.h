#pragma once

#include "engine/canvas/Text.h"
#include "ui/framework/UIWidget.h"

class UISelectServerMain;

/// The button for a page of servers.
class UISelectServerRangeItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnInit(UIBase* parentGUI) override;
    /// `key`: the number of the page, from 0.
    void OnShow(int key, bool isCurSelect);

  private:
    engine::Ref<UISelectServerMain> m_UISelectServerMain;
    int m_ServerGroupKey = 0;

    engine::Ref<engine::Object> m_BtnServerRangeItem, m_GoLight;
    engine::Ref<engine::Text> m_TxtServerRange;
};
