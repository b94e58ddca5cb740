/*
 * Keeps a team's units and resources and drives them through the battle. A unit is filed in
 * several lists at once: all units, by type, by group and, for heroes, the hero list; AddMember
 * and RemoveActor keep these in step with the map and the export object. In each step
 * OnFixedUpdate runs groups, units and orders, and OnFixedFrameEnd then clears away the dead. The
 * control group chosen by SetTeamGroupType decides where new units go and which heroes count as
 * controlled. OnInit has to run before anything else, as it creates the services and stores the
 * creation data that the getters read.
 */
#include "battle/actors/teams/BattleTeam.h"

#include <utility>

#include "base/StateVisitor.h"
#include "battle/actors/ActorMgr.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/orders/BattleFormationSystem.h"
#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleTeamBlackboard.h"
#include "battle/actors/teams/BattleTeamBuffStorage.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/actors/teams/BattleTeamRuneMgr.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/TeamCreateDataParam.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapAstarFind.h"
#include "battle/map/MapConfig.h"
#include "battle/protocol/ServerStates.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "foundation/LogUtils.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Stages.h"

namespace {

// Returned by reference for types out of range, so that callers can loop over the result without a
// check.
const TList<BattleActor*> kNoActors;

const BattleActor* FirstAlive(const TList<BattleActor*>& list) {
    for (const BattleActor* actor : list)
        if (actor->IsALive()) return actor;
    return nullptr;
}

// Takes the first entry whether it is alive or not; null for an empty list.
BattleActor* First(const TList<BattleActor*>& list) {
    return list.Count() > 0 ? list[0] : nullptr;
}

/// Checks a group number from an order, which may be any value.
bool IsGroupOrAll(BattleTeamGroupType type) {
    // The unsigned cast lets one comparison reject both ends: -1 turns into 4294967295 and fails.
    // TEAMGROUP_MAX itself passes, because it stands for all groups.
    return static_cast<uint32_t>(type) <= static_cast<uint32_t>(BattleTeamGroupType::TEAMGROUP_MAX);
}

}  // namespace

// Only the links are set here. The services and the creation data stay null until OnInit, so
// hardly any other method can be called before it.
BattleTeam::BattleTeam(BattleLegion* legion)
    : m_Battle(legion->GetBattle()), m_BattleLegion(legion) {}

BattleTeam::~BattleTeam() = default;

void BattleTeam::OnInit(std::shared_ptr<TeamCreateDataParam> createDataParam) {
    constexpr int kDefaultAI = 10000;
    m_TeamCreateDataParam = std::move(createDataParam);
    TeamCreateDataParam& param = *m_TeamCreateDataParam;
    // The creation data is shared, not copied, so these defaults are also seen by whoever else
    // holds the pointer.
    if (param.aiAIBevID == 0) param.aiAIBevID = kDefaultAI;
    if (param.aiDecisionID == 0) param.aiDecisionID = kDefaultAI;
    param.iAIRandomIndex = 1;

    m_HeroSkillRCastMode = SkillRCastMode::AUTO;
    m_TeamType = param.teamType;
    // Widened to 64 bits before the multiplication, so a large starting amount is cut to m_GoldMax
    // instead of wrapping around. A negative one becomes 0.
    m_Gold = MathUtils::Clamp(int64_t{param.initGold} * kGold, 0, m_GoldMax);

    m_TeamCmdSystem = std::make_unique<BattleTeamCmdSystem>();
    m_TeamCmdSystem->OnInit(this);
    m_BattleTeamExport = std::make_shared<BattleTeamExport>();
    m_BattleTeamExport->OnInit(this);
    m_ActorAIConfig = std::make_unique<ActorAIConfig>();
    m_ActorAIConfig->OnInit(this, 0);
    m_TeamRuneMgr = std::make_unique<BattleTeamRuneMgr>();
    // Gets a plain pointer; m_TeamCreateDataParam keeps the object alive for as long as the team
    // holds it.
    m_TeamRuneMgr->OnInit(&param);
    m_BattleTeamBuffStorage = std::make_unique<BattleTeamBuffStorage>();
    m_BattleTeamBuffStorage->OnInit(this);
    // The index of a group in m_TeamGroup equals its enum value, and so does the index of its unit
    // list. GetBattleTeamGroup and GroupList rely on this.
    for (int i = 0; i < kGroups; ++i) {
        m_TeamGroup[i] = std::make_unique<BattleTeamGroup>();
        m_TeamGroup[i]->OnInit(this, static_cast<BattleTeamGroupType>(i));
    }
    m_TeamBlackboard = std::make_unique<BattleTeamBlackboard>();
    m_TeamBlackboard->OnCreate(this);

    const ResMobaSceneDescExport* scene = m_Battle->GetResMobaSceneDesc();
    // Without a scene description the limit is left unchanged, though the event is still sent.
    AddMaxFood(scene ? scene->GetMaxPopulation() : 0);
    OnInitCarryAvaliableHeros();
}

