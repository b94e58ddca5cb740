#include "display/actor/ActorDisplayMgr.h"

#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayTypes.h"
#include "tables/lobby/LevelOfDetail.h"

ActorDisplayMgr::ActorDisplayMgr() : m_LodType(LODType::LODTYPE_MID) {}
ActorDisplayMgr::~ActorDisplayMgr() {}
ActorDisplay* ActorDisplayMgr::GetActorDisplay(const BattleActorExport* /*actor*/) {
    return {};
}
std::string ActorDisplayMgr::GetLodModeName(bool /*bControlPlayer*/, int /*resId*/,
                                            const std::string& /*strModelName*/,
                                            LODType /*lodType*/, bool /*bHero*/) {
    return {};
}
std::string ActorDisplayMgr::GetLodLowName(std::string /*actorResName*/) {
    return {};
}
std::string ActorDisplayMgr::GetLodMiddleName(std::string /*actorResName*/) {
    return {};
}
void ActorDisplayMgr::OnInit(BattleExport* /*battleExport*/) {}
void ActorDisplayMgr::OnUnInit() {}
void ActorDisplayMgr::OnUpdate(float /*elaspedTime*/) {}
ActorDisplay* ActorDisplayMgr::GetInst(int /*index*/) const {
    return {};
}
ActorDisplay* ActorDisplayMgr::AllocActor(BattleActorExport* /*actor*/,
                                          const std::string& /*actorResName*/, int& /*poolIndex*/) {
    return {};
}
ActorDisplay* ActorDisplayMgr::AttachActorDisplay(BattleActorExport* /*actor*/,
                                                  const std::string& /*strResName*/) {
    return {};
}
void ActorDisplayMgr::UnitActorDisplay(BattleActorExport* /*actor*/) {}
void ActorDisplayMgr::OnLODChanged(LODType /*level*/) {}
void ActorDisplayMgr::OnChangeAudienceViewForPlayer(BattleTeamType /*teamType*/) {}
void ActorDisplayMgr::HideAllActorDisplay(bool /*visible*/) {}
void ActorDisplayMgr::HideAllActorMineDisplay(bool /*visible*/) {}
int ActorDisplayMgr::GetVisibleActorNum() const {
    return {};
}
const TList<BattleActorExport*>& ActorDisplayMgr::GetVisibleActor() {
    static const TList<BattleActorExport*> none{};
    return none;
}
void ActorDisplayMgr::TpCameraPosAdjust(BattleActorExport* /*actor*/, LogicVector3& /*pos*/) const {
}
void ActorDisplayMgr::OnEnterBattle(BattleActorExport* /*actor*/) {}
void ActorDisplayMgr::OnExitBattle(BattleActorExport* /*actor*/) {}
void ActorDisplayMgr::AttachNewDisplay(BattleActorExport* /*actor*/,
                                       const std::string& /*newDisplayPrefab*/) {}
void ActorDisplayMgr::ActorAnimationCrossFade(BattleActorExport* /*actor*/,
                                              const std::string& /*aniName*/) {}
void ActorDisplayMgr::ActorPlayAnimation(BattleActorExport* /*actor*/,
                                         const std::string& /*aniName*/) {}
void ActorDisplayMgr::ShowGameObject(BattleActorExport* /*actor*/, bool /*bShow*/) {}
void ActorDisplayMgr::ShowSkillStatusVisiable(BattleActorExport* /*actor*/, bool /*bShow*/) {}
void ActorDisplayMgr::ShowMeshRenderVisiable(BattleActorExport* /*actor*/, bool /*bShow*/) {}
void ActorDisplayMgr::SetPosition(BattleActorExport* /*actor*/, const LogicVector3& /*pos*/,
                                  BattleActorPosChangeReason /*reason*/) {}
void ActorDisplayMgr::SetRatation(BattleActorExport* /*actor*/, const LogicVector3& /*faceDir*/,
                                  BattleActorFaceChangeReason /*reason*/) {}
void ActorDisplayMgr::SetScaleMultiply(BattleActorExport* /*actor*/, float /*Scale*/) {}
void ActorDisplayMgr::SetAnchorRatation(BattleActorExport* /*actor*/, const std::string& /*anchor*/,
                                        const LogicVector3& /*faceDir*/,
                                        BattleActorFaceChangeReason /*reason*/) {}
