#pragma once

#include <array>
#include <vector>

#include "battle/Fwd.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Slider.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

/// The damage of a skill so far, and the number of upgrades bought for it.
class UIBattleShopStatisticsDamageItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(BattleActorExport* hero, int skillId);
    /// " 567", "123, 456", "1,234, 567": a space precedes the last three digits.
    static std::string FormatAmount(int64_t amount);

  private:
    engine::Ref<engine::Image> m_ImgIcon;
    engine::Ref<engine::Text> m_TxtCount, m_TxtTotalDamage, m_TxtSecondDamage;
    engine::Ref<engine::Slider> m_SliderTotalDamage, m_SliderSecondDamage;
};

/// A purchased item and its count.
class UIBattleShopStatisticsGoodsItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int itemid, int cnt);

  private:
    engine::Ref<engine::Image> m_ImgIcon;
    engine::Ref<engine::Text> m_TxtName, m_TxtCount;
};

/// Opened from the shop: the damage of the skills, and the upgrades and items bought. It is not
/// updated while it is open.
class UIBattleShopStatistics : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;

  private:
    enum Tab { DamageTab, PassiveTab, DropTab, Tabs };
    struct Page {
        engine::Ref<engine::Object> select, button, view, content, cell;
        engine::Ref<engine::Object> empty;  // shown when nothing was bought
    };
    using Goods = UIBattleShopStatisticsGoodsItemWidget;

    void ShowTab(Tab tab);
    void ShowGoods(Tab tab, const BattleActorExport& hero, bool areItems,
                   std::vector<engine::Ref<Goods>>& rows);

    engine::Ref<engine::Object> m_BtnCloseBg, m_BtnClose;
    engine::Ref<engine::Text> m_TxtTittle;
    std::array<Page, Tabs> m_Pages;
    std::vector<engine::Ref<UIBattleShopStatisticsDamageItemWidget>> m_autoSkillItemList;
    std::vector<engine::Ref<Goods>> m_passiveSkillItemList, m_DropSkillItemList;
};
