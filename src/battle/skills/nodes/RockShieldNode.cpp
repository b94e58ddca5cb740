/*
 * Looks for units around points that circle the caster, and hands on each unit found at most once
 * per check. No rock has a stored position: GetRockPos derives it from the timer, the start angle
 * and the centre, which CheckCollide refreshes from the caster. OnStart gives the caster up to two
 * buffs, and the ticks take each away after its own share of the timeout.
 */
#include "battle/skills/nodes/RockShieldNode.h"

#include "base/QuaternionD4.h"
#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/BuffParams.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"

using MOBA::QuaternionD4;

void RockShieldNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TimeCounter = m_LastCollideCheckTime = 0;
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (!m_SkillRuntime) {
        SetFinished();
        return LogUtils::LogError("RockShieldNode skillruntime 不存在!!");
    }
    m_CasterActor = m_SkillRuntime->GetOwner();
    m_RockShieldCenter = m_CasterActor.ins->GetPosition();
    AttachBuff(mTemplateData->mBuffId);
    AttachBuff(mTemplateData->mBuffId2);
    // The node may have ended while the buffs were attached. No effect is started then.
    if (IsEnded()) return;
    m_StartAngle = StartAngle();
    PlayEffect();
}

void RockShieldNode::AttachBuff(int buffId) const {
    // An id below 1 stands for no buff.
    if (buffId < 1) return;
    BattleActor* caster = m_CasterActor.ins;
    caster->GetBuffMgr()->AttachBuff(
        {.normalBuffId = buffId, .heroBuffId = buffId, .giver = caster});
}

/// Returns the angle of the first rock: the caster's facing.
int RockShieldNode::StartAngle() const {
    const LogicVector3 facing = m_CasterActor.ins->GetFaceDir();
    // This angle has no sign, so the cross product below tells left from right. A caster that
    // faces exactly backwards gets -180, which is the same point on the ring as 180.
    const int angle =
        QuaternionD4::AngularDistance(QuaternionD4::DefaultDir.getRotationTo(LogicVector3::forward),
                                      QuaternionD4::DefaultDir.getRotationTo(facing));
    return LogicVector3::CrossD4(LogicVector3::forward, facing).y <= 0 ? -angle : angle;
}

LogicVector3 RockShieldNode::GetRockPos(int rock) const {
    const int64_t radius = mTemplateData->mRadius;
    // With a radius of 20000 and a linear speed of 40000 this is 20000, or 2 radians per second.
    // After 500 ms the next line gives 10000 * 1800 / 31415 = 572, in tenths of a degree.
    const int64_t speed = Div(int64_t{mTemplateData->mLinearSpeed} * 10000, radius);  // 1e-4 rad/s
    const int64_t turned = m_TimeCounter * speed / 1000 * 1800 / 31415;
    // Four rocks stand 900 tenths apart. Rock 1 with a start angle of -90 and 572 turned is at 900
    // - 900 + 572 = 572. Both callers loop up to mNum, so the division is never reached with 0
    // rocks.
    const auto angle =
        static_cast<int>((rock * (3600 / mTemplateData->mNum) + m_StartAngle * 10 + turned) % 3600);
    return OnGround(m_RockShieldCenter) +
           Along({MathUtils::SinD4(angle), 0, MathUtils::CosD4(angle)}, radius);
}

void RockShieldNode::OnFrameTick(int tick) {
    const RockShieldNodeTemplate& t = *mTemplateData;
    m_TimeCounter += tick;
    if (m_TimeCounter - m_LastCollideCheckTime >= t.mCollideCheckInterval) CheckCollide();
    if (IsEnded()) return;
    // Runs before the timeout test, so a ratio of 10000 still takes effect in the last tick. With
    // a timeout of 8000, a ratio of 5000 removes the buff from 4000 ms on, and 0 removes it at the
    // first tick.
    RemoveBuffAfter(t.mBuffTimeout, t.mBuffId);
    RemoveBuffAfter(t.mBuffTimeout2, t.mBuffId2);
    if (IsEnded() || m_TimeCounter < t.mTimeout) return;
    SetFinished();
    Fire(t.mOutputFinish);
}

void RockShieldNode::RemoveBuffAfter(int ratio, int buffId) const {
    if (buffId > 0 && m_CasterActor.IsVaild() &&
        m_TimeCounter >= MathUtils::Mul(mTemplateData->mTimeout, ratio))
        m_CasterActor.ins->GetBuffMgr()->RemoveBuffByBuffID(buffId);
}

void RockShieldNode::CheckCollide() {
    m_LastCollideCheckTime = m_TimeCounter;
    m_CacheActorList.Clear();
    // Without the caster, the rocks go on circling the place where it was last seen.
    if (m_CasterActor.IsVaild()) m_RockShieldCenter = m_CasterActor.ins->GetPosition();
    for (int i = 0; i < mTemplateData->mNum; ++i) {
        m_SkillRuntime->DoSearchTarget(
            m_TargetList,
            {.phaseIndex = mTemplateData->mPhase, .center = GetRockPos(i), .dir = {}});
        // A unit near two rocks is kept once. The output fires only after all rocks have searched,
        // so its effects can't change what a later rock finds.
        for (BattleActor* actor : m_TargetList)
            if (!m_CacheActorList.Contains(actor)) m_CacheActorList.Add(actor);
    }
    FireEach(m_CacheActorList, mTemplateData->mOutOneName, mTemplateData->mOutputOne);
}

/// The display moves the rocks itself.
void RockShieldNode::PlayEffect() {
    RockShieldArgs rocks;
    rocks.pointEffectPath = ResourcesFor(mRunFlow->GetCasterModelSkinID()).mEffectPath;
    if (!m_LODVisiable || rocks.pointEffectPath.empty()) return;
    rocks.actorExport = m_CasterActor.ins->GetBattleActorExport();
    for (int i = 0; i < mTemplateData->mNum; ++i) {
        LogicVector3 position = GetRockPos(i);
        // Only the display gets the map's height; the searches use the position as GetRockPos
        // returns it.
        position.y = BattleMapUtils::GetMapPosY(position);
        rocks.movPoints.push_back(position);
    }
    rocks.mRadius = mTemplateData->mRadius;
    rocks.mLinearSpeed = mTemplateData->mLinearSpeed;
    rocks.mYHight = mTemplateData->mYHight;
    rocks.mStartAngle = m_StartAngle;
    rocks.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    m_EffectID = Show(rocks);
}

void RockShieldNode::OnEnd() {
    StopShowing(m_EffectID);
    // Both lists hold plain pointers to units, which must not be kept after the node ends.
    m_TargetList.Clear();
    m_CacheActorList.Clear();
    BaseNode::OnEnd();
}

void RockShieldNode::State(StateVisitor& visit) const {
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_LastCollideCheckTime", m_LastCollideCheckTime);
    visit("m_CasterActor", m_CasterActor);
    visit("m_RockShieldCenter", m_RockShieldCenter);
    visit("m_StartAngle", m_StartAngle);
}
