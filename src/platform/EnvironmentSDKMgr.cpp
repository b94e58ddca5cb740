#include "platform/EnvironmentSDKMgr.h"

EnvironmentSDKMgr& EnvironmentSDKMgr::Instance() {
    static EnvironmentSDKMgr instance;
    return instance;
}

EnvironmentSDKMgr::kRRetValue EnvironmentSDKMgr::CheckNickName(std::string_view) {
    return kRRetValue::kRRetNotMatch;
}
