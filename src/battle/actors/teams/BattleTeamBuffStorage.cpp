/*
 * Holds the buffs that a whole team carries and passes them to its units. A request is queued if
 * it has a delay, sent to the single building damage buff if its id belongs there, or else kept as
 * one entry per buff id. Each entry remembers its stacks, its start and the units it reached, so
 * that units joining later can be given the same stacks and expiry can take the buff off again.
 * OnInit() must come first, since the clock, the members and the choice of settings come from the
 * team; OnUpdate() then starts delayed buffs and ends expired ones.
 */
#include "battle/actors/teams/BattleTeamBuffStorage.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/core/Battle.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/CombatConstants.h"

namespace {

// Decides by the unit's kind alone. A building that is not a gold mine, barracks or tower does not
// match BUILDING, and a target type without a case matches nothing.
bool MatchesTarget(const BattleActor* actor, BattleTeamBuffTargetType type) {
    switch (type) {
        case BattleTeamBuffTargetType::HER0:
            return actor->IsHero();
        case BattleTeamBuffTargetType::DOGFACE:
            return actor->IsDogface();
        case BattleTeamBuffTargetType::HER0ANDDOGFACE:
            return actor->IsHero() || actor->IsDogface();
        case BattleTeamBuffTargetType::BUILDING:
            return actor->IsGoldMine() || actor->IsBarracks() || actor->IsTower();
    }
    return false;
}

/// The unit itself is the giver.
void Attach(BattleActor* actor, int buffId, int stacks) {
    // Stacks are built by attaching the same buff repeatedly, so a count of zero or less attaches
    // nothing.
    for (int i = 0; i < stacks; ++i) actor->GetBuffMgr()->AttachBuff({buffId, buffId, actor, {}});
}

/// The list may still have units that died in another team.
void RemoveFrom(const TList<InstHandle<BattleActor>>& actors, int buffId) {
    for (const InstHandle<BattleActor>& actor : actors)
        if (actor.IsVaild()) actor.ins->GetBuffMgr()->RemoveBuffByBuffID(buffId);
}

/// A negative duration never ends, as for the buffs of a unit.
template <class TeamBuff>
bool IsExpired(const TeamBuff& buff, int now) {
    // The last moment is included: a buff of 5000 started at 1000 is still held at 6000 and
    // expires at 6001.
    return buff.m_BuffTime >= 0 && now - buff.m_StartTime > buff.m_BuffTime;
}

const ResBuffDescExport* FindBuff(int buffId) {
    const auto* row = BattleRowOf<ResBuffDescExport>(buffId);
    if (!row) LogUtils::LogError("AttachBuffBuffisnull,id:{0}", buffId);
    return row;
}

}  // namespace

void SingleBattleTeamBuff::AddOneExertActor(BattleActor* actor, bool bNewBirth) {
    if (!actor || !MatchesTarget(actor, m_BattleTeamBuffTargetType)) return;
    // A unit that was present for earlier calls needs only the stacks being added now, while a
    // newcomer needs the total. If 2 stacks are held and 3 are added, present units get 3 more; a
    // unit joining afterwards gets 5.
    Attach(actor, m_BuffId, bNewBirth ? m_CurStack : m_NeedAddStack);
    // The unit may be listed already from an earlier stack; one entry is enough for removal.
    if (!m_ExertActorList.Contains(actor)) m_ExertActorList.Add(actor);
}

void SingleBattleTeamBuff::RemoveOneExertActor(BattleActor* actor) {
    if (!actor) return;
    m_ExertActorList.Remove(actor);
    actor->GetBuffMgr()->RemoveBuffByBuffID(m_BuffId);
}

void SingleBattleTeamBuff::RemoveAllExertActor() {
    RemoveFrom(m_ExertActorList, m_BuffId);
    m_ExertActorList.Clear();
}

// m_NeedAddStack is left out: it is only in use inside AddTeamBuff(), which sets it back to 0
// before returning.
void SingleBattleTeamBuff::State(StateVisitor& visit) const {
    visit("m_BuffId", m_BuffId);
    visit("m_CurStack", m_CurStack);
    visit("m_StartTime", m_StartTime);
    visit("m_BuffTime", m_BuffTime);
    visit("m_ExertActorList", m_ExertActorList);
    visit("m_BattleTeamBuffTargetType", m_BattleTeamBuffTargetType);
}

// Keeps the two buff ids, which are set once from the settings. It only forgets the units, so
// RemoveAllExertActor() has to run before it if they are to lose the buff.
void BuildDamageBuff::Clear() {
    m_bActive = false;
    m_CurStack = m_StartTime = m_BuffTime = 0;
    m_ExertActorList.Clear();
}

