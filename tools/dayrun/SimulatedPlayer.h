#pragma once

#include <map>
#include <optional>
#include <random>
#include <string>

#include "battlerun/BattleRun.h"
#include "standin-server/Player.h"
#include "standin-server/RequestHandlers.h"
#include "tables/lobby/Systems.h"

class ResShopDescExport;

/// How a simulated player plays.
enum class Habit {
    Sensible,  // twice a day: claims rewards, raises what helps, and buys what kills most
    Careless,  // once a day: claims rewards, opens boxes, raises gear and skills, sets gems, buys
               // at random in battles; raises wall and coat only when stuck
    Paying,    // like Sensible, with the bigger month card
};

/// Simulates a player over many days without a client. The server's own code answers the requests,
/// and every battle that is reported has really been fought.
class SimulatedPlayer {
  public:
    /// The player's results in one night.
    struct Night {
        int failed = 0;                 // tries before the first win
        int day = 0;                    // day of that win; 0 for none yet
        int shortest = 0, longest = 0;  // seconds, of all wins
        std::string growth;             // the player's progress at the first attempt
    };

    SimulatedPlayer(standin::Server& server, Habit habit, int seed);

    /// Plays as often as the habit says on a day; the first day is 1.
    void PlayDay(int day);

    const std::map<int, Night>& Nights() const { return m_Nights; }
    int ItemCount(int item) const;
    int Level() const { return m_Player.data.level; }
    /// Floors of the abyss that can be swept.
    int SweepableFloors() const;
    int TotalGearLevel() const;
    /// The player's progress, in the format of battlerun.
    std::string Growth() const;

  private:
    /// None when the request is refused.
    template <class Reply, class Request>
    std::optional<Reply> SendRequest(const Request& request);
    template <class Reply, class Request>
    bool TryRequest(const Request& request) {
        return SendRequest<Reply>(request).has_value();
    }
    bool IsOpen(MobaResDBMeta::ResSystemType system) const;
    int HighestWonStage() const;
    bool IsStuck() const;

    void Play();
    void BuyCard();
    void Prepare();
    void ClaimRewards();
    void ClaimTasks();
    void SpinWheel();
    void BuyOffers();
    bool ShouldBuy(const ResShopDescExport& offer, int money) const;
    void UpgradeAll();
    bool UpgradeSkills();
    bool UpgradeRelics();
    bool UpgradeWall();
    bool UpgradeFinds();
    void SetGems();
    bool BoostsAttack(int gem) const;
    bool CombineGems();
    void PlayAbyss();
    /// True when the battle is won. None when the server refuses to start it.
    std::optional<bool> Fight(int type, int level);
    void RecordResult(int level, bool isWon, int seconds);
    std::unique_ptr<BattleCreateParams> MakeRecord(int type, int level);

    mutable standin::Player m_Player;
    const Habit m_Habit;
    int m_Seed;
    int m_Day = 0;
    std::map<int, Night> m_Nights;
};
