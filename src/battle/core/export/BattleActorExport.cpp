/*
 * Gives code outside the battle a view of one actor: its state, its display data and its shop.
 * Init() copies model, sound, icon and effect paths from the tables into m_ActorDescString, while
 * the getters ask the actor at each call. OnDestroy() cuts the tie to the actor, after which the
 * getters answer with neutral values, so a holder of the export can outlive the actor. Shop calls
 * that change something pass an extra gate, ShopIfAllowed(), and those that only read go through
 * Upgrades().
 */
#include "battle/core/export/BattleActorExport.h"

#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/states/BuffStatuses.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/AITypes.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/Battle.h"
#include "battle/core/export/MobaSkillExport.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapFogMgr.h"
#include "battle/map/PopulationTypes.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/growth/HeroSkins.h"

namespace {

/// For skins that this client does not know: another player may have a newer one.
const ResSystemHeroSkinDescExport* DefaultSkin(SkinType kind) {
    // Takes the first row of the wanted kind that is marked as default, in table order. Null when
    // the table has none, so callers have to test the result.
    for (const auto* row :
         GameCoreDataMgr::Instance()->GetGameDataList<ResSystemHeroSkinDescExport>())
        if (row->iSkinType() == kind && row->chIsDefault() > 0) return row;
    return nullptr;
}

}  // namespace

// Needs a live actor, as its transform is fetched at once. The address is stored, not a copy, so
// later movement shows through m_Transform without an update.
BattleActorExport::BattleActorExport(BattleActor* actor)
    : m_BattleActor(actor), m_Transform(&actor->GetTransform()) {}

// Clears the old data first, because the readers skip fields whose table row does not exist, and
// those would otherwise keep values of an earlier call. Needs the actor to be set: without it
// IsHero() is false and the ids read as 0.
void BattleActorExport::Init() {
    m_ActorDescString = {};
    if (IsHero())
        ReadHeroRows();
    else
        ReadMonsterRows();
}

void BattleActorExport::ReadHeroRows() {
    // The display row is found by the resource id and the skin by the skin id, so either can be
    // absent without affecting the other.
    if (const auto* row = BattleRowOf<ResHeroDisplayDescExport>(GetResID()))
        m_ActorDescString.baseMoveAniSpeed = row->GetBaseMoveAniSpeed();
    const auto* skin = BattleRowOf<ResSystemHeroSkinDescExport>(GetModelSkinID());
    if (!skin) skin = DefaultSkin(SkinType::SKIN_HERO);
    // With no default skin either, the paths stay as Init() reset them.
    if (!skin) return;
    m_ActorDescString.szModePath = skin->GetModePath();
    m_ActorDescString.szSpawnSoundPath = skin->GetHightModeBirthVoicePath();
    m_ActorDescString.szDeathSoundPath = skin->GetHightModeDeathVoicePath();
    m_ActorDescString.szTalkPath = skin->GetHightModeTalkVoicePath();
}

// Fills the data from two independent tables: the display row of the unit, then the row of its
// skin. For walls a third lookup can replace the model path, so the order of the blocks matters.
void BattleActorExport::ReadMonsterRows() {
    ActorDescString& desc = m_ActorDescString;
    if (const auto* row = BattleRowOf<ResMonsterDisplayDescExport>(GetResID())) {
        desc.szDeathBodyModelPath = row->GetDeathBodyModelPath();
        desc.szSpecialDeathBodyModelPath = row->GetSpecialDeathBodyModelPath();
        desc.szWinDeathEffectPath = row->GetWinDeathEffectPath();
        desc.szBuildEffectPath = row->GetBuildEffectPath();
        desc.chBuildingAtkWarnning = row->chBuildingAtkWarnning();
        desc.chMinMapIsShow = row->chMinMapIsShow();
        desc.szMyHeadUI = row->GetMyHeadUI();
        desc.szFriendHeadUI = row->GetFriendHeadUI();
        desc.szEnemyHeadUI = row->GetEnemyHeadUI();
        desc.baseMoveAniSpeed = row->GetBaseMoveAniSpeed();
    }
    if (const auto* skin = BattleRowOf<ResMobaMonsterSkinDescExport>(GetModelSkinID())) {
        desc.szSpawnSoundPath = skin->GetSpawnSoundPath();
        desc.szDeathSoundPath = skin->GetDeathSoundPath();
        desc.szMonsterCircleIcon = skin->GetCircleIcon();
        desc.szMonsterSquareIcon = skin->GetSquareIcon();
        desc.szMonsterHexagonIcon = skin->GetHexagonIcon();
        desc.szSpawnEffectPath = skin->GetSpawnEffectPath();
        desc.szDeathEffectPath = skin->GetDeathEffectPath();
        desc.szModePath = skin->GetModePath();
        desc.chIsDeathEffectAffectedByClone = skin->chIsDeathEffectAffectedByClone();
        desc.szBeginBuildingShieldEffeft = skin->GetBeginBuildingShieldEffeft();
        desc.szEndBuildingShieldEffeft = skin->GetEndBuildingShieldEffeft();
    }
    if (!IsBase()) return;
    // A wall uses one of the player's skins.
    const auto* skin = BattleRowOf<ResSystemHeroSkinDescExport>(GetModelSkinID());
    // The default skin is a last resort, for when neither table gave a model. If the monster skin
    // has set a path and the player's skin is unknown, that path stays.
    if (!skin && GetModePath().empty()) skin = DefaultSkin(SkinType::SKIN_WALL);
    if (skin) desc.szModePath = skin->GetModePath();
}

