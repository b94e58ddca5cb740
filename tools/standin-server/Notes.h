#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace standin {

/// So many of an item.
struct Thing {
    int32_t item = 0, count = 0;
};
using Things = std::vector<Thing>;

/// What the server remembers of a player beside that which it tells him at each login.
struct Notes {
    int32_t day = 0;  // whose counts his data holds, in days since 1970

    /// A stage that he has begun and not ended: it pays once, over whatever link its end comes.
    int32_t startedType = 0, startedLevel = 0;

    /// The one that he ended last, for a report that comes again and for doubling.
    struct {
        int32_t type = 0, level = 0;
        bool isWon = false, isDoubled = false;
        Things gains;
    } last;

    int32_t lastGem = 0;  // the highest number that a gem of his has had

    std::string ToText() const;
    /// Those of a new player when the text is damaged.
    static Notes FromText(const std::string& text);
};

}  // namespace standin
