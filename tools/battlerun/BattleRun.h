#pragma once

#include <memory>
#include <random>
#include <string>
#include <vector>

#include "battle/Names.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleCoreDump.h"
#include "battle/core/BattleDispayEventDispatcher.h"

/// What the player does when the shop opens (Shopper.h).
enum class Shopping { Close, Random, Sensible };

/// A whole battle without a screen, as fast as it goes. The run is told what a screen would be
/// told, and plays the person before it: he picks up what falls and shops, always between two
/// frames.
///
///     BattleRun run(*record, Shopping::Sensible);
///     while (run.Step()) {}
///     run.Outcome().gold
class BattleRun : public BattleDispayEventDispatcher {
  public:
    struct Result {
        BattleRusult result{};
        int frame = 0;
        int wallHealth = 0, wallHealthMax = 0;
        int kills = 0;
        int gold = 0;
        int draws = 0;
        int bareFrames = 0;  ///< the longest time without an enemy
        int nearFrames = 0;  ///< with one on the nearer half of the beach
        uint64_t hash = 0;   ///< of the whole state
    };

    /// What a skill of the keeper has done since he learned it.
    struct Skill {
        std::string name;
        int damageASecond = 0;
    };

    /// Belongs to the caller, and outlives the run. Of the two tables that a map and a stage are
    /// found by, the client's must be loaded.
    BattleRun(const BattleCreateParams& record, Shopping shopping);
    /// A battle between players, as one of them has recorded it. The run gives no orders.
    explicit BattleRun(const std::string& recording);
    ~BattleRun() override;

    /// False when the record makes no battle; the log tells why.
    bool IsReady() const { return BattleCore::CurBattle() != nullptr; }
    /// One frame, and what the player does after it. False when the battle is over.
    bool Step();
    Result Outcome() const;
    std::vector<Skill> Skills() const;
    /// That of the state, which the clients of a networked battle send to the server.
    Md5Digest Digest() const { return m_Core->GetDump().TakeDigest(GetBattle()); }
    Battle& GetBattle() const { return *BattleCore::CurBattle(); }

    void DropGold(int goldCount, const LogicVector3& pos) override;
    void OnBattleLevelUp(int level) override;

  private:
    void Begin(const BattleCreateParams& record);
    BattleTeam* Team() const;
    void LookAtBeach();
    void PickUp();
    void Shop();

    std::shared_ptr<const MobaPvpConfig> m_Map;
    std::unique_ptr<BattleCreateParams> m_Recorded;  // none when nothing was
    std::unique_ptr<BattleCore> m_Core;
    const Shopping m_Shopping = Shopping::Close;
    int m_Fallen = 0;       // gold that lies about
    bool m_IsOpen = false;  // the shop
    int m_BareFrames = 0;   // until now
    int m_LongestBare = 0, m_NearFrames = 0;
    std::minstd_rand m_Whim;
};
