/*
 * Manages the skills of one battle unit from learning to release, and counts the points that
 * upgrade them. InitSkill and Equip turn table rows into pooled skills, which sit in
 * m_AllSkillList for updates, events and lookups, and in a group that ties them to chain steps or
 * a switch partner. OnCastSkill uses that group to decide what can be cast next. Removal has two
 * stages: Forget unlinks a skill at once, and ReleaseForgotten must run later to return it to the
 * pool when no cast uses it. Clear frees whatever is left.
 */
#include "battle/skills/casts/BattleActorSkillMgr.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/protocol/BattleCreation.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "battle/skills/phases/SkillUtils.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

namespace {

// Compares IDs, not pointers, so two objects made from the same row are the same skill. Null
// matches nothing, not even null.
bool IsSame(const MobaSkill* a, const MobaSkill* b) {
    return a && b && a->GetSkillID() == b->GetSkillID();
}

bool IsOfGroup(const MobaSkill* skill, int groupId) {
    return skill && skill->GetSkillGroupID() == groupId;
}

MobaSkill* SelfOrAvatar(MobaSkill* skill) {
    return skill && skill->GetAvatarSkill() ? skill->GetAvatarSkill() : skill;
}

/// Returns the first group without a main skill, or null.
SkillContactGroup* FindFreeGroup(std::span<SkillContactGroup> groups) {
    // Only the main skill decides: a group whose main skill was unlinked counts as free even if
    // companions are still in it.
    for (SkillContactGroup& group : groups)
        if (!group.mainSkill) return &group;
    return nullptr;
}

}  // namespace

// --- life cycle ---

void BattleActorSkillMgr::Init() {
    const ResMobaMonsterDescExport* row = m_Owner->GetActorResData()->GetResMobaMonsterDesc();
    // Summoners' units and units without a row learn nothing here either.
    if (m_Owner->IsHero() || m_Owner->IsTeamSummoner() || !row) return;
    const auto learn = [this, row](std::span<SkillContactGroup> groups, auto getID, int count) {
        for (int i = 0; i < count; ++i) InitSkill(groups, (row->*getID)(i));
    };
    using Row = ResMobaMonsterDescExport;
    learn(m_NormalSKillList, &Row::GetNormalSkills, row->GetNormalSkills_Length());
    // Level-up and avatar skills share one array of four groups. Skills beyond that are still
    // learned, but InitSkill finds no group for them.
    learn(m_AvatarSKillList, &Row::GetNormalLevelUpSkills, row->GetNormalLevelUpSkills_Length());
    learn(m_AvatarSKillList, &Row::GetAvatarSkill, row->GetAvatarSkill_Length());
    learn(m_AutoSKillList, &Row::GetSkills, row->GetSkills_Length());
    learn(m_TalentSKillList, &Row::GetTalentSkills, row->GetTalentSkills_Length());
}

void BattleActorSkillMgr::Clear() {
    // All groups and lists drop their pointers before the skills go back to the pool, so nothing
    // here refers to a freed skill.
    for (const auto groups : AllGroups())
        for (SkillContactGroup& group : groups) group.Clear();
    m_NormalEnd = m_AutoEnd = 0;
    m_EquipSkillList.Clear();
    m_AllSkillList.Clear();
    m_AllSkillExportList.Clear();
    m_TempSkillList.Clear();
    m_ForgottenSkillList.Clear();
    m_LentGroupList.Clear();
    // This list owns the skills. It also holds those that Forget has removed but ReleaseForgotten
    // has not freed yet, so they are freed here too.
    for (MobaSkill* skill : m_AllocatedSkillList) {
        skill->Clear();
        BattleObjectPoolMgr::Inst->Free(skill);
    }
    m_AllocatedSkillList.Clear();
}

void BattleActorSkillMgr::OnEnterBattle() {
    if (m_Owner->IsHero()) {
        // Only these three groups are unlocked for a hero; equipped skills were already unlocked
        // in Equip.
        for (const auto groups : {std::span<SkillContactGroup>(m_SummonerSKillList),
                                  std::span<SkillContactGroup>(m_HiddenSKillList),
                                  std::span<SkillContactGroup>(m_RaceSkillList)})
            for (const SkillContactGroup& group : groups)
                if (group.mainSkill) group.mainSkill->UnLockSkillStatus();
    } else {
        // Most skills were unlocked when the unit was created, but could not attach their passive
        // buffs yet. Skills added by buffs since then are complete.
        for (MobaSkill* skill : m_AllSkillList) {
            // Equip has already unlocked these skills and sent them their talent event.
            if (m_EquipSkillList.Contains(skill)) continue;
            if (skill->GetSkillRunStatus() == SkillRunStatus::LOCK)
                skill->UnLockSkillStatus();
            else
                skill->OnUpdatePassiveBuff();
        }
    }
    // Runs after the unlocking above, so that talents receive the event in their unlocked state.
    OnEventTrigCastSkill(SkillTrigCastType::SKILLTRIGTYPE_TALENT, {m_Owner});
    const BattleCreateParams* params = m_Owner->GetBattle()->GetCreateParams();
    // Comes after the talent event because Equip sends that event to the new skill itself; the
    // other way round, the skill would get it twice.
    if (m_Owner->IsHero() && params && params->stSceneParams.iInitSkillID > 0)
        OnAddEquipSkill(params->stSceneParams.iInitSkillID);
}

