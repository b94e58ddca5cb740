#pragma once

#include "battle/Names.h"

/// How a gate stands, in 1/10000 degrees about the vertical axis.
int GateRotation(const BattleActor& gate);
/// The direction along a gate that stands so.
LogicVector3 SidewaysAt(int angle);
