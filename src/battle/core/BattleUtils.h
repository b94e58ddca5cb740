#pragma once

#include "battle/Names.h"
#include "engine_core/Vector.h"

/// Questions about a running battle that belong to nobody alone. Distances are measured on the
/// ground: height does not count.
class BattleUtils {
  public:
    // --- distances; without x: along the field alone ---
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
    /// None without such a legion.
    static const TList<BattleTeam*>* GetTeamListByLegionType(const Battle* battle,
                                                             LegionType legionType);
    static BattleTeam* GetTeamByPlayerID(const Battle* battle, int playerID);
    /// The first hero or wall of the players' legion, dead or alive.
    static BattleActor* GetBaseByLegionType(const Battle* battle, LegionType legionType,
                                            BattleActorType actorType);
    /// Whom an attribute that the player owns makes stronger: his wall where it defends.
    static BattleActor* GetAttrEffectTarget(ResAttrType attrType, BattleActor* hero,
                                            BattleActor* wall);

    // --- sight ---
    static bool IsPosInLegionVisual(const BattleLegion* legion, const LogicVector3& pos);
    static bool IsTargetInLegionVisual(const BattleLegion* legion, const BattleActor* target);
    static bool IsTargetInTeamVisual(const BattleTeam* team, BattleActor* target);
    static bool IsTargetInTeamVisual(const BattleTeam* team, const LogicVector3& pos);
    static bool IsHideInFog(const BattleActor* attacker, const BattleActor* target);

    // --- where a team comes back when its own base is gone ---
    /// False without a place of its own. What nobody can offer stays as it was.
    static bool GetTeamValidSpawnTransfom(const Battle* battle, BattleTeamType teamType,
                                          LogicVector3& pos, LogicVector3& dir);
    static bool GetTeamBaseValidTpTransfom(const Battle* battle, BattleTeamType teamType,
                                           LogicVector3& pos);

    // --- groups ---
    static BattleTeamGroup* GetOppTeamGroupByDistance(const Battle* battle, LegionType legionType,
                                                      const LogicVector3& center, int range);
    static BattleTeamGroup* GetOppNearestTeamGroup(const Battle* battle, LegionType legionType,
                                                   const LogicVector3& center);
    /// The zero vector when nobody lives.
    static LogicVector3 GetAVGPosition(const Battle* battle, const TList<BattleActor*>& list);
    static LogicVector3 GetNearestActorPos(const TList<BattleActor*>& list,
                                           const LogicVector3& targetPos);
    static LogicVector3 GetNearestActorPosToAVGPos(const Battle* battle,
                                                   const TList<BattleActor*>& list);

    // --- islands: one leaves them at their transfer points ---
    static void GetMapTransferInPos(const Battle* battle, const LogicVector3& start,
                                    const LogicVector3& end, LogicVector3& outPos);
    static bool GetMapTransferInOtherArea(const Battle* battle, const LogicVector3& start,
                                          const LogicVector3& end);

    // --- geometry on the ground ---
    /// 0 in a line, 1 to one side, 2 to the other.
    static int orientation(const LogicVector3& p, const LogicVector3& q, const LogicVector3& r);
    static bool onSegment(const LogicVector3& p, const LogicVector3& q, const LogicVector3& r);
    static bool SegSegIntersect(const LogicVector3& p1, const LogicVector3& q1,
                                const LogicVector3& p2, const LogicVector3& q2);
    /// A rectangle turned by `angleY`, degrees x 10000.
    static bool Line_Rect_Intersection(const LogicVector3& start, const LogicVector3& end,
                                       const LogicVector3& center, int angleY, int width,
                                       int height);
    /// A segment that lies inside the rectangle does not meet it.
    static bool Line_Rect_Intersection(const LogicVector3& start, const LogicVector3& end,
                                       const LogicVector3& center, const LogicVector3& faceTo,
                                       int width, int height);
    static bool Line_Circle_Intersection(engine::Vec2 start, engine::Vec2 end,
                                         engine::Vec2 circleCenter, float radius, engine::Vec2& i1,
                                         engine::Vec2& i2);
};
