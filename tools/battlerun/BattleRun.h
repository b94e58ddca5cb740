#pragma once

#include <memory>
#include <random>
#include <string>
#include <vector>

#include "battle/Fwd.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleCoreDump.h"
#include "battle/core/BattleDispayEventDispatcher.h"

/// What the player does when the shop opens (Shopper.h).
enum class Shopping { Close, Random, Sensible };

/// Runs a whole battle without a screen, as fast as possible. Receives the battle's display events
/// and acts for the player: picks up gold and shops, always between two frames.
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
        int randomDraws = 0;
        int maxFramesWithoutEnemy = 0;
        int framesWithEnemyNear = 0;  ///< frames with an enemy on the nearer half of the beach
        uint64_t hash = 0;            ///< of the whole battle state
    };

    /// The damage of one of the keeper's skills since it was learned.
    struct Skill {
        std::string name;
        int damagePerSecond = 0;
    };

    /// The record must outlive the run. A GameDataMgr must exist, as it names the map.
    BattleRun(const BattleCreateParams& record, Shopping shopping);
    /// Replays a battle between players from the recording of one of them. Gives no orders.
    explicit BattleRun(const std::string& recording);
    ~BattleRun() override;

    /// False when the record makes no battle; the log has the reason.
    bool IsReady() const { return BattleCore::CurBattle() != nullptr; }
    /// Runs one frame, then the player's actions. False when the battle is over.
    bool Step();
    Result Outcome() const;
    std::vector<Skill> Skills() const;
    /// The digest of the battle state that clients of a networked battle send to the server.
    Md5Digest Digest() const { return m_Core->GetDump().ComputeDigest(GetBattle()); }
    Battle& GetBattle() const { return *BattleCore::CurBattle(); }

    void DropGold(int goldCount, const LogicVector3& pos) override;
    void OnBattleLevelUp(int level) override;

  private:
    void Begin(const BattleCreateParams& record);
    BattleTeam* Team() const;
    void CountEnemyFrames();
    void PickUp();
    void VisitShop();

    std::shared_ptr<const MobaPvpConfig> m_Map;
    std::unique_ptr<BattleCreateParams> m_Recorded;  // set while replaying a recording
    std::unique_ptr<BattleCore> m_Core;
    const Shopping m_Shopping = Shopping::Close;
    int m_DroppedGold = 0;
    bool m_IsShopOpen = false;
    int m_FramesWithoutEnemy = 0;  // frames since the last enemy
    int m_MaxFramesWithoutEnemy = 0, m_FramesWithEnemyNear = 0;
    std::minstd_rand m_Random;
};
