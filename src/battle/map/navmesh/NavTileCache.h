#pragma once

#include "battle/map/navmesh/NavTileCacheBuilder.h"

namespace MOBA {

class StateVisitor;

enum class ObstacleShape : int {
    NAV_OBSSHAPE_RECT = 0,      ///< a square along the axes; `size.x` is its side
    NAV_OBSSHAPE_BOX = 1,       ///< `size.x` across `faceDir`, `size.z` along it
    NAV_OBSSHAPE_CYLINDER = 2,  ///< `size.x` is its diameter
};

struct NavTileCacheParams {
    LogicVector3 orig;  ///< corner of tile (0, 0)
    int cs = 0;         ///< size of a cell
    int ch = 0;         ///< height of a step
    int width = 0;      ///< cells of a tile along x
    int height = 0;     ///< and along z
    int walkableHeight = 0;
    int walkableRadius = 0;
    int walkableClimb = 0;
    int maxSimplificationError = 0;  ///< 10000: one cell
    int maxTiles = 0;
    int maxObstacles = 0;  ///< up to 65536
};

/// A temporary obstacle.
struct NavTileCacheObstacle {
    ObstacleShape shape{};
    LogicVector3 center;  ///< middle of the bottom
    LogicVector3 size;    ///< y is the height
    LogicVector3 faceDir;
};

/// Keeps the ground that a navigation mesh was built from, so that obstacles can be added and
/// removed. The tiles that an obstacle touches are rebuilt at once.
class NavTileCache {
  public:
    /// `mesh` must outlive this.
    NavTileCache(const NavTileCacheParams& params, NavMesh& mesh);

    /// Adds a tile's ground and builds its part of the mesh. Fails when there is no room for it.
    NavStatus AddLayer(NavTileCacheLayer layer);
    /// Fails when there are too many obstacles.
    NavStatus AddObstacle(ObstacleShape shape, const LogicVector3& center, const LogicVector3& size,
                          const LogicVector3& faceDir, uint32_t& ref);
    /// Ignores an obstacle that is already gone.
    NavStatus RemoveObstacle(uint32_t ref);

    void State(StateVisitor& visit) const;

  private:
    static constexpr size_t kMaxTouchedTiles = 16;  ///< most tiles that one obstacle changes

    struct Slot {
        NavTileCacheObstacle obstacle;
        std::vector<size_t> touched;  ///< tiles
        uint16_t salt = 1;
        bool isUsed = false;
    };

    void getObstacleBounds(const NavTileCacheObstacle& ob, LogicVector3& bmin,
                           LogicVector3& bmax) const;
    void calcTightTileBounds(const NavTileCacheLayerHeader& header, LogicVector3& bmin,
                             LogicVector3& bmax) const;
    std::vector<size_t> queryTiles(const LogicVector3& bmin, const LogicVector3& bmax) const;
    void Rebuild(const std::vector<size_t>& tiles);
    NavStatus buildNavMeshTile(size_t tile);
    void MarkArea(NavTileCacheLayer& layer, const NavTileCacheObstacle& ob) const;

    NavTileCacheParams m_params;
    NavMesh& m_Navmesh;
    std::vector<NavTileCacheLayer> m_tiles;
    std::vector<Slot> m_obstacles;
    std::vector<uint16_t> m_FreeObstacles;  ///< the last one is the next to be used
};

}  // namespace MOBA
