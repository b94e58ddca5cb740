#pragma once

#include <memory>
#include <vector>

#include "battle/Fwd.h"
#include "display/input/UISkillOpMode.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Controls.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

class EffectPlayer;
struct UCommonFloatingInfo;

/// One of the hero's skills, with its cooldown and the number of its upgrades. Holding it shows its
/// range but casts nothing: the hero casts automatically.
class UIBattleMainSkillItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnBindUIEvent() override;
    void OnInit(BattleActorExport* hero, int skillID);
    /// Shows how long a lasting skill is still active; `duration` in ms.
    void OnBattleSkillDurationChange(int skillId, int duration, bool bStart, bool bEnd);
    void OnFreshSkillPassiveNum();
    void Frame() override;
    void Disabled() override;

  private:
    using UIWidget::OnInit;
    void OnFreshSkillOpMode();
    void UpdateSkillCd();

    engine::Ref<engine::Object> m_GoSkillAdd, m_GoSkillI;
    engine::Ref<engine::Image> m_ImgSkillIIcon, m_ImgSkillICd, m_ImgSkillIDurationProgress;
    engine::Ref<engine::Text> m_TxtLV;
    BattleActorExport* m_controllerHero = nullptr;
    MobaSkillExport* m_skillExport = nullptr;  // null: an empty slot
    std::unique_ptr<UISkillOpMode> m_uiSkillOpMode;
    std::vector<int> m_relateGoodsList;   // shop ids of the goods that improve it
    float m_Duration = 0, m_CurTime = 0;  // seconds
    bool m_IsPayable = true;              // as shown by the icon
};

/// A purchased item and its count. Holding it shows a description.
class UIBattleMainItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnRefresh(const BattleShopDescExport* desc);

  private:
    engine::Ref<engine::Image> m_ImgItemIcon;
    engine::Ref<engine::Text> m_TxtItemCount;
    const BattleShopDescExport* m_Desc = nullptr;
};

/// The main screen of a battle. Tapping the field selects the hero's next target. Between two waves
/// it pays the gold of the wave and opens the shop.
class UIBattleMain : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void Frame() override;
    void Disabled() override;

    /// For developers: sets any speed, even one that players cannot choose.
    static void SetGameSpeedGm(int level, float speed);

    /// 0 or 1, or the level that a developer has set. Battles start at 1 if the player may use it.
    static inline int m_GameSpeedLevel = 0;

  private:
    static constexpr int MaxSkillItemNum = 5;

    // --- messages ---
    void OnPauseOrStartGame(bool isRunning) { m_BCounter = isRunning; }
    void OnBattleLevelUp(int level);
    void OnClickLevelUpSkillFinished();
    void OnBattleSkillDurationChange(int skillId, int duration, bool bStart, bool bEnd);
    void OnFreshSkillPassiveNum();
    void OnBattleGoldChange();
    void OnBuyBattleShopItem(const BattleShopDescExport* desc);
    void OnBattleDropGold(const UCommonFloatingInfo& info);
    void OnBattleBuyShopItemFloating(const UCommonFloatingInfo& info);

    // --- buttons ---
    void OnClickBtnPause();
    void OnClickBtnSpeed();
    void OnClickBtnShowTips();
    void OnClickBtnGM();
    void LockTarget(engine::Vec2 screenPos);
    void DropLockTarget();

    void UpdateTime(int time);
    void UpdateEnergy();
    void OnFreshPlayerExp();
    void OnFreshSkillItems();
    void OnInitGameSpeed();
    void SetGameSpeedLevel();
    engine::Vec3 FindFlightTarget(const BattleShopDescExport& goods) const;

    engine::Ref<engine::Object> m_GoBg, m_BtnPause, m_BtnSpeed, m_GoTimeScaleLight, m_BtnShowTips,
        m_TransSkillRect, m_TransItemParent, m_ItemTemplate, m_TransDropTips, m_BtnCloseDropTips,
        m_BtnPrompt, m_TransWaveReward, m_TransRatesReward, m_GoEnergy, m_GoGold;
    engine::Ref<engine::Text> m_TxtPlayerLv, m_TxtScale, m_TxtTimeCounter, m_TxtWaves, m_TxtFps,
        m_TxtGold, m_TxtWaveInterest, m_TxtWaveBaseGold, m_TxtLimit, m_TxtWaveReward,
        m_TxtRatesReward, m_TxtEnergy;
    engine::Ref<engine::Slider> m_SliderExp, m_SliderEnergy;
    engine::Ref<engine::Button> m_BtnGM;
    engine::Ref<engine::Image> m_ImgGoldIcon;
    engine::Ref<engine::Object> m_LevelUpEffect;  // plays between two waves; from the template

    BattleTeamExport* m_ControlTeam = nullptr;
    BattleActorExport* m_BattleActorExport = nullptr;  // the team's hero
    bool m_BCounter = false;                           // the clock is running
    bool m_BSelectLevelUpIng = false;                  // the shop is open
    int m_Energy = -1;                                 // the value on the screen
    std::vector<int> m_autoSkillList;
    std::vector<engine::Ref<UIBattleMainSkillItem>> m_skillItemList;
    std::vector<const BattleShopDescExport*> m_BattleShopItemList;  // each kind once
    std::vector<engine::Ref<UIBattleMainItemWidget>> m_BattleShopItemWidgetList;

    BattleActorExport* m_LockTarget = nullptr;
    engine::Ref<EffectPlayer> m_LockTargetEffectPlayer, m_ClickEffectPlayer;
    double m_PlayClickEffectTime = 0;  // real seconds
};

class UIBattleEventUils {
  public:
    /// Surrenders for the team that is controlled on this client.
    static void OnBattleSurrenderEvent();
};
