#pragma once

// Ready for use: nothing in the game needs it yet.

#include <string>
#include <vector>

#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "engine/animation/Animator.h"
#include "engine/animation/SkeletonAnimation.h"
#include "engine/animation/Tween.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Controls.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

/// An offered skill or buff. Choosing it gives it to the hero and closes the window.
class UIBattleSkillChooseItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override { Bind(ui, ""); }
    void RefreshUI(const SkillSlotParam& slot);

  protected:
    void Bind(UIBinder& ui, const std::string& folder);

  private:
    virtual void OnClickBtnSelect();

    engine::Ref<engine::Image> m_ImgSkillIcon;
    engine::Ref<engine::Text> m_TxtSkillName, m_TxtSkillDetail;
    engine::Ref<engine::Object> m_BtnSelect, m_GoNew;
    SkillSlotParam m_SkillSlotParam;
};

/// A drop of a boss, which slides in from the middle of the screen.
class UIBattleBossSkillChooseItem : public UIBattleSkillChooseItem {
  public:
    void Bind(UIBinder& ui) override { UIBattleSkillChooseItem::Bind(ui, "node/"); }
    void SetTweenStartPositionX();
    void SkipToTweenAnimationEnd();

  private:
    void OnClickBtnSelect() override {}
};

/// Offers skills and buffs to the hero, or shows the drops of a boss, which come out of an egg. It
/// pauses the game.
class UIBattleSkillChoose : public UIIWindow {
  public:
    /// The parameter of the window.
    struct SkillChooseData {
        bool bBossReward = false;
        std::vector<SkillSlotParam> skillSlotParams;
    };

    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    bool IgnoresEarlyTaps() const override { return true; }

  private:
    enum class AnimationState : int32_t { PlayRunning = 0, PlayFinished = 1 };

    void RefreshUI(const SkillChooseData& data);
    void OnClickBtnFresh();
    /// Two quick taps skip the opening animation; after it, a tap closes the window.
    void OnClickBtnBossRewardClose();
    void SkipOpening();

    engine::Ref<engine::Object> m_GoFreshSkill, m_BtnFresh, m_TransBossRewardNode,
        m_TransChooseSkillNode, m_BtnBossRewardClose;
    engine::Ref<engine::Text> m_TxtLeftFreshNum;
    std::vector<engine::Ref<UIBattleBossSkillChooseItem>> m_BossRewardItemList;
    std::vector<engine::Ref<UIBattleSkillChooseItem>> m_ChooseSkillItemList;
    engine::Ref<engine::Animator> m_openBossAwardAni1;
    engine::Ref<engine::SkeletonAnimation> m_openBossAwardAni2;
    AnimationState animationState = AnimationState::PlayRunning;
    double m_lastClickTime = 0;  // real seconds
};