void BattleActorSkillMgr::OnExitBattle() {
    for (MobaSkill* skill : m_AllSkillList) {
        skill->StopSkill();
        skill->StopCDSkillFlow();
    }
}

// Brings each skill back to its starting form. The avatar is removed before the talent event, so
// the event reaches the skill itself, whereas OnEventTrigCastSkill of this class would pass it to
// the avatar.
void BattleActorSkillMgr::OnActorRevival() {
    for (MobaSkill* skill : m_AllSkillList) {
        skill->StopSkill();
        skill->OnRemoveAvatarSkill();
        skill->OnUpdatePassiveBuff();
        skill->OnEventTrigCastSkill(SkillTrigCastType::SKILLTRIGTYPE_TALENT, {m_Owner});
    }
    OnResetSwitchSkill();
}

void BattleActorSkillMgr::OnFixedUpdate(int now) {
    const int count = m_AllSkillList.Count();  // new skills wait for the next frame
    // The current count is checked as well, because an update may remove skills. With 5 skills at
    // the start and 2 removed on the way, the loop ends at index 3 instead of reading past the
    // list.
    for (int i = 0; i < std::min(count, m_AllSkillList.Count()); ++i)
        SkillAt(i)->OnFixedUpdate(now);
}

// --- learning and removing skills ---

MobaSkill* BattleActorSkillMgr::AllocSkill(const ResSkillDescExport* row) {
    // Takes a skill from the pool and records it as owned, but does not list it: the caller must
    // still call AddSkill or AddToLists to make it visible to lookups and updates.
    auto* skill = BattleObjectPoolMgr::Inst->Alloc<MobaSkill>();
    m_AllocatedSkillList.Add(skill);
    // The count before adding equals the position that the skill gets if it is added next.
    skill->Init(m_Owner, row, m_AllSkillList.Count());
    return skill;
}

// Finds a free group and extends the used part of the array to include it. The caller must set the
// main skill, or the next call returns the same group again.
SkillContactGroup* BattleActorSkillMgr::ReserveGroup(std::span<SkillContactGroup> groups) {
    SkillContactGroup* group = FindFreeGroup(groups);
    if (!group) return nullptr;
    group->Clear();  // removes steps of a chain whose main skill is gone
    // The end is one past the index, and only grows until Clear. If groups 0 and 1 were used and 0
    // is free again, reusing it gives an end of 1, and the stored 2 stays, so group 1 is still
    // visited.
    const auto end = static_cast<uint32_t>(group - groups.data()) + 1;
    // The address of the array tells which role the span stands for. Arrays other than these two
    // are short and have no stored end.
    if (groups.data() == m_AutoSKillList.data()) m_AutoEnd = std::max(m_AutoEnd, end);
    if (groups.data() == m_NormalSKillList.data()) m_NormalEnd = std::max(m_NormalEnd, end);
    return group;
}

SkillContactGroup BattleActorSkillMgr::InitSkill(std::span<SkillContactGroup> groups, int skillID) {
    if (skillID <= 0) return {};
    const auto* row = BattleRowOf<ResSkillDescExport>(skillID);
    if (!row) {
        LogUtils::LogError("ActorSkillMgrResSkillDescisnull,skillid:{0}", skillID);
        return {};
    }
    // Levels of a skill have consecutive IDs. For skill 1001 of level 1 and a unit of level 3, the
    // row is 1001 + 3 - 1 = 1003. If there is no such row, the listed one is kept.
    if (const auto* levelRow =
            BattleRowOf<ResSkillDescExport>(skillID + m_Owner->GetLevel() - row->iLevel()))
        row = levelRow;

    // Stands in when all groups are taken: the skill is then learned and unlocked, but belongs to
    // no group. The result is returned by value, as this local does not outlive the call.
    SkillContactGroup fallback;
    SkillContactGroup* free = ReserveGroup(groups);
    SkillContactGroup& group = free ? *free : fallback;
    group.mainSkill = AllocSkill(row);
    AddSkill(group.mainSkill);
    group.mainSkill->UnLockSkillStatus();

    // An ID of zero or less means that there is no companion. Companions are learned but not
    // unlocked here; OnEnterBattle or AddSkillByEvent does that.
    const auto learnCompanion = [this](int id) -> MobaSkill* {
        if (id <= 0) return nullptr;
        const auto* companion = BattleRowOf<ResSkillDescExport>(id);
        if (!companion) LogUtils::LogError("ActorSkillMgrResSkillDescisnull,skillid:{0}", id);
        if (!companion) return nullptr;
        MobaSkill* skill = AllocSkill(companion);
        AddSkill(skill);
        return skill;
    };
    // The row is already the one for the unit's level, so the companion IDs are taken as they are,
    // without another level shift.
    group.autoSkill2 = learnCompanion(row->iSecondSkill());
    group.autoSkill3 = learnCompanion(row->iThreeSkill());
    group.switchSkill = learnCompanion(row->iSwitchSkill());
    // Set even when there is no partner, which leaves null in the skill. This is a second pointer
    // to the partner besides the group's, and Unlink has to clear both.
    group.mainSkill->GetSkillSwitchData().switchSkill = group.switchSkill;
    return group;
}