// The buff has two ids, and a unit carries the one that fits its attack type: the second for city
// attackers, the first for all others.
int BuildDamageBuff::GetBuildingDemageBuff(const BattleActor* actor) const {
    return actor->GetSkillAttackType() == SkillAttackType::ATTACK_TYPR_CITY ? m_BuffId2 : m_BuffId1;
}

void BuildDamageBuff::AddOneExertActor(BattleActor* actor, bool /*bNewBirth*/) {
    if (!actor || !MatchesTarget(actor, BattleTeamBuffTargetType::HER0ANDDOGFACE)) return;
    const int buffId = GetBuildingDemageBuff(actor);
    // The stack count is capped, so the unit gets the new total afresh rather than an increment.
    // Going from 4 to a cap of 5 means removing the buff and attaching 5, not adding 5 to the 4.
    // This is also why bNewBirth makes no difference here.
    actor->GetBuffMgr()->RemoveBuffByBuffID(buffId);
    Attach(actor, buffId, m_CurStack);
    if (!m_ExertActorList.Contains(actor)) m_ExertActorList.Add(actor);
}

void BuildDamageBuff::RemoveOneExertActor(BattleActor* actor) {
    if (!actor) return;
    m_ExertActorList.Remove(actor);
    actor->GetBuffMgr()->RemoveBuffByBuffID(GetBuildingDemageBuff(actor));
}

void BuildDamageBuff::RemoveAllExertActor() {
    // The list does not record which of the two ids a unit was given, so both are removed from
    // each.
    for (const int buffId : {m_BuffId1, m_BuffId2}) RemoveFrom(m_ExertActorList, buffId);
    m_ExertActorList.Clear();
}

void BuildDamageBuff::State(StateVisitor& visit) const {
    visit("m_bActive", m_bActive);
    visit("m_CurStack", m_CurStack);
    visit("m_StartTime", m_StartTime);
    visit("m_BuffTime", m_BuffTime);
    visit("m_ExertActorList", m_ExertActorList);
}

BattleTeamBuffStorage::BattleTeamBuffStorage()
    : m_Export(std::make_shared<BattleTeamBuffStorageExport>()) {}

BattleTeamBuffStorage::~BattleTeamBuffStorage() = default;

void BattleTeamBuffStorage::OnInit(BattleTeam* team) {
    m_BattleTeam = team;
    // Needs m_BattleTeam, as the battle's scene type selects which settings are read.
    ReadBuildingDamageSettings();
    m_Export->OnInit(team, this);
}

void BattleTeamBuffStorage::ReadBuildingDamageSettings() {
    using enum BattleCongfigType;
    // A missing settings row reads as 0, which for a time limit below means an inactive step.
    const auto param = [](BattleCongfigType setting, int index) {
        const auto* row = BattleRowOf<ResBattleSettingDescExport>(static_cast<int>(setting));
        return row ? row->GetParam(index) : 0;
    };
    m_BuildingAddDamageBuffId1 = param(BATTLECONFIGTYPE_BUILDINGADDHURT, 0);
    m_BuildingAddDamageBuffId2 = param(BATTLECONFIGTYPE_BUILDINGADDHURT, 1);
    m_BuildingAddDamageBuffHeroStack = param(BATTLECONFIGTYPE_HERO_BUILDINGBUFF_STACK, 0);

    const bool is2v2 = m_BattleTeam->GetBattle()->GetBattleSceneType() ==
                       BattleSceneType::BATTLESCENETYPE_COMMON2V2;
    const auto times =
        is2v2 ? BATTLECONFIGTYPE_BUILDMGDBUFF_TIME2v2 : BATTLECONFIGTYPE_BUILDMGDBUFF_TIME1v1;
    const auto ratios =
        is2v2 ? BATTLECONFIGTYPE_BUILDMGDBUFF_RIDIA2v2 : BATTLECONFIGTYPE_BUILDMGDBUFF_RIDIA1v1;
    const auto limits = is2v2 ? BATTLECONFIGTYPE_BUILDMGDBUFF_STACKLIMIT2v2
                              : BATTLECONFIGTYPE_BUILDMGDBUFF_STACKLIMIT1v1;
    // The three rows are parallel: column i of each gives the time limit, ratio and stack cap of
    // step i. A time of 0 switches the step off; -1 marks the step without an end, see
    // GetCurBuildDmgLimit().
    for (int i = 0; i < static_cast<int>(m_BuildDmgLimits.size()); ++i) {
        const int time = param(times, i);
        m_BuildDmgLimits[i] = {time != 0, time, param(ratios, i), param(limits, i)};
    }
    m_BuildDamageBuff.m_BuffId1 = m_BuildingAddDamageBuffId1;
    m_BuildDamageBuff.m_BuffId2 = m_BuildingAddDamageBuffId2;
}

