#pragma once

// Ready for use: nothing in the game needs it yet.

#include "ui/battle/UIBattleTips.h"

/// A text message about the battle. The parameter is the text.
class UIBattleEventTips : public UIBattleCommTips {
  public:
    void Bind(UIBinder& ui) override;
    void ShowMessage() override;

  private:
    engine::Ref<engine::Text> m_TxtMessage;
};
