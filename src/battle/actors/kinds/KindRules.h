#pragma once

#include "battle/Names.h"

/// What units of several kinds do alike.
namespace KindRules {

void ShowDeath(BattleActor& actor, BattleActor* attacker);
void AddFood(BattleActor& actor, int share);

/// To a free place at or near `target`. False, and one line in the log, when there is none.
bool MoveNear(BattleActor& actor, const LogicVector3& target, const LogicVector3& dir,
              BattleActorPosChangeReason reason);
/// The same by a teleport, which the unit's mind and its enemies notice.
bool Teleport(BattleActor& actor, const LogicVector3& target, const LogicVector3& dir);
void ShowTeleport(BattleActor& actor, const LogicVector3& before, bool bTp, BattleActor* caster);

/// Another unit brings it back to life. Health in 1/10000.
void ReviveAt(BattleActor& actor, const LogicVector3& pos, const LogicVector3& dir, int health);

}  // namespace KindRules
