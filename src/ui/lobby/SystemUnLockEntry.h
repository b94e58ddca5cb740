#pragma once

#include "player/SystemMgr.h"
#include "ui_framework/dialogs/UIOverlay.h"

/// The lock on a button whose part of the game is still closed.
class SystemUnLockEntry {
  public:
    /// Shows it, or takes it away where the system is open by now.
    void OnShowUnlockFlag(MobaResDBMeta::ResSystemType systemType, engine::Object* parent) {
        if (SystemMgr::Inst().IsUnLockSystem(systemType, false))
            DestoryLockFlag();
        else
            m_LockFlag.Show(parent);
    }
    void DestoryLockFlag() { m_LockFlag.Hide(); }

  private:
    UIOverlay m_LockFlag{"UILockFlag"};
};
