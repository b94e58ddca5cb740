/*
 * Compares a range query of the quadtree with a distance check of each unit, and measures taking a
 * behaviour tree from its pool. All three use FullGround, a started battle with a grid of units.
 * Both searches look around the origin with the same radius and report how many units they found,
 * so the counters show whether they did comparable work.
 */
#include "../engine/Allocations.h"
#include "battle/BattleScene.h"
#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapQuadTreeMgr.h"
#include "tables/Ids.h"
#include "tables/battle/BattleTypes.h"

// Finding the units near a place, among 1,000 units all over the ground.

namespace {

constexpr int kRadius = 30000;

class FullGround : public BattleScene {
  public:
    FullGround() {
        constexpr int kSide = 32, kGap = 12000;
        Start();
        // Unit 0 stands at x = z = -16 * 12000 = -192000. Unit 999 is in column 7 of row 31, at x
        // = -108000, z = 180000.
        for (int i = 0; i < 1000; ++i)
            m_Units.push_back(Put(BattleTeamType::RED, Ids::Units::Crumb,
                                  {(i % kSide - kSide / 2) * kGap, 0, (i / kSide - 16) * kGap}));
    }
    const std::vector<BattleActor*>& Units() const { return m_Units; }

  private:
    std::vector<BattleActor*> m_Units;
};

/// Takes at most half as long as CheckEveryUnit.
void FindUnitsNear(benchmark::State& state) {
    const FullGround ground;
    MapQuadTreeMgr& finder = *ground.battle->GetMapMgr()->GetQuadTreeMgr();
    TList<BattleActor*> found;
    const auto find = [&] {
        found.Clear();
        finder.GetRangeActors(found, {}, kRadius, false, static_cast<int>(BattleTeamType::RED),
                              static_cast<int>(TeamLegionType::LEGION_ALLL));
    };
    // An untimed search first, so that the list has grown before allocations are counted.
    find();
    AllocationCounter allocations(state);
    for (auto _ : state) find();
    // The grid has 21 places within 30000 of the origin, which is 2.5 gaps.
    state.counters["found"] = found.Count();
}
BENCHMARK(FindUnitsNear);

void CheckEveryUnit(benchmark::State& state) {
    const FullGround ground;
    TList<BattleActor*> found;
    for (auto _ : state) {
        found.Clear();
        for (BattleActor* unit : ground.Units()) {
            const LogicVector3 place = unit->GetPosition();
            // In 64 bits, because 192000 squared is about 37 billion and overflows an int.
            // Comparing squares also avoids a square root for each unit.
            const int64_t x = place.x, z = place.z;
            if (unit->IsALive() && x * x + z * z <= int64_t{kRadius} * kRadius) found.Add(unit);
        }
    }
    state.counters["found"] = found.Count();
}
BENCHMARK(CheckEveryUnit);

/// Takes a behaviour tree from the pool, as each new monster does. Must not allocate.
void TakeBehaviourTreeFromPool(benchmark::State& state) {
    const FullGround ground;
    ActorMgr& actors = *ground.battle->GetActorMgr();
    constexpr int kTree = 201;
    // Creates one tree and gives it back, so that the pool holds one when the timed loop asks for
    // it.
    actors.DeleteBevNode(kTree, actors.CreateBevNode(kTree));
    AllocationCounter allocations(state);
    for (auto _ : state) actors.DeleteBevNode(kTree, actors.CreateBevNode(kTree));
}
BENCHMARK(TakeBehaviourTreeFromPool);

}  // namespace
