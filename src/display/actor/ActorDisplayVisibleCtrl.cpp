/*
 * Decides, for one part of one unit at a time, whether it shows, and passes the result to the
 * figure, the effects, the minimap or the head bar. Update() picks a handler from kActions by part
 * kind and hands it a Part. The handler combines the caller's three flags with the state of the
 * battle actor. Handlers that act on the result of UpdateFlags() touch the display only after a
 * change or a forced update, while those that call StoreFlags() push their values without such a
 * test. The flags stored in DisplayCompentInfo carry the decision from one call to the next.
 */
#include "display/actor/ActorDisplayVisibleCtrl.h"

#include <algorithm>

#include "battle/core/BattleCore.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/core/export/BattleWatchTowerExport.h"
#include "display/actor/ActorAnimation.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayEffect.h"
#include "display/actor/ActorDisplayUnit.h"
#include "display/actor/ActorHeadDisplay.h"
#include "display/batch/DynMeshRender.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "session/AppSettings.h"
#include "session/UIBattleContext.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Monsters.h"

namespace {

using Visibility = ActorDisplayVisibleCtrl::Visibility;

/// One part of one unit.
struct Part {
    // The references are borrowed from Update() for one call, so a Part must not be kept. Writes
    // to info do last, because it refers to the display's own record.
    ActorDisplay& display;
    BattleActorExport& actor;
    const Visibility& visibility;
    DisplayCompentInfo& info;
    ActorHeadDisplay* head;  // null for a unit without a bar

    /// Stores the decision. Returns true when it has to be applied.
    bool UpdateFlags(bool isShown) const {
        // bVisableFlag is the newest decision and bLastVisableFlag the last one that was reported
        // for applying. A forced update is used up here: with both flags true, the first call
        // after bForceUpdate returns true and the next one false. A caller that ignores a true
        // result won't get it again until something changes.
        info.bVisableFlag = isShown;
        if (!info.bForceUpdate && info.bLastVisableFlag == isShown) return false;
        info.bLastVisableFlag = isShown;
        info.bForceUpdate = false;
        return true;
    }
    /// Stores the decision for a part that is updated every time.
    void StoreFlags() const {
        // This records the camera flag, not what the handler ends up showing. A bar that is hidden
        // for another reason still has true here.
        info.bVisableFlag = info.bLastVisableFlag = visibility.bCameraVisable;
        info.bForceUpdate = false;
    }
};

// Without a battle this is false, so whatever depends on it stays hidden.
bool IsRunning() {
    const BattleExport* battle = BattleExport::GetInstance();
    return battle && battle->GetCurBattlePhase() == BATTLEPHASE::BATTLE_RUNNING;
}

// In milliseconds, and 0 without a battle.
int BattleTime() {
    const BattleExport* battle = BattleExport::GetInstance();
    return battle ? battle->GetBattleAccuTime() : 0;
}

// --- the figure ---

/// Hides mines of one kind that the enemy owns, and most of the neutral ones. Returns false for a
/// hidden neutral mine, which needs no further decision.
bool MayShowMine(const Part& part) {
    constexpr int kMine = 20000201, kLastGroup = 3;
    const BattleActorExport& actor = part.actor;
    // Other kinds of units, mines of the controlled legion and inactive mines pass untouched.
    if (actor.GetResID() != kMine || actor.GetLegionType() == BattleCore::GetControlLegionType() ||
        !part.display.Owner()->IsActive())
        return true;
    // A mine owned by the other side is hidden but still returns true, so OnVisible_model() goes
    // on to store its flags and to pause or resume its figure.
    if (actor.GetTeamType() != BattleTeamType::WHITE) {
        part.display.ShowObject(false);
        return true;
    }
    const GoldMineRunConfigExport mine = actor.GetGoldGoldMineRunConfigExport();
    if (mine.spawnGroudID <= 0) return true;
    // Group numbers are one above spawn indices: group 2 belongs to the team with spawn index 1. A
    // missing battle or team matches nothing.
    const auto belongsTo = [&mine](BattleTeamType type) {
        const BattleExport* battle = BattleExport::GetInstance();
        const BattleTeamExport* team = battle ? battle->GetTeam(type) : nullptr;
        return team && team->GetSpawnIndex() == mine.spawnGroudID - 1;
    };
    // Only mines with group index 3 can stay, and they go too once the actor is in the fog spy and
    // the group belongs to blue or red. A mine with index 2 is hidden whatever its group.
    if (mine.spawnGroudIndex == kLastGroup &&
        !(actor.GetActorInMapFogSpy() &&
          (belongsTo(BattleTeamType::BLUE) || belongsTo(BattleTeamType::RED))))
        return true;
    part.display.ShowObject(false);
    return false;
}

void OnVisible_model(const Part& part) {
    // The names bind by position. All three members are bool, so reordering Visibility would swap
    // their meanings here without an error.
    const auto& [isInCamera, isLogic, isStealthy] = part.visibility;
    const BattleActorExport& actor = part.actor;
    bool isShown = isInCamera && isLogic && !isStealthy;
    // This comes before UpdateFlags(), so a hidden neutral mine leaves its stored flags as they
    // were.
    if (actor.IsBuilding() && !MayShowMine(part)) return;
    // Buildings follow the map alone and monsters the camera alone. The buff only lifts the
    // stealth test: a stealthy unit in view that the battle lets the player see is shown with it
    // and hidden without it.
    if (actor.IsBuilding())
        isShown = actor.GetBuildActorShowInMap();
    else if (actor.IsMonster())
        isShown = isInCamera;
    else if (actor.GetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_XSPACE))
        isShown = isInCamera && isLogic;
    if (!part.UpdateFlags(isShown)) return;
    part.display.GetCurActorDisplayUnit()->SetVisiable(isShown);
    if (ActorAnimation* animation = part.display.GetActorAnimation()) animation->Enable(isShown);
}

