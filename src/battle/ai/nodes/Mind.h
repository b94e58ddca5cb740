#pragma once

#include "battle/actors/BattleActor.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/ai/tree/BevNodeParams.h"

/// What conditions and actions ask again and again of the unit whose tree they stand in.
///
/// Some of it writes into the unit's records, as the names say, and some draws numbers: ask exactly
/// when the condition does, and once.
class Mind {
  public:
    BattleActor& owner;
    ActorAISystem& ai;
    ActorAIVision& vision;
    ActorAISkillDecision& decision;
    AINodeInputParam& records;

    explicit Mind(const BevNodeInputParam& input)
        : owner(*input.owner),
          ai(*owner.GetAISystem()),
          vision(*ai.m_ActorAIVision),
          decision(ai.m_ActorAISkillDecision),
          records(ai.m_AINodeInputParam) {}

    BattleActor* Target() const { return vision.GetTarget(); }
    int Now() const;

    /// Whether the unit does this by itself.
    bool Does(Bev_AIAutoControlType type) const;
    /// Whom the enemy cannot see does not begin to fight, unless taunted.
    bool ShowsItself() const;
    bool IsTaunted() const;

    bool IsTargetValid(BattleActor* target) const;
    /// Whether one of the unit's own skills may strike the target.
    bool CanStrike(const BattleActor* target) const;
    /// Computers let players' heroes go that are almost dead.
    bool MayAttack(BattleActor* target) const;
    bool Sees(const BattleActor* target) const;
    bool Touches(const BattleActor* target) const;
    bool IsInNormalRange(BattleActor* target) const;
    /// Squared.
    int64_t DistanceTo(const LogicVector3& place) const;
    int TraceRadius() const;
    bool IsWithinTrace(const LogicVector3& from, const BattleActor& target) const;

    /// Forgets a locked target that is gone, has changed sides or cannot be hurt.
    void CleanLock();
    /// The locked target if the unit can strike it, else the other one. The taunted keep theirs.
    BattleActor* LockedOr(BattleActor* other) const;
    void EnterBattleNear(BattleActor* target);
    /// Where the unit returns to when it is done.
    void AnchorFormation();

    bool PrepareNormalSkill(BattleActor* target);
    /// What the last decision aimed at.
    bool PrepareSkill(MobaSkill* skill);
    bool DecideSkill(bool onlyForAnyTime, BattleActor* target);
};
