// Queries of screens about the ground of a battle.
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleExport.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/MapAstarFind.h"
#include "battle/map/MapConfig.h"
#include "battle/map/PopulationTypes.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Monsters.h"

namespace {

// Converts the battle's units into the facades that screens may hold. It appends in the order of
// the search result, which keeps the promise about order that GetFindRangeActors() makes, and it
// does not empty the target list, so callers clear it first.
void AddFacades(const TList<BattleActor*>& actors, TList<BattleActorExport*>& facades) {
    for (const BattleActor* actor : actors) facades.Add(actor->GetBattleActorExport());
}

}  // namespace

void BattleExport::GetFindRangeActors(TList<BattleActorExport*>& resObjects,
                                      const LogicVector3& center, int range, bool enableActorRadius,
                                      int myTeamType, int teamTag) const {
    // Emptied before the check for a battle, so a list that a screen reuses holds no units of an
    // earlier search once the battle is gone.
    resObjects.Clear();
    if (!m_Battle) return;
    TList<BattleActor*> found;
    BattleMapUtils::FindMapActorsByCircle(found, m_Battle, center, range, myTeamType, teamTag,
                                          enableActorRadius);
    AddFacades(found, resObjects);
}

bool BattleExport::IsPostionCanReach(const LogicVector3& pos) const {
    return m_Battle && m_Battle->GetMapMgr()->GetCurrentMap()->IsPostionCanReach(pos);
}

// Without a battle the result is false and the three output positions keep what the caller put in
// them, so read them only after true.
bool BattleExport::CanReachPosAndDir(const LogicVector3& src, const LogicVector3& dst,
                                     LogicVector3& canReachPos, LogicVector3& dir,
                                     LogicVector3& lineEndPos) const {
    return m_Battle && m_Battle->GetMapMgr()->GetCurrentMap()->CanReachPosAndDir(
                           src, dst, canReachPos, dir, lineEndPos);
}

int BattleExport::GetMapY(const LogicVector3& pos) const {
    return m_Battle ? m_Battle->GetMapMgr()->GetCurrentMap()->GetPosY(pos) : 0;
}

bool BattleExport::GetMapPosNormal(const LogicVector3& pos, LogicVector3& normal) const {
    return m_Battle && m_Battle->GetMapMgr()->GetCurrentMap()->GetMapPosNormal(pos, normal);
}

// The conditions run from left to right: the map is not touched until a battle exists and direct
// changes are allowed. When either check fails, `_uid` is not written and must not be passed to
// RemoveObstacle().
bool BattleExport::AddObstacle(const LogicVector3& center, const LogicVector3& shapSize,
                               const LogicVector3& faceDir, uint32_t& _uid) {
    constexpr int kBox = 1;
    return m_Battle && AllowsDirectChanges(*m_Battle) &&
           m_Battle->GetMapMgr()->GetCurrentMap()->AddObstacle(center, kBox, shapSize, faceDir,
                                                               _uid);
}

void BattleExport::RemoveObstacle(uint32_t _uid) {
    if (m_Battle && AllowsDirectChanges(*m_Battle))
        m_Battle->GetMapMgr()->GetCurrentMap()->RemoveObstacle(_uid);
}

void BattleExport::FindMapActorsByCircularSingle(TList<BattleActorExport*>& resObjects,
                                                 const LogicVector3& center,
                                                 const LogicVector3& centerDir, int radius,
                                                 int angleD1, int myTeamType,
                                                 LegionType myLegionType,
                                                 SkillAtkActorType skillAtkActorType) const {
    resObjects.Clear();
    if (!m_Battle) return;
    TList<BattleActor*> found;
    BattleMapUtils::FindMapActorsByCircularSingle(found, m_Battle, center, centerDir, radius,
                                                  angleD1, myTeamType, myLegionType,
                                                  skillAtkActorType);
    AddFacades(found, resObjects);
}

// Shared access to the grid for the cell queries below. It hands on whatever the map manager
// returns, so callers test this pointer instead of m_Battle.
const MapAstarFind* BattleExport::Cells() const {
    return m_Battle ? m_Battle->GetMapMgr()->GetMapAstarFind() : nullptr;
}

bool BattleExport::GetCellIndexByPos(const LogicVector3& pos, int& cellX, int& cellZ) const {
    return Cells() && Cells()->GetCellIndexByPos(pos, cellX, cellZ);
}

LogicVector3 BattleExport::GetCellCenterPos(int cellX, int cellZ) const {
    return Cells() ? Cells()->GetCellCenterPos(cellX, cellZ) : LogicVector3();
}

