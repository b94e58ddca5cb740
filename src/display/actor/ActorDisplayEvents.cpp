// How the display of a unit reacts to battle events.

#include "battle/actors/ActorTypes.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BuffExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "battle/skills/buffs/BuffTypes.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "display/actor/ActorAnimation.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayAuxEffect.h"
#include "display/actor/ActorDisplayBehaviorMgr.h"
#include "display/actor/ActorDisplayEffect.h"
#include "display/actor/ActorDisplayStatus.h"
#include "display/actor/ActorDisplayUnit.h"
#include "display/actor/ActorEquipDisplay.h"
#include "display/actor/ActorHeadDisplay.h"
#include "display/actor/ActorPopupTextEmitterCtrl.h"
#include "display/camera/BattleCamera.h"
#include "engine_core/Clock.h"
#include "engine_core/Utf8.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/SkillTypes.h"
#include "texts/Battle.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/UILogicMsgIDDef.h"
#include "ui_framework/messages/UIMessager.h"
#include "ui_framework/messages/Units.h"

using Compent = ActorDisplayCompentType;

namespace {

constexpr float kSameTipInterval = 1;         // seconds
constexpr int kHiddenHealsBuff = 12110201;    // buff group
constexpr int kSkillWithoutChant = 70000701;  // has no progress bar
const std::string kTeleported = "data/skillflow/Summoner/returntobase01_buff";

// This is battle time, not the engine clock that OnPopupEffectTips uses, and the two must not be
// compared. A unit that belongs to no battle gives 0.
int TimeOf(const BattleActorExport* owner) {
    const BattleExport* battle = owner->GetBattleExport();
    return battle ? battle->GetBattleAccuTime() : 0;
}

// Fields not set here keep the defaults of the struct, and callers fill in what else they need.
// Tips that concern a single unit pass it as both attacker and target.
ActorDisplayHitInfo MakeHitInfo(BattleActorExport* attacker, BattleActorExport* owner,
                                HitEffectType effect = HitEffectType::NONE, int value = 0) {
    ActorDisplayHitInfo hit;
    hit.attaker = attacker;
    hit.behit = owner;
    hit.hitEffectType = effect;
    hit.iDamage = value;
    return hit;
}

/// True for skills that the player aims with the joystick.
bool IsAimed(const MobaSkillExport* skill) {
    return skill && skill->GetSkillInputOpType() == SkillInputOpType::SKILLINPUTOPTYPE_DIR;
}

// OnPreCastSkill sends true, and OnSkillBerforeAttkRoll or OnSkillBeBreak sends false. All three
// go through the same conditions here, so a cast that switched the joystick to aiming also
// qualifies for the message that switches it back.
void NotifyJoystick(const BattleActorExport* owner, bool isOurs, const MobaSkillExport* skill,
                    bool isAiming) {
    // Only for the hero: when a summoned lamp casts, the joystick must still move the hero.
    if (isOurs && owner->IsHero() && IsAimed(skill))
        UI::UIMessager::Broadcast(UILogicMsgIDDef::BATTLE_ACTOR_SKILLEVENT,
                                  skill->GetSkillGroupID(), SkillInputOpType::SKILLINPUTOPTYPE_DIR,
                                  isAiming);
}

void CrossFade(BattleActorExport* owner, std::string_view clip) {
    BattleDisplayUtils::GetActorDispayEvent().ActorAnimationCrossFade(owner, std::string(clip));
}

}  // namespace

// --- death and life ---

void ActorDisplay::OnDie(BattleActorExport* /*killer*/, bool bSuicide, bool /*isNeedDieAudio*/) {
    // Everything below reads the owner, so a display that has lost its unit does nothing.
    if (!m_OwnerActor) return;
    m_CurActorDisplayUnit->OnDead();
    if (m_ActorHeadDisplay) {
        m_ActorHeadDisplay->ShowAllUI(false);
        m_ActorHeadDisplay->OnDie();
    }
    // Hides the listed effects. OnActorRevival shows them again with the matching call, and it
    // likewise restores the head display and the collider switched off here.
    m_ActorDisplayEffect->OnShowEffect(false);
    m_ActorDisplayAuxEffect->OnDie();
    m_CurActorDisplayUnit->SetColliderEnable(false);
    m_ActorPopupTextEmitterCtrl->OnDie();
    // The buttons for cancelling a build concern only the teams that this check lets through. A
    // tower is found by its object id, a gold mine by its index.
    if (BattleCore::DecisionDisplay(m_OwnerActor->GetTeamType(), false, false)) {
        BattleDispayEventDispatcher& display = BattleDisplayUtils::GetBattleDispayEvent();
        if (m_OwnerActor->IsTower())
            display.HideCancelBuildIngUI_Tower(m_OwnerActor->GetObjectID());
        if (m_ActorType == BattleActorType::GOLDMINE)
            display.HideCancelBuildIngUI_GodMine(m_OwnerActor->GetGoldMineIndex());
    }
    // Stands outside the team check, so the UI hears of the death of units of every team.
    UIManager::PostMessage(UIMsgIDDef::BATTLE_ACTOR_DEAD, m_OwnerActor, bSuicide);
}

