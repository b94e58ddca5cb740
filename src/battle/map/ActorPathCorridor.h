#pragma once

// Ready for use: nothing in the game needs it yet.

#include "battle/Names.h"

/// The ground beside a leg of a way, swept sideways from the leg until something blocks it.
struct ActorPathRegion {
    bool bCanOptimized = false;
    bool bNormalOpposited = false;  ///< the way turns to one side at A and to the other at B
    LogicVector3 A;                 ///< the leg
    LogicVector3 B;
    LogicVector3 C;  ///< B, pushed aside
    LogicVector3 D;  ///< A, pushed aside

    void Clear() { bCanOptimized = bNormalOpposited = false; }
    bool PointInRegion(const LogicVector3& pt) const;
    /// Moves `p` along the leg to the far edge of the region; false when it never comes there.
    bool RaySegment(LogicVector3& p, int rayDis) const;
};

/// Lets a unit cut the corners of a way over the cells: it keeps off what the way turns around, and
/// beside a leg it may walk on in parallel. No unit of the game has one.
class ActorPathCorridor {
  public:
    void OnInit(BattleActor* actor) { m_Owner = actor; }
    void Clear();

    /// `pathList` is a way that the search over the cells has found. One of a single point is none.
    void InitPath(const TList<LogicVector3>& pathList);
    /// The unit now walks to this point of the way.
    void UpdatePath(int pathIndex);
    /// Where to walk to now.
    LogicVector3 GetStraightTargetPos(const LogicVector3& targetPos) const;

    // Ways out for a unit that is stuck
    bool FindNearstPos(LogicVector3& tPos) const;
    bool FindClosetPosPath(TList<LogicVector3>& pathList) const;
    bool FindBackPosPath(TList<LogicVector3>& pathList) const;
    // Ends of a new search
    LogicVector3 OptimizeAstarStartPos(const LogicVector3& tPos) const;
    LogicVector3 OptimizeAstarTargetPos(const LogicVector3& startPos,
                                        const LogicVector3& targetPos) const;

    bool IsCanOptitized() const { return m_bCanOptimized; }
    bool IsCurRegionCanOptimized() const { return m_CurRegion.bCanOptimized; }
    bool IsInCurRegion() const { return IsIn(m_CurRegion); }
    bool IsInNextRegion() const { return IsIn(m_NextRegion); }
    bool IsNormalOppositedInCurRegion() const { return IsOpposited(m_CurRegion); }
    bool IsNormalOppositedInNextRegion() const { return IsOpposited(m_NextRegion); }
    /// Whether the unit has passed the end of its leg.
    bool IsOverTargetSeg() const;
    /// Nowhere, past the end.
    LogicVector3 GetRealPathPosByIndex(int index) const;
    /// How well the unit keeps to the second leg: 10000 is straight on. Needs two points.
    int GetTwoPathPosDot() const;

  private:
    struct Fan;

    bool IsUsable() const { return m_bCanOptimized && m_CurRegion.bCanOptimized; }
    bool IsIn(const ActorPathRegion& region) const;
    bool IsOpposited(const ActorPathRegion& region) const;
    bool GetFan(bool isBackward, Fan& fan) const;
    void RefreshRegion(ActorPathRegion& region, int pathIndex) const;
    LogicVector3 CalPathNormalDir(const TList<LogicVector3>& pathList, int i) const;
    /// `cnt` cells along a direction.
    LogicVector3 CalVecByDirAndCnt(const LogicVector3& dir, int cnt) const;
    bool HasBlockBetween(const LogicVector3& from, const LogicVector3& to) const;
    bool CanCross(const LogicVector3& from, const LogicVector3& to) const;
    bool FindClosetCanCrossPosByDir(const LogicVector3& dir, TList<LogicVector3>& pathList) const;
    const LogicVector3& Position() const;

    BattleActor* m_Owner = nullptr;
    TList<LogicVector3> m_RealPathList;    ///< the points of the way, pushed off the corners
    TList<LogicVector3> m_NormalPathList;  ///< entry i + 1: where point i is pushed to
    ActorPathRegion m_CurRegion;
    ActorPathRegion m_NextRegion;
    bool m_bCanOptimized = false;
    int m_CurPathIndex = 0;
    LogicVector3 m_StartPos;
};
