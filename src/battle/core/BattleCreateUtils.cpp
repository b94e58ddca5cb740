/*
 * Turns a battle record into a running battle and places its first units. Each battle factory
 * rejects a bad record first, then constructs the kind of battle, initializes it with the record's
 * random seed and hands it to Build(), which creates legions, teams and units and reports the
 * battle ready. CreateTeam() adds a hero, a wall and a summoner to a team, and takes the hero's
 * place from the map through FindMapSlot(), which the position queries at the end share. A team
 * has to be registered in the battle before its place can be looked up. The rest applies a
 * player's AI settings and compares the sides of teams.
 */
#include "battle/core/BattleCreateUtils.h"

#include <set>

#include "base/LogicTransform.h"
#include "base/MathUtils.h"
#include "battle/actors/ActorMgr.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/ResActorCommonData.h"
#include "battle/actors/kinds/BattleActorHero.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/BattleUIDGenerate.h"
#include "battle/core/PVCMobaBattle.h"
#include "battle/core/PVPMobaBattle.h"
#include "battle/core/TeamCreateDataParam.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapConfig.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/Stages.h"

using enum BattleActorType;
using enum BattleTeamType;

namespace {

LogicVector3 ToVector(const MobaConfigDBMeta::MobaVector3& value) {
    return {value.X, value.Y, value.Z};
}

// Logs a missing row itself, so callers only have to return. It serves both the check of the
// record and the creation of the hero.
const ResHeroDescExport* FindHero(int resID) {
    const auto* row = BattleRowOf<ResHeroDescExport>(resID);
    if (!row) LogUtils::LogError("CreateBattleHeroresHeroDescisnull,id:{0}", resID);
    return row;
}

/// Checks a record, which may come from a server. Writes one line to the log when it is not valid.
bool IsValid(const BattleCreateParams& params) {
    const int scene = params.stSceneParams.iSceneID;
    if (!BattleRowOf<ResMobaSceneDescExport>(scene)) {
        LogUtils::LogError("CreateBattle: there is no scene {0}", scene);
        return false;
    }
    // Only active records count here: two active records for team 1 make the second insert fail
    // and the battle is refused, while an inactive duplicate is skipped before it gets this far.
    std::set<int> usedTeams;  // a hero is identified by its team, so no team may occur twice
    for (const BattleTeamCreateParams& team : params.astTeamStateParams) {
        if (team.chBActive == 0) continue;
        // Both numbers are later cast to enums without another check, the legion in
        // CreateBattleLegions() and the team in CreateTeamData(), so values out of range have to
        // stop here.
        if (team.chLegionType < 0 || team.chLegionType > 2 || team.chTeamType < 0 ||
            team.chTeamType > static_cast<int>(YELLOW)) {
            LogUtils::LogError("CreateBattle: there is no team {0} in legion {1}", team.chTeamType,
                               team.chLegionType);
            return false;
        }
        if (!usedTeams.insert(team.chTeamType).second) {
            LogUtils::LogError("CreateBattle: there are two teams {0}", team.chTeamType);
            return false;
        }
        // Only players need a valid hero. Another team with an unknown hero passes, and
        // CreateTeam() then leaves it without hero and wall. FindHero() has already written the
        // log line.
        if (team.chBIsPlayer > 0 && !FindHero(team.stHeroParams.stMainHero.iResID)) return false;
    }
    return true;
}

// Expects a battle on which OnInit() has run. On failure it calls DeInit() before the battle is
// destroyed, as teams and units may already exist by then. The battle gets the address of the
// record, not a copy made here.
std::unique_ptr<Battle> Build(std::unique_ptr<Battle> battle, const BattleCreateParams& params) {
    battle->SetCreateParams(&params);
    if (!BattleCreateUtils::CreateBattleLegions(battle.get(), params)) {
        battle->DeInit();
        return nullptr;
    }
    for (BattleTeam* team : battle->GetTeamList()) {
        // IsValid() proves only that the hero's row exists. Creating the unit can still fail, and
        // CreateTeam() returns the team all the same, so players without a hero are caught here.
        // Teams that are not players may lack one.
        if (!team->IsPlayer() || team->GetMember(HERO).Count() > 0) continue;
        LogUtils::LogError("CreateBattle: player {0} has no hero", team->GetTeamType());
        battle->DeInit();
        return nullptr;
    }
    battle->OnReadyLoadBatle();
    return battle;
}

/// A team's positions on the map. The second team of a side uses the first one's row, at index 1.
struct MapSlot {
    // Null when the map has no usable row for the team. Callers must test this before they use the
    // index.
    const MobaConfigDBMeta::MapPlayerConfig* row = nullptr;
    int index = 0;
};

// Tells where a team stands on the map. The row follows from the team's spawn index, and the index
// within the row is 0 except for the second teams in 2v2.
MapSlot FindMapSlot(const Battle& battle, BattleTeamType teamType) {
    const MobaPvpConfig* map = battle.GetMobaPvpConfig();
    MapSlot slot;
    // In 2v2, PURPLE becomes RED with index 1, and other teams outside RED, BLUE and WHITE become
    // BLUE with index 1. From here on the first team is looked up instead, so it must already be
    // in the battle: a record that lists PURPLE with a hero before RED finds no row, and the
    // creation fails.
    if (battle.GetBattleSceneType() == BattleSceneType::BATTLESCENETYPE_COMMON2V2 &&
        teamType != RED && teamType != BLUE && teamType != WHITE) {
        teamType = teamType == PURPLE ? RED : BLUE;
        slot.index = 1;
    }
    const BattleTeam* team = battle.GetTeam(teamType);
    // WHITE may be asked for without having a team and then uses row 0. For other teams a missing
    // team means no row, although the spawn index is 0 here as well.
    const int spawn = team ? team->GetSpawnIndex() : 0;
    const bool isValidTeam = team || teamType == WHITE;
    if (map && isValidTeam && spawn >= 0 && spawn < std::ssize(map->astPlayerConfigs))
        slot.row = &map->astPlayerConfigs[spawn];
    return slot;
}

// Keeps the three AI switches in step, so that no unit is left with only part of its AI running.
// The unit must have an AI system, as the pointer is not tested.
void SetAI(BattleActor& actor, bool isOn) {
    ActorAISystem& ai = *actor.GetAISystem();
    ai.EnableAI(isOn);
    ai.EnableAutoAI(isOn);
    ai.EnableBevTree(isOn);
}

// CreateActor() does not make a unit a member of its team, so the hero, the wall and the summoner
// all pass through here. Build() finds a player's hero only because of this step.
void Join(BattleTeam& team, BattleActor& actor) {
    team.AddMember(&actor);
    actor.OnActorSpawn(true);
}

void CreateWall(Battle& battle, BattleTeam& team, const BattleWallCreateParam& params) {
    if (params.iResID == 0) return;  // the player defends another player's wall
    const auto* row = BattleRowOf<ResMobaMonsterDescExport>(params.iResID);
    // A wall that can't be made does not fail the battle: the team goes on without one, after a
    // log line if the row is missing.
    if (!row) return LogUtils::LogError("mobaMonsterDescisnull,id:{0}", params.iResID);
    ResActorCommonData data = BattleCreateUtils::CreateActorCommonDataFromRes(row);
    // Replaces the default skin, which CreateActorCommonDataFromRes() took from the row, with the
    // player's own.
    data.modelSkinID = params.iSkinID;
    BattleActor* wall =
        battle.GetActorMgr()->CreateActor(BASE, &team, data, BattleCreateUtils::NewActorID(battle),
                                          params.iLv, BattleCreateUtils::BaseBirthPos, {}, nullptr);
    if (!wall) return;
    wall->SetBattleTeamGroup(team.GetBattleTeamGroup(BattleTeamGroupType::TEAMGROUP1));
    wall->SetSpawnBatchInfo(nullptr, -1);
    wall->SetAIAttackType(static_cast<AIAttackType>(row->GetAIAttackType()));
    wall->OnEnterBattleAiSetting();
    wall->SetSpawnTransform({BattleCreateUtils::BaseBirthPos, {}});
    Join(team, *wall);
    // Comes last, so that the AI ends up off whatever the settings and the spawn above did to it.
    SetAI(*wall, false);
}

// Runs for teams without a hero too. The unit stands at the origin with level 1, and the team is
// created without it if the row is missing.
void CreateSummoner(Battle& battle, BattleTeam& team) {
    const auto* row = BattleRowOf<ResMobaMonsterDescExport>(BattleCreateUtils::m_TeamSummonerResId);
    if (!row) return;
    BattleActor* summoner = BattleCreateUtils::CreateBattleActor(
        SUMMONER, &team, row, {}, {}, BattleCreateUtils::NewActorID(battle), 1, nullptr);
    if (!summoner) return;
    summoner->SetAIAttackType(AIAttackType::AIATKTYPE_AUTO);
    SetAI(*summoner, true);
    Join(team, *summoner);
}

std::shared_ptr<TeamCreateDataParam> CreateTeamData(const BattleTeamCreateParams& params,
                                                    int spawnIndex) {
    auto data = std::make_shared<TeamCreateDataParam>();
    data->teamType = static_cast<BattleTeamType>(params.chTeamType);
    data->bPlayer = params.chBIsPlayer > 0;
    data->playerID = params.iPlayerID;
    data->playerName = params.szPlayName.ToString();
    data->playerLevel = params.iPlayerLevel;
    data->playerHeadIcon = params.chHeadIcon;
    data->spawnIndex = spawnIndex;
    data->rankType = params.chTeamPlayers;
    data->initGold = params.iInitGold;
    const auto avatarOf = [](const BattleHeroAvatarParam& hero) {
        return HeroAvatarData{hero.iSkinID, hero.iSkinLv, hero.iSkinStarLv};
    };
    data->mainHeroAvatarData = avatarOf(params.stHeroParams.stMainHero);
    data->unLockHeroAvatarData.clear();
    // One entry per element of the record, without a filter, so positions in both lists match.
    for (const auto& hero : params.stHeroParams.astUnLockHeros)
        data->unLockHeroAvatarData.push_back(avatarOf(hero));
    const BattleWallCreateParam& wall = params.stWallParams;
    data->wallAvatarData = {wall.iResID, wall.iSkinID, wall.iLv, {}};
    // Empty slots are dropped, so a position in the result is not a slot number: 5, 0, 7 becomes
    // 5, 7.
    for (const int skill : wall.iCarrySkill)
        if (skill > 0) data->wallAvatarData.wallICarrySkills.push_back(skill);
    return data;
}

}  // namespace

