/*
 * Switches a unit's display behaviours on and off with its battle states; several can run at once.
 * Running ones are recorded in a list, which gives the update order, and in a bit mask for quick
 * tests, so both must change together. OnCreate has to come first, because OnInit and OnUpdate use
 * the behaviours without a null check.
 */
#include "display/actor/ActorDisplayBehaviorMgr.h"

#include "battle/actors/ActorTypes.h"
#include "display/actor/DisplayBehaviors.h"

void ActorDisplayBehaviorMgr::OnCreate(ActorDisplay* actorDisplay) {
    for (int i = 0; i < kBehaviors; ++i) {
        m_BehaviorStatuList[i] = CreateDisplayBehavior(static_cast<ActorBehaviorType>(i));
        m_BehaviorStatuList[i]->OnCreate(actorDisplay);
    }
}

void ActorDisplayBehaviorMgr::OnDestory() {
    // The list holds plain pointers, so it is emptied before the behaviours are destroyed.
    m_RunBehaviorList.Release();
    for (auto& behavior : m_BehaviorStatuList) {
        if (behavior) behavior->OnDestory();
        behavior.reset();
    }
}

void ActorDisplayBehaviorMgr::OnInit(BattleActorExport* actor) {
    m_RunBehaviorList.Clear();
    m_CurRunType = 0;
    for (const auto& behavior : m_BehaviorStatuList) behavior->OnInit(actor);
}

void ActorDisplayBehaviorMgr::OnUpdate(float elaspedTime) {
    for (ActorDisplayBehavior* behavior : m_RunBehaviorList) behavior->OnUpdate(elaspedTime);
    // Skipped while Moving is in the list, or it would be updated twice in one frame.
    if (!HasBehaviorStatuRun(ActorBehaviorType::Moving))
        GetBehaviorStatu(ActorBehaviorType::Moving)->OnUpdate(elaspedTime);
}

void ActorDisplayBehaviorMgr::OnEnterStatus(ActorBehaviorType type) {
    ActorDisplayBehavior* behavior = GetBehaviorStatu(type);
    if (!behavior) return;
    // A repeated entry adds nothing to the list, so a single OnLeaveStatus ends the state.
    if (HasBehaviorStatuRun(type)) return behavior->OnReEnter();
    behavior->OnEnter();
    m_RunBehaviorList.Add(behavior);
    m_CurRunType |= 1 << static_cast<int>(type);
}

void ActorDisplayBehaviorMgr::OnLeaveStatus(ActorBehaviorType type) {
    if (!HasBehaviorStatuRun(type)) return;
    ActorDisplayBehavior* behavior = GetBehaviorStatu(type);
    behavior->OnExit();
    m_RunBehaviorList.Remove(behavior);
    // With types 0 and 3 running the mask is 1 + 8 = 9; leaving 3 makes it 1.
    m_CurRunType &= ~(1 << static_cast<int>(type));
}

void ActorDisplayBehaviorMgr::OnEndAllRunStatus() {
    for (ActorDisplayBehavior* behavior : m_RunBehaviorList) behavior->OnExit();
    m_CurRunType = 0;
    m_RunBehaviorList.Clear();
}

ActorDisplayBehavior* ActorDisplayBehaviorMgr::GetBehaviorStatu(ActorBehaviorType type) const {
    // A negative type turns into a huge unsigned index, so one comparison rejects both ends.
    const auto index = static_cast<uint32_t>(type);
    return index < m_BehaviorStatuList.size() ? m_BehaviorStatuList[index].get() : nullptr;
}

bool ActorDisplayBehaviorMgr::HasBehaviorStatuRun(ActorBehaviorType type) const {
    const auto index = static_cast<uint32_t>(type);
    return index < kBehaviors && (m_CurRunType & (1 << index)) != 0;
}
