#pragma once

// The kinds of nodes that are built. Only what must know all classes includes this.
#include "battle/skills/nodes/AttackNode.h"
#include "battle/skills/nodes/BuffWaitNodes.h"
#include "battle/skills/nodes/BulletNode.h"
#include "battle/skills/nodes/CasterNodes.h"
#include "battle/skills/nodes/ChainLightningNode.h"
#include "battle/skills/nodes/ChanceNodes.h"
#include "battle/skills/nodes/CompareNodes.h"
#include "battle/skills/nodes/CurveFlyNodes.h"
#include "battle/skills/nodes/FlowNodes.h"
#include "battle/skills/nodes/FlowVarNodes.h"
#include "battle/skills/nodes/FlyPathNodes.h"
#include "battle/skills/nodes/FlySearchNode.h"
#include "battle/skills/nodes/HitNode.h"
#include "battle/skills/nodes/LoopNodes.h"
#include "battle/skills/nodes/MultiSegmentLaserNode.h"
#include "battle/skills/nodes/RangeSearchNode.h"
