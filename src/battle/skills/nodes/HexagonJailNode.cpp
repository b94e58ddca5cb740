/*
 * Keeps six walls around the spot where the caster stood at the start, and tells the graph who is
 * inside and who hits a wall. OnStart builds the corners, records the units found and runs both
 * checks at once; OnFrameTick repeats each check at its own interval until the timeout. The
 * collision check compares each unit with the position and side stored in m_ActorPosInfo, and
 * skips walls marked in m_DestoryLine. A fired output can end the node, so IsEnded is tested
 * between the steps.
 */
#include "battle/skills/nodes/HexagonJailNode.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/lobby/LevelOfDetail.h"

namespace {

/// True when a wall from `p` to `q` touches the circle around `center`, seen from above.
bool IntersectSegCircle(const LogicVector3& p, const LogicVector3& q, const LogicVector3& center,
                        int radius) {
    // With t running from 0 at `p` to 1 at `q`, a*t*t + b*t + c is the squared distance to the
    // centre minus the squared radius. It is positive outside the circle, and c is its value at
    // `p`.
    const LogicVector3 segment = OnGround(q - p), from = OnGround(p - center);
    const int64_t a = LogicVector3::DotD4(segment, segment);
    const int64_t b = 2 * int64_t{LogicVector3::DotD4(from, segment)};
    const int64_t c = LogicVector3::DotD4(from, from) - MathUtils::Mul(radius, radius);
    const int64_t atEnd = a + b + c;  // like c, but for `q`: negative inside the circle
    const int64_t discriminant = b * b - 4 * a * c;
    if (discriminant < 0) return false;
    // An end on the circle, or one end outside and the other inside, is a hit.
    if (c > 0 ? atEnd <= 0 : c == 0 || atEnd >= 0) return true;
    // With both ends outside, the nearest point, at t = -b / (2a), must lie between them. From
    // (-5, 3) to (5, 3) with radius 4 around the origin, a = 100, b = -100 and c = 18: 100 is
    // within 0 to 200, a hit. From (6, 0) to (16, 0) with radius 3, b is 120: the line meets the
    // circle, but behind `p`.
    return -b >= 0 && -b <= 2 * a && ((c > 0 && atEnd > 0) || discriminant == 0);
}

}  // namespace

void HexagonJailNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TimeCounter = m_LastPassiveCheckTime = m_LastCollideCheckTime = 0;
    m_DestoryLine.fill(false);
    m_ActorPosInfo.Clear();
    m_bPlayEffect = m_bPlayAudio = false;
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (!m_SkillRuntime) {
        SetFinished();
        return LogUtils::LogError("HexagonJailNode skillruntime 不存在!!");
    }
    m_CasterActor = m_SkillRuntime->GetOwner();
    // Taken once: the walls stay here when the caster walks away.
    m_HexagonCenter = m_CasterActor.ins->GetPosition();
    BuildWalls();
    if (IsEnded()) return;
    TrackFound();
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_NEAR, m_CasterActor.ins);
    m_AvatarCustomRes = &ResourcesFor(mRunFlow->GetCasterModelSkinID());
    // Needs the resources selected above. Without a delay, the walls appear in the starting frame.
    PlayEffect();
    CheckPassive();
    CheckCollide();
}

void HexagonJailNode::BuildWalls() {
    const int radius = mTemplateData->mInnerRadius;
    const int half = radius / 2, height = MathUtils::Mul(radius, MathUtils::SinD4(600));
    const LogicVector3 corners[] = {{radius, 0, 0},  {half, 0, height},   {-half, 0, height},
                                    {-radius, 0, 0}, {-half, 0, -height}, {half, 0, -height}};
    // The corners go around the centre in order, which the wall tests rely on: wall i runs from
    // corner i to corner i + 1, and wall 5 back to corner 0. All are set before an output fires,
    // as MiddleOf also needs the next corner.
    for (int i = 0; i < kWalls; ++i) m_HexagonPointList[i] = m_HexagonCenter + corners[i];

    for (int i = 0; i < kWalls && !IsEnded(); ++i) {
        const LogicVector3 middle = MiddleOf(i);
        if (mTemplateData->mCenterVertexOutput.IsLinked()) {
            m_VarContainer.SetVar(mTemplateData->mCenterPosVarName, VarPosition::Create(middle));
            // Points outwards from the centre through this wall, and is replaced for each wall, so
            // it has to be set before the output fires.
            m_VarContainer.SetVar(VarName::skilldir, VarPosition::Create(middle - m_HexagonCenter));
            Fire(mTemplateData->mCenterVertexOutput);
        }
        if (IsEnded() || !mTemplateData->mVertexOutput.IsLinked()) continue;
        m_VarContainer.SetVar(mTemplateData->mPosVarName,
                              VarPosition::Create(m_HexagonPointList[i]));
        Fire(mTemplateData->mVertexOutput);
    }
}