void ActorDisplay::OnActorRevival() {
    if (!m_OwnerActor) return;
    // Takes back what OnDie hid, then reads the state afresh. Position, health and energy come
    // from the battle because they may have changed while the unit was hidden.
    SetVisiable(true);
    m_CurActorDisplayUnit->SetVisiable(true);
    m_CurActorDisplayUnit->OnReset();
    OutlineOwnKeeper();
    m_ActorDisplayEffect->OnShowEffect(true);
    m_ActorDisplayStatus->OnInit(m_OwnerActor);
    if (m_ActorHeadDisplay) m_ActorHeadDisplay->ShowAllUI(true);
    // Places the figure directly at the battle's position and facing, so it does not glide there
    // from where it died.
    SetTransform(m_OwnerActor->GetPosition().ToFloat(), m_OwnerActor->GetFaceDir().ToFloat());
    InitLOD();
    UpdateHPDisplay();
    UpdateSkillEnergy();
    // Buff layers are refreshed only for the hero that the player controls, the same condition
    // under which OnStackBuff updates them.
    if (m_ActorHeadDisplay && m_IsControlPlayer && m_OwnerActor->IsHero())
        m_ActorHeadDisplay->UpdateBuffLayer();
    SetColliderEnable();
}

// --- progress ---

void ActorDisplay::OnLevelUp() {
    if (m_ActorHeadDisplay) m_ActorHeadDisplay->SetLevel(m_OwnerActor->GetLevel());
    // Sent even if the unit has no head display. It names only the team, so a receiver has to find
    // the hero itself.
    if (m_OwnerActor->IsHero())
        UIManager::PostMessage(UIMsgIDDef::BATTLE_HERO_LEVELUP, m_OwnerActor->GetTeamType());
}

void ActorDisplay::OnAddExp(float /*val*/, float curExp, int nextExp) {
    if (m_ActorHeadDisplay && m_OwnerActor->IsHero())
        m_ActorHeadDisplay->UpdateExp(curExp, nextExp);
}

void ActorDisplay::OnCarryDeadBodyChange(int cnt, int /*iMaxCnt*/) {
    if (m_ActorHeadDisplay) m_ActorHeadDisplay->SetDeadyBodyCntVisble(cnt);
}

void ActorDisplay::OnChatPickDropItem(int dropItemObjectID, int pickNeedTime, bool bInChat) {
    if (BattleCore::DecisionDisplay(m_OwnerActor->GetTeamType(), false, false))
        UIManager::PostMessage(UIMsgIDDef::BATTLE_ACTOR_PROGRESS_PICKDROP, dropItemObjectID,
                               pickNeedTime, bInChat);
}

void ActorDisplay::OnEquipDataChange(EquipBarType barType, EquipOpType opType,
                                     BattleActorExport* /*actor*/) {
    m_ActorEquipDisplay->OnEquipDataChange(barType, opType);
}

void ActorDisplay::OnEquipCDChange(EquipBarType barType, bool bInCd) {
    m_ActorEquipDisplay->OnEquipCDChange(barType, bInCd);
}

void ActorDisplay::OnTransferDoorCastChat(BattleActorExport* target, int chaTime, bool bInChat) {
    // The bar appears above this unit, but the team of the target decides whether it is shown. The
    // target's team object is checked before its type is asked for.
    if (m_ActorHeadDisplay && target && target->GetBattleTeamExport() &&
        BattleCore::DecisionDisplay(target->GetTeamType(), false, false))
        m_ActorHeadDisplay->OnShowTransferDoorProgress(bInChat, chaTime);
}

