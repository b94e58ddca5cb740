/*
 * Drives the battle screen from messages, touches and a per-frame update. Created connects the
 * messages and the touch field, and OnOpen takes the controlled team, finds its hero and fills the
 * screen from them. Skill slots and item cells are child widgets, which the window creates on
 * demand and to which it passes on the messages that concern them. From the end of a wave until
 * the shop reports that it has finished, a flag holds the wave counter back. The tapped target and
 * its effects belong to the window and are released when it is disabled.
 */
#include "ui/battle/UIBattleMain.h"

#include <algorithm>

#include "battle/core/BattleEventInput.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleSpawnExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "device/FpsRecord.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/actor/ActorDisplayUnit.h"
#include "display/camera/BattleCamera.h"
#include "display/effects/EffectMgr.h"
#include "display/effects/EffectPlayer.h"
#include "display/effects/EffectUtils.h"
#include "display/scene/BattleUIHelper.h"
#include "display/scene/GameSpeedManager.h"
#include "engine/canvas/LayoutQueue.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "player/AbyssDataMgr.h"
#include "player/LevelDataMgr.h"
#include "player/MonthCardDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/BuildFlags.h"
#include "session/LogicCoreBehavior.h"
#include "session/UIBattleContext.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/BattleShop.h"
#include "texts/Battle.h"
#include "texts/Lobby.h"
#include "ui/battle/Hero.h"
#include "ui/battle/UIBattleItemTips.h"
#include "ui/battle/UICommonFloating.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/controls/UIEventTriggerListener.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Battle.h"
#include "ui_framework/messages/UIBattleShopData.h"
#include "ui_framework/messages/Units.h"
#include "ui_framework/texts/TextOf.h"

using engine::Clock;
using engine::Object;
using MobaResDBMeta::BattleLevelType;
using MobaResDBMeta::BattleShopGoodsType;

namespace {

/// Returns whether the current stage or floor was already won before this battle.
bool WasWonBefore() {
    const int level = UIBattleContext::levelID;
    // Floors are compared with the highest one passed: if that is 12, floor 12 counts as won and
    // floor 13 does not. Other levels are looked up one by one.
    if (UIBattleContext::levelType == BattleLevelType::LEVEL_ABYSS)
        return level <= PlayerDataMgr::GetDataMgr<AbyssDataMgr>()->GetMaxPassFloorID();
    return PlayerDataMgr::GetDataMgr<LevelDataMgr>()->IsPassLevel(level);
}

const BattleSpawnExport* Spawns() {
    // Returns null without a battle, so callers need to check only this one pointer.
    const BattleExport* battle = BattleExport::GetInstance();
    return battle ? battle->GetBattleSpawnExport() : nullptr;
}

}  // namespace

// --- a skill ---

void UIBattleMainSkillItem::Bind(UIBinder& ui) {
    ui(m_GoSkillAdd, "m_GoSkillAdd");
    ui(m_ImgSkillIIcon, "m_ImgSkillIIcon");
    ui(m_ImgSkillICd, "m_ImgSkillICd");
    ui(m_ImgSkillIDurationProgress, "m_ImgSkillIDurationProgress");
    ui(m_GoSkillI, "m_GoSkillI");
    ui(m_TxtLV, "m_TxtLV");
}

void UIBattleMainSkillItem::OnBindUIEvent() {
    // The handlers look up the operation mode at the moment of the touch, so they keep working
    // after OnFreshSkillOpMode replaces it. An empty slot has no mode and ignores touches.
    const auto touch = UIEventTriggerListener::Get(m_GoSkillI);
    touch->onDown = [this](Object*, engine::PointerEvent&) {
        if (m_uiSkillOpMode) m_uiSkillOpMode->OnTouchBegin({});
    };
    touch->onUpEvent = [this](Object*, engine::PointerEvent&) {
        if (m_uiSkillOpMode) m_uiSkillOpMode->OnTouchEnd({});
    };
}