// Keeps group IDs unique among the listed skills of units other than heroes. A rejected skill is
// still owned through m_AllocatedSkillList, so Clear returns it to the pool.
void BattleActorSkillMgr::AddSkill(MobaSkill* skill) {
    if (CheckHasSameSkillGroupID(skill->GetSkillGroupID()))
        return LogUtils::LogError("CheckHasSameSkillGroupIDhassameskillGroupID:{0}",
                                  skill->GetSkillGroupID());
    AddToLists(skill);
}

// The two lists run in parallel: the same index means the same skill in both, and Forget relies on
// that. m_FirstSkill has to follow every change of entry 0, since SkillAt reads it in place of the
// list.
void BattleActorSkillMgr::AddToLists(MobaSkill* skill) {
    m_AllSkillList.Add(skill);
    m_FirstSkill = m_AllSkillList[0];
    m_AllSkillExportList.Add(skill->GetMobaSkillExport());
}

// The result only speaks of room. An ID without a row adds nothing and still gives true, and so
// does any other type.
bool BattleActorSkillMgr::AddSkillByEvent(int skillID, SkillType type) {
    if (type != SkillType::SKILLTYPE_AUTO) return true;
    // Checked up front because InitSkill would learn the skill even without a free group. With 30
    // skills in the 30 groups, this returns false.
    if (GetSkillLength(type) >= static_cast<int>(m_AutoSKillList.size())) return false;
    const SkillContactGroup learned = InitSkill(m_AutoSKillList, skillID);
    // Companions are unlocked when the unit enters the battle, which has already happened.
    for (MobaSkill* companion : {learned.autoSkill2, learned.autoSkill3, learned.switchSkill})
        if (companion) companion->UnLockSkillStatus();
    return true;
}

// Matches by group ID, so a skill that was learned with the row of a higher level is found from
// the ID of a lower one in the same group.
void BattleActorSkillMgr::RemoveSkillByEvent(int skillID, SkillType type) {
    const auto* row = BattleRowOf<ResSkillDescExport>(skillID);
    if (type != SkillType::SKILLTYPE_AUTO || !row) return;
    for (SkillContactGroup& group : m_AutoSKillList) {
        if (!IsOfGroup(group.mainSkill, row->iGroupID())) continue;
        // The braces copy the four pointers first. Forget sets the group's own slots to null
        // during the loop, which does not disturb the copies.
        for (MobaSkill* skill :
             {group.mainSkill, group.autoSkill2, group.autoSkill3, group.switchSkill}) {
            if (!skill) continue;
            skill->StopSkill();
            Forget(skill);
        }
        group.Clear();
    }
    // Catches skills of this group ID that are listed without an automatic group, such as those
    // learned when all groups were taken.
    ForgetGroup(row->iGroupID());
}

MobaSkill* BattleActorSkillMgr::OnAddEquipSkill(int skillID) {
    const auto* row = BattleRowOf<ResSkillDescExport>(skillID);
    if (!row) {
        LogUtils::LogError("OnAddEquipSkillnotfindskillID:{0}", skillID);
        return nullptr;
    }
    // Drops all loans of this group, so the skill now belongs to the unit: a later
    // RemoveTemporarySkill finds no loan and leaves it alone.
    m_LentGroupList.Retain([row](int group) { return group != row->iGroupID(); });
    return Equip(row);
}

// Adds the skill if its group is new, then activates and announces it. Does not touch the loans,
// which is why both the lasting and the temporary way of adding can use it.
MobaSkill* BattleActorSkillMgr::Equip(const ResSkillDescExport* row) {
    MobaSkill* skill = GetSkillByGroupID(row->iGroupID());
    // A listed skill of the same group is reused whatever its ID, so equipping twice makes no
    // second copy. The steps after this block are repeated, though.
    if (!skill) {
        skill = AllocSkill(row);
        m_EquipSkillList.Add(skill);
        // Skips the duplicate check of AddSkill, as the lookup above has just found no skill of
        // this group.
        AddToLists(skill);
        SkillContactGroup* group = ReserveGroup(m_AutoSKillList);
        if (!group) {
            LogUtils::LogError("技能数量超过上限  最大数量为：{0}",
                               static_cast<int>(m_AutoSKillList.size()));
            return nullptr;
        }
        group->mainSkill = skill;
    }
    skill->UnLockSkillStatus();
    skill->OnEventTrigCastSkill(SkillTrigCastType::SKILLTRIGTYPE_TALENT, {m_Owner});
    // Units without an upgrade configuration skip this.
    if (auto* upgrades = m_Owner->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration())
        upgrades->OnAddEquipSkill(row->iSkillID());
    BattleDisplayUtils::GetActorDispayEvent().OnEquipSkill(m_Owner->GetBattleActorExport(),
                                                           skill->GetMobaSkillExport());
    return skill;
}

void BattleActorSkillMgr::OnRemoveEquipSkill(int skillID, EquipSkillSource source) {
    const auto* row = BattleRowOf<ResSkillDescExport>(skillID);
    if (!row) return LogUtils::LogError("OnRemoveEquipSkillnotfindskillID:{0}", skillID);
    // Does not stop the skill: casts that are under way go on, and the skill waits in
    // m_ForgottenSkillList until they end.
    if (source == EquipSkillSource::BUFF) ForgetGroup(row->iGroupID());
    if (auto* upgrades = m_Owner->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration())
        upgrades->OnRemoveEquipSkill(skillID);
}

