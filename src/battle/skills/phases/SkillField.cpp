/*
 * Runs areas on the ground from their start to their end. OnFixedUpdate follows the target, counts
 * the delay, the growth of the shape and the search period, and calls DoFrame when a search is
 * due. There the subclasses either trigger once or compare the units inside with those of the last
 * search. SkillFieldEffect does the searching and applies the effects, reading position, facing
 * and shape back from the field. SetFinished only marks a field as over, while Stop ends it;
 * effects can cause either, so DoFrame checks m_IsActive between its steps.
 */
#include "battle/skills/phases/SkillField.h"

#include <algorithm>

#include "base/QuaternionD4.h"
#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/Battle.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "battle/skills/phases/SkillFieldEffect.h"

// --- shape ---

void SkillFieldShapeControl::Start(const ResMobaSkillFieldExport* desc) {
    m_ResMobaSkillField = desc;
    m_TimeCnt = 0;
}

// The speed is per second, as m_TimeCnt is in milliseconds, and a negative one shrinks the circle
// down to 0. With radius 3000 and speed -2000, the radius is 2000 after 500 ms and 0 from 1500 ms
// on.
void SkillFieldShapeControl::GetCrileShapeRadisu(int& radius) const {
    if (m_ResMobaSkillField->chShapeChangeType() !=
        SkillFieldShapeChangeType::SKILLFIELDSHAPECHANGETYPE_CIRCLE)
        return;
    const int64_t speed = m_ResMobaSkillField->GetShapeChangeParams(0);
    radius = std::max(0, radius + static_cast<int>(m_TimeCnt * speed / 1000));
}

/// A rectangle grows from one of its ends: with a positive speed, from the rear end forwards.
void SkillFieldShapeControl::GetRectShapeParam(LogicVector3& center, const LogicVector3& dir,
                                               int& width, int& height) const {
    const auto type =
        static_cast<SkillFieldShapeChangeType>(m_ResMobaSkillField->chShapeChangeType());
    const bool across = type == SkillFieldShapeChangeType::SKILLFIELDSHAPECHANGETYPE_RECTHEIGHT;
    if (!across && type != SkillFieldShapeChangeType::SKILLFIELDSHAPECHANGETYPE_RECTWIDTH) return;
    const int64_t speed = m_ResMobaSkillField->GetShapeChangeParams(0);
    const int64_t grown = m_TimeCnt * std::abs(speed) / 1000;
    int& side = across ? height : width;
    // Once the grown length reaches the full side, centre and size stay as they were passed in.
    if (grown >= side) return;
    // Growth in height goes sideways, so the axis is the facing, turned as the default direction
    // must turn to point right.
    const LogicVector3 axis =
        across ? QuaternionD4Extension::RotateVec(
                     QuaternionD4::DefaultDir.getRotationTo(LogicVector3::right), dir)
               : dir;
    const auto along = [&](int distance) {
        LogicVector3 offset = axis;
        return offset.ProductD4(speed >= 1 ? distance : -distance);
    };
    // Steps from the middle to the fixed end, then back by half of the grown length. With side
    // 4000, speed 1000 and 1000 ms, the centre moves 2000 to the rear and 500 forwards, and the
    // side becomes 1000. The side changes last, because the centre needs its full value.
    center = center - along(side / 2) + along(static_cast<int>(grown) / 2);
    side = static_cast<int>(grown);
}

void SkillFieldShapeControl::State(StateVisitor& visit) const {
    visit("m_TimeCnt", m_TimeCnt);
}

// --- SkillField ---

int SkillField::Now() const {
    // Reads the handle unchecked, so the caster must still exist; OnFixedUpdate makes sure of that
    // before it calls DoFrame.
    return m_Caster.ins->GetBattle()->GetBattleAccuTime();
}

BattleActor* SkillField::GetCaster() const {
    return m_Caster.Get();
}

BattleActor* SkillField::GetTarget() const {
    return m_Target.Get();
}

int SkillField::GetSkillFieldGroupID() const {
    return m_SkillFieldDesc ? m_SkillFieldDesc->iSkillFieldGroupID() : 0;
}

