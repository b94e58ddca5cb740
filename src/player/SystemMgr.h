#pragma once

#include <cstdint>

#include "foundation/Singleton.h"

namespace MobaResDBMeta {
enum class ResSystemType : int32_t;
}

/// Knows which features of the game the player has unlocked, and announces new ones.
class SystemMgr : public Singleton<SystemMgr> {
  public:
    /// With `bShowTips`, tells the player what is needed to unlock the feature.
    bool IsUnLockSystem(MobaResDBMeta::ResSystemType systemType, bool bShowTips) const;
    /// True when the feature's entry is shown in the lobby.
    bool IsVisiableSystem(MobaResDBMeta::ResSystemType systemType) const;
    /// True when the feature's entry has a red dot because there is something to do.
    bool IsRedPointSystem(MobaResDBMeta::ResSystemType systemType) const;

    // Show pop-ups for features that a higher player level or a newly passed stage has unlocked.
    void UnlockSystemByPlayerLevel(int lastLevel, int curLevel) const;
    void UnlockSystemByBattleLevel(int lastLevel, int curLevel) const;
};
