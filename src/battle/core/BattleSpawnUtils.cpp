/*
 * Creates units from table rows, puts them into a battle, and tells where a tower may stand. The
 * creating functions share one path: find the team and the row, settle the position, take a new
 * id, create the actor, set its group and AI, and last call Join, which adds it to its team and
 * spawns it. Null stands for a unit that was not created, so callers must check the result. The
 * remaining functions change the row of a living unit, work out the level of new buildings and
 * test cells for blocking.
 */
#include "battle/core/BattleSpawnUtils.h"

#include <algorithm>
#include <initializer_list>

#include "base/RandomMgr.h"
#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorSummonedAttr.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/ResActorCommonData.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/BattleActorHero.h"
#include "battle/actors/kinds/Companions.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/MapAstarFind.h"
#include "battle/map/PopulationTypes.h"
#include "battle/map/spawn/SpawnGroupInfo.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/Monsters.h"

using enum BattleActorType;
using enum AIAttackType;

namespace {

BattleTeam* FindTeam(const Battle& battle, BattleTeamType type) {
    BattleTeam* team = battle.GetTeam(type);
    if (!team)
        LogUtils::LogError("CreateBattleActorbattleTeamisnull,teamtype:{0}",
                           static_cast<int>(type));
    return team;
}

const ResMobaMonsterDescExport* FindRow(int resID) {
    const auto* row = BattleRowOf<ResMobaMonsterDescExport>(resID);
    if (!row) LogUtils::LogError("mobaMonsterDescisnull,id:{0}", resID);
    return row;
}

bool IsFlyer(const ResMobaMonsterDescExport& row) {
    return row.GetMoveType() == static_cast<int>(ResActorMoveType::ACTORMOVETYPE_AIR);
}

bool IsOneOf(BattleActorType kind, std::initializer_list<BattleActorType> kinds) {
    for (const BattleActorType other : kinds)
        if (kind == other) return true;
    return false;
}

/// Some casters appear only when a player with a low rank takes part.
bool IsRankTooHigh(const Battle& battle) {
    // The first parameter of this row is the limit for the lowest score among the teams that are
    // not neutral. With scores 1200 and 900 and a limit of 1000 the lowest is 900, so the result
    // is false and the caster may appear.
    const auto* row = BattleRowOf<ResBattleSettingDescExport>(
        static_cast<int>(BattleCongfigType::BATTLECONFIGTYPE_NEARTUALVISION_RANKSCORE_MINLIMIT));
    // Without a limit in the table the caster is not held back.
    if (!row) return false;
    int minScore = 0;  // below 1 until a team has a score
    for (const BattleTeam* team : battle.GetTeamList()) {
        if (team->GetLegionType() == LegionType::LEGION_NEUTRAL) continue;
        minScore = minScore < 1 ? team->GetRankScore() : std::min(minScore, team->GetRankScore());
    }
    return minScore >= row->GetParam(0);
}

void LogInvalidKind(BattleActorType kind) {
    LogUtils::LogError("CreateBattleActornotfindmonsterType:{0}", static_cast<int>(kind));
}

// The AI itself is switched on in either case; isAutomatic decides on the automatic AI and the bev
// tree together. Callers that need another mix change it afterwards.
void StartAI(BattleActor& actor, bool isAutomatic) {
    ActorAISystem& ai = *actor.GetAISystem();
    ai.EnableAI(true);
    ai.EnableAutoAI(isAutomatic);
    ai.EnableBevTree(isAutomatic);
}

// The last step of each creation. The transform and the membership are set before OnActorSpawn, so
// the actor has its place and its team when it is told of its spawn. Group, AI and batch must be
// set before this call for the same reason. Only the creation from a spawn group passes false for
// bBuilding.
void Join(BattleActor& actor, const LogicVector3& pos, const LogicVector3& dir, bool bBuilding) {
    actor.SetSpawnTransform({pos, dir});
    actor.GetBattleTeam()->AddMember(&actor);
    actor.OnActorSpawn(bBuilding);
}

/// Returns a random offset of up to one metre to either side.
int RandomOffset(const Battle& battle) {
    constexpr int kMaxOffset = 10000;
    // One draw gives both the size and the side: 2500 stays 2500, while 2501 becomes -2501. It
    // comes from the generator of the battle, so an additional call here shifts the numbers that
    // later users of it get.
    const int offset = battle.GetRandomMger()->RandomInt(0, kMaxOffset);
    return offset % 2 == 0 ? offset : -offset;
}

/// Returns the data of a soldier that replaces or copies another unit for a while.
ResActorCommonData CreateTemporarySoldierData(const ResMobaMonsterDescExport& row, int summonTime,
                                              int modelSkinID) {
    // Holds what clones and charmed soldiers have in common. The caller still has to fill in
    // subActorType, summonedType and aiID.
    ResActorCommonData data;
    data.iResID = row.iResID();
    data.summonedLifeTime = summonTime;
    data.bCanTeamCtr = row.chCanTeamCtr() > 0;
    data.modelSkinID = modelSkinID;
    data.crowdSize = row.chCrowdSize();
    return data;
}

BattleActor* JoinTemporarySoldier(BattleActor* actor, const LogicVector3& pos,
                                  const LogicVector3& dir) {
    // Callers pass on the result of CreateActor, so a failed creation is caught here for both
    // kinds of temporary soldier.
    if (!actor) {
        LogUtils::LogError("CreateBattleActor battleactor is null");
        return nullptr;
    }
    actor->GetActorSummonedAttr()->SetUniqueGroup(false);
    // Such a unit comes from no spawn group, hence the null group and the batch -1.
    actor->SetSpawnBatchInfo(nullptr, -1);
    actor->SetAIAttackType(AIATKTYPE_AUTO);
    StartAI(*actor, true);
    Join(*actor, pos, dir, true);
    return actor;
}

}  // namespace

