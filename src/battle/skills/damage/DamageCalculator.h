#pragma once

#include "battle/Fwd.h"

/// The input of a damage or healing calculation.
struct DamageCalcInputParam {
    BattleActor* attacker = nullptr;
    BattleActor* behiter = nullptr;  ///< the victim
    const SkillDataCopy* skillDataCopy = nullptr;
    LogicVector3 castSkillPos{};
    int skillTargetObjID = 0;
    int targetCnt = 0;    ///< hits of the phase so far
    int targetIndex = 0;  ///< index of this hit
    int skillDmg = 0;     ///< base damage, usually the attacker's attack
    PRDFlag normalAtkCriPRD{};
    PRDFlag normalAtkMissPRD{};
    PRDFlag behiterEvasionPRD{};
    const ResSkillPhaseDescExport* phase = nullptr;
    int phaseID = 0;

    void OnInit(const SkillEffectInParam& effect);
};

/// Calculates how skills hurt and heal units: everything that can prevent or change a hit, the
/// damage formula, shields, death, and the credit for kills.
///
/// Effects fill m_InputParam immediately before they call a method. Hits can trigger further hits,
/// which overwrite m_InputParam, so each method copies what it needs from it at its start.
///
/// Ratios are in 1/10000. Do not change the number or order of a hit's random draws.
class DamageCalculator {
  public:
    DamageCalcInputParam m_InputParam;

    void OnInit(Battle* battle);
    void OnUnInit();

    /// Applies a normal hit: it can miss, be critical, be absorbed or shared, and be survived.
    void DoDamage(const ResSkillEffectExport& resEffect, SkillEffectDoDamageType doDmgtype,
                  SkillEffectOutParam& outParam);
    /// Kills the victim, even if the effect takes only part of its health. Gods survive unharmed,
    /// and units with a FLIMSYBURYING buff survive with 1 health.
    void DoKillHurtDamage(const ResSkillEffectExport& resEffect, SkillEffectOutParam& outParam);
    /// Applies damage that a buff reflects.
    void DoSkillReDamage(const SkillDataCopy* srcSkillData, int damage, BattleActor* attacker,
                         BattleActor* behiter);
    void DoManaBreakDamage(const ResSkillEffectExport& resEffect, int reduceMp, int damagePrecent,
                           SkillEffectOutParam& outParam);
    /// Applies the damage that dispelling does to summoned units.
    void DoSummonedDamage(const SkillDataCopy* skillDataCopy, int damage, BattleActor* attacker,
                          BattleActor* behiter, SkillEffectOutParam& outParam);
    /// A carried unit loses half its maximum health when its carrier is destroyed.
    void OnCalDmgCarryDead(BattleActor* behiter, BattleActor* attaker);
    /// Applies damage of a battle perk directly: without evasion, shields and damage records, and
    /// without OnKillTarget() for the attacker.
    void DoBattleEffectDamage(BattleActor* behiter, BattleActor* attaker, int damageVal,
                              bool isCri);

    void DoSkillReHpDamage(const SkillDataCopy* skillDataCopy,
                           const ResSkillEffectExport& resEffect);
    /// Heals the attacker of m_InputParam.
    void DoSkillDevourMagicHp(const SkillDataCopy* skillDataCopy, int val);

    /// Takes health. Returns false when a developer has made the unit or its team invulnerable.
    bool OnMoveAttrHp(BattleActor* actor, int damage);
    /// Distributes a share of the damage to soul-fettered allies. Returns the remaining damage.
    int OnCalSoulFetterDamge(BattleActor* owner, int damage, BattleActor* attacker,
                             SkillDmgType dmgType, SkillEffectDoDamageType doDamageType,
                             const SkillDataCopy* skillDataCopy, int skillPaseId);
    int OnCalDmgToTransferDamge(BattleActor* attacker, BattleActor* behiter, int damage,
                                const SkillDataCopy* skillDataCopy);
    int OnCalDmgBuffNumb(BattleActor* attacker, BattleActor* behiter, int damage);
    /// Uses up a buff that saves its owner from death. Returns false when there is none.
    bool IsReviveBuff(BattleActor* battleActor);

    /// The effect of armour on an attack type in per cent. For display only.
    int GetArmorParam(const BattleActor* beAttacker, SkillAttackType skillAttackType) const;
    int GetArmorParam(const BattleActorExport* beAttacker, SkillAttackType skillAttackType) const;

    void State(StateVisitor& visit) const;

  private:
    static constexpr int kAttackTypes = 7;

    bool ApplyHit(Hit& hit);
    bool ApplyDamage(Hit& hit);
    static void ApplyShields(Hit& hit, int damage);
    static void NotifyHit(const Hit& hit);
    static void Kill(const Hit& hit);

    Battle* m_Battle = nullptr;
    const ResAttackArmorDescExport* m_AttackArmorDesc[kAttackTypes] = {};  ///< [0] is unused
};