void OnVisible_model_effect(const Part& part) {
    part.StoreFlags();
    part.display.GetActorDisplayEffect()->OnShowEffect(part.visibility.bCameraVisable);
}

void OnVisible_shadow(const Part& part) {
    // UpdateFlags() has to stay the first operand below, so that the decision is stored even for a
    // unit without a shadow. The camera plays no part in it.
    auto* shadow = part.display.Owner()->Get<DynGroundSpriteRender>();
    if (part.UpdateFlags(part.visibility.bLogicVisble) && shadow)
        shadow->Enable(part.visibility.bLogicVisble);
}

void OnVisible_minimap(const Part& part) {
    const BattleActorExport& actor = part.actor;
    const bool isDoor = actor.GetBattleActorType() == BattleActorType::TRANSFERDOOR;
    // Doors are forced, so ShowInMiniMap(true) is repeated at every update.
    if (isDoor) part.info.bForceUpdate = true;
    const bool isShown =
        isDoor || (actor.IsBuilding() || actor.IsMonster() ? actor.GetBuildActorShowInMap()
                                                           : part.visibility.bLogicVisble);
    if (part.UpdateFlags(isShown)) part.display.ShowInMiniMap(isShown);
}

/// Keeps its value while the unit can be damaged, and is false otherwise.
void OnVisible_beattacked(const Part& part) {
    // The old value is one of the operands, so this handler can clear the flag but never raise it;
    // that has to happen elsewhere. Nothing is drawn here. The figure's IsVisiable() ties the
    // result to the model part, which calls SetVisiable().
    const bool canBeAttacked =
        part.actor.IsBuilding() ||
        (part.display.GetCurActorDisplayUnit()->IsVisiable() && !part.actor.IsGod());
    part.UpdateFlags(part.info.bLastVisableFlag && canBeAttacked);
}

void OnVisible_stealview(const Part& part) {
    constexpr float kStealthAlpha = 0.3f;
    DisplayCompentData& data = part.display.GetDisplayCompentData();
    const bool isHidden = data.bHasStealBuff;
    // Forced while the buff lasts and once more after it ends. That last pass finds isHidden false
    // and sets the alpha back to 1.
    if (isHidden || data.bLastHasStealBuff) part.info.bForceUpdate = true;
    data.bLastHasStealBuff = isHidden;
    // bStealthVisble means hidden from the player. With the buff, true gives isShown false and
    // alpha 1, and false gives a shown unit at alpha 0.3. Without the buff the unit is shown at 1.
    const bool isShown = !(part.visibility.bStealthVisble && isHidden);
    if (!part.UpdateFlags(isShown)) return;
    const float alpha = isHidden && isShown ? kStealthAlpha : 1;
    part.display.GetCurActorDisplayUnit()->OnChangeAlpha(alpha);
    part.display.GetActorDisplayEffect()->OnChangeAlpha(alpha);
    part.display.SetAlpha(alpha);
    // OnVisible_model_effect() sets the same switch from the camera flag, so the part updated last
    // decides.
    part.display.GetActorDisplayEffect()->OnShowEffect(isShown);
}

