#pragma once

#include "battle/Fwd.h"

/// The rotation of a gate about the vertical axis, in 1/10000 degrees.
int GateRotation(const BattleActor& gate);
/// The direction along a gate with this rotation.
LogicVector3 SidewaysAt(int angle);