void BattleTeam::OnInitCarryAvaliableHeros() {
    m_CarryAvaliableHeros.Clear();
    const auto heroes = GameCoreDataMgr::Instance()->GetGameDataList<ResHeroDescExport>();
    if (heroes.empty()) return LogUtils::LogError("resHeroDescList is null");
    // Bit i of the mask stands for row i of the hero table, not for a hero's ID: the mask 5
    // (binary 101) picks rows 0 and 2. The remainder keeps the shift below 64, since shifting a
    // 64-bit value any further is undefined; row 64 therefore reads bit 0 again.
    for (size_t i = 0; i < heroes.size(); ++i)
        if (m_TeamCreateDataParam->carryAvailableHeros >> i % 64 & 1)
            m_CarryAvaliableHeros.Add(heroes[i]->GetResID());
}

/// Services stay until the battle is destroyed, as units still point to them.
void BattleTeam::OnUnInit() {
    m_TeamBlackboard->OnDestroy();
    // Does not go through RemoveActor, which would take units out of the list under this loop. The
    // lists are emptied in one go afterwards.
    for (BattleActor* actor : m_BattleActorList) {
        actor->OnExitBattle();
        // The map manager may be missing here, whereas AddMember and RemoveActor take it for
        // granted.
        if (BattleMapMgr* map = m_Battle->GetMapMgr()) map->RemoveFromMap(actor);
        m_Battle->GetActorMgr()->DeleteActor(actor);
    }
    for (const auto& group : m_TeamGroup) group->OnUnInit();
    for (auto& list : m_BattleActorTeamGroupList) list.Clear();
    for (auto& list : m_BattleActorTypeList) list.Clear();
    m_BattleActorList.Clear();
    m_HeroList.Clear();
    m_BattleTeamExport->OnUnInit();
    m_ActorAIConfig->OnUnInit();
    m_TeamRuneMgr->OnUnInit();
    m_TeamCmdSystem->OnUnInit();
    m_CurBattleTeamGroupType = m_PreBattleTeamGroupType = BattleTeamGroupType::TEAMGROUP1;
    m_BattleTeamBuffStorage->UnInit();
    m_CarryAvaliableHeros.Clear();
}

void BattleTeam::OnBattleStart() {
    for (const auto& group : m_TeamGroup) group->OnBattleStart();
}

// ACTORTYPE_MAX is the type to keep and matches no unit, so heroes and buildings go as well. Gold
// and wood are not reset here.
void BattleTeam::RestartBattle() {
    RemoveAllMember(BattleActorType::ACTORTYPE_MAX);
}

// Units run after the groups and so see what these did in the same step. What the command system
// does comes after the units' updates and can affect these only from the next step on.
void BattleTeam::OnFixedUpdate(int elapsedTime) {
    m_TeamBlackboard->UpdateCastSkillMutex();
    for (const auto& group : m_TeamGroup) group->OnFixedUpdate(elapsedTime);
    // Units that join during the loop run, too.
    for (BattleActor* actor : m_BattleActorList)
        if (actor->IsALive()) actor->OnFixedUpdate(elapsedTime);
    m_BattleTeamBuffStorage->OnUpdate();
    m_TeamCmdSystem->OnFixedUpdate(elapsedTime);
}

// A dead unit goes through two stages: it enters the recycle state when at most 1000 ms of its
// stay are left, and is removed once the time is up. With a stay of 3000 and death at 10000, it is
// recycled from 12000 on and removed at 13000. Heroes are exempt and stay in the lists while dead.
void BattleTeam::OnFixedFrameEnd() {
    constexpr int kRecycleTime = 1000;  // ms
    const int now = m_Battle->GetBattleAccuTime();
    // The index moves on only past units that stay, because RemoveActor shifts the next unit into
    // the freed place.
    for (int i = 0; i < m_BattleActorList.Count();) {
        BattleActor* actor = m_BattleActorList[i];
        actor->OnFixedFrameEnd();
        if (actor->IsALive() || actor->IsHero()) {
            ++i;
            continue;
        }
        const int left = actor->GetDeadStayTime() - (now - actor->GetDeadTime());
        // Tested before the change of state below, so a unit that has just entered the recycle
        // state is kept at least until the next frame end, even if its time is already over.
        if (actor->IsRecycle() && left <= 0) {
            RemoveActor(actor);
            continue;
        }
        if (actor->IsDead() && left <= kRecycleTime)
            actor->SetState(BattleActorState::EN_ACTORSTATE_RECYCLE);
        ++i;
    }
}

