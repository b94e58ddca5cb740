#pragma once

#include "player/EquipDataMgr.h"
#include "player/PlayerDataMgr.h"

inline EquipDataMgr& Equipment() {
    return *PlayerDataMgr::GetDataMgr<EquipDataMgr>();
}

/// What a set carries and wears is what fights with it.
inline EquipCaseType SetInUse() {
    return Equipment().GetCurEquipCaseType();
}
