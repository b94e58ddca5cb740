#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

namespace standin {

/// So many of an item.
struct Thing {
    int32_t item = 0, count = 0;
};
using Things = std::vector<Thing>;

struct Letter {
    int32_t id = 0;
    int32_t text = 0;  // row of SystemMailDesc_Res
    int32_t time = 0;
    bool isRead = false, isTaken = false;
    Things things;
    std::vector<std::string> params;
    int32_t daysLeft = 30;  // of those on which he is here: time alone takes nothing from him
};

/// What the server remembers of a player beside that which it tells him at each login.
struct Notes {
    /// The last days that have begun for him, since 1970, in that order. None of them begins again,
    /// wherever a clock goes. His data holds the counts of the last one.
    std::vector<int32_t> days;
    static constexpr size_t kMostDays = 30;
    int32_t lastDay = 0;  // on which he was here, also when it had begun before

    /// The stages that he has begun and not ended, by type and level. Each pays once, over whatever
    /// link and from whatever device its end comes.
    std::set<std::pair<int32_t, int32_t>> started;
    bool isInStage = false;  // also over a lost link, but not once his client has begun anew

    /// How a stage ended. Two battles are hardly ever alike in all of it: so another device's
    /// battle for the same stage is known from a report that comes again.
    struct Ending {
        int32_t type = 0, level = 0;
        bool isWon = false;
        int32_t seconds = 0, kills = 0, health = 0;
        bool operator==(const Ending&) const = default;
    };
    /// The one that he ended last, for a report that comes again and for doubling.
    struct {
        Ending ending;
        bool isDoubled = false;
        Things gains;
    } last;

    /// What he has bought of an offer in its present period, and when.
    struct Purchase {
        int32_t period = 0, count = 0, time = 0;
        int32_t saved = 0;  // what he could have bought in earlier ones
    };
    std::map<int32_t, Purchase> purchases;  // by the id of the offer
    std::map<int32_t, int32_t> draws;       // from each kind of box, since its last sure prize

    std::vector<Letter> letters;
    int32_t lastLetter = 0;  // its number
    /// What the channel may be paid for: the numbers of the orders, by the row of ResRechargeDesc.
    std::map<int32_t, std::string> orders;
    int32_t renameTime = 0;  // from when on he may change his name
    static constexpr int32_t kRenamePause = 3 * 86400;

    /// When he first passed a main stage, and how fast he was at best.
    struct Pass {
        int32_t time = 0, seconds = 0;
    };
    std::map<int32_t, Pass> passes;    // by stage
    int32_t paidProgress = 0;          // the last stage of the server that he was rewarded for
    std::map<int32_t, int32_t> power;  // of each set, as the client has worked it out

    int32_t lastGem = 0;  // the highest number that a gem of his has had
    int32_t saves = 0;    // so far, by whichever server

    std::set<std::string> codes;  // for gifts, that he has used

    std::string ToText() const;
    /// Those of a new player when the text is damaged.
    static Notes FromText(const std::string& text);
};

}  // namespace standin
