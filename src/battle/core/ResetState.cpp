#include "battle/core/ResetState.h"

#include "battle/core/PRDMgr.h"
#include "battle/map/CurveMgr.h"

void ResetState() {
    MOBA::PRDMgr::ResetState();
    CurveMgr::Clean();
}
