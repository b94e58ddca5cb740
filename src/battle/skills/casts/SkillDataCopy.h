#pragma once

#include <vector>

#include "battle/Names.h"

/// What a cast needs of its skill. Each cast has one of its own, so that a skill may gain a level
/// while casts of the old one run. Without a row it answers 0, none and no element.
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
    std::vector<const ResSkillPhaseDescExport*> resSkillPhaseDescs;  // null where there is none

    void Init(const MobaSkill& skill);
    /// Forgets the rows; the numbers stay until the next Init().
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
    /// With the unit's own radius, if there is a unit.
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

    /// Null for an index outside, and where there is none.
    const ResSkillPhaseDescExport* GetSkillPhaseDescByIndex(int index) const;
    const ResSkillPhaseDescExport* GetSkillPhaseDescById(int id) const;

    void State(StateVisitor& visit) const;
};
