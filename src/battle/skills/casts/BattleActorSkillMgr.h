#pragma once

#include <array>
#include <span>

#include "battle/Fwd.h"
#include "battle/skills/casts/CastTypes.h"

/// A skill and its companions: the later steps of a chain, or the other skill of a pair.
struct SkillContactGroup {
    MobaSkill* mainSkill = nullptr;
    MobaSkill* autoSkill2 = nullptr;
    MobaSkill* autoSkill3 = nullptr;
    MobaSkill* switchSkill = nullptr;

    void Clear() { *this = {}; }
};

/// All skills that a unit has learned, grouped by role.
///
/// Most getters that return a list share one buffer: copy the list before calling another one.
class BattleActorSkillMgr {
  public:
    void OnCreate(BattleActor* owner) { m_Owner = owner; }
    void OnDestroy() {}
    /// Learns the skills listed in the unit's row. Heroes get theirs as equipment.
    void Init();
    void Clear();
    void OnEnterBattle();
    void OnExitBattle();
    void OnActorRevival();
    /// `now`: battle time in ms.
    void OnFixedUpdate(int now);
    /// Returns removed skills to their pool once their last cast has ended.
    void ReleaseForgotten();

    // Events
    void OnEventTrigCastSkill(SkillTrigCastType type, const SkillEventTriggerParam& param);
    void OnCastSkill(MobaSkill* skill);
    /// Called when a later step of a chain was not cast in time.
    void OnMultiSkillStayFinished(MobaSkill* step);
    void OnResetSwitchSkill();
    void OnUpdateSkillCDTime();
    void OnResetAllSkillCD(int iValue);
    void TpBreakSkill();
    void OnBattleActorLevelUp() { OnTalentSkillLevelUp(); }
    SkillLevelUpResult OnTalentSkillLevelUp();
    void OnSkillLevelUp(int skillId);
    /// Unlocks or upgrades all attacks and automatic skills, whatever the bar.
    SkillLevelUpResult OnSkillLevelUp(SkillBarType barType);

    // Learning and forgetting
    /// These two do nothing for types other than SKILLTYPE_AUTO. Adding returns false when there is
    /// no room for another skill.
    bool AddSkillByEvent(int skillID, SkillType type);
    void RemoveSkillByEvent(int skillID, SkillType type);
    /// Returns null when the skill is unknown, or when there is no room for it.
    MobaSkill* OnAddEquipSkill(int skillID);
    /// Removes the skill only if the source is BUFF. Informs the hero's upgrades in any case.
    void OnRemoveEquipSkill(int skillID, EquipSkillSource source);
    /// Adds a skill until RemoveTemporarySkill(), which keeps it if the unit has learned the skill
    /// itself, before or since.
    void AddTemporarySkill(int skillID);
    void RemoveTemporarySkill(int skillID);

    // Finding skills
    MobaSkill* GetSkillByID(int id) const;
    MobaSkill* GetSkillByGroupID(int groupId) const;
    /// Also finds a removed skill, as its running casts still report to it.
    MobaSkill* GetCastSkill(int groupId) const;
    const TList<MobaSkill*>& GetSkillListByGroupID(int groupId);
    MobaSkill* GetSkillByIndex(int index) const;
    MobaSkill* GetSkillByBarType(SkillBarType bar) const;
    MobaSkill* GetNormalSkillByIndex(int index) const;
    /// Returns the first normal attack that can hit the target.
    MobaSkill* GetNormalSkill(const BattleActor* target) const;
    /// True when all normal attacks are cooling down. One with a cast condition counts as ready, as
    /// checking the condition may draw a random number.
    bool AreNormalSkillsCoolingDown() const;
    std::span<const SkillContactGroup> GetNormalSkillsList() const {
        return {m_NormalSKillList.data(), m_NormalEnd};
    }
    const TList<MobaSkill*>& GetAutoMainSkillsList();
    const TList<MobaSkill*>& GetAutoSkillsList();
    /// False for most soldiers, which only have their attack.
    bool HasEverHadAutoSkills() const { return m_AutoEnd > 0; }
    /// True when `accept` is true for an automatic skill in use. Builds no list, as it is called
    /// for every unit in sight.
    template <class Accept>
    bool AnyAutoSkill(Accept&& accept) const {
        for (const SkillContactGroup& group : AutoGroups())
            if (const MobaSkill* skill = GetCurrentSkill(group); skill && accept(*skill))
                return true;
        return false;
    }
    const TList<MobaSkill*>& GetRaceSkillsList();
    const TList<MobaSkill*>& GetAvatarSkillsList();
    const TList<MobaSkill*>& GetAllTalentSkill();
    const TList<MobaSkill*>& GetSelfRevivalSkillsList();
    bool HasSelfRevivalSkillOK();
    const TList<MobaSkill*>& GetAllSkillsList() const { return m_AllSkillList; }
    const TList<MobaSkillExport*>& GetAllSkillExportList() const { return m_AllSkillExportList; }
    /// Return a later step of the skill's chain. Log an error and return null when it is in none.
    MobaSkill* GetMutiSkill2BySkillID(const MobaSkill* skill);
    MobaSkill* GetMutiSkill3BySkillID(const MobaSkill* skill);
    bool GetSkillContactGroup(const MobaSkill* skill, SkillContactGroup& found);
    bool CheckHasSameSkillGroupID(int groupId) const;
    int GetSkillLength(SkillType type) const;
    static void SortSkillByPriority(TList<MobaSkill*>& list);

