#pragma once

#include "battle/actors/BattleActor.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/ai/tree/BevNodeParams.h"

/// Queries about the unit that owns the tree, shared by conditions and actions.
///
/// Some write into the unit's records, as their names say, and some use random numbers. Call each
/// only once, and only where the condition needs it.
class AIContext {
  public:
    BattleActor& owner;
    ActorAISystem& ai;
    ActorAIVision& vision;
    ActorAISkillDecision& decision;
    AINodeInputParam& records;

    explicit AIContext(const BevNodeInputParam& input)
        : owner(*input.owner),
          ai(*owner.GetAISystem()),
          vision(*ai.m_ActorAIVision),
          decision(ai.m_ActorAISkillDecision),
          records(ai.m_AINodeInputParam) {}

    BattleActor* Target() const { return vision.GetTarget(); }
    int Now() const;

    /// True when the unit does this automatically.
    bool IsAutoEnabled(Bev_AIAutoControlType type) const;
    /// False for a unit hidden from the enemy, unless it is taunted: it must not start a fight.
    bool IsRevealed() const;
    bool IsTaunted() const;

    bool IsTargetValid(BattleActor* target) const;
    /// True when one of the unit's skills can hit the target.
    bool CanHit(const BattleActor* target) const;
    /// False when the unit of an AI team would attack a player's hero that is nearly dead.
    bool MayAttack(BattleActor* target) const;
    bool Sees(const BattleActor* target) const;
    bool Touches(const BattleActor* target) const;
    bool IsInNormalRange(BattleActor* target) const;
    int64_t SquaredDistanceTo(const LogicVector3& pos) const;
    int TraceRadius() const;
    bool IsWithinTrace(const LogicVector3& from, const BattleActor& target) const;

    /// Drops a locked target that is dead, has changed sides or is invulnerable.
    void ClearInvalidLock();
    /// The locked target if the unit can hit it, else `other`. For taunted units always `other`.
    BattleActor* LockedTargetOr(BattleActor* other) const;
    void EnterBattleNear(BattleActor* target);
    /// Marks the current position as the one to return to, unless one is marked already.
    void AnchorFormation();

    bool PrepareNormalSkill(BattleActor* target);
    /// With the target of the last decision.
    bool PrepareSkill(MobaSkill* skill);
    bool DecideSkill(bool onlyCastableAnytime, BattleActor* target);
};