// Counts loans per group. Two calls for group 7 store 7 twice; the first removal leaves one entry
// and keeps the skill, the second leaves none and removes it.
void BattleActorSkillMgr::AddTemporarySkill(int skillID) {
    const auto* row = BattleRowOf<ResSkillDescExport>(skillID);
    if (!row) return LogUtils::LogError("OnAddEquipSkillnotfindskillID:{0}", skillID);
    const int group = row->iGroupID();
    // A listed skill without a loan is the unit's own. Recording a loan for it would let
    // RemoveTemporarySkill take it away later.
    if (GetSkillByGroupID(group) && !m_LentGroupList.Contains(group)) return;
    m_LentGroupList.Add(group);
    // Calls Equip directly, because OnAddEquipSkill would delete the loan just recorded.
    Equip(row);
}

void BattleActorSkillMgr::RemoveTemporarySkill(int skillID) {
    const auto* row = BattleRowOf<ResSkillDescExport>(skillID);
    // Gives back one loan and goes on only if that was the last. When no loan is recorded, Remove
    // fails and nothing happens.
    if (row && m_LentGroupList.Remove(row->iGroupID()) &&
        !m_LentGroupList.Contains(row->iGroupID()))
        OnRemoveEquipSkill(skillID, EquipSkillSource::BUFF);
}

void BattleActorSkillMgr::ForgetGroup(int groupId) {
    // Runs backwards because Forget takes the entry out of this list, which moves only entries
    // that were already visited.
    for (int i = m_AllSkillList.Count() - 1; i >= 0; --i)
        if (IsOfGroup(m_AllSkillList[i], groupId)) Forget(m_AllSkillList[i]);
}

// Takes the skill out of use at once, but leaves its memory alone, since a running cast may still
// need it.
void BattleActorSkillMgr::Forget(MobaSkill* skill) {
    for (int i = m_AllSkillList.Count() - 1; i >= 0; --i) {
        if (m_AllSkillList[i] != skill) continue;
        m_AllSkillList.RemoveAt(i);
        // The same index in both lists, to keep them parallel.
        m_AllSkillExportList.RemoveAt(i);
        m_FirstSkill = m_AllSkillList[0];
    }
    m_EquipSkillList.Remove(skill);
    Unlink(skill);
    // The check prevents a double entry, which would make ReleaseForgotten free the skill twice.
    if (!m_ForgottenSkillList.Contains(skill)) m_ForgottenSkillList.Add(skill);
    // Marks that ReleaseForgotten has work to do; that method resets the flag when the list is
    // empty.
    m_Owner->SetNeedsUpdate(ActorUpdate::FORGOTTEN_SKILLS, true);
}

/// Removes all pointers to the skill: it returns to the pool and may soon belong to another unit.
void BattleActorSkillMgr::Unlink(MobaSkill* skill) {
    // Clears only the slots that hold this skill. If it was the main skill of a chain, the later
    // steps stay in the group until ReserveGroup clears it for reuse.
    for (const auto groups : AllGroups())
        for (SkillContactGroup& group : groups)
            for (MobaSkill** slot :
                 {&group.mainSkill, &group.autoSkill2, &group.autoSkill3, &group.switchSkill})
                if (*slot == skill) *slot = nullptr;
    // Searches the owned skills rather than the listed ones, so that forgotten skills lose their
    // pointer too.
    for (MobaSkill* other : m_AllocatedSkillList)
        if (other->GetSkillSwitchData().switchSkill == skill)
            other->GetSkillSwitchData().switchSkill = nullptr;
    // Avatars are linked in both directions: this skill may be the avatar of a parent, or have an
    // avatar of its own. Both links have to go.
    if (MobaSkill* parent = skill->GetSkillAvatar().parentMobaSkill) parent->OnRemoveAvatarSkill();
    skill->OnRemoveAvatarSkill();
    m_Owner->GetAISystem()->OnForgetSkill(skill);
}

/// A removed skill is kept while its casts run; one of them may have caused the removal.
void BattleActorSkillMgr::ReleaseForgotten() {
    for (int i = m_ForgottenSkillList.Count() - 1; i >= 0; --i) {
        MobaSkill* skill = m_ForgottenSkillList[i];
        // Still in use, so it stays in the list and is tried again at the next call.
        if (m_Owner->GetBattle()->GetSkillMgr()->IsCasting(skill)) continue;
        m_ForgottenSkillList.RemoveAt(i);
        // Has to leave the owned list before it is freed, or Clear would free it a second time.
        m_AllocatedSkillList.Remove(skill);
        skill->Clear();
        BattleObjectPoolMgr::Inst->Free(skill);
    }
    // Stays set while any skill is still waiting, so that the release is tried again.
    m_Owner->SetNeedsUpdate(ActorUpdate::FORGOTTEN_SKILLS, m_ForgottenSkillList.Count() > 0);
}

// --- events ---

