/*
 * Runs two effects that change their behaviour midway: a model that takes off, flies and lands,
 * and a chain that shoots towards a position and then holds on to one. The model changes phase by
 * elapsed time, through Enter, which keeps state, clip and flying effect in step. The chain
 * changes by a battle message: before it OnUpdate lengthens the chain, after it OnLateUpdate alone
 * spans it between target and weapon.
 */
#include "display/flow/PhaseNodes.h"

#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/effects/EffectPlayer.h"
#include "engine/animation/Animation.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"

using engine::Vec3;

// --- flying models ---

void RTFlowDisplayEffectModelFlyNode::OnStart() {
    // Reset first, so that the early returns below leave these members empty.
    m_FlyState = FlyState::TakeOff;
    m_Animation = nullptr;
    flyingEffect = nullptr;
    m_Audio.reset();
    if (m_Param.effectPath.empty())
        return LogUtils::LogError("RTFlowDisplayEffectModelFlyNode Can Not Found Model");
    const Vec3 from = m_Param.startPos.ToFloat();
    m_Effect = Play(m_Param.effectPath, from, LookAlong(m_Param.endPos.ToFloat() - from),
                    m_Param.effectPlayLodType);
    if (!m_Effect) return;
    m_Animation = m_Effect->Owner()->GetInChildren<engine::Animation>(true);
    // The effect stays even without an animation: OnUpdate still moves it, and Enter skips the
    // clip.
    if (!m_Animation)
        return LogUtils::LogError("RTFlowDisplayEffectModelFlyNode Can Not Found Animtion！");
    flyingEffect = m_Effect->Owner()->Find(m_Param.mFlyingEffectInModel);
    if (!flyingEffect)
        LogUtils::LogError("RTFlowDisplayEffectModelFlyNode Can Not Found FlyingEffectInModel");
    Enter(FlyState::TakeOff, m_Param.mFlyStartAnimName);
}

// The flying effect is active in the Flying state only, so take-off and landing both hide it. It
// and the animation may be null.
void RTFlowDisplayEffectModelFlyNode::Enter(FlyState state, const std::string& clip) {
    m_FlyState = state;
    if (flyingEffect) flyingEffect->SetActive(state == FlyState::Flying);
    if (m_Animation) m_Animation->Play(clip);
}

void RTFlowDisplayEffectModelFlyNode::OnUpdate(float /*elaspedTime*/) {
    const float takeOff = static_cast<float>(m_Param.phaseFlyStartInterval) / 1000;
    const float flight = static_cast<float>(m_Param.phaseFlyingInterval) / 1000;
    if (!m_Effect || m_FlyState == FlyState::Landing || m_TimeCounter < takeOff) return;
    // Read before the switch below, so landing comes one update after flying at the earliest, even
    // if a long frame skips the whole flight. With intervals of 500 and 2000 ms, flying starts at
    // 0.5 s and landing at 2.5 s.
    const bool isFlying = m_FlyState == FlyState::Flying;
    if (!isFlying) {
        Enter(FlyState::Flying, m_Param.mFlyingAnimName);
        m_Audio = PlaySound(m_Param.audioPath);
    }
    // Without a flight interval the progress stays 0, and the model lands where it took off.
    const float progress = flight > 0 ? GetProgress(m_TimeCounter - takeOff, flight) : 0;
    Vec3 pos = engine::Lerp(m_Param.startPos.ToFloat(), m_Param.endPos.ToFloat(), progress);
    pos.y = m_Effect->Owner()->Position().y;  // its clips change the height
    m_Effect->SyncPosition(pos);
    if (isFlying && m_TimeCounter >= takeOff + flight)
        Enter(FlyState::Landing, m_Param.mFlyEndAnimName);
}

void RTFlowDisplayEffectModelFlyNode::OnEnd() {
    // Landing leaves the sound alone, so it is stopped here.
    StopSound(m_Audio, true);
}

// --- chains to a position ---

void RTFlowDisplayEffectChainPosFlyPosNode::OnStart() {
    m_bHolds = false;
    m_TrailEffect = nullptr;
    const ActorDisplay* shooter = ActorDisplayMgr::GetActorDisplay(m_Param.startActor);
    // Without this anchor the chain still flies out, but the message to hold is ignored.
    m_Weapon = shooter ? shooter->GetAnchor("e_weapon_01") : nullptr;
    const POS_ROT_INFO from = AnchorOf(m_Param.startActor, m_Param.startAnchor);
    if (!from.queryResult) return;
    m_StartPos = from.pos;
    m_TargetPos = m_Param.endPos.ToFloat();
    // Levels the target with the start, so the chain flies horizontally whatever the height of
    // endPos.
    m_TargetPos.y = m_StartPos.y;
    const engine::Rotation ahead = LookAlong(m_TargetPos - m_StartPos);
    m_Effect = Play(m_Param.effectPath, m_StartPos, ahead, m_Param.effectPlayLodType);
    m_TrailEffect = Play(m_Param.trailerEffectPath, m_StartPos, ahead, m_Param.effectPlayLodType);
    // Gives the chain its starting length now, rather than at the next update.
    OnUpdate(0);
}

void RTFlowDisplayEffectChainPosFlyPosNode::OnUpdate(float /*elaspedTime*/) {
    constexpr float kTrailEnds = 0.85f;
    if (m_bHolds) return;
    const float progress = GetProgress(m_TimeCounter, static_cast<float>(m_Param.flyTime) / 1000);
    if (m_Effect) Stretch(m_StartPos, m_TargetPos, m_Param.effectLength, progress);
    if (m_TrailEffect) m_TrailEffect->SyncPosition(engine::Lerp(m_StartPos, m_TargetPos, progress));
    // The trail goes before the chain arrives: with a flyTime of 1000, from 0.85 s on.
    if (progress >= kTrailEnds) HideTrail();
}

void RTFlowDisplayEffectChainPosFlyPosNode::HideTrail() const {
    if (m_TrailEffect) m_TrailEffect->Owner()->SetActive(false);
}

void RTFlowDisplayEffectChainPosFlyPosNode::SendDisplayFlowParam_EmissionFlueEffectNode(
    int /*mode*/, int /*flyTime*/, const LogicVector3& targetPos) {
    if (!m_Weapon) return;
    m_TargetPos = targetPos.ToFloat();
    m_TargetPos.y = m_Weapon->Position().y;
    // Stops OnUpdate from stretching the chain from its old start, even if the flight is not over.
    m_bHolds = true;
    HideTrail();
}

/// Late, after the unit was moved, so that the chain ends in its hand. The chain is mirrored
/// instead of rotated, which keeps its sides where they were.
void RTFlowDisplayEffectChainPosFlyPosNode::OnLateUpdate() {
    // The weapon is mirrored through the target, and the factor -1 brings the end back to it. With
    // the target at 10 and the weapon at 4, the mirrored point is 16, and 10 - (16 - 10) = 4.
    if (m_bHolds && m_Effect && m_Weapon)
        Stretch(m_TargetPos, m_TargetPos * 2 - m_Weapon->Position(), m_Param.effectLength, -1);
}
