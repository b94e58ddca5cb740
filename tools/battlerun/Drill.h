#pragma once

#include <vector>

#include "battle/Names.h"

/// Units that do nothing but obey. There is an order in every frame, and it hangs on the frame
/// alone. Battles of the game show little of orders: only heroes take any there.
class Drill {
  public:
    static constexpr int kFrames = 3000;

    /// Half of them for each side. The battle must have no waves.
    Drill(Battle& battle, int units);
    /// After each frame. False after the last one.
    bool Lead();

  private:
    struct Soldier {
        BattleActor* actor = nullptr;
        int order = 0;  // the last one that it set out for
    };

    void Put(int index);
    void Order();
    static void Obey(Soldier& soldier);

    Battle& m_Battle;
    std::vector<Soldier> m_Soldiers;
};