// --- battles ---

std::unique_ptr<Battle> BattleCreateUtils::CreatePVCBattle(const MobaPvpConfig* config,
                                                           const BattleCreateParams& params) {
    // The check comes before the battle is constructed, so a bad record leaves nothing to clean
    // up.
    if (!IsValid(params)) return nullptr;
    auto battle = std::make_unique<PVCMobaBattle>(params.stSceneParams.iSceneID, config);
    battle->OnInit(params.iRandSeed);
    return Build(std::move(battle), params);
}

std::unique_ptr<Battle> BattleCreateUtils::CreatePVPBattle(const MobaPvpConfig* config,
                                                           const BattleCreateParams& params,
                                                           bool bReplay, bool isAudience,
                                                           LoginWatchType watchType) {
    if (!IsValid(params)) return nullptr;
    const int scene = params.stSceneParams.iSceneID;
    std::unique_ptr<Battle> battle;
    // A replay takes precedence: with both flags set the audience battle is not used. The watch
    // type matters only to the audience battle.
    if (bReplay)
        battle = std::make_unique<PVPMobaReplayBattle>(scene, config);
    else if (isAudience)
        battle = std::make_unique<PVPMobaAudienceBattle>(scene, config, watchType);
    else
        battle = std::make_unique<PVPMobaBattle>(scene, config);
    // The mode is set before OnInit(), so it is already in place during initialization.
    battle->SetVsMode(params.chBattleVsMode);
    battle->OnInit(params.iRandSeed);
    return Build(std::move(battle), params);
}