// Creates a unit of a spawn group, for instance a monster of a batch. The unit remembers its group
// and batch through SetSpawnBatchInfo, and its AI runs automatically whatever attack type its row
// has.
BattleActor* BattleSpawnUtils::CreateBattleActor(Battle* battle, const LogicVector3& dir,
                                                 BattleTeamType teamType,
                                                 const SpawnGroupInfo& groupInfo,
                                                 const LogicVector3& spawnPos) {
    BattleTeam* team = FindTeam(*battle, teamType);
    // The row is looked up only when there is a team, so a missing team logs one error, and both
    // failures end in the return below.
    const auto* row = team ? FindRow(groupInfo.MonsterId) : nullptr;
    if (!row) return nullptr;
    const auto kind = static_cast<BattleActorType>(row->GetActorType());
    // A MECHINE stands at the position of its group, at height 0; other kinds use the position
    // given by the caller. The flying height is added after this choice and so counts for both.
    LogicVector3 pos = kind == MECHINE ? LogicVector3{groupInfo.PosX, 0, groupInfo.PosY} : spawnPos;
    if (IsFlyer(*row)) pos.y += row->iFightY();
    // Taken before the rank check, so a caster that is held back has requested an id too. Moving
    // this line below the check would change the sequence of requests.
    const int id = BattleCreateUtils::NewActorID(*battle);
    const auto subKind = static_cast<BattleActorSubType>(row->GetActorSubType());
    // A caster held back by the rank check is no error, so null is returned without a log.
    if (kind == CASTER && subKind == BattleActorSubType::SUBTYPE_NEARTUALVISION &&
        IsRankTooHigh(*battle))
        return nullptr;
    BattleActor* actor = nullptr;
    if (IsOneOf(kind, {COMMON, DOGFACE, MONSTER, SCENEOBJECT, MECHINE, CASTER, SHOWOBJ, CAPTUREBOSS,
                       PATROLDRAGON, SCOUT}))
        actor = BattleCreateUtils::CreateBattleActor(kind, team, row, pos, dir, id, 1, nullptr);
    else
        LogInvalidKind(kind);
    // Also reached by kinds outside the list above, which then log twice: once for the kind and
    // once here with the row id.
    if (!actor) {
        LogUtils::LogError("CreateBattleActorbattleactorisnull!\tresID={0}\tactorType={1}",
                           groupInfo.MonsterId, static_cast<int>(kind));
        return nullptr;
    }
    actor->SetSpawnBatchInfo(&groupInfo, groupInfo.BatchId);
    actor->SetAIAttackType(AIATKTYPE_AUTO);
    StartAI(*actor, true);
    Join(*actor, pos, dir, false);
    return actor;
}

