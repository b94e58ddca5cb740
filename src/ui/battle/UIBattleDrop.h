#pragma once

#include <deque>

#include "battle/Names.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// Announces what a boss has left, one after the other. The battle has already applied it. It
/// closes itself.
class UIBattleDrop : public UIIWindow {
  public:
    void Created() override;
    void Bind(UIBinder& ui) override;
    void OnHide() override;
    /// In the time of the game: while that stands still, so does the queue.
    void Frame() override;

  private:
    void Add(const BattleShopDescExport* goods);
    void RefreshUI(const BattleShopDescExport& goods);

    engine::Ref<engine::Image> m_ImgGoodBack, m_ImgRewardIcon;
    engine::Ref<engine::Text> m_TxtItemName, m_TxtDesc;
    std::deque<const BattleShopDescExport*> m_DropList;  // the first is on the screen
    float m_CurAniTime = 0;                              // seconds that it has been there
    float m_AnimTime = 5;                                // seconds for each
};
