/*
 * Defines members of the buff, its manager, the attribute record and the flag sets with bodies
 * that neither read nor write state. The void ones return at once and the others return a
 * value-initialized result: false, 0, a null pointer or the enum value 0. Results therefore depend
 * on neither the arguments nor the order of calls. A program may hold only one definition of each
 * function, so this code cannot be linked together with BuffEvent.cpp or BuffFlags.cpp, which
 * define some of the same members.
 */
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/buffs/BuffAttrRecord.h"
#include "battle/skills/buffs/BuffEvent.h"
#include "battle/skills/buffs/BuffFlags.h"
#include "battle/skills/buffs/BuffParams.h"

// BuffFlags.h
void BuffEffectSet::InRef(BuffEffectType) {}
// Does no check of the count, so a call without a matching InRef passes silently and logs nothing.
void BuffEffectSet::DeRef(BuffEffectType) {}
void BuffEffectSet::Reset(BuffEffectType) {}
// Agrees with the inline IsAnyActive, which is false too: the private mask starts empty and none
// of the bodies here sets a bit.
bool BuffEffectSet::IsActive(BuffEffectType) const {
    return {};
}
// Hands nothing to the visitor, so neither the counts nor the mask are visited.
void BuffEffectSet::State(StateVisitor&) const {}
void BuffAIAutoStatusSet::SetAutoFlag(Bev_AIAutoControlType, bool) {}
// Stays false even right after SetAutoFlag was called with true; the reverse pair below behaves
// alike.
bool BuffAIAutoStatusSet::GetAutoFlag(Bev_AIAutoControlType) const {
    return {};
}
void BuffAIAutoStatusSet::SetReverseAutoFlag(Bev_AIAutoControlType, bool) {}
bool BuffAIAutoStatusSet::GetReverseAutoFlag(Bev_AIAutoControlType) const {
    return {};
}
void BuffAIAutoStatusSet::SetAllReverseAutoFlag(bool) {}
void BuffAIAutoStatusSet::State(StateVisitor&) const {}

