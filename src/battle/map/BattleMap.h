#pragma once

#include "battle/Fwd.h"
#include "battle/map/MapBaseInfo.h"

/// The ground of a battle: its cells, the rectangle that players see, and what can be reached.
class BattleMap {
  public:
    MapType mMapType{};
    MapBaseInfo mBaseInfo;
    LogicVector3 mMapLeftBm;  ///< lower left corner of the cells
    Battle* m_Battle = nullptr;
    int width = 1;
    int height = 1;
    int centerX = 0;
    int centerZ = 0;
    LogicVector3 screenLeftBm;
    LogicVector3 screenRightBm;
    LogicVector3 screenLeftTp;
    LogicVector3 screenRightTp;

    virtual ~BattleMap() = default;

    virtual void OnInit(Battle* battle) { m_Battle = battle; }
    virtual void OnUnInit();
    /// Sets the screen's rectangle. Runs twice for each battle.
    virtual void OnReadyLoadBatle();

    /// True when a wall of the navigation mesh is in between; without a mesh, a blocked cell.
    virtual bool HasObstructBetween(const LogicVector3& src, const LogicVector3& dst) const;
    virtual bool IsPostionCanReach(const LogicVector3& dst) const;
    virtual LogicVector3 GetCanReachPosition(const LogicVector3& src,
                                             const LogicVector3& dst) const;
    /// The same height everywhere. Only GetMapPosNormal() knows of slopes.
    virtual int GetPosY(const LogicVector3& pos) const { return mBaseInfo.GetPosY(pos); }
    /// Outside the cells, returns false and a vertical normal.
    virtual bool GetMapPosNormal(const LogicVector3& pos, LogicVector3& normal) const;
    /// Adds the points of the path. False, with the list unchanged, means straight to the target.
    virtual bool CalculatePath(const LogicVector3& src, const LogicVector3& des, int areaMask,
                               TList<LogicVector3>& pathList) const;
    /// True when the straight way to `dst` is free. Otherwise `canReachPos` is where a unit stops,
    /// `dir` the direction in which it can slide on along the obstacle, and `lineEndPos` the end of
    /// that slide.
    virtual bool CanReachPosAndDir(const LogicVector3& src, const LogicVector3& dst,
                                   LogicVector3& canReachPos, LogicVector3& dir,
                                   LogicVector3& lineEndPos) const;
    /// `outPos` is also an input: the far end of the search.
    virtual bool FindNearestCanReachPos(const LogicVector3& src, LogicVector3& outPos) const;
    virtual bool AddObstacle(const LogicVector3& center, int shape, const LogicVector3& shapSize,
                             const LogicVector3& faceDir, uint32_t& _uid);
    virtual void RemoveObstacle(uint32_t _uid);
    virtual NavMesh* GetNavMesh() const { return nullptr; }
    virtual NavTileCache* GetTileCache() const { return nullptr; }

    /// Null before the first cell and after the last. Past the end of a row, the next row begins.
    const MapOneCell* GetCell(const LogicVector3& pos) const;
    int GetBlockId(const LogicVector3& pos) const;
    int GetGrassId(const LogicVector3& pos) const;
    const std::vector<uint8_t>& GetGrassAreas() const { return mBaseInfo.grassIDs; }
    MapBaseInfo& GetMapBaseInfo() { return mBaseInfo; }
    int GetMapWidth() const { return width; }
    int GetMapHeight() const { return height; }
    int GetMapCellSize() const { return mBaseInfo.CellSize; }

    bool IsInScreen(const LogicVector3& pos) const;
    LogicVector3 GetScreenBoundaryPos(ScreenBoundaryPosType type) const;
    int GetScreenBoundary(ScreenBoundaryType type) const;

    virtual void State(StateVisitor& visit) const;
};

/// The map of every battle. Finds paths on a navigation mesh, if it has one. No battle of the game
/// does: CalculatePath() then finds nothing, and the other queries look for blocked cells.
class BattleNavMeshMap : public BattleMap {
  public:
    BattleNavMeshMap();
    ~BattleNavMeshMap() override;

    void OnInit(Battle* battle) override;
    void OnUnInit() override;
    /// `tileCache` is only needed for obstacles, and may be null.
    void SetNavMesh(std::unique_ptr<NavMesh> mesh, std::unique_ptr<NavTileCache> tileCache);

    bool HasObstructBetween(const LogicVector3& src, const LogicVector3& dst) const override;
    bool IsPostionCanReach(const LogicVector3& dst) const override;
    LogicVector3 GetCanReachPosition(const LogicVector3& src,
                                     const LogicVector3& dst) const override;
    bool CalculatePath(const LogicVector3& src, const LogicVector3& des, int areaMask,
                       TList<LogicVector3>& pathList) const override;
    bool CanReachPosAndDir(const LogicVector3& src, const LogicVector3& dst,
                           LogicVector3& canReachPos, LogicVector3& dir,
                           LogicVector3& lineEndPos) const override;
    bool FindNearestCanReachPos(const LogicVector3& src, LogicVector3& outPos) const override;
    bool AddObstacle(const LogicVector3& center, int shape, const LogicVector3& shapSize,
                     const LogicVector3& faceDir, uint32_t& _uid) override;
    void RemoveObstacle(uint32_t _uid) override;
    NavMesh* GetNavMesh() const override;
    NavTileCache* GetTileCache() const override;

    void State(StateVisitor& visit) const override;

  private:
    struct Navigation;

    /// Returns the polygon near a position; 0 when there is none, or no mesh.
    uint32_t FindPolyNear(const LogicVector3& pos, LogicVector3& nearest) const;
    /// Null when no ray can start at `src`.
    const NavRaycastHit* CastRay(const LogicVector3& src, const LogicVector3& dst) const;
    // Used when there is no mesh
    bool IsLineClear(const LogicVector3& src, const LogicVector3& dst, LogicVector3& end) const;
    bool GoStraight(const LogicVector3& src, const LogicVector3& dst, LogicVector3& canReachPos,
                    LogicVector3& dir, LogicVector3& lineEndPos) const;

    std::unique_ptr<Navigation> m_Navigation;
};