LogicVector3 HexagonJailNode::MiddleOf(int wall) const {
    return (m_HexagonPointList[wall] + m_HexagonPointList[(wall + 1) % kWalls]) / 2;
}

/// Once found, a unit is tracked for as long as the node runs.
void HexagonJailNode::TrackFound() {
    m_SkillRuntime->DoSearchTarget(m_TargetList, {.phaseIndex = mTemplateData->mPhase,
                                                  .center = m_HexagonCenter,
                                                  .dir = m_SkillRuntime->GetOwner()->GetFaceDir()});
    for (BattleActor* actor : m_TargetList) {
        // A known unit keeps its entry: its stored position and side are what the next wall check
        // compares with.
        bool isKnown = false;
        for (const ActorPosInfo& info : m_ActorPosInfo) isKnown |= info.actor == actor;
        if (!isKnown)
            m_ActorPosInfo.Add({actor, actor->GetPosition(), PointInPolygon(actor->GetPosition())});
    }
}

bool HexagonJailNode::PointInPolygon(const LogicVector3& point) const {
    bool isInside = false;
    for (int i = 0, j = kWalls - 1; i < kWalls; j = i++) {
        const LogicVector3 &a = m_HexagonPointList[i], &b = m_HexagonPointList[j];
        // Counts the walls that a ray from the point towards +x crosses; an odd number means
        // inside. Skipping walls with both ends on the same side also keeps the divisor below from
        // being 0.
        if ((a.z > point.z) == (b.z > point.z)) continue;
        // For the centre itself and a radius of 40000, two walls get this far: one is crossed at x
        // = +40000 and counts, the other at -40000 does not, so the point is inside.
        const int64_t crossing = a.x + int64_t{b.x - a.x} * (point.z - a.z) / (b.z - a.z);
        if (point.x < crossing) isInside = !isInside;
    }
    return isInside;
}

void HexagonJailNode::OnFrameTick(int tick) {
    const HexagonJailNodeTemplate& t = *mTemplateData;
    m_TimeCounter += tick;
    PlayEffect();
    PlayAudio();
    if (m_TimeCounter - m_LastPassiveCheckTime >= t.mPassiveCheckInterval) {
        // Adding the interval instead of taking the current time avoids drift. With 500 ms and
        // ticks of 33, the checks come at 528 and 1023, not 528 and 1056. At most one check runs
        // per tick.
        m_LastPassiveCheckTime += t.mPassiveCheckInterval;
        CheckPassive();
    }
    if (!IsEnded() && m_TimeCounter - m_LastCollideCheckTime >= t.mCollideCheckInterval) {
        m_LastCollideCheckTime += t.mCollideCheckInterval;
        CheckCollide();
    }
    if (IsEnded() || m_TimeCounter < t.mTimeout) return;
    // Checks due in this last frame have already run. mPassiveOffOutput then fires even if the
    // caster is still inside.
    SetFinished();
    Fire(t.mOutputFinish);
    if (!IsEnded()) Fire(t.mPassiveOffOutput);
}

void HexagonJailNode::CheckPassive() {
    if (IsEnded()) return;
    // Broken walls still bound the inside, as PointInPolygon ignores m_DestoryLine. A caster that
    // no longer exists counts as outside.
    const bool isInside =
        m_CasterActor.IsVaild() && PointInPolygon(m_CasterActor.ins->GetPosition());
    Fire(isInside ? mTemplateData->mPassiveOnOutput : mTemplateData->mPassiveOffOutput);
}

void HexagonJailNode::CheckCollide() {
    // Without a linked output the whole check is skipped, so no wall breaks either.
    if (IsEnded() || !mTemplateData->mCollideOutput.IsLinked()) return;
    TrackFound();
    for (ActorPosInfo& info : m_ActorPosInfo) {
        if (!info.actor.IsVaild()) continue;
        BattleActor* actor = info.actor.ins;
        const bool isInside = PointInPolygon(actor->GetPosition());
        const int wall = FindHitWall(info, isInside);
        if (wall < 0) continue;
        // FindHitWall leaves the entry alone when it reports a wall, so it is updated here.
        info = {actor, actor->GetPosition(), isInside};
        if (actor->IsHero()) {
            // Marked at once, so units later in this loop already find the wall open. Units that
            // are not heroes leave it whole and can hit it again at the next check.
            m_DestoryLine[wall] = true;
            PlayDestoryEffect(wall);
        }
        m_VarContainer.SetVar(mTemplateData->mOutOneName, VarBattleActor::Create(actor));
        Fire(mTemplateData->mCollideOutput);
    }
}