std::unique_ptr<Battle> BattleCreateUtils::CreateServerReplayBattle(
    const MobaPvpConfig* config, const BattleCreateParams& params, bool bReplayNetMode) {
    if (!IsValid(params)) return nullptr;
    auto battle =
        std::make_unique<PVPMobaServerReplayBattle>(params.stSceneParams.iSceneID, config);
    battle->OnInit(params.iRandSeed);
    // The net mode, by contrast, is set after OnInit(), but still before Build() creates any unit.
    battle->SetReplayNetMode(bReplayNetMode);
    return Build(std::move(battle), params);
}

// Returns false at the first team that can't be created, without calling OnBattleCreateFinished().
// What was made until then stays in the battle, and Build() disposes of it through DeInit().
bool BattleCreateUtils::CreateBattleLegions(Battle* battle, const BattleCreateParams& params) {
    // All three legions are made before any team, even if they stay empty, because each team looks
    // up its legion below.
    for (const auto type :
         {LegionType::LEGION_NEUTRAL, LegionType::LEGION_JUSTICE, LegionType::LEGION_EVIL}) {
        auto legion = std::make_unique<BattleLegion>(battle, type);
        legion->OnInit();
        battle->AddLegion(std::move(legion));
    }
    for (const BattleTeamCreateParams& team : params.astTeamStateParams)
        if (team.chBActive != 0 &&
            !CreateTeam(battle, battle->GetLegion(static_cast<LegionType>(team.chLegionType)), team,
                        0))
            return false;
    battle->OnBattleCreateFinished();
    return true;
}

