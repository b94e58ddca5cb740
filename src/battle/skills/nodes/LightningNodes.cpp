/*
 * Runs two lightning nodes. LightingBoltNode sends bolts out from one point, moves their tips by
 * elapsed time and searches for enemies at intervals, around the tips or along the links between
 * them; Report() then filters out units already reported and fires the output. LightningNode
 * strikes a single target at its start and afterwards just waits for the flight time or the
 * timeout. Both hand their units to the flow through a variable that is set right before the
 * output fires.
 */
#include "battle/skills/nodes/LightningNodes.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillTypes.h"
#include "tables/lobby/LevelOfDetail.h"

// --- LightingBoltNode ---

void LightingBoltNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_Bolts.Clear();
    m_MaxTotalTime = m_TimeTicker = m_LastCheckHitTime = 0;
    m_StartPoint = {};
    m_LineHitActorList.Clear();
    m_BoltHitActorList.Clear();
    const auto* position = GetNodeVar<VarPosition>(mTemplateData->m_InParam);
    const BattleActor* actor = FindActor(mTemplateData->m_InParam);
    // A position takes precedence over a unit. With neither, there are no bolts and m_MaxTotalTime
    // stays 0, so the tick after the first one finishes the node.
    if (position) {
        m_StartPoint = position->value;
        AddBolts(LogicVector3::forward);
    } else if (actor) {
        m_StartPoint = actor->GetPosition();
        AddBolts(actor->GetFaceDir());
    } else {
        LogUtils::LogError("LightingBoltNode inParam is null .");
    }
}

// Directions and lengths are paired by index, and surplus entries in the longer list are ignored.
// Each angle is measured from the facing, not from the previous bolt. The slowest bolt sets the
// node's running time.
void LightingBoltNode::AddBolts(const LogicVector3& faceDir) {
    const auto &dirs = mTemplateData->mBoltDirList, &lengths = mTemplateData->mBoltDirLen;
    for (int i = 0; i < std::min(dirs.Count(), lengths.Count()); ++i) {
        LogicVector3 dir = Direction({}, faceDir);
        dir.Rotate(dirs[i]);
        const LogicVector3 offset = Along(dir, lengths[i]);
        const int64_t time = FlyTime(offset.magnitudeD4(), mTemplateData->m_BoltSpeed);
        m_Bolts.Add({m_StartPoint + offset, m_StartPoint, time});
        m_MaxTotalTime = std::max(m_MaxTotalTime, time);
    }
}

// Tips are placed from the time before this tick, so on the first tick they are still at the
// start.
void LightingBoltNode::OnFrameTick(int tick) {
    constexpr int kCheckHitInterval = 200;
    if (m_MaxTotalTime < m_TimeTicker) {
        SetFinished();
        return Fire(mTemplateData->mSuccessOutput);
    }
    for (Bolt& bolt : m_Bolts) {
        // Share of the flight in ten-thousandths: 250 ms of 500 gives 5000, half way. The cap
        // keeps shorter bolts at their ends while longer ones fly. The product is 64-bit because
        // an int would overflow after some 214 seconds.
        const auto blend =
            static_cast<int>(std::min<int64_t>(int64_t{m_TimeTicker} * 10000 / bolt.time, 10000));
        bolt.tip = OnGround(LogicVector3::LerpD4(m_StartPoint, bolt.end, blend));
    }
    if (m_TimeTicker == 0) LoadEffect();
    m_TimeTicker += tick;
    // The interval must be exceeded, not just reached: with ticks of 100 ms, checks come at 300,
    // 600 and 900.
    if (m_TimeTicker - m_LastCheckHitTime <= kCheckHitInterval) return;
    m_LastCheckHitTime = m_TimeTicker;
    OnCheckOneHit();
}

// Both lists are filled before the first output fires, so what that output does cannot change
// which units the tips have found.
void LightingBoltNode::OnCheckOneHit() {
    if (m_Bolts.Count() < 2 || !mRunFlow->GetSkillRuntime()) return;
    FindAtTips();
    Report(m_LineHitOutActorList, m_LineHitActorList, mTemplateData->mHitOutput);
    if (!IsEnded())
        Report(m_BoltHitOutputActorList, m_BoltHitActorList, mTemplateData->mBoltHitOutput);
}

void LightingBoltNode::FindAtTips() {
    SkillRuntime& skill = *mRunFlow->GetSkillRuntime();
    BattleActor* owner = skill.GetOwner();
    m_LineHitOutActorList.Clear();
    m_BoltHitOutputActorList.Clear();
    for (int i = 0; i < m_Bolts.Count(); ++i) {
        const LogicVector3 tip = m_Bolts[i].tip;
        // The first tip has no predecessor and is searched as a circle even when bolts are linked.
        // Three linked bolts thus give one circle and two links; unlinked, they give three
        // circles.
        if (i > 0 && mTemplateData->m_bLinkBolt) {
            const LogicVector3 last = m_Bolts[i - 1].tip, center = (last + tip) / 2;
            skill.DoBulletSearch(m_TargetList, center, Direction(owner->GetPosition(), center),
                                 (tip - last).magnitudeD4(), mTemplateData->mHitBoxH);
            for (BattleActor* actor : m_TargetList) m_LineHitOutActorList.Add(actor);
        } else {
            BattleMapUtils::FindMapActorsByCircle(
                m_TargetList, owner->GetBattle(), tip, mTemplateData->m_BoltRadius,
                static_cast<int>(owner->GetTeamType()),
                static_cast<int>(TeamLegionType::LEGION_ENEMY), true);
            for (BattleActor* actor : m_TargetList) m_BoltHitOutputActorList.Add(actor);
        }
    }
}