void ActorDisplayMgr::OnActorSpawn(BattleActorExport* /*actor*/) {}
void ActorDisplayMgr::OnCastSkillChangeDir(BattleActorExport* /*actor*/,
                                           const LogicVector3& /*dir*/, SkillType /*skillType*/,
                                           SkillPointType /*skillPointType*/) {}
void ActorDisplayMgr::OnSkillNodeChangeDir(BattleActorExport* /*actor*/,
                                           const LogicVector3& /*dir*/) {}
void ActorDisplayMgr::OnAttachBuff(BattleActorExport* /*actor*/, BuffExport* /*buff*/) {}
void ActorDisplayMgr::OnStackBuff(BattleActorExport* /*actor*/, BuffExport* /*buff*/) {}
void ActorDisplayMgr::OnReplaceBuff(BattleActorExport* /*actor*/, BuffExport* /*buff*/) {}
void ActorDisplayMgr::OnRemoveBuff(BattleActorExport* /*actor*/, BuffExport* /*buff*/) {}
void ActorDisplayMgr::OnAttachBuffCtrEffect(BattleActorExport* /*actor*/, BuffExport* /*buff*/,
                                            BuffEffectType /*buffType*/, bool /*bFlag*/) {}
void ActorDisplayMgr::OnAddSkill(BattleActorExport* /*actor*/, int /*skillID*/) {}
void ActorDisplayMgr::OnDamageAbsorb(BattleActorExport* /*actor*/,
                                     BattleActorExport* /*attacker*/) {}
void ActorDisplayMgr::OnImmBuff(BattleActorExport* /*actor*/, BattleActorExport* /*attacker*/,
                                BuffEffectType /*buffEffectType*/,
                                const ResBuffDescExport* /*attachBuff*/) {}
void ActorDisplayMgr::OnAttrChange(BattleActorExport* /*actor*/, ResAttrType /*type*/,
                                   ResDataSet /*dataSet*/) {}
void ActorDisplayMgr::OnSkillEnergyChange(BattleActorExport* /*actor*/, int /*curVal*/,
                                          int /*maxVal*/) {}
void ActorDisplayMgr::OnAITargetChange(BattleActorExport* /*actor*/,
                                       BattleActorExport* /*newActor*/,
                                       BattleActorExport* /*lastActor*/) {}
void ActorDisplayMgr::OnDie(BattleActorExport* /*actor*/, BattleActorExport* /*killer*/) {}
void ActorDisplayMgr::OnSuicide(BattleActorExport* /*actor*/, bool /*isNeedDieAudio*/) {}
void ActorDisplayMgr::OnBuildWait(BattleActorExport* /*actor*/) {}
void ActorDisplayMgr::OnBuildStart(BattleActorExport* /*actor*/, int /*iCostTime*/) {}
void ActorDisplayMgr::OnBuildCancel(BattleActorExport* /*actor*/) {}
void ActorDisplayMgr::OnBuildFinished(BattleActorExport* /*actor*/, bool /*bBuild*/) {}
void ActorDisplayMgr::OnCastSkill(BattleActorExport* /*actor*/, MobaSkillExport* /*mobaSkill*/) {}
void ActorDisplayMgr::OnPreCastSkill(BattleActorExport* /*actor*/, MobaSkillExport* /*mobaSkill*/) {
}
void ActorDisplayMgr::OnSkillBerforeAttkRoll(BattleActorExport* /*actor*/,
                                             MobaSkillExport* /*mobaSkill*/) {}
void ActorDisplayMgr::OnSkillDone(BattleActorExport* /*actor*/, MobaSkillExport* /*mobaSkill*/) {}
void ActorDisplayMgr::OnSkillBeBreak(BattleActorExport* /*actor*/, MobaSkillExport* /*mobaSkill*/) {
}
void ActorDisplayMgr::OnSkillChat(BattleActorExport* /*actor*/, MobaSkillExport* /*mobaSkill*/,
                                  int /*iDura*/, bool /*bInChat*/) {}
void ActorDisplayMgr::OnAttack(BattleActorExport* /*actor*/, BattleActorExport* /*targetActor*/,
                               bool /*bNomal*/) {}
void ActorDisplayMgr::BeAttacked(BattleActorExport* /*actor*/, BattleActorExport* /*attacker*/,
                                 int /*iDamageValue*/, int /*iDamageShieldValue*/, bool /*bCrit*/,
                                 SkillDmgType /*dmgType*/, int /*skillId*/, int /*SkillPhaseID*/) {}