// Returns null only when a team with a hero has no place on the map. A hero, wall or summoner that
// can't be created is simply left out.
BattleTeam* BattleCreateUtils::CreateTeam(Battle* battle, BattleLegion* legion,
                                          const BattleTeamCreateParams& params, int spawnIndex) {
    auto made = std::make_unique<BattleTeam>(legion);
    // The battle takes ownership below, while the legion gets a plain pointer. This pointer stays
    // valid after the move, since only the ownership changes hands.
    BattleTeam* team = made.get();
    team->OnInit(CreateTeamData(params, spawnIndex));
    legion->AddTeam(team);
    battle->AddTeam(std::move(made));

    LogicVector3 position, direction;
    if (params.stHeroParams.stMainHero.iResID > 0) {
        // Works only because the team was added to the battle above: the lookup goes through the
        // battle, not through this pointer.
        if (!GetSpawnTransform(battle, team->GetTeamType(), position, direction)) {
            LogUtils::LogError("CreateBattle: the map has no place {0} for team {1}", spawnIndex,
                               team->GetTeamType());
            return nullptr;
        }
        // The hero's ID is its team number rather than one from NewActorID(). This is why
        // IsValid() refuses two records for the same team.
        if (BattleActor* hero = CreateBattleHero(team, params.stHeroParams, params.chTeamType,
                                                 position, direction)) {
            hero->SetBattleTeamGroup(team->GetBattleTeamGroup(BattleTeamGroupType::TEAMGROUP1));
            hero->SetAIAttackType(AIAttackType::AIATKTYPE_AUTO);
            SetAI(*hero, true);
            Join(*team, *hero);
            hero->GetBuffMgr()->SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_GOD, true);
            CreateWall(*battle, *team, params.stWallParams);
        }
    }
    CreateSummoner(*battle, *team);
    return team;
}