void BattleActorSkillMgr::OnEventTrigCastSkill(SkillTrigCastType type,
                                               const SkillEventTriggerParam& param) {
    // Reads the count anew in each pass, so a skill added by a handler gets the event as well,
    // unlike in OnFixedUpdate. Iterating by index also allows the list to grow meanwhile.
    for (int i = 0; i < m_AllSkillList.Count(); ++i) {
        MobaSkill* skill = SkillAt(i);
        // While a skill is replaced by its avatar, the avatar gets the event in its place.
        if (MobaSkill* avatar = skill->GetAvatarSkill()) skill = avatar;
        skill->OnEventTrigCastSkill(type, param);
    }
}

void BattleActorSkillMgr::OnCastSkill(MobaSkill* skill) {
    const SkillType type = skill->GetSkillType();
    // Relies on the order of the SkillType values: the chain steps and the switch type have to lie
    // between these two.
    if (type >= SkillType::SKILLTYPE_AUTO && type <= SkillType::SKILLTYPE_SWITCH)
        OnMultiSkillSwitch(skill);
}

// Moves a chain or a pair on after a cast. In a chain of three, casting the main skill activates
// step 2, step 2 activates step 3, and step 3 activates the main skill again. Each cast also locks
// the skill that was cast.
void BattleActorSkillMgr::OnMultiSkillSwitch(MobaSkill* skill) {
    const SkillType type = skill->GetSkillType();
    SkillContactGroup group;
    if (!GetSkillContactGroup(skill, group)) {
        // An automatic skill may be without a group, for instance when all were taken as it was
        // learned, so that case is not logged. Later steps and pairs cannot work without one.
        if (type != SkillType::SKILLTYPE_AUTO)
            LogUtils::LogError("BattleActorSkillMgr::OnCastSkillskillIndex<0,id:{0}",
                               skill->GetSkillID());
        return;
    }
    if (type == SkillType::SKILLTYPE_SWITCH) {
        // Casting one skill of the pair enables the other, which starts with its cooldown.
        MobaSkill* other = skill == group.mainSkill ? group.switchSkill : group.mainSkill;
        if (other) {
            other->GetSkillCDData().OnChangeCd(m_Owner->GetBattle()->GetBattleAccuTime());
            // CLOSE marks the skill whose turn it is, and OPEN the one just cast.
            // OnResetSwitchSkill uses the flags in the same way.
            other->GetSkillSwitchData().m_FlagType = SwitchFlagType::CLOSE;
        }
        skill->GetSkillSwitchData().m_FlagType = SwitchFlagType::OPEN;
        return;
    }
    // The default covers the last step: step 3, or step 2 of a chain that has no third. Both lead
    // back to the main skill.
    MobaSkill* next = group.mainSkill;
    if (type == SkillType::SKILLTYPE_AUTO) next = group.autoSkill2;
    if (type == SkillType::SKILLTYPE_AUTO2 && group.autoSkill3) next = group.autoSkill3;
    // A single skill without a second step ends here, and so is not locked by its own cast.
    if (!next) return;
    next->OnActiveSkillStatus();
    skill->ChangeSkillRunStatus(SkillRunStatus::MULTISTEP_LOCK);
}

// Ends a chain early: locks the step that was missed, makes the main skill active again and starts
// its cooldown.
void BattleActorSkillMgr::OnMultiSkillStayFinished(MobaSkill* step) {
    if (!step->IsMultiStepSkill()) return;
    step->ChangeSkillRunStatus(SkillRunStatus::MULTISTEP_LOCK);
    SkillContactGroup group;
    if (!GetSkillContactGroup(step, group) || !group.mainSkill)
        return LogUtils::LogError(
            "BattleActorSkillMgr::OnMultiSkillStayFinishedskillIndex<0,id:{0}", step->GetSkillID());
    group.mainSkill->OnActiveSkillStatus();
    // The cooldown belongs to the main skill, as the chain starts again from there.
    group.mainSkill->OnStartCD(SkillCDStartType::SKILLCDSTARTTYPE_SKILLROLLEND);
}

// Gives the turn back to the main skill of each pair, whichever was cast last.
void BattleActorSkillMgr::OnResetSwitchSkill() {
    for (const auto groups : {std::span<SkillContactGroup>(m_AutoSKillList),
                              std::span<SkillContactGroup>(m_SummonerSKillList),
                              std::span<SkillContactGroup>(m_RaceSkillList)}) {
        for (const SkillContactGroup& group : groups) {
            if (!group.mainSkill || !group.mainSkill->IsSwitchSkill()) continue;
            group.mainSkill->GetSkillSwitchData().m_FlagType = SwitchFlagType::CLOSE;
            if (group.switchSkill)
                group.switchSkill->GetSkillSwitchData().m_FlagType = SwitchFlagType::OPEN;
        }
    }
}

// Covers main skills only, and leaves out talent, summoner, hidden and race skills.
void BattleActorSkillMgr::OnUpdateSkillCDTime() {
    for (const auto groups : {std::span<SkillContactGroup>(m_NormalSKillList),
                              std::span<SkillContactGroup>(m_AutoSKillList),
                              std::span<SkillContactGroup>(m_AvatarSKillList)})
        for (const SkillContactGroup& group : groups)
            if (group.mainSkill) group.mainSkill->OnUpdateSkillCDTime();
}

