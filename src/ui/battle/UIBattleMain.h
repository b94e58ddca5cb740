#pragma once

#include <memory>
#include <vector>

#include "battle/Names.h"
#include "display/input/UISkillOpMode.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Controls.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

class EffectPlayer;
struct UCommonFloatingInfo;

/// One of the hero's skills: what is left of its cooldown, and how often it was improved. Holding
/// it shows how far it reaches; it casts nothing, for the hero casts by himself.
class UIBattleMainSkillItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnBindUIEvent() override;
    void OnInit(BattleActorExport* hero, int skillID);
    /// Of a skill that goes on for a while; ms.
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
    MobaSkillExport* m_skillExport = nullptr;  // none: an empty place
    std::unique_ptr<UISkillOpMode> m_uiSkillOpMode;
    std::vector<int> m_relateGoodsList;   // what improves it, by its id in the shop
    float m_Duration = 0, m_CurTime = 0;  // seconds
    bool m_IsPayable = true;              // as its icon shows
};

/// Something that was bought, and how often. Held down, it tells what it does.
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

/// What stays on the screen during a battle. A touch of the field names the hero's next target.
/// Between two waves it pays what the wave was worth and opens the shop.
class UIBattleMain : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void Frame() override;
    void Disabled() override;

    /// Of developers: any speed, whatever the player may choose.
    static void SetGameSpeedGm(int level, float speed);

    /// 0 or 1, or what a developer has set; a new battle sets it anew.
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
    engine::Vec3 EndOf(const BattleShopDescExport& goods) const;

    engine::Ref<engine::Object> m_GoBg, m_BtnPause, m_BtnSpeed, m_GoTimeScaleLight, m_BtnShowTips,
        m_TransSkillRect, m_TransItemParent, m_ItemTemplate, m_TransDropTips, m_BtnCloseDropTips,
        m_BtnPrompt, m_TransWaveReward, m_TransRatesReward, m_GoEnergy, m_Purse;
    engine::Ref<engine::Text> m_TxtPlayerLv, m_TxtScale, m_TxtTimeCounter, m_TxtWaves, m_TxtFps,
        m_TxtGold, m_TxtWaveInterest, m_TxtWaveBaseGold, m_TxtLimit, m_TxtWaveReward,
        m_TxtRatesReward, m_TxtEnergy;
    engine::Ref<engine::Slider> m_SliderExp, m_SliderEnergy;
    engine::Ref<engine::Button> m_BtnGM;
    engine::Ref<engine::Image> m_ImgGoldIcon;
    engine::Ref<engine::Object> m_LevelUpEffect;  // plays between two waves; from the template

    BattleTeamExport* m_ControlTeam = nullptr;
    BattleActorExport* m_BattleActorExport = nullptr;  // its hero
    bool m_BCounter = false;                           // the clock runs
    bool m_BSelectLevelUpIng = false;                  // the shop is open
    int m_Energy = -1;                                 // as it is shown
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
    /// For the team that is played here.
    static void OnBattleSurrenderEvent();
};
