/*
 * Owns the running casts and skill fields from their start until they go back to their pools.
 * PlaySkill() and CreateSkillField() start an object and then add it to a list that OnFrameTick()
 * steps. Stopping usually just marks an object as finished, and the next step takes it out of its
 * list and ends it. Ended objects wait in a second pair of lists until ReleaseEnded(). A cast with
 * nothing due is skipped, so it must go through Wake() before it gets a step or an event.
 */
#include "battle/skills/casts/SkillMgr.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/orders/BattleActorEventInput.h"
#include "battle/actors/orders/OrderTypes.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/BattleUIDGenerate.h"
#include "battle/skills/EffectChain.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"
#include "battle/skills/flow/SkillRunTimeFlow.h"
#include "battle/skills/phases/SkillDamagePhaseMgr.h"
#include "battle/skills/phases/SkillField.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/SkillFields.h"

namespace {

/// `cast` is null for casts that have ended.
bool IsCastOf(const SkillRuntime* cast, const BattleActor* caster, int skillGroupID) {
    // Compares the skill group and not the skill id, so a cast counts for its skill whichever id
    // of the group it was started with.
    return cast && cast->GetOwner() == caster &&
           cast->GeteSkillDataCopy()->GetSkillGroupID() == skillGroupID;
}

}  // namespace

SkillMgr::SkillMgr() = default;
SkillMgr::~SkillMgr() = default;

void SkillMgr::Init(Battle*) {
    m_SkillDamagePhaseMgr = std::make_unique<SkillDamagePhaseMgr>();
}

void SkillMgr::Uninit() {
    // Ending casts can create fields, and fields can start casts.
    while (m_ActiveSkillField.Count() + m_ActiveSkillRunTime.Count() > 0) {
        StopAllSkillField();
        StopAllSkill();
    }
    // No further step will come to release the objects that the loop has just ended, so it happens
    // here.
    ReleaseEnded();
    m_SkillDamagePhaseMgr.reset();
}

void SkillMgr::OnFrameTick(int elaspedTime) {
    ReleaseEnded();
    // The count is read anew in each round, because a step can add casts at the end of the list,
    // and these run in the same frame.
    for (int i = 0; i < m_ActiveSkillRunTime.Count(); ++i) {
        ActiveCast& active = m_ActiveSkillRunTime[i];
        // With an idle time of 100 and steps of 33 ms, three steps are skipped and leave 1 ms idle
        // and 99 ms missed. The fourth wakes the cast, which counts the 99 ms and then runs its
        // own 33 ms.
        if (elaspedTime < active.idleTime) {
            active.idleTime -= elaspedTime;
            active.missedTime += elaspedTime;
            continue;
        }
        SkillRuntime& cast = Wake(active);
        if (cast.IsFinished()) {
            // Cleared before End(), so that searches made while the cast ends no longer find it.
            // End() can also start casts and grow the list, after which the reference must not be
            // used.
            active.cast = nullptr;
            End(&cast);
        } else {
            cast.OnFixedUpdate(elaspedTime);
            m_ActiveSkillRunTime[i].idleTime = cast.GetIdleTime();  // the list may have grown
        }
    }
    // Empty entries are removed only after the loop, so that no index shifts while casts are being
    // stepped.
    m_ActiveSkillRunTime.Retain([](const ActiveCast& active) { return active.cast != nullptr; });
    for (int i = 0; i < m_ActiveSkillField.Count();) {
        SkillField* field = m_ActiveSkillField[i];
        field->OnFixedUpdate(elaspedTime);
        if (!field->IsFinished()) {
            ++i;
            continue;
        }
        // The index stays, because the next field moves into this place. The field is ended only
        // if it was still listed: its own step may have led to StopAllSkillField(), which ends it
        // already.
        if (m_ActiveSkillField.Remove(field)) End(field);
    }
}

