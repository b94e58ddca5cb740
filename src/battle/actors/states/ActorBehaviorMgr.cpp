/*
 * Creates one state object per type for a unit and tracks which are active, both as a bit mask for
 * quick tests and as a list in order of entry. Entering, leaving and finishing a state change
 * both, tell the state and then notify the display. The mask also decides whether the owner
 * updates its states at all. OnFixedUpdate() runs the listed states and ends those that report
 * FINISHED.
 */
#include "battle/actors/states/ActorBehaviorMgr.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/BattleDisplayUtils.h"

namespace {

uint32_t BitOf(ActorBehaviorType type) {
    return 1u << static_cast<int>(type);
}

}  // namespace

ActorBehaviorMgr::ActorBehaviorMgr(BattleActor* owner) : m_Owner(owner) {
    // The loop casts each index to a type, so the enum and the array must have the same size.
    static_assert(kTypes == static_cast<int>(ActorBehaviorType::Max));
    for (int index = 0; index < kTypes; ++index) {
        const auto type = static_cast<ActorBehaviorType>(index);
        m_BehaviorStatuList[index] = CreateBehaviorStatu(owner, type);
        // Asked just once, so the answer of NeedsUpdate() must not change during the life of the
        // state.
        if (m_BehaviorStatuList[index]->NeedsUpdate()) m_TypesWithUpdate |= BitOf(type);
    }
}

ActorBehaviorMgr::~ActorBehaviorMgr() = default;

void ActorBehaviorMgr::State(StateVisitor& visit) const {
    visit("m_CurRunType", m_CurRunType);
    for (const BehaviorStatuBase* status : m_RunBehaviorList) {
        visit("m_Type", status->GetType());
        visit("m_RunBehaviorList", *status);
    }
}

void ActorBehaviorMgr::Init() {
    for (const auto& status : m_BehaviorStatuList) status->Init();
}

void ActorBehaviorMgr::Clear() {
    // Active states must exit before they are reset, since Clear() puts their run status back to
    // START.
    OnEndAllRunStatus();
    for (const auto& status : m_BehaviorStatuList) status->Clear();
}

BehaviorStatuBase* ActorBehaviorMgr::GetBehaviorStatu(ActorBehaviorType type) const {
    // A negative type becomes a huge index here, so the one comparison below rejects it too.
    const auto index = static_cast<size_t>(type);
    return index < m_BehaviorStatuList.size() ? m_BehaviorStatuList[index].get() : nullptr;
}

void ActorBehaviorMgr::SetRunTypes(uint32_t types) {
    m_CurRunType = types;
    m_Owner->SetNeedsUpdate(ActorUpdate::STATES, types & m_TypesWithUpdate);
}

void ActorBehaviorMgr::OnEnterStatus(ActorBehaviorType type) {
    BehaviorStatuBase* status = GetBehaviorStatu(type);
    if (!status) return;
    if (HasBehaviorStatuRun(type)) {
        status->OnReEnter();
    } else {
        // The bit is set before OnEnter(), so a nested call for the same type takes the re-enter
        // path.
        SetRunTypes(m_CurRunType | BitOf(type));
        status->OnEnter();
        m_RunBehaviorList.Add(status);
    }
    BattleDisplayUtils::GetActorDispayEvent().OnEnterStatus(m_Owner->GetBattleActorExport(), type);
}

void ActorBehaviorMgr::OnLeaveStatus(ActorBehaviorType type) {
    BehaviorStatuBase* status = GetBehaviorStatu(type);
    if (!status) return;
    if (HasBehaviorStatuRun(type)) {
        // The bit is cleared before OnExit(), so a nested call that leaves the same type does not
        // exit it twice.
        SetRunTypes(m_CurRunType & ~BitOf(type));
        status->OnExit();
        m_RunBehaviorList.Remove(status);
    }
    BattleDisplayUtils::GetActorDispayEvent().OnLeaveStatus(m_Owner->GetBattleActorExport(), type);
}

void ActorBehaviorMgr::OnFixedUpdate(int elapsedTime) {
    // The index stays put after an exit, because the removal moves the next state into this slot.
    for (int i = 0; i < m_RunBehaviorList.Count();) {
        BehaviorStatuBase* status = m_RunBehaviorList[i];
        if (status->OnFixedUpdate(elapsedTime) == ActorBehaviorRunStatus::FINISHED)
            OnExitBehaviorNode(status);
        else
            ++i;
    }
}

void ActorBehaviorMgr::OnExitBehaviorNode(BehaviorStatuBase* status) {
    status->OnExit();
    m_RunBehaviorList.Remove(status);
    SetRunTypes(m_CurRunType & ~BitOf(status->GetType()));
    BattleDisplayUtils::GetActorDispayEvent().OnLeaveStatus(m_Owner->GetBattleActorExport(),
                                                            status->GetType());
}

void ActorBehaviorMgr::OnEndAllRunStatus() {
    for (BehaviorStatuBase* status : m_RunBehaviorList) status->OnExit();
    m_RunBehaviorList.Clear();
    SetRunTypes(0);
    BattleDisplayUtils::GetActorDispayEvent().OnEndAllRunStatus(m_Owner->GetBattleActorExport());
}
