#pragma once

#include <vector>

#include "battle/Fwd.h"

/// Commands units that do nothing by themselves, with one order per frame that depends only on the
/// frame number. Tests orders more thoroughly than battles of the game, where only heroes take any.
class Drill {
  public:
    static constexpr int kFrames = 3000;

    /// Puts half of the units on each side. The battle must have no waves.
    Drill(Battle& battle, int units);
    /// Gives the next order. Call it after each frame; false after the last one.
    bool GiveNextOrder();

  private:
    struct Soldier {
        BattleActor* actor = nullptr;
        int order = 0;  // the last order that it has started on
    };

    void Put(int index);
    void Order();
    static void ExecuteOrder(Soldier& soldier);

    Battle& m_Battle;
    std::vector<Soldier> m_Soldiers;
};
