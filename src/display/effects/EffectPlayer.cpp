/*
 * Plays one pooled effect: finds its parts once, starts them together and keeps the effect on its
 * unit until it is returned. Both versions of Play() run Begin() to clear the previous use, place
 * the effect, and then run Start(). LateFrame() then follows the bind point, updates the drawing
 * order and tests visibility. Hiding goes through HideParts() and ShowParts(), which share a list
 * of what was switched off; code that enables parts later must call HideNewParts(). Recycle()
 * stops the output and OnRecycle() drops the references to the unit.
 */
#include "display/effects/EffectPlayer.h"

#include <algorithm>
#include <functional>

#include "battle/core/export/BattleActorExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayEffect.h"
#include "display/actor/ActorDisplayUnit.h"
#include "display/batch/DynMeshRender.h"
#include "display/camera/BattleCamera.h"
#include "display/effects/AnimtonEffect.h"
#include "display/effects/EffectCompanions.h"
#include "display/effects/EffectIdentityColorHelper.h"
#include "display/effects/EffectMaterialScript.h"
#include "display/effects/LightningEffect.h"
#include "display/effects/MaterialTween.h"
#include "engine/animation/EffectAnimation.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "tables/battle/Monsters.h"

using engine::Colour;
using engine::Object;
using engine::Rotation;
using engine::Vec3;

namespace {

// Added to the position of a free effect; kAboveAnchor is the smaller lift for attached ones.
constexpr Vec3 kAboveGround{0, 0.3f, 0};
constexpr Vec3 kAboveAnchor{0, 0.06f, 0};

const engine::PropertyId kColour("_Color"), kAlpha("_AlphaCtrl");

Colour OwnColour(const engine::Renderer& renderer) {
    // White stands in when there is no material or it has no colour property.
    const auto material = renderer.SharedMaterial();
    return material && material->Has(kColour) ? material->GetColour(kColour) : engine::kWhite;
}

void SetActive(Object* object, bool active) {
    if (object && object->IsOn() != active) object->SetActive(active);
}

/// Returns all components of one type below `root`.
template <class T>
std::vector<engine::Ref<T>> FindParts(const Object& root) {
    const std::vector<T*> found = root.GetAllInChildren<T>(true);
    return {found.begin(), found.end()};
}

}  // namespace

void EffectPlayer::Describe(engine::Fields& f) {
    f("_rootNotSyncRotation", &EffectPlayer::_rootNotSyncRotation);
    f("bFlip", &EffectPlayer::bFlip);
    f("m_bETopOffsetSupport", &EffectPlayer::m_bETopOffsetSupport);
    f("ignoreParentScale", &EffectPlayer::ignoreParentScale);
    f("m_FixedVisiableByMapFog", &EffectPlayer::m_FixedVisiableByMapFog);
    f("m_EffectWidth", &EffectPlayer::m_EffectWidth);
    f("m_bEnableParticleDelay", &EffectPlayer::m_bEnableParticleDelay);
    f("m_bParticleDeplayTime", &EffectPlayer::m_bParticleDeplayTime);
    f("bAngleAlwaysZero", &EffectPlayer::bAngleAlwaysZero);
    f("bEmissionDisable", &EffectPlayer::bEmissionDisable);
    f("m_LinkLineRender", &EffectPlayer::m_LinkLineRender);
    f("m_LineRenderArr", &EffectPlayer::m_LineRenderArr);
    f("m_MatchActorDisplaySize", &EffectPlayer::m_MatchActorDisplaySize);
}

// --- its parts ---

void EffectPlayer::Created() {
    PreHandle();
}

