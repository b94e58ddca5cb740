#pragma once

/// The build includes this before every source of the battle. A battle must come out the same on
/// every device, so its code must not depend on what may differ between devices: the clock, the
/// settings, the display's random numbers, or the order of a hash table. The identifiers below
/// do not compile here, nor in any header that is included later.
/// Instead, take times from the caller that steps the battle, and use RandomMgr and TMap.

// Headers that use these identifiers come first, and those that nearly all sources need.
#include <algorithm>
#include <array>
#include <bit>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <functional>
#include <iterator>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "base/StateVisitor.h"
#include "base/TDelegateHandler.h"
#include "base/TMap.h"
#include "codec/TableRegistry.h"
#include "engine_core/Callback.h"
#include "engine_core/Event.h"
#include "foundation/LogUtils.h"

#pragma GCC poison Clock DateTime chrono clock_gettime gettimeofday
#pragma GCC poison Random random_device rand rand_r srand drand48
#pragma GCC poison Settings getenv
#pragma GCC poison unordered_map unordered_set unordered_multimap unordered_multiset