// Refreshes the display data when a unit takes on another resource id. Unlike Init() it does not
// clear anything first: fields that it does not assign, such as the head UI and the hexagon icon,
// keep their values, and so do all fields of a row that is not found. Heroes are left alone.
void BattleActorExport::OnUpdateActorResID(int iResID) {
    if (IsHero()) return;
    ActorDescString& desc = m_ActorDescString;
    if (const auto* row = BattleRowOf<ResMonsterDisplayDescExport>(iResID)) {
        // Here the sounds come from the display row of the new id, whereas ReadMonsterRows() takes
        // them from the skin.
        desc.szSpawnSoundPath = row->GetSpawnSoundPath();
        desc.szDeathSoundPath = row->GetDeathSoundPath();
        desc.szDeathBodyModelPath = row->GetDeathBodyModelPath();
        desc.szSpecialDeathBodyModelPath = row->GetSpecialDeathBodyModelPath();
        desc.szWinDeathEffectPath = row->GetWinDeathEffectPath();
        desc.szBuildEffectPath = row->GetBuildEffectPath();
        desc.chBuildingAtkWarnning = row->chBuildingAtkWarnning();
    }
    // The skin id is read from the actor, not derived from iResID, so the actor must already have
    // its new skin when this is called.
    if (const auto* skin = BattleRowOf<ResMobaMonsterSkinDescExport>(GetModelSkinID())) {
        desc.szMonsterCircleIcon = skin->GetCircleIcon();
        desc.szMonsterSquareIcon = skin->GetSquareIcon();
        desc.szSpawnEffectPath = skin->GetSpawnEffectPath();
        desc.szDeathEffectPath = skin->GetDeathEffectPath();
        desc.szModePath = skin->GetModePath();
        desc.chIsDeathEffectAffectedByClone = skin->chIsDeathEffectAffectedByClone();
    }
}

// To be called before the actor is freed, as both pointers refer to it. The transform is swapped
// for an empty one instead of null, so that code reading it needs no test. That object is static
// and const, so destroyed exports can share it.
void BattleActorExport::OnDestroy() {
    static const LogicTransform emptyTransform;
    m_Transform = &emptyTransform;
    m_BattleActor = nullptr;
    m_DisplayObjId = -1;
}

// Reports the death to the battle. Uses the actor without a test, so it has to come before
// OnDestroy().
void BattleActorExport::OnActorDie() {
    m_BattleActor->GetBattle()->OnActorDie();
}

// Null in two cases: the actor is gone, or it has no battle.
BattleExport* BattleActorExport::GetBattleExport() const {
    const Battle* battle = m_BattleActor ? m_BattleActor->GetBattle() : nullptr;
    return battle ? battle->GetBattleExport().get() : nullptr;
}

// Like GetBattleExport(), null without an actor and also for an actor without a team.
BattleTeamExport* BattleActorExport::GetBattleTeamExport() const {
    const BattleTeam* team = m_BattleActor ? m_BattleActor->GetBattleTeam() : nullptr;
    return team ? team->GetBattleTeamExport() : nullptr;
}

