#pragma once

#include <string>

#include "battle/Fwd.h"
#include "engine_core/Vector.h"

/// Receives the events of units for the display. This base class does nothing: a battle runs the
/// same without a display, and no return value here may influence it. Do not keep the dispatcher:
/// get it from BattleDisplayUtils for each call.
///
/// The first argument is the unit that an event is about. Other units may be null.
class ActorDispayEventDispatcher {
  public:
    virtual ~ActorDispayEventDispatcher() = default;

    // --- actor lifecycle, transform and visibility ---
    virtual void OnEnterBattle(BattleActorExport* /*actor*/) {}
    virtual void OnExitBattle(BattleActorExport* /*actor*/) {}
    virtual void AttachNewDisplay(BattleActorExport* /*actor*/,
                                  const std::string& /*newDisplayPrefab*/) {}
    virtual void ActorAnimationCrossFade(BattleActorExport* /*actor*/,
                                         const std::string& /*aniName*/) {}
    virtual void ActorPlayAnimation(BattleActorExport* /*actor*/, const std::string& /*aniName*/) {}
    virtual void ShowGameObject(BattleActorExport* /*actor*/, bool /*bShow*/) {}
    virtual void ShowSkillStatusVisiable(BattleActorExport* /*actor*/, bool /*bShow*/) {}
    virtual void ShowMeshRenderVisiable(BattleActorExport* /*actor*/, bool /*bShow*/) {}
    virtual void SetPosition(BattleActorExport* /*actor*/, const LogicVector3& /*pos*/,
                             BattleActorPosChangeReason /*reason*/) {}
    virtual void SetRatation(BattleActorExport* /*actor*/, const LogicVector3& /*faceDir*/,
                             BattleActorFaceChangeReason /*reason*/) {}
    virtual void SetScaleMultiply(BattleActorExport* /*actor*/, float /*Scale*/) {}
    virtual void SetAnchorRatation(BattleActorExport* /*actor*/, const std::string& /*anchor*/,
                                   const LogicVector3& /*faceDir*/,
                                   BattleActorFaceChangeReason /*reason*/) {}
    virtual void OnActorSpawn(BattleActorExport* /*actor*/) {}
    virtual void OnCastSkillChangeDir(BattleActorExport* /*actor*/, const LogicVector3& /*dir*/,
                                      SkillType /*skillType*/, SkillPointType /*skillPointType*/) {}
    virtual void OnSkillNodeChangeDir(BattleActorExport* /*actor*/, const LogicVector3& /*dir*/) {}

    // --- buffs, attributes and AI target ---
    virtual void OnAttachBuff(BattleActorExport* /*actor*/, BuffExport* /*buff*/) {}
    virtual void OnStackBuff(BattleActorExport* /*actor*/, BuffExport* /*buff*/) {}
    virtual void OnReplaceBuff(BattleActorExport* /*actor*/, BuffExport* /*buff*/) {}
    virtual void OnRemoveBuff(BattleActorExport* /*actor*/, BuffExport* /*buff*/) {}
    virtual void OnAttachBuffCtrEffect(BattleActorExport* /*actor*/, BuffExport* /*buff*/,
                                       BuffEffectType /*buffType*/, bool /*bFlag*/) {}
    virtual void OnAddSkill(BattleActorExport* /*actor*/, int /*skillID*/) {}
    virtual void OnDamageAbsorb(BattleActorExport* /*actor*/, BattleActorExport* /*attacker*/) {}
    virtual void OnImmBuff(BattleActorExport* /*actor*/, BattleActorExport* /*attacker*/,
                           BuffEffectType /*buffEffectType*/,
                           const ResBuffDescExport* /*attachBuff*/) {}
    virtual void OnAttrChange(BattleActorExport* /*actor*/, ResAttrType /*type*/,
                              ResDataSet /*dataSet*/) {}
    virtual void OnSkillAttrChange(BattleActorExport* /*actor*/, ResSkillAttrType /*type*/,
                                   ResDataSet /*dataSet*/) {}
    virtual void OnSkillEnergyChange(BattleActorExport* /*actor*/, int /*curVal*/, int /*maxVal*/) {
    }
    virtual void OnAITargetChange(BattleActorExport* /*actor*/, BattleActorExport* /*newActor*/,
                                  BattleActorExport* /*lastActor*/) {}

