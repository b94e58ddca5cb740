#pragma once

#include <array>
#include <span>

#include "battle/Names.h"
#include "battle/skills/casts/CastTypes.h"

/// A skill and those that belong to it: the later steps of a chain, the other side of a pair.
struct SkillContactGroup {
    MobaSkill* mainSkill = nullptr;
    MobaSkill* autoSkill2 = nullptr;
    MobaSkill* autoSkill3 = nullptr;
    MobaSkill* switchSkill = nullptr;

    void Clear() { *this = {}; }
};

/// All skills that a unit has learned, by their role.
///
/// The getters of lists share one list: copy it before calling anything that may ask again.
class BattleActorSkillMgr {
  public:
    void OnCreate(BattleActor* owner) { m_Owner = owner; }
    void OnDestroy() {}
    /// The skills that the row of a unit names; those of heroes come as equipment.
    void Init();
    void Clear();
    void OnEnterBattle();
    void OnExitBattle();
    void OnActorRevival();
    /// `now`: ms of the battle's clock.
    void OnFixedUpdate(int now);
    /// Gives back the skills that were taken away, once their last cast has ended.
    void ReleaseForgotten();

    // Events
    void OnEventTrigCastSkill(SkillTrigCastType type, const SkillEventTriggerParam& param);
    void OnCastSkill(MobaSkill* skill);
    /// A later step of a chain was not cast in time.
    void OnMultiSkillStayFinished(MobaSkill* step);
    void OnResetSwitchSkill();
    void OnUpdateSkillCDTime();
    void OnResetAllSkillCD(int iValue);
    void TpBreakSkill();
    void OnBattleActorLevelUp() { OnTalentSkillLevelUp(); }
    SkillLevelUpResult OnTalentSkillLevelUp();
    void OnSkillLevelUp(int skillId);
    SkillLevelUpResult OnSkillLevelUp(SkillBarType barType);

    // Learning and forgetting
    bool AddSkillByEvent(int skillID, SkillType type);
    void RemoveSkillByEvent(int skillID, SkillType type);
    MobaSkill* OnAddEquipSkill(int skillID);
    void OnRemoveEquipSkill(int skillID, EquipSkillSource source);
    /// For a time. What the unit has learned, before or meanwhile, stays when it is taken back.
    void LendSkill(int skillID);
    void TakeBackSkill(int skillID);

    // Which skill?
    MobaSkill* GetSkillByID(int id) const;
    MobaSkill* GetSkillByGroupID(int groupId) const;
    /// Also one that was taken away: a cast that still runs has to report to it.
    MobaSkill* GetCastSkill(int groupId) const;
    const TList<MobaSkill*>& GetSkillListByGroupID(int groupId);
    MobaSkill* GetSkillByIndex(int index) const;
    MobaSkill* GetSkillByBarType(SkillBarType bar) const;
    MobaSkill* GetNormalSkillByIndex(int index) const;
    /// The first normal attack that can hit the target.
    MobaSkill* GetNormalSkill(const BattleActor* target) const;
    /// Whether all of them would be refused, whatever the target. One with a condition counts as
    /// ready, for to ask that may draw a number.
    bool AreNormalSkillsCoolingDown() const;
    std::span<const SkillContactGroup> GetNormalSkillsList() const {
        return {m_NormalSKillList.data(), m_NormalEnd};
    }
    const TList<MobaSkill*>& GetAutoMainSkillsList();
    const TList<MobaSkill*>& GetAutoSkillsList();
    /// Most soldiers know nothing but their attack.
    bool HasEverHadAutoSkills() const { return m_AutoEnd > 0; }
    /// Whether one of those will do. For questions that are asked of every unit in sight.
    template <class Accept>
    bool AnyAutoSkill(Accept&& accept) const {
        for (const SkillContactGroup& group : AutoGroups())
            if (const MobaSkill* skill = InUse(group); skill && accept(*skill)) return true;
        return false;
    }
    const TList<MobaSkill*>& GetRaceSkillsList();
    const TList<MobaSkill*>& GetAvatarSkillsList();
    const TList<MobaSkill*>& GetAllTalentSkill();
    const TList<MobaSkill*>& GetSelfRevivalSkillsList();
    bool HasSelfRevivalSkillOK();
    const TList<MobaSkill*>& GetAllSkillsList() const { return m_AllSkillList; }
    const TList<MobaSkillExport*>& GetAllSkillExportList() const { return m_AllSkillExportList; }
    /// The later steps of the skill's chain; null, with a line in the log, when it is in none.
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
    const TList<MobaSkill*>& ListMains(std::span<const SkillContactGroup> groups);

    /// The one that is to be used of a group.
    static MobaSkill* InUse(const SkillContactGroup& group);
    SkillContactGroup* UseFree(std::span<SkillContactGroup> groups);
    std::span<const SkillContactGroup> AutoGroups() const {
        return {m_AutoSKillList.data(), m_AutoEnd};
    }
    MobaSkill* Take(const ResSkillDescExport* row);
    MobaSkill* Equip(const ResSkillDescExport* row);
    /// Learns a skill, at the unit's level, with those that belong to it.
    SkillContactGroup InitSkill(std::span<SkillContactGroup> groups, int skillID);
    void AddSkill(MobaSkill* skill);
    void Enlist(MobaSkill* skill);
    MobaSkill* SkillAt(int index) const {
        return index == 0 ? m_FirstSkill : m_AllSkillList[index];
    }
    void ForgetGroup(int groupId);
    void Forget(MobaSkill* skill);
    void Unlink(MobaSkill* skill);
    void OnMultiSkillSwitch(MobaSkill* skill);

    // What each frame reads comes first, up to the first attack.
    MobaSkill* m_FirstSkill = nullptr;  // of the list, which mostly holds one only
    TList<MobaSkill*> m_AllSkillList;   // in the order in which they were learned
    // Behind the last that was ever used: most units have one or none of them.
    uint32_t m_NormalEnd = 0, m_AutoEnd = 0;
    std::array<SkillContactGroup, 3> m_NormalSKillList;
    std::array<SkillContactGroup, 30> m_AutoSKillList;
    std::array<SkillContactGroup, 3> m_TalentSKillList;
    std::array<SkillContactGroup, 3> m_SummonerSKillList;
    std::array<SkillContactGroup, 4> m_AvatarSKillList;
    std::array<SkillContactGroup, 4> m_HiddenSKillList;
    std::array<SkillContactGroup, 4> m_RaceSkillList;
    BattleActor* m_Owner = nullptr;
    TList<MobaSkill*> m_ForgottenSkillList;  // taken away, wait for their last cast
    TList<MobaSkill*> m_EquipSkillList;
    TList<MobaSkillExport*> m_AllSkillExportList;
    TList<MobaSkill*> m_TempSkillList;
    TList<MobaSkill*> m_TakenSkillList;  // all that must go back to the pool
    TList<int> m_LentGroupList;          // of skills, as often as they were lent
};

/// Notes until when a hero had points to spend. It spends none by itself.
class BattleActorRecSkillAddPoint {
  public:
    void Clear() { m_AddPointActiveTime = 0; }
    void OnFixedUpdate(int remainSkillPoint, int now) {
        if (remainSkillPoint > 0) m_AddPointActiveTime = now;
    }
    int GetAddPointActiveTime() const { return m_AddPointActiveTime; }  ///< ms of the battle

  private:
    int m_AddPointActiveTime = 0;
};

/// The points with which a hero raises his skills: one for each level.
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
