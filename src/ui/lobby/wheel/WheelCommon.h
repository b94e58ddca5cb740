#pragma once

#include <string>
#include <string_view>

class ZhuanpanDataMgr;

// What the wheel's windows share.

ZhuanpanDataMgr& Wheel();
/// In the place of {0}: how long the wheel stays open.
std::string WheelLeftTime(std::string_view text);
