/*
 * Holds the calculations that skill nodes share: reading variables, ground directions and paths,
 * trimming target lists, and meeting the edges of the screen. Ratios, weights and unit directions
 * are integers in which 10000 stands for one, and products are widened to 64 bits before they are
 * divided back. Several helpers change the list they are given, so its order and contents
 * afterwards are part of the result. ScreenRect ties its edges to the order of its corners, on
 * which its search for crossings relies.
 */
#include "battle/skills/nodes/NodeUtils.h"

#include <algorithm>

#include "base/RandomMgr.h"
#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/Battle.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/GroundTypes.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/SkillTypes.h"

// Adds a flat bonus in ms and a share of the base time. 1000 ms with a flat 200 and a ratio of
// 5000 gives 1000 + 200 + 500 = 1700. The share does not apply to the flat part. Without a caster
// or a kind, the time is unchanged.
int StretchedDuration(const RuntimeFlowBase& flow, int ms, SkillDescType kind,
                      ResSkillAttrType attribute) {
    if (!flow.GetCaster() || kind == SkillDescType::SKILL_DESCATTRTYPE_NONE) return ms;
    BattleActorAttrMgr& attributes = *flow.GetCaster()->GetActorAttrMgr();
    const int64_t ratio = attributes.GetAttr_UpMul(kind, attribute);
    return ms + attributes.GetAttr_UpAdd(kind, attribute) + static_cast<int>(ms * ratio / 10000);
}

int CasterSkillAttr(const RuntimeFlowBase& flow, SkillDescType kind, ResSkillAttrType attribute) {
    return flow.GetCaster() ? flow.GetCaster()->GetActorAttrMgr()->GetAttr(kind, attribute) : 0;
}

// Returns a reference into `resources`, which must outlive it. The target variable decides only if
// both paths are set; with just one, that one is used for units and positions alike.
const std::string& AudioPathOf(const BaseNode& node, const AvatarCustomResNodeTemplate& resources) {
    const std::string& forUnits = resources.mAudioPath;
    const std::string& forPositions = resources.mPosAudioPath;
    if (forUnits.empty()) return forPositions;
    if (forPositions.empty()) return forUnits;
    return node.GetNodeVar<VarBattleActor>(VarName::target) ? forUnits : forPositions;
}

ActorAudioArgs AudioAt(const BattleActor& actor, const std::string& path) {
    ActorAudioArgs audio;
    audio.actorExport = actor.GetBattleActorExport();
    audio.audioPath = path;
    return audio;
}

// A position takes precedence over a unit of the same name. On failure `position` keeps its value,
// and the log tells a variable without a unit from one that was not found.
bool ReadPosition(const BaseNode& node, const std::string& name, LogicVector3& position) {
    if (const auto* pos = node.GetNodeVar<VarPosition>(name)) {
        position = pos->value;
        return true;
    }
    const auto* actor = node.GetNodeVar<VarBattleActor>(name);
    if (actor && actor->value.ins) {
        position = actor->value.ins->GetPosition();
        return true;
    }
    LogUtils::LogError(actor ? "变量: {0}   actor无效" : "变量: {0}   找不到!", name);
    return false;
}

// Same precedence as ReadPosition(), but silent, for callers to whom a missing value is no error.
std::optional<LogicVector3> FindPosition(const BaseNode& node, std::string_view name) {
    if (const auto* pos = node.GetNodeVar<VarPosition>(name)) return pos->value;
    const BattleActor* actor = node.FindActor(name);
    if (!actor) return std::nullopt;
    return actor->GetPosition();
}

BattleActor* ReadActor(const BaseNode& node, const std::string& name) {
    if (BattleActor* actor = node.FindActor(name)) return actor;
    // Looked up again just to choose the message: the variable exists without a usable unit, or
    // does not exist.
    const bool isKnown = node.GetNodeVar<VarBattleActor>(name);
    LogUtils::LogError(isKnown ? "变量: {0}   无效!" : "变量: {0}   找不到!", name);
    return nullptr;
}

LogicVector3 OnGround(LogicVector3 v) {
    v.y = 0;
    return v;
}

LogicVector3 Direction(const LogicVector3& from, const LogicVector3& to) {
    // Flattened before normalizing, so that a difference in height does not shorten the direction
    // on the ground.
    LogicVector3 dir = OnGround(to - from);
    dir.NormalizeD4();
    return dir;
}

// Expects a direction of length 10000: (6000, 0, 8000) over a distance of 500 gives (300, 0, 400).
LogicVector3 Along(const LogicVector3& dir, int64_t distance) {
    return {static_cast<int>(dir.x * distance / 10000), 0,
            static_cast<int>(dir.z * distance / 10000)};
}

