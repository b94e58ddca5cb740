#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine_core/Callback.h"

namespace engine {

/// Thrown when a method is missing on this device or has failed.
class ActivityError : public std::runtime_error {
  public:
    using std::runtime_error::runtime_error;
};

/// Calls native methods of the device by name, with texts as arguments and results. Calls block
/// until the method is done. This device only has "ReStartApp" and the scripted methods; every
/// other call throws an ActivityError.
class Activity {
  public:
    using Arguments = std::vector<std::string>;

    static void Call(std::string_view method, const Arguments& arguments = {});
    static std::string CallText(std::string_view method, const Arguments& arguments = {});
    static int CallInt(std::string_view method, const Arguments& arguments = {});
    static float CallFloat(std::string_view method, const Arguments& arguments = {});
    static bool CallBool(std::string_view method, const Arguments& arguments = {});

    using Method = Callback<std::string(const Arguments& arguments)>;
    static void Script(std::string_view method, Method answer);
    /// Removes the scripted methods.
    static void Reset();
};

}  // namespace engine