// Writes a getter that asks the actor, or returns Type{} once OnDestroy() has run: 0, false, a
// zero vector or the enum value 0. `value` is pasted behind the arrow, so it can be a chain of
// calls or a comparison such as `> 0`; only the actor itself is tested, not the links of the
// chain. Without an actor IsALive() and IsDead() are both false, so neither is the negation of the
// other. The second FORWARD below takes the fallback as an argument, as with GetExeCmdUID(), where
// it is -1.
#define FORWARD(Type, Name, value)                                                            \
    Type BattleActorExport::Name() const {                                                    \
        return m_BattleActor ? static_cast<Type>(AsFullActor(m_BattleActor)->value) : Type{}; \
    }
using enum BuffEffectType;
// identity
FORWARD(int, GetObjectID, GetObjectID())
FORWARD(int, GetInsId, GetInsId())
FORWARD(int, GetResID, GetResID())
FORWARD(int, GetLevel, GetLevel())
FORWARD(int, GetModelSkinID, GetModelSkinID())
FORWARD(BattleActorType, GetBattleActorType, GetActorType())
FORWARD(BattleActorSubType, GetActorSubType, GetActorSubType())
FORWARD(BattleTeamType, GetTeamType, GetTeamType())
FORWARD(LegionType, GetLegionType, GetLegionType())
FORWARD(int, GetTeamPlayID, GetBattleTeam()->GetPlayerID())
FORWARD(bool, IsControlPlayer, IsControlPlayer())
FORWARD(bool, IsControlPlayerLegion, IsControlPlayerLegion())
FORWARD(MonsterLevel, GetMonsterLevel, GetMonsterLevel())
FORWARD(int, GetGoldMineIndex, GetGoldMineIndex())
FORWARD(GoldMinerType, GetGoldMinerType, GetGoldMinerType())
FORWARD(ResWeaponType, GetWeaponType, GetWeaponType())
FORWARD(int, GetAramParam, GetArmorType())
FORWARD(int, GetPvcGroupID, GetPvcGroupID())
FORWARD(bool, IsHero, IsHero())
FORWARD(bool, IsDogface, IsDogface())
FORWARD(bool, IsBuilding, IsBuilding())
FORWARD(bool, IsTower, IsTower())
FORWARD(bool, IsBase, IsBase())
FORWARD(bool, IsSummoned, IsSummoned())
FORWARD(bool, IsStillSummoned, IsStillSummoned())
FORWARD(bool, IsCreaturesSummoned, IsCreaturesSummoned())
FORWARD(bool, IsMonster, IsMonster())
FORWARD(bool, IsPet, IsPet())
FORWARD(bool, IsScout, IsScout())
FORWARD(bool, IsCarrier, IsCarrier())
FORWARD(bool, IsBarracks, IsBarracks())
FORWARD(bool, IsGate, IsGate())
FORWARD(bool, IsWatchTower, IsWatchTower())
FORWARD(bool, IsGoldMine, IsGoldMine())
FORWARD(bool, IsGoldMiner, IsGoldMiner())
FORWARD(bool, IsStasisTrap, IsStasisTrap())
FORWARD(bool, IsSceneObject, IsSceneObject())
FORWARD(bool, IsALive, IsALive())
FORWARD(bool, IsDead, IsDead())
FORWARD(bool, CanBeSelect, CanBeSelect())
FORWARD(bool, GetDescCanBeSelect, GetActorResData()->GetCanBeSelect() > 0)
// position and movement
FORWARD(LogicVector3, GetSpawnPostion, GetSpawnTransform().position)
FORWARD(LogicVector3, GetHeroSpawnPos, GetSpawnTransform().position)
FORWARD(LogicVector3, GetTPPosition, GetActorBlackboard()->GetTPPosRecord())
FORWARD(LogicVector3, GetScoutMovToPoint, GetExtraMovPoint())
FORWARD(int, GetFightY, GetFightY())
FORWARD(int, GetCrowdSize, GetCrowdSize())
FORWARD(int, GetColliderRadius, GetColliderRadius())
FORWARD(bool, IsInCarrier, IsInCarrier())
FORWARD(ResActorMoveType, GetActorMoveType, GetActorMoveType())
FORWARD(int, GetMoveSpeed, GetActorAttrMgr()->GetMoveSpeed())
FORWARD(int, GetBaseMoveSpeed, GetActorAttrMgr()->GetBaseMoveSpeed())
// attributes, and damage dealt and taken
FORWARD(BattleActorState, GetState, GetState())
FORWARD(int, GetHP, GetActorAttrMgr()->GetHP())
FORWARD(int, GetHPMax, GetActorAttrMgr()->GetHPMax())
FORWARD(int, GetSkillEnergy, GetActorBlackboard()->GetSkillEnergy())
FORWARD(int, GetMaxSkillEnergy, GetMaxSkillEnergy())
FORWARD(int, GetEvasionRate, GetActorAttrMgr()->GetEvasionRate())
FORWARD(bool, IsMagicValAttr, GetActorAttrMgr()->IsMagicValAttr())
FORWARD(int, GetLastDamageTime, GetActorBlackboard()->GetLastDamageTime())
FORWARD(int, GetLastAttackTime, GetActorBlackboard()->GetLastAttackTime())
FORWARD(int, GetTotalDps, GetActorBlackboard()->GetTotalDps())
FORWARD(int, GetTotalBearHurt, GetActorBlackboard()->GetTotalBearHurt())
FORWARD(int, GetTotalBearAdDps, GetActorBlackboard()->GetTotalBearAdDps())
FORWARD(int, GetTotalBearApDps, GetActorBlackboard()->GetTotalBearApDps())
FORWARD(int, GetTotalBearRealDps, GetActorBlackboard()->GetTotalBearRealDps())
FORWARD(int, GetContinueHurt, GetActorBlackboard()->GetContinueHurt())
// lifetime and revival
FORWARD(int, GetDeadTime, GetDeadTime())
FORWARD(int, GetDeadDisplayTime, GetDeadDisplayTime())
// its buffs
FORWARD(bool, HasStealthBuff, GetBuffMgr()->IsInStealth())
FORWARD(bool, IsBuffStatusCanCastSkill, GetBuffMgr()->IsCanCastSkill())
FORWARD(bool, IsBeSwim, GetBuffMgr()->GetBuffCtrlEffect(BUFFEFFECTTYPE_SWIM))
FORWARD(bool, IsBeSilent, GetBuffMgr()->GetBuffCtrlEffect(BUFFEFFECTTYPE_SILENT))
FORWARD(bool, IsBeBeatback, GetBuffMgr()->GetBuffCtrlEffect(BUFFEFFECTTYPE_BEATBACK))
FORWARD(bool, IsBeSneer, GetBuffMgr()->GetBuffCtrlEffect(BUFFEFFECTTYPE_SNEER))
FORWARD(bool, IsBeFear, GetBuffMgr()->GetBuffCtrlEffect(BUFFEFFECTTYPE_FEAR))
FORWARD(bool, IsBeNettrap, GetBuffMgr()->GetBuffCtrlEffect(BUFFEFFECTTYPE_NETTRAP))
FORWARD(bool, IsBeChangeAvataring, GetBuffMgr()->GetBuffCtrlEffect(BUFFEFFECTTYPE_CHANGEAVATARING))
FORWARD(bool, IsGod, GetBuffMgr()->GetBuffCtrlEffect(BUFFEFFECTTYPE_GOD))
FORWARD(bool, IsDivineShield, GetBuffMgr()->GetBuffCtrlEffect(BUFFEFFECTTYPE_DIVINESHIELD))
FORWARD(bool, IsInSneer, IsInSneer())
FORWARD(bool, IsInSoftBuff, IsInSoftBuff())
FORWARD(bool, IsInDeBuff, IsInDeBuff())
// grass and fog
FORWARD(int, GetFogViewType, GetActorResData()->GetFogViewType())
FORWARD(bool, HasDeadFogBuildActor,
        GetBattle()->GetMapMgr()->m_MapFogMgr->HasDeadFogBuildActor(GetObjectID()))
