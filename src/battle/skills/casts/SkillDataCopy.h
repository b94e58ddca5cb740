#pragma once

#include <vector>

#include "battle/Fwd.h"

/// The skill data that a cast needs. Each cast has its own copy, so the skill can be upgraded while
/// casts of the old level are running. Without a row, values that are read from it are 0 or none.
struct SkillDataCopy {
    int iSkillID = 0;
    int iSkillGroupID = 0;
    int iSkillIndex = 0;
    bool bNormalSkillType = false;
    bool bNormalSkill = false;
    bool m_bAutoSkill = false;
    const ResSkillDescExport* resSkillDesc = nullptr;
    SkillBarType skillBarType{};
    SkillAttackType skillAttackType{};
    SkillDmgType skillDmgType{};
    SkillPointType skillPointType{};
    SkillPointAreaType skillPointAreaType{};
    SkillAtkActorType skillAtkActorType{};
    int attackDistance = 0;
    bool isNeedQianyao = false;
    bool isDynamicSkillRollType = false;
    bool isNeedChat = false;
    int skillChatTime = 0;
    std::vector<const ResSkillPhaseDescExport*> resSkillPhaseDescs;  // null for missing phases

    void Init(const MobaSkill& skill);
    /// Clears the pointers to rows; the other values stay until the next Init().
    void Clear();

    int GetSkillID() const { return iSkillID; }
    int GetSkillGroupID() const { return iSkillGroupID; }
    int GetSkillIndex() const { return iSkillIndex; }
    bool IsNormalSkillType() const { return bNormalSkillType; }
    bool IsNormalSkill() const { return bNormalSkill; }
    bool IsAutoSkill() const { return m_bAutoSkill; }
    const ResSkillDescExport* GetResSkillDesc() const { return resSkillDesc; }
    SkillBarType GetSkillBarType() const { return skillBarType; }
    SkillAttackType GetSkillAttackType() const { return skillAttackType; }
    SkillDmgType GetSkillDamageType() const { return skillDmgType; }
    SkillPointType GetSkillPointType() const { return skillPointType; }
    SkillPointAreaType GetSkillPointAreaType() const { return skillPointAreaType; }
    SkillAtkActorType GetSkillAtkActorType() const { return skillAtkActorType; }
    int GetAttackDistance() const { return attackDistance; }
    /// Includes the unit's radius, if `actor` is not null.
    int GetAttackDistance(const BattleActor* actor) const;
    bool IsNeedQianyao() const { return isNeedQianyao; }
    bool IsDynamicSkillRollType() const { return isDynamicSkillRollType; }
    bool IsNeedChat() const { return isNeedChat; }
    int GetSkillChatTime() const { return skillChatTime; }

    int GetSkillLv() const;
    int GetSkillBeforeRollTime() const;
    int GetSkillAtkTime() const;
    int GetSkillPointParam(int index) const;
    int GetCostMp() const;
    SkillDescType GetSkillDescType() const;
    SkillElementType GetSkillElementType() const;

    /// Null for an index out of range or a missing phase.
    const ResSkillPhaseDescExport* GetSkillPhaseDescByIndex(int index) const;
    const ResSkillPhaseDescExport* GetSkillPhaseDescById(int id) const;

    void State(StateVisitor& visit) const;
};
