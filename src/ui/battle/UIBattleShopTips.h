#pragma once

#include <deque>
#include <vector>

#include "battle/Fwd.h"
#include "engine/animation/Animation.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

/// One purchased item.
struct UIBattleShopTipsParam {
    const BattleShopDescExport* shopDesc = nullptr;
    // Seconds
    float loopInterval = 0.7f;  // until the next one appears
    float loopTime = 1.5f;      // for which it is shown
};

/// The picture and the name of a purchased item.
class UIBattleShopTipsItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const UIBattleShopTipsParam& param);
    /// The shop pauses the game, so the animation must be advanced here.
    void Frame() override;

  private:
    engine::Ref<engine::Object> m_TransAwardParent;
    engine::Ref<engine::Image> m_ImgGoodBack, m_ImgRewardIcon;
    engine::Ref<engine::Text> m_TxtName;
    engine::Ref<engine::Animation> m_Animation;
};

/// Names the player's latest purchases one after another, in real time, and closes itself.
class UIBattleShopTips : public UIIWindow {
  public:
    /// Adds a purchase and restarts the window: tips that are still shown disappear.
    static void OnShow(const UIBattleShopTipsParam& param);

    void Bind(UIBinder& ui) override;
    void Created() override;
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

    /// Also holds purchases made while the window is still loading.
    static inline std::deque<UIBattleShopTipsParam> m_UICommonLoopTipsParamQueue;

    engine::Ref<engine::Object> m_TransNodeParent;
    std::vector<UIBattleShopTipsNode> m_ActiveUIWidgetNodes, m_UnActiveUIWidgetNodes;
    float loopInterval = 1;
    double lastDequeueTime = 0;
};