FORWARD(bool, HasDeadFogGoldMineByIndex,
        GetBattle()->GetMapMgr()->m_MapFogMgr->HasDeadFogGoldMineByIndex(GetGoldMineIndex()))
// buildings
FORWARD(int, GetCanBuildRadius, GetCanBuildRadius())
FORWARD(int, GetBuildingRadius, GetBuildingRadius())
FORWARD(bool, GetBarracksState, GetBarracksState())
FORWARD(bool, HaveGoldMineRunConfig, GetGoldMineRunConfig() != nullptr)
// its skills
FORWARD(bool, IsSkillBeforeRoll, GetAISystem()->IsSkillBeforeRoll())
FORWARD(bool, IsSkillAfterRoll, GetAISystem()->IsSkillAfterRoll())
FORWARD(bool, GetSkillBeforeRollMoveCanTurnFace, GetSkillBeforeRollMoveCanTurnFace())
FORWARD(bool, IsSkillMove, IsSkillMove())
// AI
FORWARD(int, GetInitAIID, GetInitAIID())
FORWARD(bool, IsEnableAI, GetAISystem()->IsEnabelAI())
FORWARD(bool, IsEnableBevTree, GetAISystem()->IsEnableBevTree())
FORWARD(bool, HasBevNodeRun, GetAISystem()->HasBevNodeRun())
FORWARD(bool, IsEnableVisual, GetAISystem()->IsEnableVisual())
FORWARD(bool, IsEnableCmdVisual, GetAISystem()->IsEnableCmdVisual())
FORWARD(bool, IsInBattle, GetAISystem()->IsInBattle())
FORWARD(AILockTargetType, GetAILockTargetType,
        GetAISystem()->GetActorAIVision()->GetAILockTargetType())