void BattleActorSkillMgr::OnResetAllSkillCD(int iValue) {
    for (MobaSkill* skill : m_AllSkillList) skill->ResetCD(iValue);
}

void BattleActorSkillMgr::TpBreakSkill() {
    for (MobaSkill* skill : m_AllSkillList)
        if (skill->IsCanBeTpBreak()) skill->StopSkill();
}

// Upgrades the first talent that sits on the talent bar and ignores those after it. Returns
// SKILLUP_FAILED when there is none.
SkillLevelUpResult BattleActorSkillMgr::OnTalentSkillLevelUp() {
    constexpr int kMaxLevels = 3;
    for (const SkillContactGroup& group : m_TalentSKillList) {
        MobaSkill* talent = group.mainSkill;
        if (!talent ||
            talent->GetSkillData().GetSkillBarType() != SkillBarType::SKILLBARTYPE_TALENT)
            continue;
        if (talent->GetSkillLevel() > kMaxLevels) return SkillLevelUpResult::SKILLUP_LEVELMAX;
        talent->OnSkillLevelUp();
        // Ends fields left by the previous level before the event below fires the talent again, so
        // that the two do not run side by side.
        m_Owner->GetBattle()->GetSkillMgr()->StopSkillFieldBySkillGroupID(
            m_Owner, talent->GetSkillGroupID());
        talent->OnEventTrigCastSkill(SkillTrigCastType::SKILLTRIGTYPE_TALENT, {m_Owner});
        return SkillLevelUpResult::SKILLUP_SUCC;
    }
    return SkillLevelUpResult::SKILLUP_FAILED;
}

// Needs the exact ID of a main skill. Companions are not searched, and an unknown ID does nothing.
void BattleActorSkillMgr::OnSkillLevelUp(int skillId) {
    for (const SkillContactGroup& group : m_AutoSKillList)
        if (group.mainSkill && group.mainSkill->GetSkillID() == skillId)
            return group.mainSkill->OnSkillLevelUp();
}

SkillLevelUpResult BattleActorSkillMgr::OnSkillLevelUp(SkillBarType) {
    // Talents are only unlocked here; OnTalentSkillLevelUp raises their level.
    for (const SkillContactGroup& group : m_TalentSKillList)
        if (group.mainSkill) group.mainSkill->UnLockSkillStatus();
    for (const auto groups : {std::span<SkillContactGroup>(m_NormalSKillList),
                              std::span<SkillContactGroup>(m_AvatarSKillList),
                              std::span<SkillContactGroup>(m_AutoSKillList)}) {
        for (const SkillContactGroup& group : groups) {
            if (!group.mainSkill) continue;
            // The first upgrade of a locked skill only unlocks it, and its level rises from the
            // next one on.
            if (group.mainSkill->GetSkillRunStatus() == SkillRunStatus::LOCK)
                group.mainSkill->UnLockSkillStatus();
            else
                group.mainSkill->OnSkillLevelUp();
        }
    }
    return SkillLevelUpResult::SKILLUP_SUCC;
}

// --- finding skills ---

std::array<std::span<SkillContactGroup>, 7> BattleActorSkillMgr::AllGroups() {
    // Clear and Unlink reach the groups only through this list. An array added to the class has to
    // be added here too, or it would keep pointers to skills that are back in the pool.
    return {m_AutoSKillList,   m_TalentSKillList, m_SummonerSKillList, m_AvatarSKillList,
            m_HiddenSKillList, m_RaceSkillList,   m_NormalSKillList};
}

// Returns the first match in learning order, or null.
template <class Fits>
MobaSkill* BattleActorSkillMgr::FindSkill(Fits fits) const {
    for (int i = 0; i < m_AllSkillList.Count(); ++i)
        if (MobaSkill* skill = SkillAt(i); fits(*skill)) return skill;
    return nullptr;
}

// Refills the shared buffer, so `fits` must not call another getter that uses it.
template <class Fits>
const TList<MobaSkill*>& BattleActorSkillMgr::ListSkills(Fits fits) {
    m_TempSkillList.Clear();
    for (MobaSkill* skill : m_AllSkillList)
        if (fits(*skill)) m_TempSkillList.Add(skill);
    return m_TempSkillList;
}

// Skips empty groups, so a position in the result is not a group index: main skills in groups 0
// and 2 give entries 0 and 1.
const TList<MobaSkill*>& BattleActorSkillMgr::ListMainSkills(
    std::span<const SkillContactGroup> groups) {
    m_TempSkillList.Clear();
    for (const SkillContactGroup& group : groups)
        if (group.mainSkill) m_TempSkillList.Add(group.mainSkill);
    return m_TempSkillList;
}

MobaSkill* BattleActorSkillMgr::GetSkillByID(int id) const {
    return FindSkill([id](const MobaSkill& skill) { return skill.GetSkillID() == id; });
}

MobaSkill* BattleActorSkillMgr::GetSkillByGroupID(int groupId) const {
    return FindSkill([=](const MobaSkill& skill) { return skill.GetSkillGroupID() == groupId; });
}

MobaSkill* BattleActorSkillMgr::GetCastSkill(int groupId) const {
    // A listed skill takes precedence: if the group was learned again while old casts run, they
    // get the new skill.
    if (MobaSkill* skill = GetSkillByGroupID(groupId)) return skill;
    for (MobaSkill* skill : m_ForgottenSkillList)
        if (IsOfGroup(skill, groupId)) return skill;
    return nullptr;
}

