#pragma once

#include "battle/Names.h"

/// Rules that casts, phases, fields and minds share.
class SkillUtils {
  public:
    static bool IsSkillTargetConditions(SkillTargetType skillTargetType, const BattleActor* owner,
                                        const BattleActor* target);
    /// The unit that the conditions refer to: the target for some kinds, else the owner.
    static BattleActor* GetSkillTargetOwner(SkillTargetType skillTargetType, BattleActor* owner,
                                            BattleActor* target);
    static TeamLegionType GetLegionTypeFromSkillTargetType(SkillTargetType skillTargetType);
    static BattleActor* GetSkillTargetByTargetType(SkillTargetType skillTargetType,
                                                   BattleActor* owner, BattleActor* target);
    static bool IsTargetInSkillAtkRange(const MobaSkill* skill, const BattleActor* target);
    static bool IsAttackTargetMoveType(const MobaSkill* skill, const BattleActor* target);
    static bool IsIgnorePositionX(const MobaSkill* mobaSkill);

    /// Take out of the list whom the skill's row rules out.
    static void DoSkillTargetStatusCull(MobaSkill* skill, TList<BattleActor*>& targetList,
                                        SkillCastMutexType mutexType);
    static void DoSkillPhaseTargetStatusCull(BattleActor* owner, const SkillDataCopy* skillDataCopy,
                                             TList<BattleActor*>& targetList,
                                             SkillCastMutexType mutexType);

    /// Whether an event casts this skill now. Draws, and writes into `param` what the cast aims at.
    static SkillCastStatus CheckSkillCastStatus(MobaSkill* mobaSkill, SkillTriggerParam& param,
                                                SkillTrigCastType type,
                                                const SkillEventTriggerParam& inParam);
    /// Whether a skill that casts itself may do so now. May draw, and write a target into `param`.
    static SkillCastStatus CheckAutoSkillCastStatus(MobaSkill* mobaSkill, SkillTriggerParam& param);
};

/// How many units a phase reaches at once. Heroes can come on top.
class HitLimit {
  public:
    explicit HitLimit(const ResSkillPhaseDescExport& phase);
    /// Counts the unit, unless there is no room for it any more.
    bool Admit(const BattleActor& actor);

  private:
    int m_Room;
    bool m_CountsHeroes;
};
