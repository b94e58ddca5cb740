/*
 * Chooses the skill that a unit casts on its own and where it aims it. FindSkill walks the
 * automatic skills and offers each to a test, which first asks MayCast about bans and locks, then
 * lets Aim fill the shared m_SkillTriggerParam, and last has Check judge the skill with that aim.
 * The search stops at the first accepted skill, so the shared parameter still describes it
 * afterwards. DecisionSkill wants a skill that can be cast now, while DecisionSkillSeekTarget also
 * takes one that is merely out of range and stores it as a reason to move.
 */
#include "battle/ai/ActorAISkillDecision.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBlackboard.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillTriggerParam.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "battle/skills/phases/SkillUtils.h"
#include "tables/battle/SkillTypes.h"

using enum SkillPointType;

namespace {

constexpr auto kAtActor = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
constexpr auto kAtPos = SkillCastInputMode::EN_SKILLINPUT_POS;

/// The skill groups for `skillSelectType` 1.
constexpr int kSelectedGroups[] = {13011, 11011, 14011, 15011, 12011, 12012, 13012};

bool IsSelected(const MobaSkill& skill) {
    return std::ranges::find(kSelectedGroups, skill.GetSkillGroupID()) != std::end(kSelectedGroups);
}

// True during both the wind-up and the recovery of a cast, so a skill isn't chosen again until
// both are over.
bool IsBeingCast(const MobaSkill& skill) {
    return skill.GetCastState() == Bev_SkillCastState::BEVSKILL_CAST_BEFOREROCK ||
           skill.GetCastState() == Bev_SkillCastState::BEVSKILL_CAST_AFTERROCK;
}

bool IsCastableAnytime(const MobaSkill& skill) {
    return skill.GetSkillData().GetSkillBattleCastType() ==
           SkillBattleCastType::SKILLBATTLECASTTYPE_ALL;
}

/// The check writes the target into `param`, hence the copy.
SkillCastStatus Check(MobaSkill* skill, SkillTriggerParam param) {
    return SkillUtils::CheckAutoSkillCastStatus(skill, param);
}

}  // namespace

ActorAISkillDecision::ActorAISkillDecision()
    : m_SkillTriggerParam(std::make_unique<SkillTriggerParam>()) {}
// Defined here because deleting the SkillTriggerParam needs its full definition, which this file
// includes.
ActorAISkillDecision::~ActorAISkillDecision() = default;

void ActorAISkillDecision::OnCreate(BattleActor* actor) {
    m_Owner = actor;
    m_ActorAISkillFilter.OnCreate(actor);
}

// Lifts all bans on automatic casting as well, so bans that should last must be set again
// afterwards.
void ActorAISkillDecision::Clear() {
    m_ActorAISkillFilter.Clear();
    m_SkillTriggerParam->Clean();
    m_SkillAutoCastBanList = {};
}

void ActorAISkillDecision::OnFixedUpdate(int elapsedTime) {
    m_ActorAISkillFilter.OnFixedUpdate(elapsedTime);
}

/// Returns the first automatic skill that is accepted, trying them from last to first.
template <class Accept>
MobaSkill* ActorAISkillDecision::FindSkill(bool isByPriority, Accept&& accept) {
    const TList<MobaSkill*>& skills = m_Owner->GetActorSkillMgr()->GetAutoSkillsList();
    if (skills.Count() == 0) return nullptr;
    // Moving the member out reuses its storage between searches. It also means that a search
    // started from within `accept` works on a list of its own and can't disturb this loop.
    TList<MobaSkill*> candidates = std::move(m_Candidates);  // copy `skills`, as it may change
    candidates.Clear();
    for (MobaSkill* skill : skills) candidates.Add(skill);
    // Sorts the copy, so the manager's own order stays as it is. Without sorting, that order
    // decides.
    if (isByPriority) BattleActorSkillMgr::SortSkillByPriority(candidates);
    MobaSkill* found = nullptr;
    for (int i = candidates.Count() - 1; i >= 0 && !found; --i)
        if (candidates[i] && accept(*candidates[i])) found = candidates[i];
    // Gives the storage back for the next search. An early return before this line would lose it.
    m_Candidates = std::move(candidates);
    return found;
}