void EffectPlayer::PreHandle() {
    // Created() and the play functions call this, whichever comes first. A second run would
    // duplicate list entries and read the trail times after they were set to 0 below.
    if (std::exchange(isPreHandle, true)) return;
    const Object& root = *Owner();
    particleSys = FindParts<engine::ParticleSystem>(root);
    ncCom = FindParts<engine::EffectAnimation>(root);
    ncCureAnimation = FindParts<engine::CurveAnimation>(root);
    renders = FindParts<engine::Renderer>(root);
    m_DynGroundSpriteRender = FindParts<DynGroundSpriteRender>(root);
    effMats = FindParts<EffectMaterialScript>(root);
    m_Animtons = FindParts<AnimtonEffect>(root);
    // Tweens that are switched off are left out and not replayed by Start(), except for dissolve
    // tweens.
    for (auto* tween : root.GetAllInChildren<engine::Tween>(true))
        if (tween->IsOn() || dynamic_cast<DissolveEffectAnim*>(tween)) m_Tweens.emplace_back(tween);
    // The tween with the shortest delay is reset last, so that it sets the initial value.
    std::ranges::stable_sort(m_Tweens, std::greater(),
                             [](const auto& tween) { return tween->delay; });
    for (const auto& animation : ncCom) animation->RecordReplay();
    for (auto* trail : root.GetAllInChildren<engine::TrailRenderer>(true)) {
        // The configured time must be saved before it is set to 0, because UpdateTrail() restores
        // it from here.
        trailRender.push_back({trail, trail->time});
        trail->time = 0;
        trail->SetOn(false);
    }
    for (const auto& renderer : renders) {
        // Keeps the order from the template, which UpdateOrder() adds to the order of the unit.
        // Renderers on other layers or outside the band keep their own order.
        const int order = renderer->SortingOrder();
        if (renderer->SortingLayer() == static_cast<int>(engine::SortLayer::Actor) && order >= 0 &&
            order < ActorDisplayUnit::kSortingOrders)
            m_InBand.push_back({renderer, order});
    }
    // The detail objects and the components below are optional, so their users check for null.
    m_LodRootObj = root.Child("lod0");
    m_LodRootObj1 = root.Child("lod1");
    if ((m_LightningEffect = root.Get<LightningEffect>())) m_LightningEffect->PreHandle();
    if ((indentityColorHelper = root.Get<EffectIdentityColorHelper>()))
        indentityColorHelper->PreHandle();
    if ((effectLogic = root.Get<EffectLogic>())) effectLogic->SetEffectPlayer(this);
}

void EffectPlayer::Replay(bool bClearOldParticle) {
    // Everything is activated first so that the restart reaches it. If the effect is hidden, the
    // last call hides the newly activated parts again.
    engine::EffectAnimation::SetActiveAll(*Owner(), true);
    for (const auto& animation : ncCom) {
        if (!animation) continue;
        animation->PrepareReplay();
        animation->ResetReplay(bClearOldParticle);
    }
    HideNewParts();
}

void EffectPlayer::UpdateLod(int iUseLod) {
    // The value counts hidden objects: 0 shows both, 1 hides lod1, and 2 hides lod0 as well. Other
    // values change nothing.
    if (iUseLod < 0 || iUseLod > 2) return;
    SetActive(m_LodRootObj, iUseLod < 2);
    SetActive(m_LodRootObj1, iUseLod < 1);
}

// --- playing ---

void EffectPlayer::SetParam(float /*speed*/, float /*scale*/, bool /*bNotRotation*/,
                            const std::string& anchor, ActorDisplay* actorDisplay,
                            LegionType castLegionType, ActorDisplaySizeType displaySizeType) {
    // Stores values for the next Play() and changes nothing on screen. Speed, scale and the
    // rotation flag are not used.
    m_BindAnchor = anchor;
    m_ActorDisplay = actorDisplay;
    m_CastLegionType = castLegionType;
    m_DisplaySizeType = displaySizeType;
}

void EffectPlayer::SetBindAnchorOffset(Vec3 offset) {
    // Without m_bETopOffsetSupport the offset is dropped. With it, even a zero offset lifts the
    // effect by 0.06.
    m_BindOffset = m_bETopOffsetSupport ? offset + kAboveAnchor : Vec3();
}

/// Clears what is left from the previous use.
void EffectPlayer::Begin(ActorDisplayEffect* holder) {
    SetOn(true);
    // The steps below work on the lists that this fills.
    PreHandle();
    // Keeps the unit and not the holder itself; OnRecycle() asks the unit for its holder again.
    m_Holder = holder ? holder->GetActorDisplay() : nullptr;
    // Clears the reasons for hiding from the previous use before ShowParts() brings the parts
    // back. The visibility test stays off until SetVisiableByMapFog() turns it on.
    m_bEnableVisable.fill(true);
    m_VisiableByMapFog = false;
    ShowParts();
    ResetMainColor();
    ResetTrailRender();
}

