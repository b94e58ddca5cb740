// What belongs to a unit, and how screens may change it.
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/orders/BattleActorEventInput.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/AITypes.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIUtils.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/buffs/BuffTypes.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "foundation/LogUtils.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/SkillTypes.h"

// --- related objects ---

BattleActorExport* BattleActorExport::Of(const BattleActor* actor) {
    // The null check lets the functions below wrap a lookup directly, as in Of(target), without
    // testing its result first.
    return actor ? actor->GetBattleActorExport() : nullptr;
}

BattleTeamGroupExport* BattleActorExport::GetBattleTeamGroupExport() const {
    // Two steps can come up empty: the unit may be gone, or it may belong to no group. Both end in
    // null.
    const BattleTeamGroup* group = m_BattleActor ? m_BattleActor->GetBattleTeamGroup() : nullptr;
    return group ? group->GetBattleTeamGroupExport() : nullptr;
}

// Name serves twice, as the function defined here and as the one called on the unit, so both must
// be spelled alike. Of() turns the unit that was found into its facade, and a missing one into
// null.
#define FORWARD_ACTOR(Name)                                                      \
    BattleActorExport* BattleActorExport::Name() const {                         \
        return m_BattleActor ? Of(AsFullActor(m_BattleActor)->Name()) : nullptr; \
    }
FORWARD_ACTOR(GetCallerActor)
FORWARD_ACTOR(GetActorPetOwner)
FORWARD_ACTOR(GetPertainGold)
FORWARD_ACTOR(GetGoldMineSceneActor)
FORWARD_ACTOR(GetGateSceneActor)
#undef FORWARD_ACTOR

BattleActorExport* BattleActorExport::GetCurTarget() const {
    // This target comes from the AI's vision, while GetAttackTarget() starts from the one held by
    // the AI system itself, so the two can differ at the same moment.
    return m_BattleActor ? Of(m_BattleActor->GetAISystem()->GetActorAIVision()->GetTarget())
                         : nullptr;
}

BattleActorExport* BattleActorExport::GetAttackTarget() const {
    if (!m_BattleActor) return nullptr;
    const ActorAISystem& ai = *m_BattleActor->GetAISystem();
    BattleActor* target = ai.GetAttackTarget();
    // The null test must stay first, as the other conditions use the target. A target that the AI
    // still holds is dropped here once it is dead, no longer valid for this unit's legion, or out
    // of the AI's sight.
    const bool isSeen = target && !target->IsDead() &&
                        BattleActorUtils::IsTargetValid(m_BattleActor->GetLegionType(), target) &&
                        ai.GetActorAIVision()->IsTargetInVisual(target);
    return isSeen ? Of(target) : nullptr;
}

int BattleActorExport::GetBattleActorDistance(const BattleActorExport* target) const {
    // Both units are needed. 0 therefore also stands for a null target or one whose unit is gone,
    // not just for no distance.
    return m_BattleActor && target && target->m_BattleActor
               ? BattleUtils::GetBattleActorDistance(m_BattleActor, target->m_BattleActor)
               : 0;
}

const TList<BattleActorExport*>& BattleActorExport::GetCarrayActorList() {
    // Clearing comes before the check of the unit, so that a facade whose unit is gone returns an
    // empty list and not the units of the last call.
    m_CarryActorExportList.Clear();
    if (m_BattleActor)
        for (const BattleActor* actor : m_BattleActor->GetCarrayActor())
            m_CarryActorExportList.Add(Of(actor));
    return m_CarryActorExportList;
}

// Fills the same member list as GetCarrayActorList() and then cuts it down in place. With three
// carried units, two of them dogfaces, the list holds three and then two, and a reference kept
// from GetCarrayActorList() now shows those two as well. Copy the first list if both are needed.
const TList<BattleActorExport*>& BattleActorExport::GetCarrayDogFaceList() {
    GetCarrayActorList();
    m_CarryActorExportList.Retain(
        [](const BattleActorExport* actor) { return actor->IsDogface(); });
    return m_CarryActorExportList;
}

const TList<BuffExport*>& BattleActorExport::GetBuffList() {
    m_BuffExportList.Clear();
    // Buffs that have ended can still be in the manager's list, so their status decides whether
    // they are shown.
    if (m_BattleActor)
        for (const Buff* buff : m_BattleActor->GetBuffMgr()->GetBuffList())
            if (buff->GetBuffStatus() != BUFFSTATUS::STATUS_END)
                m_BuffExportList.Add(buff->GetBuffExport());
    return m_BuffExportList;
}

// --- its skills ---

const TList<MobaSkillExport*>& BattleActorExport::List(
    const TList<MobaSkill*>& (BattleActorSkillMgr::*list)()) {
    // The parameter points to a member function of the skill manager, so each getter below only
    // has to name its source. They all share this one list: after GetAutoSkillsList() and then
    // GetRaceSkillsList(), both references show the race skills. Finish with one result, or copy
    // it, before asking for the next.
    m_TempMobaSkillExportList.Clear();
    if (m_BattleActor)
        for (const MobaSkill* skill : (m_BattleActor->GetActorSkillMgr()->*list)())
            m_TempMobaSkillExportList.Add(MobaSkillExport::Of(skill));
    return m_TempMobaSkillExportList;
}

