#pragma once

#include "battle/Names.h"

/// Distances are compared squared.
constexpr int64_t Square(int64_t value) {
    return value * value;
}

/// Questions about range and paths that minds, formations and facades share. Heights never count.
class ActorAIUtils {
  public:
    static bool IsActorInTargetPhysRange(const BattleActor* owner, const BattleActor* target);
    static int GetActorNormalAttackRange(BattleActor* actor, BattleActor* target);
    static bool IsTargetInNormalAttackRange(BattleActor* actor, BattleActor* target);
    static bool IsNormalSkillEmpty(BattleActor* actor, BattleActor* target);
    /// Runs a whole choice of skills, which may draw: never for a screen or a log line.
    static bool IsTargetInAttackRange(BattleActor* actor, BattleActor* target);
    /// A point `distance` behind the unit's back, wherever the attacker stands.
    static bool GetFightEscapePos(BattleActor* behiter, const LogicVector3& attackerPos,
                                  int distance, LogicVector3& outPos);
    static int FindNearestPointIndex(const TList<LogicVector3>& path, const LogicVector3& my);
    /// Lets a path begin where `startPos` meets the segment from `startIndex` on.
    static void CalPathProjectionPosition(const LogicVector3& startPos,
                                          TList<LogicVector3>& pathNodes, int startIndex);
    static BattleActor* GetNearstOppBase(const BattleActor* owner);
};
