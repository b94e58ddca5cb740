/*
 * Runs the window that opens over a battle. OnOpen takes the hero, pauses the game speed, sizes
 * the window, and then either adapts the layout for a networked battle or fills in the rewards.
 * SetStatusBar is the one switch between the damage list and the goods list: both tab buttons use
 * it, and so does FitToLists while it measures. Leaving goes through one of two buttons, which
 * differ in how they release the speed and in whether a surrender event follows.
 */
#include "ui/battle/UIBattlePasue.h"

#include <algorithm>

#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "display/scene/GameSpeedManager.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/RectTransform.h"
#include "engine/objects/Object.h"
#include "tables/battle/BattleTypes.h"
#include "texts/Battle.h"
#include "ui/battle/UIBattleMain.h"
#include "ui/lobby/stages/UILevelHelper.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"

void UIBattlePasue::Bind(UIBinder& ui) {
    // Each tab has its own branch in the layout, so the long prefixes are spelled once and joined
    // to the widget names below.
    const std::string damage = "Bg/Toggle/skillDmgToggle/", goods = "Bg/Toggle/passSkillToggle/";
    ui(m_Bg, "Bg");
    ui(m_TxtTitle, "Bg/title/text");
    ui(m_GoForAWin, "Bg/forAWin");
    ui(m_GoPassiveSkillView, "Bg/m_GoPassiveSkillView");
    ui(m_GoEmpty, "Bg/m_GoPassiveSkillView/m_GoEmpty");
    ui(m_TransPassiveSkillContent,
       "Bg/m_GoPassiveSkillView/ScrollView/Viewport/m_TransPassiveSkillContent");
    ui(m_GoAutoSkillView, "Bg/m_GoAutoSkillView");
    ui(m_TransAutoSkillContent, "Bg/m_GoAutoSkillView/ScrollView/Viewport/m_TransAutoSkillContent");
    ui(m_TransResoultRewardContent, "Bg/RewardScrollView/Viewport/m_TransResoultRewardContent");
    ui(m_BtnQuit, "Bg/m_BtnQuit", &UIBattlePasue::OnClickBtnQuit);
    ui(m_BtnContinue, "Bg/m_BtnContinue", &UIBattlePasue::OnClickBtnContinue);
    ui(m_GoSkillDmgSelect, damage + "m_GoSkillDmgSelect");
    ui(m_TxtSkillDmgSelect, damage + "m_TxtSkillDmgSelect");
    ui(m_TxtSkillDmgNormal, damage + "m_TxtSkillDmgNormal");
    ui(m_BtnSkillDmg, damage + "m_BtnSkillDmg", [this] { SetStatusBar(StatusBar::SKILL_DMG); });
    ui(m_GoLearnParssiveSkillSelect, goods + "m_GoLearnParssiveSkillSelect");
    ui(m_TxtLearnParssiveSkillSelect, goods + "m_TxtLearnParssiveSkillSelect");
    ui(m_TxtLearnParssiveSkillNormal, goods + "m_TxtLearnParssiveSkillNormal");
    ui(m_BtnLearnPassive, goods + "m_BtnLearnPassive",
       [this] { SetStatusBar(StatusBar::PASSIVE_SKILL); });
}

void UIBattlePasue::OnOpen() {
    // The parameter is itself a pointer, so Param yields a pointer to a pointer. Without a
    // parameter the hero becomes null: the window still opens and pauses, but both lists and the
    // rewards stay unfilled.
    BattleActorExport* const* hero = Param<BattleActorExport*>();
    m_controllerHero = hero ? *hero : nullptr;
    GameSpeedManager::Instance().Pause(GameSpeedCtlType::UIPause);
    // This must come before OnShowNetBattle, which subtracts from the height that is set here. In
    // the other order the absolute height would overwrite that reduction.
    FitToLists();
    const BattleExport* battle = m_controllerHero ? m_controllerHero->GetBattleExport() : nullptr;
    // The condition groups before the choice, so a missing battle takes the reward branch, where
    // OnShowLevelReward returns at once.
    battle && battle->IsNetMode() ? OnShowNetBattle() : OnShowLevelReward();
}

/// A networked battle cannot be paused, and gives no rewards to list here.
void UIBattlePasue::OnShowNetBattle() {
    m_TxtTitle->SetText(UIManager::Instance()->GetLanguageByKey(Texts::BattleGoesOn));
    EngineUtils::SetActive(m_GoForAWin, false);
    const engine::Vec2 rewards{0, 152};  // the space of the rewards
    // Takes 152 off the height just set by FitToLists and leaves the width alone, since the x part
    // is 0.
    m_Bg->Box()->SetSizeDelta(m_Bg->Box()->SizeDelta() - rewards);
    // Both list views take over the freed space: each grows by 152 and moves down by half of that,
    // 76. With a centred pivot the upper edge therefore stays put and the list extends downwards.
    for (const engine::Ref<engine::Object>& list : {m_GoPassiveSkillView, m_GoAutoSkillView}) {
        list->Box()->SetSizeDelta(list->Box()->SizeDelta() + rewards);
        list->Box()->SetAnchoredPosition(list->Box()->AnchoredPosition() - rewards * 0.5f);
    }
}