// ActorBuffMgr.h
void ActorBuffMgr::OnCreate(BattleActor*) {}
void ActorBuffMgr::Init() {}
void ActorBuffMgr::OnFixedUpdate(int) {}
void ActorBuffMgr::OnFixedFrameEnd() {}
void ActorBuffMgr::OnDie() {}
void ActorBuffMgr::OnRevival() {}
void ActorBuffMgr::Clear() {}
void ActorBuffMgr::OnDestroy() {}
// The result is false and the parameters are not stored. Attach in BuffEvent.cpp ignores the
// result, so its handlers carry on regardless.
bool ActorBuffMgr::AttachBuff(const BuffInParam&) {
    return {};
}
void ActorBuffMgr::OnTrigBuffEffect(BuffEffectTrigType, int, int) {}
// Does not pass the event on to any buff, so BuffEvent::OnEvent is not reached from here.
void ActorBuffMgr::OnBuffEvent(BuffEventTrigType, const BuffEventInParam&) {}
// Gives 0 for any amount: a call with 500 returns 0.
int ActorBuffMgr::OnBuffAbsorbDamge(BattleActor*, SkillDmgType, int) {
    return {};
}
// Leaves both reference arguments as they were, so a caller must initialize them before the call
// or it reads indeterminate values.
void ActorBuffMgr::GetAllBuffDmgAbsorbValue(SkillDmgType, int&, int&) const {}
// With false here, the group test in Infect skips nobody, while BuffAttacker stops early whenever
// its Param(0) is 1.
bool ActorBuffMgr::IsContainBuff(int) const {
    return {};
}
bool ActorBuffMgr::IsContainBuff(int, const BattleActor*) const {
    return {};
}
bool ActorBuffMgr::IsContainBufffByBuffID(int) const {
    return {};
}
bool ActorBuffMgr::IsHaveBuffBySubType(BuffPropertySubType) const {
    return {};
}
bool ActorBuffMgr::IsBuffContainAttachEffect(BuffAttachEffectType) const {
    return {};
}
// This and the other lookups that return a pointer give null, so a caller has to test the result
// before using it.
Buff* ActorBuffMgr::GetBuffByGroupID(int, const BattleActor*) const {
    return {};
}
Buff* ActorBuffMgr::GetBuffByBuffID(int, const BattleActor*) const {
    return {};
}
Buff* ActorBuffMgr::GetBuffByBuffID(int) const {
    return {};
}
Buff* ActorBuffMgr::GetBuffByBuffEffect(BuffEffectType) const {
    return {};
}
Buff* ActorBuffMgr::GetBuffBySubBuffType(BuffPropertySubType) const {
    return {};
}
Buff* ActorBuffMgr::GetBuffCtrlEffectByLeginType(BuffEffectType, LegionType) const {
    return {};
}
BattleActor* ActorBuffMgr::GetBuffCasterByGroupID(int) const {
    return {};
}
// Both counting queries return 0, so a loop or threshold based on them sees no buffs.
int ActorBuffMgr::GetBuffCntByBuffPropertyType(BuffPropertyType) const {
    return {};
}
int ActorBuffMgr::GetCanDispelBuffCntByBuffPropertyType(BuffPropertyType) const {
    return {};
}
bool ActorBuffMgr::HasContainEffectType(const ResBuffDescExport&, BuffEffectType) {
    return {};
}
void ActorBuffMgr::RemoveAllBuff() {}
void ActorBuffMgr::RemoveAllBuffByType(BuffPropertyType, const Buff*) {}
void ActorBuffMgr::RemoveAllBuffBySubType(BuffPropertySubType, const Buff*) {}
void ActorBuffMgr::RemoveBuffByGroupId(int, const Buff*) {}
// TurnIntoBuff calls this after attaching the new buff; with this body the old one is not taken
// off.
void ActorBuffMgr::RemoveBuffByBuffID(int) {}
void ActorBuffMgr::RemoveAllBuffByEffectType(BuffEffectType) {}
int ActorBuffMgr::DispelAllBuffByType(BuffPropertyType, const Buff*, LegionType,
                                      BuffPropertySubType) {
    return {};
}
void ActorBuffMgr::SetBuffCtrlEffect(BuffEffectType, bool) {}
bool ActorBuffMgr::IsInXSpace() const {
    return {};
}
bool ActorBuffMgr::IsInDeBuff() const {
    return {};
}
bool ActorBuffMgr::IsInSoftBuff() const {
    return {};
}
// By its name, false is the restrictive answer here and in the next two queries, whereas for a
// status query such as IsInStealth it means the status is absent.
bool ActorBuffMgr::IsCanCastSkill() const {
    return {};
}
bool ActorBuffMgr::IsCanCastNormalSkill() const {
    return {};
}
bool ActorBuffMgr::IsCanMove() const {
    return {};
}
bool ActorBuffMgr::IsGod() const {
    return {};
}
bool ActorBuffMgr::IsPhyImm() const {
    return {};
}
bool ActorBuffMgr::IsMagicImm() const {
    return {};
}
bool ActorBuffMgr::IsInSneer() const {
    return {};
}
bool ActorBuffMgr::IsInNetTrap() const {
    return {};
}
bool ActorBuffMgr::IsFlimsyBurying() const {
    return {};
}
bool ActorBuffMgr::IsDivineShield() const {
    return {};
}
bool ActorBuffMgr::IsInCyclone() const {
    return {};
}
bool ActorBuffMgr::IsInSmokeShell() const {
    return {};
}
bool ActorBuffMgr::IsInSeals() const {
    return {};
}
bool ActorBuffMgr::IsInChangeAvatar() const {
    return {};
}
bool ActorBuffMgr::IsInSoulFetter() const {
    return {};
}
bool ActorBuffMgr::IsInStealth() const {
    return {};
}
bool ActorBuffMgr::IsInAntiStealth() const {
    return {};
}
bool ActorBuffMgr::IsMindCtrl() const {
    return {};
}
bool ActorBuffMgr::IsFlashBeforeMove() const {
    return {};
}
void ActorBuffMgr::State(StateVisitor&) const {}
// AttachBuff does not consult this, so the false has no influence on its result.
bool ActorBuffMgr::IsRefused(const ResBuffDescExport&, const BuffInParam&) const {
    return {};
}
void ActorBuffMgr::AddBuff(const ResBuffDescExport&, const BuffInParam&) {}
bool ActorBuffMgr::MergeBuffResult(const ResBuffDescExport&, const BuffInParam&) {
    return {};
}

// BuffAttrRecord.h
void BuffAttrRecord::AttrRecordAdd(ResAttrType, int, ATTRADDTYPE) {}
void BuffAttrRecord::AttrRecordRemove(ResAttrType, int, ATTRADDTYPE) {}
// Returns 0 even for a key that was just added, since the add and remove bodies record nothing.
int BuffAttrRecord::GetRecordAttr(ResAttrType, ATTRADDTYPE) const {
    return {};
}
// An int first argument selects this overload and a SkillDescType selects the one further down, so
// the static type of the argument decides which key is meant.
void BuffAttrRecord::AttrRecordAdd(int, ResSkillAttrType, int, ATTRADDTYPE) {}
void BuffAttrRecord::AttrRecordRemove(int, ResSkillAttrType, int, ATTRADDTYPE) {}
int BuffAttrRecord::GetRecordAttr(int, ResSkillAttrType, ATTRADDTYPE) const {
    return {};
}
void BuffAttrRecord::AttrRecordAdd(SkillDescType, ResSkillAttrType, int, ATTRADDTYPE) {}
void BuffAttrRecord::AttrRecordRemove(SkillDescType, ResSkillAttrType, int, ATTRADDTYPE) {}
int BuffAttrRecord::GetRecordAttr(SkillDescType, ResSkillAttrType, ATTRADDTYPE) const {
    return {};
}
void BuffAttrRecord::State(StateVisitor&) const {}
void BuffAttrRecord::Record::State(StateVisitor&) const {}
// Takes the records by non-const reference but leaves them unchanged, as does Remove.
void BuffAttrRecord::Change(Records&, int, int, int, ATTRADDTYPE) {}
void BuffAttrRecord::Remove(Records&, int, int, int, ATTRADDTYPE) {}
int BuffAttrRecord::Get(const Records&, int, int, ATTRADDTYPE) {
    return {};
}