// The unit must not be in the team yet, as duplicates aren't checked. OnEnterBattle comes last, so
// that it finds the unit in all lists, in its group and on the map.
void BattleTeam::AddMember(BattleActor* actor) {
    if (!actor) return;
    if (actor->IsHero()) m_HeroList.Add(actor);
    m_BattleActorList.Add(actor);
    TypeList(actor).Add(actor);
    // A controllable unit that has no group yet joins the one under control. If all groups are
    // controlled it goes to the first, since TEAMGROUP_MAX has no group object. A unit with a PVC
    // group ID of 0 or more is left without a group.
    if (!actor->GetBattleTeamGroup() && actor->GetCanTeamCtr() && actor->GetPvcGroupID() < 0) {
        const bool all = m_CurBattleTeamGroupType == BattleTeamGroupType::TEAMGROUP_MAX;
        actor->SetBattleTeamGroup(
            GetBattleTeamGroup(all ? BattleTeamGroupType::TEAMGROUP1 : m_CurBattleTeamGroupType));
    }
    if (TList<BattleActor*>* group = GroupList(actor)) group->Add(actor);
    m_BattleTeamExport->AddMember(actor);
    m_Battle->GetMapMgr()->AddToMap(actor);
    actor->OnEnterBattle();
}

// Undoes AddMember. OnExitBattle runs while the unit is still on the map and in the team's main
// list, and DeleteActor has to be last, as all steps before it still read the unit.
void BattleTeam::RemoveActor(BattleActor* actor) {
    if (actor->IsHero()) m_HeroList.Remove(actor);
    actor->OnExitBattle();
    m_Battle->GetMapMgr()->RemoveFromMap(actor);
    m_BattleActorList.Remove(actor);
    TypeList(actor).Remove(actor);
    if (TList<BattleActor*>* group = GroupList(actor)) {
        group->Remove(actor);
    } else {
        // With the group pointer already null, its former list is unknown, so all are searched. A
        // unit is in one group list at most, hence the break.
        for (auto& list : m_BattleActorTeamGroupList)
            if (list.Remove(actor)) break;
    }
    m_BattleTeamExport->RemoveActor(actor);
    m_Battle->GetActorMgr()->DeleteActor(actor);
}

// Removes all units but those of the given type. As in OnFixedFrameEnd, the index advances only
// past a unit that stays.
void BattleTeam::RemoveAllMember(BattleActorType exIncludeType) {
    for (int i = 0; i < m_BattleActorList.Count();) {
        BattleActor* actor = m_BattleActorList[i];
        if (actor->GetActorType() == exIncludeType)
            ++i;
        else
            RemoveActor(actor);
    }
    m_Food = 0;
}

// For a unit that changes sides in the middle of a battle. It is on the map and in the battle
// already, so unlike in AddMember there is no map entry and no OnEnterBattle. It is filed under
// the group it has at this moment, so the group must be set before the call.
void BattleTeam::AddMemberBySwitchTeam(BattleActor* actor) {
    if (!actor) return;
    m_BattleTeamExport->AddMember(actor);
    m_BattleActorList.Add(actor);
    TypeList(actor).Add(actor);
    if (TList<BattleActor*>* group = GroupList(actor)) group->Add(actor);
}

// Counterpart of AddMemberBySwitchTeam; the unit lives on and is not deleted. Call it while the
// unit still has its group in this team, or it will be looked for in the wrong group list.
void BattleTeam::RemoveMemberBySwitchTeam(BattleActor* actor) {
    if (!actor) return;
    m_BattleActorList.Remove(actor);
    TypeList(actor).Remove(actor);
    if (TList<BattleActor*>* group = GroupList(actor)) group->Remove(actor);
    m_BattleTeamExport->RemoveActor(actor);
}

// The index is unchecked because it comes from a unit; GetMember checks the types that callers
// pass in.
TList<BattleActor*>& BattleTeam::TypeList(const BattleActor* actor) {
    return m_BattleActorTypeList[static_cast<int>(actor->GetActorType())];
}