// Creates a unit by its row, often for a caller that summons it. The position is used as given: no
// flying height is added and no free place is searched for, so the caller must pass the final one.
BattleActor* BattleSpawnUtils::CreateBattleActor(Battle* battle, int resID, const LogicVector3& pos,
                                                 const LogicVector3& dir, BattleTeamType teamType,
                                                 BattleActor* callerActor, bool bOnlySummoned,
                                                 BattleActor* actorPetOwner) {
    BattleTeam* team = FindTeam(*battle, teamType);
    const auto* row = team ? FindRow(resID) : nullptr;
    if (!row) return nullptr;
    const auto kind = static_cast<BattleActorType>(row->GetActorType());
    const int id = BattleCreateUtils::NewActorID(*battle);
    BattleActor* actor = nullptr;
    if (IsOneOf(kind, {COMMON, DOGFACE, MONSTER, TOWER, GOLDMINE, BASE, STASISTRAP, SCENEOBJECT,
                       MECHINE, CAPTUREBOSS, TRANSFERDOOR, SCOUT, SHADOW, ACTORPET}))
        actor = BattleCreateUtils::CreateBattleActor(kind, team, row, pos, dir, id, 1, callerActor);
    else if (kind != HERO)
        LogInvalidKind(kind);
    // A hero also ends here, since this function does not create heroes; it only skips the log for
    // an invalid kind.
    if (!actor) {
        LogUtils::LogError("CreateBattleActor battleactor is null");
        return nullptr;
    }
    actor->GetActorSummonedAttr()->SetUniqueGroup(bOnlySummoned);
    // Without a caller the unit joins the first group of its team. With a caller it follows the
    // group of the caller, and when the caller has none, the group stays as the creation left it.
    if (!callerActor)
        actor->SetBattleTeamGroup(team->GetBattleTeamGroup(BattleTeamGroupType::TEAMGROUP1));
    else if (callerActor->GetBattleTeamGroup())
        actor->SetBattleTeamGroup(callerActor->GetBattleTeamGroup());
    actor->SetSpawnBatchInfo(nullptr, -1);
    const auto attackType = static_cast<AIAttackType>(row->GetAIAttackType());
    actor->SetAIAttackType(attackType);
    // Units with one of these three attack types start with neither the automatic AI nor the bev
    // tree, though their AI is enabled.
    const bool isPassive = attackType == AIATKTYPE_PASSIVE || attackType == AIATKTYPE_STATICAUTO ||
                           attackType == AIATKTYPE_GUARD_MINE_AUTO;
    StartAI(*actor, !isPassive);
    ActorAISystem& ai = *actor->GetAISystem();
    // Must follow StartAI, which may have switched the automatic AI off: a pet follows its target
    // even when its attack type is passive. The bev tree stays as StartAI left it. The cast relies
    // on the actor having been created with the kind ACTORPET.
    if (kind == ACTORPET) {
        static_cast<BattleActorPet*>(actor)->SetPetOwner(actorPetOwner);
        ai.EnableAutoAI(true);
        ai.SetAutoFlag(Bev_AIAutoControlType::BEV_AUTO_FOLLOWTARGET, true);
    }
    // AIATKTYPE_STATICAUTO is exempt: it lacks the automatic AI, but its visual setting is not
    // touched.
    if (isPassive && attackType != AIATKTYPE_STATICAUTO) ai.EnableCmdVisual(false);
    Join(*actor, pos, dir, true);
    return actor;
}

// Creates a clone that lives for summonTime. It is made as a DOGFACE whatever actor type its row
// has, takes its AI from the row, and must have an existing team group, or nothing is created.
BattleActor* BattleSpawnUtils::CreateBattleActor(Battle* battle, int resID, const LogicVector3& pos,
                                                 const LogicVector3& dir, BattleTeamType teamType,
                                                 BattleTeamGroupType teamGroupType, int level,
                                                 int summonTime, int modelSkinID) {
    BattleTeam* team = FindTeam(*battle, teamType);
    if (!team) return nullptr;
    BattleTeamGroup* group = team->GetBattleTeamGroup(teamGroupType);
    if (!group) {
        LogUtils::LogError("CreateBattleActorbattleTeamGroupisnull,teamGroupType:{0}",
                           static_cast<int>(teamGroupType));
        return nullptr;
    }
    const auto* row = FindRow(resID);
    if (!row) return nullptr;
    LogicVector3 spawnPos = pos;
    if (IsFlyer(*row)) spawnPos.y += row->iFightY();
    ResActorCommonData data = CreateTemporarySoldierData(*row, summonTime, modelSkinID);
    data.subActorType = BattleActorSubType::SUBTYPE_CLONE;
    data.summonedType = BattleActorSummonedType::BATTLEACTORSUMMONEDTYPE_CREATURES;
    data.aiID = row->iMobaAIId();
    BattleActor* actor = battle->GetActorMgr()->CreateActor(
        DOGFACE, team, data, BattleCreateUtils::NewActorID(*battle), level, spawnPos, dir, nullptr);
    // The group is set before JoinTemporarySoldier spawns the unit. A null actor is passed on, as
    // the error is logged there.
    if (actor) actor->SetBattleTeamGroup(group);
    return JoinTemporarySoldier(actor, spawnPos, dir);
}

