#pragma once

#include <memory>
#include <span>
#include <vector>

#include "standin-server/BattleServer.h"
#include "standin-server/Player.h"

namespace standin {

/// Lets players fight side by side against the waves of a stage: the next ones who are in the
/// lobby, each once after his login. Whoever comes later watches. One battle at a time.
class Together {
  public:
    int players = 0;       // of a battle; 0: everybody fights alone
    int endsAt = 0;        // the frame in which the ebb gives up; 0: it does not
    bool isQuiet = false;  // the ebb stays away, and the battle never ends by itself
    int lossPercent = 0, longestDelay = 0;  // of the line to the battle, both ways; ms

    /// Whom it has told something, the server has to send it.
    std::vector<Player*> Step(std::span<const std::unique_ptr<Player>> all);
    /// Does it wait for this player?
    bool IsFighting(int32_t player) const {
        return m_Battle && !m_Battle->HasEnded() && m_Battle->IsFor(player);
    }
    /// Is he there? The call may have been lost.
    bool HasCome(int32_t player) const { return IsFighting(player) && m_Battle->HasCome(player); }
    /// The last one; none before the first.
    BattleServer* Battle() const { return m_Battle.get(); }

  private:
    /// The first ones fight, and the others watch.
    void Begin(const std::vector<Player*>& idle);
    void CallBack(Player& player) const;
    void End(std::span<const std::unique_ptr<Player>> all, std::vector<Player*>& told);
    template <class Notify>
    void Call(Player& player) const;

    std::unique_ptr<BattleServer> m_Battle;  // stays when it has ended, until the next one
    bool m_IsEndTold = false;
    int m_Room = 0;
};

}  // namespace standin