// Runs again for the same slot whenever the hero equips a skill, so it has to reset what an
// earlier call left. An id for which the hero has no skill makes the slot empty: the icon and the
// cooldown are hidden and m_GoSkillAdd is shown.
void UIBattleMainSkillItem::OnInit(BattleActorExport* hero, int skillID) {
    m_controllerHero = hero;
    m_skillExport = hero->GetSkillByID(skillID);
    // Needs the new m_skillExport, from which it chooses the operation mode.
    OnFreshSkillOpMode();
    EngineUtils::SetActive(m_ImgSkillICd->Owner(), m_skillExport);
    EngineUtils::SetActive(m_ImgSkillIIcon->Owner(), m_skillExport);
    EngineUtils::SetActive(m_GoSkillAdd, !m_skillExport);
    // The bar is hidden only if no duration is set, because a refresh in mid-battle would
    // otherwise remove the bar of a skill that is still active.
    if (!m_Duration) EngineUtils::SetActiveFalse(m_ImgSkillIDurationProgress->Owner());
    // Hidden for an empty slot too; for a skill, OnFreshSkillPassiveNum shows it again if there is
    // something to count.
    EngineUtils::SetActiveFalse(m_TxtLV->Owner());
    if (!m_skillExport) return;

    // Without clearing, a second call would list the same goods twice and double the count. The
    // list holds passive goods whose skill group is that of this skill, so it stays valid for the
    // other skills of the group.
    m_relateGoodsList.clear();
    for (const auto* row : GameDataMgr::Instance()->GetGameDataList<BattleShopDescExport>())
        if (row->iItemType() == BattleShopGoodsType::BATTLE_SHOP_ITEM_PASSIVE_SKILL &&
            row->iRelateSkillGroup() == m_skillExport->GetSkillGroupID())
            m_relateGoodsList.push_back(row->iItemID());
    UISpriteUtils::SetSkillIconSprite(m_ImgSkillIIcon, skillID);
    OnFreshSkillPassiveNum();
}

void UIBattleMainSkillItem::OnFreshSkillOpMode() {
    // The old mode gets its touch end before it is destroyed, since the player may be holding the
    // skill right now. The exchange empties the member first, so no handler can reach the old mode
    // any more.
    if (m_uiSkillOpMode) std::exchange(m_uiSkillOpMode, nullptr)->OnTouchEnd({});
    if (!m_skillExport) return;
    m_uiSkillOpMode = UISkillOpUtils::GetSkillOpType(*m_skillExport);
    m_uiSkillOpMode->OnInit(Hero(), m_skillExport);
}

void UIBattleMainSkillItem::OnFreshSkillPassiveNum() {
    if (!m_skillExport) return;
    int count = 0;
    // Adds up the purchases of all related goods: two of one and one of another show 3. A count of
    // 0 hides the number.
    for (const int id : m_relateGoodsList) count += m_controllerHero->GetHasBuyItemCount(id);
    m_TxtLV->SetText(std::to_string(count));
    EngineUtils::SetActive(m_TxtLV->Owner(), count > 0);
}

void UIBattleMainSkillItem::OnBattleSkillDurationChange(int skillId, int duration, bool bStart,
                                                        bool bEnd) {
    constexpr float kMilliseconds = 1000;
    // The window sends this message to every slot, and each slot picks out its own skill here.
    if (!m_skillExport || m_skillExport->GetSkillID() != skillId) return;
    if (bStart) {
        EngineUtils::SetActive(m_ImgSkillIDurationProgress->Owner(), true);
        m_ImgSkillIDurationProgress->SetFillAmount(1);
        // Only a start resets the elapsed time. A message that is neither start nor end changes
        // the total, and the bar goes on from the time already passed.
        m_CurTime = 0;
    }
    if (bEnd) EngineUtils::SetActiveFalse(m_ImgSkillIDurationProgress->Owner());
    // Frame counts in seconds: 2500 ms become 2.5, and after 1 second the bar is at 1 - 1 / 2.5 =
    // 0.6.
    m_Duration = static_cast<float>(duration) / kMilliseconds;
}

void UIBattleMainSkillItem::Frame() {
    if (m_skillExport) UpdateSkillCd();
    // Also keeps the division below from a zero duration.
    if (m_Duration <= 0) return;
    m_CurTime += Clock::DeltaTime();
    m_ImgSkillIDurationProgress->SetFillAmount(1 - m_CurTime / m_Duration);
}

/// The player may still be holding the skill when the battle ends.
void UIBattleMainSkillItem::Disabled() {
    if (m_uiSkillOpMode) m_uiSkillOpMode->OnTouchEnd({});
}

void UIBattleMainSkillItem::UpdateSkillCd() {
    // The call requires this argument, but only the returned yes or no is used here.
    SkillCostType missing{};
    const bool isPayable = m_skillExport->IsConsumeConditions(missing);
    // The exchange stores the new state and compares it with the old one, so the icon is
    // recoloured only when the state changes and not on every frame.
    if (std::exchange(m_IsPayable, isPayable) != isPayable)
        EngineUtils::SetGray(m_ImgSkillIIcon, !isPayable);
    const bool isCooling = m_skillExport->IsInCDing();
    EngineUtils::SetActive(m_ImgSkillICd->Owner(), isCooling);
    const int cooldown = isCooling ? m_skillExport->GetSkillCDTime() : 0;
    // Leaves before the division when nothing is cooling down. The fill keeps its last value,
    // which is not visible because the image has just been hidden.
    if (cooldown < 1) return;
    const BattleExport* battle = BattleExport::GetInstance();
    if (!battle) return;
    // All three times are in battle time. A cooldown of 8000 that started at 10000 has 4000 left
    // at 14000, which fills half of the image. The clamp keeps the fill between 0 and 1 if the
    // clock is outside the cooldown.
    const int left = m_skillExport->GetSkillCDStartTime() + cooldown - battle->GetBattleAccuTime();
    m_ImgSkillICd->SetFillAmount(static_cast<float>(std::clamp(left, 0, cooldown)) /
                                 static_cast<float>(cooldown));
}