    // --- death and buildings ---
    virtual void OnDie(BattleActorExport* /*actor*/, BattleActorExport* /*killer*/) {}
    virtual void OnSuicide(BattleActorExport* /*actor*/, bool /*isNeedDieAudio*/) {}
    virtual void OnBuildWait(BattleActorExport* /*actor*/) {}
    virtual void OnBuildStart(BattleActorExport* /*actor*/, int /*iCostTime*/) {}
    virtual void OnBuildCancel(BattleActorExport* /*actor*/) {}
    virtual void OnBuildFinished(BattleActorExport* /*actor*/, bool /*bBuild*/) {}
    virtual void OnBuildRepairStart(BattleActorExport* /*actor*/) {}
    virtual void OnBuildRepairCancel(BattleActorExport* /*actor*/) {}
    virtual void OnBuildRepairFinished(BattleActorExport* /*actor*/) {}

    // --- skills and combat ---
    virtual void OnCastSkill(BattleActorExport* /*actor*/, MobaSkillExport* /*mobaSkill*/) {}
    virtual void OnPreCastSkill(BattleActorExport* /*actor*/, MobaSkillExport* /*mobaSkill*/) {}
    virtual void OnSkillBerforeAttkRoll(BattleActorExport* /*actor*/,
                                        MobaSkillExport* /*mobaSkill*/) {}
    virtual void OnSkillDone(BattleActorExport* /*actor*/, MobaSkillExport* /*mobaSkill*/) {}
    virtual void OnSkillBeBreak(BattleActorExport* /*actor*/, MobaSkillExport* /*mobaSkill*/) {}
    virtual void OnSkillChat(BattleActorExport* /*actor*/, MobaSkillExport* /*mobaSkill*/,
                             int /*iDura*/, bool /*bInChat*/) {}
    virtual void OnAttack(BattleActorExport* /*actor*/, BattleActorExport* /*targetActor*/,
                          bool /*bNomal*/) {}
    virtual void BeAttacked(BattleActorExport* /*actor*/, BattleActorExport* /*attacker*/,
                            int /*iDamageValue*/, int /*iDamageShieldValue*/, bool /*bCrit*/,
                            SkillDmgType /*dmgType*/, int /*skillId*/, int /*SkillPhaseID*/) {}
    virtual void OnAttackedMiss(BattleActorExport* /*actor*/, BattleActorExport* /*target*/) {}
    virtual void OnBeAttackedMiss(BattleActorExport* /*actor*/, BattleActorExport* /*attacker*/) {}
    virtual void OnKillTarget(BattleActorExport* /*actor*/, BattleActorExport* /*bekiller*/) {}
    virtual void UpdateHPDisplay(BattleActorExport* /*actor*/) {}
    virtual void OnActorRevival(BattleActorExport* /*actor*/) {}
    virtual void OnTrigerBuffEffect(BattleActorExport* /*actor*/, BuffExport* /*buff*/,
                                    bool /*bFlag*/) {}
    virtual void OnHPMPAffect(BattleActorExport* /*actor*/, BattleActorExport* /*giver*/,
                              ResAttrType /*type*/, int /*iValue*/) {}
    virtual void OnBlood(BattleActorExport* /*actor*/, SkillDmgType /*dmgType*/, int /*iValue*/) {}

