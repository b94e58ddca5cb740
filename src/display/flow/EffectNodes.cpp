/*
 * Plays the clips, effects and sounds of skills on units, at positions and on the screen. A node
 * finds its unit, anchor or layer in OnStart() and keeps a handle to what it started; if there is
 * none, later calls skip the work. Special casts, scaled figures and sounds are dealt with again
 * in OnEnd(), while the arrow and the line between units are also adjusted as time goes on. Ranges
 * and heights arrive in ten-thousandths and are converted here for the engine.
 */
#include "display/flow/EffectNodes.h"

#include "battle/core/BattleCore.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "display/actor/ActorAnimation.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/effects/EffectMgr.h"
#include "display/effects/EffectPlayer.h"
#include "display/flow/IndicatorHelper.h"
#include "engine/objects/Object.h"
#include "tables/battle/SkillTypes.h"
#include "ui_framework/UIManager.h"

using engine::Vec3;

namespace {

bool IsInSight(const LogicVector3& position) {
    return BattleDisplayUtils::GetBattleDispayEvent().IsMapFOWVisiable(position);
}

/// True when the unit is not hidden by fog. The fog only tracks living units; for dead ones, their
/// position counts.
bool IsInSight(const BattleActorExport& actor) {
    // The order of the test matters: the fog flag of a dead unit would be out of date, so it is
    // not read.
    return actor.IsALive() ? !actor.GetInMapFogCulled() : IsInSight(actor.GetPosition());
}

}  // namespace

// --- clips of figures ---

ActorAnimation* RTFlowDisplayAnimationNode::GetAnimation() const {
    // Looked up on each use instead of being stored, so a figure that has gone in the meantime
    // gives null. An empty clip name gives null as well.
    const ActorDisplay* display = ActorDisplayMgr::GetActorDisplay(m_Param.actorExport);
    return display && !m_Param.animName.empty() ? display->GetActorAnimation() : nullptr;
}

void RTFlowDisplayAnimationNode::OnStart() {
    m_AnimationEnd = false;
    ActorAnimation* animation = GetAnimation();
    if (!animation) return;
    if (m_Param.isSpecailCast)
        return animation->SetSpecialCastAnim(true, m_Param.animName, m_Speed);
    if (m_Param.bCrossFade)
        animation->CrossFade(m_Param.animName, ActorAnimation::kFade, true);
    else
        animation->Play(m_Param.animName, true);
    animation->SetCurAnimSpeed(m_Speed);
}

void RTFlowDisplayAnimationNode::OnUpdate(float /*elaspedTime*/) {
    // The cast ends with its clip, even if the node itself lives on.
    if (m_TimeCounter >= m_Param.timeLength) EndSpecialCast();
}

void RTFlowDisplayAnimationNode::OnEnd() {
    EndSpecialCast();
}

// Both OnUpdate() and OnEnd() come here, and m_AnimationEnd lets only the first call through. It
// stops a node that has long finished its cast from switching off a later one on the same unit.
void RTFlowDisplayAnimationNode::EndSpecialCast() {
    if (!m_Param.isSpecailCast || m_AnimationEnd) return;
    m_AnimationEnd = true;
    if (ActorAnimation* animation = GetAnimation())
        animation->SetSpecialCastAnim(false, m_Param.animName, m_Speed);
}

// --- effects ---

void RTFlowDisplayEffectOnActorNode::OnStart() {
    SkillNodeEffectInfo at;
    RunTimeFlowDisplayUtils::GetNodeEffectInfo(m_Param.one_nodeInfo, at);
    m_ActorDisplay = ActorDisplayMgr::GetActorDisplay(m_Param.actorExport);
    // A scale of 1 leaves the figure alone. Any other is set back to 1 in OnEnd(), which has to
    // test the same condition.
    if (m_ActorDisplay && m_Param.scale != 1) m_ActorDisplay->SetScaleAnimation(m_Param.scale);
    m_Effect = PlayOn(m_ActorDisplay, at, m_Param.effectPath, m_Param.effectPlayLodType);
}

