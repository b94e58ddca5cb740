#pragma once

/// Headers of the battle include this first. It opens the namespaces whose names they use (no name
/// exists in two of them) and forward-declares the battle's classes, enumerations and records.
/// Headers thus include no records, and a changed record does not rebuild the battle. A change here
/// does, so declare only what other headers name.

#include "base/Inst.h"
#include "base/LogicVector3.h"
#include "base/TList.h"
#include "base/TMap.h"
#include "battle/RecordNames.h"
#include "battle/actors/Names.h"
#include "battle/actors/teams/Names.h"
#include "battle/ai/Names.h"
#include "battle/core/Names.h"
#include "battle/map/Names.h"
#include "battle/skills/Names.h"
#include "tables/battle/Names.h"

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