// --- a purchased item ---

void UIBattleMainItemWidget::Bind(UIBinder& ui) {
    ui(m_ImgItemIcon, "m_ImgItemIcon");
    ui(m_TxtItemCount, "m_TxtItemCount");
}

void UIBattleMainItemWidget::Created() {
    const auto listener = UIEventTriggerListener::Get(Owner());
    // m_Desc is read when the finger goes down, so the tip describes the good of the latest
    // OnRefresh. The position is taken at the same moment, and the tip does not follow the cell
    // afterwards.
    listener->onDown = [this](Object*, engine::PointerEvent&) {
        UIManager::Instance()->ShowWindow("UIBattleItemTips",
                                          UIBattleItemTipsParam{m_Desc, Owner()->Position()});
    };
    listener->onUpEvent = [](Object*, engine::PointerEvent&) {
        UIManager::Instance()->DisableWindow("UIBattleItemTips");
    };
}

void UIBattleMainItemWidget::OnRefresh(const BattleShopDescExport* desc) {
    // The row must not be null, which OnBuyBattleShopItem checks before it lists a good. Only the
    // pointer is kept, so the row has to live as long as the cell can be touched.
    m_Desc = desc;
    UISpriteUtils::SetBattleShopSkillSprite(m_ImgItemIcon, desc->iItemID());
    if (const BattleActorExport* hero = Hero())
        m_TxtItemCount->SetText(Format("×{0}", hero->GetHasBuyItemCount(desc->iItemID())));
}

// --- the window ---

void UIBattleMain::Describe(engine::Fields& f) {
    // The only object reference of the window that Bind does not look up by a path.
    f("m_LevelUpEffect", &UIBattleMain::m_LevelUpEffect);
}

void UIBattleMain::Bind(UIBinder& ui) {
    ui(m_GoBg, "m_GoBg");
    ui(m_TxtPlayerLv, "Top/LevBg/m_TxtPlayerLv");
    ui(m_SliderExp, "Top/m_SliderExp");
    ui(m_BtnPause, "Top/m_BtnPause", &UIBattleMain::OnClickBtnPause);
    ui(m_BtnSpeed, "Top/m_BtnSpeed", &UIBattleMain::OnClickBtnSpeed);
    ui(m_GoTimeScaleLight, "Top/m_BtnSpeed/m_GoTimeScaleLight");
    ui(m_TxtScale, "Top/m_BtnSpeed/m_GoTimeScaleLight/m_TxtScale");
    ui(m_TxtTimeCounter, "Top/TimeBg/m_TxtTimeCounter");
    ui(m_TxtWaves, "Top/WaveBg/m_TxtWaves");
    ui(m_BtnGM, "Top/m_BtnGM", &UIBattleMain::OnClickBtnGM);
    ui(m_TxtFps, "BottomLeft/m_TxtFps");
    ui(m_TransWaveReward, "tiaozi/m_TransWaveReward");
    ui(m_TxtWaveReward, "tiaozi/m_TransWaveReward/di/m_TxtWaveReward");
    ui(m_TransRatesReward, "tiaozi/m_TransRatesReward");
    ui(m_TxtRatesReward, "tiaozi/m_TransRatesReward/di/m_TxtRatesReward");
    ui(m_GoGold, "ziyuan_hun");
    ui(m_ImgGoldIcon, "ziyuan_hun/ziyuan/m_ImgGoldIcon");
    ui(m_TxtGold, "ziyuan_hun/ziyuan/m_TxtGold");
    ui(m_BtnShowTips, "ziyuan_hun/ziyuan/m_BtnShowTips", &UIBattleMain::OnClickBtnShowTips);
    ui(m_TransSkillRect, "TopLeft/m_TransSkillRect");
    ui(m_GoEnergy, "m_GoEnergy");
    ui(m_SliderEnergy, "m_GoEnergy/m_SliderEnergy");
    ui(m_TxtEnergy, "m_GoEnergy/m_SliderEnergy/m_TxtEnergy");
    ui(m_TransItemParent, "TopRight/sc/m_TransItemParent");
    ui(m_ItemTemplate, "TopRight/sc/m_TransItemParent/UIBattleMainItemWidget");
    ui(m_TransDropTips, "m_TransDropTips");
    ui(m_BtnCloseDropTips, "m_TransDropTips/m_BtnCloseDropTips",
       [this] { EngineUtils::SetActiveFalse(m_TransDropTips); });
    ui(m_TxtWaveInterest, "m_TransDropTips/2/m_TxtWaveInterest");
    ui(m_TxtWaveBaseGold, "m_TransDropTips/1/m_TxtWaveBaseGold");
    ui(m_TxtLimit, "m_TransDropTips/m_TxtLimit");
    ui(m_BtnPrompt, "m_BtnPrompt", [this] { EngineUtils::SetActiveFalse(m_BtnPrompt); });
}