const TList<MobaSkillExport*>& BattleActorExport::GetAutoMainSkillsList() {
    return List(&BattleActorSkillMgr::GetAutoMainSkillsList);
}

const TList<MobaSkillExport*>& BattleActorExport::GetAutoSkillsList() {
    return List(&BattleActorSkillMgr::GetAutoSkillsList);
}

const TList<MobaSkillExport*>& BattleActorExport::GetRaceSkillsList() {
    return List(&BattleActorSkillMgr::GetRaceSkillsList);
}

const TList<MobaSkillExport*>& BattleActorExport::GetAllTalentSkills() {
    return List(&BattleActorSkillMgr::GetAllTalentSkill);
}

// Does not use List(): it hands out the skill manager's own list of facades, so the getters above
// do not overwrite it and the function can be const.
const TList<MobaSkillExport*>& BattleActorExport::GetAllSkillsList() const {
    // Static because a reference to it is returned, which must stay valid after the call.
    static const TList<MobaSkillExport*> none;
    return m_BattleActor ? m_BattleActor->GetActorSkillMgr()->GetAllSkillExportList() : none;
}

MobaSkillExport* BattleActorExport::GetSkillBySkillBarType(SkillBarType barType) const {
    return m_BattleActor
               ? MobaSkillExport::Of(m_BattleActor->GetActorSkillMgr()->GetSkillByBarType(barType))
               : nullptr;
}

MobaSkillExport* BattleActorExport::GetNormalSkillByIndex(int index) const {
    return m_BattleActor ? MobaSkillExport::Of(
                               m_BattleActor->GetActorSkillMgr()->GetNormalSkillByIndex(index))
                         : nullptr;
}

MobaSkillExport* BattleActorExport::GetNormalSKill(const BattleActorExport* target) const {
    // The manager picks the normal skill by target, so there is no answer without one.
    return m_BattleActor && target && target->m_BattleActor
               ? MobaSkillExport::Of(
                     m_BattleActor->GetActorSkillMgr()->GetNormalSkill(target->m_BattleActor))
               : nullptr;
}

int BattleActorExport::GetNormalAttackRange(const BattleActorExport* target) const {
    return m_BattleActor && target && target->m_BattleActor
               ? ActorAIUtils::GetActorNormalAttackRange(m_BattleActor, target->m_BattleActor)
               : 0;
}

int BattleActorExport::GetAICurCastMobaSkillID() const {
    const MobaSkill* cast =
        m_BattleActor ? m_BattleActor->GetAISystem()->GetBevOutputCastSkill() : nullptr;
    return cast ? cast->GetSkillID() : 0;
}

int64_t BattleActorExport::GetTotalSkillBarDps(SkillBarType skillBarType) const {
    // Damage is recorded by skill ID, not by slot, so the slot is first resolved to the skill that
    // is in it now. Slot 3 is looked up and its skill's record returned; slot 5 is outside 1 to 4
    // and gives 0 without a lookup.
    const auto slot = static_cast<int>(skillBarType);
    const MobaSkillExport* skill =
        slot >= 1 && slot <= 4 ? GetSkillBySkillBarType(skillBarType) : nullptr;
    return skill ? GetSkillDpsRecord(skill->GetSkillID()) : 0;
}

// --- orders ---

void BattleActorExport::AddEventCmd(const BattleActorEventInput& input) {
    // Does not ask GetChangeableActor(), as an order is the way that remains when direct changes
    // are not allowed. Here only a missing unit stops it.
    if (m_BattleActor) m_BattleActor->GetActorEventMgr()->AddAsynEventCmd(input);
}

// The gate for the direct changes below; a new function that changes the unit without an order
// must start here too. Null means either that the unit is gone or that its battle forbids such
// changes. The unit is tested first because the battle is reached through it.
BattleActor* BattleActorExport::GetChangeableActor() const {
    return m_BattleActor && BattleExport::AllowsDirectChanges(*m_BattleActor->GetBattle())
               ? m_BattleActor
               : nullptr;
}

void BattleActorExport::AddSyncEventCmd(const BattleActorEventInput& input) {
    if (BattleActor* actor = GetChangeableActor())
        actor->GetActorEventMgr()->AddSyncEventCmd(input);
}

void BattleActorExport::ChangePosition(const LogicVector3& pos, const LogicVector3& direction) {
    // The gate is asked once for both steps, so position and facing are either both set or both
    // left alone.
    BattleActor* actor = GetChangeableActor();
    if (!actor) return;
    actor->SetPosition(pos, BattleActorPosChangeReason::BLINK);
    actor->SetFaceDir(direction, BattleActorFaceChangeReason::BACKSPAWN);
}