// Applies the settings in order, so a later entry with the same key overrides an earlier one.
// Unknown keys are skipped, and a count of 0 changes nothing.
void BattleCreateUtils::SyncTeamSystem(BattleTeam* team, const BattleTeamCreateSystemParam* params,
                                       int count) {
    ActorAIConfig& ai = *team->GetActorAIConfig();
    for (int i = 0; i < count; ++i) {
        const int value = params[i].iParam1;
        switch (static_cast<CSBattleSystemType>(params[i].chKey)) {
            using enum CSBattleSystemType;
            case CSBATTLESYTEMTYPE_HEROFORMATIONPOS:
                // The team may have no hero, and the hero may have no group. Values other than 0
                // and 1 are ignored and the formation stays as it was.
                if (BattleActor* hero = team->GetHero();
                    hero && hero->GetBattleTeamGroup() && (value == 0 || value == 1))
                    hero->GetBattleTeamGroup()->SetFormationHeroPosType(
                        static_cast<FormationHeroPosType>(value));
                break;
            case CSBATTLESYTEMTYPE_MUTEXTREATTYPE:
                ai.SetCastSkillMutexReHp(value != 0);
                break;
            case CSBATTLESYTEMTYPE_TEAMGROUPREGIONMAX:
                ai.SetTeamGroupRegionMax(value);
                break;
            case CSBATTLESYTEMTYPE_AUTOSKILL:
                ai.SetAutoSkill(value != 0);
                break;
            case CSBATTLESYTEMTYPE_AFLOORNEARACTOR:
                ai.SetAFloorNearActorFirst(value != 0);
                break;
            case CSBATTLESYTEMTYPE_REFUGEMODE:
                ai.SetRefudeMode(RefugeMode::OFF);
                break;
            case CSBATTLESYTEMTYPE_REFUGEPERCENT:
                // The only setting here that uses the second parameter as well.
                ai.SetRefudeMinHpValue(value, params[i].iParam2);
                break;
            case CSBATTLESYTEMTYPE_CURETARGETPROTRITY:
                ai.SetCureTargetPriority(static_cast<CureTargetPriority>(value));
                break;
            default:  // the other settings do not affect the AI
                break;
        }
    }
}

// --- units ---

int BattleCreateUtils::NewActorID(const Battle& battle) {
    // Each battle numbers its units with its own generator. CreateTeam() uses this for walls and
    // summoners, but not for heroes.
    return battle.GetBattleUIDGenerate()->GetUIDByType(UIDType::UID_BATTLEACTOR);
}

BattleActorHero* BattleCreateUtils::CreateBattleHero(BattleTeam* team,
                                                     const BattleHeroCreateParam& params, int objId,
                                                     const LogicVector3& position,
                                                     const LogicVector3& direction) {
    const auto& main = params.stMainHero;
    const auto* row = FindHero(main.iResID);
    if (!row) return nullptr;
    // This overload takes the ID near the end, right before the skin, while the one above takes it
    // before the position. All of them are plain ints, so the compiler does not notice a mix-up.
    // Heroes start at level 1.
    BattleActorHero* hero =
        CreateBattleHero(team, row, 1, position, direction, objId, main.iSkinID);
    if (!hero) return nullptr;
    // The unit is created at the height given by the caller, but its spawn transform gets the
    // map's height at that point. X and Z stay the same.
    LogicVector3 spawnPos = position;
    spawnPos.y = team->GetBattle()->GetMapMgr()->GetCurrentMap()->GetPosY(position);
    hero->SetSpawnTransform({spawnPos, direction});
    hero->SetSpawnBatchInfo(nullptr, -1);
    return hero;
}

BattleActorHero* BattleCreateUtils::CreateBattleHero(BattleTeam* team, const ResHeroDescExport* row,
                                                     int level, const LogicVector3& position,
                                                     const LogicVector3& direction, int objId,
                                                     int modelSkinID) {
    ResActorCommonData data;
    data.iResID = row->GetResID();
    data.aiID = row->GetMobaAIId();
    data.bCanTeamCtr = true;
    data.modelSkinID = modelSkinID;
    // The cast is not checked at run time: it relies on CreateActor() making a BattleActorHero for
    // HERO. A null result stays null.
    return static_cast<BattleActorHero*>(team->GetBattle()->GetActorMgr()->CreateActor(
        HERO, team, data, objId, level, position, direction, nullptr));
}

ResActorCommonData BattleCreateUtils::CreateActorCommonDataFromRes(
    const ResMobaMonsterDescExport* row) {
    ResActorCommonData data;
    data.iResID = row->iResID();
    data.subActorType = static_cast<BattleActorSubType>(row->GetActorSubType());
    data.aiID = row->GetMobaAIId();
    data.summonedType = static_cast<BattleActorSummonedType>(row->GetActorSummonedType());
    data.summonedLifeTime = row->GetSummonLifeTime();
    data.bCanTeamCtr = row->GetCanTeamCtr() > 0;
    // The first skin of the row is the default. Callers that know a better one overwrite it, as
    // CreateWall() does.
    data.modelSkinID = row->GetSkinIDs(0);
    data.crowdSize = row->GetCrowdSize();
    return data;
}