void EffectPlayer::Start(ActorDisplayEffect* holder) {
    // The object is activated before its particles, tweens and animations are started.
    SetActive(Owner(), true);
    PlayParticleEffect();
    for (const auto& material : effMats)
        if (material) material->ResetEffectMaterialScript();
    for (const auto& tween : m_Tweens)
        if (tween) tween->Replay();
    for (const auto& animation : m_Animtons)
        if (animation && animation->m_AwakeEable) animation->PlayAnew();
    UpdateOrder();
    if (holder) SetIdentityColor(holder->GetIdentityColor(), holder->GetIdentityAvgColor());
    // Comes last, after the particles and animations have been started, so that its choice of what
    // to show applies to them.
    if (effectLogic) effectLogic->OnEffectStartPlay(m_CastLegionType);
}

void EffectPlayer::Play(Vec3 pos, Rotation qRot, ActorDisplayEffect* parentActorDisplayEffect) {
    Begin(parentActorDisplayEffect);
    // Without a bind point UpdateBind() does nothing, so the effect stays at this position.
    m_BindPoint = m_RootParent = nullptr;
    Owner()->SetLocalScale({1, 1, 1});
    Owner()->SetPosition(pos + kAboveGround);
    Owner()->SetRotation(bAngleAlwaysZero ? Rotation() : qRot);
    m_Offset = {};
    Start(parentActorDisplayEffect);
}

void EffectPlayer::Play(Object* parent, Vec3 pos, ActorDisplayEffect* parentActorDisplayEffect) {
    Begin(parentActorDisplayEffect);
    m_BindPoint = parent;
    m_RootParent = parent->Root();
    // The distance to the anchor in world axes, which is kept while the anchor moves. An anchor at
    // (2, 0, 0) and a position of (2, 1, 0) give (0, 1.06, 0).
    m_Offset = pos - parent->Position() + kAboveAnchor;
    SyncRotation({});
    // Must come before UpdateBind(), as it adds to m_Offset.
    MatchSize();
    UpdateBind();
    Start(parentActorDisplayEffect);
    // Begin() removes an earlier tint, so the tint of a clone has to be set after it.
    TintByClone();
}

void EffectPlayer::MatchSize() {
    const MathEffectDisplaySizeData* size =
        m_MatchActorDisplaySize
            ? m_MatchActorDisplaySize->GetMathEffectDisplaySizeData(m_DisplaySizeType)
            : nullptr;
    if (size) m_Offset += size->offsetPos;
    const float scale = size ? size->scale : 1;
    // Lasts only with ignoreParentScale, as UpdateBind() otherwise sets the scale of the root
    // parent.
    Owner()->SetLocalScale({scale, scale, scale});
}

void EffectPlayer::PlayLineRenderEffect(Vec3 startPos, Vec3 endPos,
                                        ActorDisplayEffect* parentActorDisplayEffect) {
    // Lines do not go through Begin(), so the parts, among them the lightning, are looked up here
    // if that has not happened yet.
    PreHandle();
    if (!m_LightningEffect)
        return LogUtils::LogError("EffectPlayer PlayLineRenderEffect m_ChainLightning is null!!!");
    if (parentActorDisplayEffect)
        SetIdentityColor(parentActorDisplayEffect->GetIdentityColor(),
                         parentActorDisplayEffect->GetIdentityAvgColor());
    m_VisiableByMapFog = false;
    ShowParts();
    // The end points are set before the lightning starts, and the object is activated after both.
    m_LightningEffect->SetStartEndPoint(startPos, endPos);
    m_LightningEffect->Play();
    SetActive(Owner(), true);
}

void EffectPlayer::Recycle() {
    if (bEmissionDisable)
        for (const auto& particles : particleSys)
            if (particles) particles->emission = false;
    StopTrailRender();
    if (m_LightningEffect) m_LightningEffect->Stop();
}

void EffectPlayer::OnRecycle() {
    // Takes the effect off the holder's list, so that the holder does not keep an effect that now
    // waits in the pool.
    if (ActorDisplayEffect* holder = m_Holder ? m_Holder->GetActorDisplayEffect() : nullptr)
        holder->RemoveEffect(this);
    m_Holder = nullptr;
    m_ActorDisplay = nullptr;
    // A pooled effect must not go on following its old unit.
    m_BindPoint = m_RootParent = nullptr;
}