void RTFlowDisplayEffectOnActorNode::OnEnd() {
    if (m_ActorDisplay && m_Param.scale != 1) m_ActorDisplay->SetScaleAnimation(1);
    // The node goes back to a pool, so the figure must not carry over to its next use.
    m_ActorDisplay = nullptr;
}

void RTFlowDisplayEffectOnPosNode::OnStart() {
    m_Effect = Play(m_Param.effectPath, m_Param.pos, LookAlong(m_Param.rot.ToFloat()),
                    m_Param.effectPlayLodType);
    if (!m_Effect) return;
    m_Effect->bPosEffect = true;
    // Zero or less leaves the size of the effect untouched.
    if (m_Param.scale > 0) Scale(static_cast<int>(m_Param.scale));
}

void RTFlowDisplayEffectOnPosNode::SendDisplayFlowParam_AreaTrapNode(int scale) {
    if (m_Effect) Scale(scale);
}

// Takes ten-thousandths: 15000 enlarges the effect 1.5 times on all axes. The callers must have
// checked m_Effect.
void RTFlowDisplayEffectOnPosNode::Scale(int scale) const {
    const float size = static_cast<float>(scale) / 10000;
    m_Effect->Owner()->SetLocalScale({size, size, size});
}

void RTFlowDisplaySkillRangeEffectNode::OnStart() {
    const bool isOurs = BattleCore::DecisionDisplay(m_Param.curLegionType, true, true);
    // A unit takes precedence over the fixed centre.
    const LogicVector3 centre =
        m_Param.actorExport ? m_Param.actorExport->GetPosition() : m_Param.centerPos;
    const BattleExport* battle = BattleExport::GetInstance();
    Vec3 pos = centre.ToFloat();
    // The height of the centre is replaced by that of the map. Both parts are in ten-thousandths
    // and are added before the conversion: ground 12000 and height 500 give 1.25.
    pos.y = static_cast<float>((battle ? battle->GetMapY(centre) : 0) + m_Param.height) / 10000;
    m_Effect = Play(isOurs ? m_Param.my_effectPath : m_Param.enemy_effectPath, pos, {},
                    static_cast<uint8_t>(EffectPlayLodType::AWLAYS));
    if (!m_Effect) return;
    m_Effect->bHideInFog = true;
    const auto* ring = m_Effect->Owner()->Get<IndicatorHelper>();
    // Divides by the length the ring has at scale 1, so rings of different sizes cover the same
    // range. A range of 60000 is 6 metres, and a ring of length 3 is scaled by 2. Without a
    // positive length, 1 is used.
    const float radius =
        static_cast<float>(m_Param.range) / 10000 / (ring && ring->length > 0 ? ring->length : 1);
    m_Effect->Owner()->SetLocalScale({radius, 1, radius});
}

void RTFlowDisplayEffectArrowMarkPosNode::OnStart() {
    SkillNodeEffectInfo at;
    RunTimeFlowDisplayUtils::GetNodeEffectInfo(m_Param.one_nodeInfo, at);
    m_ActorDisplay = ActorDisplayMgr::GetActorDisplay(m_Param.actorExport);
    m_Effect = PlayOn(m_ActorDisplay, at, m_Param.effectPath, m_Param.effectPlayLodType);
}

void RTFlowDisplayEffectArrowMarkPosNode::OnUpdate(float /*elaspedTime*/) {
    constexpr engine::Colour kGreen{0, 1, 0, 1}, kYellow{1, 0.92f, 0.016f, 1}, kRed{1, 0, 0, 1};
    if (!m_ActorDisplay || !m_Effect) return;
    Vec3 offset = m_Param.markPos.ToFloat() - m_ActorDisplay->GetPosition();
    // Without the height, the arrow stays level and the distance is measured along the ground.
    offset.y = 0;
    const float distance = offset.Length() * 10000;
    // Tested from the inside outwards, with exclusive limits. With radii of 50000 and 100000, a
    // distance of 3 metres is green, 7 is yellow and exactly 10 is already red.
    m_Effect->ChangeMainColor(distance < m_Param.radius1   ? kGreen
                              : distance < m_Param.radius2 ? kYellow
                                                           : kRed);
    m_Effect->Owner()->SetLocalRotation(LookAlong(offset));
}

