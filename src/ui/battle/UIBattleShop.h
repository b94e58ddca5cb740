#pragma once

#include <vector>

#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Controls.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/effects/TweenVisible.h"

class UIBattleShop;

/// One offer.
class UIBattleShopItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    /// With `bOpRefresh`, the card flips. The clip's event then shows the new offer.
    void RefreshUI(const SkillSlotParam& skillSlotParam, bool bOpRefresh, int idx,
                   UIBattleShop* uIBattleShop);
    void RefreshByData();
    /// Called when this offer is revealed: the shop reveals its offers one after another.
    void OnRevealed();
    void OnBattleGoldChange();
    /// True when a refresh keeps this offer, or when there is none.
    bool IsLock() const;

  private:
    void OnClickBtnBuy();
    void OnClickBtnLock();
    void OnClickBtnUnLock();
    void SetLabel(int index, engine::Image* image, engine::Text* text);

    engine::Ref<engine::Animator> m_AniRefresh, m_AniBuy;
    engine::Ref<engine::Image> m_ImgItemBg, m_ImgCostIcon, m_ImgLabel1, m_ImgLabel2, m_ImgGoodBack,
        m_ImgItemIcon;
    engine::Ref<engine::Object> m_TransBuy, m_ImgLockIcon, m_BtnUnLock, m_ImgUnLockIcon, m_BtnLock,
        m_TransHasBuy, m_TransNewSkill;
    engine::Ref<engine::Button> m_BtnBuy;
    engine::Ref<engine::Text> m_TxtCost, m_TxtLabel1, m_TxtLabel2, m_TxtName, m_TxtDesc;

    SkillSlotParam m_SkillSlotParam;
    bool m_ShowsOldOffer = false;  // until its card has turned; taps are ignored
    int m_Idx = 0;
    UIBattleShop* m_UIBattleShop = nullptr;
};

/// The shop between two waves, with four offers for the hero's gold. It pauses the game. The
/// parameter is a UIBattleShopData.
class UIBattleShop : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void RectChanged() override;
    void OnOpen() override;
    bool IgnoresEarlyTaps() const override { return true; }
    void Disabled() override;
    /// Hides the hint about locking. Called when the player has locked an offer.
    void ItemLock();
    /// Shrinks a part of the shop on tablets, where the shop would otherwise cover the wall.
    static void FitAboveTheWall(engine::Object& part);

  private:
    static constexpr int kOffers = 4;

    void ShowEarnings(const BattleSpawnExport& spawns, const BattleActorExport& hero);
    void OnReturnBackEnd(int index);
    void OnBattleGoldChange();
    void OnClickBtnRefresh();
    void OnClickBtnFreeRefresh();
    void OnClickBtnBattle();
    void OnClickBtnStatistics();

    engine::Ref<engine::Text> m_TxtGold, m_TxtRatesReward, m_TxtWaveReward, m_TxtRefreshCount,
        m_TxtLockTips;
    engine::Ref<engine::Object> m_TransRatesReward, m_TransWaveReward, m_TransItemParent,
        m_ItemTemplate, m_TransLockTips, m_TransTongjiTips;
    engine::Ref<engine::Button> m_BtnRefresh, m_BtnBattle, m_BtnFreeRefresh, m_BtnStatistics,
        m_BtnClose;
    engine::Ref<engine::Image> m_ImgCostIcon;
    std::vector<engine::Ref<UIBattleShopItemWidget>> m_ShopItemList;
    engine::Ref<TweenVisible> m_TweenVisible;  // reveals the offers one after another
    bool m_bOpRefresh = false;                 // the player asked for new offers
};