FORWARD(int, GetAILockTime, GetAISystem()->GetActorAIVision()->GetLockTime())
FORWARD(bool, IsAiAttackTrigger, GetAISystem()->IsBevAttackTrigger())
FORWARD(bool, IsAiAfloorTrigger, GetAISystem()->IsBevAFloorTrigger())
FORWARD(LogicVector3, GetAiAfloorTargetPos, GetAISystem()->GetBevAFloorTargetPos())
FORWARD(bool, IsAiMoveTrigger, GetAISystem()->IsBevMoveForwardTrigger())
FORWARD(LogicVector3, GetAiMoveTargetPos,
        GetAISystem()->m_AINodeInputParam.moveForwardParam.targetPos)
FORWARD(bool, IsFollowSelfTeamGroupTrigger, GetAISystem()->IsFollowSelfTeamGroupTrigger())
FORWARD(bool, GetPickItemTirrger, GetAISystem()->GetCmdPickItemTrigger())
FORWARD(bool, IsInRefugeState, GetRefugeToSpringState())
FORWARD(bool, IsRefugeToSpringCondition, IsRefugeToSpringCondition())
FORWARD(bool, IsForceEnterRefugeState, IsForceEnterRefugeState())
FORWARD(bool, IsCmdExecuting, IsCmdExecuting())
FORWARD(bool, GetCanTeamCtr, GetCanTeamCtr())
FORWARD(bool, GetCanPlayerCtr, GetCanPlayerCtr())
#undef FORWARD

#define FORWARD(Type, Name, value, none)                                 \
    Type BattleActorExport::Name() const {                               \
        return m_BattleActor ? AsFullActor(m_BattleActor)->value : none; \
    }
FORWARD(int, GetCallSkillGroupID, GetCallSkillGroupID(), -1)
FORWARD(int, GetHeroSubCapacityType, GetHeroSubCapacityType(), 6)
FORWARD(int, GetExeCmdUID, GetExeCmdID(), -1)
FORWARD(int, GetRecoverPointItemID, GetRecoverPointItemID(), -1)
FORWARD(int, GetRecoverPointAutoCastLine, GetRecoverPointAutoCastLine(), -1)
FORWARD(int, GetRecoverPointSkillID, GetRecoverPointSkillID(), -1)
FORWARD(int64_t, GetRecoverDistance, GetRecoverDistance(), -1)
#undef FORWARD

float BattleActorExport::GetMoveAnimSpeed() const {
    // The animation runs at the ratio of current speed to the speed it was made for, with 120 in
    // place of a missing base. Speed 300 gives 2.0 for a base of 150 and 2.5 for a base of 0. The
    // test for 0 also prevents a division by zero, and the casts keep the fraction.
    const int baseSpeed = m_ActorDescString.baseMoveAniSpeed;
    const auto speed = static_cast<float>(GetAttr(ResAttrType::EN_ATTR_MOVE_SPEED));
    return speed / (baseSpeed == 0 ? 120.0f : static_cast<float>(baseSpeed));
}

