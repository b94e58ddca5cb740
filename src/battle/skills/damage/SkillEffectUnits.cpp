/*
 * Turns the indexed parameters of a skill effect into spawned units, dead bodies, copies,
 * replacements and teleports. A handler reads its settings through Param, where the same index can
 * mean something else in another handler, then creates units through BattleSpawnUtils or hands the
 * work to the dead body manager. Summoned fixes the spawn positions once, then creates, equips and
 * limits the units one by one. Clone and Charm start from the target, while NETreeStandBy and Tp
 * first collect units of the caster's team and then change them. Failures are logged or skipped,
 * and no result goes back to the caller.
 */
#include <optional>

#include "base/MathUtils.h"
#include "base/PooledList.h"
#include "base/RandomMgr.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorSummonedAttr.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/orders/OrderTypes.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/map/spawn/SpawnGroupInfo.h"
#include "battle/protocol/BattleCreation.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/SkillDataCopy.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/damage/ActorHealth.h"
#include "battle/skills/damage/DamageTypes.h"
#include "battle/skills/damage/SkillEffectCall.h"
#include "battle/skills/flow/FlowTypes.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillPhases.h"

// Effects that create, replace or move units.

namespace {

using Call = SkillEffectCall;

// An id of 0 or below means no buff, so an effect row can leave its optional buff parameters at 0.
void AttachIfAny(BattleActor* actor, BattleActor* giver, int buffID) {
    if (buffID > 0) SkillEffectCall::Attach(actor, giver, buffID);
}

// A life time of 0 counts as already ended, even while the unit still reports being alive.
// LimitSummons relies on this: the unit it has just ended drops out of the next count. The
// IsSummoned test stands before the read of the summoned attributes, so they are only read on
// summoned units.
bool IsAliveSummonOf(const BattleActor* actor, const BattleActor* caller) {
    return actor->IsALive() && actor->IsSummoned() && actor->GetCallerActor() == caller &&
           actor->GetActorSummonedAttr()->GetLifeTime() != 0;
}

// --- summoning ---

/// Where summoned units appear: at one position, or each at its own position on a circle.
struct SpawnPositions {
    LogicVector3 position;
    LogicVector3 direction;
    // At 0, all units share `position`; otherwise `position` is the centre of the circle.
    int radius = 0;
    int startAngle = 0;  // degrees

