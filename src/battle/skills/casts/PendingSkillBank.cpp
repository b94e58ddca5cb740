/*
 * Defines the member functions of the per-actor skill managers, of the bookkeeping for one running
 * skill and of SkillMgr. Void functions return at once without using their arguments, and lookups
 * answer with null, 0, false or another value-initialised result. The getters that return a list
 * by reference each hand out a static list of their own. No call stores a pointer or changes a
 * member, so what is started, added or counted through one function is not visible through
 * another.
 */
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/phases/SkillDamagePhaseMgr.h"

// BattleActorSkillMgr.h
void BattleActorSkillMgr::OnCreate(BattleActor*) {}
void BattleActorSkillMgr::OnDestroy() {}
void BattleActorSkillMgr::Init() {}
void BattleActorSkillMgr::Clear() {}
void BattleActorSkillMgr::OnEnterBattle() {}
void BattleActorSkillMgr::OnExitBattle() {}
void BattleActorSkillMgr::OnActorRevival() {}
void BattleActorSkillMgr::OnFixedUpdate(int) {}
void BattleActorSkillMgr::OnEventTrigCastSkill(SkillTrigCastType, const SkillEventTriggerParam&) {}
void BattleActorSkillMgr::OnCastSkill(MobaSkill*) {}
void BattleActorSkillMgr::OnMultiSkillStayFinished(MobaSkill*) {}
void BattleActorSkillMgr::OnResetSwitchSkill() {}
void BattleActorSkillMgr::OnUpdateSkillCDTime() {}
void BattleActorSkillMgr::OnResetAllSkillCD(int) {}
void BattleActorSkillMgr::TpBreakSkill() {}
SkillLevelUpResult BattleActorSkillMgr::OnTalentSkillLevelUp() {
    return {};
}
void BattleActorSkillMgr::OnSkillLevelUp(int) {}
void BattleActorSkillMgr::OnSkillLevelUp(int, int) {}
// An argument of type SkillBarType selects this overload, the only one of this name with a result;
// a plain int selects the version above that returns nothing.
SkillLevelUpResult BattleActorSkillMgr::OnSkillLevelUp(SkillBarType) {
    return {};
}
// False tells the caller that no skill was added, so there is nothing for RemoveSkillByEvent to
// undo.
bool BattleActorSkillMgr::AddSkillByEvent(int, SkillType) {
    return {};
}
void BattleActorSkillMgr::RemoveSkillByEvent(int, SkillType) {}
// Null for every ID; the caller has to check it before using the skill.
MobaSkill* BattleActorSkillMgr::OnAddEquipSkill(int) {
    return {};
}
void BattleActorSkillMgr::OnRemoveEquipSkill(int, EquipSkillSource) {}
// The single-skill lookups return null for every key, including an ID or index that was passed to
// an add function before.
MobaSkill* BattleActorSkillMgr::GetSkillByID(int) const {
    return {};
}
MobaSkill* BattleActorSkillMgr::GetSkillByGroupID(int) const {
    return {};
}
const TList<MobaSkill*>& BattleActorSkillMgr::GetSkillListByGroupID(int) {
    // A reference needs an object that outlives the call, hence the static. It is one list for all
    // group IDs and all managers, created at the first call and kept until the program ends. The
    // const in the return type is what stops a caller from filling it for everyone else.
    static TList<MobaSkill*> none;
    return none;
}
MobaSkill* BattleActorSkillMgr::GetSkillByIndex(int) const {
    return {};
}
MobaSkill* BattleActorSkillMgr::GetSkillByBarType(SkillBarType) const {
    return {};
}
MobaSkill* BattleActorSkillMgr::GetNormalSkillByIndex(int) const {
    return {};
}
MobaSkill* BattleActorSkillMgr::GetNormalSkill(const BattleActor*) const {
    return {};
}
const TList<MobaSkill*>& BattleActorSkillMgr::GetAutoMainSkillsList() {
    // Separate from the list of the same name in the other getters, so two getters never return
    // the same address, while repeated calls of one getter always do.
    static TList<MobaSkill*> none;
    return none;
}
const TList<MobaSkill*>& BattleActorSkillMgr::GetAutoSkillsList() {
    static TList<MobaSkill*> none;
    return none;
}
const TList<MobaSkill*>& BattleActorSkillMgr::GetRaceSkillsList() {
    static TList<MobaSkill*> none;
    return none;
}
const TList<MobaSkill*>& BattleActorSkillMgr::GetAvatarSkillsList() {
    static TList<MobaSkill*> none;
    return none;
}
const TList<MobaSkill*>& BattleActorSkillMgr::GetAllTalentSkill() {
    static TList<MobaSkill*> none;
    return none;
}
const TList<MobaSkill*>& BattleActorSkillMgr::GetSelfRevivalSkillsList() {
    static TList<MobaSkill*> none;
    return none;
}
// Agrees with GetSelfRevivalSkillsList, whose list gets no entries here.
bool BattleActorSkillMgr::HasSelfRevivalSkillOK() {
    return {};
}
MobaSkill* BattleActorSkillMgr::GetMutiSkill2BySkillID(const MobaSkill*) const {
    return {};
}
MobaSkill* BattleActorSkillMgr::GetMutiSkill3BySkillID(const MobaSkill*) const {
    return {};
}
// Returns false without writing to the group, so the caller's variable holds whatever it held
// before and should be read only after a true.
bool BattleActorSkillMgr::GetSkillContactGroup(const MobaSkill*, SkillContactGroup&) const {
    return {};
}
bool BattleActorSkillMgr::CheckHasSameSkillGroupID(int) const {
    return {};
}
// 0 for every type, which fits the null from GetSkillByIndex: a loop up to this length does not
// run at all.
int BattleActorSkillMgr::GetSkillLength(SkillType) const {
    return {};
}
// Leaves the list in the order in which it came in, so callers cannot rely on the first entry
// having the highest or lowest priority.
void BattleActorSkillMgr::SortSkillByPriority(TList<MobaSkill*>&) {}
void BattleActorSkillMgr::State(StateVisitor&) const {}
void BattleActorSkillMgr::InitSkill(std::span<SkillContactGroup>, std::span<const int>) {}
void BattleActorSkillMgr::AddSkill(MobaSkill*) {}
void BattleActorSkillMgr::ActiveEquipSkill(MobaSkill*) {}
void BattleActorSkillMgr::OnMultiSkillSwitch(MobaSkill*) {}
void BattleActorSkillSystem::OnCreate(BattleActor*) {}
void BattleActorSkillSystem::OnDestroy() {}
void BattleActorSkillSystem::Clear() {}
void BattleActorSkillSystem::OnFixedUpdate(int) {}
void BattleActorSkillSystem::OnLevelUp() {}
void BattleActorSkillSystem::OnAddSkillPoint(SkillBarType, bool) {}
void BattleActorSkillSystem::State(StateVisitor&) const {}

