/*
 * Answers spatial questions for the AI: whether a target can be attacked from here, where to step
 * back to, where to join a path, and which enemy base is closest. The range checks build on one
 * another, from the normal skill through the skill that the unit's decision object picks to the
 * shortest normal skill. Nothing is stored between calls; results come back as return values,
 * through an output parameter or by editing the path passed in.
 */
#include "battle/ai/ActorAIUtils.h"

#include <limits>

#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapAstarFind.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/phases/SkillUtils.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillTypes.h"

namespace {

// Drops the height, so that lengths and directions are measured in the horizontal plane and slopes
// do not distort them.
LogicVector3 OnGround(const LogicVector3& v) {
    return {v.x, 0, v.z};
}

/// The normal skill that a unit uses on this target.
MobaSkill* NormalSkill(BattleActor* actor, BattleActor* target) {
    // A missing unit, target or skill manager ends in null, which lets the wrappers below accept
    // null arguments.
    const BattleActorSkillMgr* skills = actor && target ? actor->GetActorSkillMgr() : nullptr;
    return skills ? skills->GetNormalSkill(target) : nullptr;
}

/// The normal skill with the shortest range; the first of several.
const MobaSkill* ShortestNormalSkill(const BattleActorSkillMgr& skills, const BattleActor* target) {
    const MobaSkill* shortest = nullptr;
    for (const SkillContactGroup& slot : skills.GetNormalSkillsList()) {
        const MobaSkill* skill = slot.mainSkill;
        // An avatar skill stands in for the slot's main skill, in the comparison as well as in the
        // result. It may be null, hence the second check.
        if (skill && skill->HasContainAvatarSkill()) skill = skill->GetAvatarSkill();
        if (skill &&
            (!shortest || skill->GetAttackDistance(target) < shortest->GetAttackDistance(target)))
            shortest = skill;
    }
    return shortest;
}

}  // namespace

// Counts the exact radius as inside. The owner must not be null.
bool ActorAIUtils::IsActorInTargetPhysRange(const BattleActor* owner, const BattleActor* target) {
    return BattleUtils::GetBattleActorDistance(owner, target) <= owner->GetRadius();
}

int ActorAIUtils::GetActorNormalAttackRange(BattleActor* actor, BattleActor* target) {
    const MobaSkill* skill = NormalSkill(actor, target);
    // Zero also stands for having no normal skill.
    return skill ? skill->GetAttackDistance(target) : 0;
}

bool ActorAIUtils::IsTargetInNormalAttackRange(BattleActor* actor, BattleActor* target) {
    const MobaSkill* skill = NormalSkill(actor, target);
    return skill && SkillUtils::IsTargetInSkillAtkRange(skill, target);
}

bool ActorAIUtils::IsNormalSkillEmpty(BattleActor* actor, BattleActor* target) {
    // False does not prove that there is a usable skill: a unit without any normal skill gives
    // false too.
    const MobaSkill* skill = NormalSkill(actor, target);
    return skill && skill->IsEmptySkill();
}

bool ActorAIUtils::IsTargetInAttackRange(BattleActor* actor, BattleActor* target) {
    // The steps below dereference the unit and its skill manager without further checks.
    if (!actor || !target || !actor->GetActorSkillMgr()) return false;
    if (IsTargetInNormalAttackRange(actor, target)) return true;
    const MobaSkill* chosen =
        actor->GetAISystem()->m_ActorAISkillDecision.DecisionSkill(false, target, 0);
    if (chosen) {
        const bool movesItsCaster = chosen->GetSkillData().GetSkillAttkRollBuffType(0) ==
                                    SkillAttkRollBuffType::SKILLATKROLLBUFFTYPE_MOVE;
        // While a chosen skill that moves its caster is active, the answer is no, and the shortest
        // normal skill is not tried. A target within normal attack range has already returned true
        // above.
        if (chosen->GetSkillRunStatus() == SkillRunStatus::ACTIVATE && movesItsCaster) return false;
        if (SkillUtils::IsTargetInSkillAtkRange(chosen, target)) return true;
    }
    const MobaSkill* shortest = ShortestNormalSkill(*actor->GetActorSkillMgr(), target);
    return shortest && SkillUtils::IsTargetInSkillAtkRange(shortest, target);
}