// Creates the charmed form of a soldier. It differs from the clone in that the caller chooses the
// AI, the level is 1, callerActor goes to the creation, and no team group is set here.
BattleActor* BattleSpawnUtils::CreateBattleActor(Battle* battle, int resID, const LogicVector3& pos,
                                                 const LogicVector3& dir, BattleTeamType teamType,
                                                 BattleActor* callerActor, int aiId, int summonTime,
                                                 int modelSkinID) {
    BattleTeam* team = FindTeam(*battle, teamType);
    const auto* row = team ? FindRow(resID) : nullptr;
    if (!row) return nullptr;
    LogicVector3 spawnPos = pos;
    // The flying height replaces the height of pos here, where the clone adds it. With pos.y at
    // 300 and iFightY at 1200 the charmed unit flies at 1200, a clone at 1500.
    if (IsFlyer(*row)) spawnPos.y = row->iFightY();
    ResActorCommonData data = CreateTemporarySoldierData(*row, summonTime, modelSkinID);
    data.subActorType = BattleActorSubType::SUBTYPE_CHARMDOGFACE;
    data.summonedType = BattleActorSummonedType::BATTLEACTORSUMMONEDTYPE_CHARM;
    data.aiID = aiId;
    BattleActor* actor =
        JoinTemporarySoldier(battle->GetActorMgr()->CreateActor(
                                 DOGFACE, team, data, BattleCreateUtils::NewActorID(*battle), 1,
                                 spawnPos, dir, callerActor),
                             spawnPos, dir);
    if (actor && callerActor && actor->IsSummoned())
        callerActor->OnCallSummmonActorDead(callerActor);
    return actor;
}

// Creates a unit or building for a team group and finds it a place when needed. The AI is set up
// by OnEnterBattleAiSetting of the actor in place of StartAI, with the attack type of the row.
BattleActor* BattleSpawnUtils::CreateBattleActor(Battle* battle, int resID, const LogicVector3& pos,
                                                 const LogicVector3& dir, BattleTeamType teamType,
                                                 BattleTeamGroupType teamGroupType) {
    BattleTeam* team = FindTeam(*battle, teamType);
    const auto* row = team ? FindRow(resID) : nullptr;
    if (!row) return nullptr;
    const auto kind = static_cast<BattleActorType>(row->GetActorType());
    // Settled in one of three ways: a flyer is scattered and lifted, a building stays exactly at
    // pos, and a ground unit gets the legal position that GetMapAroundLegalPos writes here. When
    // there is none, the unit is not created.
    LogicVector3 spawnPos = pos;
    if (IsFlyer(*row)) {
        // Two separate draws, x before z. Swapping them would give other positions for the same
        // random numbers.
        spawnPos.x += RandomOffset(*battle);
        spawnPos.y += row->iFightY();
        spawnPos.z += RandomOffset(*battle);
    } else if (!BattleActorUtils::IsBattleActorTypeBuilding(kind) &&
               !BattleMapUtils::GetMapAroundLegalPos(battle, row->chCrowdSize(), pos, spawnPos,
                                                     false)) {
        LogUtils::LogError("CreateBattleActorcannotfindlegalpositionpos:{0}", pos);
        return nullptr;
    }
    const int id = BattleCreateUtils::NewActorID(*battle);
    // These kinds get the level from SetArchitectureLevel. The other kinds start at level 1,
    // ENEGYTOWER and WATCHTOWER among them.
    const bool hasBuildingLevel = IsOneOf(kind, {TOWER, GOLDMINE, BASE, MINER, CAMP, GATE});
    BattleActor* actor = nullptr;
    if (hasBuildingLevel ||
        IsOneOf(kind, {COMMON, DOGFACE, MONSTER, STASISTRAP, SCENEOBJECT, MECHINE, CASTER,
                       ENEGYTOWER, SHOWOBJ, CAPTUREBOSS, WATCHTOWER, SCOUT}))
        actor = BattleCreateUtils::CreateBattleActor(
            kind, team, row, spawnPos, dir, id, hasBuildingLevel ? SetArchitectureLevel(team) : 1,
            nullptr);
    else
        LogInvalidKind(kind);
    if (!actor) {
        LogUtils::LogError("CreateBattleActor battleactor is null");
        return nullptr;
    }
    // When the team has no such group, the actor is still created and keeps the group it has.
    if (BattleTeamGroup* group = team->GetBattleTeamGroup(teamGroupType))
        actor->SetBattleTeamGroup(group);
    actor->SetSpawnBatchInfo(nullptr, -1);
    actor->SetAIAttackType(static_cast<AIAttackType>(row->GetAIAttackType()));
    actor->OnEnterBattleAiSetting();
    Join(*actor, spawnPos, dir, true);
    return actor;
}

