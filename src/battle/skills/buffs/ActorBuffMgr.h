#pragma once

#include "battle/Names.h"
#include "battle/skills/buffs/BuffFlags.h"
#include "battle/skills/buffs/BuffParams.h"
#include "battle/skills/casts/SkillAttkRollBuff.h"

/// The buffs of one unit, in the order in which they came, and the states they hold it in.
///
/// An ended buff stays in the list to the end of the frame and is passed over by every question
/// here; a buff that comes during a walk waits for the next one. So buffs may attach and end each
/// other at any time.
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

    /// False when the unit is immune or the buff does not merge with what is there.
    bool AttachBuff(const BuffInParam& param);

    void OnTrigBuffEffect(BuffEffectTrigType type, int param1 = 0, int param2 = 0);
    void OnBuffEvent(BuffEventTrigType type, const BuffEventInParam& param = {});

    /// What shields leave of the damage, the newest first.
    int OnBuffAbsorbDamge(BattleActor* attacker, SkillDmgType dmgType, int damage);
    /// Adds to both.
    void GetAllBuffDmgAbsorbValue(SkillDmgType dmgType, int& resultVal, int& totalVal) const;

    bool IsContainBuff(int groupId) const;
    bool IsContainBuff(int groupId, const BattleActor* giver) const;
    bool IsContainBufffByBuffID(int buffId) const;
    bool IsHaveBuffId(int buffId) const { return IsContainBufffByBuffID(buffId); }
    bool IsHaveBuffGroupId(int groupId) const { return IsContainBuff(groupId); }
    bool IsHaveBuffBySubType(BuffPropertySubType subType) const;
    bool IsBuffContainAttachEffect(BuffAttachEffectType type) const;
    /// Of anybody when there is no giver.
    Buff* GetBuffByGroupID(int groupId, const BattleActor* giver = nullptr) const;
    /// Of exactly this giver, also when it is none.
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
    /// For the fore-swing of this skill.
    void SetSkillAttkRollBuff(const MobaSkillData& skillData);
    void ClearSkillAttkRollBuff();
    /// Elites and bosses take what heroes take.
    static bool IsTakingHeroBuff(const BattleActor* actor);

    /// With those that ended in this frame.
    TList<Buff*>& GetBuffList() { return m_BuffList; }
    const TList<Buff*>& GetBuffList() const { return m_BuffList; }
    BuffAIAutoStatusSet* GetBuffAIAutoStatusSet() { return &m_BuffAIAutoStatusSet; }

    void RemoveAllBuff();
    void RemoveAllBuffByType(BuffPropertyType type, const Buff* except = nullptr);
    void RemoveAllBuffBySubType(BuffPropertySubType subType, const Buff* except = nullptr);
    void RemoveBuffByGroupId(int groupId, const Buff* except = nullptr);
    void RemoveBuffByBuffID(int buffId);
    void RemoveAllBuffByEffectType(BuffEffectType type);
    /// How many ended. Spares what came from `legionType`; LEGION_MAX spares nobody.
    int DispelAllBuffByType(BuffPropertyType type, const Buff* except, LegionType legionType,
                            BuffPropertySubType subType);

    void SetBuffCtrlEffect(BuffEffectType type, bool flag);
    bool GetBuffCtrlEffect(BuffEffectType type) const { return m_BuffEffectSet.IsActive(type); }
    void ClearBuffCtrlEffect(BuffEffectType type);

    /// God, or somewhere else: nobody may choose the unit.
    bool IsOutOfReach() const;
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
    void ForEachMerging(const ResBuffDescExport& row, const BattleActor* giver, bool isOfAnybody,
                        Function&& merge);

    // Over the buffs that have not ended
    template <class Condition>
    Buff* Find(Condition&& condition) const;
    template <class Condition>
    int Count(Condition&& condition) const;
    template <class Condition>
    int Remove(Condition&& condition);
    /// The unit knows whether to ask for its states at all.
    void TellWhetherHeld();
    bool IsIn(const BuffEffectMask& types) const { return m_BuffEffectSet.IsAnyActive(types); }

    BattleActor* m_Owner = nullptr;
    TList<Buff*> m_BuffList;
    SkillAttkRollBuff m_SkillAttkRollBuff;
    BuffEffectSet m_BuffEffectSet;
    BuffAIAutoStatusSet m_BuffAIAutoStatusSet;
};