// Compares the index that the skill reports, not its position in the list, which shifts when
// Forget removes an earlier entry.
MobaSkill* BattleActorSkillMgr::GetSkillByIndex(int index) const {
    return FindSkill([index](const MobaSkill& skill) { return skill.GetSkillIndex() == index; });
}

// Leaves out later chain steps, so that a bar leads to the skill that starts the chain.
MobaSkill* BattleActorSkillMgr::GetSkillByBarType(SkillBarType bar) const {
    return FindSkill([bar](const MobaSkill& skill) {
        return skill.GetSkillData().GetSkillBarType() == bar && !skill.IsMultiStepSkill();
    });
}

const TList<MobaSkill*>& BattleActorSkillMgr::GetSkillListByGroupID(int groupId) {
    return ListSkills([=](const MobaSkill& skill) { return skill.GetSkillGroupID() == groupId; });
}

const TList<MobaSkill*>& BattleActorSkillMgr::GetSelfRevivalSkillsList() {
    return ListSkills([](const MobaSkill& skill) { return skill.IsSelfRevivalSkill(); });
}

MobaSkill* BattleActorSkillMgr::GetNormalSkillByIndex(int index) const {
    // The cast also rejects negative indices: -1 becomes a huge unsigned number, which is not
    // below 3.
    const bool isInside = static_cast<size_t>(index) < m_NormalSKillList.size();
    return isInside ? m_NormalSKillList[index].mainSkill : nullptr;
}

// The order of the groups sets the preference. An avatar is tested and returned in place of the
// skill it replaces.
MobaSkill* BattleActorSkillMgr::GetNormalSkill(const BattleActor* target) const {
    if (!target) return nullptr;
    for (const SkillContactGroup& group : GetNormalSkillsList()) {
        MobaSkill* skill = SelfOrAvatar(group.mainSkill);
        if (BattleActorUtils::IsCanAtkTargetByType(m_Owner, skill, target)) return skill;
    }
    return nullptr;
}

// Also true for a unit without normal attacks, as no skill is found that is ready.
bool BattleActorSkillMgr::AreNormalSkillsCoolingDown() const {
    for (const SkillContactGroup& group : GetNormalSkillsList()) {
        const MobaSkill* skill = SelfOrAvatar(group.mainSkill);
        if (skill && (!skill->IsInCDing() || skill->GetSkillData().HasTrigCastCond())) return false;
    }
    return true;
}

const TList<MobaSkill*>& BattleActorSkillMgr::GetAutoMainSkillsList() {
    return ListMainSkills(m_AutoSKillList);
}

const TList<MobaSkill*>& BattleActorSkillMgr::GetRaceSkillsList() {
    return ListMainSkills(m_RaceSkillList);
}

const TList<MobaSkill*>& BattleActorSkillMgr::GetAvatarSkillsList() {
    return ListMainSkills(m_AvatarSKillList);
}

const TList<MobaSkill*>& BattleActorSkillMgr::GetAllTalentSkill() {
    return ListMainSkills(m_TalentSKillList);
}

// An avatar comes before the switch partner. The partner is returned only when the main skill of
// the pair cannot be used at the moment.
MobaSkill* BattleActorSkillMgr::GetCurrentSkill(const SkillContactGroup& group) {
    MobaSkill* skill = group.mainSkill;
    if (!skill) return nullptr;
    if (MobaSkill* avatar = skill->GetAvatarSkill()) return avatar;
    const bool isSwitched =
        group.switchSkill && skill->IsSwitchSkill() && !skill->IsSwitchSkillCanUse();
    return isSwitched ? group.switchSkill : skill;
}

// Lists what can replace the main skills as well, namely avatars and switch partners, while
// GetAutoMainSkillsList returns the main skills themselves.
const TList<MobaSkill*>& BattleActorSkillMgr::GetAutoSkillsList() {
    m_TempSkillList.Clear();
    for (const SkillContactGroup& group : AutoGroups())
        if (MobaSkill* skill = GetCurrentSkill(group)) m_TempSkillList.Add(skill);
    return m_TempSkillList;
}

bool BattleActorSkillMgr::HasSelfRevivalSkillOK() {
    for (MobaSkill* skill : m_AllSkillList) {
        if (!skill->IsSelfRevivalSkill()) continue;
        // A copy, so the check does not work on the parameters stored in the skill.
        SkillTriggerParam param = skill->GetSkillTriggerParam();
        if (SkillUtils::CheckSkillCastStatus(skill, param, SkillTrigCastType::SKILLTRIGTYPE_DEAD,
                                             {}) == SkillCastStatus::OK)
            return true;
    }
    return false;
}

MobaSkill* BattleActorSkillMgr::GetMutiSkill2BySkillID(const MobaSkill* skill) {
    SkillContactGroup group;
    // If the search fails, the group stays empty and the result is null. A chain without this step
    // also gives null, but logs nothing.
    if (!GetSkillContactGroup(skill, group))
        LogUtils::LogError("BattleActorSkillMgr::GetMutiSkill2BySkillIDnotfind,id:{0}",
                           skill->GetSkillID());
    return group.autoSkill2;
}

