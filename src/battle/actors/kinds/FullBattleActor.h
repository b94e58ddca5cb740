#pragma once

#include "battle/actors/BattleActor.h"

struct ShadowCastSkill;
struct SkillEffectInParam;

/// Operations that only some kinds need, with defaults for the others. Every unit is a
/// FullBattleActor: use AsFullActor(unit). They are not in BattleActor to keep its header small.
class FullBattleActor : public BattleActor {
  public:
    explicit FullBattleActor(Battle* battle) : BattleActor(battle) {}
    FullBattleActor(Battle* battle, BattleActorType type) : BattleActor(battle, type) {}

    // --- construction ---
    void OnBuildWait();
    void OnBuildStart(int iCostTime);
    void OnBuildCancel();
    virtual void OnBuildFinished(bool bBuild);
    void OnBuildRepairStart();
    void OnBuildRepairCancel();
    void OnBuildRepairFinished();
    virtual bool GetBarracksState() const { return false; }

    // --- heroes and their pets ---
    virtual BattleActor* GetActorPet() { return nullptr; }
    virtual BattleActor* GetActorPetOwner() { return nullptr; }
    virtual void OnChatPickDropItem(int /*dropItemObjectID*/, int /*pickNeedTime*/,
                                    bool /*bInChat*/) {}
    virtual void OnEquipDataChange(EquipBarType /*barType*/, EquipOpType /*opType*/,
                                   EquipBarType /*previousBarType*/) {}
    virtual void OnEquipCDChange(EquipBarType /*barType*/, bool /*bInCd*/) {}
    virtual void OnGrassAreaChanged(int /*curGrassId*/) {}

    // --- teleports and retreats ---
    virtual void OnTransfer(const LogicVector3& /*transferBeforePos*/,
                            const LogicVector3& /*transferPos*/, const LogicVector3& /*direction*/,
                            bool /*bTp*/, BattleActor* /*tpCaster*/) {}
    virtual void OnSpawn(const LogicVector3& /*transferPos*/, const LogicVector3& /*direction*/) {}
    virtual const MobaConfigDBMeta::MapAreaTransferConfig* MapAreaTransferConfig() const {
        return nullptr;
    }
    /// The destination of a scout.
    virtual LogicVector3 GetExtraMovPoint() const { return {}; }
    virtual void CmdRefugeToSpring(bool /*bTrigger*/) {}
    virtual void SetRefugeToSpringState(bool /*bTrigger*/) {}
    virtual bool GetRefugeToSpringState() const { return false; }
    virtual bool IsRefugeToSpringCondition() const { return false; }
    virtual bool IsForceEnterRefugeState() const { return false; }

    // --- gates, mines and miners ---
    virtual void BuildingHoldObstacle() {}
    virtual void BuildingRelaseObstacle() {}
    virtual BattleActor* GetGateSceneActor() { return nullptr; }
    virtual int GetGoldMineIndex() const { return -1; }
    virtual BattleActor* GetGoldMineSceneActor() { return nullptr; }
    virtual const GoldMineRunConfig* GetGoldMineRunConfig() const { return nullptr; }
    virtual int GetLastCreateGoldMinerTime() const { return 0; }
    virtual bool IsCreateGoldMinerOver() const { return false; }
    virtual int GetAddGoldIntervalTime() const { return 0; }
    virtual BattleActor* GetPertainGold() { return nullptr; }
    virtual GoldMinerType GetGoldMinerType() const { return {}; }

    // --- recovery points ---
    virtual int GetRecoverPointSkillID() const { return -1; }
    virtual int64_t GetRecoverDistance() const { return -1; }
    virtual int GetRecoverPointAutoCastLine() const { return 0; }
    virtual int GetRecoverPointItemID() const { return -1; }
    virtual int64_t GetRecoverHpCheckDis() const { return 0; }

    // --- patrols and shadows ---
    virtual void SetPatrolPathID(int /*pathID*/) {}
    virtual int GetPatrolPathID() const { return -1; }
    virtual bool GetNextPatrolPoint(LogicVector3& /*point*/) { return false; }
    /// Makes GetNextPatrolPoint() return the last point again, because it was not reached.
    virtual void RepeatPatrolPoint() {}
    virtual bool IsFinishedPatrolPath() const { return true; }
    virtual void SetShadowCallerSkillInfo(const SkillEffectInParam& /*param*/) {}
    virtual bool GetShadowCallerSkillInfo(int /*index*/, ShadowCastSkill& /*skill*/) {
        return false;
    }
    virtual void RemoveShadowCallerSkillInfo(int /*index*/) {}
};

inline FullBattleActor* AsFullActor(BattleActor* actor) {
    return static_cast<FullBattleActor*>(actor);
}
inline const FullBattleActor* AsFullActor(const BattleActor* actor) {
    return static_cast<const FullBattleActor*>(actor);
}
