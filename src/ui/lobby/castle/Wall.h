#pragma once

#include "player/EquipDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/SkinDataMgr.h"

inline SkinDataMgr& Wall() {
    return *PlayerDataMgr::GetDataMgr<SkinDataMgr>();
}

/// What a set carries and wears is what fights with it.
inline EquipCaseType SetInUse() {
    return PlayerDataMgr::GetDataMgr<EquipDataMgr>()->GetCurEquipCaseType();
}
