#pragma once

#include "player/EquipDataMgr.h"
#include "player/PlayerDataMgr.h"

inline EquipDataMgr& Equipment() {
    return *PlayerDataMgr::GetDataMgr<EquipDataMgr>();
}

/// Returns the set of gear that the keeper wears in battle.
inline EquipCaseType CurrentSet() {
    return Equipment().GetCurEquipCaseType();
}
