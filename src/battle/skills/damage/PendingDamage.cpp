/*
 * Gives the listed members of DamageCalculator and DamageCoef bodies that do nothing: they read no
 * argument, change no state and call nothing. The void members return at once, and the others
 * return a value-initialized result, which is 0 for int and false for bool. A caller therefore
 * gets neutral numbers back and finds its output parameters as it left them, in whatever order it
 * makes the calls.
 */
#include "battle/skills/damage/DamageCalculator.h"
#include "battle/skills/damage/DamageCoef.h"

// DamageCalculator.h
void DamageCalcInputParam::OnInit(const SkillEffectInParam&) {}
void DamageCalculator::OnInit(Battle*) {}
void DamageCalculator::OnUnInit() {}
// Writes nothing to the output, so fields such as dmgPrecent and lastDmg keep the values they had
// before the call.
void DamageCalculator::DoDamage(const ResSkillEffectExport&, SkillEffectDoDamageType,
                                SkillEffectOutParam&) {}
void DamageCalculator::DoKillHurtDamage(const ResSkillEffectExport&, SkillEffectOutParam&) {}
void DamageCalculator::DoSkillReDamage(const SkillDataCopy*, int, BattleActor*, BattleActor*) {}
void DamageCalculator::DoManaBreakDamage(const ResSkillEffectExport&, int, int,
                                         SkillEffectOutParam&) {}
void DamageCalculator::DoSummonedDamage(const SkillDataCopy*, int, BattleActor*, BattleActor*,
                                        SkillEffectOutParam&) {}
void DamageCalculator::OnCalDmgCarryDead(BattleActor*, BattleActor*) {}
void DamageCalculator::DoBattleEffectDamage(BattleActor*, BattleActor*, int, bool) {}
void DamageCalculator::DoSkillReHpDamage(const SkillDataCopy*, const ResSkillEffectExport&) {}
void DamageCalculator::DoSkillDevourMagicHp(const SkillDataCopy*, int) {}
// The empty braces value-initialize the bool, so the answer is false for each actor and amount.
bool DamageCalculator::OnMoveAttrHp(BattleActor*, int) {
    return {};
}
int DamageCalculator::OnCalSoulFetterDamge(BattleActor*, int, BattleActor*, SkillDmgType,
                                           SkillEffectDoDamageType, const SkillDataCopy*, int) {
    return {};
}
int DamageCalculator::OnCalDmgToTransferDamge(BattleActor*, BattleActor*, int,
                                              const SkillDataCopy*) {
    return {};
}
int DamageCalculator::OnCalDmgBuffNumb(BattleActor*, BattleActor*, int) {
    return {};
}
bool DamageCalculator::IsReviveBuff(BattleActor*) {
    return {};
}
// Both overloads return 0, so the armor parameter is the same for an actor and for its exported
// form.
int DamageCalculator::GetArmorParam(const BattleActor*, SkillAttackType) const {
    return {};
}
int DamageCalculator::GetArmorParam(const BattleActorExport*, SkillAttackType) const {
    return {};
}
int DamageCalculator::GetElementCri(const ResSkillPhaseDescExport&, const BattleActor*) {
    return {};
}
int DamageCalculator::GetElementCriDamageAddtion(const ResSkillPhaseDescExport&,
                                                 const BattleActor*) {
    return {};
}
void DamageCalculator::State(StateVisitor&) const {}

// DamageCoef.h
int DamageCoef::DoEffect(BattleActor*, BattleActor*, const DamageCalcInputParam&,
                         const ResSkillEffectExport&, ResDataOperate&) {
    // The ResDataOperate comes in by reference and leaves unchanged; the result is 0.
    return {};
}