void ActorDisplay::OnOpBeAttacked(bool bAttacking) {
    if (!BattleCore::DecisionDisplay(false, false)) return;
    DisplayCompentInfo& info = GetDisplayCompentInfo(Compent::BEATTACKED);
    // Only records the wish. The component is not switched here, and the force flag marks it for
    // an update even if nothing else has changed.
    info.bLastVisableFlag = bAttacking;
    info.bForceUpdate = true;
}

void ActorDisplay::OnActorTpSuccess(const LogicVector3& selfPos, const LogicVector3& /*targetPos*/,
                                    bool bTp, BattleActorExport* tpCaster) {
    // Leaves only units that somebody else teleported. A unit that teleports itself, a failed
    // teleport and one without a caster end here.
    if (!tpCaster || !bTp || tpCaster == m_OwnerActor) return;
    // The effect plays at the place the unit left, and only if the camera sees that place. The
    // model is released below in either case, so that step must stay outside this block.
    if (BattleCamera::IsCameraVisiable(selfPos.ToFloat(), true)) {
        RuntimeFlowParam param;
        param.castType = RuntimeFlowCastType::CAST_ACTOR;
        param.casterActor = m_OwnerActor->GetBattleActor();
        param.targetPos = selfPos;
        BattleDisplayUtils::GetBattleDispayEvent().ExecuteBattleDispayFlow(kTeleported, param);
    }
    DisplayCompentInfo& model = GetDisplayCompentInfo(Compent::MODEL);
    // The lock has to go for the model to be updated again, and the force flag asks for that
    // update.
    model.bUpdateLock = false;
    model.bForceUpdate = true;
}

// --- bases ---

void ActorDisplay::OnBaseBuildStart(BattleTeamType /*teamType*/) {
    if (m_ActorType != BattleActorType::BASE) return;
    if (m_ActorHeadDisplay) m_ActorHeadDisplay->ShowBaseUpdateProgress(true);
    m_ActorDisplayAuxEffect->StopSpawnFlowEffect();
}

void ActorDisplay::OnBaseBuildCancle(BattleTeamType teamType) {
    // Cancelling hides the progress bar just as finishing does, then a base also goes back to the
    // Stand state.
    OnBaseBuildFinished(teamType);
    if (m_ActorType == BattleActorType::BASE)
        m_DisplayBehaviorMgr->OnEnterStatus(ActorBehaviorType::Stand);
}

void ActorDisplay::OnBaseBuildFinished(BattleTeamType /*teamType*/) {
    if (m_ActorHeadDisplay && m_ActorType == BattleActorType::BASE)
        m_ActorHeadDisplay->ShowBaseUpdateProgress(false);
}

// --- skills ---

void ActorDisplay::OnShowSkillProgress(int timeout, bool bShow) {
    // The start is stored in both battle time and engine time, next to the duration. The order of
    // the values must match the fields of the struct.
    m_SkillProgressInfo = {bShow, TimeOf(m_OwnerActor), timeout, engine::Clock::Time()};
}

void ActorDisplay::OnPreCastSkill(MobaSkillExport* skill) {
    NotifyJoystick(m_OwnerActor, m_IsControlPlayer, skill, true);
}

void ActorDisplay::OnSkillBerforeAttkRoll(MobaSkillExport* skill) {
    // A unit that walks while it casts returns to its run clip. A dead one keeps its clip, but the
    // joystick is released below in both cases.
    if (m_OwnerActor->HasBehaviorStatuRun(ActorBehaviorType::Moving) && m_OwnerActor->IsALive())
        CrossFade(m_OwnerActor, ActorAnimationNameDef::runAnim);
    NotifyJoystick(m_OwnerActor, m_IsControlPlayer, skill, false);
}

void ActorDisplay::OnSkillBeBreak(MobaSkillExport* skill) {
    NotifyJoystick(m_OwnerActor, m_IsControlPlayer, skill, false);
}

void ActorDisplay::OnSkillDone(MobaSkillExport* /*skill*/) {
    const BattleActorExport& owner = *m_OwnerActor;
    // While the skill is still in its phase before or after the attack, its own clip must go on,
    // so no other clip is started.
    if (owner.IsDead() || owner.IsSkillBeforeRoll() || owner.IsSkillAfterRoll()) return;
    const auto runs = [&](ActorBehaviorType type) { return owner.HasBehaviorStatuRun(type); };
    // The order sets the priority: a unit that is beaten back or dragged while it also counts as
    // moving shows the stun clip, not the run clip.
    if (runs(ActorBehaviorType::SWim) || runs(ActorBehaviorType::BeatBack) ||
        runs(ActorBehaviorType::Drag))
        CrossFade(m_OwnerActor, ActorAnimationNameDef::stunkAnim);
    else if (runs(ActorBehaviorType::Moving))
        CrossFade(m_OwnerActor, ActorAnimationNameDef::runAnim);
    else if (runs(ActorBehaviorType::Stand) || !owner.HasBevNodeRun())
        CrossFade(m_OwnerActor, ActorAnimationNameDef::idleAnim);
}