/// Null for units without a group.
TList<BattleActor*>* BattleTeam::GroupList(const BattleActor* actor) {
    // The list follows from the group the unit has now. Whoever changes the group must therefore
    // remove the unit from this list first, then set the group, then add it again; in another
    // order the unit would stay behind in its old list.
    const BattleTeamGroup* group = actor->GetBattleTeamGroup();
    if (!group) return nullptr;
    return &m_BattleActorTeamGroupList[static_cast<int>(group->GetBattleTeamGroupType())];
}

// Unlike SwitchActor, this also takes units that have no group yet. TEAMGROUP_MAX or an unknown
// type gives no group object, and nothing happens. A unit that joins its own group again moves to
// the end of the list.
void BattleTeam::OnJoinBattleTeamGroup(BattleTeamGroupType type, int /*resID*/,
                                       BattleActor* actor) {
    BattleTeamGroup* group = GetBattleTeamGroup(type);
    if (!group || !actor) return;
    if (TList<BattleActor*>* former = GroupList(actor)) former->Remove(actor);
    actor->SetBattleTeamGroup(group);
    GroupList(actor)->Add(actor);
    m_BattleTeamExport->OnJoinActorToTeamGroup(type, actor);
}

void BattleTeam::SetTeamGroupType(BattleTeamGroupType teamGroup) {
    if (!IsGroupOrAll(teamGroup)) return;
    const bool all = teamGroup == BattleTeamGroupType::TEAMGROUP_MAX;
    for (const auto& group : m_TeamGroup) group->SetCtrlTeamGroup(true, all);
    // The exchange stores the new type and hands back the old one. Choosing the same group twice
    // makes both fields equal, so the earlier group is then forgotten.
    m_PreBattleTeamGroupType = std::exchange(m_CurBattleTeamGroupType, teamGroup);
}

// Moves units to one group from another or, with TEAMGROUP_MAX as the source, from all others. A
// list of IDs takes precedence over moving all units, which takes precedence over moving a number
// of one kind. The target must be a real group.
void BattleTeam::OnSwitchMemberTeamGroup(bool bOpAllTeamGroup, BattleTeamGroupType fromType,
                                         BattleTeamGroupType toType, int resID, int actorCnt,
                                         bool bAppointActors, const TList<int>* appointActorIds) {
    if (!GetBattleTeamGroup(toType) || !IsGroupOrAll(fromType)) return;
    // Shared by all source groups, so actorCnt limits the total: if 5 units are wanted and the
    // first group gives 3, the next one gives at most 2.
    int moveCnt = 0;
    for (const auto& group : m_TeamGroup) {
        const BattleTeamGroupType type = group->GetBattleTeamGroupType();
        if (type == toType || (fromType != type && fromType != BattleTeamGroupType::TEAMGROUP_MAX))
            continue;
        // Holds the units moved in this round, which SwitchActor adds and OnSwitched reports to
        // the target group.
        m_TempActorList.Clear();
        BattleTeamGroupType source = type;
        // The IDs are looked up without regard to the group of this round. With several source
        // groups the first round moves them all, and later rounds skip them as already in the
        // target.
        if (bAppointActors && appointActorIds)
            source = SwitchAppointedActors(type, toType, *appointActorIds);
        else if (bOpAllTeamGroup)
            SwitchAllActors(type, toType);
        else
            SwitchActorsByResID(type, toType, resID, actorCnt, moveCnt);
        OnSwitched(source, toType);
    }
    BattleDisplayUtils::GetBattleDispayEvent().OnSwitchTeamGroup(m_TeamType);
}

/// Moves a unit from its group to another one.
void BattleTeam::SwitchActor(BattleActor* actor, BattleTeamGroupType toType) {
    // The unit must have a group. Its type is read first, since the export object needs it after
    // the group has been replaced.
    const BattleTeamGroupType fromType = actor->GetBattleTeamGroup()->GetBattleTeamGroupType();
    GroupList(actor)->Remove(actor);
    actor->SetBattleTeamGroup(GetBattleTeamGroup(toType));
    GroupList(actor)->Add(actor);
    m_TempActorList.Add(actor);
    m_BattleTeamExport->OnSwitchMemberTeamGroup(fromType, toType, actor);
}

