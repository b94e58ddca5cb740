#pragma once

// The kinds of nodes that are built. Only what must know all classes includes this.
#include "battle/skills/nodes/AttackNode.h"
#include "battle/skills/nodes/FlowNodes.h"
#include "battle/skills/nodes/HitNode.h"
