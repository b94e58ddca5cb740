// Forwards battle events about units to their displays.

#include "audio/AudioMgr.h"
#include "battle/actors/ActorTypes.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/DisplayTypes.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "display/actor/ActorAnimation.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayBehaviorMgr.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/actor/ActorDisplayRotate.h"
#include "display/actor/ActorDisplayStatus.h"
#include "engine/objects/Callbacks.h"
#include "engine/objects/Object.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/growth/HeroSkins.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/UILogicMsgIDDef.h"
#include "ui_framework/messages/UIMessager.h"
#include "ui_framework/messages/Units.h"

using engine::Rotation;

namespace {

/// Calls `work` if the unit has a display. Display errors must never reach the battle.
template <class Work>
void ForDisplay(const BattleActorExport* actor, Work&& work) {
    // The lookup runs inside the guard too. A unit without a display is skipped silently, so the
    // callers below need no check of their own.
    engine::Guarded([&] {
        if (ActorDisplay* display = ActorDisplayMgr::GetActorDisplay(actor)) work(*display);
    });
}

// The method's parameters and the passed arguments are deduced separately, so the usual
// conversions happen at the final call. This is what lets OnSuicide pass a plain nullptr where a
// unit pointer is expected.
template <class... Params, class... Args>
void Notify(const BattleActorExport* actor, void (ActorDisplay::*what)(Params...),
            const Args&... args) {
    ForDisplay(actor, [&](ActorDisplay& display) { (display.*what)(args...); });
}

template <class... Params, class... Args>
void NotifyBehavior(const BattleActorExport* actor, ActorBehaviorType type,
                    void (ActorDisplayBehavior::*what)(Params...), const Args&... args) {
    // The behavior manager and the state it returns are dereferenced directly. A display that gets
    // such an event must therefore have a manager with a state for this type.
    ForDisplay(actor, [&](ActorDisplay& display) {
        (display.GetDisplayBehaviorMgr()->GetBehaviorStatu(type)->*what)(args...);
    });
}

template <class Work>
void ForAnimation(const BattleActorExport* actor, Work&& work) {
    // Adds a second filter to ForDisplay: a display that has no animation component ignores the
    // request.
    ForDisplay(actor, [&](ActorDisplay& display) {
        if (ActorAnimation* animation = display.GetActorAnimation()) work(*animation);
    });
}

BattleDispayEventDispatcher& Scene() {
    return BattleDisplayUtils::GetBattleDispayEvent();
}

}  // namespace

// --- entering, leaving and appearance ---

void ActorDisplayMgr::OnEnterBattle(BattleActorExport* actor) {
    // The unit is dereferenced before anything else happens, so it must not be null.
    AttachActorDisplay(actor, actor->GetModePath());
}

void ActorDisplayMgr::OnExitBattle(BattleActorExport* actor) {
    // Goes straight to UnitActorDisplay instead of through ForDisplay, so the call is made whether
    // or not the unit has a display.
    engine::Guarded([&] { UnitActorDisplay(actor); });
}

void ActorDisplayMgr::ActorAnimationCrossFade(BattleActorExport* actor,
                                              const std::string& aniName) {
    ForAnimation(actor, [&](ActorAnimation& animation) {
        // Blends into the clip over kFade, while ActorPlayAnimation below starts it with Play and
        // no fade time.
        animation.CrossFade(aniName, ActorAnimation::kFade, false);
    });
}

void ActorDisplayMgr::ActorPlayAnimation(BattleActorExport* actor, const std::string& aniName) {
    ForAnimation(actor, [&](ActorAnimation& animation) { animation.Play(aniName, false); });
}

void ActorDisplayMgr::ShowGameObject(BattleActorExport* actor, bool bShow) {
    Notify(actor, &ActorDisplay::ShowObject, bShow);
}

void ActorDisplayMgr::ShowSkillStatusVisiable(BattleActorExport* actor, bool bShow) {
    Notify(actor, &ActorDisplay::ShowSkillStatusVisiable, bShow);
}

void ActorDisplayMgr::ShowMeshRenderVisiable(BattleActorExport* actor, bool bShow) {
    Notify(actor, &ActorDisplay::ShowMeshRenderVisiable, bShow);
}

// --- position ---

