#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

namespace standin {

/// A number of one item.
struct ItemStack {
    int32_t item = 0, count = 0;
};
using ItemStacks = std::vector<ItemStack>;

struct Letter {
    int32_t id = 0;
    int32_t text = 0;  // row of SystemMailDesc_Res
    int32_t time = 0;
    bool isRead = false, isTaken = false;
    ItemStacks things;
    std::vector<std::string> params;
    int32_t daysLeft = 30;  // login days, so that letters do not expire while the player is away
};

/// What the server stores of a player besides the data that the client gets at login.
struct ServerData {
    /// The player's last login days, counted since 1970, in order. None of them begins twice, even
    /// when a clock is set back. The daily counts in the player's data are those of the last one.
    std::vector<int32_t> days;
    static constexpr size_t kMaxDays = 30;
    int32_t lastDay = 0;       // the last day online; before days.back() when a clock was set back
    int32_t lastMidnight = 0;  // when it began, in its time zone; 0 if an older version saved it

    /// Stages that were begun and not ended, by type and level. Each is rewarded once, whichever
    /// connection or device reports its end.
    std::set<std::pair<int32_t, int32_t>> startedStages;
    bool isInStage = false;  // survives a lost connection, but not a restart of the client

    /// The result of a stage. Two battles hardly ever match in all of it, which distinguishes a
    /// repeated report from that of another battle for the same stage.
    struct StageResult {
        int32_t type = 0, level = 0;
        bool isWon = false;
        int32_t seconds = 0, kills = 0, health = 0;
        bool operator==(const StageResult&) const = default;
    };
    /// The last stage that ended, for repeated reports and for doubling its rewards.
    struct {
        StageResult result;
        bool isDoubled = false;
        ItemStacks rewards;
    } last;

    /// The purchases of an offer in its current period.
    struct Purchase {
        int32_t period = 0, count = 0, time = 0;
        int32_t saved = 0;  // unused purchases of earlier periods
    };
    std::map<int32_t, Purchase> purchases;  // by the id of the offer
    std::map<int32_t, int32_t> draws;       // by kind of box, since the last guaranteed prize

    std::vector<Letter> letters;
    int32_t lastLetter = 0;  // the number of the last letter
    /// The numbers of open orders for real money, by row of ResRechargeDesc.
    std::map<int32_t, std::string> orders;
    int32_t renameTime = 0;  // when the name can be changed again
    static constexpr int32_t kRenameCooldown = 3 * 86400;

    /// When the player first won a main stage, and the best time.
    struct StageWin {
        int32_t time = 0, seconds = 0;
    };
    using StageWins = std::map<int32_t, StageWin>;  // by stage
    StageWins stageWins;
    int32_t rewardedProgress = 0;      // last rewarded stage of the server's progress
    std::map<int32_t, int32_t> power;  // by set, as computed by the client

    int32_t lastGem = 0;  // the highest number of any gem so far
    int32_t saves = 0;    // number of saves by all servers

    std::set<std::string> codes;  // gift codes that were used

    std::string ToText() const;
    /// Returns the data of a new player when the text is damaged.
    static ServerData FromText(const std::string& text);
};

}  // namespace standin
