#pragma once

#include <map>
#include <optional>
#include <random>
#include <string>

#include "battlerun/BattleRun.h"
#include "standin-server/Answers.h"
#include "standin-server/Player.h"
#include "tables/lobby/Systems.h"

class ResShopDescExport;

/// How somebody plays.
enum class Habit {
    Sensible,  // twice a day; takes what waits, raises what helps, and buys what kills most
    Careless,  // once a day; raises gear and skills, opens boxes and sets gems, and buys in battles
               // what comes. Everything else waits, but for wall and coat when he is stuck
    Paying,    // as the first, with the bigger month card
};

/// Somebody who plays from day to day, without a client: what he asks for the server's own code
/// answers, and he fights each battle that he reports.
class Keeper {
  public:
    /// How he got through a night.
    struct Night {
        int failed = 0;                 // tries before the first win
        int day = 0;                    // of that win; 0 for none yet
        int shortest = 0, longest = 0;  // seconds, of all wins
        std::string growth;             // what he had raised by his first try
    };

    Keeper(standin::Server& server, Habit habit, int seed);

    /// As often as he plays in a day, the first of which is 1.
    void Live(int day);

    const std::map<int, Night>& Nights() const { return m_Nights; }
    /// So many of an item.
    int Owned(int item) const;
    int Level() const { return m_Player.data.level; }
    /// Floors of the abyss that he can sweep.
    int Floors() const;
    int GearLevels() const;
    /// What he brings into a battle, as battlerun reads it.
    std::string Growth() const;

  private:
    /// None when it is refused.
    template <class Reply, class Request>
    std::optional<Reply> Ask(const Request& request);
    template <class Reply, class Request>
    bool Does(const Request& request) {
        return Ask<Reply>(request).has_value();
    }
    bool IsOpen(MobaResDBMeta::ResSystemType system) const;
    int Furthest() const;
    bool IsStuck() const;

    void Play();
    void BuyCard();
    void Prepare();
    void Claim();
    void ClaimTasks();
    void SpinWheel();
    void Buy();
    bool Wants(const ResShopDescExport& offer, int money) const;
    void Raise();
    bool RaiseSkills();
    bool RaiseRelics();
    bool RaiseWall();
    bool RaiseFinds();
    void SetGems();
    bool IsForAttack(int gem) const;
    bool CombineGems();
    void GoDown();
    /// Is it won? None when the server does not let him in.
    std::optional<bool> Fight(int type, int level);
    void Note(int level, bool isWon, int seconds);
    std::unique_ptr<BattleCreateParams> RecordOf(int type, int level);

    mutable standin::Player m_Player;
    const Habit m_Habit;
    int m_Seed;
    int m_Day = 0;
    std::map<int, Night> m_Nights;
};