MobaSkill* ActorAISkillDecision::DecisionSkill(bool bOnlyFindAllCastSkil, BattleActor* targetActor,
                                               int skillSelectType) {
    // Cleaned once per search and not per skill, so a skill that sets no target sees what an
    // earlier attempt left.
    m_SkillTriggerParam->Clean();
    return FindSkill(true, [&](MobaSkill& skill) {
        // The order matters: Aim must run before Check, which reads the target that Aim stored,
        // and the simple tests come first to spare the search for a target. Any `skillSelectType`
        // other than 1 puts no limit on the groups.
        return !IsBeingCast(skill) && (!bOnlyFindAllCastSkil || IsCastableAnytime(skill)) &&
               (skillSelectType != 1 || IsSelected(skill)) && MayCast(skill) &&
               Aim(skill, false, targetActor) &&
               Check(&skill, *m_SkillTriggerParam) == SkillCastStatus::OK;
    });
}

bool ActorAISkillDecision::DecisionSkillSeekTarget() {
    m_SkillTriggerParam->Clean();
    MobaSkill* found = FindSkill(false, [&](MobaSkill& skill) {
        if (!MayCast(skill) || !Aim(skill, true, nullptr)) return false;
        // Being too far away is acceptable here, because the unit is going to move into range. Any
        // other failure wouldn't be cured by moving.
        const SkillCastStatus status = Check(&skill, *m_SkillTriggerParam);
        return status == SkillCastStatus::OK || status == SkillCastStatus::DISTANCE_NOTENOUGH;
    });
    // The search stopped at this skill, so the parameter hasn't been overwritten by a later
    // attempt.
    if (found)
        m_Owner->GetAISystem()->SetSkillSeekTargetParam(m_SkillTriggerParam->targetActor, found);
    return found;
}

// Tests whether the unit may cast the skill by itself, before any target is known. Teleports are
// refused, as are skills that the AI must never use and those on a banned bar.
bool ActorAISkillDecision::MayCast(MobaSkill& skill) const {
    const MobaSkillData& data = skill.GetSkillData();
    // As an unsigned number, a negative bar type becomes huge and fails the bounds test below
    // instead of indexing before the list.
    const auto bar = static_cast<size_t>(data.GetSkillBarType());
    // An attached avatar skill is accepted even if it isn't marked as automatic; any other skill
    // needs that mark.
    const bool isAttachedAvatarSkill = skill.IsAvatarSkill() && skill.IsAttachAvatarSkill();
    if (skill.IsTpSkill() || (!isAttachedAvatarSkill && !skill.IsAutoSkill()) ||
        data.GetAIControlType() == SkillAIControlType::SKILLAICONTROLTYPE_NEVER ||
        (bar < m_SkillAutoCastBanList.size() && m_SkillAutoCastBanList[bar]))
        return false;
    // Skills with this mutex type are refused while the team's blackboard holds a lock on their
    // group, so that teammates don't cast the same one together.
    const bool isLockedByTeam =
        data.GetSkillCastMutexType() == SkillCastMutexType::SKILLCASTMUTEX_SAMETEAM &&
        m_Owner->GetBattleTeam()->GetTeamBlackboard()->HasAddCastSkillMutex(
            skill.GetSkillGroupID());
    return !isLockedByTeam && skill.GeSkillCastCondtion() == SkillCastStatus::OK;
}

/// Sets the target and position of a skill; false when there are none. Skills without a target keep
/// those of the previous attempt.
bool ActorAISkillDecision::Aim(MobaSkill& skill, bool bSeek, BattleActor* targetActor) {
    SkillTriggerParam& param = *m_SkillTriggerParam;
    // The default for all types; those that aim at a position change it below.
    param.inputTargetType = kAtActor;
    const SkillPointType type = skill.GetSkillPointType();
    const LogicVector3 pos = m_Owner->GetPosition();
    switch (type) {
        case SKILLPOINTTYPE_SLFE:
            param.targetActor = m_Owner;
            return true;
        case SKILLPOINTTYPE_SLFEPOS:
        case SKILLPOINTTYPE_TARGET:
        case SKILLPOINTTYPE_DIRECTION:
        case SKILLPOINTTYPE_AREA:
        case SKILLPOINTTYPE_AREATARGET:
            break;
        case SKILLPOINTTYPE_SLFE_TOPOINT:
            // While seeking, this type succeeds without setting a target, so the parameter keeps
            // the one it had.
            if (bSeek) return true;
            // Aims at the unit's own position with itself as the target. Both extra parameters are
            // read before the assignment and so survive it.
            param = {kAtPos, pos, m_Owner, param.extParam1, param.extParamPos};
            return true;
        case SKILLPOINTTYPE_TARGETOPPOSITEDIR:
            return bSeek || AimAway(skill);
        default:
            return true;
    }
    // The filter gets the seek flag and the suggested target. If it finds none, the null is
    // already stored and the skill is rejected.
    param.targetActor = m_ActorAISkillFilter.DoFilterSkillTarget(&skill, bSeek, targetActor);
    if (!param.targetActor) return false;
    // These two types follow the actor, so they need no position and keep the actor input mode.
    if (type == SKILLPOINTTYPE_TARGET || type == SKILLPOINTTYPE_AREATARGET) return true;
    param.inputTargetType = kAtPos;
    // A skill at the unit's own position still needs a target to be accepted, but it lands where
    // the caster stands. Directions and areas use the place where the target is now and don't
    // follow it.
    param.skillCastPos = type == SKILLPOINTTYPE_SLFEPOS ? pos : param.targetActor->GetPosition();
    return true;
}

