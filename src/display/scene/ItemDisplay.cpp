/*
 * Binds a pooled object to a battlefield item and switches its renderers and colliders together as
 * the item enters or leaves the player's view. The parts are collected once on creation, so parts
 * added later are not switched.
 */
#include "display/scene/ItemDisplay.h"

#include "display/camera/BattleCamera.h"
#include "engine/device/Rays.h"
#include "engine/drawing/Renderer.h"

template <class Part>
static std::vector<engine::Ref<Part>> PartsOf(const engine::Object* object) {
    const std::vector<Part*> parts = object->GetAllInChildren<Part>(true);
    return {parts.begin(), parts.end()};
}

void ItemDisplay::Created() {
    m_Renders = PartsOf<engine::Renderer>(Owner());
    m_Colliders = PartsOf<engine::Collider>(Owner());
}

void ItemDisplay::AttachToItem(int iObjectID, int iResID, const LogicVector3& position) {
    m_iObjectID = iObjectID;
    m_iResID = iResID;
    m_Position = position;
    Owner()->SetPosition(position.ToFloat());
    Owner()->SetActive(true);
    // The last user may have left the parts hidden, so they are switched on again whatever the
    // stored state is.
    ShowRender(true);
}

void ItemDisplay::DeAttachToItem() {
    m_iObjectID = 0;
    m_bLastVisable = false;
    Owner()->SetActive(false);
}

engine::Object* ItemDisplay::GetETop() const {
    engine::Object* top = Owner()->Child("e_top");
    return top ? top : Owner();
}

void ItemDisplay::ShowRender(bool isShown) {
    m_bLastVisable = isShown;
    for (const auto& part : m_Renders)
        if (part) part->SetOn(isShown);
    for (const auto& part : m_Colliders)
        if (part) part->SetOn(isShown);
}

void ItemDisplay::FollowView() {
    const bool isShown = BattleCamera::IsFOWVisable(Owner()->LocalPosition());
    // The parts are only touched when the visibility changes, which keeps the update in each frame
    // cheap.
    if (isShown != m_bLastVisable) ShowRender(isShown);
}