/// Returns the former group of the last unit moved.
BattleTeamGroupType BattleTeam::SwitchAppointedActors(BattleTeamGroupType fromType,
                                                      BattleTeamGroupType toType,
                                                      const TList<int>& ids) {
    for (const int id : ids) {
        BattleActor* actor = m_Battle->GetActorMgr()->GetInst(id);
        // An ID may match no unit, a unit of another team or one without a group, which
        // SwitchActor could not handle. Units already in the target are skipped, too.
        if (!actor || actor->GetBattleTeam() != this || !actor->GetBattleTeamGroup() ||
            actor->GetBattleTeamGroup()->GetBattleTeamGroupType() == toType)
            continue;
        fromType = actor->GetBattleTeamGroup()->GetBattleTeamGroupType();
        SwitchActor(actor, toType);
    }
    return fromType;
}

// The source is the live list, and each move takes its first entry out until none is left. With
// equal groups the unit would be added back and the loop would not end; the caller rules that out.
void BattleTeam::SwitchAllActors(BattleTeamGroupType fromType, BattleTeamGroupType toType) {
    const auto& source = GetMember(fromType);
    while (source.Count() > 0) SwitchActor(source[0], toType);
}

/// Takes units from the end of the list, each with its pet; then the units they summoned.
void BattleTeam::SwitchActorsByResID(BattleTeamGroupType fromType, BattleTeamGroupType toType,
                                     int resID, int actorCnt, int& moveCnt) {
    const auto& source = GetMember(fromType);
    const auto switchWithPet = [&](BattleActor* actor) {
        SwitchActor(actor, toType);
        // Pets follow their owner without counting towards actorCnt. One without a group is left
        // alone, as SwitchActor needs a group.
        BattleActor* pet = AsFullActor(actor)->GetActorPet();
        if (pet && pet->GetBattleTeamGroup()) SwitchActor(pet, toType);
    };
    for (int i = source.Count() - 1; i >= 0 && moveCnt < actorCnt; --i) {
        // For example, with three units and i at 2, moving that unit and its pet at 0 leaves one.
        // Index 1 is then past the end and is skipped, and index 0 is the remaining unit.
        if (i >= source.Count()) continue;  // moving a pet has shortened the list
        BattleActor* actor = source[i];
        if (actor->IsSummoned() || actor->GetResID() != resID || actor->IsInCarrier()) continue;
        switchWithPet(actor);
        ++moveCnt;
    }
    // A copy, because the second pass adds to m_TempActorList as well. Only summoned units whose
    // caller has moved in this round follow; those of other units of the same kind stay.
    TList<BattleActor*> owners;
    for (BattleActor* actor : m_TempActorList) owners.Add(actor);
    for (int i = source.Count() - 1; i >= 0; --i) {
        if (i >= source.Count()) continue;
        BattleActor* actor = source[i];
        BattleActor* caller = actor->IsSummoned() ? actor->GetCallerActor() : nullptr;
        if (caller && caller->GetResID() == resID && owners.Contains(caller) &&
            !actor->IsInCarrier())
            switchWithPet(actor);
    }
}

void BattleTeam::OnSwitched(BattleTeamGroupType fromType, BattleTeamGroupType toType) {
    BattleTeamGroup* group = GetBattleTeamGroup(toType);
    group->OnActorSwitchToGroupCallBack(m_TempActorList);
    // Resets the assembly position unless the target is empty while the source still has units,
    // which means that no unit has arrived.
    if (GetMember(fromType).Count() == 0 || GetMember(toType).Count() > 0)
        group->SetAssemblyPos({}, false);

    // Units under an enemy's mind control will return to the new group.
    for (const BattleTeam* team : m_Battle->GetTeamList()) {
        if (team == this) continue;
        for (BattleActor* actor : team->GetActorList()) {
            if (!actor->IsMindCtrl()) continue;
            for (Buff* buff : actor->GetBuffMgr()->GetBuffList()) {
                // A reference, so the new group is written into the buff itself.
                BuffOutParam& home = buff->GetBuffOutParam();
                if (home.hasInitTeam && home.initTeamType == m_TeamType)
                    home.initTeamGroupType = toType;
            }
        }
    }
}

const TList<BattleActor*>& BattleTeam::GetMember(BattleActorType type) const {
    const auto index = static_cast<uint32_t>(type);
    return index < kActorTypes ? m_BattleActorTypeList[index] : kNoActors;
}

// TEAMGROUP_MAX gives the empty list here, not the units of all groups.
const TList<BattleActor*>& BattleTeam::GetMember(BattleTeamGroupType type) const {
    const auto index = static_cast<uint32_t>(type);
    return index < kGroups ? m_BattleActorTeamGroupList[index] : kNoActors;
}

