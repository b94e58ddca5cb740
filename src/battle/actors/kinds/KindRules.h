#pragma once

#include "battle/Fwd.h"

/// Behaviour shared by several kinds of units.
namespace KindRules {

void ShowDeath(BattleActor& actor, BattleActor* attacker);
/// Adds the unit's food to that of its team, or subtracts it when `sign` is -1.
void AddFood(BattleActor& actor, int sign);

/// Moves the unit to a free position near `target`; logs an error and returns false if none exists.
bool MoveNear(BattleActor& actor, const LogicVector3& target, const LogicVector3& dir,
              BattleActorPosChangeReason reason);
/// Like MoveNear(), but also updates the unit's visibility.
bool Teleport(BattleActor& actor, const LogicVector3& target, const LogicVector3& dir);
void ShowTeleport(BattleActor& actor, const LogicVector3& oldPos, bool bTp, BattleActor* caster);

/// For a unit revived by another one. `health` is in 1/10000.
void ReviveAt(BattleActor& actor, const LogicVector3& pos, const LogicVector3& dir, int health);

}  // namespace KindRules