/// Units that appear, teleport or are carried move at once; all others follow the battle smoothly.
void ActorDisplayMgr::SetPosition(BattleActorExport* actor, const LogicVector3& pos,
                                  BattleActorPosChangeReason reason) {
    using enum BattleActorPosChangeReason;
    // The reason is handed on only for these immediate moves. The smooth path below does not need
    // it and drops it.
    if (reason == SPAWN || reason == TP || reason == BLINK || reason == CARRIER)
        return Notify(actor, &ActorDisplay::SetPosition, pos.ToFloat(), reason);
    ForDisplay(actor, [&](ActorDisplay& display) {
        ActorDisplayBehaviorMgr& behaviors = *display.GetDisplayBehaviorMgr();
        // The last argument is true only if the Moving state is not running yet, so a unit already
        // under way is told apart from one that starts now. The position stays in battle units
        // here, while the immediate path converts it to floats first.
        behaviors.GetBehaviorStatu(ActorBehaviorType::Moving)
            ->SetMoveParam(pos, false, !behaviors.HasBehaviorStatuRun(ActorBehaviorType::Moving));
    });
}

void ActorDisplayMgr::SetRatation(BattleActorExport* actor, const LogicVector3& faceDir,
                                  BattleActorFaceChangeReason /*reason*/) {
    // The direction is used as it comes, without the length check and the normalising that
    // OnSkillNodeChangeDir does.
    Notify(actor, &ActorDisplay::SetRatation, Rotation::Look(faceDir.ToFloat()));
}

void ActorDisplayMgr::SetScaleMultiply(BattleActorExport* actor, float Scale) {
    Notify(actor, &ActorDisplay::SetScaleMultiply, Scale);
}

void ActorDisplayMgr::SetAnchorRatation(BattleActorExport* actor, const std::string& anchor,
                                        const LogicVector3& faceDir,
                                        BattleActorFaceChangeReason /*reason*/) {
    ForDisplay(actor, [&](ActorDisplay& display) {
        display.SetAnchorRatation(anchor, Rotation::Look(faceDir.ToFloat()));
    });
}

void ActorDisplayMgr::OnSkillNodeChangeDir(BattleActorExport* actor, const LogicVector3& dir) {
    // A direction of almost no length cannot be normalised into a facing. For (0, 0, 0) the
    // squared length is 0, so the unit keeps the rotation it has.
    if (dir.magnitudeSq() < 1) return;
    // NormalizeD4 changes the vector in place, so it works on a copy of the battle's value.
    LogicVector3 ahead = dir;
    ahead.NormalizeD4();
    const Rotation rotation = Rotation::Look(ahead.ToFloat());
    ForDisplay(actor, [&](ActorDisplay& display) {
        // A building turns only its e_rotate anchor and its body stays put. Other units turn as a
        // whole, and StopRotateParam is then called on their rotation component, a step that
        // buildings leave out by returning early.
        if (actor->IsBuilding()) {
            display.SetAnchorRatation("e_rotate", rotation);
            return;
        }
        display.SetRatation(rotation);
        display.GetActorDisplayRotate()->StopRotateParam();
    });
}

// --- buffs and attributes ---

void ActorDisplayMgr::OnAttachBuff(BattleActorExport* actor, BuffExport* buff) {
    Notify(actor, &ActorDisplay::OnAddBuff, buff);
}

void ActorDisplayMgr::OnStackBuff(BattleActorExport* actor, BuffExport* buff) {
    Notify(actor, &ActorDisplay::OnStackBuff, buff);
}

void ActorDisplayMgr::OnReplaceBuff(BattleActorExport* actor, BuffExport* buff) {
    Notify(actor, &ActorDisplay::OnReplaceBuff, buff);
}

void ActorDisplayMgr::OnRemoveBuff(BattleActorExport* actor, BuffExport* buff) {
    Notify(actor, &ActorDisplay::OnRemoveBuff, buff);
}

void ActorDisplayMgr::OnAttachBuffCtrEffect(BattleActorExport* actor, BuffExport* buff,
                                            BuffEffectType buffType, bool bFlag) {
    Notify(actor, &ActorDisplay::OnAttachBuffCtrEffect, buff, buffType, bFlag);
}