void EffectPlayer::Destroyed() {
    effectPlayerDestoryCallBack.Raise(this);
    effectPlayerDestoryCallBack.Clear();
}

// --- each frame ---

void EffectPlayer::Frame() {
    // A value of 0 means that no trail is waiting. ResetTrailRender() sets 2, so the trails return
    // in the second frame after it.
    if (m_delayFrame > 0 && --m_delayFrame == 0) UpdateTrail();
    UpdateParticleDeplyDisplay();
}

void EffectPlayer::LateFrame() {
    // The position comes first, because the visibility test below uses it.
    UpdateBind();
    UpdateOrder();
    UpdateVisiable();
    UpdateDynGroundSpriteRenders();
}

void EffectPlayer::UpdateDynGroundSpriteRenders() {
    for (const auto& mark : m_DynGroundSpriteRender)
        if (mark)
            mark->SetBindTransform(m_BindPoint ? m_BindPoint.Get() : Owner(), !_rootNotSyncRotation,
                                   m_BindOffset);
        else
            LogUtils::LogError("m_DynGroundSpriteRender data is null");
}

void EffectPlayer::UpdateBind() {
    if (!m_BindPoint) return;
    Object& self = *Owner();
    // The offsets are added in world axes and do not turn with the bind point.
    self.SetPosition(m_BindPoint->Position() + m_Offset + m_BindOffset);
    if (!_rootNotSyncRotation) self.SetRotation(m_BindPoint->WorldRotation());
    if (ignoreParentScale) return;
    // The scale comes from the root above the bind point and not from the bind point itself. A
    // negative x mirrors the effect.
    Vec3 scale = m_RootParent ? m_RootParent->LocalScale() : Vec3(1, 1, 1);
    if (bFlipRight) scale.x = -scale.x;
    self.SetLocalScale(scale);
}

/// Draws an effect at the depth of its unit, so that units in front cover both.
void EffectPlayer::UpdateOrder() {
    const ActorDisplayUnit* unit =
        m_ActorDisplay ? m_ActorDisplay->GetCurActorDisplayUnit() : nullptr;
    const int order = unit ? unit->GetSortingOrder() : 0;
    // Renderers are touched only when the order changes. Adding to the stored order avoids adding
    // up: a part with order 2 is drawn at 42 for a unit at 40, and at 52 once the unit is at 50.
    if (std::exchange(m_SortingOrder, order) == order) return;
    for (const Drawn& drawn : m_InBand)
        if (drawn.renderer) drawn.renderer->SetSortingOrder(order + drawn.order);
}

void EffectPlayer::ResetBind(Object* trans) {
    // Keeps m_Offset and the root parent. With null the effect stops following and stays where it
    // is.
    m_BindPoint = trans;
}

void EffectPlayer::SyncPosition(Vec3 pos) {
    Owner()->SetPosition(pos);
}

void EffectPlayer::SyncRotation(Rotation qua) {
    if (_rootNotSyncRotation) return;
    Owner()->SetRotation(qua);
    // Trail objects are set back to no rotation after the effect has turned.
    for (const Trail& trail : trailRender)
        if (trail.renderer) trail.renderer->Owner()->SetRotation({});
}

// --- visibility ---

void EffectPlayer::UpdateVisiable() {
    if (!m_VisiableByMapFog || m_FixedVisiableByMapFog) return;
    const Object& self = *Owner();
    const Vec3 pos = self.Position();
    // Tests a second point m_EffectWidth ahead, so a long effect stays visible while its far end
    // is in view. A width of 0 skips that test.
    SetEffectRendererEnable(
        BattleCamera::IsCameraVisiable(pos, true) ||
        (m_EffectWidth != 0 &&
         BattleCamera::IsCameraVisiable(pos + self.Forward() * m_EffectWidth, true)));
}

void EffectPlayer::SetVisiableByMapFog(bool enable) {
    m_VisiableByMapFog = enable;
    // Tests the fog once, at the current position. UpdateVisiable() then repeats only the camera
    // test each frame.
    if (enable && !m_FixedVisiableByMapFog)
        SetEffectRendererEnable(BattleCamera::IsFOWVisable(Owner()->Position()));
}