// SkillRuntime.h
bool ActorUnique::IsActorUnique(const BattleActor*, bool) {
    return {};
}
// Independent of AddActorOneTimes, which counts nothing: after three calls for one actor this is
// false for any limit, also for 0.
bool ActorUnique::IsActorMoreThen(const BattleActor*, int) const {
    return {};
}
void ActorUnique::AddActorOneTimes(const BattleActor*) {}
void ActorUnique::State(StateVisitor&) const {}
void ActorUnique::UANode::State(StateVisitor&) const {}
// Null for each actor; the reference parameter means that a caller holding a pointer has to rule
// out null before the call.
ActorUnique::UANode* ActorUnique::Find(const BattleActor&) const {
    return {};
}
// Creates no entry for an unknown phase but returns null, so the result has to be checked before
// IsActorUnique is called on it.
ActorUnique* ActorUniqueMgr::GetPhaseUnique(int) {
    return {};
}
void ActorUniqueMgr::Clean() {}
void ActorUniqueMgr::State(StateVisitor&) const {}
void SkillRunTimeData::Clear() {}
void SkillRunTimeData::AddHits(int, int) {}
// 0 whatever was passed to AddHits before, and Clear makes no difference to it.
int SkillRunTimeData::GetHitCounter(int) const {
    return {};
}
void SkillRunTimeData::AddSpellFieldActor(int) {}
bool SkillRunTimeData::HasContainSpellFieldActor(int) const {
    return {};
}
void SkillRunTimeData::State(StateVisitor&) const {}
void SkillRuntime::OnStart(SkillMgr*, int, BattleActor*, MobaSkill*, const SkillTriggerParam&) {}
void SkillRuntime::OnFixedUpdate(int) {}
void SkillRuntime::OnStopSkill() {}
void SkillRuntime::OnEnd() {}
// Returns null and starts no flow, so the caller has no flow to keep or to stop.
SkillRunTimeFlow* SkillRuntime::ExecuteSkillFlow(const std::string&, const RuntimeFlowParam&) {
    return {};
}
// Neither clears nor fills the list. Targets from an earlier search stay in it, so a caller that
// reuses a list has to empty it first. The same holds for DoBulletSearch and DoSearchSkillField.
void SkillRuntime::DoSearchTarget(TList<BattleActor*>&, const PhaseSearch&) {}
// The out parameter is not written; its fields keep the values that the caller gave them.
void SkillRuntime::DoSkillEffect(int, BattleActor*, const LogicVector3&, const LogicVector3&, int,
                                 int, SkillEffectOutParam&) {}