SkillRuntime& SkillMgr::Wake(ActiveCast& active) {
    // The missed time must be counted before anything else reaches the flow, or its nodes would
    // handle the event at too early a time. The idle time is dropped because an event can change
    // what is due, so the cast is stepped in the next frame.
    active.CatchUp();
    active.idleTime = 0;
    return *active.cast;
}

void SkillMgr::ActiveCast::CatchUp() const {
    // The time is set to 0 before it is passed on, so it can't be counted twice. A cast without a
    // flow reports an idle time of 0 and thus never gathers missed time, so the flow exists here.
    if (missedTime > 0) cast->GetRunTimeFlow()->CountTime(std::exchange(missedTime, 0));
}

void SkillMgr::End(SkillRuntime* cast) {
    m_EndedSkillRunTime.Add(cast);
    cast->OnEnd();
}

void SkillMgr::End(SkillField* field) {
    m_EndedSkillField.Add(field);
    field->Stop();
}

void SkillMgr::ReleaseEnded() {
    for (SkillRuntime* cast : m_EndedSkillRunTime) BattleObjectPoolMgr::Inst->Free(cast);
    m_EndedSkillRunTime.Clear();
    for (SkillField* field : m_EndedSkillField) field->ReleaseNode();
    m_EndedSkillField.Clear();
}

// --- casts ---

void SkillMgr::PlaySkill(MobaSkill* skill, BattleActor* attacker, const SkillTriggerParam& param,
                         int instId) {
    auto* cast = BattleObjectPoolMgr::Inst->Alloc<SkillRuntime>();
    cast->OnStart(instId, attacker, *skill, param);
    // Added after OnStart(), so searches made during the start don't find this cast. One whose
    // flow could not start is added as well; it is already finished, and the next step ends it.
    // The idle time of 0 makes sure of that step.
    m_ActiveSkillRunTime.Add({cast});
    BattleDisplayUtils::GetActorDispayEvent().OnCastSkill(attacker->GetBattleActorExport(),
                                                          skill->GetMobaSkillExport());
}

template <class Action>
void SkillMgr::ForEachCast(const BattleActor* caster, int skillGroupID, Action action) {
    for (ActiveCast& active : m_ActiveSkillRunTime)
        if (IsCastOf(active.cast, caster, skillGroupID)) action(Wake(active));
}

void SkillMgr::StopSkill(MobaSkill* skill) {
    // The casts are marked as finished but stay listed until the next step.
    ForEachCast(skill->GetOwner(), skill->GetSkillGroupID(),
                [](SkillRuntime& cast) { cast.OnStopSkill(); });
}

bool SkillMgr::IsCasting(const MobaSkill* skill) const {
    // A stopped cast still counts until OnFrameTick() or StopAllSkill() takes it out.
    for (const ActiveCast& active : m_ActiveSkillRunTime)
        if (IsCastOf(active.cast, skill->GetOwner(), skill->GetSkillGroupID())) return true;
    return false;
}

void SkillMgr::FinishCastsAt(const BattleActor* target) {
    for (ActiveCast& active : m_ActiveSkillRunTime) {
        const BattleActor* aim =
            active.cast ? active.cast->GetSkillTriggerParam().targetActor : nullptr;
        // Casts aimed at a position without a target unit are left alone. Units are compared by
        // object id, not by pointer.
        if (!aim || aim->GetObjectID() != target->GetObjectID()) continue;
        if (SkillRunTimeFlow* flow = Wake(active).GetRunTimeFlow())
            flow->SendFlowEvent(FlowEventType::FLOWEVENT_FINISHFLOW);
    }
}

void SkillMgr::StopAllSkill() {
    // An ending cast may start new ones, which are then ended, too.
    while (m_ActiveSkillRunTime.Count() > 0) {
        // Taken out of the list before it ends, so that a nested call can't end it a second time.
        // The entry is empty if this runs during the step in which its cast ended.
        SkillRuntime* cast = m_ActiveSkillRunTime[0].cast;
        m_ActiveSkillRunTime.RemoveAt(0);
        if (cast) End(cast);
    }
}

