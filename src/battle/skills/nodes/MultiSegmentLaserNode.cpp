/*
 * Keeps a set of beams on the screen for a time and fires an output for the actors found on them.
 * OnStart() fixes the values and the base beams once and passes them to the display. Later hits
 * work on a second list, which is turned from the base beams, given its reflections and then
 * searched, in that order. The actors of the latest search stay in m_TargetList, from which the
 * finishing output is served too.
 */
#include "battle/skills/nodes/MultiSegmentLaserNode.h"

#include <algorithm>

#include "base/RandomMgr.h"
#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/Battle.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/lobby/LevelOfDetail.h"

void MultiSegmentLaserNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    mCurTime = m_PreHitTime = 0;
    m_TargetList.Clear();
    m_BaseLaserInfos.clear();
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (!m_SkillRuntime) {
        SetFinished();
        return LogUtils::LogError("MultiSegmentLaserNode skillRuntime is null!");
    }
    // The order counts: creating beams needs the screen, Reflect() needs the count from
    // ReadValues(), and LoadEffect() copies the finished beams and values.
    m_Screen = ScreenRect(*m_SkillRuntime->GetOwner()->GetBattle());
    ReadValues();
    if (!CreateBeams()) return SetFinished();
    m_LaserInfos = m_BaseLaserInfos;
    Reflect();
    LoadEffect();
    // Leaves m_PreHitTime at 0, so the next search still waits a full mHitInterVal.
    if (mTemplateData->mImmedWork) OnSearchTarget();
}

void MultiSegmentLaserNode::ReadValues() {
    const MultiSegmentLaserNodeTemplate& t = *mTemplateData;
    m_Duration = StretchedDuration(*mRunFlow, t.mDuration, t.mSkillDurationLabelType,
                                   t.mSkillDurationAttrType);
    // Widened before multiplying: 90 degrees per second is 900000, and over 3000 ms the product of
    // 2700000000 no longer fits an int. The result is 2700000, or 270 degrees. It uses the
    // stretched duration, so a longer laser turns further at the same speed.
    const int64_t speed = t.mBClockwise ? t.mRotSpeed : -int64_t{t.mRotSpeed};
    m_RotTotalAngle = static_cast<int>(speed * m_Duration / 1000);
    // The bonus is in ten-thousandths of the base width: 5000 with a bonus of 2000 gives 6000.
    const int64_t wider = GetAttr_UpAdd(t.mSkillWidthLabelType, t.mSkillWidthAttrType);
    m_Width = t.mWidth + static_cast<int>(wider * t.mWidth / 10000);
    // An attribute of 10000 stands for one more reflection; 25000 adds two, as the division drops
    // the rest.
    m_RefractedCount = t.mRefractedCount +
                       GetAttr_UpAdd(t.mSkillRefractedLabelType, t.mSkillRefractedAttrType) / 10000;
}

int MultiSegmentLaserNode::GetAttr_UpAdd(SkillDescType kind, ResSkillAttrType attribute) const {
    return m_SkillRuntime->GetOwner()->GetActorAttrMgr()->GetAttr_UpAdd(kind, attribute);
}

// --- beams ---

bool MultiSegmentLaserNode::CreateBeams() {
    return mTemplateData->mBSingleMode ? CreateSingleBeam() : CreateRandomBeams();
}

bool MultiSegmentLaserNode::CreateSingleBeam() {
    SegmentLaserInfo beam;
    if (!ReadPosition(*this, mTemplateData->mSingleModeInputStartName, beam.startPos) ||
        !ReadPosition(*this, mTemplateData->mSingleModeInputEndName, beam.endPos))
        return false;
    beam.startPos = OnGround(beam.startPos);
    if (!LaserBeams::ExtendBeam(m_Screen, beam, false, ScreenRect::Bottom)) return false;
    m_BaseLaserInfos.push_back(beam);
    return true;
}