void SkillRuntime::DoSkillEffect_DeadBody(int, int) {}
void SkillRuntime::DoBulletSearch(TList<BattleActor*>&, const LogicVector3&, const LogicVector3&,
                                  int, int) {}
void SkillRuntime::DoSearchSkillField(TList<SkillField*>&, const PhaseSearch&) {}
void SkillRuntime::OnFinishQianyao() {}
void SkillRuntime::OnFinishAfterRollEnd(bool) {}
void SkillRuntime::OnAttackBreakSkill(bool) {}
void SkillRuntime::OnSkillChatStart(int) {}
void SkillRuntime::OnSkillChatEnd(bool) {}
void SkillRuntime::OnSkillDone() {}
void SkillRuntime::OnSkilIHitInputTarget(BattleActor*) {}
// Null even after OnStart, which does not keep the skill it is given.
MobaSkill* SkillRuntime::GetRunMobaSkill() const {
    return {};
}
void SkillRuntime::State(StateVisitor&) const {}

// SkillMgr.h
SkillMgr::SkillMgr() {}
// Does not call Uninit or StopAllSkill, so anything they are needed for has to happen before the
// manager is destroyed.
SkillMgr::~SkillMgr() {}
void SkillMgr::Init(Battle*) {}
void SkillMgr::Uninit() {}
void SkillMgr::OnFrameTick(int) {}
// Keeps neither the skill, the actor nor the trigger parameter, so none of them has to outlive the
// call.
void SkillMgr::PlaySkill(MobaSkill*, BattleActor*, const SkillTriggerParam&, int) {}
void SkillMgr::StopSkill(MobaSkill*) {}
void SkillMgr::StopAllSkill() {}
void SkillMgr::OnSendInputSkillEvent(MobaSkill*, const BattleActorEventArgs_SkillEvent&) {}
void SkillMgr::OnSendSkillFlowNodeEvent(BattleActor*, int, FlowNodeEventType,
                                        const FlowNodeEventParam&) {}
void SkillMgr::OnSendSkillFlowNodeEvent(MobaSkill*, FlowNodeEventType) {}
void SkillMgr::CreateSkillField(Battle*, BattleActor*, const SkillDataCopy*, int,
                                const LogicVector3&, BattleActor*, int) {}
void SkillMgr::StopSkillField(SkillField*) {}
void SkillMgr::StopAllSkillField() {}
void SkillMgr::StopSkillFieldByGroupID(BattleActor*, int) {}
void SkillMgr::StopSkillFieldBySkillGroupID(BattleActor*, int) {}
// False for every ID and actor, also right after CreateSkillField, which registers no field.
bool SkillMgr::HasContainSkillField(int, const BattleActor*) const {
    return {};
}
void SkillMgr::OnSkillFieldBeRemoveEvent(BattleActor*, SkillFieldRemoveEventType) {}
void SkillMgr::State(StateVisitor&) const {}