    // With a radius, count must be at least 1 because of the division. Summoned guarantees it, as
    // its loop body only runs while i < count.
    LogicVector3 Of(int index, int count) const {
        if (radius == 0) return position;
        // Evenly spaced in whole degrees, then scaled to tenths of a degree. With startAngle 30
        // and 4 units, index 2 gives (30 + 2 * 90) * 10 = 2100, which is 210 degrees. The division
        // truncates: 7 units stand 51 degrees apart, and the last gap is 54.
        const int angle = (startAngle + index * (360 / count)) * 10;
        return position + LogicVector3(MathUtils::Mul(radius, MathUtils::CosD4(angle)), 0,
                                       MathUtils::Mul(radius, MathUtils::SinD4(angle)));
    }
};

/// Returns a random position on a circle. Draws the sideways offset, then in front or behind.
LogicVector3 GetRandomPosition(const Call& call, const LogicVector3& center, int radius) {
    RandomMgr& random = *call.GetBattle()->GetRandomMger();
    // Both draws advance the battle's own generator, so adding, removing or swapping a draw
    // changes what later users of it receive.
    const int aside = random.RandomInt(-radius, radius);
    // A draw of exactly 0 falls to the -1 side.
    const int side = random.RandomInt(-100, 100) > 0 ? 1 : -1;
    // Pythagoras in units of 1/10000, with 64 bits because a radius of 50000 squared already
    // exceeds an int. With radius 50000 and aside 30000 this is 250000 - 90000 = 160000, or 16
    // units, whose root is 4 units, stored as 40000. It cannot go negative, as aside lies within
    // the radius.
    const int64_t square = int64_t{radius} * radius / 10000 - int64_t{aside} * aside / 10000;
    const auto along = static_cast<int>(MathUtils::SqrtD4(square));
    return center + LogicVector3(aside, 0, side * along);
}

// Param(1) picks the layout, and Param(2) is an offset or a radius depending on it. A layout
// without a case keeps the caster's own position and facing.
SpawnPositions GetSpawnPositions(const Call& call) {
    using enum SkillEffectSummonedType;
    const LogicVector3 casterPos = call.caster->GetPosition();
    // Without a target, the position the skill was aimed at takes its place, so the layouts below
    // work in both cases.
    const LogicVector3 aim = call.target ? call.target->GetPosition() : call.in.skillTargetPos;
    const int distance = call.Param(2);
    SpawnPositions spawn{.position = casterPos, .direction = call.caster->GetFaceDir()};
    switch (static_cast<SkillEffectSummonedType>(call.Param(1))) {
        case SKILLEFFECTSUMMON_TARGETPOS:
            // Mixes two points: x from the caster, height and z from the aim, with the distance
            // added along z only. A caster at x = 2 aiming at z = 7 with distance 1 spawns at x =
            // 2, z = 8.
            spawn.position = {casterPos.x, aim.y, aim.z + distance};
            break;
        case SKILLEFFECTSUMMON_FRONTPOS: {
            LogicVector3 front = spawn.direction;
            // Normalizes a copy, so the length of the facing vector does not stretch the distance,
            // and spawn.direction stays as the caster had it.
            front.NormalizeD4();
            spawn.position = casterPos + LogicVector3(MathUtils::Mul(front.x, distance),
                                                      MathUtils::Mul(front.y, distance),
                                                      MathUtils::Mul(front.z, distance));
            break;
        }
        case SKILLEFFECTSUMMON_TARGETPOSANDDEFAULTDIR:
            spawn.position = aim;
            spawn.direction = {};
            break;
        case SKILLEFFECTSUMMON_TARGETPOSANDCALCPOS:
            // The only layout that sets a radius. With a distance of 0 the circle shrinks to the
            // aim itself.
            return {aim, LogicVector3::forward, distance, call.Param(4)};
        case SKILLEFFECTSUMMON_TARGETPOSANDCALCRANDOMPOS:
            // Drawn once per call, not per unit: the radius stays 0, so all units of this call
            // appear at the same random position.
            spawn.position = GetRandomPosition(call, aim, distance);
            break;
    }
    return spawn;
}

/// Gives a summoned unit the attack and health bonuses of its caller's spawn batch.
void ApplyBatchBonuses(BattleActor* summon, const SpawnGroupInfo& batch) {
    using enum ResAttrType;
    BattleActorAttrMgr* attrs = summon->GetActorAttrMgr();
    if (batch.attackAdd != 0)
        attrs->AttrOpeSet(EN_ATTR_ATK, batch.attackAdd, ATTRADDTYPE::ATTRADD_BASEMUL);
    if (batch.hpAdd != 0) {
        attrs->AttrOpeSet(EN_ATTR_MAX_HP, batch.hpAdd, ATTRADDTYPE::ATTRADD_BASEMUL);
        // Has to follow the change of the maximum, because it reads the new value to fill the unit
        // up.
        SetHP(summon, GetHPMax(summon));
    }
}

/// Ends the oldest summon's life when there are too many.
void LimitSummons(const Call& call, int maxCount) {
    // Counts the caster's living summons of all kinds in the unique group, not just those of the
    // current effect. maxCount must not be negative: then a count above it proves that `oldest`
    // was set.
    int count = 0;
    BattleActor* oldest = nullptr;
    for (BattleActor* actor : call.caster->GetBattleTeam()->GetActorList()) {
        if (!IsAliveSummonOf(actor, call.caster) || !actor->GetActorSummonedAttr()->IsUniqueGroup())
            continue;
        ++count;
        // The strict comparison keeps the first unit in team order when two have the same spawn
        // time.
        if (!oldest || actor->GetSpawnTime() < oldest->GetSpawnTime()) oldest = actor;
    }
    // Ends one unit at most, which is enough because Summoned calls this after each new unit. With
    // a limit of 3 and 3 present, the fourth ends the oldest; a fifth again makes the count 4 and
    // ends the next oldest.
    if (count > maxCount) oldest->GetActorSummonedAttr()->ChangeLifeTime(0);
}

// Bonuses come first, so the caster's callback and the creation event meet a unit with its final
// batch values. The skill group is stored before the event that also passes it on.
void OnSummoned(const Call& call, BattleActor* summon, const ResMobaMonsterDescExport& row) {
    const int groupID = call.in.skillDataCopy->iSkillGroupID;
    if (const SpawnGroupInfo* batch = call.caster->GetSpawnBatchConfig())
        ApplyBatchBonuses(summon, *batch);
    call.caster->OnCallSummmonActor(summon);
    summon->SetCallSkillGroupID(groupID);
    summon->GetActorAuxSystem()->GetBattleActorAuxEventSystem()->OnTriggerCreatedSummorEvent(
        ResActorTrigEvent::EN_ACTORTRIGEVENT_ONCREATE_SUMMOR, summon, groupID);
    // What follows applies to shadows alone; other kinds are complete at this point.
    if (static_cast<BattleActorType>(row.chActorType()) != BattleActorType::SHADOW) return;
    AsFullActor(summon)->SetShadowCallerSkillInfo(call.in);
    // Catches up level by level, so the effects of each single level-up are applied. A level 12
    // caster with a level 1 shadow gives 11 calls; a shadow at or above the caster's level gets
    // none.
    for (int i = call.caster->GetLevel() - summon->GetLevel(); i > 0; --i) summon->OnLevelUp();
}

// --- dead bodies ---

/// Returns a position for a unit of this kind, near the body or else near the caster. Logs an error
/// when there is none.
std::optional<LogicVector3> FindPositionNearBody(const Call& call,
                                                 const ResMobaMonsterDescExport& row,
                                                 const LogicVector3& center) {
    LogicVector3 position = center;
    // Flying units skip the search for free ground. Their height is the map height at the centre
    // plus the fight height of their row.
    if (static_cast<ResActorMoveType>(row.chMoveType()) == ResActorMoveType::ACTORMOVETYPE_AIR) {
        position.y = BattleMapUtils::GetMapPosY(center) + row.iFightY();
        return position;
    }
    // A crowd size of 0 needs no free space, so such a unit stands exactly on the centre.
    if (row.chCrowdSize() > 0 && !BattleMapUtils::GetMapAroundLegalPos(
                                     call.GetBattle(), row.chCrowdSize(), center, position, true)) {
        LogUtils::LogError(
            "SkillEffectOpDeadBody_DoEffectCreateBattleActorcannotfindlegalpositionpos:{0}",
            center);
        if (!BattleMapUtils::GetMapAroundLegalPos(call.GetBattle(), row.chCrowdSize(),
                                                  call.caster->GetPosition(), position, true)) {
            LogUtils::LogError(
                "SkillEffectOpDeadBody_DoEffect22CreateBattleActorcannotfindlegalpositionpos:{0}",
                call.caster->GetPosition());
            return std::nullopt;
        }
    }
    // Read at the position found, not at the centre, since the search may have moved the unit to
    // ground of another height.
    position.y = BattleMapUtils::GetMapPosY(position);
    return position;
}

/// Returns false when a unit cannot be created, as trying further ones is then pointless.
bool SpawnUnits(const Call& call, int resID, int count, const LogicVector3& center) {
    // An unused slot counts as success, so OpDeadBody still goes on to its second pair of
    // parameters.
    if (resID <= 0) return true;
    const auto* row = BattleRowOf<ResMobaMonsterDescExport>(resID);
    if (!row) {
        LogUtils::LogError("SkillEffectOpDeadBody_DoEffectmobaMonsterDescisnull,id:{0}", resID);
        return true;
    }
    for (int i = 0; i < count; ++i) {
        const auto position = FindPositionNearBody(call, *row, center);
        // A missing position costs this one unit only, unlike a failed creation below, which also
        // stops the caller's second pair.
        if (!position) continue;
        if (!BattleSpawnUtils::CreateBattleActor(
                call.GetBattle(), resID, *position, call.caster->GetFaceDir(),
                call.caster->GetTeamType(), call.caster, false, nullptr)) {
            LogUtils::LogError("SkillEffectOpDeadBody_DoEffectactorisnull,id:{0}", resID);
            return false;
        }
    }
    return true;
}

void ConsumeBody(const Call& call, BattleDeadBodyMgr& bodies) {
    const int bodyID = call.in.iDeadBodyObjectID;
    SkillEffectCall::Attach(call.caster, call.caster, call.Param(1));
    // The body is looked up by id, so its centre is read before OnOpDeadBody uses the body up at
    // the end.
    const LogicVector3 direction =
        bodies.GetGetDeadBodyCenterByObjectID(bodyID) - call.caster->GetPosition();
    // The facing is set twice on purpose: here for the battle logic, and below for the display,
    // which is told through its own event.
    call.caster->SetFaceDir(direction, BattleActorFaceChangeReason::SKILLMOVE);
    BattleDisplayUtils::GetActorDispayEvent().SetRatation(
        call.caster->GetBattleActorExport(), direction, BattleActorFaceChangeReason::SKILLMOVE);
    bodies.OnOpDeadBody(bodyID);
}

// --- teleports ---

void ClearOrders(BattleActor* actor) {
    // Drops what the unit was doing before the teleport, so it does not walk back or go on
    // attacking from its new place. The orders are separate flags, and a new kind of order needs
    // its own reset here.
    ActorAISystem* ai = actor->GetAISystem();
    ai->SetBevMoveForwardTrigger(false);
    ai->SetBevMoveToBuildingTrigger(false);
    ai->SetBevAFloorTrigger(false);
    ai->SetBevAttackTrigger(false);
    if (ActorAIVision* vision = ai->GetActorAIVision()) vision->UnLockTarget();
    ai->SetBackFormationParam(false, {});
}

}  // namespace

