#pragma once

#include <cstdint>
#include <string_view>

/// Has the device's service look at what players write before others read it.
class EnvironmentSDKMgr {
  public:
    /// What the service says.
    enum class kRRetValue : int32_t {
        kRRetError = 100,
        kRRetRegexInitError = 101,
        kRRetNotMatch = 200,
        kRRetMatchIntercept = 201,  // only the sender may see the text
        kRRetMatchShield = 202,     // nobody may
        kRRetMatch = 203,
        kRRetInit = 204,
        kRRetParamError = 205,
        KRRetParamReplace = 206,  // its own version of the text takes the place of the player's
        kRRetTimeout = 504,
    };

    static EnvironmentSDKMgr& Instance();

    /// Names stay on the device: all of them pass.
    kRRetValue CheckNickName(std::string_view nickName);
};