void UIBattleMain::Created() {
    RegisterMessage(UIMsgIDDef::ON_PVC_BATTLE_START, [] {
        // A camera that clears only depth leaves the colours drawn before it, so the battlefield
        // stays visible behind the interface.
        UIManager::Instance()->GetCamera()->clearFlags = engine::ClearFlags::Depth;
    });
    RegisterMessage(UIMsgIDDef::PAUSE_OR_START_GAME, &UIBattleMain::OnPauseOrStartGame);
    RegisterMessage(UIMsgIDDef::ACTOR_EQUIP_SKILL,
                    [this](MobaSkillExport*) { OnFreshSkillItems(); });
    RegisterMessage(UIMsgIDDef::UI_BATTLE_LEVELUP, &UIBattleMain::OnBattleLevelUp);
    RegisterMessage(UIMsgIDDef::UI_CLICK_LEVELUPSKILL_FINISHED,
                    &UIBattleMain::OnClickLevelUpSkillFinished);
    // The actor can be any unit, so the target is dropped only if it is the one that died. The
    // experience is refreshed on every death.
    RegisterMessage(UIMsgIDDef::BATTLE_ACTOR_DEAD, [this](BattleActorExport* actor, bool) {
        // A dead unit's object and model are reused for the next one.
        if (actor == m_LockTarget) DropLockTarget();
        OnFreshPlayerExp();
    });
    RegisterMessage(UIMsgIDDef::BATTLE_SKILL_DURATION_CHANGE,
                    &UIBattleMain::OnBattleSkillDurationChange);
    RegisterMessage(UIMsgIDDef::ON_FRESH_SKILLPASSIVE, &UIBattleMain::OnFreshSkillPassiveNum);
    RegisterMessage(UIMsgIDDef::ON_BATTLE_GOLD_CHANGE, &UIBattleMain::OnBattleGoldChange);
    RegisterMessage(UIMsgIDDef::ACTOR_BUY_BATTLE_SHOP_ITEM, &UIBattleMain::OnBuyBattleShopItem);
    RegisterMessage(UIMsgIDDef::ON_BATTLE_DIE_DROP_GOLD, &UIBattleMain::OnBattleDropGold);
    RegisterMessage(UIMsgIDDef::ON_BATTLE_BUY_SHOP_ITEM_FLOATING,
                    &UIBattleMain::OnBattleBuyShopItemFloating);

    // The template lies inside the list that its copies fill, so it would appear as an extra cell
    // if it stayed active.
    EngineUtils::SetActiveFalse(m_ItemTemplate);
    const auto field = UIEventTriggerListener::Get(m_GoBg);
    // Pressing and dragging share one handler, so sliding a finger over the field keeps choosing
    // targets.
    field->onDown = field->onDrag = [this](Object*, engine::PointerEvent& event) {
        LockTarget(event.position);
    };
}

void UIBattleMain::OnOpen() {
    BattleTeamExport* const* team = Param<BattleTeamExport*>();
    m_ControlTeam = team ? *team : nullptr;
    // Without a team the window stays unfilled, and Frame checks the same pointer and does
    // nothing.
    if (!m_ControlTeam) return;
    for (Object* hidden : {m_TransDropTips.Get(), m_TransWaveReward.Get(), m_TransRatesReward.Get(),
                           m_LevelUpEffect.Get()})
        EngineUtils::SetActiveFalse(hidden);
    // The effect spans the screen, and plays while the shop pauses the battle.
    EngineUtils::SetParticleImpactOnScaleTime(m_LevelUpEffect, false, true);
    EffectUtils::AdaptEffectByScreen(m_LevelUpEffect, EffectAdaptType::AdaptByScreenWidth,
                                     AxleType::Z);
    m_BCounter = true;
    // Has to be reset before OnFreshPlayerExp, which would otherwise show a full bar and hold back
    // the wave number.
    m_BSelectLevelUpIng = false;
    // OnFreshPlayerExp and OnFreshSkillItems return at once without this hero, so it is set before
    // they are called.
    m_BattleActorExport = m_ControlTeam->GetControlHero();
    OnBattleGoldChange();
    OnFreshPlayerExp();
    OnFreshSkillItems();
    const BattleExport& battle = *BattleExport::GetInstance();
    const bool isMain = battle.GetBattleLevelType() != BattleLevelType::LEVEL_ABYSS;
    m_TxtPlayerLv->SetText(
        TextOf(isMain ? Texts::BattleStage : Texts::BattleFloor, battle.GetBattleLevelID()));
    OnInitGameSpeed();
    // In networked battles all players share one speed, there is no shop, and taps select no enemy.
    EngineUtils::SetActive(m_BtnSpeed, !battle.IsNetMode());
    EngineUtils::SetActive(m_GoGold, battle.CanShop());
    // The two kinds of build differ: the developer button is hidden in both, but the frame rate
    // only in bRelease builds.
    const bool isReleased = BuildFlags::bGov || BuildFlags::bRelease;
    EngineUtils::SetActive(m_BtnGM->Owner(), !isReleased);
    EngineUtils::SetActive(m_TxtFps->Owner(), !BuildFlags::bRelease);
    // The prompt is for the first main stage alone; a floor with the id 1 does not show it.
    EngineUtils::SetActive(m_BtnPrompt,
                           !battle.IsNetMode() && battle.GetBattleLevelID() == 1 &&
                               battle.GetBattleLevelType() == BattleLevelType::LEVEL_MAIN);
}