void ActorDisplay::OnSkillChat(MobaSkillExport* skill, int iDura, bool bInChat) {
    if (m_ActorHeadDisplay && skill && skill->GetSkillID() != kSkillWithoutChant &&
        BattleCore::DecisionDisplay(m_OwnerActor->GetTeamType(), true, true))
        m_ActorHeadDisplay->OnShowSkillChatProgress(bInChat, iDura);
}

// --- hits and heals ---

void ActorDisplay::OnAttack(BattleActorExport* target, bool bNomal) {
    // Only normal attacks on an enemy legion count. Skills, neutral units and units of the own
    // legion leave the record as it was.
    if (!bNomal || !target || target->GetLegionType() == LegionType::LEGION_NEUTRAL ||
        target->GetLegionType() == m_OwnerActor->GetLegionType())
        return;
    m_DisplayCompentData.bAtkEenmy = true;
    m_DisplayCompentData.lastAtkEnmeyTime = TimeOf(m_OwnerActor);
    m_DisplayCompentData.m_LegionType = target->GetLegionType();
}

void ActorDisplay::BeAttacked(BattleActorExport* attacker, int iDamageValue,
                              int /*iDamageShieldValue*/, bool bCrit, SkillDmgType dmgType,
                              int skillID, int skillPhaseID) {
    // The time is noted even for a culled unit, which gets no damage number but still reacts to
    // the hit at the end.
    m_DisplayCompentData.lastBeAtkTime = TimeOf(m_OwnerActor);
    if (!m_bLodVisableCull) {
        ActorDisplayHitInfo hit =
            MakeHitInfo(attacker, m_OwnerActor, HitEffectType::NONE, iDamageValue);
        hit.bCrit = bCrit;
        hit.hitDamgeType = dmgType;
        hit.iSkilliD = skillID;
        hit.iSkillPhaseID = skillPhaseID;
        m_ActorPopupTextEmitterCtrl->BeHit(hit);
    }
    m_CurActorDisplayUnit->BeAttacked();
}

void ActorDisplay::OnAttackedMiss() {
    // Goes through OnPopupEffectTips, so repeated misses within a second show one text.
    // OnBeAttackedMiss calls the emitter directly and has no such limit.
    OnPopupEffectTips(Texts::Missed);
}

void ActorDisplay::OnBeAttackedMiss() {
    m_ActorPopupTextEmitterCtrl->OnTrigerBuffEffect(MakeHitInfo(m_OwnerActor, m_OwnerActor), "@A");
}

void ActorDisplay::OnDamageAbsorb(const ActorDisplay* attacker) {
    // Shown only if the player controls one of the two units.
    if (m_IsControlPlayer || attacker->m_IsControlPlayer) OnPopupEffectTips(Texts::Absorbed);
}

void ActorDisplay::OnImmBuff(const ActorDisplay* attacker, BuffEffectType type,
                             const ResBuffDescExport* attachBuff) {
    // Without a buff or a display row there is nothing that could suppress the tip, so it is
    // shown. A row can suppress it only for magic immunity, and other kinds appear regardless.
    const auto* row =
        attachBuff ? BattleRowOf<ResBuffDisplayDescExport>(attachBuff->GetBuffID()) : nullptr;
    if (type == BuffEffectType::BUFFEFFECTTYPE_MGCIMM && row && row->iIgnoreMagImmDisplay() > 0)
        return;
    OnPopupImmBuffTips(attacker, type);
}