int HexagonJailNode::FindHitWall(ActorPosInfo& last, bool isInside) const {
    BattleActor& actor = *last.actor.ins;
    const LogicVector3 position = actor.GetPosition();
    const int radius = actor.GetRadius();
    const int touched = FindWall([&](const LogicVector3& from, const LogicVector3& to) {
        return IntersectSegCircle(from, to, position, radius);
    });
    if (touched >= 0) return touched;
    // A teleport does not count as walking through a wall, but a unit that lands on one was
    // already caught by the touch test above.
    const bool hasJumped = (position - last.Pos).magnitudeD4() > mTemplateData->mIsFlashThreshold;
    // Catches a unit that was too fast to touch a wall at any check. If it went through a broken
    // wall, this returns -1 and keeps the old position and side, so the next check starts from
    // there again.
    if (last.bIsIn != isInside && !hasJumped)
        return FindWall([&](const LogicVector3& from, const LogicVector3& to) {
            return BattleUtils::SegSegIntersect(last.Pos, position, from, to);
        });
    last.Pos = position;
    last.bIsIn = isInside;
    return -1;
}

/// Returns the first unbroken wall that passes the test, starting with the last one.
template <class Test>
int HexagonJailNode::FindWall(Test test) const {
    for (int i = 0; i < kWalls; ++i) {
        // The order is 5, 0, 1, 2, 3, 4. A hero at corner 0 that touches walls 5 and 0 breaks 5
        // first, and 0 at the next check if it still touches it.
        const int wall = (i + kWalls - 1) % kWalls;
        if (!m_DestoryLine[wall] &&
            test(m_HexagonPointList[wall], m_HexagonPointList[(wall + 1) % kWalls]))
            return wall;
    }
    return -1;
}

// --- effects and sounds ---

void HexagonJailNode::PlayEffect() {
    if (m_bPlayEffect || !m_LODVisiable || m_TimeCounter < m_AvatarCustomRes->mEffectDelay) return;
    m_bPlayEffect = true;
    for (int i = 0; i < kWalls; ++i)
        m_HexagonEffectInfo[i] = ShowWall(i, m_AvatarCustomRes->mEffectPath);
}

void HexagonJailNode::PlayDestoryEffect(int wall) {
    if (m_AvatarCustomRes->mEffectPath.empty()) return;
    // The new effect takes over the slot of the old one, so OnEnd stops whichever is showing. An
    // empty mEnemyEffectPath just removes the wall from view.
    StopShowing(m_HexagonEffectInfo[wall]);
    m_HexagonEffectInfo[wall] = ShowWall(wall, m_AvatarCustomRes->mEnemyEffectPath);
}

int HexagonJailNode::ShowWall(int wall, const std::string& path) const {
    if (path.empty()) return 0;
    EffectOnPosArgs effect;
    effect.effectPath = path;
    effect.pos = MiddleOf(wall).ToFloat();
    // The direction from the centre to the wall's middle, so each wall is turned its own way.
    effect.rot = MiddleOf(wall) - m_HexagonCenter;
    effect.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    effect.lodEffectType = static_cast<LODEffectType>(mTemplateData->mEffectLodType);
    return Show(effect);
}

void HexagonJailNode::PlayAudio() {
    if (m_bPlayAudio || !m_LODVisiable || m_TimeCounter < m_AvatarCustomRes->mAudioDelay) return;
    m_bPlayAudio = true;
    m_AudioId = ShowAudio(*m_AvatarCustomRes, mTemplateData->GetOnePointNodeInfo(*this));
}

void HexagonJailNode::OnEnd() {
    for (int& effect : m_HexagonEffectInfo) StopShowing(effect);
    StopShowing(m_AudioId);
    m_ActorPosInfo.Clear();
    m_TargetList.Clear();
    BaseNode::OnEnd();
}

void HexagonJailNode::State(StateVisitor& visit) const {
    // The corners are left out, as they follow from the centre and mInnerRadius. So are the
    // handles of effects and sounds.
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_LastPassiveCheckTime", m_LastPassiveCheckTime);
    visit("m_LastCollideCheckTime", m_LastCollideCheckTime);
    visit("m_CasterActor", m_CasterActor);
    visit("m_HexagonCenter", m_HexagonCenter);
    visit("m_DestoryLine", m_DestoryLine);
    visit("m_ActorPosInfo", m_ActorPosInfo);
}

void HexagonJailNode::ActorPosInfo::State(StateVisitor& visit) const {
    visit("actor", actor);
    visit("Pos", Pos);
    visit("bIsIn", bIsIn);
}