/// Beams run alternately across the screen and up it.
bool MultiSegmentLaserNode::CreateRandomBeams() {
    LogicVector3 unused;
    if (!ReadPosition(*this, mTemplateData->mInputName, unused)) return false;
    // Keeps the drawn points inside the screen's edges before ExtendBeam() lengthens the beam.
    constexpr int kInside = 200;
    const LogicVector3 inside(kInside, 0, kInside);
    const LogicVector3 low = m_Screen.LeftBottom() + inside, high = m_Screen.RightTop() - inside;
    RandomMgr& random = *m_SkillRuntime->GetOwner()->GetBattle()->GetRandomMger();
    const int count =
        mTemplateData->mBaseCount +
        GetAttr_UpAdd(mTemplateData->mSkillLabelType, mTemplateData->mSkillAttrType) / 10000;
    for (int i = 0; i < count; ++i) {
        const bool isAcross = i % 2 == 0;
        const int min = isAcross ? low.z : low.x, max = isAcross ? high.z : high.x;
        // Both draws come from the battle's generator, so adding, dropping or swapping one changes
        // the results of later draws.
        const int from = random.RandomInt(min, max);
        const int to = random.RandomInt(min, max);
        SegmentLaserInfo beam;
        beam.startPos = isAcross ? LogicVector3(low.x, 0, from) : LogicVector3(from, 0, low.z);
        beam.endPos = isAcross ? LogicVector3(high.x, 0, to) : LogicVector3(to, 0, high.z);
        // Happens if the inset screen has no extent in the beam's direction. Two equal points
        // would give the beam no direction.
        if (beam.startPos == beam.endPos) beam.endPos.z += 1000;
        // One beam that fails gives up the whole node, including the beams already made, since
        // OnStart() then finishes it.
        if (!LaserBeams::ExtendBeam(m_Screen, beam, true)) return false;
        m_BaseLaserInfos.push_back(beam);
    }
    return true;
}

/// Always turns the beams from their initial positions.
void MultiSegmentLaserNode::TurnBeams() {
    if (!mTemplateData->mBRot) return;
    // Share of the duration in ten-thousandths: 500 of 2000 ms is 2500, a quarter of the total
    // angle. The clamp is for the last tick, which may pass the end, as 2010 ms would give 10050.
    // A duration below 1 counts as complete and avoids dividing by zero.
    const int64_t blend = m_Duration < 1 ? 10000 : int64_t{mCurTime} * 10000 / m_Duration;
    const int angle = MathUtils::LerpD4(0, m_RotTotalAngle,
                                        static_cast<int>(std::clamp<int64_t>(blend, 0, 10000)));
    m_LaserInfos = m_BaseLaserInfos;
    if (!LaserBeams::Turn(m_Screen, m_LaserInfos, angle)) SetFinished();
}

void MultiSegmentLaserNode::Reflect() {
    if (!mTemplateData->mBRefracted) return;
    // Without mBRot the list still holds the reflections of the previous hit, which would
    // otherwise be reflected again and pile up.
    LaserBeams::RemoveReflections(m_LaserInfos);
    LaserBeams::AddReflections(m_Screen, m_LaserInfos, m_RefractedCount,
                               !mTemplateData->mBSingleMode);
}

// --- hits ---

void MultiSegmentLaserNode::OnFrameTick(int tick) {
    mCurTime += tick;
    if (mCurTime >= m_Duration) {
        SetFinished();
        // Serves the actors of the previous search. The tick then goes on, so if the node has not
        // ended and the interval has passed, a last search follows.
        FireTargets(mTemplateData->mOutputFinish);
    }
    if (IsEnded() || mCurTime - mTemplateData->mHitInterVal < m_PreHitTime) return;
    TurnBeams();
    Reflect();
    // Takes the current time, not the time when the hit was due. With an interval of 100 and ticks
    // of 33, hits come 132 ms apart.
    m_PreHitTime = mCurTime;
    OnSearchTarget();
}