// Runs backwards so that RemoveAt() does not shift entries still to be visited. Units are
// remembered as they are met, which also removes duplicates within one search: A, B, A becomes B,
// A. Links and tips keep separate sets, so a unit can be reported once by each. Both write
// m_OutParam, and the later call replaces the earlier value.
void LightingBoltNode::Report(TList<BattleActor*>& found, ActorSet& reported,
                              const SocketOutput& output) {
    for (int i = found.Count() - 1; i >= 0; --i) {
        if (reported.Contains(found[i]))
            found.RemoveAt(i);
        else
            reported.Add(found[i]);
    }
    if (found.Count() == 0) return;
    m_VarContainer.SetVar(mTemplateData->m_OutParam, VarBattleActorList::Create(found));
    Fire(output);
}

// Called once, while m_TimeTicker is still 0. The display gets the end points and the speed
// instead of updates of the tips. End points take the map's height there, which the bolts
// themselves do not store.
void LightingBoltNode::LoadEffect() {
    const LightingBoltNodeTemplate& t = *mTemplateData;
    const auto& resources = ResourcesFor(mRunFlow->GetCasterModelSkinID());
    if (resources.mEffectPath.empty()) return;
    LightingBoltArgs bolts;
    bolts.bLinkBolt = t.m_bLinkBolt;
    bolts.linkEffectPath = resources.mTrailerEffectPath;
    bolts.pointEffectPath = resources.mEffectPath;
    bolts.startPoint = m_StartPoint;
    for (const Bolt& bolt : m_Bolts)
        bolts.movPoints.emplace_back(bolt.end.x, BattleMapUtils::GetMapPosY(bolt.end), bolt.end.z);
    bolts.effectPlayLodType = t.mEffectPlayLodType;
    bolts.speed = t.m_BoltSpeed;
    bolts.boltYH = t.mBoltYHight;
    bolts.linkYH = t.mLinkYHight;
    m_EffectID = Show(bolts);
}

void LightingBoltNode::OnEnd() {
    StopShowing(m_EffectID);
    BaseNode::OnEnd();
}

// Tips are left out, since OnFrameTick() works them out again from the start, the end and the
// time.
void LightingBoltNode::State(StateVisitor& visit) const {
    visit("m_StartPoint", m_StartPoint);
    for (const Bolt& bolt : m_Bolts) visit("end", bolt.end);
    visit("m_TimeTicker", m_TimeTicker);
    visit("m_LastCheckHitTime", m_LastCheckHitTime);
    visit("m_LineHitActorList", m_LineHitActorList);
    visit("m_BoltHitActorList", m_BoltHitActorList);
}

// --- LightningNode ---

void LightningNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TimeCounter = 0;
    SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    if (!skill) {
        SetFinished();
        return LogUtils::LogError("LightningNode skillRuntime is null!");
    }
    const std::string& name = mTemplateData->mHitTargetName;
    BattleActor* target = ReadActor(*this, name);
    // Finishes without firing an output, so nodes linked to mOutputHit or mOutputFinish do not run
    // when there is no target.
    if (!target) return SetFinished();
    const BattleActor& attacker = *skill->GetOwner();
    m_FlyTime = FlyTime((target->GetPosition() - attacker.GetPosition()).magnitudeD4(),
                        mTemplateData->mEffectFlySpeed);
    ShowStrike(attacker, *target);
    // Replaces the variable that the target was read from, so it has to follow ReadActor() and
    // precede Fire(). The hit output fires at once, without waiting for the lightning's flight.
    m_VarContainer.SetVar(name, CreateHitTargetVar(*skill, target));
    Fire(mTemplateData->mOutputHit);
}

void LightningNode::ShowStrike(const BattleActor& attacker, const BattleActor& target) {
    const std::string& path = ResourcesFor(attacker.GetModelSkinID()).mEffectPath;
    if (path.empty()) return;
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, &target);
    LightOnActorArgs light;
    light.effectPath = path;
    light.startActor = attacker.GetBattleActorExport();
    light.startAnchor = mTemplateData->mAnchor;
    light.endActor = target.GetBattleActorExport();
    light.endAnchor = mTemplateData->mEndAnchor;
    light.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    light.skillPointType = mRunFlow->GetSkillRuntime()->GeteSkillDataCopy()->GetSkillPointType();
    m_EffectID = Show(light);
}

// The shorter of the two times decides: a flight of 500 ms with a timeout of 300 ends on the first
// tick that takes the counter past 300. A timeout left at 0 ends the node on the first tick longer
// than 0 ms.
void LightningNode::OnFrameTick(int tick) {
    m_TimeCounter += tick;
    if (m_TimeCounter <= std::min<int64_t>(mTemplateData->mTimeout, m_FlyTime)) return;
    SetFinished();
    Fire(mTemplateData->mOutputFinish);
}

void LightningNode::OnEnd() {
    StopShowing(m_EffectID);
    BaseNode::OnEnd();
}

void LightningNode::State(StateVisitor& visit) const {
    visit("m_FlyTime", m_FlyTime);
    visit("m_TimeCounter", m_TimeCounter);
}