void ActorDisplayMgr::OnAddSkill(BattleActorExport* /*actor*/, int /*skillID*/) {
    // The message carries no data and no display is asked, so a receiver cannot tell from it which
    // unit got which skill and has to read the current state itself.
    UIManager::PostMessage(UIMsgIDDef::ATTLE_ACTOR_SKILL_CHANGE);
}

void ActorDisplayMgr::OnDamageAbsorb(BattleActorExport* actor, BattleActorExport* attacker) {
    // The receiving display reads the attacker's display to see whether the player controls it, so
    // the event is dropped if the attacker has none.
    if (const ActorDisplay* other = GetActorDisplay(attacker))
        Notify(actor, &ActorDisplay::OnDamageAbsorb, other);
}

void ActorDisplayMgr::OnImmBuff(BattleActorExport* actor, BattleActorExport* attacker,
                                BuffEffectType buffEffectType,
                                const ResBuffDescExport* attachBuff) {
    // Needs the attacker's display for the same kind of reason: the tip takes its attacking unit
    // from there. attachBuff may be null, which the receiver checks.
    if (const ActorDisplay* other = GetActorDisplay(attacker))
        Notify(actor, &ActorDisplay::OnImmBuff, other, buffEffectType, attachBuff);
}

void ActorDisplayMgr::OnAttrChange(BattleActorExport* actor, ResAttrType type, ResDataSet dataSet) {
    Notify(actor, &ActorDisplay::OnAttrChange, type, dataSet);
}

void ActorDisplayMgr::OnSkillEnergyChange(BattleActorExport* actor, int curVal, int maxVal) {
    Notify(actor, &ActorDisplay::OnSkillEnergyChange, curVal, maxVal);
}

// --- death and buildings ---

void ActorDisplayMgr::OnDie(BattleActorExport* actor, BattleActorExport* killer) {
    ActorDisplay* display = GetActorDisplay(actor);
    // Without a display the whole death is skipped, including the scene effect and the message
    // about the player's hero. That is why the display is looked up here and not inside Notify.
    if (!display) return;
    // The flags say that this is no suicide and that the death sound is wanted. OnSuicide passes
    // true for the first and lets its caller choose the second.
    display->OnDie(killer, false, true);
    Scene().OnSceneEffectActorDie(actor);
    if (actor->IsHero() && BattleExport::IsPlayerControl(actor))
        UIManager::PostMessage(UIMsgIDDef::ON_PLAYER_HERO_DEAD);
}

void ActorDisplayMgr::OnSuicide(BattleActorExport* actor, bool isNeedDieAudio) {
    // There is no killer to report. Only the display is told, so a suicide triggers neither the
    // scene effect nor the message about the player's hero that OnDie sends.
    Notify(actor, &ActorDisplay::OnDie, nullptr, true, isNeedDieAudio);
}

void ActorDisplayMgr::OnActorRevival(BattleActorExport* actor) {
    Notify(actor, &ActorDisplay::OnActorRevival);
}

void ActorDisplayMgr::OnBuildWait(BattleActorExport* actor) {
    // The display serves only as a condition here: the event goes to the scene and names the unit,
    // but a unit without a display causes none. The other three building events work the same way.
    ForDisplay(actor, [&](ActorDisplay&) { Scene().OnBuildWait(actor); });
}

void ActorDisplayMgr::OnBuildStart(BattleActorExport* actor, int iCostTime) {
    ForDisplay(actor, [&](ActorDisplay&) { Scene().OnBuildStart(actor, iCostTime); });
}

void ActorDisplayMgr::OnBuildCancel(BattleActorExport* actor) {
    ForDisplay(actor, [&](ActorDisplay&) { Scene().OnBuildCancel(actor); });
}

void ActorDisplayMgr::OnBuildFinished(BattleActorExport* actor, bool bBuild) {
    ForDisplay(actor, [&](ActorDisplay&) { Scene().OnBuildFinished(actor, bBuild); });
}

// --- skills ---

void ActorDisplayMgr::OnCastSkill(BattleActorExport* actor, MobaSkillExport* mobaSkill) {
    // The broadcast has a guard of its own, so a listener that fails cannot stop the attack
    // animation below. It goes out even if the unit is null or has no display.
    engine::Guarded([&] {
        UI::UIMessager::Broadcast(UILogicMsgIDDef::BATTLE_ACTOR_CAST_SKILL, actor, mobaSkill);
    });
    // Since the broadcast accepts a null unit, the check has to come before IsHero. Units other
    // than heroes get no clip from here.
    if (actor && actor->IsHero())
        ForAnimation(actor, [](ActorAnimation& animation) { animation.Play("attack01", true); });
}

