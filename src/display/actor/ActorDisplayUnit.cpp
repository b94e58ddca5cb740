/*
 * Finds the parts of a figure's template once, then changes how the figure looks through them.
 * Created collects the anchors, animation, renderers and sprites that the later methods use. Frame
 * advances two timed effects: the red flash that BeAttacked starts, and the dissolve that runs
 * while m_bDie is set. OnReset ends both and restores the plain look, so that a figure can be used
 * again.
 */
#include "display/actor/ActorDisplayUnit.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayEffect.h"
#include "display/actor/ActorFigures.h"
#include "display/batch/DynMeshRender.h"
#include "display/effects/SpriteSequenceAnimation.h"
#include "engine/animation/Animation.h"
#include "engine/animation/Animator.h"
#include "engine/animation/SkeletonAnimation.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Outline.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

namespace {

constexpr engine::Colour AttackColor{1, 0, 0, 1};
constexpr float kDissolveSpeed = 1 / 0.7f;  // per second

bool HasAnimation(const engine::Object& object) {
    return object.Get<SpriteSequenceAnimation>() || object.Get<engine::SkeletonAnimation>() ||
           object.Get<engine::Animator>() || object.Get<engine::Animation>();
}

}  // namespace

// --- parts of the template ---

void ActorDisplayUnit::Init(ActorDisplay* actorDisplay) {
    m_Owner = actorDisplay;
}

// The order matters: the later steps search from renderTrans, FindParts asks ShowsHits, which
// needs the animation type from MakeAnimation, and PlayAllOnce needs the skeleton found there.
void ActorDisplayUnit::Created() {
    FindFigure();
    FindAnchors(*renderTrans);
    MakeAnimation();
    FindParts();
    PlayAllOnce();
}

void ActorDisplayUnit::FindFigure() {
    // The template is itself the figure if it carries an animation or has no children. Otherwise
    // its first child is, which then surely exists.
    const bool isItself = HasAnimation(*Owner()) || Owner()->ChildCount() == 0;
    renderTrans = isItself ? Owner() : Owner()->Child(0);
}

void ActorDisplayUnit::FindAnchors(engine::Object& below) {
    constexpr auto& names = ActorDisplayEffect::m_AnchorNames;
    // A name's index is also its anchor's index, so both arrays must have the same length.
    static_assert(names.size() == std::tuple_size_v<decltype(m_AnchorTransform)>);
    for (engine::Object* child : below.Children()) {
        const auto found = std::ranges::find(names, child->Name());
        // If a name occurs twice, the one found later in this depth-first walk replaces the
        // earlier one.
        if (found != names.end()) m_AnchorTransform[found - names.begin()] = child;
        FindAnchors(*child);
    }
}

void ActorDisplayUnit::MakeAnimation() {
    // A sprite sequence takes precedence over the other kinds of animation, and the early return
    // leaves m_Skeleton unset.
    if (auto* const sprites = renderTrans->Get<SpriteSequenceAnimation>()) {
        m_CurAnimationType = ActorAnimationType::FrameAnimation;
        auto figure = std::make_unique<ActorSpriteAnimationSequence>();
        figure->Init(this, sprites);
        m_ActorAnimation = std::move(figure);
        return;
    }
    auto* const animation = renderTrans->Get<engine::Animation>();
    auto* const animator = renderTrans->Get<engine::Animator>();
    if (renderTrans->Get<engine::SkeletonAnimation>()) {
        m_CurAnimationType = ActorAnimationType::SkeletalAnimation;
        m_ActorAnimation = std::make_unique<ActorSkeletonAnimation>();
    } else if (animator) {
        m_CurAnimationType = ActorAnimationType::AnimatorAnimation;
        m_ActorAnimation = std::make_unique<ActorAnimator>();
    } else {
        // A figure without any animation also counts as FrameAnimation, so it still shows hits.
        m_CurAnimationType =
            animation ? ActorAnimationType::AnimationAnimation : ActorAnimationType::FrameAnimation;
        m_ActorAnimation = std::make_unique<ActorAnimation>();
    }
    m_Skeleton = renderTrans->GetInChildren<engine::SkeletonAnimation>(true);
    m_ActorAnimation->Init(this, animation, animator, m_Skeleton);
}