void UIBattleMain::Frame() {
    constexpr double kClickEffectTime = 1;
    const BattleExport* battle = BattleExport::GetInstance();
    if (!m_ControlTeam || !battle) return;
    // The effect goes back to the manager one real second after the latest press or drag, since
    // LockTarget renews the time on each of them.
    if (m_ClickEffectPlayer && Clock::RealTime() - m_PlayClickEffectTime >= kClickEffectTime)
        EffectMgr::Resycle(std::exchange(m_ClickEffectPlayer, nullptr).Get());
    // Levels count from 0 but are shown from 1: level 0 reads x1 and level 1 reads x2. The value
    // is read on every frame because SetGameSpeedGm can change it from outside the window.
    m_TxtScale->SetText(Format("x{0}", m_GameSpeedLevel + 1));
    EngineUtils::SetActive(m_GoTimeScaleLight, m_GameSpeedLevel > 0);
    // While the game is paused the text keeps the last time.
    if (m_BCounter) UpdateTime(battle->GetBattleAccuTime());
    UpdateEnergy();
    if (!BuildFlags::bRelease)
        m_TxtFps->SetText(Format("FPS:{0}", LogicCoreBehavior::instance->GetFps()));
}

void UIBattleMain::Disabled() {
    DropLockTarget();
    EffectMgr::Resycle(std::exchange(m_ClickEffectPlayer, nullptr).Get());
}

void UIBattleMain::DropLockTarget() {
    // The member is emptied as the player is handed back, so a second call cannot return the same
    // player twice. This matters because a target can be dropped by its death, by a new choice and
    // by the window closing.
    EffectMgr::Resycle(std::exchange(m_LockTargetEffectPlayer, nullptr).Get());
    // A unit may have no display, in which case there is no outline to remove.
    if (ActorDisplay* display = ActorDisplayMgr::GetActorDisplay(m_LockTarget))
        display->GetCurActorDisplayUnit()->RemoveOutLine();
    m_LockTarget = nullptr;
}

void UIBattleMain::UpdateTime(int time) {
    constexpr int kMinute = 60000, kSecond = 1000;
    // For 125000 ms the minutes are 125000 / 60000 = 2, and the rest of 5000 ms gives 5 seconds,
    // shown as 02:05.
    m_TxtTimeCounter->SetText(Format("{0:D2}:{1:D2}", time / kMinute, time % kMinute / kSecond));
}

/// Some skills produce energy, others need it.
void UIBattleMain::UpdateEnergy() {
    if (!m_BattleActorExport) return;
    const int energy = m_BattleActorExport->GetSkillEnergy();
    // The controls are touched only when the energy changes. m_Energy starts at -1, so an energy
    // of 0 is still written the first time.
    if (std::exchange(m_Energy, energy) == energy) return;
    // At least 1, so that a hero without energy does not cause a division by zero. An energy of 30
    // out of 120 fills a quarter of the slider.
    const int max = std::max(m_BattleActorExport->GetMaxSkillEnergy(), 1);
    m_SliderEnergy->SetValue(static_cast<float>(energy) / static_cast<float>(max));
    m_TxtEnergy->SetText(std::to_string(energy));
}

void UIBattleMain::OnBattleGoldChange() {
    if (const BattleActorExport* hero = Hero())
        m_TxtGold->SetText(std::to_string(hero->GetBattleTeamExport()->GetGold()));
}

// --- waves ---

