/*
 * Adds optional behaviour to an EffectPlayer through components that mostly find it on their own
 * object. EffectLogic switches its visibility by animation, two others change its alpha by time or
 * by scale, and another shows as many nodes as a buff has stacks. Those with a Frame method do
 * nothing while they have no player. The last component just holds settings by actor size, which
 * others look up.
 */
#include "display/effects/EffectCompanions.h"

#include <algorithm>

#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BuffExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/effects/EffectPlayer.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

using engine::Clock;

// --- EffectLogic ---

void EffectLogic::Describe(engine::Fields& f) {
    f("VisualAnims", &EffectLogic::VisualAnims);
    f("m_bAwlaysShowFlag", &EffectLogic::m_bAwlaysShowFlag);
    f("m_bAwlaysShowParticleFlag", &EffectLogic::m_bAwlaysShowParticleFlag);
    f("m_bLegionShowFlag", &EffectLogic::m_bLegionShowFlag);
}

void EffectLogic::FirstFrame() {
    // A player that was set before the first frame is kept.
    if (!effectPlayer) SetEffectPlayer(Owner()->Get<EffectPlayer>());
}

void EffectLogic::SetEffectPlayer(EffectPlayer* player) {
    effectPlayer = player;
    // The effect starts hidden and waits for OnAnim to show it.
    SetAllRenderVisable(false);
}

void EffectLogic::SetAllRenderVisable(bool visable) {
    // Visibility is switched under its own flag, EFFECT_LOGIC, which tells the player where the
    // request comes from.
    if (effectPlayer) effectPlayer->ShowEffect(visable, EffectFlagMode::EFFECT_LOGIC);
}

void EffectLogic::OnEffectStartPlay(LegionType castLegionType) {
    // This can hide the effect but does not show it; a positive decision leaves the visibility as
    // it is.
    if (m_bLegionShowFlag && !BattleCore::DecisionDisplay(castLegionType, true, true))
        SetAllRenderVisable(false);
}

void EffectLogic::OnAnim(std::string_view anim, bool visable) {
    // Names have to match exactly. An animation that is not listed changes nothing, whether it
    // starts or ends.
    if (std::ranges::count(VisualAnims, anim)) SetAllRenderVisable(visable);
}

// --- EffectPlayer_AnimAlpha ---

void EffectPlayer_AnimAlpha::Describe(engine::Fields& f) {
    f("m_InAlphaCurve", &EffectPlayer_AnimAlpha::m_InAlphaCurve);
    f("m_OutAlphaCurve", &EffectPlayer_AnimAlpha::m_OutAlphaCurve);
    f.Method("FadeIn", &EffectPlayer_AnimAlpha::FadeIn);
    f.Method("FadeOut", &EffectPlayer_AnimAlpha::FadeOut);
    f.Method("OnStopAnimAlpha", &EffectPlayer_AnimAlpha::OnStopAnimAlpha);
    f.Method("OnAnimaAlphaFinished", &EffectPlayer_AnimAlpha::OnAnimaAlphaFinished);
}

void EffectPlayer_AnimAlpha::FirstFrame() {
    m_EffectPlayer = Owner()->Get<EffectPlayer>();
}

// A call during a fade drops that fade and starts the new one from the beginning of its curve.
void EffectPlayer_AnimAlpha::OnStartAnimAlpha(bool bInAlpha) {
    m_bTrigger = true;
    m_bInAlpha = bInAlpha;
    m_StartTime = Clock::Time();
}

void EffectPlayer_AnimAlpha::OnStopAnimAlpha() {
    m_bTrigger = m_bInAlpha = false;
    // A negative start time means that no fade is running; Frame checks for it.
    m_StartTime = -1;
}

void EffectPlayer_AnimAlpha::Frame() {
    if (!m_EffectPlayer || !m_bTrigger || m_StartTime < 0) return;
    const engine::Curve& curve = m_bInAlpha ? m_InAlphaCurve : m_OutAlphaCurve;
    // The curve is read by seconds since the start, so its keys also set the length of the fade.
    const float progress = curve.At(static_cast<float>(Clock::Time() - m_StartTime));
    // Both curves rise from 0 to 1, as fading out is inverted here: a progress of 0.25 gives an
    // alpha of 0.25 when fading in and 0.75 when fading out.
    m_CurAlpha = m_bInAlpha ? engine::Clamp01(progress) : 1 - engine::Clamp01(progress);
    m_EffectPlayer->ChangeMainColorAlpha(m_CurAlpha);
    // Checked after the alpha has been applied, so the final value reaches the player. A curve
    // that stays below 1 keeps the fade running until it is stopped.
    if (progress >= 1) OnStopAnimAlpha();
}

