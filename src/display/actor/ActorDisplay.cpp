#include "display/actor/ActorDisplay.h"

#include "display/actor/ActorDisplayAuxEffect.h"
#include "display/actor/ActorDisplayBehaviorMgr.h"
#include "display/actor/ActorDisplayEffect.h"
#include "display/actor/ActorDisplayHelper.h"
#include "display/actor/ActorDisplayRotate.h"
#include "display/actor/ActorDisplayScale.h"
#include "display/actor/ActorDisplayStatus.h"
#include "display/actor/ActorDisplayUnit.h"
#include "display/actor/ActorEquipDisplay.h"
#include "display/actor/ActorHeadDisplay.h"
#include "display/actor/ActorPopupTextEmitterCtrl.h"
#include "tables/battle/BattleTypes.h"

void ActorDisplay::Describe(engine::Fields& /*f*/) {}
ActorDisplay::ActorDisplay() : m_ActorType(BattleActorType::ACTORTYPE_MAX) {}
ActorDisplay::~ActorDisplay() {}
void ActorDisplay::Created() {}
void ActorDisplay::Destroyed() {}
void ActorDisplay::PreHandle() {}
void ActorDisplay::AttachToActor(BattleActorExport* /*actor*/) {}
void ActorDisplay::DetachFromActor() {}
void ActorDisplay::OnEnterBattle() {}
void ActorDisplay::OnUpdate(float /*elaspedTime*/) {}
void ActorDisplay::CopyFromActorDisplay(const ActorDisplay& /*other*/) {}
void ActorDisplay::SetTransform(engine::Vec3 /*pos*/, engine::Vec3 /*face*/) {}
engine::Vec3 ActorDisplay::GetPosition() const {
    return {};
}
void ActorDisplay::SetPosition(engine::Vec3 /*pos*/, BattleActorPosChangeReason /*reason*/) {}
void ActorDisplay::SetRatation(engine::Rotation /*rotation*/) {}
bool ActorDisplay::SetAnchorRatation(std::string_view /*anchorName*/, engine::Rotation /*q*/) {
    return {};
}
bool ActorDisplay::GetAnchorRatation(std::string_view /*anchorName*/,
                                     engine::Rotation& /*q*/) const {
    return {};
}
engine::Object* ActorDisplay::GetAnchor(std::string_view /*anchor*/) const {
    return {};
}
void ActorDisplay::SetModdleScale(BattleActorExport* /*actor*/) {}
void ActorDisplay::SetScale(float /*scale*/) {}
void ActorDisplay::SetScaleMultiply(float /*scale*/) {}
void ActorDisplay::SetScaleAnimation(float /*scale*/) {}
void ActorDisplay::SetVisiable(bool /*bShow*/) {}
void ActorDisplay::ShowSkillStatusVisiable(bool /*bShow*/) {}
void ActorDisplay::ShowMeshRenderVisiable(bool /*bShow*/) {}
void ActorDisplay::ShowAllStatusVisiable(bool /*bShow*/) {}
void ActorDisplay::ShowObject(bool /*visiable*/) {}
void ActorDisplay::SetLodVisableCull(bool /*bCull*/) {}
void ActorDisplay::CreateIdentifyColor() {}
engine::Colour ActorDisplay::GetIdentityColor(BattleTeamType /*teamType*/) const {
    return {};
}
void ActorDisplay::SetIdentityColor(engine::Colour /*color*/) {}
void ActorDisplay::SetIdentityAvgColor(engine::Colour /*color*/) {}
void ActorDisplay::RefreshIdentityColor() {}
void ActorDisplay::UpdateIdentityColor(BattleTeamType /*battleTeamType*/) {}
void ActorDisplay::RefreshCloneIdentityColor() {}
engine::Colour ActorDisplay::GetClonedColor() const {
    return {};
}
void ActorDisplay::ChangeMaterialColor(engine::Colour /*color*/) {}
void ActorDisplay::ResetMaterialBaseColor() {}
void ActorDisplay::OnTeamChangeView() {}
void ActorDisplay::OnChangeBattleTeam() {}
void ActorDisplay::OnChangeAudienceViewForPlayer(BattleTeamType /*teamType*/) {}
void ActorDisplay::UpdateDynDisplayData() {}
void ActorDisplay::UpdateHPDisplay() {}
void ActorDisplay::UpdateSkillEnergy() {}
void ActorDisplay::UpdateSoulCnt() {}
void ActorDisplay::UpdateBaseLevelChange() {}
void ActorDisplay::SetColliderEnable() {}
void ActorDisplay::InitShadow() {}
void ActorDisplay::InitLOD() {}
void ActorDisplay::OnLODChanged(LODType /*level*/) {}
void ActorDisplay::ControlTeamEffect(LegionType /*legionType*/) {}
void ActorDisplay::HideOrShowConnectLight(bool /*bShowParent*/) {}
void ActorDisplay::ControlBornEffect(LegionType /*legionType*/, int /*cShowBornEffectCnt*/) {}
float ActorDisplay::GetAtkInstructionRadius() const {
    return {};
}
void ActorDisplay::OnDie(BattleActorExport* /*killer*/, bool /*bSuicide*/,
                         bool /*isNeedDieAudio*/) {}
