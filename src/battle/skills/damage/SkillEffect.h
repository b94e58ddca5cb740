#pragma once

#include "battle/Fwd.h"

/// The input of one effect of a skill phase. Each effect has its own copy.
struct SkillEffectInParam {
    const ResSkillPhaseDescExport* skillPhaseDesc = nullptr;
    BattleActor* castActor = nullptr;
    BattleActor* targetActor = nullptr;  ///< may be null
    const SkillDataCopy* skillDataCopy = nullptr;
    LogicVector3 castSkillPos{};    ///< where the cast began
    LogicVector3 skillTargetPos{};  ///< where the cast aims
    int skillTargetObjID = 0;       ///< the unit at which the cast aims
    LogicVector3 hitTargetPos{};    ///< where this hit lands
    int effectTargetCnt = 1;        ///< hits of the phase so far
    int effectIndex = 0;            ///< index of this hit
    int iDeadBodyObjectID = 0;      ///< the dead body, for phases that affect one
    int skillFlowDmg = 0;           ///< damage passed on by the skill's graph
    int skillDmg = 0;               ///< base damage, filled in by the effect
    PRDFlag normalAtkCriPRD{};
    PRDFlag normalAtkMissPRD{};
    PRDFlag behiterEvasionPRD{};
};

/// The results, shared by the three effects of a phase.
struct SkillEffectOutParam {
    bool killTargetActor = false;
    bool bDoDamage = false;
    PRDFlag bNormalAtkCri{};
    PRDFlag bNormalAtkMiss{};
    PRDFlag bBehiterEvasion{};
    PRDFlag bBehiterSpellSkillShield{};
    int lastDmg = 0;
    int dmgPrecent = 0;  ///< of the victim's maximum health, in 1/10000
    int phyBlood = 0;    ///< health drained; always 0, as no effect reports it
    int magicBlood = 0;

    void Clear() { *this = {}; }
};

/// The effects of skill phases, with one handler per type.
class SkillEffect {
  public:
    /// Returns false for a type without a handler. Copies the input, as effects may run others.
    static bool DoEffect(const ResSkillEffectExport& resEffect, const SkillEffectInParam& inParam,
                         SkillEffectOutParam& outParam);
};