bool ActorAIUtils::GetFightEscapePos(BattleActor* behiter, const LogicVector3& /*attackerPos*/,
                                     int distance, LogicVector3& outPos) {
    const LogicVector3 from = behiter->GetPosition();
    LogicVector3 offset = behiter->GetFaceDir();
    offset.ProductD4(distance);
    // Steps back against the facing, wherever the attacker stands. With an offset of (500, 0, 0),
    // a unit at x 2000 aims for x 1500. The height is added, not mirrored.
    const LogicVector3 target{from.x - offset.x, from.y + offset.y, from.z - offset.z};
    if (behiter->IsFlying()) {
        outPos = target;
        return true;
    }
    const BattleMapMgr& map = *behiter->GetBattle()->GetMapMgr();
    const LogicVector3 reached = map.GetCurrentMap()->GetCanReachPosition(from, target);
    const int size = behiter->GetCrowdSize();
    int x, z;  // the cell of `reached`
    // Looks for a cell that fits the unit's size near the reachable point. On failure outPos keeps
    // its old value, and x and z must not be read.
    if (!map.GetMapAstarFind()->FindAroundPosBetweenLayer(reached, size, from, size, 0, 1, x, z))
        return false;
    outPos = map.GetMapAstarFind()->GetCellCenterPos(x, z);
    return true;
}

int ActorAIUtils::FindNearestPointIndex(const TList<LogicVector3>& path, const LogicVector3& my) {
    // An empty path gives 0 as well, so check the count before using the index.
    if (path.Count() < 2) return 0;
    const auto distance = [&](int i) { return OnGround(path[i] - my).magnitudeD4(); };
    // Searching from the end with a strict comparison lets the later of equally near points win:
    // distances 5, 3, 3 give index 2, which skips more of the path.
    int nearest = path.Count() - 1;
    for (int i = nearest - 1; i >= 0; --i)
        if (distance(i) < distance(nearest)) nearest = i;
    return nearest;
}

void ActorAIUtils::CalPathProjectionPosition(const LogicVector3& startPos,
                                             TList<LogicVector3>& pathNodes, int startIndex) {
    // Without a segment after startIndex the path stays whole; even the nodes before startIndex
    // remain.
    if (pathNodes.Count() - startIndex < 2) return;
    const LogicVector3 from = pathNodes[startIndex];
    LogicVector3 segment = OnGround(pathNodes[startIndex + 1] - from);
    segment.NormalizeD4();
    LogicVector3 offset = OnGround(startPos - from);
    // Must be taken before normalizing, which discards the length.
    const int length = offset.magnitudeD4();
    offset.NormalizeD4();
    const int along = LogicVector3::DotD4(segment, offset);
    // Moves the node only if the start lies ahead of it along the segment. From (0, 0, 0) towards
    // (1000, 0, 0), a start at (300, 0, 400) has length 500 and cosine 0.6, so the node moves to
    // (300, 0, 0). Otherwise it stays.
    if (along >= 1) {
        segment.ProductD4(MathUtils::Mul(along, length));
        pathNodes[startIndex] = from + segment;
    }
    // Comes last, because removing nodes shifts the indexes used above. The node at startIndex
    // ends up first.
    for (int i = 0; i < startIndex; ++i) pathNodes.RemoveAt(0);
}

BattleActor* ActorAIUtils::GetNearstOppBase(const BattleActor* owner) {
    BattleActor* nearest = nullptr;
    // The largest value lets the first eligible base win; with none, the result is null.
    int64_t shortest = std::numeric_limits<int64_t>::max();
    for (const BattleTeam* team : owner->GetBattle()->GetTeamList()) {
        if (team->GetLegionType() == owner->GetLegionType()) continue;
        for (BattleActor* base : team->GetMember(BattleActorType::BASE)) {
            if (!base->IsALive() || !base->CanBeSelect()) continue;
            // Squares keep the order of distances without a root, but need 64 bits: 50000 squared
            // is 2500000000, beyond a 32-bit int.
            const int64_t distance = BattleUtils::GetBattleActorDistanceSq(owner, base);
            if (distance >= shortest) continue;
            shortest = distance;
            nearest = base;
        }
    }
    return nearest;
}