void ActorDisplayMgr::OnPreCastSkill(BattleActorExport* actor, MobaSkillExport* mobaSkill) {
    Notify(actor, &ActorDisplay::OnPreCastSkill, mobaSkill);
}

void ActorDisplayMgr::OnSkillBerforeAttkRoll(BattleActorExport* actor, MobaSkillExport* mobaSkill) {
    Notify(actor, &ActorDisplay::OnSkillBerforeAttkRoll, mobaSkill);
}

void ActorDisplayMgr::OnSkillDone(BattleActorExport* actor, MobaSkillExport* mobaSkill) {
    Notify(actor, &ActorDisplay::OnSkillDone, mobaSkill);
}

void ActorDisplayMgr::OnSkillBeBreak(BattleActorExport* actor, MobaSkillExport* mobaSkill) {
    Notify(actor, &ActorDisplay::OnSkillBeBreak, mobaSkill);
}

void ActorDisplayMgr::OnSkillChat(BattleActorExport* actor, MobaSkillExport* mobaSkill, int iDura,
                                  bool bInChat) {
    Notify(actor, &ActorDisplay::OnSkillChat, mobaSkill, iDura, bInChat);
}

void ActorDisplayMgr::OnShowSkillProgress(BattleActorExport* actor, int timeout, bool bShow) {
    Notify(actor, &ActorDisplay::OnShowSkillProgress, timeout, bShow);
}

void ActorDisplayMgr::OnEquipSkill(BattleActorExport* actor, MobaSkillExport* skillExport) {
    // The team decides whether the UI hears of this, not the presence of a display. The message
    // carries the skill but not the unit.
    if (BattleCore::DecisionDisplay(actor->GetTeamType(), false, false))
        UIManager::PostMessage(UIMsgIDDef::ACTOR_EQUIP_SKILL, skillExport);
}

void ActorDisplayMgr::OnFreshLearnSkillPassive() {
    UIManager::PostMessage(UIMsgIDDef::ON_FRESH_SKILLPASSIVE);
}

// --- hits and heals ---

void ActorDisplayMgr::OnAttack(BattleActorExport* actor, BattleActorExport* targetActor,
                               bool bNomal) {
    Notify(actor, &ActorDisplay::OnAttack, targetActor, bNomal);
}

void ActorDisplayMgr::BeAttacked(BattleActorExport* actor, BattleActorExport* attacker,
                                 int iDamageValue, int iDamageShieldValue, bool bCrit,
                                 SkillDmgType dmgType, int skillId, int SkillPhaseID) {
    // The first unit is the one that was hit and the attacker comes second. In OnAttack it is the
    // other way round: the first unit strikes.
    Notify(actor, &ActorDisplay::BeAttacked, attacker, iDamageValue, iDamageShieldValue, bCrit,
           dmgType, skillId, SkillPhaseID);
}

void ActorDisplayMgr::OnAttackedMiss(BattleActorExport* actor, BattleActorExport* /*target*/) {
    // The tip appears at the unit whose attack missed, so the target is not needed.
    // OnBeAttackedMiss reports the same kind of event from the side of the unit that was missed.
    Notify(actor, &ActorDisplay::OnAttackedMiss);
}

void ActorDisplayMgr::OnBeAttackedMiss(BattleActorExport* actor, BattleActorExport* /*attacker*/) {
    Notify(actor, &ActorDisplay::OnBeAttackedMiss);
}

void ActorDisplayMgr::UpdateHPDisplay(BattleActorExport* actor) {
    Notify(actor, &ActorDisplay::UpdateHPDisplay);
}

void ActorDisplayMgr::OnTrigerBuffEffect(BattleActorExport* actor, BuffExport* buff, bool bFlag) {
    Notify(actor, &ActorDisplay::OnTrigerBuffEffect, buff, bFlag);
}

void ActorDisplayMgr::OnHPMPAffect(BattleActorExport* actor, BattleActorExport* giver,
                                   ResAttrType type, int iValue) {
    // The value keeps its sign on the way. The display treats anything below 1 as a loss and shows
    // it through ActorDisplay::OnBlood.
    Notify(actor, &ActorDisplay::OnHPMPAffect, giver, type, iValue);
}