    // --- economy, progression and gold mines ---
    virtual void OnAddMoney(BattleActorExport* /*actor*/, BattleTeamType /*addTeamType*/,
                            float /*val*/, ResMoneyAddType /*reason*/) {}
    virtual void OnAddCopper(BattleActorExport* /*actor*/, BattleTeamType /*addTeamType*/,
                             int /*val*/, ResMoneyAddType /*reason*/) {}
    virtual void OnAddSkillPoint(BattleActorExport* /*actor*/, SkillBarType /*skillBarType*/) {}
    virtual void OnShowSkillProgress(BattleActorExport* /*actor*/, int /*timeout*/,
                                     bool /*bShow*/) {}
    virtual void OnLevelUp(BattleActorExport* /*actor*/) {}
    virtual void OnBattleActorGoldMineDie() {}
    virtual void OnGoldMineMaoYan(BattleActorExport* /*actor*/, BattleActorExport* /*goldActor*/) {}
    virtual void OnGoldMineTheMaoYan(BattleActorExport* /*actor*/, BattleActorExport* /*goldActor*/,
                                     int /*type*/) {}
    virtual void OnBaseCopperSonDrain(BattleActorExport* /*actor*/) {}
    virtual void OnBaseCopperDrain(BattleActorExport* /*actor*/) {}
    virtual void OnBaseCopperDrainRatioChange(BattleActorExport* /*actor*/) {}
    virtual void OnProduceBaseCopperMine(BattleActorExport* /*actor*/, int /*copper*/) {}
    virtual void OnAddExp(BattleActorExport* /*actor*/, float /*addVal*/, float /*curExp*/,
                          int /*nextExp*/) {}

    // --- carrying, pickups, equipment, map and teams ---
    virtual void OnCarryDeadBodyChange(BattleActorExport* /*actor*/, int /*cnt*/, int /*iMaxCnt*/) {
    }
    virtual void OnPickDropItemStart(BattleActorExport* /*actor*/, int /*dropItemResID*/,
                                     const LogicVector3& /*dropPosition*/) {}
    virtual void OnPickUpDropItemFinish(BattleActorExport* /*actor*/, int /*dropItemResID*/) {}
    virtual void OnChatPickDropItem(BattleActorExport* /*actor*/, int /*dropItemObjectID*/,
                                    int /*pickNeedTime*/, bool /*bInChat*/) {}
    virtual void OnEquipDataChange(BattleActorExport* /*actor*/, EquipBarType /*barType*/,
                                   EquipOpType /*opType*/, EquipBarType /*previousBarType*/) {}
    virtual void OnEquipCDChange(BattleActorExport* /*actor*/, EquipBarType /*barType*/,
                                 bool /*bInCd*/) {}
    virtual void OnProduceGold(BattleActorExport* /*actor*/, int /*originAddGold*/,
                               int /*addedGold*/, RepaireCostType /*repaireCostType*/) {}
    virtual void OnGoldMineGetRatioChange(BattleActorExport* /*actor*/) {}
    virtual void OnHandleGoldMineState(BattleActorExport* /*actor*/) {}
    virtual void OnGrassAreaChanged(BattleActorExport* /*actor*/, int /*curGrassId*/) {}
    virtual void OnTransferDoorCastChat(BattleActorExport* /*transferActor*/,
                                        BattleActorExport* /*targetActor*/, int /*chaTime*/,
                                        bool /*bInChat*/) {}
    virtual void OnCarryLoadActorChange(BattleActorExport* /*actor*/, int /*cnt*/,
                                        int /*iMaxCnt*/) {}
    virtual void OnBeLoadCarryActor(BattleActorExport* /*actor*/) {}
    virtual void OnBeUnLoadCarryActor(BattleActorExport* /*actor*/) {}
    virtual void OnRemoveFromBattleTeam(BattleActorExport* /*actor*/, BattleTeamType /*teamType*/) {
    }
    virtual void OnAdd2BattleTeam(BattleActorExport* /*actor*/, BattleTeamType /*teamType*/) {}