MobaSkill* BattleActorSkillMgr::GetMutiSkill3BySkillID(const MobaSkill* skill) {
    SkillContactGroup group;
    if (!GetSkillContactGroup(skill, group))
        LogUtils::LogError("BattleActorSkillMgr::GetMutiSkill3BySkillIDnotfind,id:{0}",
                           skill->GetSkillID());
    return group.autoSkill3;
}

// Looks only in the slot that fits the type of the skill, which must not be null. `found` receives
// a copy, so changing its slots does not change the unit's group; it is left as it was when the
// result is false.
bool BattleActorSkillMgr::GetSkillContactGroup(const MobaSkill* skill, SkillContactGroup& found) {
    const auto holds = [skill](const SkillContactGroup& group) {
        switch (skill->GetSkillType()) {
            case SkillType::SKILLTYPE_AUTO:
                return IsSame(group.mainSkill, skill);
            case SkillType::SKILLTYPE_AUTO2:
                return IsSame(group.autoSkill2, skill);
            case SkillType::SKILLTYPE_AUTO3:
                return IsSame(group.autoSkill3, skill);
            case SkillType::SKILLTYPE_SWITCH:
                // Both skills of a pair have this type, so either slot may match.
                return IsSame(group.mainSkill, skill) || IsSame(group.switchSkill, skill);
            default:
                return false;
        }
    };
    for (const auto groups : AllGroups()) {
        if (groups.data() == m_NormalSKillList.data()) continue;  // attacks have no companions
        for (const SkillContactGroup& group : groups) {
            if (!holds(group)) continue;
            found = group;
            return true;
        }
    }
    return false;
}

bool BattleActorSkillMgr::CheckHasSameSkillGroupID(int groupId) const {
    // Heroes are exempt, so AddSkill lets them have several skills of one group.
    return !m_Owner->IsHero() && GetSkillByGroupID(groupId);
}

// Counts filled groups, not the used part of the array, so gaps left by removed skills are free
// again. Types other than automatic and normal give 0.
int BattleActorSkillMgr::GetSkillLength(SkillType type) const {
    const auto count = [](std::span<const SkillContactGroup> groups) {
        return static_cast<int>(std::ranges::count_if(groups, [](const auto& group) {
            return group.mainSkill && group.mainSkill->GetSkillID() > 0;
        }));
    };
    if (type == SkillType::SKILLTYPE_AUTO) return count(m_AutoSKillList);
    return type == SkillType::SKILLTYPE_NORMAL ? count(m_NormalSKillList) : 0;
}

void BattleActorSkillMgr::SortSkillByPriority(TList<MobaSkill*>& list) {
    // The sign of the difference sets the order, smallest value first: 2 and 5 give -3, so 2 comes
    // before 5.
    list.Sort([](const MobaSkill* left, const MobaSkill* right) {
        return left->GetSkillByPriority() - right->GetSkillByPriority();
    });
}

void BattleActorSkillMgr::State(StateVisitor& visit) const {
    visit("m_AllSkillList", m_AllSkillList);
    // Empty groups are reported as 0 to keep the positions: skills in groups 0 and 2 give an ID, 0
    // and an ID.
    for (const SkillContactGroup& group : AutoGroups())
        visit("m_AutoSKillList", group.mainSkill ? group.mainSkill->GetSkillID() : 0);
    visit("m_ForgottenSkillList", m_ForgottenSkillList.Count());
    visit("m_LentGroupList", m_LentGroupList);
}

// --- skill points ---

void BattleActorSkillSystem::Clear() {
    // A unit starts with one point to spend, the same as the initial values of the members.
    m_CurTotalSkillPoint = m_CurRemainSkillPoint = 1;
    m_BattleActorRecSkillAddPoint.Clear();
}

void BattleActorSkillSystem::OnFixedUpdate(int /*escapeTime*/) {
    // Uses the battle clock instead of the parameter. The recorded time moves on while points
    // remain, and stands still once they are spent.
    m_BattleActorRecSkillAddPoint.OnFixedUpdate(m_CurRemainSkillPoint,
                                                m_Owner->GetBattle()->GetBattleAccuTime());
}

void BattleActorSkillSystem::OnLevelUp() {
    ++m_CurTotalSkillPoint;
    ++m_CurRemainSkillPoint;
}

// Spends a point without checking that one is left, so the caller has to look at
// GetCurRemainSkillPoint first. One point upgrades all attacks and automatic skills; the bar only
// matters for the display event.
void BattleActorSkillSystem::OnAddSkillPoint(SkillBarType barType) {
    m_Owner->GetActorSkillMgr()->OnSkillLevelUp(barType);
    --m_CurRemainSkillPoint;
    BattleDisplayUtils::GetActorDispayEvent().OnAddSkillPoint(m_Owner->GetBattleActorExport(),
                                                              barType);
}

void BattleActorSkillSystem::State(StateVisitor& visit) const {
    visit("m_CurTotalSkillPoint", m_CurTotalSkillPoint);
    visit("m_CurRemainSkillPoint", m_CurRemainSkillPoint);
    visit("m_AddPointActiveTime", m_BattleActorRecSkillAddPoint.GetAddPointActiveTime());
}
