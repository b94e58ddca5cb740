/*
 * Registers the animation components under their names, the reader for clip files and the
 * animation step of the frame.
 */
#include "engine/Engine.h"
#include "engine/animation/Animation.h"
#include "engine/animation/Animator.h"
#include "engine/animation/EffectAnimation.h"
#include "engine/animation/SkeletonAnimation.h"
#include "engine/animation/Tween.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"

namespace engine {

void InstallAnimation() {
    // A component class added to this module needs its own entry here to be registered under a
    // name.
    Classes& classes = Classes::Get();
    classes.Add<Animator>("Animator");
    classes.Add<Animation>("Animation");
    classes.Add<SkeletonAnimation>("SkeletonAnimation");
    classes.Add<SpriteSheetAnimation>("SpriteSheetAnimation");
    classes.Add<CurveAnimation>("CurveAnimation");
    classes.Add<TweenPosition>("TweenPosition");
    classes.Add<TweenScale>("TweenScale");
    classes.Add<TweenRotation>("TweenRotation");
    classes.Add<TweenAlpha>("TweenAlpha");

    Assets::AddReader(".clip", &Clip::Read);
    // StepAll is static and registered once, so the components do not add themselves to the loop
    // one by one.
    Loop::Add(Phase::Animation, &AnimationComponent::StepAll);
}

}  // namespace engine