void ActorDisplayMgr::OnBlood(BattleActorExport* actor, SkillDmgType dmgType, int iValue) {
    // The amount is expected as a positive number: ActorDisplay::OnHPMPAffect turns a loss of -30
    // into 30 before it uses the same method.
    Notify(actor, &ActorDisplay::OnBlood, dmgType, iValue);
}

void ActorDisplayMgr::OnOpBeAttacked(BattleActorExport* actor, bool bAttack) {
    Notify(actor, &ActorDisplay::OnOpBeAttacked, bAttack);
}

// --- progress, pickups and equipment ---

void ActorDisplayMgr::OnLevelUp(BattleActorExport* actor) {
    Notify(actor, &ActorDisplay::OnLevelUp);
}

void ActorDisplayMgr::OnAddExp(BattleActorExport* actor, float addVal, float curExp, int nextExp) {
    Notify(actor, &ActorDisplay::OnAddExp, addVal, curExp, nextExp);
}

void ActorDisplayMgr::OnCarryDeadBodyChange(BattleActorExport* actor, int cnt, int iMaxCnt) {
    Notify(actor, &ActorDisplay::OnCarryDeadBodyChange, cnt, iMaxCnt);
}

void ActorDisplayMgr::OnChatPickDropItem(BattleActorExport* actor, int dropItemObjectID,
                                         int pickNeedTime, bool bInChat) {
    Notify(actor, &ActorDisplay::OnChatPickDropItem, dropItemObjectID, pickNeedTime, bInChat);
}

void ActorDisplayMgr::OnEquipDataChange(BattleActorExport* actor, EquipBarType barType,
                                        EquipOpType opType, EquipBarType previousBarType) {
    ForDisplay(actor, [&](ActorDisplay& display) {
        // The display is updated before the UI is told, so listeners to the message find the
        // unit's equipment display already changed.
        display.OnEquipDataChange(barType, opType, actor);
        // Only units under the player's control concern the bag. The message gives the new bar,
        // the previous bar and then the operation, which is not the parameter order of this
        // method.
        if (BattleExport::IsPlayerControl(actor))
            UIManager::PostMessage(UIMsgIDDef::UI_BAG_UPDATE, barType, previousBarType, opType);
    });
}

void ActorDisplayMgr::OnEquipCDChange(BattleActorExport* actor, EquipBarType barType, bool bInCd) {
    Notify(actor, &ActorDisplay::OnEquipCDChange, barType, bInCd);
}

// --- states ---

void ActorDisplayMgr::SwitchActorDisplayStatus(BattleActorExport* actor,
                                               ActorDisplayStatusType type) {
    // This switches the display's own status component. OnEnterStatus and OnLeaveStatus below
    // address the behavior manager instead, which has a different set of types.
    ForDisplay(actor,
               [&](ActorDisplay& display) { display.GetActorDisplayStatus()->SwitchStatus(type); });
}

void ActorDisplayMgr::OnEnterStatus(BattleActorExport* actor, ActorBehaviorType type) {
    ForDisplay(actor, [&](ActorDisplay& display) {
        display.GetDisplayBehaviorMgr()->OnEnterStatus(type);
    });
}

void ActorDisplayMgr::OnLeaveStatus(BattleActorExport* actor, ActorBehaviorType type) {
    ForDisplay(actor, [&](ActorDisplay& display) {
        display.GetDisplayBehaviorMgr()->OnLeaveStatus(type);
    });
}

void ActorDisplayMgr::OnEndAllRunStatus(BattleActorExport* actor) {
    ForDisplay(actor, [&](ActorDisplay& display) {
        display.GetDisplayBehaviorMgr()->OnEndAllRunStatus();
    });
}

void ActorDisplayMgr::SetBehaviorParam_Moving(BattleActorExport* actor,
                                              const LogicVector3& targetPos, bool bBlock) {
    // The last argument is fixed to true, while SetPosition sets it only if the unit is not moving
    // yet. An order that comes through here is thus passed on as a new move every time.
    NotifyBehavior(actor, ActorBehaviorType::Moving, &ActorDisplayBehavior::SetMoveParam, targetPos,
                   bBlock, true);
}