// MAX stands for "no movement", both without an actor and for an actor that has no move agent.
ActorMoveType BattleActorExport::GetActorAgentMoveType() const {
    const ActorMoveAgent* agent = m_BattleActor ? m_BattleActor->GetActorMoveAgent() : nullptr;
    return agent ? agent->GetActorMoveType() : ActorMoveType::MAX;
}

// 0 can mean a real attribute value or a missing actor; callers that care have to tell these apart
// in another way.
int BattleActorExport::GetAttr(ResAttrType attrType) const {
    return m_BattleActor ? m_BattleActor->GetActorAttrMgr()->GetAttr(attrType) : 0;
}

// The && stops at a missing actor, so the result is then false for any type.
bool BattleActorExport::HasBehaviorStatuRun(ActorBehaviorType type) const {
    return m_BattleActor && m_BattleActor->GetActorBehaviorMgr()->HasBehaviorStatuRun(type);
}

int BattleActorExport::GetBehavioAvatarResID() const {
    if (!m_BattleActor) return 0;
    // The status is used as soon as it is looked up, so this relies on a live actor having its
    // Avatar status registered, whether or not it runs.
    return m_BattleActor->GetActorBehaviorMgr()
        ->GetBehaviorStatu<BehaviorStatusAvatar>(ActorBehaviorType::Avatar)
        ->GetAvatarResID();
}

// Null when the actor is gone and also when it has no buff of that group, so a null result does
// not prove that the actor still exists.
BuffExport* BattleActorExport::GetBuffByGroupID(int groupID) const {
    const Buff* buff =
        m_BattleActor ? m_BattleActor->GetBuffMgr()->GetBuffByGroupID(groupID) : nullptr;
    return buff ? buff->GetBuffExport() : nullptr;
}

// The general form of getters such as IsBeFear() or IsGod(), which ask the same question for one
// fixed type.
bool BattleActorExport::GetBuffCtrlEffect(BuffEffectType type) const {
    return m_BattleActor && m_BattleActor->GetBuffMgr()->GetBuffCtrlEffect(type);
}

void BattleActorExport::GetAllBuffDmgAbsorbValue(SkillDmgType type, int& allBuffRealDmgAbs,
                                                 int& allBuffTotalDmgAbs) const {
    // Both results are set before the test, so the caller reads zeros, not its own old values,
    // when there is no actor.
    allBuffRealDmgAbs = allBuffTotalDmgAbs = 0;
    if (m_BattleActor)
        m_BattleActor->GetBuffMgr()->GetAllBuffDmgAbsorbValue(type, allBuffRealDmgAbs,
                                                              allBuffTotalDmgAbs);
}

// Asks the collected attack roll statuses of the buff manager, not a single buff.
bool BattleActorExport::GetSkillAttkRollBuff(SkillAttkRollBuffType type) const {
    return m_BattleActor &&
           m_BattleActor->GetBuffMgr()->GetSkillAttkRollBuff()->GetBuffStatus(type);
}

// Without an actor the cast counts as finished, so code that waits for its end does not wait for a
// unit that is gone.
Bev_SkillCastState BattleActorExport::GetAICastSkillState() const {
    return m_BattleActor ? m_BattleActor->GetAISystem()->GetCastSkillState()
                         : Bev_SkillCastState::BEVSKILL_CAST_FINISHED;
}

// --- the shop ---

/// Null for units that never shop.
BattleActorUpgradeConfiguration* BattleActorExport::Upgrades() const {
    // Walks from the actor to its auxiliary system and on to the upgrade configuration, and gives
    // null if either of the first two is absent. The configuration belongs to the actor's side, so
    // the pointer should be fetched anew for each use, as the methods below do, and not stored.
    const BattleActorAuxSystem* system =
        m_BattleActor ? m_BattleActor->GetActorAuxSystem() : nullptr;
    return system ? system->GetBattleActorUpgradeConfiguration() : nullptr;
}

// The gate for calls that change the shop. When GetChangeableActor() yields nothing, the result is
// null and the callers drop the request silently. New methods that change the shop should start
// here, and those that only read should use Upgrades().
BattleActorUpgradeConfiguration* BattleActorExport::ShopIfAllowed() const {
    return GetChangeableActor() ? Upgrades() : nullptr;
}