void ActorDisplayMgr::OnAttackedMiss(BattleActorExport* /*actor*/, BattleActorExport* /*target*/) {}
void ActorDisplayMgr::OnBeAttackedMiss(BattleActorExport* /*actor*/,
                                       BattleActorExport* /*attacker*/) {}
void ActorDisplayMgr::OnKillTarget(BattleActorExport* /*actor*/, BattleActorExport* /*bekiller*/) {}
void ActorDisplayMgr::UpdateHPDisplay(BattleActorExport* /*actor*/) {}
void ActorDisplayMgr::OnActorRevival(BattleActorExport* /*actor*/) {}
void ActorDisplayMgr::OnTrigerBuffEffect(BattleActorExport* /*actor*/, BuffExport* /*buff*/,
                                         bool /*bFlag*/) {}
void ActorDisplayMgr::OnHPMPAffect(BattleActorExport* /*actor*/, BattleActorExport* /*giver*/,
                                   ResAttrType /*type*/, int /*iValue*/) {}
void ActorDisplayMgr::OnBlood(BattleActorExport* /*actor*/, SkillDmgType /*dmgType*/,
                              int /*iValue*/) {}
void ActorDisplayMgr::OnAddMoney(BattleActorExport* /*actor*/, BattleTeamType /*addTeamType*/,
                                 float /*val*/, ResMoneyAddType /*reason*/) {}
void ActorDisplayMgr::OnAddSkillPoint(BattleActorExport* /*actor*/, SkillBarType /*skillBarType*/) {
}
void ActorDisplayMgr::OnShowSkillProgress(BattleActorExport* /*actor*/, int /*timeout*/,
                                          bool /*bShow*/) {}
void ActorDisplayMgr::OnLevelUp(BattleActorExport* /*actor*/) {}
void ActorDisplayMgr::OnGoldMineTheMaoYan(BattleActorExport* /*actor*/,
                                          BattleActorExport* /*goldActor*/, int /*type*/) {}
void ActorDisplayMgr::OnBaseCopperSonDrain(BattleActorExport* /*actor*/) {}
void ActorDisplayMgr::OnAddExp(BattleActorExport* /*actor*/, float /*addVal*/, float /*curExp*/,
                               int /*nextExp*/) {}
void ActorDisplayMgr::OnCarryDeadBodyChange(BattleActorExport* /*actor*/, int /*cnt*/,
                                            int /*iMaxCnt*/) {}
void ActorDisplayMgr::OnPickDropItemStart(BattleActorExport* /*actor*/, int /*dropItemResID*/,
                                          const LogicVector3& /*dropPosition*/) {}
void ActorDisplayMgr::OnPickUpDropItemFinish(BattleActorExport* /*actor*/, int /*dropItemResID*/) {}
void ActorDisplayMgr::OnChatPickDropItem(BattleActorExport* /*actor*/, int /*dropItemObjectID*/,
                                         int /*pickNeedTime*/, bool /*bInChat*/) {}
void ActorDisplayMgr::OnEquipDataChange(BattleActorExport* /*actor*/, EquipBarType /*barType*/,
                                        EquipOpType /*opType*/, EquipBarType /*previousBarType*/) {}
void ActorDisplayMgr::OnEquipCDChange(BattleActorExport* /*actor*/, EquipBarType /*barType*/,
                                      bool /*bInCd*/) {}
void ActorDisplayMgr::OnRemoveFromBattleTeam(BattleActorExport* /*actor*/,
                                             BattleTeamType /*teamType*/) {}
void ActorDisplayMgr::OnAdd2BattleTeam(BattleActorExport* /*actor*/, BattleTeamType /*teamType*/) {}
void ActorDisplayMgr::OnChangeDisplay(BattleActorExport* /*actor*/, int /*iResID*/) {}
void ActorDisplayMgr::SwitchActorDisplayStatus(BattleActorExport* /*actor*/,
                                               ActorDisplayStatusType /*type*/) {}
void ActorDisplayMgr::OnEnterStatus(BattleActorExport* /*actor*/, ActorBehaviorType /*type*/) {}
void ActorDisplayMgr::OnLeaveStatus(BattleActorExport* /*actor*/, ActorBehaviorType /*type*/) {}
void ActorDisplayMgr::OnEndAllRunStatus(BattleActorExport* /*actor*/) {}
void ActorDisplayMgr::SetBehaviorParam_Moving(BattleActorExport* /*actor*/,
                                              const LogicVector3& /*targetPos*/, bool /*bBlock*/) {}
