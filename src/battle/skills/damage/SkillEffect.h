#pragma once

#include "battle/Names.h"

/// What one effect of a skill phase is given. Each effect has its own copy.
struct SkillEffectInParam {
    const ResSkillPhaseDescExport* skillPhaseDesc = nullptr;
    BattleActor* castActor = nullptr;
    BattleActor* targetActor = nullptr;  ///< may be none
    const SkillDataCopy* skillDataCopy = nullptr;
    LogicVector3 castSkillPos{};    ///< where the cast began
    LogicVector3 skillTargetPos{};  ///< where it aims
    int skillTargetObjID = 0;       ///< the unit it aims at
    LogicVector3 hitTargetPos{};    ///< where this hit lands
    int effectTargetCnt = 1;        ///< hits of the phase so far
    int effectIndex = 0;            ///< of this hit
    int iDeadBodyObjectID = 0;      ///< the body that a phase for dead bodies works on
    int skillFlowDmg = 0;           ///< damage handed in by the skill's graph
    int skillDmg = 0;               ///< base damage, filled in by the effect
    PRDFlag normalAtkCriPRD{};
    PRDFlag normalAtkMissPRD{};
    PRDFlag behiterEvasionPRD{};
};

/// What came of it, shared by the three effects of a phase.
struct SkillEffectOutParam {
    bool killTargetActor = false;
    bool bDoDamage = false;
    PRDFlag bNormalAtkCri{};
    PRDFlag bNormalAtkMiss{};
    PRDFlag bBehiterEvasion{};
    PRDFlag bBehiterSpellSkillShield{};
    int lastDmg = 0;
    int dmgPrecent = 0;  ///< of the victim's full health, in 1/10000
    int phyBlood = 0;    ///< life drained; no effect does
    int magicBlood = 0;

    void Clear() { *this = {}; }
};

/// What the effects of skill phases do: one handler for each kind.
class SkillEffect {
  public:
    /// False for a kind that has no handler. The effect has its own copy of the input: it may hit,
    /// and that hit may run further effects.
    static bool DoEffect(const ResSkillEffectExport& resEffect, const SkillEffectInParam& inParam,
                         SkillEffectOutParam& outParam);
};