const TList<SkillSlotParam>& BattleActorExport::GetLevelUpSkillSlotParams() const {
    // A reference has to refer to something, so units without a shop share this empty list.
    // Static, as a local one would be gone on return. Otherwise the caller sees the live list,
    // which later purchases or choices can change.
    static const TList<SkillSlotParam> none;
    return Upgrades() ? Upgrades()->m_LevelUpSkillSlotParams : none;
}

const TMap<int, int>& BattleActorExport::GetBuyShopItems() const {
    // Same pattern as above: an empty map that outlives the call. Keys are looked up in a map that
    // may be empty, so a missing item is a normal case.
    static const TMap<int, int> none;
    return Upgrades() ? Upgrades()->m_ItemBuyCountDic : none;
}

// Returns nothing, so a caller does not learn from this call whether the choice was accepted or
// dropped at the gate.
void BattleActorExport::SelectSkillFinish(const SkillSlotParam& skillSlotParam) {
    if (auto* shop = ShopIfAllowed()) shop->SelectSkillFinish(skillSlotParam);
}

void BattleActorExport::RefreshSkillChoose() {
    if (auto* shop = ShopIfAllowed()) shop->RefreshSkill();
}

void BattleActorExport::BuyFinish() {
    if (auto* shop = ShopIfAllowed()) shop->BuyFinish();
}

// Sets the lock or lifts it, depending on bLock. Goes through the gate, whereas IsLock() does not,
// so the lock can be shown even where it may not be changed.
void BattleActorExport::LockGoods(int id, bool bLock) {
    if (auto* shop = ShopIfAllowed()) shop->LockGoods(id, bLock);
}

bool BattleActorExport::IsLock(int id) const {
    // The test comes first, so a unit without a shop has nothing locked.
    return Upgrades() && Upgrades()->IsLock(id);
}

int BattleActorExport::GetSkillChooseRefreshNum() const {
    return Upgrades() ? Upgrades()->m_RefreshNum : 0;
}

int BattleActorExport::GetRefreshCost() const {
    return Upgrades() ? Upgrades()->GetRefreshCost() : 0;
}

// Leaves the calculation to the shop. For a unit without one, the result is 0 whatever the price,
// for example 0 for a price of 50, so it should not be read as "free" without knowing that there
// is a shop.
int BattleActorExport::GetGoldsCost(int price) const {
    return Upgrades() ? Upgrades()->GetGoldsCost(price) : 0;
}

int BattleActorExport::GetHasBuyItemCount(int itemId) const {
    return Upgrades() ? Upgrades()->GetHasBuyItemCount(itemId) : 0;
}

int BattleActorExport::GetInterestGold() const {
    return Upgrades() ? Upgrades()->GetInterestGold() : 0;
}

int BattleActorExport::GetGoldInterestUpLimit() const {
    return Upgrades() ? Upgrades()->m_GoldInterestUpLimit : 0;
}

// Without a shop outList is left untouched, not cleared. A caller that reuses a list has to empty
// it first, or it may take old entries for new ones.
void BattleActorExport::GetLearnSkillAuto(TList<int>& outList, bool bFilterCarrySkill) const {
    if (Upgrades()) Upgrades()->GetLearnSkillAuto(outList, bFilterCarrySkill);
}

int BattleActorExport::GetSkillLearnTime(int skillID) const {
    if (!Upgrades()) return -1;
    const LearnSkillRecord record = Upgrades()->GetLearnAutoSkilRecord(skillID);
    // The lookup returns a record by value, so a miss shows only in its id. Asking for skill 7 and
    // getting a record with another id gives -1, which keeps "not learned" apart from a learn time
    // of 0.
    return record.skillID == skillID ? record.skillLearnTime : -1;
}

// Kept in 64 bits. 0 without an actor, so read the totals before OnDestroy() if they are needed
// after the unit is gone.
int64_t BattleActorExport::GetSkillDpsRecord(int skillID) const {
    return m_BattleActor ? m_BattleActor->GetActorBlackboard()->GetSkillDpsRecord(skillID) : 0;
}

MobaSkillExport* BattleActorExport::GetSkillByID(int skillID) const {
    // Hands out the export made by MobaSkillExport::Of(), not the skill itself, so callers stay on
    // the outer side of the battle here too.
    return m_BattleActor
               ? MobaSkillExport::Of(m_BattleActor->GetActorSkillMgr()->GetSkillByID(skillID))
               : nullptr;
}