void BattleTeam::GetMember(TList<BattleActor*>& list, BattleActorType type,
                           BattleActorSubType subType) const {
    // Subtype 0 accepts all subtypes. Dead units, which stay in the type lists until they are
    // recycled, are left out.
    const int expected = static_cast<int>(subType);
    for (BattleActor* actor : GetMember(type))
        if (actor->IsALive() && (expected == 0 || actor->GetActorSubType() == expected))
            list.Add(actor);
}

// Prefers a living hero but falls back to the first one even if it is dead, so null means that the
// team has no hero at all.
BattleActor* BattleTeam::GetHero() const {
    for (BattleActor* hero : m_HeroList)
        if (hero->IsALive()) return hero;
    return First(m_HeroList);
}

BattleActor* BattleTeam::GetHeroByResID(int resId) const {
    for (BattleActor* hero : m_HeroList)
        if (hero->GetResID() == resId) return hero;
    return nullptr;
}

// Compares with the first hero in the list only; GetHeroByResID searches them all.
bool BattleTeam::IsSelectHero(int resId) const {
    return m_HeroList.Count() > 0 && m_HeroList[0]->GetResID() == resId;
}

BattleActor* BattleTeam::GetActorByObjID(int objId) const {
    for (BattleActor* actor : m_BattleActorList)
        if (actor->GetObjectID() == objId) return actor;
    return nullptr;
}

// A fallen base is still returned while it is in the list; IsAnyBaseAlive tests for life.
BattleActor* BattleTeam::GetBase() const {
    return First(GetMember(BattleActorType::BASE));
}

// The team's own base comes first, then that of the first team in the legion that has one.
BattleActor* BattleTeam::GetLegionAliveBase() const {
    if (BattleActor* base = GetBase()) return base;
    for (const BattleTeam* team : m_BattleLegion->GetTeamList())
        if (BattleActor* base = team->GetBase()) return base;
    return nullptr;
}

BattleActor* BattleTeam::GetRecoverPoint() const {
    return First(GetMember(BattleActorType::RECOVERPOINT));
}

bool BattleTeam::IsAnyBaseAlive() const {
    return IsAnyActorAlive(BattleActorType::BASE);
}

bool BattleTeam::IsAnyActorAlive(BattleActorType type) const {
    return FirstAlive(GetMember(type)) != nullptr;
}

// The result is a member that the next call refills. Heroes without a group count only while all
// groups are controlled, and dead heroes are included.
const TList<BattleActor*>& BattleTeam::GetControlHeros() {
    m_BattleHeroList.Clear();
    for (BattleActor* hero : m_HeroList) {
        const BattleTeamGroup* group = hero->GetBattleTeamGroup();
        if (m_CurBattleTeamGroupType == BattleTeamGroupType::TEAMGROUP_MAX ||
            (group && group->GetBattleTeamGroupType() == m_CurBattleTeamGroupType))
            m_BattleHeroList.Add(hero);
    }
    return m_BattleHeroList;
}

BattleTeamGroup* BattleTeam::GetBattleTeamGroup(BattleTeamGroupType type) const {
    const auto index = static_cast<uint32_t>(type);
    return index < kGroups ? m_TeamGroup[index].get() : nullptr;
}

// Takes whole gold, while m_Gold is kept in units of 1/kGold. A negative amount spends gold: the
// balance stops at 0 and the cumulative total is not reduced.
void BattleTeam::AddGold(int gold, ResMoneyAddType addType) {
    int64_t amount = int64_t{gold} * kGold;
    // The bonus applies to kills alone and is in 1/10000: with m_GoldAdd at 2000, a kill worth 50
    // gold brings 60.
    if (addType == ResMoneyAddType::RESMONEYADDTYPE_KILLACTOR) amount += amount * m_GoldAdd / 10000;
    // Computed in 64 bits, so that large amounts are clamped instead of overflowing.
    if (amount >= 1 && m_Gold < m_GoldMax)
        m_CumulativeGold = MathUtils::Min(m_CumulativeGold + amount, m_GoldMax);
    m_Gold = MathUtils::Clamp(m_Gold + amount, 0, m_GoldMax);
    BattleDisplayUtils::GetBattleDispayEvent().OnTeamGoldChange(m_TeamType, m_Gold);
}

void BattleTeam::AddWood(int wood, ResWoodAddType /*addType*/) {
    m_Copper = MathUtils::Max(0, m_Copper + wood);
    // A limit of 0 or less means that there is none.
    if (m_WoodMax > 0) m_Copper = MathUtils::Min(m_Copper, m_WoodMax);
    BattleDisplayUtils::GetBattleDispayEvent().OnTeamWoodChange(m_TeamType, m_Copper);
}

