#pragma once

/// What headers of the battle include first: it opens the namespaces whose names they use, none of
/// which stands in two of them, and declares the classes, enumerations and records that they name.
/// So headers read no records, and a changed row does not rebuild the battle. A line here does:
/// what no other header names needs none.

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
