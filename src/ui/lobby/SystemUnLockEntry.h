#pragma once

#include "player/SystemMgr.h"
#include "ui_framework/dialogs/UIOverlay.h"

/// The lock on a button whose system is not open yet.
class SystemUnLockEntry {
  public:
    /// Shows the lock, or removes it if the system is open.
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
