/*
 * Keeps a list of the effects attached to a unit and passes the unit's visibility, alpha and
 * animation events on to them. Listing an effect also subscribes to its destroy callback, so an
 * effect that ends by itself leaves the list by the same path as one removed on request. Effects
 * above the head are laid out again when one of them joins or leaves. The teleport effect stands
 * apart: it plays at a world position, is never listed, and goes back after a time limit that is
 * checked only in OnUpdate.
 */
#include "display/actor/ActorDisplayEffect.h"

#include <algorithm>

#include "battle/actors/ActorTypes.h"
#include "display/actor/ActorDisplay.h"
#include "display/camera/BattleCamera.h"
#include "display/effects/EffectMgr.h"
#include "display/effects/EffectPlayer.h"
#include "display/effects/RunTimeFlowDisplayUtils.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "tables/battle/BattleTypes.h"

using engine::Vec3;

namespace {

using EffectDestroyed = engine::Callback<void(EffectPlayer*)>;

constexpr std::string_view kOverHead = "e_top";
constexpr char TpEffectPlayerPath[] = "Assets/Res/effectPreab/tx/bs_chuansong.prefab";
constexpr float m_TpEffectPlayerTotleTime = 2;  // seconds

constexpr Vec3 m_ETopAnchorOffset2[] = {{-0.625f, 0, 0}, {0.625f, 0, 0}};
constexpr Vec3 m_ETopAnchorOffset3[] = {{-1.25f, 0, 0}, {0, 0, 0}, {1.25f, 0, 0}};

bool IsOverHead(const EffectPlayer& effect) {
    return effect.IsETopOffsetSupport() && effect.GetBindAnchor() == kOverHead;
}

}  // namespace

// --- lifecycle ---

void ActorDisplayEffect::OnCreate(ActorDisplay* actorDisplay) {
    m_ActorDisplay = actorDisplay;
}

void ActorDisplayEffect::OnInit() {
    // The member list is emptied first, and the loop then works on the old content, so nothing it
    // triggers can find a half-cleared list.
    for (const auto& effect : std::exchange(m_EffectPlayerList, {}))
        if (effect)
            effect->effectPlayerDestoryCallBack.Remove(
                EffectDestroyed::Of<&ActorDisplayEffect::EffectPlayerDestory>(this));
}

void ActorDisplayEffect::OnDestory() {
    OnInit();
    m_ActorDisplay = nullptr;
}

void ActorDisplayEffect::OnUpdate() {
    UpdateRecycleTpEffect();
}

// --- the effects on the unit ---

void ActorDisplayEffect::AddEffect(EffectPlayer* effect) {
    // Adding a listed effect again changes nothing. Without this check it would take two of the
    // slots above the head.
    if (std::ranges::count(m_EffectPlayerList, engine::Ref(effect))) return;
    effect->effectPlayerDestoryCallBack.Add(
        EffectDestroyed::Of<&ActorDisplayEffect::EffectPlayerDestory>(this));
    m_EffectPlayerList.push_back(effect);
    // OnChangeAlpha reaches only the effects listed at that moment, so a newcomer has to catch up
    // with the unit's current alpha here.
    if (m_ActorDisplay) effect->SetEffectAlpha(m_ActorDisplay->GetAlpha(), false);
    if (IsOverHead(*effect)) UpdateEffect_Etop();
}

void ActorDisplayEffect::RemoveEffect(EffectPlayer* effect) {
    // Empty references are swept out along with the effect asked for.
    const auto matches = [effect](const auto& listed) { return !listed || listed == effect; };
    if (std::erase_if(m_EffectPlayerList, matches) == 0) return;
    effect->effectPlayerDestoryCallBack.Remove(
        EffectDestroyed::Of<&ActorDisplayEffect::EffectPlayerDestory>(this));
    if (IsOverHead(*effect)) UpdateEffect_Etop();
}

void ActorDisplayEffect::EffectPlayerDestory(EffectPlayer* effect) {
    RemoveEffect(effect);
}