namespace {

BattleActor* SpawnHero(Battle* battle, int resID, BattleTeamType teamType,
                       BattleTeamGroupType groupType, const LogicVector3& pos,
                       const LogicVector3& dir, int skin, bool isCalled) {
    BattleTeam* team = FindTeam(*battle, teamType);
    if (!team) return nullptr;
    const auto* row = BattleRowOf<ResHeroDescExport>(resID);
    if (!row) {
        LogUtils::LogError("BuildingSpawnOneBattleHeroresHeroDescisnull,id:{0}", resID);
        return nullptr;
    }
    // The hero starts at level 1. Skin 0 means that none was chosen, and the first skin of the
    // hero row is taken.
    BattleActorHero* hero = BattleCreateUtils::CreateBattleHero(
        team, row, 1, pos, dir, BattleCreateUtils::NewActorID(*battle),
        skin == 0 ? row->GetHeroSkins(0) : skin);
    if (!hero) return nullptr;
    hero->SetHeroCalled(isCalled);
    hero->SetBattleTeamGroup(team->GetBattleTeamGroup(groupType));
    // Comes after the called flag and the group, so both are set when the hero spawns.
    Join(*hero, pos, dir, true);
    return hero;
}

}  // namespace

BattleActor* BattleSpawnUtils::BuildingSpawnOneBattleHero(Battle* battle, int iResID,
                                                          BattleTeamType teamType,
                                                          BattleTeamGroupType teamGroupType,
                                                          const LogicVector3& spawnPos,
                                                          const LogicVector3& spawnDir) {
    return SpawnHero(battle, iResID, teamType, teamGroupType, spawnPos, spawnDir, 0, false);
}

BattleActor* BattleSpawnUtils::BuildingSpawnOneBattleHero(Battle* battle, int iResID,
                                                          BattleTeamType teamType,
                                                          BattleTeamGroupType teamGroupType,
                                                          int iSkinId, bool isCalled) {
    // Filled in from the spawn place of the team. Without a valid one no hero is created.
    LogicVector3 pos, dir;
    if (!BattleUtils::GetTeamValidSpawnTransfom(battle, teamType, pos, dir)) {
        LogUtils::LogError("BuildingSpawnOneBattleHeroconfigerror!:{0}", teamType);
        return nullptr;
    }
    return SpawnHero(battle, iResID, teamType, teamGroupType, pos, dir, iSkinId, isCalled);
}

// Turns a living unit into that of another row without creating a new actor. Its share of health
// is kept, not its amount. Heroes and units that already have this row are left alone.
void BattleSpawnUtils::SpawnTechBuildUpdate(int iResID, BattleActor* oldActor) {
    constexpr int64_t kHundredPercent = 10000;
    if (oldActor->IsHero() || oldActor->GetResID() == iResID) return;
    BattleActorAttrMgr& attributes = *oldActor->GetActorAttrMgr();
    const int maxHealth = attributes.GetHPMax();
    // Measured before the row changes, since the maximum may change with it. A unit with 750 of
    // 3000 health gives 2500, a quarter. A maximum below 1 counts as full health and avoids a
    // division by zero. The constant makes this a 64-bit product; in 32 bits it would overflow
    // above 214748 health.
    const int64_t ratio =
        maxHealth < 1 ? kHundredPercent : attributes.GetHP() * kHundredPercent / maxHealth;
    oldActor->OnUpdateActorResID(iResID);
    attributes.FillHpPrecent(static_cast<int>(ratio));
    oldActor->OnChangeDisplay(iResID);
}

