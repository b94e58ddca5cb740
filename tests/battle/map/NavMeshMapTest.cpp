/*
 * Tests movement on the battle map, both with a navigation mesh and with the plain cell grid used
 * without one. SetUp starts a scene and fetches its current map, and BuildMesh then gives that map
 * a flat mesh, so a test that needs one calls it after SetUp. Some tests put questions to the map
 * directly, others place units, give them an order or a state and step the scene. Because the map
 * belongs to the battle, starting the scene again requires fetching the map and building the mesh
 * anew.
 */
#include <gmock/gmock.h>

#include "battle/BattleScene.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/BattleActorGate.h"
#include "battle/actors/moves/MoveTypes.h"
#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/states/BehaviorStatusMoving.h"
#include "battle/actors/states/PushStatuses.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIUtils.h"
#include "battle/core/Battle.h"
#include "battle/map/ActorPathCorridor.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/GateMgr.h"
#include "battle/map/MapAstarFind.h"
#include "battle/map/navmesh/NavTileCache.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Monsters.h"

namespace {

using testing::ElementsAre;

/// A field of 20 by 20 free cells of size 10000 around the middle.
class NavMeshMap : public testing::Test {
  protected:
    BattleScene scene;
    // Not owned: it points into the battle of the scene and is fetched again by each SetUp.
    BattleNavMeshMap* map = nullptr;

    void SetUp() override {
        scene.Start();
        map = static_cast<BattleNavMeshMap*>(scene.battle->GetMapMgr()->GetCurrentMap());
    }

