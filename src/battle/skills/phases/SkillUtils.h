#pragma once

#include "battle/Fwd.h"

/// Rules shared by casts, phases, fields and the AI.
class SkillUtils {
  public:
    static bool IsSkillTargetConditions(SkillTargetType skillTargetType, const BattleActor* owner,
                                        const BattleActor* target);
    /// Returns the unit that the conditions refer to: the target for some types, else the owner.
    static BattleActor* GetSkillTargetOwner(SkillTargetType skillTargetType, BattleActor* owner,
                                            BattleActor* target);
    static TeamLegionType GetLegionTypeFromSkillTargetType(SkillTargetType skillTargetType);
    /// Returns the unit that the skill hits when it is cast at `target`; null for none.
    static BattleActor* GetSkillTargetByTargetType(SkillTargetType skillTargetType,
                                                   BattleActor* owner, BattleActor* target);
    static bool IsTargetInSkillAtkRange(const MobaSkill* skill, const BattleActor* target);
    static bool IsAttackTargetMoveType(const MobaSkill* skill, const BattleActor* target);
    static bool IsIgnorePositionX(const MobaSkill* mobaSkill);

    /// Remove the units that the skill's row excludes.
    static void DoSkillTargetStatusCull(MobaSkill* skill, TList<BattleActor*>& targetList,
                                        SkillCastMutexType mutexType);
    static void DoSkillPhaseTargetStatusCull(BattleActor* owner, const SkillDataCopy* skillDataCopy,
                                             TList<BattleActor*>& targetList,
                                             SkillCastMutexType mutexType);

    /// Checks whether an event casts this skill now. May draw a random number, and writes the
    /// cast's aim into `param`.
    static SkillCastStatus CheckSkillCastStatus(MobaSkill* mobaSkill, SkillTriggerParam& param,
                                                SkillTrigCastType type,
                                                const SkillEventTriggerParam& inParam);
    /// Checks whether a self-casting skill may be cast now. May draw a random number, and write a
    /// target into `param`.
    static SkillCastStatus CheckAutoSkillCastStatus(MobaSkill* mobaSkill, SkillTriggerParam& param);
};

/// Limits how many units a phase hits at once. Some phases do not count heroes.
class HitLimit {
  public:
    explicit HitLimit(const ResSkillPhaseDescExport& phase);
    /// Counts the unit and returns true, or returns false when the limit is reached.
    bool Admit(const BattleActor& actor);

  private:
    int m_Remaining;
    bool m_CountsHeroes;
};
