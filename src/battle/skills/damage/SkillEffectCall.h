#pragma once

#include "battle/skills/damage/SkillEffect.h"

/// One effect on one target. Holds a copy of the phase's input, which nested hits cannot change.
struct SkillEffectCall {
    const ResSkillEffectExport& effect;
    SkillEffectInParam in;
    SkillEffectOutParam& out;
    BattleActor* caster;
    BattleActor* target;  ///< may be null

    int Param(int index) const;
    Battle* GetBattle() const;
    /// Returns the battle's calculator, after passing it the input.
    DamageCalculator& GetCalculator() const;
    /// Attaches a buff that is the same for every kind of unit.
    static void Attach(BattleActor* actor, BattleActor* giver, int buffID);
    /// Attaches the buff of the effect's row, which can name another one for heroes.
    void AttachRowBuff(BattleActor* actor) const;
};

// Handlers that create, replace or move units. The others are in SkillEffect.cpp.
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
