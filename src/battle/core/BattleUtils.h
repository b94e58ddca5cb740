#pragma once

#include "battle/Fwd.h"
#include "engine_core/Vector.h"

/// Queries about a running battle that belong to no single class. Distances are measured on the
/// ground: height does not count.
class BattleUtils {
  public:
    // --- distances; with `ignoreX` only along the field ---
    static int GetPositionDistance(const LogicVector3& self, const LogicVector3& target,
                                   bool ignoreX = false);
    static int64_t GetPositionDistanceSq(const LogicVector3& self, const LogicVector3& target,
                                         bool ignoreX = false);
    static int GetBattleActorDistance(const BattleActor* actor, const BattleActor* target,
                                      bool ignoreX = false);
    static int GetBattleActorDistance(const BattleActor* actor, const LogicVector3& targetPos);
    static int64_t GetBattleActorDistanceSq(const BattleActor* actor, const BattleActor* target,
                                            bool ignoreX = false);

    // --- teams ---
    /// Returns null when there is no such legion.
    static const TList<BattleTeam*>* GetTeamListByLegionType(const Battle* battle,
                                                             LegionType legionType);
    static BattleTeam* GetTeamByPlayerID(const Battle* battle, int playerID);
    /// Returns the first hero or wall of the players' legion, dead or alive. Ignores `legionType`.
    static BattleActor* GetBaseByLegionType(const Battle* battle, LegionType legionType,
                                            BattleActorType actorType);
    /// Returns the unit that a player's attribute strengthens: the wall for defence, else the hero.
    static BattleActor* GetAttrEffectTarget(ResAttrType attrType, BattleActor* hero,
                                            BattleActor* wall);

    // --- sight ---
    static bool IsPosInLegionVisual(const BattleLegion* legion, const LogicVector3& pos);
    static bool IsTargetInLegionVisual(const BattleLegion* legion, const BattleActor* target);
    static bool IsTargetInTeamVisual(const BattleTeam* team, BattleActor* target);
    static bool IsTargetInTeamVisual(const BattleTeam* team, const LogicVector3& pos);
    /// True when fog may hide effects between the two. False for attacks on the viewer's legion,
    /// and between legions that are not neutral. For displays only: viewers differ by device.
    static bool IsHideInFog(const BattleActor* attacker, const BattleActor* target);

    // --- where a team revives when its own base is gone ---
    /// False when the map has no position for the team. Outputs stay as they are when no base is
    /// left.
    static bool GetTeamValidSpawnTransfom(const Battle* battle, BattleTeamType teamType,
                                          LogicVector3& pos, LogicVector3& dir);
    static bool GetTeamBaseValidTpTransfom(const Battle* battle, BattleTeamType teamType,
                                           LogicVector3& pos);

    // --- groups ---
    static BattleTeamGroup* GetOppTeamGroupByDistance(const Battle* battle, LegionType legionType,
                                                      const LogicVector3& center, int range);
    static BattleTeamGroup* GetOppNearestTeamGroup(const Battle* battle, LegionType legionType,
                                                   const LogicVector3& center);
    /// Returns the zero vector when no unit is alive.
    static LogicVector3 GetAVGPosition(const Battle* battle, const TList<BattleActor*>& list);
    static LogicVector3 GetNearestActorPos(const TList<BattleActor*>& list,
                                           const LogicVector3& targetPos);
    static LogicVector3 GetNearestActorPosToAVGPos(const Battle* battle,
                                                   const TList<BattleActor*>& list);

    // --- areas of the map, connected by transfer points ---
    static void GetMapTransferInPos(const Battle* battle, const LogicVector3& start,
                                    const LogicVector3& end, LogicVector3& outPos);
    static bool GetMapTransferInOtherArea(const Battle* battle, const LogicVector3& start,
                                          const LogicVector3& end);

    // --- geometry on the ground ---
    /// Returns 0 for points in a line, 1 for a turn to one side, 2 for a turn to the other.
    static int orientation(const LogicVector3& p, const LogicVector3& q, const LogicVector3& r);
    static bool onSegment(const LogicVector3& p, const LogicVector3& q, const LogicVector3& r);
    static bool SegSegIntersect(const LogicVector3& p1, const LogicVector3& q1,
                                const LogicVector3& p2, const LogicVector3& q2);
    /// True for a segment that ends in the rectangle, or crosses the axis along its width, even
    /// outside of it. The rectangle is rotated by `angleY` (degrees * 10000).
    static bool Line_Rect_Intersection(const LogicVector3& start, const LogicVector3& end,
                                       const LogicVector3& center, int angleY, int width,
                                       int height);
    /// False for a segment that lies entirely inside the rectangle.
    static bool Line_Rect_Intersection(const LogicVector3& start, const LogicVector3& end,
                                       const LogicVector3& center, const LogicVector3& faceTo,
                                       int width, int height);
    static bool Line_Circle_Intersection(engine::Vec2 start, engine::Vec2 end,
                                         engine::Vec2 circleCenter, float radius, engine::Vec2& i1,
                                         engine::Vec2& i2);
};
