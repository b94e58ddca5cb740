/*
 * Checks the search for actors of one legion within a range of a point. The fixture is at once a
 * gtest fixture and a battle scene: it writes a monster table with one row, starts a battle and
 * keeps the units in the order they were added, so that search results can be compared with them.
 * The last test holds the search against a plain distance check over all units while they move.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <random>

#include "battle/BattleScene.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapQuadTreeMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/Monsters.h"

namespace {

struct AreaFinder : testing::Test, BattleScene {
    static constexpr int kUnit = 1;

    std::vector<BattleActor*> units;

    AreaFinder() {
        ResMobaMonsterDescExport unit;
        unit.m_iResID = kUnit;
        unit.m_chActorType = static_cast<int8_t>(BattleActorType::MONSTER);
        rows.Write<ResMobaMonsterDescExport>({unit});
    }
    void SetUp() override {
        Start();
        // This unit does not go through Add, so it is not in units, and the tests below expect not
        // to find it.
        ASSERT_TRUE(Put(BattleTeamType::RED, kUnit, {}));
        Start();
        StepToStart();
    }
    void Add(const LogicVector3& pos) {
        units.push_back(Put(BattleTeamType::RED, kUnit, pos));
        battle->GetMapMgr()->AddToMap(units.back());
    }
    std::vector<BattleActor*> Find(const LogicVector3& center, int range,
                                   bool withRadius = false) const {
        TList<BattleActor*> list;
        battle->GetMapMgr()->GetAreaFinder()->GetRangeActorsByLegion(
            list, center, range, withRadius, static_cast<int>(LegionType::LEGION_EVIL));
        std::vector<BattleActor*> found;
        for (BattleActor* actor : list) found.push_back(actor);
        return found;
    }
};

TEST_F(AreaFinder, FindsUnitsUpToAndIncludingTheRange) {
    Add({1000, 0, 0});
    Add({0, 0, -1001});
    EXPECT_EQ(Find({}, 1000), (std::vector{units[0]}));
    EXPECT_EQ(Find({}, 1001).size(), 2u);
}

TEST_F(AreaFinder, FindsUnitsWhoseRadiusGrowsIntoRange) {
    Add({60'000, 0, 0});
    const auto grow = [&](int by) {
        AttrsOf(*units[0]).AttrOpeAdd(ResAttrType::EN_ATTR_COLLIDERRADIUS, by,
                                      ATTRADDTYPE::ATTRADD_UPADD);
    };
    // The unit is 60000 away and the range covers 20000, so its radius has to bridge 40000: 39999
    // falls one short. The map is not told of the change, so the search has to take the grown
    // radius into account by itself.
    grow(39'999);
    EXPECT_TRUE(Find({}, 20'000, true).empty());
    grow(1);
    EXPECT_EQ(Find({}, 20'000, true), units);
    EXPECT_TRUE(Find({}, 20'000, false).empty());
}

TEST_F(AreaFinder, MatchesBruteForceSearchWhileUnitsMove) {
    // The fixed seed repeats the same positions on each run, so a failure can be reproduced.
    std::mt19937 random(1);
    const auto randomPosition = [&] {
        const auto draw = [&] { return static_cast<int>(random() % 380'001) - 190'000; };
        const int x = draw();
        return LogicVector3{x, 0, draw()};
    };
    for (int i = 0; i < 200; ++i) Add(randomPosition());
    for (int i = 0; i < 500; ++i) {
        BattleActor* mover = units[static_cast<size_t>(i) % units.size()];
        Teleport(*mover, randomPosition());
        // The map is told of the new position after the teleport; the search is expected to be
        // right from then on.
        battle->GetMapMgr()->OnUpdateInMapPos(mover);

        const LogicVector3 center = randomPosition();
        // Ranges run from 1000 to 64000, doubling with each step of i % 7.
        const int range = 1000 << (i % 7);
        auto found = Find(center, range);
        std::vector<BattleActor*> expected;
        for (BattleActor* unit : units) {
            // Two points can be 380000 apart on one axis, and the square of that does not fit into
            // 32 bits. Height is left out.
            const int64_t x = PositionOf(*unit).x - center.x, z = PositionOf(*unit).z - center.z;
            if (x * x + z * z <= int64_t{range} * range) expected.push_back(unit);
        }
        // The order of the search result is not part of the check, so both lists are sorted by
        // address.
        std::ranges::sort(found);
        std::ranges::sort(expected);
        ASSERT_EQ(found, expected) << center.x << " " << center.z << " " << range;
    }
}

}  // namespace
