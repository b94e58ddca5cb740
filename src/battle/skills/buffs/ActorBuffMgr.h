#pragma once

#include "battle/Fwd.h"
#include "battle/skills/buffs/BuffFlags.h"
#include "battle/skills/buffs/BuffParams.h"
#include "battle/skills/casts/SkillAttkRollBuff.h"

/// A unit's buffs, in the order in which they were attached, and the states that they cause.
///
/// An ended buff stays in the list until the end of the frame, but queries skip it, and iterations
/// skip buffs attached meanwhile. So buffs can attach and end each other at any time.
class alignas(64) ActorBuffMgr {
  public:
    void OnCreate(BattleActor* owner) { m_Owner = owner; }
    void Init() { m_BuffAIAutoStatusSet.Clear(); }
    void OnFixedUpdate(int escapeTime);
    void OnFixedFrameEnd();
    void OnDie();
    void OnRevival() { ClearSkillAttkRollBuff(); }
    void Clear();
    void OnDestroy() { m_BuffList.Release(); }

    /// Returns false when the unit is dead, out of the fight or immune, or when an existing buff of
    /// the same group excludes this one.
    bool AttachBuff(const BuffInParam& param);

    void OnTrigBuffEffect(BuffEffectTrigType type, int param1 = 0, int param2 = 0);
    void OnBuffEvent(BuffEventTrigType type, const BuffEventInParam& param = {});

    /// Lets shields absorb damage, the newest first. Returns the rest.
    int OnBuffAbsorbDamge(BattleActor* attacker, SkillDmgType dmgType, int damage);
    /// For shields of exactly this type: adds what they can still absorb to `resultVal`, and the
    /// value in their rows, which is an amount or a share of health, to `totalVal`.
    void GetAllBuffDmgAbsorbValue(SkillDmgType dmgType, int& resultVal, int& totalVal) const;

    bool IsContainBuff(int groupId) const;
    bool IsContainBuff(int groupId, const BattleActor* giver) const;
    bool IsContainBufffByBuffID(int buffId) const;
    bool IsHaveBuffId(int buffId) const { return IsContainBufffByBuffID(buffId); }
    bool IsHaveBuffGroupId(int groupId) const { return IsContainBuff(groupId); }
    bool IsHaveBuffBySubType(BuffPropertySubType subType) const;
    bool IsBuffContainAttachEffect(BuffAttachEffectType type) const;
    /// Finds the buff of this giver, or of any giver for null.
    Buff* GetBuffByGroupID(int groupId, const BattleActor* giver = nullptr) const;
    /// Finds the buff of exactly this giver, which may be null.
    Buff* GetBuffByBuffID(int buffId, const BattleActor* giver) const;
    Buff* GetBuffByBuffID(int buffId) const;
    Buff* GetBuffByBuffEffect(BuffEffectType type) const;
    Buff* GetBuffBySubBuffType(BuffPropertySubType subType) const;
    Buff* GetBuffCtrlEffectByLeginType(BuffEffectType type, LegionType legion) const;
    BattleActor* GetBuffCasterByGroupID(int groupId) const;
    int GetBuffCntByBuffPropertyType(BuffPropertyType type) const;
    int GetCanDispelBuffCntByBuffPropertyType(BuffPropertyType type) const;
    static bool HasContainEffectType(const ResBuffDescExport& row, BuffEffectType type);

    const SkillAttkRollBuff* GetSkillAttkRollBuff() const { return &m_SkillAttkRollBuff; }
    /// Sets the rules for the fore-swing of this skill.
    void SetSkillAttkRollBuff(const MobaSkillData& skillData);
    void ClearSkillAttkRollBuff();
    /// True for heroes, elites and bosses.
    static bool UsesHeroBuffs(const BattleActor* actor);

    /// Includes buffs that ended in this frame.
    TList<Buff*>& GetBuffList() { return m_BuffList; }
    const TList<Buff*>& GetBuffList() const { return m_BuffList; }
    BuffAIAutoStatusSet* GetBuffAIAutoStatusSet() { return &m_BuffAIAutoStatusSet; }

    void RemoveAllBuff();
    void RemoveAllBuffByType(BuffPropertyType type, const Buff* except = nullptr);
    void RemoveAllBuffBySubType(BuffPropertySubType subType, const Buff* except = nullptr);
    void RemoveBuffByGroupId(int groupId, const Buff* except = nullptr);
    void RemoveBuffByBuffID(int buffId);
    void RemoveAllBuffByEffectType(BuffEffectType type);
    /// Ends dispellable buffs and returns their number. Spares buffs given by `legionType`;
    /// LEGION_MAX spares none. `subType` is DEFAULT, for all sub-types, or MINDCONTROL.
    int DispelAllBuffByType(BuffPropertyType type, const Buff* except, LegionType legionType,
                            BuffPropertySubType subType);

    void SetBuffCtrlEffect(BuffEffectType type, bool flag);
    bool GetBuffCtrlEffect(BuffEffectType type) const { return m_BuffEffectSet.IsActive(type); }
    void ClearBuffCtrlEffect(BuffEffectType type);

    /// True when the unit cannot be targeted: it IsGod(), or a buff takes it out of the fight.
    bool IsUntargetable() const;
    bool IsInXSpace() const;
    bool IsInDeBuff() const;
    bool IsInSoftBuff() const;
    bool IsCanCastSkill() const;
    bool IsCanCastNormalSkill() const;
    bool IsCanMove() const;
    bool IsGod() const;
    bool IsPhyImm() const;
    bool IsMagicImm() const;
    bool IsInSneer() const;
    bool IsInNetTrap() const;
    bool IsFlimsyBurying() const;
    bool IsDivineShield() const;
    bool IsInCyclone() const;
    bool IsInSmokeShell() const;
    bool IsInSeals() const;
    bool IsInChangeAvatar() const;
    bool IsInSoulFetter() const;
    bool IsInStealth() const;
    bool IsInAntiStealth() const;
    bool IsMindCtrl() const;
    bool IsFlashBeforeMove() const;

    void State(StateVisitor& visit) const;

  private:
    bool IsRefused(const ResBuffDescExport& row, BattleActor* giver) const;
    BuffEffectType GetImmunity(const ResBuffDescExport& row, bool isOtherSide) const;
    bool IsRefusedInForeSwing(const ResBuffDescExport& row, bool isOtherSide) const;
    void AddBuff(const ResBuffDescExport& row, const BuffInParam& param);
    bool MergeBuffResult(const ResBuffDescExport& row, const BuffInParam& param);
    template <class Function>
    void ForEachMerging(const ResBuffDescExport& row, const BattleActor* giver, bool isFromAnyGiver,
                        Function&& merge);

    // For buffs that have not ended
    template <class Condition>
    Buff* Find(Condition&& condition) const;
    template <class Condition>
    int Count(Condition&& condition) const;
    template <class Condition>
    int Remove(Condition&& condition);
    /// Tells the unit whether any state is active, which saves it most checks.
    void UpdateEffectFlag();
    bool IsIn(const BuffEffectMask& types) const { return m_BuffEffectSet.IsAnyActive(types); }

    BattleActor* m_Owner = nullptr;
    TList<Buff*> m_BuffList;
    SkillAttkRollBuff m_SkillAttkRollBuff;
    BuffEffectSet m_BuffEffectSet;
    BuffAIAutoStatusSet m_BuffAIAutoStatusSet;
};
