#pragma once

// Not used yet.

#include <optional>

#include "battle/Fwd.h"

/// The area beside a path segment, extended sideways until something blocks it.
struct ActorPathRegion {
    bool bCanOptimized = false;
    bool bNormalOpposited = false;  ///< the path turns to one side at A and to the other at B
    LogicVector3 A;                 ///< start and end of the segment
    LogicVector3 B;
    LogicVector3 C;  ///< B, moved sideways
    LogicVector3 D;  ///< A, moved sideways

    void Clear() { bCanOptimized = bNormalOpposited = false; }
    bool PointInRegion(const LogicVector3& pt) const;
    /// Moves `p` along the segment to the far edge of the area; false when it never gets there.
    bool RaySegment(LogicVector3& p, int rayDis) const;
};

/// Lets a unit cut the corners of a path over the cells: it keeps away from what the path turns
/// around, and may walk parallel to a segment.
class ActorPathCorridor {
  public:
    void OnInit(BattleActor* actor) { m_Owner = actor; }
    void Clear();

    /// `pathList` is the result of a search over the cells. A single point is ignored.
    void InitPath(const TList<LogicVector3>& pathList);
    /// Call it when the unit starts to walk to this point of the path.
    void UpdatePath(int pathIndex);
    /// Returns where to walk now.
    LogicVector3 GetStraightTargetPos(const LogicVector3& targetPos) const;

    // Escapes for a unit that is stuck
    bool FindNearstPos(LogicVector3& tPos) const;
    bool FindClosetPosPath(TList<LogicVector3>& pathList) const;
    bool FindBackPosPath(TList<LogicVector3>& pathList) const;
    // Start and end of a new search
    LogicVector3 OptimizeAstarStartPos(const LogicVector3& tPos) const;
    LogicVector3 OptimizeAstarTargetPos(const LogicVector3& startPos,
                                        const LogicVector3& targetPos) const;

    bool IsCanOptitized() const { return m_bCanOptimized; }
    bool IsCurRegionCanOptimized() const { return m_CurRegion.bCanOptimized; }
    bool IsInCurRegion() const { return IsIn(m_CurRegion); }
    bool IsInNextRegion() const { return IsIn(m_NextRegion); }
    bool IsNormalOppositedInCurRegion() const { return IsOpposited(m_CurRegion); }
    bool IsNormalOppositedInNextRegion() const { return IsOpposited(m_NextRegion); }
    /// True when the unit has passed the end of its segment.
    bool IsOverTargetSeg() const;
    /// Returns the zero vector past the end.
    LogicVector3 GetRealPathPosByIndex(int index) const;
    /// Returns how well the unit follows the second segment: 10000 is exactly. Needs two points.
    int GetTwoPathPosDot() const;

  private:
    struct Fan;

    bool IsUsable() const { return m_bCanOptimized && m_CurRegion.bCanOptimized; }
    bool IsIn(const ActorPathRegion& region) const;
    bool IsOpposited(const ActorPathRegion& region) const;
    std::optional<Fan> GetFan(bool isBackward) const;
    void RefreshRegion(ActorPathRegion& region, int pathIndex) const;
    LogicVector3 CalPathNormalDir(const TList<LogicVector3>& pathList, int i) const;
    /// Returns a vector of `cnt` cells along a direction.
    LogicVector3 CalVecByDirAndCnt(const LogicVector3& dir, int cnt) const;
    bool HasBlockBetween(const LogicVector3& from, const LogicVector3& to) const;
    bool CanCross(const LogicVector3& from, const LogicVector3& to) const;
    bool FindClosetCanCrossPosByDir(const LogicVector3& dir, TList<LogicVector3>& pathList) const;
    const LogicVector3& Position() const;

    BattleActor* m_Owner = nullptr;
    TList<LogicVector3> m_RealPathList;    ///< the points of the path, moved away from corners
    TList<LogicVector3> m_NormalPathList;  ///< entry i + 1: the direction that point i is moved in
    ActorPathRegion m_CurRegion;
    ActorPathRegion m_NextRegion;
    bool m_bCanOptimized = false;
    int m_CurPathIndex = 0;
    LogicVector3 m_StartPos;
};
