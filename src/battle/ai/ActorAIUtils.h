#pragma once

#include "battle/Fwd.h"

/// For comparing squared distances.
constexpr int64_t Square(int64_t value) {
    return value * value;
}

/// Queries about ranges and paths for AI, formations and facades. Heights are ignored.
class ActorAIUtils {
  public:
    static bool IsActorInTargetPhysRange(const BattleActor* owner, const BattleActor* target);
    static int GetActorNormalAttackRange(BattleActor* actor, BattleActor* target);
    static bool IsTargetInNormalAttackRange(BattleActor* actor, BattleActor* target);
    static bool IsNormalSkillEmpty(BattleActor* actor, BattleActor* target);
    /// May use random numbers to choose a skill: never call this for screens or logs.
    static bool IsTargetInAttackRange(BattleActor* actor, BattleActor* target);
    /// A point `distance` behind the unit, regardless of `attackerPos`.
    static bool GetFightEscapePos(BattleActor* behiter, const LogicVector3& attackerPos,
                                  int distance, LogicVector3& outPos);
    static int FindNearestPointIndex(const TList<LogicVector3>& path, const LogicVector3& my);
    /// Starts a path at the projection of `startPos` onto the segment at `startIndex`.
    static void CalPathProjectionPosition(const LogicVector3& startPos,
                                          TList<LogicVector3>& pathNodes, int startIndex);
    static BattleActor* GetNearstOppBase(const BattleActor* owner);
};
