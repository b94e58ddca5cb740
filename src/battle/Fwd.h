#pragma once

/// Headers of the battle include this first. It opens the namespaces whose names they use (no name
/// exists in two of them) and forward-declares the battle's classes, enumerations and records.
/// Headers thus include no records, and a changed record does not rebuild the battle. A change here
/// does, so declare only what other headers name.

#include "base/Inst.h"
#include "base/LogicVector3.h"
#include "base/TList.h"
#include "base/TMap.h"
#include "battle/RecordsFwd.h"
#include "battle/actors/Fwd.h"
#include "battle/actors/teams/Fwd.h"
#include "battle/ai/Fwd.h"
#include "battle/core/Fwd.h"
#include "battle/map/Fwd.h"
#include "battle/skills/Fwd.h"
#include "tables/battle/Fwd.h"

namespace MOBA {
class RandomMgr;
class StateVisitor;
}  // namespace MOBA
namespace BattleProtocol {}
namespace MobaConfigDBMeta {}
namespace MobaResDBMeta {}
using namespace MOBA;
using namespace BattleProtocol;
using namespace MobaConfigDBMeta;
using namespace MobaResDBMeta;
