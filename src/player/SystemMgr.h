#pragma once

#include <cstdint>

#include "foundation/Singleton.h"

namespace MobaResDBMeta {
enum class ResSystemType : int32_t;
}

/// Knows which parts of the game are open to the player.
class SystemMgr : public Singleton<SystemMgr> {
  public:
    /// With `bShowTips` the player reads what he has to do first.
    bool IsUnLockSystem(MobaResDBMeta::ResSystemType systemType, bool bShowTips) const;
};