void BattleActorExport::OnChangeHp(int value) {
    // The value is passed on as it is; it is not limited to the range from 0 to GetHPMax() here.
    if (BattleActor* actor = GetChangeableActor())
        actor->GetActorAttrMgr()->AttrOpeSet(ResAttrType::EN_ATTR_HP, value,
                                             ATTRADDTYPE::ATTRADD_BASE);
}

void BattleActorExport::KillSelf() {
    // Calls the unit's OnDie() directly instead of lowering its health to 0.
    if (BattleActor* actor = GetChangeableActor()) actor->OnDie(nullptr);
}

void BattleActorExport::EnableAI(bool bEnableAI) {
    if (BattleActor* actor = GetChangeableActor()) actor->GetAISystem()->EnableAI(bEnableAI);
}

void BattleActorExport::EnableAutoAI(bool enableAI) {
    if (BattleActor* actor = GetChangeableActor()) actor->GetAISystem()->EnableAutoAI(enableAI);
}

void BattleActorExport::SetAIAutoFlag(Bev_AIAutoControlType type, bool flag) {
    if (BattleActor* actor = GetChangeableActor()) actor->GetAISystem()->SetAutoFlag(type, flag);
}

void BattleActorExport::SetBuffReverseAIAutoFlag(Bev_AIAutoControlType type, bool flag) {
    // These flags belong to the buff manager and are separate from those that SetAIAutoFlag() sets
    // in the AI system.
    if (BattleActor* actor = GetChangeableActor())
        actor->GetBuffMgr()->GetBuffAIAutoStatusSet()->SetReverseAutoFlag(type, flag);
}

void BattleActorExport::SetEnterBattle(bool inBattle) {
    if (BattleActor* actor = GetChangeableActor()) actor->GetAISystem()->SetEnterBattle(inBattle);
}

void BattleActorExport::EnableCmd(bool isOn) {
    if (BattleActor* actor = GetChangeableActor()) actor->GetAISystem()->EnableCmd(isOn);
}

void BattleActorExport::LockAITarget(const BattleActorExport* targetActor) {
    BattleActor* actor = GetChangeableActor();
    // Only the unit that gets the lock has to be changeable; the target just has to exist. A null
    // target is ignored and does not release an earlier lock.
    if (actor && targetActor && targetActor->m_BattleActor)
        actor->GetAISystem()->GetActorAIVision()->LockTarget(targetActor->m_BattleActor,
                                                             AILockTargetType::LOCK_NORMAL);
}

bool BattleActorExport::IsLockTarget() const {
    // This only reads, but it passes the gate as well, so false can also mean that direct changes
    // are not allowed.
    const BattleActor* actor = GetChangeableActor();
    return actor && actor->GetAISystem()->GetActorAIVision()->IsLockTarget();
}

void BattleActorExport::OnAddBuffID(int iBuffID) {
    BattleActor* actor = GetChangeableActor();
    if (!actor) return;
    // The buff is attached and recorded before the display is told, so that whoever handles the
    // event finds both done. Upgrades() may be null; the record is then skipped, but the event is
    // still sent.
    actor->GetBuffMgr()->AttachBuff({iBuffID, iBuffID, actor, {}});
    if (Upgrades()) Upgrades()->OnAddSkillPassive(iBuffID);
    BattleDisplayUtils::GetActorDispayEvent().OnFreshLearnSkillPassive();
}

void BattleActorExport::OnRemoveBuffByBuffID(int buffID) {
    if (BattleActor* actor = GetChangeableActor()) actor->GetBuffMgr()->RemoveBuffByBuffID(buffID);
}

void BattleActorExport::SetEndAllRunStatus() {
    if (BattleActor* actor = GetChangeableActor())
        actor->GetActorBehaviorMgr()->OnEndAllRunStatus();
}

void BattleActorExport::SetActorAnimationState(ActorBehaviorType type) {
    // Leaves the status given by type; no other status is entered here.
    if (BattleActor* actor = GetChangeableActor())
        actor->GetActorBehaviorMgr()->OnLeaveStatus(type);
}

void BattleActorExport::JoinActorInTeamGroup(const BattleTeamGroupExport* teamGroup) {
    BattleActor* actor = GetChangeableActor();
    if (!actor || !teamGroup || !teamGroup->GetOwner()) return;
    // A missing argument or a forbidden change is passed over silently above, but a unit without a
    // team is logged, with its resource ID in place of {0}.
    if (!actor->GetBattleTeam())
        return LogUtils::LogError("BattleTeamisnull.Resid={0}", actor->GetResID());
    // Only the type of the given group is used, and it goes to the unit's own team. Passing a
    // group of another team therefore does not move the unit to that team.
    actor->GetBattleTeam()->OnJoinBattleTeamGroup(teamGroup->GetOwner()->GetBattleTeamGroupType(),
                                                  actor->GetResID(), actor);
}