void MultiSegmentLaserNode::OnSearchTarget() {
    m_TargetList.Clear();
    for (const SegmentLaserInfo& beam : m_LaserInfos) {
        // Searches around the middle of the beam, along it, with its width and full length. A beam
        // from x 0 to x 10000 is centred on 5000.
        m_SkillRuntime->DoBulletSearch(m_TempTargetList, (beam.startPos + beam.endPos) / 2,
                                       Direction(beam.startPos, beam.endPos), m_Width,
                                       (beam.endPos - beam.startPos).magnitudeD4());
        for (BattleActor* actor : m_TempTargetList) m_TargetList.Add(actor);
    }
    FireTargets(mTemplateData->mInterValOutputFinish);
}

void MultiSegmentLaserNode::FireTargets(const SocketOutput& output) {
    // Without a variable name the started nodes could not tell which actor is meant, so nothing
    // fires.
    if (mTemplateData->mOutName.empty() || !output.IsLinked()) return;
    for (int i = 0; i < m_TargetList.Count() && !IsEnded(); ++i) {
        // Actors may have gone since the search, also through the output fired for an actor before
        // them.
        if (!m_TargetList[i].IsVaild()) continue;
        m_VarContainer.SetVar(mTemplateData->mOutName, VarBattleActor::Create(m_TargetList[i].ins));
        Fire(output);
    }
}

// --- effects and sounds ---

void MultiSegmentLaserNode::LoadEffect() {
    const MultiSegmentLaserNodeTemplate& t = *mTemplateData;
    BattleActor* caster = m_SkillRuntime->GetOwner();
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, caster);
    const auto& resources = ResourcesFor(caster->GetModelSkinID());
    const auto show = [&](const std::string& path) {
        // Leaves the id at 0, which OnEnd() passes to StopShowing() like the others.
        if (path.empty()) return 0;
        MultiSegmentLaserArgs& laser = m_Shown;
        laser.effectPath = path;
        laser.effectPlayLodType = t.mEffectPlayLodType;
        laser.rotTotalAngle = m_RotTotalAngle;
        laser.refractedCount = m_RefractedCount;
        laser.bSingleMode = t.mBSingleMode;
        laser.bRot = t.mBRot;
        laser.bRefracted = t.mBRefracted;
        // Both factors are in ten-thousandths: a width of 5000 at a scale of 20000 is shown as
        // 1.0. Hits use m_Width without the scale.
        laser.width = static_cast<float>(m_Width) / 10000 * static_cast<float>(t.mScale) / 10000;
        laser.duration = m_Duration;
        laser.laserInfos = m_LaserInfos;
        laser.baseLaserInfos = m_BaseLaserInfos;
        return Show(laser);
    };
    m_EffectID = show(resources.mEffectPath);
    m_TrailerEffectID = show(resources.mTrailerEffectPath);
    // Leaves the method, so anything that does not depend on the sound belongs above this line.
    if (resources.mAudioPath.empty()) return;
    ActorAudioArgs audio;
    audio.actorExport = caster->GetBattleActorExport();
    audio.audioPath = resources.mAudioPath;
    audio.isStopAudioOnEnd = resources.mIsStopAudioOnEnd;
    m_AudioID = Show(audio);
}

void MultiSegmentLaserNode::OnEnd() {
    StopShowing(m_EffectID);
    StopShowing(m_TrailerEffectID);
    StopShowing(m_AudioID);
    BaseNode::OnEnd();
}

// m_LaserInfos is left out, as it is derived from the base beams and the values visited here.
void MultiSegmentLaserNode::State(StateVisitor& visit) const {
    for (const SegmentLaserInfo& beam : m_BaseLaserInfos) {
        visit("startPos", beam.startPos);
        visit("endPos", beam.endPos);
    }
    visit("mCurTime", mCurTime);
    visit("m_PreHitTime", m_PreHitTime);
    visit("m_Duration", m_Duration);
    visit("m_Width", m_Width);
    visit("m_RefractedCount", m_RefractedCount);
    visit("m_RotTotalAngle", m_RotTotalAngle);
    visit("m_TargetList", m_TargetList);
}