void ActorDisplayMgr::SetBehaviorParam_HoldPosMoving(BattleActorExport* actor,
                                                     const LogicVector3& targetPos,
                                                     const LogicVector3& dir, bool bIntersect,
                                                     bool bResetTime, const LogicVector3& AcceSpeed,
                                                     int FixedMoveTime) {
    // Moving while holding position is a parameter of the Stand state, so the Moving state is not
    // touched.
    NotifyBehavior(actor, ActorBehaviorType::Stand, &ActorDisplayBehavior::SetHoldPosMoveParam,
                   targetPos, dir, bIntersect, bResetTime, AcceSpeed, FixedMoveTime);
}

void ActorDisplayMgr::SetMovingStatusChange(BattleActorExport* actor,
                                            ActorDisplayMoveStatus status) {
    NotifyBehavior(actor, ActorBehaviorType::Moving, &ActorDisplayBehavior::SetMovingStatusChange,
                   status);
}

void ActorDisplayMgr::SetBehaviorParam_Drag(BattleActorExport* actor, const LogicVector3& targetPos,
                                            const LogicVector3& dir, int vec, int acc) {
    // Speed and acceleration are plain numbers here because the direction comes separately.
    // BeatBack below takes vectors for both.
    NotifyBehavior(actor, ActorBehaviorType::Drag, &ActorDisplayBehavior::SetDargParam, targetPos,
                   dir, vec, acc);
}

void ActorDisplayMgr::SetBehaviorParam_BeatBack(BattleActorExport* actor, const LogicVector3& dir,
                                                const LogicVector3& vec, const LogicVector3& acc) {
    NotifyBehavior(actor, ActorBehaviorType::BeatBack, &ActorDisplayBehavior::SetBeatBackParam, dir,
                   vec, acc);
}

void ActorDisplayMgr::SetBeatBackBlock(BattleActorExport* actor) {
    // Carries no data of its own. It goes to the same BeatBack state that received the direction
    // and speed from SetBehaviorParam_BeatBack.
    NotifyBehavior(actor, ActorBehaviorType::BeatBack, &ActorDisplayBehavior::SetBeatBackBlock);
}

void ActorDisplayMgr::SetBehaviorParam_Fear(BattleActorExport* actor, const LogicVector3& dir) {
    NotifyBehavior(actor, ActorBehaviorType::Fear, &ActorDisplayBehavior::SetFearParam, dir);
}

void ActorDisplayMgr::SetFearBlock(BattleActorExport* actor) {
    NotifyBehavior(actor, ActorBehaviorType::Fear, &ActorDisplayBehavior::SetFearBlock);
}

void ActorDisplayMgr::SetBehaviorParam_Cyclone(BattleActorExport* actor, BuffExport* buffExport,
                                               int cycloneHight, int vecY, int rotateRadius_Out,
                                               int rotateSpeed_Self, int rotateSpeed_Out) {
    // Five integers in a row follow the buff, so two swapped arguments would still compile. Keep
    // this order in step with SetCycloneParam.
    NotifyBehavior(actor, ActorBehaviorType::Cyclone, &ActorDisplayBehavior::SetCycloneParam,
                   buffExport, cycloneHight, vecY, rotateRadius_Out, rotateSpeed_Self,
                   rotateSpeed_Out);
}

void ActorDisplayMgr::SetBehaviorParam_AtkBackFormationParam(BattleActorExport* actor,
                                                             const LogicVector3& targetPos) {
    NotifyBehavior(actor, ActorBehaviorType::AtkBackFormation,
                   &ActorDisplayBehavior::SetBehaviorParam_AtkBackFormationParam, targetPos);
}

// --- queries, whose results must not influence the battle ---

engine::Vec3 ActorDisplayMgr::GetAnchorPos(BattleActorExport* actor, const std::string& anchor,
                                           const engine::Vec3& posOffset) {
    // This default value is what the caller gets if the unit has no display, and it looks like any
    // other position.
    engine::Vec3 pos;
    ForDisplay(actor, [&](const ActorDisplay& display) {
        // The offset is given in the anchor's own space and turns with it. The anchor is
        // dereferenced directly, so the name must be one that GetAnchor can resolve for this unit.
        pos = display.GetAnchor(anchor)->PointToWorld(posOffset);
    });
    return pos;
}

