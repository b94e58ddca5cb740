#pragma once

#include "battle/skills/damage/SkillEffect.h"

/// One effect on one target: a copy of what the phase was given, which nested hits leave alone.
struct SkillEffectCall {
    const ResSkillEffectExport& effect;
    SkillEffectInParam in;
    SkillEffectOutParam& out;
    BattleActor* caster;
    BattleActor* target;  ///< may be none

    int Param(int index) const;
    Battle* GetBattle() const;
    /// Hands the input to the battle's calculator.
    DamageCalculator& GetCalculator() const;
    /// Both ids are one, for heroes and for everybody else.
    static void Attach(BattleActor* actor, BattleActor* giver, int buffID);
    /// The buffs of the effect's row.
    void AttachRowBuff(BattleActor* actor) const;
};

// Handlers that make, replace or move units; the others stand in SkillEffect.cpp.
namespace SkillEffects {

void Summoned(SkillEffectCall& call);
void OpDeadBody(SkillEffectCall& call);
void SpawnDeadBody(SkillEffectCall& call);
void SummonLifeTime(SkillEffectCall& call);
void Clone(SkillEffectCall& call);
void UDSpawnDeadBody(SkillEffectCall& call);
void Tp(SkillEffectCall& call);
void Charm(SkillEffectCall& call);
void NETreeStandBy(SkillEffectCall& call);

}  // namespace SkillEffects