void ActorDisplayEffect::OnShowEffect(bool bFlag) {
    for (const auto& effect : m_EffectPlayerList)
        if (effect) effect->ShowEffect(bFlag, EffectFlagMode::ACTOR);
}

void ActorDisplayEffect::OnChangeAlpha(float alpha) {
    for (const auto& effect : m_EffectPlayerList)
        if (effect) effect->SetEffectAlpha(alpha, false);
}

void ActorDisplayEffect::OnAnimationEvent(std::string_view animationName, bool bEnter) {
    for (const auto& effect : m_EffectPlayerList)
        if (effect) effect->OnAnimationEvent(animationName, bEnter);
}

void ActorDisplayEffect::UpdateEffect_Etop() {
    // This scratch list holds raw pointers and is rebuilt on each call, so its content must not be
    // used later.
    m_TempEffectPlayerList.clear();
    for (const auto& effect : m_EffectPlayerList)
        if (effect && IsOverHead(*effect)) m_TempEffectPlayerList.push_back(effect);

    constexpr size_t kMaxShown = std::size(m_ETopAnchorOffset3);
    // The oldest effects give way when there are more than three. With five, skipped is 2: effects
    // 0 and 1 are hidden, and effects 2, 3 and 4 take slots 0, 1 and 2.
    const size_t count = m_TempEffectPlayerList.size(),
                 skipped = count - std::min(count, kMaxShown);
    for (size_t i = 0; i < count; ++i) {
        EffectPlayer& effect = *m_TempEffectPlayerList[i];
        if (i < skipped) {
            if (effect.IsEnableVisable(EffectFlagMode::ACTOR))
                effect.ShowEffect(false, EffectFlagMode::ACTOR);
            continue;
        }
        // A single effect gets a zero offset, which also clears the sideways shift it had while it
        // shared the row.
        const Vec3 offset = count == 1   ? Vec3()
                            : count == 2 ? m_ETopAnchorOffset2[i]
                                         : m_ETopAnchorOffset3[i - skipped];
        effect.SetBindAnchorOffset(BattleCamera::Rotate(offset));
    }
}

void ActorDisplayEffect::RestEffectBind(ActorDisplay* actorDisplay) {
    for (const auto& effect : m_EffectPlayerList) {
        Vec3 pos;
        engine::Rotation rot;
        engine::Object* parent = nullptr;
        ActorDisplayEffect* holder = nullptr;
        if (effect && RunTimeFlowDisplayUtils::GetPosRot(
                          actorDisplay, true, effect->GetBindAnchor(), pos, rot, parent, holder))
            effect->ResetBind(parent);
    }
}

// --- teleport effect ---

void ActorDisplayEffect::SetPosition(Vec3 oldPos, Vec3 /*targetPos*/,
                                     BattleActorPosChangeReason reason) {
    if (reason != BattleActorPosChangeReason::TP) return;
    // The member holds just one teleport effect, so the previous one goes back before its
    // reference is overwritten.
    EffectMgr::Resycle(m_TpEffectPlayer);
    m_TpEffectPlayer = EffectMgr::PlayEffect(TpEffectPlayerPath, false, LegionType::LEGION_EVIL,
                                             oldPos, {}, 1, EffectPlayLodType::MAPFOG, false);
    m_TpEffectPlayerStartTime = engine::Clock::UnscaledTime();
}

void ActorDisplayEffect::UpdateRecycleTpEffect() {
    // Measured in unscaled time, so slow motion does not stretch it. An effect started at 10.0 is
    // still kept at 12.0 and goes back on the first update after that.
    const double shown = engine::Clock::UnscaledTime() - m_TpEffectPlayerStartTime;
    if (!m_TpEffectPlayer || shown <= m_TpEffectPlayerTotleTime) return;
    EffectMgr::Resycle(m_TpEffectPlayer);
    m_TpEffectPlayer = nullptr;
}
