#pragma once

#include "player/EquipDataMgr.h"
#include "player/PlayerDataMgr.h"

inline EquipDataMgr& Equipment() {
    return *PlayerDataMgr::GetDataMgr<EquipDataMgr>();
}