void UIBattleMain::OnFreshPlayerExp() {
    const BattleSpawnExport* spawns = Spawns();
    if (!m_BattleActorExport || !spawns) return;
    const int level = spawns->GetLevel(), max = spawns->GetMaxExp();
    // The level has already risen when a wave ends. At level 3 the text stays at wave 3 while the
    // shop is open and moves to 4 afterwards. The smallest number shown in the shop is 1.
    const int wave = m_BSelectLevelUpIng ? std::max(level, 1) : level + 1;
    // After the last level, level + 1 would exceed the total, so 10 of 10 does not turn into 11 of
    // 10.
    m_TxtWaves->SetText(
        Format("{0}/{1}", std::min(wave, spawns->GetMaxLevel()), spawns->GetMaxLevel()));
    // A maximum of 0 would divide by zero; the bar is shown full instead.
    const float progress =
        max > 0 ? static_cast<float>(spawns->GetExp()) / static_cast<float>(max) : 1;
    m_SliderExp->SetValue(m_BSelectLevelUpIng ? 1 : progress);
}

/// Ends a wave: pays its gold and the interest on unspent gold, and opens the shop.
void UIBattleMain::OnBattleLevelUp(int /*level*/) {
    const BattleSpawnExport* spawns = Spawns();
    const BattleActorExport* hero = Hero();
    // Nothing is paid and no shop opens once the battle is finished.
    if (!spawns || !hero || BattleExport::GetInstance()->IsBattleFinished()) return;
    // Battles without a shop pay no gold here and only move the wave display on.
    if (!BattleExport::GetInstance()->CanShop()) return OnFreshPlayerExp();
    // Set before OnFreshPlayerExp below, which reads it to show the finished wave with a full bar.
    m_BSelectLevelUpIng = true;
    EngineUtils::SetActive(m_LevelUpEffect, true);
    EngineUtils::SetActiveFalse(m_TransDropTips);  // outdated, and visible behind the shop
    OnFreshPlayerExp();
    // Both payments come before the shop is shown, so the gold can already be spent when it opens.
    hero->GetBattleTeamExport()->AddGold(spawns->GetWaveRewardGold());
    hero->GetBattleTeamExport()->AddGold(InterestOf(*hero));
    UIBattleShopData shop;
    for (const SkillSlotParam& offer : hero->GetLevelUpSkillSlotParams())
        shop.skillSlotParams.push_back(offer);
    UIManager::Instance()->ShowWindow("UIBattleShop", shop);
}

void UIBattleMain::OnClickLevelUpSkillFinished() {
    // Cleared before the refresh, so that the counter moves on to the next wave.
    m_BSelectLevelUpIng = false;
    EngineUtils::SetActiveFalse(m_LevelUpEffect);
    OnFreshPlayerExp();
}

void UIBattleMain::OnClickBtnShowTips() {
    const BattleActorExport* hero = Hero();
    const BattleSpawnExport* spawns = Spawns();
    if (!hero || !spawns) return;
    const BattleTeamExport& team = *hero->GetBattleTeamExport();
    // The interest, the wave gold and the limit all include the team's bonus, so the player can
    // compare the interest with its limit directly.
    const int interest = team.GetGoldWithBonus(InterestOf(*hero));
    const int wave = team.GetGoldWithBonus(spawns->GetNextWaveRewardGold());
    m_TxtWaveInterest->SetText(TextOf(Texts::NextInterest, interest));
    m_TxtWaveBaseGold->SetText(TextOf(Texts::NextWaveGold, wave));
    m_TxtLimit->SetText(TextOf(Texts::InterestLimit, interest,
                               team.GetGoldWithBonus(hero->GetGoldInterestUpLimit())));
    // The same button opens and closes the panel. The texts are written before it appears, so it
    // never opens with old amounts.
    EngineUtils::SetActive(m_TransDropTips, !m_TransDropTips->IsActive());
}

// --- skills and goods ---

void UIBattleMain::OnFreshSkillItems() {
    if (!m_BattleActorExport) return;
    TList<int> learned;
    m_BattleActorExport->GetLearnSkillAuto(learned, true);
    // This list is parallel to the slots: entry i belongs to slot i, and FindFlightTarget depends
    // on that.
    m_autoSkillList.clear();
    for (const int skill : learned) m_autoSkillList.push_back(skill);
    // The number of slots is fixed. With three skills learned, slots 0 to 2 get their ids and
    // slots 3 and 4 get 0 instead of an id.
    CreateWidget(m_TransSkillRect, MaxSkillItemNum, m_skillItemList);
    for (size_t i = 0; i < m_skillItemList.size(); ++i)
        m_skillItemList[i]->OnInit(m_BattleActorExport,
                                   i < m_autoSkillList.size() ? m_autoSkillList[i] : 0);
    // Hide the energy from heroes whose skills cost none.
    const bool needsEnergy = std::ranges::any_of(m_autoSkillList, [this](int id) {
        const MobaSkillExport* skill = m_BattleActorExport->GetSkillByID(id);
        return skill && skill->CostsEnergy();
    });
    EngineUtils::SetActive(m_GoEnergy, needsEnergy);
}