BattleActor* BattleCreateUtils::CreateBattleActor(BattleActorType kind, BattleTeam* team,
                                                  const ResMobaMonsterDescExport* row,
                                                  const LogicVector3& position,
                                                  const LogicVector3& direction, int objId,
                                                  int level, BattleActor* callerActor) {
    // Units of the kind COMMON are created at level 1, whatever level the caller passes: a request
    // for level 5 has no effect on them.
    return team->GetBattle()->GetActorMgr()->CreateActor(
        kind, team, CreateActorCommonDataFromRes(row), objId, kind == COMMON ? 1 : level, position,
        direction, callerActor);
}

// --- positions on the map ---

bool BattleCreateUtils::GetSpawnTransform(const Battle* battle, BattleTeamType teamType,
                                          LogicVector3& position, LogicVector3& direction) {
    // Tests the team itself, since in 2v2 FindMapSlot() looks only at the first team of the side
    // and would return a place for a PURPLE that doesn't exist. When the result is false, the
    // position and direction are left untouched.
    if (!battle->GetTeam(teamType)) return false;
    const auto [row, index] = FindMapSlot(*battle, teamType);
    if (!row) return false;
    const auto& spawn = row->astActorSpawnTransformList[index];
    position = ToVector(spawn.stPosition);
    direction = MathUtils::AngleD4ToDir(spawn.stRotation.Y);
    return true;
}

int BattleCreateUtils::GetSpawnPosY(const Battle* battle, BattleTeamType teamType) {
    const auto [row, index] = FindMapSlot(*battle, teamType);
    // A result of 0 can mean that there is no row as well as a real height of 0. Unlike
    // GetSpawnTransform(), this also answers for WHITE without a team.
    return row ? row->astActorSpawnTransformList[index].stPosition.Y : 0;
}

bool BattleCreateUtils::GetMapTeamBaseTpPos(const Battle* battle, BattleTeamType teamType,
                                            LogicVector3& position) {
    const auto [row, index] = FindMapSlot(*battle, teamType);
    // FindMapSlot() does find a row for WHITE, so it has to be excluded here.
    if (!row || teamType == WHITE) return false;
    position = ToVector(row->astTpConfigList[index].stMapTPPos);
    return true;
}

bool BattleCreateUtils::GetMapGoldMineTpPos(const Battle* battle, const BattleActor* actor,
                                            LogicVector3& position) {
    // The order matters: the type is read only if there is a unit, and the mine's index only if
    // the unit is a gold mine.
    return actor && actor->GetActorType() == GOLDMINE &&
           GetMapGoldMineTpPos(battle, AsFullActor(actor)->GetGoldMineIndex(), position);
}

bool BattleCreateUtils::GetMapGoldMineTpPos(const Battle* battle, int index,
                                            LogicVector3& position) {
    const MobaPvpConfig* map = battle->GetMobaPvpConfig();
    // The map's own count sets the limit, not the length of the list: with a count of 3, the
    // indices 0 to 2 are valid.
    if (!map || index < 0 || index >= map->stNeutralConfig.chGoldMineCnt) return false;
    position = ToVector(map->stNeutralConfig.astGoldMineList[index].stTpConfig.stMapTPPos);
    return true;
}

/// Teams without a side count as one side.
bool BattleCreateUtils::IsSameLegion(BattleTeamType one, BattleTeamType other) {
    // RED and PINK both give 1 and are on the same side, RED and GREEN give 1 and 2 and are not.
    // WHITE gives 0, so it matches itself but none of the six colours listed here.
    const auto sideOf = [](BattleTeamType type) {
        switch (type) {
            case RED:
            case PURPLE:
            case PINK:
                return 1;
            case BLUE:
            case GREEN:
            case YELLOW:
                return 2;
            default:
                return 0;
        }
    };
    return sideOf(one) == sideOf(other);
}