void ActorDisplay::OnPopupImmBuffTips(const ActorDisplay* attacker, BuffEffectType type) {
    struct Tip {
        BuffEffectType type;
        HitEffectType effect;
        const char* text;
    };
    // These characters are pictures in the damage font.
    static constexpr const char* kImmune = "000000000000";
    static constexpr Tip kTips[] = {
        {BuffEffectType::BUFFEFFECTTYPE_PHYIMM, HitEffectType::PHYIMM, ">?"},
        {BuffEffectType::BUFFEFFECTTYPE_MGCIMM, HitEffectType::MGCIMM, kImmune},
        {BuffEffectType::BUFFEFFECTTYPE_GOD, HitEffectType::GOD, ":;"},
        {BuffEffectType::BUFFEFFECTTYPE_SUPERBODY, HitEffectType::SUPERARMOR, kImmune},
        {BuffEffectType::BUFFEFFECTTYPE_DIVINESHIELD, HitEffectType::Divine_Shield, kImmune}};
    // A type that is not in the table still gets a tip, with the effect NONE and the common text.
    // The result must be compared with the end before it is read.
    const Tip* tip = std::ranges::find(kTips, type, &Tip::type);
    const bool isKnown = tip != std::end(kTips);
    m_ActorPopupTextEmitterCtrl->OnTrigerBuffEffect(
        MakeHitInfo(attacker->m_OwnerActor, m_OwnerActor,
                    isKnown ? tip->effect : HitEffectType::NONE),
        isKnown ? tip->text : kImmune);
}

void ActorDisplay::OnHPMPAffect(BattleActorExport* /*giver*/, ResAttrType type, int iValue) {
    // Losses are shown whatever the attribute is: -30 becomes a loss of 30. Zero takes this path
    // too and arrives as 0.
    if (iValue < 1) return OnBlood({}, -iValue);
    // Gains are shown only for health. A gain of 50 in another attribute shows nothing, and
    // neither does a heal while the unit has a buff of the hidden group.
    if (type != ResAttrType::EN_ATTR_HP || m_OwnerActor->GetBuffByGroupID(kHiddenHealsBuff)) return;
    m_ActorPopupTextEmitterCtrl->OnHPMPAffect(
        MakeHitInfo(m_OwnerActor, m_OwnerActor, HitEffectType::RESET_HP, iValue));
}

void ActorDisplay::OnBlood(SkillDmgType /*dmgType*/, int iValue) {
    m_ActorPopupTextEmitterCtrl->OnBlood(
        MakeHitInfo(m_OwnerActor, m_OwnerActor, HitEffectType::RESET_HP, iValue));
}

void ActorDisplay::OnPopupEffectTips(int textID) {
    const double now = engine::Clock::Time();
    // A dropped tip does not extend the wait: shown at 10.0 and dropped at 10.5, the same text
    // appears again at 11.0. Only the last text is remembered, so two different texts that
    // alternate are both shown each time.
    if (textID == m_LastPopupEffectTipsID && now - m_LastPopupEffectTipsTims < kSameTipInterval)
        return;
    m_LastPopupEffectTipsID = textID;
    m_LastPopupEffectTipsTims = now;
    if (const UIManager* manager = UIManager::Instance())
        m_ActorPopupTextEmitterCtrl->OnTrigerBuffEffect(MakeHitInfo(m_OwnerActor, m_OwnerActor),
                                                        manager->GetLanguageByKey(textID));
}

void ActorDisplay::OnDogfaceBeKill(const ActorDisplayHitInfo& hit, int continueKillDogfaceCnt) {
    m_ActorPopupTextEmitterCtrl->OnDogfaceBeKill(hit, continueKillDogfaceCnt);
}

// --- buffs and attributes ---

void ActorDisplay::OnAddBuff(BuffExport* buff) {
    // The head display of every unit learns of its buffs. The messages and the buff info below are
    // only for units that the player controls.
    if (m_ActorHeadDisplay) m_ActorHeadDisplay->OnAddBuff(buff);
    if (!m_IsControlPlayer) return;
    UIManager::PostMessage(UIMsgIDDef::ATTLE_ACTOR_BUFF_CHANGE, buff);
    if (m_ActorHeadDisplay && m_OwnerActor->IsHero()) m_ActorHeadDisplay->ShowBuffInfo(buff, true);
}

void ActorDisplay::OnStackBuff(BuffExport* buff) {
    // Stacking needs the same message as replacing, and after it the layer count above the
    // player's hero is refreshed.
    OnReplaceBuff(buff);
    if (m_IsControlPlayer && m_ActorHeadDisplay && m_OwnerActor->IsHero())
        m_ActorHeadDisplay->UpdateBuffLayer();
}

void ActorDisplay::OnReplaceBuff(BuffExport* buff) {
    if (m_IsControlPlayer) UIManager::PostMessage(UIMsgIDDef::ATTLE_ACTOR_BUFF_CHANGE, buff);
}

