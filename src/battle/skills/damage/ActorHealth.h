#pragma once

#include "battle/Names.h"

// Reading and changing a unit's health, as all effects do it.

int GetActorAttr(const BattleActor* actor, ResAttrType type);
int GetHP(const BattleActor* actor);
int GetHPMax(const BattleActor* actor);
/// The unit's own rules keep it between 0 and full.
void AddHP(BattleActor* actor, int value);
void SetHP(BattleActor* actor, int value);

/// What effects take a share of: 1 full health, 2 health, 3 lost health, 4 its share of the full
/// one in 1/10000; anything else is 0.
int GetHealthFigure(const BattleActor* actor, int figure);
/// In 1/10000; 0 for a unit without health.
int GetHealthShare(const BattleActor* actor);
