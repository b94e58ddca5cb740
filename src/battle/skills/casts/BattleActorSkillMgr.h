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

/// The highest level of a group of skills that was noted for a unit.
struct SkillGroupInfo {
    int skillID = 0;
    int skillGroupID = 0;
    int skillGroupLv = 0;
};

/// All skills that a unit has learned, by their role.
///
/// The getters of lists share one list: copy it before calling anything that may ask again.
class BattleActorSkillMgr {
  public:
    void OnCreate(BattleActor* owner);
    void OnDestroy();
    /// The skills that the row of a unit names; those of heroes come as equipment.
    void Init();
    void Clear();
    void OnEnterBattle();
    void OnExitBattle();
    void OnActorRevival();
    void OnFixedUpdate(int escapeTime);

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
    void OnSkillLevelUp(int skillGroupID, int skillID);
    SkillLevelUpResult OnSkillLevelUp(SkillBarType barType);

    // Learning and forgetting
    bool AddSkillByEvent(int skillID, SkillType type);
    void RemoveSkillByEvent(int skillID, SkillType type);
    MobaSkill* OnAddEquipSkill(int skillID);
    void OnRemoveEquipSkill(int skillID, EquipSkillSource source);

    // Which skill?
    MobaSkill* GetSkillByID(int id) const;
    MobaSkill* GetSkillByGroupID(int groupId) const;
    const TList<MobaSkill*>& GetSkillListByGroupID(int groupId);
    MobaSkill* GetSkillByIndex(int index) const;
    MobaSkill* GetSkillByBarType(SkillBarType bar) const;
    MobaSkill* GetNormalSkillByIndex(int index) const;
    /// The first normal attack that can hit the target.
    MobaSkill* GetNormalSkill(const BattleActor* target) const;
    std::span<const SkillContactGroup> GetNormalSkillsList() const { return m_NormalSKillList; }
    const TList<MobaSkill*>& GetAutoMainSkillsList();
    const TList<MobaSkill*>& GetAutoSkillsList();
    const TList<MobaSkill*>& GetRaceSkillsList();
    const TList<MobaSkill*>& GetAvatarSkillsList();
    const TList<MobaSkill*>& GetAllTalentSkill();
    const TList<MobaSkill*>& GetSelfRevivalSkillsList();
    bool HasSelfRevivalSkillOK();
    const TList<MobaSkill*>& GetAllSkillsList() const { return m_AllSkillList; }
    const TList<MobaSkillExport*>& GetAllSkillExportList() const { return m_AllSkillExportList; }
    MobaSkill* GetMutiSkill2BySkillID(const MobaSkill* skill) const;
    MobaSkill* GetMutiSkill3BySkillID(const MobaSkill* skill) const;
    bool GetSkillContactGroup(const MobaSkill* skill, SkillContactGroup& group) const;
    bool CheckHasSameSkillGroupID(int groupId) const;
    int GetSkillLength(SkillType type) const;
    static void SortSkillByPriority(TList<MobaSkill*>& list);

    void State(StateVisitor& visit) const;

  private:
    void InitSkill(std::span<SkillContactGroup> groups, std::span<const int> ids);
    void AddSkill(MobaSkill* skill);
    void ActiveEquipSkill(MobaSkill* skill);
    void OnMultiSkillSwitch(MobaSkill* skill);

    BattleActor* m_Owner = nullptr;
    std::array<SkillContactGroup, 3> m_NormalSKillList;
    std::array<SkillContactGroup, 30> m_AutoSKillList;
    std::array<SkillContactGroup, 3> m_TalentSKillList;
    std::array<SkillContactGroup, 3> m_SummonerSKillList;
    std::array<SkillContactGroup, 4> m_AvatarSKillList;
    std::array<SkillContactGroup, 4> m_HiddenSKillList;
    std::array<SkillContactGroup, 4> m_RaceSkillList;
    TList<MobaSkill*> m_EquipSkillList;
    TList<MobaSkill*> m_AllSkillList;  // in the order in which they were learned
    TList<MobaSkillExport*> m_AllSkillExportList;
    TList<MobaSkill*> m_TempSkillList;
};

/// The points with which a hero raises his skills: one for each level.
class BattleActorSkillSystem {
  public:
    void OnCreate(BattleActor* owner);
    void OnDestroy();
    void Clear();
    void OnFixedUpdate(int escapeTime);
    void OnLevelUp();
    void OnAddSkillPoint(SkillBarType barType, bool bAutoAdd);
    void ClearRemainSkillPoint() { m_CurRemainSkillPoint = 0; }
    int GetCurRemainSkillPoint() const { return m_CurRemainSkillPoint; }
    void State(StateVisitor& visit) const;

  private:
    BattleActor* m_Owner = nullptr;
    int m_CurTotalSkillPoint = 1;
    int m_CurRemainSkillPoint = 1;
};