void ActorDisplay::OnRemoveBuff(BuffExport* buff) {
    if (m_ActorHeadDisplay) {
        // The counterpart of OnAddBuff. It also ends the buff effect that OnAttachBuffCtrEffect
        // started, since that method shows effects but never hides them.
        m_ActorHeadDisplay->OnRemoveBuff(buff);
        m_ActorHeadDisplay->hideBuffEffect(buff);
    }
    if (!m_IsControlPlayer) return;
    UIManager::PostMessage(UIMsgIDDef::ATTLE_ACTOR_BUFF_CHANGE, buff);
    if (m_ActorHeadDisplay && m_OwnerActor->IsHero()) m_ActorHeadDisplay->ShowBuffInfo(buff, false);
}

void ActorDisplay::OnTrigerBuffEffect(BuffExport* buff, bool bFlag) {
    if (!bFlag || !buff || !m_IsControlPlayer || !buff->GetShowTips()) return;
    // Buffs with other merge types keep the flag and show their tip on every trigger. The flag is
    // cleared before the text is looked up, so it is used up even if there turns out to be nothing
    // to show.
    const BuffMergeType merge = buff->GetBuffMergeType();
    if (merge == BuffMergeType::BUFFERMERGRES_CASTERSTACK ||
        merge == BuffMergeType::BUFFERMERGRES_GROUPSTACK ||
        merge == BuffMergeType::BUFFERMERGRES_CASTERREPLACE)
        buff->SetShowTips(false);  // show the tip once per buff
    const auto* row = BattleRowOf<ResBuffDisplayDescExport>(buff->GetBuffID());
    // Counts characters, not bytes: a single character that takes three bytes in UTF-8 counts as 1
    // and is treated as no text.
    if (!row || engine::CountCharacters(row->GetTipsText()) < 2) return;
    ActorDisplayHitInfo hit = MakeHitInfo(buff->GetGiver(), m_OwnerActor);
    hit.hitDamgeType = SkillDmgType::SKILLDMGTYPE_PHY;
    m_ActorPopupTextEmitterCtrl->OnTrigerBuffEffect(hit, row->GetTipsText());
}

void ActorDisplay::OnAttachBuffCtrEffect(BuffExport* buff, BuffEffectType buffType, bool bFlag) {
    // The row is looked up only for dogfaces, so it stays null for other units and they get no
    // image from the table.
    const auto* row = buff && m_OwnerActor->IsDogface()
                          ? BattleRowOf<ResBuffDisplayDescExport>(buff->GetBuffID())
                          : nullptr;
    if (m_ActorHeadDisplay && row && !row->GetUIEffectImage().empty())
        m_ActorHeadDisplay->OnAttachBuffCtrEffect({buff, buffType}, bFlag);
    if (m_ActorHeadDisplay && bFlag) m_ActorHeadDisplay->showBuffEffect(buffType);
    // The rest concerns shields. The health display is refreshed both when a shield comes and when
    // it goes.
    if (buffType != BuffEffectType::BUFFEFFECTTYPE_DMGABSORB) return;
    UpdateHPDisplay();
    // The tip needs a shield that has reached its end status. If it is taken off in another
    // status, only the health display changes.
    if (m_IsControlPlayer && !bFlag && buff && buff->GetBuffStatus() == BUFFSTATUS::STATUS_END)
        OnPopupEffectTips(Texts::ShieldBroken);
}

void ActorDisplay::OnAttrChange(ResAttrType type, ResDataSet /*dataSet*/) {
    if (type == ResAttrType::EN_ATTR_HP || type == ResAttrType::EN_ATTR_MAX_HP) UpdateHPDisplay();
    ActorAnimation* animation = GetActorAnimation();
    if (type == ResAttrType::EN_ATTR_MOVE_SPEED && animation)
        animation->SetRunSpeed(m_OwnerActor->GetMoveAnimSpeed());
    // Sent for a change of any attribute, not only those handled above. It names the team but not
    // the attribute, so a receiver has to read the values again.
    if (m_OwnerActor->IsHero())
        UIManager::PostMessage(UIMsgIDDef::BATTLE_HERO_ATTR_CHANGE, m_OwnerActor->GetTeamType());
}

void ActorDisplay::OnSkillEnergyChange(int curVal, int maxValt) {
    // A maximum of zero or less gives no usable ratio, so the display keeps the energy it showed
    // before.
    if (m_ActorHeadDisplay && maxValt > 0) m_ActorHeadDisplay->SetSkillEnergy(curVal, maxValt);
}