void ActorDisplayUnit::FindParts() {
    m_MeshRenderer = renderTrans->GetInChildren<engine::MeshRenderer>(true);
    for (auto* renderer : Owner()->GetAllInChildren<engine::Renderer>(true))
        m_Drawn.push_back({renderer, renderer->SortingOrder()});
    // Sprites that the template has switched off are left out, so ShowFigure(true) cannot switch
    // them on.
    for (auto* sprite : Owner()->GetAllInChildren<DynMeshRender>(true))
        if (sprite->m_bEnable) m_Batched.emplace_back(sprite);
    // For other figures m_Parts stays empty, and Tint then changes nothing.
    if (!ShowsHits()) return;
    for (auto* renderer : renderTrans->GetAllInChildren<engine::SpriteRenderer>(true))
        m_Parts.emplace_back(renderer);
}

/// Plays each clip once: the first play allocates memory, which must not happen during a fight.
void ActorDisplayUnit::PlayAllOnce() {
    if (m_CurAnimationType != ActorAnimationType::SkeletalAnimation) return;
    for (const auto& clip : m_Skeleton->clips)
        if (clip) m_Skeleton->Play(clip->name, false);
    // Ends on looping idle, as the figure would otherwise be left in the last clip played above.
    if (m_Skeleton->Has(ActorAnimationNameDef::idleAnim))
        m_Skeleton->Play(ActorAnimationNameDef::idleAnim, true);
}

void ActorDisplayUnit::Destroyed() {
    if (m_ActorAnimation) m_ActorAnimation->UnInit();
    m_ActorAnimation.reset();
}

engine::Object* ActorDisplayUnit::GetAnchor(std::string_view strAnchorName) const {
    constexpr auto& names = ActorDisplayEffect::m_AnchorNames;
    constexpr std::string_view kMark = "[pos]";
    // Declared outside the block because strAnchorName becomes a view of it and is used after the
    // block.
    std::string unmarkedName;
    if (strAnchorName.find(kMark) != std::string_view::npos) {
        unmarkedName = strAnchorName;
        // Removes every mark, so "a[pos]b[pos]" becomes "ab".
        for (size_t at; (at = unmarkedName.find(kMark)) != std::string::npos;)
            unmarkedName.erase(at, kMark.size());
        strAnchorName = unmarkedName;
    }
    const auto found = std::ranges::find(names, strAnchorName);
    // Null for an unknown name, and also for a known one that this figure has no anchor for.
    return found == names.end() ? nullptr : m_AnchorTransform[found - names.begin()].Get();
}

// --- appearance ---

void ActorDisplayUnit::AttachToActor(bool /*isController*/) {
    OnReset();
}

void ActorDisplayUnit::OnReset() {
    ShowFigure(true);
    m_bAttack = false;
    // Clearing m_bAttack stops the flash in mid-fade, so the tint must be set back to white here.
    ClearAttackEffect();
    RemoveOutLine();
    OnChangeAlpha(1);
    if (m_ActorAnimation) m_ActorAnimation->OnReInit();
    m_bDie = false;
    SetDissolve(0);
}

void ActorDisplayUnit::OnChangeAlpha(float alpha) {
    // Compares with the last accepted value, so small steps add up: from 1, 0.995 is ignored and
    // 0.98 is taken.
    if (std::abs(alpha - m_CurAlpha) >= 0.01f) m_CurAlpha = alpha;
}

void ActorDisplayUnit::SetVisiable(bool visiable) {
    m_bVisiable = visiable;
    // Switches only the animation; the renderers are the business of ShowFigure.
    if (m_ActorAnimation) m_ActorAnimation->Enable(visiable);
}

