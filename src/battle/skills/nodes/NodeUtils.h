#pragma once

#include <array>
#include <string>

#include "battle/skills/flow/BaseNode.h"
#include "battle/skills/phases/PhaseSearch.h"

struct ActorAudioArgs;

// What several kinds of nodes do alike.

constexpr int kFrame = 100;  // ms

/// A duration, lengthened by an attribute of the caster's skills of one kind.
int StretchedDuration(const RuntimeFlowBase& flow, int ms, SkillDescType kind,
                      ResSkillAttrType attribute);
/// That attribute itself; 0 without a caster.
int CasterSkillAttr(const RuntimeFlowBase& flow, SkillDescType kind, ResSkillAttrType attribute);

/// The sound for a unit, or the one for a place when the node aims at none; empty for none.
const std::string& AudioPathOf(const BaseNode& node, const AvatarCustomResNodeTemplate& resources);

/// A sound at a unit, which plays to its end even when its command is stopped.
ActorAudioArgs AudioAt(const BattleActor& actor, const std::string& path);

/// Where the unit or place of a variable is. False, with a line in the log, when there is neither.
bool ReadPosition(const BaseNode& node, const std::string& name, LogicVector3& position);
/// The unit of a variable; null, with a line in the log, when there is none.
BattleActor* ReadActor(const BaseNode& node, const std::string& name);

LogicVector3 OnGround(LogicVector3 v);
/// Along the ground; no direction between places that are above each other.
LogicVector3 Direction(const LogicVector3& from, const LogicVector3& to);
/// So far into a direction, along the ground.
LogicVector3 Along(const LogicVector3& dir, int64_t distance);
/// Between `start` and `target` on a curve that `center` draws to its side; `blend` from 0 to
/// 10000.
LogicVector3 GetBezierPos(int64_t blend, const LogicVector3& center, const LogicVector3& start,
                          const LogicVector3& target);
/// ms; a frame where there is no speed or hardly a way.
int64_t FlyTime(int64_t distance, int64_t speed);

/// What a shot meets that flew from one place to the other: a rectangle becomes that long.
PhaseSearch AlongStretch(int phaseIndex, const LogicVector3& from, const LogicVector3& to);
/// Keeps only those in the list whom a shot still reaches, and takes them off its count.
void KeepReached(TList<BattleActor*>& targets, int& count);

/// Keeps `count` by chance, in the order in which they are drawn. `chosen` is scratch.
void Choose(TList<BattleActor*>& list, int count, RandomMgr& random, TList<BattleActor*>& chosen);

/// A frame's ms as the caster lives them: more when something speeds up his attacks.
int AttackSpeedTick(const InstHandle<BattleActor>& caster, int tick);

/// Whether the cast is aimed at an area and not at a unit.
bool AimsAtArea(const SkillRuntime& skill);
/// Whom a strike hands on: the unit, or for casts at an area the place on the ground where it is.
VarBase* CreateStruckVar(const SkillRuntime& skill, BattleActor* target);
bool IsImmune(const BattleActor& actor, SkillDmgType damage);

/// Units that a node remembers from frame to frame. Those whose life is over count no more.
class ActorMemory {
  public:
    void Add(BattleActor* actor);
    bool Contains(const BattleActor* actor) const;
    void Clear() { m_Actors.Clear(); }
    /// Valid until the next call.
    const TList<BattleActor*>& GetLiving();
    void State(StateVisitor& visit) const;

  private:
    TList<InstHandle<BattleActor>> m_Actors;
    TList<BattleActor*> m_Living;
};

/// The part of the field that the screen shows, as the battle's map knows it.
class ScreenRect {
  public:
    enum Edge { None = -1, Bottom, Right, Top, Left };

    ScreenRect() = default;
    explicit ScreenRect(const Battle& battle);

    const LogicVector3& LeftBottom() const { return m_Corners[0]; }
    const LogicVector3& RightTop() const { return m_Corners[2]; }
    bool Contains(const LogicVector3& position) const;
    /// The first edge, in their order, that the way from `from` to `to` crosses, and where.
    Edge FindCrossing(const LogicVector3& from, const LogicVector3& to, LogicVector3& at) const;
    /// The same, measured along the edge and not along the way, so that `at` lies on the edge.
    Edge FindExit(const LogicVector3& from, const LogicVector3& to, Edge except,
                  LogicVector3& at) const;
    /// The direction in which whatever hits this edge bounces back.
    static LogicVector3 Reflect(LogicVector3 dir, Edge edge);

  private:
    std::array<LogicVector3, 4> m_Corners;  // left bottom, right bottom, right top, left top
};
