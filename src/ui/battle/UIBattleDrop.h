#pragma once

#include <deque>

#include "battle/Fwd.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// Announces a boss's drops one after another, then closes itself. The battle has already applied
/// them.
class UIBattleDrop : public UIIWindow {
  public:
    void Created() override;
    void Bind(UIBinder& ui) override;
    void OnHide() override;
    /// Uses game time, so the queue stops while the game is paused.
    void Frame() override;

  private:
    void Add(const BattleShopDescExport* goods);
    void RefreshUI(const BattleShopDescExport& goods);

    engine::Ref<engine::Image> m_ImgGoodBack, m_ImgRewardIcon;
    engine::Ref<engine::Text> m_TxtItemName, m_TxtDesc;
    std::deque<const BattleShopDescExport*> m_DropList;  // the first one is on the screen
    float m_CurAniTime = 0;                              // seconds since it appeared
    float m_AnimTime = 5;                                // seconds for each
};
