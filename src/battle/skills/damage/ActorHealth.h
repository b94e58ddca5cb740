#pragma once

#include "battle/Fwd.h"

// Helpers with which effects read and change a unit's health.

int GetActorAttr(const BattleActor* actor, ResAttrType type);
int GetHP(const BattleActor* actor);
int GetHPMax(const BattleActor* actor);
/// The unit clamps its health between 0 and the maximum.
void AddHP(BattleActor* actor, int value);
void SetHP(BattleActor* actor, int value);

/// Returns the value that effects take a share of. `kind`: 1 maximum health, 2 current health, 3
/// lost health, 4 lost health in 1/10000 of the maximum; 0 for anything else.
int GetHealthValue(const BattleActor* actor, int kind);
/// Current health in 1/10000 of the maximum; 0 for a unit without health.
int GetHealthRatio(const BattleActor* actor);