void UIBattleMain::OnBattleSkillDurationChange(int skillId, int duration, bool bStart, bool bEnd) {
    for (const auto& slot : m_skillItemList)
        slot->OnBattleSkillDurationChange(skillId, duration, bStart, bEnd);
}

void UIBattleMain::OnFreshSkillPassiveNum() {
    for (const auto& slot : m_skillItemList) slot->OnFreshSkillPassiveNum();
}

void UIBattleMain::OnBuyBattleShopItem(const BattleShopDescExport* desc) {
    if (!m_BattleActorExport || !desc) return;
    auto& goods = m_BattleShopItemList;
    const bool isListed = std::ranges::any_of(
        goods, [desc](const auto* item) { return item->iItemID() == desc->iItemID(); });
    // Buying the same good again adds no second cell; the loop below only updates the count.
    if (!isListed) goods.push_back(desc);
    // Creates the cells before they are filled, so that cell i exists for each good i.
    // FindFlightTarget uses the same index for both lists.
    CreateWidgetWithRoot(m_TransItemParent, m_ItemTemplate, static_cast<int>(goods.size()),
                         m_BattleShopItemWidgetList);
    // Every cell is refreshed, not just that of the new purchase, so all counts are read from the
    // hero again.
    for (size_t i = 0; i < goods.size(); ++i) m_BattleShopItemWidgetList[i]->OnRefresh(goods[i]);
}

void UIBattleMain::OnBattleDropGold(const UCommonFloatingInfo& info) {
    if (!BattleExport::GetInstance()->CanShop()) return;
    // The message is constant, so the target is set in a copy. Without the icon, the target that
    // came with the message is kept.
    UCommonFloatingInfo coins = info;
    if (m_ImgGoldIcon) coins.endPos = m_ImgGoldIcon->Owner()->Position();
    UICommonFloating::Float(coins);
}

void UIBattleMain::OnBattleBuyShopItemFloating(const UCommonFloatingInfo& info) {
    if (!m_BattleActorExport || !info.shopDescExport) return;
    UCommonFloatingInfo goods = info;
    goods.endPos = FindFlightTarget(*info.shopDescExport);
    UICommonFloating::Float(goods);
}

/// Where a purchase flies to: its own cell, or the skill that it adds or improves.
engine::Vec3 UIBattleMain::FindFlightTarget(const BattleShopDescExport& goods) const {
    if (goods.iItemType() == BattleShopGoodsType::BATTLE_SHOP_ITEM_ITEM) {
        engine::LayoutQueue::Run();  // its cell may have just been added
        for (size_t i = 0; i < m_BattleShopItemList.size(); ++i)
            if (m_BattleShopItemList[i]->iItemID() == goods.iItemID())
                return m_BattleShopItemWidgetList[i]->Owner()->Position();
        // A good that has no cell yet flies to the list as a whole.
        return m_TransItemParent->Position();
    }
    const bool isNew = goods.iItemType() == BattleShopGoodsType::BATTLE_SHOP_ITEM_SKILL;
    // Starts at the last learned skill, which is where a new skill is expected; with three skills
    // that is slot 2. Goods that improve a skill search for its group, and keep this slot if no
    // learned skill matches.
    size_t slot = m_autoSkillList.empty() ? 0 : m_autoSkillList.size() - 1;
    for (size_t i = 0; i < m_autoSkillList.size() && !isNew; ++i) {
        const MobaSkillExport* skill = m_BattleActorExport->GetSkillByID(m_autoSkillList[i]);
        if (!skill || skill->GetSkillGroupID() != goods.iRelateSkillGroup()) continue;
        slot = i;
        break;
    }
    // The list of learned skills can be longer than the row of slots, so the index is checked
    // before use.
    return slot < m_skillItemList.size() ? m_skillItemList[slot]->Owner()->Position()
                                         : m_TransSkillRect->Position();
}

// --- speed and pause ---

void UIBattleMain::SetGameSpeedLevel() {
    GameSpeedManager& speeds = GameSpeedManager::Instance();
    speeds.SetSpeed(GameSpeedCtlType::BattleMain, speeds.GetSpeedCfgByLevel(m_GameSpeedLevel));
}

void UIBattleMain::SetGameSpeedGm(int level, float speed) {
    // Stores the level apart from the speed, so the label shows level + 1 whatever speed was
    // given. The next press of the speed button replaces both.
    m_GameSpeedLevel = level;
    GameSpeedManager::Instance().SetSpeed(GameSpeedCtlType::BattleMain, speed);
}

