#pragma once

// Ready for use: nothing in the game needs it yet.

#include <unordered_map>

#include "engine/drawing/Camera.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

/// Hides objects by scaling them to zero, so that they stay active.
class UIVisibleHelper {
  public:
    void SetVisible(engine::Object* obj, bool visible);

  private:
    /// The scale that each object had at its first SetVisible().
    std::unordered_map<engine::Ref<engine::Object>, engine::Vec3> infos;
};

/// Keeps a part of the screen over an object in the world.
class UIFollowTarget : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    engine::Ref<engine::Object> target;
    engine::Ref<engine::Camera> gameCamera;  // null: the main camera
    engine::Ref<engine::Camera> uiCamera;    // null: the camera that shows this object's layer
    bool disableIfInvisible = false;         // hidden while the target is out of view
    bool visControl = true;
    engine::Vec3 offset;
    /// Hides and shows `visObject` together with the children.
    UIVisibleHelper* visibleHelper = nullptr;
    engine::Ref<engine::Object> visObject;

    void FirstFrame() override;
    void LateFrame() override;

  protected:
    /// Called every frame while there is a target.
    virtual void OnUpdate(bool /*isVisible*/) {}

  private:
    void SetVisible(bool visible);
    bool mIsVisible = false;
};