// Returns a level and sets nothing. Outside the 2v2 scene it is the player level of the team
// itself.
int BattleSpawnUtils::SetArchitectureLevel(const BattleTeam* battleTeam) {
    if (battleTeam->GetBattle()->GetBattleSceneType() != BattleSceneType::BATTLESCENETYPE_COMMON2V2)
        return battleTeam->GetPlayerLevel();
    const TList<BattleTeam*>& teams = battleTeam->GetBattleLegion()->GetTeamList();
    int sum = 0;
    for (const BattleTeam* team : teams) sum += team->GetPlayerLevel();
    // The average is rounded down, so that levels 10 and 13 give 11. A legion without teams gives
    // 1.
    return teams.Count() > 0 ? sum / teams.Count() : 1;
}

bool BattleSpawnUtils::BlocksCell(const BattleActor& actor, int cellX, int cellZ, int crowdSize) {
    // Units without a size, without a held cell (a negative index) or in the air block nothing.
    if (actor.GetCrowdSize() < 1 || actor.GetHoldCellX() < 0 || actor.IsFlying()) return false;
    // Half sizes are rounded down. A unit of size 5 against a size of 3 reaches 2 + 1 = 3 cells,
    // so a cell 3 away on both axes is blocked and one 4 away on either axis is not. Buildings
    // reach further by the gap kept between them.
    const int reach =
        actor.GetCrowdSize() / 2 + crowdSize / 2 + (actor.IsBuilding() ? m_MaxGapsBetweenBuild : 0);
    return std::abs(cellX - actor.GetHoldCellX()) <= reach &&
           std::abs(cellZ - actor.GetHoldCellZ()) <= reach;
}

// Tests whether the building of this row fits at pos, and gives the first obstacle found as the
// reason. The order of the tests thus decides what the caller learns. neastPos is written only on
// success.
SpawnBuildRetCode BattleSpawnUtils::IsCanBuildTower(const Battle* battle, int resID,
                                                    const LogicVector3& pos,
                                                    LogicVector3& neastPos) {
    using enum SpawnBuildRetCode;
    const auto* row = BattleRowOf<ResMobaMonsterDescExport>(resID);
    if (!row) {
        LogUtils::LogError("IsCanBuildTowermobaMonsterDescisnull,id:{0}", resID);
        return BUILD_FAILED;
    }
    const MapAstarFind& cells = *battle->GetMapMgr()->GetMapAstarFind();
    int x, z;
    // x and z hold a cell only when this succeeds, so nothing may read them before.
    if (!cells.GetCellIndexByPos(pos, x, z)) {
        LogUtils::LogError("IsCanBuildTowernotinmap:{0}", pos);
        return BUILD_FAILED;
    }
    // A row without a size takes up no cells and skips every test for obstacles.
    if (row->chCrowdSize() > 0) {
        const uint32_t blockFlags = cells.GetCellPassFlag(x, z, row->chCrowdSize());
        // Tested first, so a place blocked by both the map and a unit is reported as blocked by
        // the map.
        if (blockFlags & static_cast<uint32_t>(CellBlockType::StaticBlock))
            return BUILD_STATICBLOCK;
        if (blockFlags) return BUILD_ACTORBLOCK;
        // Goes through the buildings of each team, not just the builder's own. The gap in
        // BlocksCell can refuse a place whose cells are free.
        for (const BattleTeam* team : battle->GetTeamList())
            for (const BattleActor* actor : team->GetActorList())
                if (actor->IsBuilding() && BlocksCell(*actor, x, z, row->chCrowdSize()))
                    return BUILD_BUILDBLOCK;
        // Such a tower needs a gold mine of its own side beside it, and no map has any.
        if (row->GetActorType() == static_cast<int>(TOWER) && row->GetActorSummonedType() == 0)
            return BUILD_BUILDINGNEARLY;
    }
    // Moves the building to the centre of its cell but keeps the height the caller asked for.
    neastPos = cells.GetCellCenterPos(x, z);
    neastPos.y = pos.y;
    return BUILD_SUCC;
}