void SkillMgr::OnSendInputSkillEvent(MobaSkill* mobaSkill,
                                     const BattleActorEventArgs_SkillEvent& event) {
    FlowNodeEventParam param;
    param.param1 = event.param1;
    param.param_pos = event.param_pos;
    param.param_dir = event.param_dir;
    FlowNodeEventType type{};
    switch (event.eventType) {
        case SkillEventType::INPUT_CHANGEDIR:
            type = FlowNodeEventType::FLOWNODEEVENT_FACEDIRCHANGE;
            break;
        case SkillEventType::SKILLFLOW_AUTOSTOPCHAT:
            type = FlowNodeEventType::FLOWNODEEVENT_AUTOSTOPCHAT;
            break;
        case SkillEventType::SKILLFLOW_BUFFEFFECT_FEEDBACK:
            type = FlowNodeEventType::FLOWNODEEVENT_BUFFEFFECTFEEDBACK;
            if (event.targetActor.IsVaild()) param.targetActor = event.targetActor.ins;
            break;
        default:
            return;
    }
    ForEachCast(mobaSkill->GetOwner(), mobaSkill->GetSkillGroupID(), [&](SkillRuntime& cast) {
        if (cast.GetRunTimeFlow()) cast.GetRunTimeFlow()->SendFlowNodeEvent(type, param, false);
    });
}

void SkillMgr::OnSendSkillFlowNodeEvent(BattleActor* owner, int skillGroupID,
                                        FlowNodeEventType type, const FlowNodeEventParam& param) {
    const bool isBreak = type == FlowNodeEventType::FLOWNODEEVENT_CHATBREAK;
    if (!isBreak && type != FlowNodeEventType::FLOWNODEEVENT_CHANGE_SKILL_DURATION) return;
    // A break is sent with empty parameters whatever the caller passed; only a change of duration
    // carries them. Other types have been dropped above.
    const FlowNodeEventParam sent = isBreak ? FlowNodeEventParam() : param;
    ForEachCast(owner, skillGroupID, [&](SkillRuntime& cast) {
        if (cast.GetRunTimeFlow()) cast.GetRunTimeFlow()->SendFlowNodeEvent(type, sent, true);
    });
}

void SkillMgr::OnSendSkillFlowNodeEvent(MobaSkill* mobaSkill, FlowNodeEventType type) {
    if (type == FlowNodeEventType::FLOWNODEEVENT_CHATBREAK)
        OnSendSkillFlowNodeEvent(mobaSkill->GetOwner(), mobaSkill->GetSkillGroupID(), type, {});
}

// --- fields ---

namespace {

SkillField* AllocField(SkillFieldType type) {
    BattleObjectPoolMgr& pools = *BattleObjectPoolMgr::Inst;
    switch (type) {
        case SkillFieldType::SKILLFIELD_TYPE_TRIGGER_ONCE:
            return pools.Alloc<SkillField_TirggerOnce>();
        case SkillFieldType::SKILLFIELD_TYPE_COMMON_FIELD:
            return pools.Alloc<SkillField_Common>();
        case SkillFieldType::SKILLFIELD_ONLY_ADD:
            return pools.Alloc<SkillField_OnlyAdd>();
        case SkillFieldType::SKILLFIELD_TRIGGER_HP:
            return pools.Alloc<SkillField_TiggerHP>();
        case SkillFieldType::SKILLFIELD_TRIGGER_DELAY_ONCE:
            return pools.Alloc<SkillField_TriggerOnce_DelayEffect>();
        default:
            return nullptr;
    }
}

}  // namespace