namespace SkillEffects {

void Summoned(Call& call) {
    // The team is needed later, when LimitSummons walks its list.
    if (!call.caster->GetBattleTeam()) {
        LogUtils::LogError("SkillEffectSummoned battleTeam is null");
        return;
    }
    const int resID = call.Param(0);
    const auto* row = BattleRowOf<ResMobaMonsterDescExport>(resID);
    if (!row) {
        LogUtils::LogError("SkillEffectSummonedmobaMonsterDescisnull,id:{0}", resID);
        return;
    }
    // Worked out once before the loop, so all units of this call refer to the same anchor and
    // facing.
    const SpawnPositions spawn = GetSpawnPositions(call);
    const int count = call.Param(3);
    const int maxCount = call.Param(4);
    // A count of 0 or less creates nothing.
    for (int i = 0; i < count; ++i) {
        BattleActor* summon = BattleSpawnUtils::CreateBattleActor(
            call.GetBattle(), resID, spawn.Of(i, count), spawn.direction,
            call.caster->GetTeamType(), call.caster, maxCount > 0, nullptr);
        if (!summon) {
            LogUtils::LogError("SkillEffectSummonedactorisnull,id:{0}", resID);
            // One failure does not stop the rest; its place on the circle simply stays empty.
            continue;
        }
        OnSummoned(call, summon, *row);
        // A limit of 0 or less means unlimited. It runs inside the loop because one call removes a
        // single unit at most.
        if (maxCount > 0) LimitSummons(call, maxCount);
    }
}

// Works in two ways. A summoned target is changed alone, and Param(1) is then a flag. Otherwise
// Params 1 to 5 list unit ids, and the caster's living summons with these ids are changed.
void SummonLifeTime(Call& call) {
    const int lifeTime = call.Param(0);
    if (call.target && call.target->IsSummoned()) {
        // A summon that targets itself is left alone unless Param(1) is 1.
        if (call.Param(1) == 1 || call.target != call.caster)
            call.target->GetActorSummonedAttr()->ChangeLifeTime(lifeTime);
        return;
    }
    // The list ends at the first id below 1: with 7, 9, 0, 12 only units 7 and 9 are changed.
    for (int i = 1; i <= 5 && call.Param(i) >= 1; ++i)
        for (BattleActor* actor : call.caster->GetBattleTeam()->GetActorList())
            if (IsAliveSummonOf(actor, call.caster) && actor->GetResID() == call.Param(i))
                actor->GetActorSummonedAttr()->ChangeLifeTime(lifeTime);
}

void SpawnDeadBody(Call& call) {
    call.GetBattle()->GetBattleDeadBodyMgr()->AddCarryDeadBody(call.caster, call.Param(0),
                                                               call.Param(1));
}

void UDSpawnDeadBody(Call& call) {
    call.GetBattle()->GetBattleDeadBodyMgr()->AddUIDeadBody(call.in.hitTargetPos, call.Param(0));
}

// Param(0) picks what happens to the body. An unknown value leaves the body untouched.
void OpDeadBody(Call& call) {
    using enum SkillEffectOpDeadBodyType;
    const int bodyID = call.in.iDeadBodyObjectID;
    if (bodyID < 1) {
        LogUtils::LogError("SkillEffectOpDeadBody_DoEffect iDeadBodyObjectID is 0");
        return;
    }
    if (!call.caster->GetBattleTeam()) {
        LogUtils::LogError("SkillEffectOpDeadBody_DoEffect battleTeam is null");
        return;
    }
    BattleDeadBodyMgr& bodies = *call.GetBattle()->GetBattleDeadBodyMgr();
    switch (static_cast<SkillEffectOpDeadBodyType>(call.Param(0))) {
        case SKILLEFFECTOPDEADBODYTYPE_REVIVAL:
            return bodies.OnRevivalActor(bodyID, call.Param(1));
        case SKILLEFFECTOPDEADBODYTYPE_CALLER: {
            // Taken before the body is used up, because both spawn calls need it afterwards.
            const LogicVector3 center = bodies.GetGetDeadBodyCenterByObjectID(bodyID);
            bodies.OnOpDeadBody(bodyID);
            // Params 1 and 2 are the first unit id and its count, 3 and 4 the second. The second
            // pair is skipped only when a creation in the first one failed.
            if (SpawnUnits(call, call.Param(1), call.Param(2), center))
                SpawnUnits(call, call.Param(3), call.Param(4), center);
            return;
        }
        case SKILLEFFECTOPDEADBODYTYPE_ADDBUFF:
            return ConsumeBody(call, bodies);
    }
}

// The copy takes kind, level, skin, facing and group type from the target, but joins the caster's
// team. That is why a target without a team group is refused.
void Clone(Call& call) {
    if (!call.target || call.target->IsCarrier() || !call.target->GetBattleTeamGroup()) return;
    LogicVector3 position = call.target->GetPosition();
    if (call.target->GetCrowdSize() > 0 &&
        !BattleMapUtils::GetMapAroundLegalPos(call.GetBattle(), call.target->GetCrowdSize(),
                                              call.target->GetPosition(), position, true)) {
        LogUtils::LogError("SkillEffectClone_DoEffectcannotfindlegalpositionpos:{0}",
                           call.target->GetPosition());
        // Falls back to the target's own place, overlapping it, instead of giving up the copy.
        position = call.target->GetPosition();
    }
    position.y = BattleMapUtils::GetMapPosY(position);
    const BattleTeamGroupType group = call.target->GetBattleTeamGroup()->GetBattleTeamGroupType();
    BattleActor* clone = BattleSpawnUtils::CreateBattleActor(
        call.GetBattle(), call.target->GetResID(), position, call.target->GetFaceDir(),
        call.caster->GetTeamType(), group, call.target->GetLevel(), call.Param(0),
        call.target->GetModelSkinID());
    if (!clone) {
        LogUtils::LogError("SkillEffectClone_DoEffectactorisnull,id:{0}", call.target->GetResID());
        return;
    }
    // The copy is its own giver, so these buffs are not credited to the caster.
    AttachIfAny(clone, clone, call.Param(1));
    AttachIfAny(clone, clone, call.Param(2));
    BattleDisplayUtils::GetBattleDispayEvent().OnTeamConstructActorFinished(
        call.caster->GetTeamType(), group, clone->GetBattleActorExport());
}

void Charm(Call& call) {
    if (!call.target) return;
    // Everything the replacement needs is copied before OnSuicide ends the target, and the target
    // is not read after that.
    const int resID = call.target->GetResID();
    const int skinID = call.target->GetModelSkinID();
    const int crowdSize = call.target->GetCrowdSize();
    const LogicVector3 oldPosition = call.target->GetPosition();
    const LogicVector3 direction = call.target->GetFaceDir();
    const bool isFlying = call.target->IsFlying();
    const int height = call.target->GetFightY();
    call.target->OnSuicide(call.caster, true);

    LogicVector3 position = oldPosition;
    if (crowdSize > 0 && !BattleMapUtils::GetMapAroundLegalPos(call.GetBattle(), crowdSize,
                                                               oldPosition, position, true)) {
        LogUtils::LogError(
            "SkillEffectCharm_DoEffectCreateBattleActorcannotfindlegalpositionpos:{0}",
            oldPosition);
        if (!BattleMapUtils::GetMapAroundLegalPos(call.GetBattle(), crowdSize,
                                                  call.caster->GetPosition(), position, true)) {
            LogUtils::LogError(
                "SkillEffectCharm_DoEffect22CreateBattleActorcannotfindlegalpositionpos:{0}",
                call.caster->GetPosition());
            // With no free place near the old position or the caster, no replacement appears,
            // although the target has already been removed.
            return;
        }
    }
    if (isFlying) position.y = height;
    BattleActor* charmed = BattleSpawnUtils::CreateBattleActor(
        call.GetBattle(), resID, position, direction, call.caster->GetTeamType(), nullptr,
        call.Param(0), call.Param(1), skinID);
    if (!charmed) {
        LogUtils::LogError("SkillEffectCharm_DoEffectactorisnull,id:{0}", resID);
        return;
    }
    AttachIfAny(charmed, charmed, call.Param(2));
    AttachIfAny(charmed, charmed, call.Param(3));
}

void NETreeStandBy(Call& call) {
    const int newID = call.Param(1);
    // Checked before any unit is touched, so an unknown id leaves the old units standing.
    if (!BattleRowOf<ResMobaMonsterDescExport>(newID)) {
        LogUtils::LogError("SkillEffectNETreeStandBy_DoEffectmobaMonsterDescisnull,id:{0}", newID);
        return;
    }
    // Copied first: the new units join the same team, and may be of the same kind.
    PooledList<BattleActor*> old;
    for (BattleActor* actor : call.caster->GetBattleTeam()->GetActorList())
        if (actor->IsALive() && actor->GetResID() == call.Param(0)) old->Add(actor);
    for (BattleActor* actor : *old) {
        // A ratio in 1/10000, with a maximum below 1 treated as full health. Passing a ratio and
        // not an amount keeps the share: a unit at half health hands over 5000, whatever the new
        // unit's maximum is.
        const int health = GetHPMax(actor) < 1 ? 10000 : GetHealthRatio(actor);
        const int lifeTime = actor->GetActorSummonedAttr()->GetLifeTime();
        const int spawnTime = actor->GetActorSummonedAttr()->GetSpawnTime();
        const LogicVector3 position = actor->GetPosition();
        const LogicVector3 direction = actor->GetFaceDir();
        actor->OnSuicide(nullptr, true);
        BattleActor* created = BattleSpawnUtils::CreateBattleActor(
            call.GetBattle(), newID, position, direction, call.caster->GetTeamType(), nullptr,
            false, nullptr);
        if (!created) continue;
        created->GetActorAttrMgr()->FillHpMpPrecent(health);
        // Life time and spawn time carry over, so the replacement continues the old unit's clock
        // and does not start a fresh one.
        created->GetActorSummonedAttr()->ChangeLifeTime(lifeTime);
        created->GetActorSummonedAttr()->ChangeSpawnTime(spawnTime);
    }
}

void Tp(Call& call) {
    using enum SkillEffectTPType;
    BattleTeam* team = call.caster->GetBattleTeam();
    BattleTeamGroup* group = call.caster->GetBattleTeamGroup();
    if (!team || !group) return;
    const auto type = static_cast<SkillEffectTPType>(call.Param(0));
    const bool hasDestination =
        type == SKILLEFFECTTPTYPE_MAPTPPOS || type == SKILLEFFECTTPTYPE_TEAM;
    const LogicVector3 destination =
        hasDestination ? call.caster->GetActorBlackboard()->GetTPPosRecord() : LogicVector3();
    const LogicVector3 direction = call.caster->GetFaceDir();
    // TEAMGROUP_MAX stands for no single group, and so for the whole team.
    const bool isWholeTeam = group->GetLastTPTeamGroupType() == BattleTeamGroupType::TEAMGROUP_MAX;

    // Collected first, so the conditions are checked for all units before the first one moves and
    // the team lists are not walked while units change.
    PooledList<BattleActor*> movers;
    const auto addMovers = [&](const TList<BattleActor*>& actors, const BattleTeamGroup* of) {
        // The group check also matters for the whole team: a unit listed in one group but assigned
        // to another is not added under the wrong one.
        for (BattleActor* actor : actors)
            if (actor->GetBattleTeamGroup() == of &&
                actor->IsCanTpCondition(group->GetLastTPTarget()))
                movers->Add(actor);
    };
    if (isWholeTeam)
        for (const auto& each : team->GetAllTeamGroup())
            addMovers(each->GetActorList(), each.get());
    else
        addMovers(team->GetActorList(), group);

    for (BattleActor* actor : *movers) {
        // The caster is left out, since this teleport is an effect of its own skill.
        if (actor != call.caster) actor->GetActorSkillMgr()->TpBreakSkill();
        AsFullActor(actor)->OnTransfer(actor->GetPosition(), destination, direction, true,
                                       call.caster);
        if (isWholeTeam) actor->GetActorBehaviorMgr()->OnEnterStatus(ActorBehaviorType::Stand);
        // Follows the transfer, so old orders cannot pull the unit away from its destination.
        ClearOrders(actor);
        call.AttachRowBuff(actor);
        call.GetBattle()->GetSkillMgr()->FinishCastsAt(actor);
    }
    team->ClearCmdRuntime();
    // Group and display are told once for the whole teleport, with the caster as its
    // representative, even if no unit met the condition.
    group->OnHeroTp(call.caster);
    BattleDisplayUtils::GetActorDispayEvent().OnTpSuccess(call.caster->GetBattleActorExport(),
                                                          destination);
}

}  // namespace SkillEffects