/// Makes the window as high as the longer list needs, within limits. Hidden rows have no size, so
/// each list is shown to be measured; the last one stays visible.
void UIBattlePasue::FitToLists() {
    // The limits apply to the list part alone. A longest list of 200 gives 530 + 200 = 730, one of
    // 50 counts as 84 and gives 614, and one of 500 is cut to 340 and gives 870; what exceeds the
    // cap has to be scrolled.
    constexpr float kFixedHeight = 530, kMinListHeight = 84, kMaxListHeight = 340;
    // Starting from the minimum makes it the lower bound, so only the upper one is applied at the
    // end.
    float longest = kMinListHeight;
    const auto show = [&](StatusBar bar, const engine::Object& list) {
        SetStatusBar(bar);
        const engine::Ref<engine::LayoutGroup> rows = list.Get<engine::LayoutGroup>();
        longest = std::max(longest, rows->PreferredSize().y);
    };
    // The order decides which tab the player sees first: the goods list is measured last and so
    // stays open.
    show(StatusBar::SKILL_DMG, *m_TransAutoSkillContent);
    show(StatusBar::PASSIVE_SKILL, *m_TransPassiveSkillContent);
    m_Bg->Box()->SetSizeDelta(
        {m_Bg->Box()->SizeDelta().x, kFixedHeight + std::min(longest, kMaxListHeight)});
}

void UIBattlePasue::SetStatusBar(StatusBar bar) {
    // Without a hero neither tab can be filled, so the widgets keep the state they have.
    if (!m_controllerHero) return;
    const bool isDamage = bar == StatusBar::SKILL_DMG;
    // The selected look of the damage tab goes together with the normal look of the goods tab. The
    // second loop holds the exact counterparts, so a widget added to one group usually needs a
    // partner in the other.
    for (engine::Object* shown :
         {m_GoAutoSkillView.Get(), m_GoSkillDmgSelect.Get(), m_TxtSkillDmgSelect->Owner(),
          m_TxtLearnParssiveSkillNormal->Owner()})
        EngineUtils::SetActive(shown, isDamage);
    for (engine::Object* shown :
         {m_GoPassiveSkillView.Get(), m_GoLearnParssiveSkillSelect.Get(),
          m_TxtLearnParssiveSkillSelect->Owner(), m_TxtSkillDmgNormal->Owner()})
        EngineUtils::SetActive(shown, !isDamage);
    if (isDamage)
        return UIBattleResultSkillItem::Fill(*this, m_TransAutoSkillContent, m_controllerHero,
                                             m_autoSkillItemList);
    const auto& goods = m_controllerHero->GetBuyShopItems();
    // The placeholder stands in for the rows when the hero has bought nothing.
    EngineUtils::SetActive(m_GoEmpty, goods.Size() == 0);
    // The rows are made before the loop, because it indexes m_passiveSkillItemList once for each
    // kind of goods.
    CreateWidget(m_TransPassiveSkillContent, goods.Size(), m_passiveSkillItemList);
    size_t row = 0;
    for (const auto& [id, count] : goods) m_passiveSkillItemList[row++]->OnShow(id, count);
}

void UIBattlePasue::OnShowLevelReward() {
    const BattleExport* battle = m_controllerHero ? m_controllerHero->GetBattleExport() : nullptr;
    if (!battle) return;
    const int level = battle->GetBattleLevelID();
    // Abyss floors and ordinary levels have separate award lookups, so the level type selects
    // which one receives the ID.
    const bool isFloor =
        battle->GetBattleLevelType() == MobaResDBMeta::BattleLevelType::LEVEL_ABYSS;
    UICommonRewardItem::Fill(
        *this, m_TransResoultRewardContent,
        isFloor ? UILevelHelper::GetFloorAwardData(level) : UILevelHelper::GetLevelAwardData(level),
        m_UICommonRewardItemList);
}

void UIBattlePasue::OnClickBtnContinue() {
    // Lifts the same pause type that OnOpen set, so the two must stay paired.
    GameSpeedManager::Instance().Resume(GameSpeedCtlType::UIPause);
    Close();
}

void UIBattlePasue::OnClickBtnQuit() {
    // Unlike the continue button, this does not stop at UIPause, because the battle is being given
    // up. The speed is released before the surrender event goes out.
    GameSpeedManager::Instance().ForceResume();
    Close();
    UIBattleEventUils::OnBattleSurrenderEvent();
}