/// Does not deactivate the figure's object, as that would restart the animation.
void ActorDisplayUnit::ShowFigure(bool bShow) {
    for (Drawn& drawn : m_Drawn) {
        // Hiding marks only renderers that are on, and showing switches on only marked ones. A
        // renderer that was already off therefore stays off, and hiding twice keeps the marks.
        if (!drawn.renderer || !(bShow ? drawn.isHidden : drawn.renderer->IsOn())) continue;
        drawn.renderer->SetOn(bShow);
        drawn.isHidden = !bShow;
    }
    for (const auto& sprite : m_Batched)
        if (sprite) sprite->Enable(bShow);
}

void ActorDisplayUnit::SetSortingLayer(int layer) {
    // Renderers on inactive objects keep their old layer, whereas SetSortingOrder reaches those
    // too.
    for (const Drawn& drawn : m_Drawn)
        if (drawn.renderer && drawn.renderer->Owner()->IsActive())
            drawn.renderer->SetSortingLayer(layer);
}

void ActorDisplayUnit::SetSortingOrder(int order) {
    if (m_SortingOrder == order) return;
    m_SortingOrder = order;
    // Adding the template's own order keeps the parts in sequence: at order 100, parts with 0 and
    // 3 get 100 and 103.
    for (const Drawn& drawn : m_Drawn)
        if (drawn.renderer) drawn.renderer->SetSortingOrder(order + drawn.order);
}

void ActorDisplayUnit::InitOutLine(engine::Colour colour) {
    // Added on first use, then kept and only switched on and off.
    if (!m_OutLine) m_OutLine = renderTrans->Add<engine::Outline>();
    m_OutLine->colour = colour;
    m_OutLine->SetOn(true);
}

void ActorDisplayUnit::RemoveOutLine() {
    if (m_OutLine) m_OutLine->SetOn(false);
}

// --- hits and death ---

/// Ignores a hit while an earlier one is still showing.
void ActorDisplayUnit::BeAttacked() {
    if (!ShowsHits() || m_bAttack) return;
    m_bAttack = true;
    m_bAttackWhiteTime = 0;
}

void ActorDisplayUnit::ClearAttackEffect() {
    Tint(engine::kWhite);
}

/// False for figures with an engine::Animation or Animator, such as walls, which are hit 30 times
/// per second.
bool ActorDisplayUnit::ShowsHits() const {
    return m_CurAnimationType == ActorAnimationType::SkeletalAnimation ||
           m_CurAnimationType == ActorAnimationType::FrameAnimation;
}

/// Overrides the colours that clips set.
void ActorDisplayUnit::Tint(engine::Colour colour) {
    static const engine::PropertyId id("_Color");
    for (const auto& part : m_Parts)
        if (part) part->Overrides().Set(id, colour);
}

void ActorDisplayUnit::Frame() {
    const float elapsed = engine::Clock::DeltaTime();
    if (m_bAttack) UpdateAttackEffect(elapsed);
    if (m_bDie && m_MeshRenderer) UpdateDeadEffect(elapsed);
}

void ActorDisplayUnit::UpdateAttackEffect(float elapsed) {
    m_bAttackWhiteTime += elapsed;
    // Cleared before tinting, so the frame that passes the limit still sets a colour. Halfway
    // through, the tint is (1, 0.5, 0.5).
    m_bAttack = m_bAttackWhiteTime <= m_bAttackWhiteMaxTime;
    Tint(engine::Lerp(AttackColor, engine::kWhite, m_bAttackWhiteTime / m_bAttackWhiteMaxTime));
}

void ActorDisplayUnit::UpdateDeadEffect(float elapsed) {
    // Rises from 0 to 1 in 0.7 s, so 0.35 s gives 0.5.
    SetDissolve(m_DissolveTime + elapsed * kDissolveSpeed);
}

void ActorDisplayUnit::SetDissolve(float threshold) {
    static const engine::PropertyId id("_Threshold");
    // Stored even without a mesh renderer; UpdateDeadEffect continues from this value, so OnReset
    // must set it to 0.
    m_DissolveTime = threshold;
    if (m_MeshRenderer) m_MeshRenderer->Overrides().Set(id, threshold);
}
