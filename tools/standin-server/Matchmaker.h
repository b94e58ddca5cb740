#pragma once

#include <memory>
#include <span>
#include <vector>

#include "standin-server/BattleServer.h"
#include "standin-server/Player.h"

namespace standin {

/// Lets players fight together against the waves of a stage. Starts a battle when enough players
/// are in the lobby; later ones watch. Only one battle runs at a time. Players who have taken part
/// are only called again after a login or a stage of their own.
class Matchmaker {
  public:
    int players = 0;                    // in a battle; 0: all play alone
    int endsAt = 0;                     // the frame in which the ebb gives up; 0: never
    bool hasNoWaves = false;            // a battle without waves, which never ends by itself
    int lossPercent = 0, maxDelay = 0;  // of the connection, both ways; ms

    /// Returns the players for whom there are new messages to send.
    std::vector<Player*> Step(std::span<const std::unique_ptr<Player>> all);
    /// True when the player belongs to the running battle.
    bool IsFighting(int32_t player) const {
        return m_Battle && !m_Battle->HasEnded() && m_Battle->HasPlayer(player);
    }
    /// True when the player has reached the battle: the call may have been lost.
    bool HasJoined(int32_t player) const {
        return IsFighting(player) && m_Battle->HasJoined(player);
    }
    /// The latest battle; null before the first.
    BattleServer* Battle() const { return m_Battle.get(); }

  private:
    /// The first players fight, the others watch.
    void Begin(const std::vector<Player*>& idle);
    void CallToRunningBattle(Player& player) const;
    void End(std::span<const std::unique_ptr<Player>> all, std::vector<Player*>& notified);
    template <class Notify>
    void CallToBattle(Player& player) const;

    std::unique_ptr<BattleServer> m_Battle;  // kept after its end until the next one begins
    bool m_IsEndReported = false;
    int m_Room = 0;
};

}  // namespace standin