void ActorDisplayMgr::SetBehaviorParam_HoldPosMoving(BattleActorExport* /*actor*/,
                                                     const LogicVector3& /*targetPos*/,
                                                     const LogicVector3& /*dir*/,
                                                     bool /*bIntersect*/, bool /*bResetTime*/,
                                                     const LogicVector3& /*AcceSpeed*/,
                                                     int /*FixedMoveTime*/) {}
void ActorDisplayMgr::SetMovingStatusChange(BattleActorExport* /*actor*/,
                                            ActorDisplayMoveStatus /*status*/) {}
void ActorDisplayMgr::SetBehaviorParam_Drag(BattleActorExport* /*actor*/,
                                            const LogicVector3& /*targetPos*/,
                                            const LogicVector3& /*dir*/, int /*vec*/, int /*acc*/) {
}
void ActorDisplayMgr::SetBehaviorParam_BeatBack(BattleActorExport* /*actor*/,
                                                const LogicVector3& /*dir*/,
                                                const LogicVector3& /*vec*/,
                                                const LogicVector3& /*acc*/) {}
void ActorDisplayMgr::SetBeatBackBlock(BattleActorExport* /*actor*/) {}
void ActorDisplayMgr::SetBehaviorParam_Fear(BattleActorExport* /*actor*/,
                                            const LogicVector3& /*dir*/) {}
void ActorDisplayMgr::SetBehaviorParam_Cyclone(BattleActorExport* /*actor*/,
                                               BuffExport* /*buffExport*/, int /*cycloneHight*/,
                                               int /*vecY*/, int /*rotateRadius_Out*/,
                                               int /*rotateSpeed_Self*/, int /*rotateSpeed_Out*/) {}
void ActorDisplayMgr::SetFearBlock(BattleActorExport* /*actor*/) {}
void ActorDisplayMgr::SetBehaviorParam_AtkBackFormationParam(BattleActorExport* /*actor*/,
                                                             const LogicVector3& /*targetPos*/) {}
engine::Vec3 ActorDisplayMgr::GetAnchorPos(BattleActorExport* /*actor*/,
                                           const std::string& /*anchor*/,
                                           const engine::Vec3& /*posOffset*/) {
    return {};
}
LogicVector3 ActorDisplayMgr::GetAnchorLogicPos(BattleActorExport* /*actor*/,
                                                const std::string& /*anchor*/) {
    return {};
}
int ActorDisplayMgr::GetActorAnimationAttackAnimIdx(BattleActorExport* /*actor*/) {
    return {};
}
void ActorDisplayMgr::SetActorAnimationAttackAnimIdx(BattleActorExport* /*actor*/,
                                                     int /*attackAnimIdx*/) {}
void ActorDisplayMgr::ReplaceActorAnimationName(BattleActorExport* /*actor*/,
                                                const std::string& /*srcName*/,
                                                const std::string& /*newName*/, bool /*bReplace*/) {
}
void ActorDisplayMgr::OnActorTpSuccess(BattleActorExport* /*actor*/,
                                       const LogicVector3& /*selfPos*/,
                                       const LogicVector3& /*targetPos*/, bool /*bTp*/,
                                       BattleActorExport* /*tpCaster*/) {}
void ActorDisplayMgr::OnTpSuccess(BattleActorExport* /*actor*/, const LogicVector3& /*targetPos*/) {
}
void ActorDisplayMgr::OnEquipSkill(BattleActorExport* /*actor*/, MobaSkillExport* /*skillExport*/) {
}
void ActorDisplayMgr::OnMonsterNewWaveBirth(BattleActorExport* /*actor*/, int /*wave*/,
                                            bool /*bBoss*/) {}
void ActorDisplayMgr::OnPlayTalkAudio(BattleActorExport* /*actor*/, int /*wave*/,
                                      HeroTalkAudioType /*heroTalkAudioType*/) {}
void ActorDisplayMgr::OnOpBeAttacked(BattleActorExport* /*actor*/, bool /*bAttack*/) {}
void ActorDisplayMgr::OnFreshLearnSkillPassive() {}