void SkillMgr::CreateSkillField(Battle* battle, BattleActor* actor,
                                const SkillDataCopy* skillDataCopy, int skillFieldResId,
                                const LogicVector3& pos, BattleActor* targetActor, int extTime) {
    // This object lives until the method returns, so it also covers field->Start(). When the chain
    // is cut, no field is created and no id is drawn.
    const EffectChain chain(EffectChain::Kind::Field, skillFieldResId);
    if (chain.IsCut()) return;
    const auto* row = BattleRowOf<ResMobaSkillFieldExport>(skillFieldResId);
    if (!row)
        return LogUtils::LogError("CreateSkillFieldresSkillFieldisnull,id:{0}", skillFieldResId);
    SkillField* field = AllocField(static_cast<SkillFieldType>(row->chSkillFieldType()));
    // A type without a class of its own creates nothing, and unlike a missing row it is not
    // logged.
    if (!field) return;
    SkillFieldCastParam param;
    param.iObjectID = battle->GetBattleUIDGenerate()->GetUIDByType(UIDType::UID_SKILLFIELDSEQ);
    param.iSkillFieldID = row->iSkillFieldID();
    param.iCastSkillGroupID = skillDataCopy->GetSkillGroupID();
    param.iCastSkillIndex = skillDataCopy->GetSkillIndex();
    param.castActor = actor;
    param.castPosition = pos;
    param.targetActor = targetActor;
    param.castSkillDescType = skillDataCopy->GetSkillDescType();
    param.extTime = extTime;
    field->Start(row, param);
    m_ActiveSkillField.Add(field);
}

void SkillMgr::StopSkillField(SkillField* field) {
    // The field stays listed and still gets one OnFixedUpdate() before OnFrameTick() removes it.
    if (field) field->SetFinished();
}

void SkillMgr::StopAllSkillField() {
    while (m_ActiveSkillField.Count() > 0) {
        SkillField* field = m_ActiveSkillField[0];
        // As with casts, removal comes first, so a nested call finds the next field instead of
        // this one.
        m_ActiveSkillField.RemoveAt(0);
        field->SetFinished();
        End(field);
    }
}

void SkillMgr::StopSkillFieldByGroupID(BattleActor* caster, int fieldGroupID) {
    for (SkillField* field : m_ActiveSkillField)
        if (field->GetCaster() == caster && field->GetSkillFieldGroupID() == fieldGroupID)
            return field->SetFinished();
}

void SkillMgr::StopSkillFieldBySkillGroupID(BattleActor* caster, int skillGroupID) {
    for (SkillField* field : m_ActiveSkillField)
        if (field->GetCaster() == caster && field->GetSkillGroupID() == skillGroupID)
            field->SetFinished();
}

bool SkillMgr::HasContainSkillField(int skillFieldID, const BattleActor* target) const {
    // Fields that are marked as finished but not yet removed count, too.
    for (const SkillField* field : m_ActiveSkillField)
        if (field->GetTarget() == target && field->GetSkillFieldID() == skillFieldID) return true;
    return false;
}

void SkillMgr::OnSkillFieldBeRemoveEvent(BattleActor* target, SkillFieldRemoveEventType type) {
    for (SkillField* field : m_ActiveSkillField) field->OnBeRemoveEvent(target, type);
}

TList<const SkillRuntime*> SkillMgr::GetActiveSkillRunTime() const {
    TList<const SkillRuntime*> casts;
    for (const ActiveCast& active : m_ActiveSkillRunTime) {
        if (!active.cast) continue;
        // Brings the flow up to date without waking the cast: the idle time stays, so merely
        // looking at the casts does not change when they are stepped.
        active.CatchUp();
        casts.Add(active.cast);
    }
    return casts;
}

void SkillMgr::State(StateVisitor& visit) const {
    // Fetching the casts also counts their missed time, which is therefore 0 afterwards and needs
    // no entry of its own.
    visit("m_ActiveSkillRunTime", GetActiveSkillRunTime());
    for (const ActiveCast& active : m_ActiveSkillRunTime) visit("idleTime", active.idleTime);
    visit("m_ActiveSkillField", m_ActiveSkillField);
    visit("m_EndedSkillRunTime", m_EndedSkillRunTime.Count());
    visit("m_EndedSkillField", m_EndedSkillField.Count());
}