// --- head bar ---

void OnVisible_ui_blood(const Part& part) {
    const bool isShown = part.visibility.bCameraVisable && part.actor.IsALive();
    // The decision counts as applied even when there is no bar. A bar that appears later needs
    // bForceUpdate to receive an unchanged one.
    if (part.UpdateFlags(isShown) && part.head) part.head->ShowBloodUI(isShown);
}

void OnVisible_ui_level(const Part& part) {
    const BattleActorExport& actor = part.actor;
    if (!actor.IsHero() && !actor.IsMonster() && !actor.IsBuilding()) return;
    part.StoreFlags();
    const bool isHidden = actor.IsBuilding() && UIBattleContext::isHideBuildingHP;
    // Among buildings, only a base has a level to show.
    const bool hasLevel = actor.IsBase() || actor.IsHero() || actor.IsMonster();
    if (part.head)
        part.head->ShowActorLevel(
            IsRunning() && part.visibility.bCameraVisable && !isHidden && hasLevel, false);
}

void OnVisible_summoned_progress(const Part& part) {
    part.StoreFlags();
    if (!part.head || !part.actor.IsSummoned()) return;
    // A remaining time of 3000 out of 12000 gives 0.25. A life below 1 gives 0 instead of a
    // division by zero, and 0 hides the bar.
    const int life = part.actor.GetSummonedLifeTime();
    const float left = life >= 1 ? static_cast<float>(part.actor.GetSummonedRemainTime()) /
                                       static_cast<float>(life)
                                 : 0;
    part.head->SetLifeTimeVisiable(part.visibility.bCameraVisable && left > 0, left);
}

void OnVisible_skill_progress(const Part& part) {
    if (!part.actor.IsHero()) return;
    part.StoreFlags();
    if (!part.head) return;
    const UISkillProgress skill = part.display.GetUISkillProgress();
    if (!skill.bShow || !part.visibility.bCameraVisable)
        return part.head->OnShowSkillProgress(false, 0);
    // Battle time decides whether the skill is still running, but the engine clock moves the bar.
    // With iAllTime 2000, 0.5 seconds on that clock give 500 / 2000 = 0.25. Once the battle time
    // is up the progress is 0, and the bar stays until bShow is cleared.
    float progress = 0;
    if (BattleTime() - skill.iStartTime < skill.iAllTime) {
        const auto elapsed = static_cast<float>(engine::Clock::Time() - skill.iStartDisplayTime);
        progress = std::clamp(elapsed * 1000 / static_cast<float>(skill.iAllTime), 0.0f, 1.0f);
    }
    part.head->OnShowSkillProgress(true, progress);
}

void OnVisible_carry_dead_body(const Part& part) {
    part.StoreFlags();
    if (part.head)
        part.head->SetCarryDeadBodyVisable(part.visibility.bCameraVisable &&
                                           !part.actor.IsInCarrier());
}

void OnVisible_watch_tower_slider(const Part& part) {
    if (!part.actor.IsWatchTower()) return;
    part.StoreFlags();
    const BattleExport* battle = BattleExport::GetInstance();
    const BattleWatchTowerExport* towers = battle ? battle->GetBattleWatchTowerExport() : nullptr;
    if (!part.head) return;
    part.head->ShowDescUI(part.visibility.bCameraVisable);
    // Without a battle only the slider is hidden; the description still follows the camera.
    part.head->ShowSliderUI(part.visibility.bCameraVisable && towers &&
                            towers->GetWatchTowerShowSlider(part.actor.GetObjectID()));
}

void OnVisible_barrier(const Part& part) {
    constexpr int kHitDisplayTime = 2000;  // ms
    if (part.actor.GetActorSubType() != BattleActorSubType::SUBTYPE_BARRIER) return;
    const bool isShown = part.visibility.bCameraVisable;
    // The result of UpdateFlags() is not used: the bar is set at every update, because a hit stops
    // counting as time passes, without any change in visibility.
    part.info.bForceUpdate = true;
    part.UpdateFlags(isShown);
    const HpDisplyType displayType = AppSettings::m_HpDisplyType;
    // A hit at 5000 counts up to and including 7000.
    const bool isHit =
        part.display.GetDisplayCompentData().lastBeAtkTime + kHitDisplayTime >= BattleTime();
    // Values from Max upwards leave the bar as it is. AllTheTime needs no hit, while the other
    // settings show the first element only after one.
    if (part.head && displayType < HpDisplyType::Max)
        part.head->ShowCommonDescUI(isShown && (displayType == HpDisplyType::AllTheTime || isHit),
                                    isShown);
}

