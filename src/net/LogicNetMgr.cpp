#include "net/LogicNetMgr.h"

bool LogicNetMgr::IsNetworkDelay() const {
    return false;
}
