/*
 * Moves a screen object to where a world object appears, once per LateFrame(). The target's
 * position goes through the game camera into viewport coordinates, and from there through the UI
 * camera back into world space. FirstFrame() hides the children and LateFrame() switches them when
 * the visibility changes, so mIsVisible has to match their state.
 */
#include "ui_framework/UIFollowTarget.h"

#include <cmath>

#include "engine/drawing/Camera.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"
#include "ui_framework/EngineUtils.h"

using engine::Vec3;

void UIVisibleHelper::SetVisible(engine::Object* obj, bool visible) {
    // try_emplace() stores the scale of the first call alone. Hiding an object of scale 2 and
    // showing it again gives 2, where a fresh reading would give 0.
    const Vec3 originalScale = infos.try_emplace(obj, obj->LocalScale()).first->second;
    obj->SetLocalScale(visible ? originalScale : Vec3());
}

void UIFollowTarget::Describe(engine::Fields& f) {
    f("target", &UIFollowTarget::target);
    f("gameCamera", &UIFollowTarget::gameCamera);
    f("uiCamera", &UIFollowTarget::uiCamera);
    f("disableIfInvisible", &UIFollowTarget::disableIfInvisible);
    f("visControl", &UIFollowTarget::visControl);
    f("offset", &UIFollowTarget::offset);
}

void UIFollowTarget::FirstFrame() {
    if (!target) {
        LogUtils::LogError("Expected to have 'target' set to a valid transform");
        return SetOn(false);
    }
    if (!uiCamera) uiCamera = engine::Camera::ForLayer(Owner()->Layer());
    SetVisible(false);
}

void UIFollowTarget::LateFrame() {
    if (!gameCamera) gameCamera = engine::Camera::Main();
    if (!target || !gameCamera || !uiCamera) return;
    const Vec3 viewportPos = gameCamera->WorldToViewport(target->Position() + offset);
    // A target slightly beyond the edges still counts as visible.
    const auto isIn = [](float position) { return position > -0.1f && position < 1.1f; };
    // A point behind a perspective camera can still project into the view, so z must be positive
    // there. With disableIfInvisible, x = 1.05 passes and x = 1.2 does not.
    const bool isVisible = (viewportPos.z > 0 || gameCamera->orthographic) &&
                           (!disableIfInvisible || (isIn(viewportPos.x) && isIn(viewportPos.y)));
    if (visControl && isVisible != mIsVisible) SetVisible(isVisible);
    if (isVisible) {
        Owner()->SetPosition(uiCamera->ViewportToWorld(viewportPos));
        const Vec3 position = Owner()->LocalPosition();
        // Rounds down to whole units and drops the depth: (12.7, -3.2, 5) becomes (12, -4, 0).
        Owner()->SetLocalPosition({std::floor(position.x), std::floor(position.y), 0});
    }
    OnUpdate(isVisible);
}

void UIFollowTarget::SetVisible(bool visible) {
    mIsVisible = visible;
    for (engine::Object* child : Owner()->Children()) EngineUtils::SetActive(child, visible);
    if (visibleHelper && visObject) visibleHelper->SetVisible(visObject, visible);
}