void BattleTeamBuffStorage::UnInit() {
    m_SingleBattleTeamBuff.Clear();
    m_BuildDamageBuff.Clear();
    m_BattleDelayTeamBuff.Clear();
    m_Export->OnUnInit();
}

void BattleTeamBuffStorage::OnUpdate() {
    const int now = m_BattleTeam->GetBattle()->GetBattleAccuTime();
    // Runs backwards so that RemoveAt() does not shift entries still to be visited. Of several
    // buffs due in the same update, the one queued last is therefore applied first.
    for (int i = m_BattleDelayTeamBuff.Count() - 1; i >= 0; --i) {
        const BattleDelayTeamBuff buff = m_BattleDelayTeamBuff[i];
        if (now - buff.m_StartTime <= buff.m_DelayTime) continue;
        // A delay of 0 applies the buff at once instead of queueing it again, and its duration
        // counts from now, not from the original request.
        AddTeamBuff(buff.m_BuffId, buff.m_Stack, buff.m_TeamBuffTargetType, 0);
        m_BattleDelayTeamBuff.RemoveAt(i);
    }
    for (int i = m_SingleBattleTeamBuff.Count() - 1; i >= 0; --i) {
        SingleBattleTeamBuff& buff = *m_SingleBattleTeamBuff[i];
        // The call destroys the entry that `buff` refers to, so nothing may use `buff` after it.
        // Ids are unique in this list, so no other entry is hit.
        if (IsExpired(buff, now)) RemoveTeamBuff(buff.m_BuffId);
    }
    BuildDamageBuff& buff = m_BuildDamageBuff;
    if (!buff.m_bActive || !IsExpired(buff, now)) return;
    // Detaching comes first, because Clear() empties the list of units that it works from.
    buff.RemoveAllExertActor();
    buff.Clear();
}

SingleBattleTeamBuff* BattleTeamBuffStorage::Find(int buffId) const {
    for (const auto& buff : m_SingleBattleTeamBuff)
        if (buff->m_BuffId == buffId) return buff.get();
    return nullptr;
}

void BattleTeamBuffStorage::AddTeamBuff(int buffId, int stack, BattleTeamBuffTargetType type,
                                        int delayTime) {
    const int now = m_BattleTeam->GetBattle()->GetBattleAccuTime();
    // Queued unchecked: the table row and the merge rule are looked at only when the delay has
    // passed.
    if (delayTime >= 1) return m_BattleDelayTeamBuff.Add({buffId, stack, type, now, delayTime});
    if (IsBuildingDamageBuff(buffId)) return AddBuildingDamageBuff(buffId, stack, type);
    const ResBuffDescExport* row = FindBuff(buffId);
    if (!row) return;

    SingleBattleTeamBuff* buff = Find(buffId);
    if (!buff) {
        auto made = std::make_unique<SingleBattleTeamBuff>();
        buff = made.get();
        buff->m_BuffId = buffId;
        buff->m_BuffTime = row->GetContinueTime();
        buff->m_BattleTeamBuffTargetType = type;
        // Listed before its stacks are set; the list owns the entry and `buff` stays a plain
        // pointer to it.
        m_SingleBattleTeamBuff.Add(std::move(made));
    } else if (row->GetMergeType() !=
               static_cast<int>(BuffMergeType::BUFFERMERGRES_GROUPIDREPLACE)) {
        // A buff already held with any other merge type ignores the repeat entirely: neither its
        // stacks nor its start time change.
        return;
    }
    // A repeat that gets here adds its stacks and restarts the time, but the duration and target
    // type stay those of the first call.
    buff->m_NeedAddStack = stack;
    buff->m_StartTime = now;
    // Buffs for heroes only or soldiers only are attached when units join or revive.
    if (type == BattleTeamBuffTargetType::HER0ANDDOGFACE)
        ApplyTo(*buff, {BattleActorType::HERO, BattleActorType::DOGFACE});
    else if (type == BattleTeamBuffTargetType::BUILDING)
        ApplyTo(*buff, {BattleActorType::GOLDMINE, BattleActorType::TOWER, BattleActorType::CAMP});
    // Only after the present units have received the new stacks do these join the total that later
    // arrivals are given.
    buff->m_CurStack += buff->m_NeedAddStack;
    buff->m_NeedAddStack = 0;
}

template <class TeamBuff>
void BattleTeamBuffStorage::ApplyTo(TeamBuff& buff, std::initializer_list<BattleActorType> types) {
    for (const BattleActorType type : types)
        for (BattleActor* actor : m_BattleTeam->GetMember(type))
            if (actor->IsALive()) buff.AddOneExertActor(actor, false);
}