// Quadratic curve with `blend` from 0 at the start to 10000 at the target; `center` pulls the
// curve without lying on it. At 5000 the weights are 2500, 5000 and 2500, so x values of 0, 1000
// and 2000 for start, center and target give 1000. The height is always 0.
LogicVector3 GetBezierPos(int64_t blend, const LogicVector3& center, const LogicVector3& start,
                          const LogicVector3& target) {
    const int64_t rest = 10000 - blend;
    const int64_t w0 = rest * rest / 10000;
    const int64_t w1 = 2 * (rest * blend / 10000);
    const int64_t w2 = blend * blend / 10000;
    const auto at = [=](int s, int c, int t) {
        return static_cast<int>((s * w0 + c * w1 + t * w2) / 10000);
    };
    return {at(start.x, center.x, target.x), 0, at(start.z, center.z, target.z)};
}

// Time in ms: 3000 at a speed of 6000 takes 500. A speed below 1, or a time that rounds down to 0,
// gives 100, so callers never get a time of zero or less.
int64_t FlyTime(int64_t distance, int64_t speed) {
    const int64_t time = speed < 1 ? 0 : distance * 1000 / speed;
    return time < 1 ? 100 : time;
}

PhaseSearch CreateLineSearch(int phaseIndex, const LogicVector3& from, const LogicVector3& to) {
    return {.phaseIndex = phaseIndex,
            .center = (from + to) / 2,
            .dir = Direction(from, to),
            .param1 = (to - from).magnitudeD4()};
}

// `count` is how many more targets may be hit, and is lowered for the next call. With 3 left and 5
// targets, the first 3 stay and 0 remain. With 5 left and 3 targets, 2 remain. The order of the
// list decides who is dropped.
void ApplyPenetration(TList<BattleActor*>& targets, int& count) {
    const auto keepFirst = [&targets](int reached) {
        while (targets.Count() > std::max(reached, 0)) targets.RemoveAt(targets.Count() - 1);
    };
    // A negative count becomes a negative `reached`, which empties the list and brings the count
    // back to 0.
    const int reached = std::min(count, targets.Count());
    keepFirst(reached);
    count -= reached;
    for (int i = 0; i < targets.Count(); ++i) {
        if (targets[i]->GetActorAttrMgr()->GetAttr(ResAttrType::EN_ATTR_BLOCK_PIERCE) <= 0)
            continue;
        // The blocking target is still hit, but nothing behind it. The shortened list also ends
        // the loop.
        keepFirst(i + 1);
        count = 0;
    }
}

// The result is in `list`, in the order drawn; `chosen` is working memory and stays untouched if
// the list is short enough already. In that case no random number is drawn either. A count of 0 or
// less empties the list.
void ChooseRandom(TList<BattleActor*>& list, int count, RandomMgr& random,
                  TList<BattleActor*>& chosen) {
    if (count >= list.Count()) return;
    chosen.Clear();
    for (int i = 0; i < count; ++i) {
        const int index = random.RandomInt(0, list.Count() - 1);
        chosen.Add(list[index]);
        // Removed so that no entry is drawn twice.
        list.RemoveAt(index);
    }
    list.Clear();
    for (BattleActor* actor : chosen) list.Add(actor);
}

// Scales the tick by current over base attack speed. With a base of 100 and a current speed of 150
// the rate is 15000, and a tick of 33 becomes 49. Without a valid caster or an increase, the tick
// is returned as it is.
int AttackSpeedTick(const InstHandle<BattleActor>& caster, int tick) {
    constexpr ResAttrType kSpeed = ResAttrType::EN_ATTR_ATK_SPEED;
    if (!caster.IsVaild() || caster.ins->GetActorAttrMgr()->GetUpAttr(kSpeed) < 1) return tick;
    BattleActorAttrMgr& attributes = *caster.ins->GetActorAttrMgr();
    const int64_t rate =
        Div(int64_t{attributes.GetAttr(kSpeed)} * 10000, attributes.GetBaseAttr(kSpeed));
    return static_cast<int>(rate * tick / 10000);
}

bool AimsAtArea(const SkillRuntime& skill) {
    return skill.GeteSkillDataCopy()->GetSkillPointType() == SkillPointType::SKILLPOINTTYPE_AREA;
}

// For an area skill the variable holds the place on the ground where the target is now, and does
// not follow it. `target` must not be null in that case.
VarBase* CreateHitTargetVar(const SkillRuntime& skill, BattleActor* target) {
    if (!AimsAtArea(skill)) return VarBattleActor::Create(target);
    LogicVector3 pos = target->GetPosition();
    pos.y = BattleMapUtils::GetMapPosY(pos);
    return VarPosition::Create(pos);
}

// Damage of any other type than these two is never blocked here.
bool IsImmune(const BattleActor& actor, SkillDmgType damage) {
    return (damage == SkillDmgType::SKILLDMGTYPE_PHY && actor.IsPhyImm()) ||
           (damage == SkillDmgType::SKILLDMGTYPE_MGC && actor.IsMagicImm());
}