void SkillField::Start(const ResMobaSkillFieldExport* resSkillField,
                       const SkillFieldCastParam& castParam) {
    m_CastParam = castParam;
    m_SkillFieldDesc = resSkillField;
    m_IsFinished = false;
    m_Caster = castParam.castActor;
    m_Target = castParam.targetActor;
    m_TimeCnt = m_TotalTimeCnt = 0;
    if (resSkillField->chFollowType() > 0 && castParam.targetActor) {
        m_StartPos = castParam.targetActor->GetPosition();
        m_FaceDir = castParam.targetActor->GetFaceDir();
    } else {
        // The facing and the row must be set before the position, because CalSkillFieldCenterPos
        // reads both. A field that starts on its target gets no offset.
        m_FaceDir = castParam.castActor->GetFaceDir();
        m_StartPos = CalSkillFieldCenterPos(castParam.castPosition);
    }
    // A negative lifetime in the row never runs out, as OnFixedUpdate only ends fields with 0 or
    // more.
    iTimeLength = castParam.extTime >= 1 ? castParam.extTime : resSkillField->iTimeLength();
    m_SkillFieldShapeControl.Start(resSkillField);
    m_IsActive = true;
    m_SkillFieldExport.PlayStartFlow();
}

LogicVector3 SkillField::CalSkillFieldCenterPos(const LogicVector3& center) const {
    LogicVector3 ahead = m_FaceDir;
    return center + ahead.ProductD4(m_SkillFieldDesc->GetOffsetParam(0));
}

void SkillField::Stop() {
    if (!m_IsActive) return;
    m_SkillFieldExport.StopStartFlow();
    m_IsFinished = true;
    m_IsActive = false;
}

void SkillField::OnFixedUpdate(int escapeTime) {
    if (m_IsFinished || !m_IsActive) return;
    if (!GetCaster()) return SetFinished();
    // Delay and lifetime go on counting while Follow suspends the field; the shape and the search
    // period stand still.
    m_TotalTimeCnt += escapeTime;
    if (!Follow() || m_TotalTimeCnt < m_SkillFieldDesc->iDelayTime()) return;
    m_SkillFieldShapeControl.OnFixedUpdate(escapeTime);
    m_TimeCnt += escapeTime;
    // The comparison is strict and the rest is kept. With a period of 500 ms and steps of 100 ms,
    // the first search runs on the sixth step and leaves 100 ms, so the next ones follow after
    // five steps each.
    if (m_TimeCnt > m_SkillFieldDesc->iCheckPeriod()) {
        m_TimeCnt -= m_SkillFieldDesc->iCheckPeriod();
        DoFrame();
    }
    // The lifetime starts after the delay: 3000 ms with a delay of 500 ms end at a total of 3500
    // ms.
    if (iTimeLength >= 0 && m_TotalTimeCnt >= iTimeLength + m_SkillFieldDesc->iDelayTime())
        SetFinished();
}

bool SkillField::Follow() {
    if (m_SkillFieldDesc->chFollowType() <= 0) return true;
    const BattleActor* target = GetTarget();
    if (!target || !target->IsALive()) {
        SetFinished();  // but it still acts once more
        return true;
    }
    m_StartPos = target->GetPosition();
    m_FaceDir = target->GetFaceDir();
    // Position and facing are stored before this check, so a suspended field still keeps up with
    // its target.
    return !target->GetBuffMgr()->IsInXSpace() && !target->IsInCarrier();
}

void SkillField::OnBeRemoveEvent(const BattleActor* target, SkillFieldRemoveEventType type) {
    if (!target || m_IsFinished || GetCaster() != target) return;
    for (int i = 0; i < m_SkillFieldDesc->GetRemoveEvents_Length(); ++i) {
        if (m_SkillFieldDesc->GetRemoveEvents(i)->chEventType() != type) continue;
        // Marked before the effect runs, so that a further remove event caused by it returns at
        // the top.
        SetFinished();
        SkillFieldEffect::FindActor(m_RemoveActorList, *this, nullptr, false);
        // Effect i belongs to event i, and only the first matching event acts.
        SkillFieldEffect::DoOneEffect(*this, *m_SkillFieldDesc->GetRemoveTriggerEffect(i),
                                      m_RemoveActorList);
        return;
    }
}