void UIBattleMain::OnInitGameSpeed() {
    using Authority = MonthCardDataMgr::Authority;
    const bool canSpeedUp =
        WasWonBefore() && PlayerDataMgr::GetDataMgr<MonthCardDataMgr>()->IsHasMonthAuthority(
                              Authority::AURHORITY_ADDGAMETIMESCALE);
    // The condition becomes the level: false is 0 and true is 1. This replaces a level left from
    // an earlier battle, since the member is static.
    m_GameSpeedLevel = canSpeedUp;
    SetGameSpeedLevel();
}

void UIBattleMain::OnClickBtnSpeed() {
    using Authority = MonthCardDataMgr::Authority;
    constexpr int kLevels = 2;
    // Checked before the card, so a player who lacks both is told about the win first.
    if (!WasWonBefore()) return UICommonTips::Show(Texts::FasterAfterAWin);
    if (!PlayerDataMgr::GetDataMgr<MonthCardDataMgr>()->IsHasMonthAuthority(
            Authority::AURHORITY_ADDGAMETIMESCALE))
        return UICommonTips::Show(Texts::FasterWithACard);
    // Alternates between 0 and 1. A higher level set by a developer also returns to 0.
    m_GameSpeedLevel = m_GameSpeedLevel + 1 >= kLevels ? 0 : m_GameSpeedLevel + 1;
    SetGameSpeedLevel();
}

void UIBattleMain::OnClickBtnPause() {
    UIManager::Instance()->ShowWindow("UIBattlePasue", m_BattleActorExport);
}

void UIBattleMain::OnClickBtnGM() {
    // A second condition besides the hidden button: the window opens only if the running session
    // allows it.
    if (LogicCoreBehavior::instance->IsOpenGM()) UIManager::Instance()->ShowWindow("UIBattleGM");
}

// --- the next target ---

void UIBattleMain::LockTarget(engine::Vec2 screenPos) {
    constexpr const char *kLockEffect = "Assets/Res/effectPreab/tx/ui_attack.prefab",
                         *kClickEffect = "Assets/Res/effectPreab/tx/Dianjixiaoguo_z.prefab";
    constexpr auto kLod = EffectPlayLodType::MAPFOG;
    constexpr engine::Colour kLocked{1, 0.48f, 0.38f, 1};  // same as the mark above it
    const BattleCamera* camera = BattleCamera::Ins();
    BattleExport* battle = BattleExport::GetInstance();
    if (!camera || !battle) return;
    const LogicVector3 position = camera->ScreenPointToWorldLogicPos(screenPos);
    // The battle is asked on every press and drag, even if the same unit is hit again; only the
    // mark below depends on a change.
    BattleActorExport* const target = battle->LockTargetByPos(position);
    // Hitting the same unit again keeps its mark instead of restarting the effect, and hitting
    // none leaves the old mark in place. The old target is dropped before the member is
    // overwritten, because DropLockTarget finds the outline through it.
    if (target && target != m_LockTarget) {
        DropLockTarget();
        m_LockTarget = target;
        if (ActorDisplay* display = ActorDisplayMgr::GetActorDisplay(target)) {
            m_LockTargetEffectPlayer =
                EffectMgr::PlayEffect(kLockEffect, display, "e_top", true, {}, 1, kLod);
            display->GetCurActorDisplayUnit()->InitOutLine(kLocked);
        }
    }
    m_PlayClickEffectTime = Clock::RealTime();
    const engine::Vec3 at = BattleUIHelper::GetWorldPos(position);
    // One player serves all taps: while it is alive it is moved to the new place, so dragging does
    // not pile up effects.
    if (!m_ClickEffectPlayer)
        m_ClickEffectPlayer = EffectMgr::PlayEffect(
            kClickEffect, true, MobaResDBMeta::LegionType::LEGION_JUSTICE, at, {}, 1, kLod, false);
    if (m_ClickEffectPlayer) m_ClickEffectPlayer->Owner()->SetPosition(at);
}

void UIBattleEventUils::OnBattleSurrenderEvent() {
    BattleExport* battle = BattleExport::GetInstance();
    if (!battle)
        return LogUtils::LogError("UIBattleEventUils.OnBattleSurrenderEvent.battleExport is null");
    const BattleTeamExport* team = battle->GetControlBattleTeam();
    if (!team)
        return LogUtils::LogError("UIBattleEventUils.OnBattleSurrenderEvent.controllTeam is null");
    // Surrender goes into the battle as an event and changes nothing here directly. It needs both
    // the battle and the controlled team; if either is missing, an error is logged and no event is
    // added.
    BattleEventInput input;
    input.teamType = team->GetBattleTeamType();
    input.args = BattleEventArgs_Surrender{team->GetLegionType()};
    battle->AddBattleEvent(input);
}
