/*
 * Declares the object through which a battle actor reaches its table data. It combines two
 * sources: row pointers that are set in Init and stay fixed afterwards, and a private copy of the
 * common data that the setters change during battle. Getters defined here mostly return the copy
 * or a constant, while those defined in the source file consult the rows. Init has to come first,
 * as both pointers are null until then.
 */
#pragma once

#include "battle/actors/ResActorCommonData.h"

/// Reads a unit's table row: a hero row for heroes, a monster row for all other units. Without a
/// row, each getter returns a default.
class BattleActorResData {
  public:
    void State(StateVisitor& visit) const;

    void Init(const ResActorCommonData& commonData, const ResHeroDescExport* heroDesc,
              const ResMobaMonsterDescExport* monsterDesc);
    // Changes the stored id only. The row pointers stay, so the other getters go on reading the
    // rows given to Init.
    void OnUpdateActorResID(int resID) { m_ResActorCommonData.iResID = resID; }
    void OnUpdateActorSkinID(int resID);

    const ResActorCommonData& GetResActorCommonData() const { return m_ResActorCommonData; }
    // Either row may be null, so check the pointer before reading from it.
    const ResHeroDescExport* GetResHeroDesc() const { return m_ResHeroDesc; }
    const ResMobaMonsterDescExport* GetResMobaMonsterDesc() const { return m_ResMobaMonsterDesc; }

    // Sets an override that GetActorMoveType prefers to the table.
    // BattleActor::ChangeActorMoveType also swaps the move agent and the height, so calling this
    // alone leaves those behind.
    void ChangeActorMoveType(ResActorMoveType type) { m_ResActorCommonData.actorMoveType = type; }
    void ChangeWeaponType(ResWeaponType type) { m_ResActorCommonData.actorWeaponType = type; }
    void SetCanTeamCtr(bool bCan) { m_ResActorCommonData.bCanTeamCtr = bCan; }
    // The parameter is an int8_t, so sizes above 127 do not fit.
    void SetCrowdSize(int8_t crowdSize) { m_ResActorCommonData.crowdSize = crowdSize; }

    int GetResID() const { return m_ResActorCommonData.iResID; }
    BattleActorSubType GetActorSubType() const { return m_ResActorCommonData.subActorType; }
    int GetModelSkinID() const { return m_ResActorCommonData.modelSkinID; }
    int GetFood() const { return m_ResActorCommonData.food; }
    bool GetCanTeamCtr() const { return m_ResActorCommonData.bCanTeamCtr; }
    // The size in use, which SetCrowdSize can change; GetCrowdSizeByDesc ignores such changes.
    int GetCrowdSize() const { return m_ResActorCommonData.crowdSize; }
    ResActorMoveType GetActorMoveType() const;
    ResWeaponType GetWeaponType() const;
    int GetCrowdSizeByDesc() const;
    int GetCanBeSelect() const;
    int GetDeadStayTime() const;
    int GetDeadDisplayTime() const;
    int GetDropGold() const;
    int GetFightY() const;
    int GetKeepAtkDistance() const;
    int GetKeepAtkDisCD() const;
    int GetTraceRadius() const;
    int GetEnterBattleDistance() const;
    int GetMaxSkillEnergy() const;
    int GetAITargetType(int index) const;
    int GetPriorityAITargetType() const;
    SkillAttackType GetSkillAttackType() const;
    AIAttackType GetAIAttackType() const;
    int GetMovePathType() const;
    MonsterLevel GetMonsterLevel() const;
    int GetMonsterResId() const;
    bool GetBeDeadAlongSummoner() const;
    const MonsterDeadEventDescExport* GetMonsterDeadEventDesc(int index) const;
    /// 1 for heroes, 6 for all others.
    int GetHeroSubCapacityType() const { return m_ResHeroDesc ? 1 : 6; }

    // No longer in any table.
    int GetArmorType() const { return 0; }
    int GetSpawnLockTime() const { return 0; }
    int GetActorPetID() const { return 0; }
    int GetActorTeamGhostID() const { return 0; }
    int GetMonsterRotateSpeed() const { return 0; }
    int GetAtkRotate() const { return 0; }
    int GetSlopeRotate() const { return 0; }
    int GetFogViewType() const { return 0; }
    int GetBuildGoldValue() const { return 0; }
    int GetActorDisplaySize() const { return 0; }
    int GetAirUnitsScatterOuterRadio() const { return 0; }
    int GetActorCarrierType() const { return 0; }
    int GetCarrierMaxCnt() const { return 0; }

  private:
    // Neither row is owned or freed here.
    const ResMobaMonsterDescExport* m_ResMobaMonsterDesc = nullptr;
    const ResHeroDescExport* m_ResHeroDesc = nullptr;
    ResActorCommonData m_ResActorCommonData;
};