void SkillField::State(StateVisitor& visit) const {
    visit("m_CastParam", m_CastParam.iObjectID);
    visit("iCastSkillGroupID", m_CastParam.iCastSkillGroupID);
    visit("iCastSkillIndex", m_CastParam.iCastSkillIndex);
    visit("m_SkillFieldDesc", GetSkillFieldID());
    visit("iTimeLength", iTimeLength);
    visit("m_IsFinished", m_IsFinished);
    visit("m_Caster", m_Caster);
    visit("m_StartPos", m_StartPos);
    visit("m_FaceDir", m_FaceDir);
    visit("m_Target", m_Target);
    visit("m_TimeCnt", m_TimeCnt);
    visit("m_TotalTimeCnt", m_TotalTimeCnt);
    visit("m_SkillFieldShapeControl", m_SkillFieldShapeControl);
}

// --- fields that trigger once ---

void SkillField_TirggerOnce::Start(const ResMobaSkillFieldExport* resSkillField,
                                   const SkillFieldCastParam& castParam) {
    SkillField::Start(resSkillField, castParam);
    // Without a delay the first search does not wait for a check period, so the field may already
    // be finished when this returns.
    if (resSkillField->iDelayTime() < 1) DoFrame();
}

void SkillField_TirggerOnce::DoFrame() {
    SkillFieldEffect::FindActor(m_TargetList, *this, GetCaster(), true);
    // Leaves before IsTimeToFire, so a delayed field whose time is up still waits until somebody
    // is inside.
    if (m_TargetList.Count() == 0) return;
    bool foundValid = false;
    // One valid unit is enough; the effects then go to the whole list, including units that failed
    // the check.
    for (const BattleActor* actor : m_TargetList) foundValid |= IsActorVaild(actor);
    if (!IsTimeToFire(foundValid)) return;
    SetFinished();
    SkillFieldEffect::DoEffect(SkillFieldEffectStatus::ENTER, *this, m_TargetList);
    // The effects may have stopped the field or released the caster, who alone receives the self
    // effect.
    if (!m_IsActive || !GetCaster()) return;
    m_TargetList.Clear();
    m_TargetList.Add(GetCaster());
    SkillFieldEffect::DoOneEffect(*this, *m_SkillFieldDesc->GetSelfTriggerEffect(), m_TargetList);
    if (m_IsActive) GetSkillFieldExport()->PlayTriggerFlow();
}

bool SkillField_TiggerHP::IsActorVaild(const BattleActor* actor) const {
    return !actor->GetActorAttrMgr()->IsHPFull() || !actor->GetActorAttrMgr()->IsMPFull();
}

void SkillField_TriggerOnce_DelayEffect::Start(const ResMobaSkillFieldExport* resSkillField,
                                               const SkillFieldCastParam& castParam) {
    // Must precede the base Start, which may search at once and reach IsTimeToFire with the flag
    // of an earlier run.
    m_bTriggerStart = false;
    SkillField_TirggerOnce::Start(resSkillField, castParam);
}

// The first valid unit starts the clock, and later searches no longer need one. With an effect
// delay of 800 ms and a first sighting at 5000, a search at 5500 does nothing and one at 6000
// fires.
bool SkillField_TriggerOnce_DelayEffect::IsTimeToFire(bool foundValid) {
    if (!m_bTriggerStart && !foundValid) return false;
    if (!std::exchange(m_bTriggerStart, true)) m_StartTriggerTime = Now();
    return Now() - m_StartTriggerTime >= m_SkillFieldDesc->iEffectDelayTime();
}

void SkillField_TriggerOnce_DelayEffect::State(StateVisitor& visit) const {
    SkillField::State(visit);
    visit("m_StartTriggerTime", m_StartTriggerTime);
    visit("m_bTriggerStart", m_bTriggerStart);
}

// --- fields that track the units inside ---

void SkillField_Common::Start(const ResMobaSkillFieldExport* resSkillField,
                              const SkillFieldCastParam& castParam) {
    m_ActiveList.Clear();
    SkillField::Start(resSkillField, castParam);
    if (resSkillField->iDelayTime() >= 1) return;
    SkillFieldEffect::FindActor(m_EnterTemp, *this, nullptr, false);
    // Listed before the effects run, because an effect may stop the field, and Stop undoes them
    // for the units in this list.
    for (BattleActor* actor : m_EnterTemp) m_ActiveList.Add(actor);
    OnEnter(m_EnterTemp);
    // DoEffect takes shielded units off the list it is given; dropping them here too makes the
    // next search count them as entering.
    KeepOnly(m_EnterTemp);
}

