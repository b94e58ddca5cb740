/*
 * Checks how ground units are laid out in rows and when the flyer filter answers true. The first
 * test gives the system two layouts and compares the calculated positions, taken relative to the
 * centre, with a table whose order matters. The second calls the filter directly, with values on
 * either side of each limit.
 */
#include "battle/actors/orders/BattleFormationSystem.h"

#include <gtest/gtest.h>

namespace {

using Positions = std::vector<std::pair<int, int>>;

struct Case {
    const char* name;
    int shortCnt, longCnt;
    LogicVector3 direction;
    Positions positions;  ///< x and z
};

TEST(BattleFormationSystem, PutsShortRangeUnitsInFrontAndFacesMoveDirection) {
    BattleFormationSystem system;
    system.m_FormationConfig.gridSize = 10000;
    // Both lists get the same two layouts, one for 1 to 9 units and one for 10 to 25, so the
    // results do not depend on which list a call uses.
    for (auto* layers :
         {&system.m_FormationConfig.layers, &system.m_FormationConfig.layersMultiple}) {
        layers->Add({3, 3, 1, 9});
        layers->Add({5, 5, 10, 25});
    }
    const LogicVector3 north(0, 0, 10000), south(0, 0, -10000), east(10000, 0, 0);
    // Rows and columns are one grid size of 10000 apart around the centre, so two rows lie at z
    // 5000 and -5000. Facing south negates both coordinates.
    const Case cases[] = {
        {"a last row is spread",
         5,
         0,
         north,
         {{-10000, 5000}, {0, 5000}, {10000, 5000}, {-10000, -5000}, {10000, -5000}}},
        {"the other way round",
         5,
         0,
         south,
         {{10000, -5000}, {0, -5000}, {-10000, -5000}, {10000, 5000}, {-10000, 5000}}},
        {"one row is as wide as it has units", 2, 0, north, {{-5000, 0}, {5000, 0}}},
        {"+z points along the way", 0, 2, east, {{0, 5000}, {0, -5000}}},
        {"one in front of three",
         1,
         3,
         north,
         {{0, 5000}, {-10000, -5000}, {0, -5000}, {10000, -5000}}},
        {"a narrow row is spread over the width of the others",
         4,
         10,
         north,
         {{-20000, 15000},
          {0, 15000},
          {20000, 15000},
          {0, 5000},
          {-20000, -5000},
          {-10000, -5000},
          {0, -5000},
          {10000, -5000},
          {20000, -5000},
          {-20000, -15000},
          {-10000, -15000},
          {0, -15000},
          {10000, -15000},
          {20000, -15000}}},
        {"more than any layout holds", 26, 0, north, {}},
    };
    for (const Case& c : cases) {
        BattleFormationRunInfo info;
        // The y of 7 must reach the positions unchanged, and the x of 100000 shows that the centre
        // is added.
        info.center = {100000, 7, 0};
        info.direction_ground = c.direction;
        system.CalcFormationPos(c.shortCnt, c.longCnt, false, info);
        Positions positions;
        for (const LogicVector3& position : info.layout_ground) {
            EXPECT_EQ(position.y, 7);
            positions.emplace_back(position.x - 100000, position.z);
        }
        EXPECT_EQ(positions, c.positions) << c.name;
    }
}

TEST(BattleFormationSystem, RejectsFlyerPositionsOutOfWeaponRange) {
    BattleFormationSystem system;
    system.m_FormationConfig.ringRadius = 10000;
    system.m_FormationConfig.conditionsActor.Add({1, 4, 3, 2, 3});
    system.m_FormationConfig.conditionsAttackDis.Add({5, 9, 6, 3, 3});
    // Limits are multiples of the ring radius, 3 * 10000 and 6 * 10000. Both comparisons are
    // strict, so a value equal to its limit gives false.
    EXPECT_TRUE(system.CalcFormationPos_Air_Filter(4, 2, 30001, 0));
    EXPECT_FALSE(system.CalcFormationPos_Air_Filter(4, 2, 30000, 0));
    EXPECT_FALSE(system.CalcFormationPos_Air_Filter(4, 1, 30001, 0));
    EXPECT_TRUE(system.CalcFormationPos_Air_Filter(5, 3, 0, 59999));
    EXPECT_FALSE(system.CalcFormationPos_Air_Filter(5, 3, 0, 60000));
}

}  // namespace
