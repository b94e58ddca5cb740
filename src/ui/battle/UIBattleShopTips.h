#pragma once

#include <deque>
#include <vector>

#include "battle/Names.h"
#include "engine/animation/Animation.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

/// One thing that was bought.
struct UIBattleShopTipsParam {
    const BattleShopDescExport* shopDesc = nullptr;
    // Seconds
    float loopInterval = 0.7f;  // until the next one comes
    float loopTime = 1.5f;      // that it stays
};

/// Its picture and name.
class UIBattleShopTipsItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const UIBattleShopTipsParam& param);
    /// The game stands still in the shop, so its clips have to be moved on.
    void Frame() override;

  private:
    engine::Ref<engine::Object> m_TransAwardParent;
    engine::Ref<engine::Image> m_ImgGoodBack, m_ImgRewardIcon;
    engine::Ref<engine::Text> m_TxtName;
    engine::Ref<engine::Animation> m_Animation;
};

/// Names what the player has just bought, one after the other, in real time. It closes itself.
class UIBattleShopTips : public UIIWindow {
  public:
    /// Opens it, and takes the place of what it shows.
    static void OnShow(const UIBattleShopTipsParam& param);

    void Bind(UIBinder& ui) override;
    void OnOpen() override;
    void OnHide() override;
    void Destroyed() override;
    void Frame() override;

  private:
    struct UIBattleShopTipsNode {
        engine::Ref<UIBattleShopTipsItem> widget;
        double startActiveTime = 0;
        float activeTotleTime = 0;
    };

    void ShowNext(double now);
    void Deactivate(size_t index);

    /// What is bought while the window is still loading waits here too.
    static inline std::deque<UIBattleShopTipsParam> m_UICommonLoopTipsParamQueue;

    engine::Ref<engine::Object> m_TransNodeParent;
    std::vector<UIBattleShopTipsNode> m_ActiveUIWidgetNodes, m_UnActiveUIWidgetNodes;
    float loopInterval = 1;
    double lastDequeueTime = 0;
};