void ActorSet::Add(BattleActor* actor) {
    if (!Contains(actor)) m_Actors.Add(actor);
}

bool ActorSet::Contains(const BattleActor* actor) const {
    for (const auto& entry : m_Actors)
        if (entry.ins == actor && entry.IsVaild()) return true;
    return false;
}

// The returned list is refilled by the next call, so a caller must not hold on to it across calls.
const TList<BattleActor*>& ActorSet::GetExisting() {
    m_Existing.Clear();
    for (const auto& entry : m_Actors)
        if (entry.IsVaild()) m_Existing.Add(entry.ins);
    return m_Existing;
}

void ActorSet::State(StateVisitor& visit) const {
    visit("m_Actors", m_Actors);
}

ScreenRect::ScreenRect(const Battle& battle) {
    const BattleMap& map = *battle.GetMapMgr()->GetCurrentMap();
    // Counter-clockwise from the left bottom, so that edge n runs from corner n to corner n + 1
    // and the last one back to the first. Contains() relies on corners 0 and 2 being opposite.
    m_Corners = {map.GetScreenBoundaryPos(ScreenBoundaryPosType::BOUNDARY_LEFT_BOTTOM),
                 map.GetScreenBoundaryPos(ScreenBoundaryPosType::BOUNDARY_RIGHT_BOTTOM),
                 map.GetScreenBoundaryPos(ScreenBoundaryPosType::BOUNDARY_RIGHT_TOP),
                 map.GetScreenBoundaryPos(ScreenBoundaryPosType::BOUNDARY_LEFT_TOP)};
}

bool ScreenRect::Contains(const LogicVector3& position) const {
    const LogicVector3 &low = m_Corners[0], &high = m_Corners[2];
    return position.x >= low.x && position.x <= high.x && position.z >= low.z &&
           position.z <= high.z;
}

namespace {

/// Intersects two segments as seen from above, end points included.
bool FindIntersectionPoint(const LogicVector3& p0, const LogicVector3& p1, const LogicVector3& p2,
                           const LogicVector3& p3, LogicVector3& at) {
    const LogicVector3 a = p1 - p0, c = p3 - p2, h = p2 - p0;
    const auto cross = [](const LogicVector3& v, const LogicVector3& w) {
        return static_cast<int64_t>(v.x) * w.z - static_cast<int64_t>(v.z) * w.x;
    };
    // `t` and `u` are the shares of the way along the first and second segment, in
    // ten-thousandths. From (0, 0) to (1000, 0) against (250, -500) to (250, 500), in x and z, t
    // is 2500 and u is 5000, which meets at (250, 0). Parallel segments give 0 here and count as
    // not meeting, even if they overlap.
    const int64_t den = cross(a, c);
    if (den == 0) return false;
    const int64_t t = cross(h, c) * 10000 / den;
    const int64_t u = cross(h, a) * 10000 / den;
    if (t < 0 || t > 10000 || u < 0 || u > 10000) return false;
    at = p0 +
         LogicVector3(static_cast<int>(a.x * t / 10000), a.y, static_cast<int>(a.z * t / 10000));
    return true;
}

}  // namespace

// Returns the first edge met in the order of the enum, not the one nearest to `from`. This matters
// if the segment crosses the whole screen.
ScreenRect::Edge ScreenRect::FindCrossing(const LogicVector3& from, const LogicVector3& to,
                                          LogicVector3& at) const {
    for (int edge = Bottom; edge <= Left; ++edge)
        if (FindIntersectionPoint(from, to, m_Corners[edge], m_Corners[(edge + 1) % 4], at))
            return static_cast<Edge>(edge);
    return None;
}

// `except` is for a way that begins on an edge, which would otherwise be found again at its own
// starting point. The edge is passed as the first segment, so the point is computed along it and
// rounding does not move it off a straight edge.
ScreenRect::Edge ScreenRect::FindExit(const LogicVector3& from, const LogicVector3& to, Edge except,
                                      LogicVector3& at) const {
    for (int edge = Bottom; edge <= Left; ++edge)
        if (edge != except &&
            FindIntersectionPoint(m_Corners[edge], m_Corners[(edge + 1) % 4], from, to, at))
            return static_cast<Edge>(edge);
    return None;
}

// Sets the sign instead of flipping it, so a direction that already points inwards stays as it is.
// At the top, (6000, 0, 8000) becomes (6000, 0, -8000). With None nothing changes.
LogicVector3 ScreenRect::Reflect(LogicVector3 dir, Edge edge) {
    if (edge == Bottom) dir.z = std::abs(dir.z);
    if (edge == Top) dir.z = -std::abs(dir.z);
    if (edge == Left) dir.x = std::abs(dir.x);
    if (edge == Right) dir.x = -std::abs(dir.x);
    return dir;
}