// Only the lower bound is kept here; the sum is not compared with m_FoodMax.
void BattleTeam::AddFood(int food) {
    m_Food = MathUtils::Max(0, m_Food + food);
    BattleDisplayUtils::GetBattleDispayEvent().OnTeamFoodChange(m_TeamType);
}

void BattleTeam::AddMaxFood(int addFood) {
    m_FoodMax += addFood;
    BattleDisplayUtils::GetBattleDispayEvent().OnTeamMaxFoodChange(m_TeamType, addFood);
}

// Passes on the difference, so that the event carries the change: going from 50 to 80 reports 30.
void BattleTeam::ChangeMaxFood(int maxFood) {
    AddMaxFood(maxFood - m_FoodMax);
}

void BattleTeam::SetRepaireCostExtType(RepaireCostExtType type) {
    m_RepaireCostExtType = type;
    BattleDisplayUtils::GetBattleDispayEvent().OnTeamRepaireCostExtTypeChange(m_TeamType);
}

// This getter and the similar ones below need the creation data from OnInit. OnUnInit doesn't
// release it, so they still work afterwards.
int BattleTeam::GetRankScore() const {
    return m_TeamCreateDataParam->playerRankScore;
}
int BattleTeam::GetPlayerLevel() const {
    return m_TeamCreateDataParam->playerLevel;
}
bool BattleTeam::IsPlayer() const {
    return m_TeamCreateDataParam->bPlayer;
}
int BattleTeam::GetPlayerID() const {
    return m_TeamCreateDataParam->playerID;
}
const std::string& BattleTeam::GetPlayerName() const {
    return m_TeamCreateDataParam->playerName;
}
int BattleTeam::GetPlayerHeadIcon() const {
    return m_TeamCreateDataParam->playerHeadIcon;
}
int BattleTeam::GetPlayerRank() const {
    return m_TeamCreateDataParam->playerRank;
}
int BattleTeam::AIRandomIndex() const {
    return m_TeamCreateDataParam->iAIRandomIndex;
}
int BattleTeam::GetRankType() const {
    return m_TeamCreateDataParam->rankType;
}
RaceType BattleTeam::GetRaceType() const {
    return m_TeamCreateDataParam->raceType;
}
int BattleTeam::GetSpawnIndex() const {
    return m_TeamCreateDataParam->spawnIndex;
}
int64_t BattleTeam::GetCarryAvailableHeros() const {
    return m_TeamCreateDataParam->carryAvailableHeros;
}
int BattleTeam::GetAICardsID() const {
    return m_TeamCreateDataParam->aiCardsID;
}
int BattleTeam::GetAIBevID() const {
    return m_TeamCreateDataParam->aiAIBevID;
}
int BattleTeam::GetAIDecisionID() const {
    return m_TeamCreateDataParam->aiDecisionID;
}
int8_t BattleTeam::GetPlayerGuideScoreType() const {
    return m_TeamCreateDataParam->playerGuideScoreType;
}

// Returns -1 without a PvP configuration or if the spawn index has no entry in it.
int BattleTeam::GetCameraTeamType() const {
    const MobaPvpConfig* config = m_Battle->GetMobaPvpConfig();
    const int index = GetSpawnIndex();
    if (!config || index < 0 || index >= std::ssize(config->astPlayerConfigs)) return -1;
    return config->astPlayerConfigs[index].chCameraType;
}

// Also true for allies of the controlled team; IsContorlTeam is true for that team alone.
bool BattleTeam::IsControlPlayerLegion() const {
    return BattleCreateUtils::IsSameLegion(m_TeamType, BattleCore::GetControlBattleTeamType());
}

bool BattleTeam::IsContorlTeam() const {
    return m_TeamType == BattleCore::GetControlBattleTeamType();
}

void BattleTeam::OnBattleActorSpawn(BattleActor* actor) {
    m_TeamRuneMgr->OnBattleActorSpawn(actor);
}

// TEAMGROUP_MAX has no group object, so it changes nothing here rather than all groups.
void BattleTeam::SetTeamGroupAIEnable(BattleTeamGroupType type, bool bEnable) {
    if (BattleTeamGroup* group = GetBattleTeamGroup(type)) group->SetTeamGroupAIEnable(bEnable);
}

