/*
 * Turns the state of a fight into one number that changes the damage of a hit. DoEffect() picks a
 * function from a table by the type in the effect's row, and that function reads its settings
 * through Param(), whose indexes mean something different for each type. The result goes back in
 * two parts, the return value and opMode, and has to be applied as a pair, as AddCoefficient() in
 * DamageFormula.cpp does. Nothing is stored here between calls, but HealthAndBlood() changes the
 * attacker while it calculates.
 */
#include "battle/skills/damage/DamageCoef.h"

#include <cstdlib>

#include "base/MathUtils.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorSummonedAttr.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/damage/ActorHealth.h"
#include "battle/skills/damage/DamageCalculator.h"
#include "battle/skills/damage/DamageTypes.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/Skills.h"

namespace {

using enum ResDataOperate;

/// The input of a coefficient. Param() reads DamgeCoefParam of the effect's row.
struct Fight {
    BattleActor* attaker;
    BattleActor* behiter;
    const DamageCalcInputParam& input;
    const ResSkillEffectExport& effect;
    // Refers to the caller's variable, so the functions can set the mode although they receive a
    // const Fight.
    ResDataOperate& opMode;

    int Param(int index) const { return effect.GetDamgeCoefParam(index); }
    // `param` is the index of the parameter that holds the mode, which differs between types. The
    // value is not checked here.
    void ReadMode(int param) const { opMode = static_cast<ResDataOperate>(Param(param)); }
    /// For coefficients that do not apply to this fight: leaves the damage at 100 %.
    int Unchanged() const {
        opMode = ResDataOperate_10K;
        return 10000;
    }
    /// Caps damage that is based on health, if the victim is a monster.
    int LimitOnMonsters(int value) const {
        return behiter->IsMonster() ? MathUtils::Min(value, Param(4)) : value;
    }
};

int None(const Fight&) {
    return 0;
}

int Distance(const Fight& fight) {
    fight.ReadMode(1);
    // Avoids a division by zero. The cap still applies to the resulting 0, so a negative cap comes
    // through.
    if (fight.Param(0) < 1) return MathUtils::Min(fight.Param(3), 0);
    const int distance = BattleUtils::GetPositionDistance(fight.input.castSkillPos,
                                                          fight.behiter->GetPosition(), false);
    // Multiplies before dividing so that parts of a step count too, in 64 bits to avoid overflow.
    // With Param(0) = 1000 and Param(2) = 300, a distance of 2500 gives 750, which a cap of 600
    // then lowers to 600.
    const auto grown = static_cast<int>(int64_t{distance} * fight.Param(2) / fight.Param(0));
    return MathUtils::Min(fight.Param(3), grown);
}

/// By Param(0): 0 the attacker, 1 the victim, 2 to 4 the victim if it is a monster of level 0 to 2.
BattleActor* SubjectOfHealth(const Fight& fight) {
    const int subject = fight.Param(0);
    if (subject == 0) return fight.attaker;
    if (subject == 1) return fight.behiter;
    if (subject < 0 || subject > 4 || fight.behiter->IsHero()) return nullptr;
    const auto* row = BattleRowOf<ResMobaMonsterDescExport>(fight.behiter->GetResID());
    return row && row->iMonsterLevel() == subject - 2 ? fight.behiter : nullptr;
}

int Health(const Fight& fight) {
    const BattleActor* subject = SubjectOfHealth(fight);
    if (!subject) return fight.Unchanged();
    const int health = GetHealthValue(subject, fight.Param(1));
    // The mode is still the flat one from DoEffect(), so this is an amount to add: a Param(3) of
    // 500 takes 5 %, which is 400 of 8000 health.
    return fight.LimitOnMonsters(MathUtils::Mul(health, fight.Param(3)));
}

// Reads no mode, so the result counts as flat damage. Parameters of 50 and 2000 with a value of 30
// give 50 * 2000 * 30 / 10000 = 300.
int Scaled(const Fight& fight, int64_t value) {
    return static_cast<int>(int64_t{fight.Param(0)} * fight.Param(1) * value / 10000);
}

int SkillEnergy(const Fight& fight) {
    return Scaled(fight, fight.attaker->GetActorBlackboard()->GetSkillEnergy());
}

int Level(const Fight& fight) {
    return Scaled(fight, fight.attaker->GetLevel());
}

int Armor(const Fight& fight) {
    return Scaled(fight, GetActorAttr(fight.attaker, ResAttrType::EN_ATTR_ARMOR));
}

int BuffLayer(const Fight& fight) {
    fight.ReadMode(1);
    const int owner = fight.Param(3);
    if (owner < 0 || owner > 2) return 0;
    // Owner 2 looks at the attacker's buffs, 0 and 1 at the victim's. Only 0 also passes the
    // attacker to the search.
    const BattleActor* holder = owner == 2 ? fight.attaker : fight.behiter;
    const Buff* buff = holder->GetBuffMgr()->GetBuffByGroupID(fight.Param(0),
                                                              owner == 0 ? fight.attaker : nullptr);
    return buff ? fight.Param(2) * buff->GetStackAmount() : 0;
}

int HitIndex(const Fight& fight) {
    const int index = MathUtils::Min(fight.input.targetIndex, fight.Param(2));
    const int step = fight.Param(1);
    // Grows linearly from the first hit on: with a step of 50 and a limit of 3, the hits 0 to 4
    // give 50, 100, 150, 200 and 200.
    if (fight.Param(0) == 1) return step + step * index;
    if (fight.Param(0) != 2) return 0;
    fight.opMode = ResDataOperate_10K;
    if (step == 0 || index == 0) return 0;
    int factor = 10000;
    // Compounds the step once per earlier hit: a step of 2000 at index 2 gives 10000, 12000,
    // 14400, so the damage becomes 144 %.
    for (int i = 0; i < index; ++i)
        factor = static_cast<int>(int64_t{factor} * (step + 10000) / 10000);
    if (std::abs(factor) <= 9999) factor = 10000 - std::abs(factor);
    return step > 0 ? std::abs(factor) : -std::abs(factor);
}

int TargetCount(const Fight& fight) {
    fight.ReadMode(0);
    return fight.Param(1) * fight.input.targetCnt;
}

int AttackerHealth(const Fight& fight) {
    fight.ReadMode(1);
    return MathUtils::Mul(fight.Param(2), GetHealthValue(fight.attaker, fight.Param(0)));
}

const BattleActor* AttackerOrVictim(const Fight& fight) {
    const int subject = fight.Param(0);
    return subject == 0 ? fight.attaker : subject == 1 ? fight.behiter : nullptr;
}

/// Heals the attacker at once, even if a shield then absorbs the hit.
int HealthAndBlood(const Fight& fight) {
    const BattleActor* subject = AttackerOrVictim(fight);
    if (!subject) return fight.Unchanged();
    // Reads the health before AddHP() below changes it, which matters when the subject is the
    // attacker.
    const int share = MathUtils::Mul(fight.Param(3), GetHealthValue(subject, fight.Param(1)));
    const int value = fight.LimitOnMonsters(share);
    if (value <= 0) return value;
    AddHP(fight.attaker, value);
    fight.attaker->OnBlood(static_cast<SkillDmgType>(fight.effect.chDamageType()), value);
    fight.attaker->GetActorBlackboard()->AddReHp(fight.input.skillDataCopy->iSkillID, value);
    return value;
}

int HealthAndHitIndex(const Fight& fight) {
    const BattleActor* subject = AttackerOrVictim(fight);
    if (!subject) return fight.Unchanged();
    // Unlike in HitIndex(), the index has no limit. With 1000 and 500 as parameters, the hit at
    // index 2 takes 2000, which is 20 % of the health.
    const int64_t rate = fight.Param(2) + int64_t{fight.Param(3)} * fight.input.targetIndex;
    return static_cast<int>(GetHealthValue(subject, fight.Param(1)) * rate / 10000);
}

int SummonedKind(const Fight& fight) {
    fight.ReadMode(1);
    const int kind = fight.Param(0);
    const auto victim = fight.behiter->GetActorSummonedAttr()->GetSummonedType();
    // A Param(0) of 0 matches no victim, not even one whose summoned type is 0. Param(3) is the
    // lowest skill level that gets the bonus.
    const bool matches = kind != 0 && kind == static_cast<int>(victim) &&
                         fight.input.skillDataCopy->GetSkillLv() >= fight.Param(3);
    return matches ? fight.Param(2) : 0;
}

int OtherSkill(const Fight& fight) {
    fight.ReadMode(0);
    const int groupID = fight.Param(1);
    const MobaSkill* skill = fight.attaker->GetActorSkillMgr()->GetSkillByGroupID(groupID);
    if (!skill) {
        LogUtils::LogError("未学习技能skillGoupId:{0}", groupID);
        return 0;
    }
    return skill->GetSkillData().GetResSkillDesc()->GetDamageCoefficient();
}

/// Indexed by SkillEffectDamageType.
constexpr int (*kCoefficients[])(const Fight&) = {
    None,
    Distance,
    Health,
    None,
    SkillEnergy,
    Level,
    BuffLayer,
    Armor,
    HitIndex,
    TargetCount,
    AttackerHealth,
    HealthAndBlood,
    HealthAndHitIndex,
    SummonedKind,
    OtherSkill,
};
// Checks only the number of entries. Their order must follow the enum too, and the compiler cannot
// notice a swap.
static_assert(std::size(kCoefficients) ==
              static_cast<size_t>(SkillEffectDamageType::SKILLEFFECTDAMGETYPE_MAX));

}  // namespace

int DamageCoef::DoEffect(BattleActor* attaker, BattleActor* behiter,
                         const DamageCalcInputParam& inputParam,
                         const ResSkillEffectExport& resEffect, ResDataOperate& opMode) {
    // Must come first: functions that read no mode, such as Health() and Scaled(), rely on this
    // default.
    opMode = ResDataOperate_INT;
    // A negative type becomes a huge number here, so the single comparison below rejects it as
    // well.
    const auto kind = static_cast<size_t>(resEffect.chDamgeCoefType());
    if (kind < std::size(kCoefficients))
        return kCoefficients[kind]({attaker, behiter, inputParam, resEffect, opMode});
    LogUtils::LogError("no damage coefficient:{0}, phase:{1}", resEffect.chDamgeCoefType(),
                       inputParam.phaseID);
    return 0;
}