void ActorDisplay::OnActorRevival() {}
void ActorDisplay::OnLevelUp() {}
void ActorDisplay::OnAddExp(float /*val*/, float /*curExp*/, int /*nextExp*/) {}
void ActorDisplay::OnCarryDeadBodyChange(int /*cnt*/, int /*iMaxCnt*/) {}
void ActorDisplay::OnChatPickDropItem(int /*dropItemObjectID*/, int /*pickNeedTime*/,
                                      bool /*bInChat*/) {}
void ActorDisplay::OnEquipDataChange(EquipBarType /*barType*/, EquipOpType /*opType*/,
                                     BattleActorExport* /*actor*/) {}
void ActorDisplay::OnEquipCDChange(EquipBarType /*barType*/, bool /*bInCd*/) {}
void ActorDisplay::OnTransferDoorCastChat(BattleActorExport* /*target*/, int /*chaTime*/,
                                          bool /*bInChat*/) {}
void ActorDisplay::OnOpBeAttacked(bool /*bAttacking*/) {}
void ActorDisplay::OnActorTpSuccess(const LogicVector3& /*selfPos*/,
                                    const LogicVector3& /*targetPos*/, bool /*bTp*/,
                                    BattleActorExport* /*tpCaster*/) {}
void ActorDisplay::OnBaseBuildStart(BattleTeamType /*teamType*/) {}
void ActorDisplay::OnBaseBuildCancle(BattleTeamType /*teamType*/) {}
void ActorDisplay::OnBaseBuildFinished(BattleTeamType /*teamType*/) {}
void ActorDisplay::OnDogfaceBeKill(const ActorDisplayHitInfo& /*hit*/,
                                   int /*continueKillDogfaceCnt*/) {}
void ActorDisplay::OnShowSkillProgress(int /*timeout*/, bool /*bShow*/) {}
void ActorDisplay::OnPreCastSkill(MobaSkillExport* /*skill*/) {}
void ActorDisplay::OnSkillBerforeAttkRoll(MobaSkillExport* /*skill*/) {}
void ActorDisplay::OnSkillBeBreak(MobaSkillExport* /*skill*/) {}
void ActorDisplay::OnSkillDone(MobaSkillExport* /*skill*/) {}
void ActorDisplay::OnSkillChat(MobaSkillExport* /*skill*/, int /*iDura*/, bool /*bInChat*/) {}
void ActorDisplay::OnAttack(BattleActorExport* /*target*/, bool /*bNomal*/) {}
void ActorDisplay::BeAttacked(BattleActorExport* /*attacker*/, int /*iDamageValue*/,
                              int /*iDamageShieldValue*/, bool /*bCrit*/, SkillDmgType /*dmgType*/,
                              int /*skillID*/, int /*skillPhaseID*/) {}
void ActorDisplay::OnAttackedMiss() {}
void ActorDisplay::OnBeAttackedMiss() {}
void ActorDisplay::OnDamageAbsorb(const ActorDisplay* /*attacker*/) {}
void ActorDisplay::OnImmBuff(const ActorDisplay* /*attacker*/, BuffEffectType /*type*/,
                             const ResBuffDescExport* /*attachBuff*/) {}
void ActorDisplay::OnPopupImmBuffTips(const ActorDisplay* /*attacker*/, BuffEffectType /*type*/) {}
void ActorDisplay::OnHPMPAffect(BattleActorExport* /*giver*/, ResAttrType /*type*/,
                                int /*iValue*/) {}
void ActorDisplay::OnBlood(SkillDmgType /*dmgType*/, int /*iValue*/) {}
void ActorDisplay::OnPopupEffectTips(int /*textID*/) {}
void ActorDisplay::OnAddBuff(BuffExport* /*buff*/) {}
void ActorDisplay::OnStackBuff(BuffExport* /*buff*/) {}
void ActorDisplay::OnReplaceBuff(BuffExport* /*buff*/) {}
void ActorDisplay::OnRemoveBuff(BuffExport* /*buff*/) {}
void ActorDisplay::OnTrigerBuffEffect(BuffExport* /*buff*/, bool /*bFlag*/) {}
void ActorDisplay::OnAttachBuffCtrEffect(BuffExport* /*buff*/, BuffEffectType /*buffType*/,
                                         bool /*bFlag*/) {}
void ActorDisplay::OnAttrChange(ResAttrType /*type*/, ResDataSet /*dataSet*/) {}
void ActorDisplay::OnSkillEnergyChange(int /*curVal*/, int /*maxValt*/) {}
ActorAnimation* ActorDisplay::GetActorAnimation() const {
    return {};
}
