#pragma once

/// Read before every source of the battle, by the build itself. A battle comes out the same on
/// every device, so its sources reach nothing that may differ between two of them: neither the
/// device's clock, nor its settings, nor chance that only the display may ask, nor the order of a
/// hash table. These words do not compile here, nor in any header that is read later.
///
/// For times, ask whoever steps the battle; for chance, RandomMgr; for dictionaries, TMap.

// Headers that need the words themselves come first, and so does what nearly all sources read.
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