    void State(StateVisitor& visit) const;

  private:
    std::array<std::span<SkillContactGroup>, 7> AllGroups();
    template <class Fits>
    MobaSkill* FindSkill(Fits fits) const;
    template <class Fits>
    const TList<MobaSkill*>& ListSkills(Fits fits);
    const TList<MobaSkill*>& ListMainSkills(std::span<const SkillContactGroup> groups);

    /// Returns the skill of a group that is in use now.
    static MobaSkill* GetCurrentSkill(const SkillContactGroup& group);
    SkillContactGroup* ReserveGroup(std::span<SkillContactGroup> groups);
    std::span<const SkillContactGroup> AutoGroups() const {
        return {m_AutoSKillList.data(), m_AutoEnd};
    }
    MobaSkill* AllocSkill(const ResSkillDescExport* row);
    MobaSkill* Equip(const ResSkillDescExport* row);
    /// Learns a skill and its companions, at the unit's level.
    SkillContactGroup InitSkill(std::span<SkillContactGroup> groups, int skillID);
    void AddSkill(MobaSkill* skill);
    void AddToLists(MobaSkill* skill);
    MobaSkill* SkillAt(int index) const {
        return index == 0 ? m_FirstSkill : m_AllSkillList[index];
    }
    void ForgetGroup(int groupId);
    void Forget(MobaSkill* skill);
    void Unlink(MobaSkill* skill);
    void OnMultiSkillSwitch(MobaSkill* skill);

    // The members read in every frame come first, up to the first normal attack.
    MobaSkill* m_FirstSkill = nullptr;  // first entry of the list, which usually has only one
    TList<MobaSkill*> m_AllSkillList;   // in learning order
    // End of the part of each array that has ever been used: most units use one entry or none.
    uint32_t m_NormalEnd = 0, m_AutoEnd = 0;
    std::array<SkillContactGroup, 3> m_NormalSKillList;
    std::array<SkillContactGroup, 30> m_AutoSKillList;
    std::array<SkillContactGroup, 3> m_TalentSKillList;
    std::array<SkillContactGroup, 3> m_SummonerSKillList;
    std::array<SkillContactGroup, 4> m_AvatarSKillList;
    std::array<SkillContactGroup, 4> m_HiddenSKillList;
    std::array<SkillContactGroup, 4> m_RaceSkillList;
    BattleActor* m_Owner = nullptr;
    TList<MobaSkill*> m_ForgottenSkillList;  // removed, waiting for their last cast to end
    TList<MobaSkill*> m_EquipSkillList;
    TList<MobaSkillExport*> m_AllSkillExportList;
    TList<MobaSkill*> m_TempSkillList;
    TList<MobaSkill*> m_AllocatedSkillList;  // all skills taken from the pool
    TList<int> m_LentGroupList;              // skill groups, once per loan
};

/// Records when a hero last had skill points to spend. Does not spend any.
class BattleActorRecSkillAddPoint {
  public:
    void Clear() { m_AddPointActiveTime = 0; }
    void OnFixedUpdate(int remainSkillPoint, int now) {
        if (remainSkillPoint > 0) m_AddPointActiveTime = now;
    }
    int GetAddPointActiveTime() const { return m_AddPointActiveTime; }  ///< battle time in ms

  private:
    int m_AddPointActiveTime = 0;
};

/// The points with which a hero upgrades skills: one per level.
class BattleActorSkillSystem {
  public:
    void OnCreate(BattleActor* owner) { m_Owner = owner; }
    void OnDestroy() {}
    void Clear();
    void OnFixedUpdate(int escapeTime);
    void OnLevelUp();
    void OnAddSkillPoint(SkillBarType barType);
    void ClearRemainSkillPoint() { m_CurRemainSkillPoint = 0; }
    int GetCurRemainSkillPoint() const { return m_CurRemainSkillPoint; }
    const BattleActorRecSkillAddPoint& GetBattleActorRecSkillAddPoint() const {
        return m_BattleActorRecSkillAddPoint;
    }
    void State(StateVisitor& visit) const;

  private:
    BattleActor* m_Owner = nullptr;
    int m_CurTotalSkillPoint = 1;
    int m_CurRemainSkillPoint = 1;
    BattleActorRecSkillAddPoint m_BattleActorRecSkillAddPoint;
};
