#pragma once

#include <string>
#include <string_view>

class ZhuanpanDataMgr;

// Shared by the wheel's windows.

ZhuanpanDataMgr& Wheel();
/// Returns `text` with {0} replaced by the time until the wheel closes.
std::string WheelLeftTime(std::string_view text);