void SkillField_Common::Stop() {
    if (!m_IsActive) return;
    m_ExitTemp.Clear();
    for (const auto& actor : m_ActiveList)
        if (actor.IsVaild()) m_ExitTemp.Add(actor.ins);
    m_ActiveList.Clear();
    // Set before the leave effects, so that other fields with the same id already ignore this one.
    // m_IsActive stays true until the base Stop, which would otherwise return at once.
    m_IsFinished = true;
    OnExit(m_ExitTemp);
    SkillField::Stop();
}

// If A and B were inside and the search finds B and C, then A leaves and C enters. B and C both
// get the update effect, so a new unit can get enter and update in the same frame.
void SkillField_Common::DoFrame() {
    SkillFieldEffect::FindActor(m_TempList, *this, nullptr, false);
    m_EnterTemp.Clear();
    m_ExitTemp.Clear();
    for (const auto& actor : m_ActiveList)
        if (actor.IsVaild() && !m_TempList.Contains(actor.ins)) m_ExitTemp.Add(actor.ins);
    for (BattleActor* actor : m_TempList)
        if (!m_ActiveList.Contains(actor)) m_EnterTemp.Add(actor);
    m_ActiveList.Clear();
    for (BattleActor* actor : m_TempList) m_ActiveList.Add(actor);

    OnEnter(m_EnterTemp);
    if (m_IsActive) OnExit(m_ExitTemp);
    if (m_IsActive) OnFrame();
}

void SkillField_Common::OnEnter(TList<BattleActor*>& actors) {
    SkillFieldEffect::DoEffect(SkillFieldEffectStatus::ENTER, *this, actors);
}

void SkillField_Common::OnFrame() {
    GetSkillFieldExport()->PlayTriggerFlow();
    // Rebuilt from the handles, since the enter and leave effects may have returned units to their
    // pool.
    m_TempList.Clear();
    for (const auto& actor : m_ActiveList)
        if (actor.IsVaild()) m_TempList.Add(actor.ins);
    SkillFieldEffect::DoEffect(SkillFieldEffectStatus::UPDATE, *this, m_TempList);
    if (m_IsActive) KeepOnly(m_TempList);
}

void SkillField_Common::KeepOnly(const TList<BattleActor*>& reached) {
    // Runs backwards, so that a removal does not shift entries that are still to be checked.
    for (int i = m_ActiveList.Count() - 1; i >= 0; --i)
        if (!reached.Contains(m_ActiveList[i].ins)) m_ActiveList.RemoveAt(i);
}

/// A unit that is still inside another field with the same id keeps the effects.
void SkillField_Common::OnExit(TList<BattleActor*>& actors) {
    // The battle is reached through the first unit, so an empty list must stop here.
    if (actors.Count() == 0) return;
    const auto& fields = actors[0]->GetBattle()->GetSkillMgr()->GetActiveSkillField();
    for (const SkillField* field : fields) {
        if (field == this || !field->IsActive() || field->IsFinished() ||
            field->GetSkillFieldID() != GetSkillFieldID())
            continue;
        for (int i = actors.Count() - 1; i >= 0; --i)
            if (field->IsHitContainActor(actors[i])) actors.RemoveAt(i);
    }
    SkillFieldEffect::DoEffect(SkillFieldEffectStatus::LEAVE, *this, actors);
}

// Answers from the last search, not from the unit's present position.
bool SkillField_Common::IsHitContainActor(const BattleActor* actor) const {
    for (const auto& inside : m_ActiveList)
        if (inside.IsVaild() && inside.ins == actor) return true;
    return false;
}

void SkillField_Common::State(StateVisitor& visit) const {
    SkillField::State(visit);
    visit("m_ActiveList", m_ActiveList);
}

// --- pools ---

void SkillField_TirggerOnce::ReleaseNode() {
    // Each concrete class has its own override, so that Free receives a pointer of that class and
    // not of its base.
    BattleObjectPoolMgr::Inst->Free(this);
}

void SkillField_TiggerHP::ReleaseNode() {
    BattleObjectPoolMgr::Inst->Free(this);
}

void SkillField_TriggerOnce_DelayEffect::ReleaseNode() {
    BattleObjectPoolMgr::Inst->Free(this);
}

void SkillField_Common::ReleaseNode() {
    BattleObjectPoolMgr::Inst->Free(this);
}

void SkillField_OnlyAdd::ReleaseNode() {
    BattleObjectPoolMgr::Inst->Free(this);
}
