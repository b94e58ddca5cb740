/*
 * Gives the event screens the activity data manager, which must exist.
 */
#pragma once

#include "player/ActivityDataMgr.h"
#include "player/PlayerDataMgr.h"

inline ActivityDataMgr& Events() {
    return *PlayerDataMgr::GetDataMgr<ActivityDataMgr>();
}