LogicVector3 ActorDisplayMgr::GetAnchorLogicPos(BattleActorExport* actor,
                                                const std::string& anchor) {
    // The result comes from the drawn figure, which follows the battle smoothly and may lag behind
    // the unit's real position. Converting it back to battle units does not make it exact.
    return LogicVector3::FromFloat(GetAnchorPos(actor, anchor, {}));
}

int ActorDisplayMgr::GetActorAnimationAttackAnimIdx(BattleActorExport* actor) {
    // Zero is also the answer for a unit without a display or animation, so callers cannot tell
    // that case from a real index 0.
    int index = 0;
    ForAnimation(actor, [&](const ActorAnimation& animation) { index = animation.attackAnimIdx; });
    return index;
}

void ActorDisplayMgr::SetActorAnimationAttackAnimIdx(BattleActorExport* actor, int attackAnimIdx) {
    ForAnimation(actor,
                 [&](ActorAnimation& animation) { animation.attackAnimIdx = attackAnimIdx; });
}

void ActorDisplayMgr::ReplaceActorAnimationName(BattleActorExport* actor,
                                                const std::string& srcName,
                                                const std::string& newName, bool bReplace) {
    ForAnimation(actor, [&](ActorAnimation& animation) {
        // A replacement is found by its source name alone, so newName is ignored when one is
        // removed.
        if (bReplace)
            animation.AddReplaceAnim(srcName, newName);
        else
            animation.RemoveReplaceAnim(srcName);
    });
}

// --- teleports and voices ---

void ActorDisplayMgr::OnActorTpSuccess(BattleActorExport* actor, const LogicVector3& selfPos,
                                       const LogicVector3& targetPos, bool bTp,
                                       BattleActorExport* tpCaster) {
    Notify(actor, &ActorDisplay::OnActorTpSuccess, selfPos, targetPos, bTp, tpCaster);
}

namespace {

const std::string& TalkSoundPath(const ResSystemHeroSkinDescExport& skin,
                                 const BattleActorExport& actor, int wave, HeroTalkAudioType type) {
    // The function returns a reference, so the empty result has to outlive the call. A local
    // string would leave the caller with a dangling reference.
    static const std::string none;
    switch (type) {
        case HeroTalkAudioType::BOSS_BIRTH:
            return skin.GetBossBirthAudioPath();
        case HeroTalkAudioType::BOSS_DIE:
            return skin.GetBossDieAudioPath();
        case HeroTalkAudioType::VITORY:
            return skin.GetVitoryAudioPath();
        case HeroTalkAudioType::FAILED:
            return skin.GetHightModeDeathVoicePath();
        // Only this type depends on the wave. It leaves the switch for the rule below, while the
        // other types return a path of the skin at once.
        case HeroTalkAudioType::NEW_WAVE:
            break;
    }
    // Even waves stay silent, and so does a unit without a display. Wave 1 plays the spawn line,
    // wave 2 nothing, wave 3 the talk line, wave 4 nothing, and so on. These lines belong to the
    // unit, not to its skin.
    if (wave % 2 == 0 || !ActorDisplayMgr::GetActorDisplay(&actor)) return none;
    return wave == 1 ? actor.GeSpawnSoundPath() : actor.GetTalkSoundPath();
}

}  // namespace

/// Plays one line at a time, and ignores requests while a line is playing.
void ActorDisplayMgr::OnPlayTalkAudio(BattleActorExport* actor, int wave,
                                      HeroTalkAudioType heroTalkAudioType) {
    engine::Guarded([&] {
        // A player that is no longer valid counts as finished and may be replaced. Requests made
        // while a line plays are lost, not queued for later.
        if (!actor || !AudioMgr::Ins() || (audioPlayer && audioPlayer->IsValid())) return;
        // The row is looked up before the type is considered, so a unit without a skin row says
        // nothing at all, not even the wave lines that do not come from the skin.
        const auto* skin = BattleRowOf<ResSystemHeroSkinDescExport>(actor->GetModelSkinID());
        if (!skin) return;
        const std::string& path = TalkSoundPath(*skin, *actor, wave, heroTalkAudioType);
        // With an empty path audioPlayer is left as it was, so a silent request does not hold up
        // the next one.
        if (!path.empty())
            audioPlayer = AudioMgr::Ins()->PlayAudio(path, AudioMgr::AudioType::AUDIO_EFFECT);
    });
}