void EffectPlayer::ShowEffect(bool bShow, EffectFlagMode mode) {
    // Each mode has its own flag, and one false flag is enough to hide the effect. Showing it for
    // one mode therefore has no result while another mode hides it.
    m_bEnableVisable[static_cast<size_t>(mode)] = bShow;
    SetEffectRendererEnable(bShow);
}

void EffectPlayer::SetEffectRendererEnable(bool rendererFlag) {
    // m_bAwlaysShowFlag overrides the flags set by ShowEffect(), but a false rendererFlag still
    // hides the effect.
    const bool isHidden = std::ranges::count(m_bEnableVisable, false) > 0 &&
                          !(effectLogic && effectLogic->m_bAwlaysShowFlag);
    if (rendererFlag && !isHidden)
        ShowParts();
    else
        HideParts();
}

/// Stores what it disables, as the effect may have disabled other parts itself.
void EffectPlayer::HideParts() {
    // A hidden effect returns here, so repeated calls each frame cost little and do not add to the
    // lists.
    if (std::exchange(m_IsHidden, true)) return;
    const auto hide = [this](engine::Component* part) {
        if (!part || !part->IsOn()) return;
        part->SetOn(false);
        m_HiddenParts.push_back(part);
    };
    for (const auto& renderer : renders) hide(renderer);
    for (const auto& mark : m_DynGroundSpriteRender) hide(mark);
    for (const auto& animation : ncCureAnimation) hide(animation);
    if (effectLogic && effectLogic->m_bAwlaysShowParticleFlag) return;
    for (const auto& particles : particleSys) {
        Object* object = particles ? particles->Owner() : nullptr;
        // The player's own object stays active, as it carries this component, which has to show
        // the parts again.
        if (!object || !object->IsOn() || object == Owner()) continue;
        object->SetActive(false);
        m_HiddenParticles.push_back(object);
    }
}

void EffectPlayer::ShowParts() {
    // Turns on just what HideParts() turned off, so parts that were off before stay off. The lists
    // are emptied for the next time.
    if (!std::exchange(m_IsHidden, false)) return;
    for (const auto& part : m_HiddenParts)
        if (part) part->SetOn(true);
    for (const auto& object : m_HiddenParticles)
        if (object) object->SetActive(true);
    m_HiddenParts.clear();
    m_HiddenParticles.clear();
}

/// Hides parts that were just enabled if the effect is hidden.
void EffectPlayer::HideNewParts() {
    if (!m_IsHidden) return;
    // HideParts() returns at once while the effect counts as hidden. Showing it first resets that
    // state, so the new lists also include the new parts.
    ShowParts();
    HideParts();
}

// --- particles and trails ---

void EffectPlayer::PlayParticleEffect() {
    // Without particles there is nothing to delay, and the timer is not used.
    m_IsDelayed = m_bEnableParticleDelay && !particleSys.empty();
    m_bParticleDelay_Timer = 0;
    if (!m_IsDelayed) return PlayOnceTimeParticleEffect();
    for (const auto& particles : particleSys)
        if (particles) particles->emission = false;
}

void EffectPlayer::PlayOnceTimeParticleEffect() {
    for (const auto& particles : particleSys) {
        if (!particles) continue;
        particles->emission = true;
        // Activated before playing, since a particle object may be inactive at this point.
        SetActive(particles->Owner(), true);
        particles->Play();
    }
}

void EffectPlayer::UpdateParticleDeplyDisplay() {
    if (!m_IsDelayed) return;
    m_bParticleDelay_Timer += engine::Clock::DeltaTime();
    if (m_bParticleDelay_Timer <= m_bParticleDeplayTime) return;
    m_IsDelayed = false;
    PlayOnceTimeParticleEffect();
    // The particle objects were just activated, which must not reveal a hidden effect.
    HideNewParts();
}

/// Clears the trails, which would otherwise draw a line from the previous position.
void EffectPlayer::ResetTrailRender() {
    constexpr int kFrames = 2;
    if (trailRender.empty()) return;
    StopTrailRender();
    for (const Trail& trail : trailRender)
        if (trail.renderer) trail.renderer->Clear();
    // Set after StopTrailRender(), which resets the counter. The wait gives Play() time to move
    // the effect before the trails start to draw.
    m_delayFrame = kFrames;
}

