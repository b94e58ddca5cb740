#pragma once

#include <cstdint>

#include "foundation/Singleton.h"

namespace MobaResDBMeta {
enum class ResSystemType : int32_t;
}

/// Knows which parts of the game are open to the player, and tells him of new ones.
class SystemMgr : public Singleton<SystemMgr> {
  public:
    /// With `bShowTips` the player reads what he has to do first.
    bool IsUnLockSystem(MobaResDBMeta::ResSystemType systemType, bool bShowTips) const;
    /// Whether its entry is shown in the lobby.
    bool IsVisiableSystem(MobaResDBMeta::ResSystemType systemType) const;
    /// Whether its entry has a red dot: there is something to do.
    bool IsRedPointSystem(MobaResDBMeta::ResSystemType systemType) const;

    // Pop-ups for what has just opened, by a rise of his level or of the last stage that he has
    // passed.
    void UnlockSystemByPlayerLevel(int lastLevel, int curLevel) const;
    void UnlockSystemByBattleLevel(int lastLevel, int curLevel) const;
};