void BattleTeamBuffStorage::RemoveTeamBuff(int buffId) {
    for (int i = 0; i < m_SingleBattleTeamBuff.Count(); ++i) {
        if (m_SingleBattleTeamBuff[i]->m_BuffId != buffId) continue;
        // The units must lose the buff before the entry goes, as only the entry knows which units
        // have it.
        m_SingleBattleTeamBuff[i]->RemoveAllExertActor();
        return m_SingleBattleTeamBuff.RemoveAt(i);
    }
}

void BattleTeamBuffStorage::AddBuildingDamageBuff(int buffId, int stack,
                                                  BattleTeamBuffTargetType type) {
    const ResBuffDescExport* row = FindBuff(buffId);
    if (!row) return;
    const BuildDmgLimit limit = GetCurBuildDmgLimit();
    // A step that allows no stacks changes nothing: a buff already running keeps its count and its
    // end.
    if (limit.m_StackLimit < 1) return;

    BuildDamageBuff& buff = m_BuildDamageBuff;
    buff.m_bActive = true;
    buff.m_MaxStack = limit.m_StackLimit;
    buff.m_StartTime = m_BattleTeam->GetBattle()->GetBattleAccuTime();
    buff.m_BuffTime = row->GetContinueTime();
    // The ratio is in 1/10000 and the division drops fractions: 3 stacks at 5000 add 15000 / 10000
    // = 1. The cap is that of the current step, so if it is lower than before, the count falls: 8
    // held under a cap of 5 becomes 5.
    buff.m_CurStack =
        MathUtils::Min(buff.m_CurStack + stack * limit.m_Radio / 10000, buff.m_MaxStack);
    // For other target types only the shared count and time change here; units then receive the
    // buff through AddBuffToActor().
    if (type == BattleTeamBuffTargetType::HER0ANDDOGFACE)
        ApplyTo(buff, {BattleActorType::HERO, BattleActorType::DOGFACE});
}

void BattleTeamBuffStorage::AddHeroBuildingDamageBuff(BattleTeamBuffTargetType type) {
    // The first id stands for the pair: it supplies the duration, and each unit's own id is chosen
    // when the buff is attached. The configured stacks are still scaled and capped by the current
    // step.
    AddBuildingDamageBuff(m_BuildingAddDamageBuffId1, m_BuildingAddDamageBuffHeroStack, type);
}

void BattleTeamBuffStorage::AddBuffToActor(BattleActor* actor) {
    // Passes true so that the unit receives the full stacks held so far; each buff checks for
    // itself whether the unit is one of its targets.
    for (const auto& buff : m_SingleBattleTeamBuff) buff->AddOneExertActor(actor, true);
    if (m_BuildDamageBuff.m_bActive) m_BuildDamageBuff.AddOneExertActor(actor, true);
}

void BattleTeamBuffStorage::OnBattleActorExit(BattleActor* actor) {
    for (const auto& buff : m_SingleBattleTeamBuff) buff->RemoveOneExertActor(actor);
    if (m_BuildDamageBuff.m_bActive) m_BuildDamageBuff.RemoveOneExertActor(actor);
}

BattleTeamBuffStorage::BuildDmgLimit BattleTeamBuffStorage::GetCurBuildDmgLimit() const {
    const int now = m_BattleTeam->GetBattle()->GetBattleAccuTime();
    // The first match wins, so the steps need ascending time limits. With limits 300000, 600000
    // and -1, a time of 400000 picks the second step and 700000 falls through to the endless one
    // below.
    for (const BuildDmgLimit& limit : m_BuildDmgLimits)
        if (limit.m_Active && now < limit.m_TimeLimit) return limit;
    for (const BuildDmgLimit& limit : m_BuildDmgLimits)
        if (limit.m_Active && limit.m_TimeLimit == -1) return limit;
    // Reached when all timed steps are over and none is endless. The last step is then used even
    // if inactive, and its stack cap decides whether anything is added.
    return m_BuildDmgLimits.back();
}

void BattleTeamBuffStorage::BattleDelayTeamBuff::State(StateVisitor& visit) const {
    visit("m_BuffId", m_BuffId);
    visit("m_Stack", m_Stack);
    visit("m_TeamBuffTargetType", m_TeamBuffTargetType);
    visit("m_StartTime", m_StartTime);
    visit("m_DelayTime", m_DelayTime);
}

// The limits and buff ids are left out, since OnInit() reads them from the tables and they do not
// change during updates.
void BattleTeamBuffStorage::State(StateVisitor& visit) const {
    visit("m_SingleBattleTeamBuff", m_SingleBattleTeamBuff);
    visit("m_BuildDamageBuff", m_BuildDamageBuff);
    visit("m_BattleDelayTeamBuff", m_BattleDelayTeamBuff);
}
