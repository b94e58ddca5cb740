/*
 * Gives the collection screens a short way to the player's CollectionDataMgr.
 */
#pragma once

#include "player/CollectionDataMgr.h"
#include "player/PlayerDataMgr.h"

inline CollectionDataMgr& Collections() {
    return *PlayerDataMgr::GetDataMgr<CollectionDataMgr>();
}