    // --- display status and display behaviours ---
    virtual void OnChangeDisplay(BattleActorExport* /*actor*/, int /*iResID*/) {}
    virtual void SwitchActorDisplayStatus(BattleActorExport* /*actor*/,
                                          ActorDisplayStatusType /*type*/) {}
    virtual void OnEnterStatus(BattleActorExport* /*actor*/, ActorBehaviorType /*type*/) {}
    virtual void OnLeaveStatus(BattleActorExport* /*actor*/, ActorBehaviorType /*type*/) {}
    virtual void OnEndAllRunStatus(BattleActorExport* /*actor*/) {}
    virtual void SetBehaviorParam_Moving(BattleActorExport* /*actor*/,
                                         const LogicVector3& /*targetPos*/, bool /*bBlock*/) {}
    virtual void SetBehaviorParam_HoldPosMoving(BattleActorExport* /*actor*/,
                                                const LogicVector3& /*targetPos*/,
                                                const LogicVector3& /*dir*/, bool /*bIntersect*/,
                                                bool /*bResetTime*/,
                                                const LogicVector3& /*AcceSpeed*/,
                                                int /*FixedMoveTime*/) {}
    virtual void SetMovingStatusChange(BattleActorExport* /*actor*/,
                                       ActorDisplayMoveStatus /*status*/) {}
    virtual void SetBehaviorParam_Drag(BattleActorExport* /*actor*/,
                                       const LogicVector3& /*targetPos*/,
                                       const LogicVector3& /*dir*/, int /*vec*/, int /*acc*/) {}
    virtual void SetBehaviorParam_BeatBack(BattleActorExport* /*actor*/,
                                           const LogicVector3& /*dir*/, const LogicVector3& /*vec*/,
                                           const LogicVector3& /*acc*/) {}
    virtual void SetBeatBackBlock(BattleActorExport* /*actor*/) {}
    virtual void SetBehaviorParam_Fear(BattleActorExport* /*actor*/, const LogicVector3& /*dir*/) {}
    virtual void SetBehaviorParam_Cyclone(BattleActorExport* /*actor*/, BuffExport* /*buffExport*/,
                                          int /*cycloneHight*/, int /*vecY*/,
                                          int /*rotateRadius_Out*/, int /*rotateSpeed_Self*/,
                                          int /*rotateSpeed_Out*/) {}
    virtual void SetFearBlock(BattleActorExport* /*actor*/) {}
    virtual void SetBehaviorParam_AtkBackFormationParam(BattleActorExport* /*actor*/,
                                                        const LogicVector3& /*targetPos*/) {}

    // --- queries and animation ---
    virtual engine::Vec3 GetAnchorPos(BattleActorExport* /*actor*/, const std::string& /*anchor*/,
                                      const engine::Vec3& /*posOffset*/) {
        return {};
    }
    virtual LogicVector3 GetAnchorLogicPos(BattleActorExport* /*actor*/,
                                           const std::string& /*anchor*/) {
        return {};
    }
    virtual int GetActorAnimationAttackAnimIdx(BattleActorExport* /*actor*/) { return 0; }
    virtual void SetActorAnimationAttackAnimIdx(BattleActorExport* /*actor*/,
                                                int /*attackAnimIdx*/) {}
    virtual void ReplaceActorAnimationName(BattleActorExport* /*actor*/,
                                           const std::string& /*srcName*/,
                                           const std::string& /*newName*/, bool /*bReplace*/) {}

    // --- teleport, waves, talk audio and operator feedback ---
    virtual void OnActorTpSuccess(BattleActorExport* /*actor*/, const LogicVector3& /*selfPos*/,
                                  const LogicVector3& /*targetPos*/, bool /*bTp*/,
                                  BattleActorExport* /*tpCaster*/) {}
    virtual void OnTpSuccess(BattleActorExport* /*actor*/, const LogicVector3& /*targetPos*/) {}
    virtual void OnEquipSkill(BattleActorExport* /*actor*/, MobaSkillExport* /*skillExport*/) {}
    virtual void OnMonsterNewWaveBirth(BattleActorExport* /*actor*/, int /*wave*/, bool /*bBoss*/) {
    }
    virtual void OnPlayTalkAudio(BattleActorExport* /*actor*/, int /*wave*/,
                                 HeroTalkAudioType /*heroTalkAudioType*/) {}
    virtual void OnOpSelect(BattleActorExport* /*actor*/, bool /*bSelect*/) {}
    virtual void OnOpBeAttacked(BattleActorExport* /*actor*/, bool /*bAttack*/) {}
    virtual void OnFreshLearnSkillPassive() {}
};