// --- EffectPlayer_BuffLayer ---

void EffectPlayer_BuffLayer::Describe(engine::Fields& f) {
    f("m_BuffLayerNodes", &EffectPlayer_BuffLayer::m_BuffLayerNodes);
    f("m_BuffGroupID", &EffectPlayer_BuffLayer::m_BuffGroupID);
}

void EffectPlayer_BuffLayer::FirstFrame() {
    m_EffectPlayer = Owner()->Get<EffectPlayer>();
}

void EffectPlayer_BuffLayer::Frame() {
    const ActorDisplay* display = m_EffectPlayer ? m_EffectPlayer->GetActorDisplay() : nullptr;
    const BattleActorExport* actor = display ? display->GetOwner() : nullptr;
    const BuffExport* buff = actor ? actor->GetBuffByGroupID(m_BuffGroupID) : nullptr;
    // Without the buff, the nodes keep their last state.
    if (!buff) return;
    int left = buff->GetStackAmount();
    for (const auto& node : m_BuffLayerNodes) {
        // With 2 stacks and 4 nodes, the first two are shown and the others hidden. An empty entry
        // still uses up a stack, so nodes keep their place in the count.
        const bool isShown = left-- > 0;
        // SetActive is called just for changes, not in every frame.
        if (node && node->IsOn() != isShown) node->SetActive(isShown);
    }
}

// --- EffectPlayer_DistanceAlpha ---

void EffectPlayer_DistanceAlpha::Describe(engine::Fields& f) {
    f("m_StartScaleValue", &EffectPlayer_DistanceAlpha::m_StartScaleValue);
    f("m_EndScaleValue", &EffectPlayer_DistanceAlpha::m_EndScaleValue);
}

void EffectPlayer_DistanceAlpha::Created() {
    m_EffectPlayer = Owner()->Get<EffectPlayer>();
}

void EffectPlayer_DistanceAlpha::Frame() {
    if (!m_EffectPlayer) return;
    // The z scale of the object serves as the distance.
    const float beyond = Owner()->LocalScale().z - m_StartScaleValue;
    const float range = m_EndScaleValue - m_StartScaleValue;
    // From 2 to 6, a z scale of 3 gives 1 / 4 = 0.25 and thus an alpha of 0.75. If both limits are
    // equal, the effect vanishes at once beyond them, without a division by zero.
    const float faded = beyond <= 0 ? 0 : range == 0 ? 1 : engine::Clamp01(beyond / range);
    m_EffectPlayer->SetEffectAlpha(1 - faded, true);
}

// --- EffectPlayer_MatchActorDisplaySize ---

void MathEffectDisplaySizeData::Describe(engine::Fields& f) {
    f("sizeType", &MathEffectDisplaySizeData::sizeType);
    f("scale", &MathEffectDisplaySizeData::scale);
    f("offsetPos", &MathEffectDisplaySizeData::offsetPos);
}

void EffectPlayer_MatchActorDisplaySize::Describe(engine::Fields& f) {
    // The key in the data is "size", unlike the name of the member.
    f("size", &EffectPlayer_MatchActorDisplaySize::m_MathEffectDisplaySizeData);
}

const MathEffectDisplaySizeData* EffectPlayer_MatchActorDisplaySize::GetMathEffectDisplaySizeData(
    ActorDisplaySizeType sizeType) const {
    // The first entry of a size counts. The result points into the list, so it must not be kept
    // across changes to the list, and callers have to expect null for a size without an entry.
    const auto found = std::ranges::find(m_MathEffectDisplaySizeData, sizeType,
                                         &MathEffectDisplaySizeData::sizeType);
    return found == m_MathEffectDisplaySizeData.end() ? nullptr : &*found;
}