// The 0 returned without a grid looks the same as a cell with no flags set. IsCanBuildBuiding()
// reads 0 as free ground, so it makes sure of a battle and a valid cell before it asks.
uint32_t BattleExport::GetCellPassFlag(int CellX, int CellZ, int chRowSize) const {
    return Cells() ? Cells()->GetCellPassFlag(CellX, CellZ, chRowSize) : 0;
}

// The fallback here is 1, unlike the 0 that GetMapY() and GetCellPassFlag() return without a
// battle.
int BattleExport::GetMapBlockId(const LogicVector3& pos) const {
    return m_Battle ? m_Battle->GetMapMgr()->GetCurrentMap()->GetBlockId(pos) : 1;
}

SlopType BattleExport::GetCellType(const LogicVector3& pos) const {
    return m_Battle ? m_Battle->GetCellType(pos) : SlopType{};
}

bool BattleExport::HasBlockBetween(const LogicVector3& start, const LogicVector3& end,
                                   int crowdSize) const {
    return m_Battle && BattleMapUtils::HasBlockBetween(m_Battle, start, end, crowdSize,
                                                       CellBlockType::StaticBlock);
}

// Compares the position with the base of each configured player, whichever side that player is on.
// The edge belongs to the base: with a radius of 5000, a distance of 5000 is refused and 5001 is
// accepted. Without a map configuration the loop does not run and the answer is true.
bool BattleExport::IsCanBuildTower(const LogicVector3& pos) const {
    const MobaPvpConfig* map = GetMobaPvpConfig();
    for (int i = 0; map && i < map->chPlayerNum; ++i) {
        const PlayerBaseRegConfig& base = map->astPlayerConfigs[i].stBaseRegConfig;
        const LogicVector3 middle{base.stPosition.X, base.stPosition.Y, base.stPosition.Z};
        if (BattleUtils::GetPositionDistance(pos, middle) <= base.iRadius) return false;
    }
    return true;
}

// Checks from the general to the particular and returns the first reason found: table row, cell
// and vision, fixed ground, units, then remaining flags. Changing the order changes which reason a
// screen gets when several apply.
SpawnBuildRetCode BattleExport::IsCanBuildBuiding(int resID, BattleTeamType teamType,
                                                  const LogicVector3& pos) const {
    const auto* row = BattleRowOf<ResMobaMonsterDescExport>(resID);
    if (!row) {
        LogUtils::LogError("IsCanBuildBuidingmobaMonsterDescisnull,id:{0}", resID);
        return SpawnBuildRetCode::BUILD_FAILED;
    }
    int x, z;
    // A team is found only if there is a battle, so the test of `team` below also covers the later
    // uses of m_Battle. Likewise `x` and `z` have no value until GetCellIndexByPos() succeeds, and
    // the function returns before using them if it fails.
    const BattleTeam* team = m_Battle ? m_Battle->GetTeam(teamType) : nullptr;
    if (!team || !GetCellIndexByPos(pos, x, z) ||
        !BattleUtils::IsPosInLegionVisual(team->GetBattleLegion(), pos))
        return SpawnBuildRetCode::BUILD_FAILED;
    const int size = row->chCrowdSize();
    // A row with a size below 1 skips the tests of flags and units, but the position still had to
    // be on the grid and in the team's vision.
    if (size < 1) return SpawnBuildRetCode::BUILD_SUCC;
    const uint32_t blockFlags = GetCellPassFlag(x, z, size);
    // Tested before the units, so fixed ground is the reported reason even if a unit stands there
    // too. The other bits are kept for the last line.
    if (blockFlags & static_cast<uint32_t>(CellBlockType::StaticBlock))
        return SpawnBuildRetCode::BUILD_STATICBLOCK;
    // The flags do not tell whose unit is in the way or whether it is a building, so the units
    // themselves are searched. The first match in team and list order decides the code.
    for (const BattleTeam* each : m_Battle->GetTeamList())
        for (const BattleActor* actor : each->GetActorList()) {
            // The team's own soldiers make room.
            const bool isFixed = actor->IsBuilding() || actor->IsStillSummoned() || each != team;
            // For example, a soldier of the asking team is skipped, its building gives
            // BUILD_BUILDBLOCK, and a soldier of another team gives BUILD_UNSELFTEAMACTORBLOCK.
            // Summoned units for which IsStillSummoned() holds count as fixed even in the asking
            // team.
            if (isFixed && BattleSpawnUtils::BlocksCell(*actor, x, z, size))
                return actor->IsBuilding() ? SpawnBuildRetCode::BUILD_BUILDBLOCK
                                           : SpawnBuildRetCode::BUILD_UNSELFTEAMACTORBLOCK;
        }
    // Any flag still set here was not explained by the units above, yet it refuses the place.
    // Success needs a value of exactly 0.
    return blockFlags ? SpawnBuildRetCode::BUILD_ACTORBLOCK : SpawnBuildRetCode::BUILD_SUCC;
}