/// Aims behind the unit, away from its target.
bool ActorAISkillDecision::AimAway(const MobaSkill& skill) {
    SkillTriggerParam& param = *m_SkillTriggerParam;
    // Uses the current target of the unit's vision and not the filter, since the skill moves away
    // from it.
    param.targetActor = m_Owner->GetAISystem()->m_ActorAIVision->GetTarget();
    if (!param.targetActor) return false;
    LogicVector3 direction = param.targetActor->GetPosition() - m_Owner->GetPosition();
    direction.NormalizeD4();
    param.inputTargetType = kAtPos;
    // The division removes the scale of 10000 from the direction. With a direction of 10000 along
    // x, an attack distance of 50000 and the unit at x = 200000, the result is 200000 - 10000 *
    // 50000 / 10000 = 150000, which is 50000 on the side away from the target.
    param.skillCastPos =
        m_Owner->GetPosition() - direction * skill.GetSkillData().GetAttackDistance() / 10000;
    return true;
}

// Checks with a parameter of its own, so the aim found by DecisionSkill isn't disturbed. Returns
// null when there is no normal skill or when it can't be cast at the target now.
MobaSkill* ActorAISkillDecision::DecisionSkillNormalSkill(BattleActor* target) {
    MobaSkill* normal = m_Owner->GetActorSkillMgr()->GetNormalSkill(target);
    const bool isOk = normal && Check(normal, {kAtActor, {}, target, 0, {}}) == SkillCastStatus::OK;
    return isOk ? normal : nullptr;
}

SkillCastStatus ActorAISkillDecision::IsSkillCanUseEx(BattleActor* target, int iSkillID,
                                                      const LogicVector3& skillCastPos,
                                                      SkillCastInputMode inputTargetType) {
    MobaSkill* skill = m_Owner->GetSkillByID(iSkillID);
    // A missing skill, an avatar skill that isn't attached and a switch skill that can't be used
    // now all give the same error, so a caller can't tell them apart. Bans and team locks from
    // MayCast aren't consulted here.
    if (!skill || (skill->IsAvatarSkill() && !skill->IsAttachAvatarSkill()) ||
        (skill->IsSwitchSkill() && !skill->IsSwitchSkillCanUse()))
        return SkillCastStatus::UNKNOW_ERROR;
    return Check(skill, {inputTargetType, skillCastPos, target, 0, {}});
}

// Reduces the status to yes or no. Use IsSkillCanUseEx when being out of range must be told from
// other failures.
bool ActorAISkillDecision::IsSkillCanUse(BattleActor* target, int iSkillID,
                                         const LogicVector3& skillCastPos,
                                         SkillCastInputMode inputTargetType) {
    return IsSkillCanUseEx(target, iSkillID, skillCastPos, inputTargetType) == SkillCastStatus::OK;
}

// Looks only at the cast type of the automatic skills, so the result can be true while none of
// them is ready or allowed.
bool ActorAISkillDecision::HasBattleAllCastSkill() const {
    return m_Owner->GetActorSkillMgr()->AnyAutoSkill(IsCastableAnytime);
}

MobaSkill* ActorAISkillDecision::GetGroupSkillInfo(int iSkillGroupID) const {
    return m_Owner->GetActorSkillMgr()->GetSkillByGroupID(iSkillGroupID);
}

void ActorAISkillDecision::BanAutoCastSkill(SkillBarType barType, bool ban) {
    const auto bar = static_cast<size_t>(barType);
    // Bar types outside the list are ignored, and MayCast treats them as not banned.
    if (bar < m_SkillAutoCastBanList.size()) m_SkillAutoCastBanList[bar] = ban;
}

// The candidate list isn't visited, because each search rebuilds it and its old contents affect
// nothing.
void ActorAISkillDecision::State(StateVisitor& visit) const {
    visit("m_ActorAISkillFilter", m_ActorAISkillFilter);
    visit("m_SkillTriggerParam", m_SkillTriggerParam);
    visit("m_SkillAutoCastBanList", m_SkillAutoCastBanList);
}
