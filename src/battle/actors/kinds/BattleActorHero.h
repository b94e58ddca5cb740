/*
 * Declares the hero as a full battle actor that owns a pet, can be called in by others and asks
 * towers for help. The overrides are driven by the battle, while the private methods are steps
 * shared by them: the pet is created on entry and on revival, and killed on death and suicide.
 */
#pragma once

#include "base/TList.h"
#include "battle/actors/kinds/FullBattleActor.h"

/// The hero of a team. Revives after every death. Towers and walls in range attack enemy heroes
/// that hit it.
class BattleActorHero : public FullBattleActor {
  public:
    using FullBattleActor::FullBattleActor;

    void State(StateVisitor& visit) const override;
    void OnCreate() override;
    void Clear() override;
    void LoadResDB(const ResActorCommonData& commonData) override;
    void OnFixedUpdate(int elaspedTime) override;
    void OnEnterBattle() override;
    void OnExitBattle() override;
    // Only EN_ACTORREVIVALTYPE_DEAD moves the hero to its spawn and creates a new pet. The second
    // argument is the share of health to restore.
    void OnActorRevival(BattleActorRevivalType revivalType, int reHmpPrecent) override;
    void OnLevelUp() override;
    void OnTrigerBuffEffect(Buff* buff, bool bFlag) override;
    BattleActorRevivalType OnDie(BattleActor* pAttacker) override;
    void OnSuicide(BattleActor* killer, bool isNeedDieAnimWithAudio) override;
    void OnBeAttacked(BattleActor* pAttacker, int iDamageValue, int iDamageShieldValue, bool bCrit,
                      SkillDmgType dmgType, const SkillDataCopy* skillData,
                      SkillEffectDoDamageType doDmgtype, int skillPhaseID) override;
    void OnTransfer(const LogicVector3& transferBeforePos, const LogicVector3& transferPos,
                    const LogicVector3& direction, bool bTp, BattleActor* tpCaster) override;
    void OnSpawn(const LogicVector3& transferPos, const LogicVector3& direction) override;
    void OnChatPickDropItem(int dropItemObjectID, int pickNeedTime, bool bInChat) override;
    void OnEquipDataChange(EquipBarType barType, EquipOpType opType,
                           EquipBarType previousBarType) override;
    void OnEquipCDChange(EquipBarType barType, bool bInCd) override;
    void OnGrassAreaChanged(int curGrassId) override;
    bool IsHero() const override { return true; }
    // Null if the hero has no pet.
    BattleActor* GetActorPet() override;
    bool IsTeamGroupControl() const override { return true; }
    int GetHeroSubCapacityType() const override { return 1; }

    /// Call before the hero enters. A called hero does not add its food to the team.
    void SetHeroCalled(bool bCalled) { m_IsCalled = bCalled; }

  private:
    // Does nothing for a hero whose data names no pet.
    void CreateActorOpet();
    void KillActorOpet();
    // Expects a non-null attacker; OnBeAttacked checks that before the call.
    void CallForHelp(BattleActor* attacker);
    void ReturnToSpawn();

    // A handle and not a plain pointer, as the pet can die apart from the hero; it is resolved
    // through GetActorPet() on each use.
    InstHandle<BattleActor> m_ActorPet;
    // Reset by Clear(), so a hero object that is used again must be marked anew.
    bool m_IsCalled = false;
    TList<BattleActor*> m_AroundActorList;  // possible helpers; kept to reuse the memory
};