bool RTFlowDisplayEffectOnScreenNode::IsForViewer() const {
    // A replay shows no such effect, not even one with bAllShow. After that, bSameLegion chooses
    // between the legion of the unit and the others, and bSameTeam narrows only the first case.
    if (BattleCore::IsReplaysMode()) return false;
    if (m_Param.bAllShow) return true;
    const BattleActorExport* actor = m_Param.actorExport;
    if (!actor) return false;
    const bool isSameLegion = BattleCore::DecisionDisplay(actor->GetLegionType(), false, false);
    if (!m_Param.bSameLegion) return !isSameLegion;
    return isSameLegion &&
           (!m_Param.bSameTeam || BattleCore::DecisionDisplay(actor->GetTeamType(), false, false));
}

void RTFlowDisplayEffectOnScreenNode::OnStart() {
    engine::Object* parent =
        UIManager::Instance()->GetLayerRoot(static_cast<UICanvasLayer>(m_Param.parentLayer));
    if (!parent || m_Param.effectPath.empty() || !IsForViewer()) return;
    m_Effect = EffectMgr::PlayUIEffect(m_Param.effectPath, parent);
    // Playing the effect has moved it to a position in the world.
    if (m_Effect) m_Effect->Owner()->SetLocalPosition({});
}

void RTFlowDisplayEffectLightOnActorNode::OnStart() {
    m_PosInfoBegin = AnchorOf(m_Param.startActor, m_Param.startAnchor);
    m_PosInfoEnd = AnchorOf(m_Param.endActor, m_Param.endAnchor);
    m_EndPos = m_PosInfoEnd.pos;
    if (!m_PosInfoBegin.queryResult || !m_PosInfoEnd.queryResult) return;
    m_Effect = PlayLine(m_Param.effectPath, m_PosInfoBegin.pos, m_PosInfoEnd.pos,
                        m_Param.effectPlayLodType);
    // Places and turns the line at once, instead of leaving it as created until the next late
    // update.
    OnLateUpdate();
}

void RTFlowDisplayEffectLightOnActorNode::OnLateUpdate() {
    Vec3 from;
    if (!m_Effect || !Follow(m_PosInfoBegin, from)) return;
    // Area skills skip this, so m_EndPos keeps the value from OnStart().
    if (m_Param.skillPointType != SkillPointType::SKILLPOINTTYPE_AREA)
        Follow(m_PosInfoEnd, m_EndPos);
    // Two equal points give no direction, so the last rotation is kept.
    if (m_EndPos != from) m_Effect->Owner()->SetRotation(LookAlong(m_EndPos - from));
    m_Effect->Owner()->SetPosition(from);
}

// --- sounds ---

void RTFlowDisplayAudioNode::OnStart() {
    const BattleActorExport* actor = m_Param.actorExport;
    // The unit is dereferenced only if it has a display. Sight is tested just once, so a sound
    // that begins out of sight stays silent even when the unit appears later.
    const bool isAudible = ActorDisplayMgr::GetActorDisplay(actor) && IsInSight(*actor);
    m_Audio = m_LODVisiable && isAudible ? PlaySound(m_Param.audioPath) : nullptr;
}

void RTFlowDisplayAudioNode::OnEnd() {
    StopSound(m_Audio, m_Param.isStopAudioOnEnd);
}

void RTFlowDisplayPosAudioNode::OnStart() {
    // AWLAYS skips the test for fog, but m_LODVisiable must still be true.
    const bool isAudible = m_Param.playLodType == static_cast<uint8_t>(EffectPlayLodType::AWLAYS) ||
                           IsInSight(LogicVector3::FromFloat(m_Param.pos));
    m_Audio = m_LODVisiable && isAudible ? PlaySound(m_Param.audioPath) : nullptr;
}

void RTFlowDisplayPosAudioNode::OnEnd() {
    StopSound(m_Audio, m_Param.isStopAudioOnEnd);
}