void BattleTeam::EnableAllMemberAI(bool isEnable) {
    for (BattleActor* actor : m_BattleActorList) {
        if (!actor->IsALive()) continue;
        if (ActorAISystem* ai = actor->GetAISystem()) {
            ai->EnableAutoAI(isEnable);
            ai->EnableAI(isEnable);
        }
        // Switching the AI off also ends what each unit is doing and makes it stand; otherwise it
        // could carry on with its last behaviour. This includes units that have no AI system.
        if (isEnable) continue;
        actor->GetActorBehaviorMgr()->OnEndAllRunStatus();
        actor->GetActorBehaviorMgr()->OnEnterStatus(ActorBehaviorType::Stand);
    }
}

void BattleTeam::ClearCmdRuntime() {
    m_TeamCmdSystem->ClearCmdRuntime();
}

// Changes the heroes present now; one without a skill in the R slot is passed over.
void BattleTeam::SetHeroSkillRCastMode(SkillRCastMode mode) {
    m_HeroSkillRCastMode = mode;
    for (BattleActor* hero : m_HeroList)
        if (MobaSkill* skill =
                hero->GetActorSkillMgr()->GetSkillByBarType(SkillBarType::SKILLBARTYPE_R))
            skill->GetSkillData().SetSkillRCastMode(mode);
}

// Tells units near a position to clear it. It only hands a destination to each unit's AI, which is
// why units without one are skipped.
void BattleTeam::OnMoveOut(const LogicVector3& targetPos, int radius) {
    int column = 0, row = 0;
    if (!m_Battle->GetMapMgr()->GetMapAstarFind()->GetCellIndexByPos(targetPos, column, row))
        return LogUtils::LogError("OnMoveOutposnotinmap:{0}", targetPos.ToString());
    const int step = m_Battle->GetBattleFormationSystem()->GetGridSize() / 3;
    const int cells = Div(radius, m_Battle->GetMapMgr()->GetCurrentMap()->GetMapCellSize());
    for (BattleActor* actor : m_BattleActorList) {
        // A negative cell means that the unit holds none, so its distance in cells would be
        // meaningless.
        const bool hasNoCell = actor->GetHoldCellX() < 0;
        if (!actor->IsALive() || actor->IsBuilding() || actor->IsGoldMiner() || hasNoCell) continue;
        // The area is a square counted in cells and widened by half the unit's own size. With a
        // radius of 3 cells and a crowd size of 2 the reach is 4: a unit 4 columns away is still
        // affected, one 5 columns away is not.
        const int reach = cells + actor->GetCrowdSize() / 2;
        if (MathUtils::Abs(column - actor->GetHoldCellX()) > reach ||
            MathUtils::Abs(row - actor->GetHoldCellZ()) > reach || !actor->GetAISystem())
            continue;
        LogicVector3 away = actor->GetPosition() - targetPos;
        away.NormalizeD4();
        // The destination lies on the line from the position through the unit, so units spread
        // outwards, and larger ones are sent further.
        actor->GetAISystem()->SetMoveOutParam(true, targetPos + away.ProductD4(reach * step));
    }
}

void BattleTeam::State(StateVisitor& visit) const {
    visit("m_TeamType", m_TeamType);
    visit("m_Gold", m_Gold);
    visit("m_GoldAdd", m_GoldAdd);
    visit("m_CumulativeGold", m_CumulativeGold);
    visit("m_Copper", m_Copper);
    visit("m_Food", m_Food);
    visit("m_FoodMax", m_FoodMax);
    visit("m_bGMGod", m_bGMGod);
    visit("m_CurBattleTeamGroupType", m_CurBattleTeamGroupType);
    visit("m_RepaireCostExtType", m_RepaireCostExtType);
    visit("m_HeroSkillRCastMode", m_HeroSkillRCastMode);
    visit("m_MoveSpeedAdd", m_MoveSpeedAdd);
    // Units are visited as owned here, in list order. The lists by type are left out, since they
    // hold the same units again.
    for (const BattleActor* actor : m_BattleActorList) visit.Owned("m_BattleActorList", actor);
    visit("m_BattleActorTeamGroupList", m_BattleActorTeamGroupList);
    visit("m_TeamGroup", m_TeamGroup);
    visit("m_TeamCmdSystem", m_TeamCmdSystem);
    visit("m_ActorAIConfig", m_ActorAIConfig);
    visit("m_TeamBlackboard", m_TeamBlackboard);
    visit("m_BattleTeamBuffStorage", m_BattleTeamBuffStorage);
}
