#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "battle/skills/flow/BaseNode.h"
#include "battle/skills/phases/PhaseSearch.h"

struct ActorAudioArgs;

// Helpers shared by several kinds of nodes.

constexpr int kFrame = 100;  // ms

/// Returns a duration, lengthened by an attribute of the caster's skills of one kind.
int StretchedDuration(const RuntimeFlowBase& flow, int ms, SkillDescType kind,
                      ResSkillAttrType attribute);
/// Returns the attribute itself; 0 without a caster.
int CasterSkillAttr(const RuntimeFlowBase& flow, SkillDescType kind, ResSkillAttrType attribute);

/// Returns the skin's sound for units or for positions, depending on the target. If the skin has
/// only one of them, returns that one.
const std::string& AudioPathOf(const BaseNode& node, const AvatarCustomResNodeTemplate& resources);

/// Returns a sound at a unit, which plays to its end even when its command is stopped.
ActorAudioArgs AudioAt(const BattleActor& actor, const std::string& path);

/// Reads a position from a variable that holds a position or a unit. Logs an error and returns
/// false when it holds neither.
bool ReadPosition(const BaseNode& node, const std::string& name, LogicVector3& position);
/// Returns the position in a variable, or that of its unit. Empty when there is neither, or
/// when the unit no longer exists.
std::optional<LogicVector3> FindPosition(const BaseNode& node, std::string_view name);
/// Returns the unit of a variable. Logs an error and returns null when there is none.
BattleActor* ReadActor(const BaseNode& node, const std::string& name);

LogicVector3 OnGround(LogicVector3 v);
/// Returns the direction along the ground; zero when one position is directly above the other.
LogicVector3 Direction(const LogicVector3& from, const LogicVector3& to);
/// Returns a vector of this length and direction, along the ground.
LogicVector3 Along(const LogicVector3& dir, int64_t distance);
/// Returns a point on the Bezier curve from `start` to `target` with control point `center`.
/// `blend` runs from 0 to 10000.
LogicVector3 GetBezierPos(int64_t blend, const LogicVector3& center, const LogicVector3& start,
                          const LogicVector3& target);
/// Returns the flight time in ms; one frame when there is no speed or hardly any distance.
int64_t FlyTime(int64_t distance, int64_t speed);

/// Returns a search for the units between two positions: a rectangular area becomes that long.
PhaseSearch CreateLineSearch(int phaseIndex, const LogicVector3& from, const LogicVector3& to);
/// Removes units that a piercing shot no longer reaches, and updates `count`, its pierces left.
void ApplyPenetration(TList<BattleActor*>& targets, int& count);

/// Keeps `count` random units, in the order in which they are drawn. `chosen` is scratch space.
void ChooseRandom(TList<BattleActor*>& list, int count, RandomMgr& random,
                  TList<BattleActor*>& chosen);

/// Returns the frame's ms scaled by the caster's attack speed, if that has been raised.
int AttackSpeedTick(const InstHandle<BattleActor>& caster, int tick);

/// True when the cast targets an area instead of a unit.
bool AimsAtArea(const SkillRuntime& skill);
/// Returns a variable with the unit that was hit or, for casts at an area, its position on the
/// ground.
VarBase* CreateHitTargetVar(const SkillRuntime& skill, BattleActor* target);
bool IsImmune(const BattleActor& actor, SkillDmgType damage);

/// Units that a node remembers across frames. Units that no longer exist are ignored.
class ActorSet {
  public:
    void Add(BattleActor* actor);
    bool Contains(const BattleActor* actor) const;
    void Clear() { m_Actors.Clear(); }
    /// Returns the units, including dead ones. The list is valid until the next call.
    const TList<BattleActor*>& GetExisting();
    void State(StateVisitor& visit) const;

  private:
    TList<InstHandle<BattleActor>> m_Actors;
    TList<BattleActor*> m_Existing;
};

/// The part of the field that is visible on the screen, as defined by the battle's map.
class ScreenRect {
  public:
    enum Edge { None = -1, Bottom, Right, Top, Left };

    ScreenRect() = default;
    explicit ScreenRect(const Battle& battle);

    const LogicVector3& LeftBottom() const { return m_Corners[0]; }
    const LogicVector3& RightTop() const { return m_Corners[2]; }
    bool Contains(const LogicVector3& position) const;
    /// Returns the first edge, in enum order, that the path crosses. `at` is the crossing point.
    Edge FindCrossing(const LogicVector3& from, const LogicVector3& to, LogicVector3& at) const;
    /// The same, without the edge `except`. `at` is computed along the edge, not along the path, so
    /// it lies exactly on the edge.
    Edge FindExit(const LogicVector3& from, const LogicVector3& to, Edge except,
                  LogicVector3& at) const;
    /// Returns the direction after bouncing off an edge.
    static LogicVector3 Reflect(LogicVector3 dir, Edge edge);

  private:
    std::array<LogicVector3, 4> m_Corners;  // left bottom, right bottom, right top, left top
};