    // Builds a single tile: 20 cells of 10000 span 200000, from -100000 to 100000 on both axes.
    // The argument is the number of obstacles the tile cache can hold at once, so a test that adds
    // more must ask for more.
    void BuildMesh(int obstacles = 1) {
        constexpr uint8_t kSide = 20;
        NavTileCacheParams params;
        params.orig = {-100000, 0, -100000};
        params.cs = 10000;
        params.ch = 2000;
        params.width = params.height = kSide;
        params.walkableClimb = 4000;
        params.maxSimplificationError = 5000;
        params.maxTiles = 1;
        params.maxObstacles = obstacles;
        auto mesh = std::make_unique<NavMesh>(params.orig, 200000, 200000, 1);
        // The cache is built on the mesh by reference, so both are handed to the map together.
        // Moving the unique_ptr leaves the mesh at its address.
        auto cache = std::make_unique<NavTileCache>(params, *mesh);
        NavTileCacheLayer layer;
        layer.header.bmin = params.orig;
        layer.header.bmax = {100000, 50000, 100000};
        layer.header.width = layer.header.height = kSide;
        layer.header.maxx = layer.header.maxy = kSide - 1;
        // Height 1 times ch of 2000 gives y = 2000, the value used for positions in the tests.
        layer.heights.assign(size_t{kSide} * kSide, 1);  // the height at which units stand
        layer.areas.assign(size_t{kSide} * kSide, NavTileCacheLayer::kWalkable);
        // One bit for each neighbour inside the field: 1 for x - 1, 2 for z + 1, 4 for x + 1 and 8
        // for z - 1. The corner x = 0, z = 0 gets 2 + 4 = 6 and an inner cell gets 15. The loops
        // run x fastest, so the entries are stored row by row.
        for (int z = 0; z < kSide; ++z)
            for (int x = 0; x < kSide; ++x)
                layer.cons.push_back(static_cast<uint8_t>((x > 0) | (z < kSide - 1) << 1 |
                                                          (x < kSide - 1) << 2 | (z > 0) << 3));
        // A failed ASSERT leaves only BuildMesh, not the calling test, and the map then stays
        // without a mesh.
        ASSERT_EQ(cache->AddLayer(std::move(layer)), NAV_SUCCESS);
        map->SetNavMesh(std::move(mesh), std::move(cache));
    }
};

TEST_F(NavMeshMap, FindsPathsAroundObstacles) {
    const LogicVector3 from{-50000, 2000, 5000}, to{50000, 2000, 5000};
    // Expects a path to be found and copies the points into a vector, since the matchers need a
    // standard container.
    const auto path = [&] {
        TList<LogicVector3> points;
        EXPECT_TRUE(map->CalculatePath(from, to, -1, points));
        return std::vector<LogicVector3>(points.ToArray(), points.ToArray() + points.Count());
    };
    uint32_t wall = 0;
    // Adds the wall across the direct line and stores its id in wall for the later removal. It is
    // called once without a mesh, where it must fail, and once with one.
    const auto block = [&] {
        return map->AddObstacle({5000, 0, 20000}, 1, {15000, 10000, 60000}, LogicVector3::forward,
                                wall);
    };
    // Before BuildMesh there is neither a path to calculate nor a place for an obstacle.
    TList<LogicVector3> none;
    EXPECT_FALSE(map->CalculatePath(from, to, -1, none));
    EXPECT_FALSE(block());

    BuildMesh();
    EXPECT_FALSE(map->HasObstructBetween(from, to));
    // A path holds its end but not its start, so a free line gives a single point.
    EXPECT_THAT(path(), ElementsAre(to));
    ASSERT_TRUE(block());
    // The wall reaches from z = 20000 - 30000 = -10000 to 50000. From z = 5000 the lower end is
    // 15000 away and the upper one 45000, so the path turns at the lower end.
    EXPECT_THAT(path(),
                ElementsAre(LogicVector3(0, 2000, -10000), LogicVector3(20000, 2000, -10000), to));
    EXPECT_TRUE(map->HasObstructBetween(from, to));
    // Straight movement stops at the near side of the wall, x = 0, and keeps its z.
    EXPECT_EQ(map->GetCanReachPosition(from, to), LogicVector3(0, 2000, 5000));
    LogicVector3 reached, along, corner;
    EXPECT_FALSE(
        map->CanReachPosAndDir(from, to + LogicVector3(0, 0, 10000), reached, along, corner));
    EXPECT_EQ(along, LogicVector3::forward);  // along the wall, in the direction of movement
    // The cache was built for one obstacle, so a second is refused even though it is tiny and far
    // from full size.
    uint32_t second;
    EXPECT_FALSE(map->AddObstacle({}, 1, {1, 1, 1}, LogicVector3::forward, second));
    map->RemoveObstacle(wall);
    EXPECT_THAT(path(), ElementsAre(to));
}

// With no mesh set, the answers come from the cells of MapAstarFind, so marking cells there is
// enough to block the way.
TEST_F(NavMeshMap, WithoutMeshPathsAreStraightUntilBlocked) {
    const LogicVector3 from{0, 2000, 0}, to{10000, 2000, 40000};
    LogicVector3 reached, along, end;
    EXPECT_TRUE(map->CanReachPosAndDir(from, to, reached, along, end));
    EXPECT_EQ(reached, to);
    EXPECT_FALSE(map->HasObstructBetween(from, to));
    BattleActor* unit = scene.Put(BattleTeamType::RED, 20001, from);
    // The unit stands at the origin in x and z, as does the point passed to GetFightEscapePos, and
    // it faces down the z axis. The expected escape leads 30000 the opposite way.
    unit->SetFaceDir({0, 0, -10000}, BattleActorFaceChangeReason::SPAWN);
    ASSERT_TRUE(ActorAIUtils::GetFightEscapePos(unit, {}, 30000, end));
    EXPECT_EQ(end, LogicVector3(2000, 0, 30000));

    MapAstarFind& cells = *scene.battle->GetMapMgr()->GetMapAstarFind();
    cells.MarkMapCellStaticStatus(51, 56, 3, 1);  // from z = 20000 on
    EXPECT_FALSE(map->CanReachPosAndDir(from, to, reached, along, end));
    EXPECT_EQ(reached, map->GetCanReachPosition(from, to));
    EXPECT_TRUE(map->HasObstructBetween(from, to));
    // Integer division accepts 19000 to 19999, that is, just short of the block at 20000.
    EXPECT_EQ(reached.z / 1000, 19);
    EXPECT_GT(along.x, 0);  // beside the block
    EXPECT_EQ(along.z, 0);
    ASSERT_TRUE(ActorAIUtils::GetFightEscapePos(unit, {}, 30000, end));
    // The same escape now ends at 18000 instead of 30000, before the blocked cells.
    EXPECT_EQ(end, LogicVector3(2000, 0, 18000));
}

// The ranged unit starts 10000 nearer to the target than the melee unit. That it still waits shows
// that the weapon decides who goes first, not the position.
TEST_F(NavMeshMap, MeleeUnitsAttackMoveBeforeRangedUnits) {
    BuildMesh();
    scene.StepToStart();
    BattleTeam& team = *scene.Team(BattleTeamType::RED);
    team.GetActorAIConfig()->SetAFloorNearActorFirst(true);
    TList<int> ids;
    // Adds a unit that the team may command, gives it a weapon and notes its id. The id must be in
    // the list before the order is given, as the order names its units by that list.
    const auto put = [&](ResWeaponType weapon, int z) {
        BattleActor* actor = scene.Put(BattleTeamType::RED, 20001, {0, 2000, z});
        actor->GetActorResData()->SetCanTeamCtr(true);
        actor->ChangeActortWeaponType(weapon);
        ids.Add(actor->GetObjectID());
        return actor;
    };
    BattleActor* archer = put(ResWeaponType::RESWEAPONTYPE_LONGDISTANCE, -80000);
    BattleActor* fighter = put(ResWeaponType::RESWEAPONTYPE_DISTANCE, -90000);
    BattleTeamCmdSystem& orders = *team.GetBattleTeamCmdSystem();
    orders.OnCmdAFloor(false, {0, 2000, 90000}, false, false, 0, &ids, true);
    orders.OnFixedUpdate(100);  // as for an order from within a unit's frame
    const auto isOnItsWay = [](const BattleActor* actor) {
        return actor->GetAISystem()->IsBevAFloorTrigger();
    };
    scene.Step(3);
    EXPECT_TRUE(isOnItsWay(fighter));
    EXPECT_FALSE(isOnItsWay(archer));
    EXPECT_TRUE(orders.IsInLongWaponAfloorWaitToMove(archer->GetObjectID()));

    // Puts the melee unit 70000 ahead of the waiting one, which must then be released within two
    // frames.
    fighter->SetPosition({0, 2000, -10000}, BattleActorPosChangeReason::AUTOMOVE);
    scene.Step(2);
    EXPECT_TRUE(isOnItsWay(archer));
}

TEST_F(NavMeshMap, FearedUnitsFleeOnlyToTheMapEdge) {
    constexpr auto kFear = BuffEffectType::BUFFEFFECTTYPE_FEAR;
    BuildMesh();
    scene.StepToStart();
    BattleActor* unit = scene.Put(BattleTeamType::RED, 20001, {0, 2000, 80000});
    // The control effect has to be set before the state is entered and stay set: the end of the
    // test shows that clearing it ends the state within one frame.
    unit->GetBuffMgr()->SetBuffCtrlEffect(kFear, true);
    ActorBehaviorMgr& states = *unit->GetActorBehaviorMgr();
    states.GetBehaviorStatu<BehaviorStatusFear>(ActorBehaviorType::Fear)
        ->SetFearParam(LogicVector3::forward);
    states.OnEnterStatus(ActorBehaviorType::Fear);
    // Speed counts per second and a frame lasts 100 ms, so one frame covers a tenth of it.
    const int step = unit->GetActorAttrMgr()->GetMoveSpeed() / 10;
    scene.Step(3);
    EXPECT_EQ(unit->GetPosition().z, 80000 + 3 * step);
    scene.Step(100);
    EXPECT_LE(unit->GetPosition().z, 100000);
    // A hundred frames are far more than the 20000 to the edge need. The unit may stop up to two
    // steps short, because a last step that would cross the edge need not be taken in part.
    EXPECT_GT(unit->GetPosition().z, 100000 - 2 * step);
    unit->GetBuffMgr()->SetBuffCtrlEffect(kFear, false);
    scene.Step();
    EXPECT_FALSE(states.HasBehaviorStatuRun(ActorBehaviorType::Fear));
}

TEST_F(NavMeshMap, GateBlocksUnitsUntilDestroyed) {
    constexpr int kUnit = 20001, kGate = 20009, kWall = Ids::Units::SeaWall;
    std::vector<ResMobaMonsterDescExport> units;
    // Copies existing rows and changes only the first, which is the gate because kGate leads the
    // list. They are written before SetUp runs again, so that the restarted battle uses them.
    for (const int id : {kGate, kUnit, kWall})
        units.push_back(*BattleRowOf<ResMobaMonsterDescExport>(id));
    units[0].m_chActorType = static_cast<int8_t>(BattleActorType::GATE);
    units[0].m_chCrowdSize = 1;
    scene.rows.Write(units);
    // Both widths exceed the 200000 of the field, so there is no way around the gate.
    for (const int width : {220000, 440000}) {  // the second one is closed by two boxes
        SetUp();
        // Room for two obstacles, as the wider gate takes up both.
        BuildMesh(2);
        scene.StepToStart();
        scene.Put(BattleTeamType::BLUE, kWall, {0, 0, -90000});  // else the battle is lost
        BattleActor* gate = scene.Put(BattleTeamType::RED, kGate, {0, 0, 5000});
        GateRunConfig run;
        run.m_GateWidth = width;
        run.m_GateHeight = 20000;
        static_cast<BattleActorGate*>(gate)->SetGateRunConfig(&run, nullptr);
        BattleActor* unit = scene.Put(BattleTeamType::RED, kUnit, {0, 2000, -10000});
        ActorBehaviorMgr& states = *unit->GetActorBehaviorMgr();
        // Orders the unit to z = 50000 with an empty path, runs 100 frames and returns how far it
        // got. Calling it again enters the state anew from the current position.
        const auto go = [&] {
            TList<LogicVector3> path;
            states.GetBehaviorStatu<BehaviorStatusMoving>(ActorBehaviorType::Moving)
                ->SetMoveParam(ActorMoveTargetType::TARGETTYPE_POSITION, {0, 2000, 50000}, 0, path,
                               {});
            states.OnEnterStatus(ActorBehaviorType::Moving);
            scene.Step(100);
            return unit->GetPosition().z;
        };
        EXPECT_LE(go(), 0);
        EXPECT_LE(go(), 0);  // no path leads any nearer
        EXPECT_EQ(unit->GetFaceDir(), LogicVector3::forward);
        // Killing the gate must also free its obstacles, or the next order would end in front of
        // it again.
        scene.Kill(*gate);
        EXPECT_EQ(go(), 50000);
    }
}

TEST_F(NavMeshMap, PathCorridorShiftsCornersOutward) {
    BattleActor* unit = scene.Put(BattleTeamType::RED, 20001, {-40000, 2000, 0});
    ASSERT_TRUE(unit);
    ActorPathCorridor corridor;
    corridor.OnInit(unit);
    // The unit comes from x = -40000, and its own position is not part of the path. One point
    // therefore makes a straight line with no corner to shift.
    TList<LogicVector3> path;
    path.Add({0, 2000, 0});
    corridor.InitPath(path);
    EXPECT_FALSE(corridor.IsCanOptitized());

    path.Add({0, 2000, 40000});
    corridor.InitPath(path);
    // The way runs along +x and then +z, so the outside of the turn lies towards +x and -z. A
    // shift of 4000 along that diagonal is 4000 / 1.414 = 2828 on each axis. The last point stays
    // where it is, and an index past the end gives a zero vector.
    corridor.UpdatePath(0);
    // moved one cell away from the corner, away from the inside of the turn
    EXPECT_EQ(corridor.GetRealPathPosByIndex(0), LogicVector3(2828, 2000, -2828));
    EXPECT_EQ(corridor.GetRealPathPosByIndex(1), path[1]);
    EXPECT_EQ(corridor.GetRealPathPosByIndex(2), LogicVector3());
    EXPECT_FALSE(corridor.IsNormalOppositedInCurRegion());
    // On the last point there is no further corner, and the position passed in comes back
    // unchanged.
    corridor.UpdatePath(1);
    EXPECT_EQ(corridor.GetStraightTargetPos({1, 2, 3}), LogicVector3(1, 2, 3));
}

}  // namespace
