/*
 * Runs named developer commands on the current battle. ExecuteLocalCmd looks up the name in
 * kCommands, and the entry's Checked function converts the arguments to the parameter types of the
 * command's function and calls it, or returns false when they do not fit. The Effect commands
 * select teams or units and pass a second command back to ExecuteLocalCmd once for each of them,
 * so calls nest, and a static counter limits the depth. The commands rely on ExecuteLocalCmd to
 * have checked that a battle exists.
 */
#include "app/developer/GMCmd.h"

#include <optional>
#include <utility>

#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleSpawnExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/SpawnGroups.h"
#include "battle/map/spawn/BattleRevivalMgr.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/map/spawn/SpawnGroupInfo.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillTypes.h"
#include "ui/battle/Hero.h"

namespace {

// The outer command counts too: calls run at depths 0 to 3, and a fifth level is refused.
constexpr int kMaxDepth = 4;  // nested commands

// --- the commands ---

Battle& CurrentBattle() {
    // The pointer is not tested here, so call this only while a battle exists.
    return *BattleCore::CurBattle();
}

template <class List>
std::vector<BattleActor*> CopyActors(const List& actors) {
    // The copy lets a caller run commands that may change the team's own list without disturbing
    // its loop. The pointers do not own the units.
    std::vector<BattleActor*> copies;
    for (BattleActor* actor : actors) copies.push_back(actor);
    return copies;
}

template <class Do>
void ForSkills(BattleActor* actor, Do each) {
    BattleActorSkillMgr& skills = *actor->GetActorSkillMgr();
    for (MobaSkill* skill : skills.GetAutoSkillsList()) each(*skill);
    // These two slots are looked up by their place on the bar, in addition to the list of
    // automatic skills. An empty slot is skipped.
    for (const SkillBarType bar :
         {SkillBarType::SKILLBARTYPE_RANCEEYE, SkillBarType::SKILLBARTYPE_F1})
        if (MobaSkill* skill = skills.GetSkillByBarType(bar)) each(*skill);
}

void SetEnable(BattleTeam* team, bool enable) {
    // Only these two types are switched. Units of other types keep the state of their AI.
    for (const BattleActorType type : {BattleActorType::DOGFACE, BattleActorType::HERO})
        for (BattleActor* actor : team->GetMember(type)) actor->GetAISystem()->EnableAI(enable);
}

void SetNoSkillCD(BattleActor* actor, bool enable) {
    ForSkills(actor, [enable](MobaSkill& skill) {
        SkillCDData& cooldown = skill.GetSkillCDData();
        cooldown.EnableGMCD(enable);
        // Switching the command off also ends a cooldown that is marked as running, so the skills
        // do not start out blocked.
        if (!enable) cooldown.isInCD = false;
    });
}

void SetNoConsume(BattleActor* actor, bool enable) {
    ForSkills(actor, [enable](MobaSkill& skill) { skill.EnableConsume(enable); });
}

void SetAddAtk(BattleActor* actor, bool enable) {
    constexpr int kAttackBonus = 10000;
    // The bonus is added and later subtracted, not set, so calls must come in pairs. Two calls
    // with true and one with false leave 10000 in place.
    actor->GetActorAttrMgr()->AttrOpeAdd(ResAttrType::EN_ATTR_ATK,
                                         enable ? kAttackBonus : -kAttackBonus,
                                         ATTRADDTYPE::ATTRADD_UPADD);
}

void MyHeroLevelUp(BattleActor* actor) {
    constexpr int kMaxLevel = 200;
    // A unit at level 199 can still rise to 200, and from there the command has no effect.
    if (actor->GetLevel() >= kMaxLevel) return;
    actor->OnLevelUp();
    // The display is told separately, after the level has changed.
    BattleDisplayUtils::GetActorDispayEvent().OnLevelUp(actor->GetBattleActorExport());
}

// Takes a team, so that EffectTeam can run it. A team without a hero is passed over.
void LevelUp(BattleTeam* team) {
    if (BattleActor* hero = team->GetHero()) MyHeroLevelUp(hero);
}

void StopSpawnMonster(bool enable) {
    CurrentBattle().GetBattleSpawnMgr()->bStopSpawn = enable;
}

/// Always gives gold to the player's own team and ignores `team`.
void AddGold(GMArg /*team*/, int gold) {
    // The unused first parameter is a GMArg, which takes a value of any type, but the caller must
    // still pass one.
    if (const BattleActorExport* hero = Hero()) hero->GetBattleTeamExport()->AddGold(gold);
}

void AddWood(BattleTeam* team, int wood) {
    team->AddWood(wood, ResWoodAddType::RESWOODADDTYPE_GM);
}

void MyHeroRevival(BattleActor* actor) {
    // A battle without a revival manager ignores the command.
    if (BattleRevivalMgr* revival = CurrentBattle().GetMobaRevivalMgr())
        revival->RevivalActorAtOnce(actor);
}

void Revival(BattleTeam* team) {
    if (BattleActor* hero = team->GetHero()) MyHeroRevival(hero);
}

void Suicide(BattleActor* actor) {
    actor->OnSuicide(nullptr, true);
}

void ResetHPMP(BattleActor* actor) {
    BattleActorAttrMgr& attributes = *actor->GetActorAttrMgr();
    // The whole maximum is added, whatever health is left, and the energy below is raised in the
    // same way.
    attributes.AttrOpeAdd(ResAttrType::EN_ATTR_HP, attributes.GetHPMax(),
                          ATTRADDTYPE::ATTRADD_BASE);
    actor->GetActorBlackboard()->AddSkillEnergy(actor->GetMaxSkillEnergy());
}

void AttrOpeSet(BattleActor* actor, int attrType, int value, int addType) {
    // Both numbers are cast as they are, so the caller must pass values that the enums contain.
    actor->GetActorAttrMgr()->AttrOpeSet(static_cast<ResAttrType>(attrType), value,
                                         static_cast<ATTRADDTYPE>(addType));
}

void BattleResult(int battleResult) {
    CurrentBattle().OnBattleResult(static_cast<BattleRusult>(battleResult), false);
}

void AddBuff(int buffId) {
    if (BattleActorExport* hero = Hero()) hero->OnAddBuffID(buffId);
}

void AddGoolds(int goodsId) {
    if (BattleActorExport* hero = Hero()) hero->AddGoodsGM(goodsId);
}

BattleTeam* TeamOf(int type) {
    // The result can be null, so callers test it before use.
    return CurrentBattle().GetTeam(static_cast<BattleTeamType>(type));
}

// Refreshes either the boss groups or the ordinary ones, out of the groups of type 1 in the first
// list.
void RefreshGroups(bool isBoss) {
    constexpr int kBoss = 3, kGreatBoss = 4;
    BattleSpawnMgr& spawns = *CurrentBattle().GetBattleSpawnMgr();
    for (const auto& group : spawns.GetGroupInfoList()[0]) {
        const GroupConfig* config = group->groupSpawnOne;
        // Groups without a configuration or of another type are left alone.
        if (!config || config->chGroupType != 1) continue;
        const int level = config->chMonsterHardLevel;
        // Levels 3 and 4 count as bosses. With isBoss false, a group of level 2 is refreshed and
        // one of level 3 is not.
        if ((level == kBoss || level == kGreatBoss) == isBoss)
            spawns.RefreshSpawnGroup(group.get());
    }
}

void RefreshMonster() {
    RefreshGroups(false);
}

void RefreshBoss() {
    RefreshGroups(true);
}

void EnableTeamGod(int teamType, bool bFlag) {
    if (BattleTeam* team = TeamOf(teamType)) team->EnableGMGod(bFlag);
}

void KillAllArm(int teamType) {
    BattleTeam* team = TeamOf(teamType);
    if (!team) return;
    // Heroes are not touched, and units that are dead already are skipped so that they do not die
    // a second time.
    for (BattleActor* actor : team->GetMember(BattleActorType::DOGFACE))
        if (actor->IsALive()) actor->OnDie(nullptr);
}

/// Creates the monster in the same way as those of the waves.
void SpwanOneTestMonster(int monsterId, LogicVector3 position) {
    // The ID is checked first, so an unknown monster is logged and nothing is created.
    if (!BattleRowOf<ResMobaMonsterDescExport>(monsterId))
        return LogUtils::LogError("mobaMonsterDescisnull,id:{0}", monsterId);
    SpawnGroupInfo spawnInfo;
    spawnInfo.MonsterId = monsterId;
    spawnInfo.BatchId = -1;
    spawnInfo.PosX = position.x;
    // The spawn data describes a flat map, so the z of the world position becomes its Y. The
    // height is passed only in `position`.
    spawnInfo.PosY = position.z;
    BattleActor* monster = BattleSpawnUtils::CreateBattleActor(
        &CurrentBattle(), {}, BattleTeamType::RED, spawnInfo, position);
    if (monster) monster->SetSpawnBatchInfo(nullptr, -1);  // not part of any wave
}

// Clears the triggers for moving and attacking, the locked target and the way back to the
// formation, so that old orders do not lead the unit away from its new place.
void StandStill(ActorAISystem& ai) {
    ai.SetBevMoveForwardTrigger(false);
    ai.SetBevMoveToBuildingTrigger(false);
    ai.SetBevAFloorTrigger(false);
    ai.SetBevAttackTrigger(false);
    ai.GetActorAIVision()->UnLockTarget();
    ai.SetBackFormationParam(false, {});
}

/// Moves each unit to `position`, or to the nearest place that it can reach.
void TeamGroupSetPos(BattleTeamGroupExport* group, LogicVector3 position) {
    const BattleMap& map = *CurrentBattle().GetMapMgr()->GetCurrentMap();
    // The height comes from the map, and the y that the caller gave is dropped.
    position.y = map.GetPosY(position);
    for (BattleActor* actor : CopyActors(group->GetOwner()->GetActorList())) {
        if (!actor->IsALive()) continue;
        // Each unit starts again from the requested place, because the search below writes its
        // result into `destination`.
        LogicVector3 destination = position;
        if (!map.IsPostionCanReach(destination)) map.FindNearestCanReachPos(position, destination);
        // The hold on the old cell is given up before the transfer changes the position.
        actor->ReleaseHoldCell();
        actor->BiologyHoldObstacle();
        AsFullActor(actor)->OnTransfer(actor->GetPosition(), destination, actor->GetFaceDir(), true,
                                       nullptr);
        StandStill(*actor->GetAISystem());
    }
}

/// For commands that are accepted but have no effect in these battles.
template <class... Args>
void Nothing(Args...) {}

// --- running a command for several targets. `subCmd` has its name in place of the target ---

template <class Target>
void RunFor(const std::vector<Target*>& targets, GMArgs& subCmd) {
    // The first element must be the name, as a text. With an empty list or another type, nothing
    // runs and nothing is logged.
    const auto* name = subCmd.empty() ? nullptr : std::get_if<std::string>(&subCmd[0].value);
    if (!name) return;
    // The name is copied because its slot is about to be overwritten with the target, which would
    // destroy the text.
    const std::string command = *name;
    for (Target* target : targets) {
        // For EffectTeam with 2 and ["AddWood", 50], this makes the arguments [team 2, 50]. The
        // other arguments stay the same for each target.
        subCmd[0].value = target;
        GMCmd::ExecuteLocalCmd(command, subCmd);
    }
}

void EffectTeam(int teamType, GMArgs subCmd) {
    if (BattleTeam* team = TeamOf(teamType)) RunFor(std::vector{team}, subCmd);
}

void EffectTeamBuff(int teamType, GMArgs subCmd) {
    // Takes units of all types, where EffectHeros takes only the heroes. The sub command must
    // accept a unit as its first argument, not a team.
    if (const BattleTeam* team = TeamOf(teamType)) RunFor(CopyActors(team->GetActorList()), subCmd);
}

void EffectHeros(int teamType, GMArgs subCmd) {
    if (const BattleTeam* team = TeamOf(teamType))
        RunFor(CopyActors(team->GetMember(BattleActorType::HERO)), subCmd);
}

void EffectLegionNpcTeam(int legionType, GMArgs subCmd) {
    std::vector<BattleTeam*> teams;
    // The teams are collected before the first command runs, so the battle's list is not being
    // walked while commands change the battle. Teams of players are left out.
    for (BattleTeam* team : CurrentBattle().GetTeamList())
        if (static_cast<int>(team->GetLegionType()) == legionType && !team->IsPlayer())
            teams.push_back(team);
    RunFor(teams, subCmd);
}

/// Sub type 0 selects all sub types.
void EffectActors(int actorType, int actorSubType, GMArgs subCmd) {
    std::vector<BattleActor*> actors;
    for (const BattleTeam* team : CurrentBattle().GetTeamList())
        for (BattleActor* actor : team->GetActorList())
            if (static_cast<int>(actor->GetActorType()) == actorType &&
                (!actorSubType || static_cast<int>(actor->GetActorSubType()) == actorSubType))
                actors.push_back(actor);
    RunFor(actors, subCmd);
}

// --- checking arguments ---

template <class T>
std::optional<T> As(const GMArg& argument) {
    // A parameter of type GMArg takes a value of any kind unchanged.
    if constexpr (std::is_same_v<T, GMArg>) {
        return argument;
    } else if constexpr (std::is_same_v<T, LogicVector3>) {
        const auto* parts = std::get_if<GMArgs>(&argument.value);
        // A position is a list of exactly three integers: [1, 2, 3] fits, but [1, 2] and [1.5, 2,
        // 3] do not.
        if (!parts || parts->size() != 3) return {};
        const auto x = As<int>((*parts)[0]), y = As<int>((*parts)[1]), z = As<int>((*parts)[2]);
        if (!x || !y || !z) return {};
        return LogicVector3{*x, *y, *z};
    } else {
        // The type must match exactly, without conversion: the integer 1 is no bool, and 5 is no
        // double.
        const T* value = std::get_if<T>(&argument.value);
        return value ? std::optional<T>(*value) : std::nullopt;
    }
}

template <class... Args>
bool CallWith(void (*command)(Args...), const GMArgs& arguments) {
    // The parameter types are deduced from the function itself, so a changed signature changes the
    // check as well. The number of arguments must be equal.
    if (arguments.size() != sizeof...(Args)) return false;
    return [&]<size_t... I>(std::index_sequence<I...>) {
        // All arguments are converted before the test, so a command runs with a full set of values
        // or not at all.
        const std::tuple values{As<Args>(arguments[I])...};
        // For a command without parameters this condition is true, and an empty list is what fits.
        if (!(std::get<I>(values).has_value() && ...)) return false;
        command(*std::get<I>(values)...);
        return true;
    }
    (std::index_sequence_for<Args...>());
}

template <auto kCommand>
bool Checked(const GMArgs& arguments) {
    // The function is a template argument, so each command gets a wrapper of the same type, which
    // the table can store.
    return CallWith(kCommand, arguments);
}

struct Command {
    std::string_view name;
    bool (*run)(const GMArgs& arguments);  // false when the arguments do not fit
};

// The search takes the first match, so a name must appear only once. EffectLegionTeamAI is a
// second name for EffectLegionNpcTeam. Entries with Nothing still check the number and types of
// their arguments.
constexpr Command kCommands[] = {
    {"AddBuff", Checked<AddBuff>},
    {"AddGold", Checked<AddGold>},
    {"AddGoolds", Checked<AddGoolds>},
    {"AddWood", Checked<AddWood>},
    {"AttrOpeSet", Checked<AttrOpeSet>},
    {"BattleResult", Checked<BattleResult>},
    {"ConstuctorDogface", Checked<Nothing<int, int, int>>},
    {"EffectActors", Checked<EffectActors>},
    {"EffectHeros", Checked<EffectHeros>},
    {"EffectLegionNpcTeam", Checked<EffectLegionNpcTeam>},
    {"EffectLegionTeamAI", Checked<EffectLegionNpcTeam>},
    {"EffectTeam", Checked<EffectTeam>},
    {"EffectTeamBuff", Checked<EffectTeamBuff>},
    {"EnableTeamGod", Checked<EnableTeamGod>},
    {"EnemyAttack", Checked<Nothing<int, bool>>},
    {"EnemyDogfaceAttack", Checked<Nothing<int, bool>>},
    {"KillAllArm", Checked<KillAllArm>},
    {"LevelUp", Checked<LevelUp>},
    {"MyHeroLevelUp", Checked<MyHeroLevelUp>},
    {"MyHeroRevival", Checked<MyHeroRevival>},
    {"OnDropItem", Checked<Nothing<int, int, int, int, int>>},
    {"OnSpawnDmgTest", Checked<Nothing<int, int, int, int>>},
    {"ReduceUseCD", Checked<Nothing<int, int, int>>},
    {"RefreshBoss", Checked<RefreshBoss>},
    {"RefreshMonster", Checked<RefreshMonster>},
    {"ResetHPMP", Checked<ResetHPMP>},
    {"Revival", Checked<Revival>},
    {"SetAddAtk", Checked<SetAddAtk>},
    {"SetEnable", Checked<SetEnable>},
    {"SetEnableAutoAssist", Checked<Nothing<int, bool>>},
    {"SetNoConsume", Checked<SetNoConsume>},
    {"SetNoSkillCD", Checked<SetNoSkillCD>},
    {"SpwanOneTestMonster", Checked<SpwanOneTestMonster>},
    {"StartActorUpdateTech", Checked<Nothing<int, int>>},
    {"StartUpdateTeamTech", Checked<Nothing<int, int>>},
    {"StopSpawnMonster", Checked<StopSpawnMonster>},
    {"Suicide", Checked<Suicide>},
    {"TeamGroupSetPos", Checked<TeamGroupSetPos>},
    {"TechnologyLvUp", Checked<Nothing<BattleTeam*, int>>},
};

}  // namespace

void GMCmd::Install() {
    // The object is static because the battle is given its address, which must stay valid after
    // this call. Repeated calls install the same object.
    static GMCmd commands;
    BattleGmInterface::Install(&commands);
}

void GMCmd::ExecuteLocalCmd(std::string_view methodName, const GMArgs& parameters) {
    // Shared by all nested calls, since Effect commands come back through this function.
    static int depth = 0;
    if (!BattleCore::CurBattle()) return;
    const auto* command = std::ranges::find(kCommands, methodName, &Command::name);
    if (command == std::end(kCommands))
        return LogUtils::LogError("There is no command {0}", methodName);
    if (depth >= kMaxDepth) return LogUtils::LogError("{0} is nested too deeply", methodName);
    // The destructor lowers the counter on every way out, even when a command throws, so a failed
    // command does not use up depth for later ones.
    struct DepthGuard {
        DepthGuard() { ++depth; }
        ~DepthGuard() { --depth; }
    } const guard;
    if (!command->run(parameters))
        LogUtils::LogError("{0} does not take these arguments", methodName);
}
