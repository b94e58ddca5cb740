#pragma once

#include "battle/Names.h"

/// What a computation of damage or healing starts from.
struct DamageCalcInputParam {
    BattleActor* attacker = nullptr;
    BattleActor* behiter = nullptr;  ///< the victim
    const SkillDataCopy* skillDataCopy = nullptr;
    LogicVector3 castSkillPos{};
    int skillTargetObjID = 0;
    int targetCnt = 0;    ///< hits of the phase so far
    int targetIndex = 0;  ///< of this hit
    int skillDmg = 0;     ///< usually the attacker's attack
    PRDFlag normalAtkCriPRD{};
    PRDFlag normalAtkMissPRD{};
    PRDFlag behiterEvasionPRD{};
    const ResSkillPhaseDescExport* phase = nullptr;
    int phaseID = 0;

    void OnInit(const SkillEffectInParam& effect);
};

/// Turns what a skill does to a unit into lost or won health: everything that can stop or change a
/// hit, the formula, shields, death and who is credited with it.
///
/// Effects fill m_InputParam and call an operation in the same breath. What happens in there hits
/// again and overwrites the record, so each operation takes what it needs from it at its start.
///
/// Shares are 1/10000. How many random numbers a hit draws, and when, is part of its rules.
class DamageCalculator {
  public:
    DamageCalcInputParam m_InputParam;

    void OnInit(Battle* battle);
    void OnUnInit();

    /// A hit that can miss, be critical, absorbed, shared and survived.
    void DoDamage(const ResSkillEffectExport& resEffect, SkillEffectDoDamageType doDmgtype,
                  SkillEffectOutParam& outParam);
    /// Kills whoever is no god, whatever health is left.
    void DoKillHurtDamage(const ResSkillEffectExport& resEffect, SkillEffectOutParam& outParam);
    /// Damage that a buff throws back.
    void DoSkillReDamage(const SkillDataCopy* srcSkillData, int damage, BattleActor* attacker,
                         BattleActor* behiter);
    void DoManaBreakDamage(const ResSkillEffectExport& resEffect, int reduceMp, int damagePrecent,
                           SkillEffectOutParam& outParam);
    /// Dispelling hurts what was summoned.
    void DoSummonedDamage(const SkillDataCopy* skillDataCopy, int damage, BattleActor* attacker,
                          BattleActor* behiter, SkillEffectOutParam& outParam);
    /// A carried unit falls with its carrier.
    void OnCalDmgCarryDead(BattleActor* behiter, BattleActor* attaker);
    /// Damage of a battle perk: no checks, no records, no credit for the death.
    void DoBattleEffectDamage(BattleActor* behiter, BattleActor* attaker, int damageVal,
                              bool isCri);

    void DoSkillReHpDamage(const SkillDataCopy* skillDataCopy,
                           const ResSkillEffectExport& resEffect);
    /// The attacker of the input heals itself.
    void DoSkillDevourMagicHp(const SkillDataCopy* skillDataCopy, int val);

    /// Takes health, unless a developer has made the unit or its team a god. Whether it did.
    bool OnMoveAttrHp(BattleActor* actor, int damage);
    /// Soul-fettered allies take a share of the damage; the rest is answered.
    int OnCalSoulFetterDamge(BattleActor* owner, int damage, BattleActor* attacker,
                             SkillDmgType dmgType, SkillEffectDoDamageType doDamageType,
                             const SkillDataCopy* skillDataCopy, int skillPaseId);
    int OnCalDmgToTransferDamge(BattleActor* attacker, BattleActor* behiter, int damage,
                                const SkillDataCopy* skillDataCopy);
    int OnCalDmgBuffNumb(BattleActor* attacker, BattleActor* behiter, int damage);
    /// Uses up a buff that saves its owner from death, if there is one.
    bool IsReviveBuff(BattleActor* battleActor);

    /// What screens show of attack and armour, in per cent; damage does not use it.
    int GetArmorParam(const BattleActor* beAttacker, SkillAttackType skillAttackType) const;
    int GetArmorParam(const BattleActorExport* beAttacker, SkillAttackType skillAttackType) const;

    void State(StateVisitor& visit) const;

  private:
    static constexpr int kAttackTypes = 7;

    bool Land(Hit& hit);
    bool TakeHealth(Hit& hit);
    static void TakeShields(Hit& hit, int damage);
    static void TellHit(const Hit& hit);
    static void Kill(const Hit& hit);

    Battle* m_Battle = nullptr;
    const ResAttackArmorDescExport* m_AttackArmorDesc[kAttackTypes] = {};  ///< [0] is empty
};