void EffectPlayer::StopTrailRender() {
    m_delayFrame = 0;
    for (const Trail& trail : trailRender) {
        if (!trail.renderer) continue;
        // The original duration stays in trail.time.
        trail.renderer->time = 0;
        trail.renderer->SetOn(false);
    }
}

void EffectPlayer::UpdateTrail() {
    for (const Trail& trail : trailRender) {
        if (!trail.renderer) continue;
        trail.renderer->time = trail.time;
        trail.renderer->SetOn(true);
    }
    HideNewParts();
}

// --- colours ---

void EffectPlayer::TintByClone() {
    // Free effects have no unit here and keep their colours.
    const BattleActorExport* actor = m_ActorDisplay ? m_ActorDisplay->GetOwner() : nullptr;
    if (actor && actor->GetActorSubType() == BattleActorSubType::SUBTYPE_CLONE &&
        actor->GetIsDeathEffectAffectedByClone())
        ChangeMainColor(m_ActorDisplay->GetClonedColor());
}

void EffectPlayer::ChangeMainColor(Colour color) {
    m_IsTinted = true;
    // The override belongs to the renderer, so other effects that share the material keep their
    // colour.
    for (const auto& renderer : renders)
        if (renderer) renderer->Overrides().Set(kColour, color);
}

void EffectPlayer::ResetMainColor() {
    // Effects that were never tinted skip the loop. For the others the override is set to the
    // colour of the material, not removed.
    if (!std::exchange(m_IsTinted, false)) return;
    for (const auto& renderer : renders)
        if (renderer) renderer->Overrides().Set(kColour, OwnColour(*renderer));
}

void EffectPlayer::ChangeMainColorAlpha(float alpha) {
    m_IsTinted = true;
    for (const auto& renderer : renders) {
        if (!renderer) continue;
        engine::Properties& overrides = renderer->Overrides();
        // Starts from the tint if there is one, so only the alpha changes: a red tint (1, 0, 0, 1)
        // with alpha 0.5 becomes (1, 0, 0, 0.5).
        Colour colour =
            overrides.Has(kColour) ? overrides.GetColour(kColour) : OwnColour(*renderer);
        colour.a = alpha;
        overrides.Set(kColour, colour);
    }
}

void EffectPlayer::SetEffectAlpha(float alpha, bool isMatAlpha) {
    for (const auto& mark : m_DynGroundSpriteRender)
        if (mark) mark->ChangeAlpha(alpha);
    // Without isMatAlpha only the ground marks fade.
    if (!isMatAlpha) return;
    for (const auto& renderer : renders) {
        // An alpha of 1 needs no override if none was set. Once one exists it must be written, or
        // the effect would keep its earlier fade.
        const bool isPlain = alpha == 1 && renderer && !renderer->Overrides().Has(kAlpha);
        if (renderer && !isPlain) renderer->Overrides().Set(kAlpha, alpha);
    }
}

void EffectPlayer::SetIdentityColor(Colour color, Colour AvgColor) {
    if (indentityColorHelper) indentityColorHelper->SetIdentityColor(color, AvgColor);
}

void EffectPlayer::OnAnimationEvent(std::string_view animationName, bool bEnter) {
    // Animations matter only to effects with an EffectLogic, which decides by the name what to
    // show.
    if (!effectLogic) return;
    if (bEnter)
        effectLogic->OnEnterAnim(animationName);
    else
        effectLogic->OnExitAnim(animationName);
}

// --- link line ---

void EffectPlayer::SetLinkPointNum(int num) {
    // The line is optional, and without it the three link functions do nothing.
    if (m_LinkLineRender) m_LinkLineRender->SetPointCount(num);
}

void EffectPlayer::SetLinkEnable(bool bEnabled) {
    if (m_LinkLineRender) m_LinkLineRender->SetOn(bEnabled);
}

void EffectPlayer::SetLinkPointPosition(int index, Vec3 pos) {
    if (m_LinkLineRender) m_LinkLineRender->SetPoint(index, pos);
}
