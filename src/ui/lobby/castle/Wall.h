/*
 * Gives the castle screens a short way to the player's SkinDataMgr.
 */
#pragma once

#include "player/PlayerDataMgr.h"
#include "player/SkinDataMgr.h"
#include "ui/lobby/equip/Equipment.h"

inline SkinDataMgr& Wall() {
    return *PlayerDataMgr::GetDataMgr<SkinDataMgr>();
}