// Buff.h
void BuffRunTimeInfo::State(StateVisitor&) const {}
void BuffOutParam::State(StateVisitor&) const {}
// An empty constructor body still applies the default member initializers of the class. A scalar
// member without one stays indeterminate.
BuffEffectDmgAbsorb::BuffEffectDmgAbsorb() {}
Buff::Buff() {}
void Buff::OnCreate() {}
void Buff::OnDestory() {}
void Buff::OnClear() {}
// Keeps neither the row nor the parameters, so no pointer from the caller outlives the call.
void Buff::OnStart(BattleActor*, const ResBuffDescExport*, const BuffInParam&) {}
void Buff::OnFixedUpdate(int) {}
// Does not mark the buff as ended: IsBuffEnd is false before and after, also when RemoveSelf makes
// the call.
void Buff::OnStop(BuffEndType) {}
void Buff::StackBuff(BattleActor*, const ResBuffDescExport*, int) {}
void Buff::ReplaceBuff(BattleActor*, const ResBuffDescExport*, int) {}
void Buff::MergeBuffTime(const ResBuffDescExport*) {}
// ChangeLayer calls this without arguments, so the defaults must stand in the class declaration;
// repeating them here would not compile.
void Buff::StackBuffBySelf(BattleActor*, const ResBuffDescExport*, int) {}
void Buff::RemoveBuffOneLayer() {}
void Buff::ChangeBuffLayer(int) {}
void Buff::OnTrigBuffEffect(BuffEffectTrigType, int, int) {}
void Buff::OnBuffEvent(BuffEventTrigType, const BuffEventInParam&) {}
// A null giver is a case the handlers in BuffEvent.cpp allow for: they test it before use, and
// CastBuff passes it on as it is.
BattleActor* Buff::GetGiver() const {
    return {};
}
bool Buff::IsBuffEnd() const {
    return {};
}
int Buff::GetRemainContinueTime() const {
    return {};
}
int Buff::GetInterTime() const {
    return {};
}
int Buff::GetRemainDoAmount() const {
    return {};
}
// Both this and the group ID are 0 for any buff, so two buffs cannot be told apart by them.
int Buff::GetBuffID() const {
    return {};
}
int Buff::GetBuffGroupID() const {
    return {};
}
// The result is the enum value numbered 0, whichever enumerator, if any, has that number.
BuffPropertyType Buff::GetBuffType() const {
    return {};
}
BuffPropertySubType Buff::GetBuffSubType() const {
    return {};
}
int Buff::GetQualityType() const {
    return {};
}
SkillDescType Buff::GetSkillDescType() const {
    return {};
}
void Buff::State(StateVisitor&) const {}
void Buff::DoAddBuff(int) {}
void Buff::OnReset() {}
int Buff::CalContinueTime(const ResBuffDescExport&, int, int) const {
    return {};
}
int Buff::CalBattleEffectToBuffTime(int, const ResBuffDescExport&) const {
    return {};
}
void Buff::Renew(BattleActor*, const ResBuffDescExport*, int) {}
bool Buff::IsTimeTriggered() const {
    return {};
}
// Not const, unlike IsTimeTriggered, so it cannot be called through a const Buff although this
// body changes nothing.
int Buff::DueTriggers() {
    return {};
}
bool Buff::IsTriggeredBy(BuffEffectTrigType, int, int) const {
    return {};
}
void Buff::DoEffects(BUFFACTION, bool) {}
void Buff::TrigerBuffEffect() {}
void Buff::EndAllBuffEffect() {}
void Buff::ClearBuffEffect() {}
void Buff::ReSetBuffEffect() {}
void Buff::ReCalBuffEffect() {}
void Buff::ApplyFirstTrigger() {}

// BuffEvent.h
void BuffEvent::OnEvent(Buff*, const ResBuffEventExport&, BuffEventTrigType,
                        const BuffEventInParam&) {}