void OnVisible_carry_actor_num(const Part& part) {
    if (!part.actor.IsCarrier()) return;
    part.StoreFlags();
    if (part.head)
        part.head->ShowCarryLoadFlgNum(part.visibility.bCameraVisable &&
                                       part.actor.GetCarrayActorList().Count() > 0);
}

void OnVisible_goldminer_num(const Part& part) {
    part.StoreFlags();
    CreateMinerInfo info;
    // The numbers are passed on even when the unit has none to report; the first argument is false
    // then.
    const bool isMine = part.actor.GetCreateGoldMinerInfo(info);
    if (part.head)
        part.head->SetGoldMinerProgress(part.visibility.bCameraVisable && isMine, info.curNum,
                                        info.maxNum, info.createInterval, info.lastCreateTime);
}

/// Visible to the unit's own side only.
void OnVisible_woodworking_num(const Part& part) {
    part.StoreFlags();
    CreateMinerInfo info;
    const bool isBase = part.actor.GetCreateCopperMinerInfo(info);
    // Hidden outside the running phase as well, unlike the gold miner numbers.
    const bool isShown = IsRunning() && part.visibility.bCameraVisable &&
                         part.actor.GetLegionType() == BattleCore::GetControlLegionType();
    if (part.head)
        part.head->SetBaseCopperMinerProgress(isShown && isBase, info.curNum, info.maxNum,
                                              info.curTempNum, info.maxTempNum, info.createInterval,
                                              info.lastCreateTime, info.startTime);
}

void OnVisible_goldmine_remainnum(const Part& part) {
    part.StoreFlags();
    if (part.head)
        part.head->SetGetGoldRemainGold(part.visibility.bCameraVisable &&
                                        part.display.Owner()->IsActive());
}

void OnVisible_construct_changed(const Part& part) {
    part.StoreFlags();
    // Called whether or not the unit is in view, as no flag is passed.
    if (part.head) part.head->UpdateConstructNum();
}

/// For parts of the bar that show whenever the unit is in view.
template <void (ActorHeadDisplay::*Show)(bool)>
void OnVisible_head(const Part& part) {
    // The method is a template argument, so each instance is a plain function that fits into
    // kActions.
    part.StoreFlags();
    if (part.head) (part.head->*Show)(part.visibility.bCameraVisable);
}

using Action = void (*)(const Part& part);

/// By ActorDisplayCompentType. Null: the part is not drawn here.
constexpr Action kActions[] = {OnVisible_model,
                               OnVisible_ui_blood,
                               OnVisible_model_effect,
                               OnVisible_shadow,
                               OnVisible_minimap,
                               nullptr,
                               OnVisible_beattacked,
                               OnVisible_stealview,
                               OnVisible_ui_level,
                               nullptr,
                               OnVisible_summoned_progress,
                               OnVisible_skill_progress,
                               nullptr,
                               OnVisible_carry_dead_body,
                               OnVisible_watch_tower_slider,
                               nullptr,
                               OnVisible_barrier,
                               OnVisible_carry_actor_num,
                               OnVisible_head<&ActorHeadDisplay::SetSkillEnergy>,
                               OnVisible_head<&ActorHeadDisplay::SetEnergyCDProgress>,
                               OnVisible_head<&ActorHeadDisplay::SetBuffShow>,
                               nullptr,
                               OnVisible_goldminer_num,
                               nullptr,
                               OnVisible_head<&ActorHeadDisplay::ShowDeadBodySkillUI>,
                               OnVisible_woodworking_num,
                               OnVisible_goldmine_remainnum,
                               OnVisible_construct_changed,
                               nullptr,
                               nullptr};
// This catches a missing or extra entry, but not two that are swapped. A new part kind needs its
// entry at the same position as in the enum.
static_assert(std::size(kActions) == static_cast<size_t>(ActorDisplayCompentType::MAX));

}  // namespace

void ActorDisplayVisibleCtrl::Update(ActorDisplay& actorDisplay, ActorDisplayCompentType kind,
                                     const Visibility& visibility) {
    // The index is not tested, so `kind` must be below MAX.
    const Action action = kActions[static_cast<size_t>(kind)];
    BattleActorExport* actor = actorDisplay.GetOwner();
    if (action && actor)
        action({actorDisplay, *actor, visibility, actorDisplay.GetDisplayCompentInfo(kind),
                actorDisplay.GetActorHeadDisplay()});
}
